namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Reads text files from the bundles of <see cref="AssetBundleManager"/>.</summary>
public static class TextManager
{
    public static string? GetResTxt(string resName, string textName)
    {
        if (AssetBundleManager.GetAssetBundle(resName) is not { } bundle)
        {
            OBDebug.LogError("Assetbundle 未缓存 " + resName);
            return null;
        }
        if (bundle.Load<TextAsset>(textName) is { } asset)
            return asset.Text;
        OBDebug.LogError(resName + " assetbundle中不存在该资源 : " + textName);
        return null;
    }

    public static string? GetGameResTxt(string textName) => GetResTxt(Consts.GAME_RES_NAME, textName);

    public static string? GetLoginResTxt(string textName) => GetResTxt(Consts.LOGIN_RES_NAME, textName);

    public static string? GetIsolateResTxt(string textName) => GetResTxt(Consts.ISOLATE_RES_NAME, textName);
}
