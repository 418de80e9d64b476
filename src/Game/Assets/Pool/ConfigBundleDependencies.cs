namespace Dawnmere.Game;

/// <summary>Bundles with shared assets that must be open before the bundle of a resource.</summary>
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

    /// <summary>Reads the list once. If that fails, no resource has a shared bundle.</summary>
    public static void LoadConfig()
    {
        DependenciesDict = [];
        XmlTable.Load(GAME_CONFIG_BUNDLE_FILE, Consts.GAME_RES_NAME, static text =>
        {
            foreach (var row in XElement.Parse(text).ElementsList("Dependency"))
                DependenciesDict[row.GetAttributeStr("Res")] = row.GetAttributeStr("Depd");
        });
    }
}
