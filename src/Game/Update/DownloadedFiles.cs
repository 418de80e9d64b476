namespace Dawnmere.Game;

/// <summary>Downloaded files, from updates and from single downloads. They are stored in the player's folder, and the game uses them
/// instead of the files in the package.</summary>
public static class DownloadedFiles
{
    /// <summary>Name of the list of files in the player's folder. The package and the server have a list with the same name.</summary>
    public const string IndexName = "index.xml";

    private static readonly Lock Gate = new();

    /// <summary>Size and checksums: of the files in the player's folder, and of those in the list by which downloads are checked.</summary>
    private static readonly Dictionary<string, FileFingerprint> Stored = [], Listed = [];

    /// <summary>Paths of the downloaded bundles that were opened before.</summary>
    private static readonly HashSet<string> Opened = [];

    /// <summary>Chooses the files that the game uses.</summary>
    /// <param name="packaged">The list of the package.</param>
    /// <param name="downloaded">The list of the player's folder.</param>
    /// <param name="isPackageAlone">Ignores downloads that differ from the package.</param>
    public static void Use(XElement? packaged, XElement? downloaded, bool isPackageAlone = false)
    {
        lock (Gate)
        {
            Stored.Clear();
            Opened.Clear();
            PathUtils.PersistentPathDict.Clear();
        }
        SetListedFiles(packaged);
        foreach (var (name, entry) in FileList.ByPath(downloaded))
            if (FileFingerprint.Of(entry) is var file && (!isPackageAlone || Find(name, Listed) == file))
                lock (Gate) Stored[name] = Listed[name] = file;
    }

    /// <summary>Takes the list by which files from the server are checked.</summary>
    public static void SetListedFiles(XElement? list)
    {
        lock (Gate)
        {
            Listed.Clear();
            foreach (var (name, entry) in FileList.ByPath(list)) Listed[name] = FileFingerprint.Of(entry);
        }
    }

    /// <summary>Returns the path of a downloaded file; null if there is none.</summary>
    public static string? Find(string name)
    {
        name = name.TrimStart('/');
        lock (Gate)
        {
            if (!Stored.ContainsKey(name))
                return null;
            var path = PathUtils.GetPersistentPath(name);
            if (!PathUtils.PersistentPathDict.ContainsKey(name))
            {
                if (!File.Exists(path))
                    return null;
                PathUtils.PersistentPathDict[name] = 1;
            }
            return path;
        }
    }

    /// <summary>Returns size and checksums that a file must have; null if the list has no such file.</summary>
    public static FileFingerprint? FingerprintOf(string name) => Find(name.TrimStart('/'), Listed);

    /// <summary>Whether the file was downloaded, but is now missing in the player's folder. The package contains only an older version, or
    /// none.</summary>
    public static bool IsLost(string name) => Find(name.TrimStart('/'), Stored) != null && Find(name) == null;

    /// <summary>Records files that were downloaded to the player's folder. Deletes a file if the list already has another version of it,
    /// because then another game on this machine has installed an update during the download.</summary>
    /// <returns>False if the list of files cannot be written.</returns>
    public static bool Add(IReadOnlyCollection<XElement> entries)
    {
        lock (Gate)
            foreach (var entry in entries)
            {
                var name = FileList.NameOf(entry);
                Stored[name] = Listed[name] = FileFingerprint.Of(entry);
                PathUtils.PersistentPathDict.Remove(name);
                Opened.Remove(PathUtils.GetPersistentPath(name));
            }
        RecordPanels(entries);
        return FileList.Change(IndexName, index =>
        {
            var installed = FileList.ByPath(index);
            var outdated = entries.Where(entry => installed.TryGetValue(FileList.NameOf(entry), out var other)
                && !FileList.IsSame(other, entry)).ToArray();
            foreach (var entry in outdated) Delete(FileList.NameOf(entry));
            index.Put([.. entries.Except(outdated)]);
        });
    }

    /// <summary>Adds those of the files that are bundles of panels to the <see cref="DownloadedAssetManifest"/>.</summary>
    public static void RecordPanels(IEnumerable<XElement> entries)
    {
        foreach (var entry in entries)
            if (FileList.NameOf(entry) is var name && name.StartsWith("UI/", StringComparison.Ordinal)
                && int.TryParse(FileFingerprint.Of(entry).Crc32, out var checksum))
                DownloadedAssetManifest.Instance.AddBundleObject([new BundleObject(name[3..], (uint)checksum)]);
        DownloadedAssetManifest.Instance.WriteDownloadRecords();
    }

    /// <summary>Opens a downloaded bundle. Only the first opening checks the whole file.</summary>
    public static Bundle? Open(string path) => Bundle.Open(path, verify: IsFirstOpening(path));

    /// <summary>Opens a downloaded bundle on another thread.</summary>
    public static LoadTask<Bundle> OpenAsync(string path) => Bundle.OpenAsync(path, verify: IsFirstOpening(path));

    /// <summary>Deletes a downloaded file. It is fetched again when the game needs it, at the latest with the next start.</summary>
    public static void Delete(string name)
    {
        name = name.TrimStart('/');
        lock (Gate)
        {
            PathUtils.PersistentPathDict.Remove(name);
            DownLoadUtils.TryDeleteFile(PathUtils.GetPersistentPath(name));
        }
    }

    /// <summary>Deletes a bundle that is damaged. One that cannot be read at the moment stays.</summary>
    public static void DeleteIfDamaged(string name)
    {
        if (Find(name) is { } file && Bundle.IsDamaged(file))
            Delete(name);
    }

    /// <summary>Deletes all downloads and their lists.</summary>
    public static void DeleteAll()
    {
        lock (Gate)
        {
            Stored.Clear();
            PathUtils.PersistentPathDict.Clear();
            // Skip links, because they lead out of the folder.
            var files = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
            foreach (var file in Directory.Exists(PathUtils.persistentDataPath)
                ? Directory.GetFiles(PathUtils.persistentDataPath, "*", files) : [])
                DownLoadUtils.TryDeleteFile(file);
            DownloadedAssetManifest.Instance.ClearAllDownloadFile();
            // Download the packs again, or hundreds of single files would be downloaded instead.
            LocalStorage.SetString(UpdateGame.PacksDone, "false");
        }
    }

    /// <summary>Whether files can be written to the player's folder. They cannot if another user of this machine has made it.</summary>
    public static bool CanWrite()
    {
        try
        {
            Directory.CreateDirectory(PathUtils.persistentDataPath);
            using var trial = new FileStream(PathUtils.GetPersistentPath($".trial{Environment.ProcessId}"), FileMode.Create,
                FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private static FileFingerprint? Find(string name, Dictionary<string, FileFingerprint> list)
    {
        lock (Gate) return list.TryGetValue(name, out var file) ? file : null;
    }

    private static bool IsFirstOpening(string path)
    {
        lock (Gate) return Opened.Add(path);
    }
}
