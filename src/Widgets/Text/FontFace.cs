using SkiaSharp;

namespace Dawnmere.Widgets;

/// <summary>A typeface: its glyphs, their widths and their outlines.</summary>
internal sealed class FontFace(SKTypeface typeface, bool thickens)
{
    private const float Em = 1000;

    private readonly SKFont _measure = new(typeface, Em) { Hinting = SKFontHinting.None, LinearMetrics = true };
    private readonly SKFont _draw = new(typeface, Em) { Hinting = SKFontHinting.None, Subpixel = true };
    private readonly Kerning _kerning = new(typeface);

    /// <summary>Reads a letter in advance, because that loads much of the file.</summary>
    public void WarmUp()
    {
        var letter = Glyph('A');
        Advance(letter);
        Kern(letter, letter);
        Outline(letter, 16, slanted: false)?.Dispose();
    }

    /// <summary>Returns 0 if the typeface does not have the character.</summary>
    public ushort Glyph(int letter) => _measure.GetGlyph(letter);

    /// <summary>Width relative to the font size.</summary>
    public float Advance(ushort glyph) => _measure.GetGlyphWidths([glyph])[0] / Em;

    /// <summary>Kerning of two letters relative to the font size. Negative brings them closer.</summary>
    public float Kern(ushort left, ushort right) => _kerning.Between(left, right);

    /// <summary>Returns the outline of a glyph in pixels, with its origin at (0, 0) and y down. Null for a blank.</summary>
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
