"""What shows over the town during a match, beside the seals of skills."""
import math

import numpy as np

import kit
from kit import ELEMENTS, INK, LANTERN, MOON, PAPER, TALISMAN, blur, box_distance, circle_distance, cover, layer, mix, noise, over, rgb, shadow, step
from rounds import action, sign
from sheets import SCALE as S
from sheets import band, bar, lettering, lines, sized, trough

# Buttons that no skill names: sign, colour, whether a ghost's.
BUTTONS = {
    'bixi_1': ('lungs', MOON, False),
    'bixi_2': ('lungs', TALISMAN, False),
    'pomen': ('shut - crack', '#E0685A', True),
    'lishen': ('exit-door', '#B98AE0', True),
    'quzhu': ('lotus@50,72,66 + cut-diamond@33,30,36 + arrow_up@69,30,40', '#E0685A', True),
    'jinhua_1': ('horned-skull', '#8C8FA8', True),
    'jinhua_2': ('crowned-skull', '#B98AE0', True),
    'move_2': ('crouch', MOON, False),
}
GEMS = {'jin': ('metal', 'crystal-cluster'), 'mu': ('wood', 'solid-leaf'), 'shui': ('water', 'water-drop'), 'huo': ('fire', 'small-fire'), 'tu': ('earth', 'mountains')}
# What has become of a human, over his head.
STATES = {'puppet': ('puppet', '#D7A6FF'), 'flee': ('run', '#9BE8AE'), 'fall': ('half-body-crawling', '#FF9A86')}


def polar(shape):
    """Distance from the middle in halves of the height, and the angle."""
    x, y = kit.grid(shape)
    u, v = x - shape[1] / 2, y - shape[0] / 2
    return np.hypot(u, v) / (shape[0] / 2), np.arctan2(v, u)


def lit(size, spec, hue):
    """A seal that is switched on: its disc glows, the sign is ink."""
    shape = sized(size, size)
    middle = shape[0] / 2
    disc = circle_distance(shape, middle, middle, shape[0] * 0.42)
    y = kit.grid(shape)[1] / shape[0]
    tone = mix(rgb('#FFF3CF') * np.ones((*shape, 3)), rgb(hue) * np.ones((*shape, 3)), y)
    out = layer(hue, np.exp(-((np.maximum(-disc, 0) / (4 * S)) ** 2)) * 0.8)
    out = over(out, layer(tone * kit.paper(shape, spec, '#FFFFFF', 0.6), cover(disc, 2)), layer(INK, lines(disc, 4 * S, 1.5 * S) * 0.7))
    return over(out, layer(INK, kit.placed(sign(spec, round(shape[0] * 0.62)), shape, (middle, middle))))


def gem(size, element, spec):
    """A round jewel in the colour of its element, with its sign."""
    shape = sized(size, size)
    middle, radius = shape[0] / 2, shape[0] * 0.45
    hue = rgb(ELEMENTS[element])
    disc = circle_distance(shape, middle, middle, radius)
    x, y = kit.grid(shape)
    near = np.hypot(x - middle * 0.75, y - middle * 0.6) / radius
    tone = mix(mix(hue, rgb('#FFFFFF'), 0.55) * np.ones((*shape, 3)), hue * np.ones((*shape, 3)), step(0, 0.7, near))
    tone = mix(tone, hue * 0.42 * np.ones((*shape, 3)), step(0.6, 1.7, near))
    out = over(shadow(cover(disc, 2), 2 * S, 0.7), layer(tone, cover(disc, 2)), layer('#0B1015', lines(disc, 1.4 * S, 3 * S) * 0.9))
    mark = kit.placed(sign(spec, round(shape[0] * 0.56)), shape, (middle, middle))
    return over(out, layer('#0B1015', np.clip(blur(mark, 1.6 * S) * 1.6, 0, 1) * 0.75), layer('#FFFBEF', mark))


def halo(size, hue, inner=0.74, width=0.09):
    """A ring of light."""
    r, _ = polar(sized(size, size))
    return over(layer(hue, np.exp(-(((r - inner) / width) ** 2)) * 0.85), layer('#FFF6DC', np.exp(-(((r - inner) / (width * 0.3)) ** 2)) * 0.9))


