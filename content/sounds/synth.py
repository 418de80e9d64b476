"""Tools to compute sounds: noise, strings, bells, voices, rooms. A sound is an array of samples at 44.1 kHz."""

import subprocess
import wave
from pathlib import Path

import numpy as np

RATE = 44100
chance = np.random.default_rng(1)


def seconds(length):
    """The times of all samples of a sound with this length."""
    return np.arange(int(length * RATE)) / RATE


def curve(length, *points):
    """Linear interpolation through (time, value) pairs, for pitches, volumes and filters."""
    at, value = zip(*points)
    return np.interp(seconds(length), at, value)


def swell(length, peak, power=2.0):
    """A smooth envelope that rises to 1 at the peak and falls to 0 at the end."""
    t = seconds(length)
    return np.where(t < peak, np.sin(np.pi / 2 * np.clip(t / peak, 0, 1)) ** power,
                    np.cos(np.pi / 2 * np.clip((t - peak) / (length - peak), 0, 1)) ** power)


def noise(length):
    return chance.standard_normal(int(length * RATE))


def band(sound, low, high, soft=.35):
    """Band-pass filter between two frequencies. It treats the sound as a loop, so filtered loops have no click."""
    spectrum = np.fft.rfft(sound)
    pitch = np.log2(np.maximum(np.fft.rfftfreq(len(sound), 1 / RATE), 1))
    keep = 1 / (1 + np.exp(-(pitch - np.log2(low)) / soft * 4)) / (1 + np.exp((pitch - np.log2(high)) / soft * 4))
    return np.fft.irfft(spectrum * keep, len(sound))


def sweep(sound, pitch, width=.5):
    """Band-pass filter with a moving frequency, for swinging sounds."""
    out = np.empty_like(sound)
    low = tone = 0.0
    step = 2 * np.sin(np.pi * np.minimum(pitch, RATE / 7) / RATE)
    for i, (x, f) in enumerate(zip(sound.tolist(), step.tolist())):
        low += f * tone
        tone += f * (x - low - width * tone)
        out[i] = tone
    return out


def tone(pitch, *overtones):
    """A tone that follows a pitch curve. Overtones are (multiple, volume)."""
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    return np.sin(phase) + sum(volume * np.sin(multiple * phase) for multiple, volume in overtones)


def ring(length, *modes):
    """The resonance after a hit: (frequency, volume, seconds to fade) for each mode."""
    t = seconds(length)
    return sum(volume * np.sin(2 * np.pi * pitch * t) * np.exp(-t / fade) for pitch, volume, fade in modes)


def bell(pitch, length, hard=1.0):
    """A small glass bell."""
    return ring(length, (pitch, 1, .42 * length), (pitch * 2.002, .35 * hard, .26 * length), (pitch * 3.01, .22 * hard, .14 * length),
                (pitch * 5.43, .12 * hard, .06 * length)) * np.minimum(1, seconds(length) / .002)


def pluck(pitch, length, bright=.5, damp=.996):
    """A plucked string (Karplus-Strong)."""
    size = int(round(RATE / pitch))
    loop = chance.uniform(-1, 1, size)
    for _ in range(int((1 - bright) * 8)):
        loop = (loop + np.roll(loop, 1)) / 2
    turns = []
    for _ in range(int(length * RATE / size) + 1):
        turns.append(loop)
        loop = damp * (loop * .5 + np.roll(loop, 1) * .5)
    sound = np.concatenate(turns)[:int(length * RATE)]
    return sound * np.minimum(1, (length - seconds(length)) / .03)


def grains(length, count, low, high, size=.004, spread=None):
    """Many short noises, for gravel, leaves or crackling. `spread` maps random numbers to the time of each (0 to 1)."""
    out = np.zeros(int(length * RATE))
    for _ in range(count):
        grain = band(noise(.02), *sorted(chance.uniform(low, high, 2) * (.8, 1.25))) * np.exp(-seconds(.02) / (size * chance.uniform(.4, 1.6)))
        at = int((spread(chance) if spread else chance.random()) * max(1, len(out) - len(grain)))
        out[at:at + len(grain)] += grain * chance.uniform(.2, 1)
    return out


