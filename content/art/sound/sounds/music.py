"""One song, sung by the living and by the dead.

The lantern-seller's song has four lines, as old songs do: it begins, goes on, turns and comes home. The living
sing it in five tones. In the bitter mode two of these tones lie elsewhere, and it is the song of those whom the
town has forgotten. The menu plays it whole; who hides hears somebody begin it and something else answer; who
hunts sings the bitter one.
"""
import numpy as np

from kit.instruments import bell, bowed, bowl, drum, flageolet, gong, pipa, qin, wood, xiao, zheng
from kit.room import body, room
from kit.score import Tone, bitter, hertz, read
from kit.stuff import heart
from kit.tone import Track, band, line, swell
from kit.voice import choir, whisper

from .book import sound

BEGINS = '5,:1.5 6,:.5 1:2 | 2:1 3:.5 ~2:.5 1:2 | 6,:1.5 1:.5 2:1 ~1:1 | 5,:4'
GOES_ON = '5,:1.5 6,:.5 1:2 | 2:1 3:.5 5:.5 3:2 | 2:1.5 3:.5 1:1 ~6,:1 | 2:4'
TURNS = '5:1.5 6:.5 5:1 ~3:1 | 5:3 ~3:1 | 2:1.5 3:.5 5:1 3:1 | 2:1 1:1 ~2:2'
COMES_HOME = '3:1.5 ~2:.5 1:1 6,:1 | 1:1 2:1 6,:2 | 5,:1.5 6,:.5 1:1 6,:1 | 5,:4'


def slur(tones, slide=0.07):
    """In one breath: neighbours without a rest between them become one tone that moves."""
    out = []
    for tone in tones:
        last = out[-1] if out else None
        if last and abs(last.beat + last.beats - tone.beat) < 1e-6 and last.beats < 7:
            passed, before = last.beats, last.way[-1][1]
            way = (*last.way, (passed - slide / 2, before), *((passed + max(t, slide / 2), f) for t, f in tone.way))
            out[-1] = Tone(last.beat, passed + tone.beats, way)
        else:
            out.append(tone)
    return out


class Piece:
    """Musicians in a room. `beat` in s."""

    def __init__(self, rng, seconds, beat, answer, loop=True):
        self.rng, self.beat, self.answer = rng, beat, answer
        self.near, self.far, self.strings = (Track(seconds, loop) for _ in range(3))

    def at(self, beat):
        """Nobody counts exactly: each line of the song leans forward a little, and rests at its end."""
        return max(0.0, (beat + 0.09 * np.sin(beat / 16 * 2 * np.pi)) * self.beat)

    def play(
        self, instrument, tones, gain=1.0, pan=0.0, ring=2.0, force=0.75, far=0.0, track=None, loose=0.012, **more
    ):
        """`far` is how much of it only the room hears."""
        if isinstance(tones, str):
            tones = read(tones)
        first, last = tones[0].beat, tones[-1].beat + tones[-1].beats
        for tone in tones:
            start = self.at(tone.beat) + abs(self.rng.normal(0, loose))
            seconds = self.at(tone.beat + tone.beats) - self.at(tone.beat) + ring
            way = [(t * self.beat, f) for t, f in tone.way]
            arc = 0.82 + 0.25 * np.sin(np.pi * (tone.beat - first) / max(last - first, 1))
            sung = instrument(self.rng, way if len(way) > 1 else way[0][1], seconds, force=force * arc, **more)
            (track or self.near).put(sung, start, gain * (1 - far), pan)
            self.far.put(sung, start, gain * far, pan * 0.6)
        return self

    def put(self, made, beat, gain=1.0, pan=0.0, far=0.0):
        self.near.put(made, self.at(beat), gain * (1 - far), pan)
        self.far.put(made, self.at(beat), gain * far, pan * 0.6)
        return self

    def mix(self, wet=0.3):
        wood_board = body(self.rng, [112, 187, 268, 352, 441, 590, 760, 990], amount=0.45)
        dry = self.near.sides + self.strings.through(wood_board)
        sent = Track(1)
        sent.count, sent.loop, sent.sides = self.near.count, self.near.loop, dry * wet + self.far.sides
        return dry + sent.through(self.answer)


