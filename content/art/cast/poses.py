"""What clips are made of, the same for everybody who has a trunk and two hands. Lengths are in ms."""


def clips_for(motion):
    """The clips of those who share a skeleton, by name, and `clip`, which adds one."""
    clips = {}

    def clip(name, length, loop=False, speed=0.0, into=clips):
        def keep(make):
            def build():
                m = motion(length, loop)
                make(m)
                return m

            into[name] = (build, length, loop, speed)
            return make

        return keep

    return clips, clip


def trunk(lean_shares, tilt_shares):
    """The trunk in one line: `lean` and `tilt` are shared out over hips, spine and chest, the head looks where it is
    told."""

    def body(hips=(0, 0, 0), lean=0.0, head=0.0, turn=0.0, tilt=0.0, twist=0.0):
        bend = [lean * share for share in lean_shares]
        side = [tilt * share for share in tilt_shares]
        return {
            'hips': hips,
            'hipsTurn': (bend[0], turn, side[0]),
            'spine': (bend[1], twist * 0.4, side[1]),
            'chest': (bend[2], twist * 0.6, side[2]),
            'neck': (head * 0.3 - lean * 0.35, 0, 0),
            'head': (head * 0.7 - lean * 0.5, 0, 0),
        }

    return body


def look(pitch=0, yaw=0, roll=0):
    return {'neck': (pitch * 0.3, yaw * 0.35, roll * 0.3), 'head': (pitch * 0.7, yaw * 0.65, roll * 0.7)}


def L(x, y, z, turn=(0, 0, 0), elbow=0):
    """The left hand, seen from its shoulder: outward, up, ahead."""
    return {'handL': (x, y, z), 'handLTurn': turn, 'elbowL': elbow}


def R(x, y, z, turn=(0, 0, 0), elbow=0):
    return {'handR': (-x, y, z), 'handRTurn': (turn[0], -turn[1], -turn[2]), 'elbowR': elbow}


def both(x, y, z, turn=(0, 0, 0), elbow=0):
    return {**L(x, y, z, turn, elbow), **R(x, y, z, turn, elbow)}
