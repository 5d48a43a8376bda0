"""Run by Blender: blender -b --factory-startup --python render.py -- <out folder> <view> <width> <samples>

Renders a view of the town by night in two lights, moon and lanterns, with what the painter needs beside
them: colours, normals, depth. Each is a .npy file.
"""
import math
import os
import random
import sys

import bpy
import numpy as np

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
import build as b  # noqa: E402
from cameras import VIEWS  # noqa: E402
from passes import shoot  # noqa: E402


FONT = os.path.join(
    os.path.dirname(os.path.abspath(__file__)),
    '../../node_modules/@expo-google-fonts/ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf',
)


def material(name, colour, rough=0.8, glow=0, spots=0.0, streaks=0.0, bump=0.0, scale=3.0):
    made = bpy.data.materials.new(name)
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    shader = nodes['Principled BSDF']
    rgb = [int(colour[i : i + 2], 16) / 255 for i in (1, 3, 5)]
    rgb = [c**2.2 for c in rgb]
    shader.inputs['Base Color'].default_value = (*rgb, 1)
    shader.inputs['Roughness'].default_value = rough
    shader.inputs['Specular'].default_value = 0.25
    if glow:
        shader.inputs['Emission'].default_value = (*rgb, 1)
        shader.inputs['Emission Strength'].default_value = glow
    if spots or streaks or bump:
        place = nodes.new('ShaderNodeNewGeometry')
        noise = nodes.new('ShaderNodeTexNoise')
        noise.inputs['Scale'].default_value = scale
        noise.inputs['Detail'].default_value = 8
        noise.inputs['Roughness'].default_value = 0.65
        stretch = nodes.new('ShaderNodeMapping')
        stretch.inputs['Scale'].default_value = (1, 1, 1 - streaks * 0.85)
        links.new(place.outputs['Position'], stretch.inputs['Vector'])
        links.new(stretch.outputs['Vector'], noise.inputs['Vector'])
        ramp = nodes.new('ShaderNodeValToRGB')
        ramp.color_ramp.elements[0].position = 0.34
        ramp.color_ramp.elements[1].position = 0.62
        dark = [c * (1 - spots) for c in rgb]
        ramp.color_ramp.elements[0].color = (*dark, 1)
        ramp.color_ramp.elements[1].color = (*rgb, 1)
        links.new(noise.outputs['Fac'], ramp.inputs['Fac'])
        links.new(ramp.outputs['Color'], shader.inputs['Base Color'])
        if bump:
            bumps = nodes.new('ShaderNodeBump')
            bumps.inputs['Strength'].default_value = bump
            links.new(noise.outputs['Fac'], bumps.inputs['Height'])
            links.new(bumps.outputs['Normal'], shader.inputs['Normal'])
    return made


def brick_material():
    """Long stones in rows, seen along the canal."""
    made = material('brick', '#79817E', 0.75)
    nodes, links = made.node_tree.nodes, made.node_tree.links
    place, split, join = (nodes.new(f'ShaderNode{kind}') for kind in ('NewGeometry', 'SeparateXYZ', 'CombineXYZ'))
    bricks = nodes.new('ShaderNodeTexBrick')
    for name, value in (('Scale', 1), ('Mortar Size', 0.028), ('Brick Width', 0.95), ('Row Height', 0.36)):
        bricks.inputs[name].default_value = value
    bricks.inputs['Color1'].default_value = (0.17, 0.2, 0.19, 1)
    bricks.inputs['Color2'].default_value = (0.27, 0.3, 0.28, 1)
    bricks.inputs['Mortar'].default_value = (0.045, 0.055, 0.055, 1)
    links.new(place.outputs['Position'], split.inputs[0])
    links.new(split.outputs['X'], join.inputs['X'])
    links.new(split.outputs['Z'], join.inputs['Y'])
    links.new(join.outputs[0], bricks.inputs['Vector'])
    links.new(bricks.outputs['Color'], nodes['Principled BSDF'].inputs['Base Color'])
    return made


