"""Five of the ghosts and the kings that they grow into. Each pair shares one sign that is seen against the mist before
anything else: reeds, a watchman's light, an actor's plumes, a mirror, a ferry. On the king it has outgrown its bearer.

Whoever plays one looks over its shoulders. So nothing broad stands beside its head: what is wide begins above the crown,
and the middle stays free.
"""
import numpy as np

from kit.paint import FIRE, GOLD, LANTERN, RAGE, SPIRIT, WATER, WOOD
from kit.shape import Body, colour, mix, oval, smooth, through
from kit.turn import unit

from .figure import banner, belt, drawn, facing, hair_cap, hand, lock, robe, skull, sleeve, stroke, trunk, trunk_bones
from .ghost_rig import GHOST
from .ghosts import HEAD, curtain, face, lantern, long_hair, parted_hair, train, train_bones
from .human_rig import SIDES

CHEST = 'Bip001 Chest'
GILT = '#E9C46A'


def haunt(look, sign, king):
    """The body that they have in common, and what each carries."""
    body = Body(GHOST)
    glow = RAGE if king else look['glow']
    face(body, look['skin'], glow, look.get('eye', (8.5, 11.5)), 24.0, look.get('mouth', [(-5, -30), (0, -32), (5, -30)]), look.get('slant', 16 if king else 6))
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, look.get('drop', 0.38))
        hand(body, look, side, letter)
        if 'curtain' in look:
            curtain(body, look['hair'], side, letter, *look['curtain'])
    hair_cap(body, [44, 38, 32, 0, -20, -44, -50], look['hair'], 1.12, columns=18, rows=6)
    if 'fall' in look and king:
        parted_hair(body, look['hair'])
    elif 'fall' in look:
        long_hair(body, look['hair'], *look['fall'])
    low, wide = (0.04, 0.27) if king else (0.12, 0.2)
    wide *= look.get('wide', 1)
    rows = [(0.84, 0.117, 0), (0.68, 0.1 + wide * 0.35, 0), (0.48, wide * 0.82, -0.02), (0.28, wide * 0.96, -0.07), (low, wide * look.get('end', 1.0), -0.14)]
    train(body, rows, look['robe'], look['robeLow'], 18, look.get('folds', 6), 0.09, look.get('rags', 0.16), look.get('seed', 4), look.get('shine', look['glow']), 0.4, 0.3 if king else 0.15)
    # A girdle, and its two ends before the train.
    belt(body, look['robeLow'], look['trim'], wide=0.06)
    for side, long in ((1, 0.5), (-1, 0.42)):
        share = np.linspace(0, 1, 6)
        way = np.stack([side * (0.035 + 0.05 * share), 0.83 - long * share, 0.126 + wide * 0.42 * share**0.7], 1)
        banner(body, way, np.full(6, 0.06) * (1.2 if king else 1), look['trim'], train_bones, look['robeLow'], (0, 0, 1), slant=side)
    sign(body, king)
    return body


def rod(body, points, radius, paint, bone=CHEST, sides=5, count=None, **more):
    """A stick of even thickness, or one that thins out if `radius` is a pair."""
    radii = np.linspace(*(radius if isinstance(radius, tuple) else (radius, radius)), len(points))
    return body.tube(points, radii, paint, bone, sides, count, kind='trim', **more)


# --- 1: the bride of the reeds ----------------------------------------------------------------------------------------


