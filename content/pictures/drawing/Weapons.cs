/*
 * Draws the weapon icons and adds them to the atlas. Draw does the swords, axe and daggers itself,
 * then calls Staffs, Bows and Talismans. Most weapons are laid out upright along x = 64 and a Turn
 * at the start of the callback tilts them to the upper right; bows are laid out sideways and
 * talismans stay upright. Blade, Grip and the local function Bow build the parts that several
 * icons share. Later shapes cover earlier ones, so guards, pommels and gems come after the parts
 * they hide.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Easel;
using static Dawnmere.Pictures.Paints;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Icons of weapons, from common to valuable. They are drawn upright and then rotated.</summary>
public static class Weapons
{
    public static void Draw(Atlas atlas)
    {
        Icon(atlas, "sword_1", e =>
        {
            e.Turn(45);
            // The parts overlap to hide their joints: the blade ends at y = 86 under a guard that
            // starts at 84, and the pommel's top at 117.5 covers the end of the grip at 120. Keep
            // these overlaps when changing a length.
            Blade(e, Iron, 9, -6, 86);
            e.Solid("M42 84 H86 Q90 84 90 89 Q90 94 86 94 H42 Q38 94 38 89 Q38 84 42 84 Z", Bronze, .4f);
            Grip(e, 94, 120, Hide);
            e.Ball(64, 125, 7.5f, Bronze);
        });
        Icon(atlas, "sword_2", e =>
        {
            e.Turn(45);
            Blade(e, Steel, 11, -8, 86);
            e.Both("M64 82 C54 82 44 82 34 74 C31 82 34 92 44 94 L64 96 Z", Gilt, .45f);
            Grip(e, 95, 121, Azure);
            e.Ball(64, 127, 8, Gilt);
            e.Gem(64, 89, 6.5f, 6.5f, Ruby);
        });
        Icon(atlas, "sword_3", e =>
        {
            e.Turn(45);
            Blade(e, Hex(0x93c6ec), 14, -10, 84);
            // Three diamond runes, 10 wide and 12 high, with gaps of 6 between them.
            foreach (var y in new[] { 16, 34, 52 })
                e.Ink($"M64 {y} L59 {y + 6} L64 {y + 12} L69 {y + 6} Z", 2.4f, Hex(0xe4fbff));
            e.Both("M64 80 C52 82 44 76 30 60 C26 78 32 94 48 96 L64 98 Z", Hex(0x5a78a8), .45f);
            Grip(e, 96, 120, Hex(0x39486e));
            e.Gem(64, 89, 9, 9, Ice);
            e.Ball(64, 127, 8, Hex(0x5a78a8));
        });
        // The glow is placed directly in icon coordinates, without the turn, so it sits at the
        // upper right where the tilted blade ends up.
        Icon(atlas, "sword_4", e => e.Glow(80, 48, 47, Topaz.Alpha(.75)), e =>
        {
            e.Turn(45);
            e.Facet("M64 -12 C56 2 50 8 53 22 C55 32 47 38 50 52 C52 62 48 72 53 84 L64 84 Z", Hex(0xfff0b4), Hex(0xf7a637));
            e.Facet("M64 -12 C72 2 78 8 75 22 C73 32 81 38 78 52 C76 62 80 72 75 84 L64 84 Z", Hex(0xf59a2c), Hex(0xb9431a));
            e.Ink("M64 2 V78", 2.2f, Hex(0xfffbe0));
            e.Both("M64 78 C50 80 42 74 24 62 C24 70 30 74 34 77 C29 78 28 79 26 81 C32 86 37 87 41 87 C40 89 40 91 41 94 C50 98 58 98 64 98 Z", Gilt, .45f);
            Grip(e, 96, 119, Hex(0x7a2a24));
            e.Gem(64, 88, 9, 9, Ruby);
            e.Both("M64 118 L54 125 L64 136 Z", Gilt, .4f);
        });
        Icon(atlas, "axe", e =>
        {
            e.Turn(45, .92f, 2, 4);
            e.Rod("M64 6 V130", 9, Wood);
            e.Facet("M60 14 C44 6 30 4 18 10 C12 30 16 48 24 60 C36 52 48 50 60 52 Z", Steel.Lit(.45), Iron.Shaded(.25));
            e.Ink("M19 11 C13 30 17 47 24.5 58", 3.2f, SKColors.White.Alpha(.85));
            e.Facet("M68 18 L90 24 L82 34 L90 44 L68 48 Z", Steel, Iron.Shaded(.4));
            // The bronze band comes last and covers the handle between the axe head, which ends at
            // x = 60, and the spike, which starts at 68.
            e.Solid("M55 12 H73 V54 H55 Z", Bronze, .5f);
        });
        Icon(atlas, "dagger_1", e =>
        {
            e.Turn(45);
            Blade(e, Steel, 11, 12, 76);
            e.Solid("M46 75 H82 Q86 75 86 80 Q86 85 82 85 H46 Q42 85 42 80 Q42 75 46 75 Z", Iron, .4f);
            Grip(e, 85, 110, Leather);
            e.Ball(64, 115, 7, Iron);
        });
        Icon(atlas, "dagger_2", e =>
        {
            e.Turn(45);
            e.Facet("M70 4 C52 16 48 40 54 76 L64 76 C62 50 62 26 70 4 Z", Hex(0xd9f7c8), Hex(0x62b766));
            // The left side of this half follows the same curve as the right side of the one
            // above. Change both together, or a gap or overlap appears along the blade.
            e.Facet("M70 4 C62 26 62 50 64 76 L74 76 C80 56 80 26 70 4 Z", Hex(0x58a86a), Hex(0x1f5a4a));
            e.Both("M64 72 C54 72 46 70 40 62 C36 72 42 86 54 86 H64 Z", Gilt, .4f);
            Grip(e, 86, 110, Hex(0x2f4a3c));
            e.Gem(64, 79, 6.5f, 6.5f, Emerald);
            e.Ball(64, 116, 7, Gilt);
        });
        Staffs(atlas);
        Bows(atlas);
        Talismans(atlas);
    }

    /// <summary>
    /// Draws a straight blade as a light left half and a dark right half that meet at x = 64. The
    /// tip narrows over 1.9 times the half width: with half 9 and tip -6 the shoulders are at y =
    /// 11.1. Towards the foot each side comes in by one unit. The foot must lie well below the
    /// shoulders, since the edge highlight and centre groove run between them.
    /// </summary>
    private static void Blade(Easel e, SKColor metal, float half, float tip, float foot)
    {
        float l = Middle - half, r = Middle + half, shoulder = tip + half * 1.9f;
        // The numbers can have fractions, and path text needs a point as decimal separator. A
        // culture that writes 11,1 would turn one coordinate into two.
        e.Facet(FormattableString.Invariant($"M64 {tip} L{l} {shoulder} L{l + 1} {foot} H64 Z"), metal.Lit(.75), metal.Lit(.12));
        e.Facet(FormattableString.Invariant($"M64 {tip} L{r} {shoulder} L{r - 1} {foot} H64 Z"), metal.Shaded(.1), metal.Shaded(.5));
        e.Ink(FormattableString.Invariant($"M{l + 1.5f} {shoulder} L{l + 2.5f} {foot - 3}"), 1.8f, SKColors.White.Alpha(.8));
        e.Ink(FormattableString.Invariant($"M64 {shoulder + 4} V{foot}"), 1.6f, metal.Shaded(.45).Alpha(.7));
    }

    /// <summary>
    /// Draws the handle and its slanted wrapping, one stroke every 6 units, stopping short of the
    /// bottom. From 94 to 120 the strokes are centred on 99, 105, 111 and 117. Whole-number
    /// parameters keep the path text free of culture-dependent decimals.
    /// </summary>
    private static void Grip(Easel e, int top, int bottom, SKColor color)
    {
        e.Solid($"M58.5 {top} H69.5 V{bottom} H58.5 Z", color, .4f);
        for (var y = top + 5; y < bottom - 2; y += 6)
            e.Ink($"M59.5 {y + 2} L68.5 {y - 2}", 1.8f, color.Shaded(.6));
    }

    private static void Staffs(Atlas atlas)
    {
        Icon(atlas, "staff_1", e =>
        {
            e.Turn(45, .92f, -3, 3);
            // Shaft and crook are a single stroke, so there is no joint where the wood starts to
            // curl.
            e.Rod("M64 138 L64 46 C64 30 74 26 80 18 C86 8 76 -6 64 -2 C54 2 54 14 62 16", 9, Wood);
            e.Solid("M66 44 C78 34 92 38 96 48 C84 54 74 54 66 44 Z", Moss, .6f);
            e.Solid("M62 58 C52 48 38 50 34 58 C44 66 54 66 62 58 Z", Moss, .6f);
        });
        // The glow has to follow the crystal by hand. The crystal's middle, about (64, 13), lands
        // near (94, 34) after the turn, scale and shift below, so a change to those needs a new
        // glow position.
        Icon(atlas, "staff_2", e => e.Glow(94, 34, 34, Ice.Alpha(.8)), e =>
        {
            e.Turn(45, .92f, -3, 3);
            e.Rod("M64 138 V44", 9, Oak);
            e.Facet("M64 -12 L50 10 L56 38 H64 Z", Hex(0xe8fbff), Ice);
            e.Facet("M64 -12 L78 10 L72 38 H64 Z", Hex(0x58aee0), Hex(0x2468ac));
            e.Ink("M64 -8 V36 M52 11 L64 18 L76 11", 1.5f, SKColors.White.Alpha(.75));
            e.Both("M64 46 H58 C46 40 40 28 44 12 C48 24 52 32 64 36 Z", Gilt, .4f);
            e.Solid("M57 44 H71 V58 H57 Z", Gilt, .4f);
            e.Solid("M58 126 H70 L64 140 Z", Gilt, .4f);
        });
        Icon(atlas, "staff_3", e => e.Glow(90, 38, 38, Topaz.Alpha(.85)), e =>
        {
            e.Turn(45, .92f, -3, 3);
            e.Rod("M64 138 V44", 9, Hex(0x7a2f3a));
            // Eight rays, 45 degrees apart, around (64, 14). Each is a triangle with its base at
            // radius 20 and its point at radius 35. Ray 0 points up, with corners (59, -6), (64,
            // -21) and (69, -6).
            for (var i = 0; i < 8; i++)
            {
                var angle = MathF.Tau * i / 8;
                float sin = MathF.Sin(angle), cos = MathF.Cos(angle);
                e.Solid(FormattableString.Invariant($"M{64 + 20 * sin - 5 * cos} {14 - 20 * cos - 5 * sin} L{64 + 35 * sin} {14 - 35 * cos} L{64 + 20 * sin + 5 * cos} {14 - 20 * cos + 5 * sin} Z"), Gilt, .3f);
            }
            // The ring has the same radius as the bases of the rays, so it covers their flat ends.
            e.Rod("M84 14 A20 20 0 1 1 44 14 A20 20 0 1 1 84 14 Z", 6.5f, Gilt);
            e.Ball(64, 14, 13, Hex(0xff7a2e));
            e.Solid("M56 42 H72 L69 60 H59 Z", Gilt, .4f);
            e.Solid("M58 126 H70 L64 140 Z", Gilt, .4f);
        });
        // A sunrise between two wings.
        Icon(atlas, "staff_4", e => e.Glow(92, 36, 46, Hex(0xffd24a).Alpha(.95)), e =>
        {
            e.Turn(45, .92f, -3, 3);
            e.Rod("M64 138 V40", 9, Hex(0xf2e6c8));
            e.Both("M64 40 C46 44 30 36 22 18 C32 22 38 22 42 20 C36 12 35 4 36 -4 C42 4 46 8 52 10 L64 28 Z", Gilt, .5f);
            // Half a disc above a point makes the rising sun, and the ball drawn later is its
            // bright core.
            e.Solid("M46 14 A18 18 0 0 1 82 14 L64 32 Z", Hex(0xff8a3c), .6f);
            e.Ink("M64 -14 V-7 M44 -6 L49 0 M84 -6 L79 0", 4, Hex(0xfff0b4));
            e.Ball(64, 15, 10, Hex(0xffe07a));
            e.Solid("M57 42 H71 L69 60 H59 Z", Gilt, .4f);
            e.Ink("M60 74 L68 70 M60 84 L68 80", 3, Gilt);
            e.Solid("M58 126 H70 L64 140 Z", Gilt, .4f);
        });
    }

    private static void Bows(Atlas atlas)
    {
        // Draws a bow with its arrow pointing right, and sets the turn of -45 degrees itself, so
        // callers need none. The function is static and captures nothing, so what differs between
        // bows comes in as parameters. The string comes first and the arrow last, with the
        // optional wings behind the limb.
        static void Bow(Easel e, SKColor limb, SKColor grip, SKColor tip, float width, bool winged)
        {
            e.Turn(-45, .84f, -3, 0);
            e.Ink("M36 0 L36 128", 2, Hex(0xf3ead2));
            if (winged)
            {
                e.Solid("M74 40 C92 28 100 12 96 -2 C86 4 72 14 64 24 Z", tip, .5f);
                // The first wing mirrored top to bottom, with each y replaced by 128 - y, such as
                // 40 by 88.
                e.Solid("M74 88 C92 100 100 116 96 130 C86 124 72 114 64 104 Z", tip, .5f);
            }
            e.Rod("M36 0 C44 2 40 10 50 16 C74 28 84 44 84 64 C84 84 74 100 50 112 C40 118 44 126 36 128", width, limb);
            e.Rod("M83 54 V74", width + 3, grip);
            // An arrow on the string.
            e.Rod("M28 64 H104", 4, Linen);
            e.Facet("M100 55 L124 64 H100 Z", SKColors.White, Steel);
            e.Facet("M100 73 L124 64 H100 Z", Iron, Iron.Shaded(.5));
            e.Solid("M20 54 H36 L46 64 H30 Z", tip, .4f);
            e.Solid("M20 74 H36 L46 64 H30 Z", tip.Shaded(.15), .4f);
        }
        Icon(atlas, "bow_1", e => Bow(e, Wood, Leather, Scarlet, 7, false));
        Icon(atlas, "bow_2", e => Bow(e, Hex(0x4f86a0), Gilt, Azure, 8.5f, false));
        Icon(atlas, "bow_3", e => Bow(e, Gilt, Hex(0x7a2a24), Hex(0x3fa89a), 8.5f, true));
        Icon(atlas, "bow_4", e => e.Glow(74, 54, 58, Hex(0xffc23c).Alpha(.9)), e =>
        {
            Bow(e, Hex(0xfff0c8), Gilt, Hex(0xff8a3c), 9.5f, true);
            // The turn set inside Bow still applies here, so the gem and spark use the bow's
            // sideways layout: the middle of the grip at (84, 64) and a point just behind the
            // arrow's tip at (124, 64).
            e.Gem(84, 64, 9, 9, Ruby);
            e.Spark(118, 64, 20, Hex(0xfff0b4));
        });
    }

    private static void Talismans(Atlas atlas)
    {
        Icon(atlas, "talisman_1", e =>
        {
            // The cord comes first, so its lower end is hidden behind the wooden plate, which
            // starts at y = 24.
            e.Rod("M64 32 C50 6 78 6 64 32", 4, Scarlet);
            e.Both("M64 24 H46 Q36 24 36 34 V84 Q36 94 46 94 H64 Z", Wood);
            e.Ink("M50 42 H78 M64 34 V82 M50 56 C56 64 72 64 78 56 M52 76 L64 68 L76 76", 4.6f, Hex(0x3a2010));
            e.Rod("M64 95 V104", 4, Scarlet);
            e.Solid("M57 102 H71 L74 122 H54 Z", Scarlet, .5f);
        });
        Icon(atlas, "talisman_2", e =>
        {
            e.Rod("M64 20 V6", 4, Gilt);
            // A jade ring. The arcs stop .1 short of a full turn, at 63.9 and 64.1, because an arc
            // back to its exact start would vanish. The inner one runs the other way and leaves
            // the hole open.
            e.Solid("M64 16 A36 36 0 1 1 63.9 16 Z M64 40 A12 12 0 1 0 64.1 40 Z", Hex(0x5cc39a));
            e.Ink("M42 34 C34 44 34 60 42 70 M86 34 C94 44 94 60 86 70", 3, Hex(0x2f7a62));
            e.Rod("M64 88 V98", 4, Gilt);
            e.Ball(64, 97, 6, Gilt);
            e.Solid("M57 102 H71 L75 124 H53 Z", Hex(0x2f7a62), .5f);
        });
        Icon(atlas, "talisman_3", e => e.Glow(64, 56, 62, Topaz.Alpha(.7)), e =>
        {
            // The two wings mirror each other about x = 64 and come before the sun, which covers
            // their inner ends.
            e.Solid("M30 62 C14 72 8 92 14 112 C28 106 42 92 46 76 Z", Hex(0xf2ead6), .6f);
            e.Solid("M98 62 C114 72 120 92 114 112 C100 106 86 92 82 76 Z", Hex(0xf2ead6), .6f);
            e.Ink("M20 104 C26 92 32 82 38 72 M108 104 C102 92 96 82 90 72", 2.4f, Hex(0xb99a68));
            e.Solid("M64 10 L76 24 L94 22 L96 40 L110 54 L96 68 L94 86 L76 84 L64 98 L52 84 L34 86 L32 68 L18 54 L32 40 L34 22 L52 24 Z", Gilt);
            e.Rod("M86 54 A22 22 0 1 1 42 54 A22 22 0 1 1 86 54 Z", 4.500f, Hex(0xb9741e));
            e.Gem(64, 54, 17, 17, Ruby);
        });
    }
}
