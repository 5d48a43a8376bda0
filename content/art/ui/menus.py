"""Pictures of the menus: the choice of a side, of a role and of a ghost, the way into a match, its result."""
import functools
import os

import numpy as np

import atlas
import fonts
import kit
from faces.paint import FIGURES
from icons import small, thing
from kit import CINNABAR, LANTERN, MOON, PAPER, TALISMAN, blur, box_distance, circle_distance, cover, layer, mix, noise, over, rgb, shadow, step
from pictures import BROWN, add, caption, lettering, picture, sized
from rounds import sign
from sheets import SCALE as S
from sheets import band, lines, panel

BLOOD = '#8E2F2A'


def flat(colour, shape):
    return rgb(colour) * np.ones((*shape, 3))


def fade(top, bottom, shape, low=0.0, high=1.0):
    """From one colour down to another."""
    return mix(flat(top, shape), flat(bottom, shape), step(low, high, kit.grid(shape)[1] / shape[0]))


def disc(size, radius=0.46):
    return circle_distance((size * S, size * S), size * S / 2, size * S / 2, size * S * radius)


def ink_disc(size, seed, hue, radius=0.46, strength=0.9, ring=0.035):
    """A round of ink in a ring drawn in one movement."""
    shape = (size * S, size * S)
    field = disc(size, radius)
    round_ = cover(field + (noise(shape, size * S / 8, f'{seed} edge', 3) - 0.5) * size * S * 0.012, 2)
    wash = noise(shape, size * S / 2.4, f'{seed} wash', 4)
    tone = mix(flat('#0F161B', shape), flat(hue, shape), 0.05 + 0.16 * wash)
    circle = kit.ring(shape, (shape[1] / 2, shape[0] / 2), size * S * (radius - 0.004), size * S * ring, f'{seed} ring', start=-2.1, gap=0.03, dry=0.3)
    return over(shadow(round_, 2.5 * S, 0.6), layer(tone, round_ * strength), layer(hue, circle))


def plate(width, height, seed, hue, strength=0.86, radius=8, rim=0.8):
    """A quiet dark field with a thin line around it."""
    shape = sized(width, height)
    edge = box_distance(shape, 3 * S, 3 * S, shape[1] - 3 * S, shape[0] - 3 * S, radius * S)
    tone = mix(flat('#10181D', shape), flat(hue, shape), 0.04 + 0.12 * noise(shape, 60 * S, f'{seed} wash', 4))
    return over(shadow(cover(edge), 1.5 * S, 0.4), layer(tone, cover(edge, 2) * strength), layer(hue, lines(edge, 1.4 * S, 1.3 * S) * rim))


def sheet(width, height, seed):
    """A piece of torn paper."""
    shape = sized(width, height)
    edge = kit.torn(box_distance(shape, 4 * S, 4 * S, shape[1] - 4 * S, shape[0] - 5 * S, 2 * S), seed, 1.6 * S, 16 * S)
    paper = cover(edge, 1.5)
    return over(shadow(paper, 2 * S, 0.7, (0, 1.5 * S)), layer(kit.aged(kit.paper(shape, seed), edge, 5 * S), paper))


def brush(width, height, text, size, warm=None, colour=PAPER, spacing=2):
    return lambda: lettering(width, height, text, size, colour, spacing=spacing, warm=warm)


# Who can be chosen

figures = functools.cache(functools.partial(atlas.read, os.path.join(fonts.ROOT, 'public/res')))


def portrait(name, height):
    """One of the cast as the atlas of his kind has him, as high as that."""
    standing = figures(FIGURES[name[0]])[f'headIconiii/rs_{name}.png']
    return kit.smaller(standing, (round(height * standing.shape[1] / standing.shape[0]), round(height)))


def stand(below, name, middle, foot, height, dark=0.0, hue='#0E1A20'):
    """Puts someone into a picture; `dark` takes him into the night."""
    who = portrait(name, height * S)
    who[..., :3] = mix(who[..., :3], flat(hue, who.shape[:2]), dark * np.ones(who.shape[:2]))
    out = kit.empty(below.shape[:2])
    y, x = round((foot - height) * S), round(middle * S - who.shape[1] / 2)
    y0, x0 = max(0, y), max(0, x)
    y1, x1 = min(out.shape[0], y + who.shape[0]), min(out.shape[1], x + who.shape[1])
    out[y0:y1, x0:x1] = who[y0 - y : y1 - y, x0 - x : x1 - x]
    return over(below, shadow(out[..., 3], 7 * S, 0.6, (0, 3 * S)), out)


