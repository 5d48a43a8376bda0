"""Shapes: rings joined to bodies, strips, drops and faces; every corner knows its paint and its bones."""
import numpy as np

from .turn import unit


def colour(text):
    """'#RRGGBB' to linear light."""
    if not isinstance(text, str):
        return np.asarray(text, float)
    c = np.array([int(text[i : i + 2], 16) for i in (1, 3, 5)]) / 255
    return np.where(c <= 0.04045, c / 12.92, ((c + 0.055) / 1.055) ** 2.4)


def mix(a, b, share):
    a, b = colour(a), colour(b)
    share = np.asarray(share, float)
    return a + (b - a) * (share[..., None] if share.ndim else share)


def smooth(x, low, high):
    x = np.clip((np.asarray(x, float) - low) / (high - low), 0, 1)
    return x * x * (3 - 2 * x)


def through(points, count):
    """`count` points along a smooth way through a few, as a list of rows."""
    points = np.asarray(points, float)
    if len(points) == 2:
        s = np.linspace(0, 1, count)[:, None]
        return points[0] * (1 - s) + points[1] * s
    padded = np.concatenate([2 * points[:1] - points[1:2], points, 2 * points[-1:] - points[-2:-1]])
    at = np.linspace(0, len(points) - 1, count)
    i = np.minimum(at.astype(int), len(points) - 2)
    s = (at - i)[:, None]
    a, b, c, d = (padded[i + k] for k in range(4))
    return 0.5 * (2 * b + (c - a) * s + (2 * a - 5 * b + 4 * c - d) * s**2 + (3 * b - a - 3 * c + d) * s**3)


def grid(rows, columns, closed=True):
    """Triangles of a sheet of rows x columns corners, seen from outside when rows rise and columns turn left."""
    out = []
    for i in range(rows - 1):
        for j in range(columns if closed else columns - 1):
            k = (j + 1) % columns
            a, b, c, d = i * columns + j, i * columns + k, (i + 1) * columns + k, (i + 1) * columns + j
            out += [(a, b, c), (a, c, d)]
    return np.array(out)


def oval(count, wide, deep, power=2.0, turn=0.0):
    """A ring around the y axis, beginning in front, turning to the left; a power above 2 makes it boxy."""
    a = np.arange(count) / count * 2 * np.pi + turn
    x, z = np.sin(a), np.cos(a)
    if power != 2:
        x, z = np.sign(x) * np.abs(x) ** (2 / power), np.sign(z) * np.abs(z) ** (2 / power)
    return np.stack([x * wide, np.zeros(count), z * deep], 1)


