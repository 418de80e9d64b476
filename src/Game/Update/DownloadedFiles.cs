namespace Dawnmere.Game;

/// <summary>The files that were fetched after the installation; they stand before those of the package. Only here are they
/// deleted, together with their line in the list that the next update goes by.</summary>
public static class DownloadedFiles
{
    public const string IndexName = "index.xml";

    private static readonly Lock Gate = new();

    /// <summary>Around the list, which takes time to read and write: who looks for a file does not wait for that. It is taken before the other one.</summary>
    private static readonly Lock Listing = new();

    /// <summary>Files that were read as a whole and found right, by the time of their last change.</summary>
    private static readonly Dictionary<string, DateTime> Proven = [];

    /// <summary>The file, or null when it was not downloaded, or does not go with what this server has.</summary>
    public static string? Find(string name)
    {
        name = name.TrimStart('/');
        if (!SafePath.IsInside(name) || !Release.Takes(name))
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

    /// <summary>Opens a downloaded bundle. All of it is checked once, not at each opening.</summary>
    public static Bundle? Open(string path)
    {
        var bundle = Bundle.Open(path, verify: !IsProven(path));
        if (bundle != null)
            Prove(path);
        return bundle;
    }

    /// <summary>The same on another thread.</summary>
    public static LoadTask<Bundle> OpenAsync(string path)
    {
        var opening = Bundle.OpenAsync(path, verify: !IsProven(path));
        opening.Then(bundle =>
        {
            if (bundle != null)
                Prove(path);
        });
        return opening;
    }

    /// <summary>Notes that a file is as it should be.</summary>
    public static void Prove(string path)
    {
        lock (Gate)
            Proven[path] = File.GetLastWriteTimeUtc(path);
    }

    /// <summary>Deletes a file that proved to be damaged, and lets the next start fetch it again.</summary>
    public static void Delete(string name)
    {
        lock (Listing)
        {
            DeleteCopy(name);
            Unlist(name.TrimStart('/'));
        }
    }

    /// <summary>Deletes a file only when it can be read and is no whole bundle: one that is busy for a moment stays.</summary>
    public static void DeleteIfDamaged(string name)
    {
        if (!IsRecord(name) && Bundle.IsDamaged(PathUtils.GetPersistentPath(name)))
            Delete(name);
    }

    /// <summary>Whether the client itself keeps the file, and no server may write it.</summary>
    public static bool IsRecord(string name) => name.ToLowerInvariant() is IndexName or "version.xml" or "zipindex.xml" or "downloaded.awb";

    /// <summary>Deletes a copy that was downloaded; its line in the list is the caller's.</summary>
    public static void DeleteCopy(string name)
    {
        lock (Gate)
        {
            PathUtils.PersistentPathDict.Remove(name.TrimStart('/'));
            DownLoadUtils.TryDeleteFile(PathUtils.GetPersistentPath(name));
        }
    }

    /// <summary>Deletes everything. The version goes last: a start that is ended in the middle finds out once more.</summary>
    public static void DeleteAll()
    {
        lock (Listing)
            lock (Gate)
            {
                PathUtils.PersistentPathDict.Clear();
                var version = PathUtils.GetPersistentPath("version.xml");
                foreach (var file in All("*").Where(file => Path.GetFullPath(file) != Path.GetFullPath(version)))
                    DownLoadUtils.TryDeleteFile(file);
                DownLoadUtils.TryDeleteFile(version);
                DownloadedAssetManifest.Instance.ClearAllDownloadFile();
                // Hundreds of single files would come in their place.
                LocalStorage.SetString(UpdateGame.PacksDone, "false");
            }
    }

    /// <summary>Deletes what broken downloads left behind, when nobody will go on with them.</summary>
    public static void DeleteLeftovers()
    {
        foreach (var file in All("*.part"))
            FileFetch.DeletePart(file);
    }

    /// <summary>Whether files can be written where they belong. They cannot where somebody else has started the game before, such as the machine's master.</summary>
    public static bool HasPlace()
    {
        try
        {
            Directory.CreateDirectory(PathUtils.persistentDataPath);
            using var trial = new FileStream(PathUtils.GetPersistentPath($".trial{Environment.ProcessId}"), FileMode.Create, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Notes that a file has come. False when there is no room for it.</summary>
    public static bool List(XElement entry)
    {
        Record(entry, static (bundle, form) => DownloadedAssetManifest.Instance.AddBundleObject([new BundleObject(bundle, form)]));
        DownloadedAssetManifest.Instance.WriteDownloadRecords();
        return FileList.Change(IndexName, index => index.Put(entry));
    }

    /// <summary>The same for files that came in a pack: they are listed as they lie there.</summary>
    public static bool List(IEnumerable<string> names)
    {
        lock (Listing)
        {
            var entries = new List<XElement>();
            foreach (var name in names)
            {
                var (entry, bytes) = (new XElement("File"), File.ReadAllBytes(PathUtils.GetPersistentPath(name)));
                entry.SetAttribute(FileList.Name, name);
                entry.SetAttribute(FileList.Size, bytes.Length.ToString());
                entry.SetAttribute(FileList.Checksum, FileChecksum.Text(bytes));
                Record(entry, DownloadedAssetManifest.Instance.AddZipAssetBundle);
                entries.Add(entry);
            }
            DownloadedAssetManifest.Instance.WriteZipDownloadRecords();
            return FileList.Change(IndexName, index => entries.ForEach(index.Put));
        }
    }

    /// <summary>Panels go by records of their own.</summary>
    private static void Record(XElement entry, Action<string, uint> record)
    {
        if (FileList.NameOf(entry) is var name && name.StartsWith("UI/", StringComparison.Ordinal) &&
            int.TryParse(entry.GetAttributeStr(FileList.Checksum), out var checksum))
            record(name[3..], (uint)checksum);
    }

    /// <summary>Links lead out of the folder and are passed over.</summary>
    private static string[] All(string pattern) => !Directory.Exists(PathUtils.persistentDataPath) ? [] : Directory.GetFiles(PathUtils.persistentDataPath, pattern,
        new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint });

    private static bool IsProven(string path)
    {
        lock (Gate)
            return Proven.TryGetValue(path, out var time) && time == File.GetLastWriteTimeUtc(path);
    }

    private static void Unlist(string name)
    {
        try
        {
            if (!FileList.ByPath(FileList.Open(IndexName)).ContainsKey(name))
                return;
            FileList.Change(IndexName, index => index.Drop(name));
            // Without it the next start compares everything, whatever the server's version.
            DownLoadUtils.TryDeleteFile(PathUtils.GetPersistentPath("version.xml"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.LogException(error);
        }
    }
}