SIDES = {
    # Who stands there, from the back: name, middle, foot, height.
    'human': ([('1002', 122, 452, 330), ('1004', 340, 452, 352), ('1003', 178, 470, 372), ('1001', 276, 476, 396)], LANTERN, '#3A2A20', '#C98A4E'),
    'ghost': ([('5001', 108, 420, 320), ('5001', 352, 430, 300), ('3002', 231, 478, 440)], '#D9705C', '#1C1218', '#7A3A4A'),
}


def side(name, chosen):
    """A hanging scroll with those of one side; dimmed while the other one is chosen."""

    def draw():
        people, light, deep, hue = SIDES[name]
        shape = sized(462, 539)
        x, y = kit.grid(shape)
        edge = kit.torn(box_distance(shape, 46 * S, 30 * S, 416 * S, 506 * S, 4 * S), f'{name} scroll', 2.4 * S, 30 * S)
        inside = cover(edge, 2)
        fog = noise(shape, 170 * S, f'{name} fog', 5, stretch=(0.4, 1.5))
        near = np.hypot((x - 231 * S) / 210, (y - 250 * S) / 260) / S
        tone = mix(flat(deep, shape), flat(hue, shape), np.clip(step(1.15, 0.1, near) * (0.45 + 0.7 * fog), 0, 1))
        tone = mix(tone, flat('#0C1216', shape), step(0.55, 1.0, y / shape[0]) * 0.75)
        if not chosen:
            tone = mix(tone, flat('#16232A', shape), 0.72 * np.ones(shape))
        out = over(shadow(inside, 7 * S, 0.75, (0, 4 * S)), layer(np.clip(tone, 0, 1), inside * 0.96))
        rim = (TALISMAN if name == 'human' else '#D98A7A') if chosen else '#5E7378'
        out = over(out, layer(rim, np.maximum(lines(edge, 9 * S, 2.2 * S), lines(edge, 14 * S, 0.8 * S) * 0.7) * (0.95 if chosen else 0.6)))
        # The rods that it hangs from and is weighted with.
        for top in (20, 502):
            rod = box_distance(shape, 34 * S, top * S, 428 * S, (top + 13) * S, 6 * S)
            out = over(out, shadow(cover(rod), 2 * S, 0.7), layer(fade('#6B4A30', '#2E1E14', shape, top / 539, (top + 13) / 539), cover(rod, 2)))
            for end in (34, 428):
                knob = circle_distance(shape, end * S, (top + 6.5) * S, 9 * S)
                out = over(out, layer(CINNABAR if chosen else '#4A3A38', cover(knob, 2)), layer(rim, lines(knob, 2 * S, 1.2 * S)))
        for who, middle, foot, height in people:
            out = stand(out, who, middle, foot, height, 0.0 if chosen else 0.62)
        if chosen:
            out = kit.light(out, light, np.exp(-((near / 0.55) ** 2)) * 0.12 * inside)
        low = step(0.68, 0.98, y / shape[0]) * inside
        return over(out, layer('#0B1015', low * 0.5 * out[..., 3]))

    return draw


add('choose', 'gameiii/camp_select_1.png', 462, 539, side('human', True))
add('choose', 'gameiii/camp_select_2.png', 462, 539, side('human', False))
add('choose', 'gameiii/camp_select_3.png', 462, 539, side('ghost', True))
add('choose', 'gameiii/camp_select_4.png', 462, 539, side('ghost', False))
add('choose', 'gameiii/camp_text_1.png', 210, 70, brush(210, 70, '提灯人', 54, '#F6C27A', '#FFF6DF'))
add('choose', 'gameiii/camp_text_3.png', 210, 70, brush(210, 70, '提灯人', 50, None, '#A9B8BB'))
add('choose', 'gameiii/camp_text_2.png', 210, 70, brush(210, 70, '夜行鬼', 54, '#F6C27A', '#FFF6DF'))
add('choose', 'gameiii/camp_text_4.png', 210, 70, brush(210, 70, '夜行鬼', 50, None, '#A9B8BB'))
add('choose', 'gameiii/camp_select_floor_1.png', 270, 84, lambda: band(sized(270, 84), 'camp', BLOOD, 0.97, TALISMAN, 0.2))
add('choose', 'gameiii/camp_select_floor_2.png', 270, 84, lambda: band(sized(270, 84), 'camp', '#172026', 0.92, None, 0.2))


