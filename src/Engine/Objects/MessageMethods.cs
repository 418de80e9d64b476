using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>Finds the methods that templates and messages call by name. Results are cached.</summary>
internal static class MessageMethods
{
    private static readonly ConcurrentDictionary<(Type, string), MethodInfo?> Known = new();

    public static MethodInfo? Find(Type type, string name) => Known.GetOrAdd((type, name), static key =>
    {
        for (var current = key.Item1; current != null && current != typeof(Component); current = current.BaseType)
            foreach (var method in current.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic |
                BindingFlags.DeclaredOnly))
                if (method.Name == key.Item2 && method.GetParameters().Length <= 1)
                    return method;
        return null;
    });
}
