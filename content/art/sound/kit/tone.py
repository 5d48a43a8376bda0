"""The ground of every sound: curves, noise, filters, and places in time."""
import numpy as np
from scipy.signal import butter, fftconvolve, sosfilt

RATE = 32000


def clock(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def line(points, seconds):
    """A soft way through (time, value), level before and after."""
    times, values = np.array(points, float).T
    t = clock(seconds)
    i = np.clip(np.searchsorted(times, t, 'right') - 1, 0, max(0, len(times) - 2))
    if len(times) == 1:
        return np.full(len(t), values[0])
    s = np.clip((t - times[i]) / np.maximum(times[i + 1] - times[i], 1e-9), 0, 1)
    s = s * s * (3 - 2 * s)
    return values[i] + (values[i + 1] - values[i]) * s


def swell(seconds, rise, fall, curve=1.6):
    """From nothing up in `rise` s, and down again in the last `fall` s."""
    t = clock(seconds)
    up = np.clip(t / max(rise, 1e-4), 0, 1)
    down = np.clip((seconds - t) / max(fall, 1e-4), 0, 1)
    return np.sin(up * np.pi / 2) ** curve * np.sin(down * np.pi / 2) ** curve


def fade(sound, rise=0.001, fall=0.01):
    """Takes the click off both ends."""
    out = np.array(sound, float)
    up, down = round(rise * RATE), round(fall * RATE)
    out[..., :up] *= np.sin(np.linspace(0, np.pi / 2, up, endpoint=False)) ** 2
    if down:
        out[..., -down:] *= np.sin(np.linspace(np.pi / 2, 0, down)) ** 2
    return out


def sine(frequency, phase=0.0):
    """`frequency` in Hz, one value for each sample."""
    return np.sin(phase + 2 * np.pi * np.cumsum(frequency) / RATE)


def noise(rng, seconds, tilt=0.0):
    """`tilt` in dB for each octave: -3 is like rain, -6 like a far river."""
    count = round(seconds * RATE)
    spectrum = np.fft.rfft(rng.standard_normal(count))
    f = np.maximum(np.fft.rfftfreq(count, 1 / RATE), 20)
    out = np.fft.irfft(spectrum * (f / 1000) ** (tilt / 6.02), count)
    return out / (out.std() + 1e-12)


def band(sound, low=None, high=None, order=2):
    nyquist = RATE / 2 * 0.98
    if low and high:
        sos = butter(order, [low, min(high, nyquist)], 'band', fs=RATE, output='sos')
    elif low:
        sos = butter(order, low, 'high', fs=RATE, output='sos')
    else:
        sos = butter(order, min(high, nyquist), 'low', fs=RATE, output='sos')
    return sosfilt(sos, sound)


def colour(sound, gain_at, window=1024):
    """A filter that moves: `gain_at(times, frequencies)` answers (times, frequencies) gains."""
    hop = window // 4
    count = len(sound)
    padded = np.concatenate([np.zeros(window), sound, np.zeros(2 * window)])
    shape = np.hanning(window + 1)[:-1]
    starts = np.arange(0, len(padded) - window, hop)
    frames = padded[starts[:, None] + np.arange(window)] * shape
    gains = gain_at((starts + window / 2 - window) / RATE, np.fft.rfftfreq(window, 1 / RATE))
    frames = np.fft.irfft(np.fft.rfft(frames) * gains, window) * shape
    out = np.zeros(len(padded))
    for part in range(4):
        rows = frames[part::4]
        flat = rows.reshape(-1)
        out[part * hop : part * hop + len(flat)] += flat
    return out[window : window + count] / 1.5


def mix(*parts):
    """Sounds one over the other, each alone or as (sound, gain) or (sound, gain, start in s)."""
    rows = [part if isinstance(part, tuple) else (part,) for part in parts]
    rows = [(row[0], row[1] if len(row) > 1 else 1.0, round(row[2] * RATE) if len(row) > 2 else 0) for row in rows]
    out = np.zeros(max(len(sound) + start for sound, _, start in rows))
    for sound, gain, start in rows:
        out[start : start + len(sound)] += sound * gain
    return out


def unit(sound):
    """As loud as it can be without passing 1."""
    return sound / (np.abs(sound).max() + 1e-12)


def backward(sound):
    return sound[::-1].copy()


class Track:
    """Two sides on which sounds are placed. With a period, what passes the end comes in again at the start."""

    def __init__(self, seconds, loop=False):
        self.count = round(seconds * RATE)
        self.loop = loop
        self.sides = np.zeros((2, self.count))

    def put(self, sound, at=0.0, gain=1.0, pan=0.0):
        """`pan` from -1 to 1. The farther ear hears it softer, and a moment later."""
        angle = (pan + 1) * np.pi / 4
        for side, (share, late) in enumerate([(np.cos(angle), max(0, pan)), (np.sin(angle), max(0, -pan))]):
            start = round((at + late * 0.0005) * RATE)
            if self.loop:
                place = (start + np.arange(len(sound))) % self.count
                for first in range(0, len(sound), self.count):
                    part = place[first : first + self.count]
                    self.sides[side, part] += sound[first : first + self.count] * share * gain * 1.414
            elif start < self.count:
                part = sound[: self.count - start]
                self.sides[side, start : start + len(part)] += part * share * gain * 1.414
        return self

    def through(self, answer):
        """What a body or a room, one answer a side, makes of it."""
        out = np.empty_like(self.sides)
        for side in (0, 1):
            sound, own = self.sides[side], answer[side % len(answer)]
            full = fftconvolve(sound, own)
            out[side] = full[: self.count]
            if self.loop:
                for start in range(self.count, len(full), self.count):
                    rest = full[start : start + self.count]
                    out[side, : len(rest)] += rest
        return out
