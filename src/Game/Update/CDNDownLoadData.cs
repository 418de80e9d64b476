namespace Dawnmere.Game;

/// <summary>Gets the error, or null, and the bundle.</summary>
public delegate void OnCDNAssetComplete(string? error, CDNAssetBundle bundle);

/// <summary>The download of one bundle, with the callbacks of all requests.</summary>
public sealed class CDNDownLoadData(string assetbundleid)
{
    /// <summary>The file's path, both on the server and in the player's folder.</summary>
    public readonly string assetbundleid = assetbundleid;

    public readonly List<OnCDNAssetComplete> onHandle = [];

    /// <summary>Null while the download is queued.</summary>
    public FileFetch? Running { get; internal set; }

    /// <summary>Whether the download is cancelled and about to end. A new request starts another one.</summary>
    internal bool IsCancelled { get; private set; }

    /// <summary>Images are small, so they do not wait for other downloads.</summary>
    internal bool IsImage => assetbundleid.StartsWith("NetImages/", StringComparison.Ordinal);

    /// <summary>Cancels the download, so that it does not delay others. A queued one stays in the queue.</summary>
    internal void Cancel()
    {
        IsCancelled = Running != null;
        Running?.Dispose();
    }

    /// <summary>Calls all callbacks once. An exception in one does not affect the others.</summary>
    internal void InvokeCallbacks(string? error, CDNAssetBundle bundle)
    {
        foreach (var listener in onHandle.ToArray())
            try
            {
                listener(error, bundle);
            }
            catch (Exception failure)
            {
                OBDebug.LogException(failure);
            }
        onHandle.Clear();
    }
}
