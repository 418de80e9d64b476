/*
 * Connects a recycling list to a script object that is created when the component is initialized.
 * Afterwards each refreshed cell and each click is sent to the script by method name.
 */
namespace Framework.Hotfix;

/// <summary>A recycling list. A script fills its cells and handles their clicks.</summary>
public class HotfixXWrapContent : XWrapContent
{
    public string mHotfixName = "";

    private readonly ScriptHost _script = new();

    public HotfixObject? MBHotfixObj => _script.Handle;

    public object? GetScriptObject() => _script.Handle?.Object;

    public void InitHotfixMB() => _script.CreateOrLogError(mHotfixName, Host, this);

    public override void OnRefreshData(SceneObject go, object? o)
    {
        // The base class handles the cell first, so the script works on top of its result.
        base.OnRefreshData(go, o);
        _script.SendEvent("OnRefreshData", go, o);
    }

    /// <summary>
    /// Does not call the base class: the click goes to the script alone.
    /// </summary>
    public override void OnClickItemHandler(object? sender, DPSelectedItemEventArgs args) =>
        _script.SendEvent("OnClickItemHandler", sender, args);

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        InitHotfixMB();
    }
}
