"""The large pictures: Blender renders the town by night, and it is painted over."""
import os
import subprocess

import numpy as np
from PIL import Image

import kit
from night import paint, places, title
from pictures import PAINTINGS

HERE = os.path.dirname(os.path.abspath(__file__))
# Width in pixels, and light samples for each.
RENDER = {'title': (2400, 80), 'water': (2400, 64), 'roofs': (2400, 72), 'landing': (2400, 72), 'lane': (2400, 72), 'beyond': (2400, 72)}


def view(name, folder):
    """A rendered view; what a folder holds already is not rendered again."""
    if not os.path.exists(os.path.join(folder, f'{name}_moon_image.npy')):
        os.makedirs(folder, exist_ok=True)
        width, samples = RENDER[name]
        script = os.path.join(HERE, 'night/render.py')
        command = [os.environ.get('BLENDER', 'blender'), '-b', '--factory-startup', '--python', script, '--']
        done = subprocess.run([*command, folder, name, str(width), str(samples)], stdout=subprocess.PIPE, stderr=subprocess.STDOUT)
        if done.returncode or not os.path.exists(os.path.join(folder, f'{name}_moon_image.npy')):
            raise SystemExit(done.stdout.decode()[-3000:])
    return paint.View(folder, name)


def cut(out, source, left, top, width):
    """A part of another painting, as a map's card shows it."""
    high = round(width * 506 / 900)
    with Image.open(os.path.join(out, source)) as whole:
        return np.asarray(whole.crop((left, top, left + width, top + high)).resize((900, 506), Image.LANCZOS)) / 255


def write(out, folder):
    painted = {
        'loading/ty_bg_1.jpg': lambda: title.paint_title(view('title', folder)),
        'loading/loading_bg.jpg': lambda: title.paint_water(view('water', folder)),
        'loading/logo_view.webp': title.paint_logo_view,
        'gameiii/map_selection_bg.jpg': lambda: places.paint_place(view('roofs', folder), 'roofs'),
        'gameiii/cast_bg_1.jpg': lambda: places.paint_place(view('landing', folder), 'landing'),
        'gameiii/cast_bg.jpg': lambda: places.paint_place(view('landing', folder), 'dark landing', is_lit=False),
        'gameiii/ty_bg_2.jpg': lambda: places.paint_place(view('lane', folder), 'lane'),
        'gameiii/mate_bg_1.jpg': lambda: places.paint_place(view('lane', folder), 'dark lane', is_lit=False),
        'gameiii/gp_finish_bg.jpg': lambda: places.paint_beyond(view('beyond', folder)),
        'gameiii/map_100.jpg': lambda: cut(out, 'loading/loading_bg.jpg', 0, 0, 1500),
        'gameiii/map_101.jpg': lambda: cut(out, 'loading/ty_bg_1.jpg', 900, 130, 1500),
    }
    for path in PAINTINGS:
        image = kit.to_image(painted[path]())
        target = os.path.join(out, path)
        os.makedirs(os.path.dirname(target), exist_ok=True)
        if path.endswith('.jpg'):
            image.save(target, quality=84, progressive=True, optimize=True, subsampling=0)
        else:
            image.save(target, quality=86, method=6)
        print(f'UI {path}: {image.width} x {image.height}, {os.path.getsize(target) // 1024} KB', flush=True)