def reeds(body, king):
    """They grow out of her back, and their plumes keep the last light."""
    rng = np.random.default_rng(11)
    count, spread = (12, 72) if king else (6, 50)
    for k in range(count):
        share = k / (count - 1) * 2 - 1
        a = np.radians(share * spread)
        # Every other one is shorter, so that the fan has a ragged edge.
        long = (1.14 if king else 0.98) * (0.84 if k % 2 else 1.0) * rng.uniform(0.94, 1.06)
        way = np.array([np.sin(a), np.cos(a), 0])
        root = np.array([np.sin(a) * 0.08, 0.98, -0.235])
        bend = np.array([np.sin(a) * 0.1, -0.1 * abs(np.sin(a)), -0.05])
        tip = root + way * long + bend
        rod(body, [root, root + way * long * 0.55, tip], (0.014, 0.007), '#6E7F3E', sides=4)
        lean = np.sign(share or 0.3) * 0.06
        part = lock(body, [tip - way * 0.1, tip + way * 0.05, tip + way * 0.2 + (lean, 0, -0.02), tip + way * 0.3 + (lean * 2.6, -0.05, -0.04)], [0.012, 0.05, 0.042, 0.004], '#F3DFA6', CHEST, 0.6, 5, 5, False, kind='trim')
        part['glow'] = GOLD
        part['level'] = np.full(len(part['position']), 0.42)
    # Long leaves lie over the train.
    for k, azimuth in enumerate(np.linspace(40, 320, 10 if king else 8)):
        a, fall = np.radians(azimuth), (0.46 if k % 2 else 0.6) * (1.2 if king else 1)
        way = np.array([np.sin(a), 0, np.cos(a)])
        start = trunk(azimuth, 0.82, 0.012)
        out = 0.17 if king else 0.12
        lock(body, [start, start + way * out * 0.7 - (0, fall * 0.3, 0), start + way * out - (0, fall * 0.65, 0), start + way * (out + 0.05) - (0, fall, 0)], [0.03, 0.06, 0.05, 0.002], '#A9BC62' if k % 2 else '#7F9A4A', train_bones, 0.2, 5, 4, False, kind='trim', up=way)


# --- 2: the watchman --------------------------------------------------------------------------------------------------------


def eaves(body, height, reach, tall, tint, edge, bone=HEAD):
    """A roof with four corners that turn up."""
    a = np.arange(8) / 8 * 2 * np.pi
    corner = np.arange(8) % 2
    rings, tints = [], []
    for share, up, paint in ((0.22, 1.0, edge), (0.26, 0.94, tint), (0.56, 0.36, tint), (0.97, 0.02, tint), (1.0, 0.0, edge), (0.98, -0.1, edge), (0.94, -0.08, colour(tint) * 0.4), (0.4, 0.06, colour(tint) * 0.3)):
        r = reach * share * np.where(corner, 1.32, 1.0)
        lift = tall * 0.5 * corner * smooth(share, 0.5, 1.0)
        rings.append(np.stack([np.sin(a) * r, height + tall * up + lift, np.cos(a) * r], 1))
        tints.append(colour(paint) * np.where(corner, 1.1, 0.85)[:, None])
    body.loft(rings, np.array(tints), bone, kind='trim', shade=0.5, ends=(True, False))


def box(body, centre, wide, tall, glow, bone, paper='#FFE3A0', frame='#2A2230'):
    """A lantern with four panes."""
    rings, tints, levels = [], [], []
    for r, y, lit in ((0.3, 0.62, 0), (1.12, 0.5, 0), (1.0, 0.44, 0), (0.92, 0.42, 1), (0.92, -0.42, 1), (1.0, -0.44, 0), (1.0, -0.54, 0), (0.2, -0.56, 0)):
        rings.append(oval(4, r * wide, r * wide, turn=np.pi / 4) + centre + (0, y * tall, 0))
        tints.append(colour(paper if lit else frame))
        levels += [lit] * 4
    body.loft(rings, np.array(tints), bone, kind='trim', shade=0, glow=glow, level=np.array(levels), ends=(True, True))


