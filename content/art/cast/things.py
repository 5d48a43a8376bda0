"""Things: pedestals, the lone soul on its box, the gate, the portal, jewels, props and key spirits."""
import numpy as np

from kit.glb import Glb, png
from kit.model import plain
from kit.paint import FIRE, GOLD, LANTERN, SPIRIT, WATER, WOOD, finish, glow_picture
from kit.rig import Rig
from kit.shape import Body, colour, mix, oval, smooth, through
from kit.turn import euler, quaternions, unit

ELEMENTS = {1: '#E8C468', 2: '#5FBF77', 3: '#4FA3E0', 4: '#E8583D', 5: '#B98B52'}
GLOWS = {1: GOLD, 2: WOOD, 3: WATER, 4: FIRE, 5: LANTERN}


class Thing:
    """A model of plain nodes, each with a mesh of its own, and clips that move the nodes."""

    def __init__(self, name, clips=None):
        self.glb = Glb()
        self.name = name
        self.root = self.glb.node(name)
        self.nodes = {}
        self.kids = []
        self.faces = 0
        self.materials = {}

    def surface(self, kind):
        """'solid' takes light, 'light' gives it and lets the world shine through."""
        if kind not in self.materials:
            if kind == 'solid':
                made = self.glb.material('surface', png(glow_picture()))
            else:
                self.glb.uses_optional('KHR_materials_unlit')
                made = self.glb.material('light', alphaMode='BLEND', doubleSided=True, extensions={'KHR_materials_unlit': {}})
            self.materials[kind] = made
        return self.materials[kind]

    def add(self, name, body=None, p=(0, 0, 0), off=False, kind='solid', alpha=None, strength=0.75, ground=False, s=(1, 1, 1)):
        node = self.glb.node(name, self.root, p, s=s)
        self.nodes[name] = node
        self.kids.append(plain(name, p, off=off, s=s))
        if body:
            mesh = finish(body, strength if kind == 'solid' else 0, ground=ground)
            if kind == 'solid' and 'uv' not in mesh:
                mesh['uv'] = np.full((len(mesh['position']), 2), 0.5 / 8)
            if alpha is not None:
                mesh['color'][:, 3] = np.clip(alpha(mesh['position']), 0, 1)
            self.faces += len(mesh['index'])
            self.glb.doc['nodes'][node]['mesh'] = self.glb.mesh(name, self.surface(kind), mesh)
        return node

    def turn(self, clip, length, turns):
        """turns: {node: (moments in ms, degrees (n, 3))}."""
        moments = np.unique(np.concatenate([m for m, _ in turns.values()]))
        tracks = []
        for name, (at, degrees) in turns.items():
            way = np.stack([np.interp(moments, at, np.asarray(degrees, float)[:, k]) for k in range(3)], 1)
            tracks.append((self.nodes[name], 'rotation', quaternions(euler(way))))
        self.glb.clip(clip, [(moments / 1000, tracks)])

    def entry(self):
        return {'file': True, 'root': plain(self.name, kids=self.kids)}


def petal(body, root, tip, wide, paint, low, bones='root', cup=0.25, thick=0.012, rows=6, glow=0, **more):
    """A leaf of a lotus from root to tip, hollow inside."""
    root, tip = np.asarray(root, float), np.asarray(tip, float)
    out = unit((tip - root) * (1, 0, 1))
    across = np.array([out[2], 0, -out[0]])
    bend = (root + tip) / 2 + out * np.linalg.norm(tip - root) * cup + (0, -0.02, 0)
    way = through([root, bend, tip], rows)
    s = np.linspace(0, 1, rows)
    half = wide * np.sin(np.pi * np.clip(s * 0.9 + 0.12, 0, 1)) ** 0.8
    half[-1] = 0.002
    normal = unit(np.cross(across, np.gradient(way, axis=0)))
    rings = []
    for p, w, n in zip(way, half, normal):
        rings.append([p - across * w + n * w * 0.35, p - n * thick, p + across * w + n * w * 0.35, p + n * thick])
    tint = mix(low, paint, smooth(s, 0.1, 0.9))
    return body.loft(rings, tint, bones if body.rig else None, ends=(True, True), glow=glow, **more)


