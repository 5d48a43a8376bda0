"""What there is to make. A sound's function gets its own chance, so that it comes out the same each time."""
from typing import Callable, NamedTuple


class Family(NamedTuple):
    """How loud (LUFS: of the loudest moment, of the whole for what lasts), and how much room in the file."""

    loudness: float
    kbps: int
    lasts: bool = False
    # kHz in the file. Strings and flutes have little above 10 kHz: the bits are better spent below.
    rate: int = 32


FAMILIES = {
    # Taps: near, small, a hundred times an hour.
    'touch': Family(-21, 48),
    'notice': Family(-18, 48),
    'result': Family(-17, 56),
    # The player hears his own steps all match long.
    'step': Family(-24, 48),
    'floor': Family(-27, 48),
    'thing': Family(-19, 48),
    'deed': Family(-17, 56),
    'voice': Family(-18, 56),
    'ghost': Family(-16, 56),
    'air': Family(-34, 32, True),
    'loop': Family(-24, 40, True),
    # Below everything that a player must hear.
    'music': Family(-23, 80, True),
    # The title waits for it.
    'first music': Family(-21, 56, True, 24),
}


class Sound(NamedTuple):
    make: Callable
    family: str
    loop: bool


BOOK: dict[str, Sound] = {}


def sound(path, family, loop=False):
    def keep(make):
        BOOK[path] = Sound(make, family, loop)
        return make

    return keep


def series(path, family, rows):
    """Variations of one sound: `path` has a place for the key, the function gets chance and the row's value."""

    def keep(make):
        items = rows.items() if isinstance(rows, dict) else [(n, n) for n in range(1, rows + 1)]
        for key, value in items:
            BOOK[path.format(key)] = Sound(lambda rng, value=value: make(rng, value), family, False)
        return make

    return keep
