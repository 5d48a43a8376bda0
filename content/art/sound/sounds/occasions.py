"""The song on other nights: when the way out is open, when all is over, in the rain, at the lantern feast."""
from kit.instruments import bell, bowed, drum, flageolet, gong, pipa, qin, wood, xiao, zheng
from kit.room import room
from kit.score import Tone, hertz, read
from kit.stuff import drop, tick
from kit.tone import RATE, band, noise

from .book import sound
from .music import BEGINS, COMES_HOME, GOES_ON, TURNS, Piece, roll, slur


def steady(piece):
    """With drums nobody leans."""
    piece.at = lambda beat: max(0.0, beat * piece.beat)
    return piece


@sound('bgmCDN/bgm_beam', 'music', loop=True)
def beam(rng):
    """Run! The light stands over the gate, and the song knows the way."""
    piece = steady(Piece(rng, 32, 0.5, room(rng, 1.8)))
    strings = piece.strings
    ground = ['5,', '5,', '1', '5,', '5,', '2', '1', '6,', '1', '5,', '2', '5,', '1', '6,', '5,', '5,']
    for bar, low in enumerate(ground):
        for eighth in range(8):
            accent = 1.0 if eighth in (0, 3, 6) else 0.5
            step = low if eighth % 2 == 0 else '5'
            piece.play(
                pipa,
                [Tone(bar * 4 + eighth / 2, 0.5, ((0, hertz(step)),))],
                0.42 * accent,
                -0.3,
                0.3,
                0.8,
                track=strings,
                life=0.22,
            )
        for eighth, share in [(0, 1), (3, 0.7), (4, 0.5), (6, 0.8)]:
            piece.put(drum(rng, 98 if eighth == 0 else 128, 0.5, 0.12, 0.8), bar * 4 + eighth / 2, 0.24 * share)
        piece.put(wood(rng, 1150, 0.1, 0.012), bar * 4 + 2, 0.12, 0.5, 0.2)
    piece.put(gong(rng, 220, 3, 1.8, -0.05), 0, 0.06, 0.3, 0.3)
    for line_, beat, instrument, pan in [
        (BEGINS, 0, zheng, 0.2),
        (GOES_ON, 16, zheng, 0.2),
        (COMES_HOME, 48, zheng, 0.2),
    ]:
        piece.play(instrument, read(line_, beat), 0.85, pan, 1.2, 0.9, track=strings)
    piece.play(xiao, slur(read(TURNS, 32), 0.05), 0.8, 0.1, 0.1, 0.9, 0.2, rise=0.05)
    piece.play(xiao, slur(read(COMES_HOME, 48), 0.05), 0.45, 0.1, 0.1, 0.8, 0.3, rise=0.05)
    return piece.mix(0.25)


@sound('bgmCDN/bgm_settle', 'music', loop=True)
def settle(rng):
    """Tea after the night."""
    piece = Piece(rng, 32, 1.0, room(rng, 2.6, 3.5))
    strings = piece.strings
    piece.play(zheng, read(COMES_HOME), 0.7, -0.1, 2.0, 0.65, track=strings)
    piece.play(qin, read('1,:4 6,,:4 5,,:4 5,,:4'), 0.3, -0.1, 2.5, 0.6, track=strings)
    piece.play(xiao, slur(read(COMES_HOME, 16)), 0.6, 0.2, 0.2, 0.65, 0.35)
    for beat, chord in [(14, "2 5 2'"), (16, '1 3 5 6'), (20, '6, 2 3'), (24, '5, 2 5'), (28, "5, 2 5 2'")]:
        roll(piece, beat, chord, 0.5, 0.5, 0.2)
    return piece.mix(0.35)


@sound('bgmCDN/bgm_rain', 'music', loop=True)
def rain(rng):
    """It has rained since the lamps were lit. One string, and the eaves."""
    piece = Piece(rng, 48, 1.5, room(rng, 3.0, 3.0))
    strings = piece.strings
    curtain = band(noise(rng, 50, -2), 500, 6000)
    piece.near.put(curtain[: 48 * RATE] * 1.0, 0, 0.004)
    for _ in range(900):
        piece.near.put(tick(1200, 6000, 0.0018)(rng), rng.uniform(0, 48), rng.uniform(0.004, 0.03), rng.uniform(-1, 1))
    # Three places where the eaves drip, each at its own pace.
    for place, (pitch, every, pan) in enumerate([(1350, 1.6, -0.7), (980, 2.4, 0.6), (1720, 3.0, 0.1)]):
        for index in range(round(48 / every)):
            made = drop(rng, pitch * rng.uniform(0.94, 1.06), 0.012)
            piece.near.put(made, index * every + place * 0.4 + rng.uniform(0, 0.25), 0.12 * rng.uniform(0.4, 1), pan)
    piece.play(qin, read(BEGINS), 0.7, -0.1, 2.5, 0.7, track=strings)
    piece.play(qin, read('5,,:8 6,,:4 5,,:4'), 0.3, -0.1, 3, 0.6, track=strings)
    piece.play(qin, read(COMES_HOME, 16), 0.7, -0.1, 2.5, 0.7, track=strings)
    piece.play(qin, read('1,:8 5,,:8', 16), 0.3, -0.1, 3, 0.6, track=strings)
    piece.play(flageolet, read("0:1 5':1 2':1 5'':1", 12), 0.4, 0.3, 2, 0.5, 0.3)
    return piece.mix(0.35)


@sound('bgmCDN/bgm_festival', 'music', loop=True)
def festival(rng):
    """A thousand lanterns on the water, and everybody knows the words."""
    piece = steady(Piece(rng, 32, 0.5, room(rng, 1.5)))
    strings = piece.strings
    for bar in range(16):
        for eighth, share in [(0, 1), (2, 0.5), (3, 0.6), (4, 0.8), (6, 0.6), (7, 0.4)]:
            piece.put(
                drum(rng, 150 if eighth in (0, 4) else 205, 0.4, 0.08, 0.9), bar * 4 + eighth / 2, 0.16 * share, -0.1
            )
        for eighth in (1, 3, 5, 7):
            piece.put(wood(rng, 1300, 0.1, 0.012), bar * 4 + eighth / 2, 0.1, 0.5, 0.1)
        if bar % 2 == 0:
            piece.put(gong(rng, 420, 0.9, 0.5, 0.12), bar * 4, 0.045, 0.5, 0.2)
        if bar % 4 == 3:
            for eighth in (4, 5, 6):
                piece.put(gong(rng, 520, 0.4, 0.25, 0.14), bar * 4 + eighth / 2, 0.035, 0.4, 0.2)
    lines = [BEGINS, GOES_ON, TURNS, COMES_HOME]
    for index, line_ in enumerate(lines):
        piece.play(zheng, read(line_, index * 16), 0.75, 0.2, 0.9, 0.9, track=strings)
        piece.play(pipa, read(line_, index * 16), 0.6, -0.35, 0.5, 0.9, track=strings)
        if index % 2:
            piece.play(bowed, slur(read(line_, index * 16), 0.06), 0.5, 0, 0.1, 0.8, 0.15, rise=0.05)
        else:
            piece.play(xiao, slur(read(line_, index * 16), 0.05), 0.75, 0, 0.1, 0.9, 0.15, rise=0.04)
    piece.put(bell(rng, hertz("5'"), 2, 1.2), 62, 0.04, 0.4, 0.4)
    return piece.mix(0.25)
