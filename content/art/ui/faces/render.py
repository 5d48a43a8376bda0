"""Run by Blender: blender -b --factory-startup --python render.py -- <folder>

The folder holds <name>.npz files of posed models, and jobs.json: for each picture the model, the camera and
the size. Each is rendered in moonlight and in lantern light.
"""
import json
import math
import os
import sys

import bpy
import numpy as np

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), '..'))
from night.passes import shoot  # noqa: E402


def material():
    made = bpy.data.materials.new('surface')
    made.use_nodes = True
    nodes, links = made.node_tree.nodes, made.node_tree.links
    shader = nodes['Principled BSDF']
    shader.inputs['Roughness'].default_value = 0.75
    shader.inputs['Specular'].default_value = 0.2
    for name, socket in (('colour', 'Base Color'), ('glow', 'Emission')):
        source = nodes.new('ShaderNodeVertexColor')
        source.layer_name = name
        links.new(source.outputs['Color'], shader.inputs[socket])
    # The game draws no backs. Light is stopped where it leaves a body: a lining may lie before its cloth.
    back, ray, same, clear, either = (nodes.new(f'ShaderNode{kind}') for kind in ('NewGeometry', 'LightPath', 'Math', 'BsdfTransparent', 'MixShader'))
    same.operation = 'COMPARE'
    same.inputs[2].default_value = 0.5
    links.new(back.outputs['Backfacing'], same.inputs[0])
    links.new(ray.outputs['Is Shadow Ray'], same.inputs[1])
    links.new(same.outputs[0], either.inputs[0])
    links.new(clear.outputs[0], either.inputs[1])
    links.new(shader.outputs[0], either.inputs[2])
    links.new(either.outputs[0], nodes['Material Output'].inputs['Surface'])
    return made


def mesh(name, data):
    # Blender's z is up, and it looks along -y.
    turn = np.array([[1, 0, 0], [0, 0, -1], [0, 1, 0]])
    made = bpy.data.meshes.new(name)
    # Sheets with two faces have both in one place: each moves a little toward where it looks.
    made.from_pydata(((data['position'] + data['normal'] * 0.0008) @ turn.T).tolist(), [], data['triangles'].tolist())
    made.polygons.foreach_set('use_smooth', [True] * len(made.polygons))
    corners = data['triangles'].reshape(-1)
    for layer in ('colour', 'glow'):
        attribute = made.color_attributes.new(layer, 'FLOAT_COLOR', 'CORNER')
        values = np.c_[data[layer], np.ones(len(data[layer]))][corners]
        attribute.data.foreach_set('color', values.astype(np.float32).reshape(-1))
    made.use_auto_smooth = True
    made.normals_split_custom_set_from_vertices((data['normal'] @ turn.T).tolist())
    made.materials.append(bpy.data.materials['surface'])
    return bpy.data.objects.new(name, made)


def main():
    folder = sys.argv[sys.argv.index('--') + 1]
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    surface = material()
    with open(os.path.join(folder, 'jobs.json')) as file:
        jobs = json.load(file)
    camera = bpy.data.cameras.new('camera')
    eye = bpy.data.objects.new('camera', camera)
    scene.collection.objects.link(eye)
    scene.camera = eye
    lights = {'moon': [], 'lanterns': []}
    for group, kind, energy, colour, place, size in (
        ('moon', 'AREA', 95, (0.62, 0.88, 1.0), (-2.2, 1.6, 3.2), 1.2),
        ('moon', 'AREA', 22, (0.5, 0.75, 0.9), (-2.5, -2.5, 1.6), 2.5),
        ('lanterns', 'AREA', 85, (1.0, 0.72, 0.45), (1.9, -2.6, 2.2), 0.9),
        ('lanterns', 'AREA', 16, (1.0, 0.6, 0.35), (0.4, -3.0, 0.3), 1.5),
    ):
        lamp = bpy.data.lights.new(group, kind)
        lamp.energy, lamp.color, lamp.size = energy, colour, size
        made = bpy.data.objects.new(group, lamp)
        made.location = place
        from mathutils import Vector

        made.rotation_euler = (Vector((0, 0, 1.1)) - Vector(place)).to_track_quat('-Z', 'Y').to_euler()
        scene.collection.objects.link(made)
        lights[group].append(made)
    world = bpy.data.worlds.new('air')
    scene.world = world
    world.use_nodes = True
    air = world.node_tree.nodes['Background']
    scene.render.engine = 'CYCLES'
    scene.cycles.samples = 6
    scene.cycles.use_denoising = False
    scene.cycles.max_bounces = 3
    scene.render.film_transparent = True
    scene.view_settings.view_transform = 'Raw'
    layer = scene.view_layers[0]
    layer.use_pass_normal = layer.use_pass_z = layer.use_pass_diffuse_color = layer.use_pass_emit = True

    for name, job in jobs.items():
        figure = mesh(name, np.load(os.path.join(folder, f'{job["model"]}.npz')))
        figure.rotation_euler = (0, 0, math.radians(job['turn']))
        scene.collection.objects.link(figure)
        camera.type = 'PERSP'
        camera.lens = 70
        high = job['height']
        distance = high * camera.lens / 36 * max(job['size']) / job['size'][1]
        eye.location = (0, -distance, job['middle'])
        eye.rotation_euler = (math.radians(90), 0, 0)
        scene.render.resolution_x, scene.render.resolution_y = job['size']
        for group in lights:
            surface.node_tree.nodes['Principled BSDF'].inputs['Emission Strength'].default_value = 1.6 if group == 'lanterns' else 0
            for kind, made in lights.items():
                for lamp in made:
                    lamp.hide_render = kind != group
            air.inputs[0].default_value = (0.2, 0.42, 0.5, 1) if group == 'moon' else (0, 0, 0, 1)
            air.inputs[1].default_value = 0.55 if group == 'moon' else 0
            shoot(scene, folder, f'{name}_{group}')
        scene.collection.objects.unlink(figure)
        print('UI rendered', name, flush=True)


main()
