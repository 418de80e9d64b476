using System.Collections;

namespace Dawnmere.Engine;

/// <summary>Something a frame task can wait for.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>Waits so many seconds of game time, or of real time. One instance may be waited for again and again.</summary>
public sealed class WaitForSeconds(float seconds, bool realTime = false)
{
    public float Seconds { get; } = seconds;

    public bool RealTime { get; } = realTime;
}

/// <summary>Waits until this frame is drawn.</summary>
public sealed class WaitForEndOfFrame
{
    public static readonly WaitForEndOfFrame Instance = new();
}

/// <summary>Waits until the condition holds, asked once a frame.</summary>
public sealed class WaitUntil(Func<bool> condition) : IWait
{
    public bool IsDone => condition();
}

/// <summary>A running list of steps, resumed once a frame. A step may yield null (the next frame), a wait above,
/// another task, an <see cref="IWait"/>, or an iterator, which then runs first. Every wait takes a frame at least, also one
/// that is over already.</summary>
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

    /// <summary>What ended it, when it failed.</summary>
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

    /// <summary>Resumes it when its wait is over.</summary>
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

    internal void Step()
    {
        _frame = GameTime.Frame;
        while (!IsDone && _steps.TryPeek(out var steps))
        {
            bool more;
            try
            {
                more = steps.MoveNext();
            }
            catch (Exception error)
            {
                Error = error;
                EngineLog.Exception(error, $"{Owner.Host?.Name}/{Owner.GetType().Name} task");
                Stop();
                return;
            }
            if (IsDone)
                return;
            if (!more)
            {
                _steps.TryPop(out _);
                continue;
            }
            switch (steps.Current)
            {
                case WaitForSeconds wait:
                    _realTime = wait.RealTime;
                    _until = (_realTime ? GameTime.RealTime : GameTime.Time) + wait.Seconds;
                    return;
                case WaitForEndOfFrame:
                    WaitsForEndOfFrame = true;
                    return;
                case IWait wait:
                    _wait = wait;
                    return;
                case IEnumerator inner:
                    _steps.Push(inner);
                    continue;
                default:
                    return;
            }
        }
        IsDone = true;
    }
}
