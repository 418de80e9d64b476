namespace Dawnmere.Game;

/// <summary>One picture on its way, and the controls that wait for it.</summary>
public sealed class ImageLoader(string url)
{
    public readonly string url = url;

    /// <summary>It need not be fetched.</summary>
    public readonly bool isLocal = KyAssetBundleLoader.Exists(PathUtils.GetImageAssetBnudleName(url));

    /// <summary>In the order they asked; one that asked twice is told twice.</summary>
    public readonly List<ImageAS3> waitingList = [];
}
