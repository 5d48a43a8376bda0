"""From where the town is painted; for Blender, and for what is painted into its pictures."""
import math

import numpy as np

# Place, turn in degrees, lens, and how far the picture is pushed down. Upright lines stay upright.
VIEWS = {
    'title': ((0.3, -5.5, 4.1), (90, 0, -0.6), 25, 0.021),
    'water': ((-2.3, 10.2, 0.72), (90, 0, -17), 27, 0.062),
    'roofs': ((3.0, -14, 13.5), (90, 0, 9), 26, -0.05),
    'landing': ((0.0, -14.9, 2.4), (90, 0, 0), 18, 0.0),
    'lane': ((14.8, 9.6, 2.5), (90, 0, 0), 24, 0.0),
    'beyond': ((2.2, 23, 7.6), (90, 0, 7), 25, 0.01),
}
SENSOR = 36


def axes(name):
    turn = math.radians(VIEWS[name][1][2])
    return np.array([-math.sin(turn), math.cos(turn)]), np.array([math.cos(turn), math.sin(turn)])


def project(name, point, width, height):
    """Where a point of the town lies in the picture, and how many pixels a unit has there."""
    eye, _, lens, push = VIEWS[name]
    ahead, right = axes(name)
    away = np.array(point) - np.array(eye)
    depth = away[:2] @ ahead
    unit = lens / SENSOR * width / depth
    return width / 2 + away[:2] @ right * unit, height / 2 - away[2] * unit + push * width, unit


def along(name, depth):
    """How far up the canal each pixel's place lies."""
    eye, _, lens, _ = VIEWS[name]
    ahead, right = axes(name)
    wide = depth.shape[1]
    across = (np.arange(wide) + 0.5 - wide / 2) / wide * SENSOR / lens
    return eye[1] + depth * (ahead[1] + across * right[1])
