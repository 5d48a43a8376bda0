"""The ghosts: what the town has forgotten, in torn cloth, without feet, with eyes that shine."""
import numpy as np

from kit.paint import FIRE, LANTERN, RAGE, SPIRIT
from kit.shape import Body, colour, mix, oval, smooth, through
from kit.turn import unit

from .figure import SKULL, banner, belt, drawn, facing, hair_cap, hand, lock, robe, skull, sleeve, stroke, trunk
from .ghost_rig import GHOST
from .human_rig import SIDES

HEAD = 'Bip001 Head'


def face(body, skin, glow, eye=(9.0, 13.0), apart=25.0, mouth=None, slant=0.0, kind='skin'):
    """A pale face whose eyes are light."""
    part = body.ball((0, 0, 0), 1, skin, HEAD, 16, 12, shape=lambda d: skull(d), kind=kind, shade=0.7)
    d = unit(part['position'] - SKULL)
    # Hollows around the eyes.
    for side in (1, -1):
        near = np.exp(-np.sum((d - facing(side * apart, -6.0)) ** 2, 1) / 0.035)
        part['paint'][:] = mix(part['paint'], mix(skin, '#3B4668', 0.75), np.clip(near * 0.85, 0, 1))
        at_ = side * apart
        drawn(body, at_, -7, eye[0] * 1.2, eye[1] * 1.16, '#141522', 'Eyes', 0.002, 14, shade=0, turn=side * slant)
        drawn(body, at_, -7, eye[0] * 0.78, eye[1] * 0.8, '#FFFFFF', 'Eyes', 0.004, 14, glow=glow, shade=0, turn=side * slant)
    if mouth:
        stroke(body, mouth, 3.4, '#23182B', lift=0.0025)
    body.loft([oval(10, 0.05, 0.048) + (0, y, z) for y, z in ((1.09, -0.005), (1.14, 0.0), (1.21, 0.005))], colour(skin) * 0.8, 'Bip001 Neck', kind=kind)


def train_bones(position):
    """The hips, then the links of the train, by height."""
    y = position[:, 1]
    a, b, c = 1 - smooth(y, 0.62, 0.76), 1 - smooth(y, 0.40, 0.54), 1 - smooth(y, 0.17, 0.32)
    return {'Bip001': 1 - a, 'Train 1': a * (1 - b), 'Train 2': a * b * (1 - c), 'Train 3': a * b * c}


