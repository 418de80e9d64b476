using System.Buffers.Binary;

namespace Dawnmere.Game;

/// <summary>Scrambles files such as the version file and the script module, so that they cannot be read at a glance. This is no protection.
/// A scrambled file ends with a mark of eight bytes.</summary>
public static class Program
{
    private const int TrailerSize = 8;
    private static readonly byte[] Marker = "LERV"u8.ToArray();

    /// <summary>Keys of the scrambling. They are part of the file format, so they must not change.</summary>
    private static readonly ulong[] _sekeys =
    [
        0x9D3F52A1C46B08E7, 0x17E8B03C5AD9F264, 0x6CA4D71F82E53B90, 0xF05B8E2946C7AD13,
        0x38D1609FE7B4527A, 0xB276E54D0F3A91C8, 0x4E0FC9B863D52E71, 0xD5937A1CB84EF026,
        0x2AB6F8E05D714C39, 0x81CD3457F29E60AB, 0x5F72E9A61B08D3C4, 0xE619AD7340FCB58D,
        0x03D8C65BEA27914F, 0xCB4572F0396EA81D, 0x7E2B1D94A5C063F8, 0x94F0A638D17B5CE2,
    ];

    /// <summary>Whether a file ends with the mark.</summary>
    public static bool IsScrambled(ReadOnlySpan<byte> bytes) => bytes.Length >= TrailerSize * 2 && bytes.EndsWith(Marker);

    /// <summary>Unscrambles a file in place. The mark stays at its end. Other files are returned unchanged.</summary>
    public static byte[]? DecryptSceneData(byte[]? bytes)
    {
        if (bytes == null || !IsScrambled(bytes))
            return bytes;
        Mask(bytes, bytes[^5] - 64, bytes[^6] - 64);
        return bytes;
    }

    /// <summary>Returns the plain content of a file, without the mark.</summary>
    public static byte[] Unwrap(byte[] bytes) => IsScrambled(bytes) ? DecryptSceneData(bytes)![..^TrailerSize] : bytes;

    public static byte[] EncryptSceneData(byte[] bytes)
    {
        if (bytes.AsSpan().EndsWith(Marker))
            return bytes;
        var firstKey = Random.Shared.Next(1, 28);
        var secondKey = Random.Shared.Next(28, 58);
        var result = new byte[bytes.Length + TrailerSize];
        bytes.CopyTo(result, 0);
        result[^8] = (byte)(Random.Shared.Next(1, 58) + 64);
        result[^7] = (byte)(Random.Shared.Next(1, 58) + 64);
        result[^6] = (byte)(secondKey + 64);
        result[^5] = (byte)(firstKey + 64);
        Marker.CopyTo(result, result.Length - Marker.Length);
        Mask(result, firstKey, secondKey);
        return result;
    }

    public static ulong GetSpeedKey(byte key) => key * 0x0101010101010101UL;

    /// <summary>Returns a number from two multiply-with-carry generators. They run one step more than <paramref name="loop"/>.</summary>
    public static uint GenSceneRandom(uint seed, int loop)
    {
        var high = 362436069u;
        var low = seed;
        for (var i = 0; i <= loop; i++)
        {
            high = 36969 * (high & 65535) + (high >> 16);
            low = Step(low);
        }
        return (high << 16) + low;
    }

    /// <summary>Scrambles or unscrambles all blocks of eight bytes before the mark.</summary>
    private static void Mask(Span<byte> file, int firstKey, int secondKey)
    {
        var random = (uint)(secondKey & 0x0F | firstKey & 0xF0);
        for (var i = Math.Min(firstKey & 0x0F | secondKey & 0xF0, 8); i >= 0; i--)
            random = Step(random);
        var mask = GetSpeedKey((byte)((random & 0x0F) * 16 + (random / 256 & 0x0F)));
        for (var i = 0; (i + 1) * 8 <= file.Length - TrailerSize; i++)
        {
            var block = file[(i * 8)..];
            BinaryPrimitives.WriteUInt64LittleEndian(block, BinaryPrimitives.ReadUInt64LittleEndian(block) ^ mask ^ _sekeys[i % 16]);
        }
    }

    private static uint Step(uint state) => 18000 * (state & 65535) + (state >> 16);
}
