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
    private const string TableFile = "GameSite/local/GameRes.awb", PanelFile = "UI/uiresources/prefabs/ui/systemsetting.awb",
        MapFile = "Map/forest.awb", MonsterFile = "Monster/boar.awb";

    /// <summary>Files that the game needs at different steps from the login to the map.</summary>
    private static readonly string[] LostFiles = [TableFile, PanelFile, MapFile, MonsterFile, "Map/chuangjue.awb",
        $"MapConfig/MapConfig{Forest}.awb", "GameSite/local/Map.awb", "Audio/Map/LoginBGM.awb"];

    private readonly Dictionary<string, string> _savedParameters = Global.RootParams;
    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName, _packageFolder = Device.StreamingAssetsPath;
    private readonly (string, string, string) _savedFolders = (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath);
    private readonly ContentServer _server;

    public LostFileTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = (_root + "/package", _root + "/downloads",
            _root + "/settings.json");
        _server = new ContentServer(_packageFolder) { GamePort = 1 };
    }

    public void Dispose()
    {
        Super.BackToLogin();
        GameHost.End();
        GamePackage.WaitForLoads();
        _server.Dispose();
        (Device.DataPath, Device.PersistentDataPath, SettingsStore.FilePath) = _savedFolders;
        PathUtils.PersistentPathDict.Clear();
        Global.StreamingAssetsVersionXml = null;
        Global.PersistentVersionXML = null;
        Global.NetVersionXML = null;
        GameInstance.Game.CurrentSession.roleData = null;
        Global.RootParams = _savedParameters;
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
        SceneObject? monster = null;
        QdResourceManager.Instance.GameObjectInstantiate(Path.ChangeExtension(MonsterFile, null), (_, instance) => monster = instance);
        Until(() => monster != null);
        Until(static () => Global.Login3DBakMapLoader != null && DownloadedFiles.Find(LostFiles[^1]) != null);
        EnterMap();
        Until(static () => Global.CurrentTerrainLoader != null);
        Assert.All(LostFiles, file => Assert.Equal(File.ReadAllBytes($"{_packageFolder}/{file}"),
            File.ReadAllBytes(DownloadedFiles.Find(file)!)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Silent_server_is_reported_to_the_player(bool isSmall)
    {
        Install(isSmall, isDamaged: false);
        Start();
        using var proxy = new FaultyProxy(new Uri(_server.Address).Port) { IsSilent = true };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{proxy.Address}\"/>");
        DownLoadAssestManager.Instance.Init();
        EnterMap();
        MyMessageBoxPart? box = null;
        Until(() => UIManager.Instance.TryGetUI(out box), 0.2);
        Assert.Contains("cannot be read", box!.HintText_Label.Text);
    }

    /// <summary>Creates a package and a folder of downloads without the lost files. A small package has only the first files, all others
    /// are downloads. Damaged files are downloads of an update.</summary>
    private void Install(bool isSmall, bool isDamaged)
    {
        foreach (var file in Directory.GetFiles(_packageFolder, "*", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(_packageFolder, file)))
        {
            var isFirst = !file.Contains('/') || file.Split('/')[0] is "UI" or "LoadGame";
            var isLost = LostFiles.Contains(file);
            var wasUpdated = isDamaged && LostFiles.Contains(file) && file != PanelFile;
            if (!isLost || wasUpdated && !isSmall)
                File.CreateSymbolicLink(CreateFolderOf(isFirst || !isSmall ? "package/StreamingAssets" : "downloads", file),
                    $"{_packageFolder}/{file}");
            if (isFirst && isSmall && !isLost && file is not ("index.xml" or "version.xml"))
                File.CreateSymbolicLink(CreateFolderOf("downloads", file), $"{_packageFolder}/{file}");
            if (wasUpdated)
                File.WriteAllText(CreateFolderOf("downloads", file), "half a file");
        }
        // The missing files are marked for a later download.
        var list = File.ReadAllText(_packageFolder + "/index.xml");
        foreach (var file in LostFiles) list = list.Replace($"Name=\"{file}\"", $"Name=\"{file}\" Later=\"1\"");
        File.WriteAllText(CreateFolderOf("downloads", "index.xml"), list);
        File.Copy(_packageFolder + "/version.xml", CreateFolderOf("downloads", "version.xml"));
        if (!isSmall)
            return;
        File.WriteAllText(_root + "/package/StreamingAssets/" + Edition.FileName, "<Edition Code=\"1\"/>");
        var version = _root + "/package/StreamingAssets/version.xml";
        var text = File.ReadAllText(version).Replace("IsMiniPack=\"false\"", "IsMiniPack=\"true\"");
        File.Delete(version);
        File.WriteAllText(version, text);
    }

    private string CreateFolderOf(string folder, string file)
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

    private static void EnterMap()
    {
        // The scenery of the login may still be loading.
        Super.UnloadLoginMap();
        GameInstance.Game.CurrentSession.roleData = new RoleData { MapCode = Forest };
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.RoleSelection);
    }

    /// <summary>Downloads end after ten seconds of game time, so game time must not pass much faster than real time.</summary>
    private static void Until(Func<bool> condition, double frame = 0.005)
    {
        for (var i = 0; i < 20000 && !condition(); i++)
        {
            GameLoop.Step(frame);
            Thread.Sleep(2);
        }
        Assert.True(condition());
    }
}