# --- Pedestals ----------------------------------------------------------------------------------------------------


def beam(element, high=6.5, wide=0.62):
    """A pillar of light: three sheets through one middle, clear at their edges and above."""
    body = Body()
    tint = mix(ELEMENTS[element], '#FFFFFF', 0.35)
    x = np.array([-1, -0.55, 0, 0.55, 1]) * wide
    for turn in (0, 60, 120):
        c, s = np.cos(np.radians(turn)), np.sin(np.radians(turn))
        rings = [np.stack([x * c, np.full(5, y), x * s], 1) for y in (0.45, 0.9, 2.2, 4.2, 0.45 + high)]
        body.loft(rings, tint, closed=False)

    def alpha(p):
        side = np.clip(1 - np.hypot(p[:, 0], p[:, 2]) / wide, 0, 1)
        return 0.62 * side**1.2 * (1 - smooth(p[:, 1], 0.8, 0.4 + high)) * smooth(p[:, 1], 0.3, 0.9)

    return body, alpha


def octagon(r, y, sides=8):
    return oval(sides, r, r, turn=np.pi / sides) + (0, y, 0)


def lotuspod(element):
    """Of carved stone, breast high; its element is in the band, the petals and the flame."""

    def make():
        thing = Thing(f'props_lotuspod{element:02d}')
        tint, glow = colour(ELEMENTS[element]), GLOWS[element]
        stone, moss = colour('#93A3A6'), colour('#6C9079')
        band = mix(tint, stone, 0.15)
        body = Body()

        # Each step is a part of its own, so that its edges stay sharp.
        def step(levels):
            rings, tints = [], []
            for r, y, paint in levels:
                rings.append(octagon(r, y))
                tints.append(colour(paint))
            body.loft(rings, np.array(tints), shade=0.9)

        step([(0.56, 0.0, moss), (0.56, 0.1, mix(moss, stone, 0.6)), (0.53, 0.13, stone), (0.2, 0.131, stone)])
        step([(0.45, 0.13, mix(moss, stone, 0.5)), (0.45, 0.2, stone), (0.42, 0.225, stone), (0.2, 0.226, stone)])
        step([(0.36, 0.225, stone * 0.8), (0.27, 0.29, stone), (0.25, 0.33, stone), (0.25, 0.33, band), (0.25, 0.46, band), (0.25, 0.46, stone), (0.27, 0.5, stone), (0.37, 0.565, stone), (0.2, 0.57, stone)])
        step([(0.4, 0.565, stone), (0.42, 0.59, stone), (0.42, 0.635, stone), (0.38, 0.655, stone), (0.0, 0.656, stone * 0.8)])
        # The signs on the band: light cut into stone.
        for n in range(8):
            a = n / 8 * 2 * np.pi
            way, side = np.array([np.sin(a), 0, np.cos(a)]), np.array([np.cos(a), 0, -np.sin(a)])
            spot = way * 0.2335 + (0, 0.395, 0)
            diamond = [spot + (0, 0.042, 0), spot + side * 0.042, spot - (0, 0.042, 0), spot - side * 0.042]
            body.add(diamond, [(0, 3, 2), (0, 2, 1)], tint * 0.4, glow=glow, level=0.55, shade=0)
        for n in range(8):
            a = (n + 0.5) / 8 * 2 * np.pi
            way = np.array([np.sin(a), 0, np.cos(a)])
            petal(body, way * 0.2 + (0, 0.63, 0), way * 0.44 + (0, 0.84, 0), 0.13, mix(stone, tint, 0.75), mix(stone, tint, 0.2), cup=0.2, rows=5)
            b = a + np.pi / 8
            way = np.array([np.sin(b), 0, np.cos(b)])
            petal(body, way * 0.15 + (0, 0.64, 0), way * 0.28 + (0, 0.97, 0), 0.1, mix(tint, '#FFFFFF', 0.2), mix(stone, tint, 0.4), cup=0.22, rows=5)
        body.loft([oval(10, r, r) + (0, y, 0) for r, y in ((0.1, 0.64), (0.13, 0.74), (0.14, 0.775), (0.115, 0.79), (0.0, 0.78))], mix(tint, '#3C4A3A', 0.35))
        thing.add('body', body, ground=True)
        # Waiting: a spark in the heart.
        spark = Body()
        spark.ball((0, 0.84, 0), (0.04, 0.055, 0.04), tint * 0.5, columns=7, rows=5, glow=glow)
        thing.add('slot_standby', spark, off=True)
        # Lighting: a ring that runs over the ground.
        ring = Body()
        ring.loft([oval(24, r, r) + (0, 0.03, 0) for r in (0.5, 0.72, 1.0)], mix(tint, '#FFFFFF', 0.3), closed=True)
        thing.add('slot_activing', ring, off=True, kind='light', alpha=lambda p: np.where(np.abs(np.hypot(p[:, 0], p[:, 2]) - 0.72) < 0.05, 0.8, 0.0))
        # Lit: a flame over an inner flower of light.
        flame = Body()
        for n in range(6):
            a = n / 6 * 2 * np.pi
            way = np.array([np.sin(a), 0, np.cos(a)])
            petal(flame, way * 0.06 + (0, 0.79, 0), way * 0.2 + (0, 1.02, 0), 0.07, tint * 0.3, tint * 0.3, cup=0.25, rows=4, glow=glow, level=0.8)
        points = np.array([(0, 0.8, 0, 0.03), (0, 0.9, 0, 0.1), (0.02, 1.04, 0, 0.1), (-0.012, 1.2, 0.01, 0.052), (0.014, 1.38, 0, 0.003)])
        for size, light, paint in ((1.0, 0.75, tint * 0.3), (0.55, 1.0, mix(tint, '#FFFFFF', 0.7))):
            flame.tube(points[:, :3] * (size, 1, size) + (0, (size - 1) * 0.12, 0.045 * (size < 1)), points[:, 3] * size, paint, sides=8, count=8, glow=glow, level=light, shade=0)
        thing.add('slot_actived', flame, off=True)
        light, alpha = beam(element)
        thing.add(f'ef_lotuspod_end_{element:02d}', light, off=True, kind='light', alpha=alpha)
        return thing.glb, thing.entry(), thing.faces

    return make


