"""What is plucked, struck, blown and bowed. Each answers one tone; frequencies in Hz, times in s.

Strings and bells are sums of their modes: that keeps them in tune, lets a finger slide on them, and every mode
dies at its own pace, as wood, air and bronze make it.
"""
import numpy as np

from .tone import RATE, band, clock, colour, fade, line, mix, noise, sine, swell


def curve_of(frequency, seconds):
    """A number stays; (time, Hz) points are a slide."""
    if np.isscalar(frequency):
        return np.full(round(seconds * RATE), float(frequency))
    return np.exp(line([(t, np.log(f)) for t, f in frequency], seconds))


def pluck(
    rng,
    frequency,
    seconds,
    at=0.15,
    life=2.5,
    dull=1.0,
    stiff=6e-5,
    soft=2600,
    force=1.0,
    nail=0.15,
    shake=(0, 5),
):
    """A string, plucked at the share `at` of its length by something as soft as `soft` Hz. Its ground tone lives
    `life` s, high ones shorter the more `dull` it is. `shake` is the finger's width in cents and its rate."""
    pitch = curve_of(frequency, seconds)
    t = clock(seconds)
    # A strong pluck stretches the string.
    pitch = pitch * 2 ** ((7 * force * np.exp(-t / 0.06)) / 1200)
    if shake[0]:
        width = shake[0] * np.clip((t - 0.25) / 0.5, 0, 1) * np.exp(-t / (life * 0.8))
        pitch = pitch * 2 ** (width * np.sin(2 * np.pi * shake[1] * t) / 1200)
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    ground = float(pitch[0])
    out = np.zeros(len(t))
    at = at + rng.uniform(-0.01, 0.01)
    for k in range(1, 60):
        bend = np.sqrt(1 + stiff * k * k)
        f = ground * k * bend
        if f > RATE * 0.43:
            break
        share = np.sin(np.pi * k * at) / k * np.exp(-((f / (soft * (0.6 + 0.8 * force))) ** 1.1))
        if abs(share) < 1e-4:
            continue
        rate = 1 / life + dull * (0.6 * (f / 1000) + 0.25 * (f / 1000) ** 2)
        # The string swings up and down, which the body takes away soon, and sideways, which it hardly feels.
        side = 2 ** (rng.uniform(-0.9, 0.9) / 1200)
        out += share * (
            0.7 * np.sin(phase * k * bend + 0.1) * np.exp(-t * rate * 1.9)
            + 0.45 * np.sin(phase * k * bend * side + rng.uniform(0, 0.6)) * np.exp(-t * rate * 0.8)
        )
    touch = band(noise(rng, 0.03), 900, 6500) * np.exp(-clock(0.03) / 0.004)
    out[: len(touch)] += touch * nail * force
    return fade(out * force, 0.0008, min(0.25, seconds * 0.2))


def qin(rng, frequency, seconds, force=0.8, shake=(14, 4.6), **more):
    """Silk on a long hollow board: dark, patient."""
    own = {'at': 0.11, 'life': 2.6, 'dull': 0.85, 'soft': 3000, 'stiff': 3e-5, 'nail': 0.1}
    return pluck(rng, frequency, seconds, force=force, shake=shake, **{**own, **more})


def zheng(rng, frequency, seconds, force=0.8, **more):
    """Steel over movable bridges: clear, and it rings."""
    own = {'at': 0.09, 'life': 2.0, 'dull': 0.45, 'soft': 4600, 'stiff': 9e-5, 'nail': 0.2}
    return pluck(rng, frequency, seconds, force=force, **{**own, **more})


def pipa(rng, frequency, seconds, force=0.9, **more):
    """A short neck, a hard nail, over at once."""
    own = {'at': 0.07, 'life': 0.55, 'dull': 1.1, 'soft': 5000, 'stiff': 1.2e-4, 'nail': 0.5}
    return pluck(rng, frequency, seconds, force=force, **{**own, **more})


def flageolet(rng, frequency, seconds, force=0.6):
    """A string touched at a knot: only every so manieth mode is left, pure as glass."""
    t = clock(seconds)
    out = np.zeros(len(t))
    for k, share in [(1, 1.0), (2, 0.28), (3, 0.1), (4, 0.03)]:
        f = frequency * k * 2 ** (rng.uniform(-1, 1) / 1200)
        out += share * np.sin(2 * np.pi * f * t) * np.exp(-t * (0.9 + 1.3 * (f / 1000) ** 1.5))
    touch = band(noise(rng, 0.02), 700, 4000) * np.exp(-clock(0.02) / 0.003)
    out[: len(touch)] += touch * 0.05
    return fade(out * force, 0.0015, min(0.3, seconds * 0.2))