def water_material():
    made = material('water', '#0B1A20', 0.03)
    nodes, links = made.node_tree.nodes, made.node_tree.links
    shader = nodes['Principled BSDF']
    shader.inputs['Specular'].default_value = 0.9
    place = nodes.new('ShaderNodeNewGeometry')
    last = None
    for scale, strength, stretch in ((0.9, 0.045, (1, 0.42, 1)), (4.5, 0.02, (1, 0.35, 1))):
        turn = nodes.new('ShaderNodeMapping')
        turn.inputs['Scale'].default_value = stretch
        noise = nodes.new('ShaderNodeTexNoise')
        noise.inputs['Scale'].default_value = scale
        noise.inputs['Detail'].default_value = 3
        bumps = nodes.new('ShaderNodeBump')
        bumps.inputs['Strength'].default_value = 1
        bumps.inputs['Distance'].default_value = strength
        links.new(place.outputs['Position'], turn.inputs['Vector'])
        links.new(turn.outputs['Vector'], noise.inputs['Vector'])
        links.new(noise.outputs['Fac'], bumps.inputs['Height'])
        if last:
            links.new(last.outputs['Normal'], bumps.inputs['Normal'])
        last = bumps
    links.new(last.outputs['Normal'], shader.inputs['Normal'])
    return made


def materials():
    return {
        'plaster': material('plaster', '#D9D6CB', 0.9, spots=0.42, streaks=0.9, scale=1.3, bump=0.1),
        'tile': material('tile', '#3C444B', 0.55, spots=0.5, scale=2.2),
        'wood': material('wood', '#4A3526', 0.6, spots=0.45, streaks=0.95, scale=5),
        'stone': material('stone', '#6F7674', 0.7, spots=0.5, scale=2.4, bump=0.3),
        'brick': brick_material(),
        'stone_light': material('stone_light', '#8D9591', 0.7, spots=0.4, scale=3, bump=0.25),
        'window': material('window', '#FFB35C', glow=1.6),
        'dark_window': material('dark_window', '#0F171C', 0.3),
        'lantern': material('lantern', '#FF7A2E', glow=5),
        'cord': material('cord', '#241A14'),
        'tassel': material('tassel', '#A3281C', glow=0.3),
        'petal': material('petal', '#FFB9A0', glow=0.55),
        'flame': material('flame', '#FFD9A0', glow=9),
        'mat': material('mat', '#3A2F24', 0.7, spots=0.4, scale=9),
        'straw': material('straw', '#9A7B4A', 0.9, spots=0.5, scale=14),
        'robe': material('robe', '#2C4658', 0.9),
        'cloth': material('cloth', '#B8A98A', 0.9, spots=0.4, scale=4),
        'ink': material('ink', '#14110F', 0.9),
        'skin': material('skin', '#C99A78'),
        'water': water_material(),
    }


BOAT = ((5.2, 12.4, 0.02), 0.1)
SIGNS = [((-5.0, 15.2, 4.0), 0.62, 1.7, '渡'), ((5.1, 24.0, 4.1), 0.6, 1.6, '茶')]


FLOATS = []


def afloat(shape, rng, x, y):
    size = rng.uniform(0.17, 0.23)
    b.lotus_lantern(shape, (x, y, 0.02), size, rng.random() * 6)
    FLOATS.append((x, y, size))


def town(view, rng):
    """The canal runs along y; the bridge stands at 36."""
    shape, lights = b.Shape(), []
    half = 6.4
    for side in (-1, 1):
        y = -2.0 if side < 0 else -3.5
        while y < 86:
            length = rng.uniform(5.5, 8.5)
            x = side * (half + rng.uniform(0.1, 1.3))
            floors = rng.choice([1, 1, 2, 2, 2])
            if abs(y + length / 2 - 36) < 4.6:
                y += length * 0.6
                continue
            b.house(shape, lights, rng, side, x, y, y + length, 0.95, floors, lit=0.42, fine=y < 55, gable=rng.choice([0, 2, 3, 3]))
            y += length + rng.choice([0.35, 0.35, 1.6])
        # A second row, higher, for the line of roofs against the sky.
        y = 4
        while y < 90:
            length = rng.uniform(6, 9)
            b.house(shape, [], rng, side, side * (half + 9.5 + rng.uniform(0, 3)), y, y + length, 1.6, rng.choice([2, 2, 3]), lit=0.3, fine=False, gable=3)
            y += length + rng.uniform(0.5, 4)
        b.quay(shape, rng, side, side * half, -6, 88, 0.85)
    b.bridge(shape, 36, 8.2, 4.7)
    shape.box('stone_light', (-1.0, 34.58, 3.36), (1.0, 34.75, 4.1))
    hull = b.Shape()
    boat_lights = []
    b.boat(hull, boat_lights)
    b.boatman(hull, (0.0, -2.1, 0.32))
    place, turn = BOAT
    shape.moved(hull, place, turn)
    for (x, y, z), power in boat_lights:
        c, s = math.cos(turn), math.sin(turn)
        lights.append(((place[0] + c * x - s * y, place[1] + s * x + c * y, z), power))
    # A hundred lanterns drift toward the bridge.
    for i in range(84):
        y = 9 + 42 * rng.random() ** 1.1
        path = 1.5 * math.sin(y * 0.21 + 0.6) - 0.9
        x = path + rng.gauss(0, 0.55 + y * 0.022)
        if abs(x) > half - 0.5 or (abs(x - BOAT[0][0]) < 1.7 and abs(y - BOAT[0][1]) < 4.2):
            continue
        afloat(shape, rng, x, y)
        if i % 9 == 0:
            lights.append(((x, y, 0.45), 0.4))
    b.pagoda(shape, (-31, 108, 1), 8)
    for place, width, height, _ in SIGNS:
        b.banner(shape, place, width, height)
    if view in PLACES:
        PLACES[view](shape, lights, random.Random(view))
    return shape, lights


