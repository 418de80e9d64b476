using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>Which of the expensive events a behaviour class overrides. The others are never raised for it.</summary>
internal sealed record BehaviourTraits(bool Updates, bool LateUpdates, bool Triggers, bool Visibility, bool BeforeDestroy)
{
    private static readonly ConcurrentDictionary<Type, BehaviourTraits> Known = new();

    public static BehaviourTraits Of(Type type) => Known.GetOrAdd(type, static type => new BehaviourTraits(
        Overrides(type, nameof(Behaviour.OnUpdate)),
        Overrides(type, nameof(Behaviour.OnLateUpdate)),
        Overrides(type, nameof(Behaviour.OnTriggerEnter)) || Overrides(type, nameof(Behaviour.OnTriggerStay)) ||
        Overrides(type, nameof(Behaviour.OnTriggerExit)),
        Overrides(type, nameof(Behaviour.OnBecameVisible)) || Overrides(type, nameof(Behaviour.OnBecameInvisible)),
        Overrides(type, nameof(Behaviour.OnBeforeDestroy))));

    private static bool Overrides(Type type, string method)
    {
        for (var current = type; current != null && current != typeof(Behaviour); current = current.BaseType)
            if (current.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic |
                BindingFlags.DeclaredOnly) != null)
                return true;
        return false;
    }
}