def sing(rng, pitch, seconds, force=0.7, **more):
    return choir(rng, pitch, seconds, **more) * force


def roll(piece, beat, chord, gap=0.5, gain=0.5, pan=0.3, force=0.5):
    """A chord, one string after the other."""
    for index, step in enumerate(chord.split()):
        accent = force * (1.15 if index == 0 else 0.9)
        piece.play(
            zheng, [Tone(beat + gap * index, 1, ((0, hertz(step)),))], gain, pan, 1.6, accent, track=piece.strings
        )


@sound('interfaceSounds/bgm_menu', 'first music', loop=True)
def menu(rng):
    """Somebody plays by the canal after midnight; across the water a flute knows the song too."""
    piece = Piece(rng, 64, 1.0, room(rng, 3.0, 3.5, 0.02, 0.07))
    strings = piece.strings

    # The temple is far away. Twice it tells the hour.
    far_bell = band(bell(rng, hertz('5,,'), 9, 4.5, 0.0025, 0.4), None, 1500)
    piece.put(far_bell, 0, 0.14, -0.5, 0.75).put(far_bell, 32, 0.12, -0.5, 0.75)

    piece.play(qin, BEGINS, 0.62, -0.15, track=strings)
    piece.play(qin, '5,,:4 1,:4 6,,:4 5,,:4', 0.3, -0.1, 2.5, 0.6, track=strings)
    piece.play(zheng, read("5':.25 3':.25 2':.25 1':.25 6:.5 5:.5 2:1", 13), 0.45, 0.4, 1.8, 0.5, track=strings)

    piece.play(qin, read(GOES_ON, 16), 0.62, -0.15, track=strings)
    piece.play(qin, read('5,,:4 1,:4 5,,:2 6,,:2 2,:4', 16), 0.3, -0.1, 2.5, 0.6, track=strings)
    for beat, chord in [(18, "1 5 1'"), (22, "3 6 3'"), (26, '1 3 6'), (29, "2 5 2' 5'")]:
        roll(piece, beat, chord)

    flute = slur(read(TURNS, 32))
    piece.play(xiao, flute, 1.0, 0.3, 0.15, 0.7, 0.35)
    for beat, chord in [
        (32, "5, 2 5 6"),
        (34, "5 2' 1'"),
        (36, "1, 5, 1 3"),
        (38, '5 6 3'),
        (40, "5, 2 3 5"),
        (42, '1 3 5'),
        (44, '2, 6, 2'),
        (46, "5, 2 5"),
    ]:
        roll(piece, beat, chord, 0.5, 0.7, 0.15)

    # Both come home, each by a way of its own.
    piece.play(qin, read(COMES_HOME, 48), 0.62, -0.15, track=strings)
    piece.play(qin, read('1,:4 6,,:4 5,,:4 5,,:4', 48), 0.3, -0.1, 2.5, 0.6, track=strings)
    home = slur(read('3:3 1:1 | 2:1 1:1 6,:2 | 0:1 5,:1 1:2 | 5,:3', 48))
    piece.play(xiao, home, 0.6, 0.35, 0.2, 0.6, 0.5)
    piece.play(flageolet, read("0:1 5':1 2':1 5'':1", 60), 0.5, 0.25, 2.5, 0.5, 0.3)
    return piece.mix(0.34)


def shimmer(rng, frequency, seconds):
    """A bow on the rim of a bowl that holds water."""
    t = np.arange(round(seconds * 32000)) / 32000
    out = np.zeros(len(t))
    for ratio, share in [(1, 0.6), (1.51, 0.5), (2.74, 0.4), (4.07, 0.2)]:
        bend = line([(x, rng.uniform(-1, 1)) for x in np.linspace(0, seconds, 6)], seconds)
        f = frequency * ratio * 2 ** (bend * 0.7 / 12)
        out += share * np.sin(2 * np.pi * np.cumsum(f) / 32000) * (0.75 + 0.25 * np.sin(t * rng.uniform(20, 34)))
    return out * swell(seconds, seconds * 0.55, seconds * 0.45, 2)