def landing(shape, lights, rng):
    """Where boats put in: wide slabs, a lantern on a post at either hand, steps down to the water."""
    top = 0.95
    y = -15.0
    while y < -7.2:
        deep, x = 0.9, -6.4 - rng.uniform(0, 1.2)
        while x < 6.4:
            wide = rng.uniform(1.2, 2.1)
            shape.box('stone', (x, y, top - 0.5), (x + wide - 0.035, y + deep - 0.035, top - rng.uniform(0, 0.025)))
            x += wide
        y += deep
    shape.box('stone', (-6.4, -15, -0.5), (6.4, -7.2, top - 0.06))
    for step in range(1, 5):
        shape.box('stone_light', (-2.6, -7.3, -0.5), (2.6, -7.2 + step * 0.34, top - step * 0.2))
    for side in (-1, 1):
        for x in (2.75, 4.5, 6.25):
            shape.box('stone_light', (side * x - 0.13, -7.45, top), (side * x + 0.13, -7.19, top + 0.95))
            shape.lathe('stone_light', [(0.02, 0.26), (0.11, 0.2), (0.14, 0.1), (0.08, 0)], (side * x, -7.32, top + 0.95), 8)
        low, high = sorted((side * 2.75, side * 6.25))
        for z in (0.25, 0.62):
            shape.box('stone_light', (low, -7.38, top + z), (high, -7.26, top + z + 0.12))
        x, y, z = side * 1.72, -7.9, top + 2.3
        low, high = sorted((x + side * 0.5, x + side * 0.6))
        shape.box('wood', (low, y - 0.05, top), (high, y + 0.05, z + 0.75))
        low, high = sorted((x - side * 0.12, x + side * 0.85))
        shape.box('wood', (low, y - 0.04, z + 0.6), (high, y + 0.04, z + 0.68))
        b.paper_lantern(shape, (x, y, z), 0.27)
        lights.append(((x, y - 0.4, z), 5))


def lane(shape, lights, rng):
    """The backs of the houses: wet slabs between white walls, a lantern at each corner."""
    top = 0.95
    for y in np.arange(-4, 70, 0.62):
        x = 9.0 + rng.uniform(0, 0.8)
        while x < 20:
            wide = rng.uniform(0.9, 1.7)
            shape.box('stone', (x, y, top - 0.5), (x + wide - 0.03, y + 0.59, top - rng.uniform(0, 0.03)))
            x += wide
    shape.box('stone', (9, -4, -0.5), (20, 70, top - 0.05))
    for y, x in ((9, 13.9), (19, 15.7), (30, 13.9), (42, 15.6)):
        b.paper_lantern(shape, (x, y, top + 2.5), 0.26)
        lights.append(((x, y, top + 2.4), 1.6))


def beyond(shape, lights, rng):
    """More lanterns have passed under the bridge, on their way to the lake."""
    for _ in range(120):
        y = 39 + 46 * rng.random()
        x = 1.6 * math.sin(y * 0.14) + rng.gauss(0, 1.3)
        if abs(x) < 5.8:
            afloat(shape, rng, x, y)


# What is built for one view only.
PLACES = {'landing': landing, 'lane': lane, 'beyond': beyond}


def write_signs(ink):
    font = bpy.data.fonts.load(FONT)
    for (x, y, z), width, height, sign in [*SIGNS, ((0, 34.62, 4.12), 0.62, 0.9, '桥灯百')]:
        curve = bpy.data.curves.new('sign', 'FONT')
        curve.font, curve.body, curve.size = font, sign, width * 0.95
        curve.align_x = 'CENTER'
        made = bpy.data.objects.new('sign', curve)
        made.data.materials.append(ink)
        made.location = (x, y - 0.12, z - height * 0.55)
        made.rotation_euler = (math.radians(90), 0, 0)
        bpy.context.scene.collection.objects.link(made)


