/*
 * Builds the outline of a word from drawn letters as one path, and tells how wide that word is.
 * Write looks up each character in a table of drawing functions, scales the letter to the wanted
 * size and moves on by Advance. Measure adds up the same advances, so both need the same size and
 * gap to agree. The table combines stems, slants, arms and serifs with Join and takes out the
 * inside of bowls with Cut. A character missing from the table makes both methods throw.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>The letters of the logo: wide stems, thin lines and serifs.</summary>
public static class Lettering
{
    /// <summary>
    /// Letters are drawn with y from 0 at the top down to this value at the base line; dividing a
    /// size by it gives the scale.
    /// </summary>
    private const float Height = 100;

    /// <summary>Shape and width of each letter, for a cap height of 100. The first letter of the logo is taller.</summary>
    private static readonly Dictionary<char, (Func<SKPath> Draw, float Width)> Letters = new()
    {
        ['D'] = (() => Join(Stem(6, 17), Cut(Shape("M10 0 H40 C78 0 98 20 98 50 C98 80 78 100 40 100 H10 Z"), Shape("M14 6 H38 C64 6 79 22 79 50 C79 78 64 94 38 94 H14 Z"))), 104),
        ['A'] = (() => Join(Slant(50, -4, 14, 100, 7), Slant(48, -4, 88, 100, 19), Shape("M27 66 H74 V71.5 H25 Z"), Foot(6, 30, 100), Foot(70, 106, 100)), 108),
        ['W'] = (() => Join(Slant(17, 0, 48, 104, 19), Slant(80, 0, 48, 104, 7), Slant(74, 0, 104, 104, 19), Slant(136, 0, 105, 104, 7), Head(-2, 34, 0), Head(58, 92, 0), Head(122, 150, 0)), 146),
        ['N'] = (() => Join(Slant(14, 0, 14, 100, 7.5f), Slant(14, 0, 88, 104, 20), Slant(92, 0, 92, 104, 7.5f), Head(-2, 18, 0), Foot(2, 27, 100), Head(79, 106, 0)), 108),
        ['M'] = (() => Join(Slant(20, 0, 13, 100, 7.5f), Slant(22, 0, 62, 102, 18), Slant(104, 0, 62, 102, 7), Slant(106, 0, 114, 100, 18), Head(4, 26, 0), Head(100, 124, 0), Foot(1, 26, 100), Foot(97, 131, 100)), 132),
        ['E'] = (() => Join(Stem(6, 17), Arm(0, false), Arm(47, false, true), Arm(94, true)), 78),
        ['R'] = (() => Join(Stem(6, 17), Cut(Shape("M10 0 H42 C68 0 80 11 80 28 C80 45 66 55 42 55 H10 Z"), Shape("M14 6 H40 C56 6 62 14 62 28 C62 42 54 49 40 49 H14 Z")), Shape("M36 52 H56 L84 90 C88 95 92 98 100 99 V102 C90 104 80 103 74 96 Z")), 100),
    };

    /// <summary>Returns the outline of a word that starts at x on the base line.</summary>
    public static SKPath Write(string word, float x, float baseline, float size, float gap = 9)
    {
        // Even-odd filling leaves an area empty where two letters cover it, so kerned letters must
        // not overlap.
        using var all = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        var scale = size / Height;
        for (var i = 0; i < word.Length; i++)
        {
            // The table holds functions, not paths, so each use gets a new path that can be
            // transformed and disposed here.
            using var path = Letters[word[i]].Draw();
            path.Transform(SKMatrix.CreateTranslation(x, baseline - size).PreConcat(SKMatrix.CreateScale(scale, scale)));
            all.AddPath(path);
            x += Advance(word, i, gap) * scale;
        }
        return all.Detach();
    }

    /// <summary>
    /// The gap after the last letter is taken off again. "AW" at size 50 gives (97 + 155 - 9) * 50
    /// / 100 = 121.5.
    /// </summary>
    public static float Measure(string word, float size, float gap = 9) => (Enumerable.Range(0, word.Length).Sum(i => Advance(word, i, gap)) - gap) * size / Height;

    /// <summary>Distance from the left edge of a letter to that of the next one, with kerning for A and W.</summary>
    private static float Advance(string word, int at, float gap) =>
        Letters[word[at]].Width + gap - (word[at] == 'A' && at + 1 < word.Length && word[at + 1] == 'W' ? 20 : 0);

    /// <summary>
    /// The serifs reach 8 past both sides, so Stem(6, 17) covers -2 to 31 and starts left of the
    /// letter's origin.
    /// </summary>
    private static SKPath Stem(float x, float width) => Join(
        Box(x, 0, width, Height), Head(x - 8, x + width + 8, 0), Foot(x - 8, x + width + 8, Height));

    /// <summary>A straight stem between two heights; x is its middle.</summary>
    private static SKPath Slant(float fromX, float fromY, float toX, float toY, float width) =>
        Corners(fromX - width / 2, fromY, fromX + width / 2, fromY, toX + width / 2, toY, toX - width / 2, toY);

    /// <summary>
    /// The serif grows downwards from y, into the letter.
    /// </summary>
    private static SKPath Head(float left, float right, float y) => Serif(left, right, y, 1);

    /// <summary>
    /// The same serif upside down: at y 100 its wide part ends at 87.
    /// </summary>
    private static SKPath Foot(float left, float right, float y) => Serif(left, right, y, -1);

    /// <summary>A serif: thin at its ends and wider at the stem.</summary>
    private static SKPath Serif(float left, float right, float y, int inward)
    {
        var middle = (left + right) / 2;
        // Invariant formatting keeps the decimal point; a culture with decimal commas would break
        // the path data.
        return Shape(FormattableString.Invariant(
            $"M{left} {y - 1.2 * inward} Q{middle} {y + 1.5 * inward} {right} {y - 1.2 * inward} L{right - 1} {y + 2.6 * inward} Q{right - 7} {y + 4.5 * inward} {middle + (right - left) * .22} {y + 13 * inward} H{middle - (right - left) * .22} Q{left + 7} {y + 4.5 * inward} {left + 1} {y + 2.6 * inward} Z"));
    }

    /// <summary>
    /// One arm of the E. It starts at x 14, inside the stem that ends at 23, so the union leaves no
    /// seam.
    /// </summary>
    private static SKPath Arm(float y, bool longer, bool middle = false)
    {
        var end = longer ? 76f : middle ? 54 : 70;
        var bar = Box(14, y, end - 14, 6);
        var (up, down) = middle ? (-8f, 14f) : longer ? (-15f, 6f) : (0f, 21f);
        // Arms other than the middle one pass the bar a second time, which leaves the union
        // unchanged.
        return Join(bar, Shape(FormattableString.Invariant($"M{end - 13} {y + (longer ? 0 : 6)} Q{end - 3} {y + (longer ? -2 : 8)} {end - 2} {y + (longer ? up : down)} H{end + 1} L{end + (longer ? 2 : 0)} {y + (longer ? 6 : middle ? up : 0)} H{end - 13} Z")),
            middle ? Shape(FormattableString.Invariant($"M{end - 13} {y} Q{end - 3} {y - 2} {end - 2} {y + up} H{end + 1} V{y + 6} H{end - 13} Z")) : bar);
    }

    /// <summary>
    /// The hole is really removed from the outline, so a stem joined later can cover part of it
    /// again, as in D and R.
    /// </summary>
    private static SKPath Cut(SKPath whole, SKPath hole) => whole.Op(hole, SKPathOp.Difference);

    /// <summary>
    /// Merges overlapping parts into one outline. Without the union, crossing strokes would turn
    /// into holes under the even-odd fill in Write. At least one part is needed, and a single part
    /// is returned as it is, not copied.
    /// </summary>
    private static SKPath Join(params ReadOnlySpan<SKPath> parts)
    {
        var whole = parts[0];
        foreach (var part in parts[1..])
            whole = whole.Op(part, SKPathOp.Union);
        return whole;
    }
}
