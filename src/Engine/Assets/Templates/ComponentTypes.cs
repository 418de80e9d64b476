using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.Loader;

namespace Dawnmere.Engine;

/// <summary>Finds component classes by the names that templates use, among the assemblies of the game.</summary>
public static class ComponentTypes
{
    private static readonly ConcurrentDictionary<string, Type?> Known = new();

    static ComponentTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, _) => Known.Clear();

    /// <summary>What was loaded beside the program; its classes are found first.</summary>
    public static Assembly? Module
    {
        get;
        set
        {
            field = value;
            Known.Clear();
        }
    }

    /// <summary>By simple or full name; null when no class of that name is a component.</summary>
    public static Type? Find(string name) => Known.GetOrAdd(name, static name =>
        (Module == null ? null : Find(Module, name)) ??
        AssemblyLoadContext.Default.Assemblies.Where(static assembly => !assembly.IsDynamic && assembly.GetName().Name?.StartsWith("Dawnmere", StringComparison.Ordinal) == true)
            .Select(assembly => Find(assembly, name)).FirstOrDefault(static type => type != null));

    private static Type? Find(Assembly assembly, string name) => Array.Find(assembly.GetTypes(),
        type => (type.Name == name || type.FullName == name) && !type.IsAbstract && typeof(Component).IsAssignableFrom(type));
}
