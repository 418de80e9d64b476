"""Forest: clarinet and plucked strings, with flutes that answer from a distance."""

from score import Piece, bass, chords, near

ASK = '''D4:1 F4:.5 G4:.5 A4:2 | C5:1 B4:.5 G4:.5 A4:2 | F4:1 G4:.5 A4:.5 G4:1 E4:1 | D4:3 r:1 |
         A4:1 C5:.5 D5:.5 E5:2 | D5:1 C5:.5 A4:.5 B4:2 | G4:1 A4:.5 F4:.5 E4:1 C4:1 | D4:3.5 r:.5'''
ASK_UNDER = 'Dm Am7 F:2 C:2 Dm Am G/B C Dm'

GLADE = '''A4:2 C5:1 D5:1 | E5:1.5 D5:.5 C5:2 | D5:1 F5:1 E5:.5 D5:.5 A4:1 | Bb4:2 A4:2 |
           G4:1 Bb4:1 D5:2 | C5:1 A4:1 E4:2 | F4:1 D4:1 Bb4:2 | A4:2 E4:1 C#4:1'''
GLADE_UNDER = 'F C/E Dm Bb Gm7 Am7 Bb Asus4:2 A:2'

ANSWER = '''r:3 E5:.5 F5:.5 | G5:1 E5:1 r:2 | r:3 G5:.5 A5:.5 | F5:1 D5:1 r:2 | r:4 | r:3 D5:.5 E5:.5 | G5:1 E5:1 r:2 | r:1 A5:.5 F5:.5 D5:1 r:1'''

INTRO, A, B, LAST = 0, 16, 48, 80


def compose():
    piece = Piece(112, [(0, 84), (46, 84), (48, 80), (78, 82), (80, 86), (108, 86), (112, 84)], seed=21)
    clarinet = piece.part(71, 104, 54, 75, .014)
    flutes = piece.part(73, 84, 84, 95, .016)
    plucked = piece.part(45, 112, 44, 60, .010)
    harp = piece.part(46, 84, 74, 80)
    strings = piece.part(48, 84, 66, 85, .02)
    basses = piece.part(43, 78, 78, 60, .016)
    voices = piece.part(53, 54, 60, 100, .03)
    wood = piece.part(115, 54, 88, 90, .012)

    for at, text in [(INTRO, 'Dm Am7 Dm Am7'), (A, ASK_UNDER), (B, GLADE_UNDER), (LAST, ASK_UNDER)]:
        for start, length, tones, low in chords(text, 4):
            start += at
            steps = [bass(low, 38), *near(tones, 57, 3)]
            for i, step in enumerate([0, 2, 1, 3, 0, 3, 1, 2][:int(length * 2)]):
                # Leaves out some notes in every second bar.
                if not (int(start) // 4 % 2 and i in (3, 6)):
                    plucked.note(start + i * .5, .4, steps[step], 66 + 12 * (i == 0), .5)
            for key in near(tones, 62, 3):
                strings.note(start, length, key, 46 if at < B else 58, 1.02)
            if at >= B:
                basses.note(start, length, bass(low, 31), 62, 1)
            if at in (INTRO, B):
                for i, key in enumerate(near(tones, 69, 4)):
                    harp.note(start + i * .25, length, key, 56, 1)
            if at != A:
                voices.note(start, length, near(tones, 64, 3)[1], 54, 1.02)
    clarinet.play(A, ASK, 76)
    flutes.play(A, ANSWER, 58)
    flutes.play(B, GLADE, 70)
    clarinet.play(B, 'F3:2 A3:2 | G3:3 E3:1 | F3:4 | D3:2 F3:2 | G3:4 | E3:2 A3:2 | D3:2 F3:2 | E3:4', 60)
    clarinet.play(LAST, ASK, 84)
    flutes.play(LAST, ASK, 54, shift=1)
    for bar in range(0, 28, 2):
        for beat in (1.5, 1.75, 3.5):
            wood.note(bar * 4 + beat, .25, 60 + bar % 5, 46)
    clarinet.swell((A, 76), (A + 18, 112), (A + 31, 70), (B, 70), (LAST, 84), (LAST + 18, 118), (LAST + 31, 66))
    strings.swell((INTRO, 50), (B, 80), (B + 20, 108), (LAST, 90), (LAST + 31, 56))
    return piece
