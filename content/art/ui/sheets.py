"""Paper and ink that texts lie on: panels, strips, bands, buttons."""
import numpy as np

import kit
from kit import CINNABAR, INK, PAPER, TALISMAN, blur, box_distance, cover, layer, mix, noise, over, rgb, shadow, step

# Pictures are drawn this much larger than they are.
SCALE = 3


def sized(width, height):
    return (height * SCALE, width * SCALE)


def middle_calm(shape, margins):
    """1 at the corners, 0 where a picture is stretched: what lies there must be alike all along."""
    if not margins:
        return np.ones(shape)
    top, right, bottom, left = (m * SCALE for m in margins)
    x, y = kit.grid(shape)
    soft = 34 * SCALE
    across = np.maximum(step(left, left - soft, x), step(shape[1] - right, shape[1] - right + soft, x))
    down = np.maximum(step(top, top - soft, y), step(shape[0] - bottom, shape[0] - bottom + soft, y))
    return across * down


def lines(distance, at, width):
    return cover(width / 2 - np.abs(distance - at), 1.2)


def panel(shape, seed, margins, colour=PAPER, frame='#5B4630', mark=CINNABAR):
    """A sheet with a drawn frame, made to be stretched between its margins if it has any."""
    s = SCALE
    calm = middle_calm(shape, margins)
    edge = box_distance(shape, 7 * s, 6 * s, shape[1] - 7 * s, shape[0] - 9 * s, 3 * s)
    torn = edge + (noise(shape, 22 * s, f'{seed} torn', 4) - 0.5) * 5 * s * calm
    sheet = cover(torn)
    tone = kit.paper(shape, seed, colour, 0.9)
    plain = rgb(colour) * np.ones_like(tone)
    tone = mix(plain, tone * (plain.mean((0, 1)) / tone.mean((0, 1))), calm)
    tone = kit.aged(tone, torn, 16 * s, '#9A7A4C', 0.42)
    out = over(shadow(sheet, 5 * s, 0.65, (0, 3 * s)), layer(tone, sheet))
    press = 0.72 + 0.28 * (1 - calm + calm * noise(shape, 30 * s, f'{seed} press'))
    out = over(out, layer(frame, lines(edge, 11 * s, 2.2 * s) * press * 0.85))
    out = over(out, layer(frame, lines(edge, 16 * s, 0.9 * s) * press * 0.6))
    if not mark:
        return out
    # Corners bend inward, as on old window frames.
    x, y = kit.grid(shape)
    dx = np.minimum(x - 7 * s, shape[1] - 7 * s - x)
    dy = np.minimum(y - 6 * s, shape[0] - 9 * s - y)
    corner = np.maximum(dx, dy)
    steps_ = box_line(dx, dy, 22 * s, 30 * s, 1.8 * s)
    out = over(out, layer(mark, steps_ * (corner < 40 * s) * press))
    return out


def box_line(dx, dy, near, far, width):
    """A small key pattern in the corner that dx and dy are measured from."""
    line = np.maximum(
        cover(width / 2 - np.abs(dx - near), 1.2) * ((dy > near - width / 2) & (dy < far + width / 2)),
        cover(width / 2 - np.abs(dy - near), 1.2) * ((dx > near - width / 2) & (dx < far + width / 2)),
    )
    hook = np.maximum(
        cover(width / 2 - np.abs(dx - far), 1.2) * ((dy > far - 4 * SCALE) & (dy < far + width / 2)),
        cover(width / 2 - np.abs(dy - far), 1.2) * ((dx > far - 4 * SCALE) & (dx < far + width / 2)),
    )
    return np.maximum(line, hook)


