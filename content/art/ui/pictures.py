"""Every picture of the interface: its path, size and atlas, and how it is drawn.

Sizes are those of the design stage, 1334 by 750. A picture without an atlas is a file of its own; its file
may hold more pixels than its size says.
"""

import numpy as np

import hud
import icons
import kit
from kit import CINNABAR, LANTERN, MOON, PAPER, TALISMAN, blur, box_distance, circle_distance, cover, layer, mix, noise, over, rgb, shadow, step
from rounds import action, glow, joystick_floor, joystick_frame, joystick_knob, sign, title_seal
from sheets import SCALE as S
from sheets import band, bar, lettering, lines, panel, sized, stretched_stroke, strip, trough, veil

BROWN = '#4A3B2C'
TABLE = {}


def picture(atlas, path, width, height):
    """Marks a function that draws a picture; it is called when the picture is wanted."""

    def mark(draw):
        TABLE[path] = (width, height, atlas, draw)
        return draw

    return mark


def add(atlas, path, width, height, draw):
    TABLE[path] = (width, height, atlas, draw)


# Start-up: shown before anything else is loaded


@picture('start', 'loading/jindu_1.png', 1310, 9)
def _():
    """The full bar: a burning cord."""
    shape = (9 * S, 1310 * S)
    x, y = kit.grid(shape)
    line = cover(2.2 * S - np.abs(y - 4.5 * S), 2) * step(0, 6 * S, x) * step(shape[1], shape[1] - 6 * S, x)
    tone = mix(rgb('#D9572B') * np.ones((*shape, 3)), rgb('#FFE2A0') * np.ones((*shape, 3)), x / shape[1] * 0.85 + 0.12)
    haze = np.exp(-(((y - 4.5 * S) / (2.6 * S)) ** 2)) * 0.42
    return over(layer('#FF9A4A', haze), layer(tone, line))


@picture('start', 'loading/jindu_2.png', 1310, 8)
def _():
    shape = (8 * S, 1310 * S)
    x, y = kit.grid(shape)
    line = cover(1.5 * S - np.abs(y - 4 * S), 2) * step(0, 6 * S, x) * step(shape[1], shape[1] - 6 * S, x)
    return over(layer('#05080B', cover(2.8 * S - np.abs(y - 4 * S), 3) * 0.5), layer(MOON, line * 0.42))


@picture('start', 'loading/cg_jindu_3_1.png', 313, 121)
def _():
    shape = sized(313, 121)
    x, y = kit.grid(shape)
    u, v = (x - shape[1] / 2) / (shape[1] / 2), (y - shape[0] / 2) / (shape[0] / 2)
    mask = np.exp(-((u / 0.14) ** 2) - (v / 0.3) ** 2) + 0.7 * np.exp(-((u / 0.5) ** 2) - (v / 0.05) ** 2)
    return layer(mix(rgb('#FF9A4A') * np.ones((*shape, 3)), rgb('#FFF6DC') * np.ones((*shape, 3)), np.clip(mask, 0, 1)), np.clip(mask, 0, 1) * step(1, 0.6, np.abs(u)))


@picture('start', 'loading/logo.png', 600, 270)
def _():
    from logo import game_logo

    return game_logo(600, 270)


# Screens and dialogs


def flat(width, height, colour):
    return lambda: layer(colour, np.ones((height, width)))


add('game', 'game/black.png', 128, 128, flat(128, 128, '#000000'))
add('game', 'game/BlackCut.png', 820, 260, lambda: layer('#000000', stretched_stroke((260, 820), 'cut')))
add('game', 'game/BlackCut_2.png', 820, 260, lambda: layer('#000000', stretched_stroke((260, 820), 'cut two', 0.55)))
add('game', 'game/tip_floor.png', 650, 94, lambda: band(sized(650, 94), 'tip'))
add('game', 'game/game_frame.png', 582, 94, lambda: band(sized(582, 94), 'frame', thread=CINNABAR, strength=0.78, reach=0.24))
add('game', 'game/panel_paper.png', 300, 200, lambda: panel(sized(300, 200), 'paper', (60, 60, 60, 60)))
add('game', 'game/panel_ink.png', 300, 200, lambda: panel(sized(300, 200), 'ink', (60, 60, 60, 60), '#1C262C', '#8C7A55', TALISMAN))
add('game', 'game/glow.png', 128, 128, lambda: glow(128))


