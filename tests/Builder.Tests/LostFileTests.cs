using Dawnmere.Engine;
using Dawnmere.Protocol;
using Dawnmere.Realms.Content;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Lost and damaged files, which are downloaded again when the game needs them.</summary>
public sealed class LostFileTests : IDisposable
{
    private const int Forest = 3;
    private const string Table = "GameSite/local/GameRes.awb", Panel = "UI/uiresources/prefabs/ui/systemsetting.awb",
        Land = "Map/forest.awb", Beast = "Monster/boar.awb";

    /// <summary>The screens on the way to the map need the last four.</summary>
    private static readonly string[] Lost = [Table, Panel, Land, Beast, "Map/chuangjue.awb",
        $"MapConfig/MapConfig{Forest}.awb", "GameSite/local/Map.awb", "Audio/Map/LoginBGM.awb"];

    private readonly Dictionary<string, string> _parameters = Global.RootParams;
    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName, _made = Device.StreamingAssetsPath;
    private readonly (string, string, string) _before = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);
    private readonly ContentServer _server;

    public LostFileTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (_root + "/package", _root + "/downloads",
            _root + "/settings.json");
        _server = new ContentServer(_made) { GamePort = 1 };
    }

    public void Dispose()
    {
        Super.BackToLogin();
        GameHost.End();
        _server.Dispose();
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = _before;
        PathUtils.PersistentPathDict.Clear();
        Global.StreamingAssetsVersionXml = null;
        Global.PersistentVersionXML = null;
        Global.NetVersionXML = null;
        GameInstance.Game.CurrentSession.roleData = null;
        Global.RootParams = _parameters;
        DownloadManager.HOST = "";
        Edition.Current = new Edition();
        // A cancelled download closes its file a little later.
        while (Directory.Exists(_root))
            try
            {
                Directory.Delete(_root, recursive: true);
            }
            catch (IOException)
            {
                Thread.Sleep(10);
            }
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Lost_file_is_downloaded_when_it_is_needed(bool isSmall, bool isDamaged)
    {
        Install(isSmall, isDamaged);
        Start();
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Until(static () => UIManager.Instance.TryGetUI<SystemSettingPart>(out _));
        SceneObject? beast = null;
        QdResourceManager.Instance.GameObjectInstantiate(Path.ChangeExtension(Beast, null), (_, made) => beast = made);
        Until(() => beast != null);
        Until(static () => Global.Login3DBakMapLoader != null && DownloadedFiles.Find(Lost[^1]) != null);
        Enter();
        Until(static () => Global.CurrentTerrainLoader != null);
        Assert.All(Lost, file => Assert.Equal(File.ReadAllBytes($"{_made}/{file}"), File.ReadAllBytes(DownloadedFiles.Find(file)!)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Silent_server_is_reported_to_the_player(bool isSmall)
    {
        Install(isSmall, isDamaged: false);
        Start();
        using var line = new FaultyProxy(new Uri(_server.Address).Port) { IsSilent = true };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{line.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        Enter();
        MyMessageBoxPart? box = null;
        Until(() => UIManager.Instance.TryGetUI(out box), 0.2);
        Assert.Contains("cannot be read", box!.HintText_Label.Text);
    }

    /// <summary>Creates a package and downloads without the lost files. A small package has only the first files, all others are downloads.
    /// Damaged files
    /// are downloads of an update.</summary>
    private void Install(bool isSmall, bool isDamaged)
    {
        foreach (var file in Directory.GetFiles(_made, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(_made, file)))
        {
            var isFirst = !file.Contains('/') || file.Split('/')[0] is "UI" or "LoadGame";
            var isLost = Lost.Contains(file);
            var wasUpdated = isDamaged && Lost.Contains(file) && file != Panel;
            if (!isLost || wasUpdated && !isSmall)
                File.CreateSymbolicLink(Place(isFirst || !isSmall ? "package/StreamingAssets" : "downloads", file), $"{_made}/{file}");
            if (isFirst && isSmall && !isLost && file is not ("index.xml" or "version.xml"))
                File.CreateSymbolicLink(Place("downloads", file), $"{_made}/{file}");
            if (wasUpdated)
                File.WriteAllText(Place("downloads", file), "half a file");
        }
        // Lost files of a small package are those that come later.
        var list = File.ReadAllText(_made + "/index.xml");
        foreach (var file in Lost) list = list.Replace($"Name=\"{file}\"", $"Name=\"{file}\" Later=\"1\"");
        File.WriteAllText(Place("downloads", "index.xml"), list);
        File.Copy(_made + "/version.xml", Place("downloads", "version.xml"));
        if (!isSmall)
            return;
        File.WriteAllText(_root + "/package/StreamingAssets/" + Edition.FileName, "<Edition Code=\"1\"/>");
        var version = _root + "/package/StreamingAssets/version.xml";
        var text = File.ReadAllText(version).Replace("IsMiniPack=\"false\"", "IsMiniPack=\"true\"");
        File.Delete(version);
        File.WriteAllText(version, text);
    }

    private string Place(string folder, string file)
    {
        var path = $"{_root}/{folder}/{file}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    /// <summary>Starts the game and waits for the login.</summary>
    private void Start()
    {
        PathUtils.PersistentPathDict.Clear();
        World.Clear(survivorsToo: true);
        QdResourceManager.CachedPools.Clear();
        QdResourceManager.CachedResources.Clear();
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        UpdateGame.OwnServer = _server.Address;
        MainGame._current!.StartGame();
        Until(static () => UIManager.Instance.TryGetUI<UserLogin>(out _) || UIManager.Instance.TryGetUI<PlatformUserLogin>(out _));
    }

    private static void Enter()
    {
        // The scenery of the login may still be loading.
        Super.UnloadLoginMap();
        GameInstance.Game.CurrentSession.roleData = new RoleData { MapCode = Forest };
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
    }

    /// <summary>Downloads end after ten seconds of game time, so game time must not pass much faster than real time.</summary>
    private static void Until(Func<bool> condition, double frame = 0.005)
    {
        for (var i = 0; i < 5000 && !condition(); i++)
        {
            GameLoop.Step(frame);
            Thread.Sleep(2);
        }
        Assert.True(condition());
    }
}
