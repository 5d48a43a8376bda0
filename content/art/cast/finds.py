"""What lies in boxes and is carried: potions, masks, instruments. Each stands on the ground and is as large as a cat, so
that one sees from the door what it is."""
import numpy as np

from kit.paint import FIRE, GOLD, LANTERN, SPIRIT, WOOD
from kit.shape import Body, colour, oval
from kit.turn import euler

from .courts import GILT, box, mirror
from .figure import lock
from .things import Thing, gourd, petal

RED, DARK, PAPER = '#C0392B', '#4A2E22', '#EFE6D2'


def lathe(body, rows, at=(0, 0, 0), columns=14, turn=(0, 0, 0), flat=1.0, power=2.0, lit=0, **more):
    """rows: (radius, height, colour) from below. `turn`: degrees; `lit`: the glow of all of it."""
    way = euler(np.array(turn, float))
    rings = [(oval(columns, r, r * flat, power) + (0, y, 0)) @ way.T + at for r, y, _ in rows]
    body.loft(rings, np.array([colour(tint) for *_, tint in rows]), glow=lit, flip=False, **more)


def rod(body, a, b, r, paint, sides=7):
    body.tube([a, b], [r, r] if np.ndim(r) == 0 else r, paint, sides=sides, up=(0.3, 0.2, 1))


def tassel(body, top, paint=RED, long=0.16):
    x, y, z = top
    lock(body, [top, (x, y - long * 0.3, z), (x, y - long, z)], [0.012, 0.026, 0.02], paint, None, 1, 5, 6, False)


def leaning(body, turn, at=(0, 0.26, 0)):
    """Turns all that is there, and sets it down at a place."""
    way = euler(np.array(turn, float))
    for part in body.parts:
        part['position'] = part['position'] @ way.T + at


def pills(b):
    lathe(b, [(0, 0, '#7A2420'), (0.12, 0.01, '#7A2420'), (0.15, 0.06, RED), (0.15, 0.15, '#E8583D'), (0.12, 0.19, RED), (0.125, 0.195, GILT), (0.125, 0.215, GILT), (0.09, 0.25, GILT), (0, 0.27, GILT)])
    b.ball((0, 0.34, 0), (0.07, 0.07, 0.07), '#FFE3A0', columns=12, rows=8, glow=GOLD, level=0.6)


def incense(b):
    lathe(b, [(0, 0.02, DARK), (0.13, 0.03, '#8A6A3C'), (0.17, 0.1, '#B98B52'), (0.14, 0.17, '#D9A04A'), (0.17, 0.2, GILT), (0.15, 0.2, '#3A3238'), (0, 0.19, '#6E6470')])
    for x, z, tall in ((0, 0.03, 0.5), (0.05, -0.03, 0.44), (-0.05, -0.02, 0.47)):
        rod(b, (x, 0.18, z), (x * 1.3, tall, z), 0.009, '#7E5AA8', 5)
        b.ball((x * 1.3, tall, z), (0.018, 0.022, 0.018), '#FF9A4A', columns=6, rows=5, glow=FIRE)


def mask(skin, edge, horns):
    def draw(b):
        rings = [oval(14, 0.17 * s, 0.21 * s, 2.3)[:, [0, 2, 1]] + (0, 0, z) for s, z in ((0, -0.01), (1, -0.02), (1.07, 0.0), (0.95, 0.035), (0.6, 0.08), (0, 0.095))]
        b.loft(rings, np.array([colour(t) for t in (DARK, DARK, edge, skin, skin, skin)]), flip=True)
        for side in (1, -1):
            b.ball((side * 0.068, 0.045, 0.075), (0.045, 0.026, 0.022), '#15121C', columns=9, rows=5)
            b.ball((side * 0.068, 0.1, 0.073), (0.055, 0.016, 0.02), edge, columns=7, rows=4)
            b.ball((side * 0.09, -0.045, 0.072), (0.034, 0.034, 0.018), RED if horns == 0 else edge, columns=8, rows=4)
            if horns:
                b.tube([(side * 0.1, 0.17, 0), (side * 0.19, 0.25, 0.01), (side * 0.19, 0.36, 0.05)], [0.036, 0.026, 0.003], GILT, sides=7, count=6)
        b.ball((0, -0.01, 0.1), (0.026, 0.04, 0.03), edge if horns else skin, columns=7, rows=5)
        b.ball((0, -0.115, 0.075), (0.07 if horns else 0.03, 0.022, 0.02), '#4A1218' if horns else RED, columns=9, rows=5)
        leaning(b, (-14, 0, 0), (0, 0.23, 0))

    return draw


