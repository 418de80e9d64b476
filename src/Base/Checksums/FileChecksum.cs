using System.Globalization;
using System.IO.Hashing;

namespace Dawnmere.Base;

/// <summary>CRC-32 of a file as a signed decimal number, the form used in the file lists of the package.</summary>
public static class FileChecksum
{
    public static string Text(ReadOnlySpan<byte> bytes) => Text(Crc32.HashToUInt32(bytes));

    public static string Text(uint checksum) => ((int)checksum).ToString(CultureInfo.InvariantCulture);
}
