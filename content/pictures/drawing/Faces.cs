/*
 * Draws the chat emoticons as vector shapes and adds each to the atlas under a name that starts
 * with face_. Draw lists the faces; Face paints the shared head and then runs the action it was
 * given, which puts eyes, mouth and extras on top with the small helpers further down. Coordinates
 * are pixels of a 48 by 48 picture, two for each unit of height, and y grows downward.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Emoticons for the chat, 24 units high. Animated ones have a number for each frame.</summary>
public static class Faces
{
    private const int Size = 48;

    private static readonly SKColor Skin = Hex(0xffc24a), Red = Hex(0xe2503c), Tear = Hex(0x8fd4ee);

    public static void Draw(Atlas atlas)
    {
        Face(atlas, "smile", c => { Eyes(c, 0); Mouth(c, "M15 29 Q24 38 33 29"); });
        Face(atlas, "laugh", c => { Shut(c); Open(c, "M14 27 H34 Q33 39 24 39 Q15 39 14 27 Z"); });
        Face(atlas, "wink", c => { Eye(c, 17, 21); c.Line(Brush.Shape("M28 21 Q31.500 18 35 21"), 2.6f, Ink); Mouth(c, "M16 30 Q25 37 32 28"); });
        Face(atlas, "love", c => { Heart(c, 16.5f, 20, 1); Heart(c, 31.5f, 20, 1); Mouth(c, "M15 30 Q24 39 33 30"); });
        Face(atlas, "wow", c => { Eyes(c, -1); c.Fill(Brush.Oval(24, 33, 4, 5.5f), Ink); });
        Face(atlas, "sad", c => { Eyes(c, 1); Mouth(c, "M16 35 Q24 28 32 35"); });
        Face(atlas, "cry", c => { Shut(c); Mouth(c, "M17 36 Q24 30 31 36"); c.Fill(Brush.Shape("M13 24 Q9 32 13 34 Q17 32 13 24 Z"), Tear); c.Fill(Brush.Shape("M35 24 Q31 32 35 34 Q39 32 35 24 Z"), Tear); });
        Face(atlas, "angry", c => { Eyes(c, 1); c.Line(Brush.Shape("M12 15 L20 18.500 M36 15 L28 18.500"), 2.8f, Ink); Mouth(c, "M17 34 Q24 30 31 34"); }, Hex(0xf2713d));
        atlas.Add("face_heart", Size, Size, c => { c.Soft(Brush.Disc(24, 26, 15), 4, SKColors.Black.Alpha(.4)); Heart(c, 24, 22, 3.1f); });
        for (var frame = 0; frame < 4; frame++)
        {
            // A for loop has one variable for all its passes, so the action captures this copy. An
            // action that ran after the loop would otherwise see 4.
            var step = frame;
            Face(atlas, "sleep_" + frame, c =>
            {
                c.Line(Brush.Shape("M12 23 Q16 26 20 23 M27 23 Q31 26 35 23"), 2.6f, Ink);
                c.Fill(Brush.Oval(24, 33, 2.5f + step % 2, 2.5f + step % 2), Ink);
                // Frames 0 to 3 show 1, 2, 3 and 3 letters. A fourth letter would start at x 45
                // and be 6 wide, past the edge at 48.
                for (var i = 0; i <= step && i < 3; i++)
                    c.Line(Brush.Shape($"M{33 + i * 4} {13 - i * 4} h{3 + i} l-{3 + i} {4 + i} h{3 + i}"), 1.8f, Cream);
            });
        }
    }

    private static void Face(Atlas atlas, string name, Action<SKCanvas> look, SKColor? skin = null) => atlas.Add("face_" + name, Size, Size, c =>
    {
        var color = skin ?? Skin;
        using var head = Brush.Disc(24, 25, 20);
        c.Soft(Brush.Disc(24, 26.5f, 20), 2, SKColors.Black.Alpha(.45));
        // This disc is 1.5 larger than the head, so an outline of that width stays visible after
        // the next fill.
        c.Fill(Brush.Disc(24, 25, 21.5f), AmberDark.Shaded(.55));
        c.Fill(head, Brush.Around(18, 16, 32, color.Lit(.55), color, color.Shaded(.28)));
        c.Inner(head, 3, AmberDark.Alpha(.5), 0, -2);
        look(c);
    });

    private static void Eyes(SKCanvas c, float down)
    {
        Eye(c, 17, 21 + down);
        Eye(c, 31, 21 + down);
    }

    private static void Eye(SKCanvas c, float x, float y)
    {
        c.Fill(Brush.Oval(x, y, 2.8f, 3.8f), Ink);
        c.Fill(Brush.Disc(x - .9f, y - 1.5f, 1.1f), SKColors.White);
    }

    private static void Shut(SKCanvas c) => c.Line(Brush.Shape("M12 22 Q16 17 20 22 M28 22 Q32 17 36 22"), 2.6f, Ink);

    private static void Mouth(SKCanvas c, string line) => c.Line(Brush.Shape(line), 2.6f, Ink);

    private static void Open(SKCanvas c, string shape)
    {
        using var mouth = Brush.Shape(shape);
        c.Fill(mouth, Ink);
        // The clip cuts the red oval, which spans y 34 to 44, at the lower edge of the mouth near
        // 39. Restore ends it, so that later shapes are drawn whole.
        c.Save();
        c.ClipPath(mouth, antialias: true);
        c.Fill(Brush.Oval(24, 39, 7, 5), Red);
        c.Restore();
    }

    private static void Heart(SKCanvas c, float x, float y, float size)
    {
        using var heart = Brush.Shape("M0 5 C-7 0 -5 -5.500 -2 -4.500 C-1 -4.200 0 -3 0 -2.500 C0 -3 1 -4.200 2 -4.500 C5 -5.500 7 0 0 5 Z");
        // Scale first, then move: the other way round, x and y would be multiplied by size too.
        heart.Transform(SKMatrix.CreateScale(size, size).PostConcat(SKMatrix.CreateTranslation(x, y)));
        c.Fill(heart, Brush.Down(y - 5 * size, y + 5 * size, Red.Lit(.35), Red.Shaded(.15)));
    }
}
