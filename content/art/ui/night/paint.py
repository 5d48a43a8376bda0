"""Turns the two lights of a rendered view into a painting: mist, glow, brush, ink lines."""
import os

import numpy as np
from scipy import ndimage

import kit
from kit import blur, mix, noise, rgb, step


class View:
    """What Blender gave, as floats, with the noise of the light taken out."""

    def __init__(self, folder, name):
        def load(light, label):
            return np.load(os.path.join(folder, f'{name}_{light}_{label}.npy')).astype(np.float32)

        self.colour, self.normal = load('moon', 'colour'), load('moon', 'normal')
        self.depth = np.minimum(load('moon', 'depth'), 500)
        self.solid = load('moon', 'image')[..., 3]
        self.shape = self.depth.shape
        self.glow = load('lanterns', 'emit')
        self.moon = self.clean(load('moon', 'image')[..., :3] - load('moon', 'emit'))
        self.lanterns = self.clean(load('lanterns', 'image')[..., :3] - self.glow)
        flames = os.path.join(folder, f'{name}_flames.npy')
        self.flames = np.load(flames) if os.path.exists(flames) else []
        # Water is dark and looks up.
        self.water = ((self.colour.mean(-1) < 0.02) & (self.normal[..., 2] > 0.8) & (self.solid > 0.5)).astype(np.float32)

    def clean(self, light):
        """Averages light over places that face alike and lie alike; what is painted on them stays sharp."""
        paint = self.colour * 0.95 + 0.05
        light = np.maximum(light, 0) / paint
        kernel = np.array([1, 4, 6, 4, 1]) / 16
        for level, sharp in enumerate((9.0, 3.0, 1.2, 0.6)):
            gap = 2**level
            bright = np.log(light.mean(-1) + 0.02)
            total, weights = np.zeros_like(light), np.zeros(self.shape, np.float32)
            for i in range(5):
                for j in range(5):
                    shift = ((i - 2) * gap, (j - 2) * gap)
                    other = [np.roll(a, shift, (0, 1)) for a in (light, self.normal, self.depth, bright)]
                    weight = kernel[i] * kernel[j] * np.exp(
                        -8 * ((other[1] - self.normal) ** 2).sum(-1)
                        - 12 * np.abs(other[2] - self.depth) / (self.depth * 0.25 + 1)
                        - (other[3] - bright) ** 2 / sharp
                    )
                    total += other[0] * weight[..., None]
                    weights += weight
            light = total / weights[..., None]
        return light * paint


def ink_lines(view, strength=1.0):
    """Where forms end or turn: what a draughtsman would outline."""
    depth = np.log(view.depth)
    second = np.abs(ndimage.laplace(depth))
    form = step(0.015, 0.09, second)
    turn = sum(np.hypot(ndimage.sobel(view.normal[..., k], 0), ndimage.sobel(view.normal[..., k], 1)) for k in range(3))
    water = step(0.03, 0.05, view.colour.mean(-1))
    paint = np.hypot(ndimage.sobel(view.colour.mean(-1), 0), ndimage.sobel(view.colour.mean(-1), 1))
    lines = np.maximum(form, 0.55 * step(1.6, 4.5, turn) * water)
    lines = np.maximum(lines, 0.4 * step(0.5, 1.4, paint) * water)
    near = np.exp(-view.depth / 60)
    press = 0.45 + 0.75 * noise(view.shape, 90, 'press', 3)
    return np.clip(blur(lines, 0.6) * press * (0.25 + 0.75 * near) * strength, 0, 1)


def brushed(picture, radius):
    """Each place takes the calmest of its eight surroundings, as a brush fills an area with one tone."""
    y, x = np.mgrid[-radius : radius + 1, -radius : radius + 1]
    angle, distance = np.arctan2(y, x), np.hypot(x, y)
    soft = np.exp(-((distance / radius) ** 2) * 1.6) * (distance <= radius + 0.3)
    top, total = np.zeros_like(picture), np.zeros(picture.shape[:2])
    for k in range(8):
        away = np.abs((angle - k * np.pi / 4 + np.pi) % (2 * np.pi) - np.pi)
        kernel = soft * np.clip(1.25 - away / (np.pi / 4), 0, 1)
        kernel[radius, radius] = soft[radius, radius]
        kernel = (kernel / kernel.sum()).astype(np.float32)
        mean = np.stack([ndimage.convolve(picture[..., c], kernel, mode='nearest') for c in range(3)], -1)
        square = np.stack([ndimage.convolve(picture[..., c] ** 2, kernel, mode='nearest') for c in range(3)], -1)
        calm = 1 / (1 + (np.maximum(square - mean**2, 0).sum(-1) * 900) ** 3.5)
        top += mean * calm[..., None]
        total += calm
    return top / total[..., None]


