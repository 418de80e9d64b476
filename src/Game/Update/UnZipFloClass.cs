using System.IO.Compression;

namespace Dawnmere.Game;

/// <summary>Unpacks packs of files.</summary>
public class UnZipFloClass
{
    /// <summary>Whether the last archive could not be unpacked because the disk is full.</summary>
    public bool IsDiskFull { get; private set; }

    /// <summary>Writes the files of an archive below a folder. Names that would leave it are ignored.</summary>
    /// <param name="filter">Gets the name of a file and of the archive, and returns whether to write it. Null for all files.</param>
    /// <param name="forceOverwrite">Writes all files, whatever the filter returns.</param>
    /// <param name="files">Gets the names of the written files.</param>
    /// <returns>False if the archive is damaged or the disk full. Files that were written before stay.</returns>
    public bool unZipFile(string zipFile, string folder, Func<string, string, bool>? filter, bool forceOverwrite, List<string>? files)
    {
        IsDiskFull = false;
        try
        {
            using var archive = System.IO.Compression.ZipFile.OpenRead(zipFile.Trim());
            foreach (var entry in archive.Entries)
            {
                var name = entry.FullName.Replace('\\', '/');
                if (SafePath.Join(folder.TrimEnd('/'), name) is not { } target)
                    OBDebug.LogError("refused a file name that leaves its folder: ", name);
                else if (name.EndsWith('/'))
                    Directory.CreateDirectory(target);
                else if (filter == null || forceOverwrite || filter(name, Path.GetFileName(zipFile)))
                {
                    using var content = entry.Open();
                    AtomicFile.Write(target, file => content.CopyTo(file));
                    files?.Add(name);
                }
            }
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException
            or ArgumentException or NotSupportedException)
        {
            OBDebug.LogException(error);
            IsDiskFull = FileFetch.IsNoRoom(error);
            return false;
        }
    }
}
