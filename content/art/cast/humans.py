"""The four soul-sealers. Each has a hat or a knot, a thing on the back and a colour of its own."""
import numpy as np

from kit.paint import LANTERN
from kit.shape import colour, mix, oval, smooth, through

from .figure import INK, apron, band, banner, belt, bow, facing, figure, hair_cap, lock, on_skirt, patchwork, skirt, skirt_bones, skull, trunk, trunk_bones
from .human_rig import TOOL

HEAD = 'Bip001 Head'
CHEST = 'Bip001 Chest'


def tail_bones(position, top=1.38):
    """Shares for what hangs from the back of the head."""
    y = position[:, 1]
    a, b, c = 1 - smooth(y, top - 0.06, top + 0.02), 1 - smooth(y, 1.14, 1.28), 1 - smooth(y, 0.96, 1.1)
    return {HEAD: 1 - a, 'Tail 1': a * (1 - b), 'Tail 2': a * b * (1 - c), 'Tail 3': a * b * c}


def ribbon(body, points, wide, paint, count=7, tip=None):
    """A band that flies behind the head: narrow where it is tied, and soft at its end."""
    way = through(points, count)
    share = np.linspace(0, 1, count)
    banner(body, way, wide * np.append(0.3, 0.6 + 0.5 * share[1:]), paint, tail_bones, tip, sheen=0.25)


def scarf_bones(position):
    """From the neck to where the hair flies."""
    free, far = 1 - smooth(position[:, 1], 0.98, 1.1), 1 - smooth(position[:, 1], 0.88, 1.0)
    return {CHEST: 1 - free, 'Tail 2': free * (1 - far), 'Tail 3': free * far}


def on_back(points, tilt=38, behind=0.0):
    """Places of a thing along the y axis, laid across the back: its grip over the right shoulder, its end down."""
    a = np.radians(tilt)
    x, y, z = np.asarray(points, float).T
    return np.stack([x * np.cos(a) - y * np.sin(a), x * np.sin(a) + y * np.cos(a), z], -1) + TOOL - (0, 0, behind)


def emblem(body, azimuth, height, size, paint, inner=None, sides=16):
    """A round sign sewn onto the robe."""
    ring = oval(sides, size, size)[:, [0, 2]]

    def on(spots, lift):
        x = np.interp(height, [0.83, 0.97, 1.04], [0.115, 0.136, 0.142])
        return trunk(azimuth + np.degrees(spots[:, 0] / x), height + spots[:, 1], lift)

    place = np.concatenate([on(ring, 0.004), on(ring * 0.78, 0.005)])
    tri = [t for i in range(sides) for t in ((i, (i + 1) % sides, sides + (i + 1) % sides), (i, sides + (i + 1) % sides, sides + i))]
    body.add(place, tri, paint, trunk_bones, kind='trim', flip=True, shade=0.2)
    if inner is None:
        return
    # Light and dark chase each other.
    a = np.arange(8) / 7 * np.pi
    half = np.stack([np.sin(a), np.cos(a)], 1) * size * 0.62
    wave = np.stack([np.sin(np.linspace(0, 2 * np.pi, 8)[1:-1]) * size * 0.26, np.linspace(-1, 1, 8)[1:-1] * size * 0.62], 1)
    shape = np.concatenate([half, wave, [[size * 0.3, 0]]])
    n = len(shape) - 1
    for turned, tint in ((1, paint), (-1, inner)):
        place = on(shape * turned, 0.006)
        body.add(place, [(i, (i + 1) % n, n) for i in range(n)], tint, trunk_bones, kind='trim', flip=True, shade=0.2)


# --- 1001: the bell ringer, a Taoist with a sword of peach wood ------------------------------------------------------------


