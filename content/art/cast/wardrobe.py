"""The other clothes of the four, and two strangers who came to help. Each is another silhouette before it is another
colour: a cloak, a leaf, a parasol, a bell of paper, a shell, a mask."""
import numpy as np

from kit.paint import FIRE, LANTERN, SPIRIT
from kit.shape import colour, mix, oval, smooth, through

from .figure import INK, apron, belt, bow, facing, figure, hair_cap, lock, on_skirt, skirt, skirt_bones, skull, stroke, trunk, trunk_bones
from .humans import CHEST, HEAD, on_back, ribbon, tail_bones

GILT = '#E9C46A'


def wrap_bones(position):
    """What hangs from the shoulders to the knees: breast, then the skirt's panels."""
    high = smooth(position[:, 1], 0.72, 0.95)
    out = {name: share * (1 - high) for name, share in skirt_bones(position).items()}
    out[CHEST] = high
    return out


def cape(body, paint, low, edge, top=1.13, hem=0.36, wide=0.36, opening=58, thick=0.03, columns=22, lift=0.0):
    """A cloak that lies on the shoulders and is open in front by `opening` degrees to either side."""
    a = np.radians(np.linspace(opening, 360 - opening, columns))
    fold = np.where(np.arange(columns) % 2, 1.0, -1.0)
    rings, tints = [], []
    for s in (0.0, 0.08, 0.2, 0.45, 0.75, 0.93, 0.93, 1.0, 1.0, 0.93, 0.5):
        under = len(rings) > 7
        y = top + (hem - top) * s
        r = np.interp(s, [0, 0.08, 0.2, 0.45, 1], [0.085, 0.17, 0.235, 0.27, wide]) + lift
        wave = 1 + 0.05 * fold * smooth(s, 0.1, 0.7)
        # Arms have room beneath it; before the breast it lies flat.
        x, z = np.sin(a) * r * wave, np.cos(a) * (r * 0.82 * wave) - 0.02
        if under:
            x, z = x * 0.95, z * 0.95
        rings.append(np.stack([x, np.full(columns, y) - 0.012 * fold * (s == 1), z], 1))
        tint = colour(edge) if len(rings) in (7, 8) else mix(paint, low, s) * (0.35 if under else 1)
        tints.append(tint * (1 + 0.16 * fold * smooth(s, 0.05, 0.4))[:, None])
    return body.loft(rings, np.concatenate(tints), wrap_bones, closed=False, flip=True, kind='cloth', shade=0.6, double=False)


def fur(body, place, count, size, paint, bones, closed=False):
    """Tufts along a line. `place(share)` is a spot on it."""
    for k in range(count):
        at = place(k / (count if closed else count - 1))
        body.ball(at, np.array((size, size * 0.86, size)) * (1.12 if k % 2 else 0.92), paint, bones, 5, 4, kind='trim', shade=0.35)


def fringe(body, hair, spots=((-24, 18), (0, 20), (24, 18)), wide=0.04):
    for azimuth, drop in spots:
        lock(body, [skull(facing(azimuth * 0.8, 62.0), 1.08)[0], skull(facing(azimuth * 1.05, 38.0), 1.15)[0], skull(facing(azimuth * 1.1, float(drop)), 1.08)[0]], [0.024, wide, 0.006], hair, count=5, sides=5)


def side_locks(body, hair, low=-34.0):
    for side in (1, -1):
        lock(body, [skull(facing(side * 74.0, 30.0), 1.06)[0], skull(facing(side * 74.0, -8.0), 1.08)[0], skull(facing(side * 62.0, low), 1.05)[0]], [0.03, 0.03, 0.002], hair, count=5, sides=5)


# --- 1001: he asks his way through the snow -----------------------------------------------------------------------------------


