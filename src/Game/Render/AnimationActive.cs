namespace Dawnmere.Game;

/// <summary>Hides or destroys its object some time after it was activated.</summary>
public sealed class AnimationActive : Behaviour
{
    /// <summary>In seconds. 0 disables the timer.</summary>
    public float hideTime;

    public bool isDestroy;

    protected override void OnEnabled()
    {
        if (hideTime != 0) CallLater(Handle, hideTime);
    }

    protected override void OnDisabled() => CancelCall(Handle);

    public void Handle()
    {
        if (isDestroy) EngineObject.Destroy(Host);
        else Host.SetActive(false);
    }
}