def sealer():
    look = dict(robe='#4A68C9', robeLow='#33469E', trim='#F0D9A0', inner='#FBF3E2', trousers='#EFE4CC', boots='#2C2933', eye='#6A3B22', browWide=4.4, brow=-2, drop=0.32)
    body = figure(look)
    skirt(body, look, hem=0.33, flare=0.25, line='#E9C46A')
    apron(body, 0, 0.83, 0.41, 30, '#2B2F55', '#F0D9A0', hem=0.33, flare=0.25)
    apron(body, 180, 0.83, 0.45, 26, '#2B2F55', '#F0D9A0', 0.022)
    belt(body, '#2B2F55', '#E9C46A')
    bow(body, '#E9C46A', '#C0392B', drop=0.27)
    emblem(body, 180, 0.985, 0.1, '#F0D9A0', '#26284A')
    hair_cap(body, [36, 33, 24, 4, -16, -30, -36], INK, 1.1, columns=18, rows=6)
    for side in (1, -1):
        lock(body, [skull(facing(side * 78.0, 30.0), 1.05)[0], skull(facing(side * 76.0, -8.0), 1.06)[0], skull(facing(side * 66.0, -34.0), 1.03)[0]], [0.03, 0.028, 0.002], INK, count=5, sides=5)
    # The tall hat: a soft roof that rises to the back, a jade at its brow, two long bands behind.
    cloth, rim = colour('#2A2838'), colour('#E9C46A')
    rings = []
    for height, wide, deep, ahead, slope in ((1.42, 0.178, 0.17, 0, 0.1), (1.458, 0.18, 0.172, 0, 0.12), (1.458, 0.183, 0.175, 0, 0.12), (1.56, 0.17, 0.16, -0.008, 0.18), (1.638, 0.165, 0.151, -0.0185, 0.31), (1.638, 0.167, 0.153, -0.0185, 0.31), (1.652, 0.166, 0.1515, -0.0203, 0.336), (1.652, 0.164, 0.1495, -0.0203, 0.336), (1.665, 0.163, 0.148, -0.022, 0.36), (1.68, 0.146, 0.13, -0.024, 0.4), (1.655, 0.0, 0.0, -0.024, 0.3)):
        ring = oval(16, wide, deep, 2.7) + (0, height, ahead)
        ring[:, 1] -= (ring[:, 2] - ahead) * slope
        rings.append(ring)
    light = mix(cloth, '#8E8AB0', 0.4)
    tints = np.array([rim, rim, cloth, mix(cloth, light, 0.4), mix(cloth, light, 0.8), rim, rim, light, light, light, cloth])
    ribs = 1 - 0.2 * (np.arange(16) % 2)
    body.loft(rings, tints[:, None] * ribs[None, :, None], HEAD, kind='trim')
    body.ball((0, 1.428, 0.183), (0.024, 0.03, 0.012), '#7FE0B8', HEAD, 7, 5, kind='trim', shade=0)
    for side in (1, -1):
        ribbon(body, [(side * 0.06, 1.43, -0.17), (side * 0.085, 1.3, -0.2), (side * 0.11, 1.1, -0.225), (side * 0.125, 0.88, -0.225)], 0.052, mix(cloth, light, 0.5), tip='#A9C4F0')
    # The sword: light wood, a red tassel at the pommel.
    wood, dark = colour('#D08A4C'), colour('#6E3B1F')
    blade = [(0.075, 0.008), (0.1, 0.036), (0.32, 0.034), (0.52, 0.028), (0.58, 0.003)]
    body.tube(on_back([(0, -y, 0) for y, _ in blade]), [r for _, r in blade], wood, 'Tool', 6, flat=0.35, kind='trim', shade=0.3)
    body.tube(on_back([(-0.066, -0.066, 0), (0, -0.078, 0), (0.066, -0.066, 0)]), [0.016, 0.024, 0.016], '#E9C46A', 'Tool', 6, kind='trim')
    body.tube(on_back([(0, -0.06, 0), (0, 0.1, 0)]), [0.018, 0.018], dark, 'Tool', 6, kind='trim')
    body.ball(on_back([(0, 0.115, 0)])[0], (0.025, 0.025, 0.025), '#E9C46A', 'Tool', 6, 5, kind='trim')
    lock(body, on_back([(0, 0.12, 0), (0.035, 0.13, -0.01), (0.06, 0.05, -0.014), (0.064, -0.05, -0.012)]), [0.009, 0.011, 0.026, 0.014], '#D8402E', 'Tool', 0.8, 6, 5, False, kind='trim')
    # His bell.
    bell = trunk(-42.0, 0.79, 0.035)
    body.loft([oval(8, r, r) + bell + (0, y, 0) for r, y in ((0.0, 0.03), (0.022, 0.022), (0.026, -0.01), (0.038, -0.034), (0.02, -0.03))], '#E2A63C', 'Bip001', kind='trim')
    return body