def snow():
    look = dict(robe='#E4EDF6', robeLow='#8FB4DC', trim='#5A86C4', inner='#FFFFFF', trousers='#DCE6F0', boots='#38465E', eye='#6A3B22', browWide=4.4, brow=-2, drop=0.2)
    body = figure(look)
    skirt(body, look, hem=0.3, flare=0.23)
    belt(body, '#5A86C4', GILT)
    white, blue = colour('#FFFFFF'), colour('#4F7DC0')
    cape(body, '#EEF5FC', '#9CC0E6', blue, hem=0.27, wide=0.4)
    fur(body, lambda s: trunk(-150 + 300 * s, 1.105 - 0.03 * abs(2 * s - 1), 0.045) + (0, 0, 0.01), 13, 0.05, white, CHEST)
    # The hood, and the rim of fur around his face.
    rim = ((0, 58), (30, 54), (58, 36), (78, 6), (84, -26), (70, -52))
    hair_cap(body, [58, 55, 46, 18, -30, -62, -66], '#B4D2EE', 1.24, sheen=0, columns=18, rows=7)
    for azimuth, drop in ((-30, 26), (-8, 34), (16, 32), (36, 22)):
        lock(body, [skull(facing(azimuth * 0.7, 66.0), 1.06)[0], skull(facing(azimuth * 1.0, 48.0), 1.13)[0], skull(facing(azimuth * 1.1, float(drop)), 1.07)[0]], [0.03, 0.046, 0.004], INK, count=5, sides=5)
    line = np.array([(-a_, h) for a_, h in rim[::-1]] + list(rim[1:]), float)
    way = through(line, 17)
    fur(body, lambda s: skull(facing(*way[round(s * 16)]), 1.14)[0], 17, 0.042, white, HEAD)
    for side in (1, -1):
        ribbon(body, [(side * 0.03, 1.42, -0.25), (side * 0.06, 1.28, -0.27), (side * 0.1, 1.08, -0.28), (side * 0.1, 0.86, -0.29)], 0.05, '#4F7DC0', tip='#DCEBFA')
    # His sword of ice-white wood, over the cloak.
    blade = [(0.075, 0.008), (0.1, 0.038), (0.4, 0.034), (0.6, 0.028), (0.66, 0.003)]
    body.tube(on_back([(0, -y, 0) for y, _ in blade], 38, 0.1), [r for _, r in blade], '#A9D8F4', 'Tool', 6, flat=0.35, kind='trim', shade=0.2)
    body.tube(on_back([(-0.07, -0.066, 0), (0, -0.078, 0), (0.07, -0.066, 0)], 38, 0.1), [0.016, 0.024, 0.016], GILT, 'Tool', 6, kind='trim')
    body.tube(on_back([(0, -0.06, 0), (0, 0.12, 0)], 38, 0.1), [0.018, 0.018], '#38465E', 'Tool', 6, kind='trim')
    return body


# --- 1002: he crosses the river on lotus light -----------------------------------------------------------------------------------


