using Dawnmere.Engine;
using Dawnmere.Protocol;
using Dawnmere.Realms.Content;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Maps that are missing, damaged or cannot be downloaded. The loading screen must not stay open forever.</summary>
public sealed class LoadingMapTests : IDisposable
{
    private const int Forest = 3;

    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName, _savedDataPath = Device.PersistentDataPath;
    private readonly SettingMapVO _map = ConfigSettings.GetSettingMapVOByCode(Forest)!;
    private readonly string _savedResName;

    public LoadingMapTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _savedResName = _map.ResName;
        Device.PersistentDataPath = _root + "/files";
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        GameInstance.Game.CurrentSession.roleData = new RoleData { MapCode = Forest };
    }

    public void Dispose()
    {
        LoadedMap.Clear();
        _map.ResName = _savedResName;
        Edition.Current = new Edition();
        Global.NetVersionXML = null;
        GameInstance.Game.CurrentSession.roleData = null;
        GameHost.End();
        GamePackage.WaitForLoads();
        Device.PersistentDataPath = _savedDataPath;
        PathUtils.PersistentPathDict.Clear();
        Directory.Delete(_root, recursive: true);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Full_disk_message_names_the_size_of_the_map(bool isDamaged)
    {
        using var server = Serve(new byte[100_000]);
        var path = _root + "/files/Map/far.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (isDamaged) File.WriteAllText(path, "half a file");
        File.CreateSymbolicLink(path + ".part", "/dev/full");
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
        Assert.Contains("98KB", WaitForMessage(0.002));
    }

    [Fact]
    public void Loading_screen_shows_the_default_image_if_its_own_is_missing()
    {
        var savedImage = _map.loadingImage;
        _map.loadingImage = "999";
        // Without an answer the loading screen stays open long enough to look at it.
        using var server = Serve([]);
        using var proxy = new FaultyProxy(new Uri(server.Address).Port) { IsSilent = true };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{proxy.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
        _map.loadingImage = savedImage;
        LoadingMap? screen = null;
        Wait(() => UIManager.Instance.TryGetUI(out screen) && screen.MapPic.ItsSizeWidth > 0);
        Assert.Equal(ConfigSettings.DefaultLoadingImage, screen!.MapPic.URL);
    }

    /// <summary>A small installation downloads a map only when a player goes there.</summary>
    [Fact]
    public void Missing_map_is_downloaded()
    {
        using var server = Serve(File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _savedResName)));
        Edition.Current = new Edition { Code = 1 };
        var loading = Game.MainGame._current!.StartTask(LoadedMap.Load(Forest));
        Wait(() => loading.IsDone);
        Assert.NotNull(Global.CurrentTerrainLoader);
    }

    /// <summary>Regression: the player was sent to the login with the message that the map was damaged.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Map_download_survives_a_short_interruption(bool comesBack)
    {
        using var server = Serve(File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _savedResName)));
        using var proxy = new FaultyProxy(new Uri(server.Address).Port) { IsSilent = true };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{proxy.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap);
        Wait(() => proxy.Requests.Any(static path => path.StartsWith("/Map/far.awb")));
        proxy.IsSilent = !comesBack;
        if (comesBack) Wait(static () => Global.CurrentTerrainLoader != null);
        else Assert.Contains("no network", WaitForMessage());
    }

    /// <summary>Regression: the player was sent to the login, although the server was available again at once.</summary>
    [Fact]
    public void Interrupted_map_download_resumes_where_it_stopped()
    {
        var mapFile = File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _savedResName));
        using var server = Serve(mapFile);
        using var proxy = new FaultyProxy(new Uri(server.Address).Port) { CutAfter = mapFile.Length / 2 + 1 };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{proxy.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap);
        Wait(static () => Global.CurrentTerrainLoader != null);
    }

    [Fact]
    public void Map_is_closed_if_its_loading_was_cancelled()
    {
        using var server = Serve(File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _savedResName)));
        Game.MainGame._current!.StartTask(LoadedMap.Load(Forest)).Stop();
        LoadedMap.Clear();
        // The cancelled task goes on loading the file. It has ended when the file has been loaded twice more.
        for (var i = 0; i < 2; i++)
        {
            var other = KyAssetBundleLoader.OpenAsync("Map/far.awb");
            Wait(() => other.IsDone);
            other.Result!.Unload(withLoadedAssets: true);
        }
        Assert.DoesNotContain(Bundle.AllOpen, static bundle => bundle.Name == "far.awb");
    }

    [Fact]
    public void Failed_loading_returns_to_the_login()
    {
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
        ((LoadingMap)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap)!).StopAllTasks();
        Assert.Contains("no network", WaitForMessage());
    }

    /// <summary>Replaces the map by another one that only the server has.</summary>
    private ContentServer Serve(byte[] mapFile)
    {
        Directory.CreateDirectory(_root + "/server/Map");
        File.WriteAllBytes(_root + "/server/Map/far.awb", mapFile);
        var fileElement = $"<File Name='Map/far.awb' FileSize='{mapFile.Length}' SHA256='{FileFingerprint.Of(mapFile).Sha256}'/>";
        DownloadedFiles.Use(XElement.Parse($"<Files>{fileElement}</Files>"), null);
        _map.ResName = "far.awb";
        var server = new ContentServer(_root + "/server");
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{server.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        return server;
    }

    private static void Wait(Func<bool> condition)
    {
        for (var i = 0; i < 5000 && !condition(); i++)
        {
            GameLoop.Step(0.02);
            Thread.Sleep(i < 200 ? 1 : 16);
        }
        Assert.True(condition());
    }

    /// <param name="frameTime">Downloads fail after ten seconds of game time without data. So game time must pass slowly where a download
    /// has to succeed.</param>
    private static string WaitForMessage(double frameTime = 0.05)
    {
        MyMessageBoxPart? box = null;
        for (var i = 0; i < 5000 && !UIManager.Instance.TryGetUI(out box); i++)
        {
            GameLoop.Step(frameTime);
            Thread.Sleep(1);
        }
        Assert.True(UIManager.Instance.TryGetUI<UserLogin>(out _));
        return box!.HintText_Label.Text;
    }
}
