namespace Dawnmere.Game;

/// <summary>A bundle from the content network, open as long as somebody needs it. Without a bundle it stands for a failed download.</summary>
public sealed class CDNAssetBundle(Bundle? bundle)
{
    /// <summary>The first user is the downloader itself.</summary>
    public int RefCount { get; private set; } = 1;

    /// <summary>The bundle, for one user more; whoever asks gives it back with <see cref="Release"/>.</summary>
    public Bundle? GetAssetBundle()
    {
        RefCount++;
        return bundle.OrNull();
    }

    /// <summary>The last one closes the bundle; what was loaded from it lives on.</summary>
    public void Release()
    {
        if (RefCount > 0 && --RefCount == 0 && bundle.Exists())
            bundle.Unload(withLoadedAssets: false);
    }
}
