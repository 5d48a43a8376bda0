"""The lamp that teaches new players. It has no words, but one knows what it means."""
from kit.instruments import chime, flageolet, qin, zheng
from kit.room import room, wet
from kit.score import hertz
from kit.tone import mix, swell
from kit.voice import voice

from .book import sound
from .common import cut, run


def say(rng, steps, vowels, pace=0.13, size=1.3):
    """Small round syllables on the song's tones."""
    parts = []
    for index, (step, vowel) in enumerate(zip(steps.split(), vowels)):
        f = hertz(step)
        one = voice(
            rng,
            [(0, f * 0.96), (0.04, f), (pace, f * 0.98)],
            pace + 0.05,
            'u' + vowel,
            size,
            swell(pace + 0.05, 0.02, 0.08),
            0.12,
            0,
            0.7,
            5,
        )
        parts += [(one, 0.8, index * pace), (flageolet(rng, f * 2, 0.4), 0.14, index * pace)]
    return mix(*parts)


@sound('beginnerGuide/guide_talk', 'voice')
def talk(rng):
    return cut(say(rng, '1 3 2 5', 'aeoa'), 0.72, 0.15)


@sound('beginnerGuide/guide_done', 'notice')
def done(rng):
    return cut(
        mix((say(rng, "5 1'", 'ia', 0.15), 0.8), (run(rng, "1' 2' 3' 5'", 0.06, zheng, 0.7), 0.7, 0.22)), 0.98, 0.35
    )


@sound('beginnerGuide/guide_again', 'notice')
def again(rng):
    return cut(mix((say(rng, '3 2 2', 'oou', 0.17), 0.9), (qin(rng, hertz('2,'), 0.7), 0.5, 0.34)), 0.95, 0.3)


@sound('beginnerGuide/guide_intro', 'result')
def intro(rng):
    """A lamp is lit, and it is glad to see somebody."""
    light = run(rng, "5, 1 2 5 1'", 0.16, flageolet, 1.6)
    return cut(
        wet(
            mix(
                (light, 0.7), (say(rng, "5 6 1' 6 5", 'aioae', 0.2), 0.7, 0.85), (qin(rng, hertz('5,'), 2.0), 0.6, 0.8)
            ),
            room(rng, 1.6),
            0.35,
        ),
        3.2,
        1.0,
    )


@sound('beginnerGuide/guide_outro', 'result')
def outro(rng):
    """It stays behind; one goes on alone."""
    tune = run(rng, '3 2 1 6, 5,', 0.28, zheng, 1.8)
    return cut(
        wet(
            mix(
                (say(rng, "5 3 5", 'oea', 0.2), 0.6), (tune, 0.8, 0.55), (chime(rng, hertz("5''"), 0.9, 0.5), 0.12, 2.0)
            ),
            room(rng, 1.8),
            0.35,
        ),
        3.6,
        1.2,
    )
