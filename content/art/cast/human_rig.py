"""The skeleton that all humans share, and how a pose becomes turns of its bones."""
import numpy as np

from kit.motion import Motion, Strand, follow
from kit.rig import Rig
from kit.turn import blend, euler, frame, steady, unit

SIDES = ((1, 'L'), (-1, 'R'))

SHOULDER, ELBOW, WRIST, FINGER = (0.128, 1.085, -0.005), (0.268, 0.945, -0.012), (0.398, 0.815, 0.004), (0.44, 0.772, 0.008)
HIP, KNEE, ANKLE, TOE = (0.072, 0.70, 0.0), (0.078, 0.395, 0.012), (0.082, 0.085, -0.02), (0.088, 0.03, 0.075)
CHEST, HEAD, EYE_HEIGHT = (0, 0.98, 0), (0, 1.185, 0.005), 1.36

# Where the tool's grip is on the back, and which way its end points there.
TOOL, TOOL_WAY = (-0.085, 1.12, -0.185), (0.6, -0.8, 0.0)


def at(point, side):
    return (point[0] * side, *point[1:])


def panels():
    """The robe's skirt hangs in four panels, so that a leg can lift its own quarter."""
    for side, letter in SIDES:
        for front, place in ((1, 'F'), (-1, 'B')):
            yield f'Skirt {place}{letter}', np.array([side * 0.4, 0, front * 0.92])


def human_bones():
    bones = [
        ('Bip001', None, (0, 0.72, 0)),
        ('Bip001 Spine', 'Bip001', (0, 0.82, 0)),
        ('Bip001 Chest', 'Bip001 Spine', CHEST),
        ('Bip001 Neck', 'Bip001 Chest', (0, 1.13, 0)),
        ('Bip001 Head', 'Bip001 Neck', HEAD),
        # Blinks are its height.
        ('Eyes', 'Bip001 Head', (0, 1.325, 0.1)),
        # The talisman on a puppet's brow, and its eyes: size 0 in every clip of a living human.
        ('Puppet', 'Bip001 Head', (0, 1.36, 0.06)),
        ('Tail 1', 'Bip001 Head', (0, 1.38, -0.17)),
        ('Tail 2', 'Tail 1', (0, 1.21, -0.215)),
        ('Tail 3', 'Tail 2', (0, 1.03, -0.225), (0, 0.85, -0.225)),
        # What the figure carries on its back and takes into its right hand.
        ('Tool', 'Bip001 Chest', TOOL),
    ]
    for side, letter in SIDES:
        bones += [
            (f'Bip001 {letter} UpperArm', 'Bip001 Chest', at(SHOULDER, side)),
            (f'Bip001 {letter} Forearm', f'Bip001 {letter} UpperArm', at(ELBOW, side)),
            (f'Bip001 {letter} Hand', f'Bip001 {letter} Forearm', at(WRIST, side), at(FINGER, side)),
            (f'Sleeve {letter} 1', f'Bip001 {letter} Forearm', at((0.335, 0.84, -0.01), side)),
            (f'Sleeve {letter} 2', f'Sleeve {letter} 1', at((0.355, 0.72, -0.012), side), at((0.365, 0.57, -0.014), side)),
            (f'Bip001 {letter} Thigh', 'Bip001', at(HIP, side)),
            (f'Bip001 {letter} Calf', f'Bip001 {letter} Thigh', at(KNEE, side)),
            (f'Bip001 {letter} Foot', f'Bip001 {letter} Calf', at(ANKLE, side), at(TOE, side)),
        ]
    for name, out in panels():
        way = unit(out)
        bones += [
            (f'{name} 1', 'Bip001', way * 0.1 + (0, 0.77, 0)),
            (f'{name} 2', f'{name} 1', way * 0.155 + (0, 0.56, 0), way * 0.2 + (0, 0.34, 0)),
        ]
    return bones


# A large head reads from afar, and children like it.
HUMAN = Rig(human_bones()).grow('Bip001 Head', 1.17)
HUMAN.size['Puppet'] = 0.001

