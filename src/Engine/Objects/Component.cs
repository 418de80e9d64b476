namespace Dawnmere.Engine;

/// <summary>A part of a scene object. Its plain kind only holds data; what acts derives from <see cref="Behaviour"/>.</summary>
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

    /// <summary>Runs once, inside instantiate or add when the object is active, else at its first activation.</summary>
    protected internal virtual void OnCreated()
    {
    }

    /// <summary>Runs once when the component goes, after <see cref="Behaviour.OnDisabled"/>.</summary>
    protected internal virtual void OnDestroyed()
    {
    }
}