def map_card(open_):
    def draw():
        shape = sized(215, 204)
        edge = box_distance(shape, 5 * S, 4 * S, 210 * S, 198 * S, 6 * S)
        inside = cover(edge, 2)
        from PIL import Image

        with Image.open(os.path.join(fonts.ROOT, 'public/res/gameiii/map_101.jpg')) as whole:
            view = np.asarray(whole.crop((170, 0, 170 + 533, 506)).resize((shape[1], shape[0]), Image.LANCZOS)) / 255
        if not open_:
            fog = noise(shape, 90 * S, 'locked map', 5, stretch=(0.35, 1.6))
            view = mix(blur(view, 3 * S), flat('#31474F', shape), 0.55 + 0.4 * fog)
        out = over(shadow(inside, 3 * S, 0.7, (0, 2 * S)), layer(view, inside))
        if not open_:
            lock = kit.placed(sign('padlock', 54 * S), shape, (shape[1] / 2, 82 * S))
            out = over(out, layer('#0B1015', blur(lock, 2 * S) * 0.8), layer(MOON, lock))
        return over(out, layer(TALISMAN if open_ else '#7C9297', np.maximum(lines(edge, 2 * S, 3 * S), lines(edge, 6 * S, 0.9 * S) * 0.8)))

    return draw


add('choose', 'gameiii/camp_map_101.png', 215, 204, map_card(True))
add('choose', 'gameiii/camp_map_locked.png', 215, 204, map_card(False))
add('choose', 'gameiii/camp_map_floor.png', 205, 52, lambda: band(sized(205, 52), 'map name', strength=0.86, thread=None, reach=0.16))

# Cells of the lists

add('choose', 'gameiii/cast_head_floor_1.png', 117, 111, lambda: ink_disc(117, 'role cell', '#8FA3A6')[3 * S : 114 * S])
add('choose', 'gameiii/cast_head_floor_2.png', 132, 132, lambda: ink_disc(132, 'ghost cell', '#8A8F98'))


def chosen_ring(size, hue, seed):
    def draw():
        shape = (size * S, size * S)
        circle = kit.ring(shape, (shape[1] / 2, shape[0] / 2), size * S * 0.445, size * S * 0.075, seed, start=-2.3, gap=0.01, dry=0.2)
        return over(layer(hue, np.clip(blur(circle, 4 * S) * 1.2, 0, 1) * 0.7), layer('#FFF0CE', circle))

    return draw


add('choose', 'gameiii/cast_head_select.png', 146, 146, chosen_ring(146, '#E8583D', 'ghost chosen'))
# Around a round head, whatever its size: the margins hold the corners.
add('choose', 'gameiii/cast_role_select.png', 101, 100, lambda: chosen_ring(101, LANTERN, 'role chosen')()[: 100 * S])
add('choose', 'gameiii/cast_lock.png', 35, 45, lambda: kit.smaller(small(45, 'padlock', '#F3EAD6'), (35 * S, 45 * S)))


@picture('choose', 'gameiii/cast_not_unlocked.png', 78, 26)
def _():
    shape = sized(78, 26)
    return over(band(shape, 'not yet', '#0E1418', 0.94, None, 0.1), layer(PAPER, kit.text_mask(shape, '未解锁', 18 * S, (39 * S, 13 * S), kit.SANS)))


@picture('choose', 'commercializeiii/cast_teammate_floor.png', 60, 60)
def _():
    shape = sized(60, 60)
    x, y = kit.grid(shape)
    return layer(CINNABAR, cover(60 * S * 0.72 - (x + y) * 0.62, 2) * cover((x + y) * 0.7 - 20 * S, 2))


def slip(width, height, seed, hue, select):
    """The frame of a piece of clothing, stretched between its margins."""

    def draw():
        shape = sized(width, height)
        edge = box_distance(shape, 3 * S, 3 * S, shape[1] - 3 * S, shape[0] - 3 * S, 7 * S)
        if select:
            line = lines(edge, 2.2 * S, 3.4 * S)
            return over(layer(hue, np.clip(blur(line, 3 * S) * 1.3, 0, 1) * 0.7), layer('#FFF0CE', line))
        return over(layer('#10181D', cover(edge, 2) * 0.8), layer(hue, lines(edge, 1.4 * S, 1.4 * S) * 0.7))

    return draw


