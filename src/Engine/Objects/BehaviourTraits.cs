using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>Which of the costly moments a behaviour class takes part in, so that the others are never called.</summary>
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
        for (var at = type; at != null && at != typeof(Behaviour); at = at.BaseType)
            if (at.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic |
                BindingFlags.DeclaredOnly) != null)
                return true;
        return false;
    }
}
