using System.Collections;

namespace Dawnmere.Engine;

/// <summary>A component that lives through the frames: it can be switched off, is told of its moments and runs frame tasks.</summary>
public abstract class Behaviour : Component
{
    [Serialized] private bool _enabled = true;

    /// <summary>Its own switch. Setting the value it has does nothing.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            LifeCycle.RefreshEnabled(this);
        }
    }

    /// <summary>Switched on, and its object active with all above it.</summary>
    public bool IsActiveAndEnabled => _enabled && Host != null && Host.ActiveInHierarchy && !IsDestroyed;

    /// <summary>Whether <see cref="OnEnabled"/> was the last of the two switching moments.</summary>
    internal bool IsOn { get; set; }

    internal bool WasStarted { get; set; }

    internal List<FrameCoroutine>? Tasks { get; set; }

    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Runs once, before the first update.</summary>
    protected internal virtual void OnStarted()
    {
    }

    protected internal virtual void OnUpdate()
    {
    }

    protected internal virtual void OnLateUpdate()
    {
    }

    protected internal virtual void OnDisabled()
    {
    }

    /// <summary>The component or its object is about to be destroyed; what hangs below is still there and can be hung elsewhere.</summary>
    protected internal virtual void OnBeforeDestroy()
    {
    }

    protected internal virtual void OnTriggerEnter(Collider other)
    {
    }

    protected internal virtual void OnTriggerStay(Collider other)
    {
    }

    protected internal virtual void OnTriggerExit(Collider other)
    {
    }

    /// <summary>The renderer on the same object came into the view of some camera.</summary>
    protected internal virtual void OnBecameVisible()
    {
    }

    /// <summary>No camera sees the renderer on the same object any more.</summary>
    protected internal virtual void OnBecameInvisible()
    {
    }

    /// <summary>The player put the window away, or took it up again. Frames go on meanwhile.</summary>
    protected internal virtual void OnPaused(bool paused)
    {
    }

    protected internal virtual void OnQuit()
    {
    }

    /// <summary>Starts a frame task: its first step runs inside this call, the next ones once a frame.
    /// It ends with this component, or when the object is switched off.</summary>
    public FrameCoroutine StartTask(IEnumerator steps) => CoroutineScheduler.Start(this, steps);

    public void StopTask(FrameCoroutine? task) => task?.Stop();

    public void StopAllTasks() => CoroutineScheduler.StopAll(this);

    /// <summary>Calls the method once after so many seconds of game time.</summary>
    public void CallLater(Action method, float seconds) => DelayedCalls.Add(this, method, seconds, null);

    /// <summary>Calls the method after the first delay and then at each interval, until cancelled.</summary>
    public void CallRepeating(Action method, float first, float interval) => DelayedCalls.Add(this, method, first, interval);

    public bool IsCallPending(Action method) => DelayedCalls.IsPending(this, method);

    public void CancelCall(Action method) => DelayedCalls.Cancel(this, method);

    public void CancelAllCalls() => DelayedCalls.Cancel(this, null);
}