def train(body, profile, paint, low, columns=18, folds=6, deep=0.08, rags=0.2, seed=1, glow=SPIRIT, gleam=0.35, behind=0.0):
    """What ghosts have for legs: cloth that thins out into rags, and shines faintly where it ends.

    profile: (height, half width, place ahead). behind: how much longer it is at the back.
    """
    rng = np.random.default_rng(seed)
    count = 9
    rows = through(np.array(profile, float), count)
    a = np.arange(columns) / columns * 2 * np.pi
    # Rags of two or three corners each, with deep tears between them.
    tears = rags * rng.uniform(0.25, 1.0, columns)
    tears[rng.permutation(columns)[: columns // 3]] = -rags * 0.35
    back = behind * (1 - np.cos(a)) / 2
    rings, tints, levels = [], [], []
    for i, (y, r, ahead) in enumerate(rows):
        s = i / (count - 1)
        wave = 1 + deep * np.cos(folds * a + 3 * s) * smooth(s, 0.05, 0.6)
        # Flat at its end, so that nobody behind looks into a pipe.
        flat = np.interp(s, [0, 0.35, 1], [0.94, 0.88, 0.34])
        ring = np.stack([np.sin(a) * r * wave, np.full(columns, y), np.cos(a) * r * flat * wave + ahead], 1)
        ring[:, 1] -= back * s * 0.35
        ring[:, 2] -= back * s * s
        if i == count - 1:
            ring[:, 1] -= tears
        rings.append(ring)
        fold = 1 - 0.28 * (1 - np.cos(folds * a + 3 * s)) / 2 * smooth(s, 0.05, 0.6)
        tints.append(mix(paint, low, smooth(s, 0.1, 0.95)) * fold[:, None])
        levels.append(np.full(columns, gleam * smooth(s, 0.45, 1) ** 1.3))
    # The inside, seen when it flies up.
    for k, size in ((count - 1, 0.93), (count - 4, 0.85)):
        centre = rings[k].mean(0)
        rings.append(centre + (rings[k] - centre) * (size, 1, size))
        tints.append(np.repeat(colour(low)[None] * 0.4, columns, 0))
        levels.append(np.full(columns, gleam * 0.4 * (k == count - 1)))
    return body.loft(rings, np.array(tints), train_bones, ends=(False, True), shade=0.7, glow=glow, level=np.concatenate(levels))


def hair_bones(position):
    y = position[:, 1]
    a, b, c = 1 - smooth(y, 1.26, 1.38), 1 - smooth(y, 1.04, 1.18), 1 - smooth(y, 0.80, 0.95)
    return {HEAD: 1 - a, 'Hair 1': a * (1 - b), 'Hair 2': a * b * (1 - c), 'Hair 3': a * b * c}


def long_hair(body, paint, bottom=0.62, wide=0.15, columns=12, seed=3, sheen=0.3):
    """A heavy fall of hair down the back, uneven at its end."""
    rng = np.random.default_rng(seed)
    rings, tints = [], []
    a = np.arange(columns) / columns * 2 * np.pi
    for i, s in enumerate(np.linspace(0, 1, 7)):
        y = 1.40 + (bottom - 1.40) * s
        w = np.interp(s, [0, 0.25, 0.6, 0.9, 1], [0.13, wide, wide * 1.06, wide * 0.8, wide * 0.5])
        thick = np.interp(s, [0, 0.3, 0.9, 1], [0.05, 0.05, 0.035, 0.012])
        back = np.interp(s, [0, 0.2, 0.45, 1], [-0.125, -0.165, -0.175, -0.185])
        ring = np.stack([np.sin(a) * w, np.full(columns, y), np.cos(a) * thick + back + 0.035 * (np.sin(a) ** 2)], 1)
        if i == 6:
            ring[:, 1] -= rng.uniform(0, 0.12, columns)
        rings.append(ring)
        strands = 1 - 0.3 * (np.arange(columns) % 2)
        tint = mix(paint, mix(paint, '#8FA6C8', 0.5), sheen * 1.6 * np.exp(-(((s - 0.3) / 0.15) ** 2)))
        tints.append(tint * strands[:, None])
    return body.loft(rings, np.array(tints), hair_bones, ends=(True, True), kind='hair', shade=0.5)


def parted_hair(body, paint):
    """Hair that parts at the nape and falls over both shoulders: whoever plays a king looks at its back, and past it."""
    for side in (1, -1):
        # From the parting outward; each strand begins under the one above it.
        for azimuth, height, x, tip, thick in ((168, 24, 0.094, 0.98, 0.062), (134, 26, 0.15, 0.9, 0.064)):
            root = skull(facing(side * float(azimuth), float(height)), 0.97)[0]
            way = [root, (side * x * 0.9, 1.19, -0.165), (side * (x + 0.022), 1.05, -0.172), (side * (x + 0.034), (1.05 + tip) / 2, -0.176), (side * (x + 0.008), tip, -0.186)]
            lock(body, way, np.array([0.3, 1, 0.95, 0.66, 0.03]) * thick, paint, hair_bones, 0.42, 7, 5, up=(0, 0, 1))


def back_sash(body, paint, tip, edge):
    """A broad sash, knotted behind, whose ends lie on the train."""
    belt(body, paint, wide=0.085)
    hold = {'Bip001': 0.6, 'Bip001 Spine': 0.4}
    knot = trunk(180.0, 0.838, 0.03)
    for side in (1, -1):
        loop = [knot, knot + (side * 0.066, 0.034, -0.02), knot + (side * 0.136, 0.004, 0.008)]
        body.tube(loop, [0.012, 0.046, 0.03], paint, hold, 6, 4, 0.4, up=(0, 0, 1), kind='trim', shade=0.4)
        share = np.linspace(0, 1, 6)
        way = np.stack([side * (0.02 + 0.07 * share), 0.82 - (0.56 if side > 0 else 0.46) * share, knot[2] - 0.01 - 0.24 * share**0.8], 1)
        banner(body, way, np.linspace(0.05, 0.085, 6), paint, train_bones, tip, slant=side)
    body.ball(knot - (0, 0, 0.02), (0.03, 0.036, 0.026), edge, hold, 6, 5, kind='trim', shade=0.2)


def curtain(body, paint, side, letter, inner=8.0, outer=64.0, bottom=1.0):
    """A flat lock before the face, from the parting to the breast."""
    points = [
        skull(facing(side * (inner * 0.4 + 2), 66.0), 1.09)[0],
        skull(facing(side * (inner + outer) * 0.42, 30.0), 1.14)[0],
        skull(facing(side * (inner + outer) * 0.52, -12.0), 1.13)[0],
        (side * 0.125, 1.17, 0.115),
        (side * 0.118, bottom, 0.125),
    ]
    part = lock(body, points, [0.03, 0.062, 0.058, 0.04, 0.004], paint, HEAD, 0.32, 8, 6)
    low = 1 - smooth(part['position'][:, 1], 1.18, 1.36)
    part['weights'][:] = 0
    part['weights'][:, body.rig.index[HEAD]] = 1 - low
    part['weights'][:, body.rig.index[f'Lock {letter}']] = low


# --- 5001: the wraith ----------------------------------------------------------------------------------------------


def floating(body, points, radii, paint, bone, **more):
    """A strand that drifts as if in water: fixed at the head, moved by a bone farther out."""
    part = lock(body, points, radii, paint, HEAD, 0.45, 7, 6, **more)
    root = np.asarray(points[0], float)
    away = smooth(np.linalg.norm(part['position'] - root, axis=1), 0.08, 0.3)
    part['weights'][:] = 0
    part['weights'][:, body.rig.index[HEAD]] = 1 - away
    part['weights'][:, body.rig.index[bone]] = away


def wraith():
    """Nobody knows its name. A child's height, hair like ink in water, and two lights that look for you."""
    body = Body(GHOST)
    cloth, low, hair = colour('#8FB0C8'), colour('#35587C'), '#222A40'
    look = dict(robe=cloth, robeLow='#5D83A6', trim='#D5E6EC', inner='#A9BCC9', skin='#D6E8EA')
    face(body, '#DCEBEC', SPIRIT, (10.5, 14.0), 23.0, [(-3.5, -33), (0, -31), (3.5, -33)])
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, 0.4, 0.09)
        hand(body, look, side, letter)
        curtain(body, hair, side, letter, 26 if side > 0 else 4, 86 if side > 0 else 52, 0.94)
        # Strands that swing out and sink again, as under water.
        for az, el, out, fall, wide, bone in ((74, 22, 0.15, 0.34, 0.05, f'Lock {letter}'), (112, 8, 0.19, 0.42, 0.058, 'Hair 2'), (146, -2, 0.17, 0.52, 0.06, 'Hair 2')):
            start = skull(facing(side * float(az), float(el)), 1.0)[0]
            way = unit((start - SKULL) * (1, 0, 1))
            floating(body, [start, start + way * out * 0.6 + (0, 0.01, 0), start + way * out - (0, fall * 0.4, 0), start + way * (out + 0.1) - (0, fall, 0)], [0.05, wide, wide * 0.7, 0.003], hair, bone)
    hair_cap(body, [50, 46, 40, 4, -20, -44, -50], hair, 1.14, columns=18, rows=6, ripple=0.012)
    long_hair(body, hair, 0.7, 0.165)
    train(body, [(0.84, 0.117, 0), (0.7, 0.16, 0), (0.52, 0.175, -0.02), (0.34, 0.14, -0.07), (0.16, 0.08, -0.14)], cloth, low, 16, 5, 0.1, 0.24, seed=5, gleam=0.55)
    return body


# --- 2002 and 3002: the woman who sold lanterns -----------------------------------------------------------------------


def lantern(body, centre, size, glow, bone, paper='#F6D9A0', rim='#6B2A22', tassel='#C0392B', columns=8):
    """A round paper lantern that shines; the hook is above, the tassel below."""
    centre = np.asarray(centre, float)
    rings, tints, glows = [], [], []
    for y, r, part in ((0.62, 0.0, 1), (0.62, 0.34, 1), (0.5, 0.4, 1), (0.5, 0.42, 0), (0.25, 0.86, 0), (0.0, 1.0, 0), (-0.25, 0.86, 0), (-0.5, 0.42, 0), (-0.5, 0.4, 1), (-0.62, 0.34, 1), (-0.62, 0.0, 1)):
        rings.append(oval(columns, r * size, r * size) + centre + (0, y * size, 0))
        tints.append(colour(rim) if part else colour(paper))
        glows += [0 if part else 1] * columns
    body.loft(rings, np.array(tints), bone, kind='trim', shade=0, glow=glow, level=np.array(glows))
    lock(body, [centre + (0, -0.6 * size, 0), centre + (0, -1.0 * size, 0), centre + (0, -1.7 * size, 0)], [0.1 * size, 0.2 * size, 0.1 * size], tassel, bone, 1, 4, 5, False, kind='trim')


def spark(body, centre, size, glow, bones, paper='#FFB070'):
    """A lantern too small to have details."""
    centre = np.asarray(centre, float)
    rings = [oval(5, r * size, r * size) + centre + (0, y * size, 0) for r, y in ((0.45, 0.62), (1.0, 0.0), (0.45, -0.62))]
    body.loft(rings, paper, bones, ends=(True, True), kind='trim', shade=0, glow=glow)


def bride():
    body = Body(GHOST)
    red, low = colour('#A3283A'), colour('#4A1A3A')
    look = dict(robe=red, trim='#E0B45A', inner='#F1DFC8', skin='#E3DCD6')
    face(body, '#E6DEDA', LANTERN, (8.0, 11.0), 24.0, [(-4.5, -30), (0, -32.5), (4.5, -30)], 8)
    for side in (1, -1):
        drawn(body, side * 34.0, -24, 8, 6, '#D9788A', HEAD, 0.0016, 10, rim='#E6DEDA')
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, 0.38)
        hand(body, look, side, letter)
        curtain(body, '#1A1420', side, letter, 16, 74, 0.92)
    hair_cap(body, [44, 38, 32, 0, -20, -44, -50], '#1A1420', 1.12, columns=18, rows=6)
    long_hair(body, '#1A1420', 0.56, 0.165)
    train(body, [(0.84, 0.117, 0), (0.68, 0.17, 0), (0.48, 0.215, -0.02), (0.28, 0.235, -0.06), (0.1, 0.22, -0.12)], red, low, 20, 8, 0.09, 0.14, 7, LANTERN, 0.3, 0.3)
    # A wedding veil, thrown back, and combs of gold.
    veil = colour('#C8323F')
    rings, tints = [], []
    for s in np.linspace(0, 1, 7):
        a = np.radians(np.linspace(-112, 112, 14) + 180)
        height = np.interp(s, [0, 0.3, 0.6, 1], [1.53, 1.45, 1.25, 0.98])
        wide = np.interp(s, [0, 0.3, 0.6, 1], [0.12, 0.205, 0.215, 0.25])
        rings.append(np.stack([np.sin(a) * wide, np.full(14, height) - 0.05 * s * (np.arange(14) % 2), np.cos(a) * wide * 0.98 - 0.01], 1))
        tints.append(mix(veil, '#7A1D33', s))
    rings += [rings[-1] * (1.005, 1, 1.005), rings[-1] * (1.02, 1, 1.02) - (0, 0.035, 0)]
    tints += [colour('#E9C46A')] * 2
    body.loft(rings, np.array(tints), hair_bones, closed=False, double=True, kind='trim', shade=0.4)
    for n, (x, y) in enumerate(((0, 1.28), (0.1, 1.18), (-0.1, 1.18), (0, 1.08))):
        body.ball((x, y, -0.218 + 0.4 * x * x), (0.03, 0.03, 0.012), '#E9C46A', hair_bones, 6, 4, kind='trim', shade=0.2)
    for side in (1, -1):
        for k, (az, el, r) in enumerate(((30, 50, 0.026), (52, 42, 0.022), (72, 32, 0.018))):
            body.ball(skull(facing(side * float(az), float(el)), 1.17)[0], (r, r, r * 0.8), '#E9C46A' if k % 2 == 0 else '#F3ECD9', HEAD, 7, 5, kind='trim', shade=0.2)
    body.ball(skull(facing(0.0, 56.0), 1.18)[0], (0.036, 0.036, 0.02), '#E9C46A', HEAD, 8, 6, kind='trim', shade=0.2)
    body.ball(skull(facing(0.0, 54.0), 1.25)[0], (0.016, 0.016, 0.01), '#C0392B', HEAD, 6, 4, kind='trim', shade=0)
    # The two lanterns nobody bought hang from her hairpins.
    for side, letter in SIDES:
        x = side * 0.33
        body.tube([skull(facing(side * 60.0, 48.0), 1.08)[0], (side * 0.24, 1.585, -0.02), (x, 1.61, -0.02)], [0.01, 0.009, 0.006], '#E9C46A', HEAD, 5, kind='trim')
        body.tube([(x, 1.61, -0.02), (x, 1.48, -0.02)], [0.004, 0.004], '#3A2530', f'Lamp {letter}', 4, kind='trim')
        lantern(body, (x, 1.41, -0.02), 0.078, LANTERN, f'Lamp {letter}')
    return body


