/*
 * Builds six medal icons, one for each row of Kinds, and adds them to the atlas under
 * hornour_level_1 to hornour_level_6. The row number also sets how many small stones hang below
 * the centre, from none to five. Later shapes cover earlier ones: ribbons, star, disc, gem, then
 * stones.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>The icons of the medals. Each rank has a more valuable metal and an additional stone.</summary>
public static class Medals
{
    private static readonly (uint Metal, uint Ribbon, uint Stone)[] Kinds =
    [
        (0xb5713f, 0x5c8a54, 0xe8c07a), (0xb9c4cc, 0x3f7fa6, 0x7fd0ff), (0xe3ad42, 0xa63a3a, 0xff7a5c),
        (0x8fd0c8, 0x37508f, 0xb6fff0), (0xb48be0, 0x6a2f72, 0xffb0ff), (0xffd98a, 0xb32a2a, 0xff4f4f),
    ];

    public static void Draw(Atlas atlas)
    {
        for (var i = 0; i < Kinds.Length; i++)
        {
            var (metal, ribbon, stone, stones) = (Hex(Kinds[i].Metal), Hex(Kinds[i].Ribbon), Hex(Kinds[i].Stone), i);
            Easel.Icon(atlas, $"hornour_level_{i + 1}", e => e.Glow(64, 78, 50, stone.Alpha(.35)), e =>
            {
                e.Solid("M34 6 H58 L76 52 H52 Z", ribbon, .5f);
                e.Solid("M94 6 H70 L52 52 H76 Z", ribbon.Lit(.12), .5f);
                e.Ball(64, 50, 7, metal);
                e.Turn(22.5f, .8f, 0, 16);
                e.Solid("M64 4 L80 26 L106 22 L102 48 L124 64 L102 80 L106 106 L80 102 L64 124 L48 102 L22 106 L26 80 L4 64 L26 48 L22 22 L48 26 Z", metal.Shaded(.12));
                e.Turn(0, 1, 0, 16);
                e.Ball(64, 64, 27, metal.Lit(.1));
                e.Gem(64, 64, 15, 15, stone);
                for (var k = 0; k < stones; k++)
                {
                    // The stones spread evenly about straight down, .55 radians apart on a circle
                    // of radius 34. One stone gets angle 0 and sits at (64, 98); two get -.275 and
                    // .275.
                    var angle = (k - (stones - 1) / 2f) * .55f;
                    e.Ball(64 + 34 * MathF.Sin(angle), 64 + 34 * MathF.Cos(angle), 4.5f, stone);
                }
            });
        }
    }
}