def watch(body, king):
    """Who looks for his third watch carries the light before his brow, as fish do where it is dark."""
    if not king:
        # A felt cap with a turned-up brim.
        felt = colour('#2B3358')
        rings = [oval(14, r, r * 0.96) + (0, y, -0.01) for r, y in ((0.235, 1.50), (0.25, 1.56), (0.236, 1.555), (0.172, 1.48), (0.158, 1.60), (0.09, 1.70), (0.0, 1.72))]
        body.loft(rings, np.array([felt * 0.6, mix(felt, GILT, 0.7), felt, felt * 0.7, mix(felt, '#7F8CC8', 0.35), mix(felt, '#7F8CC8', 0.5), felt]), HEAD, kind='trim')
        body.ball((0, 1.735, -0.01), (0.026, 0.026, 0.026), '#C0392B', HEAD, 6, 5, kind='trim')
        rod(body, [(0, 1.6, -0.15), (0, 1.84, -0.06), (0, 1.95, 0.16), (0, 1.86, 0.4)], (0.017, 0.009), '#8A6A3C', HEAD, count=7)
        rod(body, [(0, 1.86, 0.4), (0, 1.77, 0.4)], 0.004, '#3A2530', HEAD, 4)
        box(body, np.array((0, 1.65, 0.4)), 0.105, 0.2, GOLD, HEAD)
    else:
        # The drum tower whose hours he did not strike stands on his head, with light in its storeys.
        for height, reach, tall in ((1.47, 0.3, 0.16), (1.71, 0.27, 0.14), (1.92, 0.22, 0.24)):
            eaves(body, height, reach, tall, '#39406B', GILT)
        for height, wide in ((1.655, 0.13), (1.875, 0.11)):
            box(body, np.array((0, height, 0)), wide * 1.25, 0.15, GOLD, HEAD, frame='#5A2A24')
        for side in (1, -1):
            for z in (0.27, -0.27):
                rod(body, [(side * 0.27, 1.54, z), (side * 0.27, 1.46, z)], 0.004, '#3A2530', HEAD, 3)
                box(body, np.array((side * 0.27, 1.385, z)), 0.05, 0.12, LANTERN if z > 0 else GOLD, HEAD)
    # A beard that has not stopped growing.
    for x, low in ((0.0, 0.86), (0.045, 0.94), (-0.045, 0.94)):
        lock(body, [skull(facing(x * 400, -46.0), 0.98)[0], (x * 1.2, 1.13, 0.185), (x * 1.3, low, 0.19)], [0.03, 0.036, 0.002], '#C8D0E4', HEAD, 0.5, 5, 5)
    # The gong on his back, and the hammer under his belt.
    gong(body, np.array((0, 0.98, -0.2)), 0.27 if king else 0.21)
    rod(body, [trunk(-50.0, 0.9, 0.03), trunk(-62.0, 0.7, 0.1)], 0.012, '#7A4A2A', 'Bip001')
    body.ball(trunk(-50.0, 0.92, 0.035), (0.034, 0.034, 0.034), '#C0392B', 'Bip001', 6, 5, kind='trim')


def gong(body, centre, r, bone=CHEST):
    """A bronze disc that looks backward."""
    rings, tints = [], []
    for share, z, tint in ((0.0, 0.012, '#6E4A1E'), (1.0, 0.01, '#6E4A1E'), (1.0, -0.035, '#F0C874'), (0.86, -0.05, '#B98232'), (0.6, -0.046, '#D9A04A'), (0.34, -0.046, '#B98232'), (0.3, -0.066, '#F3D48A'), (0.0, -0.075, '#F3D48A')):
        ring = oval(14, r * share, r * share)[:, [0, 2, 1]]
        rings.append(ring + centre + (0, 0, z))
        tints.append(colour(tint))
    body.loft(rings, np.array(tints), bone, kind='trim', shade=0.3, flip=False)


# --- 3: the actor -------------------------------------------------------------------------------------------------------------


def plume(body, side, size, paint, tip):
    """The long feather of a pheasant: up, out, and over."""
    way = through([(side * 0.09, 1.55, -0.02), (side * 0.2 * size, 1.82, -0.08), (side * 0.46 * size, 2.02, -0.16), (side * 0.74 * size, 1.98, -0.24), (side * 0.9 * size, 1.78, -0.3)], 10)
    part = body.tube(way, np.array([0.012, 0.024, 0.03, 0.032, 0.032, 0.03, 0.028, 0.024, 0.018, 0.003]) * size, paint, HEAD, 4, None, 0.4, up=(0, 0, 1), kind='trim', shade=0.2)
    rows = np.repeat(np.arange(10), 4)
    part['paint'][:40] = np.where((rows % 2 == 0)[:, None], colour(paint), colour(tip))
    part['glow'], part['level'] = LANTERN, np.full(len(part['position']), 0.16)


