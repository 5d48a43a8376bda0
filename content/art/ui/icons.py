"""Signs of skills, states, things and results, by the names that the tables give them."""
import numpy as np

import kit
from kit import CINNABAR, ELEMENTS, PAPER, TALISMAN, blur, box_distance, circle_distance, cover, layer, mix, noise, over, rgb, shadow, step
from rounds import action, sign
from sheets import SCALE as S
from sheets import lines

GOLD, GREEN, BLUE, VIOLET, ORANGE, TEAL, RED, GREY = '#E9C46A', '#74C98A', '#6FA8E0', '#B98AE0', '#F2A65A', '#6CC7C2', '#E0685A', '#A9B8BD'

# Width of a skill's seal.
SEAL = 112

# What humans do or feel: name, sign, colour.
HUMAN = [
    ('tiangang_1', 'beams-aura', GOLD),
    ('tiangang_2', 'lotus@50,70,70 + aura@50,30,62', GOLD),
    ('tiangang_3', 'umbrella@50,50,100,28', GOLD),
    ('tiangang_4', 'herbs-bundle', GOLD),
    # Each with his own tool, all at the same ghost.
    ('shanye_1', '!ghost@38,64,76 + rune-sword@70,31,68', ORANGE),
    ('shanye_2', '!ghost@38,64,76 + staff@69,31,72,45', ORANGE),
    ('shanye_3', '!ghost@38,64,76 + furled@69,31,74,225', ORANGE),
    ('shanye_4', '!ghost@38,64,76 + flame@72,32,56', ORANGE),
    ('zhanxie', 'rune-sword', RED),
    ('zhensha', 'pointy-sword', RED),
    ('zhengui', 'star-formation', BLUE),
    ('yigui', 'puppet', VIOLET),
    ('kongse', 'prayer-beads', GOLD),
    ('dinghun', 'bell - bands', BLUE),
    ('yingu', 'long-legged-spider', VIOLET),
    ('huanxing', 'mirror-mirror', TEAL),
    ('xunling', 'compass', TEAL),
    ('huichun', 'sprout', GREEN),
    ('liandeng', 'lotus@50,70,80 + candle-flame@50,26,50', ORANGE),
    ('pojun', 'drum', RED),
    ('yusan', 'umbrella@42,44,84 + wind-slap@74,78,46', GREEN),
    ('xuming', 'lamp - ribs', GREEN),
    ('tiqi', 'wingfoot', TEAL),
    ('shouying', 'flying-flag', BLUE),
    ('huiqidan', 'gourd', GREEN),
    ('dahuandan', 'pestle-mortar', GREEN),
    ('jixing', 'running-ninja', TEAL),
    ('guyuan', 'meditation', GOLD),
    ('qingxin', 'water-drop', BLUE),
    ('lianxixiang', 'sticks', VIOLET),
    ('nuomian', 'ceremonial-mask', RED),
    ('zhimianju', 'drama-masks', PAPER),
    ('zhenhun', 'iron-mask', BLUE),
    ('dingshen', 'talisman - script@50,47,84', TALISMAN),
    ('dianliang', 'candle-flame', ORANGE),
    ('xianxing', 'eye-target', ORANGE),
    ('yinshen', 'invisible', GREY),
    ('jinshen', 'checked-shield', GOLD),
    ('huaxing', 'body-swapping', TEAL),
    ('jingu', 'crossed-chains', GREY),
    ('yinhan', 'snowflake-1', '#9CD3F2'),
    ('jingju', 'screaming', VIOLET),
    ('zhaopo', 'lantern-flame', ORANGE),
    ('qizhen', 'lotus@50,70,74 + cut-diamond@33,26,36 + arrow_in@70,24,40', GOLD),
]
GHOST = [
    ('gongji_1', 'claw-slashes', RED),
    ('gongji_2', 'triple-claws', RED),
    ('beixi', 'backstab', RED),
    ('chuanqiang', 'wall@32,50,92 + ghost@66,54,76', TEAL),
    ('dunxing', 'raise-zombie', TEAL),
    ('jiqu', 'heart-drop', RED),
    ('taoyi', 'ghost', TEAL),
    ('tunling', 'fangs@50,50,116 + ghost@50,54,54', VIOLET),
    ('zhaohuan', 'ghost@42,58,80 + plus@79,23,42', VIOLET),
    ('jingrao', 'shouting', ORANGE),
]