def sword(blade, hilt, jewel, lit=0):
    def draw(b):
        b.tube([(0, 0.44, 0), (0, 0.38, 0), (0, -0.1, 0)], [0.004, 0.042, 0.046], blade, sides=6, flat=0.3, glow=lit, level=0.25 if lit else None)
        b.tube([(-0.09, -0.08, 0), (0, -0.11, 0), (0.09, -0.08, 0)], [0.02, 0.03, 0.02], GILT, sides=6, up=(0, 0, 1))
        rod(b, (0, -0.1, 0), (0, -0.24, 0), 0.021, hilt)
        b.ball((0, -0.26, 0), (0.03, 0.03, 0.03), jewel, columns=8, rows=6)
        tassel(b, (0.0, -0.27, 0.01), RED, 0.13)
        leaning(b, (0, 0, 152), (0, 0.36, 0))

    return draw


def nails(b):
    b.loft([oval(4, r, r * 0.7, turn=np.pi / 4) + (0, y, 0) for r, y in ((0.24, 0), (0.25, 0.02), (0.25, 0.16), (0.21, 0.16), (0.2, 0.1))], np.array([colour(t) for t in (DARK, '#6E4526', '#8A5A34', GILT, '#2A1A18')]), ends=(True, True), flip=False)
    for n, (x, z) in enumerate(((-0.11, 0.04), (-0.06, -0.03), (0.0, 0.03), (0.05, -0.03), (0.1, 0.03), (0.03, 0.07), (-0.03, 0.07))):
        rod(b, (x, 0.08, z), (x * 1.15, 0.3 + 0.02 * (n % 3), z), (0.012, 0.014), '#C8DCE8', 5)
        b.ball((x * 1.15, 0.31 + 0.02 * (n % 3), z), (0.026, 0.016, 0.026), '#E8F4FA', columns=7, rows=4, glow=SPIRIT, level=0.3)


def talismans(b):
    for turn, lean in ((-26, -0.02), (0, 0.02), (26, 0.05)):
        a = np.radians(turn)
        way = np.array([np.sin(a), np.cos(a), 0])
        side = np.array([np.cos(a), -np.sin(a), 0])
        root = np.array([0, 0.04, lean])
        b.strip([root, root + way * 0.2 + (0, 0, 0.02), root + way * 0.42], side * 0.06, '#F4CF62', thick=0.006)
        for low, high, wide in ((0.1, 0.36, 0.007), (0.16, 0.18, 0.034), (0.25, 0.27, 0.034), (0.33, 0.35, 0.026)):
            b.strip([root + way * low + (0, 0, 0.022), root + way * high + (0, 0, 0.02)], side * wide, '#B8321F', thick=0.008)
    lathe(b, [(0.075, 0.03, RED), (0.085, 0.05, '#E8583D'), (0.085, 0.08, '#E8583D'), (0.075, 0.1, RED)], flat=0.7)


def beads(b):
    for k in range(18):
        a = k / 18 * 2 * np.pi
        big = k == 9
        b.ball((np.sin(a) * 0.17, 0.25 + np.cos(a) * 0.2, 0.04 * np.sin(2 * a)), (0.042 if big else 0.031,) * 3, '#E9C46A' if big else ('#8A4A2C' if k % 3 else '#C98B5A'), columns=7, rows=5)
    tassel(b, (0, 0.04, 0.02), '#E0A03A', 0.06)


def chime(b):
    lathe(b, [(0.12, 0.06, DARK), (0.19, 0.03, '#8A6A2C'), (0.185, 0.08, GILT), (0.16, 0.12, '#B98B32'), (0.15, 0.24, '#D9A83E'), (0.155, 0.25, GILT), (0.155, 0.28, GILT), (0.12, 0.36, '#D9A83E'), (0, 0.4, '#B98B32')], columns=16)
    b.tube([(-0.05, 0.38, 0), (-0.04, 0.46, 0), (0.04, 0.46, 0), (0.05, 0.38, 0)], [0.014] * 4, '#8A6A2C', sides=6, count=8)
    for k in range(8):
        a = k / 8 * 2 * np.pi
        b.ball((np.sin(a) * 0.155, 0.2, np.cos(a) * 0.155), (0.018,) * 3, '#F3DDA0', columns=6, rows=4)


