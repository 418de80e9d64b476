namespace Dawnmere.Game;

/// <summary>The bundles of tables that came with the game. What was downloaded since is not looked at.</summary>
public static class PackageTables
{
    private const string Folder = "GameSite/local/";

    private static readonly (string Name, string File)[] Bundles =
    [
        (Consts.GAME_RES_NAME, "GameRes.awb"), (Consts.GAME_RES_NAME_VO, "GameRes_VO.awb"), (Consts.GAME_PROTORES_NAME, "GameProtoRes.awb"),
        (Consts.ISOLATE_RES_NAME, "ServerRes/1/IsolateRes.awb"), (Consts.ISOLATE_RES_NAME_VO, "ServerRes/1/IsolateRes_VO.awb"),
    ];

    /// <summary>From then on every table answers.</summary>
    public static void Open()
    {
        foreach (var (name, file) in Bundles)
            if (Bundle.Open(PathUtils.SteamingAssetsBundlePath(Folder + file)) is { } bundle)
                AssetBundleManager.AddAssetBundle(name, bundle);
        ConfigSystemParam.InitSystemParameters();
    }
}
