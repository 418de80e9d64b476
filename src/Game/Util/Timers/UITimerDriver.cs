namespace Dawnmere.Game;

/// <summary>Updates the labels of all timers about once per second. Called once per frame.</summary>
public static class UITimerDriver
{
    private const float Interval = 1;

    private static readonly List<UITimer> TimersList = [];
    private static float _elapsed;

    public static void AddTimer(UITimer? timer)
    {
        if (timer != null && !TimersList.Contains(timer))
            TimersList.Add(timer);
    }

    public static void RemoveTimer(UITimer? timer)
    {
        if (timer != null)
            TimersList.Remove(timer);
    }

    public static void ClearAll() => TimersList.Clear();

    public static void ExecuteTimers()
    {
        if (_elapsed < Interval)
        {
            _elapsed += GameTime.Delta;
            return;
        }
        _elapsed = 0;
        // Go backwards, because a timer leaves the list when its time is over. Its callback can also clear the list.
        for (var i = TimersList.Count - 1; i >= 0; i = Math.Min(i, TimersList.Count) - 1)
        {
            try
            {
                TimersList[i].ExecuteTimer();
            }
            catch (Exception error)
            {
                OBDebug.LogException(error);
            }
        }
    }
}
