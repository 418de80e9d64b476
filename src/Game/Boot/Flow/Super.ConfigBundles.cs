using System.Collections;

namespace ZaVidaRideva.GameFramework.Logic;

// Bundles with the tables of the game: downloaded copies, or else those of the package.
public static partial class Super
{
    private const string SharedPath = "GameSite/{0}/{1}", ServerPath = "GameSite/{0}/ServerRes/{2}/{1}";

    private static readonly (string Name, string File, string Path)[] ConfigBundles =
    [
        (Consts.GAME_RES_NAME_VO, Consts.GAME_RES_FILE_VO, SharedPath),
        (Consts.GAME_RES_NAME, Consts.GAME_RES_FILE, SharedPath),
        (Consts.ISOLATE_RES_NAME, Consts.ISOLATE_RES_FILE, ServerPath),
        (Consts.ISOLATE_RES_NAME_VO, Consts.ISOLATE_RES_FILE_VO, ServerPath),
        (Consts.GAME_PROTORES_NAME, Consts.GAME_PROTORES_FILE, SharedPath),
    ];

    /// <summary>Names and paths of the bundles. The path depends on the edition and on the group of servers.</summary>
    internal static (string Name, string Path)[] ConfigBundlePaths => Array.ConvertAll(ConfigBundles,
        static bundle => (bundle.Name, string.Format(bundle.Path, Global.Data.GamePingTaiID, bundle.File, Context.IsolateResID)));

    public static bool LoadConfigAssetbundleFinish { get; private set; }

    /// <summary>Opens all bundles at once, and registers them in order. A missing one is written to the log, and the game
    /// continues.</summary>
    /// <param name="progress">Receives how much is loaded.</param>
    public static IEnumerator LoadConfigAssetBundles(Action<float>? progress = null)
    {
        LoadConfigAssetbundleFinish = false;
        var bundles = ConfigBundlePaths;
        var openings = Array.ConvertAll(bundles, static bundle => KyAssetBundleLoader.OpenAsync(bundle.Path));
        foreach (var (i, (name, path)) in bundles.Index())
        {
            yield return openings[i];
            if (openings[i].Result is { } bundle)
                AssetBundleManager.AddAssetBundle(name, bundle);
            else
                OBDebug.LogError($"{name} load failed : {path}");
            if (name == Consts.GAME_RES_NAME)
                SafeInvoke.Run(() => ReadFirstTables(wasUpdated: DownloadedFiles.Find(path) != null));
            progress?.Invoke((i + 1f) / bundles.Length);
        }
        LoadConfigAssetbundleFinish = true;
        yield return LoadConfigDataAndEnterGame();
    }

    /// <summary>Reads large tables that are needed at once. The work takes two frames, so that the screen keeps moving.</summary>
    public static IEnumerator LoadConfigDataAndEnterGame()
    {
        SafeInvoke.Run(ConfigGoods.PreCacheGoodsXmlNodes);
        yield return null;
        SafeInvoke.Run(static () => ConfigSettings.GetSettingsMapVODict());
    }

    /// <summary>Reads the tables that are needed before all others.</summary>
    /// <param name="wasUpdated">Whether the texts were updated and must be loaded again.</param>
    private static void ReadFirstTables(bool wasUpdated)
    {
        ConfigSystemParam.InitSystemParameters();
        ConfigNPCUISetting.InitConfigs();
        if (wasUpdated)
            Global.Language = Global.Language;
    }
}