add('choose', 'gameiii/cast_skin_floor.png', 95, 149, slip(95, 149, 'skin', '#8FA3A6', False))
add('choose', 'gameiii/cast_akin_select.png', 95, 149, slip(95, 149, 'skin', LANTERN, True))

# What is told of a role

add('choose', 'gameiii/cast_role_floor.png', 380, 104, lambda: band(sized(380, 104), 'role name', '#0D1317', 0.9, None, 0.12))
add('choose', 'gameiii/cast_floor_4.png', 240, 34, lambda: band(sized(240, 34), 'row', '#33454B', 0.85, None, 0.34))
add('choose', 'gameiii/cast_skin_name_floor.png', 200, 34, lambda: band(sized(200, 34), 'skin name', '#0D1317', 0.85, None, 0.2))
add('choose', 'gameiii/cast_icon_floor.png', 44, 44, lambda: plate(44, 44, 'icon', '#A9B8BB'))
add('choose', 'gameiii/cast_weapon_floor.png', 312, 106, lambda: plate(312, 106, 'weapon', '#7C9297', 0.55, 10, 0.35))
add('choose', 'gameiii/cast_weapon_floor_2.png', 80, 80, lambda: ink_disc(80, 'weapon slot', '#6E8287', strength=0.7, ring=0.025))
add('choose', 'gameiii/cast_skill_floor.png', 80, 80, lambda: ink_disc(80, 'skill slot', '#6E8287', strength=0.7, ring=0.025))
add('choose', 'gameiii/cast_skill_information_floor.png', 315, 121, lambda: plate(315, 121, 'skill told', TALISMAN, 0.95))


def resting(size, spec):
    """The mark of an empty place: seen, and asking for nothing."""
    return lambda: layer('#7C9297', kit.placed(sign(spec, round(size * 0.8) * S), (size * S, size * S), (size * S / 2, size * S / 2)) * 0.6)


# Shown at half its size.
add('choose', 'gameiii/cast_prop_plus.png', 84, 84, resting(84, 'sleeves'))
add('choose', 'gameiii/cast_skill_stateless.png', 42, 42, resting(42, 'gourd'))
# Shown at a third of its size.
add('choose', 'gameiii/ty_weapon_skill_501.png', 128, 128, lambda: thing(128, 'rune-sword', '#D08A55'))


def star(lit):
    def draw():
        mask = kit.placed(sign('lotus', 24 * S), (24 * S, 24 * S), (12 * S, 12 * S))
        if not lit:
            return layer('#6E7F83', mask * 0.75)
        return over(layer(LANTERN, np.clip(blur(mask, 1.6 * S) * 1.3, 0, 1) * 0.8), layer('#FFE3A8', mask))

    return draw


# Proficiency is counted in lotus lanterns. They are drawn larger than they are laid out.
add('choose', 'gameiii/cast_stars_1.png', 24, 24, star(True))
add('choose', 'gameiii/cast_stars_2.png', 24, 24, star(False))


@picture('choose', 'gameiii/cast_weapon_recommend.png', 40, 22)
def _():
    shape = sized(40, 22)
    return over(layer(CINNABAR, cover(box_distance(shape, S, S, 39 * S, 21 * S, 4 * S), 2)), layer('#F7E3C4', kit.text_mask(shape, '荐', 16 * S, (20 * S, 11 * S), kit.SANS)))


add('choose', 'gameiii/angle_selection_tips.png', 160, 160, lambda: panel(sized(160, 160), 'tips', (60, 60, 60, 60), '#1C262C', '#8C7A55', None))


@picture('choose', 'gameiii/role_attribute_floor_1.png', 150, 172)
def _():
    """Six ways to be good at something, as a web."""
    shape = sized(150, 172)
    corners = [(np.cos(k * np.pi / 3 + np.pi / 6), np.sin(k * np.pi / 3 + np.pi / 6)) for k in range(6)]
    web = ''.join(f'<polygon points="{" ".join(f"{74 + r * u:.1f},{84 + r * v:.1f}" for u, v in corners)}"/>' for r in (28, 56, 82))
    spokes = ''.join(f'<path d="M74 84 L{74 + 82 * u:.1f} {84 + 82 * v:.1f}"/>' for u, v in corners)
    mask = kit.svg_mask(f'<svg xmlns="http://www.w3.org/2000/svg" width="{shape[1]}" height="{shape[0]}" viewBox="0 0 150 172"><g fill="none" stroke="#fff" stroke-width="1.6">{web}{spokes}</g></svg>')
    return layer(MOON, mask * 0.8)


