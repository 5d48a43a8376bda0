"""The last coat: soft darkness in hollows, moonlight from above, and the look of a puppet."""
import numpy as np

from .shape import colour, normals

# What shines by itself: the numbers are columns of the glow picture, its rows go from dark to full light.
GLOW = ['#000000', '#F2A65A', '#9FE8E4', '#FF5A3C', '#FFE3A0', '#7FA8FF', '#8CF0A0', '#FF9A4A']
NONE, LANTERN, SPIRIT, RAGE, GOLD, WATER, WOOD, FIRE = range(8)
LEVELS = 8

SHADOW = colour('#3A4A6B')


def glow_picture():
    full = np.array([[int(c[i : i + 2], 16) for i in (1, 3, 5)] for c in GLOW])
    return np.round(full[None] * np.linspace(0, 1, LEVELS)[:, None, None])


def hollows(position, normal, triangles, reach=0.35, rays=40):
    """Share of the sky that each corner sees: 1 open, 0 closed in. Needs Blender's ray tree."""
    from mathutils import Vector
    from mathutils.bvhtree import BVHTree

    tree = BVHTree.FromPolygons([Vector(p) for p in position], triangles.tolist())
    # Directions of equal share over the sphere.
    k = np.arange(rays * 2) + 0.5
    up, turn = 1 - k / rays, np.pi * (1 + 5**0.5) * k
    flat = np.sqrt(1 - up**2)
    sphere = np.stack([flat * np.cos(turn), up, flat * np.sin(turn)], 1)
    out = np.ones(len(position))
    for i, (p, n) in enumerate(zip(position, normal)):
        facing = sphere @ n
        total = seen = 0.0
        start = Vector(p + n * 0.004)
        for d, f in zip(sphere[facing > 0.1], facing[facing > 0.1]):
            hit = tree.ray_cast(start, Vector(d), reach)
            total += f
            seen += f if hit[3] is None else f * (hit[3] / reach) ** 0.8
        out[i] = seen / max(total, 1e-6)
    return out


def puppet_paint(paint, kind):
    """What a human's colours become when the town keeps him: jade skin, faded cloth, hair like ash."""
    if kind == 'paper':
        return paint
    grey = paint @ np.array([0.25, 0.6, 0.15])
    tint = {'skin': '#A9D6BE', 'hair': '#8FA39E', 'trim': '#7FA08C'}.get(kind, '#7E9C99')
    keep = {'skin': 0.12, 'hair': 0.3, 'trim': 0.4}.get(kind, 0.28)
    faded = grey[:, None] * colour(tint) / max(colour(tint) @ np.array([0.25, 0.6, 0.15]), 1e-6)
    return faded * (1 - keep) + paint * keep


def finish(body, strength=0.75, puppet=False, ground=True, reach=0.35):
    """All parts as the arrays of one mesh."""
    parts = body.parts
    normal = normals(parts)
    start = np.cumsum([0] + [len(p['position']) for p in parts])
    position = np.concatenate([p['position'] for p in parts])
    normal = np.concatenate(normal)
    triangles = np.concatenate([p['triangles'] + s for p, s in zip(parts, start)])
    solid = np.concatenate([np.full(len(p['triangles']), p['solid']) for p in parts])
    sky = hollows(position, normal, triangles[solid], reach) if strength else np.ones(len(position))
    shade = np.concatenate([np.full(len(p['position']), p['shade']) for p in parts])
    dark = np.clip((1 - sky) * shade * strength, 0, 1)[:, None]

    def coat(paint):
        out = paint * (1 - dark) + paint * SHADOW * 1.6 * dark
        if ground:
            # Light comes from above: the feet stand in the dusk.
            height = (position[:, 1] - position[:, 1].min()) / max(np.ptp(position[:, 1]), 1e-6)
            out = out * (0.72 + 0.28 * np.clip(height * 1.6, 0, 1))[:, None]
        return out

    paint = np.concatenate([p['paint'] for p in parts])
    mesh = dict(position=position, normal=normal, color=with_alpha(coat(paint)), index=triangles)
    if puppet:
        mesh['color1'] = with_alpha(coat(np.concatenate([puppet_paint(p['paint'], p['kind']) for p in parts])))
    level = np.concatenate([p['level'] for p in parts])
    if level.any():
        hue = np.concatenate([np.full(len(p['level']), p['glow']) for p in parts])
        mesh['uv'] = np.stack([(hue + 0.5) / len(GLOW), (level * (LEVELS - 1) + 0.5) / LEVELS], 1)
    if body.rig:
        weights = np.concatenate([p['weights'] for p in parts])
        mesh['joints'], mesh['weights'] = strongest(weights)
    return used_only(mesh)


def with_alpha(rgb):
    return np.concatenate([np.clip(rgb, 0, 1), np.ones((len(rgb), 1))], 1)


def strongest(weights):
    """The four strongest bones of each corner, in bytes that add up to 255."""
    weights = np.pad(weights, ((0, 0), (0, max(0, 4 - weights.shape[1]))))
    order = np.argsort(-weights, 1)[:, :4]
    share = np.take_along_axis(weights, order, 1)
    if (share.sum(1) <= 0).any():
        raise ValueError('A corner hangs on no bone')
    share /= share.sum(1, keepdims=True)
    whole = np.round(share * 255)
    whole[:, 0] += 255 - whole.sum(1)
    return np.where(whole > 0, order, 0), whole / 255


def used_only(mesh):
    """Drops corners that no triangle uses and joins those that are the same in everything."""
    index = mesh['index']
    used, place = np.unique(index.reshape(-1), return_inverse=True)
    index = place.reshape(-1)
    arrays = {k: v[used] for k, v in mesh.items() if k != 'index'}
    rows = np.concatenate([np.round(v, 4) for v in arrays.values()], 1)
    _, first, same = np.unique(rows, axis=0, return_index=True, return_inverse=True)
    out = {k: v[first] for k, v in arrays.items()}
    out['index'] = same.reshape(-1)[index].reshape(-1, 3)
    return out