# --- The lone soul ---------------------------------------------------------------------------------------------------

SOUL = Rig(
    [
        ('Box', None, (0, 0, 0)),
        ('Lid', 'Box', (0, 0.3, -0.17)),
        ('Soul', 'Box', (0, 0.42, 0.0)),
        ('Wisp 1', 'Soul', (0, 0.86, -0.02)),
        ('Wisp 2', 'Wisp 1', (0, 1.02, -0.08)),
        ('Arm L', 'Soul', (0.15, 0.62, 0.04)),
        ('Arm R', 'Soul', (-0.15, 0.62, 0.04)),
        ('Eyes', 'Soul', (0, 0.68, 0.14)),
    ]
)


def soul():
    """A lacquered box that somebody left, and who still waits upon it."""
    body = Body(SOUL)
    red, gold, wood = colour('#8E2F2A'), colour('#E2B45C'), colour('#3A1E1C')

    def chest(levels, bone):
        rings, tints = [], []
        for y, wide, deep, paint in levels:
            rings.append(oval(16, wide, deep, 7.0, np.pi / 16) + (0, y, 0))
            tints.append(colour(paint))
        body.loft(rings, np.array(tints), bone, kind='trim')

    chest(((0.0, 0.0, 0.0, wood), (0.0, 0.25, 0.17, wood), (0.04, 0.255, 0.175, gold), (0.04, 0.25, 0.17, red), (0.26, 0.25, 0.17, red), (0.26, 0.255, 0.175, gold), (0.3, 0.255, 0.175, gold), (0.3, 0.23, 0.15, wood), (0.12, 0.22, 0.14, wood), (0.12, 0, 0, wood)), 'Box')
    chest(((0.302, 0.0, 0.0, wood), (0.302, 0.258, 0.178, gold), (0.33, 0.262, 0.182, gold), (0.33, 0.255, 0.175, red), (0.385, 0.22, 0.14, red), (0.405, 0.12, 0.08, red), (0.41, 0.0, 0.0, gold)), 'Lid')
    body.ball((0, 0.275, 0.182), (0.035, 0.045, 0.014), gold, 'Lid', 8, 6, kind='trim')
    for side in (1, -1):
        for x, y in ((0.2, 0.07), (0.2, 0.23)):
            body.ball((side * x, y, 0.17), (0.016, 0.016, 0.01), gold, 'Box', 6, 4, kind='trim')
    # The soul: a drop of mist with a curl on its head.
    pale, low = colour('#CFEFF0'), colour('#6FA7C4')
    rings, tints, levels = [], [], [(0.43, 0.02, 0), (0.44, 0.12, 0.01), (0.5, 0.185, 0.012), (0.58, 0.2, 0.01), (0.68, 0.19, 0.006), (0.77, 0.155, 0), (0.85, 0.105, -0.01), (0.93, 0.066, -0.03), (1.0, 0.044, -0.065), (1.05, 0.026, -0.115), (1.05, 0.002, -0.16)]
    for i, (y, r, z) in enumerate(levels):
        rings.append(oval(16, r, r * 0.92) + (0, y, z))
        tints.append(mix(low, pale, smooth(y, 0.43, 0.8)))

    def bones(position):
        y = position[:, 1] - position[:, 2] * 0.4
        a, b = smooth(y, 0.82, 0.92), smooth(y, 0.98, 1.08)
        return {'Soul': 1 - a, 'Wisp 1': a * (1 - b), 'Wisp 2': a * b}

    body.loft(rings, np.array(tints), bones, kind='skin', shade=0.4)

    def onto(x, y):
        r = np.interp(y, [l[0] for l in levels], [l[1] for l in levels])
        return np.array((x, y, np.sqrt(max(r * r - x * x, 0)) * 0.92 + 0.012))

    for side, letter in ((1, 'L'), (-1, 'R')):
        body.ball(onto(side * 0.072, 0.69), (0.03, 0.042, 0.012), '#16202E', 'Eyes', 10, 7, kind='trim', shade=0)
        body.ball(onto(side * 0.066, 0.706) + (0, 0, 0.009), (0.01, 0.013, 0.006), '#FFFFFF', 'Eyes', 6, 5, glow=SPIRIT, shade=0)
        body.ball(onto(side * 0.118, 0.635), (0.026, 0.014, 0.008), '#E9A9B4', 'Soul', 8, 5, shade=0)
        body.tube([(side * 0.15, 0.62, 0.05), (side * 0.2, 0.55, 0.1), (side * 0.17, 0.49, 0.15)], [0.034, 0.036, 0.022], mix(pale, low, 0.3), f'Arm {letter}', 7, 6, kind='skin', shade=0.4)
    body.ball(onto(0, 0.64), (0.014, 0.011, 0.006), '#3B4A66', 'Soul', 7, 5, shade=0)
    return body


