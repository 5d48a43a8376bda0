"""Those who follow the kings. None is a person any more: each is a thing of the town that got up and came along."""
import numpy as np

from kit.paint import GOLD, LANTERN, RAGE, SPIRIT, WATER
from kit.shape import Body, colour, mix, oval, smooth, through
from kit.turn import unit

from .courts import CHEST, GILT, mirror, rod, shard
from .figure import drawn, facing, hand, lock, robe, skull, sleeve, stroke, trunk_bones
from .ghost_rig import GHOST
from .ghosts import HEAD, face, train, train_bones
from .human_rig import ELBOW, SHOULDER, SIDES, WRIST, at


def all_bones(position):
    """From the neck to the end of the train."""
    high = smooth(position[:, 1], 0.74, 0.86)
    out = {name: share * (1 - high) for name, share in train_bones(position).items()}
    for name, share in trunk_bones(position).items():
        out[name] = out.get(name, 0) + share * high
    return out


def lights(body, glow, wide=9.0, tall=11.0, apart=24.0, slant=0.0, lift=0.004, bone='Eyes'):
    """Two eyes without a face."""
    for side in (1, -1):
        drawn(body, side * apart, -7, wide, tall, '#FFFFFF', bone, lift, 12, glow=glow, shade=0, turn=side * slant)


def arm(body, side, letter, paint, radii, joints=None):
    """An arm without a sleeve. `joints`: the colour of the balls between its links."""
    upper, fore = f'Bip001 {letter} UpperArm', f'Bip001 {letter} Forearm'
    for bone, a, b, r in ((upper, SHOULDER, ELBOW, radii[:2]), (fore, ELBOW, WRIST, radii[1:])):
        a, b = np.array(at(a, side)), np.array(at(b, side))
        gap = (b - a) * (-0.06 if joints is None else 0.1)
        body.tube([a + gap, (a + b) / 2, b - gap], [r[0], max(r), r[1]], paint, bone, 7, kind='trim')
        if joints is not None:
            body.ball(a, (r[0] * 1.1,) * 3, joints, bone, 6, 5, kind='trim')


def paper():
    """Cut out with scissors for somebody's funeral, and not burnt."""
    body = Body(GHOST)
    sheet, red, green = colour('#F6F1E2'), colour('#D8402E'), colour('#3F9A78')
    face(body, '#FBF7EA', SPIRIT, (7.0, 8.0), 24.0, [(-4, -31), (0, -32.5), (4, -31)], kind='paper')
    for side in (1, -1):
        drawn(body, side * 35.0, -22, 9.5, 9.5, red, HEAD, 0.003, 12, shade=0)
    drawn(body, 0.0, -31, 3.2, 2.6, red, HEAD, 0.004, 8, shade=0)
    # A servant's cap: flat, with a wing on either side.
    for y, wide, tall, tint in ((1.5, 0.17, 0.12, green), (1.59, 0.1, 0.08, red)):
        body.loft([oval(4, r, r, turn=np.pi / 4) * (1, 1, 0.75) + (0, y + up, 0) for r, up in ((wide * 1.3, -tall / 2), (wide * 1.1, tall / 2))], np.array([tint * 0.8, tint]), HEAD, ends=(True, True), kind='paper', shade=0.3)
    for side in (1, -1):
        corners = np.array([(0.15, 1.47, 0), (0.4, 1.55, 0), (0.42, 1.42, 0), (0.15, 1.42, 0)]) * (side, 1, 1)
        body.add(corners, [(0, 1, 2), (0, 2, 3)], green, HEAD, kind='paper', double=True, shade=0)
    # All of him is flat: a gown of folded sheets, its hem a row of teeth.
    teeth = np.arange(16) % 2
    rings, tints = [], []
    for y, wide, tint in ((1.13, 0.06, sheet), (1.12, 0.23, sheet), (0.9, 0.17, sheet), (0.86, 0.17, red), (0.81, 0.17, red), (0.8, 0.18, sheet), (0.5, 0.27, sheet), (0.5, 0.27, green), (0.42, 0.295, green), (0.42, 0.295, sheet), (0.22, 0.35, sheet)):
        ring = oval(16, wide, 0.06 + 0.1 * max(0, 0.8 - y), 5) + (0, y, 0)
        if y < 0.3:
            ring[:, 1] -= teeth * 0.1
        rings.append(ring)
        tints.append(tint * np.where(teeth, 1.0, 0.86)[:, None])
    body.loft(rings, np.array(tints), all_bones, kind='paper', shade=0.6)
    for side, letter in SIDES:
        a = np.array([(0.2, 1.12, 0), (0.47, 0.84, 0), (0.36, 0.5, 0), (0.17, 0.93, 0)]) * (side, 1, 1)
        shares = {f'Bip001 {letter} UpperArm': np.array([1, 0, 0, 1]), f'Bip001 {letter} Forearm': np.array([0, 1, 1, 0])}
        body.add(np.concatenate([a, a + (0, 0, 0.03)]), [(0, 2, 1), (0, 3, 2), (4, 5, 6), (4, 6, 7), (1, 2, 6), (1, 6, 5), (2, 3, 7), (2, 7, 6), (0, 1, 5), (0, 5, 4)], np.tile([sheet, sheet, red, sheet], (2, 1)), {k: np.tile(v, 2) for k, v in shares.items()}, kind='paper', double=True, shade=0.2)
        hand(body, dict(skin='#FBF7EA'), side, letter)
    return body