def throat(pitch, formants, breath=.2, rough=0.0):
    """A voice: pulses and breath through formants of (frequency, width, volume)."""
    wander = np.cumsum(chance.standard_normal(len(pitch)))
    wander = wander / (np.abs(wander).max() + 1e-9) * .04
    phase = np.cumsum(pitch * (1 + wander)) / RATE
    pulse = np.exp(-((phase % 1) * 7)) - .14
    if rough:
        pulse *= 1 - rough * np.sin(np.pi / 2 * phase) ** 2  # every second pulse is weaker, which sounds rough
    sound = pulse + breath * chance.standard_normal(len(pitch)) * (.4 + .6 * (phase % 1 < .5))
    spectrum = np.fft.rfft(sound)
    f = np.fft.rfftfreq(len(sound), 1 / RATE)
    return np.fft.irfft(spectrum * sum(v / (1 + ((f - at) / width) ** 2) for at, width, v in formants), len(sound))


def bubble(pitch, length=.06, rise=1.6):
    """An air bubble in water: a short rising tone."""
    t = seconds(length)
    return np.sin(2 * np.pi * np.cumsum(pitch * (1 + (rise - 1) * t / length)) / RATE) * np.exp(-t / (length * .3)) * np.minimum(1, t / .003)


def together(length, *parts, loop=False):
    """Mixes (time, volume, sound). In a loop, everything after the end continues at the start."""
    out = np.zeros(int(length * RATE))
    for at, volume, sound in parts:
        place = int(at * RATE) + np.arange(len(sound))
        if loop:
            np.add.at(out, place % len(out), sound * volume)
        else:
            inside = place < len(out)
            out[place[inside]] += sound[inside] * volume
    return out


def room(sound, length=.5, wet=.2, dark=4500, loop=False):
    """Adds reverberation. The sound gets longer, unless it is a loop."""
    t = seconds(length)
    echo = band(noise(length), 150, dark) * np.exp(-t / (length * .24)) * np.minimum(1, t / .008)
    echo /= np.sqrt(np.sum(echo ** 2))
    size = len(sound) if loop else len(sound) + len(echo)
    tail = np.fft.irfft(np.fft.rfft(sound, size) * np.fft.rfft(echo, size), size)
    return np.pad(sound, (0, size - len(sound))) + wet * tail


def level(sound, loudness, loop=False):
    """Brings a sound to a loudness in dB, with no peak above -1.5 dB."""
    if not loop:
        quiet = np.zeros(RATE // 10)
        sound = band(np.concatenate([quiet, sound, quiet]), 38, 20000, .15)
        loud = np.nonzero(np.abs(sound) > np.abs(sound).max() * .003)[0]
        # Cuts off the filter's ringing before the first hit, which would delay it.
        sound = sound[max(len(quiet), loud[0]) - 60:loud[-1] + 400]
        edge = min(len(sound) // 4, 900)
        sound[:40] *= np.linspace(0, 1, 40)
        sound[-edge:] *= np.cos(np.linspace(0, np.pi / 2, edge)) ** 2
        sound = np.concatenate([np.zeros(90), sound, np.zeros(90)])
    # Very low and very high frequencies hardly count for the perceived loudness.
    heard = band(sound, 100, 7000, .9) ** 2

    def loudest(length):
        window = int(length * RATE)
        return np.convolve(heard, np.ones(window) / window).max()
    # The loudest tenth of a second decides. Longer sounds are perceived as up to 3 dB louder.
    power = loudest(.1) if loop else max(loudest(.1), 2 * loudest(.4))
    sound = sound * 10 ** (loudness / 20) / np.sqrt(power)
    top = 10 ** (-1.5 / 20)
    peaks = np.abs(sound) > top * .7
    sound[peaks] = np.sign(sound[peaks]) * top * (.7 + .3 * np.tanh((np.abs(sound[peaks]) / top - .7) / .3))
    return sound


def save(folder, name, sound, quality=4):
    """Writes Ogg Vorbis. With a fixed serial number the file is the same in each run."""
    file = Path(folder) / f'{name}.ogg'
    raw = file.with_suffix('.wav')
    with wave.open(str(raw), 'wb') as out:
        out.setparams((1, 2, RATE, 0, 'NONE', ''))
        out.writeframes((np.clip(sound, -1, 1) * 32767).astype('<i2').tobytes())
    subprocess.run(['oggenc', '-Q', '-q', str(quality), '-s', '1', '-o', str(file), str(raw)], check=True)
    raw.unlink()
