namespace Dawnmere.Game;

/// <summary>What lists ask about goods that are dragged. In this game goods are moved by clicks, so there never are any.</summary>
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

/// <summary>Goods were let go over a list.</summary>
public class GoodsMovingEndEventArgs : EventArgs
{
    public int ListBoxType { get; set; }

    public GoodsData? GoodsDataItem { get; set; }

    public object? ClickMouseButtonEventArgs { get; set; }

    public bool Handled { get; set; }
}
