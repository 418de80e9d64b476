namespace Dawnmere.Engine;

/// <summary>All objects of the running scene, and the ways to find them.</summary>
public static class World
{
    private static readonly List<SceneObject> Roots = [];

    // Active objects by their tag.
    private static readonly Dictionary<string, List<SceneObject>> ByTag = [];

    /// <summary>The objects at the top, in order.</summary>
    public static IReadOnlyList<SceneObject> RootObjects => Roots;

    /// <summary>Destroys every object of the scene but those that survive a change. With them the process is as it began: light, fog,
    /// global values of shaders and held keys too.</summary>
    public static void Clear(bool survivorsToo = false)
    {
        foreach (var root in Roots.ToArray())
            if (survivorsToo || !root.SurvivesSceneChange)
                EngineObject.DestroyNow(root);
        LifeCycle.FinishDestruction();
        if (!survivorsToo)
            return;
        Atmosphere.Reset();
        Rendering.ClearGlobals();
        Input.ReleaseAll();
    }

    public static SceneObject? Find(string path, bool includeInactive = false)
    {
        var fromTop = path.StartsWith('/');
        var parts = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0)
            return null;
        foreach (var root in Roots)
            if (Search(root, parts, fromTop, includeInactive) is { } found)
                return found;
        return null;
    }

    /// <summary>An active object with the tag: the one that has been there longest.</summary>
    public static SceneObject? FindWithTag(string tag) => ByTag.GetValueOrDefault(tag)?.FirstOrDefault();

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots)
            root.GetComponentsInChildren(found, includeInactive);
        return found;
    }

    internal static void AddRoot(SceneObject thing)
    {
        if (!thing.IsPrototype)
            Roots.Add(thing);
    }

    internal static void RemoveRoot(SceneObject thing)
    {
        if (!thing.IsPrototype)
            Roots.Remove(thing);
    }

    /// <summary>Lets an active object be found by its tag.</summary>
    internal static void IndexTag(SceneObject thing)
    {
        if (thing.Tag.Length == 0)
            return;
        if (!ByTag.TryGetValue(thing.Tag, out var alike))
            ByTag[thing.Tag] = alike = [];
        alike.Add(thing);
    }

    internal static void UnindexTag(SceneObject thing)
    {
        if (thing.Tag.Length > 0)
            ByTag.GetValueOrDefault(thing.Tag)?.Remove(thing);
    }

    internal static void CallAll(Action<Behaviour> moment)
    {
        foreach (var behaviour in FindAll<Behaviour>())
            LifeCycle.CallSafely(behaviour, moment);
    }

    private static SceneObject? Search(SceneObject at, ReadOnlySpan<string> path, bool onlyHere, bool includeInactive)
    {
        if (at.IsDestroyed || !at.ActiveSelf && !includeInactive)
            return null;
        if (at.Name == path[0])
        {
            if (path.Length == 1)
                return at;
            foreach (var child in at.Transform.ChildList)
                if (Search(child.Host, path[1..], true, includeInactive) is { } found)
                    return found;
        }
        if (!onlyHere)
            foreach (var child in at.Transform.ChildList)
                if (Search(child.Host, path, false, includeInactive) is { } below)
                    return below;
        return null;
    }
}
