"""Puts a model together: nodes in the order that the game counts on, mesh, clips; and its entry for the rules."""

from .glb import Glb, png
from .paint import finish, glow_picture


def rounded(values):
    return [round(float(v), 4) for v in values]


def plain(name, p=None, kids=None, off=False, s=None, r=None):
    """A node as the game's table tells it."""
    node = {'name': name}
    if p is not None and any(abs(v) > 1e-6 for v in p):
        node['p'] = rounded(p)
    if r is not None:
        node['r'] = [round(float(v), 6) for v in r]
    if s is not None and any(abs(v - 1) > 1e-6 for v in s):
        node['s'] = rounded(s)
    if off:
        node['off'] = True
    if kids:
        node['kids'] = kids
    return node


def add_clips(glb, nodes, clips):
    """clips: {name: groups of (times, tracks)} as Rig.tracks gives them."""
    for name, groups in clips.items():
        glb.clip(name, [(times, [(nodes[bone], path, v) for bone, path, v in tracks]) for times, tracks in groups])


def role(name, rig, body, marks, size=1.0, lift=0.0, more=(), shining=False, fades=False, turned=False, **finishing):
    """A role's model without clips. First child: the skeleton, whose first child is the top bone; second: the mesh.

    marks: (name, place) of points at rest height beside the top bone, which no clip moves. more: functions that add
    further children of the root and answer their entries. fades: the game may make it fainter. turned: looks along -z.
    """
    glb = Glb()
    root = glb.node(name)
    way = (0, 1, 0, 0) if turned else (0, 0, 0, 1)
    skeleton = glb.node('skeleton', root, (0, lift * size, 0), way, (size,) * 3)
    nodes = rig.place(glb, skeleton)
    top = rig.names[0]
    kids = [plain(top, rig.head[top])]
    for mark, place in marks:
        glb.node(mark, skeleton, place)
        kids.append(plain(mark, place))
    mesh = finish(body, **finishing)
    if shining:
        glb.uses_optional('KHR_materials_unlit')
        material = glb.material('light', doubleSided=True, extensions={'KHR_materials_unlit': {}})
    else:
        look = {'alphaMode': 'BLEND'} if fades else {}
        material = glb.material('surface', png(glow_picture()) if 'uv' in mesh else None, **look)
    skin = glb.skin([nodes[n] for n in rig.names], rig.binds(), nodes[top])
    drawn = glb.node('body', root)
    glb.doc['nodes'][drawn].update(mesh=glb.mesh('body', material, mesh), skin=skin)
    entry = {'file': True, 'root': plain(name, kids=[plain('skeleton', (0, lift * size, 0), kids, s=(size,) * 3, r=way if turned else None), plain('body')])}
    for add in more:
        entry['root']['kids'].append(add(glb, root))
    return glb, nodes, entry, len(mesh['index'])
