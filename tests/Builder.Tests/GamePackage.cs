using Dawnmere.Engine;
using Xunit;

[assembly: AssemblyFixture(typeof(Dawnmere.Builder.Tests.GamePackage))]

namespace Dawnmere.Builder.Tests;

/// <summary>What the game's own content becomes, opened as the client opens it. Made once for all tests.</summary>
public sealed class GamePackage : IDisposable
{
    private const int MostRuns = 99;

    /// <summary>Tests write into the package too: a run beside others has one of its own.</summary>
    private readonly IDisposable _turn;

    /// <summary>The folder of the sources.</summary>
    public static string Content => field ??= FindContent();

    public GamePackage()
    {
        var (package, turn) = ("", default(IDisposable));
        for (var number = 1; turn == null; number++)
            try
            {
                package = Path.Combine(Content, "..", "build", number == 1 ? "tested" : $"tested{number}", "StreamingAssets");
                turn = FileTurn.Take(package + ".tests", TimeSpan.Zero);
            }
            catch (IOException) when (number < MostRuns)
            {
                // Another run has it.
            }
        _turn = turn;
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