def lotus():
    look = dict(robe='#F29AA8', robeLow='#C2557E', trim='#FFF0E4', inner='#FFF6EA', trousers='#F6E4D8', boots='#5E8A5A', eye='#4A3020', browWide=3.6, brow=2, mouth=[(-6, -30), (0, -34), (6, -30)], drop=0.24, blush='#F5806A', shaved=mix('#F6BE94', '#56667C', 0.42))
    body = figure(look)
    skirt(body, look, hem=0.4, flare=0.23)
    belt(body, '#5E9A62', '#FFF0E4')
    # Petals stand around him in two rows, their tips turned up.
    for row, (count, top, low, out) in enumerate(((7, 0.82, 0.5, 0.4), (7, 0.82, 0.62, 0.31))):
        for k in range(count):
            a = (k + 0.5 * row) / count * 2 * np.pi
            way, side = np.array([np.sin(a), 0, np.cos(a)]), np.array([np.cos(a), 0, -np.sin(a)])
            rings, tints = [], []
            for s, half in ((0, 0.04), (0.35, 0.092), (0.72, 0.1), (1.0, 0.012)):
                middle = way * (0.125 + (out - 0.125) * s**0.75) + (0, top + (low - top) * np.sin(s * np.pi * 0.62) * 1.06, 0)
                rings.append(np.stack([middle - side * half + (0, 0.02, 0), middle - way * 0.012, middle + side * half + (0, 0.02, 0)]))
                tints.append(mix('#FFE9E4', '#E8638E', s**1.4))
            body.loft(np.array(rings), np.array(tints), skirt_bones, closed=False, double=True, kind='trim', shade=0.4)
    # A leaf for a hat; its stem is still on it.
    leaf, rim = colour('#6FBF72'), colour('#2F7A54')
    a = np.arange(20) / 20 * 2 * np.pi
    rings, tints = [], []
    for r, y, tint in ((0.0, 1.615, leaf), (0.06, 1.612, leaf), (0.2, 1.59, leaf), (0.36, 1.52, mix(leaf, rim, 0.4)), (0.43, 1.43, rim), (0.41, 1.435, rim * 0.6), (0.2, 1.56, rim * 0.4)):
        wave = smooth(r, 0.1, 0.43)
        rings.append(np.stack([np.sin(a) * r, y + 0.035 * wave * np.cos(5 * a), np.cos(a) * r - 0.01], 1))
        tints.append(tint * np.where(np.arange(20) % 2, 1.1, 0.78)[:, None])
    body.loft(rings, np.array(tints), HEAD, kind='trim', shade=0.5)
    body.tube([(0, 1.6, -0.01), (0.02, 1.7, -0.02), (0.08, 1.76, -0.04)], [0.018, 0.013, 0.016], rim, HEAD, 6, kind='trim')
    for side in (1, -1):
        ribbon(body, [(side * 0.02, 1.36, -0.165), (side * 0.05, 1.27, -0.205), (side * 0.08, 1.1, -0.222), (side * 0.07, 0.95, -0.225)], 0.04, '#5E9A62', 5, tip='#FFE9E4')
    for n in range(11):
        share = n / 10 * 2 - 1
        body.ball(trunk(share * 62, 1.125 - 0.2 * (1 - share * share) ** 0.6, 0.02), (0.021,) * 3, '#FFF6EA' if n % 2 else '#7FCF8A', trunk_bones, 6, 4, kind='trim', shade=0.3)
    # On his staff a lotus burns, below the leaf even when he throws back his head.
    body.tube(on_back([(0, 0.2, 0), (0, 0.0, 0), (0, -0.7, 0)], 44, 0.06), [0.015, 0.016, 0.014], '#4E7A4A', 'Tool', 6, kind='trim')
    middle = on_back([(0, 0.24, 0)], 44, 0.06)[0]
    body.ball(middle + (0, 0.03, 0), (0.045, 0.06, 0.045), '#FFE3A0', 'Tool', 7, 5, kind='trim', shade=0, glow=LANTERN)
    for k in range(7):
        b = k / 7 * 2 * np.pi
        way = np.array([np.sin(b), 0, np.cos(b)])
        part = lock(body, [middle + way * 0.03 - (0, 0.04, 0), middle + way * 0.095 + (0, 0.02, 0), middle + way * 0.1 + (0, 0.11, 0)], [0.02, 0.05, 0.004], '#FFB4C4', 'Tool', 0.3, 4, 4, False, kind='trim', up=way)
        part['glow'], part['level'] = FIRE, np.full(len(part['position']), 0.3)
    return body


# --- 1003: the red parasol ---------------------------------------------------------------------------------------------------------


