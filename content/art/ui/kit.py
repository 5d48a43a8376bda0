"""Paper, ink and light: what all pictures of the interface are made of.

A picture is an array (height, width, 4) of floats, colours not multiplied by alpha. Masks are (height,
width). Everything is drawn larger than needed and made smaller in the end.
"""
import json
import math
import os
import subprocess
import zlib

import numpy as np
from PIL import Image, ImageDraw, ImageFont
from scipy import ndimage

HERE = os.path.dirname(os.path.abspath(__file__))
PACKAGES = os.path.join(HERE, '../node_modules')
BRUSH = os.path.join(PACKAGES, '@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf')
SANS = os.path.join(PACKAGES, '@expo-google-fonts/noto-sans-sc/700Bold/NotoSansSC_700Bold.ttf')

INK, MOON, MIST, PAPER = '#12161C', '#9FC4C9', '#31474F', '#EFE6D2'
LANTERN, CINNABAR, TALISMAN = '#F2A65A', '#C0392B', '#E9C46A'
ELEMENTS = {'metal': '#E8C468', 'wood': '#5FBF77', 'water': '#4FA3E0', 'fire': '#E8583D', 'earth': '#B98B52'}


def rgb(colour):
    return np.array([int(colour[i : i + 2], 16) for i in (1, 3, 5)]) / 255


def mix(a, b, t):
    a, b = (rgb(c) if isinstance(c, str) else np.asarray(c) for c in (a, b))
    t = np.asarray(t)
    return a * (1 - t[..., None]) + b * t[..., None] if t.ndim else a * (1 - t) + b * t


