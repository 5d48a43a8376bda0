"""The two web fonts, cut down to the signs that the game writes, and their widths for `sizes.json`.

`text` is a clear sans for everything that is read; `title` a brush face for names and headings, so it
holds only the signs of short texts.
"""
import os
import re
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
# ASCII, and what Chinese texts put between their words.
ALWAYS = ''.join(map(chr, range(0x20, 0x7F))) + '　、。〈〉《》「」『』【】！（），：；？～·—…‘’“”×→←↑↓％＋－／○●★☆\u2003'
TITLE_LENGTH = 8
LINE = 112
HAN = re.compile('[\u2e80-\u9fff]')
QUOTED = re.compile(r"'([^'\n]*)'|\"([^\"\n]*)\"|`([^`]*)`")


def texts():
    """All quoted texts with Chinese signs of the sources and of the tables."""
    for top in ('src', 'content/tables', 'content/town'):
        for folder, _, files in os.walk(os.path.join(ROOT, top)):
            for file in files:
                if not file.endswith(('.ts', '.json')) or file.endswith('.test.ts'):
                    continue
                with open(os.path.join(folder, file), encoding='utf8') as source:
                    for quotes in QUOTED.findall(source.read()):
                        text = ''.join(quotes)
                        # Nicknames are many and never stand in a heading.
                        if HAN.search(text):
                            yield text, file != 'nickname.json'


def signs():
    """What each font must hold."""
    text, title = set(ALWAYS), set(ALWAYS)
    for words, may_be_title in texts():
        text.update(words)
        if may_be_title and len(words) <= TITLE_LENGTH:
            title.update(words)
    return {name: {s for s in found if s >= ' '} for name, found in (('text', text), ('title', title))}


def build(folder):
    """Writes the fonts; gives their tables of measures."""
    os.makedirs(os.path.join(folder, 'font'), exist_ok=True)
    tables = {}
    for name, wanted in signs().items():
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
        with open(os.path.join(HERE, f'signs_{name}.txt'), 'w', encoding='utf8') as file:
            file.write(''.join(sorted(wanted - set(missing))) + '\n')
        print(f'UI {name}: {len(wanted)} signs, {os.path.getsize(path) // 1024} KB')
    return tables


def measures(font):
    units = font['head'].unitsPerEm / 100
    cmap, metrics, glyphs = font.getBestCmap(), font['hmtx'], font.getGlyphSet()
    widths = {chr(code): metrics[name][0] / units for code, name in cmap.items()}
    wide = statistics.mode(round(w, 1) for s, w in widths.items() if HAN.match(s))
    middles = []
    for code, name in cmap.items():
        if HAN.match(chr(code)):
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
        'widths': {s: round(w, 1) for s, w in sorted(widths.items()) if abs(w - wide) > 0.5 or not HAN.match(s)},
        'wide': wide,
        'other': round(statistics.mean(w for s, w in widths.items() if 'a' <= s <= 'z'), 1),
    }