def king():
    body = Body(GHOST)
    red, low = colour('#B02A2E'), colour('#2A1030')
    look = dict(robe=red, trim='#F0C25A', inner='#2A1628', skin='#F0E6E2')
    face(body, '#F0E8E6', RAGE, (10.5, 9.0), 25.0, [(-7, -28), (0, -33), (7, -28)], 22)
    # The painted brow of a queen on the stage.
    for side in (1, -1):
        stroke(body, [(side * 12, 10), (side * 26, 17), (side * 42, 20)], 4.0, '#7A1420', lift=0.003)
        drawn(body, side * 36.0, -10, 14, 9, '#E0566A', HEAD, 0.0016, 12, rim='#F0E8E6')
    drawn(body, 0.0, 24.0, 3.2, 6.5, '#FF5A3C', HEAD, 0.003, 8, glow=RAGE, shade=0)
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, 0.48)
        hand(body, look, side, letter)
        curtain(body, '#150E18', side, letter, 22, 84, 0.84)
    hair_cap(body, [42, 38, 32, 0, -20, -44, -50], '#150E18', 1.12, columns=18, rows=6)
    parted_hair(body, '#150E18')
    back_sash(body, '#F0C25A', '#C8642E', '#FFE9B0')
    train(body, [(0.84, 0.117, 0), (0.68, 0.19, 0), (0.46, 0.25, -0.03), (0.24, 0.28, -0.08), (0.04, 0.26, -0.15)], red, low, 20, 9, 0.1, 0.18, 9, RAGE, 0.45, 0.45)
    # Hair that stands like the boughs of a dead tree, and in every fork a lamp.
    hair = '#1C1220'
    for side, letter in SIDES:
        bough = [skull(facing(side * 30.0, 62.0), 1.05)[0], (side * 0.14, 1.68, -0.05), (side * 0.25, 1.78, -0.06), (side * 0.33, 1.84, -0.04), (side * 0.36, 1.95, -0.03)]
        lock(body, bough, [0.05, 0.045, 0.036, 0.024, 0.004], hair, HEAD, 0.85, 7, 6)
        lock(body, [(side * 0.2, 1.74, -0.055), (side * 0.29, 1.73, -0.03), (side * 0.35, 1.63, -0.02)], [0.03, 0.022, 0.006], hair, HEAD, 0.85, 5, 5)
        lock(body, [(side * 0.12, 1.66, -0.05), (side * 0.12, 1.79, -0.08), (side * 0.16, 1.94, -0.09)], [0.036, 0.026, 0.004], hair, HEAD, 0.85, 5, 5)
        x = side * 0.33
        body.tube([(x, 1.66, -0.02), (x, 1.5, -0.02)], [0.004, 0.004], '#3A2530', f'Lamp {letter}', 4, kind='trim')
        lantern(body, (x, 1.42, -0.02), 0.085, RAGE, f'Lamp {letter}', '#FF9A6A')
        for place, r in (((0.25, 1.87, -0.06), 0.048), ((0.37, 2.0, -0.03), 0.036), ((0.16, 1.99, -0.09), 0.04)):
            spark(body, np.array(place) * (side, 1, 1), r, FIRE, HEAD)
    lantern(body, (0, 1.68, 0.0), 0.075, RAGE, HEAD, '#FF9A6A')
    return body