# --- The gate of a court ----------------------------------------------------------------------------------------------

HALF, LEAF, HIGH = 0.95, 0.95, 2.55


def gate():
    """Two leaves of old timber with iron bosses. Nodes and their order are those of the town."""
    thing = Thing('1_GatePoint')
    wood, dark, iron = colour('#6B4A36'), colour('#3C2A26'), colour('#A8874E')

    def board(body, low, high, paint, edge=None):
        (x0, y0, z0), (x1, y1, z1) = low, high
        rings = []
        for z, inset in ((z0, 0.012), (z0 + 0.012, 0), (z1 - 0.012, 0), (z1, 0.012)):
            rings.append([(x0 + inset, y0 + inset, z), (x1 - inset, y0 + inset, z), (x1 - inset, y1 - inset, z), (x0 + inset, y1 - inset, z)])
        body.loft(rings, paint, ends=(True, True))

    for name, way in (('leaf_left', 1), ('leaf_right', -1)):
        body = Body()
        for n in range(4):
            a, b = sorted((way * (0.01 + n * 0.233), way * (0.01 + (n + 1) * 0.233)))
            tone = wood * (0.9 + 0.2 * ((n * 7) % 3) / 2)
            board(body, (a, 0.04, -0.04), (b, HIGH - 0.02, 0.04), tone)
        for y in (0.42, 2.08):
            a, b = sorted((way * 0.005, way * 0.945))
            board(body, (a, y - 0.07, -0.062), (b, y + 0.07, 0.062), dark)
        for row in range(4):
            for column in range(3):
                x, y = way * (0.2 + column * 0.27), 0.72 + row * 0.37
                body.ball((x, y, 0.045), (0.036, 0.036, 0.028), iron, columns=8, rows=5)
        body.ball((way * 0.85, 1.2, 0.05), (0.062, 0.075, 0.035), iron, columns=10, rows=6)
        body.tube([(way * 0.85 + 0.055 * np.sin(a), 1.12 - 0.055 * np.cos(a), 0.085) for a in np.linspace(0.4, 2 * np.pi - 0.4, 9)], [0.011] * 9, iron, sides=5)
        thing.add(name, body, (-HALF * way, 0, 0), ground=True)
    wreck = Body()
    rng = np.random.default_rng(4)
    for n in range(9):
        side = 1 if n % 2 else -1
        x = side * rng.uniform(0.35, 0.9)
        long = rng.uniform(0.35, 1.0)
        base = np.array((x, 0.05 + 0.04 * rng.random(), rng.uniform(-0.75, 0.1)))
        tip = base + unit((rng.uniform(-0.6, 0.6) - side * 0.2, rng.uniform(0.0, 0.35), rng.uniform(-1, 0.6))) * long
        side_way = unit(np.cross(tip - base, (0, 1, 0))) * 0.1
        wreck.strip([base, (base + tip) / 2, tip], side_way, wood * rng.uniform(0.8, 1.15), thick=0.06)
    for side in (1, -1):
        wreck.strip([(side * 0.9, 0.0, 0), (side * 0.89, 0.7, -0.03), (side * 0.86, 1.25 + 0.35 * (side > 0), -0.1)], (0.06, 0.0, 0), wood, thick=0.07)
    thing.add('wreck', wreck, off=True)
    frame = Body()
    for side in (1, -1):
        a, b = sorted((side * 0.95, side * 1.08))
        board(frame, (a, 0, -0.12), (b, HIGH + 0.2, 0.12), dark)
    board(frame, (-1.2, HIGH, -0.13), (1.2, HIGH + 0.22, 0.13), dark)
    board(frame, (-0.97, 0, -0.1), (0.97, 0.05, 0.1), dark)
    for x in (-0.5, 0.5):
        frame.ball((x, HIGH + 0.11, 0.13), (0.075, 0.075, 0.05), iron, columns=6, rows=5)
    thing.add('frame', frame)
    bar = Body()
    bar.tube([(-0.55, 1.45, 0.1), (0.55, 1.45, 0.1)], [0.04, 0.04], dark, sides=8)
    for side in (1, -1):
        board(bar, *(sorted(((side * 0.3 - 0.035), (side * 0.3 + 0.035))) and ((side * 0.3 - 0.035, 1.36, 0.03), (side * 0.3 + 0.035, 1.54, 0.15))), iron * 0.7)
    thing.add('blocker', bar)
    charm = Body()
    charm.strip([(0, HIGH + 0.12, 0.15), (0, HIGH - 0.06, 0.17), (0.01, HIGH - 0.24, 0.165), (0.0, HIGH - 0.4, 0.18)], (0.085, 0, 0), '#E9C46A', thick=0.006)
    charm.strip([(0, HIGH + 0.06, 0.157), (0, HIGH - 0.06, 0.176), (0.01, HIGH - 0.24, 0.171), (0.0, HIGH - 0.34, 0.182)], (0.014, 0, 0), '#B8321F', thick=0.004)
    for y, w in ((0.04, 0.05), (-0.1, 0.06), (-0.26, 0.045)):
        charm.strip([(-w, HIGH + y, 0.176), (0, HIGH + y - 0.01, 0.179), (w, HIGH + y, 0.176)], (0, 0.01, 0), '#B8321F', thick=0.004)
    thing.add('charm', charm)
    still = (np.array([0.0, 24]), np.zeros((2, 3)))
    thing.turn('door_stand', 24, {'leaf_left': still, 'leaf_right': still})
    at = np.array([0.0, 140, 420, 760, 1080, 1330, 1667])
    open_ = np.array([0, -2, 26, 80, 104, 99, 101.0])
    for_side = lambda way: np.stack([open_ * 0, way * open_, open_ * 0], 1)  # noqa: E731
    thing.turn('opening', 1667, {'leaf_left': (at, for_side(1)), 'leaf_right': (at, for_side(-1))})
    return thing.glb, thing.entry(), thing.faces


