"""Cave: glass bells over a low hum, and a cello between them."""

from score import Piece, bass, chords, near

GLASS = '''B4:2 E5:1 F#5:1 | G5:3 r:1 | F#5:1 D5:1 A4:2 | B4:3.5 r:.5 |
           C5:2 E5:1 G5:1 | B5:2 A5:2 | G5:1 E5:1 C5:1 A4:1 | B4:3 r:1'''
UNDER = 'Em Cmaj7 D Em/G C G/B Am7 Bsus4:2 B:2'
CELLO = '''E3:3 G3:1 | G3:2 E3:2 | A3:2 F#3:2 | E3:3 B2:1 | C3:2 E3:2 | D3:2 G3:2 | E3:3 C3:1 | E3:2 D#3:2'''

DARK, A, B, OUT = 0, 8, 40, 72


def compose():
    piece = Piece(76, [(0, 62), (38, 63), (40, 60), (70, 62), (76, 62)], seed=8)
    glass = piece.part(8, 108, 48, 110)
    drops = piece.part(11, 82, 88, 115)
    cello = piece.part(42, 112, 70, 90, .02)
    hum = piece.part(52, 76, 60, 100, .03)
    pad = piece.part(92, 58, 66, 100, .02)
    deep = piece.part(43, 96, 64, 90, .02)
    far = piece.part(116, 74, 76, 120, .02)

    for at, text in [(DARK, 'Em Em'), (A, UNDER), (B, UNDER), (OUT, 'Em')]:
        for start, length, tones, low in chords(text, 4):
            start += at
            deep.note(start, length, bass(low, 28), 66, 1.02)
            for key in near(tones, 57, 3):
                pad.note(start, length, key, 62, 1.03)
                if at == B:
                    hum.note(start, length, key + (12 if key < 57 else 0), 60, 1.03)
            # Drops of water: each falls a little after the one before.
            upper = near(tones, 79, 4)
            for i, beat in enumerate((.5, 1.75, 2.25, 3.6)):
                if beat < length:
                    drops.note(start + beat, 2, upper[(i * 3 + int(start)) % 4], 48 - 6 * i, 1)
    glass.play(A, GLASS, 68, 1)
    cello.play(B, CELLO, 76, 1.02)
    glass.play(B, GLASS, 56, 1, shift=1)
    cello.play(A + 16, 'r:8 | C3:4 | D#3:4', 58, 1.02)
    for at in range(0, 76, 8):
        far.note(at, 4, 36, 58)
        far.note(at + .4, 4, 36, 34)
    cello.swell((A, 60), (B, 76), (B + 18, 118), (B + 31, 64))
    hum.swell((B, 40), (B + 16, 110), (B + 32, 40))
    return piece
