namespace Dawnmere.Game;

/// <summary>An image that is being loaded, and the controls that wait for it.</summary>
public sealed class ImageLoader(string url)
{
    public readonly string url = url;

    /// <summary>Whether the image needs no download.</summary>
    public readonly bool isLocal = KyAssetBundleLoader.Exists(PathUtils.GetImageAssetBnudleName(url));

    /// <summary>The controls that wait for the image, in the order of their requests. A control that has asked twice is notified
    /// twice.</summary>
    public readonly List<ImageAS3> waitingList = [];
}
