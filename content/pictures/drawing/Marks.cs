/*
 * Adds small panel graphics and mouse pointers to an atlas, each as a name, a size and a function
 * that paints it on a canvas. Draw is the entry point: it paints simple shapes in place, leaves
 * the ornaments to Flourish and Crest, and ends with Cursors, where most pointers are built from
 * pieces by Metal. Coordinates are those of the single image, so a changed size means changed
 * shapes too. Painting runs from back to front: shadows and dark lines come first, and the
 * coloured fill then covers their inner part.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Small graphics for panels: lines, ornaments, arrows, masks, glows and mouse pointers.</summary>
public static class Marks
{
    public static void Draw(Atlas atlas)
    {
        atlas.Add("divider", 256, 8, Border.Sides(100, 0), c =>
        {
            // The dark line fills y 5 to 7, directly below the gold one at 2.5 to 5, and reads as
            // its shadow. Both fade to nothing at the ends.
            using var dark = Box(0, 5, 256, 2);
            c.Fill(dark, Across(0, 256, Night.Alpha(0), Night.Alpha(.7), Night.Alpha(.7), Night.Alpha(0)));
            using var line = Box(0, 2.5f, 256, 2.5f);
            c.Fill(line, Across(0, 256, Gold.Alpha(0), Gold.Alpha(.95), Gold.Alpha(.95), Gold.Alpha(0)));
        });
        // The same divider with the axes swapped, so the shadow lies to the right of the gold.
        atlas.Add("divider_v", 8, 256, Border.Sides(0, 100), c =>
        {
            using var dark = Box(5, 0, 2, 256);
            c.Fill(dark, Down(0, 256, Night.Alpha(0), Night.Alpha(.7), Night.Alpha(.7), Night.Alpha(0)));
            using var line = Box(2.5f, 0, 2.5f, 256);
            c.Fill(line, Down(0, 256, Gold.Alpha(0), Gold.Alpha(.8), Gold.Alpha(.8), Gold.Alpha(0)));
        });
        atlas.Add("ornament_left", 144, 40, c => Flourish(c, false));
        atlas.Add("ornament_right", 144, 40, c => Flourish(c, true));
        atlas.Add("ornament_title", 304, 48, Crest);
        foreach (var (name, turn) in new[] { ("right", 0), ("down", 90), ("left", 180), ("up", 270) })
            atlas.Add($"arrow_{name}", 48, 48, c =>
            {
                // The turn also rotates the gradient, so each direction needs its own. At 90
                // degrees the tip moves from (34, 24) to (24, 34) and the shape's left edge comes
                // out on top, which is why that gradient starts with GoldLight on the left.
                c.RotateDegrees(turn, 24, 24);
                using var arrow = Shape("M17 9 L34 24 L17 39 L17 31 L24 24 L17 17 Z");
                c.Line(arrow, 5, Night.Alpha(.85));
                // Light from above for all directions of the arrow.
                c.Fill(arrow, turn switch
                {
                    90 => Across(9, 39, GoldLight, Gold),
                    180 => Down(9, 39, Gold, GoldLight),
                    270 => Across(9, 39, Gold, GoldLight),
                    _ => Down(9, 39, GoldLight, Gold),
                });
            });
        atlas.Add("badge", 40, 40, Border.All(19), c =>
        {
            // The cream disc stays visible as a rim 3 wide, because the red one on top has a
            // radius of 15.5 instead of 18.5.
            using var edge = Disc(20, 20, 18.5f);
            c.Fill(edge, Cream);
            using var body = Disc(20, 20, 15.5f);
            c.Fill(body, Down(4, 36, Hex(0xff7d58), Hex(0xd5302a), Hex(0xa31d24)));
        });
        // The radius of 63.5 leaves half a pixel to the image edge, room for a smooth outline.
        atlas.Add("mask_round", 128, 128, c =>
        {
            using var disc = Disc(64, 64, 63.5f);
            c.Fill(disc, SKColors.White);
        });
        // Uses the same disc as mask_round, so the two cover the same area; change them together.
        atlas.Add("cool_round", 128, 128, c =>
        {
            using var disc = Disc(64, 64, 63.5f);
            c.Fill(disc, Hex(0x060b12).Alpha(.72));
        });
        atlas.Add("cool_square", 128, 128, c =>
        {
            using var box = Box(0, 0, 128, 128, 8);
            c.Fill(box, Hex(0x060b12).Alpha(.72));
        });
        atlas.Add("glow", 128, 128, c =>
        {
            using var disc = Disc(64, 64, 64);
            // The alpha drops fast near the middle and slowly further out. It reaches 0 at radius
            // 64, exactly the rim of the disc, so no edge shows.
            c.Fill(disc, SKShader.CreateRadialGradient(new SKPoint(64, 64), 64,
                [SKColors.White, SKColors.White.Alpha(.62), SKColors.White.Alpha(.24), SKColors.White.Alpha(.06), SKColors.White.Alpha(0)],
                [0, .22f, .48f, .74f, 1], SKShaderTileMode.Clamp));
        });
        atlas.Add("ring_select", 160, 160, c =>
        {
            using var ring = Disc(80, 80, 68);
            // The blurred, wider stroke goes under the sharp ring and shows as a glow on both
            // sides of it.
            using var soft = new SKPaint { IsStroke = true, StrokeWidth = 9, IsAntialias = true, Color = Amber.Alpha(.85), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4.5f) };
            c.DrawPath(ring, soft);
            c.Line(ring, 3.5f, Down(10, 150, GoldLight.Lit(.4), AmberLight, Amber));
            // The turns add up without Save and Restore: the tips are painted at 0, 90, 180 and
            // 270 degrees, and the fourth turn completes the circle.
            for (var i = 0; i < 4; i++)
            {
                using var tip = Corners(80, 3, 88, 15, 80, 27, 72, 15);
                c.Fill(tip, Down(3, 27, Cream, AmberLight));
                c.RotateDegrees(90, 80, 80);
            }
        });
        Cursors(atlas);
    }

    /// <summary>The ornament beside a title: a line that gets thinner and ends in a leaf.</summary>
    private static void Flourish(SKCanvas c, bool mirrored)
    {
        // Mirrors around x 72, the middle of the 144 wide image, so the diamond at 128 lands at
        // 16. Heights stay the same, and with them the light from above.
        if (mirrored)
            c.Scale(-1, 1, 72, 20);
        using var shape = Shape("M2 20 C40 18.6 70 18 98 18 C106 18 110 14 110 10 C110 6.5 107 4.5 104 5 C107 1.5 114.5 3 115 10 C115.4 15 112 18.5 108 19.2 L108 20.8 C112 21.5 115.4 25 115 30 C114.5 37 107 38.5 104 35 C107 35.5 110 33.5 110 30 C110 26 106 22 98 22 C70 22 40 21.4 2 20 Z");
        c.Line(shape, 3, Night.Alpha(.6));
        c.Fill(shape, Down(3, 37, GoldLight, Gold, GoldDark));
        Frames.Diamond(c, 128, 20, 8);
    }

    /// <summary>The ornament above a window's title: a rising sun over water.</summary>
    private static void Crest(SKCanvas c)
    {
        // A half circle of radius 18 around (152, 33), the point the rays turn around as well.
        using var sun = Shape("M134 33 A18 18 0 0 1 170 33 Z");
        c.Soft(sun, 9, Amber.Alpha(.7));
        for (var i = 0; i < 7; i++)
        {
            c.Save();
            // Seven rays from -72 to 72 degrees in steps of 24. The angle is absolute, so Save and
            // Restore must enclose each ray or the turns would add up.
            c.RotateDegrees(-72 + i * 24, 152, 33);
            // Odd rays reach up to y 1 and even ones to 4, which makes the middle ray (i = 3) a
            // long one. All start 3.5 outside the sun.
            using var ray = Corners(150.2f, 11.5f, 152, i % 2 == 1 ? 1 : 4, 153.8f, 11.5f);
            c.Line(ray, 2.5f, Night.Alpha(.5));
            c.Fill(ray, GoldLight);
            c.Restore();
        }
        c.Line(sun, 4, Night.Alpha(.7));
        c.Fill(sun, Down(15, 33, Cream, AmberLight, Amber));
        // Each wave is a flat diamond, given as height, half width and thickness. The widest spans
        // x 4 to 300 of 304, and the lowest ends at y 47.8 of 48.
        foreach (var (y, half, thick) in new[] { (37f, 148f, 3f), (42.5f, 62f, 2.4f), (47f, 24f, 1.6f) })
        {
            using var wave = Corners(152 - half, y, 152, y - thick / 2, 152 + half, y, 152, y + thick / 2);
            c.Line(wave, 1.5f, Night.Alpha(.45));
            c.Fill(wave, Across(152 - half, 152 + half, Gold, GoldLight, Gold));
        }
    }

    private static void Cursors(Atlas atlas)
    {
        // Sets the name prefix and the size of 64 for all pointers. For arrow, hand and attack, x
        // and y are the tip where the outline starts, so move both together; the others use the
        // centre.
        void Add(string name, int x, int y, Action<SKCanvas> draw) => atlas.AddPointer("cursor_" + name, 64, new SKPointI(x, y), draw);

        Add("arrow", 6, 5, c => Metal(c, "M6 5 L6 47 L17 38 L25 56 L34 52 L26 34.5 L40 33 Z", GoldLight, Gold));
        Add("hand", 22, 5, c => Metal(c, "M22 5 C26 5 27.5 8 27.5 11 V25 C29 23.5 34 24 35 27 C37 25 42 26 43 29 C45.5 28 50 29.5 50 34 V44 C50 53 45 59 36 59 H31 C25 59 21 56 18 51 L8 37 C6 33.5 10 30 13.5 32.5 L17 36 V11 C17 8 18.5 5 22 5 Z", Cream, Hex(0xd9b98a)));
        Add("attack", 7, 7, c =>
        {
            Metal(c, "M7 7 L19 9 L45 35 L35 45 L9 19 Z", SKColors.White, Hex(0x9fb4bd));
            // The order matters: this crosspiece covers the end of the blade, and the grip follows
            // on its far side.
            Metal(c, "M49 27 L53 31 L31 53 L27 49 Z", GoldLight, GoldDark);
            Metal(c, "M44 41 L57 54 L54 57 L41 44 Z", Hex(0x9a6238), Hex(0x5e3417));
        });
        Add("talk", 32, 32, c =>
        {
            Metal(c, "M32 8 C47 8 58 17 58 29 C58 41 47 49 32 49 C29 49 26.5 48.7 24 48 L11 57 L14 43.5 C9 40 6 35 6 29 C6 17 17 8 32 8 Z", Cream, Hex(0xe0c592));
            foreach (var x in new[] { 20, 32, 44 })
            {
                using var dot = Disc(x, 29, 4);
                c.Fill(dot, Ink);
            }
        });
        Add("take", 32, 32, c =>
        {
            Metal(c, "M16 24 C8 33 6 42 8 49 C10 57 18 58 32 58 C46 58 54 57 56 49 C58 42 56 33 48 24 Z", Hex(0xc58a4e), Hex(0x7a4a22));
            Metal(c, "M18 10 C23 13 27 7 32 10 C37 7 41 13 46 10 L42 23 H22 Z", Hex(0xd9a164), Hex(0x8f5a2c));
            // The band comes last to hide the seam between the upper piece, which ends at y 23,
            // and the body, which starts at 24.
            Metal(c, "M17 21 H47 V27 H17 Z", GoldLight, Gold);
        });
        Add("text", 32, 32, c => Metal(c, "M21 9 H28 L32 12 L36 9 H43 V14 H37 L34.5 17 V47 L37 50 H43 V55 H36 L32 52 L28 55 H21 V50 H27 L29.5 47 V17 L27 14 H21 Z", Cream, GoldLight));
        Add("forbidden", 32, 32, c =>
        {
            using var ring = Disc(32, 32, 21);
            using var bar = Shape("M17.5 17.5 L46.5 46.5");
            // Both dark lines come before both red ones, so no dark edge cuts through the red
            // where ring and bar meet. The bar has no area to fill, so this pointer is made of
            // lines instead of using Metal.
            c.Line(ring, 12, Night);
            c.Line(bar, 12, Night);
            c.Line(ring, 7, Down(8, 56, Hex(0xff8a68), Hex(0xc42c28)));
            c.Line(bar, 7, Down(8, 56, Hex(0xff8a68), Hex(0xc42c28)));
        });
    }

    /// <summary>
    /// Paints one piece of a pointer with shadow, dark outline, gradient and inner light. Each call
    /// covers what was painted before, so callers go from back to front.
    /// </summary>
    private static void Metal(SKCanvas c, string outline, SKColor light, SKColor dark)
    {
        using var path = Shape(outline);
        // Only the shadow is moved; without Restore the piece itself would shift by (1, 2) and
        // miss the pointer's tip.
        c.Save();
        c.Translate(1, 2);
        c.Soft(path, 1.5f, SKColors.Black.Alpha(.5));
        c.Restore();
        c.Line(path, 5, Night);
        // The gradient runs between opposite corners of the piece's own bounds, so small and large
        // pieces both go from light to dark.
        var box = path.Bounds;
        c.Fill(path, SKShader.CreateLinearGradient(new SKPoint(box.Left, box.Top), new SKPoint(box.Right, box.Bottom), [light, dark], SKShaderTileMode.Clamp));
        c.Inner(path, .8f, SKColors.White.Alpha(.6), 1.5f, 1.5f);
    }
}
