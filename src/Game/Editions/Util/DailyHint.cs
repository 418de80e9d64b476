namespace Dawnmere.Game;

/// <summary>Limits a hint to once per day of the server. A restart of the game allows it again.</summary>
public sealed class DailyHint
{
    private int _lastShownDay;

    /// <summary>Returns true at the first call of a day, then false.</summary>
    public bool TryTake()
    {
        var today = Global.GetOffsetDayNow2();
        if (_lastShownDay == today)
            return false;
        _lastShownDay = today;
        return true;
    }
}