# --- 1002: the child monk who carries a lamp over seventy-two bridges -----------------------------------------------------------


def monk():
    look = dict(robe='#E0A03A', robeLow='#B5702A', trim='#8A4A2C', inner='#F6E7C8', trousers='#EADBBB', boots='#7A5236', eye='#4A3020', browWide=3.6, brow=2, mouth=[(-6, -30), (0, -34), (6, -30)], drop=0.24, blush='#F5806A', shaved=mix('#F6BE94', '#56667C', 0.42))
    body = figure(look)
    skirt(body, look, hem=0.36, flare=0.25)
    belt(body, '#8A4A2C', '#F6E7C8')
    # The mantle of patches, each with its own history: from the left shoulder round the back, and again below the belt.
    fields = ['#A8502A', '#8A3B26', '#BC6A30']

    def shoulder(azimuth, share):
        top = np.interp(azimuth, [95, 150, 215, 265], [1.12, 1.115, 1.04, 0.93])
        return trunk(azimuth, top + (0.862 - top) * share, 0.009)

    patchwork(body, shoulder, (95, 265), (0, 1), '#F0C878', fields, trunk_bones, 3)
    patchwork(body, lambda u, v: on_skirt(u, 0.805 - 0.3 * v, 0.016, 0.36), (108, 252), (0, 1), '#F0C878', fields, skirt_bones)
    bow(body, '#F2C96A', '#C0392B', size=0.8, drop=0.22, hem=0.36)
    for azimuth, low, wide, tint in ((38, 0.55, 15, '#C9783A'), (-62, 0.6, 13, '#EBC06A')):
        apron(body, azimuth, low + 0.1, low, wide, tint, tint, 0.012, 0.36, 0.25)
    # Under a wide hat of straw.
    straw, edge = colour('#E6C27A'), colour('#A0703A')
    a = np.arange(20)
    ribs = (1 - 0.16 * (a % 2))[:, None]
    rings, tints = [], []
    for r, y, tint in ((0.0, 1.72, edge), (0.034, 1.705, edge), (0.034, 1.705, straw), (0.17, 1.6, straw), (0.315, 1.492, straw), (0.315, 1.492, edge), (0.342, 1.468, edge), (0.325, 1.464, edge * 0.6), (0.1, 1.56, straw * 0.3)):
        rings.append(oval(20, r, r) + (0, y, -0.01))
        tints.append(tint * ribs)
    body.loft(rings, np.array(tints), HEAD, kind='trim', shade=0.7)
    for side in (1, -1):
        body.strip(through([skull(facing(side * 84.0, 28.0), 1.1)[0], skull(facing(side * 80.0, -14.0), 1.06)[0], skull(facing(side * 40.0, -54.0), 1.05)[0], skull(facing(0.0, -66.0), 1.05)[0]], 5), (0.0, 0.004, 0.009), '#B5452E', HEAD, 0.006, kind='trim')
    for side in (1, -1):
        ribbon(body, [(side * 0.02, 1.36, -0.165), (side * 0.04, 1.27, -0.205), (side * 0.06, 1.14, -0.222), (side * 0.05, 1.0, -0.225)], 0.036, '#B5452E', 5)
    body.ball((0, 1.365, -0.172), (0.03, 0.022, 0.018), '#8E3324', HEAD, 6, 4, kind='trim', shade=0.2)
    # Long beads of dark wood.
    for n in range(15):
        share = n / 14 * 2 - 1
        azimuth = share * 62
        height = 1.125 - 0.235 * (1 - share * share) ** 0.6
        place = trunk(azimuth, height, 0.02)
        size = 0.026 if n == 7 else 0.02
        body.ball(place, (size,) * 3, '#D8402E' if n == 7 else '#5A2C1E', trunk_bones, 6, 4, kind='trim', shade=0.3)
    # The staff with the lamp, lit. From behind it is the first thing that one sees of him.
    wood = colour('#8A5A34')
    body.tube(on_back([(0, 0.3, 0), (0, 0.0, 0), (0, -0.7, 0)], 32, 0.01), [0.015, 0.016, 0.014], wood, 'Tool', 6, kind='trim')
    body.tube(on_back([(0, 0.29, 0), (0.02, 0.36, -0.01), (0.09, 0.37, -0.02), (0.12, 0.33, -0.02)], 32, 0.01), [0.014, 0.013, 0.011, 0.009], wood, 'Tool', 5, kind='trim')
    lamp(body, on_back([(0.12, 0.33, -0.02)], 32, 0.01)[0] + (0, -0.11, 0), 0.074, 'Tool')
    return body


