using SkiaSharp;
using static Dawnmere.Pictures.Paints;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Icons for nameplates, under the names that the game uses. They are small and stand on any background, so each has few shapes
/// and a wide dark outline.</summary>
public static class Heads
{
    private const int Size = 48;

    private static readonly SKColor Friend = Hex(0x7fdb78), Ally = Hex(0x6ecaec), Dim = Hex(0x7b8286), Glow = Hex(0xff7a28);
    private static readonly SKColor[] Medals = [Hex(0xc98a58), Hex(0xc6d4dc), Gilt, Hex(0x9a6ae0)];

    public static void Draw(Atlas atlas)
    {
        Sign(atlas, "zjm_duizhang", e =>
        {
            Shield(e, Friend);
            Star(e, 64, 56, 26, Cream);
        });
        Sign(atlas, "zjm_duiyuan", e => Shield(e, Friend));
        Sign(atlas, "zjm_gm", e =>
        {
            e.Solid("M12 40 L38 64 L64 20 L90 64 L116 40 L104 104 H24 Z", Gilt, .8f);
            foreach (var (x, y) in new[] { (12, 38), (64, 20), (116, 38) }) e.Ball(x, y, 9, Ruby);
        });
        Sign(atlas, "hqrq_meng2", e =>
        {
            e.Rod("M72 64 A25 25 0 1 1 22 64 A25 25 0 1 1 72 64 Z", 15, Ally);
            e.Rod("M106 64 A25 25 0 1 1 56 64 A25 25 0 1 1 106 64 Z", 15, Gilt);
        });
        // Official ranks: the metal changes with every third rank, the marks count the ranks of each metal.
        for (var post = 1; post <= 12; post++)
        {
            var (metal, marks) = (Medals[(post - 1) / 3], (post - 1) % 3 + 1);
            Sign(atlas, $"gytd_1060000{post}", e =>
            {
                e.Solid("M18 14 H110 V70 L64 118 L18 70 Z", metal, .8f);
                for (var i = 0; i < marks; i++) e.Ink($"M38 {34 + 20 * i} L64 {52 + 20 * i} L90 {34 + 20 * i}", 11, Night);
            });
        }
        for (var place = 1; place <= 3; place++)
        {
            var (metal, number) = (Medals[3 - place], place);
            Sign(atlas, $"rc_paim{place}", e =>
            {
                e.Solid("M30 8 H98 L80 56 H48 Z", Scarlet, .6f);
                e.Ball(64, 78, 40, metal);
                for (var i = 0; i < number; i++) e.Ink($"M{64 + 18 * i - 9 * (number - 1)} 60 V96", 11, Night);
            });
        }
        Sign(atlas, "1", e => e.Solid("M64 10 C96 44 106 66 100 88 C94 110 80 118 64 118 C44 118 26 106 26 82 C26 66 38 58 42 42 C54 50 60 38 64 10 Z", Amber, .8f));
        Sign(atlas, "2", e => Shield(e, Azure));
        Sign(atlas, "3", e => e.Solid("M76 8 L26 72 H58 L48 120 L104 50 H70 Z", AmberLight, .6f));
        Skull(atlas, "hyt_kuloutou", Bone, Ruby);
        Skull(atlas, "hyt_kuloutou1", Dim, Night);
        Chest(atlas, "dbqb_baoxiang1", Gilt, Ruby);
        Chest(atlas, "dbqb_baoxiang2", Steel, Sapphire);
        Chest(atlas, "dbqb_baoxiang3", Wood, Gilt);
        Sign(atlas, "kuangmai", e =>
        {
            e.Rod("M34 110 L88 40", 13, Wood);
            e.Solid("M40 22 C70 14 100 32 114 72 C98 50 78 40 50 42 Z", Steel, .6f);
        });
        atlas.Add("bar_back", 132, 18, c =>
        {
            using var frame = Brush.Box(1, 1, 130, 16, 5);
            c.Fill(frame, Night.Alpha(.82));
        });
        foreach (var (name, color) in new[] { ("hong", Hex(0xe5473b)), ("zi", Hex(0xa65be0)), ("lv", Hex(0x5fbf52)), ("huang", Hex(0xf2b73c)), ("hui", Hex(0x9aa5a8)) })
            atlas.Add("zjm_touding_" + name, 124, 10, c =>
            {
                using var fill = Brush.Box(0, 0, 124, 10, 1.5f);
                c.Fill(fill, Brush.Down(0, 10, color.Lit(.45), color, color.Shaded(.25)));
            });
        // Quest available, quest completed, quest in progress
        Sign(atlas, "quest_new", e =>
        {
            e.Solid("M46 6 H82 L74 80 H54 Z", AmberLight, .8f);
            e.Ball(64, 104, 15, AmberLight);
        }, 72);
        foreach (var (name, color) in new[] { ("quest_done", AmberLight), ("quest_open", Dim) })
            Sign(atlas, name, e =>
            {
                e.Solid("M30 42 C30 18 46 6 66 6 C88 6 102 20 102 40 C102 62 78 64 76 82 H52 C52 56 76 56 76 40 C76 32 72 28 66 28 C58 28 54 34 54 42 Z", color, .8f);
                e.Ball(64, 105, 15, color);
            }, 72);
        // Monster abilities that a skill can interrupt: it summons others, or drinks. In the colour of telegraphs.
        Sign(atlas, "sign_call", e =>
        {
            e.Solid("M4 40 L14 34 C24 66 54 66 64 32 L100 52 C88 118 18 116 4 40 Z", Glow, .5f);
            e.Solid("M60 28 C66 18 108 40 103 54 C97 64 56 42 60 28 Z", Cream, .3f);
            e.Ink("M24 62 L14 74 M42 70 L40 98", 6, Cream);
            e.Rod("M84 12 C96 15 108 22 115 32", 7, Glow);
        }, 128);
        Sign(atlas, "sign_drink", e =>
        {
            e.Solid("M50 10 H78 V44 C98 52 110 68 110 84 C110 106 90 119 64 119 C38 119 18 106 18 84 C18 68 30 52 50 44 Z", Cream, .4f);
            e.Flat("M27 76 C50 66 74 88 101 76 C106 98 88 110 64 110 C40 110 22 98 27 76 Z", Glow);
            e.Solid("M46 6 H82 V20 H46 Z", Glow, .4f);
        }, 128);
        Element(atlas, "jin", Gilt, e => e.Solid("M64 26 L92 64 L64 102 L36 64 Z", Cream, .5f));
        Element(atlas, "mu", Moss, e => e.Solid("M92 32 C96 72 76 96 40 96 C36 60 56 34 92 32 Z", Cream, .5f));
        Element(atlas, "shui", Sapphire, e => e.Solid("M64 24 C82 52 90 62 90 76 A26 26 0 0 1 38 76 C38 62 46 52 64 24 Z", Cream, .5f));
        Element(atlas, "huo", Scarlet, e => e.Solid("M66 22 C88 46 94 62 90 80 C86 96 76 102 64 102 C48 102 36 92 38 74 C39 64 46 60 50 50 C58 54 64 42 66 22 Z", Cream, .5f));
        Element(atlas, "tu", Leather, e => e.Solid("M30 92 L52 44 L66 68 L78 54 L98 92 Z", Cream, .5f));
    }

