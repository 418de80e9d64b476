/*
 * Ends a drag over a list and reports the drop position through Drop. The static flag is shared by
 * all targets, so the first one that accepts the drop ends the drag for the others.
 */
namespace Dawnmere.Game;

/// <summary>Takes what is dropped on a list.</summary>
public class FixedListBoxDragDropTarget : SpriteSL
{
    /// <summary>Something is being dragged. Whoever begins a drag sets it.</summary>
    public static bool Draging;

    [NotBound] public Action<object?, DragDropEventArgs>? Drop;

    public bool AllowDrop { get; set; }

    public static void CancelGoodsDraging(MouseEvent e, bool force)
    {
        // Without force, a drag goes on while the button is still down.
        if (force || !e.buttonDown)
            Draging = false;
    }

    public void UserControl_MouseLeftButtonUp(MouseEvent e)
    {
        if (GetComponentInChildren<ListBox>(includeInactive: true) is { } list)
            ProcessEndDrag(list, e);
    }

    public bool ProcessEndDrag(ListBox listBox, MouseEvent e)
    {
        // A refusal leaves the flag set, so another target can still take the drop.
        if (!AllowDrop || !Draging)
            return false;
        Drop?.Invoke(this, new DragDropEventArgs { stageX = e.stageX, stageY = e.stageY });
        Draging = false;
        return true;
    }
}
