"""The body that all humans have in common: head and face, robe, sleeves, legs."""
import numpy as np

from kit.paint import SPIRIT
from kit.shape import Body, colour, mix, oval, smooth, through
from kit.turn import unit

from .human_rig import ANKLE, HUMAN, SIDES, at, panels

SKIN, LIP, INK, PAPER = '#F2C9A4', '#B5503C', '#1D1A22', '#EFE6D2'
SKULL = np.array([0, 1.345, 0.005])


def skull(d, puff=1.0):
    """The head's surface in a direction: round above, full cheeks, a small chin."""
    d = np.atleast_2d(d)
    x, y, z = d.T
    low = np.clip(-y, 0, 1)
    cheek = np.exp(-(((y + 0.3) / 0.25) ** 2)) * smooth(z, 0.1, 0.9) * 0.045
    x = x * (1 - 0.3 * low**1.8) * (1 + cheek)
    z = z * (1 - 0.12 * low**2) + 0.1 * low**2 + cheek
    return np.stack([x * 0.17, y * 0.172, z * 0.16], 1) * puff + SKULL


def facing(azimuth, height):
    """Degrees to the left and up, seen from the middle of the head, to a direction."""
    a, h = np.radians(azimuth), np.radians(height)
    return np.stack([np.sin(a) * np.cos(h), np.sin(h) + 0 * a, np.cos(a) * np.cos(h)], -1)


def drawn(body, azimuth, height, wide, tall, paint, bones='Bip001 Head', lift=0.0015, sides=14, rim=None, turn=0.0, power=2.0, **more):
    """An oval painted on the face. `rim`: colour at its edge; `paint` may be a pair from top to bottom."""
    ring = oval(sides, wide, tall, power)[:, [0, 2]]
    c, s = np.cos(np.radians(turn)), np.sin(np.radians(turn))
    ring = ring @ np.array([[c, s], [-s, c]])
    spots = np.concatenate([ring, ring * 0.5, [[0, 0]]]) + [azimuth, height]
    d = facing(spots[:, 0], spots[:, 1])
    place = skull(d) + unit(d) * lift
    share = (ring[:, 1] / max(tall, 1e-6) + 1) / 2
    share = np.concatenate([share, share * 0.5 + 0.25, [0.5]])
    tint = mix(paint[1], paint[0], share) if isinstance(paint, tuple) else np.repeat(colour(paint)[None], len(spots), 0)
    if rim is not None:
        tint[:sides] = colour(rim)
    tri = []
    for i in range(sides):
        j = (i + 1) % sides
        tri += [(i, j, sides + j), (i, sides + j, sides + i), (sides + i, sides + j, 2 * sides)]
    return body.add(place, tri, tint, bones, flip=True, shade=more.pop('shade', 0.2), **more)


def stroke(body, spots, wide, paint, bones='Bip001 Head', lift=0.002, **more):
    """A brush stroke on the face through (azimuth, height) spots, thick in its middle."""
    count = max(5, len(spots) * 2)
    way = through(np.array(spots, float), count)
    run = unit(np.gradient(way, axis=0))
    side = np.stack([-run[:, 1], run[:, 0]], 1)
    thick = wide * np.sin(np.linspace(0.12, np.pi - 0.12, count))[:, None] / 2
    d = facing(*np.concatenate([way + side * thick, way - side * thick]).T)
    tri = []
    for i in range(count - 1):
        tri += [(i, i + 1, count + i + 1), (i, count + i + 1, count + i)]
    place = skull(d) + unit(d) * lift
    # Seen from the front whichever way the stroke was drawn.
    a, b, c = place[tri[0][0]], place[tri[0][1]], place[tri[0][2]]
    turned = np.cross(b - a, c - a) @ d[0] < 0
    return body.add(place, tri, paint, bones, flip=bool(turned), shade=0.2, **more)


