namespace Framework.Hotfix;

/// <summary>A cell of a recycling list, implemented by a script.</summary>
public class HotfixCellComponent : XBaseCell
{
    public string mHotfixName = "";
    public List<NamedObject> mObjects = [];
    public List<ArrayObjectType> mArrayObjects = [];
    public List<ValueType> ValueObjects = [];

    /// <summary>Has no effect: cells are not updated each frame. Templates still set it.</summary>
    public bool mNeedUpdate;

    /// <summary>Scripts raise and handle this event.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private readonly ScriptHost _script = new();

    public HotfixObject? MBHotfixObj => _script.Handle;

    public object? GetScriptObject() => _script.Handle?.Object;

    public void InitHotfixMB() => _script.CreateOrLogError(mHotfixName, Host, mObjects, mArrayObjects, ValueObjects, this);

    /// <summary>Creates the script object if necessary, because a list can fill a cell before it was ever active.</summary>
    public override void OnRefreshItemData(object? data)
    {
        base.OnRefreshItemData(data);
        InitHotfixMB();
        _script.SendEvent("OnRefreshItemData", data);
    }

    public override void OnSelectedItem(bool selected)
    {
        base.OnSelectedItem(selected);
        InitHotfixMB();
        _script.SendEvent("OnSelectedItem", selected);
    }

    protected override void OnCreated()
    {
        InitHotfixMB();
        base.OnCreated();
    }

    protected override void OnEnabled() => _script.SendEvent("OnEnable_Proxy");

    protected override void OnStarted() => _script.SendEvent("Start_Proxy");

    protected override void OnDisabled() => _script.SendEvent("OnDisable_Proxy");
}
