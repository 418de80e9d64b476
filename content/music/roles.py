"""creatrolebgm: evening behind the gate. The login's theme, slower and lower, in B minor over a harp, with an end in D major."""

from score import Piece, bass, chords, near

ASK = '''F#4:1 D5:2 C#5:1 | B4:3 r:1 | E4:1 C#5:2 B4:1 | A4:3 F#4:1 | G4:1 B4:1 D5:2 | C#5:1.5 B4:.5 A4:2 | F#4:1 B4:2 A#4:1 | B4:3.5 r:.5'''
UNDER_ASK = 'Bm G A F#m G A F#m:2 F#:2 Bm'

SET_OUT = '''D5:1 F#5:2 E5:1 | D5:1.5 C#5:.5 B4:2 | G4:1 E5:2 D5:1 | C#5:3 A4:1 | B4:1 D5:1 G5:2 | F#5:1.5 E5:.5 D5:2 | E5:1 G5:1 F#5:.5 E5:.5 C#5:1 | D5:3.5 r:.5'''
UNDER_SET_OUT = 'D Bm Em A G D/F# Em7:2 A7:2 D'

BELOW = '''B3:4 | D4:3 B3:1 | C#4:4 | A3:4 | B3:2 G3:2 | E4:2 C#4:2 | F#3:4 | B3:3.5 r:.5'''

INTRO, A, B, C, OUTRO = 0, 8, 40, 72, 104


def compose():
    piece = Piece(112, [(0, 84), (39, 82), (40, 86), (71, 84), (72, 88), (103, 84), (108, 80), (112, 84)], seed=11)
    harp = piece.part(46, 90, 46, 72, .010)
    oboe = piece.part(68, 84, 74, 76, .014)
    horn = piece.part(60, 92, 42, 82, .016)
    cello = piece.part(42, 92, 82, 74, .018)
    strings = piece.part(48, 72, 64, 82, .020)
    basses = piece.part(43, 74, 76, 60, .018)
    bells = piece.part(9, 56, 92, 88, .010)

    before = None
    for start, text in [(INTRO, 'Bm Gmaj7'), (A, UNDER_ASK), (B, UNDER_SET_OUT), (C, UNDER_SET_OUT), (OUTRO, 'Gmaj7 F#m')]:
        for at, length, tones, low in chords(text, 4):
            at += start
            before = near(tones, 59, 4, before)
            # Up on one side and down on the other, without a pause.
            high = near(tones, 67, 3)
            round_ = [bass(low, 42), before[0], before[2], high[0], high[2], high[1], before[3], before[1]]
            for i in range(int(length * 2)):
                harp.note(at + i * .5, 1.6, round_[i % 8], 66 if i == 0 else 52 + 4 * (i % 4 == 0), 1)
            if at >= A + 16:
                for key in before:
                    strings.note(at, length, key, 50 if at < B else 60 if at < C else 70, 1.02)
            if at >= B:
                basses.note(at, length, bass(low, 31), 64 if at < C else 74, 1)

    cello.play(A, ASK, 74, 1.01, shift=-1)
    oboe.play(A + 16, 'D5:2 B4:2 | E5:2 C#5:2 | A4:4 | D5:3.5 r:.5', 56)
    oboe.play(B, SET_OUT, 70)
    cello.play(B, BELOW, 62, 1.01)
    horn.play(C, SET_OUT, 80, shift=-1)
    oboe.play(C + 16, 'G5:2 B5:2 | A5:2 F#5:2 | G5:2 E5:2 | F#5:3.5 r:.5', 58)
    cello.play(C, BELOW, 70, 1.01)
    for at, notes in [(3, 'F#6:1'), (7, 'D6:.5 B5:.5'), (B - 1, 'F#6:1'), (C - 1, 'A5:.5 D6:.5'), (OUTRO + 2, 'B5:1 F#6:1'), (OUTRO + 6, 'A5:1 C#6:1')]:
        bells.play(at, notes, 46)

    cello.swell((A, 74), (A + 12, 104), (A + 20, 112), (A + 31, 70), (B, 84), (C, 96), (OUTRO, 64))
    oboe.swell((B, 72), (B + 12, 104), (B + 20, 112), (B + 31, 70), (C, 80))
    horn.swell((C, 80), (C + 12, 106), (C + 20, 120), (C + 30, 88), (OUTRO, 60))
    strings.swell((A + 16, 34), (B, 72), (C, 88), (C + 20, 112), (OUTRO - 1, 50))
    return piece
