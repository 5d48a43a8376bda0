"""The four soul-sealers. Each has a hat or a knot, a thing on the back and a colour of its own."""
import numpy as np

from kit.shape import colour, mix, oval, smooth, through
from kit.turn import unit

from .figure import INK, PAPER, SKULL, band, belt, facing, figure, hair_cap, lock, skirt, skull, stroke
from .human_rig import SIDES

HEAD = 'Bip001 Head'


def tail_bones(position, top=1.38, first='Bip001 Head'):
    """Shares for what hangs from the back of the head."""
    y = position[:, 1]
    a, b, c = 1 - smooth(y, top - 0.06, top + 0.02), 1 - smooth(y, 1.14, 1.28), 1 - smooth(y, 0.96, 1.1)
    return {first: 1 - a, 'Tail 1': a * (1 - b), 'Tail 2': a * b * (1 - c), 'Tail 3': a * b * c}


def ribbon(body, points, wide, paint, thick=0.004, first='Bip001 Head', count=10):
    way = through(points, count)
    shares = tail_bones(way, first=first)
    shares = {k: np.concatenate([np.repeat(v, 4), v[:1], v[-1:]]) for k, v in shares.items()}
    body.strip(way, (wide / 2, 0, 0), paint, shares, thick, kind='trim', shade=0.5)


def on_back(points, tilt=38):
    """Places of a thing along the y axis, laid across the back: top over the right shoulder."""
    a = np.radians(tilt)
    x, y, z = np.asarray(points, float).T
    return np.stack([x * np.cos(a) - y * np.sin(a), x * np.sin(a) + y * np.cos(a), z], -1) + (0, 1.02, -0.17)


# --- 1001: the sealer with the peach-wood sword ----------------------------------------------------------


def sealer(ghost=False):
    look = dict(robe='#E3A93C', robeLow='#C77F2B', trim='#2A2430', inner='#F4EBD8', trousers='#F1E6CF', boots='#2C2933', eye='#6A3B22', browWide=4.2, brow=-2, ghost=ghost)
    body = figure(look)
    skirt(body, look)
    belt(body, '#A3352A', '#E9C46A')
    hair_cap(body, [36, 33, 24, 4, -16, -30, -36], INK, 1.1)
    for side in (1, -1):
        lock(body, [skull(facing(side * 78.0, 30.0), 1.05)[0], skull(facing(side * 76.0, -8.0), 1.06)[0], skull(facing(side * 66.0, -34.0), 1.03)[0]], [0.03, 0.026, 0.002], INK)
    # The scholar's hat: a soft roof that rises to the back, a jade at its brow, two long bands behind.
    cloth, rim = colour('#2F2A3A'), colour('#E3A93C')
    rings, tints = [], []
    for height, wide, deep, ahead, slope in ((1.415, 0.176, 0.168, 0, 0.1), (1.455, 0.178, 0.17, 0, 0.12), (1.455, 0.18, 0.172, 0, 0.12), (1.53, 0.166, 0.158, -0.004, 0.16), (1.60, 0.15, 0.14, -0.012, 0.3), (1.615, 0.13, 0.12, -0.014, 0.34), (1.60, 0.0, 0.0, -0.014, 0.3)):
        ring = oval(18, wide, deep, 2.5) + (0, height, ahead)
        ring[:, 1] -= (ring[:, 2] - ahead) * slope
        rings.append(ring)
    tints = [rim, rim, cloth, cloth, mix(cloth, '#6F6A8A', 0.35), mix(cloth, '#6F6A8A', 0.5), cloth]
    body.loft(rings, np.array(tints), HEAD, kind='trim')
    body.ball((0, 1.418, 0.178), (0.022, 0.026, 0.012), '#7FD0B0', HEAD, 8, 6, kind='trim', shade=0)
    for side in (1, -1):
        ribbon(body, [(side * 0.03, 1.42, -0.178), (side * 0.045, 1.3, -0.21), (side * 0.055, 1.1, -0.23), (side * 0.062, 0.86, -0.228)], 0.052, cloth if side > 0 else mix(cloth, '#6F6A8A', 0.3))
    # The sword: light wood, a red tassel at the pommel.
    wood, dark = colour('#B5713A'), colour('#6E3B1F')
    blade = [(0, 0.075, 0.006), (0, 0.1, 0.03), (0, 0.3, 0.029), (0, 0.50, 0.024), (0, 0.56, 0.003)]
    body.tube(on_back([(0, -y, 0) for _, y, _ in blade]), [r for _, _, r in blade], wood, 'Tool', 6, flat=0.35, kind='trim')
    body.tube(on_back([(-0.055, -0.07, 0), (0, -0.078, 0), (0.055, -0.07, 0)]), [0.014, 0.02, 0.014], dark, 'Tool', 6, kind='trim')
    body.tube(on_back([(0, -0.06, 0), (0, 0.1, 0)]), [0.016, 0.016], dark, 'Tool', 6, kind='trim')
    body.ball(on_back([(0, 0.115, 0)])[0], (0.022, 0.022, 0.022), '#E9C46A', 'Tool', 6, 5, kind='trim')
    lock(body, on_back([(0, 0.12, 0), (0.035, 0.13, -0.01), (0.06, 0.05, -0.014), (0.064, -0.04, -0.012)]), [0.008, 0.009, 0.02, 0.012], '#C0392B', 'Tool', 0.8, 6, 6, False, kind='trim')
    return body


