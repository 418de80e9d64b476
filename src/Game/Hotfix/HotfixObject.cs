namespace Framework.Hotfix;

/// <summary>The program's hold on an object of the scripts.</summary>
public sealed class HotfixObject(HotfixApp app, string typeName)
{
    public HotfixApp App { get; } = app;

    public string TypeName { get; } = typeName;

    /// <summary>Null when the module has no such type.</summary>
    public object? Object { get; internal set; }

    public object? Invoke(string method, params object?[] args) => App.Invoke(this, method, args);

    public object? InvokeParent(string parent, string method, params object?[] args) => App.InvokeParent(this, parent, method, args);

    /// <summary>A static method of its type: it gets nothing for the object, and the arguments as one list.</summary>
    public object? InvokeStatic(string method, params object?[] args) => App.InvokeStatic(TypeName, method, null, args);
}
