"""Where a clip puts the hands, the same for everybody who has two."""


def L(x, y, z, turn=(0, 0, 0), elbow=0):
    """The left hand, seen from its shoulder: outward, up, ahead."""
    return {'handL': (x, y, z), 'handLTurn': turn, 'elbowL': elbow}


def R(x, y, z, turn=(0, 0, 0), elbow=0):
    return {'handR': (-x, y, z), 'handRTurn': (turn[0], -turn[1], -turn[2]), 'elbowR': elbow}


def both(x, y, z, turn=(0, 0, 0), elbow=0):
    return {**L(x, y, z, turn, elbow), **R(x, y, z, turn, elbow)}
