"""Every clip of the humans, and of the puppets that they become. Lengths are in ms.

The game walks a human at 3.8 to 4.3 units a second with rates 0.9 to 1, sneaks at 1.4 to 1.6 with 0.8
to 1.2, explores at 1.3 to 1.8 with 1.7 to 1.9, crawls at 0.28, and a puppet walks at 2.5 to 3.5 with 0.9 to
1.1. The ground speeds below are those at rate 1, so that no foot slides.
"""
import numpy as np

from kit.motion import curve

from .human_rig import SIDES, motion
from .poses import L, R, both, clips_for, look, trunk

RUN, SNEAK, EXPLORE, SHAMBLE, CRAWL = 4.26, 1.5, 0.86, 3.0, 0.28

CLIPS, clip = clips_for(motion)
body = trunk((0.3, 0.35, 0.35), (0.5, 0.3, 0.2))


def feet(left=(0, 0, 0), right=(0, 0, 0)):
    return {'footL': left, 'footR': (-right[0], *right[1:])}


def blink(m, *moments):
    shut = np.zeros(m.count)
    for moment in moments:
        shut = np.maximum(shut, np.clip(1.4 - np.abs(m.times - moment / 1000) / 0.055, 0, 1))
    m.add('eyes', -0.94 * shut * (m.get('eyes')[:, 0] > 0.5))


def breathe(m, turns=1, deep=1.0):
    m.add('hips', 0, 0.0045 * deep * m.wave(turns, -0.05), 0)
    m.add('chest', -1.6 * deep * m.wave(turns), 0, 0)
    m.add('spine', 0.5 * deep * m.wave(turns, 0.1), 0, 0)
    for letter in 'LR':
        m.add(f'hand{letter}', 0, 0.006 * deep * m.wave(turns, -0.12), 0.004 * deep * m.wave(turns, -0.2))


BALL = np.array([0, -0.055, 0.095])


def place_feet(m, side, letter, ball, pitch):
    """The ankle from the ball of the foot, which is what stands. ball: x, y, z moves from rest."""
    a = np.radians(pitch)
    y = np.cos(a) * BALL[1] - np.sin(a) * BALL[2]
    z = np.sin(a) * BALL[1] + np.cos(a) * BALL[2]
    m.set(f'foot{letter}', np.stack([side * ball[:, 0], ball[:, 1] + BALL[1] - y, ball[:, 2] + BALL[2] - z], 1))
    m.set(f'foot{letter}Turn', np.stack([pitch, 0 * pitch, 0 * pitch], 1))


def steps(m, speed, stance, ahead, lift, apart=0.0, roll=45.0, land=-4.0, tuck=40.0):
    """Two feet that stand still on the ground while the body passes over them. `stance`: the share of the round
    for which a foot stands; `ahead`: where it lands; `roll`: how far the heel has risen when it leaves."""
    back = ahead - speed * m.length * stance
    air = 1 - stance
    for side, letter in SIDES:
        phase = np.mod(m.phase + (0 if side > 0 else 0.5), 1)
        # In the air it follows through a little, then reaches out and draws back before it lands.
        u = np.clip((phase - stance) / air, 0, 1)
        pull = -0.3 * speed * m.length * air
        flight = back * (1 + 2 * u) * (1 - u) ** 2 + ahead * u * u * (3 - 2 * u) + pull * u * (1 - u) * (1 - 2 * u)
        place = np.where(phase <= stance, ahead + (back - ahead) * phase / stance, flight)
        keys = np.array(
            [
                # phase, height, pitch
                (0.0, 0, land),
                (stance * 0.25, 0, 0),
                (stance * 0.6, 0, roll * 0.22),
                (stance, 0, roll),
                (stance + air * 0.22, lift * 0.7, roll + tuck * 0.7),
                (stance + air * 0.52, lift, tuck * 0.7),
                (stance + air * 0.85, lift * 0.35, land * 2),
            ]
        )
        path = curve(keys[:, 0], keys[:, 1:], phase, 1.0)
        ball = np.stack([np.full(m.count, -apart), path[:, 0], place], 1)
        place_feet(m, side, letter, ball, path[:, 1])


# --- Standing about ---------------------------------------------------------------------------------

# Arms a little away from the body: the wide sleeves are half of the figure.
EASY = {**both(0.185, -0.29, 0.045, (0, 0, 0), 14), **feet((0.012, 0, 0.015), (0.012, 0, -0.015))}


@clip('idlestand', 2600, True)
def idlestand(m):
    m.poses((0, EASY, body((0.006, -0.006, 0), head=1, tilt=1.2)), (1300, EASY, body((-0.006, -0.006, 0), head=-1, tilt=-1.2)))
    breathe(m, 1)
    m.add('head', 0, 3.0 * m.wave(1, 0.2), 1.2 * m.wave(1, 0.4))
    blink(m, 700, 2250)


LOW = body((0, -0.165, -0.02), lean=38, head=4)
SNEAKY = {**both(0.0, -0.2, 0.2, (0, 0, 0), 20), **LOW, 'kneeL': 14, 'kneeR': 14}


