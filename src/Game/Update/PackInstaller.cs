namespace Dawnmere.Game;

/// <summary>Brings one pack: fetches it, puts its files in their places and lists what lies there then. It is the same before the first login and while
/// the player plays. One pack comes after the other, whoever asks: who stops waiting and begins anew finds nobody else at work.</summary>
public sealed class PackInstaller : IWait, IDisposable
{
    /// <summary>What has been installed. A pack that the server has in another form by now is none of them.</summary>
    public const string ListName = "ZIPIndex.xml";

    private const string TurnName = "temp/.turn";

    private static readonly Lock Turn = new();

    private readonly UpdateIndexVo _pack;
    private readonly FileIndex _listed;
    private readonly Func<string, bool> _isWanted;
    private readonly string _place;

    /// <param name="home">The packs lie below it.</param>
    /// <param name="listed">The server's files. What a pack has besides, or in another form, stays in it.</param>
    private PackInstaller(UpdateIndexVo pack, string home, FileIndex listed, Func<string, bool> isWanted)
    {
        (_pack, _listed, _isWanted, _place) = (pack, listed, isWanted, PathUtils.GetPersistentPath("temp/" + pack.FileName));
        Download = new FileFetch(FileFetch.Address(home, pack.FileName, pack.CRC32), _place) { Listed = (pack.FileSize, pack.CRC32) };
    }

    public FileFetch Download { get; }

    public bool IsDone { get; private set; }

    /// <summary>Null after success.</summary>
    public string? Error { get; private set; }

    /// <summary>It failed because there is no room for it. What has come stays for the next attempt.</summary>
    public bool IsDiskFull { get; private set; }

    internal static PackInstaller Start(UpdateIndexVo pack, string home, FileIndex listed, Func<string, bool> isWanted)
    {
        var installer = new PackInstaller(pack, home, listed, isWanted);
        new Thread(() =>
        {
            string? error;
            lock (Turn)
                error = installer.Run();
            GameLoop.Post(() => (installer.Error, installer.IsDone) = (error, true));
        })
        { IsBackground = true, Name = "pack" }.Start();
        return installer;
    }

    public static bool Has(UpdateIndexVo pack) =>
        FileList.ByPath(FileList.Open(ListName)).TryGetValue(pack.FileName, out var known) && FileList.Form(known) == (pack.FileSize, pack.CRC32);

    /// <summary>Ends the download. What is being unpacked gets to its place all the same.</summary>
    public void Dispose() => Download.Dispose();

    private string? Run()
    {
        try
        {
            // Two games on one machine share these folders, and may be started together.
            using var turn = FileTurn.Take(PathUtils.GetPersistentPath(TurnName));
            if (Has(_pack))
            {
                // Somebody has begun it who did not wait for the end, or the other game.
                DownloadedAssetManifest.Instance.LoadCrcRecords(PathUtils.persistentDataPath, "downloaded");
                return null;
            }
            if (!IsHere() && Download.Run() is { } error)
            {
                IsDiskFull = Download.IsDiskFull;
                return error;
            }
            var (unpacker, files) = (new UnZipFloClass(), new List<string>());
            var isWhole = unpacker.unZipFile(_place, PathUtils.persistentDataPath, (name, _) => IsMissing(name, files), false, files, _listed.Find);
            IsDiskFull = unpacker.IsDiskFull || isWhole && !(DownloadedFiles.List(files) && FileList.Change(ListName, packs => packs.Put(_pack.ToEntry())));
            if (!IsDiskFull)
                DownLoadUtils.TryDeleteFile(_place);
            return IsDiskFull ? "the disk is full" : isWhole ? null : $"{_pack.FileName} cannot be unpacked";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }

    /// <summary>It came earlier, and found no room for its files.</summary>
    private bool IsHere() => _pack.CRC32.Length > 0 && File.Exists(_place) && FileChecksum.Text(File.ReadAllBytes(_place)) == _pack.CRC32;

    /// <summary>What lies there may be in use, and stays. It is listed as it is, so that the next start compares it.</summary>
    private bool IsMissing(string name, List<string> files)
    {
        if (DownloadedFiles.IsRecord(name) || !_isWanted(name))
            return false;
        if (!File.Exists(PathUtils.GetPersistentPath(name)))
            return true;
        files.Add(name);
        return false;
    }
}