def pennant(body, root, way, long, paint, edge):
    """A general's flag, three-cornered, on a stick."""
    root, way = np.asarray(root, float), unit(np.asarray(way, float))
    tip = root + way * long
    rod(body, [root, tip], 0.011, GILT)
    body.ball(tip, (0.022, 0.034, 0.022), '#C0392B', CHEST, 5, 4, kind='trim', shade=0)
    side = unit(np.cross(way, (0, 0, 1.0))) * np.sign(way[0])
    high, low = tip - way * 0.03, tip - way * long * 0.4
    point = (high + low) / 2 + side * long * 0.42 - (0, 0.05, 0)
    middle = (high + low + point) / 3
    corners = np.array([high, low, point])
    inner = middle + (corners - middle) * 0.7
    position = np.concatenate([corners, inner + (0, 0, -0.004), corners, inner + (0, 0, 0.004)])
    position[[2, 8]] += (0, 0, -0.06)
    tri = []
    for start, turned in ((0, False), (6, True)):
        faces = [(start + 3, start + 4, start + 5)] + [t for i in range(3) for t in ((start + i, start + (i + 1) % 3, start + 3 + (i + 1) % 3), (start + i, start + 3 + (i + 1) % 3, start + 3 + i))]
        a, b, c = (position[k] for k in faces[0])
        front = np.cross(b - a, c - a)[2] > 0
        tri += [f if front == turned else f[::-1] for f in faces]
    paint = np.concatenate([np.repeat(colour(edge)[None], 3, 0), np.repeat(colour(paint)[None], 3, 0)] * 2)
    body.add(position, tri, paint, CHEST, kind='trim', shade=0.2, glow=FIRE, level=np.full(12, 0.14))
    body.ball(middle + (0, 0, -0.02), (0.07, 0.07, 0.012), edge, CHEST, 8, 4, kind='trim', shade=0)


def stage(body, king):
    """What is left of the last evening: plumes, pearls, and paint that never came off."""
    for side in (1, -1):
        drawn(body, side * 32.0, -6, 17, 15, '#E0607A', HEAD, 0.0014, 12, rim='#F3E9E6')
        stroke(body, [(side * 11, 9), (side * 24, 15), (side * 40, 24)], 4.2, '#1B2030', lift=0.0035)
        plume(body, side, 1.3 if king else 1.0, '#F3E4C0', '#A8482E')
    drawn(body, 0.0, -31, 3.4, 3.0, '#C22A3A', HEAD, 0.003, 8)
    # A diadem in two rows, of glass as blue as a kingfisher, that trembles with light.
    rows = ((62, 1.2, 7, 0.034), (46, 1.2, 9, 0.026)) if not king else ((68, 1.26, 7, 0.044), (46, 1.22, 9, 0.032))
    for height, away, count, size in rows:
        for k in range(count):
            azimuth = (k / (count - 1) * 2 - 1) * 84
            body.ball(skull(facing(azimuth, float(height - 0.1 * abs(azimuth))), away)[0], (size, size, size * 0.7), '#BFF4FF' if k % 2 else '#3FB9DE', HEAD, 5, 4, kind='trim', shade=0, glow=SPIRIT, level=0.55 if k % 2 else 0.2)
    body.ball(skull(facing(0.0, 78.0), 1.32)[0], (0.055, 0.055, 0.05), '#E8485A', HEAD, 7, 5, kind='trim', shade=0.2)
    if king:
        for side in (1, -1):
            for angle, long in ((14, 1.36), (47, 1.42)):
                a = np.radians(angle)
                pennant(body, (side * 0.05, 1.0, -0.22), (side * np.sin(a), np.cos(a), -0.12), long, '#1E7F9E', GILT)


