"""The two web fonts, cut down to the signs that the game writes, and their widths for `sizes.json`.

`text` is a clear sans for everything that is read, `title` a brush face for names and headings.
"""
import json
import os
import statistics

from fontTools import subset
from fontTools.pens.boundsPen import BoundsPen
from fontTools.ttLib import TTFont

HERE = os.path.dirname(os.path.abspath(__file__))
ROOT = os.path.abspath(os.path.join(HERE, '../../..'))
PACKAGES = os.path.join(HERE, '../node_modules/@expo-google-fonts')

FILES = {
    'text': 'noto-sans-sc/500Medium/NotoSansSC_500Medium.ttf',
    'title': 'ma-shan-zheng/400Regular/MaShanZheng_400Regular.ttf',
}
LINE = 112


def build(folder):
    """Writes the fonts; gives their tables of measures."""
    os.makedirs(os.path.join(folder, 'font'), exist_ok=True)
    tables = {}
    # Written by `npm run art -- fonts` from the texts that the game has.
    with open(os.path.join(HERE, 'signs.json'), encoding='utf8') as file:
        signs = json.load(file)
    for name, wanted in ((name, set(signs[name])) for name in FILES):
        font = TTFont(os.path.join(PACKAGES, FILES[name]))
        missing = sorted(wanted - set(map(chr, font.getBestCmap())))
        if missing:
            print(f'UI {name}: the face lacks {"".join(missing)}')
        options = subset.Options(layout_features=['kern'], flavor='woff2', hinting=False, notdef_outline=True)
        cutter = subset.Subsetter(options)
        cutter.populate(unicodes=map(ord, wanted))
        cutter.subset(font)
        path = os.path.join(folder, 'font', f'{name}.woff2')
        font.flavor = 'woff2'
        font.save(path)
        tables[name] = measures(font)
        # These are drawn with the other font.
        for sign in missing if name == 'title' else ():
            tables[name]['widths'][sign] = tables['text']['widths'].get(sign, tables['text']['wide'])
        print(f'UI {name}: {len(wanted)} signs, {os.path.getsize(path) // 1024} KB')
    return tables


def is_han(sign):
    return '\u2e80' <= sign <= '\u9fff'


def measures(font):
    units = font['head'].unitsPerEm / 100
    cmap, metrics, glyphs = font.getBestCmap(), font['hmtx'], font.getGlyphSet()
    widths = {chr(code): metrics[name][0] / units for code, name in cmap.items()}
    wide = statistics.mode(round(w, 1) for s, w in widths.items() if is_han(s))
    middles = []
    for code, name in cmap.items():
        if is_han(chr(code)):
            pen = BoundsPen(glyphs)
            glyphs[name].draw(pen)
            if pen.bounds:
                middles.append((pen.bounds[1] + pen.bounds[3]) / 2 / units)
    # A line's middle is where the eye sees the middle of its signs.
    middle = statistics.mean(middles)
    return {
        'size': 100,
        'ascent': round(LINE / 2 + middle, 1),
        'descent': round(LINE / 2 - middle, 1),
        'widths': {s: round(w, 1) for s, w in sorted(widths.items()) if abs(w - wide) > 0.5 or not is_han(s)},
        'wide': wide,
        'other': round(statistics.mean(w for s, w in widths.items() if 'a' <= s <= 'z'), 1),
    }
