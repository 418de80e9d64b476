using System.Collections;

namespace Dawnmere.Game;

/// <summary>The one way in which bundles are opened, the scrambled ones of the package among them: whoever can wait also gets what is not here.</summary>
public static class KyAssetBundleLoader
{
    /// <summary>The package's scrambled copy of a bundle, while there is no downloaded one.</summary>
    public static bool TryAssetBundlePath(string url, out string ret)
    {
        ret = "";
        if (KyWntLoader.Instance.GetWntFileDataByFileName(url) is not { } entry || DownloadedFiles.Find(url) != null)
            return false;
        ret = PathUtils.streamingAssetsPath + "/" + entry.md5FilePath;
        return true;
    }

    /// <summary>Whether the game has a bundle here, downloaded or in its package.</summary>
    public static bool Exists(string file) => DownloadedFiles.Find(file) != null || File.Exists(PathUtils.PackagedBundlePath(file));

    /// <summary>Opens a bundle by its place among the game's files: the downloaded copy, or the package's when there is none.
    /// A damaged download is deleted, and fetched again by the next start. Null when the game has neither.</summary>
    public static Bundle? Open(string file)
    {
        if (DownloadedFiles.Find(file) is { } copy)
        {
            if (DownloadedFiles.Open(copy, file) is { } bundle)
                return bundle;
            DownloadedFiles.DeleteIfDamaged(file);
        }
        return OpenPackaged(file);
    }

    public static Bundle? OpenPackaged(string file) =>
        PathUtils.PackagedBundlePath(file) is var path && File.Exists(path) ? LoadFromFile(path) : null;

    /// <summary>The same on another thread, and what is damaged or not here comes from the content network. Null when that has none either.</summary>
    /// <param name="fetching">Hears of the download, if it takes one.</param>
    public static LoadTask<Bundle> OpenAsync(string file, Action<WaitForCDNAsset>? fetching = null)
    {
        if (DownloadedFiles.Find(file) is not { } copy)
            return DownloadedFiles.DiffersFromPackage(file) ? FromNetwork().OrElse(FromPackage) : FromPackage().OrElse(FromNetwork);
        return DownloadedFiles.OpenAsync(copy, file).OrElse(() =>
        {
            DownloadedFiles.DeleteIfDamaged(file);
            return FromNetwork().OrElse(FromPackage);
        });

        LoadTask<Bundle> FromPackage() =>
            PathUtils.PackagedBundlePath(file) is var path && File.Exists(path) ? LoadFromFileAsync(path) : LoadTask<Bundle>.Done(null);

        LoadTask<Bundle> FromNetwork()
        {
            var opening = new LoadTask<Bundle>();
            DownLoadAssestManager.Instance.StartTask(Fetch(file, fetching, opening));
            return opening;
        }
    }

    /// <summary>Closes a bundle with all that was made of it; one that is still on its way, as soon as it is there.</summary>
    public static void Close(this LoadTask<Bundle>? opening) => opening?.Then(static bundle => bundle?.Unload(withLoadedAssets: true));

    public static Bundle? LoadFromFile(string bundleID)
    {
        if (!IsScrambled(bundleID))
            return Bundle.Open(bundleID);
        return ReadScrambled(bundleID) is { } bytes ? Bundle.Open(bytes, Path.GetFileName(bundleID)) : null;
    }

    public static LoadTask<Bundle> LoadFromFileAsync(string bundleID)
    {
        if (!IsScrambled(bundleID))
            return Bundle.OpenAsync(bundleID);
        return ReadScrambled(bundleID) is { } bytes ? Bundle.OpenAsync(bytes, Path.GetFileName(bundleID)) : LoadTask<Bundle>.Done(null);
    }

    public static string GetPersistentPath(string path) => PathUtils.GetPersistentPath(path);

    private static IEnumerator Fetch(string file, Action<WaitForCDNAsset>? fetching, LoadTask<Bundle> opening)
    {
        var download = new WaitForCDNAsset(file);
        fetching?.Invoke(download);
        yield return download;
        download.Release();
        if (download.error == null && DownloadedFiles.Find(file) is { } copy)
            DownloadedFiles.OpenAsync(copy, file).Then(opening.Complete);
        else
        {
            OBDebug.Log(file, " does not come: ", download.error);
            opening.Complete(null);
        }
    }

    private static bool IsScrambled(string path) => path.EndsWith(".wnt", StringComparison.Ordinal);

    private static byte[]? ReadScrambled(string path)
    {
        var name = Path.GetFileName(path);
        if (KyWntLoader.Instance.GetWntFileDataByMD5(name) is not { } entry)
        {
            EngineLog.Error("can not find Md5 " + name);
            return null;
        }
        if (!File.Exists(path))
            return null;
        var bytes = File.ReadAllBytes(path);
        if (KyWntLoader.WntTpye is WntType.WntStream or WntType.WntMemory)
            WntStream.WntBytes(ref bytes, entry.GetAlloctk());
        return bytes;
    }
}
