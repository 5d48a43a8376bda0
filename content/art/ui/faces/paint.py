"""Portraits of the cast: the models as they stand in the game, painted in the hand of the town's pictures."""
import json
import os
import re
import subprocess
from concurrent.futures import ProcessPoolExecutor
from itertools import repeat

import numpy as np

import kit
from faces.model import posed
from kit import blur, circle_distance, cover, layer, mix, noise, over, rgb, shadow, step
from night import paint

HERE = os.path.dirname(os.path.abspath(__file__))
MODELS = os.path.join(HERE, '../../../../public/res/3d')
# The air around each, or around his kind.
AIR = {
    '1001': '#4F7FB8', '1002': '#C49A55', '1003': '#4F9A78', '1004': '#9C84C6',
    '1005': '#8A8F86', '1006': '#C4605A',
    '2001': '#6F8A4A', '2002': '#A8423A', '2003': '#4A5CA0', '2004': '#3F93A8', '2005': '#8A86B8', '2006': '#3F7A7A',
    '3001': '#A8A04A', '3002': '#D0502E', '3003': '#5A4AA0', '3004': '#4FA8C8', '3005': '#7A6AC0', '3006': '#2F6A8C',
    '4': '#6C7FA8', '5001': '#5FA3A6',
}  # fmt: skip


def cast():
    """Everybody who has a model."""
    found = (re.fullmatch(r'r_(\d{4}(_2)?)\.glb', file) for file in sorted(os.listdir(MODELS)))
    return [match[1] for match in found if match]


def air(number):
    return AIR.get(number[:4], AIR.get(number[0]))


FACE, STANDING = 256, (320, 640)
LARGER = 2


def render(folder):
    """Renders face and figure of each of the cast who has changed since the last time."""
    os.makedirs(folder, exist_ok=True)
    jobs = {}
    for number in cast():
        done = os.path.join(folder, f'{number}_standing_lanterns_emit.npy')
        if os.path.exists(done) and os.path.getmtime(done) > os.path.getmtime(os.path.join(MODELS, f'r_{number}.glb')):
            continue
        clip = 'idleshow' if number[0] in '23' else 'idlestand'
        data = posed(MODELS, f'r_{number}', clip, 0.45)
        np.savez(os.path.join(folder, f'{number}.npz'), **data)
        low, high = data['position'][:, 1].min(), data['position'][:, 1].max()
        top = min(high, data['eyes'][1] + 0.5) + 0.04
        bottom = data['eyes'][1] - 0.36
        side = -1 if number[0] == '1' else 1
        jobs[f'{number}_face'] = {'model': number, 'turn': side * 24, 'height': top - bottom, 'middle': (top + bottom) / 2, 'size': [FACE * LARGER] * 2}
        size = [k * LARGER for k in STANDING]
        # Reeds and plumes reach farther to the sides than up.
        across = 2 * np.abs(data['position'][:, 0]).max() * size[1] / size[0]
        height = max(high - low, min(across, (high - low) * 1.25)) * 1.1
        jobs[f'{number}_standing'] = {'model': number, 'turn': side * 16, 'height': height, 'middle': low + height * 0.46, 'size': size}
    if not jobs:
        return
    with open(os.path.join(folder, 'jobs.json'), 'w') as file:
        json.dump(jobs, file, default=float)
    command = [os.environ.get('BLENDER', 'blender'), '-b', '--factory-startup', '--python', os.path.join(HERE, 'render.py'), '--', folder]
    done = subprocess.run(command, stdout=subprocess.PIPE, stderr=subprocess.STDOUT)
    if b'UI rendered ' + list(jobs)[-1].encode() not in done.stdout:
        raise SystemExit(done.stdout.decode()[-3000:])


def figure(folder, name):
    """The painted figure on nothing."""
    view = paint.View(folder, name)
    light = view.moon * np.array([1.5, 1.75, 1.85]) + view.lanterns * np.array([2.5, 2.3, 2.1]) + np.minimum(view.glow, 2) * 1.2
    painted = paint.film(light, 1.0)
    painted = paint.brushed(painted.astype(np.float32), 2)
    lines = paint.ink_lines(view, 0.55)
    painted = mix(painted, painted * 0.25, lines)
    shine = sum(blur(np.minimum(view.glow, 2), s) * k for s, k in ((3, 0.3), (10, 0.3)))
    painted = 1 - (1 - painted) * np.exp(-shine)
    solid = view.solid.astype(float)
    rim = np.clip(blur(solid, 1.6) * 2.6, 0, 1)
    out = over(layer('#0B0F14', rim), layer(np.clip(painted, 0, 1), solid))
    halo = np.clip(shine.max(-1), 0, 1) * (1 - solid)
    return over(layer('#FFB566', halo * 0.7), out)


