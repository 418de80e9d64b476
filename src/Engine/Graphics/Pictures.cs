/*
 * Converts between encoded picture files and raw pixels of four bytes in RGBA order with
 * unpremultiplied alpha. Decode logs an error and returns null when a file can't be read, while
 * both encoders share Encode and differ only in format and quality.
 */
using SkiaSharp;

namespace Dawnmere.Engine;

/// <summary>Reads and writes picture files.</summary>
public static class Pictures
{
    public static Texture2D? Decode(ReadOnlySpan<byte> file, string name)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec == null)
        {
            EngineLog.Error($"{name}: not a picture (PNG, JPEG or WebP)");
            return null;
        }
        // Asks the codec to convert whatever the file stores to this layout, so a 2 x 2 picture
        // needs 16 bytes.
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new byte[info.BytesSize];
        SKCodecResult result;
        unsafe
        {
            fixed (byte* target = pixels)
                result = codec.GetPixels(info, (nint)target);
        }
        // A partly decoded picture also counts as damaged, and its pixels are dropped.
        if (result != SKCodecResult.Success)
        {
            EngineLog.Error($"{name}: the picture is damaged ({result})");
            return null;
        }
        return new Texture2D(info.Width, info.Height, pixels) { Name = name };
    }

    /// <summary>Writes pixels (four bytes each, top row first) as PNG.</summary>
    public static byte[] EncodePng(int width, int height, ReadOnlySpan<byte> pixels) => Encode(width, height, pixels, SKEncodedImageFormat.Png);

    /// <summary>The same as JPEG: a tenth of the size, for scenery without sharp edges.</summary>
    public static byte[] EncodeJpeg(int width, int height, ReadOnlySpan<byte> pixels) => Encode(width, height, pixels, SKEncodedImageFormat.Jpeg);

    /// <summary>
    /// The pixels must cover width * height * 4 bytes without row padding, as only their address is
    /// passed on. Encoding stays inside the fixed block so that this address remains valid.
    /// </summary>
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
