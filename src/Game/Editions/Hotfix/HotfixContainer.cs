namespace Framework.Hotfix;

/// <summary>Carries a script object on any scene object. Scripts add it while the game runs and then name their class.</summary>
public class HotfixContainer : Behaviour
{
    public string mHotfixName = "", mParentType = "OBHotfix.Core.OBHotfixMB`1<{0}>";
    public List<NamedObject> mObjects = [];
    public List<ArrayObjectType> mArrayObjects = [];
    public List<ValueType> ValueObjects = [];

    /// <summary>The script hears of each frame.</summary>
    public bool mNeedUpdate;

    private readonly ScriptHost _script = new();

    public void Initialize(string name, bool needUpdate)
    {
        mHotfixName = name;
        mNeedUpdate = needUpdate;
        InitHotfixMB();
    }

    /// <summary>Its events go to the class that all such scripts extend.</summary>
    public void InitHotfixMB() => _script.TryCreate(mHotfixName, string.Format(mParentType, mHotfixName), Host, mArrayObjects, mObjects, ValueObjects);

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
        _script.Release();
    }
}
