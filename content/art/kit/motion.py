"""Motion: channels over time, and cloth and hair that follow.

A clip is written as poses at moments. Channels pass through them without overshoot and rest at
their extremes, as weight does; what hangs is left to a simulation, so it lags by itself.
"""
import numpy as np

from .turn import arc, frame, steady, unit

FPS = 30


def curve(times, values, at, period=None):
    """A smooth way through values (n, k) that never leaves the range of two neighbours."""
    times, values = np.asarray(times, float), np.asarray(values, float)
    if len(times) == 1:
        return np.repeat(values, len(at), 0)
    if period:
        times = np.concatenate([times[-1:] - period, times, times[:1] + period, times[1:2] + period])
        values = np.concatenate([values[-1:], values, values[:1], values[1:2]])
        at = np.mod(np.asarray(at, float) - times[1], period) + times[1]
    h = np.diff(times)[:, None]
    slope = np.diff(values, axis=0) / h
    m = np.zeros_like(values)
    if len(times) > 2:
        before, after = slope[:-1], slope[1:]
        w1, w2 = 2 * h[1:] + h[:-1], h[1:] + 2 * h[:-1]
        same = before * after > 0
        with np.errstate(divide='ignore', invalid='ignore'):
            mean = (w1 + w2) / (w1 / before + w2 / after)
        m[1:-1] = np.where(same, mean, 0)
    at = np.clip(at, times[0], times[-1])
    i = np.clip(np.searchsorted(times, at, 'right') - 1, 0, len(times) - 2)
    d = h[i]
    s = ((at - times[i])[:, None]) / d
    return (
        values[i] * (1 + 2 * s) * (1 - s) ** 2
        + m[i] * d * s * (1 - s) ** 2
        + values[i + 1] * s * s * (3 - 2 * s)
        + m[i + 1] * d * s * s * (s - 1)
    )


class Motion:
    """Channels of one clip. `rest` says what a channel is where no pose names it."""

    def __init__(self, length, loop, rest, lags=()):
        self.length, self.loop, self.rest = length / 1000, loop, rest
        self.count = max(2, round(self.length * FPS) + 1)
        self.times = np.linspace(0, self.length, self.count)
        self.phase = self.times / self.length
        self.lags = dict(lags)
        self.values = {}

    def get(self, name):
        value = self.values.get(name)
        if value is None:
            value = np.repeat(np.atleast_2d(np.asarray(self.rest[name], float)), self.count, 0)
            self.values[name] = value
        return value

    def set(self, name, value):
        """A number, a list for all frames, or one row a frame."""
        shape = self.get(name).shape
        self.values[name] = np.broadcast_to(np.asarray(value, float), shape).copy()

    def add(self, name, *parts):
        """Adds to a channel; each part is a number or one number a frame."""
        self.values[name] = self.get(name) + np.stack([np.broadcast_to(p, self.count) for p in parts], 1)

    def wave(self, turns=1, phase=0.0):
        """A sine that fits the clip: `turns` rounds, `phase` of a round ahead."""
        return np.sin(2 * np.pi * (turns * self.phase + phase))

    def poses(self, *keys):
        """(moment in ms, pose, pose, ...): later poses of one moment override earlier ones."""
        channels = {}
        for moment, *poses in keys:
            merged = {}
            for pose in poses:
                merged.update(pose)
            for name, value in merged.items():
                channels.setdefault(name, {})[moment / 1000] = value
        moments = sorted({key[0] / 1000 for key in keys})
        for name, known in channels.items():
            # A pose that does not name a channel holds it at rest.
            full = {t: known.get(t, self.rest[name]) for t in moments}
            times = sorted(full)
            lag = self.lags.get(name, 0)
            values = np.array([np.atleast_1d(np.asarray(full[t], float)) for t in times])
            at = self.times - lag
            if not self.loop:
                at = np.clip(at, 0, None)
                # What lags must still arrive.
                late = np.clip((self.times - (self.length - 0.2)) / 0.2, 0, 1)
                at = at + lag * late
            self.values[name] = curve(times, values, at, self.length if self.loop else None)
        return self


class Strand:
    """A chain of bones that hangs from a bone: sleeve, braid, ribbon, panel of a robe.

    `stiff` pulls each link back to where its parent would carry it, `heavy` is its weight, `drag` how
    much of its speed it loses a second, `wind` how much it trails behind the figure's way, `reach` the
    degrees by which a link may turn away. `touch`: the distance it keeps from each solid, 0 for none; `out`: the
    side, seen from its parent, to which a solid pushes it, so that no leg ever gets past a robe. `sail`: a way in
    the parent's frame along which it is spread, as a sleeve hangs along its arm.
    """

    def __init__(self, bones, touch, stiff=40.0, heavy=9.0, drag=6.0, wind=0.0, reach=180.0, out=(0, 0, 0), sail=None):
        self.bones, self.touch, self.out, self.sail = bones, touch, np.asarray(out, float), sail
        self.stiff, self.heavy, self.drag, self.wind, self.reach = stiff, heavy, drag, wind, reach


def outside(points, solids, touch, out):
    """Points (s, 3) pushed out of the rounded rods that they are deepest in. solids: two ends (c, 3) each.

    Where `out` has a direction, they leave along it, else by the shortest way.
    """
    a, line = solids[0], solids[1] - solids[0]
    span = np.maximum(np.sum(line * line, -1), 1e-9)
    way = points[:, None] - a
    share = np.clip(np.sum(way * line, -1) / span, 0, 1)
    away = way - share[..., None] * line
    far = np.linalg.norm(away, axis=-1)
    along = np.sum(away * out[:, None], -1)
    # How far along `out` the surface lies.
    free = np.sqrt(np.maximum(along**2 + touch**2 - far**2, 0)) - along
    led = np.any(out != 0, 1)
    need = np.where(far < touch, np.where(led[:, None], free, touch - far), 0)
    worst = need.argmax(1)
    row = np.arange(len(points))
    by = need[row, worst][:, None]
    radial = away[row, worst] / np.maximum(far[row, worst], 1e-6)[:, None]
    points = points + np.where(led[:, None], out, radial) * by
    points[:, 1] = np.maximum(points[:, 1], 0.015)
    return points


