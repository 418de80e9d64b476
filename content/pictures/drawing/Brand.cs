/*
 * Paints the logo and the window icon with the helpers of Brush, and adds two backgrounds that
 * Landscape paints. Logo and Sign build up their pictures in layers from back to front, and the
 * same motif returns in both: a half sun with rays above tapering waves. Logo calls Sun for it,
 * while Sign draws a smaller one of its own, so a change to one does not reach the other.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Logo, window icon and the picture behind the login.</summary>
public static class Brand
{
    public static void Draw(Atlas atlas)
    {
        atlas.Add("logo", 1600, 440, Logo);
        atlas.Add("window_icon", 256, 256, Sign);
        atlas.AddPhoto("login_background", Landscape.Paint());
        atlas.AddPhoto("night_background", Landscape.Paint(beforeDawn: true));
    }

    /// <summary>The logo: the name between a rising sun and its reflection in water.</summary>
    private static void Logo(SKCanvas c)
    {
        const float big = 190, small = 150, baseline = 318, gap = 15;
        // The large first letter and the rest are measured apart, with half a gap between them, so
        // that the whole name can be centred on the 1600 pixels.
        var width = Lettering.Measure("D", big, gap) + gap * .5f + Lettering.Measure("AWNMERE", small, gap);
        var left = (1600 - width) / 2;
        // The union makes one path of the letters, so outlines and inner light treat them as one
        // shape. The first letter stands 12 lower than the others.
        using var name = Lettering.Write("D", left, baseline + 12, big, gap)
            .Op(Lettering.Write("AWNMERE", left + Lettering.Measure("D", big, gap) + gap * .5f, baseline, small, gap), SKPathOp.Union);

        Sun(c, 800, baseline - small - 7);
        c.Save();
        c.Translate(0, 6);
        c.Soft(name, 9, SKColors.Black.Alpha(.75));
        c.Restore();
        // Strokes are centred on the path, so 13 reaches out 6.5 and the 7 above it 3.5, which
        // leaves a dark rim of 3. The wider one has to come first.
        c.Line(name, 13, Hex(0x1c1410));
        c.Line(name, 7, Down(130, 332, Hex(0xb9813a), Hex(0x7a4a1c), Hex(0x4c2a12)));
        // Metal that reflects a sunrise: sky above, a bright horizon, warm water below.
        SKColor[] metal = [Hex(0xfffbe6), Hex(0xffe9ae), Hex(0xf8bf58), Hex(0xe08a2c), Hex(0xffdc8c), Hex(0xe79a3a), Hex(0xb9601e)];
        // The stops .585 and .6 lie at y = 255.3 and 258, so the colour jumps within 3 pixels and
        // forms the horizon. Colours and stops must be equal in number.
        c.Fill(name, SKShader.CreateLinearGradient(new(0, 150), new(0, 330), metal, [0, .22f, .48f, .585f, .6f, .8f, 1], SKShaderTileMode.Clamp));
        c.Inner(name, 1.2f, SKColors.White.Alpha(.8), 1.6f, 2.2f);
        c.Inner(name, 2.5f, Hex(0x7a3410).Alpha(.55), -2, -3);

        foreach (var (y, half, thick) in new[] { (356f, 620f, 5f), (374f, 360f, 4f), (389f, 180f, 3f), (401f, 76f, 2.4f) })
        {
            using var wave = Corners(800 - half, y, 800, y - thick / 2, 800 + half, y, 800, y + thick / 2);
            c.Line(wave, 4, Across(800 - half, 800 + half, Hex(0x1c1410).Alpha(0), Hex(0x1c1410).Alpha(.7), Hex(0x1c1410).Alpha(.7), Hex(0x1c1410).Alpha(0)));
            c.Fill(wave, Across(800 - half, 800 + half, GoldLight.Alpha(0), GoldLight, SKColors.White, GoldLight, GoldLight.Alpha(0)));
        }
    }

    private static void Sun(SKCanvas c, float x, float y)
    {
        const float radius = 62;
        using var glow = Disc(x, y, 128);
        c.Fill(glow, Around(x, y, 128, AmberLight.Alpha(.75), Amber.Alpha(.28), Amber.Alpha(0)));
        for (var i = 0; i < 13; i++)
        {
            c.Save();
            // The 13 rays run from -84 to 84 degrees in steps of 14. Even ones are longer, which
            // makes the middle and both outer rays long.
            c.RotateDegrees(-84 + 14 * i, x, y);
            var reach = i % 2 == 0 ? 132 : 106;
            using var ray = Corners(x - 4.2f, y - radius - 13, x, y - reach, x + 4.2f, y - radius - 13, x, y - radius - 9);
            c.Line(ray, 5, Hex(0x1c1410).Alpha(.55));
            c.Fill(ray, GoldLight);
            c.Restore();
        }
        // Invariant formatting keeps a decimal point in the path data, where a comma would
        // separate two numbers.
        using var disc = Shape(FormattableString.Invariant($"M{x - radius} {y} A{radius} {radius} 0 0 1 {x + radius} {y} Z"));
        c.Line(disc, 6, Hex(0x1c1410).Alpha(.7));
        c.Fill(disc, Down(y - radius, y, Hex(0xfffbe0), AmberLight, Amber));
    }

    private static void Sign(SKCanvas c)
    {
        using var edge = Box(4, 4, 248, 248, 52);
        c.Fill(edge, Night);
        using var rim = Box(9, 9, 238, 238, 47);
        c.Fill(rim, Frames.Brushed(9, 247));
        using var body = Box(21, 21, 214, 214, 36);
        c.Fill(body, Down(21, 235, Hex(0x35616c), Hex(0x1e3a42), Hex(0x122428)));
        c.Save();
        // Keeps glow, rays and water off the rim. The water box, for example, ends at 236, one
        // pixel below the body.
        c.ClipPath(body, antialias: true);
        using var glow = Disc(128, 150, 120);
        c.Fill(glow, Around(128, 150, 120, AmberLight.Alpha(.8), Amber.Alpha(.3), Amber.Alpha(0)));
        for (var i = 0; i < 9; i++)
        {
            c.Save();
            c.RotateDegrees(-80 + 20 * i, 128, 150);
            // Rays start 72 above the centre and the sun has a radius of 60, so a gap of 12 stays
            // between them.
            using var ray = Corners(123, 78, 128, i % 2 == 0 ? 38 : 52, 133, 78);
            c.Fill(ray, GoldLight);
            c.Restore();
        }
        using var sun = Shape("M68 150 A60 60 0 0 1 188 150 Z");
        c.Fill(sun, Down(90, 150, Hex(0xfffbe0), AmberLight, Amber));
        using var water = Box(21, 150, 214, 86);
        c.Fill(water, Down(150, 235, Hex(0x2c6674), Hex(0x12303a)));
        foreach (var (y, half, thick) in new[] { (152f, 106f, 7f), (172f, 66f, 9f), (194f, 44f, 8f), (214f, 24f, 7f) })
        {
            using var wave = Corners(128 - half, y, 128, y - thick / 2, 128 + half, y, 128, y + thick / 2);
            c.Line(wave, 2, AmberLight);
            c.Fill(wave, GoldLight);
        }
        c.Restore();
        c.Inner(body, 6, SKColors.Black.Alpha(.45));
    }
}
