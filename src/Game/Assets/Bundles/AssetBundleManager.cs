namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Bundles that stay open under a name, and the bundles of the current map.</summary>
public static class AssetBundleManager
{
    public static readonly Dictionary<string, Bundle> AssetBundleDict = [];

    public static Bundle? CurrentMapLoader { get; set; }

    public static Bundle? CurrentMapSettingsLoader { get; set; }

    public static Bundle? CurrentTerrainLoader { get; set; }

    /// <summary>How many bundles were added so far. When this number grows, a missing asset may have become available.</summary>
    public static int AddedCount { get; private set; }

    /// <summary>Replaces a bundle with the same name. The old bundle stays open.</summary>
    public static void AddAssetBundle(string key, Bundle assetBundle)
    {
        AssetBundleDict[key] = assetBundle;
        AddedCount++;
    }

    public static Bundle? GetAssetBundle(string key) => AssetBundleDict.GetValueOrDefault(key).OrNull();

    /// <summary>Closes a bundle. Assets that were loaded from it stay loaded.</summary>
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
