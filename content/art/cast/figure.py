"""The body that all humans have in common: head and face, robe, sleeves, legs."""
import numpy as np

from kit.paint import SPIRIT
from kit.shape import Body, colour, mix, oval, smooth, through
from kit.turn import unit

from .human_rig import HUMAN, SIDES, at, panels

SKIN, LIP, INK, PAPER = '#FFD2AE', '#B5503C', '#1D1A22', '#EFE6D2'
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


def drawn(body, azimuth, height, wide, tall, paint, bones='Bip001 Head', lift=0.0015, sides=12, rim=None, turn=0.0, power=2.0, **more):
    """An oval painted on the face. `paint` may be a pair from top to bottom, `rim` the colour at its edge."""
    ring = oval(sides, wide, tall, power)[:, [0, 2]]
    c, s = np.cos(np.radians(turn)), np.sin(np.radians(turn))
    ring = ring @ np.array([[c, s], [-s, c]])
    spots = np.concatenate([ring, [[0, 0]]]) + [azimuth, height]
    d = facing(spots[:, 0], spots[:, 1])
    # The middle stands out a little, or the flat oval would sink into the round cheek.
    place = skull(d) + unit(d) * np.append(np.full(sides, lift), lift + (wide / 57) ** 2 * 0.06)[:, None]
    share = np.append((ring[:, 1] / max(tall, 1e-6) + 1) / 2, 0.5)
    tint = mix(paint[1], paint[0], share) if isinstance(paint, tuple) else np.repeat(colour(paint)[None], sides + 1, 0)
    if rim is not None:
        tint[:sides] = colour(rim)
    tri = [(i, (i + 1) % sides, sides) for i in range(sides)]
    return body.add(place, tri, tint, bones, flip=True, shade=more.pop('shade', 0.15), **more)


def stroke(body, spots, wide, paint, bones='Bip001 Head', lift=0.002, **more):
    """A brush stroke on the face through (azimuth, height) spots, thick in its middle."""
    count = max(5, len(spots) + 2)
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


def eyes(body, look):
    """Large, round and a little sleepy at the outer corner."""
    eye = look.get('eye', '#5A3426')
    for side in (1, -1):
        x = side * 25.0
        drawn(body, x, -7, 8.2, 12.2, (INK, eye), 'Eyes', 0.002, 14)
        drawn(body, x, -13, 5.2, 4.6, mix(eye, '#FFD9A0', 0.45), 'Eyes', 0.0046, 8, rim=eye)
        drawn(body, x + 2.6, -2.0, 2.9, 3.8, '#FFFFFF', 'Eyes', 0.006, 7, shade=0)
        drawn(body, x - 2.8, -11.5, 1.5, 1.9, '#FFFFFF', 'Eyes', 0.0062, 5, shade=0)
        # The lash, with a flick outward, and the brow.
        stroke(body, [(x - side * 8.6, -1.5), (x - side * 3, 5.6), (x + side * 4.5, 5.2), (x + side * 11.5, -1.0)], 4.6, INK, 'Eyes', 0.005)
        brow = look.get('brow', 0)
        stroke(body, [(x - side * 7, 15 - brow), (x + side * 1, 18.5), (x + side * 9, 15.5 + brow)], look.get('browWide', 3.2), look.get('hair', INK), lift=0.003, kind='hair')


