"""The town answers: doors, chests, lotuses, souls, the portal."""
from kit.instruments import bell, bowl, chime, drum, flageolet, modes, wood, zheng
from kit.room import room, wet
from kit.score import hertz
from kit.stuff import crack, creak, drop, knock, rustle, whoosh
from kit.tone import band, mix, noise, swell
from kit.voice import choir, whisper

from .book import sound
from .common import cut, run

BOARD = [190, 310, 520, 840, 1380]


def door_blow(rng, force=1.0):
    """Two wings of old fir meet."""
    rows = [
        (96, 0.25, 0.09),
        (187, 0.45, 0.08),
        (331, 0.9, 0.055),
        (562, 0.6, 0.035),
        (930, 0.4, 0.02),
        (1480, 0.25, 0.012),
    ]
    ring_ = knock(rng, [1350, 2180, 3350], 0.02, 0.12, 0.4)
    return mix((modes(rng, 0.45, rows, 0.0005), force), (ring_, 0.3), (ring_, 0.16, 0.055))


@sound('mapSounds/door_open', 'thing')
def door_open(rng):
    latch = knock(rng, [780, 1340, 2300], 0.018, 0.12, 0.6)
    hinge = creak(rng, 0.72, [(0, 38), (0.25, 95), (0.5, 72), (0.72, 120)], [410, 690, 1120, 1870])
    return cut(mix((latch, 0.7), (hinge, 0.55, 0.08), (knock(rng, BOARD, 0.04), 0.35, 0.76)), 0.95, 0.15)


@sound('mapSounds/door_close', 'thing')
def door_close(rng):
    hinge = creak(rng, 0.3, [(0, 120), (0.3, 60)], [440, 730, 1200, 1960])
    return cut(mix((hinge, 0.4), (door_blow(rng), 1, 0.28)), 0.75, 0.15)


@sound('mapSounds/door_break', 'deed')
def door_break(rng):
    boards = [
        (crack(rng, rng.uniform(0.12, 0.25), rng.uniform(0.8, 1.6)), rng.uniform(0.3, 0.8), at)
        for at in (0.03, 0.09, 0.17, 0.3, 0.41)
    ]
    falls = [
        (wood(rng, rng.uniform(420, 1100), 0.15, 0.015), rng.uniform(0.1, 0.3), at) for at in (0.45, 0.56, 0.63, 0.74)
    ]
    return cut(mix((door_blow(rng, 1.3), 1.2), *boards, *falls), 0.95, 0.2)


# ---- Lotuses and pedestals


@sound('mapSounds/pick_lotus', 'notice')
def pick_lotus(rng):
    wet_leaf = mix(*((drop(rng), 0.4, at) for at in (0.0, 0.05, 0.11)))
    light = mix(*((flageolet(rng, hertz(s), 0.8), 0.6, at) for at, s in [(0.04, "1'"), (0.12, "3'"), (0.2, "5'")]))
    return cut(mix((wet_leaf, 0.6), light, (chime(rng, hertz("1''"), 0.5, 0.25), 0.2, 0.24)), 0.85, 0.4)


@sound('mapSounds/lotus_in', 'deed')
def lotus_in(rng):
    """The stone takes it, and the petals open one after the other."""
    stone = knock(rng, [430, 240, 790, 1320, 2200], 0.035, 0.25, 0.6)
    petals = mix(
        *(
            (bowl(rng, hertz(s), 0.9, 0.8), 0.35, at)
            for at, s in [(0.08, '5'), (0.17, "1'"), (0.26, "2'"), (0.35, "5'")]
        )
    )
    return cut(mix((stone, 0.9), petals), 0.98, 0.4)


@sound('mapSounds/ritual', 'deed')
def ritual(rng):
    """A handbell, and the breath before the first word."""
    ring_ = mix(
        *((bell(rng, 1244, 0.7, 0.45, 0.0002, 3), force, at) for at, force in [(0, 1), (0.14, 0.6), (0.28, 0.85)])
    )
    return cut(
        mix((ring_, 0.4), (choir(rng, hertz('5,'), 0.8, 'ou', 3, 0.95, rise=0.3, fall=0.3), 0.8, 0.05)), 0.95, 0.35
    )


@sound('mapSounds/ritual_end', 'deed')
def ritual_end(rng):
    return cut(
        mix(
            (bowl(rng, hertz('5'), 0.95, 1.1), 0.9),
            (bowl(rng, hertz("2'"), 0.9, 0.9), 0.5, 0.07),
            (drum(rng, 140, 0.4), 0.5),
        ),
        0.98,
        0.5,
    )


@sound('mapSounds/beam', 'result')
def beam(rng):
    """Five lotuses burn, and their light stands up."""
    alley = room(rng, 1.8)
    air = whoosh(rng, 2.2, 300, 3600, 0.6)
    steps = ['5,', '1', '2', '5', "1'", "2'", "5'"]
    tower = mix(*((bowl(rng, hertz(s), 2.6 - 0.18 * i, 2.0), 0.3, 0.18 * i) for i, s in enumerate(steps)))
    sung = choir(rng, hertz('5'), 2.0, 'uoa', 5, rise=1.2, fall=0.6)
    return cut(wet(mix((air, 0.35), tower, (sung, 0.5, 0.5), (drum(rng, 95), 0.8, 1.3)), alley, 0.35), 3.0, 1.1)


@sound('mapSounds/portal_in', 'deed')
def portal_in(rng):
    air = whoosh(rng, 0.7, 500, 4200, 0.75)
    return cut(mix((air, 0.6), (run(rng, "5 1' 2' 5' 1'' 2''", 0.045, flageolet, 0.7), 0.6, 0.25)), 0.98, 0.35)


# ---- Lone souls


@sound('mapSounds/soul_end', 'thing')
def soul_end(rng):
    sung = choir(rng, [(0, hertz('5')), (0.2, hertz('5')), (0.5, hertz("1'"))], 0.7, 'ua', 2, 1.3, rise=0.12, fall=0.4)
    return cut(mix((sung, 0.8), (chime(rng, hertz("5''"), 0.5, 0.25), 0.16, 0.3)), 0.9, 0.4)


@sound('mapSounds/exorcise', 'deed')
def exorcise(rng):
    """Paper burns, a bell shows the way."""
    fire = mix(
        (rustle(rng, 0.6, 1400, 6000, 300), 0.5), (band(noise(rng, 0.6, -3), 250, 1400) * swell(0.6, 0.1, 0.45), 0.15)
    )
    return cut(mix(fire, (bell(rng, 988, 0.9, 0.7, 0.0002, 2), 0.35, 0.08)), 0.95, 0.4)


@sound('mapSounds/exorcise_end', 'deed')
def exorcise_end(rng):
    return cut(
        mix(
            (run(rng, "5 2' 5'", 0.09, flageolet, 0.8), 0.9),
            (whisper(rng, 0.6, 'au', 1.3, swell(0.6, 0.1, 0.45)), 0.35, 0.15),
        ),
        0.95,
        0.4,
    )


@sound('mapSounds/find_item', 'notice')
def find_item(rng):
    return cut(mix((wood(rng, 900, 0.12, 0.02), 0.5), (run(rng, "5 1' 3'", 0.06, zheng, 0.6), 0.8, 0.05)), 0.7, 0.3)