# --- The portal --------------------------------------------------------------------------------------------------------


# The eight signs around the gate, each of three bars from the inside out: whole ones, and broken ones.
SIGNS = ('111', '110', '101', '100', '000', '001', '010', '011')


def portal():
    """A moon gate of old stone blocks whose circle has filled with light. Its nodes are told by the town."""
    thing = Thing('ef_pattern_end')
    body = Body()
    centre, stone = np.array((0, 1.42, 0)), colour('#93A3A8')
    around = lambda at, r, z: np.stack([np.sin(at) * r, np.cos(at) * r, z], 1) + centre  # noqa: E731

    # Sixteen blocks. Between two of them the ring is cut in, and dark.
    blocks, joint = 16, 0.012
    edges = np.array([joint, joint * 2.2, 0.35, 0.65, 1 - joint * 2.2, 1 - joint])
    a = np.concatenate([(n - 0.5 + edges) / blocks for n in range(blocks)]) * 2 * np.pi
    is_joint = np.tile([True, False, False, False, False, True], blocks)
    tone = np.repeat(0.84 + 0.22 * ((np.arange(blocks) * 5) % 7) / 6, 6)
    paint = np.where(is_joint[:, None], stone * 0.22, stone * tone[:, None])
    profile = ((1.2, -0.14), (1.2, 0.14), (1.25, 0.19), (1.27, 0.16), (1.5, 0.16), (1.52, 0.2), (1.6, 0.14), (1.6, -0.14), (1.52, -0.2), (1.5, -0.16), (1.27, -0.16), (1.25, -0.19), (1.2, -0.14))
    rings = [around(a, np.where(is_joint & (r > 1.4), r - 0.02, r), z * np.where(is_joint, 0.88, 1.0)) for r, z in profile]
    shade = [1, 1, 1.12, 0.5, 0.62, 1.12, 1, 1, 1.12, 0.62, 0.5, 1.12, 1]
    body.loft(rings, np.array([paint * k for k in shade]), flip=False)

    # On the side that is seen.
    for n, sign in enumerate(SIGNS):
        for bar, whole in enumerate(sign):
            r = 1.32 + bar * 0.064
            for low, high in ((-0.13, 0.13),) if whole == '1' else ((-0.13, -0.022), (0.022, 0.13)):
                at = n / 8 * 2 * np.pi + np.linspace(low, high, 4) / r
                out = np.stack([np.sin(at), np.cos(at), at * 0], 1)
                body.strip(around(at, r, at * 0 + 0.166), out * 0.018, '#C98F2E', thick=0.02, glow=GOLD, level=0.4)

    # Two worn steps carry it.
    for low, high, wide in ((-0.05, 0.1, 1.5), (0.1, 0.24, 1.08)):
        steps = ((wide, low), (wide, high - 0.03), (wide - 0.03, high), (0, high))
        body.loft([oval(24, r, r * 0.5, 3) + (0, y, 0) for r, y in steps], np.array([stone * k for k in (0.5, 0.78, 0.95, 0.8)]))
    thing.add('body', body, ground=True)

    a = np.linspace(0, 2 * np.pi, 49)[:-1]
    veil = Body()
    disc = [around(a, r, a * 0 + 0.02 * np.sin(r * 9)) for r in (0.0, 0.3, 0.6, 0.9, 1.12, 1.22)]
    veil.loft(disc, np.array([colour(c) for c in ('#FFFFFF', '#FFF2C8', '#FFE3A0', '#F2B65A', '#E9A23C', '#E9C46A')]), flip=False)
    thing.add('veil', veil, kind='light', alpha=lambda p: 0.3 + 0.55 * smooth(np.hypot(p[:, 0], p[:, 1] - 1.42), 0.1, 1.2))
    return thing.glb, thing.entry(), thing.faces


