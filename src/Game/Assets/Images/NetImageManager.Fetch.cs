using System.Collections;

namespace Dawnmere.Game;

// Loads a single image.
public sealed partial class NetImageManager
{
    private const int MaxIconWidth = 1024;

    private static readonly WaitForSeconds LoadImageWaitForSeconds = new(0.1f);

    private IEnumerator LoadAsset(ImageLoader loader)
    {
        var opening = KyAssetBundleLoader.OpenAsync(PathUtils.GetImageAssetBnudleName(loader.url));
        yield return opening;
        if (opening.Result is not { } bundle)
        {
            OBDebug.LogError("cannot load the picture ", loader.url);
            _activeLoaders.Remove(loader.url);
            foreach (var control in loader.waitingList.ToArray())
                ShowImage(null, control);
            yield break;
        }
        var image = CacheImage(loader.url, bundle);
        foreach (var control in loader.waitingList.ToArray())
        {
            ShowImage(image, control);
            if (control.Exists() && image.TexAsset != null)
                image.AddRef(control);
        }
        _activeLoaders.Remove(loader.url);
        if (image.RefCount == 0)
            image.DeleteTime = GameTime.Time;
        yield return LoadImageWaitForSeconds;
        bundle.Unload(withLoadedAssets: false);
    }

    /// <summary>Loads an image at once, if it needs no download. The next control that requests it shows it in the same frame.</summary>
    internal void LoadNow(string url)
    {
        if (_images.ContainsKey(url) || FindLoader(url) != null
            || KyAssetBundleLoader.Open(PathUtils.GetImageAssetBnudleName(url)) is not { } bundle)
            return;
        CacheImage(url, bundle).DeleteTime = GameTime.Time;
        bundle.Unload(withLoadedAssets: false);
    }

    /// <summary>Adds an image to the cache. Also stores that a bundle has no image, so that the next request need not wait.</summary>
    private NetImagePool CacheImage(string url, Bundle bundle)
    {
        var picture = bundle.Load<Texture2D>(PathUtils.GetImageAssetBundleName(url));
        if (picture == Texture2D.Missing)
            picture = null;
        if (picture != null)
            picture.HasMipmaps = picture.Width <= MaxIconWidth; // larger images are hardly scaled down
        if (!_images.TryGetValue(url, out var image))
            _images[url] = image = new NetImagePool(url);
        image.TexAsset = picture;
        return image;
    }
}
