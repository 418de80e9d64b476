"""DryMere: the lake's song, slow and distant, with cor anglais, dulcimer and wind in the strings."""

from score import Piece, bass, chords, near

SONG = '''E4:1.5 A4:.5 C5:2 | B4:1 A4:.5 G4:.5 A4:2 | G4:1.5 A4:.5 E4:1 D4:1 | E4:3.5 r:.5 |
          A4:1.5 C5:.5 E5:2 | D5:1 C5:.5 A4:.5 C5:2 | B4:1 G4:1 E4:1 G#4:1 | A4:3.5 r:.5'''
UNDER = 'Am G:2 Am:2 C:2 Dm7:2 Em Am F Em:2 E:2 Am'
FAR = '''C5:3 B4:1 | A4:2 E4:2 | F4:2 A4:1 C5:1 | B4:3.5 r:.5 | C5:2 D5:1 E5:1 | D5:1.5 C5:.5 A4:2 | F4:1 A4:1 D5:1 C5:1 | B4:2 G#4:1.5 r:.5'''
FAR_UNDER = 'F Am Dm7 Em F G:2 Am:2 Dm7 Esus4:2 E:2'

WIND, A, B, LAST = 0, 8, 40, 72


def compose():
    piece = Piece(104, [(0, 72), (38, 73), (40, 70), (70, 72), (72, 75), (102, 72), (104, 72)], seed=31)
    reed = piece.part(69, 112, 56, 90, .018)
    dulcimer = piece.part(15, 92, 84, 70, .012)
    violins = piece.part(48, 96, 42, 90, .02)
    cellos = piece.part(42, 96, 78, 80, .018)
    basses = piece.part(43, 84, 70, 70, .018)
    flute = piece.part(77, 78, 88, 110, .02)
    drum = piece.part(116, 58, 62, 90, .014)

    for at, text in [(WIND, 'Am Em'), (A, UNDER), (B, FAR_UNDER), (LAST, UNDER)]:
        for start, length, tones, low in chords(text, 4):
            start += at
            cellos.note(start, length, bass(low, 40), 62, 1.02)
            basses.note(start, length, bass(low, 31), 58, 1.02)
            for key in near(tones, 64, 3):
                violins.note(start, length, key, 44 if at < B else 58, 1.03)
            steps = [bass(low, 45), *near(tones, 60, 3), *near(tones, 69, 3)[1:]]
            for i, step in enumerate([0, 1, 3, 2, 4, 3, 5, 2][:int(length * 2)]):
                if at != A or i % 4 < 3:
                    dulcimer.note(start + i * .5, 1.5, steps[step], 54 + 10 * (i == 0), 1)
    reed.play(A, SONG, 78)
    flute.play(A, 'r:14 E5:.5 D5:.5 E5:1 | r:12 | r:2 E5:.5 G#5:.5 B5:1', 56)
    violins.play(B, FAR, 72, 1.01)
    reed.play(B + 28, 'r:2 E4:1 G#4:1', 66)
    reed.play(LAST, SONG, 86)
    flute.play(LAST, SONG, 50, shift=1)
    for bar in range(2, 26):
        drum.note(bar * 4, 1, 41, 66 if bar >= 10 else 46)
        drum.note(bar * 4 + 2.5, 1, 45, 44)
        if bar >= 18:
            drum.note(bar * 4 + 3.5, .5, 45, 38)
    reed.swell((A, 74), (A + 18, 114), (A + 31, 64), (B, 80), (LAST, 84), (LAST + 18, 122), (LAST + 31, 60))
    violins.swell((WIND, 50), (WIND + 5, 84), (A, 56), (B, 78), (B + 20, 116), (LAST, 84), (LAST + 31, 50))
    return piece
