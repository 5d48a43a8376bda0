"""Places of the town behind the menus, each in lantern light or after the lanterns have gone out."""
import numpy as np

import kit
from kit import step
from night import figures, paint
from night.title import finish, flames, grade, on_bridge

HORIZON = 0.47


def paint_place(view, seed, is_lit=True):
    """Humans see it lit, ghosts by the moon alone."""
    light = {} if is_lit else {'exposure': (2.6, 0.12), 'lit': 0.0}
    if not is_lit:
        # Paper without a flame in it is grey.
        shades = step(0.02, 0.2, view.glow.max(-1))[..., None]
        view.moon = view.moon * (1 - shades) + view.moon.mean(-1, keepdims=True) * [0.62, 0.5, 0.48] * shades
    picture, _ = paint.compose(view, HORIZON * view.shape[0], **light)
    picture = finish(picture, view, seed)
    if is_lit:
        picture = flames(picture, view, *kit.grid(view.shape))
    return grade(picture, seed)


def paint_beyond(view):
    """Lanterns drift away to the lake, and somebody looks after them."""
    high, wide = view.shape
    scale = wide / 2400
    picture, _ = paint.compose(view, HORIZON * high)
    picture = finish(picture, view, 'beyond')
    x, y = kit.grid(view.shape)
    picture = flames(picture, view, x, y, 1.3)
    picture, hand = on_bridge(picture, view, 'beyond', figures.taoist, -0.4, 2.3, (0.62, 0.03), 0.2)
    near = np.hypot(x - hand[0], y - hand[1])
    picture = kit.light(picture, '#FFB35C', np.exp(-near / (12 * scale)) * 0.6 + np.exp(-near / (80 * scale)) * 0.35)
    return grade(picture, 'beyond')
