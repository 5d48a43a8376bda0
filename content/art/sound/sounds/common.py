"""What several families of sounds are put together from."""
from kit.instruments import modes, zheng
from kit.score import hertz
from kit.tone import RATE, fade, mix


def cut(made, seconds, fall=0.12):
    return fade(made[: round(seconds * RATE)], 0.0005, fall)


def run(rng, steps, gap, play=zheng, seconds=0.9, force=0.8, grow=0.0):
    """Tones one after the other, each ringing on."""
    return mix(
        *((play(rng, hertz(s), seconds, force=force + grow * i), 1, gap * i) for i, s in enumerate(steps.split()))
    )


def coin(rng, pitch):
    tones = [(pitch * r, s, 0.09 * x) for r, s, x in [(1, 1, 1), (1.42, 0.6, 0.8), (2.2, 0.7, 0.6), (3.1, 0.3, 0.4)]]
    return modes(rng, 0.4, tones, 0.00005)
