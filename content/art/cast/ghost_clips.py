"""Every clip of the ghosts: wraith, ghost and king. Lengths are in ms."""
import numpy as np

from .ghost_rig import SIDES, motion
from .poses import L, R, both, clips_for, look, trunk

CLIPS, clip = clips_for(motion)
body = trunk((0.35, 0.35, 0.3), (0.5, 0.25, 0.25))
# A king's blow is slower and farther; only the kings' files hold these.
KING_CLIPS = {}
WALK = 4.65


def hover(m, turns=1, high=0.035, sway=1.0):
    """Nothing holds a ghost up: it sinks and rises, and its arms come later."""
    m.add('hips', 0.012 * sway * m.wave(turns, 0.2), high * m.wave(turns), 0.012 * sway * m.wave(turns, 0.45))
    m.add('hipsTurn', 1.5 * sway * m.wave(turns, 0.1), 0, 2 * sway * m.wave(turns, 0.3))
    m.add('chest', 2.2 * sway * m.wave(turns, -0.1), 0, 1.5 * sway * m.wave(turns, 0.1))
    m.add('head', 2 * sway * m.wave(turns, -0.25), 0, 3 * sway * m.wave(turns, -0.1))
    for side, letter in SIDES:
        m.add(f'hand{letter}', side * 0.02 * m.wave(turns, -0.2), 0.03 * m.wave(turns, -0.22), 0.014 * m.wave(turns, -0.35))


# Hands that hang from the wrists, as children show a ghost.
DRIFT = {**both(0.03, -0.17, 0.235, (48, 0, 0), 16), **body((0, 0, 0), lean=8, head=4)}


@clip('idlestand', 2600, True)
def idlestand(m):
    m.poses((0, DRIFT, look(6, 6, 3)), (1300, DRIFT, look(6, -6, -3)))
    hover(m)


@clip('stand', 4000, True)
def stand(m):
    m.poses((0, DRIFT, look(6, 0, 3)), (1400, DRIFT, look(2, 26, 9)), (2100, DRIFT, look(4, 24, 10)), (3000, DRIFT, look(4, -20, -8)))
    hover(m, 2)


@clip('idleshow', 2600, True)
def idleshow(m):
    """For the screens: opens its sleeves like wings and lets the light of its eyes be seen."""
    m.poses(
        (0, DRIFT, both(0.16, -0.2, 0.16, (20, 0, 0), 20)),
        (1300, both(0.26, -0.06, 0.13, (20, 0, 0), 30), body((0, 0.05, 0), lean=-6, head=-4), {'eyes': 1.12}),
    )
    hover(m, 1, 0.03)


@clip('walk', 1000, True, WALK)
def walk(m):
    m.poses((0, both(0.02, -0.12, 0.29, (44, 0, 0), 18), body((0, 0.02, 0), lean=30, head=-4)))
    hover(m, 1, 0.03, 1.3)
    m.add('spine', 0, 5 * m.wave(1, 0.3), 0)


# --- Blows -------------------------------------------------------------------------------------------------

RAISED = both(0.1, 0.3, 0.02, (-30, 0, 0), 36)
STRUCK = both(-0.04, -0.12, 0.35, (40, 0, 0), 14)


def blow(m, length, hit, far=1.0):
    m.poses(
        (0, DRIFT),
        (hit * 0.62, RAISED, body((0, 0.07 * far, -0.1 * far), lean=-26 * far, head=-8), {'eyes': 1.25}),
        (hit * 0.78, RAISED, body((0, 0.09 * far, -0.12 * far), lean=-30 * far, head=-8), {'eyes': 1.25}),
        (hit * 0.9, both(0.05, 0.2, 0.28, (0, 0, 0), 24), body((0, 0.02, 0.05 * far), lean=6, head=-12), {'eyes': 1.25}),
        (hit, STRUCK, body((0, -0.06, 0.2 * far), lean=44, head=-24), {'eyes': 1.25}),
        (hit + (length - hit) * 0.42, STRUCK, body((0, -0.07, 0.17 * far), lean=40, head=-20), {'eyes': 1.1}),
        (length, DRIFT),
    )


