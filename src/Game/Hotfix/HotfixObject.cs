namespace Framework.Hotfix;

/// <summary>Handle for an object of the scripts.</summary>
public sealed class HotfixObject(HotfixApp app, string typeName)
{
    public HotfixApp App { get; } = app;

    public string TypeName { get; } = typeName;

    /// <summary>Null if the module does not have the type.</summary>
    public object? Object { get; internal set; }

    public object? Invoke(string method, params object?[] args) => App.Invoke(this, method, args);

    public object? InvokeParent(string parent, string method, params object?[] args) => App.InvokeParent(this, parent, method, args);

    /// <summary>Calls a static method of the type. It receives null, and all arguments as one list.</summary>
    public object? InvokeStatic(string method, params object?[] args) => App.InvokeStatic(TypeName, method, null, args);
}