def head(body, look):
    skin = colour(look.get('skin', SKIN))
    part = body.ball((0, 0, 0), 1, skin, 'Bip001 Head', 18, 13, shape=lambda d: skull(d), kind='skin', shade=0.7)
    d = unit(part['position'] - SKULL)
    # Warm cheeks, a hint of shade below.
    blush = np.exp(-((d[:, 1] + 0.24) ** 2) / 0.022 - (np.abs(d[:, 0]) - 0.55) ** 2 / 0.05) * (d[:, 2] > 0.2)
    part['paint'][:] = mix(skin, look.get('blush', '#E58B6E'), np.clip(blush * 0.75, 0, 1))
    body.loft(
        [oval(10, 0.052, 0.05) + (0, y, z) for y, z in ((1.09, -0.005), (1.14, 0.0), (1.21, 0.005))],
        skin * 0.86,
        'Bip001 Neck',
        kind='skin',
    )
    eye = look.get('eye', '#5A3426')
    for side in (1, -1):
        ear = skull(facing(side * 90.0, -8.0))[0] + (side * 0.006, 0, -0.008)
        body.ball(ear, (0.02, 0.034, 0.024), skin, 'Bip001 Head', 7, 5, kind='skin')
        at_ = side * 25.0
        drawn(body, at_, -7, 8.0, 12.0, (INK, eye), 'Eyes', 0.002, 16)
        drawn(body, at_, -13, 5.0, 4.5, mix(eye, '#FFD9A0', 0.4), 'Eyes', 0.003, 10, rim=eye)
        drawn(body, at_ + 2.6, -2.0, 2.7, 3.6, '#FFFFFF', 'Eyes', 0.0038, 8, shade=0)
        drawn(body, at_ - 2.8, -11.5, 1.4, 1.8, '#FFFFFF', 'Eyes', 0.0038, 6, shade=0)
        # The lash, with a flick outward, and the brow.
        stroke(body, [(at_ - side * 8.6, -1.5), (at_ - side * 3, 5.6), (at_ + side * 4.5, 5.2), (at_ + side * 11.5, -1.0)], 4.4, INK, 'Eyes', 0.0042)
        brow = look.get('brow', 0)
        stroke(body, [(at_ - side * 7, 15 - brow), (at_ + side * 1, 18.5), (at_ + side * 9, 15.5 + brow)], look.get('browWide', 3.0), look.get('hair', INK), lift=0.003, kind='hair')
        if 'Puppet' in body.rig.index:
            drawn(body, at_, -7, 8.6, 12.6, '#E9FFFA', 'Puppet', 0.006, 12, glow=SPIRIT, shade=0)
    nose = skull(facing(0.0, -15.0))[0]
    body.ball(nose + (0, 0, -0.003), (0.011, 0.009, 0.013), mix(skin, '#E9A27E', 0.35), 'Bip001 Head', 6, 4, kind='skin', shade=0.2)
    stroke(body, look.get('mouth', [(-5.5, -30.5), (0, -33), (5.5, -30.5)]), 2.4, LIP, lift=0.0025)
    if 'Puppet' in body.rig.index:
        talisman(body)


def talisman(body):
    """A strip of yellow paper that hangs from the brow over the nose. Its bone hides it on the living."""
    heights = [(40, 0.022), (28, 0.016), (12, 0.016), (-4, 0.021), (-18, 0.03), (-30, 0.05)]
    spots = np.array([skull(facing(0.0, float(h)))[0] + unit(facing(0.0, float(h))) * lift for h, lift in heights])
    body.strip(spots, (0.034, 0, 0), '#F0C95A', 'Puppet', 0.003, kind='paper', shade=0.2)
    front = spots + unit(np.cross((1.0, 0, 0), np.gradient(spots, axis=0))) * -0.004
    for x, first, last, wide in ((0, 0.12, 0.9, 0.0045), (0.014, 0.3, 0.62, 0.003), (-0.014, 0.3, 0.62, 0.003)):
        line = through(front, 12)[int(first * 11) : int(last * 11) + 1]
        body.strip(line + (x, 0, 0.001), (wide, 0, 0), '#B8321F', 'Puppet', 0.001, kind='paper', shade=0.2)
    for share in (0.2, 0.68, 0.86):
        at_ = through(front, 30)[int(share * 29)]
        line = np.array([at_ + (x, -abs(x) * 0.25, 0.001) for x in (-0.02, 0, 0.02)])
        body.strip(line, (0, 0.0035, 0), '#B8321F', 'Puppet', 0.001, kind='paper', shade=0.2)


