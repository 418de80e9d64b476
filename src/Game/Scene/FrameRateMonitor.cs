namespace Dawnmere.Game;

/// <summary>Tells when nearly all pictures of some seconds came too slowly. It begins to count with the first slow one.</summary>
internal sealed class FrameRateMonitor(int lowRate, int seconds)
{
    private const float NearlyAll = 0.9f;

    private float _elapsed;
    private int _pictures, _slow;

    /// <summary>True when a time that was slow throughout has just ended.</summary>
    public bool Add(float pictureTime)
    {
        var isSlow = pictureTime * lowRate > 1;
        if (_pictures == 0 && !isSlow)
            return false;
        _elapsed += pictureTime;
        _pictures++;
        if (isSlow) _slow++;
        if (_elapsed <= seconds)
            return false;
        var wasSlow = _slow > _pictures * NearlyAll;
        _elapsed = 0;
        _pictures = 0;
        _slow = 0;
        return wasSlow;
    }
}
