using System.Collections;

namespace Dawnmere.Game;

/// <summary>Downloads images, one at a time: a new request cancels the last one.</summary>
public sealed class Downloader(IAsyncLoad? target = null)
{
    private AsyncLoader? _asyncLoader;

    /// <summary>Not used here. The caller can store a value for its handlers.</summary>
    public string? Args { get; set; }

    /// <summary>Raised once for each request: with the image, or without one if it failed or was cancelled.</summary>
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

    /// <summary>Reports the result and destroys itself. Only the first call counts.</summary>
    public void CompleteRequest(Texture2D? picture)
    {
        var completed = _completed;
        _completed = null;
        Destroy(Host);
        completed?.Invoke(picture);
    }

    private IEnumerator DownloadRoutine()
    {
        // The owner must have stored this loader before it can end.
        yield return null;
        using var request = WebRequest.Get(Url);
        yield return request;
        CompleteRequest(request.Error == null ? Texture2D.Decode(request.Bytes, Path.GetFileName(Url)) : null);
    }
}