# Everything a clip of a human can say, with what holds when it says nothing. Hands are places from the
# shoulder in the chest's axes, feet are moves of the ankle from rest; turns are pitch, yaw, roll.
REST = {
    'hips': (0, 0, 0),
    'hipsTurn': (0, 0, 0),
    'spine': (0, 0, 0),
    'chest': (0, 0, 0),
    'neck': (0, 0, 0),
    'head': (0, 0, 0),
    'eyes': 1,
    'puppet': 0,
    'handL': (0.15, -0.3, 0.07),
    'handR': (-0.15, -0.3, 0.07),
    'handLTurn': (0, 0, 0),
    'handRTurn': (0, 0, 0),
    'elbowL': 10,
    'elbowR': 10,
    'footL': (0, 0, 0),
    'footR': (0, 0, 0),
    'footLTurn': (0, 0, 0),
    'footRTurn': (0, 0, 0),
    'kneeL': 0,
    'kneeR': 0,
    # 0: the tool is on the back; 1: in the right hand, its end pointing to toolTo, in the chest's axes.
    'tool': 0,
    'toolTo': TOOL_WAY,
}
# Seconds by which a part comes after the hips: what makes a body one body.
LAGS = {'spine': 0.02, 'chest': 0.04, 'neck': 0.05, 'head': 0.07, 'handLTurn': 0.05, 'handRTurn': 0.05}


def motion(length, loop):
    return Motion(length, loop, REST, LAGS)


def reach(root, goal, spans, pole, loop):
    """Two links from a root to a goal, bent toward a pole: joint, end and the side to which they bend."""
    first, second = (np.linalg.norm(s) for s in spans)
    way = goal - root
    distance = np.clip(np.linalg.norm(way, axis=-1), abs(first - second) + 1e-3, (first + second) * 0.999)
    ahead = unit(way)
    side = steady(ahead, pole, loop)
    along = (first**2 - second**2 + distance**2) / (2 * distance)
    high = np.sqrt(np.maximum(first**2 - along**2, 0))
    joint = root + ahead * along[:, None] + side * high[:, None]
    end = root + ahead * distance[:, None]
    return joint, end, side


def limb(root, goal, spans, pole, pole_rest, loop):
    joint, end, side = reach(root, goal, spans, pole, loop)
    out = []
    for span, way in ((spans[0], joint - root), (spans[1], end - joint)):
        out.append(frame(way, side) @ np.linalg.inv(frame(span, pole_rest)))
    return out, joint, end


