namespace Dawnmere.Game;

/// <summary>The tables without a loading screen, for whoever shows or measures one thing.</summary>
public static class PackageTables
{
    /// <summary>From then on every table answers.</summary>
    public static void Open()
    {
        foreach (var (name, path) in Super.ConfigBundlePaths)
            if (KyAssetBundleLoader.OpenPackaged(path) is { } bundle)
                AssetBundleManager.AddAssetBundle(name, bundle);
        ConfigSystemParam.InitSystemParameters();
    }
}
