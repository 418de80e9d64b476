using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Widgets;

/// <summary>Whether a widget class overrides an update method. Only those are registered for updates, because there are thousands of
/// widgets.</summary>
internal static class ManualUpdateTypes
{
    private static readonly ConcurrentDictionary<Type, bool> Known = new();

    public static bool Contains(Type type) => Known.GetOrAdd(type, static type =>
        Overrides(type, nameof(ManualUpdateBehaviour.ManualUpdate)) || Overrides(type, nameof(ManualUpdateBehaviour.ManualLateUpdate)));

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public,
            Type.EmptyTypes)!.DeclaringType != typeof(ManualUpdateBehaviour);
}
