/*
 * Draws the interface's button icons and adds them to the atlas under names that start with
 * "sys_". Draw goes through them one by one, handing each name and a drawing callback to the local
 * function Sign. Most shapes are SVG paths on a grid of about 128 units, and later shapes cover
 * earlier ones, so parts that should look tucked behind are drawn first. Where a callback calls
 * Turn, the angle replaces the one before it.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Easel;
using static Dawnmere.Pictures.Paints;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Icons for buttons of the interface: pale gold, and simple enough to be recognized at 20 units.</summary>
public static class Symbols
{
    /// <summary>
    /// Hole is painted over a shape to look like an opening; it cuts nothing out. Off marks the
    /// muted icons but also colours the map pin, gift ribbon, target, shop awning and guild flag,
    /// so a change to it reaches those too.
    /// </summary>
    private static readonly SKColor Pale = Hex(0xf6dc9f), Hole = Hex(0x2b3d42), Off = Hex(0xe2553c);

    public static void Draw(Atlas atlas)
    {
        void Sign(string name, Action<Easel> paint) => Icon(atlas, "sys_" + name, paint);

        Sign("settings", e =>
        {
            // Eight teeth, 45 degrees apart. Their feet at y = 34 reach below the ring's outer
            // edge at y = 24, so the ring drawn next covers the joints.
            for (var i = 0; i < 8; i++)
            {
                e.Turn(45 * i);
                e.Solid("M54 10 H74 L78 34 H50 Z", Pale, .5f);
            }
            e.Turn(0);
            // Each circle is two half arcs, because one arc back to its own start would draw
            // nothing. The inner circle runs the opposite way to the outer, which leaves the
            // middle open under the non-zero winding rule.
            e.Solid("M104 64 A40 40 0 1 1 24 64 A40 40 0 1 1 104 64 Z M80 64 A16 16 0 1 0 48 64 A16 16 0 1 0 80 64 Z", Pale);
        });
        Sign("bag", e =>
        {
            // The handle's ends at y = 38 disappear behind the bag, whose top is at y = 36.
            e.Rod("M44 38 V28 C44 8 84 8 84 28 V38", 9, Pale.Shaded(.12));
            e.Solid("M30 36 H98 C108 60 114 84 110 104 Q108 116 96 116 H32 Q20 116 18 104 C14 84 20 60 30 36 Z", Pale);
            e.Solid("M27 40 H101 L106 66 C84 78 44 78 22 66 Z", Pale.Shaded(.22), .6f);
            e.Solid("M54 62 H74 V86 H54 Z", Gilt, .5f);
        });
        Sign("map", e =>
        {
            e.Facet("M10 28 L44 14 V98 L10 114 Z", Pale.Lit(.4), Pale);
            // The middle panel is darker than its neighbours, which makes the shared edges at x =
            // 44 and x = 84 look like folds.
            e.Facet("M44 14 L84 30 V114 L44 98 Z", Pale.Shaded(.12), Pale.Shaded(.32));
            e.Facet("M84 30 L118 14 V98 L84 114 Z", Pale.Lit(.25), Pale.Shaded(.1));
            e.Ink("M22 90 L34 74 M42 66 L54 70 M62 74 L72 66", 5, Hex(0x8a5a2c));
            e.Solid("M90 20 C104 20 112 30 110 42 C108 54 96 62 90 74 C84 62 72 54 70 42 C68 30 76 20 90 20 Z", Off, .6f);
            e.Ball(90, 40, 7, Pale);
        });
        Sign("quest", e =>
        {
            e.Solid("M28 14 H90 Q100 14 100 24 V104 Q100 116 112 116 H36 Q24 116 24 104 V24 Z", Pale);
            e.Solid("M28 14 C12 14 12 36 24 36 H40 V26 Q40 14 28 14 Z", Pale.Shaded(.28), .5f);
            e.Ink("M62 38 V72", 12, Hex(0xb9541c));
            e.Ball(62, 92, 7, Hex(0xd8702a));
        });
        Sign("chat", e =>
        {
            e.Solid("M64 16 C96 16 118 34 118 60 C118 86 96 102 64 102 C56 102 48 101 42 99 L18 116 L24 90 C14 82 10 72 10 60 C10 34 32 16 64 16 Z", Pale);
            // Three dots of radius 8, each made of two half arcs. The first runs from x = 46 to 30
            // and back.
            foreach (var x in new[] { 38, 64, 90 })
                e.Flat($"M{x + 8} 60 A8 8 0 1 1 {x - 8} 60 A8 8 0 1 1 {x + 8} 60 Z", Hole);
        });
        Sign("friends", e =>
        {
            // The darker figure is drawn first so that the front one overlaps it.
            e.Solid("M104 40 A18 18 0 1 1 68 40 A18 18 0 1 1 104 40 Z", Pale.Shaded(.25), .7f);
            e.Solid("M60 104 C58 74 70 62 86 62 C104 62 118 74 118 104 Z", Pale.Shaded(.25), .7f);
            e.Solid("M70 38 A22 22 0 1 1 26 38 A22 22 0 1 1 70 38 Z", Pale);
            e.Solid("M8 114 C6 80 24 64 48 64 C72 64 90 80 88 114 Z", Pale);
        });
        Sign("team", e =>
        {
            e.Solid("M64 8 L114 22 V60 C114 90 94 108 64 122 C34 108 14 90 14 60 V22 Z", Hex(0x5aac46));
            e.Solid("M64 30 L74 52 L98 55 L80 72 L85 96 L64 84 L43 96 L48 72 L30 55 L54 52 Z", Pale, .6f);
        });
        Sign("mail", e =>
        {
            e.Solid("M12 28 H116 V102 H12 Z", Pale);
            // The creases must come before the flap. They end at (50, 64) and (78, 64), just
            // inside the flap, which is 48 to 80 wide at that height, so their ends are covered.
            e.Ink("M14 100 L50 64 M114 100 L78 64", 3, Pale.Shaded(.5));
            e.Solid("M12 28 H116 L70 74 Q64 79 58 74 Z", Pale.Lit(.2), .6f);
        });
        // Each pair shares one drawing, so the on and off icons line up when a button switches
        // between them. The muted speaker has a cross in place of its waves, while the muted note
        // keeps its whole shape and gets a stroke across it.
        foreach (var on in new[] { true, false })
        {
            Sign(on ? "sound_on" : "sound_off", e =>
            {
                e.Solid("M12 46 H34 L64 20 V108 L34 82 H12 Z", Pale);
                if (on)
                    e.Rod("M78 46 C86 56 86 72 78 82 M92 32 C108 50 108 78 92 96", 8, Pale);
                else
                    e.Rod("M82 48 L114 80 M114 48 L82 80", 9, Off);
            });
            Sign(on ? "music_on" : "music_off", e =>
            {
                e.Solid("M42 24 L104 10 V30 L54 42 V96 H42 Z M92 20 H104 V82 H92 Z", Pale, .6f);
                e.Solid("M54 96 C54 108 44 116 32 116 C20 116 14 108 16 100 C18 90 30 84 42 86 C50 88 54 92 54 96 Z", Pale, .7f);
                e.Solid("M104 82 C104 94 94 102 82 102 C70 102 64 94 66 86 C68 76 80 70 92 72 C100 74 104 78 104 82 Z", Pale, .7f);
                if (!on)
                    e.Rod("M18 18 L112 112", 10, Off);
            });
        }
        Sign("close", e => e.Solid("M28 14 L64 50 L100 14 L114 28 L78 64 L114 100 L100 114 L64 78 L28 114 L14 100 L50 64 L14 28 Z", Pale, .7f));
        Sign("back", e => e.Solid("M58 14 L74 30 L52 52 H116 V76 H52 L74 98 L58 114 L8 64 Z", Pale, .7f));
        Sign("add", e => e.Solid("M52 14 H76 V52 H114 V76 H76 V114 H52 V76 H14 V52 H52 Z", Pale, .7f));
        // This is the horizontal bar of the plus sign above, with the same position and thickness.
        Sign("minus", e => e.Solid("M14 52 H114 V76 H14 Z", Pale, .7f));
        Sign("lock", e =>
        {
            // The shackle reaches down to y = 58, behind the body that starts at y = 54.
            e.Rod("M40 58 V40 C40 8 88 8 88 40 V58", 11, Pale.Shaded(.15));
            e.Solid("M28 54 H100 Q108 54 108 62 V108 Q108 116 100 116 H28 Q20 116 20 108 V62 Q20 54 28 54 Z", Pale);
            e.Flat("M64 68 A10 10 0 0 1 70 86 L73 102 H55 L58 86 A10 10 0 0 1 64 68 Z", Hole);
        });
        // One outline serves the full and the empty star, so a row of them keeps the same shape
        // and position.
        const string star = "M64 8 L80 46 L121 50 L90 77 L99 118 L64 96 L29 118 L38 77 L7 50 L48 46 Z";
        Sign("star", e => e.Solid(star, Hex(0xffc23c)));
        Sign("star_empty", e => e.Solid(star, Hex(0x50666c), .8f, .3f));
        Sign("heart", e => e.Both("M64 116 C40 96 10 76 10 44 C10 14 50 8 64 36 Z", Hex(0xe8443c)));
        Sign("gift", e =>
        {
            e.Solid("M60 36 C38 38 22 30 26 18 C32 4 56 14 62 34 Z M68 36 C90 38 106 30 102 18 C96 4 72 14 66 34 Z", Off, .6f);
            e.Solid("M20 58 H108 V110 Q108 116 102 116 H26 Q20 116 20 110 Z", Pale);
            e.Solid("M12 36 H116 V60 H12 Z", Pale.Lit(.15), .6f);
            // The ribbon comes last to run across both lid and box. The lid is 8 units wider than
            // the box on each side.
            e.Solid("M53 36 H75 V116 H53 Z", Off, .5f);
        });
        Sign("exit", e =>
        {
            // The frame is open on the right between y = 36 and y = 92, and the arrow's shaft
            // passes through that gap.
            e.Solid("M18 10 H78 V36 H64 V24 H32 V104 H64 V92 H78 V118 H18 Z", Pale.Shaded(.15), .5f);
            e.Solid("M84 34 L120 64 L84 94 V74 H48 V54 H84 Z", Pale, .7f);
        });
        Sign("role", e =>
        {
            e.Solid("M92 40 A28 28 0 1 1 36 40 A28 28 0 1 1 92 40 Z", Pale);
            e.Solid("M12 118 C10 84 32 72 64 72 C96 72 118 84 116 118 Z", Pale);
        });
        Sign("skills", e =>
        {
            // The same sword is drawn twice, at 45 and -45 degrees, and the second lies on top. It
            // is 136 units long, so the scale of .9 brings it down to about 122.
            e.Turn(45, .9f);
            e.Solid("M64 -8 L76 10 V82 H52 V10 Z", Pale, .5f);
            e.Solid("M38 80 H90 V94 H38 Z M57 94 H71 V128 H57 Z", Gilt, .4f);
            e.Turn(-45, .9f);
            e.Solid("M64 -8 L76 10 V82 H52 V10 Z", Pale, .5f);
            e.Solid("M38 80 H90 V94 H38 Z M57 94 H71 V128 H57 Z", Gilt, .4f);
        });
        // Auto-fight: swords inside a circular arrow.
        Sign("auto", e =>
        {
            for (var i = 0; i < 2; i++)
            {
                // One half of the circle with its arrowhead, repeated half a turn later to close
                // the ring.
                e.Turn(180 * i);
                e.Solid("M8 66 C8 34 32 8 64 8 C80 8 94 14 104 24 L116 14 V52 H78 L90 38 C84 30 74 25 64 25 C42 25 25 43 25 66 Z", Pale, .6f);
            }
            foreach (var turn in new[] { 45, -45 })
            {
                // The scale of .52 makes the 132-unit swords about 69 long, which fits inside the
                // ring's opening of about 78.
                e.Turn(turn, .52f);
                e.Solid("M64 -2 L76 14 V84 H52 V14 Z", Pale.Lit(.3), .5f);
                e.Solid("M38 82 H90 V96 H38 Z M56 96 H72 V130 H56 Z", Gilt, .4f);
            }
        });
        Sign("next", e =>
        {
            e.Solid("M92 62 A42 42 0 1 1 8 62 A42 42 0 1 1 92 62 Z M78 62 A28 28 0 1 0 22 62 A28 28 0 1 0 78 62 Z", Off, .6f);
            e.Solid("M62 62 A12 12 0 1 1 38 62 A12 12 0 1 1 62 62 Z", Off, .5f);
            e.Solid("M44 4 H56 V26 H44 Z M44 98 H56 V120 H44 Z", Off, .4f);
            e.Solid("M80 38 L120 64 L80 90 L88 64 Z", Pale, .7f);
        });
        Sign("hand", e =>
        {
            e.Solid("M36 66 V34 C36 25 49 25 49 34 V24 C49 14 63 14 63 24 V22 C63 12 77 12 77 23 V30 C77 21 90 21 90 31 V76 C90 100 78 116 60 116 C44 116 36 108 28 94 L14 72 C10 64 20 58 26 64 Z", Pale);
            e.Ink("M49 34 V58 M63 26 V56 M77 30 V58", 3, Pale.Shaded(.5));
        });
        Sign("shop", e =>
        {
            e.Solid("M22 56 H106 V116 H22 Z", Pale.Shaded(.12));
            e.Solid("M36 72 H60 V116 H36 Z M72 72 H94 V94 H72 Z", Hole, .4f, .2f);
            // Five stripes fan out from 17 units wide at the top to 21 at the bottom. Stripe 0
            // goes from x = 22 to 39 above and from 12 to 33 below; stripe 4 from 90 to 107 and
            // from 96 to 117. The arc's radius of 10.5 is half the lower width, so each stripe
            // ends in a half-round scallop.
            foreach (var (i, color) in new[] { Off, Pale.Lit(.3), Off, Pale.Lit(.3), Off }.Index())
                e.Solid(FormattableString.Invariant($"M{22 + i * 17} 14 H{39 + i * 17} L{31 + (i - 2) * 21 + 44} 52 A10.5 12 0 0 1 {10 + (i - 2) * 21 + 44} 52 Z"), color, .4f);
        });
        Sign("guild", e =>
        {
            e.Rod("M24 10 V120", 8, Gilt);
            // The flag starts at x = 30, and the notch on its right side is the inward point at
            // (94, 44).
            e.Solid("M30 14 H110 L94 44 L110 76 H30 Z", Off);
            e.Solid("M62 24 L68 38 L82 40 L72 50 L75 64 L62 57 L49 64 L52 50 L42 40 L56 38 Z", Pale, .4f);
        });
        Sign("rank", e =>
        {
            // The handles come first so that the cup covers their inner ends. The cup's path holds
            // only its left half, up to x = 64.
            e.Rod("M36 26 H16 C14 52 26 62 42 62 M92 26 H112 C114 52 102 62 86 62", 8, Gilt);
            e.Both("M64 12 H32 C32 50 38 72 58 78 V96 H42 V114 H64 Z", Hex(0xffc84a));
            e.Solid("M64 24 L69 36 L82 37 L72 46 L75 58 L64 51 L53 58 L56 46 L46 37 L59 36 Z", Pale.Lit(.3), .3f);
        });
        Sign("search", e =>
        {
            // The handle starts at the lens rim, which is at about (80, 80) on the diagonal, so it
            // does not show through the open lens.
            e.Rod("M80 80 L112 112", 14, Gilt);
            e.Solid("M92 52 A40 40 0 1 1 12 52 A40 40 0 1 1 92 52 Z M78 52 A26 26 0 1 0 26 52 A26 26 0 1 0 78 52 Z", Pale, .7f);
        });
        Sign("refresh", e =>
        {
            for (var i = 0; i < 2; i++)
            {
                // The same arrow is drawn again after half a turn, so the two chase each other
                // round the circle.
                e.Turn(180 * i);
                e.Solid("M14 60 C16 30 38 12 64 12 C80 12 92 18 102 28 L114 16 V56 H74 L88 42 C82 36 74 32 64 32 C48 32 36 42 34 60 Z", Pale, .6f);
            }
        });
        Sign("help", e =>
        {
            e.Rod("M42 42 C42 12 88 12 88 42 C88 60 64 60 64 82", 15, Pale);
            e.Ball(64, 108, 10, Pale);
        });
    }
}