def drop():
    """What stayed in the canal when somebody climbed out."""
    body = Body(GHOST)
    deep, clear = colour('#154A86'), colour('#7FD0F4')
    a = np.arange(16) / 16 * 2 * np.pi
    rings, tints, levels = [], [], []
    # Its crown is a small wave that breaks to one side.
    for x, y, r, z, lit in ((0.31, 1.66, 0.004, -0.03, 1), (0.3, 1.74, 0.03, -0.03, 0.9), (0.23, 1.81, 0.055, -0.03, 0.7), (0.12, 1.78, 0.1, -0.02, 0.45), (0.04, 1.67, 0.165, -0.01, 0.3), (0.0, 1.54, 0.205, 0.0, 0.2), (0, 1.36, 0.22, 0.01, 0.15), (0, 1.16, 0.17, 0.0, 0.1), (0, 0.94, 0.17, 0, 0.1), (0, 0.7, 0.23, 0, 0.15), (0, 0.45, 0.31, -0.01, 0.25), (0, 0.24, 0.38, -0.03, 0.4), (0, 0.14, 0.35, -0.04, 0.7), (0, 0.12, 0.26, -0.04, 0.5)):
        wave = 1 + 0.07 * np.cos(5 * a + 9 * y) * smooth(1.0 - y, 0, 0.5)
        rings.append(np.stack([np.sin(a) * r * wave + x, y + 0.05 * np.cos(5 * a) * (y < 0.2), np.cos(a) * r * 0.9 * wave + z], 1))
        tints.append(mix(deep, clear, lit))
        levels += [lit * 0.7] * 16

    def bones(position):
        head = smooth(position[:, 1], 1.1, 1.26)
        return {k: v * (1 - head) for k, v in all_bones(position).items()} | {HEAD: head}

    body.loft(rings, np.array(tints), bones, ends=(True, True), kind='skin', shade=0.5, glow=WATER, level=np.array(levels))
    for side, letter in SIDES:
        body.ball((side * 0.078, 1.38, 0.196), (0.046, 0.066, 0.012), '#0C2C58', 'Eyes', 10, 5, shade=0)
        body.ball((side * 0.076, 1.385, 0.206), (0.03, 0.044, 0.01), '#FFFFFF', 'Eyes', 9, 5, glow=SPIRIT, shade=0)
        arm(body, side, letter, mix(deep, clear, 0.3), (0.05, 0.05, 0.03))
        # His hands run out into drops.
        wrist = np.array(at(WRIST, side))
        lock(body, [wrist, wrist + (side * 0.04, -0.1, 0.01), wrist + (side * 0.045, -0.26, 0.01), wrist + (side * 0.045, -0.34, 0.01)], [0.036, 0.03, 0.05, 0.004], clear, f'Sleeve {letter} 1', 0.9, 6, 6, False, glow=WATER, level=0.3)
        for height, far in ((0.62, 0.42), (1.7, 0.2)):
            body.ball((side * far, height, -0.05), (0.028, 0.04, 0.028), clear, CHEST, 6, 5, kind='trim', shade=0, glow=WATER, level=0.5)
    return body


