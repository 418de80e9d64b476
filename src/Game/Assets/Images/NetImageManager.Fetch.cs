using System.Collections;

namespace Dawnmere.Game;

// One fetch.
public sealed partial class NetImageManager
{
    private const int LargestIcon = 1024;

    private static readonly WaitForSeconds LoadImageWaitForSeconds = new(0.1f);

    private IEnumerator LoadAsset(ImageLoader loader)
    {
        var opening = KyAssetBundleLoader.OpenAsync(PathUtils.GetImageAssetBnudleName(loader.url));
        yield return opening;
        if (opening.Result is not { } bundle)
        {
            OBDebug.LogError("the picture is nowhere to be had: ", loader.url);
            mActiveLoaders.Remove(loader.url);
            foreach (var control in loader.waitingList.ToArray())
                Show(null, control);
            yield break;
        }
        var picture = bundle.Load<Texture2D>(PathUtils.GetImageAssetBundleName(loader.url));
        if (picture == Texture2D.Missing)
            picture = null;
        if (picture != null)
            picture.HasMipmaps = picture.Width <= LargestIcon; // what fills the screen is hardly made smaller

        // A picture that is not in its bundle is remembered too, for a while: who asks for it again need not wait.
        if (!mImgPools.TryGetValue(loader.url, out var image))
            mImgPools[loader.url] = image = new NetImagePool(loader.url);
        image.TexAsset = picture;
        foreach (var control in loader.waitingList.ToArray())
        {
            Show(image, control);
            if (control.Exists() && picture != null)
                image.AddRef(control);
        }
        mActiveLoaders.Remove(loader.url);
        if (image.RefCount == 0)
            image.DeleteTime = GameTime.Time;
        yield return LoadImageWaitForSeconds;
        bundle.Unload(withLoadedAssets: false);
    }
}
