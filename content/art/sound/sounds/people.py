"""The living: blows, cries, charms, and what a soul-sealer swallows, burns or puts on."""
import numpy as np

from kit.instruments import bell, bowl, chime, drum, flageolet, gong, qin, wood, zheng
from kit.room import room, wet
from kit.score import hertz
from kit.stuff import grains, knock, rustle, tick, whoosh
from kit.tone import RATE, band, clock, mix, swell
from kit.voice import voice, whisper

from .book import series, sound
from .common import cut, run

# How high somebody speaks, and how small he is.
MEN = {1: (150, 1.0), 2: (125, 0.95), 3: (175, 1.04)}
WOMAN, GIRL = (225, 1.14), (250, 1.17)
CHILD = (340, 1.36)


def cry(rng, pitch, size):
    """Hit, not hurt: short, high, and the breath goes out."""
    seconds = rng.uniform(0.3, 0.38)
    way = [(0, pitch * 1.5), (0.06, pitch * 2.1), (seconds, pitch * 1.25)]
    shape = swell(seconds, 0.018, 0.22, 1.1)
    sung = voice(rng, way, seconds, 'aav', size, shape, 0.22, 0.12, 0.35, 14)
    return mix(sung, (whisper(rng, 0.25, 'vu', size, swell(0.25, 0.03, 0.2)), 0.25, seconds - 0.1))


@series('mapSounds/cry_man_{}', 'voice', MEN)
def cry_man(rng, who):
    return cry(rng, *who)


@sound('mapSounds/cry_woman_3', 'voice')
def cry_woman(rng):
    return cry(rng, *WOMAN)


@sound('mapSounds/cry_young', 'voice')
def cry_young(rng):
    return cry(rng, *CHILD)


@series('mapSounds/puppet_{}_crazed', 'voice', {'male': MEN[1], 'female': GIRL, 'young': CHILD})
def puppet(rng, who):
    """Somebody else moves the mouth: hollow, wooden; a joint clicks."""
    pitch, size = who
    parts = []
    for at, high in [(0, 1.2), (0.13, 1.45), (0.25, 1.3), (0.37, 1.7), (0.5, 1.1)]:
        seconds = 0.15
        way = [(0, pitch * high), (seconds, pitch * high * 0.9)]
        one = voice(
            rng,
            way,
            seconds,
            rng.choice(['ou', 'vo', 'av']),
            size,
            swell(seconds, 0.012, 0.07),
            0.12,
            0.5,
            0.5,
            2,
        )
        # The same throat a moment later, as in an empty jar.
        parts += [
            (one, 1, at),
            (band(one, 500, 1600), 0.5, at + 0.013),
            (wood(rng, 1400 * size, 0.08, 0.008), 0.12, at),
        ]
    return cut(mix(*parts), 0.72, 0.1)


def breaths(rng, size, rate):
    """Through the nose and in small pieces, for whoever lies on the ground and must not be heard: four seconds."""
    out = np.zeros(4 * RATE)
    for index in range(int(4 * rate)):
        at = index / rate
        into = whisper(rng, 0.42 / rate, 'ie', size, swell(0.42 / rate, 0.2 / rate, 0.14 / rate), 0.7)
        out_ = whisper(rng, 0.46 / rate, 'vu', size, swell(0.46 / rate, 0.08 / rate, 0.32 / rate), 0.3)
        for part, start, force in [(into, at + 0.02, 0.6), (out_, at + 0.47 / rate, 1.0)]:
            first = round(start * RATE)
            out[first : first + len(part)] += part[: len(out) - first] * force * rng.uniform(0.85, 1)
    return out


@sound('mapSounds/breath_man', 'loop')
def breath_man(rng):
    return breaths(rng, 1.0, 0.75)


@sound('mapSounds/breath_woman', 'loop')
def breath_woman(rng):
    return breaths(rng, 1.18, 1.0)


# ---- Deeds


@sound('mapSounds/hit_human', 'deed')
def hit_human(rng):
    """Cold hands through a robe."""
    blow = mix((drum(rng, 150, 0.3, 0.07, 0.9), 0.8), (knock(rng, [390, 640, 1100], 0.02, 0.1, 0.5), 0.5))
    return cut(
        mix(blow, (rustle(rng, 0.25, 1500, 5000), 0.3, 0.01), (bowl(rng, hertz('7,'), 0.45, 0.25, beat=12), 0.35)),
        0.5,
        0.2,
    )


@sound('mapSounds/treat', 'deed')
def treat(rng):
    """Warm hands: herbs, and the song's first step upward."""
    return cut(
        mix(
            (run(rng, "5, 6, 1 5", 0.1, qin, 0.9, 0.6), 0.9),
            (rustle(rng, 0.3), 0.12),
            (flageolet(rng, hertz("5'"), 0.6), 0.4, 0.34),
        ),
        0.98,
        0.4,
    )


@sound('mapSounds/strike', 'deed')
def strike(rng):
    """A palm full of light."""
    blow = mix((drum(rng, 170, 0.35, 0.08, 1.0), 0.9), (whoosh(rng, 0.14, 900, 4000, 0.7), 0.5))
    return cut(
        mix(
            (whoosh(rng, 0.12, 900, 4000, 0.8), 0.5),
            (blow, 1, 0.08),
            (run(rng, "5 2' 5'", 0.025, zheng, 0.6), 0.7, 0.09),
        ),
        0.75,
        0.3,
    )


