/*
 * Names opaque colours for metals, woods, gems and cloth, which the skill, symbol and weapon icons
 * share.
 */
using SkiaSharp;
using static Dawnmere.Pictures.Palette;

namespace Dawnmere.Pictures;

/// <summary>The colours of materials.</summary>
public static class Paints
{
    /// <summary>
    /// Changing a value recolours each icon that uses it, along with the highlights and shadows
    /// mixed from it by Lit and Shaded.
    /// </summary>
    public static readonly SKColor
        Iron = Hex(0x93a0a8),
        Steel = Hex(0xb4c6d4),
        Bronze = Hex(0xbd8148),
        Gilt = Hex(0xe6ad3e),
        Wood = Hex(0x996238),
        Oak = Hex(0x6b4326),
        Leather = Hex(0xa9662f),
        Hide = Hex(0x6f4a33),
        Bone = Hex(0xeadfc2),
        Paper = Hex(0xeed9a8),
        Ruby = Hex(0xd8343c),
        Sapphire = Hex(0x3582e0),
        Emerald = Hex(0x3fae55),
        Amethyst = Hex(0x9256d8),
        Topaz = Hex(0xf5a32c),
        Ice = Hex(0x7fd4f2),
        Linen = Hex(0xd9c7a0),
        Scarlet = Hex(0xb93a2f),
        Azure = Hex(0x3d6db5),
        Moss = Hex(0x5c9440);
}
