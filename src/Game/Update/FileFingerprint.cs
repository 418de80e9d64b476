using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;

namespace Dawnmere.Game;

/// <summary>What a file has to be like, by the list that names it.</summary>
/// <param name="Size">Below 0 when nothing is said of it.</param>
/// <param name="Checksum">The CRC-32 as lists write it. It finds damage, and no intent.</param>
/// <param name="Sum">The SHA-256. Lists of older games have none: "".</param>
public readonly record struct FileFingerprint(long Size, string Checksum, string Sum = "")
{
    private const int SumLength = 2 * SHA256.HashSizeInBytes;

    /// <summary>Whether there is anything by which the file could be told from another one.</summary>
    public bool IsKnown => Sum?.Length > 0 || Checksum?.Length > 0;

    public static FileFingerprint Of(XElement entry) => new(entry.GetAttributeLong(FileList.Size, -1), entry.GetAttributeStr(FileList.Checksum),
        entry.GetAttributeStr(FileList.Sum) is { Length: SumLength } sum && sum.All(char.IsAsciiHexDigitLower) ? sum : "");

    public static FileFingerprint Of(ReadOnlySpan<byte> file) => new(file.Length, FileChecksum.Text(file), SumOf(file));

    public static string SumOf(ReadOnlySpan<byte> file) => Convert.ToHexStringLower(SHA256.HashData(file));

    /// <summary>Whether a file of that form would do for this one.</summary>
    public bool IsSame(FileFingerprint other) => Sum.Length > 0 && other.Sum.Length > 0 ? Sum == other.Sum : Size == other.Size && Checksum == other.Checksum;

    /// <summary>The name under which the file is kept. Equal files of all worlds lie there once. Another file can be made for any CRC: what nothing else
    /// stands for is kept for the server alone from which it comes.</summary>
    public string Key(string server) => Sum.Length > 0 ? Sum : SumOf(Encoding.UTF8.GetBytes($"{server}\n{Size}\n{Checksum}"));

    /// <summary>Whether this is the file. Reads no more than there should be.</summary>
    /// <param name="copy">Gets what is read.</param>
    public bool Fits(Stream file, Stream? copy = null)
    {
        var buffer = new byte[128 << 10];
        var length = 0L;
        using var sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var checksum = new Crc32();
        for (int read; (read = file.Read(buffer)) > 0;)
        {
            length += read;
            if (length > (Size >= 0 ? Size : FileIndex.LargestFile))
                return false;
            if (Sum.Length > 0) sum.AppendData(buffer, 0, read);
            else checksum.Append(buffer.AsSpan(0, read));
            copy?.Write(buffer, 0, read);
        }
        return (Size < 0 || length == Size) &&
            (Sum.Length > 0 ? Convert.ToHexStringLower(sum.GetHashAndReset()) == Sum : Checksum.Length == 0 || FileChecksum.Text(checksum.GetCurrentHashAsUInt32()) == Checksum);
    }
}