@clip('idlesneak', 2600, True)
def idlesneak(m):
    low = {**SNEAKY, **feet((0.03, 0, 0.07), (0.03, 0, -0.06))}
    m.poses((0, low, look(-14, 16)), (700, low, look(-16, 20)), (1400, low, look(-14, -16)), (2000, low, look(-16, -20)))
    breathe(m, 2, 0.8)
    blink(m, 1050, 2300)


# --- Going about -------------------------------------------------------------------------------------


@clip('run', 667, True, RUN)
def run(m):
    m.poses((0, body((0, -0.055, 0.02), lean=20, head=-2)))
    steps(m, RUN, 0.25, 0.28, 0.15, apart=0.035, roll=46, tuck=34)
    # Lowest just after a foot lands, highest in flight.
    m.add('hips', 0.008 * m.wave(1, 0.1), -0.032 * m.wave(2, 0.06), 0.01 * m.wave(2))
    m.add('hipsTurn', 3 * m.wave(2, 0.1), -9 * m.wave(1, 0.2), 4 * m.wave(1, 0.0))
    m.add('spine', 0, 10 * m.wave(1, 0.2), -3 * m.wave(1, 0.0))
    m.add('chest', -2 * m.wave(2, 0.0), 11 * m.wave(1, 0.17), -3 * m.wave(1, 0.0))
    m.add('head', 3 * m.wave(2, 0.0), -10 * m.wave(1, 0.17), 1.5 * m.wave(1, 0.0))
    for side, letter in SIDES:
        swing = m.wave(1, 0.72 if side > 0 else 0.22)
        fore = np.clip(swing, 0, 1)
        m.set(f'hand{letter}', np.stack([side * (0.075 - 0.075 * fore + 0.07 * np.clip(-swing, 0, 1)), -0.245 + 0.075 * fore + 0.02 * swing, 0.06 + 0.2 * swing], 1))
        m.set(f'elbow{letter}', np.full((m.count, 1), 14.0))


@clip('sneak', 1067, True, SNEAK)
def sneak(m):
    m.poses((0, SNEAKY, body((0, -0.135, 0), lean=36, head=2)))
    steps(m, SNEAK, 0.5, 0.4, 0.11, apart=0.01, roll=38, land=-12, tuck=24)
    m.add('hips', 0.016 * m.wave(1, 0.13), -0.018 * m.wave(2, 0.18), 0)
    m.add('hipsTurn', 0, -7 * m.wave(1, 0.25), 3 * m.wave(1, 0.1))
    m.add('chest', 2 * m.wave(2), 10 * m.wave(1, 0.22), -3 * m.wave(1, 0.1))
    m.add('head', -2 * m.wave(2, 0.1), -9 * m.wave(1, 0.22), 0)
    for side, letter in SIDES:
        swing = m.wave(1, 0.72 if side > 0 else 0.22)
        m.add(f'hand{letter}', 0, 0.03 * swing, 0.07 * swing)


# Two fingers before the face that feel for spirits, the other hand at the sleeve.
FEEL = {**R(-0.115, 0.02, 0.285, (-35, 0, 0), 25), **L(-0.06, -0.13, 0.2, (0, 0, 0), 20)}


@clip('spiritexplor_stand', 2000, True)
def spiritexplor_stand(m):
    ready = {**FEEL, **feet((0.02, 0, 0.05), (0.02, 0, -0.04))}
    m.poses((0, ready, body((0, -0.03, 0), lean=6), look(4, 12)), (1000, ready, body((0, -0.03, 0), lean=6), look(4, -12)))
    m.add('handR', 0.05 * m.wave(1, 0.2), 0.012 * m.wave(2), 0)
    breathe(m, 1)
    blink(m, 500)


@clip('spiritexplor_start', 3000)
def spiritexplor_start(m):
    stance = feet((0.02, 0, 0.05), (0.02, 0, -0.04))
    m.poses(
        (0, EASY),
        (350, stance, both(-0.1, -0.1, 0.22, (0, 0, 0), 25), body((0, -0.035, 0), lean=10, head=10)),
        (900, stance, both(-0.12, -0.02, 0.25, (-20, 0, 0), 35), body((0, -0.025, 0), lean=2, head=8), {'eyes': 0.08}),
        (1500, stance, both(-0.12, -0.015, 0.255, (-20, 0, 0), 35), body((0, -0.02, 0), lean=0, head=6), {'eyes': 0.08}),
        (1800, stance, R(0.1, 0.2, 0.22, (-30, 0, 0), 30), L(-0.07, -0.12, 0.2, (0, 0, 0), 20), body((0, -0.02, -0.01), lean=-8, twist=-18)),
        (2100, stance, R(-0.13, 0.05, 0.31, (-35, 0, 0), 25), L(-0.06, -0.13, 0.2, (0, 0, 0), 20), body((0, -0.05, 0.03), lean=14, twist=14)),
        (3000, stance, FEEL, body((0, -0.03, 0), lean=6), look(4, 0)),
    )