def hair_cap(body, line, paint, puff=1.1, sheen=0.25, columns=22, rows=7, ripple=0.0):
    """Hair over the skull down to `line`: heights in degrees at azimuths 0, 45, 90, 135, 180."""
    azimuth = np.arange(columns) / columns * 360
    fold = np.abs((azimuth + 180) % 360 - 180)
    edge = np.interp(fold, [0, 25, 45, 70, 90, 135, 180], line)
    share = np.linspace(0, 1, rows)
    rings, tints = [], []
    for s in share:
        height = 90 - (90 - edge) * s
        d = facing(azimuth, height)
        # Thick over the middle, and thin again where it meets the skin.
        size = 1 + (puff - 1) * (0.55 + 0.45 * np.sin(np.pi * min(s * 1.05, 1)))
        size = size + ripple * np.cos(np.radians(azimuth) * 7) * s
        rings.append(skull(d) + (skull(d) - SKULL) * (size - 1)[:, None] if np.ndim(size) else skull(d, 1) + (skull(d) - SKULL) * (size - 1))
        tints.append(mix(paint, mix(paint, '#8FA6C8', 0.55), sheen * 2 * np.exp(-(((s - 0.42) / 0.16) ** 2))))
    rings.append(skull(facing(azimuth, edge + 2)) * 1.0)
    tints.append(colour(paint) * 0.6)
    return body.loft(rings, np.array(tints), 'Bip001 Head', kind='hair', shade=0.6)


def lock(body, points, radii, paint, bones='Bip001 Head', flat=0.5, count=7, sides=6, sheen=True, **more):
    """A strand of hair or a brush of fur: thick, flat, and pointed at its end."""
    part = body.tube(points, radii, paint, bones, sides, count, flat, kind=more.pop('kind', 'hair'), shade=0.6, **more)
    if sheen:
        rows = np.repeat(np.arange(count), sides)
        part['paint'][: len(rows)] = mix(paint, mix(paint, '#8FA6C8', 0.5), 0.45 * np.exp(-(((rows / count - 0.35) / 0.2) ** 2)))
    return part


# --- The robe -------------------------------------------------------------------------------------------

# Height, half width, half depth, place ahead.
TRUNK = np.array(
    [
        (0.70, 0.138, 0.118, 0.0),
        (0.77, 0.126, 0.108, 0.0),
        (0.83, 0.115, 0.098, 0.0),
        (0.90, 0.122, 0.102, 0.002),
        (0.97, 0.136, 0.11, 0.004),
        (1.04, 0.142, 0.107, 0.0),
        (1.09, 0.128, 0.092, -0.004),
        (1.125, 0.09, 0.072, -0.004),
        (1.15, 0.062, 0.058, 0.0),
    ]
)


def trunk(azimuth, height, lift=0.0):
    """A place on the clothed trunk."""
    wide, deep, ahead = (np.interp(height, TRUNK[:, 0], TRUNK[:, k]) for k in (1, 2, 3))
    a = np.radians(azimuth)
    return np.stack([np.sin(a) * (wide + lift), np.broadcast_to(height, np.shape(a)), np.cos(a) * (deep + lift) + ahead], -1)


def trunk_bones(position):
    y = position[:, 1]
    hips, chest = 1 - smooth(y, 0.76, 0.88), smooth(y, 0.88, 1.0)
    return {'Bip001': hips, 'Bip001 Spine': np.clip(1 - hips - chest, 0, 1), 'Bip001 Chest': chest}


def band(body, spots, wide, paint, lift=0.006, thick=0.008, bones=trunk_bones, **more):
    """A border of cloth on the trunk, through (azimuth, height) spots."""
    way = through(np.array(spots, float), max(6, 2 * len(spots)))
    place = trunk(way[:, 0], way[:, 1], lift)
    out = unit(place * (1, 0, 1) + (0, 0.02, 0))
    across = unit(np.cross(out, np.gradient(place, axis=0))) * wide / 2
    return body.strip(place, across, paint, _spread(bones, place), thick, **more)


def _spread(bones, place):
    """Shares for a strip: four corners for each point of the way, and one for each end."""
    shares = bones(place)
    return {k: np.concatenate([np.repeat(v, 4), v[:1], v[-1:]]) for k, v in shares.items()}


def skirt_bones(position):
    """From the hips to the four panels, by side and by height."""
    x, y, z = position.T
    turn = np.arctan2(x, z)
    out = {}
    out['Bip001'] = smooth(y, 0.66, 0.79)
    lower = 1 - smooth(y, 0.47, 0.62)
    shares = {}
    for name, way in panels():
        apart = np.abs((turn - np.arctan2(way[0], way[2]) + np.pi) % (2 * np.pi) - np.pi)
        shares[name] = np.clip(1 - apart / 1.45, 0, None) ** 1.5
    total = sum(shares.values())
    for name, share in shares.items():
        share = share / total * (1 - out['Bip001'])
        out[f'{name} 1'], out[f'{name} 2'] = share * (1 - lower), share * lower
    return out


