/*
 * Draws the item icons as layered vector paths and adds each to the atlas under its own name. Draw
 * calls one method for each group, and these call Icon with a name and an action that paints on an
 * Easel; some pass another action first, for a glow behind. Paths are written around a centre at
 * 64, 64, with y growing downward. Later shapes cover earlier ones, so the actions paint from back
 * to front. A Turn sets rotation, scale and shift for what follows, until the next Turn replaces
 * it.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Easel;
using static Dawnmere.Pictures.Paints;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Icons of potions, materials, food, money and papers.</summary>
public static class Goods
{
    public static void Draw(Atlas atlas)
    {
        Potions(atlas);
        Materials(atlas);
        Food(atlas);
        Treasure(atlas);
        Papers(atlas);
        Mounts(atlas);
        Companions.Draw(atlas);
    }

    /// <summary>The icons of the currencies, which all prices use.</summary>
    public static void Money(Atlas atlas)
    {
        // The facets share their corner points and so leave no gap: five form the crown between y
        // 20 and 48, three the part down to 64, 114. A shared point has to move in all facets that
        // use it. The shades go from light at the upper left to dark at the lower right.
        static void Diamond(Easel e, SKColor color)
        {
            e.Facet("M10 48 L34 20 L46 48 Z", color.Lit(.6), color.Lit(.3));
            e.Facet("M34 20 H64 L46 48 Z", color.Lit(.85), color.Lit(.5));
            e.Facet("M64 20 H94 L82 48 Z", color.Lit(.4), color.Lit(.05));
            e.Facet("M64 20 L82 48 H46 Z", color.Lit(.55), color.Lit(.2));
            e.Facet("M94 20 L118 48 H82 Z", color, color.Shaded(.25));
            e.Facet("M10 48 H46 L64 114 Z", color.Lit(.45), color);
            e.Facet("M46 48 H82 L64 114 Z", color.Lit(.15), color.Shaded(.25));
            e.Facet("M82 48 H118 L64 114 Z", color.Shaded(.2), color.Shaded(.6));
            e.Spark(40, 34, 15, SKColors.White);
        }
        Icon(atlas, "coin", e => Coin(e, 64, 64, 1, Gilt));
        Icon(atlas, "coin_silver", e => Coin(e, 64, 64, 1, Steel));
        Icon(atlas, "diamond", e => e.Glow(64, 62, 62, Ice.Alpha(.55)), e => Diamond(e, Hex(0x4cc0f0)));
        Icon(atlas, "diamond_bound", e => e.Glow(64, 62, 62, Hex(0xff9ad8).Alpha(.45)), e => Diamond(e, Hex(0xe668b8)));
    }

    private static void Coin(Easel e, float x, float y, float size, SKColor color)
    {
        // The coin is drawn around 64, 64 and moved from there: x 40 and y 96 give a shift of -24
        // and 32. This Turn stays in force after the return, so a caller that paints more has to
        // set its own.
        e.Turn(0, size, x - 64, y - 64);
        // The same ellipse, 8 lower and darker, shows as the thickness of the coin. Each ellipse
        // consists of two half arcs, because an arc that ends at its own start draws nothing.
        e.Solid("M114 70 A50 46 0 1 1 14 70 A50 46 0 1 1 114 70 Z", color.Shaded(.3), .5f);
        e.Solid("M114 62 A50 46 0 1 1 14 62 A50 46 0 1 1 114 62 Z", color);
        // Line widths are multiplied by size to shrink with the coin: at .48 this line is about
        // 1.6 wide.
        e.Ink("M103 62 A39 35.5 0 1 1 25 62 A39 35.5 0 1 1 103 62 Z", 3.4f * size, color.Shaded(.4));
        e.Solid("M46 66 A18 18 0 0 1 82 66 Z", color.Lit(.25), .4f);
        e.Ink("M42 73 H86 M50 81 H78 M64 42 V36 M46 48 L42 43 M82 48 L86 43", 4 * size, color.Shaded(.45));
    }

    /// <summary>
    /// Mane and ear come first, so that the coat covers their lower ends; snout, nostrils, tusk and
    /// eye lie on the coat, and the reins go over them.
    /// </summary>
    private static void Mounts(Atlas atlas) => Icon(atlas, "mount_boar", e =>
    {
        SKColor coat = Hex(0xc07038), mane = Hex(0x8a3a2a);
        e.Solid("M40 30 C48 8 66 2 84 4 L80 14 L100 10 L94 22 L114 26 L102 36 L118 48 L104 52 C112 72 108 96 96 112 H60 Z", mane, .7f);
        e.Solid("M52 26 L40 4 C56 4 68 12 72 26 Z", coat.Shaded(.15), .5f);
        e.Solid("M60 18 C88 16 102 40 100 66 C98 92 82 110 60 112 C44 112 42 100 30 96 C14 92 8 82 10 70 C12 58 26 56 34 46 C40 30 48 20 60 18 Z", coat);
        e.Solid("M30 58 C18 56 8 66 10 80 C12 92 24 98 34 94 C42 88 42 64 30 58 Z", Hex(0xe8a08c), .6f);
        e.Ball(20, 74, 4, Hex(0x4a2028));
        e.Ball(30, 80, 4, Hex(0x4a2028));
        e.Solid("M40 96 C36 84 44 74 54 60 C58 76 58 90 50 100 Z", Bone, .5f);
        e.Ball(60, 48, 6.5f, Hex(0x201418));
        // Reins, to show that it is a mount.
        e.Rod("M44 60 C50 72 52 86 48 104 M46 70 C66 74 84 70 100 58", 5, Scarlet);
        e.Ball(47, 70, 6, Gilt);
    });

    private static void Potions(Atlas atlas)
    {
        // Two kinds in three sizes give six icons, potion_life_1 to potion_magic_3. The variables
        // of a foreach are new in each pass, so each action keeps its own color.
        foreach (var (name, color) in new[] { ("life", Ruby), ("magic", Sapphire) })
        {
            Icon(atlas, $"potion_{name}_1", e =>
            {
                e.Turn(14, .84f);
                Flask(e, "M52 34 H76 V50 C76 56 86 58 86 68 V108 Q86 118 76 118 H52 Q42 118 42 108 V68 C42 58 52 56 52 50 Z",
                    "M45.5 72 C56 66 72 78 82.5 72 V107 Q82.5 114.5 75 114.5 H53 Q45.5 114.5 45.5 107 Z", color);
                Cork(e, 52, 76, 22, Wood);
            });
            Icon(atlas, $"potion_{name}_2", e =>
            {
                Flask(e, "M50 26 H78 V46 C98 52 110 68 110 84 C110 106 90 119 64 119 C38 119 18 106 18 84 C18 68 30 52 50 46 Z",
                    "M23 74 C44 64 84 84 105 74 C109 98 90 115 64 115 C38 115 19 98 23 74 Z", color);
                Cork(e, 50, 78, 14, Wood);
                e.Solid("M47 38 H81 V46 H47 Z", Gilt, .4f);
            });
            Icon(atlas, $"potion_{name}_3", e => e.Glow(64, 74, 62, color.Lit(.2).Alpha(.7)), e =>
            {
                e.Solid("M18 66 C6 50 12 34 28 36 C24 44 26 52 34 58 Z", Gilt, .5f);
                e.Solid("M110 66 C122 50 116 34 100 36 C104 44 102 52 94 58 Z", Gilt, .5f);
                Flask(e, "M52 28 H76 V42 L110 72 L94 110 Q90 118 82 118 H46 Q38 118 34 110 L18 72 L52 42 Z",
                    "M23.5 71 C44 60 84 82 104.5 71 L91 108 Q88 114.5 81 114.5 H47 Q40 114.5 37 108 Z", color);
                e.Solid("M46 34 H82 V44 H46 Z", Gilt, .4f);
                e.Gem(64, 18, 13, 13, color);
                // Only the left half is written, closed along x = 64. Both supplies the mirrored
                // right half.
                e.Both("M64 112 H40 L34 122 H64 Z", Gilt, .4f);
                e.Spark(84, 62, 13, SKColors.White);
            });
        }
        Icon(atlas, "potion_energy", e =>
        {
            e.Turn(-10, .92f);
            Flask(e, "M54 26 H74 V56 L104 106 Q108 118 96 118 H32 Q20 118 24 106 L54 56 Z",
                "M44.5 79 C56 72 72 86 83.5 79 L100.5 107 Q103 114.5 95 114.5 H33 Q25 114.5 27.5 107 Z", Hex(0x7bd33c));
            Cork(e, 54, 74, 14, Wood);
        });
        Icon(atlas, "antidote", e =>
        {
            Flask(e, "M48 30 H80 V44 L94 56 V110 Q94 119 85 119 H43 Q34 119 34 110 V56 L48 44 Z",
                "M37.5 62 C52 56 76 68 90.5 62 V109 Q90.5 115.5 84 115.5 H44 Q37.5 115.5 37.5 109 Z", Amethyst);
            Cork(e, 48, 80, 16, Linen);
            e.Solid("M37 74 H91 V106 H37 Z", Paper, .5f);
            e.Solid("M59 79 H69 V85 H75 V95 H69 V101 H59 V95 H53 V85 H59 Z", Moss, .3f);
        });
    }

    /// <summary>
    /// The liquid path lies 3 to 4 inside the glass path, so that a rim of glass stays visible.
    /// Gradient, bubbles and shine are placed from the box of the liquid, so one method serves each
    /// shape of bottle.
    /// </summary>
    private static void Flask(Easel e, string glass, string liquid, SKColor color)
    {
        e.Solid(glass, Hex(0xbfdde4), .7f);
        using var body = e.Path(liquid);
        // Bounds also takes in the control points of curves, so the box can be larger than the
        // visible liquid.
        var box = body.Bounds;
        // The liquid is lightest at a point slightly left of the middle and low in the bottle, and
        // darkest from .72 of the width outward, where Clamp keeps the last colour.
        e.Canvas.Fill(body, SKShader.CreateTwoPointConicalGradient(new SKPoint(box.MidX - box.Width * .1f, box.Bottom - box.Height * .28f), 0,
            new SKPoint(box.MidX, box.MidY), box.Width * .72f, [color.Lit(.55), color.Lit(.08), color.Shaded(.5)], [0, .45f, 1], SKShaderTileMode.Clamp));
        // Surface of the liquid, two bubbles, and a window that is reflected in the glass.
        e.Canvas.Inner(body, 1.5f, color.Lit(.75).Alpha(.9), 0, 2.5f);
        // x and y are shares of the box, while r is a fixed radius. In a box 90 wide and 50 high
        // the first bubble is 55.8 from the left and 26 from the top.
        foreach (var (x, y, r) in new[] { (.62f, .52f, 3.6f), (.72f, .34f, 2.4f), (.5f, .36f, 1.8f) })
        {
            using var bubble = Brush.Disc(box.Left + box.Width * x, box.Top + box.Height * y, r);
            e.Canvas.Fill(bubble, color.Lit(.8).Alpha(.75));
        }
        using var shine = Brush.Oval(box.Left + box.Width * .2f, box.Top + box.Height * .42f, box.Width * .06f, box.Height * .24f);
        e.Canvas.Fill(shine, SKColors.White.Alpha(.8));
    }

    /// <summary>
    /// For left 52, right 76 and top 22 the stopper spans y 14 to 32 and the collar y 30 to 38.
    /// They overlap by 2, and the collar covers the rim of that bottle at 34, so top has to be
    /// about 12 above the rim. The numbers have to stay whole: a fraction would be written with the
    /// decimal sign of the current culture, and a comma would break the path.
    /// </summary>
    private static void Cork(Easel e, int left, int right, int top, SKColor color)
    {
        e.Solid($"M{left + 3} {top - 8} H{right - 3} L{right - 4} {top + 10} H{left + 4} Z", color, .5f);
        e.Solid($"M{left - 4} {top + 8} H{right + 4} V{top + 16} H{left - 4} Z", Hex(0xcfe4ea), .4f);
    }

    private static void Materials(Atlas atlas)
    {
        // The four facets share their corner points, and three of them meet at 66, 60. They get
        // darker from the upper left to the bottom, and the gems of the vein are painted on top.
        static void Ore(Easel e, SKColor rock, SKColor vein)
        {
            e.Facet("M14 84 L28 42 L58 20 L66 60 L46 98 Z", rock.Lit(.4), rock.Lit(.1));
            e.Facet("M58 20 L92 26 L114 62 L66 60 Z", rock.Lit(.22), rock);
            e.Facet("M114 62 L110 96 L78 112 L46 98 L66 60 Z", rock.Shaded(.12), rock.Shaded(.5));
            e.Facet("M14 84 L46 98 L78 112 L36 112 Z", rock.Shaded(.3), rock.Shaded(.6));
            foreach (var (x, y, s) in new[] { (42, 56, 12), (82, 42, 10), (88, 82, 13), (54, 88, 8) })
                e.Gem(x, y, s, s * .85f, vein, 6);
            e.Spark(36, 48, 9, SKColors.White);
        }
        Icon(atlas, "ore_iron", e => Ore(e, Hex(0x6a6f7a), Hex(0xc98a62)));
        Icon(atlas, "ore_gold", e => Ore(e, Hex(0x7a6a5c), Gilt));
        Icon(atlas, "ore_crystal", e => e.Glow(64, 58, 60, Ice.Alpha(.6)), e =>
        {
            // The side crystals come first, then the two halves of the middle one, which meet at x
            // = 62. The rock comes last and hides the lower ends at 104 to 106.
            e.Facet("M30 104 L16 62 L28 48 L44 62 L46 104 Z", Ice.Lit(.5), Hex(0x3f8fc8));
            e.Facet("M78 104 L88 46 L102 36 L112 54 L100 104 Z", Ice.Lit(.2), Hex(0x2a6aa6));
            e.Facet("M40 106 L40 34 L62 8 V106 Z", Ice.Lit(.7), Ice.Shaded(.12));
            e.Facet("M62 106 V8 L84 36 L84 106 Z", Ice.Shaded(.1), Hex(0x2460a0));
            e.Solid("M12 100 C30 92 96 92 116 100 L108 118 H22 Z", Hex(0x6a6f7a), .7f);
            e.Spark(50, 38, 13, SKColors.White);
        });
        Icon(atlas, "ingot", e =>
        {
            // The two lower bars come first and the upper one last, so that it lies across them.
            // Each pass sets a Turn that replaces the one before.
            foreach (var (x, y) in new[] { (-22, 20), (22, 20), (0, -12) })
            {
                e.Turn(0, .78f, x, y);
                e.Facet("M30 50 L44 34 H100 L86 50 Z", Gilt.Lit(.7), Gilt.Lit(.2));
                e.Facet("M30 50 H86 L94 84 H20 Z", Gilt.Lit(.15), Gilt.Shaded(.3));
                e.Facet("M86 50 L100 34 L110 66 L94 84 Z", Gilt.Shaded(.25), Gilt.Shaded(.55));
            }
        });
        Icon(atlas, "wood", e =>
        {
            foreach (var (x, y) in new[] { (6, 14), (-4, -14) })
            {
                e.Turn(-24, .92f, x, y);
                e.Solid("M28 50 H100 C108 50 112 56 112 64 C112 72 108 78 100 78 H28 Z", Wood);
                e.Ink("M46 58 H80 M58 66 H102 M40 72 H66", 2.2f, Oak.Shaded(.3));
                e.Solid("M40 64 C40 74 35 80 28 80 C21 80 16 74 16 64 C16 54 21 48 28 48 C35 48 40 54 40 64 Z", Hex(0xe2b67c), .5f);
                e.Ink("M34 64 C34 70 32 73 28 73 C24 73 22 69 22 64 C22 59 24 56 28 56 C31 56 32 60 31 64", 2, Hex(0x9a6534));
            }
        });
        Icon(atlas, "herb", e =>
        {
            e.Rod("M64 120 C62 92 64 60 66 34", 5, Moss.Shaded(.2));
            e.Solid("M64 104 C40 108 20 94 14 72 C38 68 58 82 64 104 Z", Moss);
            e.Solid("M65 94 C90 96 108 82 114 60 C90 58 70 72 65 94 Z", Moss.Lit(.12));
            e.Solid("M65 68 C46 66 32 52 30 32 C50 34 64 48 65 68 Z", Moss.Lit(.12));
            e.Solid("M66 58 C62 38 70 18 88 8 C96 28 86 48 66 58 Z", Moss);
            e.Ink("M64 103 C50 90 36 80 22 75 M66 92 C80 82 94 70 106 64 M65 66 C56 54 46 44 36 38 M67 55 C74 40 80 26 86 16", 2.2f, Moss.Lit(.6));
        });
        Icon(atlas, "flower", e =>
        {
            e.Rod("M64 122 C62 104 62 88 64 64", 5, Moss.Shaded(.2));
            e.Solid("M63 112 C46 114 32 104 28 90 C46 88 58 96 63 112 Z", Moss, .7f);
            e.Solid("M64 106 C78 108 94 98 98 84 C82 82 70 90 64 106 Z", Moss, .7f);
            // The foot of the petal is at 64, 64, the point that Turn pivots on, so six turns of
            // 60 degrees make a ring. The shift lifts the whole ring by 16.
            for (var i = 0; i < 6; i++)
            {
                e.Turn(60 * i, 1, 0, -16);
                e.Solid("M64 64 C48 50 50 26 64 18 C78 26 80 50 64 64 Z", Hex(0xd884d8), .7f);
            }
            // This ends the last petal's turn of 300 degrees but keeps the lift of 16, so that the
            // ball lands in the middle of the petals.
            e.Turn(0, 1, 0, -16);
            e.Ball(64, 64, 11, Topaz);
        });
        Icon(atlas, "mushroom", e =>
        {
            e.Solid("M48 62 C52 84 46 100 42 112 C54 120 76 120 88 112 C82 98 78 84 82 62 Z", Bone);
            e.Solid("M10 66 C12 30 38 12 64 12 C90 12 116 30 118 66 C100 78 28 78 10 66 Z", Scarlet);
            foreach (var (x, y, r) in new[] { (44, 36, 9), (78, 28, 7), (92, 52, 8), (62, 56, 6), (28, 58, 5) })
            {
                using var spot = Brush.Oval(x, y, r, r * .8f);
                e.Canvas.Fill(spot, Bone.Lit(.3));
            }
        });
        Icon(atlas, "leather", e =>
        {
            e.Both("M64 22 C58 14 46 10 38 12 C38 22 34 28 22 28 L16 44 C28 50 30 60 28 76 L12 92 L22 108 C34 102 42 104 48 112 L64 118 Z", Leather);
            e.Ink("M64 34 V104 M50 44 C46 60 46 76 50 92 M78 44 C82 60 82 76 78 92", 2.2f, Leather.Shaded(.35).Alpha(.7));
        });
        Icon(atlas, "fur", e =>
        {
            e.Solid("M20 38 L30 24 L40 34 L52 18 L62 32 L76 16 L84 32 L98 22 L104 38 L116 46 L106 58 L118 72 L106 82 L112 98 L96 98 L92 114 L78 104 L66 118 L54 106 L40 114 L36 100 L20 100 L24 84 L10 74 L22 60 L10 48 Z", Hex(0x9c8468));
            e.Ink("M40 48 L46 60 M62 44 L66 58 M84 46 L86 60 M34 70 L42 82 M56 72 L62 86 M80 72 L82 86 M96 64 L98 76", 4, Hex(0xd9c4a2));
        });
        foreach (var (name, color, sides) in new[] { ("ruby", Ruby, 8), ("sapphire", Sapphire, 6), ("emerald", Emerald, 4), ("amethyst", Amethyst, 10) })
            Icon(atlas, $"gem_{name}", e => e.Glow(64, 64, 60, color.Lit(.2).Alpha(.45)), e =>
            {
                // Four sides fill less space than six or more at the same reach, so the emerald
                // gets 56 by 62 instead of 46 by 46.
                e.Gem(64, 66, sides == 4 ? 56 : 46, sides == 4 ? 62 : 46, color, sides);
                e.Spark(46, 42, 14, SKColors.White);
            });
        Icon(atlas, "cloth", e =>
        {
            // Three folds from bottom to top, each lighter than the one beneath it and each with
            // one of the gold lines that come last.
            e.Solid("M22 78 L100 62 L114 84 L38 106 Z", Azure.Shaded(.2));
            e.Solid("M18 58 L94 42 L112 64 L34 88 C24 84 18 72 18 58 Z", Azure);
            e.Solid("M20 40 C40 28 70 22 92 24 C106 26 112 38 108 48 L36 68 C22 66 14 52 20 40 Z", Azure.Lit(.15));
            e.Ink("M26 46 C48 36 74 31 98 33 M24 66 L96 50 M40 97 L108 79", 3, Gilt);
        });
        Icon(atlas, "bone", e =>
        {
            e.Turn(45);
            e.Solid("M56 26 C48 30 36 24 38 12 C40 0 56 0 62 10 C70 -2 88 2 88 14 C88 26 78 30 72 28 L72 100 C80 98 90 104 88 116 C86 128 70 130 64 118 C58 130 40 126 38 114 C38 102 48 98 56 100 Z", Bone, .7f);
        });
        Icon(atlas, "tooth", e =>
        {
            e.Solid("M30 26 C44 12 78 10 96 22 C104 54 86 96 38 120 C60 92 62 66 30 26 Z", Bone);
            e.Ink("M38 30 C54 22 74 20 90 27", 4, Hex(0xb08a5c));
        });
        Icon(atlas, "feather", e =>
        {
            e.Solid("M112 12 C76 14 40 34 30 70 C26 84 30 94 36 98 C44 100 58 98 68 92 L60 88 L78 84 L70 78 L90 70 L82 64 L102 52 C110 38 114 24 112 12 Z", Hex(0x7fb4d8));
            e.Ink("M14 118 C34 88 62 52 104 20", 4, Bone);
            e.Ink("M44 80 L40 62 M58 64 L54 46 M74 48 L72 32 M50 74 L66 74 M66 58 L84 56", 2, Hex(0x4a80a8));
        });
        Icon(atlas, "slime", e =>
        {
            e.Solid("M64 18 C72 36 108 52 112 84 C114 106 96 114 64 114 C32 114 14 106 16 84 C20 52 56 36 64 18 Z", Hex(0x6cc84e));
            using var core = Brush.Oval(60, 84, 26, 16);
            e.Canvas.Soft(core, 7, Hex(0xd4ff9a).Alpha(.75));
            using var shine = Brush.Oval(44, 66, 6, 11);
            e.Canvas.Fill(shine, SKColors.White.Alpha(.85));
            e.Ball(86, 84, 5, Hex(0xb6f080));
            e.Ball(74, 98, 3.5f, Hex(0xb6f080));
        });
    }

    private static void Food(Atlas atlas)
    {
        Icon(atlas, "bread", e =>
        {
            e.Turn(-18);
            e.Solid("M14 70 C12 44 40 34 64 34 C88 34 116 44 114 70 C112 92 92 96 64 96 C36 96 16 92 14 70 Z", Hex(0xcf8a40));
            // Each x gives one cut in the crust. For 38 it starts at 30, 46, bends by 40, 50 and
            // 42, 62 to 38, 74, and returns by 30, 68 and 26, 56.
            foreach (var x in new[] { 38, 62, 86 })
                e.Solid($"M{x - 8} 46 C{x + 2} 50 {x + 4} 62 {x} 74 C{x - 8} 68 {x - 12} 56 {x - 8} 46 Z", Hex(0xf4d69a), .4f);
        });
        Icon(atlas, "meat", e =>
        {
            e.Turn(45);
            // The bone starts at y 84 and the meat ends at 94, so the meat, painted later, covers
            // the joint.
            e.Rod("M64 84 V118", 11, Bone);
            e.Ball(57, 122, 8, Bone);
            e.Ball(71, 122, 8, Bone);
            e.Solid("M64 6 C92 6 100 34 94 56 C88 80 76 92 64 94 C52 92 40 80 34 56 C28 34 36 6 64 6 Z", Hex(0xb85a32));
            e.Ink("M46 26 C42 40 44 54 50 66", 5, Hex(0xf0b07a).Alpha(.8));
        });
        Icon(atlas, "apple", e =>
        {
            e.Rod("M64 38 C64 26 68 18 76 12", 5, Oak);
            e.Both("M64 40 C48 28 20 34 18 66 C16 96 38 118 52 116 C58 115 60 113 64 113 Z", Hex(0xd63c2e));
            e.Solid("M68 28 C80 10 100 12 108 20 C98 34 82 38 68 28 Z", Moss, .6f);
            using var shine = Brush.Oval(40, 60, 7, 13);
            e.Canvas.Fill(shine, SKColors.White.Alpha(.6));
        });
        Icon(atlas, "fish", e =>
        {
            e.Turn(-28);
            // Tail and back fin come before the body, which covers their roots. Belly, lines and
            // eye lie on the body.
            e.Solid("M92 64 L120 40 C114 56 114 72 120 88 Z", Hex(0x4d88a8), .6f);
            e.Solid("M50 40 C60 24 78 24 84 30 L76 46 Z", Hex(0x4d88a8), .5f);
            e.Solid("M8 66 C22 40 60 32 98 62 C100 64 100 66 98 68 C60 96 22 92 8 66 Z", Hex(0x7fb8cc));
            e.Solid("M12 70 C30 78 66 80 92 70 C60 94 26 92 12 70 Z", Hex(0xe8eee4), .5f);
            e.Ink("M40 48 C48 58 48 72 40 84 M54 54 C58 60 58 66 54 72 M68 54 C72 60 72 66 68 72", 2.6f, Hex(0x3f7890));
            e.Ball(26, 60, 5, Hex(0x14202a));
        });
    }

    private static void Treasure(Atlas atlas)
    {
        Money(atlas);
        Icon(atlas, "coins", e =>
        {
            // The order builds the pile: each coin covers those before it, from the lowest at y 96
            // and 98 to the top one at 48.
            foreach (var (x, y) in new[] { (40, 96), (88, 98), (64, 84), (38, 82), (90, 82), (64, 70), (42, 64), (66, 48) })
                Coin(e, x, y, .48f, Gilt);
            // The last Coin left a scale of .48 and a shift of 2 and -16 in force. Without this
            // reset the spark would be small and out of place.
            e.Turn(0);
            e.Spark(48, 38, 15, SKColors.White);
        });
        Icon(atlas, "box", e =>
        {
            e.Solid("M14 60 H114 V110 Q114 116 108 116 H20 Q14 116 14 110 Z", Wood);
            e.Solid("M14 60 C14 30 30 18 50 18 H78 C98 18 114 30 114 60 Z", Wood.Lit(.08));
            e.Ink("M20 78 H108 M20 96 H108 M24 40 H104", 2.4f, Oak.Shaded(.4));
            // The two bands mirror each other about x = 64 (17 and 111, 26 and 102), so change
            // them together. The crossbar at y 54 to 66 comes after them and hides the seam of lid
            // and chest at 60.
            e.Solid("M26 24 C20 32 17 44 17 58 V115 H33 V58 C33 40 36 28 42 19 Z", Gilt, .5f);
            e.Solid("M102 24 C108 32 111 44 111 58 V115 H95 V58 C95 40 92 28 86 19 Z", Gilt, .5f);
            e.Solid("M12 54 H116 V66 H12 Z", Gilt, .5f);
            e.Solid("M50 48 H78 V78 L64 88 L50 78 Z", Gilt.Lit(.15), .6f);
            // The arc stops at 63.9 instead of 64, because an arc that ends at its own start draws
            // nothing.
            e.Flat("M64 56 A6 6 0 1 1 63.9 56 Z M61.5 64 H66.5 L68 76 H60 Z", Hex(0x3a2010));
        });
        Icon(atlas, "key", e =>
        {
            // The key is written upright, and its ring (centre y 20, radius 22, 10 thick) would
            // reach y -7. The turn puts that end on the diagonal: 71 from the centre becomes 64 at
            // .9, or about 45 across and 45 up, which fits the picture.
            e.Turn(45, .9f, -2, 2);
            e.Solid("M59 44 H69 V128 H59 Z", Gilt, .5f);
            e.Solid("M68 98 H86 V108 H68 Z M68 114 H92 V125 H68 Z", Gilt, .4f);
            e.Rod("M86 20 A22 22 0 1 1 42 20 A22 22 0 1 1 86 20 Z", 10, Gilt);
            e.Solid("M53 42 H75 V52 H53 Z", Gilt.Lit(.1), .4f);
            e.Gem(64, 20, 9, 9, Ruby);
        });
    }

    private static void Papers(Atlas atlas)
    {
        // The two rolls are painted after the mark and cover y 14 to 34 and 94 to 114. A mark
        // therefore has to stay between 34 and 94, and between x 26 and 102 to be on the paper.
        static void Scroll(Easel e, SKColor wood, string mark, SKColor ink)
        {
            e.Turn(-12, .9f);
            e.Solid("M26 26 H102 V102 H26 Z", Paper);
            e.Ink(mark, 5, ink);
            foreach (var y in new[] { 14, 94 })
            {
                e.Rod($"M10 {y + 10} H118", 7, wood);
                e.Solid($"M20 {y} H108 V{y + 20} H20 Z", Paper.Lit(.12), .6f);
            }
        }
        Icon(atlas, "scroll", e => Scroll(e, Oak, "M40 48 H88 M40 60 H88 M40 72 H70", Hex(0x7a5530)));
        Icon(atlas, "scroll_return", e => Scroll(e, Gilt, "M64 42 A20 20 0 1 1 45 56 M64 42 L54 34 M64 42 L55 51 M64 54 V63 H71", Hex(0x2f78b8)));
        Icon(atlas, "scroll_skill", e => Scroll(e, Scarlet, "M70 40 L52 64 H66 L58 84 L80 58 H66 Z", Hex(0xc0481e)));
        Icon(atlas, "letter", e =>
        {
            e.Turn(-6);
            e.Solid("M10 32 H118 V102 H10 Z", Paper);
            e.Ink("M12 100 L50 66 M116 100 L78 66", 2.6f, Hex(0xa07c48));
            // The flap comes after the lower folds, and the seal after the flap, so that it hides
            // the tip near y 78.
            e.Solid("M10 32 H118 L70 76 Q64 81 58 76 Z", Paper.Lit(.15), .6f);
            e.Solid("M64 58 C74 56 82 64 81 74 C82 84 74 92 64 91 C54 92 46 84 47 74 C46 64 54 56 64 58 Z", Scarlet, .6f);
            e.Ink("M56 78 A8 8 0 0 1 72 78 M54 83 H74 M64 66 V63", 2.6f, Scarlet.Shaded(.5));
        });
        Icon(atlas, "book", e =>
        {
            e.Turn(8);
            e.Solid("M30 14 H104 V112 H30 Q20 112 20 102 V24 Q20 14 30 14 Z", Hex(0x7a2f3a));
            // The pages end at y 108 and x 102, so the cover painted before them still shows as an
            // edge of 4 below and 2 at the right.
            e.Solid("M28 98 H102 V108 H28 Q23 103 28 98 Z", Paper, .4f);
            e.Ink("M32 18 V94", 3, Hex(0x4a1a24));
            e.Solid("M68 30 L76 46 L92 54 L76 62 L68 78 L60 62 L44 54 L60 46 Z", Gilt, .5f);
            e.Solid("M88 14 H104 V30 Z M88 94 H104 V80 Z", Gilt, .4f);
        });
    }
}
