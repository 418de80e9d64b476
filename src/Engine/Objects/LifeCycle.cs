namespace Dawnmere.Engine;

/// <summary>Tells objects and components their moments. What ends when stands here and nowhere else.</summary>
/// <remarks><code>
///                           created   enabled   disabled   destroyed            tasks    delayed calls
/// added, or first shown     once      yes
/// shown again                         yes
/// component switched off                        yes                             go on    go on
/// object hidden                                 yes                             end      go on
/// destroyed                                     at once    at the frame's end   end      end
/// destroyed "now"                               at once    at once              end      end
/// </code>
/// Whoever is destroyed is gone at once, with everything below: it does not exist, has left its parent, is not found, hit or
/// drawn, and cannot be hung elsewhere. Only its last moment and what it holds wait for the end of the frame.
/// A task takes its first step in the call that starts it and the next ones in later frames; hidden objects start none. Countdowns are
/// delayed calls: they count on while nobody sees them.</remarks>
internal static class LifeCycle
{
    private static readonly List<EngineObject> PendingDestruction = [];
    private static readonly UpdateList Starting = new(), Updating = new(), LateUpdating = new();

    /// <summary>Raised after a component was switched on or off; renderers, colliders and others keep their lists by it.</summary>
    public static event Action<Behaviour, bool>? EnabledChanged;

    public static void Start() => Starting.Run(static behaviour =>
    {
        if (behaviour.WasStarted || !behaviour.IsOn)
            return;
        behaviour.WasStarted = true;
        behaviour.OnStarted();
    }, once: true);

    public static void Update() => Updating.Run(static behaviour =>
    {
        if (behaviour.WasStarted)
            behaviour.OnUpdate();
    });

    public static void LateUpdate() => LateUpdating.Run(static behaviour =>
    {
        if (behaviour.WasStarted)
            behaviour.OnLateUpdate();
    });

    /// <summary>Raises the first moments of a component on an active object.</summary>
    public static void Activate(Component component)
    {
        if (!component.WasCreated)
        {
            component.WasCreated = true;
            CallSafely(component, static it => it.OnCreated());
        }
        if (component is Behaviour behaviour)
            RefreshEnabled(behaviour);
    }

    /// <summary>Raises enabled or disabled when the component's real state has changed.</summary>
    public static void RefreshEnabled(Behaviour behaviour)
    {
        var on = behaviour.IsActiveAndEnabled && behaviour.WasCreated;
        if (on == behaviour.IsOn)
            return;
        behaviour.IsOn = on;
        var traits = BehaviourTraits.Of(behaviour.GetType());
        if (!behaviour.WasStarted)
            Starting.SetListed(behaviour, on);
        if (traits.Updates)
            Updating.SetListed(behaviour, on);
        if (traits.LateUpdates)
            LateUpdating.SetListed(behaviour, on);
        EnabledChanged?.Invoke(behaviour, on);
        CallSafely(behaviour, on ? static it => it.OnEnabled() : static it => it.OnDisabled());
    }

    /// <summary>Carries a change of "active in the hierarchy" down to every component below.</summary>
    public static void RefreshActive(SceneObject thing, bool was)
    {
        var active = thing.ActiveInHierarchy;
        if (active == was)
            return;
        if (active) ActivateTree(thing);
        else DeactivateTree(thing);
    }

    public static void Destroy(EngineObject? thing, bool now)
    {
        if (thing is Transform transform)
            thing = transform.Host;
        if (thing is { IsDestroyed: false })
        {
            BeginDestruction(thing);
            if (!now) PendingDestruction.Add(thing);
        }
        else if (thing == null || !now || !PendingDestruction.Remove(thing))
            return;
        if (now) EndDestruction(thing);
    }

    /// <summary>Lets go of everything that was destroyed during the frame.</summary>
    public static void FinishDestruction()
    {
        for (var i = 0; i < PendingDestruction.Count; i++)
            EndDestruction(PendingDestruction[i]);
        PendingDestruction.Clear();
    }

