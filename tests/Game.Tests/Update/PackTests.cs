using System.Text;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>Packs of files that are downloaded while the player plays.</summary>
public sealed class PackTests : IDisposable, IZipManagerEvent
{
    private static readonly byte[] Content = "content"u8.ToArray();

    private readonly GameFolders _folders = new();
    private readonly LocalSite _site = new();
    private readonly List<CkeckZipUpdateState> _states = [];
    private readonly StringBuilder _packs = new();
    private readonly List<(string Name, byte[] Content)> _listed = [];

    public PackTests()
    {
        Global.NetVersionXML = XElement.Parse($"""<Version URL="{_site.Address}"><Info isZip="1"/><Resource VerCode="1"/></Version>""");
        UpdateZipManager.hostUrl = _site.Address;
        UpdateZipManager.Instance.AddIZipUpdateHander(this);
    }

    public void Dispose()
    {
        World.Clear(survivorsToo: true);
        _site.Dispose();
        Global.NetVersionXML = null;
        UpdateZipManager.hostUrl = "";
        _folders.Dispose();
    }

    [Theory]
    [InlineData(true, false, "a.txt b.txt c.txt", CkeckZipUpdateState.UpdateFinish)]
    [InlineData(false, true, "a.txt b.txt c.txt", CkeckZipUpdateState.UpdateFinish)]
    [InlineData(false, false, "a.txt", CkeckZipUpdateState.UpdatePause)]
    public void Packs_that_may_wait_need_a_free_network_or_consent(bool isWifi, bool isConsented, string expected, CkeckZipUpdateState end)
    {
        AddPack("a", isForced: true);
        AddPack("b", isForced: false);
        AddPack("c", isForced: true);
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(isWifi));
        if (isConsented)
            RunUntilDone(() => UpdateZipManager.Instance.StatrDownLoadZips(true));
        Assert.Equal(expected.Split(' '), GetInstalledFiles());
        Assert.Equal(end, UpdateZipManager.Instance.GetCheckZipUpdateState());