def lamp(body, centre, size, bone, paper='#FFE0A0', frame='#6B3A22', glow=LANTERN):
    """A little lamp of six sides; its paper shines."""
    rings, tints, glows = [], [], []
    for r, y, part in ((0.0, 1.15, 1), (0.3, 1.05, 1), (1.0, 0.72, 1), (0.82, 0.66, 1), (0.82, 0.66, 0), (0.9, 0.0, 0), (0.78, -0.7, 0), (0.78, -0.7, 1), (0.86, -0.8, 1), (0.0, -0.85, 1)):
        rings.append(oval(6, r * size, r * size) + centre + (0, y * size, 0))
        tints.append(colour(frame if part else paper))
        glows += [0 if part else 1] * 6
    body.loft(rings, np.array(tints), bone, kind='trim', shade=0, glow=glow, level=np.array(glows))


# --- 1003: the night walker with his umbrella -----------------------------------------------------------------------------------


def walker():
    look = dict(robe='#2F8F62', robeLow='#1F6350', trim='#BFE3A6', inner='#E6EEDC', trousers='#31394A', boots='#23262F', eye='#2F6B4F', hair='#26242E', browWide=4.0, brow=-3.5, mouth=[(-5, -31.5), (1, -32.5), (6.5, -30)], drop=0.2)
    hair = look['hair']
    body = figure(look)
    skirt(body, look, hem=0.47, flare=0.225, folds=9, split=0.09, line='#BFE3A6')
    belt(body, '#23262F', '#BFE3A6')
    bow(body, '#E8583D', '#F6C08A', 150, size=0.8, drop=0.3, hem=0.47, flare=0.225)
    leaves(body, '#BFE3A6')
    hair_cap(body, [34, 30, 26, 4, -18, -34, -40], hair, 1.1, columns=18, rows=6)
    for azimuth, drop, size in ((26, 8, 0.036), (6, 4, 0.034), (-18, 12, 0.038)):
        lock(body, [skull(facing(azimuth * 0.5, 60.0), 1.08)[0], skull(facing(azimuth * 1.0, 36.0), 1.16)[0], skull(facing(azimuth * 1.35 + 6, float(drop)), 1.08)[0]], [0.024, size, 0.003], hair, count=5, sides=5)
    for side in (1, -1):
        lock(body, [skull(facing(side * 70.0, 28.0), 1.07)[0], skull(facing(side * 74.0, -10.0), 1.1)[0], skull(facing(side * 58.0, -36.0), 1.08)[0]], [0.026, 0.03, 0.002], hair, count=5, sides=5)
    # A high tail that flies when he runs, tied in leaf green.
    body.loft([oval(8, r, r) @ np.array([[1, 0, 0], [0, 0.9, -0.45], [0, 0.45, 0.9]]) + (0, y, z) for y, z, r in ((1.50, -0.075, 0.05), (1.515, -0.085, 0.056), (1.545, -0.1, 0.054), (1.555, -0.105, 0.046))], '#BFE3A6', HEAD, kind='trim')
    tail = [(0, 1.54, -0.1, 0.04), (0, 1.59, -0.16, 0.062), (0, 1.52, -0.225, 0.072), (0, 1.36, -0.25, 0.07), (0, 1.17, -0.25, 0.058), (0, 1.0, -0.245, 0.036), (0, 0.86, -0.24, 0.003)]
    part = body.tube([t[:3] for t in tail], [t[3] for t in tail], hair, tail_bones, 7, 9, 0.75, kind='hair', shade=0.5)
    rows = np.repeat(np.arange(9), 7)
    part['paint'][:63] = mix(hair, '#5E6A8C', 0.6 * np.exp(-(((rows - 2.4) / 1.1) ** 2))) * (1 - 0.35 * (np.arange(63) % 7 % 2))[:, None]
    for x, low in ((0.05, 0.93), (-0.045, 0.99)):
        lock(body, [(x * 0.6, 1.3, -0.262), (x * 1.1, 1.12, -0.262), (x * 1.5, low, -0.245)], [0.012, 0.03, 0.002], hair, tail_bones, count=5, sides=4)
    # The scarf that hides his chin from the lamps.
    scarf = colour('#C7E8A8')
    rings = [oval(14, wide, deep) + (0, y, z) for y, wide, deep, z in ((1.09, 0.1, 0.088, 0.0), (1.1, 0.128, 0.116, 0.006), (1.15, 0.132, 0.122, 0.008), (1.19, 0.11, 0.1, 0.006), (1.185, 0.07, 0.07, 0.004))]
    body.loft(rings, np.array([scarf * 0.7, scarf, scarf, scarf * 0.92, scarf * 0.6]), {CHEST: 0.5, 'Bip001 Neck': 0.5}, kind='trim')
    for x, low in ((0.075, 0.8), (0.13, 0.9)):
        way = through([(x * 0.6, 1.13, -0.1), (x, 1.07, -0.16), (x + 0.02, 0.97, -0.19), (x + 0.035, low, -0.2)], 6)
        banner(body, way, np.linspace(0.045, 0.07, 6), scarf * 0.9, scarf_bones, '#5FB08A')
    umbrella(body, '#E85F3C', '#FBE3C0')
    return body


