/*
 * Paints the backgrounds and frames of the interface and adds each to the atlas, many with a
 * Border for the edge parts that are not stretched. Draw composes them in actions from shared
 * helpers: Plate lays outline, gold and body, Light adds depth, Corners adds ornaments, and Card,
 * Halo, Ring and Sheet make whole pieces. Later shapes cover earlier ones, so the order of the
 * calls decides what stays visible. Corner ornaments have to fit within the Border, or they are
 * stretched with the window.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Backgrounds of windows, panels, slots and rows: dark slate with a thin gold edge, and parchment for long texts.</summary>
public static class Frames
{
    /// <summary>Backgrounds that the game loads as single pictures. Their names contain their size in interface units.</summary>
    public static void Plates(Atlas atlas) =>
        atlas.Add("Item_bak280x87", 560, 174, c => Card(c, 560, 174, SlateLight.Alpha(.62), Slate.Alpha(.62), GoldDark.Alpha(.55)));

    public static void Draw(Atlas atlas)
    {
        // The ornaments of Corners start at 13 and run 34, to 47, so borders of 48 hold them.
        // Below the title band they start 88 lower and end at 135, within the 140.
        atlas.Add("window", 320, 320, new Border(48, 48, 140, 48), c =>
        {
            Plate(c, 320, 320, 18, 3, SlateLight.Mix(Slate, .45), Slate, SlateDark);
            using var inside = Box(7, 7, 306, 306, 12);
            // The clip trims the square band, the blurred glow and the line to the rounded inside.
            // The body of this plate starts at 2 + 3 + 1.5 = 6.5, so the box at 7 lies just within
            // it.
            c.Save();
            c.ClipPath(inside, antialias: true);
            using var band = Box(7, 7, 306, 81);
            c.Fill(band, Down(7, 88, SlateLight.Lit(.10), SlateLight.Mix(Slate, .55)));
            using var glow = Oval(160, 4, 150, 60);
            c.Soft(glow, 26, AmberLight.Alpha(.16));
            using var shade = Box(7, 91, 306, 12);
            c.Fill(shade, Down(91, 103, Night.Alpha(.5), Night.Alpha(0)));
            using var line = Box(7, 88, 306, 3);
            c.Fill(line, Down(88, 91, Gold, GoldDark));
            c.Restore();
            Light(c, inside);
            Corners(c, 320, 320, 88);
        });
        atlas.Add("panel", 192, 192, Border.All(32), c =>
        {
            Plate(c, 192, 192, 14, 2.5f, SlateLight.Mix(Slate, .6), Slate, SlateDark);
            using var inside = Box(6, 6, 180, 180, 9);
            Light(c, inside);
        });
        atlas.Add("modal", 320, 320, Border.All(56), c =>
        {
            Plate(c, 320, 320, 18, 4, SlateLight.Mix(Slate, .3), Slate, SlateDark);
            using var inside = Box(8, 8, 304, 304, 11);
            Light(c, inside);
            Corners(c, 320, 320, 0);
        });
        atlas.Add("inset", 128, 128, Border.All(20), c => Hollow(c, 128, 128, 10, SlateDark.Shaded(.25).Alpha(.82)));
        atlas.Add("tooltip", 128, 128, Border.All(24), c =>
        {
            using var edge = Box(1, 1, 126, 126, 10);
            c.Fill(edge, Night.Alpha(.9));
            using var rim = Box(2.5f, 2.5f, 123, 123, 9);
            c.Line(rim, 2, Down(2, 126, GoldLight.Alpha(.75), Gold.Alpha(.6), GoldDark.Alpha(.8)));
            using var body = Box(4, 4, 120, 120, 7);
            c.Fill(body, Down(4, 124, Hex(0x1b2c31).Alpha(.96), Hex(0x101b1f).Alpha(.96)));
        });
        atlas.Add("glass", 128, 128, Border.All(24), c =>
        {
            using var body = Box(1, 1, 126, 126, 12);
            c.Fill(body, Night.Alpha(.52));
            using var rim = Box(2, 2, 124, 124, 11);
            c.Line(rim, 1.5f, Down(2, 126, GoldLight.Alpha(.34), Gold.Alpha(.16)));
        });
        atlas.Add("parchment", 256, 256, Border.All(44), Sheet);
        atlas.Add("card", 160, 128, Border.All(24), c => Card(c, 160, 128, SlateLight.Alpha(.62), Slate.Alpha(.62), GoldDark.Alpha(.55)));
        atlas.Add("card_hover", 160, 128, Border.All(24), c => Card(c, 160, 128, SlateLight.Lit(.14).Alpha(.85), SlateLight.Alpha(.7), Gold.Alpha(.8)));
        atlas.Add("card_on", 160, 128, Border.All(24), c =>
        {
            Card(c, 160, 128, Hex(0x7a5a2c).Alpha(.92), Hex(0x4a3a24).Alpha(.92), AmberLight);
            using var inside = Box(5, 5, 150, 118, 8);
            c.Inner(inside, 9, AmberLight.Alpha(.45));
        });
        atlas.Add("slot", 144, 144, Border.All(24), c =>
        {
            Hollow(c, 144, 144, 12, Hex(0x0f1b1f).Alpha(.9));
            using var rim = Box(3, 3, 138, 138, 10);
            c.Line(rim, 2, Down(3, 141, SlateLight.Alpha(.8), GoldDark.Mix(SlateLight, .35), GoldDark.Mix(Gold, .35)));
        });
        // Halo paints only strokes, so the middle stays clear and the picture can lie over a slot
        // of the same size.
        atlas.Add("slot_on", 144, 144, Border.All(28), c => Halo(c, 144, 12, AmberLight, Amber, 5));
        atlas.Add("slot_hover", 144, 144, Border.All(28), c => Halo(c, 144, 12, Cream, GoldLight, 3));
        atlas.Add("header", 256, 56, Border.Sides(60, 20), c =>
        {
            using var band = Box(0, 2, 256, 52);
            c.Fill(band, Across(0, 256, SlateLight.Alpha(0), SlateLight.Alpha(.8), SlateLight.Alpha(.8), SlateLight.Alpha(0)));
            foreach (var y in new[] { 0, 54 })
            {
                using var line = Box(0, y, 256, 2);
                c.Fill(line, Across(0, 256, Gold.Alpha(0), Gold.Alpha(.9), Gold.Alpha(.9), Gold.Alpha(0)));
            }
        });
        atlas.Add("notice", 512, 72, Border.Sides(200, 24), c =>
        {
            using var band = Box(0, 0, 512, 72);
            c.Fill(band, Across(0, 512, Night.Alpha(0), Night.Alpha(.72), Night.Alpha(.72), Night.Alpha(0)));
            foreach (var y in new[] { 1, 69 })
            {
                using var line = Box(0, y, 512, 2);
                c.Fill(line, Across(0, 512, Gold.Alpha(0), GoldLight.Alpha(.85), GoldLight.Alpha(.85), Gold.Alpha(0)));
            }
        });
        atlas.Add("shadow", 160, 160, Border.All(64), c =>
        {
            using var body = Box(36, 36, 88, 88, 18);
            c.Soft(body, 15, Hex(0x04090b).Alpha(.72));
        });
        // An overlay for the whole screen: transparent in the middle, opaque at the edges.
        atlas.Add("edge", 256, 256, Border.All(120), c =>
        {
            // Strokes 1.2 wide and 1 apart overlap a little and leave no gaps. The opacity falls
            // with the square of the distance: .9 at the rim, .225 at frame 60 and almost 0 at
            // frame 119.
            for (var i = 0; i < 120; i++)
            {
                using var frame = Box(i + .5f, i + .5f, 255 - 2 * i, 255 - 2 * i, 0);
                var part = 1 - i / 120f;
                c.Line(frame, 1.2f, SKColors.White.Alpha(part * part * .9f));
            }
        });
        // The radius is 2 less than the centre, because the dark outline of the ring reaches 1.5
        // beyond the radius.
        atlas.Add("portrait", 176, 176, c => Ring(c, 88, 86, 10));
        atlas.Add("skill_slot", 144, 144, c =>
        {
            using var well = Disc(72, 72, 68);
            c.Fill(well, Around(72, 60, 80, Hex(0x20343a).Alpha(.92), Hex(0x0b1518).Alpha(.95)));
            Ring(c, 72, 70, 7);
        });
        atlas.Add("map_frame", 384, 384, c => Ring(c, 192, 189, 13));
        atlas.Add("black_bak", 8, 8, c => c.Clear(SKColors.Black));
        // Clear sets the pixels instead of blending them, so the picture has exactly this opacity.
        atlas.Add("modal_bak", 8, 8, c => c.Clear(Hex(0x05090c).Alpha(.66)));
        atlas.Add("white", 8, 8, c => c.Clear(SKColors.White));
    }

    /// <summary>Draws a background with a dark outline, a gold edge and a dark inner line.</summary>
    private static void Plate(SKCanvas c, float w, float h, float radius, float gold, params SKColor[] body)
    {
        // Each box is filled whole and the next, smaller one covers its middle, so that a ring of
        // each remains. For the window (radius 18, gold 3) the boxes start at .5, 2, 5 and 6.5,
        // which leaves a gold ring 3 wide, and the last two radii are 13.5 and 12. The radius has
        // to stay above 3 + gold, or the innermost one drops below zero.
        using var edge = Box(.5f, .5f, w - 1, h - 1, radius);
        c.Fill(edge, Night.Alpha(.92));
        using var rim = Box(2, 2, w - 4, h - 4, radius - 1.5f);
        c.Fill(rim, Brushed(2, h - 2));
        var inset = 2 + gold;
        using var seam = Box(inset, inset, w - 2 * inset, h - 2 * inset, radius - inset + .5f);
        c.Fill(seam, Night);
        inset += 1.5f;
        using var inside = Box(inset, inset, w - 2 * inset, h - 2 * inset, radius - inset + .5f);
        c.Fill(inside, Down(inset, h - inset, body));
    }

    /// <summary>Brushed gold: light and dark alternate slowly around the frame.</summary>
    public static SKShader Brushed(float top, float bottom) =>
        Down(top, bottom, GoldLight, Gold.Lit(.15), Gold, GoldDark.Mix(Gold, .35), Gold, GoldDark.Mix(Gold, .5), GoldDark);

    /// <summary>
    /// Gives a body depth with three inner effects: a thin bright line moved down by 2, which shows
    /// at the top edge, an even glow all round, and a shade moved up by 5, which shows at the
    /// bottom.
    /// </summary>
    private static void Light(SKCanvas c, SKPath inside)
    {
        c.Inner(inside, 1.2f, SlateGlow.Lit(.3).Alpha(.55), 0, 2);
        c.Inner(inside, 14, SlateGlow.Alpha(.17));
        c.Inner(inside, 9, Night.Alpha(.4), 0, -5);
    }

    /// <summary>Draws a thin line inside the frame, with a step and a small gold dot at each corner.</summary>
    private static void Corners(SKCanvas c, float w, float h, float top)
    {
        const float inset = 13, step = 11, arm = 34;
        // top moves only the upper two corners, down past a title band: for the window the upper
        // left one is at 13, 101. The signs sx and sy point from each corner to the middle, so one
        // path serves all four.
        var (l, t, r, b) = (inset, top + inset, w - inset, h - inset);
        foreach (var (x, y, sx, sy) in new[] { (l, t, 1, 1), (r, t, -1, 1), (l, b, 1, -1), (r, b, -1, -1) })
        {
            using var builder = new SKPathBuilder();
            // In that corner the line goes from 47, 101 to 24, 101, then by 24, 112 and 13, 112 to
            // 13, 135. The step leaves a notch of 11 by 11 for the diamond.
            builder.MoveTo(x + sx * arm, y);
            builder.LineTo(x + sx * step, y);
            builder.LineTo(x + sx * step, y + sy * step);
            builder.LineTo(x, y + sy * step);
            builder.LineTo(x, y + sy * arm);
            using var line = builder.Detach();
            // The gradient is centred on the corner and reaches zero opacity at 34, the length of
            // the arms, so that both ends fade out.
            c.Line(line, 2, SKShader.CreateRadialGradient(new SKPoint(x, y), arm, [Gold, Gold.Alpha(.8), Gold.Alpha(0)], [0, .4f, 1], SKShaderTileMode.Clamp));
            Diamond(c, x + sx * 3.5f, y + sy * 3.5f, 4.5f);
        }
    }

    public static void Diamond(SKCanvas c, float x, float y, float size)
    {
        // The class name is needed: Corners alone would mean the method of this class, which hides
        // the imported one. The dark shape is 1.5 larger at each point and leaves an outline.
        using var under = Brush.Corners(x, y - size - 1.5f, x + size + 1.5f, y, x, y + size + 1.5f, x - size - 1.5f, y);
        c.Fill(under, Night.Alpha(.7));
        using var stone = Brush.Corners(x, y - size, x + size, y, x, y + size, x - size, y);
        c.Fill(stone, Down(y - size, y + size, GoldLight, Gold, GoldDark));
    }

    /// <summary>Draws a recessed area: a shadow at the top edge and a thin light at the bottom edge.</summary>
    public static void Hollow(SKCanvas c, float w, float h, float radius, SKColor ground)
    {
        // The lip is filled whole. After the well is cut out, its edge remains: 1.5 at the top and
        // 2 at the bottom.
        using var lip = Box(.5f, .5f, w - 1, h - 1, radius);
        c.Fill(lip, Down(0, h, Night.Alpha(.75), Night.Alpha(.5), SlateGlow.Alpha(.45)));
        using var well = Box(2, 2, w - 4, h - 4.5f, radius - 1.5f);
        // Clear erases, so that a half transparent ground does not mix with the lip beneath it. It
        // also erases what the caller painted there before, so Hollow has to come before other
        // drawing in that area.
        using (var clear = new SKPaint { BlendMode = SKBlendMode.Clear, IsAntialias = true })
            c.DrawPath(well, clear);
        c.Fill(well, ground);
        c.Inner(well, 6, SKColors.Black.Alpha(.55), 0, 4);
    }

    private static void Card(SKCanvas c, float w, float h, SKColor top, SKColor bottom, SKColor rim)
    {
        using var body = Box(1, 1, w - 2, h - 2, 10);
        c.Fill(body, Down(0, h, top, bottom));
        using var line = Box(2.25f, 2.25f, w - 4.5f, h - 4.5f, 9);
        c.Line(line, 2, rim);
        using var light = Box(14, 5, w - 28, 1.5f);
        c.Fill(light, Cream.Alpha(.16));
    }

    private static void Halo(SKCanvas c, float size, float radius, SKColor light, SKColor color, float width)
    {
        using var rim = Box(6, 6, size - 12, size - 12, radius - 2);
        c.Save();
        using var outer = Box(0, 0, size, size, radius);
        c.ClipPath(outer, antialias: true);
        using var soft = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = width * 2.4f, Color = color.Alpha(.75), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5) };
        c.DrawPath(rim, soft);
        c.Restore();
        c.Line(rim, width, Down(0, size, light.Lit(.3), light, color));
    }

    private static void Ring(SKCanvas c, float center, float radius, float width)
    {
        void Band(float at, float thick, SKShader shader)
        {
            using var path = Disc(center, center, at);
            using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = thick, Shader = shader };
            c.DrawPath(path, paint);
        }
        // A stroke is centred on its circle, so half the width is taken off to keep the outer edge
        // at radius. For radius 86 and width 10 the dark band covers 74.5 to 87.5, the slate 76 to
        // 86, and the gold lines lie at 85 and 77.
        var middle = radius - width / 2;
        Band(middle, width + 3, SKShader.CreateColor(Night.Alpha(.92)));
        Band(middle, width, Down(center - radius, center + radius, Slate.Lit(.12), SlateDark));
        Band(radius - 1, 2.5f, Brushed(center - radius, center + radius));
        // Top and bottom are swapped, so the inner line is light where the outer one is dark.
        Band(radius - width + 1, 2, Brushed(center + radius, center - radius));
    }

    private static void Sheet(SKCanvas c)
    {
        // An uneven edge. Its waves are within the nine-slice borders, so that they are not stretched.
        const int size = 256;
        using var outline = Worn(size, 5, 2.2f);
        c.Soft(outline, 2.5f, Ink.Alpha(.55));
        c.Fill(outline, Down(0, size, Parchment.Lit(.3), Parchment, Parchment.Mix(ParchmentDark, .3)));
        c.Inner(outline, 11, Hex(0x9a7440).Alpha(.5));
        c.Inner(outline, 2, Hex(0x6b4a22).Alpha(.55));
        using var rule = Box(17, 17, size - 34, size - 34, 3);
        c.Line(rule, 1.5f, Hex(0x9a7440).Alpha(.45));
        foreach (var (x, y) in new[] { (17, 17), (size - 17, 17), (17, size - 17), (size - 17, size - 17) })
        {
            using var stud = Brush.Corners(x, y - 6, x + 6, y, x, y + 6, x - 6, y);
            c.Fill(stud, Hex(0x8a6432));
        }
    }

    private static SKPath Worn(float size, float inset, float depth)
    {
        // The fixed seed gives the same edge on each run. All four sides draw from one sequence,
        // so a change to one side alters those after it.
        var random = new Random(7);
        var points = new List<SKPoint>();
        void Side(SKPoint from, SKPoint to, SKPoint inward)
        {
            const int steps = 18;
            // The end point is left out because the next side starts there. Points 0 to 3 and 15
            // to 17 are moved inward by up to depth; those between stay straight.
            for (var i = 0; i < steps; i++)
            {
                var t = i / (float)steps;
                // Straight in the middle part, which is stretched; uneven only near the corners.
                var wear = t is > .18f and < .82f ? 0 : (float)random.NextDouble() * depth;
                points.Add(new SKPoint(from.X + (to.X - from.X) * t + inward.X * wear, from.Y + (to.Y - from.Y) * t + inward.Y * wear));
            }
        }
        float a = inset, b = size - inset;
        Side(new(a, a), new(b, a), new(0, 1));
        Side(new(b, a), new(b, b), new(-1, 0));
        Side(new(b, b), new(a, b), new(0, -1));
        Side(new(a, b), new(a, a), new(1, 0));
        using var builder = new SKPathBuilder();
        builder.MoveTo(points[0]);
        // Each point is the control point of a curve that ends halfway to the next one, which
        // rounds the outline. The remainder wraps the index: with 72 points the last pass uses
        // points 0 and 1.
        for (var i = 1; i <= points.Count; i++)
        {
            var (p, q) = (points[i % points.Count], points[(i + 1) % points.Count]);
            builder.QuadTo(p, new SKPoint((p.X + q.X) / 2, (p.Y + q.Y) / 2));
        }
        builder.Close();
        return builder.Detach();
    }
}
