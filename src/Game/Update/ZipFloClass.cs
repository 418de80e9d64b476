using System.IO.Compression;

namespace Dawnmere.Game;

/// <summary>Packs a folder into one archive, or into several of limited size.</summary>
public class ZipFloClass
{
    private const long HomeLimit = 5 << 20, OtherLimit = 10 << 20;

    private static readonly string[] ForeignExtensions = [".meta", ".svn"];

    public void ZipFile(string strFile, string strZip)
    {
        using var archive = Create(strZip);
        foreach (var file in Files(strFile))
            Add(archive, strFile, file);
    }

    /// <summary>Creates "NAME_0.zip", "NAME_1.zip" and so on. An archive ends with the file that exceeds the limit.</summary>
    public void ZipFileLimitSize(string strFile, string strZip)
    {
        var limit = Global.VersionCode > 0 ? OtherLimit : HomeLimit;
        ZipArchive? archive = null;
        var count = 0;
        var size = 0L;
        try
        {
            foreach (var file in Files(strFile).Where(file => !IsForeign(Path.GetRelativePath(strFile, file))))
            {
                archive ??= Create($"{strZip}_{count++}.zip");
                Add(archive, strFile, file);
                size += new FileInfo(file).Length;
                if (size <= limit)
                    continue;
                archive.Dispose();
                archive = null;
                size = 0;
            }
        }
        finally
        {
            archive?.Dispose();
        }
    }

    private static ZipArchive Create(string path) => new(File.Create(path), ZipArchiveMode.Create);

    /// <summary>Sorted, so that the same folder always gives the same archives.</summary>
    private static IEnumerable<string> Files(string folder) =>
        Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal);

    /// <summary>Whether the file, or a folder above it, belongs to another tool.</summary>
    private static bool IsForeign(string path) =>
        path.Split('/', '\\').Any(static part => ForeignExtensions.Contains(Path.GetExtension(part)));

    private static void Add(ZipArchive archive, string folder, string file) =>
        archive.CreateEntryFromFile(file, Path.GetRelativePath(folder, file).Replace('\\', '/'), CompressionLevel.Optimal);
}