# --- Jewels and props -----------------------------------------------------------------------------------------------------


def jewel(element):
    """A lotus bud cut from the element's own stone. It floats, so its middle is its origin."""

    def make():
        thing = Thing(f'props_{100 + element}')
        tint = colour(ELEMENTS[element])
        body = Body()
        body.ball((0, 0.16, 0), (0.08, 0.11, 0.08), tint * 0.5, columns=8, rows=6, glow=GLOWS[element])
        for n in range(6):
            a = n / 6 * 2 * np.pi
            way = np.array([np.sin(a), 0, np.cos(a)])
            petal(body, way * 0.045 + (0, 0.05, 0), way * 0.075 + (0, 0.33, 0), 0.062, mix(tint, '#FFFFFF', 0.3), tint, cup=0.28)
            b = a + np.pi / 6
            way = np.array([np.sin(b), 0, np.cos(b)])
            petal(body, way * 0.05 + (0, 0.045, 0), way * 0.165 + (0, 0.23, 0), 0.06, mix(tint, '#FFFFFF', 0.1), tint * 0.6, cup=0.2)
        body.loft([oval(10, r, r) + (0, y, 0) for r, y in ((0.0, 0.0), (0.05, 0.01), (0.075, 0.05), (0.05, 0.08))], '#E9C46A')
        thing.add('body', body, strength=0.5)
        return thing.glb, thing.entry(), thing.faces

    return make


