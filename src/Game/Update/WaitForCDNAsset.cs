namespace Dawnmere.Game;

/// <summary>Waits until a bundle is downloaded, or until no data has arrived for 10 s.</summary>
public sealed class WaitForCDNAsset : IWait
{
    private const double mTimeOut = 10;
    private const string TimeoutError = "TIMEOUT";

    private readonly CDNDownLoadData? _download;
    private double _startTime = GameTime.RealTime;
    private long _progress;

    /// <param name="bundleID">The file's path on the server.</param>
    public WaitForCDNAsset(string bundleID) =>
        _download = DownLoadAssestManager.Instance.RequestAsset(bundleID, OnRequestComplete);

    /// <summary>Null after success.</summary>
    public string? error { get; private set; }

    public Bundle? Bundle { get; private set; }

    public CDNAssetBundle? cdnAssetBundle { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => _download?.Running?.Progress ?? 0;

    /// <summary>Whether the disk is full.</summary>
    public bool IsDiskFull => _download?.Running?.IsDiskFull == true;

    /// <summary>Whether the server does not answer.</summary>
    public bool IsAway => error == TimeoutError || _download?.Running?.IsAway == true;

    public bool IsDone
    {
        get
        {
            if (field || !TimeOut())
                return field;
            error = TimeoutError;
            _download?.Cancel();
            return field = true;
        }
        private set;
    }

    /// <summary>Releases the bundle. Assets that were loaded from it stay valid.</summary>
    public void Release()
    {
        cdnAssetBundle?.Release();
        cdnAssetBundle = null;
        Bundle = null;
    }

    private bool TimeOut()
    {
        // While this download is queued, the progress of the others counts.
        if ((_download?.Running?.Received ?? DownLoadAssestManager.Instance.Received) is var received && received != _progress)
            (_progress, _startTime) = (received, GameTime.RealTime);
        return GameTime.RealTime - _startTime > mTimeOut;
    }

    private void OnRequestComplete(string? e, CDNAssetBundle bundle)
    {
        // After the timeout, nothing would release the bundle.
        if (IsDone)
            return;
        (error, cdnAssetBundle, Bundle) = (e, bundle, bundle.GetAssetBundle());
        IsDone = true;
    }
}