def head(body, look):
    skin = colour(look.get('skin', SKIN))
    part = body.ball((0, 0, 0), 1, skin, 'Bip001 Head', 16, 12, shape=lambda d: skull(d), kind='skin', shade=0.28)
    d = unit(part['position'] - SKULL)
    # Warm cheeks, and some shade under the chin.
    blush = np.exp(-((d[:, 1] + 0.26) ** 2) / 0.022 - (np.abs(d[:, 0]) - 0.56) ** 2 / 0.05) * (d[:, 2] > 0.2)
    part['paint'][:] = mix(skin, look.get('blush', '#F0886A'), np.clip(blush * 0.85, 0, 1))
    if 'shaved' in look:
        edge = np.interp(np.abs(np.degrees(np.arctan2(d[:, 0], d[:, 2]))), [0, 40, 70, 95, 180], [0.72, 0.66, 0.4, -0.02, -0.5])
        part['paint'][:] = mix(part['paint'], look['shaved'], smooth(d[:, 1] - edge, -0.06, 0.12))
    part['paint'][:] *= (1 - 0.25 * smooth(-d[:, 1], 0.75, 1))[:, None]
    body.loft([oval(8, 0.052, 0.05) + (0, y, z) for y, z in ((1.09, -0.005), (1.21, 0.005))], skin * 0.8, 'Bip001 Neck', kind='skin')
    for side in (1, -1):
        ear = skull(facing(side * 90.0, -8.0))[0] + (side * 0.006, 0, -0.008)
        body.ball(ear, (0.02, 0.036, 0.025), mix(skin, '#E58B6E', 0.25), 'Bip001 Head', 6, 4, kind='skin', shade=0.3)
    if 'shaved' not in look:
        # Nobody sees the skin under the hair.
        high = np.degrees(np.arcsin(np.clip(d[:, 1], -1, 1))) - np.interp(np.abs(np.degrees(np.arctan2(d[:, 0], d[:, 2]))), [0, 60, 90, 180], [58, 52, 22, -14])
        part['triangles'] = part['triangles'][(high[part['triangles']] < 0).any(1)]
    if not look.get('blind'):
        eyes(body, look)
    nose = skull(facing(0.0, -15.0))[0]
    body.ball(nose + (0, 0, -0.003), (0.011, 0.009, 0.013), mix(skin, '#F0906A', 0.4), 'Bip001 Head', 5, 4, kind='skin', shade=0)
    stroke(body, look.get('mouth', [(-5.5, -30.5), (0, -33), (5.5, -30.5)]), 2.6, LIP, lift=0.0025)
    if 'Puppet' in body.rig.index:
        talisman(body)


def talisman(body):
    """A puppet's lit eyes, and the strip of yellow paper that hangs from its brow. Their bone hides them on the
    living, so they throw no shade on them either."""
    hidden = dict(shade=0, solid=False)
    for side in (1, -1):
        drawn(body, side * 25.0, -7, 8.8, 12.8, '#E9FFFA', 'Puppet', 0.008, 10, glow=SPIRIT, **hidden)
    heights = [(42, 0.024), (25, 0.017), (4, 0.02), (-14, 0.03), (-30, 0.052)]
    spots = np.array([skull(facing(0.0, float(h)))[0] + unit(facing(0.0, float(h)))[None][0] * lift for h, lift in heights])
    body.strip(spots, (0.036, 0, 0), '#F4CF62', 'Puppet', 0.004, kind='paper', **hidden)
    front = spots - unit(np.cross((1.0, 0, 0), np.gradient(spots, axis=0))) * 0.0045

    def ink(line, across):
        line = np.asarray(line)
        position = np.concatenate([line - across, line + across])
        n = len(line)
        tri = [t for i in range(n - 1) for t in ((i, n + i, n + i + 1), (i, n + i + 1, i + 1))]
        a, b, c = position[tri[0][0]], position[tri[0][1]], position[tri[0][2]]
        body.add(position, tri, '#B8321F', 'Puppet', kind='paper', flip=bool(np.cross(b - a, c - a)[2] < 0), **hidden)

    for x, first, last, wide in ((0, 0.1, 0.92, 0.0055), (0.017, 0.3, 0.62, 0.0035), (-0.017, 0.3, 0.62, 0.0035)):
        ink(through(front, 9)[round(first * 8) : round(last * 8) + 1] + (x, 0, 0), np.array((wide, 0, 0)))
    for share in (0.2, 0.7, 0.88):
        spot = through(front, 30)[int(share * 29)]
        ink([spot + (x, -abs(x) * 0.3, 0.0005) for x in (-0.023, 0, 0.023)], np.array((0, 0.0042, 0)))


