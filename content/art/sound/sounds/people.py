"""The living: blows, cries, charms, and everything a soul-sealer carries in his sleeves."""
import numpy as np

from kit.instruments import bell, bowl, chime, drum, flageolet, gong, modes, qin, wood, zheng
from kit.room import room, wet
from kit.score import hertz
from kit.stuff import crack, grains, knock, rustle, scrape, tick, whoosh
from kit.tone import RATE, backward, band, clock, line, mix, noise, sine, swell
from kit.voice import voice, whisper

from .book import series, sound
from .common import coin, cut, run

# How high somebody speaks, and how small he is.
MAN = {1: (150, 1.0), 2: (125, 0.95), 3: (175, 1.04)}
WOMAN = {1: (250, 1.17), 2: (285, 1.2), 3: (225, 1.14)}
YOUNG = {1: (340, 1.36), 2: (375, 1.4), 3: (315, 1.33)}


def cry(rng, pitch, size):
    """Hit, not hurt: short, high, and the breath goes out."""
    seconds = rng.uniform(0.3, 0.38)
    way = [(0, pitch * 1.5), (0.06, pitch * 2.1), (seconds, pitch * 1.25)]
    shape = swell(seconds, 0.018, 0.22, 1.1)
    sung = voice(rng, way, seconds, 'aav', size, shape, 0.22, 0.12, 0.35, 14)
    return mix(sung, (whisper(rng, 0.25, 'vu', size, swell(0.25, 0.03, 0.2)), 0.25, seconds - 0.1))


@series('mapSounds/cry_man_{}', 'voice', MAN)
def cry_man(rng, who):
    return cry(rng, *who)


@series('mapSounds/cry_woman_{}', 'voice', WOMAN)
def cry_woman(rng, who):
    return cry(rng, *who)


@sound('mapSounds/cry_young', 'voice')
def cry_young(rng):
    return cry(rng, *YOUNG[1])


