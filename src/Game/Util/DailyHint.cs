namespace Dawnmere.Game;

/// <summary>A hint that is worth showing once after the start and once on every new day of the server.</summary>
public sealed class DailyHint
{
    private int _lastShownDay;

    /// <summary>Whether to show it now. Asking counts as showing.</summary>
    public bool TryTake()
    {
        var today = Global.GetOffsetDayNow2();
        if (_lastShownDay == today)
            return false;
        _lastShownDay = today;
        return true;
    }
}
