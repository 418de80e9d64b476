/*
 * Draws the icons of mounts, wings and pets from path data, one callback for each icon, from the
 * rearmost part to the front. Both mounts call Head for the shared head and neck, then add ear and
 * eye, which have to follow the call or the head would cover them. As with the armour, paths for
 * Both stay left of the middle at x = 64, and shapes that differ between the sides are drawn one
 * by one.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Easel;
using static Dawnmere.Pictures.Paints;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Icons of mounts, pets and wings.</summary>
public static class Companions
{
    public static void Draw(Atlas atlas)
    {
        Icon(atlas, "mount_horse", e =>
        {
            SKColor coat = Hex(0xb8643a), mane = Hex(0xf0cc68);
            // The mane comes before the head, which hides its inner edge. The forelock is a shape
            // of its own further down, because it falls over the head and the ear.
            e.Solid("M70 12 C92 12 114 30 120 58 L112 56 L118 76 L108 72 L112 94 L102 88 L100 112 H72 Z", mane, .6f);
            Head(e, coat, Hex(0xf4b49a));
            e.Solid("M56 22 C66 34 58 62 38 92 L30 88 C36 64 42 40 50 22 Z", Hex(0xfdf4e2), .4f);
            e.Solid("M60 4 C72 10 76 24 70 36 L56 30 Z", coat, .5f);
            e.Solid("M54 20 C44 16 40 26 42 38 C50 36 58 30 64 22 Z", mane, .5f);
            // The eye has the same place as in the stag, since both use the outline of Head. If
            // that changes, both eyes have to move.
            e.Ball(62, 50, 6.5f, Hex(0x201418));
            e.Rod("M34 76 C44 82 52 84 60 82 M58 82 C66 66 72 52 74 34 M60 82 C80 86 96 82 108 72", 5, Hex(0x2f7074));
            e.Ball(60, 82, 6, Gilt);
        });
        Icon(atlas, "mount_stag", static e => e.Glow(70, 36, 60, Ice.Alpha(.6)), static e =>
        {
            // The antlers come before the head, so that it covers their roots at y = 34 and 32.
            e.Rod("M62 34 C56 22 44 18 34 4 M50 20 C42 22 34 20 26 24 M74 32 C84 22 98 20 108 4 M90 20 C100 22 108 20 118 26", 7, Bone);
            Head(e, Hex(0xe8e6ea), Hex(0x76809a));
            e.Solid("M82 66 L104 78 L94 84 L108 98 L96 100 L104 114 H66 C78 100 84 84 82 66 Z", Hex(0xfbfaf6), .6f);
            e.Solid("M76 26 C90 22 98 28 102 38 C90 44 80 42 72 36 Z", Hex(0xe8e6ea), .5f);
            e.Ball(62, 50, 6.5f, Hex(0x201418));
            // Each ball gets a spark at the same point, drawn after it so that the ball does not
            // hide the spark.
            foreach (var (x, y) in new[] { (30f, 38f), (112f, 42f), (94f, 12f) })
            {
                e.Ball(x, y, 7.5f, Ice);
                e.Spark(x, y, 12, SKColors.White);
            }
        });
        Icon(atlas, "wings_feather", static e =>
        {
            // Three rows of feathers, the longest first, so that the shorter and paler rows lie on
            // top and leave the tips of the longer ones visible.
            foreach (var (length, colour) in new[] { (1f, Gilt.Lit(.25)), (.74f, Hex(0xf3ecdc)), (.48f, SKColors.White) })
                for (var i = 0; i < 5; i++)
                {
                    // The root of feather i. Each starts 9 further left and 5 higher than the one
                    // before, but the last only 3 higher: the y values are 40, 35, 30, 25 and 22.
                    var (x, y) = (58 - i * 9, 40 - i * 5 + Math.Max(0, i - 3) * 2);
                    // The way from root to tip. Outer feathers point further sideways and less far
                    // down: at full length feather 0 goes by (-6, 76) and ends at (52, 116),
                    // feather 2 by (-24, 58) and ends at (16, 88).
                    var (dx, dy) = ((-6 - i * 9) * length, (76 - i * 9) * length);
                    // The root is 12 wide, from x - 6 to x + 6, and both sides bend towards the
                    // tip. The control points use fractions of dx and dy, so the curve keeps its
                    // form in all three rows.
                    e.Both($"M{x - 6} {y} C{x - 12 + dx * .4f} {y + dy * .5f} {x - 9 + dx} {y + dy * .9f} {x + dx} {y + dy} C{x + 8 + dx} {y + dy * .8f} {x + 9 + dx * .3f} {y + dy * .4f} {x + 6} {y} Z", colour, .4f);
                }
            e.Both("M64 50 C52 44 40 20 8 12 C26 2 52 10 64 34 Z", SKColors.White, .5f);
        });
        Icon(atlas, "wings_dragonfly", static e => e.Glow(64, 60, 60, Ice.Alpha(.5)), static e =>
        {
            SKColor pane = Hex(0x6cc4f0), vein = Hex(0x2c4c90);
            e.Both("M64 62 C44 54 14 30 6 10 C30 4 56 32 64 54 Z", pane, .5f);
            e.Both("M64 66 C44 68 16 86 12 108 C34 114 58 92 64 74 Z", pane.Shaded(.12), .5f);
            e.Ink("M62 58 C46 44 28 26 10 12 M66 58 C82 44 100 26 118 12 M62 70 C46 78 30 92 16 106 M66 70 C82 78 98 92 112 106 M36 22 L30 34 M50 34 L42 46 M92 22 L98 34 M78 34 L86 46", 2.6f, vein);
            // The body follows the veins and covers their inner ends, which stop at x = 62 and 66.
            e.Solid("M64 40 C72 40 72 100 64 116 C56 100 56 40 64 40 Z", vein, .6f);
            foreach (var x in new[] { 18f, 110f }) e.Spark(x, 20, 12, Hex(0xfff0b0));
        });
        Icon(atlas, "pet_wolf", static e =>
        {
            SKColor coat = Hex(0x8692a8), pale = Hex(0xe8e4da);
            e.Both("M22 6 C38 12 50 26 54 42 L22 58 C14 40 14 20 22 6 Z", coat, .6f);
            e.Both("M27 18 C36 24 42 34 44 42 L28 50 C24 38 24 28 27 18 Z", Hex(0xe89a88), .3f);
            // The head is drawn over the lower part of the ears, which reach down to y = 58 while
            // the head begins at 28.
            e.Both("M64 28 C36 26 22 44 20 64 L6 72 L20 78 L10 90 L28 92 C38 108 52 116 64 118 Z", coat);
            e.Both("M64 66 C50 66 36 74 30 90 C42 106 54 114 64 114 Z", pale, .5f);
            e.Both("M46 56 C52 56 54 62 52 68 C46 70 40 66 40 60 Z", Hex(0x201418), .3f);
            e.Ball(47, 61, 2.4f, SKColors.White);
            e.Ball(83, 61, 2.4f, SKColors.White);
            e.Solid("M52 84 C56 78 72 78 76 84 C76 92 68 96 64 96 C60 96 52 92 52 84 Z", Hex(0x2a2230), .5f);
            e.Ink("M64 96 V102 C60 108 54 108 50 104 M64 102 C68 108 74 108 78 104", 3.2f, Hex(0x4a3c48));
        });
        Icon(atlas, "pet_wisp", static e => e.Glow(64, 72, 62, Hex(0x4fb4ff).Alpha(.75)), static e =>
        {
            e.Solid("M64 118 C34 118 20 98 24 76 C28 58 44 52 46 34 C56 38 60 46 60 52 C70 40 72 22 66 6 C92 20 106 52 104 78 C102 102 88 118 64 118 Z", Hex(0x3c96f0), .8f);
            // The pale core lies inside the blue flame, with its base at y = 110 against 118, so a
            // blue edge stays visible around it. The face comes last.
            e.Solid("M64 110 C44 110 36 96 38 82 C42 68 56 66 60 52 C76 60 90 74 90 88 C90 102 78 110 64 110 Z", Hex(0xb0e8ff), .5f);
            e.Ball(52, 84, 7, Hex(0x16203c));
            e.Ball(76, 84, 7, Hex(0x16203c));
            e.Ink("M58 97 C62 101 66 101 70 97", 3.4f, Hex(0x16203c));
            e.Spark(20, 40, 13, SKColors.White);
            e.Spark(108, 34, 10, SKColors.White);
        });
        Icon(atlas, "pet_crablet", static e =>
        {
            SKColor shell = Hex(0xe8743a), belly = Hex(0xf4e4c4);
            e.Rod("M34 88 L14 92 L8 112 M38 96 L24 106 L22 120 M94 88 L114 92 L120 112 M90 96 L104 106 L106 120", 7, shell.Shaded(.15));
            // The eye stalks start at y = 66, below the upper edge of the shell at 58, so the
            // shell drawn next hides their lower ends.
            e.Rod("M50 66 L46 36 M78 66 L82 36", 8, shell);
            e.Both("M64 58 C40 58 26 72 26 88 C26 102 44 110 64 110 Z", shell);
            e.Both("M64 92 C48 92 38 92 32 94 C38 106 52 110 64 110 Z", belly, .5f);
            // The claws are two paths instead of one for Both, because they differ: the right one
            // is larger and held higher.
            e.Solid("M30 76 C12 80 4 66 8 50 C12 38 24 34 32 40 L22 54 L38 50 C42 62 40 72 30 76 Z", shell, .6f);
            e.Solid("M98 76 C116 80 126 64 120 46 C116 32 102 28 94 36 L106 52 L88 48 C86 62 88 72 98 76 Z", shell, .6f);
            foreach (var x in new[] { 46f, 82f })
            {
                e.Ball(x, 28, 16, SKColors.White);
                // Pupil and glint are shifted by the same amount in both eyes, 2 to the right and
                // down and then 1 left and 2 up, so that the eyes look the same way.
                e.Ball(x + 2, 30, 8, Hex(0x201418));
                e.Ball(x - 1, 26, 2.6f, SKColors.White);
            }
            e.Ink("M54 82 C60 88 68 88 74 82", 3.4f, Hex(0x5a2410));
        });
    }

    /// <summary>The head of a mount, which looks to the left.</summary>
    private static void Head(Easel e, SKColor coat, SKColor muzzle)
    {
        e.Solid("M54 22 C74 14 92 26 98 50 C104 76 102 98 98 118 H62 C66 100 62 88 54 84 C48 92 38 102 28 106 C18 108 12 100 14 90 C20 74 34 58 40 44 C42 34 46 26 54 22 Z", coat);
        e.Solid("M32 76 C42 80 46 86 44 94 C38 102 32 106 26 107 C16 107 12 99 14 90 C18 82 24 76 32 76 Z", muzzle, .6f);
        e.Ball(23, 90, 3, coat.Shaded(.7));
    }
}
