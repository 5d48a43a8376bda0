"""Writes GLB files: one skinned or plain mesh a node, clips with shared times.

Written by hand, because the game wants its nodes in a given order, and because clips take a
third of the room when all tracks of a clip share their times and rotations are 16 bits wide.
"""
import json
import struct
import zlib

import numpy as np

FLOAT, U8, I8, U16, I16, U32 = 5126, 5121, 5120, 5123, 5122, 5125
TYPES = {FLOAT: '<f4', U8: 'u1', I8: 'i1', U16: '<u2', I16: '<i2', U32: '<u4'}
RESTS = {'rotation': (0, 0, 0, 1), 'translation': (0, 0, 0), 'scale': (1, 1, 1)}
WIDTH = {1: 'SCALAR', 2: 'VEC2', 3: 'VEC3', 4: 'VEC4', 16: 'MAT4'}


def png(rows):
    """A small picture, from rows of (r, g, b) bytes."""
    rows = np.asarray(rows, 'u1')
    height, width, _ = rows.shape
    raw = b''.join(b'\0' + row.tobytes() for row in rows)

    def chunk(kind, data):
        body = kind + data
        return struct.pack('>I', len(data)) + body + struct.pack('>I', zlib.crc32(body))

    head = struct.pack('>IIBBBBB', width, height, 8, 2, 0, 0, 0)
    return b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', head) + chunk(b'IDAT', zlib.compress(raw, 9)) + chunk(b'IEND', b'')


