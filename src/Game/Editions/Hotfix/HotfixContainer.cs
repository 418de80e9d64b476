namespace Framework.Hotfix;

/// <summary>Attaches a script object to any scene object. Scripts add this component at runtime and set the name of their class.</summary>
public class HotfixContainer : Behaviour
{
    public string mHotfixName = "", mParentType = "OBHotfix.Core.OBHotfixMB`1<{0}>";
    public List<NamedObject> mObjects = [];
    public List<ArrayObjectType> mArrayObjects = [];
    public List<ValueType> ValueObjects = [];

    /// <summary>Whether the script is updated each frame.</summary>
    public bool mNeedUpdate;

    private readonly ScriptHost _script = new();

    public void Initialize(string name, bool needUpdate)
    {
        mHotfixName = name;
        mNeedUpdate = needUpdate;
        InitHotfixMB();
    }

    /// <summary>Creates the script object. Its events go to the common base class of these scripts.</summary>
    public void InitHotfixMB() =>
        _script.TryCreate(mHotfixName, string.Format(mParentType, mHotfixName), Host, mArrayObjects, mObjects, ValueObjects);

    protected override void OnCreated() => InitHotfixMB();

    protected override void OnEnabled() => _script.SendEvent("OnEnable_Proxy");

    protected override void OnStarted() => _script.SendEvent("Start_Proxy");

    protected override void OnUpdate()
    {
        if (mNeedUpdate) _script.SendEvent("Update_Proxy");
    }

    protected override void OnDisabled() => _script.SendEvent("OnDisable_Proxy");

    protected override void OnDestroyed()
    {
        _script.SendEvent("OnDestroy_Proxy");
        _script.Release(mObjects, mArrayObjects);
    }
}
