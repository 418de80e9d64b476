using System.Diagnostics.CodeAnalysis;

namespace Dawnmere.Engine;

/// <summary>Whatever the engine can destroy: scene objects, components and assets.</summary>
public abstract class EngineObject
{
    private static int _nextId;

    protected EngineObject() => Id = Interlocked.Increment(ref _nextId);

    /// <summary>Unique in the process, never reused.</summary>
    public int Id { get; }

    public virtual string Name { get; set; } = "";

    /// <summary>True from the moment it is destroyed, even while the frame still finishes with it.</summary>
    internal bool IsDestroyed { get; set; }

    /// <summary>Frees what an asset holds; scene objects and components have their own way out.</summary>
    protected internal virtual void FreeAsset()
    {
    }

    /// <summary>Destroys it at the end of the frame; from now on it no longer exists for anybody.</summary>
    public static void Destroy(EngineObject? thing) => LifeCycle.Destroy(thing, now: false);

    /// <summary>Destroys it inside this call.</summary>
    public static void DestroyNow(EngineObject? thing) => LifeCycle.Destroy(thing, now: true);

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>The one test for "is it still there": neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? thing) => thing is { IsDestroyed: false };

    /// <summary>The thing itself while it exists, else null: for chains with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? thing) where T : EngineObject => thing is { IsDestroyed: false } ? thing : null;
}
