using System.Collections;

namespace Dawnmere.Engine;

/// <summary>A component that can be switched on and off, gets updates and events, and runs coroutines.</summary>
public abstract class Behaviour : Component
{
    [Serialized] private bool _enabled = true;

    /// <summary>Whether it is switched on. It may still be inactive, see <see cref="IsActiveAndEnabled"/>.</summary>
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

    /// <summary>Whether it is switched on and its object is active, including all parents.</summary>
    public bool IsActiveAndEnabled => _enabled && Host != null && Host.ActiveInHierarchy && !IsDestroyed;

    /// <summary>Whether <see cref="OnEnabled"/> was called later than <see cref="OnDisabled"/>.</summary>
    internal bool IsOn { get; set; }

    internal bool WasStarted { get; set; }

    internal List<FrameCoroutine>? Tasks { get; set; }

    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Called once, before the first update.</summary>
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

    /// <summary>Called before this component or its object is destroyed. Child objects still exist and can be moved to another
    /// parent.</summary>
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

    /// <summary>Called when the renderer on this object comes into the view of a camera.</summary>
    protected internal virtual void OnBecameVisible()
    {
    }

    /// <summary>Called when no camera sees the renderer on this object any more.</summary>
    protected internal virtual void OnBecameInvisible()
    {
    }

    /// <summary>Called when the window is minimised or restored. Frames continue while it is minimised.</summary>
    protected internal virtual void OnPaused(bool paused)
    {
    }

    protected internal virtual void OnQuit()
    {
    }

    /// <summary>Starts a coroutine. Its first step runs within this call, the others once a frame. It ends with this component, or when the
    /// object is deactivated.</summary>
    public FrameCoroutine StartTask(IEnumerator steps) => CoroutineScheduler.Start(this, steps);

    public void StopTask(FrameCoroutine? task) => task?.Stop();

    public void StopAllTasks() => CoroutineScheduler.StopAll(this);

    /// <summary>Calls a method once after a delay in seconds of game time.</summary>
    public void CallLater(Action method, float seconds) => DelayedCalls.Add(this, method, seconds, null);

    /// <summary>Calls a method after the first delay and then in each interval, in seconds of game time, until it is cancelled or this
    /// component is destroyed.</summary>
    public void CallRepeating(Action method, float first, float interval) => DelayedCalls.Add(this, method, first, interval);

    public bool IsCallPending(Action method) => DelayedCalls.IsPending(this, method);

    public void CancelCall(Action method) => DelayedCalls.Cancel(this, method);

    public void CancelAllCalls() => DelayedCalls.Cancel(this, null);
}
