using Dawnmere.Engine;
using Xunit;

[assembly: AssemblyFixture(typeof(Dawnmere.Builder.Tests.GamePackage))]

namespace Dawnmere.Builder.Tests;

/// <summary>What the game's own content becomes, opened as the client opens it. Made once for all tests.</summary>
public sealed class GamePackage : IDisposable
{
    /// <summary>Tests write into the package too: a second run waits for the first.</summary>
    private readonly IDisposable _turn;

    /// <summary>The folder of the sources.</summary>
    public static string Content => field ??= FindContent();

    public GamePackage()
    {
        var package = Path.Combine(Content, "..", "build", "tested", "StreamingAssets");
        _turn = FileTurn.Take(package + ".tests");
        Report = new PackageBuilder(Content, package).Build();
        Device.DataPath = Path.GetDirectoryName(package)!;
        // Whoever plays on this machine keeps his settings, and no test depends on them.
        File.Delete(DeviceStore.FilePath = Path.Combine(Device.DataPath, "settings.json"));
        Open(package);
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

    public void Dispose() => _turn.Dispose();

    private static string FindContent()
    {
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root.FullName, "Dawnmere.slnx")))
            root = root.Parent!;
        return Path.Combine(root.FullName, "content");
    }
}