def parasol():
    look = dict(robe='#33303E', robeLow='#1C1A26', trim='#D8402E', inner='#F3E6DC', trousers='#24222C', boots='#7A2420', eye='#8A3A2A', hair='#1E1A24', browWide=4.0, brow=-3.5, mouth=[(-5, -31.5), (1, -32.5), (6.5, -30)], drop=0.3)
    hair = look['hair']
    body = figure(look)
    skirt(body, look, hem=0.24, flare=0.29, folds=9, split=0.24, line='#D8402E')
    belt(body, '#D8402E', GILT)
    bow(body, '#D8402E', '#F6C08A', 180, size=1.0, drop=0.36, hem=0.24, flare=0.29)
    hair_cap(body, [34, 30, 26, 4, -18, -34, -40], hair, 1.1, columns=18, rows=6)
    fringe(body, hair, ((26, 8), (6, 4), (-18, 12)))
    side_locks(body, hair)
    # Today his hair falls free.
    for x, low, wide in ((0.0, 0.84, 0.075), (0.075, 0.92, 0.06), (-0.075, 0.96, 0.06)):
        lock(body, [(x, 1.44, -0.15), (x * 1.2, 1.28, -0.2), (x * 1.4, 1.08, -0.215), (x * 1.5, low, -0.215)], [0.05, wide, wide * 0.85, 0.003], hair, tail_bones, count=7, sides=6)
    # Open over his shoulder, and lit through.
    red, rib = colour('#E0402E'), colour('#7A1A1E')
    count = 16
    a = np.arange(count) / count * 2 * np.pi
    odd = np.arange(count) % 2
    tilt = np.radians(58)
    turn = np.array([[1, 0, 0], [0, np.cos(tilt), -np.sin(tilt)], [0, np.sin(tilt), np.cos(tilt)]])
    centre = np.array((-0.2, 1.33, -0.37))
    rings, tints, levels = [], [], []
    for r, y, tint, lit in ((0.0, 0.15, GILT, 0), (0.05, 0.14, GILT, 0), (0.05, 0.14, red, 0.3), (0.25, 0.095, red, 0.35), (0.25, 0.095, '#FBE3C0', 0.4), (0.29, 0.08, '#FBE3C0', 0.4), (0.29, 0.08, red, 0.35), (0.5, -0.03, red, 0.25), (0.49, -0.035, rib, 0.1), (0.25, 0.06, rib, 0.3), (0.0, 0.1, rib, 0.3)):
        wave = np.where(odd, 1.0, 0.955 if r > 0.4 else 1.0)
        rings.append(np.stack([np.sin(a) * r * wave, np.full(count, y), np.cos(a) * r * wave], 1) @ turn + centre)
        tints.append(colour(tint) * np.where(odd, 0.7, 1.08)[:, None])
        levels += [lit] * count
    body.loft(rings, np.array(tints), 'Tool', kind='trim', shade=0.3, glow=FIRE, level=np.array(levels) * 0.6, flip=True)
    grip = np.array([(0, 0.12, 0), (0, -0.34, 0)]) @ turn + centre
    body.tube(grip, [0.012, 0.014], '#7A4A2A', 'Tool', 6, kind='trim')
    return body


# --- 1004: the wedding dress that was cut from paper ----------------------------------------------------------------------------------