# --- 4: the polisher of mirrors --------------------------------------------------------------------------------------------------


def mirror(body, centre, r, bone=HEAD, lit=0.62, sides=16):
    """Bronze, with eight petals at its rim; its clear side looks ahead."""
    petals = 1 + 0.05 * np.cos(np.arange(sides) / sides * 2 * np.pi * 8)
    rings, tints, levels = [], [], []
    for share, z, tint, shines in ((0.0, 0.012, '#DDF8FF', 1), (0.5, 0.012, '#BFEAF4', 0.8), (0.84, 0.01, '#7FB9D6', 0.55), (0.85, 0.03, '#F3DDA0', 0), (1.0, 0.024, '#C79A4E', 0), (1.0, -0.02, '#8A6530', 0), (0.8, -0.03, '#C79A4E', 0), (0.72, -0.018, '#4A5A5A', 0), (0.2, -0.018, '#6E8078', 0), (0.16, -0.05, '#E9C46A', 0), (0.0, -0.06, '#E9C46A', 0)):
        rings.append(oval(sides, r * share, r * share)[:, [0, 2, 1]] * petals[:, None] + centre + (0, 0, z))
        tints.append(colour(tint))
        levels += [shines * lit] * sides
    body.loft(rings, np.array(tints), bone, kind='trim', shade=0.15, glow=SPIRIT, level=np.array(levels), flip=False)


def shard(body, centre, way, long, wide, lean, bone=HEAD):
    """A splinter as sharp as the day it broke."""
    centre, way = np.asarray(centre, float), unit(np.asarray(way, float))
    side = np.array([way[1], -way[0], 0])
    flat = np.array([(-0.42, -0.1), (-0.3, 0.42), (0.1, 0.5), (0.62, 0.06), (0.16, -0.5)])
    edge = centre + flat[:, :1] * way * long + flat[:, 1:] * side * wide + (0, 0, lean) * flat[:, :1]
    middle = edge.mean(0)
    for z, turned in ((0.012, 1), (-0.012, -1)):
        position = np.concatenate([edge, [middle + (0, 0, z)]])
        tri = [(i, (i + 1) % 5, 5) for i in range(5)]
        a, b, c = (position[k] for k in tri[0])
        flip = np.sign(np.cross(b - a, c - a)[2]) != turned
        tint = np.array([colour(t) for t in ('#FFFFFF', '#9FD8EC', '#E8FBFF', '#FFFFFF', '#6FA6CC', '#5C86B4')])
        body.add(position, tri, tint * (1 if turned > 0 else 0.7), bone, kind='trim', shade=0, flip=bool(flip), glow=SPIRIT, level=np.array([0.9, 0.4, 0.8, 1.0, 0.3, 0.3]))


def glass(body, king):
    """He turned all mirrors to the wall. One has come after him."""
    if not king:
        mirror(body, np.array((0, 1.37, -0.2)), 0.31)
        # He still wears the polisher's cloth before his mouth.
        for height, tall in ((-30.0, 13), ):
            drawn(body, 0.0, height, 40, tall, ('#5B6290', '#3B4068'), HEAD, 0.006, 14, rim='#8C93C0', power=3)
        return
    rng = np.random.default_rng(3)
    for k in range(13):
        a = np.radians(k / 12 * 136 - 68)
        way = np.array([np.sin(a), np.cos(a), 0])
        long = (0.62 if k % 2 else 0.36) * rng.uniform(0.75, 1.3)
        shard(body, np.array((0, 1.45, -0.2)) + way * (0.34 + long * 0.42), way + rng.normal(0, 0.14, 3) * (1, 1, 0), long, rng.uniform(0.13, 0.2), rng.uniform(-0.16, 0.16))
    # A splinter has taken half of his face; others sit in his shoulders.
    shard(body, skull(facing(30.0, 12.0), 1.2)[0], (0.3, 1, 0), 0.3, 0.2, 0)
    for side in (1, -1):
        shard(body, (side * 0.2, 1.16, 0.0), (side * 0.8, 1, 0), 0.34, 0.14, 0.05, CHEST)
        shard(body, (side * 0.25, 1.06, -0.08), (side * 1, 0.3, 0), 0.3, 0.12, -0.05, CHEST)