def step(low, high, x):
    """0 below low, 1 above high, smooth between."""
    t = np.clip((np.asarray(x, float) - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def random(name):
    """The same picture comes out each time."""
    return np.random.default_rng(zlib.crc32(str(name).encode()))


def noise(shape, size, seed, octaves=4, stretch=(1, 1), rough=0.5):
    """Clouds between 0 and 1, about half each; `size` is that of the largest blots in pixels."""
    high, wide = shape
    source, total, sum_ = random(seed), np.zeros(shape), 0
    strength = 1.0
    for _ in range(octaves):
        cell = (max(1.0, size * stretch[0]), max(1.0, size * stretch[1]))
        grid = source.random((int(high / cell[0]) + 4, int(wide / cell[1]) + 4))
        y = (np.arange(high) + 0.5) / cell[0] + 1
        x = (np.arange(wide) + 0.5) / cell[1] + 1
        total += strength * ndimage.map_coordinates(grid, np.meshgrid(y, x, indexing='ij'), order=3, mode='reflect')
        sum_ += strength
        strength *= rough
        size /= 2
    total /= sum_
    return np.clip((total - total.mean()) / (total.std() * 5 + 1e-9) + 0.5, 0, 1)


def blur(mask, size):
    size = (size, size) if np.isscalar(size) else size
    return ndimage.gaussian_filter(mask, (*size, 0) if mask.ndim == 3 else size)


def grid(shape):
    y, x = np.mgrid[0 : shape[0], 0 : shape[1]]
    return x + 0.5, y + 0.5


# Masks


def box_distance(shape, left, top, right, bottom, radius=0):
    """Distance to the edge of a rectangle with round corners, positive inside."""
    x, y = grid(shape)
    cx, cy = (left + right) / 2, (top + bottom) / 2
    dx = np.abs(x - cx) - (right - left) / 2 + radius
    dy = np.abs(y - cy) - (bottom - top) / 2 + radius
    outside = np.hypot(np.maximum(dx, 0), np.maximum(dy, 0)) + np.minimum(np.maximum(dx, dy), 0)
    return radius - outside


def circle_distance(shape, cx, cy, radius):
    x, y = grid(shape)
    return radius - np.hypot(x - cx, y - cy)


def torn(distance, seed, depth, size=26):
    """An edge as torn paper has it: long waves, and fibres."""
    shape = distance.shape
    waves = noise(shape, size, f'{seed} waves', 3) - 0.5
    fibres = noise(shape, size / 7, f'{seed} fibres', 2) - 0.5
    return distance + depth * (waves * 2.2 + fibres * 0.7) - depth * 0.7


def cover(distance, soft=1.0):
    """How much of each pixel lies inside."""
    return np.clip(distance / soft + 0.5, 0, 1)


def text_mask(shape, text, size, centre, font=BRUSH, spacing=0):
    """Letters centred on a point, by what is seen of them."""
    face = ImageFont.truetype(font, round(size))
    picture = Image.new('L', (shape[1], shape[0]))
    draw = ImageDraw.Draw(picture)
    widths = [face.getlength(s) + spacing for s in text]
    boxes = [draw.textbbox((0, 0), s, font=face) for s in text]
    top, bottom = min(b[1] for b in boxes), max(b[3] for b in boxes)
    x = centre[0] - (sum(widths) - spacing) / 2
    for sign, width in zip(text, widths):
        draw.text((x, centre[1] - (top + bottom) / 2), sign, font=face, fill=255)
        x += width
    return np.asarray(picture) / 255


_icons = None


def icon_mask(name, size, turn=0, flip=False):
    """A sign of the icon collection, white on nothing."""
    global _icons
    if _icons is None:
        with open(os.path.join(PACKAGES, '@iconify-json/game-icons/icons.json'), encoding='utf8') as file:
            _icons = json.load(file)['icons']
    svg = (
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{size}" height="{size}" viewBox="0 0 512 512">'
        f'<g color="#fff" fill="#fff" transform="rotate({turn} 256 256){" translate(512 0) scale(-1 1)" if flip else ""}">'
        f'{_icons[name]["body"]}</g></svg>'
    )
    return svg_mask(svg)


def svg_mask(svg):
    """The alpha of a drawing."""
    return svg_picture(svg)[..., 3]


def svg_picture(svg):
    import io

    png = subprocess.run(['rsvg-convert'], input=svg.encode(), stdout=subprocess.PIPE, check=True).stdout
    return np.asarray(Image.open(io.BytesIO(png)).convert('RGBA')) / 255


def shapes_mask(size, body, scale=1):
    """White shapes in a field of 100 by 100."""
    return svg_mask(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{size}" height="{size}" viewBox="0 0 100 100">'
        f'<g fill="#fff" stroke-linecap="round" stroke-linejoin="round">{body}</g></svg>'
    )


def placed(mask, shape, centre):
    """A small mask within a larger one."""
    out = np.zeros(shape)
    y, x = round(centre[1] - mask.shape[0] / 2), round(centre[0] - mask.shape[1] / 2)
    y0, x0 = max(0, y), max(0, x)
    y1, x1 = min(shape[0], y + mask.shape[0]), min(shape[1], x + mask.shape[1])
    out[y0:y1, x0:x1] = mask[y0 - y : y1 - y, x0 - x : x1 - x]
    return out


# Layers


def empty(shape):
    return np.zeros((*shape, 4))


def layer(colour, mask):
    """A colour, or an array of colours, seen through a mask."""
    colour = rgb(colour) if isinstance(colour, str) else np.asarray(colour)
    out = np.empty((*mask.shape, 4))
    out[..., :3] = colour
    out[..., 3] = np.clip(mask, 0, 1)
    return out


def over(below, *above):
    for top in above:
        a, b = top[..., 3:], below[..., 3:]
        alpha = a + b * (1 - a)
        colour = (top[..., :3] * a + below[..., :3] * b * (1 - a)) / np.maximum(alpha, 1e-6)
        below = np.concatenate([colour, alpha], -1)
    return below


def shadow(mask, size, strength=0.6, shift=(0, 0), colour='#05080B'):
    moved = ndimage.shift(mask, (shift[1], shift[0]), order=1)
    return layer(colour, blur(moved, size) * strength)


def light(below, colour, mask):
    """Adds light to what is there, without making it less transparent than the light is bright."""
    colour = rgb(colour) if isinstance(colour, str) else colour
    out = below.copy()
    out[..., :3] = 1 - (1 - below[..., :3]) * (1 - colour * mask[..., None])
    return out


def paper(shape, seed, colour=PAPER, age=1.0):
    """Colours of a sheet: clouds of damp, fibres, a darker rim comes from `aged`."""
    damp = noise(shape, max(shape) / 2.5, f'{seed} damp', 5)
    grain = noise(shape, 3, f'{seed} grain', 2)
    fibres = noise(shape, 16, f'{seed} fibre', 3, stretch=(0.12, 1.6))
    tone = 1 + (damp - 0.55) * 0.2 * age + (grain - 0.5) * 0.05 + (fibres - 0.5) * 0.05
    warm = np.stack([tone**0.8, tone, tone**1.35], -1)
    return np.clip(rgb(colour) * warm, 0, 1)


def aged(colours, distance, size, colour='#8A6A3E', strength=0.5):
    """Darker toward the edge of a sheet."""
    rim = np.exp(-np.maximum(distance, 0) / size) * strength
    return mix(colours, rgb(colour) * np.ones_like(colours), rim)


def ink(mask, seed, dry=0.35, size=14, along=(0.25, 2.2)):
    """Ink on paper: fuller and thinner places, and where the brush ran dry."""
    wet = noise(mask.shape, size * 3, f'{seed} wet', 3)
    hairs = noise(mask.shape, size, f'{seed} hairs', 3, stretch=along)
    holes = step(0.72 - dry * 0.55, 0.9 - dry * 0.3, hairs) * step(0.35, 0.75, wet)
    return mask * (1 - holes * min(1, dry * 2)) * (0.86 + 0.14 * wet)


def stroke(shape, points, widths, seed, dry=0.4, hairs=46):
    """A stroke of a large brush along points, seen as its hairs draw it."""
    points, widths = np.asarray(points, float), np.asarray(widths, float)
    source = random(seed)
    t = np.linspace(0, len(points) - 1, 160)
    path = np.stack([spline(points[:, k], t) for k in (0, 1)], 1)
    width = spline(widths, t)
    along = np.gradient(path, axis=0)
    across = np.stack([-along[:, 1], along[:, 0]], 1) / np.maximum(np.hypot(*along.T), 1e-6)[:, None]
    scale = 2
    picture = Image.new('L', (shape[1] * scale, shape[0] * scale))
    draw = ImageDraw.Draw(picture)
    for k in range(hairs):
        u = (k + source.random()) / hairs * 2 - 1
        start = int(abs(source.normal(0, 5)) + abs(u) ** 3 * 8)
        end = len(t) - int(abs(source.normal(0, 26 * dry)) + abs(u) ** 2 * 26 * dry) - 1
        wobble = ndimage.gaussian_filter1d(source.normal(0, 1, len(t)), 12) * 0.18
        line = (path + across * ((u + wobble) * width / 2)[:, None]) * scale
        thick = max(1, width.max() / hairs * 2.3 * scale * (0.7 + 0.6 * source.random()))
        gaps = ndimage.gaussian_filter1d(source.random(len(t)), 5) + np.linspace(0, 0.09, len(t)) * dry * 2
        for i in range(start, max(start, end)):
            if gaps[i] < 0.62 - dry * 0.04:
                draw.line([tuple(line[i]), tuple(line[i + 1])], fill=255, width=round(thick))
    return np.asarray(picture.resize((shape[1], shape[0]), Image.LANCZOS)) / 255


def spline(values, at):
    from scipy.interpolate import CubicSpline, PchipInterpolator

    kind = CubicSpline if len(values) > 2 else PchipInterpolator
    return kind(np.arange(len(values)), values)(at)


def ring(shape, centre, radius, width, seed, start=0.7, gap=0.0, dry=0.45):
    """A circle in one movement of the brush."""
    turn = np.linspace(start, start + 2 * math.pi * (1 - gap), 26)
    points = [(centre[0] + radius * math.cos(a), centre[1] + radius * math.sin(a)) for a in turn]
    widths = width * (0.75 + 0.45 * np.sin(np.linspace(0.5, 5.2, 26)) ** 2)
    return stroke(shape, points, widths, seed, dry, hairs=max(8, int(width / 1.2)))


def splashes(shape, seed, centre, spread, count, largest):
    """Drops beside a stroke."""
    source, out = random(seed), np.zeros(shape)
    for _ in range(count):
        x, y = source.normal(centre[0], spread[0]), source.normal(centre[1], spread[1])
        out = np.maximum(out, cover(circle_distance(shape, x, y, largest * source.random() ** 3 + 0.6)))
    return out


def seal(size, text, seed, colour=CINNABAR, carved=True, round_=False):
    """A stamp: letters cut out of red, worn, its edge broken."""
    big = (size, size) if np.isscalar(size) else size
    m = min(big)
    distance = circle_distance(big, big[1] / 2, big[0] / 2, m / 2 - 1) if round_ else box_distance(big, m * 0.04, m * 0.04, big[1] - m * 0.04, big[0] - m * 0.04, m * 0.12)
    distance = torn(distance, seed, m * 0.03, m * 0.2)
    field = cover(distance)
    rows = max(1, round(math.sqrt(len(text) * big[0] / big[1])))
    columns = math.ceil(len(text) / rows)
    inner = 0.8
    cell = (big[0] * inner / rows, big[1] * inner / columns)
    letters = np.zeros(big)
    for i, sign in enumerate(text):
        # From the top down, the columns from the right.
        column, row = divmod(i, rows)
        x = big[1] / 2 + (columns / 2 - column - 0.5) * cell[1]
        y = big[0] / 2 + (row - rows / 2 + 0.5) * cell[0]
        letters = np.maximum(letters, text_mask(big, sign, min(cell) * 1.02, (x, y)))
    wear = step(0.16, 0.3, noise(big, m * 0.06, f'{seed} wear', 3)) * (0.82 + 0.18 * noise(big, m * 0.3, f'{seed} press'))
    mask = field * (1 - letters) if carved else np.maximum(letters, field * (1 - cover(distance - m * 0.06)))
    return layer(colour, mask * wear)


def smaller(picture, size):
    """Made smaller without dark seams: colours weigh as much as they are seen."""
    weighted = picture.copy()
    weighted[..., :3] *= picture[..., 3:]
    channels = [Image.fromarray(weighted[..., k].astype(np.float32)).resize(size, Image.LANCZOS) for k in range(4)]
    out = np.stack([np.asarray(c) for c in channels], -1).astype(float)
    alpha = np.clip(out[..., 3:], 0, 1)
    return np.concatenate([np.clip(out[..., :3] / np.maximum(alpha, 1e-3), 0, 1), alpha], -1)


def to_image(picture):
    return Image.fromarray((np.clip(picture, 0, 1) * 255 + 0.5).astype(np.uint8), 'RGBA' if picture.shape[2] == 4 else 'RGB')
