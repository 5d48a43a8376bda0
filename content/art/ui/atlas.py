"""Packs pictures into one image, each with a rim of its own colours so that none bleeds into another."""
import json
import os

import numpy as np
from PIL import Image

import kit

RIM = 2
LIMIT = 2048


def pack(boxes, width):
    """Shelves of falling height: path to (x, y), and the height used."""
    places, x, y, shelf = {}, 0, 0, 0
    for path, (w, h) in sorted(boxes.items(), key=lambda box: (-box[1][1], -box[1][0], box[0])):
        if x + w > width:
            x, y, shelf = 0, y + shelf, 0
        places[path] = (x, y)
        x, shelf = x + w, max(shelf, h)
    return places, y + shelf


def write(folder, name, made, quality=88):
    """`made` holds the drawn pictures by path."""
    boxes = {path: (p.shape[1] + 2 * RIM, p.shape[0] + 2 * RIM) for path, p in made.items()}
    widest = max(w for w, _ in boxes.values())
    options = [(pack(boxes, width), width) for width in range(max(widest, 512), LIMIT + 1, 32)]
    fitting = [(height * width, width, places, height) for (places, height), width in options if height <= LIMIT]
    if not fitting:
        raise SystemExit(f'The pictures of {name} do not fit into {LIMIT} by {LIMIT}')
    _, width, places, height = min(fitting, key=lambda o: o[:2])
    sheet = np.zeros((height, width, 4))
    frames = {}
    for path, (x, y) in sorted(places.items()):
        picture = made[path]
        rimmed = np.pad(picture, ((RIM, RIM), (RIM, RIM), (0, 0)), mode='edge')
        sheet[y : y + rimmed.shape[0], x : x + rimmed.shape[1]] = rimmed
        frames[path] = [x + RIM, y + RIM, picture.shape[1], picture.shape[0]]
    os.makedirs(os.path.join(folder, 'atlas'), exist_ok=True)
    image = os.path.join(folder, 'atlas', f'{name}.webp')
    kit.to_image(sheet).save(image, quality=quality, alpha_quality=92, method=6)
    with open(os.path.join(folder, 'atlas', f'{name}.atlas'), 'w', encoding='utf8') as file:
        rows = ',\n'.join(f'    {json.dumps(path)}: {json.dumps(frame)}' for path, frame in frames.items())
        file.write(f'{{\n  "image": "{name}.webp",\n  "frames": {{\n{rows}\n  }}\n}}\n')
    print(f'UI atlas {name}: {len(made)} pictures, {width} x {height}, {os.path.getsize(image) // 1024} KB', flush=True)


def read(folder, name):
    """The pictures of a finished atlas by path, for those that are made of them."""
    with open(os.path.join(folder, 'atlas', f'{name}.atlas'), encoding='utf8') as file:
        frames = json.load(file)['frames']
    with Image.open(os.path.join(folder, 'atlas', f'{name}.webp')) as image:
        sheet = np.asarray(image.convert('RGBA')) / 255
    return {path: sheet[y : y + h, x : x + w] for path, (x, y, w, h) in frames.items()}


def sizes(folder):
    """Path to (width, height, atlas) of all that is packed."""
    table = {}
    for file in sorted(os.listdir(os.path.join(folder, 'atlas'))):
        name, ending = os.path.splitext(file)
        if ending == '.atlas':
            with open(os.path.join(folder, 'atlas', file), encoding='utf8') as source:
                table.update({path: (w, h, name) for path, (_, _, w, h) in json.load(source)['frames'].items()})
    return table
