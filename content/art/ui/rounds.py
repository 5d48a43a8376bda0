"""Round things: seals for actions, the joystick, lights, and the signs in them."""
import math
import re

import numpy as np

import kit
from kit import CINNABAR, INK, LANTERN, PAPER, TALISMAN, blur, circle_distance, cover, layer, mix, noise, over, rgb, shadow, step
from sheets import SCALE, lines

# Signs that the collection lacks, in a field of 100 by 100.
SIGNS = {
    'jar': '<path d="M30 14 h40 v8 h-4 c22 12 26 30 20 50 c-3 10 -8 16 -14 20 h-44 c-6 -4 -11 -10 -14 -20 c-6 -20 -2 -38 20 -50 h-4 z"/>',
    'eyes': '<path d="M28 50 q10 -11 20 0 q-10 9 -20 0 z M54 50 q10 -11 20 0 q-10 9 -20 0 z"/>',
    'gourd': '<path d="M46 4 h8 v9 c12 2 18 12 14 22 c-2 5 -4 7 -6 9 c16 5 24 16 22 30 c-2 15 -16 23 -34 23 s-32 -8 -34 -23 c-2 -14 6 -25 22 -30 c-2 -2 -4 -4 -6 -9 c-4 -10 2 -20 14 -22 z"/>',
    'talisman': '<path d="M28 4 h44 v92 l-7 -5 l-8 5 l-7 -5 l-7 5 l-8 -5 l-7 5 z"/>',
    'script': '<g fill="none" stroke="#fff" stroke-width="5"><path d="M50 12 v74 M38 20 h24 M40 30 q10 8 20 0 M38 42 h24 v12 h-24 z M40 66 q20 -8 20 4 q0 8 -20 6"/></g>',
    'arrow_in': '<path d="M42 4 h16 v20 h14 l-22 26 l-22 -26 h14 z"/>',
    'plus': '<path d="M38 8 h24 v30 h30 v24 h-30 v30 h-24 v-30 h-30 v-24 h30 z"/>',
    'arrow_up': '<path d="M50 6 l26 30 h-15 v26 h-22 v-26 h-15 z"/>',
    'circle': '<circle cx="50" cy="50" r="41" fill="none" stroke="#fff" stroke-width="9"/>',
    'sleeves': '<path d="M50 6 c9 0 14 7 14 15 c0 6 -3 11 -7 13 c20 4 30 20 40 50 c-14 -4 -24 -12 -30 -22 l3 34 h-40 l3 -34 c-6 10 -16 18 -30 22 c10 -30 20 -46 40 -50 c-4 -2 -7 -7 -7 -13 c0 -8 5 -15 14 -15 z"/>',
    'doors': '<path d="M8 8 h84 v84 h-10 v-74 h-64 v74 h-10 z M22 22 l22 8 v64 l-22 -8 z M78 22 l-22 8 v64 l22 -8 z"/>',
    'shut': '<path d="M8 8 h84 v84 h-10 v-74 h-64 v74 h-10 z M22 22 h26 v70 h-26 z M52 22 h26 v70 h-26 z"/>',
    'knobs': '<circle cx="42" cy="56" r="4.5"/><circle cx="58" cy="56" r="4.5"/>',
    'bell': '<path d="M42 4 h16 v10 c18 4 24 18 26 40 l4 28 h-76 l4 -28 c2 -22 8 -36 26 -40 z M10 86 h80 v7 h-80 z"/>',
    'bands': '<path d="M20 44 h60 v5 h-60 z M17 66 h66 v5 h-66 z M48 16 h4 v50 h-4 z"/>',
    'bow': '<path d="M8 88 L78 18 l4 -12 l12 12 l-12 4 L14 94 z"/>',
    'board': '<path d="M22 34 h56 q14 0 14 16 q0 16 -14 16 h-56 q-14 0 -14 -16 q0 -16 14 -16 z"/>',
    'sticks': '<g fill="none" stroke="#fff" stroke-width="5"><path d="M38 92 V44 M50 92 V34 M62 92 V44"/></g><path d="M22 78 h56 l-6 16 h-44 z"/><g fill="none" stroke="#fff" stroke-width="4.5"><path d="M38 38 q-9 -8 0 -16 q8 -7 0 -14 M62 38 q9 -8 0 -16 q-8 -7 0 -14 M50 28 q-7 -6 0 -12"/></g>',
    'tall_hat': '<path d="M26 8 q24 -6 48 0 l7 50 q-31 10 -62 0 z M12 62 q38 14 76 0 v16 q-38 14 -76 0 z"/>',
    'lamp': '<path d="M46 2 h8 v8 h14 v7 h-36 v-7 h14 z M30 21 h40 c14 12 14 44 0 56 h-40 c-14 -12 -14 -44 0 -56 z M32 81 h36 v7 h-36 z M48 88 h4 v11 h-4 z"/>',
    'finger': '<path d="M10 8 C15 2 22 4 26 10 L46 38 C50 32 56 32 60 37 C64 32 70 33 73 39 C78 36 83 39 85 45 C92 60 92 72 84 86 L60 97 C46 96 34 88 24 74 C18 66 14 60 16 56 C20 51 28 54 34 60 L10 20 C7 15 7 12 10 8 Z"/>',
    'knock': '<g fill="none" stroke="#fff" stroke-width="7"><path d="M62 8 A50 50 0 0 1 62 92 M42 24 A32 32 0 0 1 42 76"/></g>',
    'staff': '<path d="M50 40 V98" fill="none" stroke="#fff" stroke-width="9"/><circle cx="50" cy="22" r="16" fill="none" stroke="#fff" stroke-width="9"/>',
    'furled': '<path d="M50 0 l4 9 l13 56 q-17 10 -34 0 l13 -56 z"/><path d="M50 62 V88 q0 7 8 7 q7 0 7 -7" fill="none" stroke="#fff" stroke-width="6"/>',
    'crouch': '<path d="M52 46 Q32 46 26 62 L54 66 L52 90 L64 90 M26 62 L32 84 L12 91 M54 48 L60 62 L78 58" fill="none" stroke="#fff" stroke-width="13"/><circle cx="66" cy="28" r="14"/>',
    'bust': '<circle cx="50" cy="20" r="18"/><path d="M50 42 c30 0 46 14 46 38 v18 h-92 v-18 c0 -24 16 -38 46 -38 z"/>',
    'wisp': '<path d="M50 4 c26 0 38 18 38 42 v50 l-13 -12 l-12 12 l-13 -12 l-13 12 l-12 -12 l-13 12 v-50 c0 -24 12 -42 38 -42 z"/>',
    'stare': '<ellipse cx="34" cy="44" rx="9" ry="13"/><ellipse cx="66" cy="44" rx="9" ry="13"/>',
    'wall': '<path d="M2 6 h44 v26 h-44 z M54 6 h44 v26 h-44 z M2 38 h18 v26 h-18 z M28 38 h44 v26 h-44 z M80 38 h18 v26 h-18 z M2 70 h44 v26 h-44 z M54 70 h44 v26 h-44 z"/>',
    'crack': '<path d="M56 0 L34 40 L52 44 L30 100 L78 34 L58 30 L78 0 Z"/>',
    'ribs': '<g fill="none" stroke="#fff" stroke-width="3.4"><path d="M50 21 v56 M40 21 q-13 28 0 56 M60 21 q13 28 0 56"/></g>',
}


