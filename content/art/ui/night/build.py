"""Meshes of an old water town, as lists of points and faces, one list for each material."""
import math

import bpy
import numpy as np


class Shape:
    """Collects faces; each becomes one mesh a material in the end."""

    def __init__(self):
        self.parts = {}

    def add(self, material, points, faces):
        all_points, all_faces = self.parts.setdefault(material, ([], []))
        start = sum(len(p) for p in all_points)
        all_points.append(np.asarray(points, float))
        all_faces.extend(tuple(i + start for i in face) for face in faces)

    def box(self, material, low, high):
        (x0, y0, z0), (x1, y1, z1) = low, high
        points = [(x, y, z) for z in (z0, z1) for y in (y0, y1) for x in (x0, x1)]
        self.add(material, points, [(0, 2, 3, 1), (4, 5, 7, 6), (0, 1, 5, 4), (2, 6, 7, 3), (0, 4, 6, 2), (1, 3, 7, 5)])

    def prism(self, material, outline, axis, low, high):
        """An outline in the plane across `axis`, drawn out from low to high."""
        n = len(outline)

        def at(u, v, w):
            return (w, u, v) if axis == 0 else (u, w, v)

        points = [at(u, v, low) for u, v in outline] + [at(u, v, high) for u, v in outline]
        sides = [(i, (i + 1) % n, (i + 1) % n + n, i + n) for i in range(n)]
        self.add(material, points, [tuple(range(n))[::-1], tuple(range(n, 2 * n)), *sides])

    def grid(self, material, points, rows, columns, smooth=False):
        faces = [
            (r * columns + c, r * columns + c + 1, (r + 1) * columns + c + 1, (r + 1) * columns + c)
            for r in range(rows - 1)
            for c in range(columns - 1)
        ]
        self.add(material, points, faces)

    def lathe(self, material, profile, centre, sides=16, wave=None, squash=1):
        """A profile of (radius, height) turned about the upright through `centre`."""
        points = []
        for r, z in profile:
            for i in range(sides):
                a = 2 * math.pi * i / sides
                s = r * (1 + (wave(a, z) if wave else 0))
                points.append((centre[0] + s * math.cos(a), centre[1] + squash * s * math.sin(a), centre[2] + z))
        faces = []
        for r in range(len(profile) - 1):
            for i in range(sides):
                j = (i + 1) % sides
                faces.append((r * sides + i, r * sides + j, (r + 1) * sides + j, (r + 1) * sides + i))
        self.add(material, points, faces)

    def moved(self, other, place, turn=0, size=1):
        """Takes in a copy of another shape, turned about the upright."""
        c, s = math.cos(turn) * size, math.sin(turn) * size
        turned = np.array([[c, -s, 0], [s, c, 0], [0, 0, size]])
        for material, (points, faces) in other.parts.items():
            self.add(material, np.concatenate(points) @ turned.T + np.asarray(place), faces)

    def make(self, materials, smooth=()):
        for name, (points, faces) in self.parts.items():
            mesh = bpy.data.meshes.new(name)
            mesh.from_pydata(np.concatenate(points).tolist(), [], faces)
            mesh.materials.append(materials[name])
            if name in smooth:
                mesh.polygons.foreach_set('use_smooth', [True] * len(mesh.polygons))
            bpy.context.scene.collection.objects.link(bpy.data.objects.new(name, mesh))


def tiled_slope(shape, x_ridge, z_ridge, x_eave, z_eave, y0, y1, tile=0.24, fine=True):
    """A roof's side: covers and troughs in rows that overlap, hollow like a slack rope."""
    columns = max(3, round((y1 - y0) / tile))
    run, fall = x_eave - x_ridge, z_eave - z_ridge
    length = math.hypot(run, fall)
    rows = max(4, round(length / 0.26)) if fine else 5
    around = [(0, 0.0), (0.12, 0.05), (0.3, 0.085), (0.48, 0.05), (0.6, 0.0), (0.8, -0.02)] if fine else [(0, 0), (0.3, 0.08), (0.6, 0)]
    across = [(y0 + (c + u) * (y1 - y0) / columns, h) for c in range(columns) for u, h in around] + [(y1, 0)]
    points = []
    for r in range(rows):
        for end in (0, 1):
            t = (r + end) / rows
            sag = -0.13 * length * 0.35 * math.sin(math.pi * min(1, t * 1.05)) + 0.05 * max(0, t - 0.8) * 5 * 0.35
            lift = 0.035 * end if fine else 0
            for y, h in across:
                points.append((x_ridge + run * t, y, z_ridge + fall * t + sag + h + lift))
    shape.grid('tile', points, rows * 2, len(across))


