"""Reads a role's finished model in a pose, as plain arrays."""
import io
import json
import os
import struct

import numpy as np
from PIL import Image

KINDS = {5120: np.int8, 5121: np.uint8, 5122: np.int16, 5123: np.uint16, 5125: np.uint32, 5126: np.float32}
WIDTHS = {'SCALAR': 1, 'VEC2': 2, 'VEC3': 3, 'VEC4': 4, 'MAT4': 16}


class Glb:
    def __init__(self, path):
        with open(path, 'rb') as file:
            data = file.read()
        length = struct.unpack('<I', data[12:16])[0]
        self.doc = json.loads(data[20 : 20 + length])
        self.bin = data[28 + length :]

    def view(self, index):
        view = self.doc['bufferViews'][index]
        start = view.get('byteOffset', 0)
        return self.bin[start : start + view['byteLength']], view.get('byteStride')

    def values(self, index):
        row = self.doc['accessors'][index]
        kind, width, count = np.dtype(KINDS[row['componentType']]), WIDTHS[row['type']], row['count']
        data, stride = self.view(row['bufferView'])
        out = np.ndarray((count, width), kind, data, row.get('byteOffset', 0), (stride or kind.itemsize * width, kind.itemsize))
        if not row.get('normalized'):
            return out.copy()
        return np.maximum(out.astype(float) / np.iinfo(kind).max, -1)


def matrix(move, turn, size):
    x, y, z, w = turn
    out = np.eye(4)
    out[:3, :3] = [
        [1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
        [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
        [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)],
    ]
    out[:3, :3] *= size
    out[:3, 3] = move
    return out


def clip_pose(folder, model, clip, time):
    """Translations, rotations and scales by node name at a moment of a clip."""
    glb = Glb(os.path.join(folder, model.doc['asset']['extras']['clips'] + '.glb'))
    animation = next(a for a in glb.doc['animations'] if a['name'] == clip)
    pose = {}
    for channel in animation['channels']:
        sampler = animation['samplers'][channel['sampler']]
        times, keys = glb.values(sampler['input'])[:, 0], glb.values(sampler['output'])
        i = int(np.clip(np.searchsorted(times, time), 1, len(times) - 1))
        share = np.clip((time - times[i - 1]) / max(times[i] - times[i - 1], 1e-6), 0, 1)
        a, b = keys[i - 1], keys[i]
        if channel['target']['path'] == 'rotation' and a @ b < 0:
            b = -b
        value = a * (1 - share) + b * share
        if channel['target']['path'] == 'rotation':
            value = value / np.linalg.norm(value)
        pose[glb.doc['nodes'][channel['target']['node']]['name'], channel['target']['path']] = value
    return pose


def posed(folder, name, clip, time):
    """Corners, triangles, colours and glow of a role; y is up, it looks along z. Also where its eyes are."""
    glb = Glb(os.path.join(folder, f'{name}.glb'))
    pose = clip_pose(folder, glb, clip, time)
    nodes = glb.doc['nodes']
    world = {}

    def place(index, above):
        node = nodes[index]
        plain = [node.get(k, d) for k, d in (('translation', (0, 0, 0)), ('rotation', (0, 0, 0, 1)), ('scale', (1, 1, 1)))]
        own = [pose.get((node['name'], k), v) for k, v in zip(('translation', 'rotation', 'scale'), plain)]
        world[index] = above @ matrix(*own)
        for child in node.get('children', []):
            place(child, world[index])

    for root in glb.doc['scenes'][0]['nodes']:
        place(root, np.eye(4))
    body = next(n for n in nodes if n.get('name') == 'body')
    part = glb.doc['meshes'][body['mesh']]['primitives'][0]
    read = {key: glb.values(index) for key, index in part['attributes'].items()}
    skin = glb.doc['skins'][body['skin']]
    inverse = glb.values(skin['inverseBindMatrices']).reshape(-1, 4, 4).transpose(0, 2, 1)
    joints = np.stack([world[j] @ m for j, m in zip(skin['joints'], inverse)])
    weights = read['WEIGHTS_0'] / read['WEIGHTS_0'].sum(1, keepdims=True)
    mixed = (joints[read['JOINTS_0'].astype(int)] * weights[..., None, None]).sum(1)
    corners = np.c_[read['POSITION'], np.ones(len(read['POSITION']))]
    position = np.einsum('nij,nj->ni', mixed, corners)[:, :3]
    normal = np.einsum('nij,nj->ni', mixed[:, :3, :3], read['NORMAL'])

    image, _ = glb.view(glb.doc['images'][0]['bufferView'])
    palette = np.asarray(Image.open(io.BytesIO(image)).convert('RGB')) / 255
    # Across stands the kind of light, down its strength.
    row, column = (np.clip((read['TEXCOORD_0'][:, k] * palette.shape[1 - k]).astype(int), 0, palette.shape[1 - k] - 1) for k in (1, 0))
    eyes = next((world[i][:3, 3] for i, n in enumerate(nodes) if n['name'] == 'eye'), np.array([0, 1.5, 0]))
    return {
        'position': position,
        'normal': normal / np.maximum(np.linalg.norm(normal, axis=1, keepdims=True), 1e-6),
        'triangles': glb.values(part['indices'])[:, 0].reshape(-1, 3),
        'colour': read['COLOR_0'][:, :3],
        'glow': palette[row, column] ** 2.2,
        'eyes': eyes,
    }