    private static void Element(Atlas atlas, string name, SKColor ground, Action<Easel> paint) => Sign(atlas, "wx_jiaobiao_" + name, e =>
    {
        e.Ball(64, 64, 52, ground);
        paint(e);
    });

    private static void Skull(Atlas atlas, string name, SKColor bone, SKColor eyes) => Sign(atlas, name, e =>
    {
        e.Solid("M64 12 C98 12 114 34 112 60 C111 74 102 82 94 86 V108 Q94 114 86 114 H42 Q34 114 34 108 V86 C26 82 17 74 16 60 C14 34 30 12 64 12 Z", bone, .7f);
        e.Flat("M56 62 A13 14 0 1 1 30 62 A13 14 0 1 1 56 62 Z M98 62 A13 14 0 1 1 72 62 A13 14 0 1 1 98 62 Z M64 74 L70 88 H58 Z", eyes);
        e.Ink("M52 98 V112 M64 98 V112 M76 98 V112", 4, Night);
    });

    private static void Chest(Atlas atlas, string name, SKColor body, SKColor stone) => Sign(atlas, name, e =>
    {
        e.Solid("M12 60 H116 V106 Q116 114 108 114 H20 Q12 114 12 106 Z", body.Shaded(.12), .7f);
        e.Solid("M12 60 C12 30 28 18 64 18 C100 18 116 30 116 60 Z", body, .7f);
        e.Ink("M14 62 H114", 8, Night);
        e.Ball(64, 66, 14, stone);
    });

    private static void Shield(Easel e, SKColor color) => e.Solid("M64 10 C80 22 96 26 112 26 C114 70 100 100 64 118 C28 100 14 70 16 26 C32 26 48 22 64 10 Z", color, .8f);

    private static void Star(Easel e, float x, float y, float size, SKColor color)
    {
        var corners = Enumerable.Range(0, 10).Select(i => (Angle: MathF.Tau * i / 10, Reach: i % 2 == 0 ? size : size * .45f));
        e.Flat("M" + string.Join(" L", corners.Select(c => FormattableString.Invariant($"{x + MathF.Sin(c.Angle) * c.Reach} {y - MathF.Cos(c.Angle) * c.Reach}"))) + " Z", color);
    }

    private static void Sign(Atlas atlas, string name, Action<Easel> paint, int size = Size) => atlas.Add(name, size, size, c =>
    {
        using var rim = SKImageFilter.CreateColorFilter(
            SKColorFilter.CreateColorMatrix([0, 0, 0, 0, .06f, 0, 0, 0, 0, .05f, 0, 0, 0, 0, .06f, 0, 0, 0, 9, -.4f]), SKImageFilter.CreateBlur(4.5f, 4.5f));
        using var layer = new SKPaint { ImageFilter = SKImageFilter.CreateMerge([rim, SKImageFilter.CreateOffset(0, 0)]) };
        // Leaves space for the outline
        c.Scale(size / 144f);
        c.Translate(8, 8);
        c.SaveLayer(layer);
        paint(new Easel(c));
        c.Restore();
    });
}