def follow(strands, rig, world, origin, loop, solids, drift, rounds=3):
    """Poses the bones of strands, frame by frame, all strands at once.

    world, origin: turns and places of all bones so far, by name. solids: two arrays (frames, rods, 3).
    drift: the speed of the whole figure at each frame.
    """
    count = len(drift)
    links = max(len(s.bones) for s in strands)
    many = len(strands)
    parents = [rig.parent[s.bones[0]] for s in strands]
    turn0 = np.stack([world[p] for p in parents], 1)
    start = np.stack(
        [origin[p] + np.einsum('fij,j->fi', world[p], rig.head[s.bones[0]] - rig.head[p]) for s, p in zip(strands, parents)],
        1,
    )
    spans = np.zeros((links, many, 3))
    for k, s in enumerate(strands):
        heads = [rig.head[name] for name in s.bones] + [rig.tip[s.bones[-1]]]
        for i in range(links):
            # Shorter strands end in links without a bone.
            spans[i, k] = heads[i + 1] - heads[i] if i < len(s.bones) else (0, -0.01, 0)
    length = np.linalg.norm(spans, axis=-1, keepdims=True)
    stiff, heavy, drag, wind, reach = (
        np.array([getattr(s, key) for s in strands])[:, None] for key in ('stiff', 'heavy', 'drag', 'wind', 'reach')
    )
    limit = np.radians(reach)
    touch = np.array([s.touch for s in strands])
    side = np.array([s.out for s in strands])
    led = np.any(side != 0, 1)[:, None]

    steps = 4
    h = 1 / FPS / steps
    keep = np.maximum(0, 1 - drag * h)
    weight = heavy * np.array([0, -1.0, 0])
    last = count - 1 if loop else count
    # A loop is told from its last round, and one frame more: where the next round would begin.
    order = list(range(last)) * rounds + [0] if loop else [0] * 40 + list(range(last))
    out = np.zeros((count, links, many, 3))
    points, root = [], start[0]
    for span in spans:
        root = root + np.einsum('sij,sj->si', turn0[0], span)
        points.append(root)
    speeds = [np.zeros((many, 3)) for _ in spans]
    before = order[0]
    for n, f in enumerate(order):
        gust = -drift[f] * wind + weight
        for k in range(steps):
            s = (k + 1) / steps
            root = start[before] + (start[f] - start[before]) * s
            carried = turn0[before] + (turn0[f] - turn0[before]) * s
            rods = solids[0][before] + (solids[0][f] - solids[0][before]) * s, solids[1][before] + (
                solids[1][f] - solids[1][before]
            ) * s
            out_now = np.einsum('sij,sj->si', carried, side)
            for i in range(links):
                want = np.einsum('sij,sj->si', carried, spans[i])
                force = (root + want - points[i]) * stiff + gust
                speeds[i] = (speeds[i] + force * h) * keep
                moved = outside(points[i] + speeds[i] * h, rods, touch, out_now)
                # A knee may also come through between two joints.
                middle = (root + moved) / 2
                moved = moved + 2 * led * (outside(middle, rods, touch, out_now) - middle)
                have, want = unit(moved - root), unit(want)
                cosine = np.clip(np.sum(have * want, -1, keepdims=True), -1, 1)
                bent = unit(want * np.cos(limit) + unit(have - want * cosine) * np.sin(limit))
                have = np.where(np.arccos(cosine) > limit, bent, have)
                moved = root + have * length[i]
                speeds[i] = (moved - points[i]) / h
                points[i] = moved
                carried = arc(want, have) @ carried
                root = moved
        out[-1 if loop and n == len(order) - 1 else f] = points
        before = f
    if loop:
        # What has not come round yet is spread over the clip.
        out += (out[0] - out[-1]) * (np.linspace(0, 1, count) ** 1.5)[:, None, None, None]
    for k, strand in enumerate(strands):
        turn, root = turn0[:, k], start[:, k]
        for i, name in enumerate(strand.bones):
            way = np.einsum('fij,j->fi', turn, spans[i, k])
            hangs = out[:, i, k] - root
            if strand.sail is None:
                turn = arc(way, hangs) @ turn
            else:
                spread = steady(hangs, np.einsum('fij,j->fi', turn0[:, k], unit(strand.sail)), loop)
                turn = frame(hangs, spread) @ np.linalg.inv(frame(spans[i, k], strand.sail))
            world[name], origin[name] = turn, root
            root = root + np.einsum('fij,j->fi', turn, spans[i, k])


def thin(times, tracks, tolerance):
    """Drops moments that the neighbours explain. tracks: list of (n, k) arrays with a tolerance each."""
    keep = [0]
    count = len(times)
    at = 0
    while at < count - 1:
        best = at + 1
        for end in range(at + 2, min(count, at + 20)):
            share = ((times[at + 1 : end] - times[at]) / (times[end] - times[at]))[:, None]
            good = all(
                np.abs(values[at] * (1 - share) + values[end] * share - values[at + 1 : end]).max() <= allowed
                for values, allowed in zip(tracks, tolerance)
            )
            if not good:
                break
            best = end
        keep.append(best)
        at = best
    return np.array(keep)
