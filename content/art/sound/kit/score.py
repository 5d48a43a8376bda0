"""Tunes as the old books write them: a number for each step of the scale, `,` below and `'` above.

`5,:1.5 6,:.5 1:2 0:1 ~2` are tones with their beats (1 when none is given); 0 is a rest, `~` slides there from
the tone before without a new stroke.
"""
import re
from typing import NamedTuple

DO = 349.23
# By pure fifths. The bitter tones 4 and 7 lie between the keys of a piano, as singers of the old opera take them.
STEPS = {'1': 1, '2': 9 / 8, '3': 81 / 64, '4': 1.355, '5': 3 / 2, '6': 27 / 16, '7': 1.795}
BITTER = {'3': '4', '6': '7'}


class Tone(NamedTuple):
    """Begins at a beat and lasts some; `way` are (beats after the beginning, Hz)."""

    beat: float
    beats: float
    way: tuple


def hertz(step, do=DO):
    """`5,` → Hz."""
    return do * STEPS[step[0]] * 2.0 ** (step.count("'") - step.count(','))


def read(text, beat=0.0, do=DO):
    tones = []
    for word in text.replace('|', ' ').split():
        name, _, beats = word.partition(':')
        beats = float(beats or 1)
        if name[0] == '~':
            last = tones[-1]
            passed = last.beats
            slide = min(0.22, beats * 0.4)
            before = last.way[-1][1]
            way = (*last.way, (passed - slide * 0.3, before), (passed + slide * 0.7, hertz(name[1:], do)))
            tones[-1] = Tone(last.beat, passed + beats, way)
        elif name[0] != '0':
            tones.append(Tone(beat, beats, ((0.0, hertz(name, do)),)))
        beat += beats
    return tones


def bitter(text):
    """The same tune, as the dead sing it."""
    return re.sub(r'(?<![:.\d])[36]', lambda step: BITTER[step[0]], text)
