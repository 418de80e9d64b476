using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Widgets;

/// <summary>Tells which widget classes have a step of their own: only those need the manual-update manager, and there are thousands.</summary>
internal static class ManualUpdateTypes
{
    private static readonly ConcurrentDictionary<Type, bool> Known = new();

    public static bool Of(Type type) => Known.GetOrAdd(type, static type =>
        Overrides(type, nameof(ManualUpdateBehaviour.ManualUpdate)) || Overrides(type, nameof(ManualUpdateBehaviour.ManualLateUpdate)));

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public, Type.EmptyTypes)!.DeclaringType != typeof(ManualUpdateBehaviour);
}
