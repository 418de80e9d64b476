namespace Dawnmere.Game;

/// <summary>Opens the tables without a loading screen, for tools that show or measure one thing.</summary>
public static class PackageTables
{
    /// <summary>Opens all tables of the package.</summary>
    public static void Open()
    {
        foreach (var (name, path) in Super.ConfigBundlePaths)
            if (KyAssetBundleLoader.OpenPackaged(path) is { } bundle)
                AssetBundleManager.AddAssetBundle(name, bundle);
        ConfigSystemParam.InitSystemParameters();
    }
}
