"""The forgotten. They have breath where feet should be, and they know the song."""
import numpy as np

from kit.instruments import bell, bowl, chime, drum, gong, qin, wood
from kit.room import room, wet
from kit.score import hertz
from kit.stuff import crack, grains, heart, knock, rustle, splash, tick, whoosh
from kit.tone import RATE, backward, clock, fade, mix, noise, swell, unit
from kit.voice import choir, voice, whisper

from .book import series, sound
from .common import cut

# Three kinds of voice: she from the reeds, she with the lanterns, he who calls the hours.
# Pitch, size of the head, vowels of the laugh, roughness.
GHOSTS = {1: (330, 1.22, 'ie', 0.1), 2: (270, 1.16, 'va', 0.08), 3: (165, 0.98, 'oa', 0.35)}
KINGS = {1: (262, 1.05, 'ia', 0.35), 2: (215, 1.0, 'va', 0.3), 3: (118, 0.86, 'oa', 0.55)}


def double(rng, make, deep):
    """Somebody stands behind the voice and says the same."""
    return mix(make(1.0), (make(deep), 0.55, 0.018))


def haunt(rng, made, amount=0.3, length=1.1):
    """Its echo comes first."""
    lead, over, head = round(0.16 * RATE), round(0.08 * RATE), made[: round(0.25 * RATE)]
    early = backward(wet(backward(head), room(rng, 0.4, 2.0, 0.0, 0.01), 1.0))
    early = early[-len(head) - lead : over - len(head)]
    early = fade(unit(early) * np.linspace(0, 1, len(early)) ** 1.5, 0.001, 0.08) * np.abs(head).max()
    return mix((early, 0.5), (wet(made, room(rng, length, 2.5), amount), 1, 0.16))


def laugh(rng, pitch, size, vowels, rough, count=5, pace=0.145):
    parts = []
    for index in range(count):
        seconds = pace * rng.uniform(0.68, 0.8)
        high = pitch * (1.35 - 0.42 * index / max(1, count - 1)) * rng.uniform(0.97, 1.03)
        if index == 1:
            high *= 1.15
        force = 0.75 + 0.25 * np.sin(np.pi * (index + 1) / count)
        one = voice(
            rng,
            [(0, high * 1.06), (seconds, high * 0.86)],
            seconds,
            vowels,
            size,
            swell(seconds, 0.015, 0.06),
            0.3,
            rough,
            0.5,
            10,
        )
        parts += [
            (one, force, index * pace),
            (whisper(rng, 0.06, vowels[0], size, swell(0.06, 0.02, 0.04)), 0.35, index * pace - 0.03 if index else 0),
        ]
    return mix(*parts)


@series('mapSounds/ghost_laugh_{}', 'ghost', GHOSTS)
def ghost_laugh(rng, who):
    return cut(haunt(rng, laugh(rng, *who), 0.3), 1.3, 0.35)


@series('mapSounds/king_laugh_{}', 'ghost', KINGS)
def king_laugh(rng, who):
    pitch, size, vowels, rough = who
    body = double(
        rng, lambda deep: laugh(rng, pitch * deep, size * (0.9 if deep < 1 else 1), vowels, rough, 5, 0.18), 0.5
    )
    return cut(haunt(rng, body, 0.4, 1.5), 1.7, 0.5)


def swipe(rng, size, force=1.0):
    """Sleeves longer than arms."""
    return mix(
        (whoosh(rng, 0.3 / size**0.3, 420 * size, 3400 * size, 0.6), force),
        (rustle(rng, 0.25, 1500, 5200), 0.25, 0.1),
    )


def attack(rng, who, king=False):
    pitch, size, vowels, rough = who
    seconds = 0.42 if king else 0.34
    way = [(0, pitch * 1.2), (0.1, pitch * 1.9), (seconds, pitch * 1.05)]

    def shout(deep):
        return voice(
            rng,
            [(t, f * deep) for t, f in way],
            seconds,
            vowels[::-1],
            size,
            swell(seconds, 0.03, 0.2),
            0.35,
            rough + 0.2,
            0.4,
            16,
        )

    body = double(rng, shout, 0.5 if king else 0.75)
    metal = bowl(rng, hertz('7,' if king else '4'), 0.5, 0.3, beat=14)
    blow = drum(rng, 92 if king else 130, 0.5, 0.12, 0.9)
    return cut(
        mix(
            (swipe(rng, 0.8 if king else 1.1), 0.8),
            (body, 0.75, 0.04),
            (metal, 0.3, 0.14),
            (blow, 0.7 if king else 0.3, 0.16),
        ),
        0.95 if king else 0.7,
        0.25,
    )


