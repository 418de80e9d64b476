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
    private static readonly byte[] Old = Encoding.ASCII.GetBytes("old"), New = Encoding.ASCII.GetBytes("the new form");

    private static readonly byte[] OwnKey = File.ReadAllBytes(Path.Combine(GamePackage.Content, "../build/keys/module.private"));

    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly (string, string, string) _before = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);
    private readonly ContentServer _server;
    private readonly FaultyProxy _line;
    private int _program = 1, _revision = 1, _worldTime = 100;
    private string _world = "a world";
    private byte[] _key = OwnKey;

    public UpdateTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        var made = Device.StreamingAssetsPath;
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (_root + "/package", _root + "/downloads",
            _root + "/settings.json");
        foreach (var file in new[] { "UI", "LoadGame", "GameSite" }.SelectMany(folder =>
            Directory.GetFiles($"{made}/{folder}", "*", SearchOption.AllDirectories)).Concat(Directory.GetFiles(made)))
            Write("package/StreamingAssets/" + Path.GetRelativePath(made, file), File.ReadAllBytes(file));
        Directory.CreateDirectory(_root + "/server");
        _server = new ContentServer(_root + "/server");
        _line = new FaultyProxy(new Uri(_server.Address).Port);
        Release("package/StreamingAssets", 1, ("a.txt", Old), ("b/b.txt", Old));
        Release("server", 1, ("a.txt", Old), ("b/b.txt", Old));
    }

    public void Dispose()
    {
        GameHost.End();
        _line.Dispose();
        _server.Dispose();
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = _before;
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
        Assert.Empty(Fetched());
        Assert.DoesNotContain(_line.Requests, static request => request.Contains("index.xml"));

        Release("server", 2, ("a.txt", Old), ("b/b.txt", New), ("c/d.txt", New));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["b/b.txt", "c/d.txt"], Fetched());
        Assert.Equal(New, File.ReadAllBytes(_root + "/downloads/b/b.txt"));
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());
        Assert.DoesNotContain(_line.Requests, static request => request.Contains("index.xml"));

        Release("server", 3, ("a.txt", New), ("c\\d.txt", New));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["a.txt"], Fetched());
        Assert.Equal([true, false, true], new[] { "a.txt", "b/b.txt", "c/d.txt" }
            .Select(static file => DownloadedFiles.Find(file) != null));
    }

    [Fact]
    public void A_newer_package_replaces_older_downloads()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", New));
        Start();
        Release("package/StreamingAssets", 3, ("a.txt", Old), ("b/b.txt", Old));
        Release("server", 3, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        Assert.Null(DownloadedFiles.Find("a.txt"));

        Release("server", 4, ("a.txt", Old), ("b/b.txt", "newest"u8.ToArray()));
        Start();
        Assert.Equal(["b/b.txt"], Fetched());
        Assert.False(File.Exists(_root + "/downloads/a.txt"));
    }

    [Fact]
    public void Interrupted_download_resumes_where_it_stopped()
    {
        var large = new byte[1_000_000];
        new Random(1).NextBytes(large);
        _world = "another world";
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old), ("large.bin", large));
        _line.CutAfter = large.Length / 10; // each start tries twice
        for (var start = 1; start <= 4; start++)
        {
            Assert.Equal(["There is a newer", "A file did not arrive"], Start());
            Assert.False(File.Exists(_root + "/downloads/a.txt"));
        }
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(large, File.ReadAllBytes(DownloadedFiles.Find("large.bin")!));
        Assert.InRange(_line.Sent, large.Length, large.Length * 1.1);
    }

    [Theory]
    [InlineData("slow")]
    [InlineData("without ranges")]
    public void Poor_server_delivers_in_the_end(string server)
    {
        var large = new byte[300_000];
        new Random(1).NextBytes(large);
        Release("server", 2, ("a.txt", Old), ("b/b.txt", Old), ("large.bin", large));
        _line.CutAfter = large.Length / 3;
        Assert.Contains("A file did not arrive", Start());
        _line.CutAfter = int.MaxValue;
        var timeout = FileFetch.SilenceTimeout;
        if (server == "slow")
            (_line.Pause, FileFetch.SilenceTimeout) = (TimeSpan.FromSeconds(0.2), TimeSpan.FromSeconds(2));
        else
            _line.KnowsNoRanges = true;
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
    [InlineData("without a list", "The update server has no list", "next")]
    [InlineData("with an older list", "The update server has no list", "next")]
    [InlineData("without a file", "There is a newer", "A file did not arrive", "next")]
    [InlineData("with another file", "There is a newer", "A file did not arrive", "next")]
    [InlineData("full disk", "There is a newer", "The disk is full", "next")]
    public void Failed_update_leaves_the_installed_game_and_says_why(string server, params string[] expected)
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        Start();
        var list = File.ReadAllBytes(_root + "/server/index.xml");
        Release("server", 3, ("a.txt", "newest"u8.ToArray()), ("b/b.txt", New));
        if (server == "away")
            _server.Dispose();
        if (server == "silent")
            (_line.IsSilent, WebRequest.IdleTimeout) = (true, TimeSpan.FromSeconds(0.2));
        if (server == "dripping")
            (_line.Piece, _line.Pause, WebRequest.DocumentTimeout) = (1, TimeSpan.FromSeconds(0.1), TimeSpan.FromSeconds(0.5));
        if (server == "lost")
            Write("server/version.xml", "<html><body>Welcome to this hotel</body></html>"u8.ToArray());
        if (server == "without a list")
            File.Delete(_root + "/server/index.xml");
        if (server == "with an older list")
            Write("server/index.xml", list);
        if (server == "without a file")
            File.Delete(_root + "/server/b/b.txt");
        if (server == "with another file")
            Write("server/b/b.txt", "the new farm"u8.ToArray());
        if (server == "full disk")
        {
            Directory.CreateDirectory(_root + "/downloads/temp/update/b");
            File.CreateSymbolicLink(_root + "/downloads/temp/update/b/b.txt.part", "/dev/full");
        }
        Assert.Equal(expected, Start());
        Assert.Equal(New, File.ReadAllBytes(_root + "/downloads/a.txt"));
        Assert.Equal([true, false], new[] { "a.txt", "b/b.txt" }.Select(static file => DownloadedFiles.Find(file) != null));
        Assert.Contains("VerCode=\"2\"", File.ReadAllText(_root + "/downloads/version.xml"));
    }

    [Theory]
    [InlineData("another key")]
    [InlineData("no signature")]
    [InlineData("altered list")]
    [InlineData("signature of another list")]
    public void Server_without_the_right_signature_sends_no_files(string fault)
    {
        foreach (var (world, time, expected) in new[] { ("a world", 100, "next"),
            ("another world", 200, "Your friend’s game is newer than"), ("an old world", 50, "Your friend’s game is older than") })
        {
            _world = world;
            _worldTime = time;
            _key = fault == "another key" ? StrangersKey() : OwnKey;
            Release("server", 2, ("a.txt", New), ("b/b.txt", Old), ("main.txt", [2]), (ScriptModuleLoader.ModuleName, [3]));
            var list = File.ReadAllText(_root + "/server/index.xml");
            if (fault == "no signature") list = list[..list.IndexOf("<!--")];
            if (fault == "altered list") list = list.Replace("b/b.txt", "b/c.txt");
            if (fault == "signature of another list")
                list = Encoding.UTF8.GetString(SignedList.Sign(Encoding.UTF8.GetBytes(list[..list.IndexOf("<!--")]), "ZIPIndex.xml",
                    OwnKey));
            Write("server/index.xml", Encoding.UTF8.GetBytes(list));
            Assert.Equal([expected], Start());
            Assert.Empty(Fetched());
            Assert.DoesNotContain(_line.Requests, static request => request.Contains("main.txt"));
            Assert.Empty(Directory.Exists(_root + "/downloads")
                ? Directory.GetFiles(_root + "/downloads", "*", SearchOption.AllDirectories) : []);
        }
    }

    [Fact]
    public void Server_that_is_older_than_the_installed_game_sends_no_files()
    {
        Release("package/StreamingAssets", 5, ("a.txt", Old), ("b/b.txt", Old));
        Release("server", 4, ("a.txt", New), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        (_world, _worldTime) = ("an old world", 50);
        Release("server", 4, ("a.txt", New), ("b/b.txt", Old));
        Assert.Equal(["Your friend’s game is older than"], Start());
        Assert.Empty(Fetched());
    }

    /// <summary>An update must not keep players out of their own world, whose server has the files of the package.</summary>
    [Fact]
    public void Updated_game_still_plays_in_the_world_of_its_package()
    {
        _world = "another world";
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        Assert.Equal(["There is a newer", "next"], Start());
        _world = "a world";
        Release("server", 1, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        Assert.Null(DownloadedFiles.Find("a.txt"));

        // A friend may have either of the two.
        (_world, _key) = ("another world", StrangersKey());
        Release("server", 9, ("a.txt", New), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find("a.txt")!));
    }

    [Theory]
    [InlineData("/index.xml", "There is a newer", "next")]
    [InlineData("/a.txt", "There is a newer", "There is a newer", "next")]
    public void Release_that_changes_during_the_update_is_fetched_as_it_is_then(string path, params string[] expected)
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        _line.Requested = asked =>
        {
            if (asked != path) return;
            _line.Requested = null;
            Release("server", 3, ("a.txt", "the third form"u8.ToArray()), ("b/b.txt", Old));
        };
        Assert.Equal(expected, Start());
        Assert.Equal("the third form", File.ReadAllText(DownloadedFiles.Find("a.txt")!));
    }

    /// <summary>The last start is killed after all files have come, before they are in their places.</summary>
    [Fact]
    public void Start_that_is_killed_at_any_moment_leaves_a_game_that_starts()
    {
        var files = Enumerable.Range(0, 8).Select(static i => ($"f{i}.txt", Encoding.ASCII.GetBytes($"form {i}"))).ToArray();
        Release("server", 2, files);
        for (var frames = 1; frames < 60; frames += 3)
            Start(frames);
        Assert.Equal("next", Start()[^1]);
        Assert.All(files, static file => Assert.Equal(file.Item2, File.ReadAllBytes(DownloadedFiles.Find(file.Item1)!)));

        Directory.CreateDirectory(_root + "/downloads/temp/update");
        foreach (var file in new[] { "f3.txt", "index.xml", "version.xml" })
            File.Move($"{_root}/downloads/{file}", $"{_root}/downloads/temp/update/{file}");
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());
        Assert.Equal("form 3", File.ReadAllText(DownloadedFiles.Find("f3.txt")!));
    }

    [Fact]
    public void Question_before_the_update_comes_again_until_it_is_answered()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        var boxes = 0;
        Assert.Equal(["There is a newer", "Do you want to leave Dawnmere?", "There is a newer", "next"], Start(asked: () =>
        {
            if (++boxes < 3 && UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box)) box.CloseBtn.OnClick!(box.CloseBtn.Host);
        }));
    }

    [Fact]
    public void Update_from_a_friend_who_leaves_goes_on_when_he_is_back()
    {
        // A wrong port may belong to another program.
        Write("server/version.xml", "<html><body>Welcome to this router</body></html>"u8.ToArray());
        Assert.Equal(["There is no world of Dawnmere"], Start(begun: () => HostStatus.Enter(_line.Address)));
        foreach (var (code, path) in new[] { (2, "/SV1Login/version.xml"), (3, "/index.xml"), (4, "/a.txt") })
        {
            var form = Encoding.ASCII.GetBytes($"form {code}");
            Release("server", code, ("a.txt", form), ("b/b.txt", form));
            _line.EndsAt = path;
            Assert.Equal(["There is a newer", "next"], Start(begun: () => HostStatus.Enter(_line.Address, () =>
            {
                _line.Return();
                return Task.FromResult(true);
            }, opensItself: true)));
            Assert.All(["a.txt", "b/b.txt"], file => Assert.Equal(form, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
        }
    }

    [Fact]
    public void Player_hears_when_the_server_gets_another_world()
    {
        Start();
        Assert.False(HasOther());
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        Assert.False(HasOther());
        _world = "another world";
        Release("server", 3, ("a.txt", New), ("b/b.txt", Old));
        Assert.True(HasOther());
        _server.Dispose();
        Assert.False(HasOther());

        bool HasOther()
        {
            var hasOther = false;
            GameHost.Start("en");
            var look = MainGame._current!.StartTask(UpdateGame.LookForNewer(() => hasOther = true));
            while (!look.IsDone)
                GameLoop.Step(0.01);
            GameHost.End();
            return hasOther;
        }
    }

    [Fact]
    public void Damaged_download_comes_again_with_the_next_start()
    {
        const string Land = "Map/far.awb";
        var whole = File.ReadAllBytes(Directory.GetFiles(_before.Item1 + "/StreamingAssets/Map", "*.awb")[0]);
        Release("server", 2, ("a.txt", Old), ("b/b.txt", Old), (Land, whole));
        Start();
        File.WriteAllBytes(DownloadedFiles.Find(Land)!, [.. whole.Select(static part => (byte)~part)]);
        Assert.Null(KyAssetBundleLoader.Open(Land));
        Assert.Equal("next", Start()[^1]);
        Assert.Equal([Land], Fetched());
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());
    }

    [Fact]
    public void Player_who_cannot_write_to_the_folder_reads_its_name()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        File.WriteAllBytes(_root + "/downloads", []);
        Assert.Contains("The game cannot keep files in", Start());
    }

    [Fact]
    public void File_names_from_the_server_may_have_any_character_but_never_leave_the_folder()
    {
        string[] names = ["x#1.txt", "b/what?.txt", "%41 1+1.txt"];
        string[] refused = ["../outside.txt", "..\\outside.txt", "b/../../outside.txt", "/tmp/outside.txt", "C:outside.txt",
            "b/.. /outside.txt", "b/nul.txt", "Com1"];
        Release("server", 2, [.. names.Select(static name => (name, New))]);
        Write("server/outside.txt", New);
        var list = XElement.Parse(File.ReadAllBytes(_root + "/server/index.xml"))!;
        foreach (var name in refused) list.Add(FileListEntry(name, New));
        Write("server/index.xml", SignedList.Sign(Encoding.UTF8.GetBytes(list.ToString()!), "index.xml", OwnKey));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.All(names, static file => Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
        Assert.Equal(names.Length, Fetched().Count());
        Assert.Empty(Directory.GetFiles(_root, "outside.txt", SearchOption.TopDirectoryOnly));

        static XElement FileListEntry(string name, byte[] bytes)
        {
            var entry = new XElement("File");
            entry.SetAttribute("Name", name);
            entry.SetAttribute("FileSize", $"{bytes.Length}");
            entry.SetAttribute("SHA256", FileFingerprint.Of(bytes).Sum);
            return entry;
        }
    }

    /// <summary>A guest gets no link to a program, because it could come from anybody.</summary>
    [Theory]
    [InlineData(2, false, "The makers say[-]")]
    [InlineData(2, true, "Your friend’s game is newer than")]
    [InlineData(1, true, "There is a newer")]
    public void Release_for_a_newer_program_is_not_fetched(int revision, bool isGuest, string expected)
    {
        _revision = revision;
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        Assert.Equal(expected, Start(begun: () =>
        {
            if (isGuest) HostStatus.Enter(_line.Address);
        })[0]);
        Assert.Equal(revision == 1, DownloadedFiles.Find("a.txt") != null);
    }

    [Fact]
    public void Update_without_an_image_is_installed_and_completed_by_the_next_start()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old), ("c.jpg", New));
        File.Delete(_root + "/server/c.jpg");
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal([true, false], new[] { "a.txt", "c.jpg" }.Select(static file => DownloadedFiles.Find(file) != null));
        Write("server/c.jpg", New);
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["c.jpg"], Fetched());
    }

    [Fact]
    public void Small_package_gets_its_files_in_packs()
    {
        var package = Device.StreamingAssetsPath;
        var first = Directory.GetFiles(package, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(package, file))
            .Where(static file => !file.StartsWith('.') && file is not ("b/b.txt" or "index.xml" or "version.xml"));
        string[] lands = ["Audio/Map/Forest.awb", "Audio/Map/Town.awb", "Audio/Map/Wild.awb", "Map/forest.awb", "Map/meadow.awb",
            "Map/town.awb"];
        Release("package/StreamingAssets", 2, [.. first.Select(file => (file, File.ReadAllBytes(Path.Combine(package, file)))),
            ("b/b.txt", New), .. lands.Select(static land => (land, Old))]);
        var release = new PackedRelease(_root + "/release", GamePackage.Content);
        release.BuildIfNeeded(package);
        Device.DataPath = release.InstallFolder;
        Directory.Delete(_root + "/server", recursive: true);
        Directory.Move(release.ServerFolder, _root + "/server");
        Assert.False(File.Exists(PathUtils.SteamingAssetsBundlePath("b/b.txt")));
        // The nearest map comes first, with its music, and none before the login but the town.
        Assert.Equal(["lands_02.zip", "lands_03.zip"],
            XElement.Parse(File.ReadAllBytes(_root + "/server/ZIP/ZIPIndex.xml"))!.ElementsList("File")
            .Select(static pack => pack.GetAttributeStr("FileName")));
        Assert.Equal(["Audio/Map/Wild.awb", "Map/meadow.awb", "Audio/Map/Forest.awb", "Map/forest.awb"],
            XElement.Parse(File.ReadAllBytes(_root + "/server/ZIP/ZIPFilesIndex.xml"))!.Elements()
                .Select(static file => file.GetAttributeStr("FileName")));

        // A friend with the same world cannot complete it.
        var list = File.ReadAllBytes(_root + "/server/index.xml");
        Write("server/index.xml", list[..^1]);
        Assert.Equal(["Your game is not complete yet"], Start());
        Assert.Empty(Fetched());
        Write("server/index.xml", list);

        Assert.Equal(["next"], Start());
        Assert.All(Fetched(), static file => Assert.StartsWith("ZIP/", file));
        Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());

        // The player cleans up.
        DownloadedFiles.DeleteAll();
        Assert.Equal(["next"], Start());
        Assert.Contains("ZIP/files_0.zip", Fetched());
        Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));

        // A pack with wrong files: the right ones come one by one.
        DownloadedFiles.DeleteAll();
        Write("made/AgeTip.txt", new byte[100_000]);
        Write("made/more.txt", new byte[100_000]);
        new ZipFloClass().ZipFile(_root + "/made", _root + "/server/ZIP/files_0.zip");
        var packs = XElement.Parse(File.ReadAllBytes(_root + "/server/ZIPIndex.xml"))!;
        var changed = FileFingerprint.Of(File.ReadAllBytes(_root + "/server/ZIP/files_0.zip"));
        packs.Element("File")!.SetAttribute("FileSize", $"{changed.Size}");
        packs.Element("File")!.SetAttribute("CRC32", changed.Checksum);
        Write("server/ZIPIndex.xml", SignedList.Sign(Encoding.UTF8.GetBytes(packs.ToString()!), "ZIPIndex.xml", OwnKey));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Contains("AgeTip.txt", Fetched());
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
        foreach (var (done, shown) in new[] { (250, "50"), (302, "100") })
        {
            screen.DownloadedSize = done;
            screen.UpdateFileProgress();
            Assert.Equal(shown, screen.CurrJinDu.text);
        }
    }

    [Fact]
    public void Server_has_every_file_of_its_list()
    {
        Device.DataPath = _before.Item1;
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
    private List<string> Start(int frames = 5000, Action? begun = null, Action? asked = null)
    {
        _line.Requests.Clear();
        PathUtils.PersistentPathDict.Clear();
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        begun?.Invoke();
        var quit = false;
        Action end = () => quit = true;
        Device.Quitting += end;
        var said = new List<string>();
        MainGame._current!.StartGame();
        MyMessageBoxPart? answered = null;
        for (var i = 0; i < frames && !quit; i++)
        {
            GameLoop.Step(0.02);
            Thread.Sleep(1);
            if (UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box) && box != answered)
            {
                answered = box;
                asked?.Invoke();
                var text = box.HintText_Label.Text;
                said.Add(string.Join(' ', text[(text.IndexOf(']') + 1)..].Split('.', ':')[0].Split(' ')
                    .Take(text.Contains("newer version") ? 4 : 6)));
                box.OkBtn.OnClick!(box.OkBtn.Host);
            }
            if (UIManager.Instance.TryGetUI<UserLogin>(out _) || UIManager.Instance.TryGetUI<LoadingGame>(out _))
            {
                // What is only hidden comes back with the login.
                var isHidden = UIManager.Instance.TryGetUI<CheckingUpdateGame>(out var first) && !first.Host.ActiveInHierarchy;
                said.Add(UIManager.Instance.TryGetUI<UpdateGame>(out _) ? "the update stays in sight" : isHidden
                    ? "the first picture comes back" : "next");
                break;
            }
        }
        Device.Quitting -= end;
        GameHost.End();
        return said;
    }

    private IEnumerable<string> Fetched() => _line.Requests.Select(static request => request.Split('?')[0].TrimStart('/'))
        .Where(static file => !file.EndsWith(".xml") && !file.EndsWith("main.txt")).Order(StringComparer.Ordinal);

    private void Release(string folder, int code, params (string Name, byte[] Bytes)[] files)
    {
        foreach (var (name, bytes) in files)
            Write($"{folder}/{name.Replace('\\', '/')}", bytes);
        var lines = files.Select(static file => (file.Name, Form: FileFingerprint.Of(file.Bytes))).Select(static file =>
            $"<File Name=\"{file.Name}\" FileSize=\"{file.Form.Size}\" CRC32=\"{file.Form.Checksum}\" SHA256=\"{file.Form.Sum}\"/>");
        var release = $"VerCode=\"{code}\" World=\"{_world}\" WorldTime=\"{_worldTime}\"";
        Write(folder + "/index.xml", SignedList.Sign(Encoding.UTF8.GetBytes($"<Files {release}>{string.Concat(lines)}</Files>"),
            "index.xml", _key));
        Write(folder + "/version.xml", Encoding.UTF8.GetBytes(
            $"<Version URL=\"{_line.Address}\"><Info versionurl=\"{_line.Address}\" bakurl=\"{_line.Address}\"/><PackageType IsMiniPack=\"false\"/>" +
            $"<Resource {release}/><Application VerCode=\"{_program}\"/><AppLevelUp VerCode=\"{_revision}\" isOpen=\"1\" msg=\"The makers say\"/></Version>"));
    }

    private static byte[] StrangersKey()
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
