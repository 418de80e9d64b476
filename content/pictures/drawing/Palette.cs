using SkiaSharp;

namespace Dawnmere.Pictures;

/// <summary>The colours of the interface, and functions to mix them.</summary>
public static class Palette
{
    public static readonly SKColor
        Night = Hex(0x0b1518),      // outlines, deepest shade
        SlateDark = Hex(0x152529),
        Slate = Hex(0x1e353b),
        SlateLight = Hex(0x2f5058),
        SlateGlow = Hex(0x7fb5b8),  // light that falls on slate
        GoldDark = Hex(0x77572a),
        Gold = Hex(0xc89b4f),
        GoldLight = Hex(0xf4e0ad),
        AmberDark = Hex(0xb95c14),
        Amber = Hex(0xe98f2a),
        AmberLight = Hex(0xffcd6b),
        Parchment = Hex(0xeee1c3),
        ParchmentDark = Hex(0xcdb585),
        Ink = Hex(0x3b2a18),
        Cream = Hex(0xf6ecd4);

    public static SKColor Hex(uint rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    public static SKColor Alpha(this SKColor color, double alpha) => color.WithAlpha((byte)Math.Round(255 * alpha));

    public static SKColor Mix(this SKColor from, SKColor to, double part)
    {
        byte Blend(byte a, byte b) => (byte)Math.Round(a + (b - a) * part);
        return new SKColor(Blend(from.Red, to.Red), Blend(from.Green, to.Green), Blend(from.Blue, to.Blue), Blend(from.Alpha, to.Alpha));
    }

    /// <summary>Makes a colour lighter, with a warm tint like sunlight.</summary>
    public static SKColor Lit(this SKColor color, double part) => color.Mix(Hex(0xfff6df).WithAlpha(color.Alpha), part);

    /// <summary>Makes a colour darker, with a cool blue tint instead of grey.</summary>
    public static SKColor Shaded(this SKColor color, double part) => color.Mix(Hex(0x0c1022).WithAlpha(color.Alpha), part);
}