@picture('choose', 'gameiii/cast_loading.png', 62, 62)
def _():
    """A ring that fills while somebody comes."""
    shape = (62 * S, 62 * S)
    circle = kit.ring(shape, (31 * S, 31 * S), 25 * S, 5 * S, 'coming', start=-1.6, gap=0.0, dry=0.1)
    return over(layer(LANTERN, np.clip(blur(circle, 2.4 * S), 0, 1) * 0.8), layer('#FFE3B0', circle))


@picture('choose', 'gameiii/cast_name_board.png', 116, 400)
def _():
    """A banner for a name, written from the top down."""
    shape = sized(116, 400)
    x, y = kit.grid(shape)
    edge = kit.torn(box_distance(shape, 12 * S, 14 * S, 104 * S, 386 * S, 2 * S), 'banner', 1.6 * S, 20 * S)
    # Its lower end is cut like a swallow's tail.
    cloth = cover(np.minimum(edge, 386 * S - y - (1 - np.abs(x / S - 58) / 46) * 26 * S), 2)
    tone = mix(flat('#5C1E1E', shape), flat('#2A1216', shape), step(0.1, 0.95, y / shape[0]))
    tone = np.clip(tone * (0.86 + 0.28 * noise(shape, 60 * S, 'banner', 4, stretch=(1.6, 0.4)))[..., None], 0, 1)
    rod = cover(box_distance(shape, 4 * S, 6 * S, 112 * S, 15 * S, 4 * S), 2)
    line = lines(edge, 6 * S, 1.4 * S) * cover(360 * S - y, 3)
    return over(shadow(cloth, 4 * S, 0.7, (2 * S, 3 * S)), layer(tone, cloth * 0.93), layer(TALISMAN, line * 0.6), layer('#3A2A1E', rod))


@picture('choose', 'game/boss_floor.png', 293, 160)
def _():
    shape = sized(293, 160)
    y = kit.grid(shape)[1] / shape[0]
    return layer('#0B1015', 0.6 * step(0, 0.3, y) * step(1, 0.7, y))


add('choose', 'gameiii/cast_text.png', 120, 40, caption(120, 40, '试用', 32))

# Guide role pick


@picture('choose', 'gameiii/sf_light.png', 184, 304)
def _():
    """Light from above, for whom it falls on; shown at twice its size."""
    shape = (304, 184)
    x, y = kit.grid(shape)
    u, v = np.abs(x / 92 - 1), y / 304
    mask = np.exp(-((u / (0.18 + 0.5 * v)) ** 2)) * step(0, 0.25, v) * step(1, 0.82, v)
    return layer('#FFD9A0', mask * 0.42)


@picture('choose', 'game/sf_shadow_1.png', 180, 40)
def _():
    x, y = kit.grid((40, 180))
    return layer('#05080B', np.exp(-((np.hypot(x / 90 - 1, (y / 20 - 1)) / 0.6) ** 2)) * 0.7)


@picture('choose', 'commercializeiii/home_play.png', 222, 66)
def _():
    from pictures import TABLE

    return over(TABLE['gameiii/ty_button_1.png'][3](), caption(222, 66, '出发', 36)())


# Looking for others


def face_frame(width, height, seed, hue, found):
    """A ring for a face of 150 in the middle; those who are found have a bright one."""

    def draw():
        shape = sized(width, height)
        middle = (shape[1] / 2, shape[0] / 2)
        circle = kit.ring(shape, middle, 77 * S, (9 if found else 6) * S, seed, start=-2.2, gap=0.02, dry=0.3)
        out = over(shadow(circle, 3 * S, 0.8), layer(hue, circle))
        if found:
            out = over(layer(hue, np.clip(blur(circle, 5 * S), 0, 1) * 0.5), out)
        return out

    return draw


