using SkiaSharp;

namespace Dawnmere.Engine;

/// <summary>Reads and writes image files.</summary>
public static class ImageCodec
{
    /// <summary>Images with up to this many pixels are decoded at once. Larger ones can be decoded on another thread.</summary>
    private const int MaxDirectPixels = 256 * 256;

    /// <summary>Limit against files of a few bytes that claim to be a huge image.</summary>
    private const int MaxPixels = 8192 * 8192;

    /// <summary>Decodes PNG, JPEG or WebP. Returns null, and logs an error, if the file is no valid image.</summary>
    /// <param name="inBackground">Returns large images at once and decodes their pixels on another thread. Damage is then only logged, and
    /// the readable part is shown.</param>
    public static Texture2D? Decode(ReadOnlySpan<byte> file, string name, bool inBackground = false)
    {
        var codec = SKCodec.Create(SKData.CreateCopy(file));
        if (codec == null)
        {
            EngineLog.Error($"{name}: not an image (PNG, JPEG or WebP)");
            return null;
        }
        var width = codec.Info.Width;
        var height = codec.Info.Height;
        if ((long)width * height > MaxPixels)
        {
            codec.Dispose();
            EngineLog.Error($"{name}: an image of {width} x {height} pixels is too large");
            return null;
        }
        if (inBackground && width * height > MaxDirectPixels)
        {
            var reading = new Task<byte[]>(() => ReadPixels(codec, name).Pixels);
            // Without a window the pixels are only decoded when they are read.
            if (Gpu.Gl != null)
                reading.Start();
            return new Texture2D(width, height, reading) { Name = name };
        }
        var (pixels, isWhole) = ReadPixels(codec, name);
        return isWhole ? new Texture2D(width, height, pixels) { Name = name } : null;
    }

    private static unsafe (byte[] Pixels, bool IsWhole) ReadPixels(SKCodec codec, string name)
    {
        using (codec)
        {
            var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            var pixels = new byte[info.BytesSize];
            fixed (byte* target = pixels)
            {
                var result = codec.GetPixels(info, (nint)target);
                if (result != SKCodecResult.Success)
                    EngineLog.Error($"{name}: the image is damaged ({result})");
                return (pixels, result == SKCodecResult.Success);
            }
        }
    }

    /// <summary>Encodes pixels (four bytes each, top row first) as PNG.</summary>
    public static byte[] EncodePng(int width, int height, ReadOnlySpan<byte> pixels) =>
        Encode(width, height, pixels, SKEncodedImageFormat.Png);

    /// <summary>Encodes pixels (four bytes each, top row first) as JPEG: much smaller files, for images without sharp edges.</summary>
    public static byte[] EncodeJpeg(int width, int height, ReadOnlySpan<byte> pixels) =>
        Encode(width, height, pixels, SKEncodedImageFormat.Jpeg);

    private static unsafe byte[] Encode(int width, int height, ReadOnlySpan<byte> pixels, SKEncodedImageFormat format)
    {
        fixed (byte* source = pixels)
        {
            var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            using var image = SKImage.FromPixels(info, (nint)source);
            using var data = image.Encode(format, format == SKEncodedImageFormat.Png ? 100 : 88);
            return data.ToArray();
        }
    }
}
