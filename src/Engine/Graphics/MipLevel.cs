using System.Runtime.InteropServices;

namespace Dawnmere.Engine;

/// <summary>An image at half the size of the previous one. Computed here for drivers that are slow at it.</summary>
internal sealed record MipLevel(int Width, int Height, byte[] Pixels)
{
    /// <summary>Returns all mip levels below the image, down to a single pixel.</summary>
    public static List<MipLevel> All(byte[] pixels, int width, int height)
    {
        var all = new List<MipLevel>();
        for (var last = new MipLevel(width, height, pixels); last.Width > 1 || last.Height > 1; all.Add(last))
            last = last.Half();
        return all;
    }

    private MipLevel Half()
    {
        var right = Width > 1 ? 1 : 0;
        var down = Height > 1 ? Width : 0;
        var half = new MipLevel(Math.Max(Width / 2, 1), Math.Max(Height / 2, 1),
            new byte[Math.Max(Width / 2, 1) * Math.Max(Height / 2, 1) * 4]);
        var from = MemoryMarshal.Cast<byte, uint>(Pixels.AsSpan());
        var to = MemoryMarshal.Cast<byte, uint>(half.Pixels.AsSpan());
        for (var y = 0; y < half.Height; y++)
        {
            var row = from[(y * 2 * Width)..];
            var place = to.Slice(y * half.Width, half.Width);
            for (var x = 0; x < place.Length; x++)
                place[x] = Average(row[x * 2], row[x * 2 + right], row[x * 2 + down], row[x * 2 + down + right]);
        }
        return half;
    }

    /// <summary>Averages each of the four bytes, two at a time so that there is room for the carry.</summary>
    private static uint Average(uint a, uint b, uint c, uint d)
    {
        const uint even = 0x00ff00ff, half = 0x00020002;
        return (((a & even) + (b & even) + (c & even) + (d & even) + half) >> 2 & even) |
            ((a >> 8 & even) + (b >> 8 & even) + (c >> 8 & even) + (d >> 8 & even) + half) >> 2 << 8 & ~even;
    }
}