@picture('game', 'game/mist.png', 512, 128)
def _():
    """A bank of mist, soft on all sides."""
    shape = (128, 512)
    x, y = kit.grid(shape)
    u, v = np.abs(x / 256 - 1), np.abs(y / 64 - 1)
    puffs = noise(shape, 110, 'mist', 5, stretch=(0.42, 1.5), rough=0.55)
    mask = step(0.3, 0.85, puffs) * step(1, 0.35, u) * step(1, 0.1, v)
    return layer('#C4DEDC', mask * 0.5)


@picture('game', 'game/ripple.png', 256, 64)
def _():
    """Lantern light on water: level streaks, to be added to what lies below."""
    shape = (64, 256)
    x, y = kit.grid(shape)
    u, v = np.abs(x / 128 - 1), np.abs(y / 32 - 1)
    streaks = noise(shape, 9, 'ripple', 2, stretch=(0.42, 5))
    return layer('#FFB566', step(0.56, 0.82, streaks) * step(1, 0.2, u) * step(1, 0.3, v) * 0.8)


@picture('game', 'game/game_zhehao.png', 128, 128)
def _():
    """Darkens a seal while it rests."""
    shape = sized(128, 128)
    return layer('#05080B', cover(circle_distance(shape, shape[1] / 2, shape[0] / 2, 57 * S), 3) * 0.66)


@picture('game', 'game/guide_light_spot.png', 52, 52)
def _():
    shape = sized(52, 52)
    middle = shape[0] / 2
    out = layer('#FFD58A', np.exp(-((np.hypot(*(k - middle for k in kit.grid(shape))) / (13 * S)) ** 2)) * 0.85)
    return over(out, layer('#FFF6DC', cover(circle_distance(shape, middle, middle, 5 * S), 2)))


def arrow(width, height, body):
    def draw():
        shape = sized(width, height)
        mask = kit.svg_mask(
            f'<svg xmlns="http://www.w3.org/2000/svg" width="{shape[1]}" height="{shape[0]}" viewBox="0 0 {width} {height}"><g fill="#fff">{body}</g></svg>'
        )
        return over(shadow(mask, 3 * S, 0.9), layer(TALISMAN, kit.ink(mask, body, 0.18, 8 * S, along=(0.3, 4))))

    return draw


add('game', 'game/guide_arrow.png', 475, 71, arrow(475, 71, '<path d="M12 35 L52 12 V27 Q237 40 423 27 V12 L463 35 L423 59 V44 Q237 31 52 44 V59 Z"/>'))
add('game', 'game/guide_arrow_2.png', 132, 72, arrow(132, 72, '<path d="M8 29 Q50 36 78 26 V8 L124 36 L78 64 V46 Q50 38 8 43 Z"/>'))


@picture('game', 'game/ShouZhi.png', 84, 92)
def _():
    """A hand that taps; its fingertip lies near the top left corner."""
    shape = sized(84, 92)
    hand = sign('finger', 86 * S)
    mask = kit.placed(hand, shape, (shape[1] * 0.48, shape[0] * 0.47))
    y = kit.grid(shape)[1] / shape[0]
    edge = np.clip(blur(mask, 1.6 * S) * 2.4, 0, 1)
    tone = mix(rgb('#FFF6E4') * np.ones((*shape, 3)), rgb('#E9B98C') * np.ones((*shape, 3)), y)
    return over(shadow(mask, 3 * S, 0.8, (S, 2 * S)), layer('#3A1D12', edge * 0.95), layer(tone, mask))


@picture('game', 'loading/16+.png', 150, 200)
def _():
    """The notice of age: a paper tag."""
    shape = sized(150, 200)
    edge = box_distance(shape, 8 * S, 8 * S, 142 * S, 190 * S, 12 * S)
    sheet = cover(edge, 2)
    out = over(shadow(sheet, 4 * S, 0.7, (0, 2 * S)), layer(kit.paper(shape, 'age', '#F2C94C', 0.7), sheet))
    y = kit.grid(shape)[1]
    out = over(out, layer('#1E2A31', sheet * (y > 138 * S)), layer('#1E2A31', lines(edge, 6 * S, 2 * S)))
    out = over(out, layer('#1E2A31', kit.text_mask(shape, '16+', 66 * S, (75 * S, 78 * S), kit.SANS, -2 * S)))
    return over(out, layer('#F7E3A0', kit.text_mask(shape, '适龄提示', 28 * S, (75 * S, 163 * S), kit.SANS)))


