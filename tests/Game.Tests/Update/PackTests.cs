using System.Text;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>Packs of files that come while the player plays.</summary>
public sealed class PackTests : IDisposable, IZipManagerEvent
{
    private static readonly byte[] Content = "content"u8.ToArray();

    private readonly GameFolders _folders = new();
    private readonly LocalSite _site = new();
    private readonly List<CkeckZipUpdateState> _states = [];
    private readonly StringBuilder _packs = new();

    public PackTests()
    {
        Global.NetVersionXML = XElement.Parse($"""<Version URL="{_site.Address}"><Info isZip="1"/></Version>""");
        UpdateZipManager.hostUrl = _site.Address;
        UpdateZipManager.Instance.AddIZipUpdateHander(this);
        DownloadedFiles.Enter(new FileIndex());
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
    public void PacksThatMayWaitNeedAFreeNetworkOrConsent(bool isWifi, bool isConsented, string expected, CkeckZipUpdateState end)
    {
        Add("a", isForced: true);
        Add("b", isForced: false);
        Add("c", isForced: true);
        Run(() => UpdateZipManager.Instance.StartCheckZipUpdateState(isWifi));
        if (isConsented)
            Run(() => UpdateZipManager.Instance.StatrDownLoadZips(true));
        Assert.Equal(expected.Split(' '), Installed());
        Assert.Equal(end, UpdateZipManager.Instance.GetCheckZipUpdateState());

        // Another start fetches only what is missing.
        _site.Requests.Clear();
        Run(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(3 - expected.Split(' ').Length, _site.Requests.Count(static request => request.Contains(".zip")));
        Assert.Equal(["a.txt", "b.txt", "c.txt"], Installed());
    }

    [Fact]
    public void OnlyWhatTheServerHasNowIsTakenFromAPack()
    {
        Add("a", isForced: true);
        Add("old", isForced: true, listed: "newer"u8.ToArray());
        Add("mine", isForced: true);
        var mine = GameFolders.Download("mine.txt", "content of mine"u8.ToArray(), "mine"u8.ToArray());
        Run(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(["a.txt", "mine.txt"], Installed());
        Assert.Equal("mine", File.ReadAllText(mine));
    }

    /// <summary>A small pack could have a large file in it a million times, and never the right one: all others would wait for it.</summary>
    [Fact]
    public void AFileCountsOnceInAPack()
    {
        Add("a", isForced: true, listed: Content, content: "wrong"u8.ToArray(), again: Content);
        Run(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(CkeckZipUpdateState.UpdateFinish, _states[^1]);
        Assert.Empty(Installed());
    }

    /// <summary>Who goes on while a pack is still being unpacked waits for it.</summary>
    [Fact]
    public void APauseWhileAPackIsUnpackedFetchesNothingTwice()
    {
        var large = new byte[100_000_000];
        Add("a#1", isForced: false, content: large);
        UpdateZipManager.Instance.StartCheckZipUpdateState(true);
        for (var i = 0; i < 5000 && !IsHere(); i++)
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
        UpdateZipManager.Instance.PauseUpdate();
        Run(() => UpdateZipManager.Instance.StatrDownLoadZips(false));
        Assert.Equal(CkeckZipUpdateState.UpdateFinish, _states[^1]);
        Assert.Single(_site.Requests, static request => request.Contains(".zip"));
        Assert.Equal(large.Length, new FileInfo(DownloadedFiles.Find("a#1.txt")!).Length);

        static bool IsHere() => Directory.Exists(DownloadedFiles.Folder) && Directory.GetFiles(DownloadedFiles.Folder).Any(static file => Path.GetExtension(file) == "");
    }

    [Fact]
    public void TwoGamesThatShareAFolderTakeTurns()
    {
        Add("a", isForced: true);
        var pack = FileFingerprint.Of(File.ReadAllBytes(_folders.Root + "/a.zip")) with { Sum = "" };
        using (FileLock.Acquire(DownloadedFiles.Place(pack.Key(_site.Address + "ZIP/")) + ".turn"))
        {
            UpdateZipManager.Instance.StartCheckZipUpdateState(true);
            for (var i = 0; i < 200; i++)
            {
                GameLoop.Step(0.01);
                Thread.Sleep(1);
            }
            Assert.DoesNotContain(_site.Requests, static request => request.Contains(".zip"));
        }
        Run(static () => { });
        Assert.Equal(["a.txt"], Installed());
    }

    /// <summary>The pack stays, and is unpacked as soon as there is room.</summary>
    [Fact]
    public void AFullDiskCostsNoSecondDownload()
    {
        Add("a", isForced: true);
        Add("b", isForced: true);
        Directory.CreateDirectory(DownloadedFiles.Folder);
        for (var i = 0; i < 2; i++)
        {
            File.CreateSymbolicLink(DownloadedFiles.PlaceOf("a.txt") + ".new", "/dev/full");
            Run(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
            Assert.Equal(CkeckZipUpdateState.UpdatePause, _states[^1]);
        }
        Run(() => UpdateZipManager.Instance.StartCheckZipUpdateState(true));
        Assert.Equal(["a.txt", "b.txt"], Installed());
        Assert.Equal(2, _site.Requests.Count(static request => request.Contains(".zip")));
    }

    /// <summary>He has the line for himself, and what had come of the pack stays.</summary>
    [Fact]
    public void WhatThePlayerWaitsForComesBeforeThePacks()
    {
        Add("a", isForced: true);
        _site.FallSilent["/ZIP/a.zip"] = true;
        UpdateZipManager.Instance.StartCheckZipUpdateState(true);
        for (var i = 0; i < 2000 && !_site.Requests.Any(static request => request.Contains("a.zip")); i++) Step();
        for (var i = 0; i < 100; i++) Step();
        DownloadedFiles.Enter(DownloadedFiles.World.With("Map/far.awb", FileFingerprint.Of(Content)));
        var hasLand = false;
        DownLoadAssestManager.Instance.RequestAsset("Map/far.awb", (_, _) => hasLand = true);
        _site.FallSilent.Clear();
        Run(static () => { });
        Assert.True(hasLand);
        Assert.Equal(["a.txt"], Installed());
        Assert.Single(_site.Ranges);

        static void Step()
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
    }

    [Fact]
    public void ConsentEndsWithThePause()
    {
        Add("a", isForced: true);
        Add("b", isForced: false);
        Run(() => UpdateZipManager.Instance.StartCheckZipUpdateState(false));
        UpdateZipManager.Instance.StatrDownLoadZips(true);
        UpdateZipManager.Instance.PauseUpdate();
        Run(() => UpdateZipManager.Instance.StatrDownLoadZips(false));
        Assert.Equal(["a.txt"], Installed());
    }

    [Fact]
    public void WhatBelongsToOtherToolsIsInNoPack()
    {
        foreach (var file in new[] { "a.txt", "a.txt.meta", ".svn/entries", "b/.svn/c/old.txt", "b/b.txt" })
            _folders.Write("made/" + file, Content);
        new ZipFloClass().ZipFileLimitSize(_folders.Root + "/made", _folders.Root + "/p");
        using var pack = System.IO.Compression.ZipFile.OpenRead(_folders.Root + "/p_0.zip");
        Assert.Equal(["a.txt", "b/b.txt"], pack.Entries.Select(static entry => entry.FullName));
    }

    void IZipManagerEvent.OnCheckZipStateHander(CkeckZipUpdateState state) => _states.Add(state);

    void IZipManagerEvent.OnPrepareOkHander(int totalFileNum, long totalSize) => Assert.True(totalFileNum > 0 && totalSize > 0);

    void IZipManagerEvent.OnProgressDownloadZipHander(int totalFileCount, int downloadedFileCount, long totalFileSize, long downloadedFileSize,
        long currentFileSize, long currentFileDownloadSize) => Assert.InRange(currentFileDownloadSize, 0, currentFileSize);

    void IZipManagerEvent.OnZipDownLoadResult(bool beSuccess, ZipDwonloadErrorType errorType)
    {
    }

    private void Add(string name, bool isForced, byte[]? listed = null, byte[]? content = null, byte[]? again = null)
    {
        content ??= Encoding.ASCII.GetBytes("content of " + name);
        _folders.Write($"made/{name}/{name}.txt", content);
        new ZipFloClass().ZipFile($"{_folders.Root}/made/{name}", $"{_folders.Root}/{name}.zip");
        if (again != null)
            using (var archive = System.IO.Compression.ZipFile.Open($"{_folders.Root}/{name}.zip", System.IO.Compression.ZipArchiveMode.Update))
            using (var entry = archive.CreateEntry(name + ".txt").Open())
                entry.Write(again);
        var pack = File.ReadAllBytes($"{_folders.Root}/{name}.zip");
        DownloadedFiles.Enter(DownloadedFiles.World.With(name + ".txt", FileFingerprint.Of(listed ?? content)));
        _packs.Append($"""<File FileName="{name}.zip" FileSize="{pack.Length}" CRC32="{FileChecksum.Text(pack)}" IsForceDown="{(isForced ? 1 : 0)}"/>""");
        _site.Answers[$"/ZIP/{Uri.EscapeDataString(name)}.zip"] = pack;
        _site.Answers["/ZIP/ZIPIndex.xml"] = Encoding.UTF8.GetBytes($"<Files>{_packs}</Files>");
    }

    private static IEnumerable<string> Installed() => new[] { "a.txt", "b.txt", "c.txt", "mine.txt", "old.txt" }.Where(static file => DownloadedFiles.Find(file) != null);

    /// <summary>Until the packs are all there or wait for something.</summary>
    private void Run(Action begin)
    {
        _states.Clear();
        begin();
        for (var i = 0; i < 2000 && _states.LastOrDefault() is CkeckZipUpdateState.None or CkeckZipUpdateState.NeepUpdate or CkeckZipUpdateState.Updating; i++)
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
    }
}
