/*
 * Adds five square tiles, quality_1 to quality_5, whose number is the position in Colors plus one.
 * Each tile stacks three rounded boxes, dark edge, bright rim and body, so the larger ones show
 * only as thin borders.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Backgrounds of item icons in the colour of their quality: white, green, blue, purple, orange.</summary>
public static class Quality
{
    private static readonly SKColor[] Colors = [Hex(0x8c999b), Hex(0x4fa24a), Hex(0x3c82d2), Hex(0x9a55d6), Hex(0xee8a26)];

    public static void Draw(Atlas atlas)
    {
        for (var i = 0; i < Colors.Length; i++)
        {
            var color = Colors[i];
            atlas.Add($"quality_{i + 1}", 128, 128, c =>
            {
                using var edge = Box(0, 0, 128, 128, 10);
                c.Fill(edge, color.Shaded(.75));
                using var rim = Box(1.5f, 1.5f, 125, 125, 9);
                c.Fill(rim, Down(0, 128, color.Lit(.45), color, color.Shaded(.35)));
                using var body = Box(5, 5, 118, 118, 6);
                // The highlight starts at (50, 40), up and left of the centre. Radius 92 reaches
                // past the body's corners, about 83 away.
                c.Fill(body, SKShader.CreateTwoPointConicalGradient(new SKPoint(50, 40), 0, new SKPoint(64, 64), 92,
                    [color.Shaded(.18), color.Shaded(.52), color.Shaded(.8)], [0, .5f, 1], SKShaderTileMode.Clamp));
                c.Inner(body, 5, SKColors.Black.Alpha(.45));
            });
        }
    }
}