@clip('spiritexplor_run', 1333, True, EXPLORE)
def spiritexplor_run(m):
    m.poses((0, FEEL, body((0, -0.062, 0), lean=9, head=4)))
    steps(m, EXPLORE, 0.56, 0.31, 0.075, apart=0.01, roll=34, land=-12, tuck=22)
    m.add('hips', 0.012 * m.wave(1, 0.13), -0.012 * m.wave(2, 0.15), 0)
    m.add('hipsTurn', 0, -5 * m.wave(1, 0.25), 2 * m.wave(1, 0.1))
    m.add('chest', 0, 5 * m.wave(1, 0.25), -2 * m.wave(1, 0.1))
    m.add('handR', 0.045 * m.wave(1, 0.4), 0.01 * m.wave(2), 0)
    m.add('head', 0, 7 * m.wave(1, 0.4), 0)


# --- Down ----------------------------------------------------------------------------------------------

# On the knees and one hand, the other holds the chest.
DOWN = {
    'hips': (0, -0.42, -0.06),
    'hipsTurn': (34, 0, 0),
    'spine': (18, 0, 0),
    'chest': (14, 0, 0),
    'neck': (-6, 0, 0),
    'head': (-10, 0, 0),
    'footL': (0.03, -0.015, -0.36),
    'footR': (-0.03, -0.015, -0.33),
    'footLTurn': (150, 0, 0),
    'footRTurn': (150, 0, 0),
    **L(0.08, -0.335, 0.08),
    **R(-0.05, -0.15, 0.21, (0, 0, 0), 8),
}


@clip('idlefall', 2600, True)
def idlefall(m):
    m.poses((0, DOWN), (1300, DOWN, {'head': (2, 8, 0), 'chest': (18, 0, 2)}))
    breathe(m, 2, 2.4)
    blink(m, 900, 1100, 2300)


@clip('crawl', 1067, True, CRAWL)
def crawl(m):
    m.poses((0, DOWN, {**both(0.07, -0.3, 0.16), 'hipsTurn': (44, 0, 0), 'chest': (12, 0, 0), 'head': (-26, 0, 0)}))
    cycle = m.length
    for side, letter in SIDES:
        phase = np.mod(m.phase + (0 if side > 0 else 0.5), 1)
        travel = CRAWL * cycle * 0.62
        keys = np.array([(0, 0.5, 0), (0.31, 0, 0), (0.62, -0.5, 0), (0.8, 0, 1), (0.93, 0.5, 0.5)])
        path = curve(keys[:, 0], keys[:, 1:], phase, 1.0)
        m.add(f'foot{letter}', 0, 0.035 * path[:, 1], travel * path[:, 0])
        other = np.mod(phase + 0.45, 1)
        path = curve(keys[:, 0], keys[:, 1:], other, 1.0)
        m.add(f'hand{letter}', 0, 0.07 * path[:, 1], travel * path[:, 0])
    m.add('hips', 0.012 * m.wave(1, 0.1), 0.008 * m.wave(2, 0.1), 0)
    m.add('hipsTurn', 0, 6 * m.wave(1, 0.2), 4 * m.wave(1, 0.1))
    m.add('chest', 0, -9 * m.wave(1, 0.2), -5 * m.wave(1, 0.1))


# --- Struck --------------------------------------------------------------------------------------------

SHOCK = {**both(0.17, -0.04, 0.2, (-30, 0, 0), 45), 'eyes': 1.25}


# --- Work ------------------------------------------------------------------------------------------------


@clip('pick', 1000)
def pick(m):
    ready = feet((0.03, 0, 0.09), (0.02, 0, -0.07))
    m.poses(
        (0, EASY),
        (330, ready, body((0, -0.25, 0.0), lean=66, head=-4, twist=14), R(0.02, -0.31, 0.19), L(0.02, -0.17, 0.22, (0, 0, 0), 30), {'kneeL': 16, 'kneeR': 10}),
        (480, ready, body((0, -0.26, 0.01), lean=68, head=2, twist=14), R(0.01, -0.32, 0.18), L(0.02, -0.17, 0.22, (0, 0, 0), 30), {'kneeL': 16, 'kneeR': 10}),
        (760, ready, body((0, -0.04, 0), lean=2, head=10), R(-0.1, -0.06, 0.22, (0, 0, 0), 15), L(0.07, -0.31, 0.08)),
        (1000, EASY),
    )


@clip('openDoor', 1300, True)
def openDoor(m):
    ready = feet((0.02, 0, 0.1), (0.02, 0, -0.1))
    push = both(-0.03, -0.01, 0.33, (-55, 0, 0), 20)
    m.poses(
        (0, ready, both(-0.01, -0.04, 0.24, (-55, 0, 0), 25), body((0, -0.06, 0), lean=10, head=6)),
        (500, ready, push, body((0, -0.1, 0.07), lean=30, head=12), {'eyes': 0.25}),
        (850, ready, push, body((0, -0.09, 0.08), lean=32, head=10), {'eyes': 0.25}),
    )
    m.add('chest', 0, 4 * m.wave(2), 0)


# Hands before the breast, palms together: the ground of every rite.
PRAY = both(-0.118, -0.055, 0.235, (-30, 0, 0), 38)