def main():
    out, view, width, samples = sys.argv[sys.argv.index('--') + 1 :]
    width, samples = int(width), int(samples)
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    kinds = materials()
    shape, lights = town(view, random.Random(7))
    shape.make(kinds, smooth=('lantern', 'straw', 'mat'))
    plane = b.Shape()
    plane.add('water', [(-60, -30, 0), (60, -30, 0), (60, 140, 0), (-60, 140, 0)], [(0, 1, 2, 3)])
    plane.make(kinds)
    write_signs(kinds['ink'])
    # Only the water sees this moon; the one in the sky is painted.
    disc = b.Shape()
    disc.add('moon', [(27 * math.cos(a), 420, 44 + 27 * math.sin(a)) for a in np.linspace(0, 2 * math.pi, 48, False)], [tuple(range(48))])
    kinds['moon'] = material('moon', '#D8F2F5', glow=1.15)
    disc.make(kinds)
    mirror = bpy.data.objects['moon']
    mirror.visible_camera = mirror.visible_diffuse = False

    camera = bpy.data.cameras.new('camera')
    eye = bpy.data.objects.new('camera', camera)
    scene.collection.objects.link(eye)
    scene.camera = eye
    place, turn, camera.lens, camera.shift_y = VIEWS[view]
    eye.location = place
    eye.rotation_euler = [math.radians(a) for a in turn]

    lamps = []
    for place, power in lights:
        if place[1] > 62:
            continue
        lamp = bpy.data.lights.new('lantern', 'POINT')
        lamp.energy = 75 * power
        lamp.color = (1, 0.5, 0.2)
        lamp.shadow_soft_size = 0.2
        made = bpy.data.objects.new('lantern', lamp)
        made.location = (place[0], place[1], place[2] - 0.42 if place[2] > 1 else place[2])
        scene.collection.objects.link(made)
        lamps.append(made)
    sun = bpy.data.lights.new('moon', 'SUN')
    sun.energy = 1.5
    sun.color = (0.62, 0.86, 1.0)
    sun.angle = 0.05
    moon = bpy.data.objects.new('moonlight', sun)
    moon.rotation_euler = (math.radians(-52), math.radians(14), 0)
    scene.collection.objects.link(moon)
    world = bpy.data.worlds.new('sky')
    scene.world = world
    world.use_nodes = True
    sky = world.node_tree.nodes['Background']

    scene.render.engine = 'CYCLES'
    scene.cycles.samples = samples
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces = 4
    scene.cycles.sample_clamp_indirect = 2
    scene.cycles.sample_clamp_direct = 12
    scene.cycles.use_adaptive_sampling = True
    scene.cycles.adaptive_threshold = 0.03
    scene.cycles.caustics_reflective = scene.cycles.caustics_refractive = False
    scene.render.resolution_x = width
    scene.render.resolution_y = round(width * 750 / 1800)
    scene.render.film_transparent = True
    scene.view_settings.view_transform = 'Raw'
    layer = scene.view_layers[0]
    layer.use_pass_normal = layer.use_pass_z = layer.use_pass_diffuse_color = True
    layer.use_pass_emit = True

    def glow(on):
        for made in kinds.values():
            strength = made.node_tree.nodes['Principled BSDF'].inputs['Emission Strength']
            made['glow'] = made.get('glow', strength.default_value)
            strength.default_value = made['glow'] if on else 0

    # Where the painter sets the flames: x and y in shares of the picture, size in shares of its width, distance.
    bpy.context.view_layer.update()
    from bpy_extras.object_utils import world_to_camera_view as seen
    from mathutils import Vector

    flames = []
    for x, y, size in FLOATS:
        u, v, depth = seen(scene, eye, Vector((x, y, size * 0.45)))
        flames.append([u, 1 - v, size * camera.lens / camera.sensor_width / depth, depth])
    np.save(os.path.join(out, f'{view}_flames.npy'), np.array(flames))

    for light in ('lanterns', 'moon'):
        by_moon = light == 'moon'
        glow(not by_moon)
        mirror.hide_render = not by_moon
        kinds['moon'].node_tree.nodes['Principled BSDF'].inputs['Emission Strength'].default_value = 1.15
        for lamp in lamps:
            lamp.hide_render = by_moon
        moon.hide_render = not by_moon
        sky.inputs[0].default_value = (0.16, 0.36, 0.44, 1) if by_moon else (0, 0, 0, 1)
        sky.inputs[1].default_value = 0.5 if by_moon else 0
        shoot(scene, out, f'{view}_{light}')
        print('UI rendered', light, flush=True)


main()
