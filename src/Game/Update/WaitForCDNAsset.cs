namespace Dawnmere.Game;

/// <summary>Waits until a bundle has come from the content network, or until nothing has moved for a while.</summary>
public sealed class WaitForCDNAsset : IWait
{
    private const double mTimeOut = 10;
    private const string Silence = "TIMEOUT";

    private readonly CDNDownLoadData? _download;
    private double _startTime = GameTime.RealTime;
    private long _progress;

    /// <param name="bundleID">The path of the bundle's file, as the network knows it.</param>
    public WaitForCDNAsset(string bundleID) =>
        _download = DownLoadAssestManager.Instance.RequestAsset(bundleID, OnRequestComplete);

    /// <summary>Null after success.</summary>
    public string? error { get; private set; }

    public Bundle? Bundle { get; private set; }

    public CDNAssetBundle? cdnAssetBundle { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => _download?.Running?.Progress ?? 0;

    /// <summary>It failed because there is no room for it.</summary>
    public bool IsDiskFull => _download?.Running?.IsDiskFull == true;

    /// <summary>It failed because nobody answered.</summary>
    public bool IsAway => error == Silence || _download?.Running?.IsAway == true;

    public bool IsDone
    {
        get
        {
            if (field || !TimeOut())
                return field;
            error = Silence;
            _download?.GiveUp();
            return field = true;
        }
        private set;
    }

    /// <summary>Gives the bundle back; what was loaded from it lives on.</summary>
    public void Release()
    {
        cdnAssetBundle?.Release();
        cdnAssetBundle = null;
        Bundle = null;
    }

    private bool TimeOut()
    {
        // Others may come first.
        if ((_download?.Running?.Received ?? DownLoadAssestManager.Instance.Received) is var received && received != _progress)
            (_progress, _startTime) = (received, GameTime.RealTime);
        return GameTime.RealTime - _startTime > mTimeOut;
    }

    private void OnRequestComplete(string? e, CDNAssetBundle bundle)
    {
        // Nobody would give back what comes after the wait was given up.
        if (IsDone)
            return;
        (error, cdnAssetBundle, Bundle) = (e, bundle, bundle.GetAssetBundle());
        IsDone = true;
    }
}
