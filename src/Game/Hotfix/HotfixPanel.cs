namespace Framework.Hotfix;

/// <summary>A panel that a script implements. A class of the scripts can also derive from it and override its methods.</summary>
public class HotfixPanel : DefaultPanel
{
    public string mHotfixName = "";
    public List<NamedObject> mObjects = [];
    public List<ArrayObjectType> mArrayObjects = [];
    public List<ValueType> ValueObjects = [];

    /// <summary>Whether the script is called each frame.</summary>
    public bool mNeedUpdate;

    /// <summary>Raised and handled by the scripts.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private readonly ScriptHost _script = new();

    public HotfixObject? HotfixObj => _script.Handle;

    public object? GetScriptObject() => _script.Handle?.Object;

    public void InitHotfixMB() => _script.CreateOrLogError(mHotfixName, Host, mObjects, mArrayObjects, ValueObjects, this);

    public override void OnEnter(object?[] args)
    {
        base.OnEnter([]);
        if (!Enabled)
            OBDebug.LogError("can't init bacause script is disable==" + Host?.Name);
        _script.Handle?.Invoke("OnEnter", new List<object?>(args));
    }

    public override void OnExit()
    {
        base.OnExit();
        _script.SendEvent("OnExit_Proxy");
    }

    protected override void OnCreated()
    {
        InitHotfixMB();
        base.OnCreated();
    }

    protected override void OnEnabled() => _script.SendEvent("OnEnable_Proxy");

    protected override void OnStarted() => _script.SendEvent("Start_Proxy");

    protected override void OnUpdate()
    {
        if (mNeedUpdate) _script.SendEvent("Update_Proxy");
    }

    protected override void OnDisabled() => _script.SendEvent("OnDisable_Proxy");

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _script.SendEvent("OnDestroy_Proxy");
        _script.Release(mObjects, mArrayObjects);
    }
}