def gourd(body, skin='#D98E3C', low='#A8561F', cord='#C0392B'):
    """A medicine gourd with its cord."""
    skin = colour(skin)
    rings = [(0.0, 0.0), (0.06, 0.004), (0.115, 0.05), (0.128, 0.1), (0.105, 0.16), (0.05, 0.2), (0.046, 0.215), (0.074, 0.25), (0.078, 0.28), (0.056, 0.32), (0.022, 0.35), (0.016, 0.375)]
    body.loft([oval(14, r, r) + (0, y, 0) for r, y in rings], np.array([mix(low, mix(skin, '#F8D79A', 0.35), smooth(y, 0, 0.3)) for _, y in rings]))
    body.tube([(0, 0.37, 0), (0.004, 0.4, 0), (0.02, 0.43, 0)], [0.02, 0.016, 0.01], '#5F7A3C', sides=7)
    body.loft([oval(12, r, r) + (0, y, 0) for r, y in ((0.05, 0.19), (0.062, 0.2), (0.062, 0.215), (0.05, 0.225))], cord)
    body.tube([(0.055, 0.205, 0.02), (0.13, 0.18, 0.04), (0.15, 0.08, 0.04), (0.145, -0.01, 0.03)], [0.008, 0.01, 0.018, 0.012], cord, sides=6, count=8)
    body.strip([(-0.02, 0.16, 0.106), (-0.01, 0.1, 0.132), (-0.02, 0.04, 0.113)], (0.035, 0, 0), '#EFE6D2', thick=0.004)