THINGS = {
    'gameiii/prop_30101.png': ('gourd', GREEN),
    'gameiii/prop_30102.png': ('round-potion', ORANGE),
    'gameiii/prop_30105.png': ('sticks', VIOLET),
    'gameiii/prop_30201.png': ('ceremonial-mask', RED),
    'gameiii/prop_30202.png': ('drama-masks', PAPER),
    'gameiii/prop_30401.png': ('rune-sword', '#D08A55'),
    'gameiii/prop_30402.png': ('pointy-sword', '#9DB8C6'),
    'gameiii/prop_30403.png': ('thrown-daggers', '#9DB8C6'),
    'gameiii/prop_30404.png': ('talisman - script@50,47,84', TALISMAN),
    'gameiii/prop_30405.png': ('prayer-beads', '#C98B5A'),
    'gameiii/prop_30406.png': ('bell - bands', '#C9A24E'),
    'gameiii/prop_30407.png': ('covered-jar', '#8C74B8'),
    'gameiii/prop_30408.png': ('mirror-mirror', '#8CC6CF'),
    'gameiii/prop_30409.png': ('compass', '#C9A24E'),
    'gameiii/prop_30410.png': ('gourd@50,50,100,12', '#D2954A'),
    'gameiii/prop_30411.png': ('lotus@50,68,84 + candle-flame@50,26,50', '#F29A8C'),
    'gameiii/prop_30412.png': ('drum', RED),
    'gameiii/prop_30413.png': ('umbrella@50,50,100,20', '#6FB27E'),
    'gameiii/prop_30414.png': ('umbrella@50,50,100,20', RED),
    'gameiii/prop_30415.png': ('lamp - ribs', ORANGE),
    'gameiii/prop_30416.png': ('swap-bag', '#B98AE0'),
    'gameiii/prop_30417.png': ('gavel', '#A9713F'),
}
GOODS = {
    'coin': ('two-coins', '#DCE3E6'),
    'coin_1': ('two-coins', '#DCE3E6'),
    'coin_2': ('coins', '#DCE3E6'),
    'coin_3': ('coins-pile', '#DCE3E6'),
    'crystal': ('rupee', TEAL),
    'crystal_1': ('rupee', TEAL),
    'crystal_2': ('crystal-growth', TEAL),
    'crystal_3': ('gems', TEAL),
    'fragment': ('jigsaw-piece', '#E3C6A0'),
    'chip': ('token', ORANGE),
    'chip_1': ('token', ORANGE),
    'chip_2': ('ticket', ORANGE),
    'chip_3': ('tied-scroll', ORANGE),
    'season_lantern': ('lotus@50,68,84 + candle-flame@50,26,50', '#F29A8C'),
    'season_kite': ('kite', BLUE),
    'pass': ('wax-seal', RED),
    'pack_1': ('swap-bag', '#C98B5A'),
    'pack_2': ('present', RED),
    'pack_3': ('box-unpacking', BLUE),
    'chest_1': ('wooden-crate', '#B5814E'),
    'chest_2': ('chest', '#D39A54'),
    'chest_3': ('locked-chest', GREEN),
    'chest_4': ('open-treasure-chest', VIOLET),
}
ORIENTATION = ['healing', 'wingfoot', 'hearts', 'shield', 'magic-swirl', 'jar - eyes']
BADGES = [
    ('shaking-hands', GREEN), ('ghost', TEAL), ('lotus', GOLD), ('beams-aura', ORANGE), ('imperial-crown', RED),
    ('stick-splitting', RED), ('backstab', VIOLET), ('claw-slashes', RED), ('body-swapping', TEAL), ('ghost-ally', VIOLET),
]  # fmt: skip
GRADES = {3: ('甲', CINNABAR), 4: ('乙', CINNABAR), 6: ('丙', '#8A4A34'), 5: ('丁', '#6B5A4C'), 9: ('甲', '#5B3F8C'), 10: ('乙', '#5B3F8C'), 11: ('丙', '#4A4A78'), 12: ('丁', '#4C5468')}
QUALITY = ['#DCE3E6', '#74C98A', '#6FA8E0', '#B98AE0', '#F2C14E']