def paper_bride():
    look = dict(robe='#FBF4E8', robeLow='#EAD9C8', trim='#D8303E', inner='#FFFFFF', trousers='#FBF4E8', boots='#B8283A', blush='#F0607A', eye='#7A2F3F', hair='#241820', mouth=[(-4.5, -30), (0, -33), (4.5, -30)], drop=0.4)
    hair, red = look['hair'], colour('#D8303E')
    body = figure(look)
    # Three stiff bells of paper, one above the other, with a border of cut teeth.
    count = 20
    a, odd = np.arange(count) / count * 2 * np.pi, np.arange(count) % 2
    for top, low, wide in ((0.62, 0.24, 0.4), (0.73, 0.42, 0.345), (0.84, 0.6, 0.275)):
        rings, tints = [], []
        for s, tint in ((0, '#FBF4E8'), (0.5, '#FFFFFF'), (0.78, '#F6E9DC'), (0.78, red), (0.9, red), (0.9, '#FFFFFF'), (1.0, '#FFFFFF'), (0.96, '#8A6A64'), (0.4, '#5A4044')):
            under = len(rings) > 6
            r = (0.115 + (wide - 0.115) * s) * (0.96 if under else 1)
            rings.append(np.stack([np.sin(a) * r, top + (low - top) * s - 0.035 * odd * (s == 1), np.cos(a) * r * 0.94], 1))
            tints.append(colour(tint) * np.where(odd, 1.0, 0.84)[:, None])
        body.loft(rings, np.array(tints), skirt_bones, kind='trim', shade=0.6, flip=True)
    belt(body, red, GILT, wide=0.06)
    bow(body, red, '#FFFFFF', size=1.2, drop=0.32, hem=0.24, flare=0.36)
    hair_cap(body, [40, 40, 36, 10, -16, -36, -42], hair, 1.11, columns=18, rows=6)
    fringe(body, hair, ((-20, 18), (20, 18)), 0.05)
    side_locks(body, hair)
    # The crown is a fan of folded paper, with flowers of paper at its feet.
    folds = 17
    b = np.radians(np.linspace(-78, 78, folds))
    crest = np.arange(folds) % 2
    rings = [np.stack([np.sin(b) * r, 1.45 + np.cos(b) * r * tall, -0.045 + 0.028 * crest - 0.02 * (r > 0.15)], 1) for r, tall in ((0.12, 0.5), (0.22, 1.0), (0.22, 1.0), (0.25, 1.0), (0.25, 1.0), (0.275, 1.0))]
    paints = [colour(t) * np.where(crest, 1.0, 0.78)[:, None] for t in (red, '#F0596A', GILT, GILT, '#FFFFFF', '#FFFFFF')]
    body.loft(rings, np.concatenate(paints), HEAD, closed=False, double=True, kind='trim', shade=0.3)
    for side in (1, -1):
        for dx, dy in ((0.0, 0.036), (0.034, 0.01), (0.021, -0.03), (-0.021, -0.03), (-0.034, 0.01)):
            body.ball((side * 0.155 + dx, 1.47 + dy, 0.045), (0.024, 0.024, 0.014), '#FFFFFF', HEAD, 5, 3, kind='trim', shade=0)
        body.ball((side * 0.155, 1.47, 0.06), (0.016, 0.016, 0.01), red, HEAD, 5, 3, kind='trim', shade=0)
        ribbon(body, [(side * 0.12, 1.42, -0.14), (side * 0.16, 1.28, -0.2), (side * 0.18, 1.06, -0.225), (side * 0.2, 0.84, -0.225)], 0.06, red, 6, tip='#FFFFFF')
    # Her hoe has become a branch with paper blossoms.
    body.tube(on_back([(0, 0.2, 0), (0.02, -0.2, 0), (0, -0.56, 0)], 24, 0.05), [0.012, 0.015, 0.014], '#7A4A3A', 'Tool', 6, kind='trim')
    for x, y in ((0.0, 0.2), (0.05, 0.1), (-0.05, 0.02), (0.05, -0.44), (-0.04, -0.54), (0.02, -0.6)):
        spot = on_back([(x, y, 0)], 24, 0.06)[0]
        body.ball(spot, (0.045, 0.04, 0.03), '#FFFFFF' if y > 0.05 or x < 0 else '#F0596A', 'Tool', 6, 4, kind='trim', shade=0.1)
    return body


# --- 1005: who asks the shell ---------------------------------------------------------------------------------------------------------------


