using SkiaSharp;

namespace Dawnmere.Engine;

/// <summary>Reads and writes picture files.</summary>
public static class ImageCodec
{
    /// <summary>So many pixels are read at once; other threads read larger pictures while the caller goes on.</summary>
    private const int MaxDirectPixels = 256 * 256;

    /// <summary>A few bytes can claim to be a picture that fills the memory. Those of the game are far smaller.</summary>
    private const int MaxPixels = 8192 * 8192;

    /// <summary>Null, with a line in the log, when the bytes are no picture. On wish a large one is there at once and its pixels
    /// follow; then damage is only told of, and what could be read is shown.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> file, string name, bool beside = false)
    {
        var codec = SKCodec.Create(SKData.CreateCopy(file));
        if (codec == null)
        {
            EngineLog.Error($"{name}: not a picture (PNG, JPEG or WebP)");
            return null;
        }
        var width = codec.Info.Width;
        var height = codec.Info.Height;
        if ((long)width * height > MaxPixels)
        {
            codec.Dispose();
            EngineLog.Error($"{name}: a picture of {width} x {height} pixels is too large");
            return null;
        }
        if (beside && width * height > MaxDirectPixels)
        {
            var reading = new Task<byte[]>(() => ReadPixels(codec, name).Pixels);
            // Without a window hardly anybody looks at them.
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
                    EngineLog.Error($"{name}: the picture is damaged ({result})");
                return (pixels, result == SKCodecResult.Success);
            }
        }
    }

    /// <summary>Writes pixels (four bytes each, top row first) as PNG.</summary>
    public static byte[] EncodePng(int width, int height, ReadOnlySpan<byte> pixels) => Encode(width, height, pixels, SKEncodedImageFormat.Png);

    /// <summary>The same as JPEG: a tenth of the size, for scenery without sharp edges.</summary>
    public static byte[] EncodeJpeg(int width, int height, ReadOnlySpan<byte> pixels) => Encode(width, height, pixels, SKEncodedImageFormat.Jpeg);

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
