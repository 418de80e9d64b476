using System.Collections;

namespace Dawnmere.Game;

/// <summary>Fetches pictures from an address, one at a time: a new request ends the one before it.</summary>
public sealed class Downloader(IAsyncLoad? target = null)
{
    private AsyncLoader? _asyncLoader;

    /// <summary>Carried for whoever listens.</summary>
    public string? Args { get; set; }

    /// <summary>Told once for each request: with the picture, or without one when it failed or was called off.</summary>
    public event DownloaderEventHander? Completed;

    public void GetResourceByVer(string path, int ver = 0, bool force = false)
    {
        CancelRequest();
        _asyncLoader = AsyncLoader.Start(path, picture =>
        {
            _asyncLoader = null;
            if (picture != null && target != null)
                target.target = picture;
            Completed?.Invoke(this, new DownloadEventArgs { type = picture == null ? 0 : DownloadEventArgs.COMPLETE, target = picture });
        });
    }

    public void CancelRequest() => _asyncLoader?.CompleteRequest(null);
}

/// <summary>Runs one request of a <see cref="Downloader"/> on an object of its own.</summary>
public sealed class AsyncLoader : VoZadaRezavidiv
{
    private const string RootName = "__Downloader_Parent";

    private static SceneObject? _downloader_Root;

    [NotSerialized] private Action<Texture2D?>? _completed;

    public string Url { get; private set; } = "";

    internal static AsyncLoader Start(string url, Action<Texture2D?> completed)
    {
        if (!_downloader_Root.Exists())
            _downloader_Root = new SceneObject(RootName) { Layer = Layers.ByName("Workers") };
        var loader = new SceneObject("", _downloader_Root).AddComponent(new AsyncLoader { Url = url, _completed = completed });
        loader.StartTask(loader.DownloadRoutine());
        return loader;
    }

    /// <summary>Tells the outcome and goes; only the first call counts.</summary>
    public void CompleteRequest(Texture2D? picture)
    {
        var completed = _completed;
        _completed = null;
        Destroy(Host);
        completed?.Invoke(picture);
    }

    private IEnumerator DownloadRoutine()
    {
        // The owner must know its loader before it can end.
        yield return null;
        using var request = WebRequest.Get(Url);
        yield return request;
        CompleteRequest(request.Error == null ? Texture2D.Decode(request.Bytes, Path.GetFileName(Url)) : null);
    }
}
