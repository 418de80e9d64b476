/*
 * Draws the lamps and row backgrounds of the login pages and adds scaled copies of icons to the
 * same atlas. Draw paints lamps and rows with Light and Row, then fills a private atlas from
 * Weapons, Symbols and Goods, and copies the sprites listed in Signs from it. The private atlas
 * has to be filled before the copying starts, because the sprites are looked up in it by name.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Brush;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>Pictures for the login pages: server states, server rows and class emblems.</summary>
public static class Gate
{
    private const int Lamp = 44, Emblem = 104;

    /// <summary>The emblems by the number of their class.</summary>
    private static readonly (string Name, string Icon, int Size)[] Signs =
    [
        ("cj_icon_zhanshi", "sword_3", Emblem), ("cj_icon_daoshi", "staff_3", Emblem), ("cj_icon_fashi", "bow_3", Emblem),
        ("ty_shengyin_kai", "sys_music_on", 56), ("ty_shengyin_guan", "sys_music_off", 56), ("YuanBao", "diamond", 56), ("YuanBao_Suo", "diamond_bound", 56),
        // Copies of icons, because the login pages are shown before the atlas of icons is loaded.
        .. new[] { "role", "mail", "help", "settings", "exit", "refresh", "back" }.Select(static sign => ("sys_" + sign, "sys_" + sign, 60)),
    ];

    public static void Draw(Atlas atlas)
    {
        foreach (var (name, color) in new[] { ("xf_deng_01", 0xd8463eu), ("xf_deng_02", 0xf2a53au), ("xf_deng_03", 0x6cc95au) })
            atlas.Add(name, Lamp, Lamp, c => Light(c, Hex(color)));
        atlas.Add("xf_kuang01", 160, 96, Border.All(24), c => Row(c, SlateLight.Alpha(.34), SlateLight.Alpha(.5)));
        atlas.Add("xf_kuang01_xuanzhong", 160, 96, Border.All(24), c => Row(c, Hex(0x6a5230).Alpha(.92), AmberLight));
        atlas.Add("xf_kuang03", 160, 96, Border.All(24), c => Row(c, Slate.Shaded(.2).Alpha(.6), SlateLight.Alpha(.3)));
        var icons = new Atlas("icons");
        Weapons.Draw(icons);
        Symbols.Draw(icons);
        Goods.Draw(icons);
        Goods.Money(icons);
        foreach (var (name, icon, size) in Signs)
        {
            // Each Icon in Signs has to be the name of a sprite drawn above. The ! only silences
            // the compiler, and an unknown name fails here.
            using var picture = SKImage.FromBitmap(icons.Sprites.Find(sprite => sprite.Name == icon)!.Picture);
            // The picture is released at the end of this pass, so Add has to run the action before
            // it returns.
            atlas.Add(name, size, size, c => c.DrawImage(picture, SKRect.Create(size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
        }
    }

    private static void Light(SKCanvas canvas, SKColor color)
    {
        const float middle = Lamp / 2f;
        using var halo = Disc(middle, middle, 16);
        canvas.Soft(halo, 5, color.Alpha(.55));
        using var bulb = Disc(middle, middle, 11);
        canvas.Fill(bulb, Around(middle - 3, middle - 4, 15, color.Lit(.75), color, color.Shaded(.35)));
        canvas.Line(bulb, 2, color.Shaded(.55));
    }

    private static void Row(SKCanvas canvas, SKColor ground, SKColor rim)
    {
        // The box fits only a picture of 160 by 96, with 2 left free on each side for the line.
        using var box = Box(2, 2, 156, 92, 12);
        canvas.Fill(box, Down(2, 94, ground.Lit(.1), ground));
        canvas.Line(box, 2, rim);
    }
}
