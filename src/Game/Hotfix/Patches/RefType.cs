using System.Reflection;
using XIL.IL;

namespace XIL;

/// <summary>An object of a script. It receives the events for which its class has a method.</summary>
public sealed class RefType(object instance)
{
    private readonly Dictionary<string, MethodInfo?> _methods = [];

    public object Instance { get; } = instance;

    /// <summary>Returns null if the scripts do not have the class.</summary>
    public static RefType? Create(string typeName, object? parent = null) =>
        Help.GetTypeByFullName(typeName) is { } type ? Create(type, parent) : null;

    public static RefType? Create(Type type, object? parent = null) =>
        Help.CreateInstaince(type, parent) is { } created ? new RefType(created) : null;

    /// <summary>Calls the method with this name that has no parameters, if it exists.</summary>
    public void TryInvoke(string method)
    {
        if (!_methods.TryGetValue(method, out var known))
            _methods[method] = known = Instance.GetType().GetMethod(method, CacheType.Flags, []);
        known?.Invoke(Instance, BindingFlags.DoNotWrapExceptions, null, [], null);
    }
}
