using System.Diagnostics;
using System.Text;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>Bundles that come from a server while the game runs.</summary>
public sealed class DownloadTests : IDisposable
{
    private static readonly byte[] Content = BundleWriter.Write([("a.txt", "hello"u8.ToArray())]);

    private readonly GameFolders _folders = new();
    private readonly LocalSite _site = new();
    private readonly TimeSpan _silence = FileFetch.LongestSilence;

    public DownloadTests()
    {
        // What is silent here ends by the game's clock, however busy the machine is.
        FileFetch.LongestSilence = TimeSpan.FromMinutes(5);
        _site.Answers["/Map/a.awb"] = Content;
        List(Content);
        Global.NetVersionXML = XElement.Parse($"""<Version URL="{_site.Address}"/>""");
    }

    public void Dispose()
    {
        World.Clear(survivorsToo: true);
        _site.Dispose();
        FileFetch.LongestSilence = _silence;
        Global.NetVersionXML = null;
        _folders.Dispose();
    }

    /// <summary>An archive of some megabytes held up its guests for minutes, and so did two long lists.</summary>
    [Fact]
    public void WhatAServerRepeatsWithoutAnEndIsReadAtOnce()
    {
        var begin = Stopwatch.StartNew();
        Bundle.Open(BundleWriter.Write([.. Enumerable.Repeat(("a", Array.Empty<byte>()), 60_000)]), "long")!.Unload(true);
        LogicResDownload.Force(Enumerable.Range(0, 60_000).Select(static i => $"Map/{i}"));
        Assert.All(Enumerable.Range(0, 60_000), static i => Assert.False(LogicResDownload.IsInForceUpdateList($"NPC/{i}")));
        Assert.InRange(begin.Elapsed.TotalSeconds, 0, 5);

        LogicResDownload.Force(["NPC/b", "Map/town", "Map/", "Map-2"]);
        Assert.Equal([true, true, false, true, false, false], new[] { "Map/town.awb", "Map/a", "Map", "NPC/b", "NPC/a", "Z" }.Select(LogicResDownload.IsInForceUpdateList));
        LogicResDownload.Force([]);
        Assert.True(LogicResDownload.IsInForceUpdateList("Z"));
    }

    [Fact]
    public void ABundleComesOnceForAllWhoWantIt()
    {
        DownLoadAssestManager.Instance.Init();
        var first = new WaitForCDNAsset("Map/a.awb");
        var second = new WaitForCDNAsset("Map/a.awb");
        Finish(first);
        Assert.Null(first.error);
        Assert.Same(first.Bundle, second.Bundle);
        Assert.Equal("hello", first.Bundle!.Load<TextAsset>("a")!.Text);
        Assert.Single(_site.Requests, static request => request.StartsWith("GET /Map/a.awb?v="));
        Assert.Equal(Content, File.ReadAllBytes(DownloadedFiles.Find("Map/a.awb")!));

        var bundle = first.Bundle;
        var third = new WaitForCDNAsset("Map/a.awb");
        Assert.True(third.IsDone);
        foreach (var wait in new[] { first, second, third })
        {
            Assert.True(bundle.Exists());
            wait.Release();
        }
        Assert.False(bundle.Exists());
    }

    [Fact]
    public void ALandThatIsReleasedAnewComesInItsNewForm()
    {
        DownLoadAssestManager.Instance.Init();
        for (var i = 0; i < 3; i++)
        {
            var released = BundleWriter.Write([("a.txt", Encoding.UTF8.GetBytes($"form {i}"))]);
            _site.Answers["/Map/a.awb"] = released;
            if (i != 1)
                List(released);
            else // the second time its list comes too late
                DownloadedFiles.Delete("Map/a.awb");
            var wait = new WaitForCDNAsset("Map/a.awb");
            Finish(wait);
            Assert.Equal(i == 1 ? null : $"form {i}", wait.Bundle?.Load<TextAsset>("a")!.Text);
            wait.Release();
        }
    }

