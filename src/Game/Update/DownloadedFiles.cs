namespace Dawnmere.Game;

/// <summary>The files that were fetched after the installation; they stand before those of the package. Only here are they
/// deleted, together with their line in the list that the next update goes by.</summary>
public static class DownloadedFiles
{
    public const string IndexName = "index.xml";

    private static readonly Lock Gate = new();

    /// <summary>The file, or null when it was not downloaded.</summary>
    public static string? Find(string name)
    {
        if (!SafePath.IsInside(name.TrimStart('/')))
            return null;
        var file = PathUtils.GetPersistentPath(name);
        lock (Gate)
        {
            if (PathUtils.PersistentPathDict.ContainsKey(name))
                return file;
            if (!File.Exists(file))
                return null;
            PathUtils.PersistentPathDict[name] = 1;
            return file;
        }
    }

    /// <summary>Deletes a file that proved to be damaged, and lets the next update fetch it again.</summary>
    public static void Delete(string name)
    {
        lock (Gate)
        {
            PathUtils.PersistentPathDict.Remove(name);
            DownLoadUtils.TryDeleteFile(PathUtils.GetPersistentPath(name));
            Unlist(name.TrimStart('/'));
        }
    }

    /// <summary>Deletes a file only when it can be read and is no whole bundle: one that is busy for a moment stays.</summary>
    public static void DeleteIfDamaged(string name)
    {
        if (Bundle.IsDamaged(PathUtils.GetPersistentPath(name)))
            Delete(name);
    }

    private static void Unlist(string name)
    {
        var path = PathUtils.GetPersistentPath(IndexName);
        try
        {
            if (!File.Exists(path) || XElement.Parse(File.ReadAllText(path)) is not { } index)
                return;
            var lines = index.ElementsList("File").Where(file => file.GetAttributeStr("Name").Replace('\\', '/') == name).ToList();
            foreach (var line in lines)
                line.Remove();
            if (lines.Count > 0)
                SafeFile.Write(path, System.Text.Encoding.UTF8.GetBytes(index.ToString()));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            OBDebug.LogException(error);
        }
    }
}
