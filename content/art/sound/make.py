"""Makes the game's sounds and music: /usr/bin/python3 content/art/sound/make.py [part of a name] ...

Needs numpy, scipy and lame (Debian: python3-scipy lame).
"""
import io
import os
import subprocess
import sys
import zlib
from concurrent.futures import ProcessPoolExecutor

# One thread each: the sounds share the processors.
os.environ.setdefault('OPENBLAS_NUM_THREADS', '1')
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
sys.dont_write_bytecode = True

import numpy as np  # noqa: E402
from kit import master  # noqa: E402
from kit.tone import RATE, fade  # noqa: E402
from scipy.io import wavfile  # noqa: E402
from sounds import BOOK, FAMILIES  # noqa: E402

OUT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../../public/res')

# A loop lasts whole seconds. Its file has a little of it again on both sides, because decoders disagree on where
# the first sample is: the game jumps back by the whole seconds, wherever it is.
LEAD, REST = 0.2, 0.3


def render(path):
    """The finished samples, loops without their overlap."""
    make, family, loop = BOOK[path]
    sound = make(np.random.default_rng(zlib.crc32(path.encode())))
    return master.finish(sound, FAMILIES[family].loudness, loop, lasts=FAMILIES[family].lasts)


def write(path):
    sound = render(path)
    _, family, loop = BOOK[path]
    seconds = sound.shape[-1] / RATE
    if loop:
        if seconds != round(seconds):
            raise ValueError(f'{path} lasts {seconds} s: a loop lasts whole seconds')
        head, tail = round(LEAD * RATE), round(REST * RATE)
        sound = np.concatenate([sound[..., -head:], sound, sound[..., :tail]], -1)
        # Heard once, when it begins.
        sound = fade(sound, LEAD * 0.5, 0)
    sides = np.atleast_2d(sound)
    _, kbps, lasts, rate = FAMILIES[family]
    data = io.BytesIO()
    wavfile.write(data, RATE, (np.clip(sides.T, -1, 1) * 32767).round().astype('<i2'))
    target = os.path.join(OUT, f'{path}.mp3')
    os.makedirs(os.path.dirname(target), exist_ok=True)
    shape = ['-m', 'm' if len(sides) == 1 else 'j']
    wish = ['--abr', str(kbps), '--resample', str(rate), '-q', '0', '--noreplaygain', '--silent']
    subprocess.run(['lame', *shape, *wish, '-', target], input=data.getvalue(), check=True)
    loud = master.lasting(sound) if lasts else master.loudest(sound)
    size = os.path.getsize(target)
    peak = 20 * np.log10(master.peak(sound))
    return f'{path}  {seconds:.2f} s  {size / 1024:.1f} KB  {loud:.1f} LUFS  peak {peak:.1f} dB'


def main(wanted):
    paths = [path for path in BOOK if not wanted or any(part in path for part in wanted)]
    if not paths:
        sys.exit(f'No sound has {" or ".join(wanted)} in its name')
    with ProcessPoolExecutor(int(os.environ.get('WORKERS', os.cpu_count()))) as workers:
        for text in workers.map(write, paths):
            print(text, flush=True)


if __name__ == '__main__':
    main(sys.argv[1:])
