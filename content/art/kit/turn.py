"""Rotations as stacks of 3x3 matrices, one for each frame."""
import numpy as np


def unit(v, axis=-1):
    v = np.asarray(v, float)
    return v / np.maximum(np.linalg.norm(v, axis=axis, keepdims=True), 1e-9)


def euler(degrees):
    """(..., 3) of pitch (about x), yaw (about y) and roll (about z) to matrices: roll first, yaw last."""
    x, y, z = np.moveaxis(np.radians(np.asarray(degrees, float)), -1, 0)
    cx, sx, cy, sy, cz, sz = np.cos(x), np.sin(x), np.cos(y), np.sin(y), np.cos(z), np.sin(z)
    rows = [
        [cy * cz + sy * sx * sz, -cy * sz + sy * sx * cz, sy * cx],
        [cx * sz, cx * cz, -sx],
        [-sy * cz + cy * sx * sz, sy * sz + cy * sx * cz, cy * cx],
    ]
    return np.stack([np.stack(row, -1) for row in rows], -2)


def frame(along, across):
    """Axes with the first one along a direction and the second as near `across` as can be."""
    a = unit(along)
    c = unit(np.cross(a, across))
    return np.stack([a, np.cross(c, a), c], -1)


def arc(start, end):
    """The shortest turn from one direction to another."""
    start, end = np.broadcast_arrays(unit(start), unit(end))
    axis = np.cross(start, end)
    cosine = np.sum(start * end, -1)[..., None, None]
    x, y, z = np.moveaxis(axis, -1, 0)
    zero = np.zeros_like(x)
    skew = np.stack([np.stack([zero, -z, y], -1), np.stack([z, zero, -x], -1), np.stack([-y, x, zero], -1)], -2)
    return np.eye(3) + skew + skew @ skew / np.maximum(1 + cosine, 1e-4)


def quaternions(m):
    """Matrices (n, 3, 3) to x, y, z, w, without jumps of sign from one frame to the next."""
    m = np.asarray(m, float)
    trace = m[:, 0, 0] + m[:, 1, 1] + m[:, 2, 2]
    # The four ways to read a quaternion off a matrix; the one with the largest part is exact.
    parts = np.stack([m[:, 0, 0], m[:, 1, 1], m[:, 2, 2], trace], 1)
    best = parts.argmax(1)
    q = np.empty((len(m), 4))
    for i, row in enumerate(m):
        k = best[i]
        if k == 3:
            s = 2 * np.sqrt(max(1 + trace[i], 1e-12))
            q[i] = (row[2, 1] - row[1, 2]) / s, (row[0, 2] - row[2, 0]) / s, (row[1, 0] - row[0, 1]) / s, s / 4
        else:
            a, b, c = k, (k + 1) % 3, (k + 2) % 3
            s = 2 * np.sqrt(max(1 + row[a, a] - row[b, b] - row[c, c], 1e-12))
            q[i, a], q[i, b], q[i, c] = s / 4, (row[b, a] + row[a, b]) / s, (row[c, a] + row[a, c]) / s
            q[i, 3] = (row[c, b] - row[b, c]) / s
        if i and q[i] @ q[i - 1] < 0:
            q[i] = -q[i]
    return q / np.linalg.norm(q, axis=1, keepdims=True)


def orthonormal(m):
    u, _, v = np.linalg.svd(m)
    return u @ v


def blend(a, b, share):
    """Between two stacks of rotations; `share` of the second, one for each frame."""
    share = np.asarray(share, float)
    if np.all(share <= 0):
        return a
    if np.all(share >= 1):
        return b
    return orthonormal(a + (b - a) * share[..., None, None])


def steady(ways, wishes, loop, most=24.0):
    """For each frame the direction across a way that comes nearest to a wish, without sudden turns.

    Where way and wish fall together nothing tells the direction, and a step farther it would be the opposite one:
    so it turns by `most` degrees a frame, and less the weaker the wish.
    """
    ways = unit(ways)
    wishes = np.broadcast_to(np.asarray(wishes, float), ways.shape)
    across = wishes - np.sum(wishes * ways, -1, keepdims=True) * ways
    strength = np.linalg.norm(across, axis=-1) / np.maximum(np.linalg.norm(wishes, axis=-1), 1e-9)
    count = len(ways)
    out = np.empty_like(ways)
    now = across[strength.argmax()] if strength[0] < 0.2 else across[0]
    # Twice around a loop, so that its end knows its beginning.
    for f in [*range(count), *range(count)] if loop else range(count):
        now = unit(now - (now @ ways[f]) * ways[f])
        wish = unit(across[f])
        angle = np.arctan2(np.cross(now, wish) @ ways[f], now @ wish)
        limit = np.radians(most) * min(1.0, strength[f] / 0.35)
        now = now + 0 if strength[f] < 1e-3 else spin(now, ways[f], np.clip(angle, -limit, limit))
        out[f] = now
    return out


def spin(v, axis, angle):
    return v * np.cos(angle) + np.cross(axis, v) * np.sin(angle) + axis * (axis @ v) * (1 - np.cos(angle))