def strip(shape, seed, colour, border, ends=CINNABAR, curl=3.0):
    """A button: a strip of talisman paper, torn at its ends, with a drawn border and a hook at either end."""
    s = SCALE
    high, wide = shape
    edge = box_distance(shape, 6 * s, 5 * s, wide - 6 * s, high - 8 * s, 2 * s)
    x, y = kit.grid(shape)
    at_end = np.exp(-np.minimum(x, wide - x) / (12 * s))
    rough = (noise(shape, 9 * s, f'{seed} torn', 4) - 0.5) * curl * s * (0.45 + 2.0 * at_end)
    torn = edge + rough - at_end * s
    sheet = cover(torn)
    tone = kit.paper(shape, seed, colour, 0.9)
    tone = tone * (1.07 - 0.16 * step(0, 1, y / high))[..., None]
    tone = kit.aged(tone, torn, 5 * s, '#7A4E22', 0.5)
    light_edge = np.clip(ndi_shift(torn, 1.5 * s) - torn, 0, 1.5 * s) / (1.5 * s) * cover(3 * s - torn) * 0.35
    tone = mix(tone, rgb('#FFF6DC') * np.ones_like(tone), light_edge)
    out = over(shadow(sheet, 3 * s, 0.75, (0, 2.5 * s)), layer(np.clip(tone, 0, 1), sheet))
    dry = kit.ink(np.ones(shape), f'{seed} line', 0.3, 10 * s)
    frame = np.maximum(lines(edge, 6 * s, 1.6 * s), lines(edge, 9 * s, 0.7 * s) * 0.7)
    out = over(out, layer(border, frame * dry * 0.92))
    for side in (0, 1):
        hook = kit.shapes_mask(
            round(34 * s),
            '<path fill="none" stroke="#fff" stroke-width="7" d="M50 8 V92 M50 22 C20 20 20 48 48 46 M50 54 C84 52 84 82 52 80"/>'
            '<circle cx="50" cy="50" r="6"/>',
        )
        hook = hook if side == 0 else hook[:, ::-1]
        centre = (21 * s if side == 0 else wide - 21 * s, high / 2 - 1.5 * s)
        out = over(out, layer(ends, kit.placed(hook, shape, centre) * dry * 0.85))
    return out


def ndi_shift(field, pixels):
    from scipy import ndimage

    return ndimage.shift(field, (pixels, 0), order=1, mode='nearest')


def band(shape, seed, colour=INK, strength=0.82, thread=TALISMAN, reach=0.3):
    """A broad stroke of ink under a line of text, threads of gold along it."""
    s = SCALE
    high, wide = shape
    x, y = kit.grid(shape)
    u, v = np.abs(x / wide - 0.5) * 2, np.abs(y / high - 0.5) * 2
    bristles = noise(shape, 7 * s, f'{seed} bristles', 3, stretch=(0.5, 16))
    waves = noise(shape, 46 * s, f'{seed} waves', 3)
    inside = 1 - reach + (bristles - 0.5) * reach * 1.5
    mask = step(0.02, -0.16, u - inside - 0.14) * step(1.0, 0.66, v + (waves - 0.5) * 0.28 + 0.16 * u**4)
    mask = kit.ink(mask, seed, 0.12, 12 * s, along=(0.3, 5)) * step(1, 0.93, u) * step(1, 0.9, v)
    out = layer(colour, mask * strength)
    if thread:
        taper = step(0.96, 0.3, u)
        for side in (-1, 1):
            line = cover(0.65 * s - np.abs(y - high / 2 - side * high * 0.335), 1.2) * taper
            out = over(out, layer(thread, line * 0.85))
    return out


def stretched_stroke(shape, seed, ragged=0.42):
    """One sweep of a house painter's brush, for wiping the screen."""
    high, wide = shape
    x, y = kit.grid(shape)
    u, v = x / wide, np.abs(y / high - 0.5) * 2
    hairs = noise(shape, 12, f'{seed} hairs', 3, stretch=(0.5, 30))
    waves = noise(shape, 200, f'{seed} waves', 3, stretch=(0.6, 1))
    left = 0.05 + 0.16 * noise(shape, 16, f'{seed} left', 3, stretch=(0.6, 40))
    right = 0.96 - 0.3 * noise(shape, 16, f'{seed} right', 3, stretch=(0.6, 40))
    body = step(0, 0.015, u - left) * step(0, 0.02, right - u)
    sides = step(1.0, 0.8, v + (waves - 0.5) * 0.5 + (hairs - 0.5) * 0.25)
    dry = step(0.52, 0.6, hairs + ragged * (0.62 - u * 0.62) + 0.32 * (1 - v))
    drops = kit.splashes(shape, f'{seed} drops', (wide * 0.5, high * 0.5), (wide * 0.3, high * 0.3), 90, 7)
    return np.maximum(body * sides * dry, drops)


