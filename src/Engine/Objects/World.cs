namespace Dawnmere.Engine;

/// <summary>All objects of the running scene. It raises their moments and lets them go at the end of the frame.</summary>
public static class World
{
    private static readonly List<SceneObject> Roots = [];
    private static readonly List<EngineObject> Doomed = [];
    private static readonly UpdateList Starting = new();
    private static readonly UpdateList Updating = new();
    private static readonly UpdateList LateUpdating = new();

    /// <summary>The objects at the top, in order.</summary>
    public static IReadOnlyList<SceneObject> RootObjects => Roots;

    /// <summary>Raised after a component was switched on or off; renderers, colliders and others keep their lists by it.</summary>
    internal static event Action<Behaviour, bool>? Switched;

    /// <summary>Destroys every object of the scene but those that survive a change.</summary>
    public static void Clear(bool survivorsToo = false)
    {
        foreach (var root in Roots.ToArray())
            if (survivorsToo || !root.SurvivesSceneChange)
                Destroy(root, now: true);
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

    public static SceneObject? FindWithTag(string tag)
    {
        return Roots.Select(Search).FirstOrDefault(found => found != null);

        SceneObject? Search(SceneObject at)
        {
            if (at.IsDead || !at.ActiveSelf)
                return null;
            if (at.Tag == tag)
                return at;
            foreach (var child in at.Transform.ChildList)
                if (Search(child.Host) is { } found)
                    return found;
            return null;
        }
    }

    public static T? FindFirst<T>() where T : class
    {
        foreach (var root in Roots)
            if (root.GetComponentInChildren<T>() is { } found)
                return found;
        return null;
    }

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

    internal static int RootIndex(SceneObject thing) => Roots.IndexOf(thing);

    internal static void Start() => Starting.Run(static behaviour =>
    {
        if (behaviour.WasStarted || !behaviour.IsOn)
            return;
        behaviour.WasStarted = true;
        behaviour.OnStarted();
    }, once: true);

    internal static void Update() => Updating.Run(static behaviour =>
    {
        if (behaviour.WasStarted)
            behaviour.OnUpdate();
    });

    internal static void LateUpdate() => LateUpdating.Run(static behaviour =>
    {
        if (behaviour.WasStarted)
            behaviour.OnLateUpdate();
    });

    internal static void Tell(Action<Behaviour> moment)
    {
        foreach (var behaviour in FindAll<Behaviour>())
            Guard(behaviour, moment);
    }

    internal static void Destroy(EngineObject? thing, bool now)
    {
        if (thing == null || thing.IsDead && !(now && Doomed.Contains(thing)))
            return;
        switch (thing)
        {
            case Transform transform:
                Destroy(transform.Host, now);
                return;
            case SceneObject scene:
                MarkDead(scene);
                break;
        }
        thing.IsDead = true;
        if (now)
        {
            Doomed.Remove(thing);
            Finish(thing);
        }
        else
            Doomed.Add(thing);
    }

    /// <summary>Lets go of everything that was destroyed during the frame.</summary>
    internal static void Bury()
    {
        for (var i = 0; i < Doomed.Count; i++)
            Finish(Doomed[i]);
        Doomed.Clear();
    }

    /// <summary>Raises the first moments of a component on an active object.</summary>
    internal static void Wake(Component component)
    {
        if (!component.WasCreated)
        {
            component.WasCreated = true;
            Guard(component, static it => it.OnCreated());
        }
        if (component is Behaviour behaviour)
            RefreshEnabled(behaviour);
    }

    /// <summary>Raises enabled or disabled when the component's real state has changed.</summary>
    internal static void RefreshEnabled(Behaviour behaviour)
    {
        var on = behaviour.IsActiveAndEnabled && behaviour.WasCreated;
        if (on == behaviour.IsOn)
            return;
        behaviour.IsOn = on;
        var traits = BehaviourTraits.Of(behaviour.GetType());
        if (!behaviour.WasStarted)
            Starting.Switch(behaviour, on);
        if (traits.Updates)
            Updating.Switch(behaviour, on);
        if (traits.LateUpdates)
            LateUpdating.Switch(behaviour, on);
        Switched?.Invoke(behaviour, on);
        Guard(behaviour, on ? static it => it.OnEnabled() : static it => it.OnDisabled());
    }

    /// <summary>Carries a change of "active in the hierarchy" down to every component below.</summary>
    internal static void RefreshActive(SceneObject thing, bool was)
    {
        var active = thing.ActiveInHierarchy;
        if (active != was)
            Spread(thing, active);

        static void Spread(SceneObject at, bool active)
        {
            for (var i = 0; i < at.ComponentList.Count; i++)
            {
                var component = at.ComponentList[i];
                if (component.IsDead)
                    continue;
                if (active)
                    Wake(component);
                else if (component is Behaviour behaviour)
                {
                    RefreshEnabled(behaviour);
                    FrameTasks.StopAll(behaviour);
                }
            }
            for (var i = 0; i < at.Transform.ChildList.Count; i++)
                if (at.Transform.ChildList[i].Host is { ActiveSelf: true, IsDead: false } child)
                    Spread(child, active);
        }
    }

    private static void MarkDead(SceneObject thing)
    {
        thing.IsDead = true;
        foreach (var component in thing.ComponentList)
            component.IsDead = true;
        foreach (var child in thing.Transform.ChildList)
            if (!child.Host.IsDead)
                MarkDead(child.Host);
    }

    private static void Finish(EngineObject thing)
    {
        switch (thing)
        {
            case SceneObject scene:
                if (scene.Transform.Parent is { } parent)
                    parent.ChildList.Remove(scene.Transform);
                else
                    Roots.Remove(scene);
                End(scene);
                break;
            case Component component:
                component.Host.ComponentList.Remove(component);
                End(component);
                break;
            default:
                thing.FreeAsset();
                break;
        }
    }

    private static void End(SceneObject thing)
    {
        foreach (var component in thing.ComponentList.ToArray())
            End(component);
        foreach (var child in thing.Transform.ChildList.ToArray())
        {
            child.Host.IsDead = true;
            End(child.Host);
        }
    }

    private static void End(Component component)
    {
        component.IsDead = true;
        if (component is Behaviour behaviour)
        {
            RefreshEnabled(behaviour);
            FrameTasks.StopAll(behaviour);
            DelayedCalls.Cancel(behaviour, null);
        }
        if (component.WasCreated)
        {
            // It may be on the list of those to go and below one that goes at once.
            component.WasCreated = false;
            Guard(component, static it => it.OnDestroyed());
        }
        component.FreeAsset();
    }

    private static SceneObject? Search(SceneObject at, ReadOnlySpan<string> path, bool onlyHere, bool includeInactive)
    {
        if (at.IsDead || !at.ActiveSelf && !includeInactive)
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

    /// <summary>One failing component must not stop the others: the failure goes to the log with its name.</summary>
    internal static void Guard<T>(T component, Action<T> moment) where T : Component
    {
        try
        {
            moment(component);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, $"{component.Host?.Name}/{component.GetType().Name}");
        }
    }
}