# --- 1002: the herbalist with the basket ---------------------------------------------------------------------


def herbalist(ghost=False):
    look = dict(robe='#3F9C7A', robeLow='#2C7A6B', trim='#F3ECD9', inner='#F8F2E2', trousers='#E8DFC8', boots='#4B3A2E', eye='#2F6B4F', hair='#3A2520', mouth=[(-5.5, -29.5), (0, -33.5), (5.5, -29.5)], drop=0.22, ghost=ghost)
    hair = look['hair']
    body = figure(look)
    skirt(body, look, folds=10)
    belt(body, '#F3ECD9', '#D9785A')
    # An apron with one pocket.
    hair_cap(body, [34, 26, 30, 14, -10, -34, -40], hair, 1.12)
    lock(body, [skull(facing(8.0, 62.0), 1.1)[0], skull(facing(24.0, 40.0), 1.15)[0], skull(facing(52.0, 12.0), 1.11)[0]], [0.03, 0.044, 0.004], hair)
    lock(body, [skull(facing(8.0, 62.0), 1.1)[0], skull(facing(-16.0, 42.0), 1.15)[0], skull(facing(-50.0, 14.0), 1.11)[0]], [0.03, 0.046, 0.004], hair)
    for side in (1, -1):
        lock(body, [skull(facing(side * 66.0, 24.0), 1.08)[0], skull(facing(side * 70.0, -16.0), 1.12)[0], (side * 0.12, 1.2, 0.075), (side * 0.118, 1.11, 0.1)], [0.02, 0.026, 0.02, 0.002], hair, count=8)
    # One big knot, high at the back, held by a leaf pin; two short ribbons.
    body.ball((0, 1.565, -0.075), (0.088, 0.08, 0.086), hair, HEAD, 14, 9, kind='hair', shade=0.5)
    body.loft([oval(12, 0.066, 0.066) + (0, y, -0.06) for y in (1.5, 1.508, 1.526, 1.534)], '#D9785A', HEAD, kind='trim')
    body.tube([(0.13, 1.6, -0.06), (-0.13, 1.55, -0.09)], [0.006, 0.006], '#E9C46A', HEAD, 5, kind='trim')
    lock(body, [(0.12, 1.597, -0.06), (0.155, 1.625, -0.05), (0.185, 1.62, -0.045)], [0.004, 0.022, 0.002], '#8FD48A', HEAD, 0.25, 6, 6, False, kind='trim')
    for side in (1, -1):
        ribbon(body, [(side * 0.03, 1.5, -0.13), (side * 0.07, 1.38, -0.2), (side * 0.09, 1.25, -0.215)], 0.035, '#D9785A', count=6)
    # The basket, woven, with herbs.
    straw, rim = colour('#C99655'), colour('#8A5A2C')
    rings, tints = [], []
    levels = [(0.735, 0.0), (0.735, 0.078), (0.77, 0.096), (0.84, 0.112), (0.91, 0.12), (0.98, 0.124), (0.98, 0.13), (1.005, 0.132), (1.005, 0.116), (0.95, 0.105), (0.95, 0.0)]
    for i, (y, r) in enumerate(levels):
        rings.append(oval(16, r * 1.12, r * 0.84, 2.6) + (0, y, -0.215))
        weave = 1 - 0.16 * ((np.arange(16) + i) % 2)
        base = rim if i in (6, 7) else straw * 0.35 if i > 7 else straw
        tints.append(base * (weave[:, None] if i < 6 else 1))
    body.loft(rings, np.array([np.broadcast_to(t, (16, 3)) for t in tints]), 'Bip001 Chest', kind='trim')
    for x, z, tall, tint, lean in ((-0.06, -0.2, 0.15, '#6FBF6A', -0.05), (0.0, -0.24, 0.19, '#8FD48A', 0.01), (0.07, -0.21, 0.13, '#5FA86A', 0.05), (0.03, -0.18, 0.12, '#B9E08A', 0.02)):
        lock(body, [(x, 0.96, z), (x + lean * 0.5, 1.0 + tall * 0.45, z - 0.01), (x + lean, 0.99 + tall, z - 0.03)], [0.02, 0.038, 0.003], tint, 'Bip001 Chest', 0.4, 6, 6, False, kind='trim')
    for x, z, tint in ((-0.025, -0.17, '#F28C6A'), (0.055, -0.255, '#F6D7E0'), (-0.075, -0.25, '#F6D7E0')):
        body.ball((x, 1.03, z), (0.028, 0.022, 0.028), tint, 'Bip001 Chest', 7, 5, kind='trim')
    for side in (1, -1):
        band(body, [(side * 142, 1.1), (side * 100, 1.11), (side * 52, 1.05), (side * 62, 0.93), (side * 120, 0.87)], 0.022, rim, 0.014)
    # Her hoe rides beside the basket.
    shaft, iron = colour('#8A5A2C'), colour('#93A3AE')
    body.tube(on_back([(0.0, 0.16, -0.1), (0.0, -0.42, -0.1)], 20) + (0.1, 0.02, 0.02), [0.012, 0.014], shaft, 'Tool', 6, kind='trim')
    lock(body, on_back([(-0.02, -0.42, -0.1), (0.06, -0.425, -0.1), (0.13, -0.37, -0.1)], 20) + (0.1, 0.02, 0.02), [0.016, 0.03, 0.004], iron, 'Tool', 0.3, 6, 6, False, kind='trim')
    return body


