using SkiaSharp;

namespace Dawnmere.Widgets;

/// <summary>One typeface: which letters it has, how wide they are and what they look like at a size.</summary>
internal sealed class FontFace(SKTypeface typeface, bool thickens)
{
    private const float Em = 1000;

    private readonly SKFont _measure = new(typeface, Em) { Hinting = SKFontHinting.None, LinearMetrics = true };
    private readonly SKFont _draw = new(typeface, Em) { Hinting = SKFontHinting.None, Subpixel = true };
    private readonly Kerning _kerning = new(typeface);

    /// <summary>Much of a file is only read with the first letter.</summary>
    public void WarmUp()
    {
        var letter = Glyph('A');
        Advance(letter);
        Kern(letter, letter);
        Outline(letter, 16, slanted: false)?.Dispose();
    }

    /// <summary>0 when it does not have the letter.</summary>
    public ushort Glyph(int letter) => _measure.GetGlyph(letter);

    /// <summary>In parts of the size.</summary>
    public float Advance(ushort glyph) => _measure.GetGlyphWidths([glyph])[0] / Em;

    /// <summary>How much closer (or farther) two letters stand, in parts of the size.</summary>
    public float Kern(ushort left, ushort right) => _kerning.Between(left, right);

    /// <summary>The letter's outline in pixels, its pen at 0, 0 and y down; null for a blank.</summary>
    public SKPath? Outline(ushort glyph, float size, bool slanted)
    {
        _draw.Size = size;
        var path = _draw.GetGlyphPath(glyph);
        if (path == null || path.IsEmpty)
            return null;
        if (slanted)
            path.Transform(SKMatrix.CreateSkew(-0.2f, 0));
        if (!thickens)
            return path;
        using var pen = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeWidth = size / 24, StrokeJoin = SKStrokeJoin.Round };
        return pen.GetFillPath(path) ?? path;
    }
}