@clip('exorcise_loop', 1333, True)
def exorcise_loop(m):
    ready = {**feet((0.03, 0, 0.07), (0.03, 0, -0.06)), **body((0, -0.05, 0), lean=8, head=4)}
    m.poses((0, ready, both(-0.04, -0.01, 0.29, (-60, 0, 0), 34)))
    # The hands go round an unseen ball.
    for side, letter in SIDES:
        m.add(f'hand{letter}', 0.06 * m.wave(1, 0 if side > 0 else 0.0), side * 0.06 * m.wave(1, 0.25), 0.015 * m.wave(2))
    m.add('chest', 0, 6 * m.wave(1, 0.2), 2 * m.wave(1))
    m.add('hips', 0.01 * m.wave(1), -0.006 * m.wave(2), 0)


@clip('exorcise_end', 1333)
def exorcise_end(m):
    stance = feet((0.03, 0, 0.07), (0.03, 0, -0.06))
    m.poses(
        (0, stance, both(-0.04, -0.01, 0.29, (-60, 0, 0), 34), body((0, -0.05, 0), lean=8, head=4)),
        (260, stance, both(-0.09, -0.14, 0.16, (-30, 0, 0), 30), body((0, -0.09, -0.04), lean=-4, head=10)),
        (440, stance, both(-0.05, 0.04, 0.355, (-80, 0, 0), 20), body((0, -0.06, 0.06), lean=20, head=0)),
        (800, stance, both(-0.04, 0.03, 0.345, (-78, 0, 0), 20), body((0, -0.055, 0.05), lean=16, head=0)),
        (1333, EASY),
    )


@clip('drawritual', 11433)
def drawritual(m):
    """The long rite: greeting, the pattern drawn in the air with steps around it, the seal, the bow."""
    near = feet((0.02, 0, 0.05), (0.02, 0, -0.05))
    point = {'eyes': 1}

    def draw(moment, x, y, twist, lean=4, left=(-0.06, -0.13, 0.2), hips=(0, -0.04, 0), stance=near):
        return (moment, stance, R(x, y, 0.3, (-35, 0, 0), 26), L(*left, (0, 0, 0), 20), body(hips, lean=lean, twist=twist, head=2), point)

    wide = feet((0.07, 0, 0.09), (0.06, 0, -0.09))
    turned = feet((0.05, 0, -0.08), (0.07, 0, 0.1))
    m.poses(
        (0, EASY),
        (600, near, PRAY, body((0, -0.02, 0), lean=0, head=2)),
        (1250, near, PRAY, body((0, -0.05, -0.01), lean=26, head=20), {'eyes': 0.08}),
        (1900, near, PRAY, body((0, -0.01, 0), lean=-2, head=-4)),
        draw(2500, 0.12, 0.2, -16, -4),
        draw(2900, -0.2, 0.14, 18, 6),
        draw(3300, 0.08, -0.05, -14, 8),
        draw(3700, -0.22, -0.08, 20, 10),
        draw(4100, -0.08, 0.22, 0, -4, hips=(0, 0, 0)),
        (4600, wide, both(0.26, 0.02, 0.14, (0, 0, 0), 40), body((0, -0.13, 0), lean=2, head=2)),
        (5300, wide, both(0.18, 0.3, 0.04, (0, 0, 0), 40), body((0, -0.03, 0), lean=-8, head=-14)),
        (5900, turned, both(-0.06, -0.02, 0.3, (-60, 0, 0), 30), body((0, -0.14, 0.02), lean=14, twist=-22)),
        (6500, turned, both(0.16, -0.02, 0.26, (-50, 0, 0), 34), body((0, -0.12, 0), lean=8, twist=26)),
        (7100, wide, both(-0.06, -0.05, 0.28, (-60, 0, 0), 30), body((0, -0.15, 0.02), lean=14, twist=20)),
        (7700, wide, both(0.2, 0.1, 0.2, (-40, 0, 0), 36), body((0, -0.1, 0), lean=0, twist=-20)),
        (8300, near, both(0.14, 0.32, 0.04, (0, 0, 0), 30), body((0, 0.0, 0), lean=-8, head=-16)),
        (8800, near, both(-0.118, -0.02, 0.24, (-30, 0, 0), 38), body((0, -0.05, 0), lean=4, head=6), {'eyes': 0.08}),
        (9400, near, both(-0.118, -0.02, 0.24, (-30, 0, 0), 38), body((0, -0.05, 0), lean=6, head=8), {'eyes': 0.08}),
        (9650, near, both(-0.1, -0.1, 0.15, (-30, 0, 0), 34), body((0, -0.08, -0.03), lean=-6, head=8)),
        (9850, wide, both(-0.04, 0.03, 0.355, (-85, 0, 0), 20), body((0, -0.12, 0.05), lean=20, head=-2)),
        (10600, wide, both(-0.04, 0.02, 0.35, (-85, 0, 0), 20), body((0, -0.11, 0.04), lean=16, head=0)),
        (11433, EASY),
    )


