"""Makes the interface's pictures and fonts: /usr/bin/python3 content/art/ui/make.py [fonts|pictures] ...

Needs numpy, scipy, PIL, fontTools and brotli (Debian: python3-scipy python3-pil python3-fonttools
python3-brotli) and the packages of `content/art/package.json`.
"""
import json
import os
import sys

sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))

import fonts  # noqa: E402
import pictures  # noqa: E402

OUT = os.path.join(fonts.ROOT, 'public/res')
SIZES = os.path.join(OUT, 'sizes.json')


def main(steps):
    with open(SIZES, encoding='utf8') as file:
        sizes = json.load(file)
    if 'fonts' in steps:
        sizes['fonts'] = fonts.build(OUT)
    sizes['pictures'] = pictures.pictures()
    write(sizes)


def write(sizes):
    def lines(table):
        rows = (f'    {json.dumps(k, ensure_ascii=False)}: {json.dumps(v, ensure_ascii=False)}' for k, v in table.items())
        return '{\n' + ',\n'.join(rows) + '\n  }'

    with open(SIZES, 'w', encoding='utf8') as file:
        file.write(f'{{\n  "pictures": {lines(sizes["pictures"])},\n  "fonts": {lines(sizes["fonts"])}\n}}\n')


main(sys.argv[1:] or ['fonts', 'pictures'])
