namespace Dawnmere.Game;

/// <summary>Sent by an effect part to each object that it touches. TriggerObj is the effect part.</summary>
public sealed record TriggerParams(SceneObject TriggerObj, string OwnerName, int TriggerType = -1);

/// <summary>On a part of an effect: its owner and its duration. It notifies its parents when it ends, and objects that it
/// touches.</summary>
public sealed class EffectManager : Behaviour
{
    /// <summary>In seconds; 0 for no limit.</summary>
    public float TimeTotal;

    public string OwnerName = "";

    /// <summary>Type of the hit; below 0 for none.</summary>
    public int TriggerType = -1;

    private float _time;

    public bool StopEffect()
    {
        Host.SendMessageUpwards(nameof(EffectRoot.OnEffectDestroy));
        return true;
    }

    public bool DestoryGameObject() => StopEffect();

    protected override void OnStarted()
    {
        if (TriggerType >= 0 && GetComponent<Collider>() is { } body)
            body.IsTrigger = true;
    }

    protected override void OnUpdate()
    {
        _time += GameTime.Delta;
        if (TimeTotal > 0 && _time > TimeTotal)
            StopEffect();
    }

    protected override void OnTriggerEnter(Collider other) =>
        other.Host.SendMessageUpwards("OnEffectTrigger", new TriggerParams(Host, OwnerName, TriggerType));

    protected override void OnDestroyed() => StopEffect();
}
