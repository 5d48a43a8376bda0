"""The skeleton that all ghosts share. They have no legs: what is below the breast trails behind them."""
import numpy as np

from kit.motion import Motion, Strand, follow
from kit.rig import Rig
from kit.turn import euler

from .human_rig import ELBOW, FINGER, HEAD, SHOULDER, SIDES, WRIST, CHEST, at, limb

# The upper body is measured like a human's, so that both wear the same clothes; the skeleton floats above the
# ground by this much.
LIFT = 0.14
EYE_HEIGHT = 1.48


def ghost_bones():
    bones = [
        ('Bip001', None, (0, 0.72, 0)),
        ('Bip001 Spine', 'Bip001', (0, 0.82, 0)),
        ('Bip001 Chest', 'Bip001 Spine', CHEST),
        ('Bip001 Neck', 'Bip001 Chest', (0, 1.13, 0)),
        ('Bip001 Head', 'Bip001 Neck', HEAD),
        ('Eyes', 'Bip001 Head', (0, 1.325, 0.1)),
        ('Train 1', 'Bip001', (0, 0.72, -0.01)),
        ('Train 2', 'Train 1', (0, 0.48, -0.02)),
        ('Train 3', 'Train 2', (0, 0.25, -0.04), (0, 0.0, -0.08)),
        ('Hair 1', 'Bip001 Head', (0, 1.34, -0.16)),
        ('Hair 2', 'Hair 1', (0, 1.12, -0.2)),
        ('Hair 3', 'Hair 2', (0, 0.88, -0.2), (0, 0.62, -0.2)),
    ]
    for side, letter in SIDES:
        bones += [
            (f'Bip001 {letter} UpperArm', 'Bip001 Chest', at(SHOULDER, side)),
            (f'Bip001 {letter} Forearm', f'Bip001 {letter} UpperArm', at(ELBOW, side)),
            (f'Bip001 {letter} Hand', f'Bip001 {letter} Forearm', at(WRIST, side), at(FINGER, side)),
            (f'Sleeve {letter} 1', f'Bip001 {letter} Forearm', at((0.335, 0.84, -0.01), side)),
            (f'Sleeve {letter} 2', f'Sleeve {letter} 1', at((0.36, 0.66, -0.012), side), at((0.375, 0.42, -0.014), side)),
            # The lock beside the face.
            (f'Lock {letter}', 'Bip001 Head', at((0.12, 1.34, 0.1), side), at((0.13, 1.02, 0.13), side)),
            # What swings from the hair of kings.
            (f'Lamp {letter}', 'Bip001 Head', at((0.33, 1.60, -0.02), side), at((0.33, 1.34, -0.02), side)),
        ]
    return bones


GHOST = Rig(ghost_bones()).grow('Bip001 Head', 1.12)

REST = {
    'hips': (0, 0, 0),
    'hipsTurn': (0, 0, 0),
    'spine': (0, 0, 0),
    'chest': (0, 0, 0),
    'neck': (0, 0, 0),
    'head': (0, 0, 0),
    'eyes': 1,
    'size': 1,
    'handL': (0.1, -0.3, 0.13),
    'handR': (-0.1, -0.3, 0.13),
    'handLTurn': (0, 0, 0),
    'handRTurn': (0, 0, 0),
    'elbowL': 0,
    'elbowR': 0,
}
LAGS = {'spine': 0.04, 'chest': 0.07, 'neck': 0.09, 'head': 0.13, 'handLTurn': 0.06, 'handRTurn': 0.06}


def motion(length, loop):
    return Motion(length, loop, REST, LAGS)


def solve(m, speed=0.0):
    rig, count = GHOST, m.count
    world, origin = {}, {}
    still = np.tile(np.eye(3), (count, 1, 1))

    def carry(name, turn):
        above = rig.parent[name]
        world[name] = world[above] @ turn
        origin[name] = origin[above] + np.einsum('fij,j->fi', world[above], rig.head[name] - rig.head[above])

    origin['Bip001'] = rig.head['Bip001'] + m.get('hips')
    world['Bip001'] = euler(m.get('hipsTurn'))
    for name, channel in (('Spine', 'spine'), ('Chest', 'chest'), ('Neck', 'neck'), ('Head', 'head')):
        carry(f'Bip001 {name}', euler(m.get(channel)))
    carry('Eyes', still)
    chest = world['Bip001 Chest']
    for side, letter in SIDES:
        upper, fore, hand = (f'Bip001 {letter} {n}' for n in ('UpperArm', 'Forearm', 'Hand'))
        carry(upper, still)
        goal = origin[upper] + np.einsum('fij,fj->fi', chest, m.get(f'hand{letter}'))
        swing = np.radians(m.get(f'elbow{letter}')[:, 0])
        pole = np.stack([side * (0.45 + np.sin(swing)), -0.75 * np.cos(swing), -0.6 * np.cos(swing)], 1)
        pole = np.einsum('fij,fj->fi', chest, pole)
        spans = rig.head[fore] - rig.head[upper], rig.head[hand] - rig.head[fore]
        turns, joint, _ = limb(origin[upper], goal, spans, pole, np.array([side * 0.5, -0.6, -0.75]), m.loop)
        world[upper], world[fore], origin[fore] = turns[0], turns[1], joint
        carry(hand, euler(m.get(f'hand{letter}Turn')))

    drift = np.gradient(origin['Bip001'], axis=0) * 30 + np.array([0, 0, speed])
    ends = [(origin['Bip001 Spine'], origin['Bip001 Neck']), (origin['Bip001'], origin['Bip001 Spine'])]
    solids = tuple(np.stack([end[k] for end in ends], 1) for k in (0, 1))
    strands = [
        Strand(['Train 1', 'Train 2', 'Train 3'], [0, 0], stiff=22, heavy=8, drag=6, wind=1.0, reach=19),
        Strand(['Hair 1', 'Hair 2', 'Hair 3'], [0.17, 0.17], stiff=16, heavy=11, drag=5, wind=1.6, reach=33),
    ]
    for side, n in SIDES:
        strands += [
            Strand([f'Sleeve {n} 1', f'Sleeve {n} 2'], [0.16, 0.16], stiff=10, heavy=15, drag=4.5, wind=2.0, reach=110, sail=np.subtract(at(WRIST, side), at(ELBOW, side))),
            Strand([f'Lock {n}'], [0.15, 0.15], stiff=20, heavy=14, drag=5, wind=1.6, reach=45),
            Strand([f'Lamp {n}'], [0, 0], stiff=2, heavy=30, drag=1.6, wind=1.6, reach=75),
        ]
    follow(strands, rig, world, origin, m.loop, solids, drift, rounds=4)

    local = {}
    for name in rig.names:
        above = rig.parent[name]
        local[name] = world[name] if above is None else np.swapaxes(world[above], 1, 2) @ world[name]
    one = np.ones(count)
    scales = {
        'Eyes': np.stack([one, m.get('eyes')[:, 0], one], 1),
        'Bip001': np.repeat(np.maximum(m.get('size'), 0.001), 3, 1),
    }
    local.pop('Eyes')
    return local, {'Bip001': m.get('hips')}, scales, (world, origin)
