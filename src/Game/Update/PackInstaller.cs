namespace Dawnmere.Game;

/// <summary>Brings one pack: fetches it, and keeps of it what the server's list names. It is the same before the first login and while the player plays.
/// One pack comes after the other, whoever asks: who stops waiting and begins anew finds nobody else at work.</summary>
public sealed class PackInstaller : IWait, IDisposable
{
    /// <summary>What has been installed. A pack that the server has in another form by now is none of them.</summary>
    public const string ListName = "ZIPIndex.xml";

    private static readonly Lock Turn = new();

    private readonly UpdateIndexVo _pack;
    private readonly Func<string, bool> _isWanted;
    private readonly string _place;

    /// <param name="home">The packs lie below it.</param>
    private PackInstaller(UpdateIndexVo pack, string home, Func<string, bool> isWanted)
    {
        (_pack, _isWanted, _place) = (pack, isWanted, DownloadedFiles.Place(pack.Form.Key(home)));
        Download = new FileFetch(FileFetch.Address(home, pack.FileName, pack.CRC32), _place) { Listed = pack.Form };
    }

    public FileFetch Download { get; }

    public bool IsDone { get; private set; }

    /// <summary>Null after success.</summary>
    public string? Error { get; private set; }

    /// <summary>It failed because there is no room for it. What has come stays for the next attempt.</summary>
    public bool IsDiskFull { get; private set; }

    internal static PackInstaller Start(UpdateIndexVo pack, string home, Func<string, bool> isWanted)
    {
        var installer = new PackInstaller(pack, home, isWanted);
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
        FileList.ByPath(FileList.Open(ListName)).TryGetValue(pack.FileName, out var known) && FileFingerprint.Of(known) == pack.Form;

    /// <summary>Ends the download. What is being unpacked gets to its place all the same.</summary>
    public void Dispose() => Download.Dispose();

    private string? Run()
    {
        try
        {
            // Two games on one machine share these folders, and may be started together. Who is in another world waits for none of this one's packs.
            using var turn = FileLock.Acquire(_place + ".turn");
            // Somebody has begun it who did not wait for the end, or the other game.
            if (Has(_pack))
                return null;
            if (Download.Run() is { } error)
            {
                IsDiskFull = Download.IsDiskFull;
                return error;
            }
            // Each name counts once: one file that is never right could be in it a million times.
            var unpacker = new UnZipFloClass();
            var seen = new HashSet<string>();
            var isWhole = unpacker.unZipFile(_place, PathUtils.persistentDataPath, (name, _) => seen.Add(name) && IsMissing(name), false, null, Keep);
            IsDiskFull = unpacker.IsDiskFull || isWhole && !FileList.Change(ListName, packs => packs.Put(_pack.ToEntry()));
            if (!IsDiskFull)
                DownLoadUtils.TryDeleteFile(_place);
            return IsDiskFull ? "the disk is full" : isWhole ? null : $"{_pack.FileName} cannot be unpacked";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }

    private bool IsMissing(string name) => _isWanted(name) && DownloadedFiles.PlaceOf(name) is { } place && !File.Exists(place);

    private static void Keep(string name, Stream content)
    {
        try
        {
            DownloadedFiles.Keep(name, content);
        }
        catch (InvalidDataException)
        {
            OBDebug.Log("the server has another form by now than the pack: ", name);
        }
    }
}
