/*
 * Passes the life cycle of a UI component on to a script object held by a ScriptHost. OnCreated
 * has the host create the script from mHotfixName and the three lists, and each later event calls
 * a script method by its name, with the suffix _Proxy for life cycle events. Destruction sends a
 * last event and then releases the script. The derived class sends pointer events the same way.
 */
namespace Framework.Hotfix;

/// <summary>A UI component that is implemented by a script.</summary>
public class HotfixComponent : BaseComponent
{
    public string mHotfixName = "";
    public List<NamedObject> mObjects = [];
    public List<ArrayObjectType> mArrayObjects = [];
    public List<ValueType> ValueObjects = [];

    /// <summary>Whether the script is updated each frame.</summary>
    public bool mNeedUpdate;

    /// <summary>Scripts raise and handle this event.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private readonly ScriptHost _script = new();

    /// <summary>
    /// Can be null, so callers have to check it before they use the script.
    /// </summary>
    public HotfixObject? MBHotfixObj => _script.Handle;

    public object? GetScriptObject() => _script.Handle?.Object;

    public void InitHotfixMB() => _script.CreateOrLogError(mHotfixName, Host, mObjects, mArrayObjects, ValueObjects, this);

    protected void SendScriptEvent(string method, params object?[] args) => _script.SendEvent(method, args);

    protected override void OnCreated()
    {
        // The base class goes first, so the script is created after the base part of the component
        // has handled its creation.
        base.OnCreated();
        InitHotfixMB();
    }

    protected override void OnEnabled() => SendScriptEvent("OnEnable_Proxy");

    protected override void OnStarted() => SendScriptEvent("Start_Proxy");

    protected override void OnUpdate()
    {
        // The flag is read in each update, so a change at runtime takes effect with the next one.
        if (mNeedUpdate) SendScriptEvent("Update_Proxy");
    }

    protected override void OnDisabled() => SendScriptEvent("OnDisable_Proxy");

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Must come before Release, so that the script can still react to its destruction.
        SendScriptEvent("OnDestroy_Proxy");
        _script.Release(mObjects, mArrayObjects, ValueObjects);
    }
}

/// <summary>A UI component that is implemented by a script and also receives pointer events.</summary>
public class HotfixUIEventComponent : HotfixComponent, IPointerTarget
{
    /// <summary>
    /// Implemented explicitly, so these handlers are reachable only through IPointerTarget. Their
    /// script methods have no _Proxy suffix.
    /// </summary>
    void IPointerTarget.OnPress(bool pressed) => SendScriptEvent("OnPress", pressed);

    void IPointerTarget.OnClick() => SendScriptEvent("OnClick");

    void IPointerTarget.OnDrag(System.Numerics.Vector2 delta) => SendScriptEvent("OnDrag", delta);
}