def veil(size, colour, deep, seed):
    """A screen's edge that warns: colour that comes in from all sides, stretched between its margins."""
    top, right, bottom, left = 127, 125, 133, 145
    y, x = np.mgrid[0:size, 0:size] + 0.5
    dx = np.clip(np.where(x < size / 2, x / left, (size - x) / right), 0, 1)
    dy = np.clip(np.where(y < size / 2, y / top, (size - y) / bottom), 0, 1)
    inside = 1 - np.hypot(1 - dx, 1 - dy)
    calm = np.clip((1 - dx) * (1 - dy) * 6, 0, 1)
    smoke = (noise((size, size), 60, seed, 5) - 0.5) * 0.34 * calm
    near = np.clip(1 - inside - smoke, 0, 1.4)
    mask = near**2.1 * 0.9
    colours = mix(rgb(colour) * np.ones((size, size, 3)), rgb(deep) * np.ones((size, size, 3)), step(0.55, 1.15, near))
    return layer(colours, np.clip(mask, 0, 0.92))


def lettering(width, height, text, size, colour=PAPER, deep='#05080B', spacing=0, warm=None, dry=0.12):
    """Brush letters with a dark breath behind them, readable on anything."""
    shape = sized(width, height)
    letters = kit.text_mask(shape, text, size * SCALE, (shape[1] / 2, shape[0] / 2), spacing=spacing * SCALE)
    inked = kit.ink(letters, text, dry, size * SCALE / 9)
    y = kit.grid(shape)[1] / shape[0]
    paint = rgb(colour) * np.ones((*shape, 3))
    if warm:
        paint = mix(paint, rgb(warm) * np.ones((*shape, 3)), step(0.35, 0.9, y))
    out = layer(deep, np.clip(blur(letters, size * SCALE * 0.05) * 1.7, 0, 1) * 0.85)
    return over(out, layer(paint, inked))


def bar(width, height, body, colours, seed):
    """A filled bar of that height in the middle of a picture."""

    def draw():
        shape = sized(width, height)
        edge = box_distance(shape, 3 * SCALE, shape[0] / 2 - body * SCALE / 2, shape[1] - 3 * SCALE, shape[0] / 2 + body * SCALE / 2, body * SCALE / 2)
        x, y = kit.grid(shape)
        t = (y - shape[0] / 2) / (body * SCALE) + 0.5
        tone = mix(rgb(colours[0]) * np.ones((*shape, 3)), rgb(colours[1]) * np.ones((*shape, 3)), np.clip(t, 0, 1))
        flow = noise(shape, 22 * SCALE, seed, 4, stretch=(0.3, 2.5))
        tone = np.clip(tone * (0.86 + 0.3 * flow)[..., None], 0, 1)
        return over(layer(colours[0], np.exp(-np.maximum(-edge, 0) / (3.2 * SCALE)) * 0.4), layer(tone, cover(edge, 2)))

    return draw


def trough(width, height, body):
    def draw():
        shape = sized(width, height)
        edge = box_distance(shape, 2 * SCALE, shape[0] / 2 - body * SCALE / 2, shape[1] - 2 * SCALE, shape[0] / 2 + body * SCALE / 2, body * SCALE / 2)
        return over(layer('#0B1015', cover(edge, 2) * 0.8), layer(TALISMAN, lines(edge, 0.8 * SCALE, 1.2 * SCALE) * 0.75))

    return draw
