using System.Globalization;
using System.IO.Hashing;

namespace Dawnmere.Base;

/// <summary>The CRC-32 of a file as all lists of the package write it: a signed decimal number.</summary>
public static class FileChecksum
{
    public static string Text(ReadOnlySpan<byte> bytes) => Text(Crc32.HashToUInt32(bytes));

    public static string Text(uint checksum) => ((int)checksum).ToString(CultureInfo.InvariantCulture);
}
