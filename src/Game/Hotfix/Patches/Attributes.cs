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

/// <summary>The marked static method runs in the place of a method of the program, whose field "__Hotfix_" and its name takes
/// it. Without a type it is that of the class, without a field the one named like this method.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReplaceFunction : Attribute
{
    public const string FieldStart = "__Hotfix_";

    public ReplaceFunction()
    {
    }

    public ReplaceFunction(Type type) => Type = type;

    /// <param name="name">Of a field when it begins as one, else of a type.</param>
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

/// <summary>Only on this platform, or on those of several such marks.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method, AllowMultiple = true)]
public sealed class Platform(PlatformID value) : Attribute
{
    public PlatformID Value { get; } = value;
}

/// <summary>The class's static methods Init and Release run after the patches are in their places, and when they leave them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AutoInitAndRelease : Attribute;