def puppet(rng, pitch, size, mad=False):
    """Somebody else moves the mouth: level, hollow, wooden; a joint clicks."""
    syllables = (
        [(0, 1.0), (0.2, 1.0), (0.42, 0.84)]
        if not mad
        else [(0, 1.2), (0.13, 1.45), (0.25, 1.3), (0.37, 1.7), (0.5, 1.1)]
    )
    parts = []
    for at, high in syllables:
        seconds = 0.15 if mad else 0.2
        way = [(0, pitch * high), (seconds, pitch * high * (0.9 if mad else 0.985))]
        one = voice(
            rng,
            way,
            seconds,
            rng.choice(['ou', 'vo', 'av']),
            size,
            swell(seconds, 0.012, 0.07),
            0.12,
            0.5 if mad else 0.3,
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


@series('mapSounds/puppet_male_{}', 'voice', {**MAN, 'crazed': None})
def puppet_male(rng, who):
    return puppet(rng, *(who or MAN[1]), mad=who is None)


@series('mapSounds/puppet_female_{}', 'voice', {**WOMAN, 'crazed': None})
def puppet_female(rng, who):
    return puppet(rng, *(who or WOMAN[1]), mad=who is None)


@series('mapSounds/puppet_young_{}', 'voice', {**YOUNG, 'crazed': None})
def puppet_young(rng, who):
    return puppet(rng, *(who or YOUNG[1]), mad=who is None)


def breaths(rng, size, rate):
    """Through the nose and in small pieces, for whoever hides: four seconds, again and again."""
    out = np.zeros(4 * RATE)
    for index in range(int(4 * rate)):
        at = index / rate
        into = whisper(rng, 0.42 / rate, 'ie', size, swell(0.42 / rate, 0.2 / rate, 0.14 / rate), 0.7)
        out_ = whisper(rng, 0.46 / rate, 'vu', size, swell(0.46 / rate, 0.08 / rate, 0.32 / rate), 0.3)
        for part, start, force in [(into, at + 0.02, 0.6), (out_, at + 0.47 / rate, 1.0)]:
            first = round(start * RATE)
            out[first : first + len(part)] += part[: len(out) - first] * force * rng.uniform(0.85, 1)
    return out


@sound('mapSounds/breath_man', 'loop', loop=True)
def breath_man(rng):
    return breaths(rng, 1.0, 0.75)


@sound('mapSounds/breath_woman', 'loop', loop=True)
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
@series('mapSounds/attack_{}', 'deed', {1: MAN[3], 2: YOUNG[1], 3: MAN[2], 4: WOMAN[3]})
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


@sound('mapSounds/prop_sword', 'thing')
def prop_sword(rng):
    """Coins on a red thread, swung."""
    ring_ = mix(*((coin(rng, f), 0.3, at) for at, f in [(0.1, 2100), (0.13, 2480), (0.17, 1890), (0.22, 2750)]))
    return cut(mix((whoosh(rng, 0.32, 700, 4200, 0.55), 0.9), ring_), 0.6, 0.2)


@sound('mapSounds/prop_nails', 'thing')
def prop_nails(rng):
    def nail(force):
        rows = [(1750, 1, 0.03), (2930, 0.7, 0.02), (4600, 0.4, 0.012), (420, 0.7, 0.03), (260, 0.4, 0.03)]
        return modes(rng, 0.25, rows, 0.0001) * force

    return cut(mix((nail(0.8), 1), (nail(0.9), 1, 0.17), (nail(1), 1, 0.34)), 0.62, 0.15)


@sound('mapSounds/prop_talisman', 'thing')
def prop_talisman(rng):
    """Paper snaps straight and catches fire."""
    t = clock(0.5)
    fire = band(noise(rng, 0.5, -2), 300, 3600) * swell(0.5, 0.05, 0.4) * (0.6 + 0.4 * np.sin(2 * np.pi * 17 * t))
    return cut(
        mix(
            (crack(rng, 0.05, 0.6), 0.5),
            (rustle(rng, 0.2), 0.5),
            (fire, 0.28, 0.1),
            (bell(rng, 1320, 0.5, 0.4, 0.0001), 0.2, 0.1),
        ),
        0.7,
        0.25,
    )


@sound('mapSounds/prop_beads', 'thing')
def prop_beads(rng):
    times = np.cumsum(rng.uniform(0.035, 0.07, 11))
    return cut(
        mix(*((wood(rng, rng.uniform(1350, 2100), 0.08, 0.009), rng.uniform(0.4, 1), t) for t in times)), 0.75, 0.1
    )


@sound('mapSounds/prop_bell', 'thing')
def prop_bell(rng):
    return cut(
        mix(*((bell(rng, 1180, 0.8, 0.5, 0.0001, 3), force, at) for at, force in [(0, 1), (0.12, 0.5), (0.24, 0.8)])),
        0.95,
        0.4,
    )


@sound('mapSounds/prop_jar', 'thing')
def prop_jar(rng):
    """A clay lid; things with many legs."""
    lid = modes(rng, 0.25, [(680, 1, 0.04), (1130, 0.6, 0.03), (1990, 0.4, 0.02)], 0.0003)
    legs = grains(rng, 0.55, [(0, 30), (0.15, 160), (0.55, 20)], tick(1500, 5200, 0.002))
    return cut(mix((lid, 0.9), (scrape(rng, 0.15, 800, 3600), 0.4, 0.03), (legs, 0.5, 0.14)), 0.75, 0.15)


@sound('mapSounds/prop_mirror', 'thing')
def prop_mirror(rng):
    """Light runs over bronze."""
    glint = sum(
        sine(line([(0, f * 0.9), (0.8, f * 1.12)], 0.8)) * a for f, a in [(1046, 0.5), (2093, 0.35), (3140, 0.2)]
    ) * swell(0.8, 0.25, 0.5)
    return cut(mix((glint, 0.35), (bowl(rng, hertz("5'"), 0.8, 0.8, beat=4), 0.5, 0.1)), 0.9, 0.4)


@sound('mapSounds/prop_compass', 'thing')
def prop_compass(rng):
    """The needle swings in and stands."""
    gaps = [0.045, 0.05, 0.058, 0.07, 0.088, 0.115, 0.15]
    return cut(
        mix(
            *((wood(rng, 2300, 0.05, 0.004), 0.7, at) for at in np.cumsum([0, *gaps])),
            (chime(rng, hertz("2''"), 0.4, 0.22), 0.6, 0.58)
        ),
        0.95,
        0.3,
    )


@sound('mapSounds/prop_lamp', 'thing')
def prop_lamp(rng):
    """A wick is lit under paper."""
    puff = band(noise(rng, 0.3, -3), 250, 1900) * swell(0.3, 0.03, 0.25)
    return cut(mix((puff, 0.35), (run(rng, "5 1' 3'", 0.1, flageolet, 0.6), 0.8, 0.08)), 0.85, 0.35)


@sound('mapSounds/prop_drum', 'thing')
def prop_drum(rng):
    return cut(
        mix(
            *(
                (drum(rng, f, 0.3, 0.07, 0.8), force, at)
                for at, f, force in [(0, 260, 0.8), (0.11, 290, 0.7), (0.22, 260, 0.9), (0.33, 290, 1)]
            )
        ),
        0.65,
        0.15,
    )


@sound('mapSounds/prop_umbrella', 'thing')
def prop_umbrella(rng):
    """Oil paper and forty ribs of bamboo."""
    ribs = grains(
        rng, 0.22, [(0, 60), (0.2, 420), (0.22, 0)], lambda r: wood(r, r.uniform(1100, 2400), 0.04, 0.005) * 0.4
    )
    pop = band(noise(rng, 0.12, -3), 220, 2400) * np.exp(-clock(0.12) / 0.025)
    return cut(mix((ribs, 0.5), (pop, 0.7, 0.2), (rustle(rng, 0.3), 0.4, 0.18)), 0.55, 0.15)


@sound('mapSounds/prop_bag', 'thing')
def prop_bag(rng):
    """Something is drawn into a bag that is smaller than it."""
    pull = backward(whoosh(rng, 0.5, 500, 3300, 0.2))
    return cut(
        mix((pull, 0.8), (knock(rng, [340, 560, 900], 0.02), 0.6, 0.48), (rustle(rng, 0.15), 0.3, 0.48)), 0.7, 0.12
    )


@sound('mapSounds/prop_gavel', 'thing')
def prop_gavel(rng):
    """Silence in court."""
    blow = mix((wood(rng, 480, 0.3, 0.04, 1.2), 1), (knock(rng, [190, 330, 610], 0.05), 0.6))
    return cut(wet(blow, room(rng, 0.7), 0.3), 0.7, 0.3)