def lamp():
    """Hung over a door until nobody lived behind it. The hole in the paper has learnt to grin."""
    body = Body(GHOST)
    look = dict(robe='#6A2E3A', robeLow='#28122A', trim='#E0A04A', inner='#2A1426', skin='#3A2028')
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, 0.18)
        hand(body, look, side, letter)
    train(body, [(0.84, 0.1, 0), (0.66, 0.12, 0), (0.45, 0.1, -0.03), (0.28, 0.06, -0.08), (0.16, 0.03, -0.12)], look['robe'], look['robeLow'], 12, 4, 0.1, 0.14, 5, LANTERN, 0.3)
    # A long one, of paper over hoops.
    count, centre = 16, np.array((0, 1.5, 0))
    hoops = [(0.3, 0.2), (0.17, 0.267), (0.02, 0.282), (-0.13, 0.268), (-0.27, 0.2)]
    rings, tints, levels = [], [], []

    def ring(y, r, tint, lit):
        rings.append(oval(count, r, r * 0.95) + centre + (0, y, 0))
        tints.append(colour(tint))
        levels.extend([lit] * count)

    for y, r in ((0.4, 0.0), (0.4, 0.13), (0.37, 0.16), (0.31, 0.215)):
        ring(y, r, '#8E2A2A' if r > 0.14 else '#E9C46A', 0)
    for k, (y, r) in enumerate(hoops):
        ring(y + 0.012, r, '#E09A50', 0.3)
        ring(y - 0.004, r * 0.975, '#E09A50', 0.3)
        if k < len(hoops) - 1:
            ring(y - 0.02, r * 1.01, '#FFD79A', 0.62)
            ring(hoops[k + 1][0] + 0.03, hoops[k + 1][1] * 1.01, '#F6BE78', 0.55)
    for y, r in ((-0.29, 0.215), (-0.35, 0.16), (-0.36, 0.0)):
        ring(y, r, '#8E2A2A', 0)
    body.loft(rings, np.array(tints), HEAD, kind='trim', shade=0.1, glow=LANTERN, level=np.array(levels))

    def spot(x, y, lift=0.012):
        r = np.interp(y, [-0.27, -0.18, 0.03, 0.24, 0.3], [0.2, 0.255, 0.282, 0.245, 0.2]) + lift
        return np.array([np.sin(x / r) * r, y, np.cos(x / r) * r * 0.95]) + centre

    def hole(points, paint, lift, bone=HEAD, **more):
        edge = np.array([spot(x, y, lift) for x, y in points])
        middle = spot(*np.mean(points, 0), lift + 0.006)
        tri = [(i, (i + 1) % len(edge), len(edge)) for i in range(len(edge))]
        p = np.concatenate([edge, middle[None]])
        a, b, c = (p[k] for k in tri[0])
        body.add(p, tri, paint, bone, kind='trim', shade=0, flip=bool(np.cross(b - a, c - a)[2] < 0), **more)

    turn = np.linspace(0, 2 * np.pi, 11)[:-1]
    # One eye is only a small tear yet.
    for side, size in ((1, 1.0), (-1, 0.62)):
        hole([(side * 0.105 + 0.07 * size * np.sin(t), 0.085 + 0.08 * size * np.cos(t)) for t in turn], '#1A0A12', 0.012)
        hole([(side * 0.1 + 0.032 * size * np.sin(t), 0.075 + 0.038 * size * np.cos(t)) for t in turn], '#FFFFFF', 0.022, 'Eyes', glow=RAGE)
    hole([(-0.17, -0.03), (-0.06, -0.055), (0.05, -0.045), (0.17, -0.02), (0.13, -0.11), (0.02, -0.145), (-0.11, -0.12)], '#1A0A12', 0.014)
    # The paper that hangs from the tear is its tongue.
    tongue = [spot(0.03, -0.09, 0.025), spot(0.03, -0.16, 0.05), spot(0.03, -0.24, 0.085), spot(0.03, -0.33, 0.15)]
    body.strip(through(tongue, 6), np.array([[0.05], [0.055], [0.06], [0.058], [0.045], [0.012]]) * (1, 0, 0), '#D8402E', HEAD, 0.01, kind='trim', shade=0.1)
    rod(body, [(0, 1.9, 0), (0, 2.0, 0), (0.05, 2.04, 0), (0.08, 1.98, 0)], 0.011, '#8A6A3C', HEAD, 5)
    for x in (-0.1, 0.1):
        lock(body, [(x, 1.17, 0.06), (x, 1.1, 0.13), (x * 1.1, 0.93, 0.16)], [0.012, 0.024, 0.018], '#C0392B', HEAD, 0.8, 4, 5, False, kind='trim')
    return body


