"""Skeletons. Bones have no rotation at rest, so every turn is told in the axes of the model:
x to its left, y up, z ahead. A pitch above 0 leans forward, a yaw above 0 turns to the left,
a roll above 0 leans to the right."""
import numpy as np

from .motion import thin
from .turn import quaternions


class Rig:
    def __init__(self, bones):
        """bones: (name, parent, head) or, for the last of a chain, (name, parent, head, tip)."""
        self.names = [bone[0] for bone in bones]
        self.parent = {bone[0]: bone[1] for bone in bones}
        self.head = {bone[0]: np.array(bone[2], float) for bone in bones}
        self.tip = {bone[0]: np.array(bone[3], float) for bone in bones if len(bone) > 3}
        # Sizes at rest other than 1.
        self.size = {}
        self.index = {name: i for i, name in enumerate(self.names)}

    def below(self, name):
        """A bone and all that hang from it."""
        found = {name}
        for bone in self.names:
            if self.parent[bone] in found:
                found.add(bone)
        return found

    def grow(self, name, size):
        """Makes what hangs from a bone larger, around the bone. Bodies drawn before take `Body.grow`."""
        centre = self.head[name]
        for bone in self.below(name):
            self.head[bone] = centre + (self.head[bone] - centre) * size
            if bone in self.tip:
                self.tip[bone] = centre + (self.tip[bone] - centre) * size
        self.grown = (name, size, centre)
        return self

    def place(self, glb, parent):
        """Adds the bones below a node and answers their node numbers."""
        nodes = {}
        for name in self.names:
            above = self.parent[name]
            at = self.head[name] - (self.head[above] if above else 0)
            nodes[name] = glb.node(name, nodes[above] if above else parent, at, s=(self.size.get(name, 1),) * 3)
        return nodes

    def binds(self):
        out = np.tile(np.eye(4), (len(self.names), 1, 1))
        for i, name in enumerate(self.names):
            out[i, 3, :3] = -self.head[name]
        return out

    def tracks(self, times, local, moves, scales):
        """Groups of (times, tracks), each track (bone, path, values): local turns, moves from rest, scales by bone.

        Limbs and cloth keep their own moments: cloth never rests, and would make every limb keep as many.
        """
        turns = {name: quaternions(m) for name, m in local.items()}
        limbs = [name for name in turns if name.startswith('Bip001')]
        cloth = [name for name in turns if name not in limbs]
        groups = []
        for names, allowed in ((limbs, 0.005), (cloth, 0.014)):
            tracks = [(name, 'rotation', turns[name], allowed) for name in names]
            if names is limbs:
                for name, move in moves.items():
                    above = self.parent[name]
                    rest = self.head[name] - (self.head[above] if above else 0)
                    tracks.append((name, 'translation', rest + move, 0.003))
                tracks += [(name, 'scale', scale, 0.03) for name, scale in scales.items()]
            if tracks:
                keep = thin(times, [t[2] for t in tracks], [t[3] for t in tracks])
                groups.append((times[keep], [(name, path, values[keep]) for name, path, values, _ in tracks]))
        return groups