def wobble(picture, amount, size, seed='hand'):
    """No line is quite straight."""
    shape = picture.shape[:2]
    y, x = np.mgrid[0 : shape[0], 0 : shape[1]].astype(np.float32)
    x += (noise(shape, size, f'{seed} x', 3) - 0.5) * amount * 2
    y += (noise(shape, size, f'{seed} y', 3) - 0.5) * amount * 2
    return np.stack([ndimage.map_coordinates(picture[..., c], [y, x], order=1, mode='nearest') for c in range(picture.shape[2])], -1)


def film(light, exposure=1.0):
    """Bright light keeps its colour."""
    light = np.maximum(light * exposure, 0)
    bright = light.max(-1, keepdims=True)
    return np.clip(light / (1 + bright * 0.75) * 1.12, 0, 1) ** (1 / 2.2)


def sky(shape, horizon, seed='sky'):
    """Night over fog that a hidden moon lights."""
    high, wide = shape
    x, y = kit.grid(shape)
    up = np.clip((horizon - y) / horizon, 0, 1)
    colour = mix('#6E9CA1', '#2C4B57', step(0.0, 0.42, up))
    colour = mix(colour, rgb('#0E1A23') * np.ones_like(colour), step(0.25, 1.0, up))
    clouds = noise(shape, wide / 5, f'{seed} clouds', 6, stretch=(0.32, 1.25), rough=0.56)
    banks = step(0.48, 0.78, clouds)
    centre = np.exp(-(((x - wide / 2) / (wide * 0.26)) ** 2) - ((y - horizon) / (high * 0.34)) ** 2)
    colour = colour + (rgb('#A9CDCB') - colour) * (centre * 0.5)[..., None]
    colour = mix(colour, colour * 0.6 + rgb('#8FB4B6') * 0.24, banks * 0.75)
    return colour


def mist(view, horizon, scale):
    """Share of fog before each place: more far off, lying on the water, in drifts."""
    _, y = kit.grid(view.shape)
    far = 1 - np.exp(-np.maximum(view.depth - 16, 0) / 62)
    low = np.exp(-(((y - horizon) / (150 * scale)) ** 2))
    drift = noise(view.shape, 420 * scale, 'drift', 5, stretch=(0.22, 1.3))
    return np.clip(far * (0.5 + 0.75 * drift) + 0.3 * low * step(0.45, 0.9, drift) * step(14, 50, view.depth), 0, 0.94)


def still(light, water, length):
    """Lights in the water are drawn downward, in long strokes."""
    seen = blur(water, (length, 1)) + 1e-3
    drawn = np.stack([blur(light[..., c] * water, (length, 1)) for c in range(3)], -1) / seen[..., None]
    return mix(light, drawn * 0.7 + np.minimum(light, 0.5) * 0.3, water)


def compose(view, horizon, exposure=(2.3, 2.0), lit=1.0):
    scale = view.shape[1] / 1800
    lamps = view.lanterns * exposure[1] * np.array([1.0, 0.92, 0.86])
    moon = view.moon * exposure[0] * np.array([0.86, 1.03, 1.06])
    glow = view.glow * lit
    lamps = still(lamps, view.water, 16 * scale)
    # What is lit spills over what stands near it.
    spill = glow * np.array([1, 0.72, 0.45]) + lamps * 0.12
    haze = sum(blur(np.minimum(spill, 4), s * scale) * k for s, k in ((5, 0.32), (18, 0.26), (60, 0.34)))
    painted = film(moon + lamps + np.minimum(glow, 1.8) * 0.62, 1.0)
    fog = mist(view, horizon, scale)
    air = sky(view.shape, horizon)
    far = mix(air, rgb('#7FA8AC') * np.ones_like(air), 0.35 * np.ones(view.shape))
    solid = view.solid[..., None]
    painted = mix(painted, far, fog)
    painted = painted * solid + air * (1 - solid)
    painted = 1 - (1 - painted) * np.exp(-haze * 0.9 * (1 - 0.4 * fog[..., None]))
    return np.clip(painted, 0, 1), fog
