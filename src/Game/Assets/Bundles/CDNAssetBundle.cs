namespace Dawnmere.Game;

/// <summary>A bundle from the content network. It counts its users, and closes after the last one.</summary>
/// <param name="bundle">Null if the download has failed.</param>
public sealed class CDNAssetBundle(Bundle? bundle)
{
    /// <summary>Number of users. The first one is the download itself.</summary>
    public int RefCount { get; private set; } = 1;

    /// <summary>Returns the bundle and counts one more user, who must call <see cref="Release"/> later.</summary>
    public Bundle? GetAssetBundle()
    {
        RefCount++;
        return bundle.OrNull();
    }

    /// <summary>Counts one user less. After the last one the bundle closes. Assets that were loaded from it stay loaded.</summary>
    public void Release()
    {
        if (RefCount > 0 && --RefCount == 0 && bundle.Exists())
            bundle.Unload(withLoadedAssets: false);
    }
}
