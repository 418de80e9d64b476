using Dawnmere.Engine;
using Xunit;

[assembly: AssemblyFixture(typeof(Dawnmere.Builder.Tests.GamePackage))]

namespace Dawnmere.Builder.Tests;

/// <summary>The package of the game's own content, built once for all tests and opened as the client does.</summary>
public sealed class GamePackage : IDisposable
{
    /// <summary>A temporary folder for files that tests write. Test runs in parallel share the package, but not this folder.</summary>
    public static string Folder => field ??= Directory.CreateTempSubdirectory("dawnmere").FullName;

    /// <summary>The folder of the sources.</summary>
    public static string Content => field ??= FindContent();

    public GamePackage()
    {
        Device.DataPath = Path.Combine(Content, "..", "build", "tested");
        // The tests neither change nor depend on the settings of the player on this machine.
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(Folder, "files"), Path.Combine(Folder, "settings.json"));
        Report = new PackageBuilder(Content, Device.StreamingAssetsPath).Build();
        Open(Device.StreamingAssetsPath);
    }

    /// <summary>Opens the tables that the client loads at the start.</summary>
    public static void Open(string package)
    {
        // Each frame handles all messages of the server that have arrived, also on a busy machine.
        MainGame.FrameTimeBudget = TimeSpan.MaxValue;
        PackageTables.Open();
        AssetBundleManager.CurrentMapSettingsLoader = Bundle.Open(Path.Combine(package, "GameSite/local/Map.awb"));
        ConfigMonsters.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        ConfigTasks.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        ConfigNPCs.PreCacheNPCVOs();
        ConfigGoods.PreCacheGoodsXmlNodes();
        ConfigSystemParam.InitSystemParameters();
    }

    /// <summary>Waits until no other thread reads files. Otherwise a test that deletes them would cause errors in the next test.</summary>
    public static void WaitForLoads() => SpinWait.SpinUntil(static () => LoadTask.RunningCount == 0);

    public BuildReport Report { get; }

    public void Dispose()
    {
        SettingsStore.Save(); // otherwise a delayed write would need the folder
        Directory.Delete(Folder, recursive: true);
    }

    private static string FindContent()
    {
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root.FullName, "Dawnmere.slnx")))
            root = root.Parent!;
        return Path.Combine(root.FullName, "content");
    }
}