def doll():
    """It hung behind the stage. Who holds the strings now is not to be seen."""
    body = Body(GHOST)
    wood, joint, cloth = colour('#C08A54'), colour('#6E4526'), colour('#B4422E')
    face(body, '#D9A56C', GOLD, (8.0, 8.0), 25.0, [(-8, -29), (-7, -35), (7, -35), (8, -29)], kind='trim')
    for side in (1, -1):
        drawn(body, side * 34.0, -24, 6.5, 6.5, cloth, HEAD, 0.002, 10, shade=0)
        # The jaw is a piece of its own.
        stroke(body, [(side * 8, -29), (side * 9, -46)], 2.0, '#3A2012', lift=0.003)
    for a in (-40, 0, 40, 90, 140, 180, 220, 270):
        lock(body, [skull(facing(float(a) * 0.4, 84.0), 1.02)[0], skull(facing(float(a), 52.0), 1.1)[0], skull(facing(float(a), 22.0 if abs(a) < 50 else -12.0), 1.07)[0]], [0.03, 0.062, 0.012], '#3A2418', HEAD, 0.5, 4, 5)
    body.loft([oval(10, wide, deep) + (0, y, 0) for y, wide, deep in ((1.13, 0.05, 0.05), (1.1, 0.125, 0.09), (0.98, 0.13, 0.1), (0.88, 0.085, 0.075))], np.array([wood, cloth, cloth * 0.9, colour(GILT)]), CHEST, ends=(True, True), kind='trim')
    body.ball((0, 0.85, 0), (0.06, 0.05, 0.055), joint, 'Bip001 Spine', 8, 6, kind='trim')
    # A frill instead of a coat.
    for top, low, r in ((1.13, 1.05, 0.2), (0.86, 0.5, 0.25)):
        ruff = 1 + 0.09 * np.cos(np.arange(20) * np.pi)[:, None] * (1, 0, 1)
        body.loft([oval(20, 0.08, 0.08) + (0, top, 0), oval(20, r, r) * ruff + (0, low, 0), oval(20, r * 0.92, r * 0.92) * ruff + (0, low, 0), oval(20, 0.07, 0.07) + (0, top - 0.03, 0)], np.array([cloth, cloth * 1.2, colour(GILT), cloth * 0.3]), all_bones, kind='trim', flip=True)
    for side, letter in SIDES:
        arm(body, side, letter, wood, (0.04, 0.038, 0.032), joint)
        hand(body, dict(skin='#C08A54'), side, letter)
        # Legs that only dangle.
        for top, low, bone in ((0.7, 0.46, 'Train 1'), (0.42, 0.16, 'Train 2')):
            body.ball((side * 0.09, top, -0.01), (0.042,) * 3, joint, bone, 6, 5, kind='trim')
            body.tube([(side * 0.09, top - 0.03, -0.01), (side * 0.09, low, -0.02)], [0.038, 0.032], wood, bone, 7, kind='trim')
        body.ball((side * 0.09, 0.13, 0.02), (0.045, 0.035, 0.08), joint, 'Train 2', 7, 5, kind='trim')
        # Strings run from the hands to the cross.
        top, low = np.array((side * 0.36, 2.02, 0.0)), np.array(at(WRIST, side))
        string = np.array([low, top])
        corners = np.concatenate([string + d for d in ((0.005, 0, 0.003), (-0.005, 0, 0.003), (0, 0, -0.005))])
        shares = np.tile([1.0, 0.0], 3)
        body.add(corners, [(0, 1, 3), (0, 3, 2), (2, 3, 5), (2, 5, 4), (4, 5, 1), (4, 1, 0)], '#EFE6D2', {f'Bip001 {letter} Hand': shares, CHEST: 1 - shares}, kind='trim', double=True, shade=0)
    body.tube([(-0.4, 2.02, 0), (0.4, 2.02, 0)], [0.022, 0.022], joint, CHEST, 6, kind='trim', up=(0, 1, 0))
    body.tube([(0, 2.04, -0.22), (0, 2.04, 0.26)], [0.022, 0.022], joint, CHEST, 6, kind='trim', up=(0, 1, 0))
    rod(body, [(0, 1.52, 0), (0, 2.02, 0)], 0.005, '#EFE6D2', CHEST, 3)
    return body


def reflection():
    """You left the mirror. It did not."""
    body = Body(GHOST)
    dark, low, edge = colour('#2E2C58'), colour('#0C0B22'), '#BFEAF4'
    look = dict(robe=dark, robeLow=low, trim=edge, inner=low, skin='#232148')
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, 0.5, 0.06)
        hand(body, look, side, letter)
        shard(body, (side * 0.2, 1.13, 0), (side * 0.9, 1, 0), 0.2, 0.1, 0, CHEST)
    train(body, [(0.84, 0.11, 0), (0.68, 0.13, 0), (0.48, 0.12, -0.02), (0.28, 0.08, -0.06), (0.06, 0.04, -0.1)], dark, low, 16, 5, 0.1, 0.24, 8, SPIRIT, 0.5)
    # Where a head should be there is its frame, taller than wide.
    start = len(body.parts)
    mirror(body, np.array((0, 0.0, 0.0)), 0.27, HEAD, 0.5, 20)
    for part in body.parts[start:]:
        part['position'][:] = part['position'] * (0.82, 1.2, 1.0) + (0, 1.47, 0.02)
    rod(body, [(0, 1.16, 0), (0, 1.1, 0)], 0.035, GILT, HEAD, 8)
    for side in (1, -1):
        body.ball((side * 0.085, 1.48, 0.037), (0.042, 0.06, 0.008), '#12102A', 'Eyes', 10, 5, shade=0)
        body.ball((side * 0.085, 1.475, 0.043), (0.018, 0.026, 0.008), '#FFFFFF', 'Eyes', 8, 5, shade=0, glow=RAGE)
        lock(body, [(side * 0.03, 1.8, 0.01), (side * 0.1, 1.9, 0.0), (side * 0.03, 1.95, 0.0)], [0.02, 0.026, 0.004], GILT, HEAD, 0.6, 5, 5, False, kind='trim')
    return body