def diviner():
    look = dict(robe='#7C8694', robeLow='#4A5464', trim='#D9CDB0', inner='#F3EEE0', blind=True, trousers='#B9B4A6', boots='#3A3E48', eye='#4A4A52', hair='#C9CED6', browWide=3.4, brow=2, drop=0.34)
    hair = look['hair']
    body = figure(look)
    skirt(body, look, hem=0.3, flare=0.24, line='#D9CDB0')
    belt(body, '#3A3E48', '#8FD0B0')
    apron(body, 0, 0.83, 0.4, 20, '#3A4250', '#D9CDB0', hem=0.3, flare=0.24)
    # The three lines of a sign, twice.
    for row, broken in enumerate((0, 1, 0)):
        for left, right in (((-7, 7),) if not broken else ((-7, -1.6), (1.6, 7))):
            spots = on_skirt(np.array([left, right, right, left], float), 0.66 - 0.045 * row + np.array([0, 0, 0.02, 0.02]), 0.026, 0.3, 0.24)
            body.add(spots, [(0, 1, 2), (0, 2, 3)], '#F3E6C0', skirt_bones, kind='trim', shade=0.2)
    hair_cap(body, [36, 33, 26, 4, -18, -34, -40], hair, 1.1, columns=18, rows=6)
    side_locks(body, hair, -44.0)
    fringe(body, hair, ((-26, 30), (26, 30)), 0.034)
    # A knot, and the bone with which he asks.
    body.ball((0, 1.56, -0.05), (0.075, 0.065, 0.07), hair, HEAD, 8, 6, kind='hair', shade=0.4)
    body.tube([(-0.17, 1.6, -0.05), (0.17, 1.53, -0.05)], [0.012, 0.016], '#F3E6C0', HEAD, 5, kind='trim', up=(0, 1, 0))
    # He sees what he must see without his eyes.
    a = np.arange(20) * 18.0
    cloth = colour('#F6F0DE')
    rings = []
    for height, away in ((-17.0, 1.015), (-15.0, 1.055), (-3.0, 1.075), (7.0, 1.055), (9.0, 1.01)):
        # Over the ears it goes up into the hair.
        d = facing(a, height + 12 * (1 - np.cos(np.radians(a))) / 2)
        rings.append(skull(d, away) + (skull(d) - skull(d).mean(0)) * (0.06 * smooth(np.abs((a + 180) % 360 - 180), 60, 110))[:, None])
    body.loft(rings, np.array([cloth * 0.7, cloth, cloth * 0.92, cloth, cloth * 0.7]), HEAD, kind='trim', shade=0.2)
    stroke(body, [(0, -11), (0, 3)], 3.0, '#B5452E', lift=0.017)
    stroke(body, [(-6, -4), (0, -6), (6, -4)], 3.0, '#B5452E', lift=0.0175)
    for side in (1, -1):
        ribbon(body, [(side * 0.03, 1.37, -0.195), (side * 0.07, 1.26, -0.23), (side * 0.13, 1.08, -0.25), (side * 0.17, 0.88, -0.26)], 0.05, cloth, tip='#B5452E')
    # A short cloak, and on his back the shell: from behind one sees little else.
    cape(body, '#98A2AE', '#5C6676', '#D9CDB0', hem=0.76, wide=0.3, opening=82)
    shell(body, np.array((0, 0.9, -0.235)), 0.245, 0.3)
    # The staff with his sign.
    body.tube(on_back([(0, 0.42, 0), (0, 0.0, 0), (0, -0.66, 0)], 20, 0.2), [0.013, 0.015, 0.013], '#5A4632', 'Tool', 6, kind='trim')
    head, foot = on_back([(0, 0.4, 0), (0, 0.1, 0)], 20, 0.2)
    flag = np.array([head, head + (-0.19, -0.02, 0), foot + (-0.21, -0.06, 0), foot + (-0.11, 0.0, 0), foot])
    body.add(flag, [(0, 1, 4), (1, 2, 3), (1, 3, 4)], np.array([colour(t) for t in ('#F6F0DE', '#F6F0DE', '#D9CDB0', '#E8DEC4', '#D9CDB0')]), 'Tool', kind='trim', double=True, shade=0.1)
    sign = flag[[0, 1, 3, 4]].mean(0)
    for z in (0.006, -0.006):
        for spots in ([(0.0, 0.07), (0.012, 0.07), (0.012, -0.07), (0.0, -0.07)], [(0.012, 0.025), (0.055, -0.01), (0.05, -0.024), (0.012, 0.005)]):
            body.add([(sign[0] + np.sign(z) * x, sign[1] + y, sign[2] + z) for x, y in spots], [(0, 1, 2), (0, 2, 3)], '#B5452E', 'Tool', kind='trim', double=True, shade=0)
    return body


