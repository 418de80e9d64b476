/*
 * Draws twelve round icons and adds them to the atlas under names that start with "skill_". Draw
 * runs three groups, and each entry gives Skill a ground colour, a light point and a callback for
 * the picture. Skill paints the shaded disc that lies behind the picture. Shapes cover those drawn
 * before them, so the order inside a callback is the depth order. Turn takes a full angle, not a
 * step from the last one, and applies to the shapes after it.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Easel;
using static Dawnmere.Pictures.Paints;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Round skill icons: four each for warrior, mage and ranger.</summary>
public static class Skills
{
    private static readonly SKColor Flame = Hex(0xff8a2a);

    public static void Draw(Atlas atlas)
    {
        Warrior(atlas);
        Mage(atlas);
        Ranger(atlas);
    }

    /// <summary>
    /// Passes two callbacks to Icon: one for the disc, which is the same for every skill apart from
    /// its colour and light, and the caller's own picture.
    /// </summary>
    private static void Skill(Atlas atlas, string name, SKColor ground, SKPoint light, Action<Easel> paint) =>
        Icon(atlas, "skill_" + name, e =>
        {
            using var disc = Brush.Disc(Middle, Middle, 63);
            // The gradient runs from the light point to a circle of radius 74, wider than the
            // disc, so the darkest colour is not quite reached at the rim. Keep the light inside
            // that circle, because a focus outside it leaves part of the plane unpainted.
            e.Canvas.Fill(disc, SKShader.CreateTwoPointConicalGradient(light, 0, new SKPoint(Middle, Middle), 74,
                [ground.Lit(.5), ground, ground.Shaded(.45), ground.Shaded(.78)], [0, .3f, .68f, 1], SKShaderTileMode.Clamp));
            e.Canvas.Inner(disc, 6, SKColors.Black.Alpha(.5));
            // The clip comes after the disc and its inner shadow, and holds later drawing on this
            // canvas to the disc. Pictures rely on it: the fireball's tail ends at (8, 122), about
            // 80 from the centre.
            e.Canvas.ClipPath(disc, antialias: true);
        }, paint);

    private static void Warrior(Atlas atlas)
    {
        Skill(atlas, "cleave", Hex(0xb5432a), new(80, 44), e =>
        {
            e.Facet("M12 92 C8 40 50 6 112 18 C70 26 40 52 36 108 C26 110 16 104 12 92 Z", Hex(0xfff7d0), Flame);
            e.Ink("M24 88 C26 54 50 30 84 24", 4, SKColors.White.Alpha(.9));
            // The slash stays unturned because it is drawn first. At 135 degrees the upright sword
            // points to the lower right.
            e.Turn(135, .62f, 12, 14);
            Sword(e);
        });
        Skill(atlas, "charge", Hex(0xa9702c), new(88, 60), e =>
        {
            // Streaks that come to a point at the left and are 8 high at the right; the first runs
            // from (8, 34) to x = 52. The values are whole numbers, so the text has no decimal
            // separator that could vary with the culture.
            foreach (var (y, x, w) in new[] { (34, 8, 44), (52, 0, 36), (72, 6, 34), (90, 2, 48) })
                e.Facet($"M{x} {y} L{x + w} {y - 4} V{y + 4} Z", Hex(0xffd98a), Hex(0xfff6d8));
            e.Turn(14, .74f, 14, 0);
            e.Both("M64 8 C48 18 32 20 18 18 V60 C18 92 42 112 64 122 Z", Gilt);
            e.Both("M64 22 C50 28 38 30 28 29 V60 C28 86 46 101 64 110 Z", Scarlet, 1, .3f);
            e.Solid("M64 32 L74 56 L96 64 L74 72 L64 98 L54 72 L32 64 L54 56 Z", Hex(0xffe9b0), .5f);
        });
        Skill(atlas, "whirl", Hex(0x3f7fa0), new(64, 64), e =>
        {
            // Each pass draws one large and one smaller crescent, and the second pass repeats them
            // half a turn further: -30 and 14 degrees, then 150 and 194.
            for (var i = 0; i < 2; i++)
            {
                e.Turn(180 * i - 30);
                e.Facet("M10 60 C12 26 38 7 66 7 C94 7 114 24 120 52 C108 33 90 23 66 23 C42 23 20 36 10 60 Z", SKColors.White, Hex(0x6cc4ea));
                e.Turn(180 * i + 14, .72f);
                e.Facet("M10 60 C12 26 38 9 66 9 C94 9 114 24 120 52 C108 33 90 20 66 20 C42 20 20 36 10 60 Z", Hex(0xd4f1fb), Hex(0x6cc4ea));
            }
            e.Turn(45, .6f);
            Sword(e);
        });
        Skill(atlas, "warcry", Hex(0xa8322e), new(40, 80), e =>
        {
            e.Rod("M82 20 C94 28 102 40 104 54", 6, Hex(0xffd27a));
            e.Rod("M92 8 C108 18 118 34 120 52", 6, Hex(0xffb05a));
            e.Solid("M18 84 C20 104 52 112 74 90 C86 78 92 64 94 56 L68 30 C66 46 58 62 46 72 C36 80 28 80 18 84 Z", Bone);
            e.Solid("M94 58 C82 56 70 44 66 30 C74 24 100 48 94 58 Z", Gilt, .5f);
            e.Ink("M50 68 L64 96 M36 78 L42 102", 6, Gilt);
            e.Solid("M10 80 L24 80 L26 92 L12 90 Z", Gilt, .5f);
        });
    }

    private static void Mage(Atlas atlas)
    {
        Skill(atlas, "fireball", Hex(0xc04a1c), new(74, 50), e =>
        {
            // Three flames, each inside the last, go from dark red to a white core. The largest
            // must come first or it would hide the others.
            e.Facet("M8 122 C16 84 22 70 34 54 C38 30 60 18 82 20 C106 22 116 46 108 66 C102 90 80 98 62 96 C46 100 30 108 8 122 Z", Hex(0xe8481a), Hex(0xb02a14));
            e.Facet("M24 102 C32 80 38 70 44 58 C48 40 62 28 80 30 C98 32 106 48 100 62 C94 80 78 86 64 84 C50 86 38 92 24 102 Z", Hex(0xffb23a), Hex(0xf77a1c));
            e.Facet("M44 84 C50 72 52 64 58 56 C62 46 70 40 80 42 C92 44 94 54 90 62 C84 72 74 74 66 72 C58 74 52 78 44 84 Z", SKColors.White, Hex(0xffe27a));
            e.Spark(26, 40, 8, Topaz);
            e.Spark(92, 104, 10, Topaz);
        });
        Skill(atlas, "frost", Hex(0x2f74b8), new(64, 60), e =>
        {
            for (var i = 0; i < 6; i++)
            {
                e.Turn(60 * i);
                e.Ink("M64 64 V14 M64 34 L50 22 M64 34 L78 22 M64 48 L54 40 M64 48 L74 40", 6.5f, Hex(0xdff6ff));
            }
            // A second pass puts a thin blue line in each arm, above all the wide strokes that
            // meet in the middle.
            for (var i = 0; i < 6; i++)
            {
                e.Turn(60 * i);
                e.Ink("M64 58 V18", 2, Hex(0x6cc0ee));
            }
            // The loop ends at 300 degrees, so the turn is set back before the gem is drawn.
            e.Turn(0);
            e.Gem(64, 64, 14, 14, Ice, 6);
        });
        Skill(atlas, "lightning", Hex(0x5a48b8), new(70, 40), e =>
        {
            e.Facet("M78 2 L30 66 H56 L40 126 L98 52 H70 L92 2 Z", SKColors.White, Hex(0xffd84a));
            e.Ink("M28 28 L40 44 L32 52 M104 74 L92 88 L102 98", 4, Hex(0xc8d4ff));
            e.Spark(56, 60, 12, SKColors.White);
        });
        Skill(atlas, "meteor", Hex(0x7a2a5a), new(50, 84), e =>
        {
            // The two small meteors come first so that the full-size one lies in front. Each is
            // the same drawing, only scaled and moved.
            foreach (var (x, y, size) in new[] { (26f, -30f, .5f), (-34f, -24f, .42f), (-2f, 6f, 1f) })
            {
                e.Turn(0, size, x, y);
                e.Facet("M118 6 C96 16 68 26 50 40 C24 52 14 80 28 100 C46 120 78 110 88 84 C98 62 104 32 118 6 Z", Hex(0xffd25a), Hex(0xe0401a));
                e.Facet("M104 24 C84 32 66 40 54 50 C34 62 28 84 40 96 C54 106 74 98 80 80 C88 62 94 44 104 24 Z", Hex(0xfff2b0), Hex(0xff9a2e));
                e.Facet("M34 66 L50 54 L68 60 L74 78 L62 96 L42 96 L30 82 Z", Hex(0x9a7468), Hex(0x3a2430));
                e.Facet("M34 66 L50 54 L56 72 L30 82 Z", Hex(0xc49a86), Hex(0x86604f));
            }
        });
    }

    private static void Ranger(Atlas atlas)
    {
        Skill(atlas, "arrows", Hex(0x4c8a3c), new(84, 40), e =>
        {
            // The arrow at 45 degrees is last and so lies on top of the other two. Each is drawn
            // upright with its tip at (64, 0).
            foreach (var (angle, x, y) in new[] { (20, -20, -8), (70, 6, 20), (45, 0, 0) })
            {
                e.Turn(angle, .9f, x, y);
                e.Rod("M64 22 V116", 5, Linen);
                e.Facet("M64 0 L50 30 H64 Z", SKColors.White, Steel);
                e.Facet("M64 0 L78 30 H64 Z", Iron, Iron.Shaded(.45));
                e.Solid("M62 94 L50 104 V124 L62 114 Z", Scarlet, .4f);
                e.Solid("M66 94 L78 104 V124 L66 114 Z", Scarlet.Shaded(.2), .4f);
            }
        });
        Skill(atlas, "heal", Hex(0x3f9a6a), new(64, 56), e =>
        {
            e.Solid("M50 22 H78 V48 H104 V76 H78 V102 H50 V76 H24 V48 H50 Z", Hex(0xfff3c4));
            // The pale inner cross keeps a margin of 8 units inside the outer one.
            e.Flat("M58 30 H70 V56 H96 V68 H70 V94 H58 V68 H32 V56 H58 Z", SKColors.White.Alpha(.65));
            e.Solid("M20 104 C20 88 34 82 46 86 C44 100 34 108 20 104 Z", Moss.Lit(.25), .5f);
            e.Solid("M108 104 C108 88 94 82 82 86 C84 100 94 108 108 104 Z", Moss.Lit(.25), .5f);
            e.Spark(28, 30, 10, SKColors.White);
            e.Spark(100, 26, 8, SKColors.White);
        });
        Skill(atlas, "venom", Hex(0x5c8a24), new(64, 40), e =>
        {
            e.Both("M64 18 C36 18 22 36 22 58 C22 72 30 80 40 84 V100 C40 106 46 108 64 108 Z", Hex(0xdcf0a4));
            e.Both("M36 52 C44 44 56 50 56 62 C54 72 40 74 36 66 Z", Hex(0x1f3010), .5f, .1f);
            e.Flat("M64 68 L57 82 H71 Z", Hex(0x1f3010));
            e.Ink("M52 92 V106 M64 92 V107 M76 92 V106", 4, Hex(0x40601c));
            // The eyes are 17 units either side of x = 64 and go on after the dark sockets.
            e.Ball(47, 60, 4, Hex(0xa6ff3c));
            e.Ball(81, 60, 4, Hex(0xa6ff3c));
            e.Ball(18, 92, 8, Hex(0x9ade3c));
            e.Ball(108, 86, 6, Hex(0x9ade3c));
            e.Ball(102, 102, 4, Hex(0x9ade3c));
        });
        Skill(atlas, "blessing", Hex(0xc08a2a), new(64, 44), e =>
        {
            e.Solid("M54 70 C40 40 20 34 4 38 C4 52 10 58 16 62 C12 66 14 74 22 78 C22 84 28 90 36 90 C42 96 52 92 56 84 Z", Hex(0xfbf2dc), .8f);
            // The mirror image of the left wing, with each x replaced by 128 - x, such as 54 by
            // 74. Change both paths together.
            e.Solid("M74 70 C88 40 108 34 124 38 C124 52 118 58 112 62 C116 66 114 74 106 78 C106 84 100 90 92 90 C86 96 76 92 72 84 Z", Hex(0xfbf2dc), .8f);
            e.Ink("M16 61 C28 60 38 64 46 72 M23 78 C32 76 40 78 48 82 M112 61 C100 60 90 64 82 72 M105 78 C96 76 88 78 80 82", 2.4f, Hex(0xc8a870));
            // The halo is two half ellipses, since an arc that ends where it starts draws nothing.
            e.Rod("M86 22 A22 8 0 1 1 42 22 A22 8 0 1 1 86 22 Z", 5, Hex(0xffd75e));
            e.Solid("M64 38 L72 62 L86 72 L72 82 L64 116 L56 82 L42 72 L56 62 Z", Hex(0xffe07a), .6f);
        });
    }

    /// <summary>
    /// Draws an upright sword at whatever turn and scale the caller has set. It runs from y = -10
    /// to 138, more than the icon's height, so callers shrink it first: at .62 the 148 units become
    /// about 92. The light and dark blade halves meet at x = 64.
    /// </summary>
    private static void Sword(Easel e)
    {
        e.Facet("M64 -10 L50 14 L52 84 H64 Z", SKColors.White, Steel);
        e.Facet("M64 -10 L78 14 L76 84 H64 Z", Iron, Iron.Shaded(.4));
        e.Solid("M36 80 H92 V94 H36 Z", Gilt, .4f);
        e.Solid("M57 94 H71 V122 H57 Z", Hide, .4f);
        e.Ball(64, 128, 10, Gilt);
    }
}