# --- 5: the ferrywoman -----------------------------------------------------------------------------------------------------------------


def oar(body, low, high, bone=CHEST):
    """Its blade stands in the air."""
    low, high = np.asarray(low, float), np.asarray(high, float)
    way = high - low
    rod(body, [low, low + way * 0.62], 0.017, '#8A6A48')
    lock(body, [low + way * 0.56, low + way * 0.66, low + way * 0.84, high], [0.016, 0.062, 0.08, 0.05], '#A98A5E', bone, 0.2, 6, 6, False, kind='trim')


def ferry(body, king):
    """She waits for the fare, and the river has come with her."""
    coins = colour('#F0C25A')
    for n in range(9):
        share = n / 8 * 2 - 1
        body.ball(trunk(share * 60, 1.115 - 0.22 * (1 - share * share) ** 0.6, 0.02), (0.026, 0.026, 0.012), coins, trunk_bones, 6, 4, kind='trim', shade=0.2)
    if not king:
        # A hat of bamboo leaves, deep as a bell, with water running off it.
        reed, dark = colour('#7C7A52'), colour('#2C3A34')
        ribs = (1 - 0.22 * (np.arange(16) % 2))[:, None]
        drip = np.where(np.arange(16) % 2, 0.045, 0.0)
        rings, tints = [], []
        for r, y, tint, hang in ((0.0, 1.75, reed, 0), (0.08, 1.69, reed, 0), (0.2, 1.57, reed, 0), (0.3, 1.43, mix(reed, dark, 0.4), 0), (0.335, 1.34, dark, 1), (0.3, 1.36, dark * 0.4, 0), (0.1, 1.56, dark * 0.3, 0)):
            ring = oval(16, r, r) + (0, y, -0.02)
            ring[:, 1] -= drip * hang
            # Open before her face.
            ring[:, 1] += 0.1 * smooth(np.cos(np.arange(16) / 8 * np.pi), 0.2, 1) * smooth(r, 0.2, 0.33)
            rings.append(ring)
            tints.append(tint * ribs)
        body.loft(rings, np.array(tints), HEAD, kind='trim', shade=0.6)
        oar(body, (0.42, 0.34, -0.25), (-0.52, 1.98, -0.27))
        return
    # She wears her boat, keel down, where others have a hat.
    count = 13
    s = np.linspace(-1, 1, count)
    rings, tints = [], []
    hull, rim = colour('#3B2A26'), colour('#B98B52')
    for share in s:
        x, y = share * 0.86, 1.65 + 0.42 * abs(share) ** 2.2
        wide = 0.2 * (1 - abs(share) ** 2.6) + 0.012
        deep = 0.17 * (1 - abs(share) ** 3) + 0.012
        # From rim to rim, under the keel, and back along the inside.
        cut = [(wide, 0.0), (wide * 0.9, -deep * 0.5), (0.0, -deep), (-wide * 0.9, -deep * 0.5), (-wide, 0.0), (-wide * 0.85, 0.0), (0.0, -deep * 0.5), (wide * 0.85, 0.0)]
        rings.append([(x, y + up, z - 0.04) for z, up in cut])
        tints.append([rim, hull * 1.3, hull, hull * 1.3, rim, rim, hull * 0.4, rim])
    body.loft(np.array(rings), np.array(tints), HEAD, kind='trim', shade=0.4, ends=(True, True), glow=WATER, level=np.tile([0.25, 0, 0.0, 0, 0.25, 0.25, 0.5, 0.25], count))
    # The awning of mats, and what burns beneath it.
    arch = np.linspace(-1, 1, 9) * np.pi / 2
    mats = ((-0.3, 0.2, '#C9A871'), (-0.26, 0.215, '#5A4A34'), (-0.1, 0.245, '#7A6644'), (-0.1, 0.255, '#C9A871'), (0.1, 0.255, '#C9A871'), (0.1, 0.245, '#7A6644'), (0.26, 0.215, '#5A4A34'), (0.3, 0.2, '#C9A871'))
    rows = [np.stack([np.full(9, x), 1.64 + np.cos(arch) * high, np.sin(arch) * 0.19 - 0.04], 1) for x, high, _ in mats]
    body.loft(np.array(rows), np.array([colour(tint) for _, _, tint in mats]), HEAD, closed=False, double=True, kind='trim', shade=0.3)
    body.ball((0, 1.73, -0.04), (0.25, 0.08, 0.08), '#9FD0FF', HEAD, 7, 5, kind='trim', shade=0, glow=WATER)
    for side in (1, -1):
        x = side * 0.84
        rod(body, [(x, 2.01, -0.04), (x, 1.87, -0.04)], 0.004, '#3A2530', HEAD, 3)
        lantern(body, (x, 1.78, -0.04), 0.075, WATER, HEAD, '#BFE0FF', '#2A3A52', '#4FA3E0', 6)
        oar(body, (-side * 0.34, 0.42, -0.27 - 0.03 * side), (side * 0.62, 1.36, -0.3 - 0.03 * side))


