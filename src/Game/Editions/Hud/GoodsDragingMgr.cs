namespace Dawnmere.Game;

/// <summary>Drag-and-drop state of items in lists. Always empty, because this game moves items by clicks.</summary>
public static class GoodsDragingMgr
{
    public static bool GoodsMoving;

    public static SpriteSL? MovingObject;

    public static bool IsGoodsMoving => GoodsMoving;

    public static void StartGoodsDraging(SpriteSL obj, int stageX, int stageY)
    {
    }

    public static bool GoodsMove(Point pt) => GoodsMoving && MovingObject.Exists();

    public static void CancelGoodsDraging()
    {
    }
}

/// <summary>An item was dropped on a list.</summary>
public class GoodsMovingEndEventArgs : EventArgs
{
    public int ListBoxType { get; set; }

    public GoodsData? GoodsDataItem { get; set; }

    public object? ClickMouseButtonEventArgs { get; set; }

    public bool Handled { get; set; }
}
