using System.Text;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>Bundles that are downloaded while the game runs.</summary>
public sealed class DownloadTests : IDisposable
{
    private static readonly byte[] Content = BundleWriter.Write([("a.txt", "hello"u8.ToArray())]);

    private readonly GameFolders _folders = new();
    private readonly LocalSite _site = new();
    private readonly TimeSpan _timeout = FileFetch.SilenceTimeout;

    public DownloadTests()
    {
        // These tests check the timeout by the game's clock. Disable the one by the real clock, because a busy machine would reach it.
        FileFetch.SilenceTimeout = TimeSpan.FromMinutes(5);
        _site.Answers["/Map/a.awb"] = Content;
        GameFolders.Expect(("Map/a.awb", Content));
        Global.NetVersionXML = XElement.Parse($"""<Version URL="{_site.Address}"/>""");
        DownLoadAssestManager.Instance.Init();
    }

    public void Dispose()
    {
        World.Clear(survivorsToo: true);
        _site.Dispose();
        FileFetch.SilenceTimeout = _timeout;
        Global.NetVersionXML = null;
        _folders.Dispose();
    }

    [Fact]
    public void Bundle_is_downloaded_once_for_all_requests()
    {
        var first = new WaitForCDNAsset("Map/a.awb");
        var second = new WaitForCDNAsset("Map/a.awb");
        Finish(first);
        Assert.Null(first.error);
        Assert.Same(first.Bundle, second.Bundle);
        Assert.Equal("hello", first.Bundle!.Load<TextAsset>("a")!.Text);
        Assert.Single(_site.Requests, static request => request.StartsWith("GET /Map/a.awb?v="));
        Assert.Equal(Content, File.ReadAllBytes(_folders.Downloads + "/Map/a.awb"));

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

    [Theory]
    [InlineData("cut off", "Map/a.awb")]
    [InlineData("altered", "Map/a.awb")]
    [InlineData("shorter", "Map/a.awb")]
    [InlineData("no bundle", "Map/b.awb")]
    [InlineData("missing", "Map/c.awb")]
    [InlineData("not listed", "Map/d.awb")]
    public void Wrong_file_is_not_kept(string fault, string file)
    {
        _site.Answers["/Map/b.awb"] = "not a bundle"u8.ToArray();
        _site.Answers["/Map/d.awb"] = Content;
        GameFolders.Expect(("Map/a.awb", Content), ("Map/b.awb", _site.Answers["/Map/b.awb"]), ("Map/c.awb", Content));
        if (fault == "cut off")
            _site.CutOff["/" + file] = true;
        if (fault == "altered")
            _site.Answers["/" + file] = [.. Content[..40], (byte)(Content[40] ^ 1), .. Content[41..]];
        if (fault == "shorter")
            _site.Answers["/" + file] = Content[..^1];
        var wait = new WaitForCDNAsset(file);
        Finish(wait);
        Assert.False(string.IsNullOrEmpty(wait.error) || wait.error == "TIMEOUT");
        Assert.Null(wait.Bundle);
        Assert.Null(DownloadedFiles.Find(file));
        Assert.Equal(fault == "cut off" ? [file + ".part"] : [], Directory.GetFiles(_folders.Root, "*.awb*", SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(_folders.Downloads, path)));

        // The next download works.
        (_site.Answers["/Map/a.awb"], wait) = (Content, new WaitForCDNAsset("Map/a.awb"));
        _site.CutOff.Clear();
        Finish(wait);
        Assert.NotNull(wait.Bundle);
    }

    [Fact]
    public void Interrupted_download_resumes_where_it_stopped()
    {
        var path = _folders.Downloads + "/a";
        Directory.CreateDirectory(_folders.Downloads);
        _site.CutOff["/Map/a.awb"] = true;
        Assert.Contains("ended prematurely", Fetch());
        _site.CutOff.Clear();
        Assert.Null(Fetch());
        Assert.Equal([$"{Content.Length / 2}-"], _site.Ranges);
        Assert.Equal(Content, File.ReadAllBytes(path));

        // A partial file of another version cannot be continued, so the whole file is downloaded.
        File.WriteAllBytes(path + ".part", new byte[20]);
        File.Delete(path);
        Assert.Null(Fetch());
        Assert.Equal(Content, File.ReadAllBytes(path));

        string? Fetch() => new FileFetch(_site.Address + "Map/a.awb", path, FileFingerprint.Of(Content)).Run();
    }

    [Fact]
    public async Task Two_games_with_one_folder_download_a_file_once()
    {
        var opening = new TaskCompletionSource();
        var path = _folders.Downloads + "/a";
        _site.Opening = opening.Task;
        var games = new[] { Fetch(), Fetch() };
        await Task.Delay(100); // both have begun
        opening.SetResult();
        Assert.Equal([null, null], await Task.WhenAll(games));
        Assert.Single(_site.Requests);
        Assert.Equal(Content, File.ReadAllBytes(path));
        Assert.Equal([path], Directory.GetFiles(_folders.Downloads));

        Task<string?> Fetch() => Task.Run(() => new FileFetch(_site.Address + "Map/a.awb", path, FileFingerprint.Of(Content)).Run());
    }

    [Theory]
    [InlineData("../outside.awb")]
    [InlineData("Map/../../outside.awb")]
    [InlineData("/tmp/outside.awb")]
    [InlineData("")]
    public void No_name_leaves_the_folder_of_downloads(string file)
    {
        _site.Answers["/" + file] = Content;
        GameFolders.Expect((file, Content));
        Finish(new WaitForCDNAsset(file));
        Assert.Empty(Directory.GetFiles(_folders.Root, "*", SearchOption.AllDirectories));
    }

    /// <summary>A table or a server may name any file. Its name must not open the version file as a bundle.</summary>
    [Fact]
    public void Version_file_is_never_opened_as_a_bundle()
    {
        _folders.Write("downloads/version.xml", "<Version/>"u8.ToArray());
        _site.Answers["/version.xml"] = Content;
        var opening = KyAssetBundleLoader.OpenAsync("version.xml");
        Until(() => opening.IsDone);
        Assert.Equal((null, "<Version/>"), (opening.Result, File.ReadAllText(_folders.Downloads + "/version.xml")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("files.example/")]
    public void Request_without_a_server_fails_at_once(string address)
    {
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Assert.True(new WaitForCDNAsset("Map/a.awb").IsDone);
    }

    [Fact]
    public void Download_from_a_silent_server_ends_with_a_timeout()
    {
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

    /// <summary>An image that never arrives delays no other download, and ends with a timeout even while other images arrive.</summary>
    [Fact]
    public void Images_do_not_wait_for_maps()
    {
        foreach (var file in new[] { "NetImages/a.awb", "NetImages/b.awb", "Monster/a.awb" })
            _site.Answers["/" + file] = BundleWriter.Write([("a.txt", Encoding.ASCII.GetBytes(file))]);
        GameFolders.Expect(_site.Answers.Select(static file => (file.Key.TrimStart('/'), file.Value)));
        _site.FallSilent["/Map/a.awb"] = _site.FallSilent["/NetImages/a.awb"] = true;
        var map = new WaitForCDNAsset("Map/a.awb");
        var model = new WaitForCDNAsset("Monster/a.awb");
        var silent = new WaitForCDNAsset("NetImages/a.awb");
        Until(() => silent.Progress > 0 && map.Progress > 0);
        for (var i = 0; i < 3; i++)
        {
            var image = new WaitForCDNAsset("NetImages/b.awb");
            Finish(image);
            Assert.NotNull(image.Bundle);
            image.Release();
            GameLoop.Step(0.5);
            Assert.Equal((false, false, false), (map.IsDone, model.IsDone, silent.IsDone));
        }
        Assert.DoesNotContain(_site.Requests, static request => request.Contains("Monster"));
        Until(() => map.IsDone && model.IsDone && silent.IsDone, 0.05);
        Assert.All([map, model, silent], static wait => Assert.NotNull(wait.error));
    }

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