def skirt(body, look, hem=0.33, flare=0.25, folds=8, deep=0.055, columns=24, top=0.84):
    main, trim = colour(look['robe']), colour(look['trim'])
    share = np.array([0, 0.1, 0.22, 0.38, 0.55, 0.72, 0.87])
    rings, tints = [], []
    a = np.arange(columns) / columns * 2 * np.pi

    def ring(s, out=0.0):
        y = top + (hem - top) * s
        wide = 0.117 + (flare - 0.117) * s**0.8
        wave = 1 + deep * np.cos(folds * a) * smooth(s, 0.05, 0.8)
        return np.stack([np.sin(a) * (wide + out) * wave, np.full(columns, y), np.cos(a) * (wide * 0.93 + out) * wave], 1)

    shadow = look.get('robeLow', None)
    for s in share:
        rings.append(ring(s))
        fold = 1 - 0.2 * (1 - np.cos(folds * a)) / 2 * smooth(s, 0.05, 0.8)
        base = main if shadow is None else mix(main, shadow, smooth(s, 0.2, 1))
        tints.append(base * fold[:, None])
    rings += [ring(0.87), ring(0.94, 0.003), ring(1.0, 0.003), ring(0.99, -0.012), ring(0.8, -0.02)]
    tints += [np.repeat(c[None], columns, 0) for c in (trim, trim, trim * 0.9, main * 0.35, main * 0.25)]
    return body.loft(rings, np.array(tints), skirt_bones)


def robe(body, look):
    main, trim, inner = colour(look['robe']), colour(look['trim']), colour(look.get('inner', PAPER))
    rings, tints = [], []
    for y, wide, deep, ahead in TRUNK[2:]:
        rings.append(oval(20, wide, deep) + (0, y, ahead))
        tints.append(main)
    body.loft(rings, np.array(tints), trunk_bones)
    # The collar crosses over the breast, left over right.
    over = [(172, 1.14), (120, 1.135), (72, 1.115), (38, 1.06), (8, 0.985), (-26, 0.9), (-40, 0.85)]
    under = [(-172, 1.14), (-120, 1.135), (-72, 1.115), (-38, 1.06), (-12, 1.0), (6, 0.95)]
    band(body, under, 0.044, inner, 0.003)
    band(body, under, 0.03, trim, 0.006)
    band(body, [(a, h + 0.012) for a, h in over[:5]], 0.04, inner, 0.005)
    band(body, over, 0.036, trim, 0.011)


def belt(body, paint, knot=None, height=0.838, wide=0.05):
    rings = []
    for dy, lift in ((-0.5, 0.002), (-0.42, 0.013), (0.42, 0.013), (0.5, 0.002)):
        a = np.arange(20) * 18.0
        rings.append(trunk(a, height + dy * wide, lift))
    body.loft(rings, paint, {'Bip001': 0.6, 'Bip001 Spine': 0.4}, kind='trim')
    if knot:
        place = trunk(0.0, height, 0.02)
        body.ball(place, (0.024, 0.02, 0.014), knot, {'Bip001': 0.6, 'Bip001 Spine': 0.4}, 8, 6, kind='trim')


