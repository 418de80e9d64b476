using System.Diagnostics.CodeAnalysis;

namespace Dawnmere.Engine;

/// <summary>Base of everything that the engine can destroy: scene objects, components and assets.</summary>
public abstract class EngineObject
{
    private static int _nextId;

    protected EngineObject() => Id = Interlocked.Increment(ref _nextId);

    /// <summary>Not reused after the object is destroyed.</summary>
    public int Id { get; }

    public virtual string Name { get; set; } = "";

    /// <summary>True as soon as destruction begins, even if it is only completed at the end of the frame.</summary>
    internal bool IsDestroyed { get; set; }

    /// <summary>Frees the resources of an asset.</summary>
    protected internal virtual void FreeAsset()
    {
    }

    /// <summary>Destroys an object at the end of the frame. <see cref="EngineObjectExtensions.Exists"/> is false from now on.</summary>
    public static void Destroy(EngineObject? target) => LifeCycle.Destroy(target, now: false);

    /// <summary>Destroys an object immediately.</summary>
    public static void DestroyNow(EngineObject? target) => LifeCycle.Destroy(target, now: true);

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>Whether the object is neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };

    /// <summary>Returns the object, or null if it was destroyed. For use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? target) where T : EngineObject => target is { IsDestroyed: false } ? target : null;
}