# --- 1003: the ferryman under his hat -----------------------------------------------------------------------------


def ferryman(ghost=False):
    look = dict(robe='#3C62A8', robeLow='#2B4685', trim='#C9D7E6', inner='#DDE6EE', trousers='#39435C', boots='#5B4634', skin='#DFA878', blush='#C9744F', eye='#27405F', hair='#24222B', browWide=5.0, brow=-3, mouth=[(-6.5, -31.5), (0, -32.5), (6.5, -30.5)], drop=0.2, ghost=ghost)
    hair = look['hair']
    body = figure(look)
    skirt(body, look, hem=0.38, flare=0.235, folds=6)
    belt(body, '#C98A3C', '#7A4A22')
    hair_cap(body, [30, 28, 24, 2, -20, -34, -40], hair, 1.08)
    lock(body, [skull(facing(0.0, 50.0), 1.08)[0], skull(facing(10.0, 32.0), 1.12)[0], skull(facing(20.0, 14.0), 1.08)[0]], [0.03, 0.034, 0.003], hair)
    lock(body, [skull(facing(-14.0, 50.0), 1.08)[0], skull(facing(-24.0, 30.0), 1.12)[0], skull(facing(-32.0, 14.0), 1.08)[0]], [0.03, 0.034, 0.003], hair)
    # The bamboo hat: so wide that he is known by it from every roof.
    straw, edge = colour('#D6B06A'), colour('#8C6231')
    columns = 24
    a = np.arange(columns)
    ribs = 1 - 0.13 * (a % 2)
    rings, tints = [], []
    for r, y, tint in ((0.0, 1.70, edge), (0.03, 1.688, edge), (0.03, 1.688, straw), (0.12, 1.625, straw), (0.22, 1.556, straw), (0.315, 1.492, straw), (0.315, 1.492, edge), (0.34, 1.472, edge), (0.325, 1.468, edge * 0.6), (0.2, 1.535, straw * 0.4), (0.1, 1.56, straw * 0.3)):
        rings.append(oval(columns, r, r) + (0, y, -0.01))
        tints.append(tint * ribs[:, None])
    body.loft(rings, np.array(tints), HEAD, kind='trim', shade=0.8)
    for side in (1, -1):
        body.strip(through([skull(facing(side * 84.0, 28.0), 1.14)[0], skull(facing(side * 82.0, -12.0), 1.1)[0], skull(facing(side * 40.0, -54.0), 1.05)[0], skull(facing(0.0, -66.0), 1.05)[0]], 7), (0.0, 0.004, 0.008), '#A3352A', HEAD, 0.006, kind='trim')
    # The cape of straw: three rows that hang over the shoulders.
    for row, (top, low, wide, deep) in enumerate(((1.135, 0.99, 0.235, 0.19), (1.06, 0.85, 0.262, 0.215))):
        tint = colour(('#C9A05A', '#A97F41')[row])
        rings = []
        for s in (0, 0.35, 0.75, 1.0):
            ring = oval(24, 0.09 + (wide - 0.09) * s**0.7, 0.08 + (deep - 0.08) * s**0.7) + (0, top + (low - top) * s, -0.012)
            # Open in front, and ragged below.
            ring[:, 1] += 0.1 * s * np.clip(np.cos(np.arange(24) / 24 * 2 * np.pi), 0, 1) ** 2
            ring[:, 1] -= 0.03 * (np.arange(24) % 2) * (s == 1.0)
            rings.append(ring)
        shaded = [tint * 1.1 * (1 - 0.18 * (a % 2))[:, None], tint * (1 - 0.18 * (a % 2))[:, None], tint * 0.92 * (1 - 0.22 * (a % 2))[:, None], tint * 0.7 * np.ones((24, 1))]
        part = body.loft(rings, np.array(shaded), 'Bip001 Chest', kind='trim', shade=0.7)
        out = smooth(np.abs(part['position'][:, 0]), 0.13, 0.27) * 0.6
        index = body.rig.index
        part['weights'][:, index['Bip001 Chest']] = 1 - out
        for side, letter in SIDES:
            part['weights'][:, index[f'Bip001 {letter} UpperArm']] = out * (part['position'][:, 0] * side > 0)
    # The oar.
    wood, tip = colour('#A8723C'), colour('#DCE6EE')
    points = [(0, 0.32, 0), (0, 0.0, 0), (0, -0.2, 0), (0, -0.29, 0), (0, -0.42, 0), (0, -0.56, 0), (0, -0.6, 0)]
    body.tube(on_back(points, 42) + (0, 0, -0.055), [0.014, 0.016, 0.018, 0.046, 0.06, 0.05, 0.012], np.array([wood] * 5 + [tip] * 2), 'Tool', 8, flat=0.3, kind='trim')
    body.tube(on_back([(-0.04, 0.32, 0), (0.04, 0.32, 0)], 42) + (0, 0, -0.055), [0.014, 0.014], wood * 0.7, 'Tool', 6, kind='trim')
    # A short pigtail under the hat.
    body.loft([oval(7, r, r) + (0, y, z) for y, r, z in ((1.3, 0.02, -0.17), (1.24, 0.034, -0.2), (1.14, 0.03, -0.215), (1.04, 0.004, -0.215))], hair, tail_bones, kind='hair')
    return body