def modes(rng, seconds, tones, strike=0.002):
    """A struck body: `tones` are (Hz, share, life in s). A soft hammer (`strike` s) leaves high ones asleep."""
    t = clock(seconds)
    out = np.zeros(len(t))
    for f, share, life in tones:
        if f > RATE * 0.45:
            continue
        share = share / (1 + (f * strike * 2) ** 2)
        out += share * np.sin(2 * np.pi * f * t + rng.uniform(0, 0.4)) * np.exp(-t / life)
    return fade(out, 0.0004, min(0.2, seconds * 0.2))


def bell(rng, frequency, seconds, life=3.0, strike=0.0006, beat=0.7):
    """Cast bronze, with a third that is small, and two modes for each that it nearly has."""
    rows = [(0.5, 0.45, 1.5), (1, 1, 1), (1.19, 0.55, 0.8), (1.5, 0.3, 0.55), (2, 0.7, 0.6), (2.51, 0.3, 0.35)]
    rows += [(2.66, 0.25, 0.33), (3.01, 0.35, 0.3), (4.1, 0.3, 0.2), (5.4, 0.22, 0.13), (6.8, 0.15, 0.09)]
    tones = []
    for ratio, share, lasts in rows:
        f = frequency * ratio
        tones += [(f, share * 0.6, life * lasts), (f + beat * ratio**0.5, share * 0.5, life * lasts * 0.9)]
    return modes(rng, seconds, tones, strike)


def bowl(rng, frequency, seconds, life=4.0, strike=0.0012, beat=1.1):
    """Thin hammered bronze: few modes, far apart, that float."""
    tones = []
    for ratio, share, lasts in [(1, 1, 1), (2.74, 0.6, 0.55), (5.15, 0.32, 0.28), (8.3, 0.14, 0.13)]:
        f = frequency * ratio
        tones += [(f - beat / 2, share * 0.55, life * lasts), (f + beat / 2, share * 0.5, life * lasts)]
    return modes(rng, seconds, tones, strike)


def chime(rng, frequency, seconds, life=0.7):
    """A small thing of jade or glass."""
    rows = [(1, 1, 1), (2.76, 0.45, 0.5), (5.4, 0.25, 0.25), (8.9, 0.1, 0.12)]
    return modes(rng, seconds, [(frequency * r, s, life * x) for r, s, x in rows], 0.00008)


def wood(rng, frequency, seconds=0.3, hollow=0.05, hard=1.0):
    """A block with a hollow in it: the hollow sings, the wall clacks."""
    rows = [(1, 1, 1), (1.52, 0.25, 0.6), (2.43, 0.45, 0.35), (3.9, 0.35, 0.2), (6.1, 0.2, 0.12)]
    tones = [(frequency * r, s * (hard if r > 2 else 1), hollow * x) for r, s, x in rows]
    clack = band(noise(rng, 0.02), 1800, 8000) * np.exp(-clock(0.02) / 0.0018)
    return mix(modes(rng, seconds, tones, 0.00012), (clack, 0.12 * hard))


# The ground tone is felt, the others are heard: a phone plays only them.
DRUMHEAD = [
    (1, 0.5, 1),
    (1.59, 0.6, 0.8),
    (2.14, 0.6, 0.65),
    (2.65, 0.5, 0.5),
    (3.6, 0.5, 0.4),
    (5.2, 0.35, 0.25),
    (7.4, 0.2, 0.15),
]


def drum(rng, frequency, seconds=0.9, life=0.22, skin=0.3, drop=0.12):
    """A skin over a barrel. The blow stretches it, so it starts high."""
    t = clock(seconds)
    out = np.zeros(len(t))
    fall = 1 + drop * np.exp(-t / 0.035)
    for ratio, share, lasts in DRUMHEAD:
        heard = min(1, max(0.3, frequency * ratio / 230))
        out += share * heard * sine(frequency * ratio * fall) * np.exp(-t / (life * lasts))
    slap = band(noise(rng, 0.08), 450, 4500) * np.exp(-clock(0.08) / 0.014)
    return fade(mix(out, (slap, skin)), 0.0006, 0.05)