        // Another start fetches only what is missing.
        _site.Requests.Clear();
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(3 - expected.Split(' ').Length, _site.Requests.Count(static request => request.Contains(".zip")));
        Assert.Equal(["a.txt", "b.txt", "c.txt"], GetInstalledFiles());
    }

    [Fact]
    public void Only_listed_and_missing_files_are_taken_from_a_pack()
    {
        AddPack("a", isForced: true);
        AddPack("old", isForced: true, listed: "newer"u8.ToArray());
        AddPack("mine", isForced: true);
        AddPack("unlisted", isForced: true, isListed: false);
        var ownFile = GameFolders.Download("mine.txt", "content of mine"u8.ToArray(), "mine"u8.ToArray());
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(["a.txt", "mine.txt"], GetInstalledFiles());
        Assert.Equal("mine", File.ReadAllText(ownFile));
        Assert.False(File.Exists(_folders.Downloads + "/unlisted.txt"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Packs_without_a_valid_signature_are_not_downloaded(bool isOfOtherRelease)
    {
        AddPack("a", isForced: true);
        _site.Answers["/ZIP/ZIPIndex.xml"] = isOfOtherRelease ? GameFolders.Sign($"<Files VerCode=\"0\">{_packs}</Files>", "ZIPIndex.xml")
            : Encoding.UTF8.GetBytes($"<Files VerCode=\"1\">{_packs}</Files>");
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(CkeckZipUpdateState.NotNeepUpdate, _states[^1]);
        Assert.Empty(GetInstalledFiles());
    }

    /// <summary>A CRC-32 is easy to forge, and a forged pack could fill the disk when it is unpacked.</summary>
    [Fact]
    public void Pack_with_a_wrong_checksum_is_not_unpacked()
    {
        AddPack("a", isForced: true, sum: new string('0', 64));
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(CkeckZipUpdateState.UpdatePause, _states[^1]);
        Assert.Empty(GetInstalledFiles());
    }

    /// <summary>Regression: a map of the old release stayed in the new one if another game on this machine had installed an update while
    /// the pack was downloaded.</summary>
    [Fact]
    public void File_of_an_older_release_than_the_installed_one_is_deleted()
    {
        AddPack("a", isForced: true);
        AddPack("b", isForced: true);
        var newer = FileFingerprint.Of("newer"u8);
        FileList.Change(DownloadedFiles.IndexName, list => list.Put([FileList.ToEntry("a.txt", newer)]));
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(["b.txt"], GetInstalledFiles());
        Assert.Equal(newer, FileFingerprint.Of(FileList.ByPath(FileList.Open(DownloadedFiles.IndexName))["a.txt"]));
    }

    [Fact]
    public void New_check_ends_a_pause()
    {
        AddPack("a", isForced: false);
        UpdateZipManager.Instance.PauseUpdate();
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(["a.txt"], GetInstalledFiles());
    }

    [Fact]
    public void Pause_while_a_pack_is_unpacked_causes_no_second_download()
    {
        var large = new byte[100_000_000];
        AddPack("a#1", isForced: false, content: large);
        UpdateZipManager.Instance.StartCheckZipUpdateState(true);
        for (var i = 0; i < 5000 && !IsPackDownloaded(); i++)
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
        UpdateZipManager.Instance.PauseUpdate();
        RunUntilDone(() => UpdateZipManager.Instance.StatrDownLoadZips(false));
        Assert.Equal(CkeckZipUpdateState.UpdateFinish, _states[^1]);
        Assert.Single(_site.Requests, static request => request.Contains(".zip"));
        Assert.Equal(large.Length, new FileInfo(DownloadedFiles.Find("a#1.txt")!).Length);

        bool IsPackDownloaded() => File.Exists(_folders.Downloads + "/temp/a#1.zip");
    }

    [Fact]
    public void Two_games_with_one_folder_install_packs_one_after_the_other()
    {
        AddPack("a", isForced: true);
        using (FileLock.Acquire(_folders.Downloads + "/temp/a.zip.turn"))
        {
            UpdateZipManager.Instance.StartCheckZipUpdateState(true);
            for (var i = 0; i < 200; i++)
            {
                GameLoop.Step(0.01);
                Thread.Sleep(1);
            }
            Assert.DoesNotContain(_site.Requests, static request => request.Contains(".zip"));
        }
        RunUntilDone(static () => { });
        Assert.Equal(["a.txt"], GetInstalledFiles());
    }

    [Fact]
    public void Pack_is_downloaded_once_although_the_disk_was_full()
    {
        AddPack("a", isForced: true);
        AddPack("b", isForced: true);
        for (var i = 0; i < 2; i++)
        {
            Directory.CreateDirectory(_folders.Downloads + "/temp/a");
            File.CreateSymbolicLink(_folders.Downloads + "/temp/a/a.txt.new", "/dev/full");
            RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
            Assert.Equal(CkeckZipUpdateState.UpdatePause, _states[^1]);
        }
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(["a.txt", "b.txt"], GetInstalledFiles());
        Assert.Equal(2, _site.Requests.Count(static request => request.Contains(".zip")));
    }

    /// <summary>The download of the pack resumes after the requested file has arrived.</summary>
    [Fact]
    public void Requested_file_interrupts_the_download_of_packs()
    {
        AddPack("a", isForced: true);
        _site.FallSilent["/ZIP/a.zip"] = true;
        UpdateZipManager.Instance.StartCheckZipUpdateState(true);
        for (var i = 0; i < 2000 && !_site.Requests.Any(static request => request.Contains("a.zip")); i++) Step();
        for (var i = 0; i < 100; i++) Step();
        GameFolders.Expect([.. _listed, ("Map/far.awb", Content)]);
        var isDownloaded = false;
        DownLoadAssestManager.Instance.RequestAsset("Map/far.awb", (_, _) => isDownloaded = true);
        _site.FallSilent.Clear();
        RunUntilDone(static () => { });
        Assert.True(isDownloaded);
        Assert.Equal(["a.txt"], GetInstalledFiles());
        Assert.Single(_site.Ranges);

        static void Step()
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
    }

    [Fact]
    public void Pause_withdraws_the_consent_to_download()
    {
        AddPack("a", isForced: true);
        AddPack("b", isForced: false);
        RunUntilDone(() => UpdateZipManager.Instance.StartCheckZipUpdateState(false));
        UpdateZipManager.Instance.StatrDownLoadZips(true);
        UpdateZipManager.Instance.PauseUpdate();
        RunUntilDone(() => UpdateZipManager.Instance.StatrDownLoadZips(false));
        Assert.Equal(["a.txt"], GetInstalledFiles());
    }

    [Fact]
    public void Files_of_other_tools_are_in_no_pack()
    {
        foreach (var file in new[] { "a.txt", "a.txt.meta", ".svn/entries", "b/.svn/c/old.txt", "b/b.txt" })
            _folders.Write("made/" + file, Content);
        new ZipFloClass().ZipFileLimitSize(_folders.Root + "/made", _folders.Root + "/p");
        using var pack = System.IO.Compression.ZipFile.OpenRead(_folders.Root + "/p_0.zip");
        Assert.Equal(["a.txt", "b/b.txt"], pack.Entries.Select(static entry => entry.FullName));
    }

    void IZipManagerEvent.OnCheckZipStateHander(CkeckZipUpdateState state) => _states.Add(state);

    void IZipManagerEvent.OnPrepareOkHander(int totalFileNum, long totalSize) => Assert.True(totalFileNum > 0 && totalSize > 0);

    void IZipManagerEvent.OnProgressDownloadZipHander(int totalFileCount, int downloadedFileCount, long totalFileSize,
        long downloadedFileSize,
        long currentFileSize, long currentFileDownloadSize) => Assert.InRange(currentFileDownloadSize, 0, currentFileSize);

    void IZipManagerEvent.OnZipDownLoadResult(bool beSuccess, ZipDwonloadErrorType errorType)
    {
    }

    /// <param name="sum">The SHA-256 in the list of packs, if it is to be wrong.</param>
    private void AddPack(string name, bool isForced, byte[]? listed = null, byte[]? content = null, bool isListed = true,
        string? sum = null)
    {
        content ??= Encoding.ASCII.GetBytes("content of " + name);
        _folders.Write($"made/{name}/{name}.txt", content);
        new ZipFloClass().ZipFile($"{_folders.Root}/made/{name}", $"{_folders.Root}/{name}.zip");
        var pack = File.ReadAllBytes($"{_folders.Root}/{name}.zip");
        if (isListed) _listed.Add((name + ".txt", listed ?? content));
        GameFolders.Expect(_listed);
        _packs.Append($"""<File FileName="{name}.zip" FileSize="{pack.Length}" CRC32="{FileChecksum.Text(pack)}" """)
            .Append($"""SHA256="{sum ?? FileFingerprint.Of(pack).Sha256}" IsForceDown="{(isForced ? 1 : 0)}"/>""");
        _site.Answers[$"/ZIP/{Uri.EscapeDataString(name)}.zip"] = pack;
        _site.Answers["/ZIP/ZIPIndex.xml"] = GameFolders.Sign($"<Files VerCode=\"1\">{_packs}</Files>", "ZIPIndex.xml");
    }

    private static IEnumerable<string> GetInstalledFiles() =>
        new[] { "a.txt", "b.txt", "c.txt", "mine.txt", "old.txt" }.Where(static file => DownloadedFiles.Find(file) != null);

    /// <summary>Waits until all packs are installed, or until they wait for something.</summary>
    private void RunUntilDone(Action begin)
    {
        _states.Clear();
        begin();
        for (var i = 0; i < 2000
            && _states.LastOrDefault() is CkeckZipUpdateState.None or CkeckZipUpdateState.NeepUpdate or CkeckZipUpdateState.Updating; i++)
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
    }
}