    [Theory]
    [InlineData("cut off", "Map/a.awb")]
    [InlineData("altered", "Map/a.awb")]
    [InlineData("shorter", "Map/a.awb")]
    [InlineData("no bundle", "Map/b.awb")]
    [InlineData("missing", "Map/c.awb")]
    public void ADamagedFileIsNotKept(string damage, string file)
    {
        _site.Answers["/Map/b.awb"] = "not a bundle"u8.ToArray(); // and the list does not name it
        if (damage == "cut off")
            _site.CutOff["/" + file] = true;
        if (damage == "altered")
            _site.Answers["/" + file] = [.. Content[..40], (byte)(Content[40] ^ 1), .. Content[41..]];
        if (damage == "shorter")
            _site.Answers["/" + file] = Content[..^1];
        var lying = file != "Map/a.awb" ? "" : GameFolders.Download(file, Content, "a copy that could not be opened"u8.ToArray());
        DownloadedFiles.Enter(new FileIndex());
        DownLoadAssestManager.Instance.Init();
        var wait = new WaitForCDNAsset(file);
        Finish(wait);
        Assert.False(string.IsNullOrEmpty(wait.error) || wait.error == "TIMEOUT");
        Assert.Null(wait.Bundle);
        Assert.Equal(damage == "cut off" ? [lying + ".part"] : [], Directory.GetFiles(_folders.Root, "*", SearchOption.AllDirectories));

        // The next one is not held up.
        (_site.Answers["/Map/a.awb"], wait) = (Content, new WaitForCDNAsset("Map/a.awb"));
        _site.CutOff.Clear();
        Finish(wait);
        Assert.NotNull(wait.Bundle);
    }

    [Fact]
    public void ABrokenDownloadGoesOnWhereItStopped()
    {
        var path = _folders.Downloads + "/a";
        var listed = FileFingerprint.Of(Content);
        _site.CutOff["/Map/a.awb"] = true;
        Assert.Contains("ended prematurely", Fetch());
        _site.CutOff.Clear();
        Assert.Null(Fetch());
        Assert.Equal([$"{Content.Length / 2}-"], _site.Ranges);
        Assert.Equal(Content, File.ReadAllBytes(path));

        // What lies there may be the beginning of an older form.
        File.WriteAllBytes(path + ".part", new byte[20]);
        Assert.Null(Fetch());
        Assert.Equal(Content, File.ReadAllBytes(path));

        string? Fetch() => new FileFetch(_site.Address + "Map/a.awb", path) { Listed = listed }.Run();
    }

    [Fact]
    public async Task TwoGamesThatShareAFolderFetchAFileOnce()
    {
        var opening = new TaskCompletionSource();
        var path = _folders.Downloads + "/a";
        _site.Opening = opening.Task;
        var games = new[] { Fetch(), Fetch() };
        await Task.Delay(100); // both are at it
        DownloadedFiles.Tidy(); // and a third has just ended its update
        opening.SetResult();
        Assert.Equal([null, null], await Task.WhenAll(games));
        Assert.Single(_site.Requests);
        Assert.Equal(Content, File.ReadAllBytes(path));
        Assert.Equal([path], Directory.GetFiles(_folders.Downloads));

        Task<string?> Fetch() => Task.Run(() => new FileFetch(_site.Address + "Map/a.awb", path) { Listed = FileFingerprint.Of(Content) }.Run());
    }

    /// <summary>It may be in a stranger's world, and the file a part of all.</summary>
    [Fact]
    public async Task AGameWhoseServerSendsAByteNowAndThenHoldsUpNoOther()
    {
        var path = _folders.Downloads + "/a";
        var part = _folders.Downloads + "/a.part";
        FileFetch.LongestSilence = TimeSpan.FromSeconds(0.5);
        using var turn = FileLock.Acquire(part + ".turn");
        using var drops = new Timer(_ => File.AppendAllText(part, "x"), null, 0, 200);
        var fetch = Task.Run(() => new FileFetch(_site.Address + "Map/a.awb", path) { Listed = FileFingerprint.Of(Content) }.Run());
        Assert.Null(await fetch.WaitAsync(TimeSpan.FromSeconds(20)));
        Assert.Equal(Content, File.ReadAllBytes(path));
    }

    [Theory]
    [InlineData("../outside.awb")]
    [InlineData("Map/../../outside.awb")]
    [InlineData("/tmp/outside.awb")]
    [InlineData("")]
    public void NoNameLeadsOutOfTheFolder(string file)
    {
        _site.Answers["/index.xml"] = Encoding.UTF8.GetBytes($"<Files><File Name='{file}' FileSize='{Content.Length}' CRC32='{FileChecksum.Text(Content)}'/></Files>");
        DownLoadAssestManager.Instance.Init();
        Finish(new WaitForCDNAsset(file));
        Assert.All(Directory.GetFiles(_folders.Root, "*", SearchOption.AllDirectories), path => Assert.StartsWith(DownloadedFiles.Folder + "/", path));
    }