class Body:
    """Collects the parts of one mesh."""

    def __init__(self, rig=None):
        self.rig = rig
        self.parts = []

    def add(self, position, triangles, paint, bones=None, kind='cloth', glow=0, level=None, shade=1.0, flip=False, double=False, solid=True):
        """paint: colour or one a corner. bones: a name, or {name: share for each corner}.

        kind names what it is made of ('skin', 'cloth', 'hair', 'trim'): the puppet look goes by it.
        glow: its colour in the glow picture; level: how strongly it shines, 0 to 1 for each corner. shade: how much the hollows darken it. solid: whether it
        darkens others.
        """
        position = np.asarray(position, float).reshape(-1, 3)
        triangles = np.asarray(triangles, int).reshape(-1, 3)
        # Rings that meet in one place leave triangles without a face.
        a, b, c = (position[triangles[:, i]] for i in range(3))
        triangles = triangles[np.linalg.norm(np.cross(b - a, c - a), axis=1) > 1e-9]
        if flip:
            triangles = triangles[:, ::-1]
        count = len(position)
        paint = np.broadcast_to(colour(paint), (count, 3)).copy()
        weights = np.zeros((count, len(self.rig.names) if self.rig else 1))
        if self.rig:
            if callable(bones):
                bones = bones(position)
            if isinstance(bones, str):
                bones = {bones: 1.0}
            for name, share in bones.items():
                weights[:, self.rig.index[name]] += share
        part = dict(
            position=position,
            triangles=triangles,
            paint=paint,
            weights=weights,
            kind=kind,
            glow=glow,
            level=np.broadcast_to(float(glow > 0) if level is None else level, count).astype(float),
            shade=shade,
            solid=solid,
        )
        self.parts.append(part)
        if double:
            back = dict(part, triangles=triangles[:, ::-1].copy(), position=position.copy(), paint=paint * 0.55)
            self.parts.append(back)
        return part

    def loft(self, rings, paint, bones=None, closed=True, ends=(False, False), **more):
        """Joins rings of equal counts. `paint` may be one colour a ring. A ring told twice makes a sharp edge of paint.

        A closed one is turned so that it shows its outside, whichever way its rings go.
        """
        rings = np.asarray(rings, float)
        rows, columns, _ = rings.shape
        position = rings.reshape(-1, 3)
        triangles = [grid(rows, columns, closed)]
        if closed and 'flip' not in more:
            corners = position[triangles[0]]
            face = np.cross(corners[:, 1] - corners[:, 0], corners[:, 2] - corners[:, 0])
            row = triangles[0].min(1) // columns
            out = corners.mean(1) - rings.mean(1)[row]
            more['flip'] = np.sum(face * out) < 0
        paint = colour(paint) if isinstance(paint, str) else np.asarray(paint, float)
        if paint.ndim == 2 and len(paint) == rows:
            paint = np.repeat(paint, columns, 0)
        paint = np.broadcast_to(paint.reshape(-1, 3) if paint.ndim > 1 else paint, (len(position), 3))
        extra = []
        for end, row in ((ends[0], 0), (ends[1], rows - 1)):
            if not end:
                continue
            centre = len(position) + len(extra)
            extra.append(rings[row].mean(0))
            a = row * columns + np.arange(columns)
            b = np.roll(a, -1)
            fan = np.stack([b, a, np.full(columns, centre)], 1)
            triangles.append(fan if row == 0 else fan[:, ::-1])
            paint = np.concatenate([paint, paint[a].mean(0)[None]])
        if extra:
            position = np.concatenate([position, np.array(extra)])
            if np.size(more.get('level', 0)) > 1:
                more['level'] = np.concatenate([more['level'], np.zeros(len(extra))])
        return self.add(position, np.concatenate(triangles), paint, bones, **more)

    def tube(self, points, radii, paint, bones=None, sides=8, count=None, flat=1.0, up=(0, 0, 1), ends=(True, True), **more):
        """A rounded rod along a way. `radii`: one a point; `flat`: thickness across `up` as a share."""
        points = np.asarray(points, float)
        radii = np.asarray(radii, float)
        if count:
            radii = through(np.stack([radii, radii * 0], 1), count)[:, 0]
            points = through(points, count)
        ahead = unit(np.gradient(points, axis=0))
        side = unit(np.cross(np.asarray(up, float), ahead))
        over = np.cross(ahead, side)
        a = np.arange(sides) / sides * 2 * np.pi
        rings = (
            points[:, None]
            + radii[:, None, None] * np.cos(a)[None, :, None] * side[:, None]
            + radii[:, None, None] * flat * np.sin(a)[None, :, None] * over[:, None]
        )
        return self.loft(rings, paint, bones, ends=ends, **more)

    def ball(self, centre, radii, paint, bones=None, columns=10, rows=7, shape=None, **more):
        """`shape`: changes unit directions (n, 3) to places before they are stretched and moved."""
        t = np.linspace(0, np.pi, rows)
        a = np.arange(columns) / columns * 2 * np.pi
        d = np.stack(
            [
                np.sin(t)[:, None] * np.sin(a)[None],
                np.repeat(-np.cos(t)[:, None], columns, 1),
                np.sin(t)[:, None] * np.cos(a)[None],
            ],
            -1,
        ).reshape(-1, 3)
        if shape:
            d = shape(d)
        return self.add(d * np.asarray(radii) + np.asarray(centre), grid(rows, columns), paint, bones, **more)

    def strip(self, points, across, paint, bones=None, thick=0.004, **more):
        """A band with two faces: `across` is half its width as a direction, one a point or one for all."""
        points = np.asarray(points, float)
        across = np.broadcast_to(np.asarray(across, float), points.shape)
        ahead = np.gradient(points, axis=0)
        normal = unit(np.cross(across, ahead)) * thick / 2
        rings = np.stack([points - across + normal, points + across + normal, points + across - normal, points - across - normal], 1)
        return self.loft(rings, paint, bones, ends=(True, True), **more)

    def grow(self):
        """Draws the parts of a grown limb in its size (see Rig.grow): heads are drawn small and worn large."""
        name, size, centre = self.rig.grown
        bones = [self.rig.index[bone] for bone in self.rig.below(name)]
        for part in self.parts:
            share = part['weights'][:, bones].sum(1, keepdims=True) / part['weights'].sum(1, keepdims=True)
            part['position'] = part['position'] + (part['position'] - centre) * (size - 1) * share
        return self


def normals(parts):
    """Corners of one part that lie in one place share their normal, so that paint may change without a crease."""
    out = []
    for part in parts:
        position, triangles = part['position'], part['triangles']
        _, same = np.unique(np.round(position, 5), axis=0, return_inverse=True)
        same = same.reshape(-1)
        total = np.zeros((same.max() + 1, 3))
        corners = position[triangles]
        for i in range(3):
            a, b, c = corners[:, i], corners[:, (i + 1) % 3], corners[:, (i + 2) % 3]
            face = unit(np.cross(b - a, c - a))
            angle = np.arccos(np.clip(np.sum(unit(b - a) * unit(c - a), -1), -1, 1))
            np.add.at(total, same[triangles[:, i]], face * angle[:, None])
        out.append(unit(total[same]))
    return out
