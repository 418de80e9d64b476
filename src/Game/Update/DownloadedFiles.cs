namespace Dawnmere.Game;

/// <summary>The files that were fetched after the installation; they stand before those of the package. Each lies there once, under its sum, whoever
/// has sent it. What a name stands for is said by the list of the world in which the game is, and by nobody else: no world leaves anything in
/// another one.</summary>
public static class DownloadedFiles
{
    public const string IndexName = "index.xml";

    /// <summary>So much of other worlds stays for the next visit.</summary>
    private const long MostOfOthers = 512 << 20;

    private static readonly Lock Gate = new();

    /// <summary>Files that were read as a whole and found right, by the time of their last change.</summary>
    private static readonly Dictionary<string, DateTime> Proven = [];

    /// <summary>What the world is made of. Until its server has said so, there is only the package.</summary>
    public static FileIndex World { get; private set; } = new();

    /// <summary>What the package has.</summary>
    public static FileIndex Package { get; private set; } = new();

    public static string Folder => Path.Combine(Path.GetDirectoryName(PathUtils.persistentDataPath)!, "kept");

    /// <summary>From now on these files count.</summary>
    public static void Enter(FileIndex world, FileIndex? package = null)
    {
        lock (Gate)
        {
            World = world;
            Package = package ?? Package;
            PathUtils.PersistentPathDict.Clear();
        }
    }

    /// <summary>The file as it is in this world; null when it was not downloaded.</summary>
    public static string? Find(string name)
    {
        name = name.TrimStart('/');
        if (PlaceOf(name) is not { } file)
            return null;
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

    /// <summary>Where a file of this world belongs, once it has come. Null when the world has none of that name, or only one for another program.</summary>
    public static string? PlaceOf(string name) => World.KeyOf(name) is { } key && ContentPolicy.Takes(name) ? Place(key) : null;

    /// <summary>The world has another form of a file than the package.</summary>
    public static bool DiffersFromPackage(string name) =>
        Package.Find(name) is { } own && World.Find(name) is { } form && !own.IsSame(form) && ContentPolicy.Takes(name);

    public static string Place(string key) => $"{Folder}/{key}";

    /// <summary>Opens a downloaded bundle. All of it is checked once, not at each opening.</summary>
    /// <param name="name">What it is called in this world.</param>
    public static Bundle? Open(string path, string name)
    {
        var bundle = Bundle.Open(path, verify: !IsProven(path));
        Note(bundle, path, name);
        return bundle;
    }

    /// <summary>The same on another thread.</summary>
    public static LoadTask<Bundle> OpenAsync(string path, string name)
    {
        var opening = Bundle.OpenAsync(path, verify: !IsProven(path));
        opening.Then(bundle => Note(bundle, path, name));
        return opening;
    }

    /// <summary>Notes that a file is as it should be.</summary>
    public static void Prove(string path)
    {
        lock (Gate)
            Proven[path] = File.GetLastWriteTimeUtc(path);
    }

    /// <summary>Keeps a file that has come in a pack.</summary>
    /// <exception cref="InvalidDataException">It is another one than the list says.</exception>
    public static void Keep(string name, Stream content)
    {
        if (World.Find(name) is { } form && PlaceOf(name) is { } place)
            AtomicFile.Write(place, file =>
            {
                if (!form.Fits(content, file)) throw new InvalidDataException($"{name} is not the file that is listed");
            });
    }

    /// <summary>Keeps a list of files, so that it need not come again.</summary>
    public static void Keep(byte[] list)
    {
        try
        {
            AtomicFile.Write(Place(FileFingerprint.SumOf(list)), list);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.Log("the list of files is not kept: ", error.Message);
        }
    }

    /// <summary>Deletes a file that proved to be damaged: the next start fetches it again, or whoever needs it sooner.</summary>
    public static void Delete(string name)
    {
        name = name.TrimStart('/');
        lock (Gate)
        {
            PathUtils.PersistentPathDict.Remove(name);
            if (PlaceOf(name) is { } place)
                DownLoadUtils.TryDeleteFile(place);
        }
    }

    /// <summary>Deletes a file only when it can be read and is no whole bundle: one that is busy for a moment stays.</summary>
    public static void DeleteIfDamaged(string name)
    {
        if (Find(name) is { } file && Bundle.IsDamaged(file))
            Delete(name);
    }

    /// <summary>Deletes everything.</summary>
    public static void DeleteAll()
    {
        lock (Gate)
        {
            PathUtils.PersistentPathDict.Clear();
            foreach (var file in All(PathUtils.persistentDataPath).Concat(All(Folder)))
                DownLoadUtils.TryDeleteFile(file.FullName);
            DownloadedAssetManifest.Instance.ClearAllDownloadFile();
            // Hundreds of single files would come in their place.
            LocalStorage.SetString(UpdateGame.PacksDone, "false");
        }
    }

    /// <summary>Files of this world stay, and what was used last of all others.</summary>
    public static void Tidy()
    {
        var own = World.Keys.ToHashSet();
        var now = DateTime.UtcNow;
        var size = 0L;
        foreach (var file in All(Folder).OrderByDescending(static file => file.LastAccessTimeUtc))
            try
            {
                if (own.Contains(file.Name))
                    file.LastAccessTimeUtc = now;
                else if ((size += file.Length) <= MostOfOthers)
                    continue;
                else if (file.Extension == FileFetch.PartExtension)
                    FileFetch.DeletePart(file.FullName);
                else
                    file.Delete();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                OBDebug.Log("cannot tidy up ", file.FullName, error.Message);
            }
    }

    /// <summary>Whether files can be written where they belong. They cannot where somebody else has started the game before, such as the machine's master.</summary>
    public static bool HasPlace()
    {
        try
        {
            Directory.CreateDirectory(Folder);
            using var trial = new FileStream(Place($".trial{Environment.ProcessId}"), FileMode.Create, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Links lead out of the folder and are passed over.</summary>
    private static FileInfo[] All(string folder) => !Directory.Exists(folder) ? [] : new DirectoryInfo(folder).GetFiles("*",
        new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint });

    private static void Note(Bundle? bundle, string path, string name)
    {
        if (bundle == null)
            return;
        bundle.Name = System.IO.Path.GetFileName(name);
        Prove(path);
    }

    private static bool IsProven(string path)
    {
        lock (Gate)
            return Proven.TryGetValue(path, out var time) && time == File.GetLastWriteTimeUtc(path);
    }
}