@clip('seal', 3000)
def seal(m):
    stance = feet((0.03, 0, 0.08), (0.03, 0, -0.07))
    m.poses(
        (0, EASY),
        (400, stance, PRAY, body((0, -0.04, 0), lean=4, head=8), {'eyes': 0.08}),
        (800, stance, both(-0.12, 0.0, 0.25, (-30, 0, 0), 40), body((0, -0.03, 0), lean=0, head=4), {'eyes': 0.08}),
        (1100, stance, R(0.08, 0.3, 0.08, (0, 0, 0), 30), L(-0.09, -0.05, 0.22, (-30, 0, 0), 34), body((0, 0.0, -0.03), lean=-12, head=-4, twist=-24)),
        (1350, stance, R(-0.09, 0.02, 0.36, (-85, 0, 0), 20), L(-0.05, -0.1, 0.16, (-30, 0, 0), 30), body((0, -0.13, 0.07), lean=26, head=-10, twist=20)),
        (2300, stance, R(-0.09, 0.03, 0.355, (-85, 0, 0), 20), L(-0.05, -0.1, 0.16, (-30, 0, 0), 30), body((0, -0.12, 0.06), lean=22, head=-8, twist=18)),
        (3000, EASY),
    )
    m.add('handR', 0, 0.006 * m.wave(24) * ((m.phase > 0.45) & (m.phase < 0.76)), 0)


@clip('treat_else', 3000, True)
def treat_else(m):
    kneel = {
        'hips': (0, -0.36, 0.0),
        'footL': (0.03, 0, 0.16),
        'footR': (-0.03, 0.06, -0.26),
        'footRTurn': (62, 0, 0),
        'kneeL': 8,
    }
    m.poses(
        (0, kneel, both(-0.04, -0.1, 0.3, (-40, 0, 0), 22), {'spine': (14, 0, 0), 'chest': (12, 0, 0), 'head': (10, 0, 0)}),
        (1500, kneel, both(-0.02, -0.13, 0.31, (-40, 0, 0), 22), {'spine': (17, 0, 0), 'chest': (15, 0, 0), 'head': (12, 0, 0)}),
    )
    for side, letter in SIDES:
        m.add(f'hand{letter}', 0.035 * m.wave(3, 0 if side > 0 else 0.5), 0.03 * m.wave(3, 0.25 if side > 0 else 0.75), 0)
    blink(m, 1100, 2500)


@clip('propSkillLoop', 1300, True)
def propSkillLoop(m):
    stance = feet((0.03, 0, 0.06), (0.03, 0, -0.05))
    m.poses((0, stance, both(0.17, 0.14, 0.22, (-40, 0, 0), 40), body((0, -0.04, 0), lean=-5, head=-10)))
    for side, letter in SIDES:
        m.add(f'hand{letter}', side * 0.035 * m.wave(1, 0.1), 0.03 * m.wave(1, 0.35), 0.02 * m.wave(2))
    m.add('chest', 2 * m.wave(1), 0, 0)
    m.add('hips', 0, 0.01 * m.wave(1), 0)


@clip('drink', 4000, True)
def drink(m):
    gourd = R(-0.115, 0.135, 0.2, (-50, 0, 0), 34)
    ready = {**feet((0.012, 0, 0.015), (0.012, 0, -0.015)), **L(0.07, -0.33, 0.085)}
    m.poses(
        (0, ready, R(-0.07, -0.1, 0.2, (0, 0, 0), 16), body((0, -0.01, 0), head=4)),
        (650, ready, gourd, body((0, -0.01, -0.01), lean=-8, head=-18), {'eyes': 0.08}),
        (2700, ready, gourd, body((0, -0.01, -0.015), lean=-12, head=-26), {'eyes': 0.08}),
        (3250, ready, R(-0.05, -0.05, 0.24, (0, 0, 0), 16), body((0, -0.02, 0), lean=4, head=4)),
    )
    m.add('head', 2.2 * m.wave(8) * ((m.phase > 0.18) & (m.phase < 0.66)), 0, 0)


@clip('drink_squat', 4000, True)
def drink_squat(m):
    gourd = R(-0.115, 0.12, 0.2, (-50, 0, 0), 30)
    ready = {**feet((0.03, 0, 0.07), (0.03, 0, -0.06)), **L(0.0, -0.2, 0.2), 'kneeL': 14, 'kneeR': 14}
    low = (0, -0.17, -0.02)
    m.poses(
        (0, ready, R(-0.07, -0.12, 0.2, (0, 0, 0), 16), body(low, lean=26, head=0)),
        (650, ready, gourd, body(low, lean=14, head=-18), {'eyes': 0.08}),
        (2700, ready, gourd, body(low, lean=12, head=-24), {'eyes': 0.08}),
        (3250, ready, R(-0.05, -0.08, 0.22, (0, 0, 0), 16), body(low, lean=24, head=0)),
    )
    m.add('head', 2.2 * m.wave(8) * ((m.phase > 0.18) & (m.phase < 0.66)), 0, 0)


# --- Fighting spirits ---------------------------------------------------------------------------------------

GUARD = feet((0.03, 0, 0.11), (0.05, 0, -0.1))


