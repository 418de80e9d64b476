namespace Dawnmere.Game;

/// <summary>Shows another object once, after a delay.</summary>
public sealed class DelayActiveObj : Behaviour
{
    public float delayTime;
    public SceneObject? toBeActiveGameObj;

    private float _elapsed;

    protected override void OnStarted() => toBeActiveGameObj.OrNull()?.SetActive(false);

    protected override void OnUpdate()
    {
        _elapsed += GameTime.Delta;
        if (_elapsed < delayTime || toBeActiveGameObj.OrNull() is not { ActiveInHierarchy: false } hidden)
            return;
        hidden.SetActive(true);
        Destroy(this);
    }
}

/// <summary>Destroys its object after a delay.</summary>
public sealed class DelayDestroy : Behaviour
{
    public float delayTime;

    public void ExecuteDestroy() => Destroy(Host);

    protected override void OnStarted() => CallLater(ExecuteDestroy, delayTime);
}

/// <summary>Hides its object after a delay, each time it is shown.</summary>
public sealed class DelayHide : Behaviour
{
    public float delayTime;

    public void ExecuteHide() => Host.SetActive(false);

    protected override void OnEnabled()
    {
        CancelCall(ExecuteHide);
        CallLater(ExecuteHide, delayTime);
    }
}

/// <summary>Hides its object once, after a delay from its creation.</summary>
public sealed class DelayHideOnce : Behaviour
{
    public float delayTime;

    public void ExecuteHide() => Host.SetActive(false);

    protected override void OnCreated() => CallLater(ExecuteHide, delayTime);
}