def flat_sign(size, spec, hue):
    """A sign without a ground, readable on a face."""
    shape = sized(size, size)
    mask = kit.placed(sign(spec, round(shape[0] * 0.8)), shape, (shape[1] / 2, shape[0] / 2))
    return over(layer('#05080B', np.clip(blur(mask, 2 * S) * 2, 0, 1) * 0.9), layer(hue, mask))


def heard_arrow(size):
    """Around a head: a ring whose tip points down, and the sound that comes from there."""
    shape = sized(size, size)
    middle = shape[0] / 2
    r, angle = polar(shape)
    ring = circle_distance(shape, middle, middle, shape[0] * 0.29)
    u, v = (k - middle for k in kit.grid(shape))
    tip = np.minimum((shape[0] * 0.47 - v) * 0.75 - np.abs(u), v - shape[0] * 0.16)
    body = np.maximum(cover(ring, 2), cover(tip, 2))
    waves = sum(np.exp(-(((r - at) / 0.022) ** 2)) for at in (0.7, 0.82, 0.94)) * step(0.62, 0.5, np.abs(np.abs(angle - math.pi / 2) - 0.82) + 0.3)
    out = over(layer('#05080B', np.clip(blur(np.maximum(body, waves * 0.7), 2 * S) * 1.6, 0, 1) * 0.7), layer(LANTERN, np.clip(waves, 0, 1)))
    return over(out, layer(LANTERN, body), layer('#5A2A0C', lines(ring, 1.5 * S, 2 * S) * 0.8))


def mark(size, hue, points):
    """A ring around a small head, with points that say who is meant."""
    shape = sized(size, size)
    r, angle = polar(shape)
    reach = 0.8 + 0.17 * np.maximum(0, np.cos(angle * points + math.pi / 2 * (points % 4))) ** 6
    body = step(0.0, 0.03, reach - r)
    return over(layer('#05080B', np.clip(blur(body, 2 * S) * 1.3, 0, 1) * 0.6), layer(hue, body))


def sensed(width, height, spec, hue):
    """An eye or an ear between waves: somebody is aware of the player."""
    shape = sized(width, height)
    x, y = (k - m for k, m in zip(kit.grid(shape), (shape[1] / 2, shape[0] / 2)))
    r = np.hypot(x, y) / shape[0]
    side = step(0.72, 0.86, np.abs(x) / np.maximum(np.hypot(x, y), 1))
    waves = sum(np.exp(-(((r - at) / 0.028) ** 2)) * strength for at, strength in ((0.64, 1), (0.8, 0.7), (0.96, 0.4))) * side
    icon = kit.placed(sign(spec, round(shape[0] * 0.92)), shape, (shape[1] / 2, shape[0] / 2))
    all_ = np.maximum(icon, np.clip(waves, 0, 1))
    return over(layer('#05080B', np.clip(blur(all_, 2.5 * S) * 1.7, 0, 1) * 0.85), layer(hue, all_))


def slot(size):
    """A place for something to carry."""
    shape = sized(size, size)
    edge = box_distance(shape, 3 * S, 3 * S, shape[1] - 3 * S, shape[0] - 3 * S, 16 * S)
    rough = edge + (noise(shape, 16 * S, 'slot', 3) - 0.5) * 3 * S
    return over(shadow(cover(edge, 2), 2 * S, 0.5), layer(INK, cover(rough, 2) * 0.72), layer(TALISMAN, lines(edge, 4 * S, 1.4 * S) * 0.7), layer(PAPER, lines(edge, 8 * S, 0.7 * S) * 0.35))


def fading(width, height):
    """A dark strip that fades to the right."""
    shape = sized(width, height)
    x, y = kit.grid(shape)
    rough = noise(shape, 8 * S, 'line', 3, stretch=(0.4, 8))
    return layer('#05080B', step(1.02, 0.55, x / shape[1]) * step(0, 0.2, 1 - np.abs(y / shape[0] - 0.5) * 2 - rough * 0.12) * 0.5)


