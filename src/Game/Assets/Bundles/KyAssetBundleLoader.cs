using System.Collections;

namespace Dawnmere.Game;

/// <summary>Opens the bundles of the game, including the scrambled ones in the package. <see cref="OpenAsync"/> also downloads missing
/// ones.</summary>
public static class KyAssetBundleLoader
{
    /// <summary>Finds the scrambled copy of a bundle in the package. Returns false if there is none, or if the bundle was
    /// downloaded.</summary>
    public static bool TryAssetBundlePath(string url, out string ret)
    {
        ret = "";
        if (KyWntLoader.Instance.GetWntFileDataByFileName(url) is not { } entry || DownloadedFiles.Find(url) != null)
            return false;
        ret = PathUtils.streamingAssetsPath + "/" + entry.md5FilePath;
        return true;
    }

    /// <summary>Whether a bundle is on this machine, downloaded or in the package.</summary>
    public static bool Exists(string file) => DownloadedFiles.Find(file) != null || File.Exists(PathUtils.PackagedBundlePath(file));

    /// <summary>Opens the downloaded copy of a bundle, or the one in the package. Null if there is neither. A damaged download is
    /// deleted.</summary>
    public static Bundle? Open(string file)
    {
        if (DownloadedFiles.Find(file) is { } copy)
        {
            if (DownloadedFiles.Open(copy) is { } bundle)
                return bundle;
            DownloadedFiles.DeleteIfDamaged(file);
        }
        return OpenPackaged(file);
    }

    public static Bundle? OpenPackaged(string file) =>
        PathUtils.PackagedBundlePath(file) is var path && File.Exists(path) ? LoadFromFile(path) : null;

    /// <summary>Opens a bundle on another thread, and downloads it if it is missing or damaged. The result is null if that fails
    /// too.</summary>
    /// <param name="fetching">Called when a download begins.</param>
    public static LoadTask<Bundle> OpenAsync(string file, Action<WaitForCDNAsset>? fetching = null)
    {
        if (DownloadedFiles.Find(file) is not { } copy)
            return DownloadedFiles.IsLost(file) ? FromNetwork().OrElse(FromPackage) : FromPackage().OrElse(FromNetwork);
        return DownloadedFiles.OpenAsync(copy).OrElse(() =>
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

    /// <summary>Closes a bundle and unloads all its assets. If it is still being opened, this happens afterwards.</summary>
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
            DownloadedFiles.OpenAsync(copy).Then(opening.Complete);
        else
        {
            OBDebug.Log($"cannot download {file}: {download.error}");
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