def hair_cap(body, line, paint, puff=1.1, sheen=0.25, columns=22, rows=7, ripple=0.0):
    """Hair over the skull down to `line`: heights in degrees at azimuths 0, 45, 90, 135, 180."""
    azimuth = np.arange(columns) / columns * 360
    fold = np.abs((azimuth + 180) % 360 - 180)
    edge = np.interp(fold, [0, 25, 45, 70, 90, 135, 180], line)
    # Strands part at the nape.
    strand = np.arange(columns) % 2
    edge = edge - 7 * strand * smooth(fold, 90, 130)
    comb = 1 - 0.5 * (1 - strand)[:, None] * smooth(fold, 50, 100)[:, None]
    share = np.linspace(0, 1, rows)
    rings, tints = [], []
    for s in share:
        height = 90 - (90 - edge) * s
        d = facing(azimuth, height)
        # Thick over the middle, and thin again where it meets the skin.
        size = 1 + (puff - 1) * (0.55 + 0.45 * np.sin(np.pi * min(s * 1.05, 1)))
        size = size + ripple * np.cos(np.radians(azimuth) * 7) * s + 0.03 * (strand - 0.5) * smooth(fold, 80, 120) * smooth(s, 0.2, 0.6)
        rings.append(skull(d) + (skull(d) - SKULL) * (size - 1)[:, None] if np.ndim(size) else skull(d, 1) + (skull(d) - SKULL) * (size - 1))
        shine = sheen * 2.6 * np.exp(-(((s - 0.52) / 0.16) ** 2)) * (0.25 + 0.75 * strand * smooth(fold, 20, 60) + 0.4 * (1 - smooth(fold, 20, 60)))
        tints.append(mix(paint, mix(paint, '#8FA6C8', 0.62), shine) * (1 - (1 - comb) * smooth(s, 0.1, 0.4)))
    rings.append(skull(facing(azimuth, edge + 2)) * 1.0)
    tints.append(colour(paint) * 0.6 * np.ones((columns, 1)))
    return body.loft(rings, np.concatenate(tints), 'Bip001 Head', kind='hair', shade=0.6)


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
    part = body.strip(place, across, paint, _spread(bones, place), thick, **more)
    # Its inner face lies on the robe.
    hidden = (part['triangles'] < 4 * len(place)).all(1) & (part['triangles'] % 4 < 2).all(1)
    part['triangles'] = part['triangles'][~hidden]
    return part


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
        shares[name] = np.clip(1 - apart / 1.9, 0.01, None) ** 2
    total = sum(shares.values())
    for name, share in shares.items():
        share = share / total * (1 - out['Bip001'])
        out[f'{name} 1'], out[f'{name} 2'] = share * (1 - lower), share * lower
    return out


def skirt(body, look, hem=0.33, flare=0.25, folds=10, deep=0.06, top=0.84, split=0.0, trim=0.05, line=None):
    """The robe from the belt down, in pleats. `split`: how far it opens in front, as a coat does. `line`: a thin band
    of this colour above the border."""
    main, edge = colour(look['robe']), colour(look['trim'])
    low = colour(look.get('robeLow', main))
    columns = folds * 2
    a = np.arange(columns) / columns * 2 * np.pi
    ridge = 1 - 2.0 * (np.arange(columns) % 2)
    front = np.clip(np.cos(a), 0, 1) ** 8

    def ring(s, out=0.0):
        y = top + (hem - top) * s + split * front * smooth(s, 0.3, 1) - 0.003 * ridge * smooth(s, 0.6, 1)
        wide = 0.117 + (flare - 0.117) * s**0.8
        wave = 1 + deep * ridge * smooth(s, 0.0, 0.7)
        return np.stack([np.sin(a) * (wide + out) * wave, y, np.cos(a) * (wide * 0.93 + out) * wave], 1)

    def pleated(paint, s, much=1.0):
        """Light on the pleats, dusk between them."""
        share = (ridge + 1)[:, None] / 2
        depth = much * smooth(s, -0.1, 0.35)
        return colour(paint) * (share * (1 + 0.12 * depth) + (1 - share) * (1 - 0.52 * depth))

    rings, tints = [], []
    last = 1 - trim / (top - hem)
    steps = [0, 0.16, 0.42, 0.74]
    for s in np.array([*steps, 1]) * last:
        rings.append(ring(s))
        tints.append(pleated(mix(main, low, smooth(s, 0.1, 0.95)), s))
    if line is not None:
        high, under = last - 0.075, last - 0.045
        rings[-1:] = [ring(high), ring(high, 0.001), ring(under, 0.001), ring(under), ring(last)]
        tints[-1:] = [pleated(low, 1), pleated(line, 1, 0.6), pleated(line, 1, 0.6), pleated(low, 1), pleated(low, 1)]
    rings += [ring(last, 0.003), ring(1.0, 0.005), ring(0.985, -0.014), ring(0.74, -0.024)]
    tints += [pleated(edge, 1, 0.5), pleated(edge * 0.95, 1, 0.5), pleated(low * 0.3, 1, 0), pleated(low * 0.15, 1, 0)]
    return body.loft(rings, np.concatenate(tints), skirt_bones)