AROUND = R(0.29, -0.07, -0.03, (0, 0, 0), 40)


def draw_tool(hit):
    """Moments of taking the tool from the back: the hand goes to the shoulder first."""
    return (hit * 0.14, GUARD, AROUND, L(0.06, -0.26, 0.14), body((0, -0.03, -0.01), twist=-8)), (hit * 0.28, GUARD, R(0.1, 0.16, -0.17, (0, 0, 0), 60), L(-0.06, -0.16, 0.22, (0, 0, 0), 20), body((0, -0.05, -0.03), lean=-4, twist=-16, head=4), {'tool': 0, 'toolTo': (0.5, -0.8, -0.2)})


def put_back(*moments):
    """On its way to the back the hand goes around the shoulder, not through it, and the tool turns over."""
    up, over, home, down = moments
    return (
        (up, GUARD, R(0.22, 0.04, 0.2, (0, 0, 0), 50), L(0.08, -0.25, 0.1), body((0, -0.07, 0.04), lean=14, twist=14), {'tool': 1, 'toolTo': (-0.25, 0.9, 0.4)}),
        (over, GUARD, R(0.2, 0.17, -0.02, (0, 0, 0), 60), L(0.1, -0.28, 0.08), body((0, -0.04, 0.01), lean=6, twist=2), {'tool': 1, 'toolTo': (0.35, 0.35, -0.9)}),
        (home, GUARD, R(0.1, 0.16, -0.17, (0, 0, 0), 60), L(0.13, -0.29, 0.07), body((0, -0.02, 0), lean=2, twist=-6), {'tool': 1, 'toolTo': (0.55, -0.8, -0.2)}),
        (down, EASY, AROUND, body((0, -0.01, 0), lean=1, twist=-4)),
    )


@clip('attack', 1000)
def attack(m):
    """Draws the tool from the back and brings it down in one arc."""
    # Out to the side: some wear wide hats, and the player looks from behind.
    high = {**R(0.31, 0.16, 0.03, (0, 0, 0), 40), 'tool': 1}
    low = {**R(-0.12, -0.1, 0.34, (0, 0, 0), 10), 'tool': 1}
    m.poses(
        (0, EASY),
        *draw_tool(600),
        (330, GUARD, high, L(-0.05, -0.05, 0.28, (0, 0, 0), 20), body((0, -0.03, -0.06), lean=-14, twist=-30, head=4), {'toolTo': (-0.2, 0.9, -0.35)}),
        (490, GUARD, high, L(-0.05, -0.05, 0.28, (0, 0, 0), 20), body((0, -0.02, -0.08), lean=-18, twist=-36, head=4), {'toolTo': (-0.15, 0.8, -0.6)}),
        (545, GUARD, R(0.0, 0.2, 0.28, (0, 0, 0), 20), L(0.06, -0.12, 0.14, (0, 0, 0), 20), body((0, -0.09, 0.04), lean=10, twist=0, head=-4), {'tool': 1, 'toolTo': (0.0, 0.75, 0.7)}),
        (600, GUARD, low, L(0.13, -0.2, -0.06, (0, 0, 0), 20), body((0, -0.14, 0.1), lean=32, twist=30, head=-10), {'toolTo': (0.3, -0.25, 0.9)}),
        (700, GUARD, low, L(0.13, -0.2, -0.04, (0, 0, 0), 20), body((0, -0.14, 0.09), lean=32, twist=34, head=-10), {'toolTo': (0.45, -0.5, 0.75)}),
        *put_back(770, 830, 880, 940),
        (1000, EASY),
    )


@clip('usetaosword', 1333)
def usetaosword(m):
    """The tool stands before the face, is blessed with two fingers, and thrusts."""
    bless = {**R(-0.1, -0.08, 0.27, (0, 0, 0), 20), 'tool': 1, 'toolTo': (0, 1, 0.08)}
    thrust = {**R(-0.1, 0.02, 0.36, (0, 0, 0), 10), **L(0.15, -0.1, -0.1, (0, 0, 0), 20), 'tool': 1, 'toolTo': (0.05, 0.05, 1)}
    m.poses(
        (0, EASY),
        *draw_tool(700),
        (330, GUARD, R(0.16, 0.18, 0.14, (0, 0, 0), 40), L(-0.08, -0.08, 0.27, (-40, 0, 0), 30), body((0, -0.05, 0), lean=0, twist=-8), {'tool': 1, 'toolTo': (0.1, 0.9, -0.3)}),
        (470, GUARD, bless, L(-0.11, 0.0, 0.27, (-40, 0, 0), 30), body((0, -0.05, 0), lean=4, head=6), {'eyes': 0.08}),
        (700, GUARD, bless, L(-0.11, 0.2, 0.26, (-40, 0, 0), 30), body((0, -0.05, 0), lean=2, head=2)),
        (800, GUARD, R(0.02, -0.06, 0.14, (0, 0, 0), 30), L(0.16, 0.02, 0.26, (-40, 0, 0), 30), body((0, -0.07, -0.06), lean=-6, twist=-26), {'tool': 1, 'toolTo': (0.1, 0.1, 1)}),
        (900, GUARD, thrust, body((0, -0.13, 0.11), lean=26, twist=28, head=-6)),
        (1020, GUARD, thrust, body((0, -0.12, 0.1), lean=24, twist=28, head=-6)),
        *put_back(1090, 1160, 1220, 1280),
        (1333, EASY),
    )


