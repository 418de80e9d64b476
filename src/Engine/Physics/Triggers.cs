using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Tracks which objects are inside which triggers, and raises the trigger events on both.</summary>
internal static class Triggers
{
    private static readonly List<(Collider Trigger, Collider Body)> Overlapping = [];
    private static readonly List<(Collider Trigger, Collider Body)> Entered = [];

    public static List<TriggerActivator> Movers { get; } = [];

    public static void Raise()
    {
        for (var i = Overlapping.Count - 1; i >= 0; i--)
        {
            var (trigger, body) = Overlapping[i];
            if (trigger.IsOn && trigger.IsTrigger && body.IsOn && Overlaps(trigger, body))
                continue;
            Overlapping.RemoveAt(i);
            Notify(trigger, body, static (it, other) => it.OnTriggerExit(other));
        }
        foreach (var (trigger, body) in Overlapping)
            Notify(trigger, body, static (it, other) => it.OnTriggerStay(other));
        Entered.Clear();
        foreach (var mover in Movers)
            if (mover.Collider is { IsOn: true } body)
                foreach (var trigger in Physics.Colliders)
                    if (trigger.IsTrigger && trigger.Host != body.Host && Overlaps(trigger, body) && !Overlapping.Contains((trigger, body)))
                        Entered.Add((trigger, body));
        foreach (var pair in Entered)
        {
            Overlapping.Add(pair);
            Notify(pair.Trigger, pair.Body, static (it, other) => it.OnTriggerEnter(other));
        }
    }

    private static bool Overlaps(Collider trigger, Collider body)
    {
        var a = trigger.WorldBounds;
        var b = body.WorldBounds;
        if (a.IsEmpty || b.IsEmpty || !Intersect(a, b))
            return false;
        // The trigger may be rotated, so compare the boxes in its own space, too.
        return Intersect(trigger.LocalBounds, b.Transform(trigger.Transform.ToLocal));

        static bool Intersect(in Bounds a, in Bounds b) =>
            Vector3.Min(a.Max, b.Max) is var max && Vector3.Max(a.Min, b.Min) is var min && min.X <= max.X && min.Y <= max.Y
                && min.Z <= max.Z;
    }

    private static void Notify(Collider trigger, Collider body, Action<Behaviour, Collider> moment)
    {
        Notify(trigger.Host, body, moment);
        Notify(body.Host, trigger, moment);
    }

    private static void Notify(SceneObject host, Collider other, Action<Behaviour, Collider> moment)
    {
        var components = host.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Behaviour { IsDestroyed: false } behaviour && BehaviourTraits.Of(behaviour.GetType()).Triggers)
                try
                {
                    moment(behaviour, other);
                }
                catch (Exception error)
                {
                    EngineLog.Exception(error, $"{host.Name}/{behaviour.GetType().Name}");
                }
    }
}
