using System.Text;
using Dawnmere.Engine;
using Dawnmere.Realms.Content;
using Dawnmere.Widgets;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The game starts, finds a newer version on the realm's server of files, and fetches it.</summary>
public sealed class UpdateTests : IDisposable
{
    private static readonly byte[] Old = Encoding.ASCII.GetBytes("old"), New = Encoding.ASCII.GetBytes("the new form");

    private static readonly byte[] OwnKey = File.ReadAllBytes(Path.Combine(GamePackage.Content, "../build/keys/module.private"));

    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly (string, string, string) _before = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);
    private readonly ContentServer _server;
    private readonly FaultyProxy _line;
    private int _program = 1, _generation = 1;
    private DateTime _signed = new(2026, 1, 5, 0, 0, 0, DateTimeKind.Utc);
    private bool _isFriends;

    public UpdateTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        var made = Device.StreamingAssetsPath;
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (_root + "/package", _root + "/downloads", _root + "/settings.json");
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
    public void Only_what_changed_is_fetched_and_only_once()
    {
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());
        Assert.Equal(["next"], Start());
        Assert.DoesNotContain(_line.Requests, static request => request.Contains("index.xml"));

        Release("server", 2, ("a.txt", Old), ("b/b.txt", New), ("c/d.txt", New));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["b/b.txt"], Fetched()); // the other one is the same file
        Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));
        Assert.Null(DownloadedFiles.Find("a.txt"));
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());

        Release("server", 3, ("a.txt", Old), ("b/b.txt", New), ("c/d.txt", Old), ("c/new.txt", [1]));
        Write("server/index.xml", Encoding.UTF8.GetBytes(File.ReadAllText(_root + "/server/index.xml").Replace("c/", "c\\")));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["c/d.txt", "c/new.txt"], Fetched());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_newer_package_stands_before_what_was_downloaded_for_the_older_one(int program)
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        Assert.Equal(["There is a newer", "next"], Start());
        _program = program;
        Release("package/StreamingAssets", 3, ("a.txt", Old), ("b/b.txt", Old));
        Release("server", 3, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        Assert.Null(DownloadedFiles.Find("a.txt"));
    }

    /// <summary>Each start gets one tenth of the file, twice, before the line breaks.</summary>
    [Fact]
    public void A_broken_download_goes_on_where_it_stopped()
    {
        var large = new byte[1_000_000];
        new Random(1).NextBytes(large);
        Release("server", 2, ("a.txt", Old), ("b/b.txt", Old), ("large.bin", large));
        _line.CutAfter = large.Length / 10;
        for (var start = 1; start <= 4; start++)
            Assert.Equal(["There is a newer", "A file did not arrive"], Start());
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(large, File.ReadAllBytes(DownloadedFiles.Find("large.bin")!));
        Assert.InRange(_line.Sent, large.Length, large.Length * 1.1);
    }

    [Theory]
    [InlineData("slow")]
    [InlineData("without ranges")]
    public void A_poor_server_delivers_in_the_end(string server)
    {
        var large = new byte[300_000];
        new Random(1).NextBytes(large);
        Release("server", 2, ("a.txt", Old), ("b/b.txt", Old), ("large.bin", large));
        _line.CutAfter = large.Length / 3;
        Assert.Equal("A file did not arrive", Start()[^1]);
        _line.CutAfter = int.MaxValue;
        var longest = FileFetch.LongestSilence;
        if (server == "slow")
            (_line.Pause, FileFetch.LongestSilence) = (TimeSpan.FromSeconds(0.2), TimeSpan.FromSeconds(2));
        else
            _line.KnowsNoRanges = true;
        Assert.Equal("next", Start()[^1]);
        FileFetch.LongestSilence = longest;
        Assert.Equal(large, File.ReadAllBytes(DownloadedFiles.Find("large.bin")!));
    }

    [Theory]
    [InlineData("away", "The update server cannot be reached")]
    [InlineData("silent", "The update server does not answer")]
    [InlineData("dripping", "The update server does not answer")]
    [InlineData("lost", "The update server cannot be reached")]
    [InlineData("without a list", "The update server has no list")]
    [InlineData("without a file", "A file did not arrive")]
    [InlineData("with another file", "A file did not arrive")]
    public void A_bad_server_ends_in_a_message(string server, string message)
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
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
        if (server == "without a file")
            File.Delete(_root + "/server/a.txt");
        if (server == "with another file")
            Write("server/a.txt", "the new farm"u8.ToArray());
        Assert.Equal(message, Start()[^1]);
        Assert.Null(DownloadedFiles.Find("a.txt"));
    }

    [Fact]
    public void A_world_that_is_renewed_while_its_files_come_is_fetched_as_it_is_then()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        var isRenewed = false;
        Assert.Equal(["There is a newer", "There is a newer", "next"], Start(asked: () =>
        {
            if (!isRenewed) Release("server", 3, ("a.txt", "the third form"u8.ToArray()), ("b/b.txt", Old));
            isRenewed = true;
        }));
        Assert.Equal("the third form", File.ReadAllText(DownloadedFiles.Find("a.txt")!));
    }

    /// <summary>They would fill the disk.</summary>
    [Theory]
    [InlineData("2000000000", "next")] // no file is so long: it is none of this world
    [InlineData("", "next")]
    [InlineData("200000000", "The update server has no list")]
    public void A_list_without_an_end_is_refused(string size, string expected)
    {
        Release("server", 2, ("a.txt", Old), ("b/b.txt", Old));
        var files = string.Concat(Enumerable.Range(0, 9).Select(i => $"<File Name=\"{i}.awb\" FileSize=\"{size}\" CRC32=\"{i}\"/>"));
        Write("server/index.xml", Encoding.UTF8.GetBytes(File.ReadAllText(_root + "/server/index.xml").Replace("</Files>", files + "</Files>")));
        Assert.Equal([expected], Start());
        Assert.Empty(Fetched());
    }

    /// <summary>Who has clicked beside the question wants no end.</summary>
    [Fact]
    public void Only_who_says_so_leaves_before_the_update()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        var boxes = 0;
        Assert.Equal(["There is a newer", "Do you want to leave Dawnmere?", "There is a newer", "next"], Start(asked: () =>
        {
            if (++boxes < 3 && UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box)) box.CloseBtn.OnClick!(box.CloseBtn.Host);
        }));
    }

    /// <summary>Its files come from whoever opens it next.</summary>
    [Fact]
    public void A_friends_world_that_ends_is_waited_for()
    {
        // Whoever has mistaken its port may find something else there, and need not look at his network.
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
    public void Who_stays_while_the_world_is_updated_hears_of_it()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        Start();
        Assert.False(IsOther());
        Release("server", 3, ("a.txt", Old), ("b/b.txt", Old));
        Assert.True(IsOther());
        _server.Dispose();
        Assert.False(IsOther());

        bool IsOther()
        {
            var isOther = false;
            GameHost.Start("en");
            var look = MainGame._current!.StartTask(UpdateGame.LookForNewer(() => isOther = true));
            while (!look.IsDone)
                GameLoop.Step(0.01);
            GameHost.End();
            return isOther;
        }
    }

    /// <summary>The server has nothing newer.</summary>
    [Fact]
    public void A_damaged_download_comes_again_with_the_next_start()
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
    public void A_full_disk_loses_nothing()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        Start();
        var large = new byte[100_000];
        Release("server", 3, ("a.txt", large), ("b/b.txt", Old));
        var part = DownloadedFiles.Place(FileFingerprint.SumOf(large)) + ".part";
        File.CreateSymbolicLink(part, "/dev/full");
        Assert.Equal("The disk is full", Start()[^1]);
        File.Delete(part);
        Assert.Equal("next", Start()[^1]);
        Assert.Equal(large, File.ReadAllBytes(DownloadedFiles.Find("a.txt")!));
    }

    [Fact]
    public void Who_cannot_write_into_the_folder_reads_which()
    {
        Release("server", 2, ("a.txt", New), ("b/b.txt", Old));
        File.WriteAllBytes(_root + "/kept", []);
        Assert.Equal("The game cannot keep files in", Start()[^1]);
    }

    [Fact]
    public void A_start_that_is_ended_at_any_moment_leaves_a_game_that_starts()
    {
        var files = Enumerable.Range(0, 8).Select(static i => ($"f{i}.txt", Encoding.ASCII.GetBytes($"form {i}"))).ToArray();
        Release("server", 2, files);
        for (var frames = 1; frames < 60; frames += 3)
            Start(frames);
        Assert.Equal("next", Start()[^1]);
        Assert.All(files, static file => Assert.Equal(file.Item2, File.ReadAllBytes(DownloadedFiles.Find(file.Item1)!)));
    }

    [Fact]
    public void No_name_from_the_server_leaves_the_folder_or_replaces_what_the_game_keeps_there()
    {
        Write("downloads/ZIPIndex.xml", Old);
        Release("server", 2, ("a.txt", Old), ("b/b.txt", Old), ("c.txt", New), ("ZIPIndex.xml", New));
        var index = File.ReadAllText(_root + "/server/index.xml");
        foreach (var name in new[] { "../outside.txt", "..\\outside.txt", "b/../../outside.txt", "/tmp/outside.txt", "C:outside.txt", "./ZIPIndex.xml", "b/.. /outside.txt", "b/nul.txt", "Com1" })
            index = index.Replace("</Files>", $"<File Name=\"{name}\" FileSize=\"{New.Length}\" CRC32=\"{FileChecksum.Text(New)}\"/></Files>");
        Write("server/index.xml", Encoding.UTF8.GetBytes(index));
        Write("server/outside.txt", New);
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(["c.txt"], Fetched());
        Assert.Equal(Old, File.ReadAllBytes(_root + "/downloads/ZIPIndex.xml"));
        Assert.Empty(Directory.GetFiles(_root, "outside.txt", SearchOption.TopDirectoryOnly));
    }

    /// <summary>Signs that would end an address.</summary>
    [Fact]
    public void A_file_may_have_any_name()
    {
        Release("server", 2, ("x#1.txt", New), ("b/what?.txt", New), ("%41 1+1.txt", New));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.All(["x#1.txt", "b/what?.txt", "%41 1+1.txt"], static file => Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find(file)!)));
    }

    /// <summary>Panels need their scripts, and those of a friend are refused. What came from the makers of this game stays for the way home.</summary>
    [Fact]
    public void What_belongs_together_comes_together_or_not_at_all()
    {
        const string Panel = "UI/uiresources/prefabs/ui/friend.awb";
        (string, byte[])[] files = [("a.txt", New), ("b/b.txt", Old), (Panel, [1]), ("main.txt", [2]), (ScriptModuleLoader.ModuleName, [3])];
        _isFriends = true;
        Release("server", 2, files);
        Assert.Equal(["Your friend’s world differs from yours", "next"], Start());
        Assert.Equal(["a.txt"], Fetched());
        Assert.DoesNotContain(_line.Requests, static request => request.Contains("main.txt"));
        _isFriends = false;
        Release("server", 2, files);
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal([ScriptModuleLoader.ModuleName, Panel], Fetched());
        Assert.Equal([true, true, true], Seen());

        _isFriends = true;
        Release("server", 1, ("a.txt", Old), ("b/b.txt", Old));
        Start();
        Assert.Equal([false, false, false], Seen());
        _isFriends = false;
        Release("server", 2, files);
        Assert.Equal(["next"], Start());
        Assert.Equal([true, true, true], Seen());

        static IEnumerable<bool> Seen() => new[] { Panel, "main.txt", ScriptModuleLoader.ModuleName }.Select(static file => DownloadedFiles.Find(file) != null);
    }

    [Theory]
    [InlineData(true, 1, "next")]
    [InlineData(true, 2, "Your friend’s game is newer than")]
    [InlineData(true, 0, "Your friend’s game is older than")]
    [InlineData(false, 2, "The makers say[-]")]
    [InlineData(false, 0, "next")]
    public void Who_cannot_play_together_is_told_whose_game_is_too_old(bool isFriends, int generation, string expected)
    {
        _isFriends = isFriends;
        _generation = generation;
        Release("server", 1, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal([expected], Start());
    }

    /// <summary>Working copies count their versions each for themselves, and sign scripts that no other one would run.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(20)]
    public void Another_realm_has_its_own_files_and_leaves_none_of_them(int code)
    {
        Release("package/StreamingAssets", 5, ("a.txt", Old), ("b/b.txt", Old));
        Release("server", 5, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        _isFriends = true;
        Release("server", code, ("a.txt", Old), ("b/b.txt", Old), (ScriptModuleLoader.ModuleName, New));
        Assert.Equal(["next"], Start());
        Release("server", code, ("a.txt", New), ("b/b.txt", Old), (ScriptModuleLoader.ModuleName, New));
        Assert.Equal(["Your friend’s world differs from yours", "next"], Start());
        Assert.Equal(["a.txt"], Fetched());
        Release("server", 5, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        Assert.Null(DownloadedFiles.Find("a.txt"));
    }

    /// <summary>His server says whatever helps him: that he has nothing new, that his list is the one of the world that is meant, and he has made his files so that
    /// their CRCs are those of the right ones.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_strangers_world_leaves_nothing_in_the_next_one(bool hasSums)
    {
        (string, byte[])[] honest = [("a.txt", "the honest grocer"u8.ToArray()), ("b/b.txt", Old)];
        Release("server", 5, honest);
        var index = File.ReadAllText(_root + "/server/index.xml");
        var version = File.ReadAllText(_root + "/server/version.xml");
        byte[] forged = [.. honest[0].Item2];
        foreach (var (i, change) in new byte[] { 0x41, 0x06, 0x71, 0xDB, 0x01 }.Index()) forged[i] ^= change;
        Assert.Equal(FileChecksum.Text(honest[0].Item2), FileChecksum.Text(forged));

        _isFriends = true;
        Release("server", 1000, ("a.txt", forged), ("b/b.txt", Old));
        Write("server/version.xml", Encoding.UTF8.GetBytes(version.Replace("VerCode=\"5\"", "VerCode=\"1000\"")));
        if (!hasSums)
            Write("server/index.xml", Encoding.UTF8.GetBytes(System.Text.RegularExpressions.Regex.Replace(index, "SHA256=\"[^\"]*\"", "")));
        Start();
        Assert.Equal(forged, File.ReadAllBytes(DownloadedFiles.Find("a.txt")!));

        (_isFriends, var stranger) = (false, _root + "/stranger");
        Directory.Move(_root + "/server", stranger);
        Release("server", 5, honest);
        Write("server/index.xml", Encoding.UTF8.GetBytes(index));
        Write("server/version.xml", Encoding.UTF8.GetBytes(version));
        Assert.Equal(["There is a newer", "next"], Start());
        Assert.Equal(honest[0].Item2, File.ReadAllBytes(DownloadedFiles.Find("a.txt")!));
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());
        Assert.DoesNotContain(_line.Requests, static request => request.Contains("index.xml"));
    }

    /// <summary>The first time with the sum of a file that is meant to be replaced elsewhere, and then with none at all.</summary>
    [Fact]
    public void A_file_that_is_listed_twice_takes_no_other_ones_place()
    {
        (_isFriends, var honest) = (true, "the honest grocer"u8.ToArray());
        Release("server", 2, ("a.txt", Old), ("b/b.txt", Old), ("c.txt", honest));
        Write("server/c.txt", New);
        Write("server/index.xml", Encoding.UTF8.GetBytes(File.ReadAllText(_root + "/server/index.xml").Replace("</Files>", "<File Name=\"c.txt\"/></Files>")));
        Start();
        Release("server", 3, ("a.txt", honest), ("b/b.txt", Old));
        Start();
        Assert.Equal(honest, File.ReadAllBytes(DownloadedFiles.Find("a.txt")!));
    }

    /// <summary>Everybody may read a list that was signed once.</summary>
    [Fact]
    public void An_old_signature_brings_no_old_program()
    {
        const string Panel = "UI/uiresources/prefabs/ui/old.awb";
        Release("server", 6, ("a.txt", New), ("b/b.txt", Old), (Panel, [1]));
        _signed += TimeSpan.FromSeconds(1);
        Release("package/StreamingAssets", 1, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal(["Your friend’s world differs from yours", "next"], Start());
        Assert.Equal(["a.txt"], Fetched());
    }

    /// <summary>Scripts of today with panels of yesterday, for instance.</summary>
    [Fact]
    public void Nobody_leaves_out_a_part_of_what_was_signed()
    {
        var sum = new string('a', 64);
        var signature = Game.ContentPolicy.Sign([(ScriptModuleLoader.ModuleName, sum), ("main.txt", sum)], _signed, OwnKey);
        var module = $"<File Name=\"{ScriptModuleLoader.ModuleName}\" FileSize=\"1\" SHA256=\"{sum}\"/>";
        var rest = Convert.ToBase64String([.. Encoding.UTF8.GetBytes($"{sum} main.txt\n"), .. Convert.FromBase64String(signature)]);
        Assert.Equal(_signed, SignedAt(signature, module + module.Replace(ScriptModuleLoader.ModuleName, "main.txt")));
        Assert.Null(SignedAt(signature, module));
        Assert.Null(SignedAt(rest, module));
        Assert.Null(SignedAt(signature, module.Replace(ScriptModuleLoader.ModuleName, $"{ScriptModuleLoader.ModuleName}\n{sum} main.txt")));

        static DateTime? SignedAt(string signature, string files) => new FileIndex(XElement.Parse($"<Files Signed=\"{signature}\">{files}</Files>"), "").Signed;
    }

    [Fact]
    public void Who_renews_his_game_still_gets_a_friends_world_as_it_is()
    {
        _isFriends = true;
        Release("server", 5, ("a.txt", Old), ("b/b.txt", Old));
        Assert.Equal(["next"], Start());
        Release("package/StreamingAssets", 6, ("a.txt", New), ("b/b.txt", Old));
        Assert.Equal(["Your friend’s world differs from yours", "next"], Start());
        Assert.Equal(["a.txt"], Fetched());
        Assert.Equal(["next"], Start());
        Assert.DoesNotContain(_line.Requests, static request => request.Contains("index.xml"));
    }

    [Fact]
    public void A_small_installation_gets_its_files_in_packs()
    {
        var package = Device.StreamingAssetsPath;
        var first = Directory.GetFiles(package, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(package, file))
            .Where(static file => !file.StartsWith('.') && file is not ("b/b.txt" or "index.xml" or "version.xml"));
        string[] lands = ["Audio/Map/Forest.awb", "Audio/Map/Town.awb", "Audio/Map/Wild.awb", "Map/forest.awb", "Map/meadow.awb", "Map/town.awb"];
        Release("package/StreamingAssets", 2, [.. first.Select(file => (file, File.ReadAllBytes(Path.Combine(package, file)))),
            ("b/b.txt", New), .. lands.Select(static land => (land, Old))]);
        var release = new PackedRelease(_root + "/release");
        release.Make(package);
        Device.DataPath = release.Installation;
        Directory.Delete(_root + "/server", recursive: true);
        Directory.Move(release.Server, _root + "/server");
        Assert.False(File.Exists(PathUtils.SteamingAssetsBundlePath("b/b.txt")));
        // The nearest land comes first, with its music, and none before the login but the town.
        Assert.Equal(["lands_02.zip", "lands_03.zip"], XElement.Parse(File.ReadAllBytes(_root + "/server/ZIP/ZIPIndex.xml"))!.ElementsList("File")
            .Select(static pack => pack.GetAttributeStr("FileName")));
        Assert.Equal(["Audio/Map/Wild.awb", "Map/meadow.awb", "Audio/Map/Forest.awb", "Map/forest.awb"],
            XElement.Parse(File.ReadAllBytes(_root + "/server/ZIP/ZIPFilesIndex.xml"))!.Elements().Select(static file => file.GetAttributeStr("FileName")));

        // Without the list of files nobody knows what is in them: they wait for it.
        File.Move(_root + "/server/index.xml", _root + "/server/away");
        Start();
        Assert.Empty(Fetched());
        File.Move(_root + "/server/away", _root + "/server/index.xml");

        Assert.Equal(["next"], Start());
        Assert.All(Fetched(), static file => Assert.StartsWith("ZIP/", file));
        Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));
        Assert.Null(DownloadedFiles.Find("files_0.zip"));
        Assert.Equal(["next"], Start());
        Assert.Empty(Fetched());

        // Who cleans up begins anew.
        DownloadedFiles.DeleteAll();
        Assert.Equal(["next"], Start());
        // Tables that the start before was still reading may come alone, too.
        Assert.Contains("ZIP/files_0.zip", Fetched());
        Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));

        // What a pack has besides, or in another form than the server lists, stays in it. The others come once more.
        Write("made/b/b.txt", new byte[100_000]);
        Write("made/more.txt", new byte[100_000]);
        new ZipFloClass().ZipFile(_root + "/made", _root + "/server/ZIP/files_0.zip");
        var pack = File.ReadAllBytes(_root + "/server/ZIP/files_0.zip");
        Write("server/ZIPIndex.xml", Encoding.UTF8.GetBytes($"<Files><File Name=\"files_0.zip\" FileSize=\"{pack.Length}\" CRC32=\"{FileChecksum.Text(pack)}\"/></Files>"));
        LocalStorage.SetString("IsMiniPackZipUpdated", "false");
        Assert.Equal(["next"], Start());
        Assert.Equal(["ZIP/files_0.zip"], Fetched());
        Assert.Null(DownloadedFiles.Find("more.txt"));
        Assert.Equal(New, File.ReadAllBytes(DownloadedFiles.Find("b/b.txt")!));
    }

    /// <summary>While the last pack was unpacked it was empty again.</summary>
    [Fact]
    public void The_bar_is_full_once_all_has_come()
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

    /// <summary>The package as it is served: each file has its place and can be fetched.</summary>
    [Fact]
    public void The_server_has_every_file_that_it_lists()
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

    /// <summary>Starts the game and says yes to everything.</summary>
    /// <returns>How its messages began, and "next" when the start went on.</returns>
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
                said.Add(string.Join(' ', text[(text.IndexOf(']') + 1)..].Split('.', ':')[0].Split(' ').Take(text.Contains("newer version") ? 4 : 6)));
                box.OkBtn.OnClick!(box.OkBtn.Host);
            }
            if (UIManager.Instance.TryGetUI<UserLogin>(out _) || UIManager.Instance.TryGetUI<LoadingGame>(out _))
            {
                // What is only hidden comes back with the login.
                var isHidden = UIManager.Instance.TryGetUI<CheckingUpdateGame>(out var first) && !first.Host.ActiveInHierarchy;
                said.Add(UIManager.Instance.TryGetUI<UpdateGame>(out _) ? "the update stays in sight" : isHidden ? "the first picture comes back" : "next");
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
            Write($"{folder}/{name}", bytes);
        var sums = files.Select(static file => (file.Name, Sum: FileFingerprint.SumOf(file.Bytes))).ToArray();
        var lines = files.Zip(sums, static (file, listed) =>
            $"<File Name=\"{file.Name}\" FileSize=\"{file.Bytes.Length}\" CRC32=\"{FileChecksum.Text(file.Bytes)}\" SHA256=\"{listed.Sum}\"/>");
        Write(folder + "/index.xml", Encoding.UTF8.GetBytes($"<Files Signed=\"{(_isFriends ? "" : Game.ContentPolicy.Sign(sums, _signed, OwnKey))}\">{string.Concat(lines)}</Files>"));
        Write(folder + "/version.xml", Encoding.UTF8.GetBytes(
            $"<Version URL=\"{_line.Address}\"><Info versionurl=\"{_line.Address}\" bakurl=\"{_line.Address}\"/><PackageType IsMiniPack=\"false\"/>" +
            $"<Resource VerCode=\"{code}\" Index=\"{FileChecksum.Text(File.ReadAllBytes($"{_root}/{folder}/index.xml"))}\" " +
            $"SHA256=\"{FileFingerprint.SumOf(File.ReadAllBytes($"{_root}/{folder}/index.xml"))}\"/>" +
            $"<Application VerCode=\"{_program}\"/><AppLevelUp VerCode=\"{_generation}\" isOpen=\"1\" msg=\"The makers say\"/></Version>"));
    }

    private void Write(string name, byte[] bytes)
    {
        var path = Path.Combine(_root, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }
}
