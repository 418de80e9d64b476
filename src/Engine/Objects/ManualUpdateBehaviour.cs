namespace Dawnmere.Engine;

/// <summary>A behaviour updated by <see cref="ManualUpdateManager"/>. For widgets and nameplates, of which there are thousands, many of
/// them idle in pools.</summary>
public abstract class ManualUpdateBehaviour : Behaviour
{
    /// <summary>False for pooled instances: they stay registered but get no updates.</summary>
    public bool isUpdateValid = true;

    /// <summary>Registration number, or -1 after the component was disabled.</summary>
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
