namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>All interval timers; the main loop runs them once a frame.</summary>
public static class DispatcherTimerDriver
{
    private static readonly List<DispatcherTimer> TimersList = [];
    private static readonly List<DispatcherTimer> RemoveList = [];
    private static int _nextId;

    /// <summary>A number of its own at each reading, for names of timers.</summary>
    public static int UID => _nextId++;

    public static void AddTimer(DispatcherTimer timer) => TimersList.Add(timer);

    /// <summary>The timer leaves before the next frame's turn.</summary>
    public static void RemoveTimer(DispatcherTimer timer) => RemoveList.Add(timer);

    public static void ClearAll() => TimersList.Clear();

    public static void ExecuteTimers()
    {
        foreach (var timer in RemoveList)
            TimersList.Remove(timer);
        RemoveList.Clear();
        // Timers made during the pass wait for the next one; a tick may also clear the list.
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
