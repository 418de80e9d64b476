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
    private static readonly List<EngineObject> Doomed = [];
    private static readonly UpdateList Starting = new(), Updating = new(), LateUpdating = new();

    /// <summary>Raised after a component was switched on or off; renderers, colliders and others keep their lists by it.</summary>
    public static event Action<Behaviour, bool>? Switched;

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
    public static void Wake(Component component)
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
    public static void RefreshEnabled(Behaviour behaviour)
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
    public static void RefreshActive(SceneObject thing, bool was)
    {
        var active = thing.ActiveInHierarchy;
        if (active == was)
            return;
        if (active) Show(thing);
        else Hide(thing);
    }

    public static void Destroy(EngineObject? thing, bool now)
    {
        if (thing is Transform transform)
            thing = transform.Host;
        if (thing is { IsDead: false })
        {
            Leave(thing);
            if (!now) Doomed.Add(thing);
        }
        else if (thing == null || !now || !Doomed.Remove(thing))
            return;
        if (now) End(thing);
    }

    /// <summary>Lets go of everything that was destroyed during the frame.</summary>
    public static void Bury()
    {
        for (var i = 0; i < Doomed.Count; i++)
            End(Doomed[i]);
        Doomed.Clear();
    }

    /// <summary>One failing component must not stop the others: the failure goes to the log with its name.</summary>
    public static void Guard<T>(T component, Action<T> moment) where T : Component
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

    private static void Show(SceneObject thing)
    {
        World.Index(thing);
        for (var i = 0; i < thing.ComponentList.Count; i++)
            if (thing.ComponentList[i] is { IsDead: false } component)
                Wake(component);
        for (var i = 0; i < thing.Transform.ChildList.Count; i++)
            if (thing.Transform.ChildList[i].Host is { ActiveSelf: true } child)
                Show(child);
    }

    /// <summary>For objects that are hidden, and for those that are gone.</summary>
    private static void Hide(SceneObject thing)
    {
        World.Forget(thing);
        for (var i = 0; i < thing.ComponentList.Count; i++)
            SwitchOff(thing.ComponentList[i]);
        // Also what seems to be hidden: a last moment above may have switched it off just now, and then nobody else tells it.
        for (var i = 0; i < thing.Transform.ChildList.Count; i++)
            Hide(thing.Transform.ChildList[i].Host);
    }

    private static void SwitchOff(Component component)
    {
        if (component is not Behaviour behaviour)
            return;
        RefreshEnabled(behaviour);
        CoroutineScheduler.StopAll(behaviour);
    }

    private static void Leave(EngineObject thing)
    {
        Part(thing);
        thing.IsDead = true;
        if (thing is Component component)
            SwitchOff(component);
        if (thing is not SceneObject scene)
            return;
        MarkDead(scene);
        if (scene.Transform.Parent is { } parent)
            parent.ChildList.Remove(scene.Transform);
        else
            World.RemoveRoot(scene);
        Hide(scene);
    }

    /// <summary>Who keeps something that others can use again gives it back while it is still there.</summary>
    private static void Part(EngineObject thing)
    {
        if (thing is Behaviour { WasCreated: true } behaviour && BehaviourTraits.Of(behaviour.GetType()).Parts) Guard(behaviour, static it => it.OnParting());
        if (thing is not SceneObject scene)
            return;
        for (var i = scene.ComponentList.Count - 1; i >= 0; i--) Part(scene.ComponentList[i]);
        for (var i = scene.Transform.ChildList.Count - 1; i >= 0; i--)
            if (i < scene.Transform.ChildList.Count) Part(scene.Transform.ChildList[i].Host);
    }

    private static void MarkDead(SceneObject thing)
    {
        thing.IsDead = true;
        foreach (var component in thing.ComponentList)
            component.IsDead = true;
        foreach (var child in thing.Transform.ChildList)
            MarkDead(child.Host);
    }

    private static void End(EngineObject thing)
    {
        switch (thing)
        {
            case SceneObject scene:
                foreach (var component in scene.ComponentList.ToArray())
                    Finish(component);
                foreach (var child in scene.Transform.ChildList.ToArray())
                    End(child.Host);
                // Whoever still knows one of them keeps no others in memory.
                scene.Transform.ChildList.Clear();
                break;
            case Component component:
                component.Host.ComponentList.Remove(component);
                Finish(component);
                break;
            default:
                thing.FreeAsset();
                break;
        }
    }

    private static void Finish(Component component)
    {
        if (component.WasCreated)
        {
            // Some go by themselves and with their object in the same frame.
            component.WasCreated = false;
            Guard(component, static it => it.OnDestroyed());
        }
        component.FreeAsset();
    }
}
