"""Makes the interface's pictures and fonts: /usr/bin/python3 content/art/ui/make.py [step] ...

Steps: `fonts`; `pictures`, or the names of single atlases; `faces`, the portraits of the
cast from its models; `paintings`; `icon`, for home screens. Faces and paintings take Blender ten minutes.

Needs numpy, scipy, PIL, fontTools and brotli (Debian: python3-scipy python3-pil python3-fonttools
python3-brotli librsvg2-bin) and the packages of `content/art/package.json`.
"""
import json
import os
import sys
import tempfile
from concurrent.futures import ProcessPoolExecutor

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))

import atlas  # noqa: E402
import fonts  # noqa: E402
import home_icon  # noqa: E402
import menus  # noqa: E402, F401 (adds its pictures to the table)
import paintings  # noqa: E402
import pictures  # noqa: E402
from faces import paint as faces  # noqa: E402

OUT = os.path.join(fonts.ROOT, 'public/res')
SIZES = os.path.join(OUT, 'sizes.json')


def main(steps):
    with open(SIZES, encoding='utf8') as file:
        sizes = json.load(file)
    if 'fonts' in steps:
        sizes['fonts'] = fonts.build(OUT)
    if 'icon' in steps:
        home_icon.write(os.path.join(OUT, '../icon.png'))
    names = sorted({row[2] for row in pictures.TABLE.values()})
    with ProcessPoolExecutor() as workers:
        for name in names:
            if name in steps or 'pictures' in steps:
                paths = [path for path, row in pictures.TABLE.items() if row[2] == name]
                atlas.write(OUT, name, dict(zip(paths, workers.map(pictures.draw, paths))))
    # What Blender rendered is kept in the folder RENDERED, if it is named, and used again.
    with tempfile.TemporaryDirectory() as folder:
        rendered = os.environ.get('RENDERED', folder)
        if 'faces' in steps:
            for name, made in faces.pictures(os.path.join(rendered, 'cast')).items():
                atlas.write(OUT, name, made)
        if 'paintings' in steps:
            paintings.write(OUT, rendered)
    loose = {path: (*size, '') for path, size in pictures.PAINTINGS.items()}
    sizes['pictures'] = dict(sorted((atlas.sizes(OUT) | loose).items()))
    write(sizes)


def write(sizes):
    def lines(table):
        rows = (f'    {json.dumps(k, ensure_ascii=False)}: {json.dumps(v, ensure_ascii=False)}' for k, v in table.items())
        return '{\n' + ',\n'.join(rows) + '\n  }'

    with open(SIZES, 'w', encoding='utf8') as file:
        file.write(f'{{\n  "pictures": {lines(sizes["pictures"])},\n  "fonts": {lines(sizes["fonts"])}\n}}\n')


if __name__ == '__main__':
    main(sys.argv[1:] or ['fonts', 'icon', 'pictures', 'faces', 'paintings'])