def sleeve(body, look, side, letter, drop=0.27, columns=12):
    """Wide sleeves, cut like a sail: tight at the shoulder, hanging far below the wrist."""
    main, trim, inner = colour(look['robe']), colour(look['trim']), colour(look.get('inner', PAPER))
    # Upper edge, lower edge, half depth, and how far the ring hangs free of the arm.
    cuts = [
        ((0.098, 1.128), (0.108, 0.985), 0.064, 0),
        ((0.150, 1.108), (0.140, 0.965), 0.064, 0),
        ((0.205, 1.058), (0.172, 0.925), 0.06, 0),
        ((0.262, 1.002), (0.212, 0.868), 0.06, 0.1),
        ((0.315, 0.948), (0.268, 0.80 - drop * 0.2), 0.062, 0.5),
        ((0.362, 0.900), (0.325, 0.75 - drop * 0.5), 0.062, 0.9),
        ((0.398, 0.862), (0.372, 0.745 - drop * 0.72), 0.06, 1),
        ((0.398, 0.862), (0.372, 0.745 - drop * 0.72), 0.06, 1),
        ((0.424, 0.836), (0.402, 0.74 - drop * 0.85), 0.06, 1),
        ((0.420, 0.826), (0.398, 0.75 - drop * 0.83), 0.046, 1),
        ((0.375, 0.855), (0.335, 0.78 - drop * 0.5), 0.04, 0.9),
    ]
    tints = [main] * 7 + [trim] * 2 + [inner * 0.8, inner * 0.3]
    rings, free = [], []
    a = np.arange(columns) / columns * 2 * np.pi
    for top, low, deep, hang in cuts:
        top, low = np.array((*top, 0.0)), np.array((*low, 0.0))
        centre, half = (top + low) / 2, (low - top) / 2
        ring = centre + np.cos(a)[:, None] * half + np.sin(a)[:, None] * (0, 0, deep) + (0, 0, -0.006)
        rings.append(ring * (side, 1, 1))
        free.append(hang * (np.cos(a) + 1) / 2 * np.linalg.norm(half) * 2 / 0.3)
    position = np.concatenate(rings)
    # The last ring closes the sleeve deep inside.
    position = np.concatenate([position, rings[-1].mean(0)[None]])
    free = np.clip(np.concatenate([*free, [0.3]]), 0, 1)
    along = np.abs(position[:, 0])
    upper = 1 - smooth(along, 0.2, 0.3)
    chest = 1 - smooth(along, 0.09, 0.155)
    first, second = smooth(free, 0.12, 0.5), smooth(free, 0.5, 0.95)
    arm = 1 - first
    bones = {
        'Bip001 Chest': chest * arm,
        f'Bip001 {letter} UpperArm': (1 - chest) * upper * arm,
        f'Bip001 {letter} Forearm': (1 - chest) * (1 - upper) * arm,
        f'Sleeve {letter} 1': first * (1 - second),
        f'Sleeve {letter} 2': first * second,
    }
    body.loft(rings, np.array(tints), bones, ends=(False, True), shade=0.8)


def hand(body, look, side, letter):
    skin = look.get('skin', SKIN)
    name = f'Bip001 {letter} Hand'
    body.ball(at((0.418, 0.793, 0.006), side), (0.03, 0.037, 0.026), skin, name, 8, 6, kind='skin')
    body.ball(at((0.412, 0.792, 0.034), side), (0.013, 0.021, 0.014), skin, name, 6, 4, kind='skin')


def leg(body, look, side, letter):
    cloth, boot = colour(look.get('trousers', PAPER)), colour(look.get('boots', '#2B2A33'))
    thigh, calf, foot = (f'Bip001 {letter} {n}' for n in ('Thigh', 'Calf', 'Foot'))
    rings = []
    for y, x, z, r in ((0.62, 0.074, 0.0, 0.066), (0.46, 0.077, 0.008, 0.066), (0.36, 0.079, 0.01, 0.064), (0.24, 0.081, 0.0, 0.066), (0.19, 0.082, -0.006, 0.058)):
        rings.append(oval(9, r, r) + at((x, y, z), side))

    def bones(position):
        low = 1 - smooth(position[:, 1], 0.34, 0.45)
        return {thigh: 1 - low, calf: low}

    body.loft(rings, cloth, bones, kind='cloth')
    shaft = [oval(9, r, r * 1.08) + at((0.082, y, z), side) for y, r, z in ((0.215, 0.056, -0.008), (0.205, 0.062, -0.008), (0.12, 0.05, -0.014), (0.07, 0.05, -0.01))]
    body.loft(shaft, np.array([mix(boot, PAPER, 0.55), boot, boot, boot * 0.9]), {calf: 0.7, foot: 0.3}, kind='trim')

    def sole(d):
        d = d.copy()
        d[:, 1] = np.maximum(d[:, 1], -0.62)
        d[:, 0] *= 1 + 0.12 * d[:, 2]
        # Cloth shoes turn up a little at the tip.
        d[:, 1] += 0.35 * smooth(d[:, 2], 0.5, 1)
        return d

    body.ball(at((0.084, 0.036, 0.028), side), (0.047, 0.058, 0.098), boot, foot, 10, 7, shape=sole, kind='trim')


def figure(look):
    body = Body(HUMAN)
    head(body, look)
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, look.get('drop', 0.27))
        hand(body, look, side, letter)
        if not look.get('ghost'):
            leg(body, look, side, letter)
    return body
