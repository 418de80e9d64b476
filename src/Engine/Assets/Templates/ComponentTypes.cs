using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Dawnmere.Engine;

/// <summary>Finds component classes by the names used in templates.</summary>
public static class ComponentTypes
{
    private static readonly ConcurrentDictionary<string, Type?> ByName = new();
    private static readonly ConditionalWeakTable<Assembly, ILookup<string, int>> ClassTokens = [];

    /// <summary>Only assemblies of this load context are searched, because a process may run two games.</summary>
    private static readonly AssemblyLoadContext OwnContext = AssemblyLoadContext.GetLoadContext(typeof(ComponentTypes).Assembly)!;

    static ComponentTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, _) => ByName.Clear();

    /// <summary>An assembly loaded at run time, such as the scripts. Its classes take precedence.</summary>
    public static Assembly? Module
    {
        get;
        set
        {
            field = value;
            ByName.Clear();
        }
    }

    /// <summary>Finds a class by its simple or full name. Returns null if there is none, or if it is not a component.</summary>
    public static Type? Find(string name) => ByName.GetOrAdd(name, static name =>
        (Module == null ? null : Find(Module, name)) ??
        OwnContext.Assemblies.Where(static assembly => !assembly.IsDynamic
            && assembly.GetName().Name?.StartsWith("Dawnmere", StringComparison.Ordinal) == true)
            .Select(assembly => Find(assembly, name)).FirstOrDefault(static type => type != null));

    private static Type? Find(Assembly assembly, string name) =>
        ClassTokens.GetValue(assembly, ListClasses)[name[(name.LastIndexOfAny(['.', '+']) + 1)..]]
        .Select(assembly.ManifestModule.ResolveType)
        .FirstOrDefault(type => (type.Name == name || type.FullName == name) && !type.IsAbstract
            && typeof(Component).IsAssignableFrom(type));

    /// <summary>Metadata tokens of the classes by simple name. Reading them from the metadata avoids loading every class at the start of
    /// the game.</summary>
    private static unsafe ILookup<string, int> ListClasses(Assembly assembly)
    {
        assembly.TryGetRawMetadata(out var data, out var length);
        var reader = new MetadataReader(data, length);
        return reader.TypeDefinitions.ToLookup(type => reader.GetString(reader.GetTypeDefinition(type).Name),
            static type => MetadataTokens.GetToken(type));
    }
}