@sound('interfaceSounds/bgm_hide', 'music', loop=True)
def hide(rng):
    """One does not breathe. The watchman is far; somebody hums, and the answer comes in the other mode."""
    piece = Piece(rng, 80, 1.0, room(rng, 3.4, 3.0, 0.03, 0.1))
    strings = piece.strings

    for start in (1, 41):
        for beat, force in [(0, 1), (2, 0.9), (2.42, 0.75)]:
            block = wood(rng, 760, 0.4, 0.045, 0.5)
            piece.put(block, start + beat, 0.55 * force, 0.6, 0.6)
            # The wall across the canal says it again.
            piece.put(band(block, None, 2200), start + beat + 0.37, 0.2 * force, -0.6, 0.8)
        piece.put(band(gong(rng, 310, 4, 2.2, -0.04), None, 2500), start + 4, 0.05, 0.6, 0.8)

    piece.play(qin, read('5,,:3 ~7,,:1 ~5,,:4', 7), 0.36, -0.2, 3, 0.8, shake=(35, 4.1), track=strings)
    piece.play(qin, read('1,:2 ~7,,:2 5,,:4', 21), 0.34, -0.2, 3, 0.75, shake=(35, 4.1), track=strings)
    piece.play(qin, read('5,,:3 ~7,,:1 ~5,,:4', 47), 0.36, -0.2, 3, 0.8, shake=(35, 4.1), track=strings)
    piece.play(qin, read('2,:1 ~1,:1 ~7,,:2 5,,:5', 66), 0.4, -0.2, 3, 0.85, shake=(35, 4.1), track=strings)

    for beat in [*range(12, 40, 2), *range(50, 78, 2)]:
        close = 0.5 + 0.5 * np.sin(np.pi * ((beat - 12) % 38) / 28)
        piece.put(heart(rng, 66), beat, 0.2 * (0.4 + 0.6 * close))

    # The living, then the dead; the second time they do not wait for the end.
    piece.play(xiao, slur(read('5,:1.5 6,:.5 1:2 | 2:1 3:.5 2:.5 1:3', 14)), 0.85, 0.25, 0.2, 0.7, 0.35)
    answer = bitter('5,:1.5 6,:.5 1:2 | 2:1 3:.5 2:.5 1:3')
    piece.play(sing, slur(read(answer, 28), 0.2), 0.9, -0.55, 0.5, 0.7, 0.6, vowels='uou', people=4, size=1.15)
    piece.play(xiao, slur(read('5:1.5 6:.5 5:1 3:1 | 5:3', 52)), 0.8, 0.25, 0.2, 0.7, 0.35)
    answer = bitter('5:1.5 6:.5 5:1 3:1 | 2:1 1:1 6,:1 5,:4')
    piece.play(sing, slur(read(answer, 57), 0.2), 1.05, -0.4, 0.5, 0.8, 0.5, vowels='uoau', people=5, size=1.15)

    for beat, step, gain in [
        (10, "5'", 1),
        (11.5, "2''", 0.7),
        (25.5, "7'", 1),
        (36, "5'", 0.8),
        (37, "4'", 0.8),
        (38.5, "1''", 0.6),
        (50.5, "5'", 0.9),
        (71, "7'", 0.9),
        (72.5, "2''", 0.6),
        (76, "5''", 0.5),
        (78, "2''", 0.35),
    ]:
        piece.play(flageolet, [Tone(beat, 1, ((0, hertz(step)),))], 0.45 * gain, 0.45 * np.sin(beat), 3, 0.5, 0.4)
    for beat, step in [(8, '5'), (33, '7'), (62, '4')]:
        piece.put(shimmer(rng, hertz(step), 7), beat, 0.07, 0.5 * np.cos(beat), 0.5)

    # Fingers on a muted string: time runs.
    for beat in np.arange(44, 76, 0.5):
        if (beat * 2) % 8 in (0, 3, 6):
            step = '5,' if (beat * 2) % 8 != 6 else '7,'
            grow = min(1, (beat - 42) / 14) * min(1, (77 - beat) / 6)
            piece.play(
                pipa, [Tone(beat, 0.4, ((0, hertz(step)),))], 0.42 * grow, 0.1, 0.5, 0.7, life=0.16, track=strings
            )
    return piece.mix(0.36)


