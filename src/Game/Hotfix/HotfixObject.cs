namespace Framework.Hotfix;

/// <summary>Handle for an object of the scripts.</summary>
public sealed class HotfixObject(HotfixApp app, string typeName)
{
    public HotfixApp App { get; } = app;

    public string TypeName { get; } = typeName;

    /// <summary>Null if the module does not have the type or a matching constructor.</summary>
    public object? Object { get; internal set; }

    public object? Invoke(string method, params object?[] args) => App.Invoke(this, method, args);

    public object? InvokeParent(string parent, string method, params object?[] args) => App.InvokeParent(this, parent, method, args);

    /// <summary>Calls a static method of the type. The method gets two arguments: null, and the list of the given ones.</summary>
    public object? InvokeStatic(string method, params object?[] args) => App.InvokeStatic(TypeName, method, null, args);
}
