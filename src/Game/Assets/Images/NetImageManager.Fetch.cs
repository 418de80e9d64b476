using System.Collections;

namespace Dawnmere.Game;

// One fetch: the downloaded copy first, then the package, then the network.
public sealed partial class NetImageManager
{
    private const int LargestIcon = 1024;

    private static readonly WaitForSeconds LoadImageWaitForSeconds = new(0.1f);

    private IEnumerator LoadAsset(ImageLoader loader)
    {
        var file = PathUtils.GetImageAssetBnudleName(loader.url);
        var copy = PathUtils.GetPersistentPath(file);
        var opening = KyAssetBundleLoader.OpenAsync(file);
        yield return opening;
        var bundle = opening.Result;
        if (bundle == null)
        {
            var address = Global.ReadXmlConfigStr(Global.NetVersionXML, "", "URL");
            if (address.Length == 0)
            {
                OBDebug.LogError("the picture is neither here nor in the package, and there is no server to ask: ", loader.url);
                Fail();
                yield break;
            }
            loader.www = FileFetch.Start($"{address}{file}?v={Context.ResVersion}", copy);
            yield return loader.www;
            if (loader.www.Error is { } error)
            {
                OBDebug.LogError(error + "| loader.url | " + loader.url);
                Fail();
                yield break;
            }
            OBDebug.Log("解析下载图片 | loader.url | " + loader.url);
            opening = Bundle.OpenAsync(copy, verify: true);
            yield return opening;
            bundle = opening.Result;
            if (bundle == null)
            {
                OBDebug.LogError("解析下载图片错误 | loader.url | " + loader.url);
                DownloadedFiles.Delete(file);
                Fail();
                yield break;
            }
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
        Retire(loader);
        if (image.RefCount == 0)
            image.DeleteTime = GameTime.Time;
        yield return LoadImageWaitForSeconds;
        bundle.Unload(withLoadedAssets: false);

        void Fail()
        {
            TellFailure(loader);
            Retire(loader);
        }
    }
}
