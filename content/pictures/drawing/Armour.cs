/*
 * Draws the armour and jewellery icons from hard-coded path data. Draw hands Icon the atlas, a
 * sprite name and a drawing callback, and some icons pass a glow in a callback of its own before
 * it. Later shapes cover earlier ones, so the order of calls within a callback decides what stays
 * visible. Paths given to Both stay at or left of x = 64, the middle of the drawing, while the
 * other shapes state the coordinates of either side. Glove and Boots hold outlines that several
 * icons share and take only colours from the caller.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Easel;
using static Dawnmere.Pictures.Paints;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Icons of armour and jewellery, one row for each equipment slot.</summary>
public static class Armour
{
    public static void Draw(Atlas atlas)
    {
        Icon(atlas, "helmet_1", e =>
        {
            // The plume and its line come before the cap, so that the cap covers the root of the
            // plume and the line does not run across the cap.
            e.Solid("M88 62 C84 40 92 18 116 6 C122 28 116 50 100 66 Z", Scarlet, .7f);
            e.Ink("M94 62 C96 42 104 24 114 12", 2.4f, Scarlet.Shaded(.5));
            e.Both("M64 26 C40 24 24 42 26 74 H64 Z", Linen);
            e.Ink("M64 28 V66 M45 34 C40 46 38 56 38 66 M83 34 C88 46 90 56 90 66", 2.2f, Hide.Mix(Linen, .4));
            e.Both("M64 64 C44 62 26 64 12 72 C14 92 36 102 64 102 Z", Linen.Shaded(.16), .7f);
            e.Ink("M20 80 C34 92 50 95 64 95 C78 95 94 92 108 80", 2.2f, Hide.Mix(Linen, .3));
        });
        Icon(atlas, "helmet_2", e =>
        {
            e.Both("M64 14 C36 14 22 34 22 62 V88 L36 104 L46 98 V74 C46 66 54 64 64 64 Z", Leather);
            e.Both("M64 52 H22 V66 H64 Z", Hide, .5f);
            e.Solid("M58 12 H70 V68 H58 Z", Hide, .5f);
            // The studs sit at y = 59, halfway down the band from 52 to 66, in pairs around the
            // middle: 32 with 96 and 46 with 82 both add up to 128.
            foreach (var x in new[] { 32, 46, 82, 96 })
                e.Ball(x, 59, 3.2f, Bronze);
        });
        Icon(atlas, "helmet_3", e =>
        {
            e.Both("M64 16 C34 16 20 38 20 66 V92 L44 112 L50 84 L64 78 Z", Steel);
            e.Both("M64 66 C46 64 34 66 28 72 C32 82 42 86 56 84 L60 98 H64 Z", Hex(0x1b2430), .5f, .1f);
            // The nose guard follows the dark face opening because it covers the inner edge of it.
            // The brow band then crosses the guard, so these three have to stay in this order.
            e.Solid("M58 46 H70 L69 102 L64 108 L59 102 Z", Gilt, .5f);
            e.Both("M64 54 C46 52 30 54 20 62 V70 C32 62 48 61 64 63 Z", Gilt, .5f);
            e.Solid("M64 4 C80 6 92 20 88 44 C80 34 72 30 64 30 C56 30 50 34 42 42 C38 20 50 6 64 4 Z", Scarlet);
            e.Ink("M64 10 V26 M54 13 C52 20 50 26 50 31 M74 13 C76 20 78 26 79 32", 2.5f, Scarlet.Shaded(.5));
        });
        // A three-cornered hat from the dry lake.
        Icon(atlas, "helmet_4", e =>
        {
            var navy = Hex(0x3a5c80);
            e.Both("M64 26 C42 26 32 44 32 74 H64 Z", navy);
            e.Both("M64 76 C44 78 30 66 6 34 C2 66 20 96 64 102 Z", navy.Shaded(.22), .8f);
            // Trim on the brim: in the middle the upper edge of the brim is at y = 76 and this
            // line at 81, so the line lies on the brim and not on its edge.
            e.Ink("M9 42 C30 70 46 82 64 81 C82 82 98 70 119 42", 4.5f, Gilt);
            foreach (var weed in new[] { "M26 78 C20 90 30 98 24 112", "M38 90 C34 102 42 108 38 122", "M98 82 C104 92 96 100 102 114" })
                e.Rod(weed, 7, Hex(0x5f9a4a));
            e.Ball(52, 112, 4.5f, Ice);
            e.Ball(86, 106, 5.5f, Ice);
        });
        Icon(atlas, "helmet_5", e =>
        {
            var felt = Hex(0x4a4358);
            e.Both("M64 6 C48 6 36 8 30 12 L36 88 H64 Z", felt);
            // The ends of the band follow the slope of the crown. Its side runs from x = 30 at y =
            // 12 to x = 36 at y = 88, which gives about 34.3 at y = 66, where the band starts at
            // 34.5.
            e.Both("M64 66 H34.5 L36 86 H64 Z", Amethyst, .6f);
            e.Both("M64 84 C42 84 22 82 6 72 C8 98 34 108 64 108 Z", felt.Shaded(.18), .8f);
            e.Solid("M74 62 H92 V90 H74 Z M80 68 H86 V84 H80 Z", Gilt, .5f);
        });
        Icon(atlas, "chest_1", e =>
        {
            e.Both("M64 34 L50 16 L28 22 L14 50 L30 60 L34 52 V110 H64 Z", Leather);
            e.Both("M64 60 L50 16 L56 15 L64 30 Z", Linen, .5f);
            e.Ink("M64 52 V108", 3, Hide.Shaded(.4));
            // Each lace is a cross 7 units high and the crosses are 12 apart, so 5 units stay free
            // between them. The last one ends at y = 91, just above the buckle, which starts at
            // 92.
            foreach (var y in new[] { 60, 72, 84 })
                e.Ink($"M57 {y} L71 {y + 7} M71 {y} L57 {y + 7}", 3, Linen);
            e.Both("M64 94 H34 V104 H64 Z", Hide, .5f);
            e.Solid("M56 92 H72 V106 H56 Z", Bronze, .5f);
        });
        Icon(atlas, "chest_2", e =>
        {
            e.Both("M64 30 C56 30 50 26 48 18 L34 24 V64 L40 82 L36 112 C46 118 56 119 64 119 Z", Steel);
            // The shoulder plates come after the breastplate to overlap its sides. The gilt line
            // below names both sides itself, with mirrored x values such as 41 and 87.
            e.Both("M36 20 C20 20 10 32 12 54 C22 56 34 52 42 44 C44 34 42 26 36 20 Z", Steel.Lit(.1));
            e.Ink("M14 46 C24 48 34 44 41 37 M114 46 C104 48 94 44 87 37", 3, Gilt);
            e.Both("M64 82 C54 82 46 80 40 76 L40 86 C48 90 56 91 64 91 Z", Gilt, .5f);
            e.Ink("M64 32 V80 M44 98 C56 103 72 103 84 98", 2.5f, Steel.Shaded(.6));
            e.Solid("M64 40 L76 54 L64 72 L52 54 Z", Gilt, .5f);
            e.Gem(64, 55, 7, 8, Sapphire);
        });
        Icon(atlas, "chest_3", e =>
        {
            e.Both("M64 26 L52 12 L36 18 C24 34 16 56 10 80 L30 90 L38 66 L30 116 C42 121 54 122 64 122 Z", Amethyst.Shaded(.18));
            e.Both("M64 56 L50 13 L58 12 L64 24 Z", Hex(0x2c2148), .5f, .2f);
            e.Both("M64 52 L60 54 V121 H64 Z", Gilt, .4f);
            e.Ink("M12 79 L30.5 87.5 M116 79 L97.5 87.5 M32 112 C52 118 76 118 96 112", 5, Gilt);
            // The belt interrupts the gilt strip because it is drawn later. Its gem sits at y =
            // 73, the middle of the belt from 68 to 78.
            e.Both("M64 68 H38 V78 H64 Z", Hex(0x4a2f7a), .5f);
            e.Gem(64, 73, 8, 8, Ice);
        });
        // Crab shell.
        Icon(atlas, "chest_4", e =>
        {
            var shell = Hex(0xe8703c);
            e.Both("M64 24 L50 14 L34 20 L30 60 L36 116 H64 Z", Hide, .5f);
            // Plates are drawn from the bottom up, so each overlaps the one below: the plate for y
            // = 74 reaches from 68 to 98 in the middle and covers the top of the plate for y = 92,
            // which starts at 86. Higher plates are wider and lighter, from Lit(0) at y = 92 to
            // Lit(.14) at y = 36.
            foreach (var (y, wide) in new[] { (92, 28), (74, 31), (56, 34), (36, 36) })
                e.Both(FormattableString.Invariant($"M64 {y - 6} L{64 - wide} {y - 10} L{60 - wide} {y + 10} C{70 - wide} {y + 20} 56 {y + 24} 64 {y + 24} Z"), shell.Lit((92 - y) / 400f), .7f);
            e.Both("M34 18 C16 18 6 34 10 54 L18 46 L22 58 L30 46 L36 54 C44 44 44 28 34 18 Z", shell.Lit(.08));
            e.Ink("M16 40 C22 32 28 28 34 27 M112 40 C106 32 100 28 94 27", 3, Hex(0xffd2a0));
            e.Ball(64, 48, 5, Bone);
        });
        Icon(atlas, "gloves_1", e => Glove(e, Linen, Linen.Shaded(.22), Hide.Mix(Linen, .4)));
        Icon(atlas, "gloves_2", e => Glove(e, Leather, Hide, Bronze));
        Icon(atlas, "gloves_3", e => e.Glow(64, 56, 58, Topaz.Alpha(.8)), e =>
        {
            e.Turn(12);
            // One rounded outline stands for the whole hand here, so the four fingers of Glove do
            // not fit. The order is the same as there: thumb, hand, lines, cuff.
            e.Solid("M34 50 C22 48 14 60 20 70 L42 90 L46 58 Z", Hex(0xffd978), .7f);
            e.Solid("M36 86 V42 C36 22 48 14 62 14 C78 14 90 24 90 44 V64 C90 76 86 82 84 88 Z", Hex(0xffe9a8));
            e.Ink("M46 36 L54 46 L62 36 L70 46 L78 36 M46 56 L54 66 L62 56 L70 66 L78 56", 3, Hex(0xf0a93c));
            e.Solid("M34 84 H86 L90 116 H30 Z", Hex(0xffc65a), .7f);
            e.Spark(92, 18, 15, SKColors.White);
        });
        // Gloves with eight fingers.
        Icon(atlas, "gloves_4", e =>
        {
            var cloth = Hex(0x4a9690);
            // Each entry is the place of a fingertip and the angle of the finger. The finger turns
            // around its tip, which moves its lower end: for (22, 62, -62) the end 46 units below
            // the tip lands near (63, 84), and for (101, 54, 52) near (65, 82), so the fingers
            // meet under the palm.
            foreach (var (x, y, lean) in new[] { (22, 62, -62), (27, 44, -40), (38, 30, -22), (51, 23, -8), (65, 21, 4), (79, 25, 16), (92, 36, 32), (101, 54, 52) })
            {
                // Save and Restore keep the rotations from adding up from one finger to the next.
                e.Canvas.Save();
                e.Canvas.RotateDegrees(lean, x, y);
                e.Solid(FormattableString.Invariant($"M{x - 7} {y + 46} V{y} C{x - 7} {y - 10} {x + 7} {y - 10} {x + 7} {y} V{y + 46} Z"), cloth.Lit((x - 20) / 500f), .6f);
                e.Canvas.Restore();
            }
            // Has to follow the fingers, because it hides the place where their lower ends cross.
            e.Solid("M34 88 C26 62 42 50 64 50 C86 50 100 62 92 88 Z", cloth);
            e.Solid("M34 86 H92 L98 118 H28 Z", Linen, .7f);
            e.Ink("M31 110 H95", 4.5f, Hide.Mix(Linen, .4));
        });
        Icon(atlas, "boots_1", e =>
        {
            var (straw, dark) = (Hex(0xdcb65a), Hex(0x8f6a28));
            // The same shoe is drawn twice at two offsets, and the second lies in front where they
            // overlap. In each pass the sole comes last and covers the lower edge of the straw at
            // y = 110.
            foreach (var (x, y) in new[] { (10, -26), (-12, 6) })
            {
                e.Turn(0, .9f, x, y);
                e.Solid("M14 58 C24 64 44 66 58 60 C70 78 98 80 114 96 C118 104 114 110 108 110 H20 C12 100 10 74 14 58 Z", straw);
                e.Ink("M22 74 L34 86 M34 72 L46 84 M46 72 L60 86 M62 76 L76 90 M78 82 L90 94 M34 74 L22 88 M46 73 L34 87 M60 74 L46 88 M76 80 L62 92 M90 86 L78 96", 2.4f, dark);
                e.Rod("M15 60 C26 67 44 68 57 62", 6, Linen);
                e.Solid("M16 102 H114 V112 H18 Z", dark, .4f, .2f);
            }
        });
        Icon(atlas, "boots_2", e => Boots(e, Leather, Hide, Bronze));
        Icon(atlas, "boots_3", e =>
        {
            Boots(e, Hex(0x4a9690), Hex(0x5f9a4a), Ice);
            // Drawn after both boots, so that the drops lie on top of them.
            foreach (var (x, y) in new[] { (96, 48), (112, 66), (88, 70) })
                e.Ball(x, y, 6, Ice);
        });
        Icon(atlas, "boots_4", e => Boots(e, Hex(0xa8404c), Hex(0x3c3444), Gilt));
        Icon(atlas, "boots_5", e =>
        {
            // Mirrored.
            e.Canvas.Scale(-1, 1, Middle, 0);
            // The flip has to be set before this call, because a canvas transform only affects
            // what is drawn after it. A point at x lands at 2 * Middle - x.
            Boots(e, Amethyst.Shaded(.18), Gilt, Steel);
        });
        Icon(atlas, "belt", e =>
        {
            e.Both("M64 62 C42 62 24 58 10 46 L8 70 C24 84 44 88 64 88 Z", Leather);
            e.Ink("M13 53 C28 63 46 67 64 67 C82 67 100 63 115 53 M12 67 C28 79 46 83 64 83 C82 83 100 79 116 67", 1.8f, Linen.Alpha(.8));
            // The frame spans 40 to 88 by 50 to 100. The dark plate on it leaves a gilt border of
            // 11 units at the sides and 10 at top and bottom, and the gem sits in the centre at
            // (64, 75).
            e.Solid("M46 50 H82 Q88 50 88 56 V94 Q88 100 82 100 H46 Q40 100 40 94 V56 Q40 50 46 50 Z", Gilt, .7f);
            e.Solid("M51 60 H77 V90 H51 Z", Hide, .6f, .15f);
            e.Gem(64, 75, 11, 12, Emerald);
        });
        Icon(atlas, "belt_2", e =>
        {
            e.Both("M64 62 C42 62 24 58 10 46 L8 70 C24 84 44 88 64 88 Z", Hex(0x2f4f86));
            e.Ink("M12 58 C28 70 46 75 64 75 C82 75 100 70 116 58", 5, Linen);
            // A circle needs two half arcs, because an SVG arc that ends where it starts draws
            // nothing. The radii 30 here and 22 below leave a gilt ring 8 units wide.
            e.Solid("M94 64 A30 30 0 1 1 34 64 A30 30 0 1 1 94 64 Z", Gilt, .7f);
            e.Solid("M86 64 A22 22 0 1 1 42 64 A22 22 0 1 1 86 64 Z", Hex(0x20365e), .6f, .15f);
            e.Ink("M64 52 V80 M55 58 H73 M51 70 C52 78 58 81 64 81 C70 81 76 78 77 70", 4.600f, Hex(0xfff0c8));
            e.Ball(64, 49, 3.5f, Hex(0xfff0c8));
        });
        Icon(atlas, "ring_1", e =>
        {
            // The circle has its centre at (64, 76) and a radius of 34, so the band peaks at y =
            // 42. The gem at y = 36 is drawn later and hides that part.
            e.Rod("M98 76 A34 34 0 1 1 30 76 A34 34 0 1 1 98 76 Z", 12, Iron.Lit(.2));
            e.Gem(64, 36, 16, 15, Sapphire);
        });
        Icon(atlas, "ring_2", e => e.Glow(64, 34, 44, Ruby.Alpha(.7)), e =>
        {
            e.Rod("M98 78 A34 34 0 1 1 30 78 A34 34 0 1 1 98 78 Z", 13, Gilt);
            // The setting goes between band and gem: it covers the top of the band, which peaks at
            // y = 44, and the gem then covers its middle.
            e.Both("M64 58 C50 58 40 50 36 30 C44 36 48 40 54 42 H64 Z", Gilt, .5f);
            e.Gem(64, 33, 20, 20, Ruby);
        });
        Icon(atlas, "ring_3", e => e.Glow(64, 34, 46, Ice.Alpha(.7)), e =>
        {
            e.Rod("M98 78 A34 34 0 1 1 30 78 A34 34 0 1 1 98 78 Z", 11, Steel.Lit(.15));
            e.Both("M64 56 C50 58 34 50 30 28 C36 34 40 30 42 22 C48 32 54 36 64 36 Z", Hex(0x7fd4d8), .5f);
            e.Ball(64, 32, 18, Hex(0xf6eef2));
            e.Spark(74, 20, 11, SKColors.White);
        });
        Icon(atlas, "necklace_1", e =>
        {
            e.Rod("M22 14 C22 56 44 76 64 80 C84 76 106 56 106 14", 5, Iron.Lit(.15));
            e.Both("M64 76 C52 76 46 86 46 94 C46 106 56 114 64 120 Z", Iron.Lit(.15), .5f);
            e.Gem(64, 96, 11, 14, Emerald);
        });
        Icon(atlas, "necklace_2", e => e.Glow(64, 88, 42, Topaz.Alpha(.7)), e =>
        {
            e.Rod("M20 12 C20 52 42 70 64 74 C86 70 108 52 108 12", 5, Gilt);
            foreach (var (x, y) in new[] { (25, 36), (38, 57), (90, 57), (103, 36) })
                e.Ball(x, y, 6.5f, Hex(0xf4ead6));
            // A star with eight points around (64, 94), where the gem goes. Its top and bottom
            // points are 28 units from there. It follows the chain and covers its lowest part.
            e.Solid("M64 66 L71 78 L85 74 L81 88 L93 96 L80 101 L81 115 L69 108 L64 122 L59 108 L47 115 L48 101 L35 96 L47 88 L43 74 L57 78 Z", Gilt, .7f);
            e.Gem(64, 94, 12, 12, Topaz.Mix(Ruby, .35));
        });
        Icon(atlas, "shield_1", e =>
        {
            e.Solid("M116 64 A52 52 0 1 1 12 64 A52 52 0 1 1 116 64 Z", Iron);
            e.Solid("M107 64 A43 43 0 1 1 21 64 A43 43 0 1 1 107 64 Z", Wood, 1, .2f);
            e.Ink("M42 28 V100 M64 22 V106 M86 28 V100", 2.6f, Oak.Shaded(.45));
            e.Solid("M82 64 A18 18 0 1 1 46 64 A18 18 0 1 1 82 64 Z", Iron.Lit(.1));
            e.Ball(64, 64, 9, Steel);
            // The rivets sit in the middle of the iron rim: it lies between the radii 43 and 52,
            // and 64 - 16.5 is 47.5.
            foreach (var (x, y) in new[] { (64f, 16.5f), (64f, 111.5f), (16.5f, 64f), (111.5f, 64f) })
                e.Ball(x, y, 3.2f, Steel);
        });
        Icon(atlas, "shield_2", e =>
        {
            e.Both("M64 8 C48 18 32 20 18 18 V60 C18 92 42 112 64 122 Z", Gilt);
            e.Both("M64 20 C50 27 38 29 27 28 V60 C27 86 46 102 64 111 Z", Azure, 1, .3f);
            // Darkens the field below y = 60 only. It repeats the lower curve of the field above,
            // so a change to one outline has to be made in both.
            e.Both("M64 20 V111 C46 102 27 86 27 60 H64 Z", Azure.Shaded(.3), .6f, .1f);
            // The emblem: a rising sun.
            e.Solid("M42 66 A22 22 0 0 1 86 66 Z", Topaz, .5f);
            e.Ink("M64 36 V29 M44 44 L39 38 M84 44 L89 38 M35 60 L29 57 M93 60 L99 57", 4.5f, Topaz.Lit(.3));
            // The strokes below the sun shrink from 56 to 40 to 20 units, all centred on x = 64
            // and 9 apart.
            e.Ink("M36 74 H92 M44 83 H84 M54 92 H74", 3.6f, Hex(0xbfe2f4));
        });
    }

    /// <summary>
    /// Draws a glove with the thumb on the left. The cuff colour is used as it is, and the shades
    /// of the hand are derived from color, so callers pick just three colours.
    /// </summary>
    private static void Glove(Easel e, SKColor color, SKColor cuff, SKColor metal)
    {
        e.Turn(12);
        // The thumb comes first, slightly darker, so that the hand covers its root.
        e.Solid("M30 52 C20 52 14 62 20 70 L40 88 L44 60 Z", color.Shaded(.08), .7f);
        e.Solid("M38 84 V36 C38 28 49 28 49 36 V28 C49 19 62 19 62 28 V26 C62 17 75 17 75 27 V32 C75 24 88 24 88 34 V64 C88 76 84 82 82 88 Z", color);
        // The lines separate the fingers, so their x values 49, 62 and 75 have to match the places
        // where the finger curves of the hand meet.
        e.Ink("M49 34 V58 M62 28 V56 M75 30 V58", 2.4f, color.Shaded(.65));
        e.Ink("M44 70 C56 64 72 64 82 70", 2.4f, color.Shaded(.55));
        e.Solid("M34 84 H86 L94 118 H28 Z", cuff);
        // The lines widen with the cuff, from 50 units at the top to 62 at the bottom, to stay
        // within its slanted sides.
        e.Ink("M35.5 89 H85.5 M30 113.5 H92", 4.500f, metal);
        // The centre of the cuff: halfway between x = 34 and 86 at its top, and between y = 84 and
        // 118.
        e.Gem(60, 101, 8, 8, metal);
    }

    /// <summary>
    /// Draws a pair by running the same boot twice at two offsets, the front one last. The sole is
    /// a darker shade of cuff.
    /// </summary>
    private static void Boots(Easel e, SKColor color, SKColor cuff, SKColor metal)
    {
        foreach (var (x, y) in new[] { (10, -10), (-14, 8) })
        {
            e.Turn(0, .8f, x, y);
            e.Solid("M34 22 H70 L68 74 C80 84 102 86 108 98 V112 H34 Z", color);
            e.Solid("M32 109 H110 V119 H32 Z", cuff.Shaded(.45), .4f, .2f);
            // The cuff is drawn after the leg and hides its top edge at y = 22. The gem below sits
            // in its centre, halfway between 30 and 74 and between 16 and 38.
            e.Solid("M30 16 H74 L72 38 H32 Z", cuff, .7f);
            e.Ink("M36 82 C50 78 60 76 68 75", 4.500f, metal);
            e.Gem(52, 27, 6.5f, 6.5f, metal);
        }
    }
}
