namespace Dawnmere.Engine;

/// <summary>A behaviour that one manager updates: widgets, heads-up bars and the like come by the thousand and go to sleep in pools.</summary>
public abstract class ManualUpdateBehaviour : Behaviour
{
    /// <summary>False for parked ones: they stay registered but are passed over.</summary>
    public bool isUpdateValid = true;

    /// <summary>The registration number, or -1 while it is not registered.</summary>
    [NotSerialized] public long instanceID;

    public virtual void ManualUpdate()
    {
    }

    public virtual void ManualLateUpdate()
    {
    }

    protected internal override void OnEnabled() => ManualUpdateManager.Add(this);

    protected internal override void OnDisabled() => ManualUpdateManager.Remove(this);
}