def jar(b):
    lathe(b, [(0, 0, '#3A2A4A'), (0.1, 0.0, '#3A2A4A'), (0.17, 0.1, '#5E4A8A'), (0.18, 0.19, '#8C74B8'), (0.12, 0.29, '#5E4A8A'), (0.1, 0.31, '#5E4A8A')])
    folds = 1 + 0.12 * np.cos(np.arange(16) * np.pi)[:, None] * (1, 0, 1)
    b.loft([oval(16, 0.1, 0.1) + (0, 0.3, 0), oval(16, 0.16, 0.16) * folds + (0, 0.25, 0), oval(16, 0.15, 0.15) * folds + (0, 0.26, 0), oval(16, 0.115, 0.115) + (0, 0.33, 0), oval(16, 0.09, 0.09) + (0, 0.375, 0), oval(16, 0.0, 0.0) + (0, 0.385, 0)], np.array([colour(t) for t in (GILT, '#8E2420', RED, '#E8583D', '#E8583D', '#E8583D')]), flip=False)
    for side in (1, -1):
        b.ball((side * 0.06, 0.19, 0.155), (0.024, 0.014, 0.02), '#8CF0A0', columns=7, rows=5, glow=WOOD)


def looking_glass(b):
    mirror(b, np.array((0, 0, 0)), 0.19, None, 0.55)
    rod(b, (0, -0.18, 0), (0, -0.34, 0), (0.02, 0.026), '#8A6530')
    tassel(b, (0, -0.33, 0.01), '#4FA3E0', 0.1)
    leaning(b, (-12, 0, 14), (0, 0.36, 0))


def compass(b):
    lathe(b, [(0, 0, DARK), (0.2, 0, DARK), (0.22, 0.03, '#8A5A34'), (0.22, 0.06, GILT), (0.19, 0.075, '#6E2A20'), (0.15, 0.078, GILT), (0.145, 0.078, '#2A2430'), (0.09, 0.08, '#2A2430'), (0.085, 0.085, PAPER), (0, 0.085, PAPER)], columns=16)
    b.tube([(0, 0.1, -0.07), (0, 0.1, 0), (0, 0.1, 0.13)], [0.002, 0.02, 0.002], RED, sides=4, up=(0, 1, 0), glow=FIRE, level=0.4)
    for k in range(8):
        a = k / 8 * 2 * np.pi
        b.ball((np.sin(a) * 0.117, 0.084, np.cos(a) * 0.117), (0.013, 0.008, 0.013), '#FFE3A0', columns=6, rows=4, glow=GOLD, level=0.5)
    leaning(b, (52, 0, 0), (0, 0.17, -0.04))


def lotus_lamp(b):
    lathe(b, [(0, 0, '#2F7A54'), (0.24, 0.0, '#4E9A62'), (0.26, 0.02, '#6FBF72'), (0.1, 0.03, '#2F7A54')], columns=16)
    for n in range(8):
        for turn, tip, high, tint in ((0, 0.13, 0.24, '#FFD0D8'), (np.pi / 8, 0.21, 0.16, '#F29AA8')):
            a = n / 8 * 2 * np.pi + turn
            way = np.array([np.sin(a), 0, np.cos(a)])
            petal(b, way * 0.05 + (0, 0.03, 0), way * tip + (0, high, 0), 0.055, tint, '#D85A86', cup=0.3, rows=4)
    b.ball((0, 0.19, 0), (0.035, 0.075, 0.035), '#FFF0C0', columns=8, rows=6, glow=LANTERN)


def drum(b):
    lathe(b, [(0, -0.15, PAPER), (0.15, -0.15, PAPER), (0.165, -0.14, GILT), (0.165, -0.115, GILT), (0.17, -0.11, RED), (0.2, 0, '#E8583D'), (0.17, 0.11, RED), (0.165, 0.115, GILT), (0.165, 0.14, GILT), (0.15, 0.15, PAPER), (0.06, 0.152, PAPER), (0.055, 0.153, '#B5452E'), (0, 0.153, '#B5452E')], columns=16)
    leaning(b, (72, 0, 0), (0, 0.2, 0))
    for side in (1, -1):
        rod(b, (side * 0.22, 0.012, 0.1), (side * 0.1, 0.03, 0.28), 0.013, '#C98B5A', 6)
        b.ball((side * 0.1, 0.03, 0.28), (0.03,) * 3, PAPER, columns=7, rows=5)