def sign(spec, size):
    """One mask of several signs: `lotus`, `jar - eyes`, `lotus@50,62,76 + cut-diamond@50,20,34,15`.

    After @ stand the middle, the size and the turn, in hundredths of the field; what follows a minus is cut
    out, and what follows a plus keeps a gap around it.
    """
    total = np.zeros((size, size))
    for kind, text in re.findall(r'(?:^| ([+-]) )(\S+)', spec):
        name, _, place = text.partition('@')
        x, y, part, turn = ([float(v) for v in place.split(',')] + [0])[:4] if place else (50, 50, 100, 0)
        flip = name.startswith('!')
        name = name.lstrip('!')
        pixels = max(8, round(size * part / 100))
        if name in SIGNS:
            mask = kit.svg_mask(
                f'<svg xmlns="http://www.w3.org/2000/svg" width="{pixels}" height="{pixels}" viewBox="0 0 100 100">'
                f'<g fill="#fff" stroke-linecap="round" stroke-linejoin="round" transform="rotate({turn} 50 50)">{SIGNS[name]}</g></svg>'
            )
            mask = mask[:, ::-1] if flip else mask
        else:
            mask = kit.icon_mask(name, pixels, turn, flip)
        mask = kit.placed(mask, total.shape, (size * x / 100, size * y / 100))
        if kind == '-':
            total = total * (1 - mask)
        else:
            gap = blur(mask, size * 0.014) if kind == '+' else mask * 0
            total = np.maximum(total * (1 - step(0.06, 0.3, gap)), mask)
    return total