@clip('attack1', 767)
def attack1(m):
    blow(m, 767, 300)


@clip('attack1', 1433, into=KING_CLIPS)
def king_attack(m):
    """Gathers for long, and then both sleeves sweep the whole lane."""
    m.poses(
        (0, DRIFT),
        (260, both(0.24, 0.1, -0.08, (-20, 0, 0), 34), body((0, 0.05, -0.12), lean=-20, head=2, twist=0)),
        (470, both(0.26, 0.22, -0.1, (-20, 0, 0), 34), body((0, 0.14, -0.17), lean=-32, head=-4), {'eyes': 1.3}),
        (600, both(-0.09, -0.1, 0.36, (30, 0, 0), 12), body((0, -0.08, 0.26), lean=50, head=-28), {'eyes': 1.3}),
        (760, both(-0.13, -0.15, 0.32, (30, 0, 0), 12), body((0, -0.1, 0.24), lean=50, head=-26), {'eyes': 1.2}),
        (1050, both(0.0, -0.2, 0.27, (30, 0, 0), 12), body((0, -0.03, 0.1), lean=28, head=-10)),
        (1433, DRIFT),
    )


@clip('beici', 1160)
def beici(m):
    """From behind: one arm reaches far, fingers first."""
    m.poses(
        (0, DRIFT),
        (280, R(0.08, -0.08, -0.22, (0, 0, 0), 20), L(-0.02, -0.1, 0.28, (30, 0, 0), 20), body((0, 0.02, -0.1), lean=6, twist=-44, head=0)),
        (400, R(0.08, -0.06, -0.24, (0, 0, 0), 20), L(-0.02, -0.1, 0.28, (30, 0, 0), 20), body((0, 0.02, -0.12), lean=4, twist=-48, head=0)),
        (465, R(0.27, 0.0, 0.14, (0, 0, 0), 20), L(0.12, -0.1, 0.2, (0, 0, 0), 20), body((0, 0.0, 0.06), lean=18, twist=0, head=-6), {'eyes': 1.3}),
        (530, R(-0.08, 0.0, 0.375, (0, 0, 0), 8), L(0.18, -0.1, -0.18, (0, 0, 0), 20), body((0, -0.03, 0.24), lean=34, twist=44, head=-14), {'eyes': 1.3}),
        (800, R(-0.08, 0.0, 0.37, (0, 0, 0), 8), L(0.18, -0.1, -0.16, (0, 0, 0), 20), body((0, -0.03, 0.2), lean=30, twist=40, head=-12), {'eyes': 1.2}),
        (1160, DRIFT),
    )


@clip('catch', 1333)
def catch(m):
    m.poses(
        (0, DRIFT),
        (350, both(0.28, 0.02, 0.14, (0, 0, 0), 40), body((0, 0.06, -0.08), lean=-10)),
        (600, both(-0.09, 0.02, 0.3, (0, 0, 0), 40), body((0, 0.0, 0.16), lean=22, head=4), {'eyes': 1.2}),
        (1000, both(-0.1, -0.02, 0.24, (0, 0, 0), 40), body((0, 0.0, 0.08), lean=10, head=12), {'eyes': 1.2}),
        (1333, DRIFT),
    )


@clip('hit', 1000)
def hit(m):
    # No farther: the hem would fly up and show that nobody is in it.
    m.poses(
        (0, DRIFT),
        (110, both(0.26, 0.05, 0.14, (0, 0, 0), 40), body((0, 0.03, -0.13), lean=-26, head=-24), {'eyes': 0.3}),
        (400, both(0.14, -0.1, 0.24, (20, 0, 0), 30), body((0, 0.0, -0.11), lean=12, head=26, turn=12), {'eyes': 0.15}),
        (680, both(0.08, -0.15, 0.25, (40, 0, 0), 20), body((0, 0.0, -0.05), lean=10, head=12, turn=-6), {'eyes': 0.7}),
        (1000, DRIFT),
    )
    m.add('head', 0, 10 * np.sin(m.times * 38) * np.exp(-m.times * 4.5), 0)


