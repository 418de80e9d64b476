using System.Collections.Concurrent;

namespace Dawnmere.Engine;

/// <summary>Finds component classes by the names that templates use, among all assemblies of the game.</summary>
public static class ComponentTypes
{
    private static readonly ConcurrentDictionary<string, Type?> Known = new();

    static ComponentTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, _) => Known.Clear();

    /// <summary>By simple or full name; null when no class of that name is a component.</summary>
    public static Type? Find(string name) => Known.GetOrAdd(name, static name =>
    {
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            if (assembly.IsDynamic || assembly.GetName().Name?.StartsWith("Dawnmere", StringComparison.Ordinal) != true)
                continue;
            foreach (var type in assembly.GetTypes())
                if ((type.Name == name || type.FullName == name) && !type.IsAbstract && typeof(Component).IsAssignableFrom(type))
                    return type;
        }
        return null;
    });
}
