"""What several families of sounds are put together from."""
from kit.instruments import zheng
from kit.score import hertz
from kit.tone import RATE, fade, mix


def cut(made, seconds, fall=0.12):
    return fade(made[: round(seconds * RATE)], 0.0005, fall)


def run(rng, steps, gap, play=zheng, seconds=0.9, force=0.8, grow=0.0):
    """Tones one after the other, each ringing on."""
    return mix(
        *((play(rng, hertz(s), seconds, force=force + grow * i), 1, gap * i) for i, s in enumerate(steps.split()))
    )
