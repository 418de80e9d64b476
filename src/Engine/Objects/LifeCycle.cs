namespace Dawnmere.Engine;

/// <summary>Raises the events of components: when they are created, enabled, disabled and destroyed.</summary>
/// <remarks>When each event is raised, and what happens to coroutines and delayed calls:<code>
///                                       created   enabled   disabled   destroyed          coroutines   delayed calls
/// added, or object first activated      once      yes
/// object activated again                          yes
/// component disabled                                        yes                           continue     continue
/// object deactivated                                        yes                           end          continue
/// Destroy                                                   at once    at end of frame    end          end
/// DestroyNow                                                at once    at once            end          end
/// </code>
/// A destroyed object and its children disappear at once: they are not found, hit or drawn, and cannot get another parent. Only
/// OnDestroyed and the release of resources may wait for the end of the frame.</remarks>
internal static class LifeCycle
{
    private static readonly List<EngineObject> PendingDestruction = [];
    private static readonly UpdateList Starting = new(), Updating = new(), LateUpdating = new();

    /// <summary>Raised after a component was switched on or off. Keeps the lists of renderers and colliders up to date.</summary>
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

    /// <summary>Raises the first events of a component on an active object.</summary>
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

    /// <summary>Raises OnEnabled or OnDisabled if the effective state of the component has changed.</summary>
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

    /// <summary>Raises the events of all components below an object after its effective active state has changed.</summary>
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

    /// <summary>Completes the destruction of all objects that were destroyed during the frame.</summary>
    public static void FinishDestruction()
    {
        for (var i = 0; i < PendingDestruction.Count; i++)
            EndDestruction(PendingDestruction[i]);
        PendingDestruction.Clear();
    }

    /// <summary>Calls a method of a component. An exception is logged with the component's name, so that it does not stop the
    /// others.</summary>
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

    /// <summary>For inactive and for destroyed objects.</summary>
    private static void DeactivateTree(SceneObject thing)
    {
        World.UnindexTag(thing);
        for (var i = 0; i < thing.ComponentList.Count; i++)
            DeactivateComponent(thing.ComponentList[i]);
        // Also children that are inactive already: an OnDisabled above may just have deactivated them, and then nothing else raises their
        // events.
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

    /// <summary>Raises OnBeforeDestroy, in which components return pooled objects while these still exist.</summary>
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
                // So that a reference to one destroyed object does not keep the others in memory.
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
            // Avoids a second call if both the component and its object were destroyed in this frame.
            component.WasCreated = false;
            CallSafely(component, static it => it.OnDestroyed());
        }
        component.FreeAsset();
    }
}
