namespace Dawnmere.Game;

/// <summary>Which bundle of shared assets must be open before a resource's own one.</summary>
public static class ConfigBundleDependencies
{
    public const string GAME_CONFIG_BUNDLE_FILE = "Config/BundleDependencies.Xml";

    public static Dictionary<string, string>? DependenciesDict;

    public static bool TryGetDependencies(string bundle, out string depd)
    {
        if (DependenciesDict == null)
            LoadConfig();
        depd = DependenciesDict!.GetValueOrDefault(bundle, "");
        return depd.Length > 0;
    }

    /// <summary>Reads the list once; after a failure no resource has a shared bundle.</summary>
    public static void LoadConfig()
    {
        DependenciesDict = [];
        if (AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME) is not { } bundle)
        {
            OBDebug.LogError(string.Format("GetResVOXml异常, 缓存中没找到 {0}", Consts.GAME_RES_NAME));
            return;
        }
        var name = XmlManager.GetOnlyFileName(GAME_CONFIG_BUNDLE_FILE)!;
        if (bundle.Load<TextAsset>(name) is not { } asset)
        {
            OBDebug.LogError(string.Format("GetResVOXml异常, 从缓存获取 {0}后，解析: {1} 失败", Consts.GAME_RES_NAME, name));
            return;
        }
        try
        {
            foreach (var row in XElement.Parse(asset.Text).ElementsList("Dependency"))
                DependenciesDict[row.GetAttributeStr("Res")] = row.GetAttributeStr("Depd");
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