# --- 1004: the umbrella girl ---------------------------------------------------------------------------------------


def dancer(ghost=False):
    look = dict(robe='#D0507E', robeLow='#8E3577', trim='#F6D9B8', inner='#FBE9E4', trousers='#F3D3DC', boots='#7A2F5B', blush='#F0788A', eye='#7A2F5B', hair='#2A1A2E', mouth=[(-4, -30.5), (0, -32.8), (4, -30.5)], drop=0.31, ghost=ghost)
    hair = look['hair']
    body = figure(look)
    skirt(body, look, hem=0.3, flare=0.27, folds=12, deep=0.06)
    belt(body, '#F6D9B8', '#7FD0B0', wide=0.06)
    hair_cap(body, [40, 40, 36, 10, -16, -36, -42], hair, 1.11)
    for azimuth in (-27, -9, 9, 27):
        lock(body, [skull(facing(azimuth * 0.8, 62.0), 1.09)[0], skull(facing(azimuth * 1.05, 38.0), 1.15)[0], skull(facing(azimuth * 1.1, 19.0), 1.09)[0]], [0.02, 0.031, 0.006], hair)
    for side in (1, -1):
        lock(body, [skull(facing(side * 62.0, 34.0), 1.08)[0], skull(facing(side * 64.0, -8.0), 1.12)[0], (side * 0.128, 1.24, 0.085), (side * 0.125, 1.13, 0.1)], [0.022, 0.028, 0.02, 0.003], hair, count=8)
        # Two rings of hair, like the ears of a hare.
        turn = np.linspace(-0.35, 2 * np.pi - 0.95, 12)
        centre = np.array((side * 0.105, 1.6, -0.04))
        ring = centre + np.stack([side * (0.062 * np.sin(turn) + 0.022 * np.cos(turn)), 0.095 * -np.cos(turn), 0.0 * turn], 1)
        body.tube(ring, 0.021 + 0.006 * np.cos(turn), hair, HEAD, 7, kind='hair', up=(0, 0, 1), shade=0.4)
        body.ball((side * 0.092, 1.505, -0.035), (0.034, 0.028, 0.034), '#F6D9B8', HEAD, 8, 6, kind='trim')
        for dx, dy in ((0.0, 0.034), (0.03, 0.012), (0.02, -0.022), (-0.02, -0.022), (-0.03, 0.012)):
            body.ball((side * 0.135 + dx * 0.9, 1.475 + dy * 0.9, 0.062), (0.017, 0.017, 0.012), '#FFB7CB', HEAD, 6, 4, kind='trim', shade=0)
        body.ball((side * 0.135, 1.475, 0.071), (0.011, 0.011, 0.009), '#E9C46A', HEAD, 6, 4, kind='trim', shade=0)
        ribbon(body, [(side * 0.08, 1.5, -0.1), (side * 0.11, 1.36, -0.2), (side * 0.1, 1.14, -0.235), (side * 0.13, 0.84, -0.235)], 0.042, '#F6D9B8')
    # The umbrella, folded, over the shoulder.
    paper, rib, wood = colour('#E8603C'), colour('#F6D9B8'), colour('#7A4A2A')
    columns = 12
    rings, tints = [], []
    for y, r, tint in ((0.2, 0.012, wood), (0.16, 0.03, paper), (0.08, 0.052, paper), (-0.12, 0.058, paper), (-0.12, 0.058, rib), (-0.16, 0.058, rib), (-0.16, 0.058, paper), (-0.26, 0.052, paper), (-0.34, 0.03, paper), (-0.35, 0.012, wood)):
        ring = oval(columns, r, r)
        ring *= 1 - 0.22 * (np.arange(columns) % 2)[:, None]
        rings.append(on_back(ring + (0, -y, 0), 40) + (0, 0, -0.045))
        tints.append(tint * (1 - 0.2 * (np.arange(columns) % 2))[:, None])
    body.loft(rings, np.array(tints), 'Tool', kind='trim')
    body.tube(on_back([(0, 0.34, 0), (0, 0.56, 0)], 40) + (0, 0, -0.045), [0.011, 0.011], wood, 'Tool', 6, kind='trim')
    body.tube(on_back([(0, -0.2, 0), (0, -0.27, 0)], 40) + (0, 0, -0.045), [0.012, 0.005], '#E9C46A', 'Tool', 6, kind='trim')
    return body


HUMANS = {'r_1001': sealer, 'r_1002': herbalist, 'r_1003': ferryman, 'r_1004': dancer}