def action(size, spec, hue, ghost=False, fill=0.6):
    """A seal for something one can do: ink, a ring drawn in one movement, the sign in it."""
    big = size * SCALE
    shape = (big, big)
    middle = big / 2
    radius = big * 0.445
    field = circle_distance(shape, middle, middle, radius)
    rough = field + (noise(shape, big / 9, f'{spec} edge', 3) - 0.5) * big * 0.018
    disc = cover(rough, 2)
    x, y = kit.grid(shape)
    deep = rgb('#10161C') if not ghost else rgb('#190F16')
    wash = noise(shape, big / 2.4, f'{spec} wash', 4)
    inner = np.clip(field / radius, 0, 1)
    tone = mix(deep * np.ones((*shape, 3)), rgb(hue) * np.ones((*shape, 3)), (0.16 + 0.42 * step(0.25, 0.8, wash)) * step(1.05, 0.1, y / big) * 0.95)
    tone = tone * (0.72 + 0.28 * step(0, 0.22, inner))[..., None]
    out = over(shadow(disc, big * 0.02, 0.7, (0, big * 0.012)), layer(tone, disc * 0.94))
    circle = kit.ring(shape, (middle, middle), radius * 0.965, big * 0.052, f'{spec} ring', start=-2.2, gap=0.03, dry=0.3)
    bright = mix(rgb(hue), rgb('#FFFFFF'), 0.28)
    out = over(out, layer(bright, circle))

    glyph = kit.placed(sign(spec, round(big * fill)), shape, (middle, middle))
    out = over(out, layer('#05080B', np.clip(blur(glyph, big * 0.018) * 1.5, 0, 1) * 0.8))
    shine = np.clip((y - big * 0.2) / (big * 0.6), 0, 1)
    paint = mix(rgb('#FFF9E9') * np.ones((*shape, 3)), mix(rgb(PAPER), rgb(hue), 0.42) * np.ones((*shape, 3)), shine)
    return over(out, layer(paint, kit.ink(glyph, spec, 0.06, big * 0.04)))


def title_seal(size, seed, hue=PAPER, centre=0.5, radius=0.36):
    """A quiet round button: ink, a thin ring."""
    big = size * SCALE
    shape, place = (big, big), (big / 2, big * centre)
    field = circle_distance(shape, *place, big * radius)
    disc = cover(field + (noise(shape, big / 8, 'quiet', 3) - 0.5) * big * 0.02, 2)
    out = over(shadow(disc, big * 0.03, 0.5), layer(INK, disc * 0.74))
    circle = kit.ring(shape, place, big * (radius - 0.005), big * 0.03, f'{seed} ring', start=-2.0, gap=0.04, dry=0.35)
    return over(out, layer(hue, circle * 0.95))


def glow(size, colour='#FFC070', core='#FFF0CE'):
    """A soft burst, to be added to what lies below."""
    shape = (size, size)
    x, y = kit.grid(shape)
    r = np.hypot(x - size / 2, y - size / 2) / (size / 2)
    angle = np.arctan2(y - size / 2, x - size / 2)
    rays = 0.75 + 0.25 * np.cos(angle * 9 + 0.6) * np.cos(angle * 5)
    mask = np.clip(np.exp(-((r / 0.36) ** 2)) + 0.5 * np.exp(-r * 3.6) * rays, 0, 1) * step(1, 0.7, r)
    return layer(mix(rgb(colour) * np.ones((*shape, 3)), rgb(core) * np.ones((*shape, 3)), np.exp(-((r / 0.22) ** 2))), mask)


TRIGRAMS = ('111', '110', '101', '100', '011', '010', '001', '000')