def small_seal(spec, hue):
    return lambda: over(title_seal(100, spec, hue), layer(PAPER, kit.placed(sign(spec, 44 * S), sized(100, 100), (50 * S, 50 * S))))


add('game', 'loading/home_rivacy_agreement_1.png', 100, 100, small_seal('padlock', MOON))
add('game', 'loading/home_rivacy_agreement_2.png', 100, 100, small_seal('scroll-unfurled', MOON))
# Below the ring there is room for a caption.
add('game', 'EnterUI/enter_icon_floor.png', 150, 150, lambda: title_seal(150, 'floor', PAPER, 0.445, 0.335))


def plain_icon(size, spec):
    def draw():
        shape = sized(size, size)
        mask = kit.placed(sign(spec, round(size * 0.74) * S), shape, (shape[1] / 2, shape[0] / 2))
        return over(layer('#05080B', np.clip(blur(mask, 2 * S) * 1.4, 0, 1) * 0.7), layer(PAPER, kit.ink(mask, spec, 0.1, 6 * S)))

    return draw


add('game', 'EnterUI/enter_icon_1.png', 84, 84, plain_icon(84, 'cog'))
add('game', 'EnterUI/enter_icon_2.png', 84, 84, plain_icon(84, 'scroll-unfurled'))
add('game', 'EnterUI/enter_icon_text_1.png', 92, 36, lambda: lettering(92, 36, '设置', 33))
add('game', 'EnterUI/enter_icon_text_2.png', 92, 36, lambda: lettering(92, 36, '协议', 33))
add('game', 'EnterUI/start_text_1.png', 300, 68, lambda: lettering(300, 68, '踏入灯河', 50, '#FFF6DF', spacing=10, warm='#F6C27A'))
add('game', 'EnterUI/start_text_2.png', 300, 68, lambda: lettering(300, 68, '初次点灯', 50, '#FFF6DF', spacing=10, warm='#F6C27A'))
add('game', 'EnterUI/pass_text.png', 196, 68, lambda: lettering(196, 68, '夜巡令', 42))


@picture('game', 'EnterUI/start_floor.png', 515, 68)
def _():
    """The way in: a sweep of ink, a lotus lantern at either end."""
    shape = sized(515, 68)
    out = band(shape, 'start', '#0D1216', 0.86, TALISMAN, 0.22)
    for side in (0, 1):
        centre = ((66 if side == 0 else 449) * S, 34 * S)
        near = np.hypot(*(k - c for k, c in zip(kit.grid(shape), centre)))
        flower = kit.placed(sign('lotus', 30 * S), shape, centre)
        out = over(out, layer('#FF9A4A', np.exp(-((near / (20 * S)) ** 2)) * 0.6), layer('#FFE3B0', flower))
    return out


@picture('game', 'EnterUI/age_panel.png', 420, 570)
def _():
    """A notice on one sheet: heading above, a place for the text of 335 by 411, a place for the button."""
    out = panel(sized(420, 570), 'age sheet', None)
    return over(out, *stamped(sized(420, 570), '灯河镇', (354, 506), 42))


def stamped(shape, text, centre, size):
    stamp = kit.seal(size * S, text, f'{text} stamp')
    out = kit.empty(shape)
    y, x = round(centre[1] * S - size * S / 2), round(centre[0] * S - size * S / 2)
    out[y : y + size * S, x : x + size * S] = stamp
    out[..., 3] *= 0.85
    return [out]


# The board of all dialogs: stretched with margins 66, 53, 34, 53.
add('game', 'EnterUI/UserAgreementUI/tips_baseboard.png', 587, 400, lambda: panel(sized(587, 400), 'board', (66, 53, 34, 53), mark=None))


@picture('game', 'EnterUI/UserAgreementUI/tips_title_floor.png', 587, 58)
def _():
    """A strip of dark silk behind a dialog's title."""
    shape = sized(587, 58)
    out = band(shape, 'title floor', '#1A2228', 0.94, TALISMAN, 0.16)
    return out