# --- Key spirits ------------------------------------------------------------------------------------------------------------

WINGS = Rig([('Body', None, (0, 0, 0)), ('Wing L', 'Body', (0.012, 0.01, 0)), ('Wing R', 'Body', (-0.012, 0.01, 0))])
BUTTERFLIES = ['#7FE0F0', '#F2A65A', '#B8F08A', '#FF9EC0', '#C9A6FF', '#FFE08A', '#8AB8FF', '#FF8A6A', '#8AF0C8', '#F4F4FF']


def butterfly(number):
    tint = colour(BUTTERFLIES[number - 1])
    body = Body(WINGS)
    body.tube([(0, 0.0, -0.11), (0, 0.01, -0.05), (0, 0.015, 0.03), (0, 0.012, 0.06)], [0.004, 0.014, 0.02, 0.012], tint * 0.5, 'Body', 7, 7)
    body.ball((0, 0.016, 0.075), (0.018, 0.018, 0.018), tint * 0.6, 'Body', 7, 5)
    for side, letter in ((1, 'L'), (-1, 'R')):
        body.tube([(side * 0.008, 0.03, 0.085), (side * 0.03, 0.06, 0.13), (side * 0.05, 0.062, 0.15)], [0.003, 0.002, 0.004], tint, 'Body', 4)
        for spots in (
            [(0.0, 0.02), (0.06, 0.1), (0.15, 0.16), (0.215, 0.15), (0.21, 0.09), (0.15, 0.02), (0.06, -0.01)],
            [(0.0, 0.0), (0.07, -0.01), (0.15, -0.02), (0.165, -0.08), (0.13, -0.15), (0.115, -0.21), (0.09, -0.14), (0.03, -0.06)],
        ):
            edge = np.array([(side * (x + 0.01), 0.012 + 0.12 * x * x, z) for x, z in spots])
            middle = edge.mean(0)
            inner = middle + (edge - middle) * 0.62
            position = np.concatenate([edge, inner, middle[None]])
            n = len(edge)
            rim, field = mix(tint, '#FFFFFF', 0.75), tint
            paint = np.concatenate([np.repeat(rim[None], n, 0), np.repeat(field[None], n, 0), mix(tint, '#20304A', 0.3)[None]])
            tri = []
            for i in range(n):
                j = (i + 1) % n
                tri += [(i, j, n + j), (i, n + j, n + i), (n + i, n + j, 2 * n)]
            body.add(position, tri, paint, f'Wing {letter}')
    return body


def seed(number):
    """A lotus seed with two leaves for wings."""
    tint = colour(BUTTERFLIES[number - 1])
    body = Body(WINGS)
    rings = [(0.0, -0.09), (0.02, -0.085), (0.055, -0.03), (0.075, 0.03), (0.07, 0.05), (0.0, 0.055)]
    body.loft([oval(10, r, r) + (0, y, 0) for r, y in rings], np.array([mix(tint * 0.5, tint, smooth(y, -0.09, 0.05)) for _, y in rings]), 'Body')
    for n in range(5):
        a = n / 5 * 2 * np.pi
        body.ball((np.sin(a) * 0.04, 0.056, np.cos(a) * 0.04), (0.013, 0.01, 0.013), '#FFFFFF', 'Body', 6, 4)
    for side, letter in ((1, 'L'), (-1, 'R')):
        for z, long in ((0.03, 0.2), (-0.05, 0.15)):
            petal(body, (side * 0.05, 0.02, z * 0.6), (side * long, 0.09, z), 0.04, mix(tint, '#FFFFFF', 0.5), tint, f'Wing {letter}', cup=0.1, thick=0.004)
    return body
