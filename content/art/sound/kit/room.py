"""Places that sound: alleys between white walls, the open canal, a hall; and the bodies of instruments."""
import numpy as np

from .tone import RATE, band, clock, noise


def room(rng, length, dark=3.0, first=0.012, size=0.04):
    """Two sides of an answer that dies in `length` s, high tones `dark` times as fast. The first walls stand
    `first` s away, the last ones `size` s."""
    sides = []
    t = clock(length * 1.15)
    for _ in range(2):
        out = np.zeros(len(t))
        edges = [60, 350, 900, 2200, 5000, 12000]
        for index, (low, high) in enumerate(zip(edges, edges[1:])):
            share = index / (len(edges) - 2)
            life = length / (1 + (dark - 1) * share**1.5)
            out += band(noise(rng, len(t) / RATE), low, high) * 10 ** (-3 * t / life) * (1 - 0.35 * share)
        # It thickens while the walls answer one another.
        out *= np.clip((t - first) / size, 0, 1)
        for _ in range(9):
            at = int((first + rng.random() * size) * RATE)
            out[at] += rng.choice([-1, 1]) * rng.uniform(2, 6)
        out *= np.clip((length * 1.15 - t) / (length * 0.2), 0, 1)
        sides.append(out / np.sqrt((out**2).sum()))
    return np.array(sides)


def body(rng, tones, high=3500, ring=0.05, amount=0.5):
    """The answer of a wooden body: its own tones (Hz), and many more that nobody can tell apart."""
    t = clock(0.3)
    out = np.zeros(len(t))
    many = [(f, 1.0) for f in tones] + [(f, 0.35) for f in np.exp(rng.uniform(np.log(400), np.log(high), 60))]
    for f, share in many:
        life = ring * (300 / f) ** 0.5
        out += share * np.sin(2 * np.pi * f * t) * np.exp(-t / life) * (f / 300) ** 0.2
    out *= amount / np.sqrt((out**2).sum())
    out[0] += 1
    return np.array([out])


def wet(sound, answer, amount, tail=None):
    """A single sound in a room, on one channel."""
    from scipy.signal import fftconvolve

    full = fftconvolve(sound, answer[0]) * amount
    full[: len(sound)] += sound
    return full if tail is None else full[: len(sound) + round(tail * RATE)]