def straw():
    """A raincoat that went on fishing alone."""
    body = Body(GHOST)
    # Wet for years: a monk in ochre wears such a hat too, and must not be taken for this one.
    light, dark = colour('#8F9A78'), colour('#26352F')
    count = 24
    odd = np.arange(count) % 2
    # Three tiers of straw, each over the next.
    for top, low, narrow, wide in ((0.74, 0.1, 0.2, 0.42), (0.98, 0.46, 0.16, 0.375), (1.2, 0.8, 0.1, 0.33)):
        rings, tints = [], []
        for s in (0.0, 0.45, 0.85, 1.0, 0.9, 0.4):
            under = len(rings) > 3
            r = (narrow + (wide - narrow) * s**0.8) * (0.93 if under else 1) * (1 + 0.05 * (odd - 0.5) * s)
            ring = np.stack([np.sin(np.arange(count) / count * 2 * np.pi) * r, top + (low - top) * s - 0.1 * odd * (s == 1), np.cos(np.arange(count) / count * 2 * np.pi) * r * 0.86], 1)
            rings.append(ring)
            tints.append(mix(light, dark, 0.2 + 0.45 * s if not under else 1) * np.where(odd, 1.12, 0.62)[:, None])
        body.loft(rings, np.array(tints), all_bones, kind='trim', shade=0.6, flip=True)
    body.ball((0, 0, 0), 1, '#14161E', HEAD, 12, 8, shape=lambda d: skull(d), shade=0)
    lights(body, GOLD, 10.5, 8.5, 22.0, 14)
    for a in (-72, -48, 48, 72, 100, 128, 155, 180, 205, 232, 260):
        start = skull(facing(float(a), 20.0), 1.06)[0]
        way = unit((start - (0, start[1], 0)) * (1, 0, 1))
        lock(body, [start, start + way * 0.04 - (0, 0.14, 0), start + way * 0.03 - (0, 0.34, 0)], [0.05, 0.06, 0.003], mix(light, dark, 0.5), HEAD, 0.4, 4, 4, False, kind='trim')
    rings, tints = [], []
    for r, y, tint in ((0.0, 1.8, dark), (0.05, 1.74, light), (0.2, 1.585, light), (0.33, 1.5, mix(light, dark, 0.3)), (0.35, 1.47, dark), (0.3, 1.475, dark * 0.5), (0.1, 1.56, dark * 0.3)):
        rings.append(oval(count, r, r) * (1 + 0.05 * (odd * (r > 0.3))[:, None] * (1, 0, 1)) + (0, y, -0.01))
        tints.append(tint * np.where(odd, 1.05, 0.7)[:, None])
    body.loft(rings, np.array(tints), HEAD, kind='trim', shade=0.5)
    for side, letter in SIDES:
        arm(body, side, letter, dark, (0.05, 0.045, 0.035))
        hand(body, dict(skin='#2A2420'), side, letter)
    # The rod is still over his shoulder, and something small and bright hangs on its line.
    way = through([(-0.2, 0.9, -0.34), (-0.26, 1.6, -0.36), (-0.34, 2.1, -0.2), (-0.42, 2.25, 0.12)], 6)
    rod(body, way, (0.014, 0.005), '#8A6A3C')
    rod(body, [way[-1], way[-1] - (0, 0.5, 0)], 0.003, '#EFE6D2', CHEST, 3)
    body.ball(way[-1] - (0, 0.53, 0), (0.03, 0.045, 0.03), '#9FE8E4', CHEST, 6, 5, kind='trim', shade=0, glow=SPIRIT)
    return body


FOLLOWERS = {'r_4001': paper, 'r_4002': drop, 'r_4003': lamp, 'r_4004': doll, 'r_4005': reflection, 'r_4006': straw}
