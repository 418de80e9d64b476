using Dawnmere.Engine;
using Xunit;

[assembly: AssemblyFixture(typeof(Dawnmere.Builder.Tests.GamePackage))]

namespace Dawnmere.Builder.Tests;

/// <summary>What the game's own content becomes, opened as the client opens it. Made once for all tests.</summary>
public sealed class GamePackage : IDisposable
{
    /// <summary>Runs side by side read the same package, and each writes in a folder of its own.</summary>
    public static string Folder => field ??= Directory.CreateTempSubdirectory("dawnmere").FullName;

    /// <summary>The folder of the sources.</summary>
    public static string Content => field ??= FindContent();

    public GamePackage()
    {
        Device.DataPath = Path.Combine(Content, "..", "build", "tested");
        // Whoever plays on this machine keeps his settings, and no test depends on them.
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(Folder, "files"), Path.Combine(Folder, "settings.json"));
        Report = new PackageBuilder(Content, Device.StreamingAssetsPath).Build();
        Open(Device.StreamingAssetsPath);
    }

    /// <summary>Reads the tables that every game needs.</summary>
    public static void Open(string package)
    {
        PackageTables.Open();
        AssetBundleManager.CurrentMapSettingsLoader = Bundle.Open(Path.Combine(package, "GameSite/local/Map.awb"));
        ConfigMonsters.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        ConfigTasks.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        ConfigNPCs.PreCacheNPCVOs();
        ConfigGoods.PreCacheGoodsXmlNodes();
        ConfigSystemParam.InitSystemParameters();
    }

    public BuildReport Report { get; }

    public void Dispose()
    {
        SettingsStore.Save(); // nobody writes there any more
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
