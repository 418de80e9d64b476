using System.Reflection;
using XIL.IL;

namespace XIL;

/// <summary>An object of a script that hears of what happens, as far as its class has a method for it.</summary>
public sealed class RefType(object instance)
{
    public object Instance { get; } = instance;

    /// <summary>Null when the scripts have no such class.</summary>
    public static RefType? Create(string typeName, object? parent = null) =>
        Help.GetTypeByFullName(typeName) is { } type ? Create(type, parent) : null;

    public static RefType? Create(Type type, object? parent = null) => Help.CreateInstaince(type, parent) is { } made ? new RefType(made) : null;

    public void TryInvoke(string method)
    {
        if (Help.GetMethod(Instance.GetType(), method) is { } found && found.GetParameters().Length == 0)
            found.Invoke(Instance, BindingFlags.DoNotWrapExceptions, null, [], null);
    }
}