def leaves(body, paint):
    """A sprig of bamboo sewn onto the back of his coat."""
    for azimuth, height, turn, long in ((226, 0.67, 200, 0.085), (221, 0.655, 150, 0.095), (213, 0.7, 175, 0.08), (232, 0.6, 215, 0.07), (205, 0.62, 140, 0.075), (219, 0.6, 178, 0.08)):
        a = np.radians(turn)
        along, aside = np.array([np.sin(a), np.cos(a)]) * long, np.array([np.cos(a), -np.sin(a)]) * long * 0.16
        flat = np.array([(0, 0), along * 0.4 + aside, along, along * 0.4 - aside])
        spots = on_skirt(azimuth + np.degrees(flat[:, 0] / 0.19), height + flat[:, 1], 0.012, 0.47, 0.225)
        tri = [(0, 1, 2), (0, 2, 3)]
        inward = np.cross(spots[1] - spots[0], spots[2] - spots[0]) @ (spots[0] * (1, 0, 1)) < 0
        body.add(spots, tri, colour(paint) * np.array([0.6, 0.9, 1.1, 0.9])[:, None], skirt_bones, kind='trim', flip=bool(inward), shade=0.3)


def umbrella(body, paper, band_):
    """Oiled paper, folded, over the shoulder."""
    paper, rib, wood = colour(paper), colour(band_), colour('#7A4A2A')
    pleat = (1 - 0.24 * (np.arange(10) % 2))[:, None]
    crease = (1 - 0.5 * (np.arange(10) % 2))[:, None]
    rings, tints = [], []
    for y, r, tint in ((0.2, 0.012, wood), (0.16, 0.034, paper), (0.06, 0.062, paper), (-0.1, 0.068, paper), (-0.1, 0.069, rib), (-0.15, 0.068, rib), (-0.15, 0.067, paper), (-0.28, 0.058, paper), (-0.37, 0.03, paper), (-0.38, 0.012, wood)):
        rings.append(on_back(oval(10, r, r) * pleat + (0, -y - 0.44, 0), 40, 0.03))
        tints.append(tint * crease)
    body.loft(rings, np.array(tints), 'Tool', kind='trim', shade=0.5)
    body.tube(on_back([(0, -0.08, 0), (0, 0.07, 0)], 40, 0.03), [0.013, 0.013], wood, 'Tool', 6, kind='trim')
    body.tube(on_back([(0, 0.07, 0), (0.03, 0.115, 0), (0.065, 0.09, 0)], 40, 0.03), [0.013, 0.012, 0.01], wood, 'Tool', 5, kind='trim')
    body.tube(on_back([(0, -0.64, 0), (0, -0.71, 0)], 40, 0.03), [0.014, 0.005], '#E9C46A', 'Tool', 6, kind='trim')


