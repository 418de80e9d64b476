"""Well: voices, a bassoon, and drops that keep the beat."""

from score import Piece, bass, chords, near

VERSE = '''D5:1 C5:.5 A4:.5 F4:1 A4:1 | G4:2 r:1 A4:1 | Bb4:1 A4:.5 G4:.5 E4:1 G4:1 | A4:3 r:1 |
           D5:1 E5:.5 F5:.5 D5:1 A4:1 | Bb4:2 G4:1 Bb4:1 | A4:1 F4:1 E4:1 C#4:1 | D4:3.5 r:.5'''
UNDER = 'Dm Gm Gm:2 C:2 F Dm Gm Dm/A:2 A7:2 Dm'
FEET = '''D3:.5 r:.5 A2:.5 r:.5 D3:.5 r:.5 F3:.5 r:.5 | G3:.5 r:.5 D3:.5 r:.5 G2:.5 r:.5 Bb2:.5 r:.5 |
          G3:.5 r:.5 Bb2:.5 r:.5 C3:.5 r:.5 E3:.5 r:.5 | F3:.5 r:.5 C3:.5 r:.5 A2:.5 r:.5 C3:.5 r:.5 |
          D3:.5 r:.5 A2:.5 r:.5 F3:.5 r:.5 A2:.5 r:.5 | G3:.5 r:.5 D3:.5 r:.5 Bb2:.5 r:.5 G2:.5 r:.5 |
          A2:.5 r:.5 D3:.5 r:.5 A2:.5 r:.5 C#3:.5 r:.5 | D3:.5 r:.5 A2:.5 r:.5 D3:1 r:1'''

DROPS, FIRST, SECOND, HUM = 0, 8, 40, 72


def compose():
    piece = Piece(88, [(0, 88), (38, 88), (40, 91), (70, 91), (72, 86), (88, 88)], seed=5)
    voice = piece.part(53, 118, 56, 115, .02)
    choir = piece.part(52, 84, 72, 115, .025)
    bassoon = piece.part(70, 104, 44, 70, .010)
    plucked = piece.part(45, 74, 84, 85, .010)
    drops = piece.part(12, 66, 90, 115)
    deep = piece.part(43, 84, 64, 90, .02)

    for at, text in [(DROPS, 'Dm Dm'), (FIRST, UNDER), (SECOND, UNDER), (HUM, 'Dm Gm Dm/A:2 A:2 Dm')]:
        for start, length, tones, low in chords(text, 4):
            start += at
            deep.note(start, length, bass(low, 31), 54, 1.02)
            for key in near(tones, 57, 3):
                plucked.note(start + 1, .4, key, 48, .5)
                if length > 2:
                    plucked.note(start + 3, .4, key, 44, .5)
                if at >= SECOND:
                    choir.note(start, length, key, 56 if at == SECOND else 68, 1.03)
            upper = near(tones, 81, 3)
            for i, beat in enumerate((.5, 2.5, 2.75)):
                if beat < length:
                    drops.note(start + beat, 1, upper[(i + int(start) // 4) % 3], 56 - 8 * i, 1)
    voice.play(FIRST, VERSE, 74, 1)
    voice.play(SECOND, VERSE, 84, 1)
    choir.play(SECOND, VERSE, 62, 1, shift=-1)
    voice.play(HUM, 'D4:2 F4:2 | G4:3 F4:1 | F4:2 C#4:2 | D4:3.5 r:.5', 66, 1.02)
    bassoon.play(FIRST, FEET, 66, .7)
    bassoon.play(SECOND, FEET, 74, .7)
    voice.swell((FIRST, 70), (FIRST + 18, 112), (FIRST + 31, 64), (SECOND, 84), (SECOND + 18, 122), (HUM, 76), (HUM + 15, 40))
    return piece
