"""What is always there: the night itself. Loops; their ends run into their beginnings."""
import numpy as np

from kit.stuff import drop, grains, ring
from kit.tone import Track, band, clock, noise, swell

from .book import sound


def scatter(rng, seconds, count, make):
    """Mono, with the end falling into the beginning."""
    track = Track(seconds, loop=True)
    for _ in range(count):
        part = make(rng)
        track.put(part, rng.uniform(0, seconds))
    return track.sides[0]


def canal(rng, seconds, busy=1.0):
    """Small waves against steps of stone, and under a moored boat."""

    def gain(times, f):
        slow = (
            0.55
            + 0.45 * np.sin(2 * np.pi * times / seconds * 5 + 0.8 * np.sin(2 * np.pi * times / seconds * 2))[:, None]
        )
        f = f[None, :]
        return (
            np.exp(-(((np.log(np.maximum(f, 20) / 520)) / 0.7) ** 2)) + 0.12 * np.exp(-(((f - 2600) / 1500) ** 2))
        ) * slow

    def lap(r):
        seconds_ = r.uniform(0.35, 0.7)
        rush = band(noise(r, seconds_, -3), 350, r.uniform(1300, 2600)) * swell(seconds_, 0.12, seconds_ - 0.15)
        bubbles = grains(
            r, seconds_, 22, lambda q: drop(q, np.exp(q.uniform(np.log(420), np.log(1900)))) * q.uniform(0.2, 0.8)
        )
        return rush * 0.12 + bubbles * swell(seconds_, 0.02, 0.1) * 0.4 * r.uniform(0.4, 1)

    return ring(rng, seconds, gain) * 0.1 + scatter(rng, seconds, int(seconds * 1.1 * busy), lap)


def cricket(rng, frequency, beats, rate=28.0, pause=0.45):
    """One who files on his wing: a few strokes, a rest."""
    length = beats / rate + pause
    t = clock(length)
    stroke = np.clip(np.sin(2 * np.pi * rate * t), 0, 1) ** 1.5 * (t < beats / rate)
    return np.sin(2 * np.pi * frequency * t + 0.6 * np.sin(2 * np.pi * rate * t)) * stroke


@sound('mapSounds/night_insects', 'air', loop=True)
def insects(rng):
    """Three near ones that keep time, and a meadow of those that do not."""
    track = Track(12, loop=True)
    for frequency, beats, every, gain, pan in [
        (3900, 3, 0.75, 0.5, -0.5),
        (4650, 5, 1.2, 0.3, 0.6),
        (3350, 2, 0.6, 0.2, 0.2),
    ]:
        for index in range(round(12 / every)):
            if rng.random() < 0.88:
                track.put(
                    cricket(rng, frequency * rng.uniform(0.997, 1.003), beats),
                    index * every + rng.uniform(0, 0.012),
                    gain * rng.uniform(0.7, 1),
                    pan,
                )

    def gain(times, f):
        pulse = 0.7 + 0.3 * np.sin(2 * np.pi * times / 12 * 31)[:, None]
        return (np.exp(-(((f - 4300) / 350) ** 2)) + 0.5 * np.exp(-(((f - 5400) / 300) ** 2)))[None, :] * pulse

    return track.sides.mean(0) + ring(rng, 12, gain, 0) * 0.35 + canal(rng, 12, 0.6) * 0.8