# --- 1004: the herbalist ----------------------------------------------------------------------------------------------------------


def herbalist():
    look = dict(robe='#B58CE0', robeLow='#7A58B8', trim='#FBF1F6', inner='#FFF8F2', trousers='#F3E6F2', boots='#6A4A8A', blush='#F0788A', eye='#6A3F8F', hair='#33233C', mouth=[(-4.5, -30), (0, -33), (4.5, -30)], drop=0.36)
    hair = look['hair']
    body = figure(look)
    skirt(body, look, hem=0.33, flare=0.27, line='#8FD0A0')
    apron(body, 0, 0.83, 0.46, 44, '#FBF1F6', '#8FD0A0', hem=0.33, flare=0.27)
    belt(body, '#8FD0A0', '#FBF1F6', wide=0.055)
    for azimuth in (112, 157, 203, 248):
        petal(body, azimuth, '#F6E6F6', '#B892DC')
    hair_cap(body, [40, 40, 36, 10, -16, -36, -42], hair, 1.11, columns=18, rows=6)
    for azimuth in (-24, 0, 24):
        lock(body, [skull(facing(azimuth * 0.8, 62.0), 1.09)[0], skull(facing(azimuth * 1.05, 38.0), 1.16)[0], skull(facing(azimuth * 1.1, 18.0), 1.09)[0]], [0.024, 0.04, 0.008], hair, count=5, sides=5)
    for side in (1, -1):
        lock(body, [skull(facing(side * 62.0, 34.0), 1.08)[0], skull(facing(side * 64.0, -8.0), 1.12)[0], (side * 0.128, 1.24, 0.085), (side * 0.125, 1.13, 0.1)], [0.024, 0.03, 0.022, 0.003], hair, count=5, sides=5)
        # Two rings of hair, like the ears of a hare.
        turn = np.linspace(-0.5, 2 * np.pi - 0.5, 10)
        centre = np.array((side * 0.112, 1.605, -0.045))
        lean = 0.3
        x, y = 0.062 * np.sin(turn), -0.1 * np.cos(turn)
        ring = centre + np.stack([side * (x * np.cos(lean) + y * np.sin(lean)), y * np.cos(lean) - x * np.sin(lean), 0 * x], 1)
        body.tube(ring, 0.023 + 0.006 * np.cos(turn), hair, HEAD, 5, kind='hair', shade=0.3, ends=(False, False))
        for dx, dy in ((0.0, 0.03), (0.028, 0.008), (0.018, -0.024), (-0.018, -0.024), (-0.028, 0.008)):
            body.ball((side * 0.125 + dx, 1.50 + dy, 0.055), (0.018, 0.018, 0.011), '#FFFFFF', HEAD, 4, 3, kind='trim', shade=0)
        body.ball((side * 0.125, 1.50, 0.066), (0.012, 0.012, 0.009), '#F2B65A', HEAD, 4, 3, kind='trim', shade=0)
        ribbon(body, [(side * 0.1, 1.49, -0.1), (side * 0.14, 1.34, -0.19), (side * 0.15, 1.12, -0.225), (side * 0.17, 0.9, -0.225)], 0.04, '#8FD0A0', 6)
    basket(body)
    # Her hoe, with the lantern for the night path.
    shaft, iron = colour('#9A6A3C'), colour('#B9C8D0')
    aside = (-0.06, 0.02, 0)
    body.tube(on_back([(0.0, 0.16, 0), (0.0, -0.56, 0)], 14, 0.1) + aside, [0.014, 0.015], shaft, 'Tool', 6, kind='trim')
    lock(body, on_back([(-0.02, -0.56, 0), (0.06, -0.565, 0), (0.14, -0.5, 0)], 14, 0.1) + aside, [0.018, 0.036, 0.004], iron, 'Tool', 0.3, 5, 5, False, kind='trim')
    # The gourd at her belt.
    gourd = trunk(58.0, 0.76, 0.05)
    body.loft([oval(8, r, r) + gourd + (0, y, 0) for r, y in ((0.0, -0.055), (0.034, -0.04), (0.04, -0.015), (0.018, 0.012), (0.024, 0.03), (0.008, 0.052), (0.0, 0.056))], '#F2A65A', 'Bip001', kind='trim')
    return body