def face(folder, number):
    """A round picture: mist in the colour of the one it shows."""
    hue, ghost = air(number), number[0] != '1'
    size = FACE * LARGER
    shape, middle = (size, size), size / 2
    x, y = kit.grid(shape)
    disc = circle_distance(shape, middle, middle, middle - 3 * LARGER)
    fog = noise(shape, size / 2.2, f'face {number}', 5, stretch=(0.6, 1.4))
    back = mix(rgb('#0E161C' if not ghost else '#150D12') * np.ones((*shape, 3)), rgb(hue) * np.ones((*shape, 3)), 0.14 + 0.7 * step(1.0, 0.2, np.hypot(x - middle * 1.25, y - middle * 0.8) / size * 1.5) * (0.6 + 0.5 * fog))
    out = layer(np.clip(back, 0, 1), cover(disc, 2))
    seen = figure(folder, f'{number}_face')
    seen[..., 3] *= cover(disc, 2)
    out = over(out, shadow(seen[..., 3], 9 * LARGER, 0.5, (4 * LARGER, 5 * LARGER)), seen)
    low = step(0.72, 1.05, y / size) * cover(disc, 2)
    out = over(out, layer('#0B1015', low * 0.55))
    ring = cover(3.2 * LARGER - np.abs(disc - 3 * LARGER), 2)
    out[..., 3] *= cover(disc, 2)
    return over(out, layer('#14100C' if not ghost else '#1C0B0B', ring), layer('#E9C46A' if not ghost else '#D9705C', cover(1.1 * LARGER - np.abs(disc - 3 * LARGER), 2) * 0.95))


def shard(portrait, number):
    """A scrap of cloth with the one who wore it."""
    size = 128 * LARGER
    shape = (size, size)
    x, y = kit.grid(shape)
    # Larger than the scrap, so that its round rim lies outside.
    portrait = kit.smaller(portrait, (round(size * 1.36),) * 2)
    rim = round(size * 0.18)
    portrait = portrait[rim : rim + size, rim : rim + size]
    # Three straight tears and a worn edge.
    distance = np.full(shape, np.inf)
    for angle, away in ((0.35, 0.43), (1.9, 0.4), (3.3, 0.42), (4.9, 0.43), (5.7, 0.45)):
        distance = np.minimum(distance, away * size - (x - size / 2) * np.cos(angle) - (y - size / 2) * np.sin(angle))
    distance = kit.torn(distance, f'shard {number}', 3 * LARGER, 20 * LARGER)
    cut = cover(distance, 2)
    seen = portrait.copy()
    seen[..., 3] = cut * np.maximum(seen[..., 3], 0.9)
    return over(shadow(cut, 3 * LARGER, 0.7), seen, layer('#F6E9CF', cover(1.4 * LARGER - np.abs(distance - LARGER), 2) * 0.85))


def later():
    """Someone who has not come to the town yet."""
    from rounds import sign

    size = FACE * LARGER
    shape = (size, size)
    disc = cover(circle_distance(shape, size / 2, size / 2, size / 2 - 3 * LARGER), 2)
    x, y = kit.grid(shape)
    fog = noise(shape, size / 2, 'later', 5, stretch=(0.5, 1.5))
    back = mix(rgb('#131C22') * np.ones((*shape, 3)), rgb('#6E959B') * np.ones((*shape, 3)), 0.15 + 0.5 * fog)
    who = kit.placed(sign('person', round(size * 0.86)), shape, (size / 2, size * 0.6))
    out = over(layer(back, disc), layer('#0B1117', blur(who, 4 * LARGER) * disc * 0.9))
    mark = kit.text_mask(shape, '?', size * 0.42, (size / 2, size * 0.5))
    return over(out, layer('#E9C46A', mark * 0.9))


# An atlas of standing figures for each kind: together they would be more than a phone holds.
FIGURES = {'1': 'humans', '2': 'ghosts', '3': 'ghosts', '4': 'followers', '5': 'followers'}


def portraits(folder, number):
    """All pictures of one of the cast by path, twice as large as they are shown."""
    round_face = face(folder, number)
    out = {f'headIconiii/rc_{number}.png': round_face, f'headIconiii/rs_{number}.png': figure(folder, f'{number}_standing')}
    if number[0] in '12':
        out[f'commercializeiii/chip_{number}.png'] = shard(round_face, number)
    if number[0] == '2':
        out[f'goodsIconiii/ghost_{number}.png'] = round_face
    return out


def pictures(folder):
    """All portraits by atlas and path, in their real size."""
    render(folder)
    out = {'headIconiii/role_later.png': later()}
    with ProcessPoolExecutor() as workers:
        for made in workers.map(portraits, repeat(folder), cast()):
            out.update(made)
    atlases = {}
    for path, picture in out.items():
        name = FIGURES[path[15]] if '/rs_' in path else 'heads'
        size = STANDING if '/rs_' in path else (FACE, FACE) if path.startswith('headIconiii') else (128, 128)
        atlases.setdefault(name, {})[path] = kit.smaller(picture, size)
    return atlases
