"""Renders the scores: /usr/bin/python3 content/music/make.py [NAME...]   (needs numpy, fluidsynth, ffmpeg, oggenc and a General MIDI
sound font)"""

import importlib
import re
import subprocess
import sys
import tempfile
import wave
from pathlib import Path

import numpy as np

PIECES = {'LoginBGM': 'login', 'creatrolebgm': 'roles', 'Town': 'town', 'Wild': 'wild', 'Forest': 'forest', 'Cave': 'cave', 'DryMere': 'dry_mere', 'Mere': 'mere', 'Well': 'well', 'Belfry': 'belfry'}
FONT = '/usr/share/sounds/sf2/FluidR3_GM.sf2'
RATE = 44100
LOUDNESS = -18.0  # LUFS: quieter than the effects, and the same for every piece


def run(*command):
    return subprocess.run([str(c) for c in command], check=True, capture_output=True, text=True, stdin=subprocess.DEVNULL)


def measure(file):
    """Loudness in LUFS and the highest peak in dB."""
    report = run('ffmpeg', '-nostats', '-i', file, '-af', 'ebur128=peak=true', '-f', 'null', '-').stderr
    return float(re.findall(r'I:\s+(-?[\d.]+) LUFS', report)[-1]), float(re.findall(r'Peak:\s+(-?[\d.]+) dBFS', report)[-1])


def save(file, sound):
    with wave.open(str(file), 'wb') as out:
        out.setparams((2, 2, RATE, 0, 'NONE', ''))
        out.writeframes(np.round(np.clip(sound, -1, 1) * 32767).astype('<i2').tobytes())


def loop(played, length):
    """
    Returns the second round, which starts with the echo of the first. Its last moment fades into the one before its start,
    so that the loop has no click.
    """
    size, fade = round(length * RATE), RATE // 15
    sound = played[size:2 * size].copy()
    part = np.sin(np.linspace(0, np.pi / 2, fade))[:, None] ** 2
    sound[-fade:] = sound[-fade:] * (1 - part) + played[size - fade:size] * part
    return sound


def render(name, work):
    piece = importlib.import_module(PIECES[name]).compose()
    midi, raw, wav = (work / f'{name}.{end}' for end in ('mid', 'raw', 'wav'))
    piece.write(midi)
    run('fluidsynth', '-ni', '-q', '-g', '.5', '-r', RATE, '-O', 'float', '-T', 'raw', '-F', raw,
        '-o', 'synth.reverb.room-size=.78', '-o', 'synth.reverb.damp=.35', '-o', 'synth.reverb.width=.9', '-o', 'synth.reverb.level=.55',
        '-o', 'synth.chorus.active=0', '-o', 'synth.polyphony=512', FONT, midi)
    sound = loop(np.fromfile(raw, '<f4').reshape(-1, 2), piece.length)
    sound *= .5 / np.abs(sound).max()
    save(wav, sound)
    sound *= 10 ** ((LOUDNESS - measure(wav)[0]) / 20)
    if np.abs(sound).max() > .88:
        raise SystemExit(f'{name} would clip: soften its loudest notes or lower LOUDNESS')
    save(wav, sound)
    target = Path(__file__).parent / f'{name}.ogg'
    run('oggenc', '-Q', '-q', 4, '-s', 1, '-o', target, wav)
    loud, peak = measure(target)
    print(f'{name}: {piece.length:.2f} s, {loud:.1f} LUFS, peak {peak:.1f} dB')


if __name__ == '__main__':
    with tempfile.TemporaryDirectory() as folder:
        for wanted in sys.argv[1:] or PIECES:
            render(wanted, Path(folder))