def shell(body, centre, wide, tall):
    """A tortoise's back. Light comes out of the cracks that answered him."""

    def dome(spots, lift=0.0):
        u, v = np.asarray(spots, float).T
        high = np.sqrt(np.clip(1 - u**2 - v**2, 0, 1))
        return np.stack([u * wide, v * tall, -high * 0.17 - lift], 1) + centre

    seam, plate = colour('#2E2118'), colour('#9A7238')
    count = 16
    rings = [oval(count, wide * share, tall * share)[:, [0, 2, 1]] + centre + (0, 0, out) for share, out in ((0.9, 0.03), (1.05, 0.0), (1.06, -0.025), (0.93, -0.055))]
    rings += [dome(oval(count, share, share)[:, [0, 2]]) for share in (0.9, 0.6, 0.0)]
    body.loft(rings, np.array([seam, colour('#D9B56E'), colour('#D9B56E'), plate, seam, seam, seam]), CHEST, kind='trim', shade=0.4, flip=False, glow=SPIRIT, level=np.repeat([0, 0, 0, 0, 0.1, 0.25, 0.25], count))
    hexagon = oval(6, 1, 1)[:, [0, 2]]
    for u, v, size in ((0, 0.6, 0.27), (0, 0.12, 0.3), (0, -0.38, 0.29), *((side * x, y, 0.27) for side in (1, -1) for x, y in ((0.47, 0.38), (0.53, -0.12), (0.43, -0.6)))):
        flat = np.concatenate([hexagon * size * (0.98, 0.92), hexagon * size * 0.72, [[0, 0]]]) + (u, v)
        spots = dome(flat, np.repeat([0.004, 0.024, 0.034], [6, 6, 1]))
        tri = [t for i in range(6) for t in ((i, (i + 1) % 6, 6 + (i + 1) % 6), (i, 6 + (i + 1) % 6, 6 + i), (6 + i, 6 + (i + 1) % 6, 12))]
        a, b, c = (spots[k] for k in tri[2])
        paint = np.concatenate([np.repeat(c_[None], n, 0) for c_, n in ((plate * 0.7, 6), (colour('#C79A54'), 6), (colour('#F0CF8A'), 1))])
        body.add(spots, tri, paint, CHEST, kind='trim', shade=0.2, flip=bool(np.cross(b - a, c - a)[2] > 0))


# --- 1006: the girl with the bells -----------------------------------------------------------------------------------------------------------------


def shaman():
    look = dict(robe='#FBF6EE', robeLow='#EBDCCB', trim='#D8342E', inner='#FFFFFF', trousers='#FFFFFF', boots='#D8342E', blush='#F0786A', eye='#7A2F22', hair='#2A1A1E', mouth=[(-6, -29.5), (0, -34), (6, -29.5)], brow=1, drop=0.42)
    hair, red = look['hair'], colour('#D8342E')
    body = figure(look)
    # Her skirt is red and stands off, short, over a second one.
    skirt(body, look | dict(robe='#E2483C', robeLow='#B4202C', trim='#FFFFFF'), hem=0.46, flare=0.33, folds=9, deep=0.08, line=GILT)
    belt(body, GILT, '#FFFFFF', wide=0.06)
    bow(body, '#FFFFFF', '#E2483C', size=1.35, drop=0.24, hem=0.46, flare=0.33)
    hair_cap(body, [40, 38, 34, 8, -16, -34, -40], hair, 1.11, columns=16, rows=5)
    fringe(body, hair, ((-24, 15), (0, 19), (24, 15)), 0.048)
    # Two thick plaits that stand off, with a bell at either end.
    for side in (1, -1):
        way = through([(side * 0.15, 1.4, -0.03), (side * 0.25, 1.39, -0.03), (side * 0.295, 1.28, -0.01), (side * 0.3, 1.15, 0.0)], 7)
        body.tube(way, np.array([0.036, 0.05, 0.036, 0.052, 0.036, 0.05, 0.03]), hair, HEAD, 6, kind='hair', shade=0.4)
        body.ball(way[1] + (0, 0.0, 0), (0.03, 0.055, 0.055), red, HEAD, 5, 4, kind='trim', shade=0.1)
        bell(body, way[-1] - (0, 0.05, 0), 0.044, HEAD)
        ribbon(body, [(side * 0.05, 1.44, -0.17), (side * 0.08, 1.3, -0.2), (side * 0.12, 1.1, -0.225), (side * 0.13, 0.88, -0.225)], 0.05, red, 5, tip='#FFFFFF')
    nuo(body)
    # A rod of bells.
    body.tube(on_back([(0, 0.16, 0), (0, -0.5, 0)], 40, 0.03), [0.014, 0.016], red, 'Tool', 6, kind='trim')
    for y, count, r in ((-0.5, 3, 0.07), (-0.41, 2, 0.05)):
        for k in range(count):
            t = k / count * 2 * np.pi + y * 9
            bell(body, on_back([(np.sin(t) * r, y, np.cos(t) * r * 0.6)], 40, 0.05)[0], 0.038, 'Tool')
    for x in (0.03, -0.02):
        lock(body, on_back([(0, 0.16, 0), (x, 0.1, -0.03), (x * 2.4, -0.1, -0.035)], 40, 0.03), [0.008, 0.026, 0.022], '#FFFFFF', 'Tool', 0.3, 5, 4, False, kind='trim')
    return body


