using System.Security.Cryptography;

namespace Dawnmere.Game;

/// <summary>Size and checksums that a list gives for a file.</summary>
/// <param name="Size">In bytes; -1 if the list has none.</param>
/// <param name="Crc32">The CRC-32 as lists write it.</param>
/// <param name="Sha256">The SHA-256 in hexadecimal digits.</param>
public readonly record struct FileFingerprint(long Size, string Crc32, string Sha256)
{
    public static FileFingerprint Of(XElement entry) =>
        new(entry.GetAttributeLong(FileList.Size, -1), entry.GetAttributeStr(FileList.Crc32), entry.GetAttributeStr(FileList.Sha256));

    public static FileFingerprint Of(ReadOnlySpan<byte> file) =>
        new(file.Length, FileChecksum.Text(file), Convert.ToHexStringLower(SHA256.HashData(file)));

    /// <summary>Whether the file has this size and SHA-256. Stops reading when the file is longer.</summary>
    public bool Fits(Stream file)
    {
        var buffer = new byte[128 << 10];
        var length = 0L;
        using var sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        for (int read; (read = file.Read(buffer)) > 0;)
        {
            length += read;
            if (length > Size)
                return false;
            sum.AppendData(buffer, 0, read);
        }
        return length == Size && Convert.ToHexStringLower(sum.GetHashAndReset()) == Sha256;
    }
}
