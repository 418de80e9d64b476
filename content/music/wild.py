"""Wild: horns over driving strings and drums, a quiet part in the middle, then all together."""

from score import Piece, after, bass, chords, near

CALL = '''E4:1 B4:2 A4:.5 B4:.5 | G4:2 E4:1 G4:1 | D5:2.5 B4:.5 G4:1 | A4:3 F#4:.5 G4:.5 |
          B4:1 E5:2 D5:.5 B4:.5 | C5:2 G4:1 C5:1 | E5:1.5 D5:.5 C5:1 A4:1 | B4:3.5 r:.5'''
CALL_UNDER = 'Em C G D Em C Am Bsus4:2 B:2'

OPEN = '''E5:1.5 D5:.5 C5:1 G5:1 | F#5:2.5 E5:.5 D5:1 | D5:1.5 E5:.5 B4:1 G5:1 | G5:1 F#5:.5 E5:.5 B4:2 |
          E5:1.5 D5:.5 C5:1 G5:1 | A5:2 F#5:1 D5:1 | C5:1 E5:1 A5:1 G5:1 | F#5:2 D#5:1.5 r:.5'''
OPEN_UNDER = 'C D G/B Em C D Am7 Bsus4:2 B:2'

BELOW = '''G4:2 E4:2 | E4:3 C4:1 | B3:2 D4:2 | F#4:2 D4:2 | G4:2 B4:2 | E4:2 G4:2 | A4:2 E4:2 | E4:2 D#4:1.5 r:.5'''
RUNS = '''r:2 E5:.5 F#5:.5 G5:.5 B5:.5 | C6:1 r:3 | r:2 G5:.5 A5:.5 B5:.5 D6:.5 | A5:1 r:3 |
          r:2 B5:.5 A5:.5 G5:.5 F#5:.5 | E5:1 r:3 | r:1 A5:.5 B5:.5 C6:.5 B5:.5 A5:.5 G5:.5 | F#5:1 E5:1 D#5:1 r:1'''

INTRO, A, AGAIN, B, CLEARING, LAST, OUTRO = 0, 16, 48, 80, 112, 128, 160


