"""Loudness as ears weigh it, and the last hand on a sound before it becomes a file."""
import numpy as np
from scipy.ndimage import maximum_filter1d, uniform_filter1d
from scipy.signal import bilinear, lfilter, resample_poly

from .tone import RATE, band


def ear(sound):
    """The head lifts high tones; low ones count little."""
    f0, gain, q = 1681.97, 10 ** (3.99984 / 20), 0.7071752
    w = 2 * np.pi * f0
    shelf = bilinear([gain, gain**0.5 * w / q, w * w], [1, w / q, w * w], RATE)
    f1, q1 = 38.13547, 0.5003270
    w1 = 2 * np.pi * f1
    floor = bilinear([1, 0, 0], [1, w1 / q1, w1 * w1], RATE)
    return lfilter(*floor, lfilter(*shelf, sound, axis=-1), axis=-1)


def powers(sound, window):
    """Mean power in windows that overlap by three quarters; both sides count."""
    sides = np.atleast_2d(sound)
    size = round(window * RATE)
    if sides.shape[1] < size:
        sides = np.pad(sides, ((0, 0), (0, size - sides.shape[1])))
    total = np.concatenate([[0], np.cumsum((ear(sides) ** 2).sum(0))])
    starts = np.arange(0, len(total) - size, max(1, size // 4))
    # One channel comes out of both speakers.
    return (total[starts + size] - total[starts]) / size * (2 if len(sides) == 1 else 1)


def level(power):
    return -0.691 + 10 * np.log10(power + 1e-12)


def loudest(sound):
    """LUFS of the loudest fifth of a second: how loud a short sound seems."""
    return float(level(powers(sound, 0.2).max()))


def lasting(sound):
    """LUFS of the whole, pauses left out."""
    blocks = powers(sound, 0.4)
    blocks = blocks[level(blocks) > -70]
    if not len(blocks):
        return -99.0
    return float(level(blocks[level(blocks) > level(blocks.mean()) - 10].mean()))


def peak(sound):
    """Between the samples too."""
    return float(np.abs(resample_poly(sound, 4, 1, axis=-1)).max())


def hold(sound, ceiling, loop=False):
    """Keeps peaks below the ceiling, turning down a moment before they come."""
    sides = np.atleast_2d(sound)
    mode = 'wrap' if loop else 'nearest'
    need = np.minimum(1, ceiling / np.maximum(np.abs(sides).max(0), 1e-9))
    size = round(0.012 * RATE)
    least = 1 - maximum_filter1d(1 - need, size, mode=mode)
    return sound * uniform_filter1d(least, size // 2, mode=mode)


def finish(sound, target, loop=False, ceiling=0.84, lasts=False):
    """Without what no speaker plays, as loud as its family, never over the ceiling."""
    if loop:
        # In the circle, so that the seam stays whole.
        spectrum = np.fft.rfft(sound, axis=-1)
        f = np.fft.rfftfreq(sound.shape[-1], 1 / RATE)
        sound = np.fft.irfft(spectrum * (f > 1) / np.sqrt(1 + (45 / np.maximum(f, 1)) ** 4), sound.shape[-1], axis=-1)
    else:
        sound = band(sound, 45)
    measure = lasting if lasts else loudest
    for _ in range(4):
        sound = hold(sound * 10 ** ((target - measure(sound)) / 20), ceiling, loop)
    return sound * min(1, ceiling * 1.04 / peak(sound))
