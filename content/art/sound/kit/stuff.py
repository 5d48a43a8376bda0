"""What is no instrument: cloth, paper, wood that creaks, water, stone, air."""
import numpy as np
from scipy.signal import fftconvolve

from .instruments import modes
from .tone import RATE, band, clock, colour, line, mix, noise, sine, swell


def whoosh(rng, seconds, low=500, high=2400, top=0.45, wide=0.55, tilt=0.0):
    """Something passes: the air's colour rises until `top` (a share of the time) and falls."""
    centre = [(0, np.log(low)), (top * seconds, np.log(high)), (seconds, np.log(low * 0.8))]

    def gain(times, f):
        at = np.interp(times, [t for t, _ in centre], [c for _, c in centre])[:, None]
        return np.exp(-(((np.log(np.maximum(f, 20))[None, :] - at) / wide) ** 2))

    air = colour(noise(rng, seconds, tilt), gain, 512)
    return air / (np.abs(air).max() + 1e-9) * swell(seconds, top * seconds, (1 - top) * seconds, 1.8)


def grains(rng, seconds, rate, make):
    """Many small sounds in no order; `rate` is one number for each second, or points over time."""
    rates = line(rate, seconds) if isinstance(rate, list) else np.full(round(seconds * RATE), float(rate))
    times = np.flatnonzero(rng.random(len(rates)) < rates / RATE)
    out = np.zeros(round(seconds * RATE))
    for at in times:
        grain = make(rng)[: len(out) - at]
        out[at : at + len(grain)] += grain
    return out


def tick(low, high, life=0.002):
    def make(rng):
        t = clock(life * 6)
        return rng.standard_normal() * np.sin(2 * np.pi * rng.uniform(low, high) * t) * np.exp(-t / life)

    return make


def rustle(rng, seconds, low=1800, high=7000, rate=900, rise=0.2):
    """Paper, silk, dry leaves: thousands of tiny folds."""
    folds = grains(rng, seconds, rate, tick(low, high, 0.0012))
    air = band(noise(rng, seconds), low, high) * 0.25
    shape = swell(seconds, seconds * rise, seconds * (1 - rise), 1.2) * (
        0.65 + 0.35 * np.abs(line([(t, rng.uniform(0, 1)) for t in np.linspace(0, seconds, 9)], seconds))
    )
    out = (folds + air) * shape
    return out / (np.abs(out).max() + 1e-9)


def knock(rng, tones, life=0.03, seconds=0.25, hard=0.4, strike=0.0004):
    """Something solid meets something solid."""
    rows = [(f * rng.uniform(0.97, 1.03), 1 / (1 + 0.5 * i), life / (1 + 0.35 * i)) for i, f in enumerate(tones)]
    clack = band(noise(rng, 0.02), 1200, 7000) * np.exp(-clock(0.02) / 0.0022)
    return mix(modes(rng, seconds, rows, strike), (clack, hard * 0.3))


def creak(rng, seconds, rate, tones, dry=0.4):
    """An old hinge sticks and slips: `rate` slips a second, over time; the plank answers with its `tones`."""
    phase = np.cumsum(line(rate, seconds) * (1 + 0.12 * noise(rng, seconds, -12))) / RATE
    slips = np.flatnonzero(np.diff(np.floor(phase)) > 0)
    push = np.zeros(round(seconds * RATE))
    push[slips] = rng.uniform(0.5, 1, len(slips))
    t = clock(0.05)
    plank = sum(
        np.sin(2 * np.pi * f * t) * np.exp(-t / (0.012 * (600 / f) ** 0.5)) / (1 + i * 0.3) for i, f in enumerate(tones)
    )
    out = fftconvolve(push, plank)[: len(push)] + dry * band(push, 1500, 6000)
    return out / (np.abs(out).max() + 1e-9) * swell(seconds, 0.05, seconds * 0.4, 1)


def drop(rng, frequency=None, life=None):
    """A bubble closes: its tone climbs as it shrinks."""
    f = frequency or np.exp(rng.uniform(np.log(600), np.log(3200)))
    life = life or 9 / f + 0.004
    t = clock(life * 6)
    return (
        np.sin(2 * np.pi * (f * t + f * 0.9 * t * t / (life * 6) * 0.5)) * np.exp(-t / life) * np.clip(t / 0.001, 0, 1)
    )


def splash(rng, seconds=0.4, size=1.0):
    """Water thrown up, and falling back in bubbles."""
    t = clock(seconds)
    sheet = band(noise(rng, seconds, -2), 450 / size, 6500) * np.clip(t / 0.008, 0, 1) * np.exp(-t / (0.05 * size))
    bubbles = grains(
        rng, seconds, [(0, 20), (0.05, 110), (seconds * 0.7, 25), (seconds, 0)], lambda r: drop(r) * r.uniform(0.1, 0.6)
    )
    return mix((sheet, 0.5), (bubbles, 0.8))


def crack(rng, seconds=0.18, dark=1.0):
    """A board gives way."""
    t = clock(seconds)
    snaps = grains(rng, seconds, [(0, 500), (0.03, 220), (seconds, 10)], tick(700 / dark, 4200 / dark, 0.003))
    burst = band(noise(rng, seconds), 300 / dark, 5500) * np.exp(-t / 0.012)
    return mix((snaps * np.exp(-t / (seconds * 0.4)), 0.6), burst)


def scrape(rng, seconds, low=400, high=2600, grit=500):
    """Cloth or wood, drawn over stone."""
    stones = grains(rng, seconds, grit, tick(low, high, 0.003))
    floor = band(noise(rng, seconds, -3), low * 0.7, high)
    pull = 0.6 + 0.4 * line([(t, rng.uniform(-1, 1)) for t in np.linspace(0, seconds, 7)], seconds)
    return (stones * 0.5 + floor * 0.4) * pull * swell(seconds, seconds * 0.25, seconds * 0.5, 1.2)


def heart(rng, frequency=62):
    """Twice, as everybody knows it; the chest gives the overtones that small speakers need."""
    t = clock(0.22)

    def beat(f, share):
        fall = 1 + 0.5 * np.exp(-t / 0.02)
        low = sum(
            a * sine(f * r * fall) * np.exp(-t / 0.055 * r**0.3)
            for r, a in [(1, 0.6), (2, 0.7), (4.1, 0.9), (6.3, 0.6), (9, 0.25)]
        )
        return low * np.clip(t / 0.004, 0, 1) * share

    thud = band(noise(rng, 0.22), 300, 1100) * np.exp(-t / 0.018) * 0.3
    return mix((beat(frequency, 1) + thud, 1), (beat(frequency * 1.16, 0.75) + thud * 0.6, 1, 0.24))


def ring(rng, seconds, gain, tilt=-3, window=2048):
    """Coloured noise whose end runs into its beginning; `gain` must come round as well."""
    raw = noise(rng, seconds, tilt)
    edge = window * 2
    around = np.concatenate([raw[-edge:], raw, raw[:edge]])
    return colour(around, lambda times, f: gain(times - edge / RATE, f), window)[edge:-edge]
