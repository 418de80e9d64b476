using System.Collections.Concurrent;
using System.Diagnostics;

namespace Dawnmere.Game;

// What other threads have for the game. A burst of it spreads over frames; a long queue is always worked down.
public partial class MainGame
{
    private const int LongQueue = 200;

    private static readonly TimeSpan TimeForMessages = TimeSpan.FromSeconds(0.005);

    private readonly ConcurrentQueue<Action> _immediate = new();
    private readonly List<(double Due, Action Action)> _delayed = [], _due = [];

    public static void QueueOnMainThread(Action action) => _current!._immediate.Enqueue(action);

    /// <summary>The same after some seconds of game time; 0 means in the next frame, with everything else.</summary>
    public static void QueueOnMainThread(Action action, float time)
    {
        if (time == 0)
            QueueOnMainThread(action);
        else
            lock (_current!._delayed)
                _current._delayed.Add((GameTime.Time + time, action));
    }

    public void DoQueueMainActions()
    {
        var began = Stopwatch.GetTimestamp();
        for (var left = _immediate.Count; left > 0 && _immediate.TryDequeue(out var action);)
        {
            SafeInvoke.Run(action);
            if (--left < LongQueue && Stopwatch.GetElapsedTime(began) > TimeForMessages)
                break;
        }
        lock (_delayed)
        {
            if (_delayed.Count == 0)
                return;
            foreach (var item in _delayed)
                if (item.Due <= GameTime.Time) _due.Add(item);
            _delayed.RemoveAll(static item => item.Due <= GameTime.Time);
        }
        foreach (var (_, action) in _due)
            SafeInvoke.Run(action);
        _due.Clear();
    }
}
