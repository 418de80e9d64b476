using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace XIL.IL;

/// <summary>Finds the types of the patches and of the program by their full names, and their members.</summary>
public static partial class Help
{
    private static readonly (string Short, Type Type)[] BuiltInTypes =
    [
        ("int", typeof(int)), ("uint", typeof(uint)), ("sbyte", typeof(sbyte)), ("byte", typeof(byte)), ("short", typeof(short)),
        ("ushort", typeof(ushort)),
        ("long", typeof(long)), ("ulong", typeof(ulong)), ("string", typeof(string)), ("float", typeof(float)), ("double", typeof(double)),
    ];

    private static Dictionary<string, Type>? _types;

    public static Dictionary<Type, CacheType> Caches { get; } = [];

    public static HashSet<Type> BaseTypes { get; } = [];

    /// <summary>If two types have the same name, the one of the patches is used. Filled at its first use, because a start without patches
    /// does not need the thousands of names.</summary>
    public static Dictionary<string, Type> AllTypesByFullName => _types ??= CollectTypes();

    /// <summary>Forgets all types, and registers the built-in ones.</summary>
    public static void Init()
    {
        ReleaseAll();
        BaseTypes.UnionWith(BuiltInTypes.Select(static plain => plain.Type));
    }

    public static void ReleaseAll()
    {
        _types = null;
        BaseTypes.Clear();
        Caches.Clear();
    }

    public static Type? GetType(string name) => GetTypeByFullName(name);

    public static Type? GetTypeByFullName(string name)
    {
        if (!TryGetTypeByFullName(name, out var type))
            EngineLog.Error($"type:{name} not find!");
        return type;
    }

    public static bool TryGetTypeByFullName(string name, [NotNullWhen(true)] out Type? type) =>
        AllTypesByFullName.TryGetValue(name, out type);

    public static CacheType GetOrCreate(Type type) => Caches.TryGetValue(type, out var known) ? known : Caches[type] = new CacheType(type);

    public static MethodInfo? GetMethod(Type? type, string name) => FindMember<MethodInfo>(type, name);

    public static FieldInfo? GetField(Type? type, string name) => FindMember<FieldInfo>(type, name);

    public static PropertyInfo? GetProperty(Type? type, string name) => FindMember<PropertyInfo>(type, name);

    public static ConstructorInfo? GetConstructor(Type type, Type parameter) => GetOrCreate(type).Constructor(parameter);

    /// <summary>Creates a value of the type: an empty array or text, otherwise with the default constructor.</summary>
    public static object? Create(Type type)
    {
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, 0);
        if (type == typeof(string))
            return "";
        if (type.IsValueType)
            return Activator.CreateInstance(type);
        if (!type.IsAbstract && GetOrCreate(type).default_ctor is { } constructor)
            return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, [], null);
        EngineLog.Error($"type:{type.Name} not GetConstructor");
        return null;
    }

    /// <summary>Uses the constructor with the parent as its parameter if there is one, otherwise the default constructor.</summary>
    public static object? CreateInstaince(Type type, object? parent)
    {
        var (constructor, args) = parent != null && GetConstructor(type, parent.GetType()) is { } ofParent
            ? (ofParent, new[] { parent }) : (GetOrCreate(type).default_ctor, []);
        if (constructor == null)
        {
            EngineLog.Error($"{type.Name}: not find Constructor!");
            return null;
        }
        try
        {
            return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, args, null);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, $"type:{type.FullName}");
            throw;
        }
    }

    public static void ForEach(Action<Type> action)
    {
        foreach (var type in AllTypesByFullName.Values)
            action(type);
    }

    private static Dictionary<string, Type> CollectTypes()
    {
        var types = new Dictionary<string, Type>();
        foreach (var type in hotMgr.appdomain?.GetTypes() ?? [])
            types[type.FullName!] = type;
        foreach (var (name, type) in BuiltInTypes)
            types[name] = types[type.FullName!] = type;
        var program = typeof(MainGame).Assembly.GetName().Name!;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (assembly.GetName().Name!.StartsWith(program, StringComparison.Ordinal))
                foreach (var type in assembly.GetTypes())
                    if (!type.FullName!.StartsWith('<') && !types.TryAdd(type.FullName, type) && types[type.FullName] != type)
                        EngineLog.Error($"error:{type.FullName}");
        return types;
    }

    private static T? FindMember<T>(Type? type, string name) where T : MemberInfo => type == null ? null : GetOrCreate(type).Find<T>(name);
}
