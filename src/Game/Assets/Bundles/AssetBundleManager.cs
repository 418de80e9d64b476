namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Bundles that stay open under a name, and those of the map the player is on.</summary>
public static class AssetBundleManager
{
    public static readonly Dictionary<string, Bundle> AssetBundleDict = [];

    public static Bundle? CurrentMapLoader { get; set; }

    public static Bundle? CurrentMapSettingsLoader { get; set; }

    public static Bundle? CurrentTerrainLoader { get; set; }

    /// <summary>How many were added so far: what was missing may be there once it has grown.</summary>
    public static int Added { get; private set; }

    /// <summary>Takes the name over from a bundle that has it; that one stays open.</summary>
    public static void AddAssetBundle(string key, Bundle assetBundle)
    {
        AssetBundleDict[key] = assetBundle;
        Added++;
    }

    public static Bundle? GetAssetBundle(string key) => AssetBundleDict.GetValueOrDefault(key).OrNull();

    /// <summary>Closes the bundle; what was loaded from it lives on.</summary>
    public static void RemoveAssetBundle(string key)
    {
        if (AssetBundleDict.Remove(key, out var bundle) && bundle.Exists())
            bundle.Unload(withLoadedAssets: false);
    }

    public static void ClearAssetBundleM()
    {
        foreach (var bundle in AssetBundleDict.Values)
            if (bundle.Exists())
                bundle.Unload(withLoadedAssets: true);
        AssetBundleDict.Clear();
    }
}