# --- Who wears what --------------------------------------------------------------------------------------------------------------------

SIGNS = {1: reeds, 3: watch, 4: stage, 5: glass, 6: ferry}
LOOKS = {
    1: dict(robe='#7FA04E', robeLow='#1E4A3A', trim='#F0DFA8', inner='#E8E6C4', skin='#DDE6D0', hair='#1C2A24', glow=WOOD, curtain=(12, 70, 0.92), rags=0.26, end=0.9),
    3: dict(robe='#4256A8', robeLow='#141A40', trim='#E9C46A', inner='#C8CCE0', skin='#CDD6E4', hair='#1A1C2A', glow=GOLD, shine=WATER, drop=0.24, mouth=[(-6, -33), (0, -29), (6, -33)], rags=0.1, wide=0.8),
    4: dict(robe='#2FA4C0', robeLow='#123A62', trim='#FFFFFF', inner='#FFFFFF', skin='#F3E9E6', hair='#14141E', glow=SPIRIT, drop=0.66, curtain=(20, 84, 1.06), fall=(0.7, 0.14), mouth=None, wide=0.9),
    5: dict(robe='#9AA0C4', robeLow='#2A2850', trim='#E6F6FF', inner='#5C608C', skin='#E2E8F2', hair='#3A3C58', glow=SPIRIT, drop=0.3, mouth=None, rags=0.24, end=0.9),
    6: dict(robe='#2F6A6E', robeLow='#0E2A4A', trim='#9FB8A8', inner='#C8D4C8', skin='#C9D8CC', hair='#DDE4E6', glow=WATER, drop=0.42, curtain=(14, 70, 0.8), fall=(0.62, 0.14), wide=1.15, rags=0.1, folds=5),
}
KINGS = {
    1: dict(robe='#A89A3A', trim='#FFF0C0'),
    3: dict(robe='#3A3F96', robeLow='#1A0F38', drop=0.42, trim='#F0C25A', wide=1),
    4: dict(robe='#D9E6EE', robeLow='#1E5A8A', trim='#F0C25A', inner='#2FA4C0'),
    5: dict(robe='#5A5C94', robeLow='#140F30', trim='#DDF8FF', drop=0.42),
    6: dict(robe='#1F4A5C', robeLow='#061A38', trim='#B98B52', drop=0.5),
}


def ghost(number):
    return haunt(LOOKS[number], SIGNS[number], False)


def king(number):
    return haunt(LOOKS[number] | KINGS[number], SIGNS[number], True)
