"""Town: a jig in G for recorder and fiddle over guitar, plucked bass and a hand drum. A beat is an eighth."""

from score import Piece, bass, chords, near

TUNE = '''D5:2 B4:1 G4:2 B4:1 | D5:2 E5:1 D5:3 | E5:2 F#5:1 G5:2 E5:1 | D5:2 B4:1 A4:3 |
          D5:2 B4:1 G4:2 B4:1 | D5:2 E5:1 G5:3 | E5:1 F#5:1 E5:1 D5:1 B4:1 A4:1 | {end}'''
HALF, FULL = 'B4:2 A4:1 A4:2 r:1', 'G4:4 r:2'
TUNE_UNDER = 'G G C D G Em C:3 D:3 {end}'

TURN = '''G5:2 F#5:1 E5:2 B4:1 | D5:2 E5:1 F#5:3 | G5:2 F#5:1 E5:2 C5:1 | D5:3 B4:2 r:1 |
          C5:2 D5:1 E5:2 C5:1 | B4:2 D5:1 G5:3 | E5:1 G5:1 E5:1 D5:1 B4:1 A4:1 | {end}'''
TURN_UNDER = 'Em Bm C G Am G/B C:3 D:3 {end}'

REST = '''E5:3 G5:3 | D5:5 r:1 | C5:3 E5:3 | B4:5 r:1 | G4:3 C5:3 | B4:2 C5:1 D5:3 | E5:2 D5:1 C5:2 A4:1 | A4:3 F#4:3'''
REST_UNDER = 'C G/B Am Em C G Am7 D'

SECOND = '''B4:3 D4:3 | B4:3 G4:3 | C5:3 E5:2 C5:1 | F#4:2 G4:1 F#4:3 | B4:3 D4:3 | B4:3 E4:3 | A4:3 F#4:3 | {end}'''
SECOND_TURN = '''B4:3 G4:3 | F#4:3 A4:3 | C5:3 G4:3 | B4:3 G4:3 | A4:3 E4:3 | G4:3 B4:3 | G4:3 F#4:3 | {end}'''

BAR = 6


