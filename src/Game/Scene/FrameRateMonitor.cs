namespace Dawnmere.Game;

/// <summary>Detects a low frame rate: nearly all frames of some seconds were slow. The time begins with the first slow frame.</summary>
internal sealed class FrameRateMonitor(int lowRate, int seconds)
{
    private const float MinSlowShare = 0.9f;

    private float _elapsed;
    private int _frames, _slowFrames;

    /// <summary>Adds a frame. Returns true if it completes a period in which nearly all frames were slow.</summary>
    public bool Add(float frameTime)
    {
        var isSlow = frameTime * lowRate > 1;
        if (_frames == 0 && !isSlow)
            return false;
        _elapsed += frameTime;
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