def joystick_floor(wide, high, ghost=False):
    """The eight trigrams, faint, on a pool of ink."""
    s = SCALE
    shape = (high * s, wide * s)
    cx, cy, r = shape[1] / 2, shape[0] * 0.49, 128 * s
    field = circle_distance(shape, cx, cy, r)
    pool = step(-4 * s, 46 * s, field + (noise(shape, 50 * s, 'pool', 4) - 0.5) * 22 * s)
    out = layer(INK, pool * 0.46)
    svg = ''
    for i, rows in enumerate(TRIGRAMS):
        bars = ''
        for row, whole in enumerate(rows):
            y = -92 + row * 7
            bars += f'<path d="M-13 {y} H13"/>' if whole == '1' else f'<path d="M-13 {y} H-3 M3 {y} H13"/>'
        svg += f'<g transform="rotate({i * 45 + 22.5})">{bars}</g>'
    marks = kit.svg_mask(
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{round(2 * r)}" height="{round(2 * r)}" viewBox="-128 -128 256 256">'
        f'<g fill="none" stroke="#fff" stroke-width="3.4">{svg}<circle r="64" stroke-width="1.4"/></g></svg>'
    )
    marks = kit.placed(marks, shape, (cx, cy))
    return over(out, layer('#D88C84' if ghost else PAPER, kit.ink(marks, 'trigrams', 0.3, 12 * s) * 0.42))


def joystick_frame(size, ghost=False):
    """The rim of the pad: one turn of the brush, arrowheads for the four ways."""
    s = SCALE
    shape = (size * s, size * s)
    middle = size * s / 2
    hue = '#E9B1A6' if ghost else PAPER
    rim = kit.ring(shape, (middle, middle), 118 * s, 9 * s, 'rim', start=-2.4, gap=0.02, dry=0.3)
    out = over(shadow(rim, 3 * s, 0.8), layer(hue, rim * 0.86))
    for k in range(4):
        a = k * math.pi / 2
        head = kit.shapes_mask(round(20 * s), f'<path transform="rotate({k * 90} 50 50)" d="M50 18 L84 74 L50 60 L16 74 Z"/>')
        at = (middle + 101 * s * math.sin(a), middle - 101 * s * math.cos(a))
        tip = kit.placed(head, shape, at)
        out = over(out, shadow(tip, 2 * s, 0.7), layer(CINNABAR if ghost else TALISMAN, tip * 0.95))
    return out


def joystick_knob(size, ghost=False):
    """Humans hold a lantern, seen from above; ghosts a pale light."""
    s = SCALE
    shape = (size * s, size * s)
    middle, r = size * s / 2, size * s * 0.44
    field = circle_distance(shape, middle, middle, r)
    disc = cover(field, 2)
    x, y = kit.grid(shape)
    near = np.hypot(x - middle * 0.92, y - middle * 0.86) / r
    warm = ('#FFF3CF', LANTERN, '#8A3D1B') if not ghost else ('#F0FFFB', '#79C3BF', '#1F4B52')
    tone = mix(rgb(warm[0]) * np.ones((*shape, 3)), rgb(warm[1]) * np.ones((*shape, 3)), step(0.0, 0.62, near))
    tone = mix(tone, rgb(warm[2]) * np.ones((*shape, 3)), step(0.6, 1.2, near))
    tone = tone * (0.94 + 0.12 * noise(shape, 10 * s, 'knob paper', 3, stretch=(0.3, 1.5)))[..., None]
    out = over(shadow(disc, 4 * s, 0.8, (0, 3 * s)), layer(np.clip(tone, 0, 1), disc))
    ribs = np.zeros(shape)
    angle = np.arctan2(y - middle, x - middle)
    away = np.hypot(x - middle, y - middle)
    for k in range(12):
        off = np.abs((angle - k * math.pi / 6 + math.pi) % (2 * math.pi) - math.pi) * away
        ribs = np.maximum(ribs, cover(0.7 * s - off, 1.5) * (away > r * 0.3))
    out = over(out, layer(warm[2], ribs * disc * 0.4))
    hub = circle_distance(shape, middle, middle, r * 0.3)
    out = over(out, layer('#3A2418' if not ghost else '#17333A', cover(hub, 2) * 0.92), layer(TALISMAN if not ghost else '#BFF5EE', lines(hub, 3 * s, 1.8 * s)))
    rim = lines(field, 2.4 * s, 4.2 * s)
    return over(out, layer('#4A2414' if not ghost else '#12333A', rim * 0.9), layer(TALISMAN if not ghost else '#D7FFFA', lines(field, 5.4 * s, 1.1 * s) * 0.8))
