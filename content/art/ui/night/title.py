"""The title's picture, painted over the rendered town."""
import numpy as np

import kit
from kit import blur, mix, noise, over, rgb, step
from night import figures, paint
from night.cameras import along, project


def finish(picture, view, seed, lines=0.75, radius=3):
    """Brush, outlines, paper."""
    picture = paint.brushed(picture.astype(np.float32), radius)
    drawn = paint.ink_lines(view, lines)
    picture = mix(picture, picture * 0.22 + rgb('#0B1117') * 0.1, drawn)
    picture = paint.wobble(picture, 1.3 * view.shape[1] / 2400, 60 * view.shape[1] / 2400)
    return picture


def grade(picture, seed):
    """Darker corners, the tooth of the paper."""
    shape = picture.shape[:2]
    x, y = kit.grid(shape)
    corner = step(0.62, 1.35, np.hypot((x / shape[1] - 0.5) * 2, (y / shape[0] - 0.52) * 1.7))
    picture = mix(picture, picture * rgb('#5A7078') * 0.55, corner * 0.8)
    grain = noise(shape, 3.2, f'{seed} grain', 2) - 0.5
    wash = noise(shape, 130, f'{seed} wash', 5) - 0.5
    return np.clip(picture * (1 + grain * 0.035 + wash * 0.1)[..., None], 0, 1)


def lay(picture, top, centre, alpha=1.0):
    """Puts a small picture onto a large one, its middle on a point."""
    out = picture.copy()
    h, w = top.shape[:2]
    y, x = round(centre[1] - h / 2), round(centre[0] - w / 2)
    part = out[y : y + h, x : x + w]
    a = top[..., 3:] * alpha
    part[:] = top[..., :3] * a + part * (1 - a)
    return out


def flames(picture, view, x, y, bright=1.0):
    """A flame in each lantern on the water, and its breath of light."""
    high, wide = view.shape
    for u, v, size, distance in view.flames:
        cx, cy, r = u * wide, v * high, size * wide
        if not (0 <= u < 1 and 0 <= v < 1) or view.depth[int(cy), int(cx)] < distance - 1:
            continue
        x0, x1, y0, y1 = (int(max(0, k)) for k in (cx - 9 * r, cx + 9 * r, cy - 9 * r, cy + 9 * r))
        near = np.hypot(x[y0:y1, x0:x1] - cx, (y[y0:y1, x0:x1] - cy) * 1.15) / r
        flame = np.exp(-((near / 0.45) ** 2)) * 0.9 * bright
        halo = np.exp(-near / 1.6) * 0.55 * step(9, 5, near) * bright
        part = picture[y0:y1, x0:x1]
        part[:] = kit.light(kit.light(part, '#FF9A4A', halo), '#FFF0C4', flame)
    return picture


BRIDGE = 36
PARAPET = 1.05


def on_bridge(picture, view, name, figure, at, height, hand, lift=-0.45):
    """Someone on the bridge, as tall as that, behind its parapet, with pale air around; also says where the light
    is that he holds, in units from his middle."""
    high, wide = view.shape
    deck = 0.5 + 4.2 * (1 - abs(at / 8.2) ** 1.55)
    cx, cy, unit = project(name, (at, BRIDGE, deck + height / 2 + lift), wide, high)
    x, y = kit.grid(view.shape)
    pale = np.exp(-(((x - cx) / (3.7 * unit)) ** 2) - ((y - cy) / (3 * unit)) ** 2)
    behind = blur((along(name, view.depth) > BRIDGE - PARAPET).astype(float), 0.7)
    picture = mix(picture, rgb('#B9DAD6') * np.ones_like(picture), pale * 0.36 * behind)
    picture = mix(picture, lay(picture, figure(round(height * unit)), (cx, cy)), behind)
    return picture, (cx + hand[0] * unit, cy + hand[1] * unit)


