/*
 * Makes reward icons by drawing all of Goods and Symbols into a temporary atlas, which is not
 * saved, and copying the pictures listed in Signs, resized, into the given atlas.
 */
using SkiaSharp;

namespace Dawnmere.Pictures;

/// <summary>Icons of rewards, 36 units high, under the names that the game uses for rewards.</summary>
public static class Awards
{
    /// <summary>
    /// In pixels. Atlas.Save writes a scale of 2, so 72 pixels are 36 units.
    /// </summary>
    private const int Size = 72;

    /// <summary>
    /// Each Icon has to be a sprite that Goods or Symbols draws, or Draw fails on the null from
    /// Find.
    /// </summary>
    private static readonly (string Name, string Icon)[] Signs =
    [
        ("JingYanZhi", "sys_star"), ("Gold", "coin"), ("YuanBao", "diamond"), ("YuanBao_Suo", "diamond_bound"), ("RongLianZhi", "ingot"),
        ("ShengWangZhi", "book"), ("hb_gongxun02", "sys_guild"), ("ChengJiu", "sys_rank"), ("hunjing", "gem_amethyst"), ("yuansu", "ore_crystal"),
    ];

    public static void Draw(Atlas atlas)
    {
        var icons = new Atlas("icons");
        Goods.Draw(icons);
        Symbols.Draw(icons);
        foreach (var (name, icon) in Signs)
        {
            using var picture = SKImage.FromBitmap(icons.Sprites.Find(sprite => sprite.Name == icon)!.Picture);
            atlas.Add(name, Size, Size, canvas =>
                canvas.DrawImage(picture, SKRect.Create(Size, Size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
        }
    }
}
