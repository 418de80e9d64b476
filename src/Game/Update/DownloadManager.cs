using System.Collections.Concurrent;

namespace Dawnmere.Game;

/// <summary>Downloads the bundles that panels lack, one after another on a thread of its own.</summary>
public sealed class DownloadManager
{
    private sealed record RequestItem(List<BundleObject> Lists, Action<bool>? Action, int Version);

    private static readonly Lazy<DownloadManager> Only = new(static () => new DownloadManager());

    private readonly BlockingCollection<RequestItem> _requests = [];

    private DownloadManager() => new Thread(Run) { IsBackground = true, Name = "panel downloads" }.Start();

    /// <summary>The address that the bundles lie below; it ends with a slash. Without one every download fails at once.</summary>
    public static string HOST { get; set; } = "";

    public static DownloadManager Instance => Only.Value;

    /// <summary>Fetches the bundles and then tells, on the main thread, whether all of them are there.</summary>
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
                    // Another panel may have fetched it while this one waited.
                    if (!records.VerifyFile(bundle.Name, bundle.Crc32))
                    {
                        Download(bundle, request.Version);
                        // What is here need not come again when the next one does not.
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

    /// <summary>The file takes its place only when all of it has come.</summary>
    private void Download(BundleObject bundle, int version)
    {
        var name = bundle.Name;
        if (DownloadedFiles.World.Find("UI/" + name) is not { } form || DownloadedFiles.PlaceOf("UI/" + name) is not { } target)
            throw new InvalidDataException($"{name} is none of the files that were signed for this program");
        if (HOST.Length == 0)
            throw new InvalidOperationException($"{name} is not in the package, and there is no server to fetch it from");
        var url = FileFetch.Address(HOST + "UI/", name, version == 0 ? DateTime.Now.ToString() : version.ToString());
        OBDebug.Log(url);
        var fetch = new FileFetch(url, target) { Listed = form };
        if (fetch.Run() is { } error)
            throw new IOException(error);
        OBDebug.Log("下载完成 RunWorkerThread |downloaded complete :" + target);
    }
}
