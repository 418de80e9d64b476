"""Writes MIDI files from notes in text form and chord names, with small variations like those of human players."""

import random
import re

TICKS = 1920  # per second: tempo changes are included in the times, so the file has only one tempo
NAMES = {'C': 0, 'D': 2, 'E': 4, 'F': 5, 'G': 7, 'A': 9, 'B': 11}
CHORDS = {'': (0, 4, 7), 'm': (0, 3, 7), '7': (0, 4, 7, 10), 'm7': (0, 3, 7, 10), 'maj7': (0, 4, 7, 11),
          'sus4': (0, 5, 7), 'sus2': (0, 2, 7), 'add9': (0, 2, 4, 7), 'dim': (0, 3, 6), '6': (0, 4, 7, 9)}


def pitch(name):
    """'F#5' -> 78; the middle C is C4."""
    letter, sign, octave = re.fullmatch(r'([A-G])([#b]?)(-?\d)', name).groups()
    return NAMES[letter] + {'': 0, '#': 1, 'b': -1}[sign] + 12 * (int(octave) + 1)


def line(text):
    """'D5:1.5 r:.5 E5+G5:2' -> [(start, length, pitches)]. The bar lines (|) have no effect."""
    notes, at = [], 0
    for word in text.replace('|', ' ').split():
        name, length = word.split(':')
        if name != 'r':
            notes.append((at, float(length), [pitch(n) for n in name.split('+')]))
        at += float(length)
    return notes


def after(text, beat):
    """The rest of a melody from a beat on."""
    return [(at - beat, length, keys) for at, length, keys in line(text) if at >= beat]


def chords(text, beats):
    """'D Bm7 G/B Em:2 A:2' -> [(start, length, tones, bass)]. A chord without a number fills the bar."""
    result, at = [], 0
    for word in text.replace('|', ' ').split():
        name, _, length = word.partition(':')
        upper, _, bass = name.partition('/')
        root, kind = re.fullmatch(r'([A-G][#b]?)(.*)', upper).groups()
        base = pitch(root + '0') % 12
        length = float(length or beats)
        result.append((at, length, [(base + step) % 12 for step in CHORDS[kind]], pitch((bass or root) + '0') % 12))
        at += length
    return result


def near(tones, center, count=3, before=None):
    """The chord in the position that is closest to the one before, so that each voice moves little."""
    best = None
    for low in range(center - 9, center + 4):
        stack = [n for n in range(low, low + 24) if n % 12 in tones][:count]
        if len({n % 12 for n in stack}) < min(count, len(tones)):
            continue
        cost = sum(abs(a - b) for a, b in zip(stack, before)) if before else abs(sum(stack) / len(stack) - center) * 3
        cost += abs(sum(stack) / len(stack) - center) * .6
        if best is None or cost < best[0]:
            best = cost, stack
    return best[1]


def bass(tone, lowest):
    return lowest + (tone - lowest) % 12


class Piece:
    """A loop of a number of beats. Tempo is a list of (beat, beats per minute), interpolated between them."""

    def __init__(self, beats, tempo, seed=1):
        self.beats, self.tempo, self.luck = beats, tempo, random.Random(seed)
        self.parts = []
        # Start of each 1/48 beat in seconds.
        self.clock = [0.0]
        for i in range(beats * 48):
            self.clock.append(self.clock[-1] + 60 / self.speed(i / 48) / 48)
        # The synthesizer starts notes on a grid of 64 samples, and each round has to meet the same grid.
        self.length = round(self.clock[-1] * 44100 / 64) * 64 / 44100

    def speed(self, beat):
        for (a, x), (b, y) in zip(self.tempo, self.tempo[1:]):
            if a <= beat < b:
                return x + (y - x) * (beat - a) / (b - a)
        return self.tempo[-1][1]

    def when(self, beat):
        """Seconds from the start. Beats after the end belong to the next round."""
        rounds, beat = divmod(beat, self.beats)
        i = int(beat * 48)
        part = beat * 48 - i
        return rounds * self.length + self.clock[i] * (1 - part) + self.clock[min(i + 1, len(self.clock) - 1)] * part

    def part(self, program, volume=90, pan=64, echo=50, loose=.012, drums=False):
        player = Part(self, program, volume, pan, echo, loose, drums)
        self.parts.append(player)
        return player

    def write(self, file, rounds=2):
        """Writes several rounds. The second one contains the echo of the first and is the one to use."""
        channels = iter([c for c in range(16) if c != 9])
        events = []
        for player in self.parts:
            channel = 9 if player.drums else next(channels)
            events += [(0, 0, bytes([0xC0 | channel, player.program]))]
            events += [(0, 1, bytes([0xB0 | channel, key, value])) for key, value in [(7, player.volume), (10, player.pan), (91, player.echo), (11, 100)]]
            for turn in range(rounds):
                start = round(turn * self.length * TICKS)
                for at, order, kind, one, two in player.events:
                    events.append((max(0, start + round(at * TICKS)), order, bytes([kind | channel, one, two])))
        events.sort(key=lambda e: (e[0], e[1]))
        track, now = bytearray(b'\0\xff\x51\x03' + (500000).to_bytes(3, 'big')), 0
        for at, _, message in events:
            track += variable(at - now) + message
            now = at
        track += variable(TICKS * 3) + b'\xff\x2f\0'
        with open(file, 'wb') as out:
            out.write(b'MThd' + (6).to_bytes(4, 'big') + b'\0\0\0\1' + (TICKS // 2).to_bytes(2, 'big'))
            out.write(b'MTrk' + len(track).to_bytes(4, 'big') + track)


class Part:
    """One instrument. Start and loudness of its notes vary slightly."""

    def __init__(self, piece, program, volume, pan, echo, loose, drums):
        self.piece, self.program, self.volume, self.pan, self.echo, self.loose, self.drums = piece, program, volume, pan, echo, loose, drums
        self.events = []

    def note(self, at, length, key, loud=80, hold=.96):
        luck = self.piece.luck
        start = self.piece.when(at) + luck.gauss(0, self.loose)
        end = max(start + .05, self.piece.when(at + length * hold) + luck.gauss(0, self.loose / 2))
        velocity = max(1, min(127, round(loud + luck.gauss(0, 3.5))))
        self.events.append((max(0, start), 3, 0x90, key, velocity))
        self.events.append((end, 2, 0x80, key, 0))

    def play(self, at, notes, loud=80, hold=.98, shift=0, shape=7):
        """Adds a melody. Higher and longer notes are louder."""
        notes = line(notes) if isinstance(notes, str) else notes
        top = max(max(keys) for _, _, keys in notes)
        for start, length, keys in notes:
            weight = shape * ((max(keys) - top) / 7 + min(length, 2) / 2)
            for key in keys:
                self.note(at + start, length, key + 12 * shift, loud + weight, hold)

    def swell(self, *points):
        """Changes the loudness (0 to 127) during notes, through (beat, value) pairs."""
        for (a, x), (b, y) in zip(points, points[1:]):
            steps = max(1, round((b - a) * 4))
            for i in range(steps):
                self.events.append((self.piece.when(a + (b - a) * i / steps), 1, 0xB0, 11, round(x + (y - x) * i / steps)))


def variable(value):
    out = [value & 127]
    while value := value >> 7:
        out.append(value & 127 | 128)
    return bytes(reversed(out))
