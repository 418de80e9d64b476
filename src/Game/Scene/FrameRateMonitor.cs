namespace Dawnmere.Game;

/// <summary>Tells when nearly all pictures of some seconds came too slowly. It begins to count with the first slow one.</summary>
internal sealed class FrameRateMonitor(int lowRate, int seconds)
{
    private const float MinSlowShare = 0.9f;

    private float _elapsed;
    private int _frames, _slowFrames;

    /// <summary>True when a time that was slow throughout has just ended.</summary>
    public bool Add(float pictureTime)
    {
        var isSlow = pictureTime * lowRate > 1;
        if (_frames == 0 && !isSlow)
            return false;
        _elapsed += pictureTime;
        _frames++;
        if (isSlow) _slowFrames++;
        if (_elapsed <= seconds)
            return false;
        var wasSlow = _slowFrames > _frames * MinSlowShare;
        _elapsed = 0;
        _frames = 0;
        _slowFrames = 0;
        return wasSlow;
    }
}
