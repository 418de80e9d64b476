using System.Collections.Concurrent;

namespace Dawnmere.Game;

/// <summary>Downloads missing bundles of panels, one after the other on a thread of its own.</summary>
public sealed class DownloadManager
{
    private sealed record RequestItem(List<BundleObject> Lists, Action<bool>? Action, int Version);

    private static readonly Lazy<DownloadManager> LazyInstance = new(static () => new DownloadManager());

    private readonly BlockingCollection<RequestItem> _requests = [];

    private DownloadManager() => new Thread(Run) { IsBackground = true, Name = "panel downloads" }.Start();

    /// <summary>The address of the files, with a slash at its end. Empty if the server sends none: then every download fails at
    /// once.</summary>
    public static string HOST { get; set; } = "";

    public static DownloadManager Instance => LazyInstance.Value;

    /// <summary>Downloads the bundles.</summary>
    /// <param name="action">Called on the main thread. The argument says whether all bundles were downloaded.</param>
    public void DoRequest(List<BundleObject> downloadList, Action<bool>? action, int version) =>
        _requests.Add(new RequestItem(downloadList, action, version));

    public void DoRequest(BundleObject path, Action<bool>? action, int version) => DoRequest([path], action, version);

    private void Run()
    {
        var records = DownloadedAssetManifest.Instance;
        foreach (var request in _requests.GetConsumingEnumerable())
        {
            var isThere = false;
            try
            {
                foreach (var bundle in request.Lists)
                    // Another panel may have downloaded the bundle meanwhile.
                    if (!records.VerifyFile(bundle.Name, bundle.Crc32))
                    {
                        Download(bundle, request.Version);
                        records.AddBundleObject([bundle]);
                        records.WriteDownloadRecords();
                    }
                isThere = true;
            }
            catch (Exception error)
            {
                OBDebug.LogException(error);
            }
            if (request.Action is { } action)
                GameLoop.Post(() => action(isThere));
        }
    }

    private void Download(BundleObject bundle, int version)
    {
        var name = bundle.Name;
        if (HOST.Length == 0)
            throw new InvalidOperationException($"{name} is not in the package, and this server sends no files");
        if (DownloadedFiles.FingerprintOf("UI/" + name) is not { } fingerprint)
            throw new InvalidDataException($"the list of files does not name {name}");
        var target = PathUtils.GetPersistentPath("UI/" + name);
        var url = FileFetch.Address(HOST + "UI/", name, version == 0 ? DateTime.Now.ToString() : version.ToString());
        OBDebug.Log(url);
        if (new FileFetch(url, target, fingerprint).Run() is { } error)
            throw new IOException(error);
        DownloadedFiles.Add([FileList.ToEntry("UI/" + name, fingerprint)]);
        OBDebug.Log("下载完成 RunWorkerThread |downloaded complete :" + target);
    }
}
