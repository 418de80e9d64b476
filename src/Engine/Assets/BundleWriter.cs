using System.IO.Compression;

namespace Dawnmere.Engine;

/// <summary>Packs files into a bundle. The same files give the same bytes, so that checksums only change with them.</summary>
public static class BundleWriter
{
    private static readonly DateTimeOffset Stamp = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>Pictures, sounds and models are packed already: they are stored as they are, which also opens faster.</summary>
    private static readonly string[] Packed = [".png", ".jpg", ".webp", ".ogg", ".glb"];

    public static byte[] Write(IEnumerable<(string Path, byte[] Bytes)> files)
    {
        var target = new MemoryStream();
        using (var archive = new ZipArchive(target, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (path, bytes) in files.OrderBy(static file => file.Path, StringComparer.Ordinal))
            {
                var stored = Packed.Contains(Path.GetExtension(path).ToLowerInvariant());
                var entry = archive.CreateEntry(path, stored ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
                entry.LastWriteTime = Stamp;
                using var stream = entry.Open();
                stream.Write(bytes);
            }
        return target.ToArray();
    }
}