add('choose', 'gameiii/mate_cheek_1.png', 170, 180, face_frame(170, 180, 'waits', '#8FA3A6', False))
add('choose', 'gameiii/mate_cheek_2.png', 170, 180, face_frame(170, 180, 'found', TALISMAN, True))
add('choose', 'gameiii/matching_floor_3.png', 170, 180, face_frame(170, 180, 'nobody', '#4E6066', False))


def shade_disc(size, radius):
    """Dark air in which a face will show."""

    def draw():
        field = disc(size, radius)
        shape = field.shape
        who = kit.placed(sign('person', round(size * 0.6) * S), shape, (shape[1] / 2, shape[0] * 0.56))
        fog = mix(flat('#111A1F', shape), flat('#48626A', shape), 0.15 + 0.5 * noise(shape, size * S / 2, 'nobody yet', 5, stretch=(0.5, 1.5)))
        inside = cover(field, 2)
        return over(layer(fog, inside * 0.9), layer('#0B1117', blur(who, 2 * S) * inside * 0.75))

    return draw


add('choose', 'gameiii/mate_cheek_floor.png', 172, 172, shade_disc(172, 0.45))
add('choose', 'gameiii/mate_name_floor.png', 270, 88, lambda: band(sized(270, 88), 'mate', '#0D1317', 0.84, None, 0.2))
add('choose', 'gameiii/mate_boss_floor.png', 300, 300, shade_disc(300, 0.36))


@picture('choose', 'gameiii/mate_boss_frame.png', 280, 280)
def _():
    """Around the ghost's face: a ring of claws."""
    shape = (280 * S, 280 * S)
    middle = (140 * S, 140 * S)
    circle = kit.ring(shape, middle, 111 * S, 13 * S, 'boss found', start=-2.2, gap=0.02, dry=0.3)
    outer = kit.ring(shape, middle, 126 * S, 4 * S, 'boss outer', start=0.4, gap=0.12, dry=0.5)
    out = over(layer('#E8583D', np.clip(blur(circle, 6 * S), 0, 1) * 0.55), shadow(circle, 3 * S, 0.8))
    return over(out, layer('#E0705C', circle), layer('#E0705C', outer * 0.7))


@picture('choose', 'gameiii/mate_shading.png', 450, 188)
def _():
    """Calms the picture behind the faces; shown at four times its size."""
    shape = (188, 450)
    x, y = kit.grid(shape)
    sides = step(0.12, 0.62, np.abs(x / 225 - 1))
    return layer('#0A1015', 0.3 + 0.42 * sides + 0.16 * step(0.55, 1, y / 188))


add('choose', 'gameiii/map_floor.png', 200, 160, lambda: panel(sized(200, 160), 'map', (40, 40, 40, 40), PAPER, '#5B4630', None))
add('choose', 'gameiii/vs_loading.png', 150, 60, brush(150, 60, '人鬼', 44))

# Settings: the title opens them, so they come with it


@picture('dialog', 'gameiii/set_slider.png', 42, 42)
def _():
    """A small lantern to pull."""
    field = disc(42, 0.43)
    shape = field.shape
    tone = mix(flat('#FFF0C8', shape), flat('#E88B3E', shape), step(0.1, 0.95, 1 - field / (18 * S)))
    return over(shadow(cover(field), 2 * S, 0.6, (0, S)), layer(tone, cover(field, 2)), layer('#7A3A1C', lines(field, 1.6 * S, 2.4 * S)))


def slider_bar(top, bottom, rim):
    def draw():
        shape = sized(60, 11)
        edge = box_distance(shape, S, S, 59 * S, 10 * S, 4.5 * S)
        return over(layer(fade(top, bottom, shape), cover(edge, 2)), layer(rim, lines(edge, 0.8 * S, 1.2 * S) * 0.8))

    return draw


add('dialog', 'gameiii/set_progress_bar_1.png', 60, 11, slider_bar('#B9AC8E', '#CFC3A6', BROWN))
add('dialog', 'gameiii/set_progress_bar_2.png', 60, 11, slider_bar('#D5573F', '#A0301F', '#6E1C12'))


def option(chosen):
    def draw():
        shape = sized(30, 30)
        edge = box_distance(shape, 3 * S, 3 * S, 27 * S, 27 * S, 4 * S)
        return over(layer('#F6EBD2' if chosen else '#D8CBAE', cover(edge, 2)), layer(CINNABAR if chosen else BROWN, lines(edge, 1.5 * S, 2.2 * S)))

    return draw