# Pictures that players choose for themselves.
AVATARS = [
    ('cat', '#E9C46A'), ('fox', '#E8934E'), ('rabbit', '#D9C6C0'), ('owl', '#8FA8C8'), ('frog', '#7FB98A'),
    ('tropical-fish', '#6FB7C9'), ('heron', '#C9D6D8'), ('duck', '#D6B25E'), ('panda', '#A9B8AE'), ('tiger-head', '#E0954A'),
    ('turtle', '#7DAA86'), ('squirrel', '#C98F62'), ('deer', '#C9A06E'), ('monkey', '#B98B6A'), ('butterfly', '#B79AD6'),
    ('dragonfly', '#7FC0B8'), ('rooster', '#D9705C'), ('teapot', '#9CB7A0'), ('maple-leaf', '#D9764A'), ('moon', '#9FC4C9'),
]  # fmt: skip


def avatar(size, spec, hue):
    """An animal in ink on coloured paper, signed."""
    big = size * S
    shape = (big, big)
    x, y = kit.grid(shape)
    sheet = kit.paper(shape, f'{spec} paper', PAPER, 0.8)
    wash = noise(shape, big / 2, f'{spec} wash', 5)
    tone = mix(sheet, sheet * rgb(hue) * 1.15, step(0.2, 0.62, wash) * step(1.0, 0.3, np.hypot(x - big / 2, y - big / 2) / big * 1.25))
    beast = kit.placed(sign(spec, round(big * 0.7)), shape, (big / 2, big * 0.5))
    out = over(layer(np.clip(tone, 0, 1), np.ones(shape)), layer('#20262B', kit.ink(beast, spec, 0.22, big / 16) * 0.93))
    return over(out, layer(CINNABAR, cover(box_distance(shape, big * 0.82, big * 0.8, big * 0.92, big * 0.93, S), 2) * 0.85))


def thing(size, spec, hue, fill=0.8):
    """Something to hold: full of its own colour, dark outline, light from the upper left."""
    big = size * S
    shape = (big, big)
    x, y = kit.grid(shape)
    mask = kit.placed(sign(spec, round(big * fill)), shape, (big / 2, big * 0.49))
    solid = np.clip(blur(mask, big * 0.012) * 3, 0, 1)
    out = layer(hue, np.clip(blur(mask, big * 0.07) * 1.1, 0, 1) * 0.35)
    out = over(out, shadow(solid, big * 0.02, 0.85, (big * 0.008, big * 0.018)), layer('#140D0C', solid * 0.96))
    t = np.clip((x * 0.35 + y) / big / 1.2, 0, 1)
    bright, deep = mix(rgb(hue), rgb('#FFFFFF'), 0.62), rgb(hue) * 0.5
    tone = mix(bright * np.ones((*shape, 3)), rgb(hue) * np.ones((*shape, 3)), step(0.08, 0.5, t))
    tone = mix(tone, deep * np.ones((*shape, 3)), step(0.45, 1.0, t))
    tone = np.clip(tone * (0.9 + 0.2 * noise(shape, big / 14, spec, 3))[..., None], 0, 1)
    out = over(out, layer(tone, mask))
    edge = np.clip(mask - np.roll(mask, (round(big * 0.008), round(big * 0.006)), (0, 1)), 0, 1)
    return over(out, layer('#FFFFFF', blur(edge, S * 0.4) * 0.6 * mask))