@series('mapSounds/ghost_attack_{}', 'ghost', GHOSTS)
def ghost_attack(rng, who):
    return attack(rng, who)


@series('mapSounds/king_attack_{}', 'ghost', KINGS)
def king_attack(rng, who):
    return attack(rng, who, True)


@sound('mapSounds/king_slap', 'ghost')
def king_slap(rng):
    """A wide sleeve, and the flat of the hand in it."""
    hand = mix((drum(rng, 118, 0.3, 0.06, 0.9), 0.7), (knock(rng, [520, 860, 1400], 0.015, 0.09, 0.6), 0.8))
    return cut(mix((swipe(rng, 1.0), 0.7), (hand, 0.9, 0.14), (rustle(rng, 0.25, 1200, 4200), 0.3, 0.12)), 0.6, 0.2)


@sound('mapSounds/wraith_attack', 'ghost')
def wraith_attack(rng):
    """It has no voice yet, only cold air."""
    gasp = whisper(rng, 0.4, 'iav', 1.2, swell(0.4, 0.06, 0.3), 0.7)
    return cut(
        mix((swipe(rng, 1.2), 0.9), (gasp, 0.7, 0.05), (bowl(rng, hertz('4'), 0.4, 0.2, beat=15), 0.15, 0.12)), 0.6, 0.2
    )


def hum(rng, who, steps, pace):
    """The song, from a closed mouth."""
    pitch, size, _, _ = who
    down = 2.0 ** round(np.log2(pitch / hertz('5,')))
    points = []
    for index, step in enumerate(steps.split()):
        points += [(index * pace + 0.05, hertz(step) * down), ((index + 1) * pace - 0.05, hertz(step) * down)]
    seconds = len(steps.split()) * pace + 0.25
    return choir(rng, points, seconds, 'vuu', 2, size, 8, 0.3, 1.3, 0.15, 0.4)


@series('mapSounds/ghost_appear_{}', 'ghost', GHOSTS)
def ghost_appear(rng, who):
    """First three tones of the song, and then it has seen you."""
    air = whoosh(rng, 1.3, 300, 1500, 0.6)
    return cut(
        haunt(
            rng,
            mix((air, 0.35), (hum(rng, who, '5, 7, 1', 0.3), 0.9, 0.1), (laugh(rng, *who, 3, 0.13), 0.6, 1.05)),
            0.4,
            1.4,
        ),
        2.1,
        0.6,
    )


@series('mapSounds/king_appear_{}', 'ghost', KINGS)
def king_appear(rng, who):
    air = whoosh(rng, 1.6, 200, 1300, 0.7)
    low = mix((gong(rng, 110, 2.2, 2.2, -0.08), 0.14), (drum(rng, 80, 0.9, 0.2, 0.8), 0.9))
    return cut(
        haunt(
            rng,
            mix(
                (air, 0.4), (hum(rng, who, '5, 7, 1 4', 0.3), 0.8), (low, 1, 1.1), (laugh(rng, *who, 4, 0.16), 0.6, 1.3)
            ),
            0.45,
            1.8,
        ),
        2.7,
        0.8,
    )


@sound('mapSounds/boss_appear', 'result')
def boss_appear(rng):
    """The lanterns go out one by one; then one is lit that was not there."""
    puffs = mix(*((whisper(rng, 0.3, 'vu', 1.0, swell(0.3, 0.03, 0.24), 0.8), 0.35, at) for at in (0.0, 0.42, 0.78)))
    string = qin(
        rng,
        [(0, hertz('5,')), (0.5, hertz('5,')), (0.75, hertz('4,')), (1.6, hertz('4,'))],
        2.2,
        force=0.9,
        shake=(45, 4.5),
    )
    low = mix((gong(rng, 98, 3.0, 2.8, -0.06), 0.18), (drum(rng, 76, 1.0, 0.25, 0.9), 1.1))
    sung = choir(rng, [(0, hertz('5')), (0.9, hertz('5')), (1.2, hertz('4'))], 1.9, 'uoa', 5, rise=0.8, fall=0.6)
    return cut(wet(mix(puffs, (string, 0.7, 0.5), (low, 1, 1.15), (sung, 0.6, 1.1)), room(rng, 2.2), 0.4), 3.4, 1.2)


@sound('mapSounds/small_appear', 'ghost')
def small_appear(rng):
    return cut(
        haunt(
            rng,
            mix((whoosh(rng, 0.5, 500, 2400, 0.7), 0.6), (laugh(rng, 470, 1.4, 'ie', 0.05, 3, 0.1), 0.7, 0.35)),
            0.25,
            0.8,
        ),
        0.98,
        0.25,
    )


# ---- Blows taken


