"""The game's name, as a master of signs would paint it on a lantern."""
import numpy as np

import kit
from kit import blur, cover, layer, mix, noise, over, rgb, step
from sheets import SCALE as S

NAME = '灯河镇'


def game_logo(width, height):
    shape = (height * S, width * S)
    x, y = kit.grid(shape)
    letters = np.zeros(shape)
    # The first sign is the largest and stands highest; the others lean on it.
    for sign, size, cx, cy in ((NAME[0], 232, 128, 118), (NAME[1], 196, 300, 146), (NAME[2], 204, 458, 134)):
        letters = np.maximum(letters, kit.text_mask(shape, sign, size * S, (cx * S, cy * S)))
    dry = kit.ink(letters, 'name', 0.1, 16 * S, along=(0.3, 3))

    pool = kit.stroke(shape, [(60 * S, 165 * S), (190 * S, 132 * S), (400 * S, 146 * S), (545 * S, 118 * S)], [110 * S, 200 * S, 190 * S, 90 * S], 'pool', 0.55, 90)
    # Nothing may touch the picture's edge.
    rim = step(0, 34 * S, kit.box_distance(shape, 0, 0, shape[1], shape[0]))
    out = layer('#070C10', blur(pool, 9 * S) * 0.5 * rim)
    out = over(out, layer('#05080B', np.clip(blur(letters, 7 * S) * 1.5, 0, 1) * 0.8))
    out = over(out, layer('#2A0F08', np.clip(blur(letters, 1.8 * S) * 2.6, 0, 1)))
    light = step(0.95, 0.1, y / shape[0])
    tone = mix(rgb('#E88B3E') * np.ones((*shape, 3)), rgb('#FFF4D6') * np.ones((*shape, 3)), light)
    tone = np.clip(tone * (0.93 + 0.14 * noise(shape, 26 * S, 'name tone', 4))[..., None], 0, 1)
    out = over(out, layer(tone, dry))
    # A thin light along upper edges.
    edge = np.clip(letters - np.roll(letters, 2 * S, 0), 0, 1)
    out = over(out, layer('#FFFFFF', blur(edge, 0.5 * S) * 0.5 * dry))

    stamp = kit.seal((86 * S, 46 * S), '夜行', 'night walk')
    ground = cover(kit.box_distance(stamp.shape[:2], 3 * S, 3 * S, 43 * S, 83 * S, 6 * S), 2)
    full = kit.empty(shape)
    full[158 * S : 244 * S, 546 * S : 592 * S] = over(layer('#F6E4C0', ground), stamp)
    return over(out, kit.shadow(full[..., 3], 3 * S, 0.7), full)