def ridge(shape, x, y0, y1, z):
    """The roof's comb, its ends bent up."""
    steps = 14
    for i in range(steps):
        a, b = y0 + (y1 - y0) * i / steps, y0 + (y1 - y0) * (i + 1) / steps
        bend = 0.34 * (abs((a + b) / 2 - (y0 + y1) / 2) / ((y1 - y0) / 2)) ** 5
        shape.box('tile', (x - 0.11, a, z - 0.1), (x + 0.11, b + 0.01, z + 0.2 + bend))


def stepped_gable(shape, y, x_front, x_back, z_eave, z_ridge, base, steps=3):
    """A white fire wall that climbs over the roof in steps, each with its own small tiled cap."""
    middle = (x_front + x_back) / 2
    half = abs(x_front - x_back) / 2
    for i in range(steps):
        # From the outermost, lowest step inwards.
        reach = half * (1 - i / steps) + 0.25
        # Faces that lie in each other would shade each other.
        thick = 0.13 + 0.02 * i
        top = z_eave + 0.5 + (z_ridge + 0.75 - z_eave - 0.5) * (i / max(1, steps - 1))
        shape.box('plaster', (middle - reach, y - thick, base), (middle + reach, y + thick, top))
        for side in (-1, 1):
            outer = middle + side * (reach + 0.16)
            inner = middle + side * max(0, half * (1 - (i + 1) / steps) + 0.2) if i < steps - 1 else middle
            low, high = sorted((outer, inner))
            shape.box('tile', (low, y - thick - 0.14, top), (high, y + thick + 0.14, top + 0.09))
            shape.box('tile', (low, y - 0.1, top + 0.09), (high, y + 0.1, top + 0.24))
            # The tip that looks up.
            tip = outer - side * 0.12
            shape.box('tile', (min(tip, outer + side * 0.1), y - 0.08, top + 0.1), (max(tip, outer + side * 0.1), y + 0.08, top + 0.42))


def lattice_window(shape, rng, x, side, y0, y1, z0, z1, lit, bars=4):
    """A window in a wall that looks along x; `side` tells where the canal is."""
    face = x + side * 0.03
    shape.box('window' if lit else 'dark_window', (min(x, face), y0, z0), (max(x, face), y1, z1))
    out = x + side * 0.09
    low, high = min(x, out), max(x, out)
    for i in range(bars + 1):
        y = y0 + (y1 - y0) * i / bars
        w = 0.045 if i in (0, bars) else 0.02
        shape.box('wood', (low, y - w, z0), (high, y + w, z1))
    rows = max(2, round((z1 - z0) / 0.3))
    for i in range(rows + 1):
        z = z0 + (z1 - z0) * i / rows
        w = 0.045 if i in (0, rows) else 0.018
        shape.box('wood', (low, y0, z - w), (high, y1, z + w))


def paper_lantern(shape, place, size=0.3, material='lantern'):
    """A round lantern on a cord, ribs showing, with a tassel."""
    x, y, z = place
    profile = [
        (size * (0.35 + 0.65 * math.sin(math.pi * t) ** 0.75) * (0.97 if i % 2 else 1), size * 1.7 * (t - 0.5))
        for i, t in enumerate(np.linspace(0.04, 0.96, 13))
    ]
    shape.lathe(material, profile, place, 14)
    for z0, z1 in ((0.78, 0.9), (-0.9, -0.78)):
        shape.lathe('wood', [(0.01, size * z0), (size * 0.42, size * z0), (size * 0.42, size * z1), (0.01, size * z1)], place, 10)
    shape.box('cord', (x - 0.012, y - 0.012, z + size * 0.9), (x + 0.012, y + 0.012, z + size * 0.9 + 0.35))
    shape.box('tassel', (x - 0.03, y - 0.03, z - size * 1.9), (x + 0.03, y + 0.03, z - size * 0.9))


