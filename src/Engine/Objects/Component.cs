namespace Dawnmere.Engine;

/// <summary>A part of a scene object. Components that only hold data derive from this class, those with behaviour from
/// <see cref="Behaviour"/>.</summary>
public abstract class Component : EngineObject
{
    public SceneObject Host { get; internal set; } = null!;

    public Transform Transform => Host.Transform;

    public override string Name { get => Host?.Name ?? ""; set => Host.Name = value; }

    internal bool WasCreated { get; set; }

    public T? GetComponent<T>() where T : class => Host.GetComponent<T>();

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class =>
        Host.GetComponentInChildren<T>(includeInactive);

    public T? GetComponentInParent<T>() where T : class => Host.GetComponentInParent<T>();

    /// <summary>Called once: when the component is added to an active object, or else when its object first becomes active.</summary>
    protected internal virtual void OnCreated()
    {
    }

    /// <summary>Called once when the component is destroyed, after <see cref="Behaviour.OnDisabled"/>.</summary>
    protected internal virtual void OnDestroyed()
    {
    }
}