@sound('interfaceSounds/bgm_hunt', 'music', loop=True)
def hunt(rng):
    """The same song from the other side. It is in no hurry: the drums are."""
    beat = 0.625
    piece = Piece(rng, 70, beat, room(rng, 2.6, 3.0, 0.02, 0.08))
    piece.at = lambda count: max(0.0, count * beat)
    strings = piece.strings

    for bar in range(28):
        start = bar * 4
        bare = bar >= 24
        force = 0.55 if bar < 2 or bare else 0.8 + 0.2 * (bar % 4 == 0)
        for eighth, share in [(0, 1), (3, 0.75), (6, 0.6)]:
            if bare and eighth:
                continue
            piece.put(
                drum(rng, 92 if eighth else 84, 0.9, 0.2, 0.55), start + eighth / 2, 0.26 * share * force, 0, 0.15
            )
        if not bare:
            for eighth, share in [(2, 0.5), (5, 0.6), (7, 0.4)]:
                piece.put(wood(rng, 520, 0.2, 0.02, 0.5), start + eighth / 2, 0.09 * share * force, 0.45, 0.2)
            if bar >= 2:
                steps = ['5,', '7,', '5,'] if bar % 4 != 3 else ['4,', '2,', '1,']
                for eighth, step in zip((0, 3, 6), steps):
                    tone = [Tone(start + eighth / 2, 1, ((0, hertz(step)),))]
                    piece.play(pipa, tone, 0.5, -0.3, 0.6, 0.85 * force, track=strings, life=0.4)
                    piece.play(
                        pipa,
                        [Tone(start + eighth / 2 + 0.5, 0.5, ((0, hertz('5,')),))],
                        0.2,
                        -0.3,
                        0.4,
                        0.5,
                        track=strings,
                        life=0.15,
                    )

    for bar in (0, 12, 24):
        piece.put(gong(rng, 105, 5, 3, -0.06), bar * 4, 0.055, -0.2, 0.4)
    for bar, step in [(0, '5,,'), (8, '5,,'), (16, '1,'), (20, '5,,')]:
        piece.play(
            sing,
            [Tone(bar * 4, 16, ((0, hertz(step)),))],
            0.3,
            0,
            0.5,
            0.6,
            0.4,
            vowels='ouo',
            people=3,
            size=0.95,
            rise=3,
            fall=3,
        )

    voices = {'people': 5, 'size': 1.12, 'rise': 0.25, 'fall': 0.6}
    piece.play(sing, slur(read(bitter(BEGINS), 16), 0.2), 0.8, 0.2, 0.4, 0.85, 0.3, vowels='uou', **voices)
    piece.play(sing, slur(read(bitter(GOES_ON), 32), 0.2), 0.85, 0.2, 0.4, 0.85, 0.3, vowels='uoau', **voices)
    piece.play(bowed, slur(read(bitter(TURNS), 64), 0.12), 0.62, -0.25, 0.2, 0.85, 0.25)
    piece.play(bowed, slur(read(bitter(COMES_HOME), 80), 0.12), 0.62, -0.25, 0.2, 0.85, 0.25)
    piece.play(sing, slur(read(bitter(COMES_HOME), 80), 0.2), 0.6, 0.3, 0.4, 0.8, 0.4, vowels='uau', **voices)

    # Between the lines the strings shiver.
    for start, step in [(48, '5'), (52, "7"), (56, '4'), (60, '2')]:
        for index in range(24):
            share = np.sin(np.pi * (index + 1) / 26)
            piece.play(
                pipa,
                [Tone(start + index / 6.5, 0.3, ((0, hertz(step)),))],
                0.22 * share,
                0.35,
                0.3,
                0.55,
                0.1,
                life=0.2,
            )

    for start, vowels in [(13, 'ai'), (62, 'uia'), (97, 'iau'), (102, 'ao'), (107, 'uai')]:
        piece.put(whisper(rng, 1.5, vowels, 1.2, swell(1.5, 0.9, 0.5)), start, 0.11, rng.uniform(-0.8, 0.8), 0.3)
    piece.play(qin, read('5,:2 ~4,:1 ~2,:1 7,,:2 5,,:6', 98), 0.24, -0.1, 2, 0.85, shake=(40, 4), track=strings)
    piece.put(bowl(rng, hertz('5'), 5, 3, 0.003, 5), 104, 0.06, 0.4, 0.5)
    return piece.mix(0.3)
