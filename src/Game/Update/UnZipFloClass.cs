using System.IO.Compression;

namespace Dawnmere.Game;

/// <summary>Unpacks the packs in which many files travel at once.</summary>
public class UnZipFloClass
{
    /// <summary>It failed because there is no room for the files.</summary>
    public bool IsDiskFull { get; private set; }

    /// <summary>Writes what the filter lets through, or all of it without a filter or when forced. Each file replaces the old
    /// one as a whole, and none leaves the folder.</summary>
    /// <param name="files">Gets the path of each file that was written.</param>
    /// <param name="keep">Takes each file instead of the folder.</param>
    /// <returns>Whether all of the archive could be read and written; what came before a fault stays.</returns>
    public bool unZipFile(string zipFile, string folder, Func<string, string, bool>? filter, bool forceOverwrite, List<string>? files, Action<string, Stream>? keep = null)
    {
        try
        {
            using var archive = System.IO.Compression.ZipFile.OpenRead(zipFile.Trim());
            foreach (var entry in archive.Entries)
            {
                var name = entry.FullName.Replace('\\', '/');
                if (SafePath.Join(folder.TrimEnd('/'), name) is not { } target)
                {
                    OBDebug.LogError("refused a file name that leaves its folder: ", name);
                    continue;
                }
                if (name.EndsWith('/'))
                {
                    if (keep == null) Directory.CreateDirectory(target);
                }
                else if (filter == null || forceOverwrite || filter(name, Path.GetFileName(zipFile)))
                {
                    using var content = entry.Open();
                    if (keep != null) keep(name, content);
                    else AtomicFile.Write(target, file => content.CopyTo(file));
                    files?.Add(name);
                }
            }
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException or NotSupportedException)
        {
            OBDebug.LogException(error);
            IsDiskFull = FileFetch.IsNoRoom(error);
            return false;
        }
    }
}
