using System.Buffers.Binary;
using System.IO.Compression;

namespace Dawnmere.Engine;

/// <summary>Packs files into a bundle. The result is the same on every system, so that checksums change only if the files do.</summary>
public static class BundleWriter
{
    private static readonly DateTimeOffset EntryTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Formats that are stored without compression, which makes opening faster. Most of them are compressed already.</summary>
    private static readonly string[] CompressedExtensions = [".png", ".jpg", ".webp", ".ogg", ".glb"];

    private const int UnixSystem = 3, RegularFileAttributes = 0x81a4 << 16;

    public static byte[] Write(IEnumerable<(string Path, byte[] Bytes)> files)
    {
        var target = new MemoryStream();
        using (var archive = new ZipArchive(target, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (path, bytes) in files.OrderBy(static file => file.Path, StringComparer.Ordinal))
            {
                var stored = CompressedExtensions.Contains(Path.GetExtension(path).ToLowerInvariant());
                var entry = archive.CreateEntry(path, stored ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = EntryTime;
                entry.ExternalAttributes = RegularFileAttributes;
                using var stream = entry.Open();
                stream.Write(bytes);
            }
        var bundle = target.ToArray();
        ClearHostSystem(bundle);
        return bundle;
    }

    /// <summary>Overwrites the field that says on which system an entry was packed. Otherwise the same files packed on another system would
    /// have another checksum, and would be downloaded again.</summary>
    private static void ClearHostSystem(Span<byte> bundle)
    {
        const int End = 22, Start = 16, Entry = 46, System = 5, Name = 28, Extra = 30, Comment = 32;
        for (var index = BinaryPrimitives.ReadInt32LittleEndian(bundle[(bundle.Length - End + Start)..]); index < bundle.Length - End;)
        {
            var entry = bundle[index..];
            entry[System] = UnixSystem;
            index += Entry
                + BinaryPrimitives.ReadUInt16LittleEndian(entry[Name..])
                + BinaryPrimitives.ReadUInt16LittleEndian(entry[Extra..])
                + BinaryPrimitives.ReadUInt16LittleEndian(entry[Comment..]);
        }
    }
}
