using System.Collections;

namespace Dawnmere.Engine;

/// <summary>Something that a coroutine can wait for.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>Waits for a time in seconds, of game time or real time. An instance can be reused.</summary>
public sealed class WaitForSeconds(float seconds, bool realTime = false)
{
    public float Seconds { get; } = seconds;

    public bool RealTime { get; } = realTime;
}

/// <summary>Waits until the current frame is drawn.</summary>
public sealed class WaitForEndOfFrame
{
    public static readonly WaitForEndOfFrame Instance = new();
}

/// <summary>Waits until a condition is true. It is checked once a frame.</summary>
public sealed class WaitUntil(Func<bool> condition) : IWait
{
    public bool IsDone => condition();
}

/// <summary>A running coroutine, resumed once a frame. A step can yield null (to wait for the next frame), a wait such as
/// <see cref="WaitForSeconds"/>, another coroutine, an <see cref="IWait"/>, or an iterator, which then runs first. Every wait except
/// <see cref="WaitForEndOfFrame"/> takes at least one frame, even if its condition is already true.</summary>
public sealed class FrameCoroutine : IWait
{
    private readonly Stack<IEnumerator> _steps = new();
    private double _until;
    private bool _realTime;
    private int _frame;
    private IWait? _wait;

    internal FrameCoroutine(Behaviour owner, IEnumerator steps)
    {
        Owner = owner;
        Steps = steps;
        _steps.Push(steps);
    }

    public bool IsDone { get; private set; }

    /// <summary>The exception that ended it, or null.</summary>
    public Exception? Error { get; private set; }

    internal Behaviour Owner { get; }

    internal IEnumerator Steps { get; }

    internal bool WaitsForEndOfFrame { get; private set; }

    public void Stop()
    {
        IsDone = true;
        while (_steps.TryPop(out var steps))
            (steps as IDisposable)?.Dispose();
    }

    /// <summary>Runs the next step if its wait is over.</summary>
    internal void Resume(bool endOfFrame)
    {
        if (IsDone || WaitsForEndOfFrame != endOfFrame || !endOfFrame && _frame == GameTime.Frame)
            return;
        if (_wait != null ? !_wait.IsDone : _until > (_realTime ? GameTime.RealTime : GameTime.Time))
            return;
        _wait = null;
        _until = 0;
        WaitsForEndOfFrame = false;
        Step();
    }

    /// <summary>Runs until the next wait, or to the end.</summary>
    internal void Step()
    {
        _frame = GameTime.Frame;
        while (!IsDone && _steps.TryPeek(out var steps))
        {
            var hasMore = MoveNext(steps);
            if (IsDone)
                return;
            if (!hasMore)
                _steps.TryPop(out _);
            else if (steps.Current is IEnumerator inner and not IWait)
                _steps.Push(inner);
            else
            {
                BeginWait(steps.Current);
                return;
            }
        }
        IsDone = true;
    }

    /// <summary>Runs one step. An exception is logged and ends the coroutine.</summary>
    private bool MoveNext(IEnumerator steps)
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception error)
        {
            Error = error;
            EngineLog.Exception(error, $"{Owner.Host?.Name}/{Owner.GetType().Name} task");
            Stop();
            return false;
        }
    }

    private void BeginWait(object? wait)
    {
        switch (wait)
        {
            case WaitForSeconds time:
                _realTime = time.RealTime;
                _until = (_realTime ? GameTime.RealTime : GameTime.Time) + time.Seconds;
                break;
            case WaitForEndOfFrame:
                WaitsForEndOfFrame = true;
                break;
            case IWait condition:
                _wait = condition;
                break;
        }
    }
}
