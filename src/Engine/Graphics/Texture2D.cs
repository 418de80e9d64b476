namespace Dawnmere.Engine;

/// <summary>A picture in memory: four bytes a pixel (red, green, blue, alpha, not premultiplied), top row first.</summary>
public sealed class Texture2D : Texture
{
    private static Texture2D? _white, _missing;

    private Task<byte[]>? _decoding;
    private byte[]? _pixels;
    private Task<List<MipLevel>>? _mipmapTask;

    public Texture2D(int width, int height, byte[]? pixels = null) => (Width, Height, _pixels) = (width, height, pixels);

    /// <summary>Its pixels are still being read, or nobody has begun; whoever asks for them waits.</summary>
    internal Texture2D(int width, int height, Task<byte[]> reading) => (Width, Height, _decoding) = (width, height, reading);

    public static Texture2D White => _white ??= new Texture2D(1, 1, [255, 255, 255, 255]) { Name = "white" };

    /// <summary>The visible stand-in for a picture that could not be read.</summary>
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

    /// <summary>Smaller copies are made for pictures seen from afar.</summary>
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

    /// <summary>White, and one byte a pixel tells how much of it is covered. It fills up bit by bit, and nobody looks at what was
    /// never marked as changed: only that goes to the card.</summary>
    public bool IsAlphaOnly { get; init; }

    internal int PixelSize => IsAlphaOnly ? 1 : 4;

    /// <summary>Each half as large as the one before. They are needed once.</summary>
    internal List<MipLevel> MipLevels
    {
        get
        {
            var pixels = Pixels; // the copies beside wait for them
            var ready = WrittenRegion.Width == 0 ? _mipmapTask?.Result : null;
            _mipmapTask = null;
            return ready ?? MipLevel.All(pixels, Width, Height);
        }
    }

    /// <summary>All that was ever marked as changed.</summary>
    internal (int X, int Y, int Width, int Height) WrittenRegion { get; private set; }

    /// <summary>The region changed since the last upload, as x, y, width, height; empty when nothing did.</summary>
    internal (int X, int Y, int Width, int Height) DirtyRegion { get; set; }

    /// <summary>Says that pixels were written, all or a region of them.</summary>
    public void MarkChanged() => MarkChanged(0, 0, Width, Height);

    public void MarkChanged(int x, int y, int width, int height)
    {
        DirtyRegion = Union(DirtyRegion, (x, y, width, height));
        WrittenRegion = Union(WrittenRegion, DirtyRegion);
        Version++;
    }

    /// <summary>Materials of closed windows and lands know it for long after.</summary>
    protected internal override void FreeAsset()
    {
        base.FreeAsset();
        _pixels = null;
        _decoding = null;
        _mipmapTask = null;
    }

    private static (int X, int Y, int Width, int Height) Union((int X, int Y, int Width, int Height) a, (int X, int Y, int Width, int Height) b)
    {
        if (a.Width == 0)
            return b;
        var x = Math.Min(a.X, b.X);
        var y = Math.Min(a.Y, b.Y);
        return (x, y, Math.Max(a.X + a.Width, b.X + b.Width) - x, Math.Max(a.Y + a.Height, b.Y + b.Height) - y);
    }

    /// <summary>Reads PNG, JPEG or WebP; null, with a line in the log, when the bytes are no picture.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> file, string name) => ImageCodec.Decode(file, name);
}