@clip('tiangang', 1200)
def tiangang(m):
    """The great repel: gathers, stamps, and both sleeves thrust the night away."""
    m.poses(
        (0, EASY),
        (250, GUARD, both(0.12, 0.12, 0.06, (0, 0, 0), 44), body((0, 0.0, -0.04), lean=-14, head=-4), feet((0.03, 0.12, 0.12), (0.05, 0, -0.1))),
        (400, GUARD, both(-0.08, -0.08, 0.14, (-40, 0, 0), 36), body((0, -0.04, -0.05), lean=-8, head=4), feet((0.03, 0.1, 0.14), (0.05, 0, -0.1))),
        (504, GUARD, both(-0.02, 0.02, 0.37, (-85, 0, 0), 20), body((0, -0.16, 0.08), lean=22, head=-6), feet((0.03, 0, 0.16), (0.05, 0, -0.12)), {'eyes': 1.2}),
        (850, GUARD, both(-0.01, 0.02, 0.365, (-85, 0, 0), 20), body((0, -0.15, 0.07), lean=18, head=-4), feet((0.03, 0, 0.16), (0.05, 0, -0.12))),
        (1200, EASY),
    )


@clip('hitforward', 1000)
def hitforward(m):
    """Struck from behind: arched back, thrown ahead, two steps to stay on the feet. A charge looks the same."""
    m.poses(
        (0, EASY),
        (80, SHOCK, both(0.22, 0.0, -0.1, (0, 0, 0), 40), body((0, -0.01, 0.08), lean=-26, head=-26), feet((0.02, 0, 0.02), (0.02, 0, -0.08))),
        (270, both(0.14, 0.08, 0.27, (-30, 0, 0), 40), body((0, -0.1, 0.14), lean=40, head=-24), feet((0.02, 0.03, 0.3), (0.02, 0.04, -0.24)), {'footRTurn': (46, 0, 0), 'eyes': 1.2}),
        (470, both(0.16, -0.06, 0.24, (-20, 0, 0), 36), body((0, -0.12, 0.1), lean=44, head=-20), feet((0.02, 0.05, -0.22), (0.02, 0.03, 0.27)), {'footLTurn': (46, 0, 0), 'eyes': 0.2}),
        (720, both(0.08, -0.2, 0.2, (0, 0, 0), 24), body((0, -0.1, 0.03), lean=28, head=-4), feet((0.02, 0, 0.05), (0.02, 0, 0.1)), {'eyes': 0.4}),
        (1000, EASY),
    )


# --- Held by the ghost ------------------------------------------------------------------------------------------

LIFTED = {
    **both(0.2, -0.26, -0.04, (0, 0, 0), 10),
    **body((0, 0.12, 0), lean=-26, head=-24),
    **feet((0.0, 0.1, -0.05), (0.0, 0.08, -0.02)),
    'footLTurn': (55, 0, 0),
    'footRTurn': (50, 0, 0),
    'eyes': 0.3,
}


@clip('soulabsorb', 1333)
def soulabsorb(m):
    m.poses(
        (0, EASY),
        (250, SHOCK, body((0, -0.08, -0.02), lean=-4, head=-4)),
        (800, LIFTED),
        (1333, LIFTED),
    )


# --- Puppets ------------------------------------------------------------------------------------------------------

# Arms ahead like a sleepwalker, heels together: a puppet hops.
STIFF = {**both(-0.005, 0.015, 0.355, (28, 0, 0), 10), **feet((-0.02, 0, 0), (-0.02, 0, 0)), 'puppet': 1, 'eyes': 1}


@clip('turning', 2000)
def turning(m):
    """The talisman flies onto the brow, the body sags, jerks, and stands up as somebody else's."""
    limp = {'puppet': 1, 'eyes': 0.08, **feet((0.0, 0, 0.03), (0.0, 0, -0.02))}
    m.poses(
        (0, DOWN, {'puppet': 0, 'eyes': 0.08}),
        (350, DOWN, {'puppet': 1.35, 'eyes': 0.08}),
        (500, DOWN, {'puppet': 1, 'eyes': 0.08, 'head': (30, 0, 0)}),
        (1000, limp, both(0.05, -0.35, 0.06), body((0, -0.14, -0.02), lean=54, head=56)),
        (1250, limp, both(0.05, -0.35, 0.06), body((0, -0.07, -0.02), lean=36, head=50)),
        (1450, STIFF, both(0.03, -0.3, 0.16), body((0, 0, 0), lean=-8, head=-12)),
        (1650, STIFF, both(0.0, 0.06, 0.35, (28, 0, 0), 10), body((0, 0.012, 0), lean=-4, head=-4)),
        (2000, STIFF, body((0, 0, 0))),
    )
    # The toes swing round above the ground.
    for letter in 'LR':
        m.add(f'foot{letter}', 0, 0.08 * np.clip(1 - np.abs(m.times - 0.76) / 0.26, 0, 1), 0)


