namespace Framework.Hotfix;

/// <summary>A cell of a recycling list that a script implements.</summary>
public class HotfixCellComponent : XBaseCell
{
    public string mHotfixName = "";
    public List<NamedObject> mObjects = [];
    public List<ArrayObjectType> mArrayObjects = [];
    public List<ValueType> ValueObjects = [];

    /// <summary>Kept for templates: a cell hears of no frames.</summary>
    public bool mNeedUpdate;

    /// <summary>For the scripts, which raise it and hear it.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    private readonly ScriptHost _script = new();

    public HotfixObject? MBHotfixObj => _script.Handle;

    public object? GetScriptObject() => _script.Handle?.Object;

    public void InitHotfixMB() => _script.CreateOrLogError(mHotfixName, Host, mObjects, mArrayObjects, ValueObjects, this);

    /// <summary>A list may have something to show before the cell was ever active.</summary>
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
