namespace Dawnmere.Game;

/// <summary>Hides its object, or ends it, some seconds after it was switched on.</summary>
public sealed class AnimationActive : Behaviour
{
    /// <summary>0 leaves the object as it is.</summary>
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
