using System.Security.Cryptography;
using System.Text;
using Dawnmere.Engine;
using Dawnmere.Realms.Content;
using Dawnmere.Widgets;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The start of the game against a server with other files.</summary>
public sealed class UpdateTests : IDisposable
{
    private static readonly byte[] OldContent = Encoding.ASCII.GetBytes("old"), NewContent = Encoding.ASCII.GetBytes("the new form");

    private static readonly byte[] OwnKey = File.ReadAllBytes(Path.Combine(GamePackage.Content, "../build/keys/module.private"));

    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly (string, string, string) _savedFolders = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);
    private readonly ContentServer _server;
    private readonly FaultyProxy _proxy;
    private int _program = 1, _revision = 1, _worldTime = 100;
    private string _world = "a world";
    private byte[] _key = OwnKey;

    public UpdateTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        var packageFolder = Device.StreamingAssetsPath;
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (_root + "/package", _root + "/downloads",
            _root + "/settings.json");
        // Leave out the builder's lock file, because other test processes use it.
        var rootFiles = Directory.GetFiles(packageFolder).Where(static file => !Path.GetFileName(file).StartsWith('.'));
        foreach (var file in new[] { "UI", "LoadGame", "GameSite" }.SelectMany(folder =>
            Directory.GetFiles($"{packageFolder}/{folder}", "*", SearchOption.AllDirectories)).Concat(rootFiles))
            Write("package/StreamingAssets/" + Path.GetRelativePath(packageFolder, file), File.ReadAllBytes(file));
        Directory.CreateDirectory(_root + "/server");
        _server = new ContentServer(_root + "/server");
        _proxy = new FaultyProxy(new Uri(_server.Address).Port);
        WriteRelease("package/StreamingAssets", 1, ("a.txt", OldContent), ("b/b.txt", OldContent));
        WriteRelease("server", 1, ("a.txt", OldContent), ("b/b.txt", OldContent));
    }

    public void Dispose()
    {
        GameHost.End();
        GamePackage.WaitForLoads();
        _proxy.Dispose();
        _server.Dispose();
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = _savedFolders;
        PathUtils.PersistentPathDict.Clear();
        WebRequest.IdleTimeout = TimeSpan.FromSeconds(30);
        WebRequest.DocumentTimeout = TimeSpan.FromMinutes(1);
        Global.StreamingAssetsVersionXml = null;
        Global.PersistentVersionXML = null;
        Global.NetVersionXML = null;
        DownloadManager.HOST = "";
        Edition.Current = new Edition();
        Global.IsMiniPackZipUpdated = false;
        Directory.Delete(_root, recursive: true);
    }

    [Fact]
    public void Only_changed_files_are_fetched_and_only_once()
    {
        Assert.Equal(["next"], Start());
        Assert.Empty(GetDownloads());
        Assert.DoesNotContain(_proxy.Requests, static request => request.Contains("index.xml"));

        WriteRelease("server", 2, ("a.txt", OldContent), ("b/b.txt", NewContent), ("c/d.txt", NewContent));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["b/b.txt", "c/d.txt"], GetDownloads());
        Assert.Equal(NewContent, File.ReadAllBytes(_root + "/downloads/b/b.txt"));
        Assert.Equal(["next"], Start());
        Assert.Empty(GetDownloads());
        Assert.DoesNotContain(_proxy.Requests, static request => request.Contains("index.xml"));

        WriteRelease("server", 3, ("a.txt", NewContent), ("c\\d.txt", NewContent));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["a.txt"], GetDownloads());
        Assert.Equal([true, false, true], new[] { "a.txt", "b/b.txt", "c/d.txt" }
            .Select(static file => DownloadedFiles.Find(file) != null));
    }

    [Fact]
    public void Newer_package_replaces_older_downloads()
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", NewContent));
        Start();
        WriteRelease("package/StreamingAssets", 3, ("a.txt", OldContent), ("b/b.txt", OldContent));
        WriteRelease("server", 3, ("a.txt", OldContent), ("b/b.txt", OldContent));
        Assert.Equal(["next"], Start());
        Assert.Null(DownloadedFiles.Find("a.txt"));

        WriteRelease("server", 4, ("a.txt", OldContent), ("b/b.txt", "newest"u8.ToArray()));
        Start();
        Assert.Equal(["b/b.txt"], GetDownloads());
        Assert.False(File.Exists(_root + "/downloads/a.txt"));
    }

    [Fact]
    public void Interrupted_download_resumes_where_it_stopped()
    {
        var large = new byte[1_000_000];
        new Random(1).NextBytes(large);
        _world = "another world";
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent), ("large.bin", large));
        _proxy.CutAfter = large.Length / 10; // each start tries twice
        for (var attempt = 1; attempt <= 4; attempt++)
        {
            Assert.Equal(["There is a newer", "A file did not arrive"], Start());
            Assert.False(File.Exists(_root + "/downloads/a.txt"));
        }
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(large, File.ReadAllBytes(DownloadedFiles.Find("large.bin")!));
        Assert.InRange(_proxy.Sent, large.Length, large.Length * 1.1);
    }

    [Theory]
    [InlineData("slow")]
    [InlineData("without ranges")]
    public void Slow_or_simple_server_can_complete_a_download(string server)
    {
        var large = new byte[300_000];
        new Random(1).NextBytes(large);
        WriteRelease("server", 2, ("a.txt", OldContent), ("b/b.txt", OldContent), ("large.bin", large));
        _proxy.CutAfter = large.Length / 3;
        Assert.Contains("A file did not arrive", Start());
        _proxy.CutAfter = int.MaxValue;
        var timeout = FileFetch.SilenceTimeout;
        if (server == "slow")
            (_proxy.Pause, FileFetch.SilenceTimeout) = (TimeSpan.FromSeconds(0.2), TimeSpan.FromSeconds(2));
        else
            _proxy.KnowsNoRanges = true;
        Assert.Equal("next", Start()[^1]);
        FileFetch.SilenceTimeout = timeout;
        Assert.Equal(large, File.ReadAllBytes(DownloadedFiles.Find("large.bin")!));
    }

    /// <summary>The game goes on with its own files where it can.</summary>
    [Theory]
    [InlineData("away", "The update server cannot be reached")]
    [InlineData("silent", "The update server does not answer")]
    [InlineData("dripping", "The update server does not answer")]
    [InlineData("lost", "The update server cannot be reached")]
    [InlineData("with a huge version file", "The update server cannot be reached")]
    [InlineData("without a list", "The update server has no list", "next")]
    [InlineData("with an older list", "The update server has no list", "next")]
    [InlineData("without a file", "There is a newer", "A file did not arrive", "next")]
    [InlineData("with another file", "There is a newer", "A file did not arrive", "next")]
    [InlineData("full disk", "There is a newer", "The disk is full", "next")]
    [InlineData("disk that is full at the end", "There is a newer", "The disk is full", "next")]
    public void Failed_update_leaves_the_installed_game_and_says_why(string server, params string[] expected)
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Start();
        var fileList = File.ReadAllBytes(_root + "/server/index.xml");
        WriteRelease("server", 3, ("a.txt", "newest"u8.ToArray()), ("b/b.txt", NewContent));
        if (server == "away")
            _server.Dispose();
        if (server == "silent")
            (_proxy.IsSilent, WebRequest.IdleTimeout) = (true, TimeSpan.FromSeconds(0.2));
        if (server == "dripping")
            (_proxy.Piece, _proxy.Pause, WebRequest.DocumentTimeout) = (1, TimeSpan.FromSeconds(0.1), TimeSpan.FromSeconds(0.5));
        if (server == "lost")
            Write("server/version.xml", "<html><body>Welcome to this hotel</body></html>"u8.ToArray());
        if (server == "with a huge version file")
            File.AppendAllText(_root + "/server/version.xml", new string(' ', 100_000));
        if (server == "without a list")
            File.Delete(_root + "/server/index.xml");
        if (server == "with an older list")
            Write("server/index.xml", fileList);
        if (server == "without a file")
            File.Delete(_root + "/server/b/b.txt");
        if (server == "with another file")
            Write("server/b/b.txt", "the new farm"u8.ToArray());
        if (server == "full disk")
        {
            Directory.CreateDirectory(_root + "/downloads/temp/update/b");
            File.CreateSymbolicLink($"{_root}/downloads/temp/update/b/b.txt.{FileFingerprint.Of(NewContent).Sha256}.part", "/dev/full");
        }
        if (server == "disk that is full at the end")
            File.CreateSymbolicLink(_root + "/downloads/temp/update/version.xml.new", "/dev/full");
        Assert.Equal(expected, Start());
        Assert.Equal(NewContent, File.ReadAllBytes(_root + "/downloads/a.txt"));
        if (expected[^1] == "next")
            Assert.Equal(FileFingerprint.Of(NewContent), DownloadedFiles.FingerprintOf("a.txt"));
        Assert.Equal([true, false], new[] { "a.txt", "b/b.txt" }.Select(static file => DownloadedFiles.Find(file) != null));
        Assert.Contains("VerCode=\"2\"", File.ReadAllText(_root + "/downloads/version.xml"));
    }

    [Theory]
    [InlineData("another key")]
    [InlineData("no signature")]
    [InlineData("altered list")]
    [InlineData("signature of another list")]
    public void Server_without_the_right_signature_sends_no_files(string error)
    {
        foreach (var (world, time, expected) in new[] { ("a world", 100, "next"),
            ("another world", 200, "Your friend’s game is newer than"), ("an old world", 50, "Your friend’s game is older than") })
        {
            _world = world;
            _worldTime = time;
            _key = error == "another key" ? CreateKey() : OwnKey;
            WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent), ("main.txt", [2]),
                (ScriptModuleLoader.ModuleName, [3]));
            var fileList = File.ReadAllText(_root + "/server/index.xml");
            if (error == "no signature") fileList = fileList[..fileList.IndexOf("<!--")];
            if (error == "altered list") fileList = fileList.Replace("b/b.txt", "b/c.txt");
            if (error == "signature of another list")
                fileList = Encoding.UTF8.GetString(SignedList.Sign(Encoding.UTF8.GetBytes(fileList[..fileList.IndexOf("<!--")]),
                    "ZIPIndex.xml",
                    OwnKey));
            Write("server/index.xml", Encoding.UTF8.GetBytes(fileList));
            Assert.Equal([expected], Start());
            Assert.Empty(GetDownloads());
            Assert.DoesNotContain(_proxy.Requests, static request => request.Contains("main.txt"));
            Assert.Empty(Directory.Exists(_root + "/downloads")
                ? Directory.GetFiles(_root + "/downloads", "*", SearchOption.AllDirectories)
                : []);
        }
    }

    [Fact]
    public void Server_that_is_older_than_the_installed_game_sends_no_files()
    {
        WriteRelease("package/StreamingAssets", 5, ("a.txt", OldContent), ("b/b.txt", OldContent));
        WriteRelease("server", 4, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Assert.Equal(["next"], Start());
        (_world, _worldTime) = ("an old world", 50);
        WriteRelease("server", 4, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Assert.Equal(["Your friend’s game is older than"], Start());
        Assert.Empty(GetDownloads());
    }

    /// <summary>The version file is not signed, so a friend's server can send any text in it.</summary>
    [Fact]
    public void Only_the_signed_part_of_the_version_file_is_stored()
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        var version = File.ReadAllText(_root + "/server/version.xml");
        Write("server/version.xml", Encoding.UTF8.GetBytes(version.Replace("<Resource ",
            "<Strange Text=\"strange\"/><Resource Strange=\"1\" ")));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.DoesNotContain("strange", File.ReadAllText(_root + "/downloads/version.xml"), StringComparison.OrdinalIgnoreCase);
        Assert.Equal(["next"], Start());
        Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find("a.txt")!));
    }

    /// <summary>An update must not keep players out of their own world, whose server has the files of the package.</summary>
    [Fact]
    public void Updated_game_still_plays_in_the_world_of_its_package()
    {
        _world = "another world";
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Assert.Equal(["There is a newer", "next"], Start());
        _world = "a world";
        WriteRelease("server", 1, ("a.txt", OldContent), ("b/b.txt", OldContent));
        Assert.Equal(["next"], Start());
        Assert.Null(DownloadedFiles.Find("a.txt"));

        // A friend's server may have either of the two worlds.
        (_world, _key) = ("another world", CreateKey());
        WriteRelease("server", 9, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Assert.Equal(["next"], Start());
        Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find("a.txt")!));
    }

    [Theory]
    [InlineData("/index.xml", "There is a newer", "next")]
    [InlineData("/a.txt", "There is a newer", "There is a newer", "next")]
    public void Release_published_during_the_update_is_installed(string path, params string[] expected)
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        _proxy.Requested = requestedPath =>
        {
            if (requestedPath != path) return;
            _proxy.Requested = null;
            WriteRelease("server", 3, ("a.txt", "the third form"u8.ToArray()), ("b/b.txt", OldContent));
        };
        Assert.Equal(expected, Start());
        Assert.Equal("the third form", File.ReadAllText(DownloadedFiles.Find("a.txt")!));
    }

    /// <summary>Regression: the game looked for the panels of the newer release, and its loading screen never opened.</summary>
    [Fact]
    public void Game_goes_on_after_a_failed_update_that_changes_its_panels()
    {
        var panels = File.ReadAllText(_root + "/package/StreamingAssets/main.txt").Replace(" Crc=\"", " Crc=\"1");
        WriteRelease("server", 2, ("main.txt", Encoding.UTF8.GetBytes(panels)), ("b/b.txt", NewContent));
        File.Delete(_root + "/server/b/b.txt");
        Assert.Equal(["There is a newer", "A file did not arrive", "next"], Start());
    }

    [Fact]
    public void Two_games_that_update_at_the_same_time_keep_all_files()
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", NewContent));
        Start();
        Directory.Move(_root + "/downloads", _root + "/installed");
        _proxy.Requested = path =>
        {
            if (path != "/b/b.txt") return;
            // The other game was faster and has just installed the same files.
            _proxy.Requested = null;
            Directory.Delete(_root + "/downloads", recursive: true);
            Directory.Move(_root + "/installed", _root + "/downloads");
        };
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.All(["a.txt", "b/b.txt"], static file => Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
    }

    [Fact]
    public void File_of_a_withdrawn_release_is_never_installed()
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Start();
        WriteRelease("server", 3, ("a.txt", "withdrawn"u8.ToArray()), ("b/b.txt", NewContent));
        File.Delete(_root + "/server/b/b.txt");
        Assert.Equal(["There is a newer", "A file did not arrive", "next"], Start());
        WriteRelease("server", 4, ("a.txt", NewContent), ("b/b.txt", NewContent));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.All(["a.txt", "b/b.txt"], static file => Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
    }

    /// <summary>A folder in the place of a file stands for a file that another program keeps open.</summary>
    [Theory]
    [InlineData("b/b.txt")]
    [InlineData("index.xml")]
    [InlineData("version.xml")]
    public void Game_ends_if_an_update_is_installed_in_part_and_the_next_start_does_the_rest(string blockedFile)
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", NewContent));
        Directory.CreateDirectory($"{_root}/downloads/{blockedFile}");
        Assert.Equal(["There is a newer", "The update is only partly installed"], Start());
        Assert.Equal(["The update is only partly installed"], Start());
        Directory.Delete($"{_root}/downloads/{blockedFile}");
        Assert.Equal(["next"], Start());
        Assert.Empty(GetDownloads());
        Assert.All(["a.txt", "b/b.txt"], static file => Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
    }

    /// <summary>Older versions of this program wrote no list of obsolete files. Release 3 may have been withdrawn meanwhile.</summary>
    [Theory]
    [InlineData("", 3)]
    [InlineData("a.txt", 3)]
    [InlineData("a.txt", 2)]
    [InlineData("a.txt b/b.txt index.xml", 2)]
    public void Update_that_an_older_program_has_installed_in_part_blocks_no_start(string movedFiles, int serverRelease)
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", NewContent));
        Start();
        var newest = "newest"u8.ToArray();
        WriteRelease("server", 3, ("a.txt", newest), ("b/b.txt", newest));
        foreach (var file in new[] { "a.txt", "b/b.txt", "index.xml", "version.xml" })
            Write((movedFiles.Split(' ').Contains(file) ? "downloads/" : "downloads/temp/update/") + file,
                File.ReadAllBytes($"{_root}/server/{file}"));
        var expected = serverRelease == 3 ? newest : NewContent;
        WriteRelease("server", serverRelease, ("a.txt", expected), ("b/b.txt", expected));
        Assert.Equal("next", Start()[^1]);
        Assert.All(["a.txt", "b/b.txt"], file => Assert.Equal(expected, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
        Assert.Equal(["next"], Start());
    }

    [Fact]
    public void Older_release_is_not_installed_if_a_file_is_lost()
    {
        WriteRelease("server", 3, ("a.txt", NewContent), ("b/b.txt", NewContent));
        Start();
        File.Delete(_root + "/downloads/a.txt");
        WriteRelease("server", 2, ("a.txt", "older"u8.ToArray()), ("b/b.txt", OldContent));
        Assert.Equal(["next"], Start());
        Assert.Empty(GetDownloads());
        WriteRelease("server", 3, ("a.txt", NewContent), ("b/b.txt", NewContent));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["a.txt"], GetDownloads());
    }

    [Fact]
    public void Update_killed_at_any_moment_leaves_a_working_game()
    {
        var files = Enumerable.Range(0, 8).Select(static i => ($"f{i}.txt", Encoding.ASCII.GetBytes($"form {i}"))).ToArray();
        WriteRelease("server", 2, files);
        for (var frames = 1; frames < 60; frames += 3)
            Start(frames);
        Assert.Equal("next", Start()[^1]);
        Assert.All(files, static file => Assert.Equal(file.Item2, File.ReadAllBytes(DownloadedFiles.Find(file.Item1)!)));
    }

    [Fact]
    public void Question_before_the_update_comes_again_until_it_is_answered()
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        var boxCount = 0;
        Assert.Equal(["There is a newer", "Do you want to leave Dawnmere?", "There is a newer", "next"], Start(onMessage: () =>
        {
            if (++boxCount < 3 && UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box)) box.CloseBtn.OnClick!(box.CloseBtn.Host);
        }));
    }

    /// <param name="endsLate">Whether the download fails only after this window has opened the world itself.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Update_from_a_friend_continues_when_he_is_back(bool endsLate)
    {
        _proxy.EndsLate = endsLate;
        // Another program may answer at a wrong port.
        Write("server/version.xml", "<html><body>Welcome to this router</body></html>"u8.ToArray());
        Assert.Equal(["There is no world of Dawnmere"], Start(onStarted: () => HostStatus.Enter(_proxy.Address)));
        foreach (var (code, path) in new[] { (2, "/SV1Login/version.xml"), (3, "/index.xml"), (4, "/a.txt") })
        {
            var content = Encoding.ASCII.GetBytes($"form {code}");
            WriteRelease("server", code, ("a.txt", content), ("b/b.txt", content));
            _proxy.EndsAt = path;
            Assert.Equal(["There is a newer", "next"], Start(onStarted: () => HostStatus.Enter(_proxy.Address, () =>
            {
                _proxy.Return();
                return Task.FromResult(true);
            }, opensItself: true)));
            Assert.All(["a.txt", "b/b.txt"], file => Assert.Equal(content, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
        }
    }

    [Fact]
    public void Player_is_told_when_the_server_gets_another_world()
    {
        Start();
        Assert.False(IsOtherWorldFound());
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Assert.False(IsOtherWorldFound());
        _world = "another world";
        WriteRelease("server", 3, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Assert.True(IsOtherWorldFound());
        _server.Dispose();
        Assert.False(IsOtherWorldFound());

        bool IsOtherWorldFound()
        {
            var isFound = false;
            GameHost.Start("en");
            var task = MainGame._current!.StartTask(UpdateGame.LookForNewer(() => isFound = true));
            while (!task.IsDone)
                GameLoop.Step(0.01);
            GameHost.End();
            return isFound;
        }
    }

    [Fact]
    public void Damaged_file_is_downloaded_again_by_the_next_start()
    {
        const string MapFile = "Map/far.awb";
        var original = File.ReadAllBytes(Directory.GetFiles(_savedFolders.Item1 + "/StreamingAssets/Map", "*.awb")[0]);
        WriteRelease("server", 2, ("a.txt", OldContent), ("b/b.txt", OldContent), (MapFile, original));
        Start();
        File.WriteAllBytes(DownloadedFiles.Find(MapFile)!, [.. original.Select(static part => (byte)~part)]);
        Assert.Null(KyAssetBundleLoader.Open(MapFile));
        Assert.Equal("next", Start()[^1]);
        Assert.Equal([MapFile], GetDownloads());
        Assert.Equal(["next"], Start());
        Assert.Empty(GetDownloads());
    }

    [Fact]
    public void Message_names_the_folder_that_cannot_be_written()
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        File.WriteAllBytes(_root + "/downloads", []);
        Assert.Contains("The game cannot keep files in", Start());
    }

    [Fact]
    public void File_names_from_the_server_may_have_any_character_but_never_leave_the_folder()
    {
        string[] names = ["x#1.txt", "b/what?.txt", "%41 1+1.txt"];
        string[] invalidNames = ["../outside.txt", "..\\outside.txt", "b/../../outside.txt", "/tmp/outside.txt", "C:outside.txt",
            "b/.. /outside.txt", "b/nul.txt", "Com1"];
        WriteRelease("server", 2, [.. names.Select(static name => (name, NewContent))]);
        Write("server/outside.txt", NewContent);
        var fileList = XElement.Parse(File.ReadAllBytes(_root + "/server/index.xml"))!;
        foreach (var name in invalidNames) fileList.Add(FileListEntry(name, NewContent));
        Write("server/index.xml", SignedList.Sign(Encoding.UTF8.GetBytes(fileList.ToString()!), "index.xml", OwnKey));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.All(names, static file => Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
        Assert.Equal(names.Length, GetDownloads().Count());
        Assert.Empty(Directory.GetFiles(_root, "outside.txt", SearchOption.TopDirectoryOnly));

        static XElement FileListEntry(string name, byte[] bytes)
        {
            var entry = new XElement("File");
            entry.SetAttribute("Name", name);
            entry.SetAttribute("FileSize", $"{bytes.Length}");
            entry.SetAttribute("SHA256", FileFingerprint.Of(bytes).Sha256);
            return entry;
        }
    }

    /// <summary>A player on a friend's server gets no link to a new program, because any server could send one.</summary>
    [Theory]
    [InlineData(2, false, "The makers say[-]")]
    [InlineData(2, true, "Your friend’s game is newer than")]
    [InlineData(1, true, "There is a newer")]
    public void Release_for_a_newer_program_is_not_fetched(int revision, bool isGuest, string expected)
    {
        _revision = revision;
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent));
        Assert.Equal(expected, Start(onStarted: () =>
        {
            if (isGuest) HostStatus.Enter(_proxy.Address);
        })[0]);
        Assert.Equal(revision == 1, DownloadedFiles.Find("a.txt") != null);
    }

    [Fact]
    public void Update_without_an_image_is_installed_and_completed_by_the_next_start()
    {
        WriteRelease("server", 2, ("a.txt", NewContent), ("b/b.txt", OldContent), ("c.jpg", NewContent));
        File.Delete(_root + "/server/c.jpg");
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal([true, false], new[] { "a.txt", "c.jpg" }.Select(static file => DownloadedFiles.Find(file) != null));
        Write("server/c.jpg", NewContent);
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["c.jpg"], GetDownloads());
    }

    [Fact]
    public void Small_package_downloads_its_files_in_packs()
    {
        var package = Device.StreamingAssetsPath;
        var otherFiles = Directory.GetFiles(package, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(package, file))
            .Where(static file => !file.StartsWith('.') && file is not ("b/b.txt" or "index.xml" or "version.xml"));
        string[] mapFiles = ["Audio/Map/Forest.awb", "Audio/Map/Town.awb", "Audio/Map/Wild.awb", "Map/forest.awb", "Map/meadow.awb",
            "Map/town.awb"];
        WriteRelease("package/StreamingAssets", 2, [.. otherFiles.Select(file => (file, File.ReadAllBytes(Path.Combine(package, file)))),
            ("b/b.txt", NewContent), .. mapFiles.Select(static file => (file, OldContent))]);
        var release = new PackedRelease(_root + "/release", GamePackage.Content);
        release.BuildIfNeeded(package);
        Device.DataPath = release.InstallFolder;
        Directory.Delete(_root + "/server", recursive: true);
        Directory.Move(release.ServerFolder, _root + "/server");
        Assert.False(File.Exists(PathUtils.SteamingAssetsBundlePath("b/b.txt")));
        // The nearest map comes first, with its music. Only the town is downloaded before the login.
        Assert.Equal(["lands_02.zip", "lands_03.zip"],
            XElement.Parse(File.ReadAllBytes(_root + "/server/ZIP/ZIPIndex.xml"))!.ElementsList("File")
            .Select(static pack => pack.GetAttributeStr("FileName")));
        Assert.Equal(["Audio/Map/Wild.awb", "Map/meadow.awb", "Audio/Map/Forest.awb", "Map/forest.awb"],
            XElement.Parse(File.ReadAllBytes(_root + "/server/ZIP/ZIPFilesIndex.xml"))!.Elements()
                .Select(static file => file.GetAttributeStr("FileName")));

        // The friend has the same world, but his list has no valid signature, so the missing files cannot be downloaded from him.
        var fileList = File.ReadAllBytes(_root + "/server/index.xml");
        Write("server/index.xml", fileList[..^1]);
        Assert.Equal(["Your game is not complete yet"], Start());
        Assert.Empty(GetDownloads());
        Write("server/index.xml", fileList);

        Assert.Equal(["next"], Start());
        Assert.All(GetDownloads(), static file => Assert.StartsWith("ZIP/", file));
        Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));
        Assert.Equal(["next"], Start());
        Assert.Empty(GetDownloads());

        // The player deletes the downloads.
        DownloadedFiles.DeleteAll();
        Assert.Equal(["next"], Start());
        Assert.Contains("ZIP/files_0.zip", GetDownloads());
        Assert.Equal(NewContent, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));

        // If a pack contains wrong files, the right ones are downloaded one by one.
        DownloadedFiles.DeleteAll();
        Write("made/AgeTip.txt", new byte[100_000]);
        Write("made/more.txt", new byte[100_000]);
        new ZipFloClass().ZipFile(_root + "/made", _root + "/server/ZIP/files_0.zip");
        var packs = XElement.Parse(File.ReadAllBytes(_root + "/server/ZIPIndex.xml"))!;
        var changed = FileFingerprint.Of(File.ReadAllBytes(_root + "/server/ZIP/files_0.zip"));
        packs.Element("File")!.SetAttribute("FileSize", $"{changed.Size}");
        packs.Element("File")!.SetAttribute("SHA256", changed.Sha256);
        Write("server/ZIPIndex.xml", SignedList.Sign(Encoding.UTF8.GetBytes(packs.ToString()!), "ZIPIndex.xml", OwnKey));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Contains("AgeTip.txt", GetDownloads());
        Assert.False(File.Exists(_root + "/downloads/more.txt"));
        Assert.Equal(File.ReadAllBytes(package + "/AgeTip.txt"), File.ReadAllBytes(DownloadedFiles.Find("AgeTip.txt")!));
    }

    [Fact]
    public void Progress_bar_stays_full_while_the_last_pack_is_unpacked()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        UIManager.Instance.OpenUI(UIDefine.eUpdateGame);
        UpdateGame? screen = null;
        for (var i = 0; i < 100 && !UIManager.Instance.TryGetUI(out screen); i++) GameLoop.Step(0.02);
        screen!.NeedDownloadTotalSize = 302;
        screen.TotalFileCount = 3;
        screen.UnitSize = 100;
        foreach (var (downloadedSize, percent) in new[] { (250, "50"), (302, "100") })
        {
            screen.DownloadedSize = downloadedSize;
            screen.UpdateFileProgress();
            Assert.Equal(percent, screen.CurrJinDu.text);
        }
    }

    [Fact]
    public void Server_has_every_file_of_its_list()
    {
        Device.DataPath = _savedFolders.Item1;
        using var server = new ContentServer(Device.StreamingAssetsPath) { GamePort = 1 };
        var check = GameHost.Start("en").Host.AddComponent<CheckNetResource>();
        UpdateGame.OwnServer = server.Address;
        var task = check.StartTask(check.CheckResource());
        while (!task.IsDone)
            GameLoop.Step(0.01);
        Assert.Equal("\n Over", check.FailedFiles);
        Assert.InRange(check.CurrLoadedCount, 200, check.TotalCount);
    }

    /// <summary>Starts the game and confirms every message.</summary>
    /// <returns>The beginnings of its messages, and "next" if the game goes on.</returns>
    private List<string> Start(int frames = 30000, Action? onStarted = null, Action? onMessage = null)
    {
        _proxy.Requests.Clear();
        PathUtils.PersistentPathDict.Clear();
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        onStarted?.Invoke();
        var hasQuit = false;
        Action onQuit = () => hasQuit = true;
        Device.Quitting += onQuit;
        var messages = new List<string>();
        MainGame._current!.StartGame();
        MyMessageBoxPart? answered = null;
        for (var i = 0; i < frames && !hasQuit; i++)
        {
            GameLoop.Step(0.02);
            Thread.Sleep(1);
            if (UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box) && box != answered)
            {
                answered = box;
                onMessage?.Invoke();
                var text = box.HintText_Label.Text;
                messages.Add(string.Join(' ', text[(text.IndexOf(']') + 1)..].Split('.', ':')[0].Split(' ')
                    .Take(text.Contains("newer version") ? 4 : 6)));
                box.OkBtn.OnClick!(box.OkBtn.Host);
            }
            if (UIManager.Instance.TryGetUI<UserLogin>(out _) || UIManager.Instance.TryGetUI<LoadingGame>(out _))
            {
                // A panel that is only hidden would appear again with the login.
                var isHidden = UIManager.Instance.TryGetUI<CheckingUpdateGame>(out var otherFiles) && !otherFiles.Host.ActiveInHierarchy;
                messages.Add(UIManager.Instance.TryGetUI<UpdateGame>(out _) ? "the update panel is still open" : isHidden
                    ? "the start panel is only hidden"
                    : "next");
                break;
            }
        }
        Device.Quitting -= onQuit;
        GameHost.End();
        return messages;
    }

    private IEnumerable<string> GetDownloads() => _proxy.Requests.Select(static request => request.Split('?')[0].TrimStart('/'))
        .Where(static file => !file.EndsWith(".xml") && !file.EndsWith("main.txt")).Order(StringComparer.Ordinal);

    private void WriteRelease(string folder, int code, params (string Name, byte[] Bytes)[] files)
    {
        foreach (var (name, bytes) in files)
            Write($"{folder}/{name.Replace('\\', '/')}", bytes);
        var lines = files.Select(static file =>
        {
            var fingerprint = FileFingerprint.Of(file.Bytes);
            return $"<File Name=\"{file.Name}\" FileSize=\"{fingerprint.Size}\" CRC32=\"{fingerprint.Crc32}\" "
                + $"SHA256=\"{fingerprint.Sha256}\"/>";
        });
        var release = $"VerCode=\"{code}\" World=\"{_world}\" WorldTime=\"{_worldTime}\"";
        Write(folder + "/index.xml", SignedList.Sign(Encoding.UTF8.GetBytes($"<Files {release}>{string.Concat(lines)}</Files>"),
            "index.xml", _key));
        Write(folder + "/version.xml", Encoding.UTF8.GetBytes(
            $"<Version URL=\"{_proxy.Address}\"><Info versionurl=\"{_proxy.Address}\" bakurl=\"{_proxy.Address}\"/>" +
            $"<PackageType IsMiniPack=\"false\"/><Resource {release}/><Application VerCode=\"{_program}\"/>" +
            $"<AppLevelUp VerCode=\"{_revision}\" isOpen=\"1\" msg=\"The makers say\"/></Version>"));
    }

    private static byte[] CreateKey()
    {
        using var pair = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var key = pair.ExportParameters(includePrivateParameters: true);
        return [.. key.D!, .. key.Q.X!, .. key.Q.Y!];
    }

    private void Write(string name, byte[] bytes)
    {
        var path = Path.Combine(_root, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }
}