@sound('mapSounds/hit_own_ghost', 'ghost')
def hit_own_ghost(rng):
    """Light hurts from inside."""
    burn = grains(rng, 0.4, [(0, 500), (0.4, 40)], tick(1800, 6000, 0.002)) * np.exp(-clock(0.4) / 0.15)
    return cut(
        mix(
            (bell(rng, 740, 0.6, 0.3, 0.0002, 9), 0.35),
            (drum(rng, 140, 0.3), 0.7),
            (burn, 0.3),
            (whisper(rng, 0.4, 'ia', 1.2, swell(0.4, 0.02, 0.35)), 0.5, 0.03),
        ),
        0.65,
        0.25,
    )


@sound('mapSounds/hit_ghost', 'ghost')
def hit_ghost(rng):
    """Like striking a wet sheet with a bell behind it."""
    return cut(
        mix(
            (splash(rng, 0.3, 0.8), 0.6),
            (drum(rng, 165, 0.25, 0.06, 1), 0.7),
            (bell(rng, 988, 0.5, 0.3, 0.0001, 6), 0.25, 0.01),
        ),
        0.55,
        0.2,
    )


# ---- What they do


@sound('mapSounds/devour', 'ghost')
def devour(rng):
    """Somebody's breath goes where it should not."""
    pull = backward(whisper(rng, 0.8, 'uai', 1.1, swell(0.8, 0.03, 0.7), 0.6))
    dark = voice(rng, [(0, 98), (0.8, 147)], 0.8, 'uo', 0.82, swell(0.8, 0.5, 0.15), 0.3, 0.6)
    return cut(mix((pull, 0.9), (dark, 0.6)), 0.95, 0.15)


@sound('mapSounds/devour_end', 'ghost')
def devour_end(rng):
    gulp = voice(rng, [(0, 160), (0.08, 95), (0.25, 80)], 0.3, 'ou', 0.85, swell(0.3, 0.02, 0.2), 0.2, 0.5)
    sigh = whisper(rng, 0.5, 'au', 0.95, swell(0.5, 0.08, 0.4), 0.5)
    return cut(mix((gulp, 0.9), (sigh, 0.6, 0.22), (bowl(rng, hertz('7,'), 0.6, 0.5, beat=8), 0.3, 0.2)), 0.85, 0.3)


@sound('mapSounds/drain_start', 'ghost')
def drain_start(rng):
    pull = backward(whoosh(rng, 0.6, 350, 2900, 0.15))
    return cut(
        mix((pull, 0.7), (choir(rng, [(0, hertz('2')), (0.6, hertz('4'))], 0.7, 'ui', 3, rise=0.5, fall=0.15), 0.7)),
        0.75,
        0.12,
    )


@sound('mapSounds/drain_loop', 'loop', loop=True)
def drain_loop(rng):
    """A thread of light is wound up, four turns a second."""
    t = clock(2)
    turn = 0.55 + 0.45 * np.sin(2 * np.pi * 4 * t) ** 3
    thread = sum(
        a * np.sin(2 * np.pi * f * t + 1.5 * np.sin(2 * np.pi * 2 * t))
        for f, a in [(472, 0.5), (474, 0.5), (946, 0.3), (1420, 0.18), (236, 0.4)]
    )
    air = noise(rng, 2)
    spectrum = np.fft.rfft(air)
    f = np.fft.rfftfreq(len(air), 1 / RATE)
    air = np.fft.irfft(spectrum * np.exp(-((np.log(np.maximum(f, 20) / 1500) / 0.5) ** 2)), len(air))
    return thread * 0.3 * turn + air / air.std() * 0.12 * (1.3 - turn)


@sound('mapSounds/drain_end', 'ghost')
def drain_end(rng):
    return cut(
        mix(
            (whoosh(rng, 0.4, 400, 2600, 0.2), 0.6),
            (bowl(rng, hertz('4'), 0.6, 0.4, beat=9), 0.5),
            (whisper(rng, 0.4, 'iu', 1.1, swell(0.4, 0.02, 0.35)), 0.4),
        ),
        0.65,
        0.3,
    )


@sound('mapSounds/wall_pass', 'ghost')
def wall_pass(rng):
    """Plaster lets it through and closes."""
    dust = grains(rng, 0.5, [(0, 40), (0.25, 420), (0.5, 30)], tick(900, 3800, 0.002))
    return cut(
        mix(
            (whoosh(rng, 0.6, 260, 1900, 0.5, 0.4), 1),
            (dust, 0.25),
            (bowl(rng, hertz('5'), 0.5, 0.3, beat=11), 0.2, 0.28),
        ),
        0.75,
        0.25,
    )