@picture('game', 'EnterUI/UserAgreementUI/tips_close.png', 44, 44)
def _():
    shape = sized(44, 44)
    disc = cover(circle_distance(shape, shape[1] / 2, shape[0] / 2, 19 * S), 2)
    cross = kit.placed(kit.shapes_mask(24 * S, '<path d="M14 4 Q50 40 52 42 Q70 20 90 6 L96 14 Q72 36 60 52 Q78 72 94 88 L84 96 Q66 76 50 62 Q34 78 14 96 L5 86 Q28 66 40 51 Q22 30 5 14 Z"/>'), shape, (22 * S, 22 * S))
    return over(shadow(disc, 2 * S, 0.6), layer(kit.paper(shape, 'close', CINNABAR), disc), layer('#F7E3C4', cross))


def caption(width, height, text, size, colour='#4A1710'):
    """Letters for a paper button."""

    def draw():
        shape = sized(width, height)
        return layer(colour, kit.ink(kit.text_mask(shape, text, size * S, (shape[1] / 2, shape[0] / 2), spacing=size * S * 0.12), text, 0.1, 5 * S))

    return draw


add('game', 'EnterUI/UserAgreementUI/tips_text_agree.png', 110, 34, caption(110, 34, '同意', 26))
add('game', 'EnterUI/UserAgreementUI/tips_text_refuse.png', 110, 34, caption(110, 34, '再想想', 26))

# Buttons of all screens

add('gameiii', 'gameiii/ty_button_1.png', 222, 66, lambda: strip(sized(222, 66), 'gold', TALISMAN, CINNABAR))
add('gameiii', 'gameiii/ty_button_2.png', 222, 66, lambda: strip(sized(222, 66), 'paper', PAPER, BROWN, BROWN))
add('gameiii', 'gameiii/ty_button_ho.png', 222, 66, lambda: strip(sized(222, 66), 'red', '#B53A2C', '#F3D9A0', '#F3D9A0'))
add('gameiii', 'gameiii/ty_text.png', 150, 40, caption(150, 40, '确定', 34))


def round_button(spec):
    return lambda: over(
        title_seal(100, spec, TALISMAN), layer(PAPER, kit.placed(sign(spec, 42 * S), sized(100, 100), (50 * S, 50 * S)))
    )[11 * S : 89 * S, 12 * S : 88 * S]


add('gameiii', 'gameiii/ty_return.png', 76, 78, round_button('!return-arrow'))

@picture('gameiii', 'gameiii/wodeweizhi_icon2.png', 32, 40)
def _():
    """Where the player stands on a map."""
    shape = sized(32, 40)
    pin = kit.svg_mask(f'<svg xmlns="http://www.w3.org/2000/svg" width="{shape[1]}" height="{shape[0]}" viewBox="0 0 32 40"><path fill="#fff" d="M16 3 a12 12 0 0 1 12 12 c0 8 -8 14 -12 22 c-4 -8 -12 -14 -12 -22 a12 12 0 0 1 12 -12 z"/></svg>')
    return over(shadow(pin, 1.5 * S, 0.8), layer(CINNABAR, pin), layer(PAPER, cover(circle_distance(shape, 16 * S, 15 * S, 5 * S), 2)))


# In a match

add('gameiii', 'gameiii/game_zhe_hong.png', 320, 320, lambda: veil(320, CINNABAR, '#4E0C0A', 'hong'))
add('gameiii', 'gameiii/game_zhe_cheng.png', 320, 320, lambda: veil(320, '#E0843A', '#5A2A0C', 'cheng'))
add('gameiii', 'gameiii/game_zhe_qing.png', 320, 320, lambda: veil(320, '#58A7A6', '#0F363C', 'qing'))
add('gameiii', 'gameiii/game_tips.png', 592, 64, lambda: band(sized(592, 64), 'tips', strength=0.74, reach=0.26))
add('gameiii', 'gameiii/game_rocking_barz_floor.png', 274, 295, lambda: joystick_floor(274, 295))
for ghost, ending in ((False, ''), (True, '_catcher')):
    add('gameiii', f'gameiii/game_rocking_barz_frame{ending}.png', 260, 260, lambda g=ghost: joystick_frame(260, g))
    add('gameiii', f'gameiii/game_rocking_barz_1{ending}.png', 104, 104, lambda g=ghost: joystick_knob(104, g))


