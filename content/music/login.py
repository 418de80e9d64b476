"""LoginBGM: dawn over the lake. The theme rises by a sixth, pauses, and rises again: first the flute, then the horn, then all strings."""

from score import Piece, after, bass, chords, near

THEME = '''A4:1 F#5:2 E5:.5 D5:.5 | E5:1.5 D5:.5 B4:2 | B4:1 G5:2 F#5:.5 E5:.5 | F#5:1.5 E5:.5 E5:2 |
           A5:2 F#5:1 D5:1 | G5:1.5 F#5:.5 E5:1 D5:1 | E5:1 G5:1 F#5:.5 E5:.5 C#5:1 | D5:3.5 r:.5'''
UNDER = 'D Bm7 G Asus4:2 A:2 D/F# G Em7:2 A7:2 D'

MIDDLE = '''F#4:2 B4:1 C#5:1 | A4:3 F#4:1 | G4:1 B4:1 D5:2 | F#4:1 A4:3 |
            G4:1.5 F#4:.5 E4:1 G4:1 | F#4:2 D4:1 F#4:1 | B4:1.5 A4:.5 G4:1 B4:1 | D5:2 C#5:2'''
UNDER_MIDDLE = 'Bm F#m G D/F# Em7 Bm G Asus4:2 A:2'

# The flute answers the horn where it holds its long notes.
ANSWER = '''r:4 | r:1 C#5:.5 E5:.5 F#5:1 A5:1 | r:4 | r:1 D5:.5 F#5:.5 A5:1.5 F#5:.5 |
            r:4 | r:2 F#5:.5 E5:.5 D5:1 | r:4 | r:1 A5:1 G5:.5 F#5:.5 E5:1'''
HORN_BELOW = '''F#4:3 A4:1 | B4:2 A4:1 F#4:1 | D4:2 G4:1 B4:1 | D5:2 C#5:2 |
                D5:3 A4:1 | B4:3 G4:1 | G4:2 A4:1 G4:1 | F#4:3.5 r:.5'''

INTRO, A, B, C, OUTRO = 0, 8, 40, 72, 104


def compose():
    piece = Piece(112, [(0, 74), (36, 75), (39.5, 69), (40, 75), (68, 76), (71.5, 66), (72, 76), (100, 75), (104, 70), (110, 66), (112, 74)], seed=4)
    harp = piece.part(46, 96, 50, 70, .010)
    flute = piece.part(73, 92, 74, 75)
    horn = piece.part(60, 94, 42, 80, .016)
    violins = piece.part(48, 110, 46, 80, .016)
    strings = piece.part(49, 70, 66, 80, .020)
    cellos = piece.part(42, 80, 84, 70, .018)
    basses = piece.part(43, 76, 78, 60, .018)
    chime = piece.part(8, 84, 88, 90)
    choir = piece.part(52, 50, 64, 95, .02)

    harmony = [(at + start, length, tones, low) for at, text in [
        (INTRO, 'Dadd9 Gmaj7/D'), (A, UNDER), (B, UNDER_MIDDLE), (C, UNDER), (OUTRO, 'Gmaj7/D Dadd9')] for start, length, tones, low in chords(text, 4)]

    before = None
    for at, length, tones, low in harmony:
        root = bass(low, 38)
        # The harp plays up and down the chord; in the last verse it is twice as fast.
        high = near(tones, 69, 4)
        steps = [root, root + 7 if (root + 7) % 12 in tones else root + 12, *near(tones, 60, 3)[:2], *high[:3], high[1]]
        if C <= at < OUTRO:
            steps = [root, *near(tones, 57, 3), *near(tones, 69, 4), high[3], high[2], high[1], high[0], *reversed(near(tones, 60, 3)), near(tones, 57, 3)[0]][:int(length * 4)]
        for i in range(int(length * (4 if C <= at < OUTRO else 2))):
            pace = .25 if C <= at < OUTRO else .5
            loud = (72 if at < A or at >= OUTRO else 62) + (9 if i == 0 else 0) + 5 * (i % 4 == 2)
            harp.note(at + i * pace, min(2.5, length - i * pace + .5), steps[i % len(steps)], loud - (8 if pace < .5 else 0), 1)
        voices = near(tones, 60, 4, before)
        before = voices
        if at >= A + 16 and at < OUTRO:
            for key in voices:
                strings.note(at, length, key, 58 if at < B else 66 if at < C else 76, 1.02)
        if at >= B:
            basses.note(at, length, bass(low, 31), 62 if at < C else 76, 1)
            if at >= C and at < OUTRO:
                for key in near(tones, 67, 3):
                    choir.note(at, length, key, 62, 1.02)

    flute.play(A, THEME, 78)
    horn.play(B, MIDDLE, 74)
    flute.play(B, ANSWER, 64)
    violins.play(C, THEME, 84, 1.01)
    violins.play(C + 16, after(THEME, 16), 70, 1.01, shift=1)
    horn.play(C, HORN_BELOW, 70)
    flute.play(C + 30, 'A5:.5 B5:.5 D6:1', 58)
    cellos.play(A, 'D3:4 | F#3:2 B2:2 | G2:3 B2:1 | A2:4 | F#3:4 | G3:2 B2:2 | E3:2 A2:2 | D3:3.5 r:.5', 58, 1.01)
    cellos.play(B, 'B2:2 D3:2 | C#3:3 A2:1 | B2:2 D3:2 | F#3:3 E3:1 | E3:4 | D3:2 F#3:2 | G3:2 D3:2 | E3:4', 62, 1.01)
    cellos.play(C, 'D3:1 A3:2 F#3:1 | F#3:2 D3:2 | B2:1 D3:2 G3:1 | E3:4 | F#3:2 A3:2 | B3:2 G3:2 | G3:2 E3:2 | F#3:3.5 r:.5', 74, 1.01)
    for at, notes in [(2, 'F#6:1 A6:1'), (6, 'B5:1 D6:1'), (B - 2, 'A5:.5 D6:.5 F#6:1'), (C - 1, 'E6:.5 A6:.5'), (OUTRO + 1, 'F#6:1 D6:1 B5:1'), (OUTRO + 5, 'A5:1 E6:1')]:
        chime.play(at, notes, 50)

    flute.swell((A, 70), (A + 10, 104), (A + 16, 84), (A + 20, 118), (A + 31, 60), (B, 90), (C, 90), (C + 32, 80))
    horn.swell((B, 72), (B + 12, 100), (B + 20, 84), (B + 30, 116), (C, 92), (C + 18, 112), (OUTRO, 60))
    violins.swell((C, 86), (C + 10, 108), (C + 15, 94), (C + 20, 122), (C + 28, 100), (OUTRO, 56))
    strings.swell((A + 16, 30), (B, 74), (B + 16, 92), (B + 28, 104), (C, 96), (C + 18, 116), (OUTRO - 1, 50))
    return piece

