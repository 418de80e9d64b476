"""Mere: the lake's song in major, with harp waves below a flute and a horn."""

from score import Piece, bass, chords, near

SONG = '''E5:1.5 A5:.5 C#6:2 | B5:1 A5:.5 F#5:.5 A5:2 | G#5:1.5 A5:.5 E5:1 D5:1 | E5:3.5 r:.5 |
          A5:1.5 C#6:.5 E6:2 | D6:1 C#6:.5 A5:.5 C#6:2 | B5:1 F#5:1 E5:1 G#5:1 | A5:3.5 r:.5'''
UNDER = 'A Bm:2 D:2 E:2 Bm7:2 A/C# A Dmaj7 Bm7:2 E7:2 A'
SHORE = '''F#4:2 A4:1 C#5:1 | B4:1.5 A4:.5 E4:2 | F#4:1 A4:1 D5:2 | C#5:3 B4:1 |
           D5:1.5 C#5:.5 B4:1 A4:1 | G#4:1 B4:1 E5:2 | D5:1 B4:1 F#4:1 A4:1 | G#4:2 B4:1.5 r:.5'''
SHORE_UNDER = 'F#m E/G# D A/C# Bm7 E Bm7 E'

MIST, A, B, LAST = 0, 8, 40, 72


def compose():
    piece = Piece(104, [(0, 80), (38, 80), (40, 77), (70, 79), (72, 82), (100, 81), (104, 80)], seed=17)
    flute = piece.part(73, 96, 70, 85, .014)
    horn = piece.part(60, 96, 44, 90, .018)
    harp = piece.part(46, 104, 54, 80, .008)
    violins = piece.part(48, 100, 42, 90, .02)
    cellos = piece.part(42, 88, 80, 80, .018)
    basses = piece.part(43, 74, 72, 70, .018)
    chime = piece.part(9, 62, 88, 105)
    choir = piece.part(52, 50, 62, 105, .03)

    for at, text in [(MIST, 'Aadd9 Dmaj7/A'), (A, UNDER), (B, SHORE_UNDER), (LAST, UNDER)]:
        for start, length, tones, low in chords(text, 4):
            start += at
            # A wave of notes: up quickly, down slowly.
            wave = [bass(low, 40), *near(tones, 57, 3), *near(tones, 69, 4)]
            for i, step in enumerate([0, 1, 2, 3, 5, 6, 7, 6, 5, 4, 3, 2, 5, 4, 3, 2][:int(length * 4)]):
                harp.note(start + i * .25, 2, wave[step], 50 + 12 * (i == 0) + 2 * min(i, 8 - abs(i - 8)), 1)
            for key in near(tones, 64, 3):
                violins.note(start, length, key, 46 if at < B else 60, 1.03)
                if at == LAST:
                    choir.note(start, length, key, 58, 1.03)
            cellos.note(start, length, bass(low, 45), 56 if at < LAST else 68, 1.02)
            if at >= B:
                basses.note(start, length, bass(low, 33), 58, 1.02)
    flute.play(A, SONG, 68)
    horn.play(B, SHORE, 74)
    flute.play(B, 'r:3 E5:.5 F#5:.5 | G#5:1 E5:1 r:2 | r:4 | r:2 E5:.5 A5:.5 C#6:1 | r:4 | r:3 B5:.5 G#5:.5 | F#5:2 r:2 | r:2 E5:.5 F#5:.5 G#5:1', 56)
    violins.play(LAST, SONG, 78, 1.01, shift=-1)
    flute.play(LAST, SONG, 64)
    horn.play(LAST, 'C#4:2 E4:2 | D4:2 F#4:2 | E4:2 D4:2 | E4:4 | E4:2 A4:2 | F#4:4 | F#4:2 D4:2 | C#4:3.5 r:.5', 64)
    for at, notes in [(3, 'E6:.5 C#6:1'), (7, 'A5:.5 F#6:1'), (B - 1, 'E6:1'), (LAST - 1, 'B5:.5 E6:.5'), (LAST + 15, 'C#6:1')]:
        chime.play(at, notes, 46)
    flute.swell((A, 74), (A + 18, 112), (A + 31, 66), (B, 84), (LAST, 84), (LAST + 18, 116), (LAST + 31, 64))
    violins.swell((MIST, 40), (A, 70), (B, 74), (B + 20, 104), (LAST, 92), (LAST + 18, 122), (LAST + 31, 50))
    return piece