@picture('gameiii', 'gameiii/progress_floor.png', 340, 36)
def _():
    return band(sized(340, 36), 'progress', strength=0.76, thread=None, reach=0.3)


add('gameiii', 'gameiii/progress_bar_2.png', 446, 10, trough(446, 10, 9))
add('gameiii', 'gameiii/progress_bar_1.png', 407, 21, bar(407, 21, 7, ('#CFFBF4', '#58B9B4'), 'soak'))
add('gameiii', 'gameiii/struggle_bar_2.png', 544, 52, trough(544, 52, 20))
add('gameiii', 'gameiii/struggle_bar_1.png', 544, 52, bar(544, 52, 14, ('#FFE3A0', '#E8583D'), 'struggle'))


def flare(width, height, colour, core):
    def draw():
        shape = sized(width, height)
        x, y = kit.grid(shape)
        u, v = (x / shape[1] - 0.5) * 2, (y / shape[0] - 0.5) * 2
        r = np.hypot(u, v)
        mask = np.clip(np.exp(-((r / 0.3) ** 2)) + 0.55 * np.exp(-np.abs(v) * 14 - np.abs(u) * 2.4) + 0.3 * np.exp(-r * 4), 0, 1) * step(1, 0.75, r)
        return layer(mix(rgb(colour) * np.ones((*shape, 3)), rgb(core) * np.ones((*shape, 3)), np.exp(-((r / 0.22) ** 2))), mask)

    return draw


add('gameiii', 'gameiii/progress_bar_light.png', 33, 25, flare(33, 25, '#8FF0E6', '#FFFFFF'))
add('gameiii', 'gameiii/struggle_light.png', 460, 196, flare(460, 196, '#FF8A3C', '#FFF6DC'))


@picture('gameiii', 'gameiii/struggle_tap.png', 225, 225)
def _():
    """Tap here, again and again. The left one is this one mirrored."""
    return action(225, 'knock@24,30,46,215 + finger@57,58,80', LANTERN, fill=0.6)


# Actions: seals with the sign of what one can do. Context buttons are larger than skills.
ACTIONS = {
    'icon_check_ghost': ('semi-closed-eye', '#D98A7A', True),
    'icon_exorcise': ('prayer', '#E9C46A'),
    'icon_hide': ('jar - eyes', '#6F9BB5'),
    'icon_exhide': ('hooded-figure', '#8FB07A'),
    'icon_collect': ('hand-of-god@50,40,100 + cut-diamond@48,82,40', '#5FC8B8'),
    'icon_transform': ('magic-portal', '#7FA8F0'),
    'icon_rescue': ('healing', '#6CCB86'),
    'opendoor': ('doors', '#F2A65A'),
    'closedoor': ('shut - knobs', '#B98B52'),
}
for name, (spec, hue, *ghost) in ACTIONS.items():
    add('gameiii', f'gameiii/game_{name}.png', 128, 128, lambda a=(128, spec, hue, bool(ghost)): action(*a))
add('gameiii', 'gameiii/game_zhuanhuan.png', 86, 87, lambda: action(86, 'bust - wisp@50,74,48 + stare@50,74,48', '#C06BD0', True))
for row in (*icons.all_icons(), *hud.all_hud()):
    add(*row)


# Paintings, made by `make.py paintings` from the rendered town
PAINTINGS = {
    'loading/logo_view.webp': (1800, 750),
    'loading/ty_bg_1.jpg': (1800, 750),
    'loading/loading_bg.jpg': (1800, 750),
    'gameiii/map_selection_bg.jpg': (1800, 750),
    'gameiii/cast_bg_1.jpg': (1800, 750),
    'gameiii/cast_bg.jpg': (1800, 750),
    'gameiii/ty_bg_2.jpg': (1800, 750),
    'gameiii/mate_bg_1.jpg': (1800, 750),
    'gameiii/gp_finish_bg.jpg': (1800, 750),
    'gameiii/map_100.jpg': (900, 506),
    'gameiii/map_101.jpg': (900, 506),
}


def draw(path):
    """A picture in its real size."""
    width, height, _, make = TABLE[path]
    made = make()
    if made.shape[:2] != (height, width):
        made = kit.smaller(made, (width, height))
    return made