add('dialog', 'gameiii/set_select_floor_1.png', 30, 30, option(False))
add('dialog', 'gameiii/set_select_floor_2.png', 30, 30, option(True))
add('dialog', 'gameiii/set_cancel.png', 28, 26, lambda: layer(CINNABAR, kit.placed(kit.shapes_mask(24 * S, '<path d="M6 52 L18 42 Q30 56 38 70 Q58 30 94 6 Q64 44 44 94 L34 94 Q24 70 6 52 Z"/>'), sized(28, 26), (14 * S, 13 * S))))
add('dialog', 'gameiii/acquire_text_1.png', 150, 40, caption(150, 40, '知道了', 32))

# The result


@picture('result', 'gameiii/ty_title_floor.png', 640, 150)
def _():
    shape = sized(640, 150)
    return band(shape, 'result', '#0C1216', 0.8, None, 0.32)


for number, text, warm, colour in (
    (1, '封印成功', '#F6B45A', '#FFF6DF'),
    (2, '鬼王遁去', '#8FB0B6', '#E6F0F0'),
    (7, '百鬼夜行', '#E8583D', '#FFE9D6'),
    (8, '灯明鬼散', '#8FB0B6', '#E6F0F0'),
):
    add('result', f'gameiii/settle_title_{number}.png', 440, 120, lambda a=(text, warm, colour): lettering(440, 120, a[0], 96, a[2], spacing=10, warm=a[1]))


def tag(text, colour, letters):
    """A slip above a head."""

    def draw():
        shape = sized(76, 34)
        edge = kit.torn(box_distance(shape, 3 * S, 3 * S, 73 * S, 30 * S, 3 * S), text, 1.2 * S, 12 * S)
        paper = cover(edge, 2)
        return over(shadow(paper, 2 * S, 0.7), layer(kit.paper(shape, text, colour), paper), layer(letters, kit.text_mask(shape, text, 22 * S, (38 * S, 16.5 * S), kit.SANS)))

    return draw


add('result', 'gameiii/settle_stand.png', 76, 34, tag('尚在', '#E9DFC4', '#3E5A3A'))
add('result', 'gameiii/settle_out.png', 76, 34, tag('出局', '#8E2F2A', '#F7E3C4'))


def over_ghost(text, colour, seed):
    """A talisman that holds a ghost down."""

    def draw():
        shape = sized(120, 190)
        edge = kit.torn(box_distance(shape, 14 * S, 8 * S, 106 * S, 182 * S, 2 * S), seed, 2 * S, 22 * S)
        paper = cover(edge, 2)
        out = over(shadow(paper, 4 * S, 0.7, (0, 2 * S)), layer(kit.aged(kit.paper(shape, seed, colour), edge, 6 * S, '#8A5A2A', 0.5), paper))
        out = over(out, layer(CINNABAR, lines(edge, 7 * S, 1.6 * S) * 0.9))
        letter = kit.text_mask(shape, text, 84 * S, (60 * S, 84 * S))
        script = kit.placed(sign('script', 60 * S), shape, (60 * S, 150 * S))
        return over(out, layer('#A0251A', kit.ink(letter, seed, 0.25, 8 * S)), layer('#A0251A', script * 0.7))

    return draw


add('result', 'gameiii/settle_seal.png', 120, 190, over_ghost('封', TALISMAN, 'sealed'))
add('result', 'gameiii/settle_kill.png', 120, 190, over_ghost('诛', '#E9DFC4', 'slain'))
add('result', 'gameiii/settle_tips_floor.png', 80, 60, lambda: plate(80, 60, 'badge tip', TALISMAN, 0.95))
add('result', 'gameiii/settle_text.png', 150, 40, caption(150, 40, '继续', 34))

# What a match has brought

add('result', 'gameiii/acquire_floor.png', 240, 200, lambda: panel(sized(240, 200), 'progress', (60, 60, 60, 60), '#1A242A', '#8C7A55', TALISMAN))
add('result', 'gameiii/acquire_floor_2.png', 89, 186, lambda: plate(89, 186, 'cell', '#8C7A55'))
add('result', 'gameiii/acquire_avatar_frame.png', 92, 92, lambda: ink_disc(92, 'avatar', TALISMAN, ring=0.05))
add('result', 'gameiii/acquire_prop_floor.png', 96, 96, lambda: plate(96, 96, 'goods', TALISMAN, 0.8, 10, 0.7))