def compose():
    piece = Piece(168, [(0, 112), (111, 111), (112, 104), (126, 100), (128, 113), (168, 112)], seed=12)
    horns = piece.part(60, 100, 46, 70, .012)
    trumpets = piece.part(56, 96, 78, 70, .010)
    violins = piece.part(48, 108, 42, 65, .012)
    violas = piece.part(48, 118, 70, 60, .007)
    cellos = piece.part(42, 124, 84, 60, .008)
    basses = piece.part(43, 84, 80, 55, .012)
    flute = piece.part(73, 80, 58, 70, .010)
    oboe = piece.part(68, 78, 66, 75, .012)
    harp = piece.part(46, 80, 40, 70)
    choir = piece.part(52, 58, 64, 90, .02)
    kettle = piece.part(47, 92, 60, 70, .008)
    great = piece.part(116, 88, 64, 75, .008)
    kit = piece.part(0, 66, 64, 60, .006, drums=True)

    plan = [(INTRO, 'Em Em C D'), (A, CALL_UNDER), (AGAIN, CALL_UNDER), (B, OPEN_UNDER), (CLEARING, 'C G/B Am7 Bsus4:2 B:2'), (LAST, CALL_UNDER), (OUTRO, 'Em D')]
    for section, under in plan:
        calm = section == CLEARING
        for start, length, tones, low in chords(under, 4):
            at = section + start
            strong = 80 if section == INTRO else 76 if section == A else 82 if section < LAST else 88
            if calm:
                tones_up = near(tones, 64, 4)
                for i in range(int(length * 2)):
                    harp.note(at + i * .5, 2.5, [bass(low, 40), *tones_up, tones_up[2], tones_up[1], tones_up[0]][i % 8], 74 + 6 * (i == 0), 1)
                for key in near(tones, 60, 3):
                    violins.note(at, length, key, 62, 1.02)
                basses.note(at, length, bass(low, 31), 56, 1)
                continue
            # The rhythm of the piece: eighths with accents on 1, 4 and 7, and sixteenths into the next bar.
            root, upper = bass(low, 40), near(tones, 57, 3)
            pattern = [root, upper[1], upper[0], root, upper[1], upper[2], root, upper[1]]
            for i in range(int(length * 2)):
                accent = 14 if i in (0, 3, 6) else 0
                cellos.note(at + i * .5, .5, pattern[i], strong + accent, .62)
                violas.note(at + i * .5, .5, pattern[i] + 12 if pattern[i] != root else upper[2], strong - 10 + accent, .55)
                if i == 7 and section >= AGAIN:
                    violas.note(at + 3.75, .25, upper[2], strong, .6)
            basses.note(at, length, bass(low, 31), strong + 4, .95)
            if section >= B:
                for key in near(tones, 65, 3):
                    choir.note(at, length, key, 70 if section < LAST else 82, 1.01)
            if section in (AGAIN, B, LAST):
                for key in near(tones, 55, 3):
                    trumpets.note(at, min(length, 1), key + 12, 48 if section < LAST else 58, .5)

    horns.play(INTRO + 8, 'r:1 E4:1 G4:1 B4:1 | A4:2 F#4:1 D4:1', 82)
    horns.play(A, CALL, 88)
    oboe.play(A, BELOW, 58)
    violins.play(AGAIN, CALL, 86, 1, shift=1)
    horns.play(AGAIN, BELOW, 64)
    flute.play(AGAIN, RUNS, 74, .85)
    violins.play(B, OPEN, 90, 1)
    violins.play(B + 16, after(OPEN, 16), 78, 1, shift=1)
    horns.play(B, 'C4:2 E4:2 | D4:2 F#4:2 | G4:3 D4:1 | B3:2 E4:2 | G4:2 E4:2 | F#4:2 A4:2 | A4:2 C5:2 | B4:3.5 r:.5', 82)
    oboe.play(CLEARING, 'E5:1.5 D5:.5 C5:2 | D5:1.5 B4:.5 G4:2 | C5:1 E5:1 G5:1 E5:1 | F#5:2 D#5:1.5 r:.5', 84, 1)
    flute.play(CLEARING, 'r:2 G5:.5 A5:.5 C6:1 | r:2 D6:.5 B5:.5 G5:1 | r:4 | r:2 F#5:.5 G5:.5 A5:.5 B5:.5', 72, .95)
    horns.play(LAST, CALL, 100)
    violins.play(LAST, CALL, 92, 1, shift=1)
    trumpets.play(LAST + 16, after(CALL, 16), 84)
    flute.play(LAST, RUNS, 80, .85)
    horns.play(OUTRO, 'E4:1 B4:3 | A4:2 F#4:1.5 r:.5', 80)

    bars = [b for b in range(42) if not CLEARING <= b * 4 < LAST]
    for bar in bars:
        at, big = bar * 4, bar * 4 >= AGAIN
        for beat, loud in [(0, 92), (1.5, 62), (3, 76)] + ([(2.5, 50), (3.5, 58)] if big else []):
            great.note(at + beat, .5, 48 if beat else 43, loud - (0 if big else 8))
        if at >= A:
            for i in range(8):
                kit.note(at + i * .5, .25, 70, 34 + 12 * (i in (0, 3, 6)))
        if bar % 8 == 3 and big:
            for i in range(8):
                great.note(at + 2 + i * .25, .25, 50, 44 + 6 * i)
    for at in (A, AGAIN, B, LAST):
        kettle.play(at, 'E2:1', 96)
        kit.note(at, 3, 49, 64 if at > A else 44)
    for start, root in [(AGAIN - 2, 'B1'), (B - 2, 'B1'), (LAST - 3, 'B1'), (OUTRO + 6, 'D2')]:
        for i in range(16 if start != LAST - 3 else 24):
            kettle.play(start + i / 8, f'{root}:.125', 34 + 56 * i / 24)

    horns.swell((0, 90), (A, 98), (A + 18, 118), (AGAIN - 1, 96), (AGAIN, 100), (B + 28, 112), (CLEARING, 80), (LAST, 112), (LAST + 18, 127), (OUTRO, 108), (OUTRO + 7, 84))
    violins.swell((0, 100), (AGAIN, 96), (AGAIN + 18, 114), (B, 104), (B + 22, 124), (CLEARING - 1, 90), (CLEARING, 74), (CLEARING + 12, 92), (LAST, 108), (LAST + 18, 124), (OUTRO, 90))
    oboe.swell((A, 84), (CLEARING, 86), (CLEARING + 10, 116), (LAST - 1, 84))
    return piece
