namespace Dawnmere.Game;

/// <summary>A hint that is shown once after the start, and once on every new day of the server.</summary>
public sealed class DailyHint
{
    private int _lastShownDay;

    /// <summary>Returns whether to show the hint now. Then it returns false for the rest of the day.</summary>
    public bool TryTake()
    {
        var today = Global.GetOffsetDayNow2();
        if (_lastShownDay == today)
            return false;
        _lastShownDay = today;
        return true;
    }
}