def bell(body, centre, size, bone):
    """Round, of gold, with a dark slit."""
    body.ball(centre, (size,) * 3, '#F3C452', bone, 6, 4, kind='trim', shade=0.15)
    body.ball(np.asarray(centre) - (0, size * 0.5, 0), (size * 0.9, size * 0.2, size * 0.9), '#5A3A1A', bone, 4, 3, kind='trim', shade=0)


def nuo(body):
    """The mask of the one who drives out plagues, pushed up on her hair: it looks at the sky, with horns."""
    tilt = np.radians(-52)
    turn = np.array([[1, 0, 0], [0, np.cos(tilt), np.sin(tilt)], [0, -np.sin(tilt), np.cos(tilt)]])
    centre = np.array((0, 1.515, 0.045))

    def put(points):
        return np.asarray(points, float) @ turn + centre

    red, gold = colour('#E2402E'), colour(GILT)
    count = 12
    rings, tints = [], []
    for share, out, tint in ((0.0, -0.02, gold * 0.4), (1.0, -0.02, gold * 0.5), (1.06, 0.0, gold), (0.94, 0.025, gold), (0.94, 0.025, red), (0.6, 0.062, red), (0.0, 0.075, mix(red, '#FFB08A', 0.3))):
        ring = oval(count, 0.15 * share, 0.165 * share, 2.4)[:, [0, 2, 1]]
        rings.append(put(ring + (0, 0, out)))
        tints.append(tint)
    body.loft(rings, np.array(tints), HEAD, kind='trim', shade=0.2, flip=True)
    for side in (1, -1):
        for centre_, size, tint in (((side * 0.06, 0.03, 0.062), (0.04, 0.03, 0.02), '#FFFFFF'), ((side * 0.056, 0.03, 0.078), (0.017, 0.02, 0.012), INK), ((side * 0.06, 0.075, 0.055), (0.05, 0.014, 0.022), gold)):
            body.ball((0, 0, 0), 1, tint, HEAD, 6, 4, shape=lambda d, c=centre_, s=size: put(d * np.array(s) + c), kind='trim', shade=0)
        body.tube(put([(side * 0.1, 0.12, 0.0), (side * 0.17, 0.2, 0.01), (side * 0.18, 0.3, 0.05)]), [0.032, 0.024, 0.003], gold, HEAD, 6, 5, kind='trim', shade=0.1)
        body.tube(put([(side * 0.03, -0.09, 0.06), (side * 0.045, -0.12, 0.09)]), [0.013, 0.002], '#FFFFFF', HEAD, 4, kind='trim', shade=0)
    body.ball((0, 0, 0), 1, gold, HEAD, 6, 4, shape=lambda d: put(d * np.array((0.026, 0.034, 0.03)) + (0, -0.02, 0.08)), kind='trim', shade=0)
    body.ball((0, 0, 0), 1, '#4A1218', HEAD, 8, 4, shape=lambda d: put(d * np.array((0.07, 0.022, 0.014)) + (0, -0.085, 0.058)), kind='trim', shade=0)


WARDROBE = {'r_1001_2': snow, 'r_1002_2': lotus, 'r_1003_2': parasol, 'r_1004_2': paper_bride, 'r_1005': diviner, 'r_1006': shaman}
