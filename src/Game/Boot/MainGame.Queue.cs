using System.Collections.Concurrent;
using System.Diagnostics;

namespace Dawnmere.Game;

// Actions that other threads queue for the main thread. They are spread over several frames, unless the queue is long.
public partial class MainGame
{
    private const int LongQueueLength = 200;

    private readonly ConcurrentQueue<Action> _queuedActions = new();
    private readonly List<(double Due, Action Action)> _delayedActions = [], _dueActions = [];

    /// <summary>How long queued actions may take per frame, in real time. Tests remove this limit, because their frames have no fixed
    /// length.</summary>
    public static TimeSpan FrameTimeBudget { get; set; } = TimeSpan.FromSeconds(0.005);

    public static void QueueOnMainThread(Action action) => _current!._queuedActions.Enqueue(action);

    /// <summary>Runs an action after some seconds of game time; 0 means as soon as possible.</summary>
    public static void QueueOnMainThread(Action action, float time)
    {
        if (time == 0)
            QueueOnMainThread(action);
        else
            lock (_current!._delayedActions)
                _current._delayedActions.Add((GameTime.Time + time, action));
    }

    public void DoQueueMainActions()
    {
        var began = Stopwatch.GetTimestamp();
        for (var left = _queuedActions.Count; left > 0 && _queuedActions.TryDequeue(out var action);)
        {
            SafeInvoke.Run(action);
            if (--left < LongQueueLength && Stopwatch.GetElapsedTime(began) > FrameTimeBudget)
                break;
        }
        lock (_delayedActions)
        {
            if (_delayedActions.Count == 0)
                return;
            foreach (var item in _delayedActions)
                if (item.Due <= GameTime.Time) _dueActions.Add(item);
            _delayedActions.RemoveAll(static item => item.Due <= GameTime.Time);
        }
        foreach (var (_, action) in _dueActions)
            SafeInvoke.Run(action);
        _dueActions.Clear();
    }
}
