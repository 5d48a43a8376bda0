"""Sounds for the eye: /usr/bin/python3 content/art/sound/look.py picture.png [part of a name] ...

Draws the finished files as waves and as spectrograms, and says what can be measured. Needs ffmpeg and PIL too.

`phone` is the share of what the ear weighs that lies between 300 Hz and 6 kHz, where small speakers play; `rise`
the ms from the first sample that can be heard to the loudest.
"""
import glob
import os
import subprocess
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True

import numpy as np  # noqa: E402
from kit import master  # noqa: E402
from kit.tone import RATE  # noqa: E402
from PIL import Image, ImageDraw  # noqa: E402

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../../public/res')
WIDTH, HEIGHT, WAVE, COLUMNS = 380, 150, 50, 4


def read(path):
    """(sides, samples) as a player hears them."""
    probe = ['ffprobe', '-v', 'error', '-show_entries', 'stream=channels', '-of', 'csv=p=0', path]
    sides = int(subprocess.run(probe, capture_output=True, check=True).stdout)
    load = ['ffmpeg', '-v', 'error', '-i', path, '-f', 'f32le', '-ar', str(RATE), '-']
    data = subprocess.run(load, capture_output=True, check=True).stdout
    return np.frombuffer(data, '<f4').reshape(-1, sides).T.astype(float)


def measure(sound):
    one = sound.mean(0)
    heard = master.ear(one)
    power = np.abs(np.fft.rfft(heard)) ** 2
    f = np.fft.rfftfreq(len(one), 1 / RATE)
    level = np.abs(one)
    first = np.flatnonzero(level > level.max() * 0.03)[0]
    return {
        's': sound.shape[1] / RATE,
        'lufs': master.loudest(sound),
        'whole': master.lasting(sound),
        'peak': 20 * np.log10(master.peak(sound)),
        'phone': power[(f > 300) & (f < 6000)].sum() / power.sum(),
        'rise': (level.argmax() - first) / RATE * 1000,
        'dc': one.mean(),
    }


def draw(sound, name):
    one = sound.mean(0)
    picture = np.zeros((HEIGHT, WIDTH, 3), np.uint8)
    size = 1024 if len(one) > RATE / 2 else 512
    padded = np.pad(one, size)
    starts = np.linspace(size // 2, len(padded) - size * 1.5, WIDTH).astype(int)
    frames = padded[starts[:, None] + np.arange(size)] * np.hanning(size)
    power = 20 * np.log10(np.abs(np.fft.rfft(frames, size * 4)) / size * 4 + 1e-7)
    rows = np.exp(np.linspace(np.log(14000), np.log(60), HEIGHT - WAVE))
    heat = np.clip(
        (power[:, np.clip(np.round(rows / RATE * size * 4).astype(int), 0, power.shape[1] - 1)].T + 90) / 85, 0, 1
    )
    picture[WAVE:] = np.stack([255 * heat**0.8, 255 * heat**2, 200 * np.sin(heat * np.pi) ** 1.3 + 55 * heat], -1)
    edges = np.linspace(0, len(one), WIDTH + 1).astype(int)
    for x in range(WIDTH):
        part = one[edges[x] : max(edges[x + 1], edges[x] + 1)]
        top, bottom = ((1 - value) * WAVE / 2 for value in (part.max(), part.min()))
        picture[int(max(0, top)) : int(min(WAVE, bottom)) + 1, x] = (233, 196, 106)
    image = Image.fromarray(picture)
    pen = ImageDraw.Draw(image)
    pen.text((4, 2), name, (239, 230, 210))
    for hertz in (300, 1000, 6000):
        y = WAVE + np.abs(rows - hertz).argmin()
        pen.line((0, y, 6, y), (255, 255, 255))
    return image


def main(target, *parts):
    paths = sorted(glob.glob(f'{ROOT}/*/*.mp3'))
    paths = [path for path in paths if not parts or any(part in path for part in parts)]
    rows = -(-len(paths) // COLUMNS)
    sheet = Image.new('RGB', ((WIDTH + 8) * min(COLUMNS, len(paths)), (HEIGHT + 8) * rows))
    for index, path in enumerate(paths):
        sound, name = read(path), os.path.relpath(path, ROOT)
        facts = measure(sound)
        print(f'{name:38}', *(f'{key} {value:7.2f} ' for key, value in facts.items()), f'{os.path.getsize(path)} bytes')
        image = draw(sound, f'{os.path.basename(path)}  {facts["s"]:.2f} s')
        sheet.paste(image, (index % COLUMNS * (WIDTH + 8), index // COLUMNS * (HEIGHT + 8)))
    sheet.save(target)


if __name__ == '__main__':
    main(*sys.argv[1:])