def petal(body, azimuth, paint, low):
    """One of the leaves of cloth that lie over her skirt."""
    rings, tints = [], []
    for share, half in ((0, 15), (0.3, 20), (0.62, 21), (0.86, 14), (1, 2)):
        turn = azimuth + half * np.array([-1, 0, 1.0])
        rings.append(on_skirt(turn, np.full(3, 0.82 - 0.3 * share), 0.004 + np.array([0, 0.012, 0]), flare=0.27))
        tints.append(mix(low, paint, 0.25 + 0.75 * share)[None] * np.array([0.8, 1, 0.8])[:, None])
    body.loft(rings, np.concatenate(tints), skirt_bones, closed=False, flip=True, kind='trim', shade=0.5)


def basket(body):
    straw, rim = colour('#DDAA66'), colour('#8A5A2C')
    count = 12
    rings, tints = [], []
    # Its slats go before and behind the two dark hoops by turns.
    for y, r, tint, over in (
        (0.74, 0.0, straw, 0), (0.74, 0.084, straw, 0), (0.81, 0.106, straw, 0), (0.81, 0.106, rim, 1), (0.835, 0.113, rim, 1), (0.835, 0.113, straw, 1),
        (0.91, 0.122, straw, 1), (0.91, 0.122, rim, 0), (0.935, 0.125, rim, 0), (0.935, 0.125, straw, 0), (0.985, 0.128, straw, 0),
        (0.985, 0.137, rim, 0), (1.01, 0.137, rim, 0), (1.01, 0.118, straw * 0.3, 0), (0.96, 0.0, straw * 0.3, 0),
    ):
        rings.append(oval(count, r * 1.14, r * 0.84, 2.6) + (0, y, -0.22))
        tints.append(tint * (1 - 0.4 * ((np.arange(count) + over) % 2))[:, None])
    body.loft(rings, np.concatenate(tints), CHEST, kind='trim', shade=0.6)
    for x, z, tall, tint, lean in ((-0.07, -0.2, 0.16, '#7FCF72', -0.06), (0.0, -0.25, 0.21, '#A6E08A', 0.01), (0.08, -0.21, 0.14, '#6FC07A', 0.06)):
        lock(body, [(x, 0.96, z), (x + lean * 0.5, 1.0 + tall * 0.45, z - 0.01), (x + lean, 0.99 + tall, z - 0.03)], [0.02, 0.044, 0.003], tint, CHEST, 0.4, 4, 4, False, kind='trim')
    for x, z, tint in ((-0.02, -0.165, '#F28C6A'), (0.05, -0.265, '#FFF0F4'), (-0.085, -0.26, '#FFF0F4')):
        body.ball((x, 1.03, z), (0.032, 0.024, 0.032), tint, CHEST, 5, 3, kind='trim', shade=0.2)
    for side in (1, -1):
        band(body, [(side * 140, 1.1), (side * 95, 1.11), (side * 54, 1.04), (side * 64, 0.93), (side * 125, 0.87)], 0.024, rim, 0.014)


HUMANS = {'r_1001': sealer, 'r_1002': monk, 'r_1003': walker, 'r_1004': herbalist}