    /// <summary>Tables and servers name files, too.</summary>
    [Fact]
    public void WhatTheGameHasNotedForItselfIsNoBundle()
    {
        _folders.Write("downloads/version.xml", "<Version/>"u8.ToArray());
        _site.Answers["/version.xml"] = Content;
        DownLoadAssestManager.Instance.Init();
        var opening = KyAssetBundleLoader.OpenAsync("version.xml");
        Until(() => opening.IsDone);
        Assert.Equal((null, "<Version/>"), (opening.Result, File.ReadAllText(_folders.Downloads + "/version.xml")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("files.example/")]
    public void WithoutAServerNobodyWaits(string address)
    {
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Assert.True(new WaitForCDNAsset("Map/a.awb").IsDone);
    }

    [Fact]
    public void AServerThatFallsSilentIsGivenUp()
    {
        DownLoadAssestManager.Instance.Init();
        Finish(new WaitForCDNAsset("Map/c.awb"));
        _site.Opening = new TaskCompletionSource().Task;
        var wait = new WaitForCDNAsset("Map/a.awb");
        for (var i = 0; i < 11; i++)
        {
            Assert.False(wait.IsDone);
            GameLoop.Step(0.95);
        }
        Assert.True(wait.IsDone);
        Assert.Equal("TIMEOUT", wait.error);
        _site.Opening = Task.CompletedTask;
        wait = new WaitForCDNAsset("Map/a.awb");
        Finish(wait);
        Assert.NotNull(wait.Bundle);
    }

    /// <summary>A picture that does not come holds up nobody either, and is given up though others come.</summary>
    [Fact]
    public void PicturesWaitForNoLand()
    {
        foreach (var file in new[] { "NetImages/a.awb", "NetImages/b.awb", "Monster/a.awb" })
            _site.Answers["/" + file] = BundleWriter.Write([("a.txt", Encoding.ASCII.GetBytes(file))]);
        _site.Answers.TryRemove("/index.xml", out _);
        _site.FallSilent["/Map/a.awb"] = _site.FallSilent["/NetImages/a.awb"] = true;
        DownLoadAssestManager.Instance.Init();
        var land = new WaitForCDNAsset("Map/a.awb");
        var body = new WaitForCDNAsset("Monster/a.awb");
        var silent = new WaitForCDNAsset("NetImages/a.awb");
        Until(() => silent.Progress + land.Progress > 0 && _site.Requests.Count == 3);
        for (var i = 0; i < 3; i++)
        {
            var picture = new WaitForCDNAsset("NetImages/b.awb");
            Finish(picture);
            Assert.NotNull(picture.Bundle);
            picture.Release();
            GameLoop.Step(0.5);
            Assert.Equal((false, false, false), (land.IsDone, body.IsDone, silent.IsDone));
        }
        Assert.DoesNotContain(_site.Requests, static request => request.Contains("Monster"));
        Until(() => land.IsDone && body.IsDone && silent.IsDone, 0.05);
        Assert.All([land, body, silent], static wait => Assert.NotNull(wait.error));
    }

    /// <summary>The files of this world stay, however long ago they were used.</summary>
    [Fact]
    public void OfOtherWorldsStaysWhatWasUsedLast()
    {
        var own = GameFolders.Download("Map/a.awb", Content);
        foreach (var (days, name) in new[] { "new", "older", "oldest" }.Index())
        {
            using (var file = File.Create(DownloadedFiles.Place(name))) file.SetLength(200 << 20);
            File.SetLastAccessTimeUtc(DownloadedFiles.Place(name), DateTime.UtcNow.AddDays(-days - 1));
        }
        File.SetLastAccessTimeUtc(own, DateTime.UtcNow.AddDays(-9));
        DownloadedFiles.Tidy();
        Assert.Equal([Path.GetFileName(own), "new", "older"], Directory.GetFiles(DownloadedFiles.Folder).Select(Path.GetFileName).Order());
    }

    private void List(byte[] land) => _site.Answers["/index.xml"] = Encoding.UTF8.GetBytes(
        $"""<Files><File Name="Map\a.awb" FileSize="{land.Length}" CRC32="{FileChecksum.Text(land)}" SHA256="{FileFingerprint.SumOf(land)}"/></Files>""");

    private static void Until(Func<bool> condition, double frame = 0.001)
    {
        for (var i = 0; i < 1000 && !condition(); i++)
        {
            GameLoop.Step(frame);
            Thread.Sleep(2);
        }
    }

    private static void Finish(WaitForCDNAsset wait) => Until(() => wait.IsDone);
}
