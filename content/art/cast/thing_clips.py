"""Clips of the lone soul and of the key spirits."""
import numpy as np

from kit.motion import Motion
from kit.turn import euler

from .things import SOUL, WINGS

SOUL_REST = {name: (0, 0, 0) for name in SOUL.names} | {'lift': (0, 0, 0), 'size': 1, 'eyes': 1}


def soul_clips():
    clips = {}

    def clip(name, length, loop):
        def keep(make):
            m = Motion(length, loop, SOUL_REST)
            make(m)
            local = {bone: euler(m.get(bone)) for bone in SOUL.names if bone not in ('Eyes', 'Box')}
            one = np.ones(m.count)
            scales = {
                'Soul': np.repeat(np.maximum(m.get('size'), 0.001), 3, 1),
                'Eyes': np.stack([one, m.get('eyes')[:, 0], one], 1),
            }
            clips[name] = (SOUL.tracks(m.times, local, {'Soul': m.get('lift')}, scales), length, loop)
            return make

        return keep

    def breathe(m, turns=1):
        m.add('lift', 0, 0.012 * m.wave(turns), 0)
        m.add('Soul', 2 * m.wave(turns, 0.2), 0, 3 * m.wave(turns, 0.4))
        m.add('Wisp 1', 8 * m.wave(turns, -0.1), 0, 8 * m.wave(turns, 0.15))
        m.add('Wisp 2', 14 * m.wave(turns, -0.2), 0, 14 * m.wave(turns, 0.0))

    @clip('ef_3d_box01', 24, True)
    def still(m):
        pass

    for name in ('idlestand', 'stand'):

        @clip(name, 2600, True)
        def idle(m):
            breathe(m)
            shut = np.clip(1.4 - np.abs(m.times - 1.6) / 0.06, 0, 1)
            m.add('eyes', -0.9 * shut)

    @clip('exorcise_loop', 1333, True)
    def sway(m):
        """Called by name, it listens and begins to glow and sway."""
        m.poses((0, {'lift': (0, 0.09, 0), 'Arm L': (-50, 0, 20), 'Arm R': (-50, 0, -20)}))
        m.add('lift', 0.02 * m.wave(1), 0.03 * m.wave(2), 0)
        m.add('Soul', 0, 16 * m.wave(1, 0.2), 9 * m.wave(1))
        m.add('Wisp 1', 0, 0, 20 * m.wave(1, -0.15))
        m.add('Wisp 2', 0, 0, 34 * m.wave(1, -0.3))
        m.add('Lid', -4 + 4 * m.wave(4), 0, 0)

    def leave(m, length):
        up = {'Arm L': (-150, 0, 30), 'Arm R': (-150, 0, -30)}
        m.poses(
            (0, {}),
            (length * 0.25, {'lift': (0, -0.02, 0), 'eyes': 0.2, 'Soul': (10, 0, 0)}),
            (length * 0.5, up, {'lift': (0, 0.3, 0), 'eyes': 0.25, 'Lid': (-100, 0, 0)}),
            (length * 0.8, up, {'lift': (0, 0.75, 0), 'size': 0.6, 'eyes': 0.25, 'Lid': (-94, 0, 0)}),
            (length, up, {'lift': (0, 1.1, 0), 'size': 0.02, 'eyes': 0.25, 'Lid': (-96, 0, 0)}),
        )
        m.add('Soul', 0, 540 * np.clip((m.phase - 0.4) / 0.6, 0, 1) ** 1.5, 0)

    @clip('exorcise_end', 1333, False)
    def end(m):
        leave(m, 1333)

    @clip('opening', 1667, False)
    def opening(m):
        leave(m, 1667)

    @clip('opened', 3000, True)
    def opened(m):
        m.poses((0, {'lift': (0, 1.1, 0), 'size': 0.02, 'Lid': (-96, 0, 0)}))

    return clips


def wing_clips(length=600, open_=24, shut=72):
    """Two quick beats, and the body rises against the wings."""
    m = Motion(length, True, {'lift': (0, 0, 0), 'Wing L': (0, 0, 0), 'Wing R': (0, 0, 0), 'Body': (0, 0, 0)})
    beat = (1 + m.wave(2)) / 2
    m.add('Wing L', 0, 0, -open_ + (open_ + shut) * beat)
    m.add('Wing R', 0, 0, open_ - (open_ + shut) * beat)
    m.add('lift', 0, 0.022 * m.wave(2, 0.3), 0)
    m.add('Body', -14 + 5 * m.wave(2, 0.2), 0, 0)
    local = {bone: euler(m.get(bone)) for bone in WINGS.names}
    return {'idlestand': (WINGS.tracks(m.times, local, {'Body': m.get('lift')}, {}), length, True)}