def plate(width, height, hue):
    """What is chosen lies on it."""
    shape = sized(width, height)
    edge = box_distance(shape, 2 * S, 2 * S, shape[1] - 2 * S, shape[0] - 2 * S, shape[0] * 0.4)
    y = kit.grid(shape)[1] / shape[0]
    tone = mix(rgb(hue) * 1.1 * np.ones((*shape, 3)), rgb(hue) * 0.55 * np.ones((*shape, 3)), y)
    return over(layer(np.clip(tone, 0, 1), cover(edge, 2) * 0.92), layer(TALISMAN, lines(edge, 1.6 * S, 1.4 * S)))


def floor_light(width, height):
    shape = sized(width, height)
    x, y = kit.grid(shape)
    r = np.hypot(x / shape[1] - 0.5, y / shape[0] - 0.5) * 2
    return layer('#FFD58A', np.exp(-((r / 0.5) ** 2)) * step(1, 0.7, r) * 0.8)


def all_hud():
    """Rows of atlas, path, width, height and the function that draws."""

    def row(name, width, height, draw, *args, folder='gameiii'):
        return 'match', f'{folder}/{name}.png', width, height, lambda: draw(*args)

    for name, (spec, hue, ghost) in BUTTONS.items():
        yield row(f'game_{name}', 112, 112, action, 112, spec, hue, ghost, 0.62)
    yield row('game_move_1', 112, 112, lit, 112, 'crouch', TALISMAN)
    for name, (element, spec) in GEMS.items():
        yield row(name, 80, 80, gem, 80, element, spec)
    for name, (spec, hue) in STATES.items():
        yield row(f'game_condition_{name}', 60, 60, flat_sign, 60, spec, hue)

    yield row('game_arrow', 112, 112, heard_arrow, 112)
    yield row('game_mark_ghost', 72, 72, mark, 72, '#E0483A', 8)
    yield row('game_mark_human', 72, 72, mark, 72, '#F2C14E', 4)
    yield row('game_vision', 150, 64, sensed, 150, 64, 'sunken-eye', '#FF8A78')
    yield row('game_hearing', 150, 64, sensed, 150, 64, 'human-ear', '#FFC98A')
    yield row('game_open_icon', 44, 44, flat_sign, 44, 'sunken-eye', '#FF8A78')
    yield row('game_zhiyin', 44, 44, flat_sign, 44, 'butterfly', '#9FE8E0')
    yield row('game_gensui', 44, 44, flat_sign, 44, 'butterfly', '#FFE398')

    yield row('game_element_floor', 340, 72, band, sized(340, 72), 'elements', INK, 0.6, None, 0.24)
    yield row('game_jewel_ready', 62, 62, halo, 62, '#FFC04E')
    yield row('game_skill_bad_floor', 92, 92, slot, 92)
    yield row('game_slot_lock', 34, 34, flat_sign, 34, 'padlock', PAPER)
    yield row('game_msg_floor', 400, 26, fading, 400, 26)
    yield row('game_switch_floor', 236, 46, band, sized(236, 46), 'switch', INK, 0.74, None, 0.2)
    yield row('game_switch_but', 64, 34, plate, 64, 34, '#8A5A22')

    sides = {'role': ('#FFE9A8', '#E9A23C', 'lotus', TALISMAN, False), 'boss': ('#E6C4FF', '#8A4FC0', 'ghost', '#B98AE0', True)}
    for side, (bright, deep, spec, hue, ghost) in sides.items():
        yield row(f'game_{side}_energy_floor', 555, 30, trough(555, 30, 18))
        yield row(f'game_{side}_energy_2 ', 504, 19, bar(504, 19, 11, (bright, deep), side))
        yield row(f'game_{side}_energy_icon', 64, 64, action, 64, spec, hue, ghost, 0.66)

    yield row('game_fight', 664, 156, lettering, 664, 156, '你已出局', 108, PAPER, '#05080B', 12, '#E0685A')
    for number, text in enumerate('一二三四五', 1):
        yield row(str(number), 130, 130, lettering, 130, 130, text, 112, PAPER, '#05080B', 0, LANTERN, folder='game')
    yield row('game_start', 360, 130, lettering, 360, 130, '入夜', 112, PAPER, '#05080B', 12, LANTERN, folder='game')
    yield row('cast_floor_3_plus', 300, 110, floor_light, 300, 110)
