namespace XIL;

/// <summary>Calls scripts when something happens to a scene object. Scripts add this component and set the callbacks they need.</summary>
public sealed class BehaviourAction : Behaviour
{
    public Action<BehaviourAction>? SwitchedOn, Started, Updated, LateUpdated, SwitchedOff, Destroyed, BecameVisible, BecameInvisible, Quit;
    public Action<BehaviourAction, Collider>? TriggerEntered, TriggerStayed, TriggerLeft;
    public Action<BehaviourAction, bool>? Paused;

    protected override void OnEnabled() => SwitchedOn?.Invoke(this);

    protected override void OnStarted() => Started?.Invoke(this);

    protected override void OnUpdate() => Updated?.Invoke(this);

    protected override void OnLateUpdate() => LateUpdated?.Invoke(this);

    protected override void OnDisabled() => SwitchedOff?.Invoke(this);

    protected override void OnDestroyed() => Destroyed?.Invoke(this);

    protected override void OnTriggerEnter(Collider other) => TriggerEntered?.Invoke(this, other);

    protected override void OnTriggerStay(Collider other) => TriggerStayed?.Invoke(this, other);

    protected override void OnTriggerExit(Collider other) => TriggerLeft?.Invoke(this, other);

    protected override void OnBecameVisible() => BecameVisible?.Invoke(this);

    protected override void OnBecameInvisible() => BecameInvisible?.Invoke(this);

    protected override void OnPaused(bool paused) => Paused?.Invoke(this, paused);

    protected override void OnQuit() => Quit?.Invoke(this);
}
