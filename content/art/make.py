"""Run by Blender: blender -b --factory-startup --python content/art/make.py -- <models> <entries> <job> ...

Each job writes its GLB files into <models>, and its entries for the game's table into <entries>/<job>.json.
`-- list` names the jobs.
"""
import json
import os
import sys
import traceback

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True


def main(models, entries=None, *names):
    from jobs import JOBS

    if models == 'list':
        print('ART', *JOBS)
        return
    for name in names:
        table = JOBS[name](models)
        with open(os.path.join(entries, f'{name}.json'), 'w') as file:
            json.dump(table, file)


try:
    main(*sys.argv[sys.argv.index('--') + 1 :])
except BaseException:
    traceback.print_exc()
    sys.stdout.flush()
    # Blender itself would end with 0.
    os._exit(1)