def solve(m, speed=0.0, wind=1.0):
    """Turns, moves and sizes of all bones for a motion. `speed`: of the walk that the game adds, ahead."""
    rig, count = HUMAN, m.count
    world, origin = {}, {}

    def carry(name, turn):
        above = rig.parent[name]
        base, place = world[above], origin[above]
        world[name] = base @ turn
        origin[name] = place + np.einsum('fij,j->fi', base, rig.head[name] - rig.head[above])

    origin['Bip001'] = rig.head['Bip001'] + m.get('hips')
    world['Bip001'] = euler(m.get('hipsTurn'))
    for name, channel in (('Spine', 'spine'), ('Chest', 'chest'), ('Neck', 'neck'), ('Head', 'head')):
        carry(f'Bip001 {name}', euler(m.get(channel)))
    still = np.tile(np.eye(3), (count, 1, 1))
    for name in ('Eyes', 'Puppet'):
        carry(name, still)

    chest = world['Bip001 Chest']
    for side, letter in SIDES:
        upper, fore, hand = (f'Bip001 {letter} {n}' for n in ('UpperArm', 'Forearm', 'Hand'))
        carry(upper, still)
        root = origin[upper]
        goal = root + np.einsum('fij,fj->fi', chest, m.get(f'hand{letter}'))
        swing = np.radians(m.get(f'elbow{letter}')[:, 0])
        # Elbows point down, back and a little out; `elbow` lifts them sideways.
        pole = np.stack([side * (0.45 + np.sin(swing)), -0.75 * np.cos(swing), -0.6 * np.cos(swing)], 1)
        pole = np.einsum('fij,fj->fi', chest, pole)
        spans = rig.head[fore] - rig.head[upper], rig.head[hand] - rig.head[fore]
        turns, joint, end = limb(root, goal, spans, pole, np.array([side * 0.5, -0.6, -0.75]), m.loop)
        world[upper], world[fore], origin[fore] = turns[0], turns[1], joint
        carry(hand, euler(m.get(f'hand{letter}Turn')))

        thigh, calf, foot = (f'Bip001 {letter} {n}' for n in ('Thigh', 'Calf', 'Foot'))
        carry(thigh, still)
        knee = np.radians(m.get(f'knee{letter}')[:, 0])
        pole = np.stack([side * (0.12 + np.sin(knee)), np.zeros(count), np.cos(knee)], 1)
        pole = np.einsum('fij,fj->fi', world['Bip001'], pole)
        spans = rig.head[calf] - rig.head[thigh], rig.head[foot] - rig.head[calf]
        goal = rig.head[foot] + m.get(f'foot{letter}')
        turns, joint, end = limb(origin[thigh], goal, spans, pole, np.array([side * 0.12, 0, 1.0]), m.loop)
        world[thigh], world[calf], origin[calf], origin[foot] = turns[0], turns[1], joint, end
        # Feet are told in the axes of the ground.
        world[foot] = euler(m.get(f'foot{letter}Turn'))

    drift = np.gradient(origin['Bip001'], axis=0) * 30 + np.array([0, 0, speed])
    # What cloth slides on: thigh, calf and foot of either side, the trunk, the hips.
    ends = []
    for _, letter in SIDES:
        a, b, c = (origin[f'Bip001 {letter} {n}'] for n in ('Thigh', 'Calf', 'Foot'))
        toe = c + np.einsum('fij,j->fi', world[f'Bip001 {letter} Foot'], np.array([0, -0.03, 0.07]))
        ends += [(a, b), (b, c), (c, toe)]
    ends += [(origin['Bip001 Spine'], origin['Bip001 Neck']), (origin['Bip001'], origin['Bip001 Spine'])]
    crown = origin['Bip001 Head'] + np.einsum('fij,j->fi', world['Bip001 Head'], np.array([0, 0.22, 0]))
    ends.append((origin['Bip001 Head'], crown))
    solids = tuple(np.stack([end[k] for end in ends], 1) for k in (0, 1))
    legs = [0.122, 0.112, 0] * 2
    strands = [
        Strand([f'{name} 1', f'{name} 2'], legs + [0, 0, 0], stiff=170, heavy=8, drag=14, wind=2.4 * wind, reach=58, out=way)
        for name, way in panels()
    ]
    strands += [
        Strand([f'Sleeve {n} 1', f'Sleeve {n} 2'], [0.16, 0.12, 0] * 2 + [0.21, 0.21, 0], stiff=14, heavy=30, drag=7, wind=3.2 * wind, reach=105, sail=np.subtract(at(WRIST, side), at(ELBOW, side)))
        for side, n in SIDES
    ]
    strands.append(
        Strand(['Tail 1', 'Tail 2', 'Tail 3'], [0] * 6 + [0.185, 0.18, 0.2], stiff=26, heavy=16, drag=5, wind=3.2 * wind, reach=34, out=(0, 0, -1))
    )
    follow(strands, rig, world, origin, m.loop, solids, drift)

    # The tool: carried by the chest, or by the hand with its edge ahead.
    base = world['Bip001 Chest'], origin['Bip001 Chest']
    back = base[1] + np.einsum('fij,j->fi', base[0], rig.head['Tool'] - rig.head['Bip001 Chest'])
    to = np.einsum('fij,fj->fi', base[0], unit(m.get('toolTo')))
    hand = frame(to, steady(to, base[0][:, :, 0], m.loop)) @ np.linalg.inv(frame(np.array(TOOL_WAY), np.array([0, 0, 1.0])))
    grip = origin['Bip001 R Hand'] + np.einsum('fij,j->fi', world['Bip001 R Hand'], np.array([-0.03, -0.03, 0.01]))
    held = np.clip(m.get('tool')[:, 0], 0, 1)
    world['Tool'] = blend(base[0], hand, held)
    origin['Tool'] = back + (grip - back) * held[:, None]

    local = {}
    for name in rig.names:
        above = rig.parent[name]
        local[name] = world[name] if above is None else np.swapaxes(world[above], 1, 2) @ world[name]
    moves = {'Bip001': m.get('hips')}
    if held.any():
        moves['Tool'] = np.einsum('fji,fj->fi', base[0], origin['Tool'] - back)
    one = np.ones(count)
    eyes, puppet = m.get('eyes')[:, 0], m.get('puppet')[:, 0]
    scales = {'Eyes': np.stack([one, eyes, one], 1), 'Puppet': np.repeat(np.maximum(puppet, 0.001)[:, None], 3, 1)}
    for name in ('Eyes', 'Puppet'):
        local.pop(name)
    return local, moves, scales, (world, origin)