def apron(body, azimuth, top, low, wide, paint, edge, lift=0.024, hem=0.33, flare=0.25):
    """A panel of cloth that hangs from the belt over the skirt."""
    rows, tints = [], []
    for s in (0, 0.35, 0.7, 0.93, 0.93, 1.0):
        y = top + (low - top) * s
        k = np.clip((0.84 - y) / (0.84 - hem), 0, 1) ** 0.8
        r = 0.117 + (flare - 0.117) * k + lift
        half = np.radians(wide * (1 - 0.35 * k))
        a = np.radians(azimuth) + np.array([-half, -half * 0.4, half * 0.4, half])
        rows.append(np.stack([np.sin(a) * r, np.full(4, y), np.cos(a) * r * 0.95], 1))
        tints.append(colour(edge) if len(rows) > 4 else mix(paint, colour(paint) * 0.75, s))
    rows = np.array(rows)
    return body.loft(rows, np.array(tints), skirt_bones, closed=False, flip=True, double=False, kind='trim', shade=0.5)


def patchwork(body, place, across, down, seam, patches, bones, columns=5, gap=0.012):
    """Cloth sewn from long patches, like fields seen from a hill. `place(u, v)` is a spot on the body for degrees
    `across` and a share `down`; every other column has its cross seam elsewhere."""
    wide, tall = across[1] - across[0], down[1] - down[0]
    # Ends of the cells: seam, half a patch, half a patch, seam ...
    u = np.array([0, *(one for j in range(columns) for one in (j / columns + gap, (j + 0.5) / columns, (j + 1) / columns - gap)), 1]) * wide + across[0]
    v = np.array([0, gap, 0.36 - gap, 0.36 + gap, 0.64 - gap, 0.64 + gap, 1 - gap, 1]) * tall + down[0]
    spots = place(np.repeat(u[None], len(v), 0), np.repeat(v[:, None], len(u), 1))
    corners, tints = [], []
    for i in range(len(v) - 1):
        for j in range(len(u) - 1):
            column, part = divmod(j - 1, 3) if j else (0, 2)
            cut = 2 if column % 2 else 4
            sewn = i in (0, cut, 6) or part == 2 or j == 0
            tint = colour(seam if sewn else patches[(column + 2 * (i > cut)) % len(patches)])
            # Pleats go on through it, and it lies in the dusk toward its end.
            lit = np.array([0.8, 1.12, 1.12, 0.8] if part == 0 else [1.12, 0.8, 0.8, 1.12]) if not sewn else np.ones(4)
            fall = 1.05 - 0.35 * (v[[i, i, i + 1, i + 1]] - down[0]) / tall
            corners += [spots[i, j], spots[i, j + 1], spots[i + 1, j + 1], spots[i + 1, j]]
            tints += [tint * a * b for a, b in zip(lit, fall)]
    first = np.arange(len(corners) // 4)[:, None] * 4
    triangles = np.concatenate([first + (0, 2, 1), first + (0, 3, 2)])
    a, b, c = (corners[k] for k in triangles[0])
    inward = np.cross(b - a, c - a) @ (a * (1, 0, 1)) < 0
    body.add(corners, triangles, np.array(tints), bones, kind='trim', shade=0.6, flip=bool(inward))


def on_skirt(azimuth, height, lift=0.0, hem=0.33, flare=0.25):
    """A place over the pleats of the skirt."""
    k = np.clip((0.84 - height) / (0.84 - hem), 0, 1) ** 0.8
    r = (0.117 + (flare - 0.117) * k) * 1.06 + 0.006 + lift
    a = np.radians(azimuth)
    return np.stack([np.sin(a) * r, height + 0 * a, np.cos(a) * r * 0.95], -1)


def robe(body, look, collar=True):
    main, trim, inner = colour(look['robe']), colour(look['trim']), colour(look.get('inner', PAPER))
    rings = [oval(18, wide, deep) + (0, y, ahead) for y, wide, deep, ahead in TRUNK[2:]]
    # The belt gathers the cloth, and the arms keep the light from its sides.
    gather = np.outer(1 - smooth(TRUNK[2:, 0], 0.84, 1.0), np.arange(18) % 2) * 0.4
    aside = 0.3 * np.abs(np.sin(np.arange(18) / 18 * 2 * np.pi)) ** 3
    low = colour(look.get('robeLow', main))
    tints = mix(main, low, 0.5 * (1 - smooth(TRUNK[2:, 0], 0.82, 1.02)))[:, None] * ((1 - gather) * (1 - aside))[..., None]
    body.loft(rings, tints, trunk_bones)
    if not collar:
        return
    # It crosses over the breast, the left side over the right.
    over = [(183, 1.14), (110, 1.135), (60, 1.105), (25, 1.03), (-18, 0.92), (-40, 0.85)]
    under = [(-183, 1.14), (-110, 1.135), (-60, 1.105), (-28, 1.04), (0, 0.97)]
    band(body, under, 0.05, inner, 0.002)
    band(body, under, 0.032, trim, 0.007)
    band(body, [(a, h + 0.014) for a, h in over[:4]], 0.044, inner, 0.005)
    band(body, over, 0.038, trim, 0.012)


def belt(body, paint, knot=None, height=0.838, wide=0.05):
    rings = []
    for dy, lift in ((-0.5, 0.002), (-0.42, 0.013), (0.42, 0.013), (0.5, 0.002)):
        a = np.arange(16) * 22.5
        rings.append(trunk(a, height + dy * wide, lift))
    body.loft(rings, paint, {'Bip001': 0.6, 'Bip001 Spine': 0.4}, kind='trim')
    if knot:
        place = trunk(0.0, height, 0.02)
        body.ball(place, (0.024, 0.02, 0.014), knot, {'Bip001': 0.6, 'Bip001 Spine': 0.4}, 8, 6, kind='trim')


def banner(body, way, wide, paint, bones, tip=None, facing=(0, 0, -1), thick=0.2, sheen=0.35, slant=1, **more):
    """A ribbon of soft cloth: thicker along its middle, where it catches the light, and cut aslant. `wide`: one
    for each point of the way."""
    way, wide = np.asarray(way, float), np.asarray(wide, float)
    count = len(way)
    ahead = unit(np.gradient(way, axis=0))
    side = unit(np.cross(ahead, np.asarray(facing, float)))
    out = np.cross(side, ahead)
    half, deep = (wide / 2)[:, None], (np.maximum(wide, 0.012) / 2 * thick)[:, None]
    rings = np.stack([way + side * half, way + out * deep, way - side * half, way - out * deep], 1)
    rings[-1] += ahead[-1] * wide[-1] * np.array([0.55, 0, -0.55, 0])[:, None] * slant
    share = np.linspace(0, 1, count)
    tint = mix(paint, paint if tip is None else tip, smooth(share, 0.35, 1))
    tints = np.repeat(tint[:, None], 4, 1) * np.array([0.72, 1 + sheen, 0.72, 1 + sheen])[None, :, None]
    if callable(bones):
        bones = bones(np.concatenate([rings.reshape(-1, 3), rings[-1].mean(0)[None]]))
    return body.loft(rings, tints, bones, ends=(False, True), kind=more.pop('kind', 'trim'), shade=more.pop('shade', 0.4), **more)


def bow(body, paint, tip=None, azimuth=180.0, height=0.838, size=1.0, drop=0.3, hem=0.33, flare=0.25):
    """The belt's knot: two loops, and two ends that hang over the skirt."""
    hold = {'Bip001': 0.6, 'Bip001 Spine': 0.4}
    middle = trunk(azimuth, height, 0.022)
    out = unit(middle * (1, 0, 1))
    side = np.array([out[2], 0, -out[0]])
    paint = colour(paint)
    for way in (1, -1):
        spots = [middle, middle + side * way * 0.05 * size + (0, 0.024 * size, 0) + out * 0.012, middle + side * way * 0.102 * size + out * 0.002]
        part = body.tube(spots, np.array([0.008, 0.032, 0.022]) * size, paint, hold, 6, 4, 0.45, up=out, kind='trim', shade=0.5)
        part['paint'][:6] *= 0.55
        share = np.linspace(0, 1, 6)
        y = height - 0.01 - drop * (1 if way > 0 else 0.84) * share
        k = np.clip((0.84 - y) / (0.84 - hem), 0, 1) ** 0.8
        r = 0.117 + (flare - 0.117) * k + 0.028 + 0.042 * share
        turn = np.radians(azimuth) + way * (0.06 + 0.16 * share**0.7)
        line = np.stack([np.sin(turn) * r, y, np.cos(turn) * r * 0.95], 1)
        banner(body, line, np.array([0.02, 0.032, 0.04, 0.046, 0.05, 0.052]) * size, paint, skirt_bones, tip, out, slant=way)
    body.ball(middle + out * 0.012, (0.021 * size, 0.024 * size, 0.021 * size), paint * 0.9, hold, 6, 5, kind='trim', shade=0.2)


def sleeve(body, look, side, letter, drop=0.3, wide=0.085, open=0.0, columns=12):
    """Wide sleeves, cut like a sail: tight at the shoulder, hanging in folds far below the wrist. `open`, 0 to 1: how
    wide their mouth is, and how light inside."""
    main, trim, inner = colour(look['robe']), colour(look['trim']), colour(look.get('inner', PAPER))
    low = colour(look.get('robeLow', main))
    # Upper edge, lower edge, half depth, and how far the ring hangs free of the arm.
    cuts = [
        ((0.098, 1.130), (0.108, 0.985), 0.064, 0),
        ((0.158, 1.106), (0.150, 0.955), 0.066, 0),
        ((0.262, 1.004), (0.212, 0.890 - drop * 0.1), 0.062, 0.25),
        ((0.322, 0.944), (0.262, 0.83 - drop * 0.46), wide * 0.82, 0.7),
        ((0.378, 0.888), (0.330, 0.765 - drop * (0.7 + 0.1 * open)), wide * 0.96, 1),
        ((0.378, 0.888), (0.330, 0.765 - drop * (0.7 + 0.1 * open)), wide, 1),
        ((0.436, 0.830), (0.414, 0.735 - drop * (0.92 + 0.16 * open)), wide * (1.04 + 0.08 * open), 1),
        ((0.430, 0.820), (0.408, 0.745 - drop * (0.88 + 0.16 * open)), wide * (0.87 + 0.08 * open), 1),
        ((0.375, 0.860), (0.325, 0.80 - drop * 0.5), wide * 0.6, 0.9),
    ]
    tints = [main * 0.92, main, main, mix(main, low, 0.35), mix(main, low, 0.8), trim, trim, mix(inner, low, 0.6 - 0.35 * open) * (0.6 + 0.2 * open), low * 0.2]
    folded = [0, 0.1, 0.7, 1, 1, 0.5, 0.35, 0.2, 0]
    rings, free, paint = [], [], []
    a = np.arange(columns) / columns * 2 * np.pi
    # Folds run from the elbow to the hem and open like a fan.
    ridge = np.where(np.arange(columns) % 2, 1.0, -1.0) * np.abs(np.sin(a)) ** 0.5
    for (top, bottom, deep, hang), tint, fold in zip(cuts, tints, folded):
        top, bottom = np.array((*top, 0.0)), np.array((*bottom, 0.0))
        centre, half = (top + bottom) / 2, (bottom - top) / 2
        # Round the arm it is round; below, its own weight closes it.
        thin = 1 - 0.4 * hang * smooth(np.cos(a), -0.2, 0.95)
        thin = thin * (1 + 0.2 * hang * ridge)
        ring = centre + np.cos(a)[:, None] * half + (np.sin(a) * thin)[:, None] * (0, 0, deep) + (0, 0, -0.006)
        # The front edge reaches past the back edge.
        ring[:, 0] += 0.05 * open * hang * np.sin(a) * smooth(np.abs(centre[0]), 0.3, 0.41)
        rings.append(ring * (side, 1, 1))
        free.append(hang * (np.cos(a) + 1) / 2 * np.linalg.norm(half) * 2 / 0.3)
        paint.append(colour(tint) * (1 + fold * np.where(ridge > 0, 0.12, 0.5) * ridge)[:, None])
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
    body.loft(rings, np.concatenate(paint), bones, ends=(False, True), shade=0.8)


def hand(body, look, side, letter):
    skin = look.get('skin', SKIN)
    name = f'Bip001 {letter} Hand'
    body.ball(at((0.418, 0.793, 0.006), side), (0.034, 0.041, 0.03), skin, name, 7, 5, kind='skin', shade=0.3)
    body.ball(at((0.412, 0.792, 0.034), side), (0.014, 0.023, 0.015), skin, name, 5, 4, kind='skin', shade=0.3)


def leg(body, look, side, letter):
    cloth, boot = colour(look.get('trousers', PAPER)), colour(look.get('boots', '#2B2A33'))
    thigh, calf, foot = (f'Bip001 {letter} {n}' for n in ('Thigh', 'Calf', 'Foot'))
    rings = []
    for y, x, z, r in ((0.58, 0.076, 0.0, 0.068), (0.42, 0.078, 0.01, 0.066), (0.35, 0.079, 0.01, 0.064), (0.19, 0.082, -0.006, 0.062)):
        rings.append(oval(8, r, r) + at((x, y, z), side))

    def bones(position):
        low = 1 - smooth(position[:, 1], 0.34, 0.45)
        return {thigh: 1 - low, calf: low}

    def ankle(position):
        low = 0.5 * (1 - smooth(position[:, 1], 0.06, 0.2))
        return {calf: 1 - low, foot: low}

    body.loft(rings, cloth, bones, kind='cloth')
    shaft = [oval(8, r, r * 1.08) + at((0.082, y, z), side) for y, r, z in ((0.225, 0.06, -0.008), (0.21, 0.07, -0.008), (0.12, 0.052, -0.014), (0.06, 0.052, -0.01))]
    body.loft(shaft, np.array([mix(boot, PAPER, 0.55), boot, boot, boot * 0.9]), ankle, kind='trim')

    def sole(d):
        d = d.copy()
        d[:, 1] = np.maximum(d[:, 1], -0.62)
        d[:, 0] *= 1 + 0.12 * d[:, 2]
        # Cloth shoes turn up a little at the tip.
        d[:, 1] += 0.35 * smooth(d[:, 2], 0.5, 1)
        return d

    body.ball(at((0.084, 0.036, 0.028), side), (0.052, 0.062, 0.1), boot, foot, 8, 6, shape=sole, kind='trim')


def figure(look):
    body = Body(HUMAN)
    head(body, look)
    robe(body, look)
    for side, letter in SIDES:
        sleeve(body, look, side, letter, look.get('drop', 0.27), open=1.0)
        hand(body, look, side, letter)
        leg(body, look, side, letter)
    return body
