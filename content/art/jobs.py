"""What there is to make, by name."""
import os

from cast import courts, finds, followers, ghost_clips, ghost_rig, ghosts, human_clips, human_rig, humans, thing_clips, things, wardrobe
from kit.glb import Glb
from kit.model import add_clips, role


def clip_file(name, rig, solve, clips):
    """Roles of one skeleton share their clips: one file, which their models name."""

    def job(folder):
        glb = Glb()
        root = glb.node(name)
        nodes = rig.place(glb, glb.node('skeleton', root))
        add_clips(glb, nodes, baked(rig, solve, clips))
        size = glb.write(os.path.join(folder, f'{name}.glb'))
        print('ART', name, len(clips), 'clips,', size // 1024, 'KB')
        return {}

    return job


def baked(rig, solve, clips):
    out = {}
    for name, (build, _, _, speed) in clips.items():
        motion = build()
        local, moves, scales, _ = solve(motion, speed)
        out[name] = rig.tracks(motion.times, local, moves, scales)
    return out


def facts(clips):
    """What the game's table says of a role's clips. Who is told nothing stands and breathes."""
    return {
        'plays': 'idlestand',
        'clips': {name: length for name, (_, length, _, _) in clips.items()},
        'once': [name for name, (_, _, loop, _) in clips.items() if not loop],
    }


def save(glb, name, entry, faces, folder):
    size = glb.write(os.path.join(folder, f'{name}.glb'))
    print('ART', name, faces, 'triangles,', size // 1024, 'KB')
    return {name: entry}


# Points that rules read, in the frame of the skeleton: no clip moves them.
MARKS = [
    ('Slot_puppet_ef', (0, 1.36, 0.2)),
    ('eye', (0, human_rig.EYE_HEIGHT, 0.12)),
    ('Bip001 R Finger0', (-0.2, 0.95, 0.3)),
]


def human(name, make):
    def job(folder):
        glb, _, entry, faces = role(name, human_rig.HUMAN, make().grow(), MARKS, puppet=True, strength=0.95)
        glb.doc['asset']['extras'] = {'clips': 'human_clips'}
        return save(glb, name, entry | facts(human_clips.CLIPS), faces, folder)

    return job


def ghost(name, make, size, own=None, **finishing):
    """`own`: clips that only this one has, or has in another way than the rest."""
    own = own or {}

    def job(folder):
        rig = ghost_rig.GHOST
        glb, nodes, entry, faces = role(name, rig, make().grow(), MARKS, size, ghost_rig.LIFT, [checkbox(size)], **finishing)
        glb.doc['asset']['extras'] = {'clips': 'ghost_clips'}
        add_clips(glb, nodes, baked(rig, ghost_rig.solve, own))
        return save(glb, name, entry | facts(ghost_clips.CLIPS | own), faces, folder)

    return job


def checkbox(size):
    """The mark over a ghost that has been exposed; the game shows and hides it."""
    from kit.model import plain

    def add(glb, root):
        place = (0, 2.15 * size, 0)
        glb.node('checkbox', root, place)
        return plain('checkbox', place, off=True)

    return add


def thing(name, make):
    """`told`: the town's own table tells the nodes of this one."""

    def job(folder):
        glb, entry, faces = make()
        table = save(glb, name, entry, faces, folder)
        return {} if name in TOLD_BY_TOWN else table

    return job


TOLD_BY_TOWN = ('1_GatePoint', 'ef_pattern_end')


def creature(name, rig, make, clips, plays=None, **finishing):
    """A small thing with bones and clips of its own. `plays`: the clip that needs no one to start it."""

    def job(folder):
        glb, nodes, entry, faces = role(name, rig, make(), [], **finishing)
        made = clips()
        add_clips(glb, nodes, {n: tracks for n, (tracks, _, _) in made.items()})
        entry['clips'] = {n: length for n, (_, length, _) in made.items()}
        entry['once'] = [n for n, (_, _, loop) in made.items() if not loop]
        if plays:
            entry['plays'] = plays
        return save(glb, name, entry, faces, folder)

    return job


JOBS = {
    'human_clips': clip_file('human_clips', human_rig.HUMAN, human_rig.solve, human_clips.CLIPS),
    'ghost_clips': clip_file('ghost_clips', ghost_rig.GHOST, ghost_rig.solve, ghost_clips.CLIPS),
}
JOBS.update({name: human(name, make) for name, make in (humans.HUMANS | wardrobe.WARDROBE).items()})
JOBS['r_5001'] = ghost('r_5001', ghosts.wraith, 0.86, fades=True)
JOBS['r_2002'] = ghost('r_2002', ghosts.bride, 1.1)
JOBS['r_3002'] = ghost('r_3002', ghosts.king, 1.34, ghost_clips.KING_CLIPS)
for n in courts.SIGNS:
    JOBS[f'r_200{n}'] = ghost(f'r_200{n}', lambda n=n: courts.ghost(n), 1.1)
    JOBS[f'r_300{n}'] = ghost(f'r_300{n}', lambda n=n: courts.king(n), 1.34, ghost_clips.KING_CLIPS)
JOBS.update({name: ghost(name, make, 0.92) for name, make in followers.FOLLOWERS.items()})
JOBS['props_ghost01'] = creature('props_ghost01', things.SOUL, things.soul, thing_clips.soul_clips, 'idlestand', ground=False, fades=True)
for n in range(1, 6):
    JOBS[f'props_lotuspod{n:02d}'] = thing(f'props_lotuspod{n:02d}', things.lotuspod(n))
    JOBS[f'props_{100 + n}'] = thing(f'props_{100 + n}', things.jewel(n))
for n in range(1, 11):
    for kind, make in (('butterfly', things.butterfly), ('lotusseed', things.seed)):
        name = f'props_{kind}_{n:02d}'
        JOBS[name] = creature(name, things.WINGS, lambda make=make, n=n: make(n), thing_clips.wing_clips, 'idlestand', strength=0, ground=False, shining=True, turned=True, lift=0.85, size=1.25)
JOBS['1_GatePoint'] = thing('1_GatePoint', things.gate)
JOBS['ef_pattern_end'] = thing('ef_pattern_end', things.portal)
JOBS.update({f'props_{n}': thing(f'props_{n}', finds.find(n)) for n in finds.FINDS})