def umbrella(paper, band):
    def draw(b):
        odd = (1 - 0.2 * (np.arange(12) % 2))[:, None]
        rows = [(0.012, -0.2, GILT), (0.03, -0.18, paper), (0.075, 0.0, paper), (0.088, 0.1, paper), (0.09, 0.1, band), (0.088, 0.14, band), (0.086, 0.14, paper), (0.07, 0.24, paper), (0.02, 0.25, DARK)]
        b.loft([oval(12, r, r) * odd + (0, y, 0) for r, y, _ in rows], np.array([colour(t) * np.where(np.arange(12) % 2, 0.62, 1.1)[:, None] for *_, t in rows]), ends=(True, True), flip=False)
        rod(b, (0, 0.24, 0), (0, 0.36, 0), 0.014, '#7A4A2A')
        b.tube([(0, 0.36, 0), (0.03, 0.41, 0), (0.075, 0.38, 0)], [0.014, 0.013, 0.01], '#7A4A2A', sides=6, count=5)
        leaning(b, (0, 0, 24), (0, 0.22, 0))

    return draw


def shared_lamp(b):
    for side in (1, -1):
        box(b, np.array((side * 0.11, 0.15, 0)), 0.075, 0.2, LANTERN, None, frame='#7A2420')
        b.tube([(side * 0.11, 0.27, 0), (side * 0.09, 0.37, 0), (0, 0.42, 0)], [0.009] * 3, GILT, sides=5, count=6)
        tassel(b, (side * 0.11, 0.045, 0), RED, 0.045)
    b.ball((0, 0.43, 0), (0.03,) * 3, '#7FE0B8', columns=8, rows=6)


def bag(b):
    odd = np.where(np.arange(16) % 2, 1.05, 0.94)[:, None]
    rows = [(0, 0, '#5A3A8A'), (0.12, 0.005, '#5A3A8A'), (0.19, 0.08, '#8A5AC0'), (0.18, 0.17, '#B98AE0'), (0.09, 0.26, '#7A4AB0'), (0.06, 0.285, '#7A4AB0'), (0.12, 0.36, '#C9A0F0'), (0.1, 0.355, '#3A2460'), (0.04, 0.29, '#2A1848')]
    b.loft([oval(16, r, r) * (odd if y > 0.1 else 1) + (0, y, 0) for r, y, _ in rows], np.array([colour(t) for *_, t in rows]), ends=(True, True), flip=False)
    lathe(b, [(0.06, 0.268, GILT), (0.078, 0.277, GILT), (0.078, 0.292, GILT), (0.06, 0.3, GILT)])
    for side in (1, -1):
        tassel(b, (side * 0.05, 0.27, 0.07), GILT, 0.1)
    b.ball((0, 0.13, 0.175), (0.05, 0.05, 0.016), GILT, columns=12, rows=5)
    b.ball((0, 0.13, 0.188), (0.03, 0.03, 0.01), '#2A1848', columns=10, rows=4)


def gavel(b):
    for low, high, wide, tints in ((0, 0.06, 0.26, (DARK, '#6E4526', '#8A5A34')), (0.07, 0.21, 0.2, ('#7A2E22', '#A8452E', '#C9603A'))):
        rows = [(wide * 0.94, low), (wide, low + 0.015), (wide, high - 0.015), (wide * 0.92, high)]
        b.loft([oval(12, r, r * 0.55, 5) + (0, y, 0) for r, y in rows], np.array([colour(t) for t in (tints[0], tints[1], tints[1], tints[2])]), ends=(True, True), flip=False)
    for x in (-0.07, 0, 0.07):
        b.ball((x, 0.212, 0), (0.022, 0.008, 0.022), GILT, columns=8, rows=4)
    b.ball((0, 0.14, 0.11), (0.045, 0.045, 0.012), GILT, columns=10, rows=5)


FINDS = {
    30101: gourd,
    30102: pills,
    30105: incense,
    30201: mask('#C9402E', GILT, 1),
    30202: mask('#F6F1E2', '#D9CDB8', 0),
    30401: sword('#D08A4C', DARK, GILT),
    30402: sword('#A9C4D6', '#2A3350', '#4FA3E0', SPIRIT),
    30403: nails,
    30404: talismans,
    30405: beads,
    30406: chime,
    30407: jar,
    30408: looking_glass,
    30409: compass,
    30410: lambda b: gourd(b, '#7FA85A', '#3F6A3A', GILT),
    30411: lotus_lamp,
    30412: drum,
    30413: umbrella('#5FA878', '#DDF0C8'),
    30414: umbrella('#D8402E', '#FBE3C0'),
    30415: shared_lamp,
    30416: bag,
    30417: gavel,
}


def find(number):
    def make():
        thing = Thing(f'props_{number}')
        body = Body()
        FINDS[number](body)
        thing.add('body', body, strength=0.5)
        return thing.glb, thing.entry(), thing.faces

    return make
