namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Runs all interval timers. Called once per frame.</summary>
public static class DispatcherTimerDriver
{
    private static readonly List<DispatcherTimer> TimersList = [];
    private static readonly List<DispatcherTimer> RemoveList = [];
    private static int _nextId;

    /// <summary>Returns a new number at each access, for the names of timers.</summary>
    public static int UID => _nextId++;

    public static void AddTimer(DispatcherTimer timer) => TimersList.Add(timer);

    /// <summary>The timer is removed before the next round of calls.</summary>
    public static void RemoveTimer(DispatcherTimer timer) => RemoveList.Add(timer);

    public static void ClearAll() => TimersList.Clear();

    public static void ExecuteTimers()
    {
        foreach (var timer in RemoveList)
            TimersList.Remove(timer);
        RemoveList.Clear();
        // New timers begin in the next frame. A callback can also clear the list.
        var count = TimersList.Count;
        for (var i = 0; i < count && i < TimersList.Count; i++)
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
