"""Feet on the old town: no two alike. Cloth soles on wet flags and on planks, and what has no feet."""
import numpy as np

from kit.instruments import modes
from kit.stuff import creak, drop, grains, knock, scrape, tick
from kit.tone import band, clock, fade, mix, noise

from .book import series


def sole(rng, weight):
    """Cloth and hemp come down. `weight` 1 is a man."""
    t = clock(0.12)
    pad = band(noise(rng, 0.12, -2), 420 / weight**0.5, 2600) * np.clip(t / 0.0015, 0, 1) * np.exp(-t / 0.014)
    edge = band(noise(rng, 0.12), 2400, 6500) * np.exp(-t / 0.006)
    low = rng.uniform(130, 160) / weight**0.6
    rows = [(low, 0.3, 0.02), (low * 2.3, 0.45, 0.015), (low * 3.9, 0.5, 0.011), (low * 6.1, 0.3, 0.008)]
    return mix((pad, 0.8), (edge, 0.2), (modes(rng, 0.12, rows, 0.0006), 0.7 * weight))


def grit(rng, seconds=0.09):
    return grains(rng, seconds, [(0, 350), (seconds, 40)], tick(2200, 6500, 0.0013))


def on_stone(rng, weight):
    heel, ball = sole(rng, weight), sole(rng, weight * 0.7)
    roll = rng.uniform(0.055, 0.08)
    flag = knock(rng, [410, 760, 1320], 0.009, 0.06, 0.3)
    wet = mix(*((drop(rng), rng.uniform(0.03, 0.09), rng.uniform(0.02, 0.08)) for _ in range(rng.integers(1, 3))))
    return fade(mix(heel, (flag, 0.25), (ball, 0.45, roll), (grit(rng), 0.06, 0.01), wet), 0.0005, 0.03)


@series('mapSounds/step_man_{}', 'step', 8)
def man(rng, _):
    return on_stone(rng, rng.uniform(0.95, 1.15))


@series('mapSounds/step_woman_{}', 'step', 8)
def woman(rng, _):
    return on_stone(rng, rng.uniform(0.55, 0.7))


@series('mapSounds/step_wood_{}', 'floor', 4)
def planks(rng, _):
    """Below a step in the galleries: the plank booms, sometimes it complains."""
    low = rng.uniform(150, 185)
    rows = [(1, 0.3, 0.045), (1.9, 0.6, 0.04), (3.1, 0.8, 0.03), (4.7, 0.5, 0.02), (7.2, 0.35, 0.012)]
    boom = modes(rng, 0.22, [(low * ratio, share, life) for ratio, share, life in rows], 0.0003)
    parts = [boom, (boom, 0.35, rng.uniform(0.055, 0.08))]
    if rng.random() < 0.5:
        parts.append((creak(rng, 0.16, [(0, 60), (0.16, 95)], [640, 1150, 1900]), 0.12, 0.08))
    return fade(mix(*parts), 0.0005, 0.04)


@series('mapSounds/step_boss_{}', 'step', 4)
def boss(rng, _):
    """No feet: a wet hem drawn over the flags, something heavy below it, and the lanterns that swing."""
    low = rng.uniform(92, 108)
    weight = modes(
        rng, 0.3, [(low, 0.4, 0.06), (low * 2, 0.6, 0.05), (low * 3.4, 0.9, 0.04), (low * 5.1, 0.6, 0.025)], 0.001
    )
    hem = scrape(rng, 0.34, 350, 2400, 420)
    rings = mix(
        *(
            (modes(rng, 0.2, [(f, 1, 0.05), (f * 2.7, 0.4, 0.02)]), 0.05, rng.uniform(0.05, 0.16))
            for f in rng.uniform(1900, 3400, 2)
        )
    )
    return fade(mix((weight, 0.9, 0.05), (hem, 0.6), rings), 0.003, 0.06)


@series('mapSounds/step_drag_{}', 'step', 3)
def drag(rng, _):
    """Hands pull, the rest follows."""
    return fade(mix((sole(rng, 0.7), 0.5), (scrape(rng, 0.36, 300, 1900, 500), 0.9, 0.05)), 0.001, 0.08)