class Glb:
    def __init__(self):
        self.doc = {
            'asset': {'version': '2.0'},
            'scene': 0,
            'scenes': [{'nodes': [0]}],
            'nodes': [],
        }
        self.data = bytearray()
        self.known = {}
        # What clips hold, by the size of one value: the number of its view, and its bytes.
        self.moves = {}

    def _list(self, name):
        return self.doc.setdefault(name, [])

    def _push(self, name, record):
        items = self._list(name)
        items.append(record)
        return len(items) - 1

    def view(self, data, target=None):
        key = (bytes(data), target)
        if key in self.known:
            return self.known[key]
        self.data += b'\0' * (-len(self.data) % 4)
        record = {'buffer': 0, 'byteOffset': len(self.data), 'byteLength': len(data)}
        if target:
            record['target'] = target
        self.data += data
        self.known[key] = self._push('bufferViews', record)
        return self.known[key]

    def accessor(self, values, kind=FLOAT, normalized=False, bounds=False, target=None):
        values = np.asarray(values)
        if values.ndim == 1:
            values = values[:, None]
        count, width = values.shape
        if kind != FLOAT:
            if normalized:
                top = {U8: 255, U16: 65535, I8: 127, I16: 32767}[kind]
                values = np.round(np.clip(values, -1 if kind in (I8, I16) else 0, 1) * top)
            # Vertex attributes begin at multiples of four bytes.
            size = np.dtype(TYPES[kind]).itemsize
            if target == 34962 and (size * width) % 4:
                pad = (-(size * width) % 4) // size
                stored = np.concatenate([values, np.zeros((count, pad))], 1)
            else:
                stored = values
        else:
            stored = values
        data = np.ascontiguousarray(stored.astype(TYPES[kind])).tobytes()
        stride = stored.shape[1] * np.dtype(TYPES[kind]).itemsize
        record = {'bufferView': self.view(data, target), 'componentType': kind, 'count': count, 'type': WIDTH[width]}
        if stored.shape[1] != width:
            self.doc['bufferViews'][record['bufferView']]['byteStride'] = stride
        if normalized:
            record['normalized'] = True
        if bounds:
            exact = values.astype(TYPES[kind])
            record['min'] = [float(v) for v in exact.min(0)]
            record['max'] = [float(v) for v in exact.max(0)]
        key = json.dumps(record, sort_keys=True)
        if key not in self.known:
            self.known[key] = self._push('accessors', record)
        return self.known[key]

    def node(self, name, parent=None, p=(0, 0, 0), r=(0, 0, 0, 1), s=(1, 1, 1)):
        record = {'name': name}
        if any(abs(v) > 1e-7 for v in p):
            record['translation'] = [round(float(v), 5) for v in p]
        if abs(r[3]) < 1 - 1e-9:
            record['rotation'] = [round(float(v), 6) for v in r]
        if any(abs(v - 1) > 1e-7 for v in s):
            record['scale'] = [round(float(v), 5) for v in s]
        index = self._push('nodes', record)
        if parent is not None:
            self.doc['nodes'][parent].setdefault('children', []).append(index)
        return index

    def uses(self, extension):
        for key in ('extensionsUsed', 'extensionsRequired'):
            names = self._list(key)
            if extension not in names:
                names.append(extension)

    def uses_optional(self, extension):
        names = self._list('extensionsUsed')
        if extension not in names:
            names.append(extension)

    def material(self, name, glow=None, **more):
        """Vertex colours give the surface; `glow` is the picture of what shines by itself."""
        record = {'name': name, 'pbrMetallicRoughness': {'metallicFactor': 0, 'roughnessFactor': 1}, **more}
        if glow:
            picture = self._push('images', {'bufferView': self.view(glow), 'mimeType': 'image/png'})
            sampler = self._push('samplers', {'magFilter': 9729, 'minFilter': 9729, 'wrapS': 33071, 'wrapT': 33071})
            texture = self._push('textures', {'source': picture, 'sampler': sampler})
            record['emissiveFactor'] = [1, 1, 1]
            record['emissiveTexture'] = {'index': texture}
        return self._push('materials', record)

    def mesh(self, name, material, part):
        """`part`: dict of arrays position, normal, color and, where needed, color1, uv, joints, weights, index."""
        attributes = {
            'POSITION': self.accessor(part['position'], bounds=True, target=34962),
            'NORMAL': self.accessor(part['normal'], I8, True, target=34962),
            'COLOR_0': self.accessor(part['color'], U16, True, target=34962),
        }
        self.uses('KHR_mesh_quantization')
        if part.get('color1') is not None:
            attributes['COLOR_1'] = self.accessor(part['color1'], U8, True, target=34962)
        if part.get('uv') is not None:
            attributes['TEXCOORD_0'] = self.accessor(part['uv'], U16, True, target=34962)
        if part.get('joints') is not None:
            attributes['JOINTS_0'] = self.accessor(part['joints'], U8, target=34962)
            attributes['WEIGHTS_0'] = self.accessor(part['weights'], U8, True, target=34962)
        index = self.accessor(np.asarray(part['index']).reshape(-1), U16, target=34963)
        return self._push(
            'meshes',
            {'name': name, 'primitives': [{'attributes': attributes, 'indices': index, 'material': material}]},
        )

    def skin(self, joints, inverse_binds, skeleton):
        binds = self.accessor(np.asarray(inverse_binds).reshape(-1, 16))
        return self._push('skins', {'joints': joints, 'inverseBindMatrices': binds, 'skeleton': skeleton})

    def _stored(self, values, kind, bounds=False):
        """An accessor in a view that all clips share: a view of its own each would be a third of the file."""
        values = np.asarray(values)
        if values.ndim == 1:
            values = values[:, None]
        exact = np.round(np.clip(values, -1, 1) * 32767) if kind == I16 else values
        data = np.ascontiguousarray(exact.astype(TYPES[kind])).tobytes()
        size = len(data) // len(values)
        if size not in self.moves:
            self.moves[size] = self._push('bufferViews', {}), bytearray()
        view, moves = self.moves[size]
        if (size, data) not in self.known:
            self.known[size, data] = len(moves)
            moves += data
        record = {'bufferView': view, 'byteOffset': self.known[size, data], 'componentType': kind}
        record |= {'count': len(values), 'type': WIDTH[values.shape[1]]}
        if kind == I16:
            record['normalized'] = True
        if bounds:
            record |= {'min': [float(np.float32(values.min()))], 'max': [float(np.float32(values.max()))]}
        key = json.dumps(record, sort_keys=True)
        if key not in self.known:
            self.known[key] = self._push('accessors', record)
        return self.known[key]

    def clip(self, name, groups):
        """groups: (times, tracks), each track (node, 'rotation' | 'translation' | 'scale', one value a time). What stays
        as the node rests needs no track: the game puts it back by itself."""
        samplers, channels = [], []
        for times, tracks in groups:
            for node, path, values in tracks:
                rest = self.doc['nodes'][node].get(path, RESTS[path])
                away = np.abs(values - rest).max()
                if path == 'rotation':
                    away = min(away, np.abs(values + rest).max())
                last = not channels and node == groups[-1][1][-1][0] and path == groups[-1][1][-1][1]
                if away < 4e-3 and not last:
                    continue
                # The first track has all its times, so a clip is as long as it says.
                still = np.abs(values - values[0]).max() < 3e-3 and channels
                at = self._stored(times[:1] if still else times, FLOAT, True)
                kept = values[:1] if still else values
                samplers.append({'input': at, 'output': self._stored(kept, I16 if path == 'rotation' else FLOAT)})
                channels.append({'sampler': len(samplers) - 1, 'target': {'node': node, 'path': path}})
        self._push('animations', {'name': name, 'samplers': samplers, 'channels': channels})

    def write(self, path):
        for view, moves in self.moves.values():
            self.data += b'\0' * (-len(self.data) % 4)
            self.doc['bufferViews'][view] = {'buffer': 0, 'byteOffset': len(self.data), 'byteLength': len(moves)}
            self.data += moves
        self.data += b'\0' * (-len(self.data) % 4)
        self.doc['buffers'] = [{'byteLength': len(self.data)}]
        text = json.dumps(self.doc, separators=(',', ':'), ensure_ascii=False).encode()
        text += b' ' * (-len(text) % 4)
        total = 12 + 8 + len(text) + 8 + len(self.data)
        with open(path, 'wb') as file:
            file.write(struct.pack('<4sII', b'glTF', 2, total))
            file.write(struct.pack('<I4s', len(text), b'JSON') + text)
            file.write(struct.pack('<I4s', len(self.data), b'BIN\0') + self.data)
        return total