@clip('ghostidlestand', 2600, True)
def ghostidlestand(m):
    m.poses((0, STIFF))
    m.add('hips', 0.01 * m.wave(1), 0, 0)
    m.add('chest', 0, 0, -3 * m.wave(1, 0.04))
    m.add('head', 0, 0, 7 * m.wave(1, 0.12))
    for side, letter in SIDES:
        m.add(f'hand{letter}', 0, 0.014 * m.wave(2, 0 if side > 0 else 0.3), 0)


@clip('ghostshamble', 800, True, SHAMBLE)
def ghostshamble(m):
    """Two hops a round. The feet stay where they land until the next hop."""
    hop = np.mod(m.phase * 2, 1)
    travel = SHAMBLE * m.length / 2
    stay = 0.36
    m.poses((0, STIFF))
    keys = np.array(
        [
            # phase, height of the feet, place ahead in shares of a hop's stay, pitch, height of the hips, lean
            (0.0, 0, 0.5, -4, -0.035, 4),
            (stay * 0.4, 0, 0.1, 0, -0.095, 9),
            (stay * 0.8, 0, -0.3, 10, -0.02, 6),
            (stay, 0, -0.5, 24, 0.03, 3),
            (0.55, 0.135, -0.42, 26, 0.125, -3),
            (0.78, 0.13, 0.25, 6, 0.115, -4),
        ]
    )
    path = curve(keys[:, 0], keys[:, 1:], hop, 1.0)
    place = np.where(hop <= stay, 0.5 - hop / stay, path[:, 1])
    for side, letter in SIDES:
        ball = np.stack([np.full(m.count, -0.02), path[:, 0], place * travel * stay], 1)
        place_feet(m, side, letter, ball, path[:, 2])
        m.add(f'hand{letter}', 0, 0.05 * m.wave(2, 0.42), 0)
    m.add('hips', 0, path[:, 3], 0)
    m.add('hipsTurn', path[:, 4], 0, 2.5 * m.wave(1))
    m.add('head', 6 * m.wave(2, 0.3), 0, -6 * m.wave(1))


@clip('ghostattack', 1000)
def ghostattack(m):
    m.poses(
        (0, STIFF),
        (260, STIFF, both(0.06, 0.28, 0.1, (0, 0, 0), 20), body((0, 0.0, -0.05), lean=-20, head=-6), feet((-0.01, 0, 0.02), (0.02, 0, -0.06))),
        (420, STIFF, both(-0.04, -0.12, 0.33, (40, 0, 0), 12), body((0, -0.08, 0.1), lean=36, head=-22), feet((-0.01, 0, 0.12), (0.02, 0, -0.06))),
        (620, STIFF, both(-0.04, -0.14, 0.31, (40, 0, 0), 12), body((0, -0.08, 0.09), lean=34, head=-20), feet((-0.01, 0, 0.12), (0.02, 0, -0.06))),
        (1000, STIFF),
    )


@clip('puppet_hit', 2300, True)
def puppet_hit(m):
    m.poses(
        (0, STIFF),
        (120, STIFF, both(0.14, 0.1, 0.28), body((0, 0.01, -0.07), lean=-26, head=-20), feet((0, 0, -0.02), (0, 0, -0.06))),
        (480, STIFF, both(0.05, -0.34, 0.06), body((0, -0.09, -0.02), lean=46, head=46), feet((0, 0, -0.02), (0, 0, -0.06))),
        (1500, STIFF, both(0.05, -0.34, 0.06), body((0, -0.09, -0.02), lean=46, head=50), feet((0, 0, -0.02), (0, 0, -0.06))),
        (1850, STIFF, both(0.02, -0.2, 0.28), body((0, 0.0, 0), lean=-6, head=-8)),
    )
    swing = np.sin(m.times * 9) * np.clip(1 - np.abs(m.phase - 0.42) / 0.25, 0, 1)
    m.add('chest', 0, 0, 5 * swing)


@clip('taunt', 2900)
def taunt(m):
    """A puppet that caught somebody: three little hops on the spot and a laugh without a voice."""
    hops = [(0, STIFF)]
    for n in range(3):
        begin = 350 + n * 520
        lean = 9 if n % 2 else -9
        hops += [
            (begin, STIFF, body((0, -0.07, 0), lean=10, tilt=lean)),
            (begin + 190, STIFF, body((0, 0.12, 0), lean=-6, tilt=lean), feet((-0.02, 0.12, 0), (-0.02, 0.12, 0)), both(0.0, 0.1, 0.34)),
            (begin + 370, STIFF, body((0, -0.06, 0), lean=8, tilt=lean)),
        ]
    m.poses(*hops, (2150, STIFF, body((0, 0, 0), lean=-14, head=-22)), (2500, STIFF, body((0, 0, 0), lean=-12, head=-18)), (2900, STIFF))
    m.add('head', 0, 0, 5 * m.wave(10) * (m.phase > 0.7) * (m.phase < 0.92))
