using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Who stands in which trigger, and the moments of coming and going, told to both sides.</summary>
internal static class Triggers
{
    private static readonly List<(Collider Trigger, Collider Body)> Inside = [];
    private static readonly List<(Collider Trigger, Collider Body)> Entered = [];

    public static List<TriggerActivator> Movers { get; } = [];

    public static void Raise()
    {
        for (var i = Inside.Count - 1; i >= 0; i--)
        {
            var (trigger, body) = Inside[i];
            if (trigger.IsOn && trigger.IsTrigger && body.IsOn && Touches(trigger, body))
                continue;
            Inside.RemoveAt(i);
            Tell(trigger, body, static (it, other) => it.OnTriggerExit(other));
        }
        foreach (var (trigger, body) in Inside)
            Tell(trigger, body, static (it, other) => it.OnTriggerStay(other));
        Entered.Clear();
        foreach (var mover in Movers)
            if (mover.Body is { IsOn: true } body)
                foreach (var trigger in Physics.Colliders)
                    if (trigger.IsTrigger && trigger.Host != body.Host && Touches(trigger, body) && !Inside.Contains((trigger, body)))
                        Entered.Add((trigger, body));
        foreach (var pair in Entered)
        {
            Inside.Add(pair);
            Tell(pair.Trigger, pair.Body, static (it, other) => it.OnTriggerEnter(other));
        }
    }

    private static bool Touches(Collider trigger, Collider body)
    {
        var a = trigger.WorldBounds;
        var b = body.WorldBounds;
        if (a.IsEmpty || b.IsEmpty || !Meet(a, b))
            return false;
        // The trigger may be turned: look again in its own space.
        return Meet(trigger.LocalBounds, b.Transform(trigger.Transform.ToLocal));

        static bool Meet(in Bounds a, in Bounds b) =>
            Vector3.Min(a.Max, b.Max) is var max && Vector3.Max(a.Min, b.Min) is var min && min.X <= max.X && min.Y <= max.Y && min.Z <= max.Z;
    }

    private static void Tell(Collider trigger, Collider body, Action<Behaviour, Collider> moment)
    {
        Tell(trigger.Host, body, moment);
        Tell(body.Host, trigger, moment);
    }

    private static void Tell(SceneObject host, Collider other, Action<Behaviour, Collider> moment)
    {
        var components = host.ComponentList;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Behaviour { IsDead: false } behaviour && BehaviourTraits.Of(behaviour.GetType()).Triggers)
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
