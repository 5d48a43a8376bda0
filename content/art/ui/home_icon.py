"""The game's icon on a phone's home screen: a lantern on the night river, with the first sign of the name."""
import numpy as np

import kit
from kit import blur, cover, layer, mix, over, rgb, step
from logo import NAME

# Phones cut the corners off themselves.
SIZE = 192
S = 4


def draw():
    shape = (SIZE * S, SIZE * S)
    x, y = (k / (SIZE * S) for k in kit.grid(shape))
    night = mix(rgb('#0B1013') * np.ones((*shape, 3)), rgb('#31474F') * np.ones((*shape, 3)), step(0.2, 1.1, y))
    u, v = (x - 0.5) / 0.37, (y - 0.5) / 0.33
    away = np.hypot(u, v)
    # Paper bulges a little between its ribs.
    body = cover((1 - (np.abs(u) ** 2.4 + np.abs(v) ** 2.4) ** (1 / 2.4)) * 60 * S, 2)
    ribs = 0.5 + 0.5 * np.cos(u / np.sqrt(np.clip(1 - 0.8 * v * v, 0.05, 1)) * 9)
    glow = mix(rgb('#C8401F') * np.ones((*shape, 3)), rgb('#FFD58A') * np.ones((*shape, 3)), np.clip(1.12 - away, 0, 1) ** 0.8)
    glow = glow * (0.9 + 0.1 * ribs)[..., None]
    wood = kit.shapes_mask(
        SIZE * S,
        '<rect x="33" y="13" width="34" height="7" rx="2"/><rect x="33" y="80" width="34" height="7" rx="2"/>'
        '<rect x="48.8" y="0" width="2.4" height="14"/><rect x="48.2" y="86" width="3.6" height="14"/>',
    )
    sign = kit.text_mask(shape, NAME[0], 104 * S, (SIZE * S / 2, SIZE * S / 2))
    return over(
        layer(night, np.ones(shape)),
        layer('#F2A65A', np.exp(-((away / 1.15) ** 4)) * 0.55),
        layer(glow, body),
        layer('#2A0F08', wood),
        layer('#FFF4D6', blur(sign, 3 * S) * 0.6 * body),
        layer('#3A0E08', kit.ink(sign, 'icon', 0.06, 16 * S, along=(0.3, 3))),
    )


def write(path):
    picture = kit.smaller(draw(), (SIZE, SIZE))
    kit.to_image(picture[..., :3]).save(path, optimize=True)