# --- Magic ------------------------------------------------------------------------------------------------------


@clip('absorb', 1333, True)
def absorb(m):
    """Draws a soul in: the fingers pull, the breast swells."""
    m.poses(
        (0, both(-0.01, -0.02, 0.345, (-40, 0, 0), 26), body((0, 0, 0.06), lean=20, head=-6), {'eyes': 1.2}),
        (667, both(0.02, -0.06, 0.27, (-10, 0, 0), 30), body((0, 0.03, 0), lean=4, head=-10), {'eyes': 1.3}),
    )
    for side, letter in SIDES:
        m.add(f'hand{letter}', side * 0.025 * m.wave(2), 0.02 * m.wave(2, 0.25), 0)


def call(m, length):
    m.poses(
        (0, DRIFT),
        (length * 0.2, both(-0.06, -0.2, 0.22, (20, 0, 0), 10), body((0, -0.07, 0), lean=26, head=20)),
        (length * 0.48, both(0.2, 0.27, 0.06, (-30, 0, 0), 30), body((0, 0.13, 0), lean=-14, head=-16), {'eyes': 1.3}),
        (length * 0.7, both(0.24, 0.22, 0.1, (-30, 0, 0), 30), body((0, 0.12, 0), lean=-10, head=-10), {'eyes': 1.3}),
        (length, DRIFT),
    )
    for side, letter in SIDES:
        m.add(f'hand{letter}', 0.02 * m.wave(7) * (m.phase > 0.4) * (m.phase < 0.76), 0, 0)


@clip('summon', 2067)
def summon(m):
    call(m, 2067)


@clip('spell', 2067)
def spell(m):
    call(m, 2067)


@clip('taunt', 2900)
def taunt(m):
    """Curls up, and then laughs with its whole cloth."""
    m.poses(
        (0, DRIFT),
        (450, both(-0.08, -0.03, 0.2, (-20, 0, 0), 40), body((0, -0.06, 0), lean=26, head=20)),
        (950, both(0.22, -0.12, 0.12, (10, 0, 0), 40), body((0, 0.09, 0), lean=-22, head=-22), {'eyes': 1.2}),
        (2000, both(0.24, -0.1, 0.12, (10, 0, 0), 40), body((0, 0.08, 0), lean=-18, head=-18), {'eyes': 1.2}),
        (2900, DRIFT),
    )
    laugh = np.clip(np.minimum((m.phase - 0.28) / 0.06, (0.74 - m.phase) / 0.1), 0, 1)
    shake = np.abs(np.sin(m.times * 17)) * laugh
    m.add('hips', 0, -0.022 * shake, 0)
    m.add('chest', 6 * shake, 0, 0)
    m.add('head', -5 * shake, 0, 7 * np.sin(m.times * 4.5) * laugh)


@clip('look', 1000)
def notice(m):
    """Stops, and its head comes round before the rest does."""
    m.poses(
        (0, DRIFT),
        (200, DRIFT, look(10, -10, -12)),
        (420, DRIFT, look(-4, 18, 16), {'eyes': 1.35}),
        (720, both(0.06, -0.1, 0.28, (30, 0, 0), 20), body((0, 0.05, 0.04), lean=14, head=-6), {'eyes': 1.35}),
        (1000, DRIFT),
    )


@clip('wallcross', 1333)
def wallcross(m):
    """Thin as paper, arms first, through the stones."""
    m.poses(
        (0, DRIFT),
        (300, both(0.0, 0.1, 0.2, (0, 0, 0), 20), body((0, 0.05, -0.1), lean=-16)),
        (520, both(-0.08, 0.12, 0.36, (-10, 0, 0), 8), body((0, -0.04, 0.1), lean=74, head=-40), {'eyes': 1.3}),
        (980, both(-0.08, 0.1, 0.36, (-10, 0, 0), 8), body((0, -0.04, 0.1), lean=70, head=-38), {'eyes': 1.3}),
        (1333, DRIFT),
    )