def paint_title(view):
    high, wide = view.shape
    scale = wide / 2400
    picture, fog = paint.compose(view, 0.5 * high)
    picture = finish(picture, view, 'title')

    x, y = kit.grid(view.shape)
    picture = flames(picture, view, x, y)

    # The bride on the bridge, where all lines lead.
    picture, (cx, cy) = on_bridge(picture, view, 'title', figures.bride, 0.0, 4.1, (-0.95, 0.0))
    near = np.hypot(x - cx, y - cy)
    picture = kit.light(picture, '#BFF5EE', np.exp(-near / (13 * scale)) * 0.7 + np.exp(-near / (80 * scale)) * 0.2)

    # Fog before the bridge's foot takes her hem and the far water.
    drift = noise(view.shape, 300 * scale, 'veil', 5, stretch=(0.16, 1.5))
    band = np.exp(-(((y - 470 * scale) / (26 * scale)) ** 2)) * np.exp(-(((x - 1200 * scale) / (520 * scale)) ** 2))
    picture = mix(picture, rgb('#A5C8C7') * np.ones_like(picture), band * step(0.4, 0.8, drift) * 0.5)

    for root, count, length, seed, lean in (((130, -40), 26, 420, 'left', 0.1), ((2290, -50), 24, 360, 'right', -0.12)):
        twigs = figures.willow(view.shape, (root[0] * scale, root[1] * scale), count, length * scale, seed, lean)
        picture = mix(picture, rgb('#0A1216') * np.ones_like(picture), blur(twigs, 1.2 * scale) * 0.93)
    return grade(picture, 'title')


def paint_water(view):
    """Down among the lanterns: calm, dark below, where the loading bar and its tips stand."""
    high, wide = view.shape
    scale = wide / 2400
    picture, _ = paint.compose(view, 0.62 * high)
    picture = finish(picture, view, 'water', lines=0.7)
    x, y = kit.grid(view.shape)
    picture = flames(picture, view, x, y, 0.3)
    # He does not look back.
    picture, _ = on_bridge(picture, view, 'water', figures.bride, -3.4, 2.9, (0, 0), 0.25)
    picture, (cx, cy) = on_bridge(picture, view, 'water', figures.taoist, 4.9, 2.3, (0.62, 0.03), 0.2)
    near = np.hypot(x - cx, y - cy)
    picture = kit.light(picture, '#FFB35C', np.exp(-near / (14 * scale)) * 0.7 + np.exp(-near / (90 * scale)) * 0.35)
    picture = mix(picture, rgb('#0A1116') * np.ones_like(picture), step(0.8, 0.97, y / high) * 0.72)
    return grade(picture, 'water')


def paint_logo_view():
    """Before anything else: one circle of the brush, a lantern in it."""
    from rounds import sign

    high, wide = 750, 1800
    shape = (high, wide)
    x, y = kit.grid(shape)
    centre = (wide / 2, 318)
    near = np.hypot(x - centre[0], y - centre[1])
    out = kit.layer('#F2A65A', (np.exp(-((near / 150) ** 2)) * 0.34 + np.exp(-near / 130) * 0.14) * step(312, 190, near))
    circle = kit.ring(shape, centre, 205, 30, 'moon', start=-2.5, gap=0.07, dry=0.6)
    out = over(out, kit.layer('#DCE9E6', circle * 0.95))
    lamp = kit.placed(sign('lamp - ribs', 210), shape, centre)
    body = kit.layer(mix(rgb('#FFF1CC') * np.ones((*shape, 3)), rgb('#EE7F35') * np.ones((*shape, 3)), step(20, 120, near)), lamp)
    out = over(out, kit.layer('#FF9A4A', np.clip(blur(lamp, 16), 0, 1) * 0.6), body)
    letters = kit.text_mask(shape, '夜深了，请提灯', 64, (wide / 2, 640), spacing=14)
    return over(out, kit.layer('#EFE6D2', kit.ink(letters, 'late', 0.12, 8)))
