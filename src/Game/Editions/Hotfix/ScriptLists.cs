namespace Dawnmere.Game;

// Lists whose cells are script objects.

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
    /// <summary>The tab whose items are shown. Cells are told before they get their items.</summary>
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

/// <summary>A row of rewards, filled by scripts.</summary>
public class GMDAwardItem : BaseComponent
{
    public UIGrid? grid;
    public UILabel? lblSpecial, lblSpecialNum, lblNormal;

    public void SetInfo()
    {
    }
}
