using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Dawnmere.Engine;

/// <summary>Finds component classes by the names that templates use, among the assemblies of the game.</summary>
public static class ComponentTypes
{
    private static readonly ConcurrentDictionary<string, Type?> ByName = new();
    private static readonly ConditionalWeakTable<Assembly, ILookup<string, int>> ClassTokens = [];

    /// <summary>Two games in one process have classes of their own.</summary>
    private static readonly AssemblyLoadContext OwnContext = AssemblyLoadContext.GetLoadContext(typeof(ComponentTypes).Assembly)!;

    static ComponentTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, _) => ByName.Clear();

    /// <summary>What was loaded beside the program; its classes are found first.</summary>
    public static Assembly? Module
    {
        get;
        set
        {
            field = value;
            ByName.Clear();
        }
    }

    /// <summary>By simple or full name; null when no class of that name is a component.</summary>
    public static Type? Find(string name) => ByName.GetOrAdd(name, static name =>
        (Module == null ? null : Find(Module, name)) ??
        OwnContext.Assemblies.Where(static assembly => !assembly.IsDynamic && assembly.GetName().Name?.StartsWith("Dawnmere", StringComparison.Ordinal) == true)
            .Select(assembly => Find(assembly, name)).FirstOrDefault(static type => type != null));

    private static Type? Find(Assembly assembly, string name) => ClassTokens.GetValue(assembly, ListClasses)[name[(name.LastIndexOfAny(['.', '+']) + 1)..]]
        .Select(assembly.ManifestModule.ResolveType)
        .FirstOrDefault(type => (type.Name == name || type.FullName == name) && !type.IsAbstract && typeof(Component).IsAssignableFrom(type));

    /// <summary>The tokens of its classes by their simple names. To ask the assembly for them would load each one, at the start of the game.</summary>
    private static unsafe ILookup<string, int> ListClasses(Assembly assembly)
    {
        assembly.TryGetRawMetadata(out var data, out var length);
        var reader = new MetadataReader(data, length);
        return reader.TypeDefinitions.ToLookup(type => reader.GetString(reader.GetTypeDefinition(type).Name), static type => MetadataTokens.GetToken(type));
    }
}