def lotus(size, element):
    """A lotus that glows in the colour of its element, its sign on the heart."""
    hue = ELEMENTS[element]
    out = thing(size, 'lotus', hue, 0.84)
    big = size * S
    x, y = kit.grid((big, big))
    return kit.light(out, mix(rgb(hue), rgb('#FFFFFF'), 0.5), np.exp(-((np.hypot(x - big / 2, y - big * 0.56) / (big * 0.16)) ** 2)) * 0.75)


def frame(size, hue):
    """The frame of a quality."""
    shape = (size * S, size * S)
    edge = box_distance(shape, 4 * S, 4 * S, shape[1] - 4 * S, shape[0] - 4 * S, 12 * S)
    inside = cover(edge, 2)
    x, y = kit.grid(shape)
    tone = mix(rgb('#12181D') * np.ones((*shape, 3)), rgb(hue) * np.ones((*shape, 3)), 0.1 + 0.42 * step(0.3, 1.1, y / shape[0]) * noise(shape, 50 * S, hue, 4))
    out = over(shadow(inside, 2 * S, 0.6), layer(tone, inside * 0.93))
    return over(out, layer(hue, lines(edge, 3 * S, 4 * S)), layer('#FFFFFF', lines(edge, 1.6 * S, 0.9 * S) * 0.45), layer(hue, lines(edge, 8.5 * S, 0.9 * S) * 0.6))


def stamp(size, text, hue):
    big = size * S
    out = kit.seal(big, text, f'{text} {hue}', hue, round_=True)
    disc = cover(circle_distance((big, big), big / 2, big / 2, big * 0.44), 2)
    return over(shadow(disc, 1.5 * S, 0.6), layer('#F6E9CF', disc), out)


def small(size, spec, hue=PAPER):
    big = size * S
    mask = kit.placed(sign(spec, round(big * 0.86)), (big, big), (big / 2, big / 2))
    return over(layer('#05080B', np.clip(blur(mask, 1.6 * S) * 1.8, 0, 1) * 0.85), layer(hue, mask))


def all_icons():
    """Rows of atlas, path, width, height and the function that draws."""
    for names, ghost in ((HUMAN, False), (GHOST, True)):
        for name, spec, hue in names:
            yield 'match', f'gameiii/game_{name}.png', SEAL, SEAL, lambda a=(SEAL, spec, hue, ghost): action(*a, fill=0.62)
    for index, element in enumerate(ELEMENTS):
        yield 'match', f'gameiii/prop_{101 + index}.png', 128, 128, lambda a=(128, element): lotus(*a)
    for path, (spec, hue) in THINGS.items():
        yield 'match', path, 128, 128, lambda a=(128, spec, hue): thing(*a)
    for index, spec in enumerate(ORIENTATION):
        yield 'gameiii', f'gameiii/cast_location_icon_{index + 1}.png', 48, 48, lambda a=(48, spec): small(*a)
    for name, (spec, hue) in GOODS.items():
        yield 'menu', f'goodsIconiii/{name}.png', 128, 128, lambda a=(128, spec, hue): thing(*a)
    for index, hue in enumerate(QUALITY):
        yield 'menu', f'goodsIconiii/quality_{index + 1}.png', 128, 128, lambda a=(128, hue): frame(*a)
    for index, (spec, hue) in enumerate(BADGES):
        yield 'menu', f'gameiii/settle_achievement_icon_{index + 1}.png', 44, 44, lambda a=(44, spec, hue, index > 4): action(*a, fill=0.66)
    for number, (text, hue) in GRADES.items():
        yield 'menu', f'gameiii/settle_title_{number}.png', 72, 72, lambda a=(72, text, hue): stamp(*a)
    for index, (spec, hue) in enumerate(AVATARS):
        yield 'menu', f'fakeIcons/ua{1001 + index}.jpg', 128, 128, lambda a=(128, spec, hue): avatar(*a)
