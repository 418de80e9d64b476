namespace Framework.Hotfix;

/// <summary>What the components that scripts implement have in common: they make one script object and tell it what happens.</summary>
internal sealed class ScriptHost
{
    private string _eventClass = "";

    public HotfixObject? Handle { get; private set; }

    /// <summary>Makes the object, once, and hands it its inputs.</summary>
    /// <param name="parent">The class whose methods hear the events; "" for the object's own.</param>
    /// <returns>False when the scripts have no such class.</returns>
    public bool TryCreate(string type, string parent, params object?[] inputs)
    {
        if (Handle != null || type.Length == 0)
            return true;
        Handle = HotfixManager.Instance.Instantiate(type) is { Object: not null } made ? made : null;
        _eventClass = parent.Length > 0 ? parent : type;
        Handle?.InvokeParent(type, "Awake_Proxy", inputs);
        return Handle != null;
    }

    public void CreateOrLogError(string type, params object?[] inputs)
    {
        if (!TryCreate(type, "", inputs))
            OBDebug.LogError("Can't Instantiate Script:" + type);
    }

    public void SendEvent(string method, params object?[] args) => Handle?.InvokeParent(_eventClass, method, args);

    public void Release() => Handle = null;
}
