using System.Collections.Concurrent;
using System.IO.Hashing;

namespace Dawnmere.Game;

/// <summary>Downloads the bundles that panels lack, one after another on a thread of its own.</summary>
public sealed class DownloadManager
{
    private sealed record RequestItem(List<BundleObject> Lists, Action<bool>? Action, int Version);

    private static readonly Lazy<DownloadManager> Only = new(static () => new DownloadManager());

    private readonly BlockingCollection<RequestItem> _requests = [];
    private readonly HttpClient _client = new() { Timeout = Timeout.InfiniteTimeSpan };

    private DownloadManager() => new Thread(Run) { IsBackground = true, Name = "panel downloads" }.Start();

    /// <summary>The address that the bundles lie below; it ends with a slash. Without one every download fails at once.</summary>
    public static string HOST { get; set; } = "";

    public static DownloadManager Instance => Only.Value;

    /// <summary>For how long a server may say nothing before its download is given up.</summary>
    internal static TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(10);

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
                        Download(bundle, request.Version);
                records.AddBundleObject(request.Lists);
                records.WriteDownloadRecords();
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
        var folder = PathUtils.persistentDataPath;
        if (SafePath.Join(folder + "/UI", name) is not { } target)
            throw new InvalidDataException($"the server names a bundle outside the folder of downloads: {name}");
        if (HOST.Length == 0)
            throw new InvalidOperationException($"{name} is not in the package, and there is no server to fetch it from");
        var url = $"{HOST}UI/{name}?v={(version == 0 ? Uri.EscapeDataString(DateTime.Now.ToString()) : version)}";
        OBDebug.Log(url);
        var part = $"{folder}/temp/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(part)!);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        Fetch(url, part);
        if (Crc32.HashToUInt32(File.ReadAllBytes(part)) != bundle.Crc32)
        {
            File.Delete(part);
            throw new InvalidDataException($"{name} was cut off or altered on its way");
        }
        File.Move(part, target, overwrite: true);
        OBDebug.Log("下载完成 RunWorkerThread |downloaded complete :" + target);
    }

    private void Fetch(string url, string path)
    {
        using var silence = new CancellationTokenSource(LongestSilence);
        try
        {
            using var answer = _client.Send(new HttpRequestMessage(HttpMethod.Get, url), HttpCompletionOption.ResponseHeadersRead, silence.Token);
            using var body = answer.EnsureSuccessStatusCode().Content.ReadAsStream();
            using var file = File.Create(path);
            var buffer = new byte[64 * 1024];
            for (int read; (read = body.ReadAsync(buffer, silence.Token).AsTask().GetAwaiter().GetResult()) > 0;)
            {
                file.Write(buffer, 0, read);
                silence.CancelAfter(LongestSilence);
            }
        }
        catch (OperationCanceledException)
        {
            throw new IOException($"{url}: the server fell silent");
        }
    }
}
