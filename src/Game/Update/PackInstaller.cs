namespace Dawnmere.Game;

/// <summary>Downloads one pack and unpacks it, on a thread of its own. Coroutines can wait for it. Packs are installed one after the other,
/// even if the game no longer waits for the first.</summary>
public sealed class PackInstaller : IWait, IDisposable
{
    /// <summary>On the server this file lists all packs, in the player's folder the installed ones.</summary>
    public const string ListName = "ZIPIndex.xml";

    private static readonly Lock Turn = new();

    private readonly UpdateIndexVo _pack;
    private readonly string _file;

    /// <param name="home">The address of the packs, with a slash at its end.</param>
    private PackInstaller(UpdateIndexVo pack, string home)
    {
        _pack = pack;
        _file = "temp/" + pack.FileName;
        Download = new FileFetch(FileFetch.Address(home, pack.FileName, pack.CRC32), PathUtils.GetPersistentPath(_file), pack.Fingerprint);
    }

    public FileFetch Download { get; }

    public bool IsDone { get; private set; }

    /// <summary>Null after success.</summary>
    public string? Error { get; private set; }

    /// <summary>Whether the disk is full. The next attempt continues with what was downloaded.</summary>
    public bool IsDiskFull { get; private set; }

    internal static PackInstaller Start(UpdateIndexVo pack, string home)
    {
        var installer = new PackInstaller(pack, home);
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

    public static bool IsInstalled(UpdateIndexVo pack) =>
        FileList.ByPath(FileList.Open(ListName)).TryGetValue(pack.FileName, out var known) && FileFingerprint.Of(known) == pack.Fingerprint;

    /// <summary>Cancels the download. If the pack has come, it is still unpacked.</summary>
    public void Dispose() => Download.Dispose();

    private string? Run()
    {
        try
        {
            // Another game on this machine may install the same packs.
            using var turn = FileLock.Acquire(PathUtils.GetPersistentPath(_file + ".turn"));
            if (IsInstalled(_pack))
                return null;
            if (Download.Run() is { } error)
            {
                IsDiskFull = Download.IsDiskFull;
                return error;
            }
            var isUnpacked = UpdateGame.UnZipAndDeleteZIP(_file, out var isDiskFull);
            if (isUnpacked)
                isDiskFull = !FileList.Change(ListName, packs => packs.Put([FileList.ToEntry(_pack.FileName, _pack.Fingerprint)]));
            IsDiskFull = isDiskFull;
            return isDiskFull ? "the disk is full" : isUnpacked ? null : $"{_pack.FileName} cannot be unpacked";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }
}
