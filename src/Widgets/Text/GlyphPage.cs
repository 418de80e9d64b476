using SkiaSharp;

namespace Dawnmere.Widgets;

/// <summary>Identifies a drawn glyph: font, size in 1/4 pixel, subpixel position in 1/4 pixel, and outline width in 1/8 pixel.</summary>
internal readonly record struct GlyphKey(FontFace Face, ushort Glyph, ushort Size, byte Phase, byte Outline, bool Slanted)
{
    /// <summary>Converts a font size in pixels to the unit of <see cref="Size"/>.</summary>
    public static ushort SizeOf(float pixels) => (ushort)Math.Clamp(MathF.Round(pixels * 4), 4, 4000);
}

/// <summary>Rectangle of a glyph on its page, and the offset of its top left from the pen position. y is down.</summary>
internal readonly record struct GlyphPlace(int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>A texture with many glyphs. Glyphs are never moved or removed, so existing text stays valid.</summary>
internal sealed class GlyphPage
{
    private const int PageSize = 2048, Gap = 1;

    private static readonly List<GlyphPage> Pages = [];
    private static readonly SKPaint Paint = new() { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round };
    private static SKBitmap _bitmap = new();
    private static SKCanvas? _canvas;

    private readonly Dictionary<GlyphKey, GlyphPlace> _places = [];
    private readonly List<(int Y, int Height, int Used)> _rows = [];
    private int _nextRow = Gap;

    private GlyphPage() => Material = new Material(UIAtlas.SpriteShader) { Name = "Letters", MainTexture = Texture };

    public Texture2D Texture { get; } = new(PageSize, PageSize) { Name = "Letters", IsAlphaOnly = true };

    public Material Material { get; }

    /// <summary>Finds a page that has all the glyphs or room for them, and returns it with their places. Prefers the `current` page, then
    /// other pages, and creates a new page if necessary.</summary>
    public static GlyphPage Find(ReadOnlySpan<GlyphKey> letters, Span<GlyphPlace> places, GlyphPage? current)
    {
        if (current != null && current.TryPlace(letters, places, mayDraw: true))
            return current;
        for (var i = Pages.Count - 1; i >= 0; i--)
            if (Pages[i] != current && Pages[i].TryPlace(letters, places, mayDraw: i == Pages.Count - 1))
                return Pages[i];
        var page = new GlyphPage();
        Pages.Add(page);
        if (!page.TryPlace(letters, places, mayDraw: true))
            EngineLog.Warning("A text is too long and too large to be drawn completely.");
        return page;
    }

    /// <summary>Draws a glyph in advance, at the first `places` subpixel positions.</summary>
    public static void Predraw(FontFace face, ushort glyph, float pixels, bool slanted, int places)
    {
        GlyphPlace place = default;
        for (byte phase = 0; phase < places; phase++)
            Find([new GlyphKey(face, glyph, GlyphKey.SizeOf(pixels), phase, 0, slanted)], new Span<GlyphPlace>(ref place), null);
    }

    private bool TryPlace(ReadOnlySpan<GlyphKey> letters, Span<GlyphPlace> places, bool mayDraw)
    {
        for (var i = 0; i < letters.Length; i++)
            if (_places.TryGetValue(letters[i], out var place))
                places[i] = place;
            else if (mayDraw && Draw(letters[i]) is { } drawn)
                places[i] = _places[letters[i]] = drawn;
            else
                return false;
        return true;
    }

    private GlyphPlace? Draw(in GlyphKey key)
    {
        using var outline = key.Face.Outline(key.Glyph, key.Size / 4f, key.Slanted);
        if (outline == null)
            return default(GlyphPlace);
        outline.Transform(SKMatrix.CreateTranslation(key.Phase / 4f, 0));
        var rim = key.Outline / 8f;
        var bounds = outline.TightBounds;
        var left = (int)MathF.Floor(bounds.Left - rim);
        var top = (int)MathF.Floor(bounds.Top - rim);
        var width = (int)MathF.Ceiling(bounds.Right + rim) - left;
        var height = (int)MathF.Ceiling(bounds.Bottom + rim) - top;
        if (Reserve(width + Gap, height + Gap) is not var (x, y))
            return null;
        if (_bitmap.Width < width || _bitmap.Height < height)
        {
            _bitmap = new SKBitmap(new SKImageInfo(Math.Max(width, 128), Math.Max(height, 128), SKColorType.Alpha8, SKAlphaType.Premul));
            _canvas = new SKCanvas(_bitmap);
        }
        _canvas!.Clear();
        _canvas.SetMatrix(SKMatrix.CreateTranslation(-left, -top));
        (Paint.Style, Paint.StrokeWidth) = (rim > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill, rim * 2);
        _canvas.DrawPath(outline, Paint);
        var coverage = _bitmap.GetPixelSpan();
        var row = _bitmap.RowBytes;
        for (var j = 0; j < height; j++)
            coverage.Slice(j * row, width).CopyTo(Texture.Pixels.AsSpan((y + j) * PageSize + x));
        // Include the gap, because it is read when the texture is interpolated.
        Texture.MarkChanged(x - Gap, y - Gap, width + 2 * Gap, height + 2 * Gap);
        return new GlyphPlace(x, y, width, height, left, top);
    }

    /// <summary>Reserves space on the page. Glyphs of similar height share a row.</summary>
    private (int X, int Y)? Reserve(int width, int height)
    {
        for (var i = 0; i < _rows.Count; i++)
        {
            var row = _rows[i];
            if (row.Height < height || row.Height > height * 5 / 4 + 2 || row.Used + width > PageSize)
                continue;
            _rows[i] = row with { Used = row.Used + width };
            return (row.Used, row.Y);
        }
        var tall = (height + 3) / 4 * 4;
        if (_nextRow + tall > PageSize || width + Gap > PageSize)
            return null;
        _rows.Add((_nextRow, tall, Gap + width));
        _nextRow += tall;
        return (Gap, _nextRow - tall);
    }
}