@clip('ambush', 1666)
def ambush(m):
    """Sinks into the ground, a little whirl of cloth."""
    sink = body((0, -1.15, 0), lean=10, head=20)
    m.poses(
        (0, DRIFT),
        (320, both(0.08, 0.28, 0.08, (0, 0, 0), 30), body((0, 0.12, 0), lean=-8, head=-10)),
        (1150, both(0.0, 0.33, 0.04, (0, 0, 0), 20), sink, {'size': 0.7}),
        (1666, both(0.0, 0.33, 0.04, (0, 0, 0), 20), sink, {'size': 0.35}),
    )
    m.add('hipsTurn', 0, 540 * np.clip((m.phase - 0.12) / 0.8, 0, 1) ** 1.6, 0)


@clip('appear', 3700)
def appear(m):
    """The entrance: folded like a letter, it opens slowly, and looks up last."""
    closed = {**both(-0.1, -0.14, 0.16, (30, 0, 0), 10), 'eyes': 0.03}
    m.poses(
        (0, closed, body((0, -0.75, 0), lean=86, head=50), {'size': 0.6}),
        (900, closed, body((0, -0.25, 0), lean=84, head=50), {'size': 0.95}),
        (1500, closed, body((0, -0.05, 0), lean=70, head=46)),
        (2150, both(0.28, -0.05, 0.02, (0, 0, 0), 34), body((0, 0.1, 0), lean=10, head=40), {'eyes': 0.03}),
        (2450, both(0.29, 0.0, 0.02, (0, 0, 0), 34), body((0, 0.13, 0), lean=-4, head=24), {'eyes': 0.1}),
        (2750, both(0.28, 0.04, 0.04, (0, 0, 0), 34), body((0, 0.14, 0), lean=-12, head=-8), {'eyes': 1.35}),
        (3200, both(0.26, 0.0, 0.08, (0, 0, 0), 34), body((0, 0.1, 0), lean=-8, head=-4), {'eyes': 1.3}),
        (3700, DRIFT),
    )


@clip('elevation', 2000)
def elevation(m):
    """Evolves: curls in, trembles, bursts open."""
    m.poses(
        (0, DRIFT),
        (700, both(-0.1, -0.1, 0.15, (20, 0, 0), 30), body((0, 0.02, 0), lean=54, head=40), {'eyes': 0.1, 'size': 0.92}),
        (1150, both(-0.1, -0.1, 0.14, (20, 0, 0), 30), body((0, 0.06, 0), lean=58, head=44), {'eyes': 0.1, 'size': 0.9}),
        (1350, both(0.28, 0.2, -0.02, (-20, 0, 0), 30), body((0, 0.26, 0), lean=-30, head=-24), {'eyes': 1.4, 'size': 1.12}),
        (1650, both(0.28, 0.16, 0.0, (-20, 0, 0), 30), body((0, 0.22, 0), lean=-24, head=-18), {'eyes': 1.35, 'size': 1.04}),
        (2000, DRIFT),
    )
    shiver = np.clip(np.minimum(m.phase / 0.3, (0.62 - m.phase) / 0.05), 0, 1) * np.sin(m.times * 75)
    m.add('chest', 0, 3 * shiver, 2 * shiver)


@clip('end', 3000, True)
def end(m):
    """Sealed: hangs in the rite's light and struggles less and less."""
    m.poses(
        (0, both(0.27, 0.02, -0.06, (0, 0, 0), 30), body((0, 0.1, 0), lean=-18, head=-20), {'eyes': 0.8}),
        (1500, both(0.26, 0.06, -0.04, (0, 0, 0), 30), body((0, 0.14, 0), lean=-24, head=-8), {'eyes': 0.4}),
    )
    m.add('chest', 0, 7 * m.wave(5), 4 * m.wave(5, 0.2))
    m.add('head', 0, 9 * m.wave(4), 5 * m.wave(5))
    for side, letter in SIDES:
        m.add(f'hand{letter}', 0, 0.03 * m.wave(5, 0 if side > 0 else 0.5), 0.02 * m.wave(5, 0.2))
