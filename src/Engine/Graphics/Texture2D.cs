namespace Dawnmere.Engine;

/// <summary>A picture in memory: four bytes a pixel (red, green, blue, alpha, not premultiplied), top row first.</summary>
public sealed class Texture2D : Texture
{
    private static Texture2D? _white, _missing;

    public Texture2D(int width, int height, byte[]? pixels = null)
    {
        (Width, Height) = (width, height);
        Pixels = pixels ?? new byte[width * height * 4];
    }

    public static Texture2D White => _white ??= new Texture2D(1, 1, [255, 255, 255, 255]) { Name = "white" };

    /// <summary>The visible stand-in for a picture that could not be read.</summary>
    public static Texture2D Missing => _missing ??= new Texture2D(2, 2,
        [255, 0, 255, 255, 40, 0, 40, 255, 40, 0, 40, 255, 255, 0, 255, 255])
    { Name = "missing", Filter = TextureFilter.Point };

    public byte[] Pixels { get; }

    /// <summary>Smaller copies are made for pictures seen from afar.</summary>
    public bool HasMipmaps { get; set; }

    /// <summary>The region changed since the last upload, as x, y, width, height; empty when nothing did.</summary>
    internal (int X, int Y, int Width, int Height) Dirty { get; set; }

    /// <summary>Says that pixels were written, all or a region of them.</summary>
    public void MarkChanged() => MarkChanged(0, 0, Width, Height);

    public void MarkChanged(int x, int y, int width, int height)
    {
        if (Dirty.Width > 0)
        {
            var (right, bottom) = (Math.Max(Dirty.X + Dirty.Width, x + width), Math.Max(Dirty.Y + Dirty.Height, y + height));
            (x, y) = (Math.Min(Dirty.X, x), Math.Min(Dirty.Y, y));
            (width, height) = (right - x, bottom - y);
        }
        Dirty = (x, y, width, height);
        Version++;
    }

    /// <summary>Reads PNG, JPEG or WebP; null, with a line in the log, when the bytes are no picture.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> file, string name) => Pictures.Decode(file, name);
}
