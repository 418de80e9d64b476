namespace Dawnmere.Engine;

/// <summary>The objects of the current scene, and ways to find them.</summary>
public static class World
{
    private static readonly List<SceneObject> Roots = [];

    // Active objects by tag.
    private static readonly Dictionary<string, List<SceneObject>> ByTag = [];

    /// <summary>The root objects, in the order in which they were added.</summary>
    public static IReadOnlyList<SceneObject> RootObjects => Roots;

    /// <summary>Destroys all objects, except those that survive scene changes.</summary>
    /// <param name="survivorsToo">Destroys these as well, and resets light, fog, global shader values and held keys.</param>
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

    /// <summary>Returns the object that has been active with this tag for the longest time, or null.</summary>
    public static SceneObject? FindWithTag(string tag) => ByTag.GetValueOrDefault(tag)?.FirstOrDefault();

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots)
            root.GetComponentsInChildren(found, includeInactive);
        return found;
    }

    internal static void AddRoot(SceneObject sceneObject)
    {
        if (!sceneObject.IsPrototype)
            Roots.Add(sceneObject);
    }

    internal static void RemoveRoot(SceneObject sceneObject)
    {
        if (!sceneObject.IsPrototype)
            Roots.Remove(sceneObject);
    }

    /// <summary>Makes an active object findable by its tag.</summary>
    internal static void IndexTag(SceneObject sceneObject)
    {
        if (sceneObject.Tag.Length == 0)
            return;
        if (!ByTag.TryGetValue(sceneObject.Tag, out var alike))
            ByTag[sceneObject.Tag] = alike = [];
        alike.Add(sceneObject);
    }

    internal static void UnindexTag(SceneObject sceneObject)
    {
        if (sceneObject.Tag.Length > 0)
            ByTag.GetValueOrDefault(sceneObject.Tag)?.Remove(sceneObject);
    }

    internal static void CallAll(Action<Behaviour> moment)
    {
        foreach (var behaviour in FindAll<Behaviour>())
            LifeCycle.CallSafely(behaviour, moment);
    }

    private static SceneObject? Search(SceneObject current, ReadOnlySpan<string> path, bool onlyHere, bool includeInactive)
    {
        if (current.IsDestroyed || !current.ActiveSelf && !includeInactive)
            return null;
        if (current.Name == path[0])
        {
            if (path.Length == 1)
                return current;
            foreach (var child in current.Transform.ChildList)
                if (Search(child.Host, path[1..], true, includeInactive) is { } found)
                    return found;
        }
        if (!onlyHere)
            foreach (var child in current.Transform.ChildList)
                if (Search(child.Host, path, false, includeInactive) is { } below)
                    return below;
        return null;
    }
}
