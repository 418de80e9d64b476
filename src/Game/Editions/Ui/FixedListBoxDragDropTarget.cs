namespace Dawnmere.Game;

/// <summary>Accepts items that are dropped on its list.</summary>
public class FixedListBoxDragDropTarget : SpriteSL
{
    /// <summary>Whether a drag is in progress.</summary>
    public static bool Draging;

    public object? Content;

    public event EventHandler<DragDropEventArgs>? Drop;

    public bool AllowDrop { get; set; }

    /// <summary>Returns false if nothing was dropped.</summary>
    public bool ProcessEndDrag(ListBox listBox, MouseEvent e)
    {
        if (!AllowDrop || !Draging)
            return false;
        Drop?.Invoke(this, new DragDropEventArgs { stageX = (int)e.stageX, stageY = (int)e.stageY });
        CancelGoodsDraging();
        return true;
    }

    public void UserControl_MouseLeftButtonUp(MouseEvent e)
    {
        if (GetComponentInChildren<ListBox>() is { } list) ProcessEndDrag(list, e);
    }

    /// <summary>Ends a drag when the button is released, or always with <paramref name="force"/>.</summary>
    public static void CancelGoodsDraging(MouseEvent e, bool force)
    {
        if ((force || !e.buttonDown) && Draging) CancelGoodsDraging();
    }

    private static void CancelGoodsDraging()
    {
        Draging = false;
        GoodsDragingMgr.CancelGoodsDraging();
    }
}
