using System.Collections;

namespace Framework.Hotfix;

/// <summary>Shared by the components that scripts implement. Creates one script object, and passes events to it.</summary>
internal sealed class ScriptHost
{
    private string _eventClass = "";

    public HotfixObject? Handle { get; private set; }

    /// <summary>Creates the object, once, and passes its inputs to it.</summary>
    /// <param name="parent">Class whose methods receive the events; "" for the object's own.</param>
    /// <returns>False if the scripts do not have the class.</returns>
    public bool TryCreate(string type, string parent, params object?[] inputs)
    {
        if (Handle != null || type.Length == 0)
            return true;
        Handle = HotfixManager.Instance.Instantiate(type) is { Object: not null } created ? created : null;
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

    /// <summary>Drops the object, and clears inputs that it may still refer to.</summary>
    public void Release(params IList[] inputs)
    {
        Handle = null;
        foreach (var list in inputs) list.Clear();
    }
}
