using System.Buffers.Binary;

namespace Dawnmere.Game;

/// <summary>The form in which version file, script module and login scene may travel: scrambled, with a mark of eight bytes
/// at the end. It keeps files from being read at a glance; it protects nothing.</summary>
public static class Program
{
    private const int TrailerSize = 8;
    private static readonly byte[] Marker = "LERV"u8.ToArray();

    /// <summary>Part of the file form: whoever scrambles and unscrambles must have the same words.</summary>
    private static readonly ulong[] _sekeys =
    [
        0x9D3F52A1C46B08E7, 0x17E8B03C5AD9F264, 0x6CA4D71F82E53B90, 0xF05B8E2946C7AD13,
        0x38D1609FE7B4527A, 0xB276E54D0F3A91C8, 0x4E0FC9B863D52E71, 0xD5937A1CB84EF026,
        0x2AB6F8E05D714C39, 0x81CD3457F29E60AB, 0x5F72E9A61B08D3C4, 0xE619AD7340FCB58D,
        0x03D8C65BEA27914F, 0xCB4572F0396EA81D, 0x7E2B1D94A5C063F8, 0x94F0A638D17B5CE2,
    ];

    /// <summary>Whether the file carries the mark.</summary>
    public static bool IsScrambled(ReadOnlySpan<byte> bytes) => bytes.Length >= TrailerSize * 2 && bytes.EndsWith(Marker);

    /// <summary>Unscrambles in place; the eight bytes stay at the end. Plain data comes back as it is.</summary>
    public static byte[]? DecryptSceneData(byte[]? bytes)
    {
        if (bytes == null || !IsScrambled(bytes))
            return bytes;
        Mask(bytes, c: bytes[^5] - 64, d: bytes[^6] - 64);
        return bytes;
    }

    /// <summary>The plain content without the mark: what parsers and loaders want.</summary>
    public static byte[] Unwrap(byte[] bytes) => IsScrambled(bytes) ? DecryptSceneData(bytes)![..^TrailerSize] : bytes;

    public static byte[] EncryptSceneData(byte[] bytes)
    {
        if (bytes.AsSpan().EndsWith(Marker))
            return bytes;
        var c = Random.Shared.Next(1, 28);
        var d = Random.Shared.Next(28, 58);
        var result = new byte[bytes.Length + TrailerSize];
        bytes.CopyTo(result, 0);
        result[^8] = (byte)(Random.Shared.Next(1, 58) + 64);
        result[^7] = (byte)(Random.Shared.Next(1, 58) + 64);
        result[^6] = (byte)(d + 64);
        result[^5] = (byte)(c + 64);
        Marker.CopyTo(result, result.Length - Marker.Length);
        Mask(result, c, d);
        return result;
    }

    public static ulong GetSpeedKey(byte key) => key * 0x0101010101010101UL;

    /// <summary>Two lanes of multiply-with-carry, stepped one time more than asked.</summary>
    public static uint GenSceneRandom(uint seed, int loop)
    {
        var high = 362436069u;
        var low = seed;
        for (var i = 0; i <= loop; i++)
            (high, low) = (36969 * (high & 65535) + (high >> 16), Step(low));
        return (high << 16) + low;
    }

    private static void Mask(Span<byte> file, int c, int d)
    {
        var x = (uint)(d & 0x0F | c & 0xF0);
        for (var i = Math.Min(c & 0x0F | d & 0xF0, 8); i >= 0; i--)
            x = Step(x);
        var mask = GetSpeedKey((byte)((x & 0x0F) * 16 + (x / 256 & 0x0F)));
        for (var block = 0; (block + 1) * 8 <= file.Length - TrailerSize; block++)
        {
            var place = file[(block * 8)..];
            BinaryPrimitives.WriteUInt64LittleEndian(place, BinaryPrimitives.ReadUInt64LittleEndian(place) ^ mask ^ _sekeys[block % 16]);
        }
    }

    private static uint Step(uint lane) => 18000 * (lane & 65535) + (lane >> 16);
}
