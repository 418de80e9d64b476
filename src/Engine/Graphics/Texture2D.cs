namespace Dawnmere.Engine;

/// <summary>An image in main memory: four bytes for each pixel (red, green, blue, alpha, not premultiplied), top row first.</summary>
public sealed class Texture2D : Texture
{
    private static Texture2D? _white, _missing;

    private Task<byte[]>? _decoding;
    private byte[]? _pixels;
    private Task<List<MipLevel>>? _mipmapTask;

    public Texture2D(int width, int height, byte[]? pixels = null) => (Width, Height, _pixels) = (width, height, pixels);

    /// <summary>Creates a texture whose pixels are still being decoded. Reading <see cref="Pixels"/> waits for them.</summary>
    internal Texture2D(int width, int height, Task<byte[]> reading) => (Width, Height, _decoding) = (width, height, reading);

    public static Texture2D White => _white ??= new Texture2D(1, 1, [255, 255, 255, 255]) { Name = "white" };

    /// <summary>Placeholder for images that cannot be read: a magenta checkerboard.</summary>
    public static Texture2D Missing => _missing ??= new Texture2D(2, 2,
        [255, 0, 255, 255, 40, 0, 40, 255, 40, 0, 40, 255, 255, 0, 255, 255])
    { Name = "missing", Filter = TextureFilter.Point };

    public byte[] Pixels
    {
        get
        {
            if (_pixels == null && _decoding is { Status: TaskStatus.Created })
                _decoding.RunSynchronously();
            return _pixels ??= _decoding?.Result ?? new byte[Width * Height * PixelSize];
        }
    }

    /// <summary>Whether smaller versions are created for drawing it from a distance.</summary>
    public bool HasMipmaps
    {
        get;
        set
        {
            field = value;
            if (value && !Gpu.HasGraphicsCard)
                _mipmapTask = _decoding?.ContinueWith(reading => MipLevel.All(reading.Result, Width, Height));
        }
    }

    /// <summary>A white texture with a single byte for each pixel, its alpha. Only regions that were marked as changed are
    /// uploaded.</summary>
    public bool IsAlphaOnly { get; init; }

    internal int PixelSize => IsAlphaOnly ? 1 : 4;

    /// <summary>Mip levels, each half as large as the previous one. Not cached, because they are uploaded only once.</summary>
    internal List<MipLevel> MipLevels
    {
        get
        {
            var pixels = Pixels; // waits for the decoding, which the mip levels depend on
            var ready = WrittenRegion.Width == 0 ? _mipmapTask?.Result : null;
            _mipmapTask = null;
            return ready ?? MipLevel.All(pixels, Width, Height);
        }
    }

    /// <summary>The region that was ever marked as changed.</summary>
    internal (int X, int Y, int Width, int Height) WrittenRegion { get; private set; }

    /// <summary>The region that changed since the last upload, as x, y, width, height. Empty if there is none.</summary>
    internal (int X, int Y, int Width, int Height) DirtyRegion { get; set; }

    /// <summary>Marks all pixels as changed. Call this, or the overload for a region, after writing to <see cref="Pixels"/>.</summary>
    public void MarkChanged() => MarkChanged(0, 0, Width, Height);

    public void MarkChanged(int x, int y, int width, int height)
    {
        DirtyRegion = Union(DirtyRegion, (x, y, width, height));
        WrittenRegion = Union(WrittenRegion, DirtyRegion);
        Version++;
    }

    /// <summary>Frees the pixels as well, because materials of closed windows and maps may keep a reference for long.</summary>
    protected internal override void FreeAsset()
    {
        base.FreeAsset();
        _pixels = null;
        _decoding = null;
        _mipmapTask = null;
    }

    private static (int X, int Y, int Width, int Height) Union((int X, int Y, int Width, int Height) a,
        (int X, int Y, int Width, int Height) b)
    {
        if (a.Width == 0)
            return b;
        var x = Math.Min(a.X, b.X);
        var y = Math.Min(a.Y, b.Y);
        return (x, y, Math.Max(a.X + a.Width, b.X + b.Width) - x, Math.Max(a.Y + a.Height, b.Y + b.Height) - y);
    }

    /// <summary>Decodes PNG, JPEG or WebP. Returns null, and logs an error, if the file is no valid image.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> file, string name) => ImageCodec.Decode(file, name);
}
