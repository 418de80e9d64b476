using System.Reflection;

namespace XIL;

/// <summary>Members of a type by name. Each one is looked up once.</summary>
public sealed partial class CacheType(Type type)
{
    public const BindingFlags Flags = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private const MemberTypes Kinds = MemberTypes.Method | MemberTypes.Property | MemberTypes.Field;

    public readonly Type type = type;
    public readonly Dictionary<string, MemberInfo?> NameToMethodBase = [];
    public readonly List<(Type Parameter, ConstructorInfo? Constructor)> Ctors = [];

    public ConstructorInfo? default_ctor
    {
        get
        {
            if (!_is_default_ctor)
            {
                _is_default_ctor = true;
                field = type.GetConstructor(Flags & ~BindingFlags.Static, []);
            }
            return field;
        }
    }

    private bool _is_default_ctor;

    /// <summary>Returns the first member with this name.</summary>
    public T? Find<T>(string name) where T : MemberInfo
    {
        if (!NameToMethodBase.TryGetValue(name, out var member))
            NameToMethodBase[name] = member = type.GetMember(name, Kinds, Flags).FirstOrDefault();
        return member as T;
    }

    public ConstructorInfo? Constructor(Type parameter)
    {
        foreach (var known in Ctors)
            if (known.Parameter == parameter)
                return known.Constructor;
        var found = type.GetConstructors(Flags & ~BindingFlags.Static)
            .FirstOrDefault(constructor => constructor.GetParameters() is [var only] && only.ParameterType == parameter);
        Ctors.Add((parameter, found));
        return found;
    }
}
