"""Menus and the HUD: seals of wood, strings, jade and paper. All in the key of the song."""
import numpy as np

from kit.instruments import bell, bowl, chime, drum, flageolet, gong, pipa, qin, wood, zheng
from kit.room import room, wet
from kit.score import hertz
from kit.stuff import heart, knock, whoosh
from kit.tone import RATE, backward, band, clock, line, mix, noise, swell
from kit.voice import choir, whisper

from .book import sound
from .common import cut, run


@sound('interfaceSounds/click', 'touch')
def click(rng):
    seal = wood(rng, 1180, 0.12, 0.016, 0.7)
    return cut(mix(seal, (pipa(rng, hertz("5'"), 0.14, life=0.06, nail=0.2), 0.35, 0.002)), 0.12, 0.05)


@sound('interfaceSounds/back', 'touch')
def back(rng):
    seal = wood(rng, 820, 0.14, 0.02, 0.6)
    return cut(mix(seal, (pipa(rng, hertz('2'), 0.16, life=0.07, nail=0.1), 0.4, 0.003)), 0.15, 0.05)


@sound('interfaceSounds/start', 'notice')
def start(rng):
    strings = run(rng, "5, 6, 1 2 5 6 1' 2'", 0.038, zheng, 0.95, 0.55, 0.06)
    last = mix((zheng(rng, hertz("5'"), 0.9, force=0.9), 0.9), (bowl(rng, hertz('5'), 0.9, 1.2), 0.3))
    return cut(mix(strings, (last, 1, 0.32), (knock(rng, [190, 410, 700], 0.04), 0.5, 0.32)), 0.99, 0.4)


@sound('interfaceSounds/choose_camp', 'notice')
def choose_camp(rng):
    board = knock(rng, [230, 390, 720, 1240], 0.04, 0.25, 0.3)
    return cut(mix((board, 0.7), (qin(rng, hertz('5,'), 0.85), 0.7), (qin(rng, hertz('2'), 0.8), 0.6, 0.07)), 0.85, 0.4)


@sound('interfaceSounds/choose_role', 'notice')
def choose_role(rng):
    return cut(mix(run(rng, "1 3 1'", 0.06, zheng, 0.7), (chime(rng, hertz("3''"), 0.6, 0.25), 0.18, 0.12)), 0.72, 0.35)


@sound('interfaceSounds/tick_up', 'touch')
def tick_up(rng):
    return cut(
        mix((wood(rng, 1500, 0.07, 0.008, 0.6), 0.6), (pipa(rng, hertz("2'"), 0.1, life=0.05, nail=0.2), 0.5)),
        0.09,
        0.04,
    )


@sound('interfaceSounds/tick_down', 'touch')
def tick_down(rng):
    return cut(
        mix((wood(rng, 1200, 0.07, 0.009, 0.6), 0.6), (pipa(rng, hertz("6"), 0.1, life=0.05, nail=0.2), 0.5)),
        0.09,
        0.04,
    )


@sound('interfaceSounds/loaded', 'notice')
def loaded(rng):
    return cut(run(rng, "5 2' 5'", 0.11, flageolet, 0.8), 0.92, 0.5)


@sound('interfaceSounds/reward', 'notice')
def reward(rng):
    drops = mix(*((chime(rng, hertz(s), 0.7, 0.4), 0.5, 0.065 * i) for i, s in enumerate("1' 3' 5' 1''".split())))
    return cut(mix(drops, (zheng(rng, hertz('1'), 0.8), 0.6)), 0.8, 0.4)


@sound('interfaceSounds/reward_skin', 'notice')
def reward_skin(rng):
    silk = whoosh(rng, 0.7, 900, 4200, 0.6)
    strings = run(rng, "5 6 1' 2' 3' 5' 6' 1''", 0.055, zheng, 1.0, 0.5, 0.05)
    return cut(mix((silk, 0.3), (strings, 0.8, 0.1), (bell(rng, hertz("1'"), 1.2, 1.2), 0.14, 0.5)), 1.6, 0.8)


@sound('interfaceSounds/jewel_slot', 'notice')
def jewel_slot(rng):
    stone = knock(rng, [520, 980, 1730, 2600], 0.02, 0.15, 0.6)
    return cut(mix((stone, 0.6), (chime(rng, hertz("6'"), 0.5, 0.25), 0.5, 0.03)), 0.5, 0.25)


