namespace XIL;

/// <summary>Names the class of the program whose methods the marked class replaces.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ReplaceType : Attribute
{
    public ReplaceType(Type type) => Type = type;

    public ReplaceType(string typeName) => Type = FindType(typeName);

    public Type? Type { get; }

    internal static Type? FindType(string name) => IL.Help.TryGetTypeByFullName(name.Replace('/', '+'), out var type) ? type : null;
}

/// <summary>The marked static method replaces a method of the program, which calls it through a static field. By default,
/// <see cref="ReplaceType"/> on the class names the type, and the field is "__Hotfix_" + name of the marked method.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReplaceFunction : Attribute
{
    public const string FieldStart = "__Hotfix_";

    public ReplaceFunction()
    {
    }

    public ReplaceFunction(Type type) => Type = type;

    /// <param name="name">Name of the field if it begins with "__Hotfix_", otherwise full name of the type.</param>
    public ReplaceFunction(string name)
    {
        if (name.StartsWith(FieldStart, StringComparison.Ordinal)) Field = name;
        else Type = ReplaceType.FindType(name);
    }

    public ReplaceFunction(Type type, string field) => (Type, Field) = (type, field);

    public ReplaceFunction(string typeName, string field) => (Type, Field) = (ReplaceType.FindType(typeName), field);

    public Type? Type { get; }

    public string? Field { get; }
}

/// <summary>Applies the marked class or method only on this platform. Can be used several times.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method, AllowMultiple = true)]
public sealed class Platform(PlatformID value) : Attribute
{
    public PlatformID Value { get; } = value;
}

/// <summary>Marks a class with two static methods: Init runs after the patches were applied, Release before they are removed.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AutoInitAndRelease : Attribute;