def house(shape, lights, rng, side, x, y0, y1, base, floors, depth=6.0, lit=0.6, fine=True, gable=3):
    """A house whose front stands at `x` and looks at the canal; `side` -1 has its front toward +x."""
    out = -side  # toward the canal
    back = x + side * depth
    floor = 2.55
    eave = base + floors * floor
    top = eave + depth * 0.27
    low, high = sorted((x, back))
    shape.box('plaster', (low, y0 + 0.05, base - 0.4), (high, y1 - 0.05, eave))
    ridge_x = (x + back) / 2
    tiled_slope(shape, ridge_x, top, x + out * 0.75, eave - 0.02, y0 + 0.1, y1 - 0.1, fine=fine)
    tiled_slope(shape, ridge_x, top, back - out * 0.5, eave - 0.02, y0 + 0.1, y1 - 0.1, fine=False)
    ridge(shape, ridge_x, y0 + 0.1, y1 - 0.1, top)
    for y in (y0, y1):
        if gable:
            stepped_gable(shape, y, x, back, eave, top, base - 0.4, gable)
        else:
            shape.prism('plaster', [(x, eave), (back, eave), (ridge_x, top)], 1, y - 0.1, y + 0.1)

    for level in range(floors):
        z = base + level * floor
        # A front of timber: posts, a sill, a beam, and windows between.
        timber = level == 0 or rng.random() < 0.55
        bays = max(2, round((y1 - y0 - 0.8) / 1.5))
        step = (y1 - y0 - 0.8) / bays
        if timber:
            face = x + out * 0.06
            shape.box('wood', (min(x, face), y0 + 0.3, z + 0.05), (max(x, face), y1 - 0.3, z + floor - 0.1))
        for bay in range(bays):
            a = y0 + 0.4 + bay * step
            if timber:
                post = x + out * 0.16
                shape.box('wood', (min(x, post), a - 0.07, z), (max(x, post), a + 0.07, z + floor - 0.05))
                lattice_window(shape, rng, x + out * 0.06, out, a + 0.14, a + step - 0.14, z + 0.95, z + 2.2, rng.random() < lit)
            elif bay % 2 == 0:
                lattice_window(shape, rng, x, out, a + 0.25, a + step - 0.15, z + 1.0, z + 2.1, rng.random() < lit)
                shape.box('tile', (min(x, x + out * 0.4), a + 0.1, z + 2.25), (max(x, x + out * 0.4), a + step, z + 2.33))
        if level and timber and rng.random() < 0.7:
            balcony(shape, x, out, y0 + 0.35, y1 - 0.35, z)
        if level == 0 and floors > 1:
            # A small roof between the floors.
            tiled_slope(shape, x, z + floor + 0.25, x + out * 0.85, z + floor - 0.08, y0 + 0.2, y1 - 0.2, fine=fine)
    count = rng.choice([0, 1, 2, 2, 3])
    z = base + rng.choice([1, floors]) * floor - 0.7
    for k in range(count):
        y = y0 + (y1 - y0) * (k + 0.5) / count + rng.uniform(-0.3, 0.3)
        place = (x + out * 0.68, y, z)
        paper_lantern(shape, place, rng.uniform(0.23, 0.3))
        lights.append((place, 1.0))


def balcony(shape, x, out, y0, y1, z):
    edge = x + out * 0.95
    shape.box('wood', (min(x, edge), y0, z - 0.12), (max(x, edge), y1, z))
    for height in (0.3, 0.85):
        shape.box('wood', (edge - 0.04, y0, z + height), (edge + 0.04, y1, z + height + 0.06))
    count = max(3, round((y1 - y0) / 0.28))
    for i in range(count + 1):
        y = y0 + (y1 - y0) * i / count
        shape.box('wood', (edge - 0.02, y - 0.02, z), (edge + 0.02, y + 0.02, z + 0.88))


