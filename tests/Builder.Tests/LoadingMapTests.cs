using Dawnmere.Engine;
using Dawnmere.Protocol;
using Dawnmere.Realms.Content;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>A land that cannot be entered: nobody waits before it for ever.</summary>
public sealed class LoadingMapTests : IDisposable
{
    private const int Forest = 3;

    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName, _files = Device.PersistentDataPath;
    private readonly SettingMapVO _land = ConfigSettings.GetSettingMapVOByCode(Forest)!;
    private readonly string _resource;

    public LoadingMapTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _resource = _land.ResName;
        Device.PersistentDataPath = _root + "/files";
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        GameInstance.Game.CurrentSession.roleData = new RoleData { MapCode = Forest };
    }

    public void Dispose()
    {
        LoadedMap.Clear();
        _land.ResName = _resource;
        Edition.Current = new Edition();
        Global.NetVersionXML = null;
        GameInstance.Game.CurrentSession.roleData = null;
        GameHost.End();
        Device.PersistentDataPath = _files;
        PathUtils.PersistentPathDict.Clear();
        Directory.Delete(_root, recursive: true);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_land_that_has_no_room_on_the_disk_says_how_much_it_needs(bool isDamaged)
    {
        using var server = Serve(new byte[100_000]);
        var place = _root + "/files/Map/far.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(place)!);
        if (isDamaged) File.WriteAllText(place, "half a file");
        File.CreateSymbolicLink(place + ".part", "/dev/full");
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
        Assert.Contains("98KB", WaitForMessage());
    }

    [Fact]
    public void A_land_whose_picture_does_not_come_has_the_one_for_any()
    {
        var picture = _land.loadingImage;
        _land.loadingImage = "999";
        // Without an answer the screen stays as long as it takes to look at it.
        using var server = Serve([]);
        using var line = new FaultyProxy(new Uri(server.Address).Port) { IsSilent = true };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{line.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
        _land.loadingImage = picture;
        LoadingMap? screen = null;
        Wait(() => UIManager.Instance.TryGetUI(out screen) && screen.MapPic.ItsSizeWidth > 0);
        Assert.Equal(ConfigSettings.DefaultLoadingImage, screen!.MapPic.URL);
    }

    /// <summary>A small installation looks for it only when somebody goes there.</summary>
    [Fact]
    public void A_land_that_is_lost_is_fetched()
    {
        using var server = Serve(File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _resource)));
        Edition.Current = new Edition { Code = 1 };
        var loading = Game.MainGame._current!.StartTask(LoadedMap.Load(Forest));
        Wait(() => loading.IsDone);
        Assert.NotNull(Global.CurrentTerrainLoader);
    }

    /// <summary>He was sent to the login, and read that the land was damaged.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_waits_for_a_land_outlasts_a_break_of_the_line(bool comesBack)
    {
        using var server = Serve(File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _resource)));
        using var line = new FaultyProxy(new Uri(server.Address).Port) { IsSilent = true };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{line.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap);
        Wait(() => line.Requests.Any(static path => path.StartsWith("/Map/far.awb")));
        line.IsSilent = !comesBack;
        if (comesBack) Wait(static () => Global.CurrentTerrainLoader != null);
        else Assert.Contains("no network", WaitForMessage());
    }

    /// <summary>He was sent to the login, though the server was there again at once.</summary>
    [Fact]
    public void A_land_whose_line_breaks_off_half_way_goes_on_from_there()
    {
        var land = File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _resource));
        using var server = Serve(land);
        using var line = new FaultyProxy(new Uri(server.Address).Port) { CutAfter = land.Length / 2 + 1 };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{line.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap);
        Wait(static () => Global.CurrentTerrainLoader != null);
    }

    [Fact]
    public void A_land_that_comes_when_nobody_waits_for_it_any_more_is_closed()
    {
        using var server = Serve(File.ReadAllBytes(PathUtils.SteamingAssetsBundlePath("Map/" + _resource)));
        Game.MainGame._current!.StartTask(LoadedMap.Load(Forest)).Stop();
        LoadedMap.Clear();
        // It comes with the first of these.
        for (var i = 0; i < 2; i++)
        {
            var other = KyAssetBundleLoader.OpenAsync("Map/far.awb");
            Wait(() => other.IsDone);
            other.Result!.Unload(withLoadedAssets: true);
        }
        Assert.DoesNotContain(Bundle.AllOpen, static bundle => bundle.Name == "far.awb");
    }

    [Fact]
    public void A_land_that_stops_on_the_way_leads_back_to_the_login()
    {
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
        ((LoadingMap)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap)!).StopAllTasks();
        Assert.Contains("no network", WaitForMessage());
    }

    /// <summary>The land is another one, which only the server has.</summary>
    private ContentServer Serve(byte[] land)
    {
        Directory.CreateDirectory(_root + "/server/Map");
        File.WriteAllBytes(_root + "/server/Map/far.awb", land);
        DownloadedFiles.Use(XElement.Parse($"<Files><File Name='Map/far.awb' FileSize='{land.Length}' SHA256='{FileFingerprint.Of(land).Sum}'/></Files>"), null);
        _land.ResName = "far.awb";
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

    private static string WaitForMessage()
    {
        MyMessageBoxPart? box = null;
        for (var i = 0; i < 1000 && !UIManager.Instance.TryGetUI(out box); i++)
        {
            GameLoop.Step(0.05);
            Thread.Sleep(1);
        }
        Assert.True(UIManager.Instance.TryGetUI<UserLogin>(out _));
        return box!.HintText_Label.Text;
    }
}
