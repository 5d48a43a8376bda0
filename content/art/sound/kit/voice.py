"""Voices without words: a throat that swings, a mouth that shapes it, and breath."""
import numpy as np

from .instruments import wander, curve_of
from .tone import RATE, clock, colour, fade, noise, swell

# The first four resonances of the mouth in Hz, for a man. A woman's lie 1.17 times as high, a child's 1.35 times.
VOWELS = {
    'a': (730, 1150, 2500, 3400),
    'e': (520, 1800, 2500, 3400),
    'i': (290, 2250, 2950, 3600),
    'o': (480, 850, 2450, 3300),
    'u': (320, 760, 2250, 3200),
    'v': (460, 1250, 2350, 3350),
}
WIDTHS = (80, 100, 150, 220)
HEIGHTS = (1.0, 0.72, 0.42, 0.3)


def mouth(vowels, seconds, size, times):
    """Resonances (times, 4) on the way through vowels, `vowels` being text or (time, letter)."""
    if isinstance(vowels, str):
        vowels = list(zip(np.linspace(0, seconds, len(vowels)) if len(vowels) > 1 else [0], vowels))
    at = [t for t, _ in vowels]
    rows = np.array([VOWELS[letter] for _, letter in vowels]) * size
    return np.stack([np.interp(times, at, rows[:, i]) for i in range(4)], 1)


def tract(f, tones, size):
    """What is left of a tone of `f` Hz outside the mouth: complex, as every resonance also turns it."""
    out = np.ones(len(f), complex)
    for tone, width in zip([*tones.T, 4500 * size], [*WIDTHS, 320]):
        out *= tone * tone / (tone * tone - f * f + 1j * f * width * size)
    # The resonances above these five lift what they would leave.
    return out * (1 + (f / (3400 * size)) ** 2)


def resonance(f, tones, size, wide=1.0):
    """How much breath of each frequency the mouth lets out; the last axis of `tones` is its resonances."""
    gain = 0.004
    for i in range(4):
        gain = gain + HEIGHTS[i] / np.sqrt(1 + ((f - tones[..., i]) / (WIDTHS[i] * size * wide)) ** 2) ** 2
    return gain


def voice(
    rng, pitch, seconds, vowels='a', size=1.0, level=None, breath=0.08, rough=0.0, soft=0.4, jitter=6, shake=(0, 5.5)
):
    """`pitch` in Hz or as points; `size` above 1 is a smaller person; `soft` takes the edge off the throat."""
    t = clock(seconds)
    level = swell(seconds, 0.03, 0.08) if level is None else level
    cents = wander(rng, seconds) * jitter + shake[0] * np.sin(2 * np.pi * shake[1] * t)
    hz = curve_of(pitch, seconds) * 2 ** (cents / 1200)
    phase = 2 * np.pi * np.cumsum(hz) / RATE
    tones = mouth(vowels, seconds, size, t)
    out = np.zeros(len(t))
    for k in range(1, 70):
        f = hz * k
        if f.min() > 7500:
            break
        edge = k ** -(0.8 + 0.5 * soft) * (f < 7500)
        out += np.imag(np.exp(1j * k * phase) * tract(f, tones, size)) * edge
    if rough:
        # Every other swing of the throat is weaker, and none like the last.
        half = np.sin(phase / 2 + 0.6 * wander(rng, seconds))
        grit = wander(rng, seconds * 1.0)
        out *= 1 - rough * (0.5 + 0.4 * half + 0.1 * grit)
    out /= np.abs(out).max() + 1e-9
    return fade(out * level + whisper(rng, seconds, vowels, size, level) * breath, 0.002, 0.01)


def whisper(rng, seconds, vowels='a', size=1.0, level=None, air=0.35):
    """Breath through the same mouth."""
    level = swell(seconds, 0.05, 0.1) if level is None else level

    def gain(times, f):
        tones = mouth(vowels, seconds, size, times)[:, None, :]
        return resonance(f[None, :], tones, size, 1.6) * np.clip(f / 500, 0, 1) + air * 0.2 * (f > 2500) * np.exp(
            -(((f - 4800) / 2600) ** 2)
        )

    out = colour(noise(rng, seconds), gain, 512)
    return out / (np.abs(out).max() + 1e-9) * level


def choir(rng, pitch, seconds, vowels='u', people=5, size=1.1, spread=14, breath=0.3, soft=0.6, rise=0.5, fall=0.8):
    """Several who sing the same, none of them quite together."""
    count = round((seconds + 0.1) * RATE)
    out = np.zeros(count)
    for _ in range(people):
        late = rng.uniform(0, 0.08)
        own = 2 ** (rng.normal(0, spread) / 1200)
        points = pitch * own if np.isscalar(pitch) else [(t, f * own) for t, f in pitch]
        one = voice(
            rng,
            points,
            seconds,
            vowels,
            size * rng.uniform(0.94, 1.08),
            swell(seconds, rise * rng.uniform(0.7, 1.3), fall),
            breath,
            0,
            soft,
            9,
            (rng.uniform(6, 16), rng.uniform(4.6, 5.8)),
        )
        start = round(late * RATE)
        out[start : start + len(one)] += one
    return out / people
