"""Belfry: a waltz in C minor with music box, bells and organ."""

from score import Piece, bass, chords, near

DANCE = '''G4:1 C5:1 Eb5:1 | D5:2 B4:1 | C5:1 Eb5:1 G5:1 | F5:2 D5:1 | Eb5:1 C5:1 Ab4:1 | G4:1 F4:1 Ab4:1 | G4:1 D5:1 B4:1 | C5:3 |
           G5:1 Eb5:1 C5:1 | D5:2 G5:1 | Ab5:1 G5:1 Eb5:1 | F5:2 Bb4:1 | Eb5:1 D5:1 C5:1 | Ab4:1 C5:1 F5:1 | F5:1 D5:1 B4:1 | C5:2.5 r:.5'''
UNDER = 'Cm G/B Cm Bb Ab Fm G7 Cm Cm G/B Ab Bb Cm Fm G7 Cm'
TOWER = '''Eb4:3 | G4:3 | Ab4:2 F4:1 | G4:3 | C5:3 | Ab4:2 C5:1 | B4:2 D5:1 | G4:2.5 r:.5'''
TOWER_UNDER = 'Ab Eb/G Fm G Cm Ab G7 G'

TURN, A, B, LAST = 0, 12, 60, 84


def compose():
    piece = Piece(132, [(0, 108), (58, 108), (60, 100), (82, 102), (84, 112), (128, 110), (132, 108)], seed=13)
    box = piece.part(10, 108, 78, 95, .010)
    bells = piece.part(14, 84, 46, 115, .012)
    organ = piece.part(19, 58, 64, 90, .014)
    strings = piece.part(44, 74, 44, 85, .02)
    plucked = piece.part(45, 104, 74, 70, .010)
    cellos = piece.part(42, 98, 84, 75, .016)
    voices = piece.part(52, 66, 58, 110, .03)

    for at, text in [(TURN, 'Cm Cm G7 G7'), (A, UNDER), (B, TOWER_UNDER), (LAST, UNDER)]:
        for start, length, tones, low in chords(text, 3):
            start += at
            cellos.note(start, 1, bass(low, 36), 74 if at != B else 60, .8 if at != B else 3)
            for key in near(tones, 60, 3):
                if at != B:
                    plucked.note(start + 1, .5, key, 54, .5)
                    plucked.note(start + 2, .5, key, 50, .5)
                if at >= B:
                    organ.note(start, length, key, 60, 1.01)
                if at == LAST:
                    strings.note(start, length, key + 12, 56, 1.01)
    box.play(A, DANCE, 76, 1)
    cellos.play(B, TOWER, 78, 1.02)
    voices.play(B, TOWER, 70, 1.02, shift=1)
    box.play(LAST, DANCE, 84, 1, shift=1)
    voices.play(LAST, DANCE, 60, 1)
    for at, notes in [(0, 'C4:3'), (6, 'G4:3'), (A + 21, 'C4:3'), (A + 45, 'G3:3'), (B, 'Ab3:3 G3:3 F3:3 G3:3 C4:3 Ab3:3 G3:6'), (LAST, 'C4:3'), (LAST + 12, 'Ab3:3'), (LAST + 24, 'C4:3'), (LAST + 45, 'C4:3')]:
        bells.play(at, notes, 74, 1.5)
    organ.swell((B, 50), (B + 18, 104), (LAST, 70), (LAST + 36, 100), (LAST + 47, 40))
    return piece
