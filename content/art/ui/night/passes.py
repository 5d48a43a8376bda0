"""Renders in Blender and keeps what the painter needs."""
import os

import bpy
import numpy as np


def shoot(scene, out, name):
    """Renders and keeps each pass as an array, top row first."""
    scene.use_nodes = True
    tree = scene.node_tree
    tree.nodes.clear()
    source = tree.nodes.new('CompositorNodeRLayers')
    target = tree.nodes.new('CompositorNodeOutputFile')
    target.base_path = out
    target.format.file_format = 'OPEN_EXR'
    target.format.color_depth = '32'
    target.file_slots.clear()
    passes = {'Image': 'image', 'Normal': 'normal', 'Depth': 'depth', 'DiffCol': 'colour', 'Emit': 'emit'}
    for socket, label in passes.items():
        target.file_slots.new(f'{name}_{label}_')
        tree.links.new(source.outputs[socket], target.inputs[-1])
    bpy.ops.render.render()
    for label in passes.values():
        path = os.path.join(out, f'{name}_{label}_0001.exr')
        image = bpy.data.images.load(path)
        image.colorspace_settings.name = 'Raw'
        wide, high = image.size
        pixels = np.empty(wide * high * 4, np.float32)
        image.pixels.foreach_get(pixels)
        pixels = pixels.reshape(high, wide, 4)[::-1]
        keep = {'depth': pixels[..., 0], 'image': pixels}.get(label, pixels[..., :3])
        np.save(os.path.join(out, f'{name}_{label}.npy'), keep.astype(np.float32 if label == 'depth' else np.float16))
        bpy.data.images.remove(image)
        os.remove(path)