def compose():
    # Bars: 4 as intro, first part twice, second part twice, a quiet 8, first part, second part, 4 as outro.
    piece = Piece(64 * BAR, [(0, 252), (36 * BAR - 3, 250), (36 * BAR, 240), (43 * BAR, 238), (44 * BAR, 252), (64 * BAR, 252)], seed=9)
    recorder = piece.part(74, 106, 74, 55, .009)
    fiddle = piece.part(40, 98, 48, 60, .011)
    clarinet = piece.part(71, 88, 58, 65, .012)
    guitar = piece.part(24, 78, 40, 45, .006)
    plucked = piece.part(45, 84, 70, 50, .008)
    squeeze = piece.part(21, 66, 88, 55, .014)
    bells = piece.part(9, 66, 92, 70, .008)
    drum = piece.part(0, 84, 60, 50, .006, drums=True)

    plan = [(0, 'G C/G G C/G')]
    for start, under, end in [(4, TUNE_UNDER, 'D'), (12, TUNE_UNDER, 'G'), (20, TURN_UNDER, 'D'), (28, TURN_UNDER, 'G'), (36, REST_UNDER, ''),
                              (44, TUNE_UNDER, 'G'), (52, TURN_UNDER, 'G')]:
        plan.append((start, under.format(end=end)))
    plan.append((60, 'C G/B Am D'))

    before = None
    for bar, under in plan:
        quiet = bar == 36
        for start, length, tones, low in chords(under, BAR):
            at = bar * BAR + start
            before = near(tones, 60, 4, before)
            for beat in range(0, int(length), 3):
                # A bass note on the first beat, then two light strokes in alternating directions.
                guitar.note(at + beat, 2.6, bass(low if beat == 0 else tones[-1] if len(tones) == 3 else tones[2], 43), 70 if beat == 0 else 60, 1)
                if quiet:
                    for i, key in enumerate(before[:3]):
                        guitar.note(at + beat + i, 3 - i, key, 52 + 3 * i, 1)
                else:
                    for stroke, loud in [(1, 46), (2, 58)]:
                        keys = before if stroke == 2 else before[::-1]
                        for i, key in enumerate(keys):
                            guitar.note(at + beat + stroke + i * .05, .9, key, loud - 2 * i, .9)
                plucked.note(at + beat, 1.6, bass(low, 36) if beat == 0 else bass(tones[2], 36), 80 if beat == 0 else 66, .9)
            if bar >= 20 and not quiet or bar >= 60:
                for key in near(tones, 64, 3):
                    squeeze.note(at, length, key, 60, .94)
            elif quiet:
                for key in near(tones, 62, 3):
                    squeeze.note(at, length, key, 50, 1)

    for bar in range(64):
        at = bar * BAR
        if 36 <= bar < 43:
            continue
        full = bar >= 12
        for beat, key, loud in [(0, 64, 78), (2, 63, 40), (3, 63, 62), (5, 63, 46)] + ([(1, 63, 30), (4, 62, 34)] if full else []):
            drum.note(at + beat, .5, key, loud)
        if full:
            drum.note(at + 3, .5, 54, 44 + 8 * (bar % 4 == 3))
            if bar % 8 == 7:
                for beat in (3, 4, 5):
                    drum.note(at + beat, .5, 54, 40 + 5 * beat)

    recorder.play(4 * BAR, TUNE.format(end=HALF), 80, .88)
    recorder.play(12 * BAR, TUNE.format(end=FULL), 84, .88)
    clarinet.play(12 * BAR, SECOND.format(end='G4:4 r:2'), 62, .95)
    fiddle.play(20 * BAR, TURN.format(end='B4:2 A4:1 A4:2 r:1'), 82, .94)
    fiddle.play(28 * BAR, TURN.format(end=FULL), 86, .94)
    recorder.play(28 * BAR, SECOND_TURN.format(end='B4:4 r:2'), 66, .9, shift=1)
    clarinet.play(36 * BAR, REST, 74, 1)
    fiddle.play(36 * BAR, 'G4:6 | G4:6 | E4:6 | G4:6 | E4:6 | G4:6 | C5:3 G4:3 | F#4:3 D4:3', 50, 1.01)
    recorder.play(44 * BAR, TUNE.format(end=FULL), 86, .88)
    fiddle.play(44 * BAR, SECOND.format(end='B4:4 r:2'), 66, .94)
    recorder.play(52 * BAR, TURN.format(end=FULL), 86, .88)
    fiddle.play(52 * BAR, TURN.format(end=FULL), 80, .94)
    clarinet.play(52 * BAR, SECOND_TURN.format(end='B4:4 r:2'), 64, .95)
    # The outro leads back to the start.
    recorder.play(60 * BAR, 'E5:2 G5:1 E5:3 | D5:2 G5:1 D5:3 | C5:2 E5:1 C5:2 B4:1 | A4:3 F#4:2 r:1', 74, .9)
    for bar, notes in [(0, 'D6:3 B5:3'), (2, 'D6:2 E6:1 D6:3'), (11, 'r:3 D6:1 E6:1 F#6:1'), (19, 'r:3 G6:3'), (37, 'r:3 D6:3'), (39, 'r:3 B5:3'), (43, 'r:3 A5:1 B5:1 C6:1'), (61, 'r:3 G6:3'), (63, 'r:3 D6:3')]:
        bells.play(bar * BAR, notes, 54)

    fiddle.swell((0, 96), (20 * BAR, 92), (27 * BAR, 112), (36 * BAR, 70), (43 * BAR, 84), (44 * BAR, 92), (59 * BAR, 114), (60 * BAR, 96))
    clarinet.swell((12 * BAR, 92), (36 * BAR, 84), (39 * BAR, 108), (41 * BAR, 96), (43 * BAR, 112), (44 * BAR, 92), (60 * BAR, 96))
    return piece