def gong(rng, frequency, seconds, life=2.0, bend=0.0, strike=0.001):
    """Flat bronze: many modes, the high ones waking late. `bend` in octaves: small opera gongs rise, large fall."""
    t = clock(seconds)
    out = np.zeros(len(t))
    glide = 2 ** (bend * (1 - np.exp(-t / 0.12)))
    ratios = np.sort(np.concatenate([[1, 1.02], rng.uniform(1.3, 9, 34)]))
    for ratio in ratios:
        f = frequency * ratio
        if f * 2 ** max(0, bend) > RATE * 0.45:
            continue
        wake = 1 - np.exp(-t / (0.004 + 0.022 * ratio))
        share = ratio**-0.75 * rng.uniform(0.5, 1) * min(1, max(0.25, f / 260))
        out += share * sine(f * glide, rng.uniform(0, 6)) * wake * np.exp(-t / (life / ratio**0.7))
    return fade(out, strike, min(0.3, seconds * 0.2))


def xiao(rng, frequency, seconds, force=0.7, breath=0.2, shake=(18, 4.8), rise=0.09):
    """A long bamboo flute, blown over its edge: breath first, then the tone."""
    t = clock(seconds)
    late = np.clip((t - 0.35) / 0.7, 0, 1)
    pitch = curve_of(frequency, seconds)
    # Slow wandering, and the tone speaks a little flat.
    drift = wander(rng, seconds) * 4
    cents = shake[0] * late * np.sin(2 * np.pi * shake[1] * t + rng.uniform(0, 6)) + drift - 35 * np.exp(-t / 0.03)
    pitch = pitch * 2 ** (cents / 1200)
    level = swell(seconds, rise, min(0.3, seconds * 0.4), 1.3)
    level = level * (1 + 0.16 * late * np.sin(2 * np.pi * shake[1] * t - 0.6)) * (1 + 0.05 * drift)
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    out = np.zeros(len(t))
    for k, share in enumerate([1, 0.42, 0.3, 0.1, 0.07, 0.03, 0.02], 1):
        out += share * np.sin(k * phase) * level ** (1 + 0.35 * (k - 1))
    middle = float(np.median(pitch))

    def gain(times, f):
        near = sum(np.exp(-(((f - middle * k) / (middle * 0.12)) ** 2)) / k for k in (1, 2, 3))
        return (near + 0.12 * np.exp(-(((f - 3200) / 2200) ** 2)))[None, :]

    air = colour(noise(rng, seconds), gain, 512)
    puff = np.exp(-t / 0.05) * 1.6 + 1
    return fade((out * 0.6 + air * breath * 2 * level * puff) * force, 0.004, 0.03)


def wander(rng, seconds):
    """Slow wandering around 0, about as wide as 1."""
    count = max(3, int(seconds * 3) + 2)
    return line(list(zip(np.linspace(0, seconds, count), rng.standard_normal(count) * 0.6)), seconds)


def bowed(rng, frequency, seconds, force=0.7, shake=(22, 5.3), rise=0.12, scratch=0.04):
    """Two strings, a python's skin and a horse's hair: it nearly speaks."""
    t = clock(seconds)
    late = np.clip((t - 0.25) / 0.5, 0, 1)
    pitch = curve_of(frequency, seconds)
    drift = wander(rng, seconds)
    pitch = pitch * 2 ** ((shake[0] * late * np.sin(2 * np.pi * shake[1] * t) + 5 * drift) / 1200)
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    level = swell(seconds, rise, min(0.35, seconds * 0.4), 1.2) * (1 + 0.08 * drift)
    out = np.zeros(len(t))
    skin = [(480, 130, 1.0), (1050, 260, 0.8), (1900, 420, 0.55), (3100, 700, 0.3)]
    for k in range(1, 40):
        f = pitch * k
        if f.max() > RATE * 0.42:
            break
        gain = 0.12 + sum(a / (1 + ((f - c) / w) ** 2) for c, w, a in skin)
        out += np.sin(k * phase + k) / k**0.8 * gain * level ** (1 + 0.03 * k)
    hair = band(noise(rng, seconds), 1500, 6000) * level * scratch
    return fade((out * 0.5 + hair) * force, 0.01, 0.05)
