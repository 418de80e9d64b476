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
    public static void RefreshActive(SceneObject sceneObject, bool was)
    {
        var active = sceneObject.ActiveInHierarchy;
        if (active == was)
            return;
        if (active) ActivateTree(sceneObject);
        else DeactivateTree(sceneObject);
    }

    public static void Destroy(EngineObject? target, bool now)
    {
        if (target is Transform transform)
            target = transform.Host;
        if (target is { IsDestroyed: false })
        {
            BeginDestruction(target);
            if (!now) PendingDestruction.Add(target);
        }
        else if (target == null || !now || !PendingDestruction.Remove(target))
            return;
        if (now) EndDestruction(target);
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

    private static void ActivateTree(SceneObject sceneObject)
    {
        World.IndexTag(sceneObject);
        for (var i = 0; i < sceneObject.ComponentList.Count; i++)
            if (sceneObject.ComponentList[i] is { IsDestroyed: false } component)
                Activate(component);
        for (var i = 0; i < sceneObject.Transform.ChildList.Count; i++)
            if (sceneObject.Transform.ChildList[i].Host is { ActiveSelf: true } child)
                ActivateTree(child);
    }

    /// <summary>Raises the events of all components below an object that was deactivated or destroyed.</summary>
    private static void DeactivateTree(SceneObject sceneObject)
    {
        World.UnindexTag(sceneObject);
        for (var i = 0; i < sceneObject.ComponentList.Count; i++)
            DeactivateComponent(sceneObject.ComponentList[i]);
        // Also visit inactive children: an OnDisabled above may just have deactivated them, and then nothing else raises their events.
        for (var i = 0; i < sceneObject.Transform.ChildList.Count; i++)
            DeactivateTree(sceneObject.Transform.ChildList[i].Host);
    }

    private static void DeactivateComponent(Component component)
    {
        if (component is not Behaviour behaviour)
            return;
        RefreshEnabled(behaviour);
        CoroutineScheduler.StopAll(behaviour);
    }

    private static void BeginDestruction(EngineObject target)
    {
        RaiseBeforeDestroy(target);
        target.IsDestroyed = true;
        if (target is Component component)
            DeactivateComponent(component);
        if (target is not SceneObject scene)
            return;
        MarkDestroyed(scene);
        if (scene.Transform.Parent is { } parent)
            parent.ChildList.Remove(scene.Transform);
        else
            World.RemoveRoot(scene);
        DeactivateTree(scene);
    }

    /// <summary>Raises OnBeforeDestroy, in which components return pooled objects while these still exist.</summary>
    private static void RaiseBeforeDestroy(EngineObject target)
    {
        if (target is Behaviour { WasCreated: true } behaviour && BehaviourTraits.Of(behaviour.GetType()).BeforeDestroy)
            CallSafely(behaviour, static it => it.OnBeforeDestroy());
        if (target is not SceneObject scene)
            return;
        for (var i = scene.ComponentList.Count - 1; i >= 0; i--) RaiseBeforeDestroy(scene.ComponentList[i]);
        for (var i = scene.Transform.ChildList.Count - 1; i >= 0; i--)
            if (i < scene.Transform.ChildList.Count) RaiseBeforeDestroy(scene.Transform.ChildList[i].Host);
    }

    private static void MarkDestroyed(SceneObject sceneObject)
    {
        sceneObject.IsDestroyed = true;
        foreach (var component in sceneObject.ComponentList)
            component.IsDestroyed = true;
        foreach (var child in sceneObject.Transform.ChildList)
            MarkDestroyed(child.Host);
    }

    private static void EndDestruction(EngineObject target)
    {
        switch (target)
        {
            case SceneObject scene:
                foreach (var component in scene.ComponentList.ToArray())
                    DestroyComponent(component);
                foreach (var child in scene.Transform.ChildList.ToArray())
                    EndDestruction(child.Host);
                // Clear the list, or a reference to one destroyed object would keep the others in memory.
                scene.Transform.ChildList.Clear();
                break;
            case Component component:
                component.Host.ComponentList.Remove(component);
                DestroyComponent(component);
                break;
            default:
                target.FreeAsset();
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
