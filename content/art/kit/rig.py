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
        self.index = {name: i for i, name in enumerate(self.names)}

    def place(self, glb, parent):
        """Adds the bones below a node and answers their node numbers."""
        nodes = {}
        for name in self.names:
            above = self.parent[name]
            at = self.head[name] - (self.head[above] if above else 0)
            nodes[name] = glb.node(name, nodes[above] if above else parent, at)
        return nodes

    def binds(self):
        out = np.tile(np.eye(4), (len(self.names), 1, 1))
        for i, name in enumerate(self.names):
            out[i, 3, :3] = -self.head[name]
        return out

    def tracks(self, times, local, moves, scales):
        """Thinned times, and tracks (bone, path, values): local turns, moves from rest and scales by bone."""
        turns = {name: quaternions(m) for name, m in local.items()}
        lists = list(turns.values()) + list(moves.values()) + list(scales.values())
        allowed = [0.004] * len(turns) + [0.002] * len(moves) + [0.02] * len(scales)
        keep = thin(times, lists, allowed)
        tracks = [(name, 'rotation', q[keep]) for name, q in turns.items()]
        for name, move in moves.items():
            above = self.parent[name]
            rest = self.head[name] - (self.head[above] if above else 0)
            tracks.append((name, 'translation', (rest + move)[keep]))
        tracks += [(name, 'scale', scale[keep]) for name, scale in scales.items()]
        return times[keep], tracks