@picture('result', 'gameiii/acquire_icon_frame.png', 180, 180)
def _():
    """A frame around what stands for a skin."""
    field = disc(180, 0.475)
    line = np.maximum(lines(field, 2 * S, 4 * S), lines(field, 7 * S, 1.2 * S) * 0.8)
    return over(layer(LANTERN, np.clip(blur(line, 4 * S), 0, 1) * 0.6), layer(TALISMAN, line))


add('result', 'gameiii/acquire_progress_1.png', 40, 9, slider_bar('#FFE2A0', '#E8883C', '#FFF0CE'))
add('result', 'gameiii/acquire_progress_2.png', 40, 13, slider_bar('#0A0F13', '#141D22', TALISMAN))
add('result', 'gameiii/acquire_prop_icon_1.png', 128, 128, lambda: thing(128, 'tall_hat', '#5B7FB0'))
add('result', 'gameiii/acquire_title_floor.png', 460, 110, lambda: band(sized(460, 110), 'title', '#0C1216', 0.88, TALISMAN, 0.24))
add('result', 'gameiii/acquire_title.png', 240, 72, lambda: lettering(240, 72, '此夜所得', 52, '#FFF6DF', spacing=6, warm='#F6C27A'))
add('result', 'gameiii/acquire_text_3.png', 120, 40, caption(120, 40, '收下', 34))
add('result', 'gameiii/acquire_text_2.png', 130, 40, caption(130, 40, '双倍领取', 28))


@picture('result', 'gameiii/acquire_cut_apart.png', 6, 84)
def _():
    y = kit.grid(sized(6, 84))[1] / (84 * S)
    return layer(TALISMAN, step(0, 0.3, y) * step(1, 0.7, y) * 0.6 * cover(S - np.abs(kit.grid(sized(6, 84))[0] - 3 * S), 2))


@picture('result', 'gameiii/acquire_lv_up.png', 96, 34)
def _():
    """The level rises."""
    shape = sized(96, 34)
    edge = box_distance(shape, 2 * S, 3 * S, 94 * S, 31 * S, 14 * S)
    arrow = kit.placed(sign('arrow_up', 20 * S), shape, (18 * S, 17 * S))
    out = over(layer(CINNABAR, cover(edge, 2)), layer('#F7E3C4', arrow))
    return over(out, layer('#F7E3C4', kit.text_mask(shape, '升级', 22 * S, (57 * S, 17 * S), kit.SANS)))


@picture('result', 'gameiii/acquire_band.png', 667, 167)
def _():
    """A band of light across the screen; shown at twice its size."""
    shape = (167, 667)
    x, y = kit.grid(shape)
    v = np.abs(y / 83.5 - 1)
    ink = layer('#0C1216', 0.86 * step(1, 0.55, v))
    rim = np.exp(-(((v - 0.72) / 0.02) ** 2)) * step(1, 0.3, np.abs(x / 333.5 - 1))
    return over(ink, layer(TALISMAN, rim * 0.8))


@picture('result', 'gameiii/cast_role_shade.png', 32, 32)
def _():
    return layer('#0A1015', np.ones((32, 32)))


@picture('result', 'gameiii/shipin11.png', 34, 30)
def _():
    """A video: a small theatre with its sign."""
    shape = sized(34, 30)
    edge = box_distance(shape, 2 * S, 3 * S, 32 * S, 27 * S, 5 * S)
    play = kit.placed(kit.shapes_mask(14 * S, '<path d="M20 8 L90 50 L20 92 Z"/>'), shape, (18 * S, 15 * S))
    return over(layer(CINNABAR, cover(edge, 2)), layer('#F7E3C4', play))


# Currencies

add('result', 'commercializeiii/home_coin_floor.png', 80, 38, lambda: plate(80, 38, 'coins', TALISMAN, 0.85, 18, 0.6))
add('result', 'commercializeiii/home_ruby.png', 46, 46, lambda: thing(46, 'rupee', '#6CC7C2'))
add('result', 'commercializeiii/home_plus.png', 36, 36, lambda: small(36, 'health-normal', TALISMAN))
add('result', 'commercializeiii/home_head_floor_1.png', 82, 82, lambda: ink_disc(82, 'head', TALISMAN))