def quay(shape, rng, side, x, y0, y1, top):
    """Stone bank with rows of blocks; now and then steps go down to the water."""
    y = y0
    while y < y1:
        length = rng.uniform(0.8, 1.5)
        for row in range(4):
            z = top - (row + 1) * 0.42
            shift = 0.4 * (row % 2)
            d = rng.uniform(0, 0.07)
            low, high = sorted((x + side * 4, x + side * d))
            shape.box('stone', (low, y + shift, z), (high, y + shift + length - 0.035, z + 0.4))
        y += length
    low, high = sorted((x + side * 4, x - side * 0.08))
    shape.box('stone', (low, y0, top - 0.02), (high, y1, top + 0.14))


def bridge(shape, y, half_width, crown, deck=2.6, arch=2.75, low=0.5):
    """A humpbacked bridge across the canal at `y`: steps, arch ring, a railing with posts."""
    steps = 26
    front, rear = y - deck / 2, y + deck / 2

    def height(x):
        t = abs(x) / half_width
        return low + (crown - low) * (1 - t**1.55)

    parts = 5
    for i in range(steps * 2 * parts):
        a = half_width * (i / steps / parts - 1)
        b = half_width * ((i + 1) / steps / parts - 1)
        top = height(half_width * ((i // parts + 0.5) / steps - 1))
        m = abs((a + b) / 2)
        under = math.sqrt(max(0, arch**2 - m**2)) + 0.05 if m < arch else -1.5
        shape.box('brick', (a, front, under), (b + 0.002, rear, top))
        if i % parts == 0:
            end = half_width * ((i // parts + 1) / steps - 1)
            for edge in (front, rear):
                shape.box('stone_light', (a, edge - 0.09, top + 0.001), (end + 0.01, edge + 0.09, top + 0.62))
    ring = 22
    for i in range(ring):
        a, b = math.pi * i / ring, math.pi * (i + 0.93) / ring
        r0, r1 = arch - 0.02, arch + 0.36
        outline = [(r * math.cos(t), r * math.sin(t)) for r, t in ((r0, a), (r1, a), (r1, b), (r0, b))]
        shape.prism('stone_light', outline, 1, front - 0.1, front + 0.05)
    for i in range(-4, 5):
        x = i * half_width / 4.6
        for edge in (front, rear):
            shape.box('stone_light', (x - 0.13, edge - 0.13, height(x)), (x + 0.13, edge + 0.13, height(x) + 1.0))
            shape.lathe('stone_light', [(0.02, 0.26), (0.11, 0.2), (0.14, 0.1), (0.08, 0)], (x, edge, height(x) + 1.0), 8)
    return height


def boat(shape, lights):
    """A covered boat, its bow along +y, and a boatman with straw hat and cape."""
    length, width = 6.2, 1.55
    rows = 25
    points = []
    section = [(-1, 0.52), (-0.94, 0.2), (-0.62, -0.05), (0, -0.12), (0.62, -0.05), (0.94, 0.2), (1, 0.52), (0.9, 0.5), (0.5, 0.08), (0, 0.05), (-0.5, 0.08), (-0.9, 0.5), (-1, 0.52)]
    for r in range(rows):
        t = r / (rows - 1) * 2 - 1
        w = width / 2 * (1 - abs(t) ** 3.2 * 0.72)
        lift = 0.55 * abs(t) ** 3.5
        points += [(u * w, t * length / 2, v + lift) for u, v in section]
    shape.grid('wood', points, rows, len(section))
    for a, b in ((-1.35, 0.95),):
        arc = [math.pi * i / 18 for i in range(19)]
        ribs = 24
        cover = []
        for r in range(ribs + 1):
            y = a + (b - a) * r / ribs
            k = 1 + 0.02 * (r % 2)
            cover += [(0.74 * k * math.cos(p), y, 0.5 + 1.02 * k * math.sin(p) ** 0.85) for p in arc]
        shape.grid('mat', cover, ribs + 1, len(arc))
    # The light stands at the stern, where the boatman is.
    shape.box('wood', (0.5, -2.62, 0.4), (0.55, -2.57, 2.35))
    shape.box('wood', (0.2, -2.62, 2.3), (0.55, -2.57, 2.35))
    paper_lantern(shape, (0.24, -2.6, 1.78), 0.17)
    lights.append(((0.24, -2.75, 1.75), 0.8))


def boatman(shape, place, hat='straw'):
    """Seen from behind: a wide hat, a straw cape, a robe."""
    x, y, z = place
    shape.lathe('robe', [(0.3, 0.0), (0.31, 0.3), (0.25, 0.8), (0.2, 1.1)], place, 18, lambda a, h: 0.05 * math.sin(a * 7))
    for k, (r0, r1, h0, h1) in enumerate(((0.2, 0.42, 1.3, 0.62), (0.12, 0.36, 1.42, 0.95))):
        shape.lathe('straw', [(r1, h1), (r0 + (r1 - r0) * 0.45, (h0 + h1) / 2 + 0.05), (r0, h0)], place, 40, lambda a, h: 0.07 * math.sin(a * 20))
    shape.lathe('skin', [(0.02, 1.38), (0.1, 1.42), (0.12, 1.52), (0.09, 1.64)], place, 12)
    shape.lathe('straw', [(0.44, 1.52), (0.3, 1.61), (0.14, 1.73), (0.01, 1.8)], place, 26)


def lotus_lantern(shape, place, size, turn):
    """A paper lotus with a flame in it, afloat."""
    x, y, z = place
    for ring, (count, lean, length) in enumerate(((8, 0.95, 1.0), (6, 0.5, 0.9))):
        for i in range(count):
            a = turn + 2 * math.pi * (i + ring * 0.5) / count
            c, s = math.cos(a), math.sin(a)
            points = []
            for t, w in ((0, 0.18), (0.45, 0.3), (0.8, 0.2), (1, 0.01)):
                r = size * (0.25 + lean * length * (t**0.8))
                h = size * length * (0.05 + 0.75 * t**1.6 * (1.45 - lean))
                for v in (-1, 1):
                    points.append((x + r * c - v * w * size * s, y + r * s + v * w * size * c, z + h))
            shape.grid('petal', points, 4, 2)
    shape.lathe('flame', [(size * 0.13, size * 0.1), (size * 0.16, size * 0.3), (size * 0.02, size * 0.65)], place, 8)


def pagoda(shape, place, floors=7, width=5.2, height=3.3):
    """Eight sides, a roof a floor, a spire."""
    z = 0
    for level in range(floors):
        r = width * (1 - 0.075 * level)
        shape.lathe('plaster', [(r * 0.72, z), (r * 0.72, z + height * 0.7)], place, 8)
        eave = z + height * 0.66
        shape.lathe('tile', [(r * 1.16, eave + 0.12), (r * 0.95, eave + 0.2), (r * 0.66, eave + height * 0.42)], place, 8)
        shape.lathe('tile', [(r * 0.6, eave), (r * 1.16, eave + 0.12)], place, 8)
        for i in range(8):
            a = math.pi / 8 + i * math.pi / 4
            x, y = place[0] + r * 0.7 * math.cos(a), place[1] + r * 0.7 * math.sin(a)
            if i % 2 == level % 2:
                shape.box('window', (x - 0.35, y - 0.35, place[2] + z + 0.8), (x + 0.35, y + 0.35, place[2] + z + 1.9))
        z += height * 0.93
    shape.lathe('tile', [(1.6, z - 0.4), (0.5, z + 1.6), (0.16, z + 2.2), (0.4, z + 3), (0.12, z + 3.6), (0.28, z + 4.2), (0.02, z + 6)], place, 8)


def banner(shape, place, width, height):
    """A shop's cloth on a pole, looking down the canal; gives the place of its sign."""
    x, y, z = place
    shape.box('wood', (x - width * 0.75, y - 0.03, z), (x + width * 0.75, y + 0.03, z + 0.06))
    rows = 12
    points = []
    for r in range(rows + 1):
        t = r / rows
        for u in (-0.5, 0.5):
            points.append((x + u * width, y + 0.07 * math.sin(t * 5 + u), z - t * height))
    shape.grid('cloth', points, rows + 1, 2)