@sound('interfaceSounds/warning', 'loop', loop=True)
def warning(rng):
    """The red edge: one's own heart, and a tone too narrow to be at ease with."""
    beats = mix((heart(rng), 1, 0), (heart(rng), 0.95, 1.0), (np.zeros(2 * RATE), 0))[: 2 * RATE]
    t = clock(2)
    # Whole numbers of swings, so that it comes round.
    thread = sum(np.sin(2 * np.pi * f * t) * s for f, s in [(523, 0.5), (555, 0.45), (1046, 0.2), (1110, 0.16)])
    return beats + thread * 0.05 * (0.55 - 0.45 * np.cos(np.pi * 2 * t))


@sound('interfaceSounds/prompt', 'notice')
def prompt(rng):
    """A ghost is near: breath drawn in, and a bowl that is out of tune with itself."""
    air = backward(whisper(rng, 0.45, 'ai', 1.2, swell(0.45, 0.02, 0.4)))
    cold = mix((bowl(rng, hertz("7,"), 0.7, 0.6, beat=9), 0.7), (bowl(rng, hertz('4'), 0.7, 0.5, beat=7), 0.35))
    return cut(mix((air, 0.55), (cold, 0.8, 0.3)), 0.98, 0.4)


@sound('interfaceSounds/steer', 'notice')
def steer(rng):
    """Wings of light come loose and rise."""
    beat = 0.5 + 0.5 * np.sin(2 * np.pi * np.cumsum(line([(0, 13), (0.95, 24)], 0.95)) / RATE)
    wings = band(noise(rng, 0.95), 1500, 6000) * beat**3 * swell(0.95, 0.15, 0.6)
    steps = "5 6 1' 2' 3' 5' 6' 1'' 2''".split()
    light = mix(
        *(
            (chime(rng, hertz(s), 0.5, 0.2), 0.3 + 0.02 * i, 0.06 * i + rng.uniform(0, 0.02))
            for i, s in enumerate(steps)
        )
    )
    return cut(mix((wings, 0.09), light), 0.98, 0.35)


@sound('interfaceSounds/win_human', 'result')
def win_human(rng):
    """The song finds home, and the morning bell with it."""
    alley = room(rng, 1.6)
    tune = [(0, "3'", 0.8), (0.3, "2'", 0.7), (0.6, "1'", 0.8), (0.9, '6', 0.8), (1.35, '5', 1.0)]
    strings = mix(*((zheng(rng, hertz(s), 1.8, force=f), 0.8, at) for at, s, f in tune))
    low = mix(
        (qin(rng, hertz('1,'), 1.6), 0.6),
        (qin(rng, hertz('5,'), 2.2), 0.9, 1.35),
        (qin(rng, hertz('5,,'), 2.2), 0.7, 1.35),
    )
    shine = mix(
        (bell(rng, hertz('5,'), 2.6, 2.4), 0.25, 1.35),
        (drum(rng, 120), 0.5, 1.35),
        (flageolet(rng, hertz("5'"), 2.0), 0.5, 1.5),
    )
    return cut(wet(mix(strings, low, shine), alley, 0.35), 3.9, 1.4)


@sound('interfaceSounds/win_ghost', 'result')
def win_ghost(rng):
    """The same way home in the bitter mode: nobody is there."""
    alley = room(rng, 2.2)
    tune = [(0, '4', 0.8), (0.35, '2', 0.7), (0.7, '1', 0.8), (1.05, '7,', 0.9), (1.6, '5,', 1.0)]
    strings = mix(*((qin(rng, hertz(s), 2.0, force=f, shake=(30, 4.2)), 0.8, at) for at, s, f in tune))
    dark = mix(
        (gong(rng, 98, 2.6, 2.6, -0.05), 0.16, 1.55),
        (choir(rng, hertz('5,'), 2.2, 'uo', 4), 0.5, 1.4),
        (drum(rng, 85), 0.8, 1.6),
    )
    return cut(wet(mix(strings, dark), alley, 0.4), 4.1, 1.4)


@sound('interfaceSounds/ghost_escaped', 'result')
def ghost_escaped(rng):
    """It is gone over the water, and hums."""
    alley = room(rng, 2.0)
    air = whoosh(rng, 1.9, 350, 1700, 0.3)
    hum = mix(
        (
            choir(
                rng,
                [(0, hertz('1')), (0.35, hertz('1')), (0.5, hertz('7,')), (1.0, hertz('7,')), (1.15, hertz('5,'))],
                2.3,
                'uu',
                3,
            ),
            0.9,
            0.5,
        )
    )
    drops = mix(*((chime(rng, hertz(s), 0.6, 0.3), 0.16, at) for at, s in [(1.6, "4'"), (1.9, "2'"), (2.35, "7")]))
    return cut(wet(mix((air, 0.35), hum, drops), alley, 0.45), 3.4, 1.2)