# The four of the town, each in the voice in which he cries.
@series('mapSounds/attack_{}', 'deed', {1: MEN[3], 2: CHILD, 3: MEN[2], 4: WOMAN})
def attack(rng, who):
    """The breath comes out with the hand."""
    pitch, size = who
    way = [(0, pitch * 1.35), (0.05, pitch * 1.8), (0.26, pitch * 1.15)]
    sung = voice(rng, way, 0.26, 'av', size, swell(0.26, 0.012, 0.15, 1.2), 0.28, 0.2, 0.3, 12)
    return mix((strike(rng), 1), (sung, 0.9, 0.05), (whisper(rng, 0.12, 'av', size, swell(0.12, 0.01, 0.09)), 0.3))


@sound('mapSounds/repel', 'deed')
def repel(rng):
    """Seven stars, one after the other, and the air jumps back."""
    stars = mix(
        *(
            (bell(rng, hertz("5'") * r, 0.6, 0.4, 0.0001, 2), 0.2, 0.03 * i)
            for i, r in enumerate([1, 9 / 8, 4 / 3, 3 / 2, 27 / 16, 2, 9 / 4])
        )
    )
    return cut(
        mix(
            (gong(rng, 240, 0.95, 0.9, 0.1), 0.16),
            stars,
            (drum(rng, 125, 0.5, 0.14, 1.0), 1.0, 0.02),
            (whoosh(rng, 0.5, 500, 3600, 0.15), 0.5, 0.03),
        ),
        0.98,
        0.4,
    )


@sound('mapSounds/seal', 'deed')
def seal(rng):
    """The brush, then the stamp."""
    brush = rustle(rng, 0.32, 1200, 4800, 500, 0.6)
    stamp = mix((knock(rng, [380, 210, 700, 1200, 2100], 0.035, 0.3, 0.7), 1), (bowl(rng, hertz('5'), 0.6, 0.6), 0.45))
    return cut(mix((brush, 0.4), (stamp, 1, 0.33)), 0.95, 0.35)


@sound('mapSounds/seal_shot', 'result')
def seal_shot(rng):
    """All five lines close: nobody gets up again."""
    alley = room(rng, 1.8)
    rise = whoosh(rng, 0.6, 500, 4600, 0.9)
    blow = mix(
        (drum(rng, 88, 1.0, 0.25, 1.0), 1.2),
        (gong(rng, 190, 2.2, 1.8, -0.05), 0.16),
        (knock(rng, [230, 410, 760, 1300], 0.05), 0.8),
    )
    light = run(rng, "5 1' 2' 5' 1'' 2'' 5''", 0.04, zheng, 1.0)
    return cut(
        wet(
            mix((rise, 0.4), (blow, 1, 0.52), (light, 0.6, 0.56), (bell(rng, hertz('5'), 1.6, 1.6), 0.25, 0.55)),
            alley,
            0.3,
        ),
        2.4,
        1.0,
    )


@sound('mapSounds/role_out', 'deed')
def role_out(rng):
    """His lantern goes out."""
    fall = mix(
        *(
            (qin(rng, hertz(s), 1.0, force=0.8, shake=(30, 5)), 0.8, at)
            for at, s in [(0, '2'), (0.16, '7,'), (0.34, '5,')]
        )
    )
    puff = whisper(rng, 0.35, 'vu', 1.0, swell(0.35, 0.03, 0.28), 1.0)
    return cut(mix(fall, (puff, 0.45, 0.38), (drum(rng, 100, 0.5), 0.6, 0.34)), 1.3, 0.6)


# ---- What he carries


@sound('mapSounds/prop_end', 'thing')
def prop_end(rng):
    return cut(
        mix((run(rng, "2' 6 5", 0.06, flageolet, 0.5), 0.8), (whoosh(rng, 0.3, 700, 1900, 0.2), 0.2)), 0.55, 0.25
    )


@sound('mapSounds/prop_swallow', 'thing')
def prop_swallow(rng):
    t = clock(0.1)
    gulp = [
        np.sin(2 * np.pi * (f * t + 1900 * t * t)) * np.exp(-t / 0.03) * np.clip(t / 0.006, 0, 1) for f in (330, 260)
    ]
    return cut(
        mix(
            (wood(rng, 1250, 0.1, 0.02), 0.35),
            (gulp[0], 0.9, 0.14),
            (gulp[1], 0.8, 0.3),
            (chime(rng, hertz("1''"), 0.4, 0.2), 0.2, 0.42),
        ),
        0.78,
        0.25,
    )


@sound('mapSounds/prop_incense', 'thing')
def prop_incense(rng):
    """A spark takes hold, smoke goes up."""
    spark = grains(rng, 0.25, [(0, 260), (0.25, 30)], tick(2500, 7000, 0.0015))
    return cut(
        mix((spark, 0.5), (whoosh(rng, 0.75, 500, 2200, 0.5), 0.5, 0.1), (bowl(rng, hertz("1'"), 0.7, 0.7), 0.3, 0.15)),
        0.9,
        0.4,
    )


@sound('mapSounds/prop_mask', 'thing')
def prop_mask(rng):
    """Lacquer over a face; a voice behind it that is not one's own."""
    knocks = mix((wood(rng, 560, 0.2, 0.035), 0.9), (wood(rng, 700, 0.15, 0.02), 0.5, 0.09))
    sung = voice(rng, [(0, 170), (0.4, 130)], 0.45, 'ova', 0.9, swell(0.45, 0.05, 0.25), 0.2, 0.45)
    return cut(mix(knocks, (sung, 0.5, 0.15)), 0.65, 0.2)