    /// <summary>One failing component must not stop the others: the failure goes to the log with its name.</summary>
    public static void CallSafely<T>(T component, Action<T> moment) where T : Component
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

    private static void ActivateTree(SceneObject thing)
    {
        World.IndexTag(thing);
        for (var i = 0; i < thing.ComponentList.Count; i++)
            if (thing.ComponentList[i] is { IsDestroyed: false } component)
                Activate(component);
        for (var i = 0; i < thing.Transform.ChildList.Count; i++)
            if (thing.Transform.ChildList[i].Host is { ActiveSelf: true } child)
                ActivateTree(child);
    }

    /// <summary>For objects that are hidden, and for those that are gone.</summary>
    private static void DeactivateTree(SceneObject thing)
    {
        World.UnindexTag(thing);
        for (var i = 0; i < thing.ComponentList.Count; i++)
            DeactivateComponent(thing.ComponentList[i]);
        // Also what seems to be hidden: a last moment above may have switched it off just now, and then nobody else tells it.
        for (var i = 0; i < thing.Transform.ChildList.Count; i++)
            DeactivateTree(thing.Transform.ChildList[i].Host);
    }

    private static void DeactivateComponent(Component component)
    {
        if (component is not Behaviour behaviour)
            return;
        RefreshEnabled(behaviour);
        CoroutineScheduler.StopAll(behaviour);
    }

    private static void BeginDestruction(EngineObject thing)
    {
        RaiseBeforeDestroy(thing);
        thing.IsDestroyed = true;
        if (thing is Component component)
            DeactivateComponent(component);
        if (thing is not SceneObject scene)
            return;
        MarkDestroyed(scene);
        if (scene.Transform.Parent is { } parent)
            parent.ChildList.Remove(scene.Transform);
        else
            World.RemoveRoot(scene);
        DeactivateTree(scene);
    }

    /// <summary>Who keeps something that others can use again gives it back while it is still there.</summary>
    private static void RaiseBeforeDestroy(EngineObject thing)
    {
        if (thing is Behaviour { WasCreated: true } behaviour && BehaviourTraits.Of(behaviour.GetType()).BeforeDestroy) CallSafely(behaviour, static it => it.OnBeforeDestroy());
        if (thing is not SceneObject scene)
            return;
        for (var i = scene.ComponentList.Count - 1; i >= 0; i--) RaiseBeforeDestroy(scene.ComponentList[i]);
        for (var i = scene.Transform.ChildList.Count - 1; i >= 0; i--)
            if (i < scene.Transform.ChildList.Count) RaiseBeforeDestroy(scene.Transform.ChildList[i].Host);
    }

    private static void MarkDestroyed(SceneObject thing)
    {
        thing.IsDestroyed = true;
        foreach (var component in thing.ComponentList)
            component.IsDestroyed = true;
        foreach (var child in thing.Transform.ChildList)
            MarkDestroyed(child.Host);
    }

    private static void EndDestruction(EngineObject thing)
    {
        switch (thing)
        {
            case SceneObject scene:
                foreach (var component in scene.ComponentList.ToArray())
                    DestroyComponent(component);
                foreach (var child in scene.Transform.ChildList.ToArray())
                    EndDestruction(child.Host);
                // Whoever still knows one of them keeps no others in memory.
                scene.Transform.ChildList.Clear();
                break;
            case Component component:
                component.Host.ComponentList.Remove(component);
                DestroyComponent(component);
                break;
            default:
                thing.FreeAsset();
                break;
        }
    }

    private static void DestroyComponent(Component component)
    {
        if (component.WasCreated)
        {
            // Some go by themselves and with their object in the same frame.
            component.WasCreated = false;
            CallSafely(component, static it => it.OnDestroyed());
        }
        component.FreeAsset();
    }
}