@sound('mapSounds/sink', 'ghost')
def sink(rng):
    """The ground is water to it."""
    fall = voice(rng, [(0, 260), (0.6, 85)], 0.65, 'ou', 0.95, swell(0.65, 0.05, 0.4), 0.4, 0.4)
    return cut(mix((splash(rng, 0.5, 1.6), 0.6), (fall, 0.5), (whoosh(rng, 0.6, 300, 1500, 0.15), 0.5)), 0.85, 0.3)


@sound('mapSounds/emerge', 'ghost')
def emerge(rng):
    climb = voice(rng, [(0, 90), (0.4, 330)], 0.5, 'uoa', 1.0, swell(0.5, 0.35, 0.1), 0.4, 0.4)
    return cut(
        mix(
            (whoosh(rng, 0.5, 300, 3200, 0.85), 0.7),
            (climb, 0.6),
            (splash(rng, 0.45, 1.5), 0.8, 0.4),
            (drum(rng, 100, 0.4), 0.8, 0.42),
        ),
        0.95,
        0.25,
    )


@sound('mapSounds/summon', 'ghost')
def summon(rng):
    """Two claps, and something small answers."""
    clap = mix((crack(rng, 0.06, 0.8), 0.6), (wood(rng, 900, 0.1, 0.012), 0.6))
    return cut(
        haunt(
            rng,
            mix(
                (clap, 0.8),
                (clap, 0.8, 0.16),
                (choir(rng, hertz("2'"), 0.5, 'ui', 3, 1.35, rise=0.2, fall=0.2), 0.6, 0.3),
            ),
            0.3,
            0.9,
        ),
        1.0,
        0.25,
    )


@sound('mapSounds/seal_break', 'ghost')
def seal_break(rng):
    shards = mix(
        *(
            (chime(rng, rng.uniform(1300, 3600), 0.4, 0.12), rng.uniform(0.15, 0.4), at)
            for at in np.sort(rng.uniform(0.02, 0.4, 9))
        )
    )
    return cut(mix((crack(rng, 0.2, 1.0), 0.9), (knock(rng, [230, 410, 760, 1300], 0.04), 0.8), shards), 0.8, 0.3)


@sound('mapSounds/possess', 'ghost')
def possess(rng):
    """A door inside somebody. The voice that comes out is the other one's."""
    into = backward(whisper(rng, 0.5, 'iau', 1.2, swell(0.5, 0.03, 0.4), 0.7))
    joints = mix(*((wood(rng, f, 0.1, 0.012), 0.5, at) for at, f in [(0.46, 900), (0.53, 1250), (0.62, 760)]))
    return cut(
        mix(
            (into, 0.9),
            joints,
            (voice(rng, [(0, 120), (0.35, 110)], 0.4, 'vo', 0.9, swell(0.4, 0.03, 0.25), 0.2, 0.6), 0.6, 0.5),
        ),
        0.98,
        0.2,
    )


@sound('mapSounds/karma_full', 'ghost')
def karma_full(rng):
    """It could now. The lanterns lean toward it."""
    chord = mix(
        *(
            (bowl(rng, hertz(s), 0.95, 0.9, beat=3), 0.4, at)
            for at, s in [(0, '5,'), (0.08, '7,'), (0.16, '4'), (0.24, '5')]
        )
    )
    return cut(mix(chord, (heart(rng, 70), 0.7)), 0.98, 0.4)


def evolve(rng, who, deep, length):
    """Cloth tears, and there is more below it than it could hold."""
    rise = choir(
        rng,
        [(0, hertz('5,') * deep), (length * 0.7, hertz('5') * deep)],
        length,
        'uoa',
        5,
        who[1],
        rise=length * 0.7,
        fall=0.15,
    )
    storm = whoosh(rng, length * 1.2, 260, 2600, 0.75)
    blow = mix(
        (drum(rng, 80, 1.0, 0.25, 1.0), 1.2),
        (gong(rng, 120, 1.8, 1.8, -0.06), 0.16),
        (rustle(rng, 0.5, 1300, 5000), 0.4),
    )
    return wet(
        mix((rise, 0.7), (storm, 0.5), (blow, 1, length * 0.9), (laugh(rng, *who, 4, 0.16), 0.7, length + 0.15)),
        room(rng, 1.5),
        0.35,
    )


@sound('mapSounds/evolve_ghost', 'ghost')
def evolve_ghost(rng):
    return cut(evolve(rng, GHOSTS[2], 1, 0.9), 2.1, 0.6)


@sound('mapSounds/evolve_king', 'ghost')
def evolve_king(rng):
    return cut(evolve(rng, KINGS[2], 0.75, 1.4), 3.0, 0.9)
