namespace Dawnmere.Game;

// Lists whose cells are objects of the scripts.

public class DaBaoAwardWrapContent : XWrapContent
{
}

public class MallVipWrapContent : XWrapContent
{
    public string[] str = [];

    public override void OnRefreshData(SceneObject go, object? o)
    {
        base.OnRefreshData(go, o);
        if (o is MallItemData) go.OrNull()?.GetComponent<HotfixCellComponent>()?.MBHotfixObj?.Invoke("SetData", o);
    }
}

public class OtherMallWrapContent : XWrapContent
{
    /// <summary>The shelf that is shown; the cells are told before they get their goods.</summary>
    public int TapID { get; set; } = -1;

    public override void OnRefreshData(SceneObject go, object? o)
    {
        base.OnRefreshData(go, o);
        if (go.OrNull()?.GetComponent<HotfixCellComponent>()?.MBHotfixObj is not { } cell)
            return;
        cell.Invoke("SetTapID", TapID);
        if (o is MallItemData) cell.Invoke("SetData", o);
    }
}

/// <summary>A row of rewards; the scripts fill it.</summary>
public class GMDAwardItem : BaseComponent
{
    public UIGrid? grid;
    public UILabel? lblSpecial, lblSpecialNum, lblNormal;

    public void SetInfo()
    {
    }
}
