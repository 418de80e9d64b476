using Dawnmere.Engine;
using Xunit;

[assembly: AssemblyFixture(typeof(Dawnmere.Builder.Tests.GamePackage))]

namespace Dawnmere.Builder.Tests;

/// <summary>What the game's own content becomes, opened as the client opens it. Made once for all tests.</summary>
public sealed class GamePackage
{
    /// <summary>The folder of the sources.</summary>
    public static string Content => field ??= FindContent();

    public GamePackage()
    {
        var package = Path.Combine(Content, "..", "build", "tested", "StreamingAssets");
        Report = new PackageBuilder(Content, package).Build();
        Device.DataPath = Path.GetDirectoryName(package)!;
        PackageTables.Open();
        AssetBundleManager.CurrentMapSettingsLoader = Bundle.Open(Path.Combine(package, "GameSite/local/Map.awb"));
        ConfigMonsters.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        ConfigTasks.LoadRecords(AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME_VO)!.Load<TextAsset>("config")!.Bytes);
        ConfigNPCs.PreCacheNPCVOs();
        ConfigGoods.PreCacheGoodsXmlNodes();
        ConfigSystemParam.InitSystemParameters();
    }

    public BuildReport Report { get; }

    private static string FindContent()
    {
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root.FullName, "Dawnmere.slnx")))
            root = root.Parent!;
        return Path.Combine(root.FullName, "content");
    }
}
