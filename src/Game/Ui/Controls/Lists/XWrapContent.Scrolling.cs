using System.Numerics;

namespace Dawnmere.Game;

// Recycles cells while the player scrolls, and scrolls to a row.
public partial class XWrapContent
{
    private UIPanel? _panel;
    private UIScrollView? _scroll;
    private Vector3 _initialScrollPosition;

    /// <summary>Finds the scroll view around the list and listens to it. Returns false if there is none, or if it scrolls in both
    /// directions.</summary>
    public bool CacheScrollView()
    {
        _panel = GetComponentInParent<UIPanel>();
        _scroll = _panel?.GetComponent<UIScrollView>();
        if (_scroll == null)
            return false;
        _panel!.onClipMove = OnMove;
        return _scroll.movement != UIScrollMovement.Unrestricted;
    }

    public void OnMove(UIPanel panel)
    {
        if (_canRecycle)
            WrapContent();
    }

    /// <summary>Moves cells that have left the view to its other end, as far as there is data.</summary>
    public void WrapContent()
    {
        if (!_panel.Exists() || _children.Count == 0)
            return;
        var pitch = IsVertical ? cellHeight : cellWidth;
        float span = pitch * (_children.Count / CellsPerRow);
        var middle = GetScrollCoordinate(Transform.InverseTransformPoint(_panel.worldCenter));
        var allInRange = true;
        var moved = false;
        for (var i = 0; i < _children.Count; i++)
        {
            if (!_children[i].Exists())
                continue;
            var transform = _children[i].Transform;
            var position = GetScrollCoordinate(transform.LocalPosition);
            // A scroll bar or a fast drag may skip more than the whole view at once.
            var turns = MathF.Abs(middle - position) > span / 2 ? MathF.Round((middle - position) / span) : 0;
            while (turns != 0 && (int)MathF.Round((position + turns * span) / pitch) is var slot && (slot < minIndex || slot > maxIndex))
            {
                turns -= MathF.Sign(turns);
                allInRange = false;
            }
            if (turns != 0)
            {
                position += turns * span;
                transform.LocalPosition = IsVertical
                    ? transform.LocalPosition with { Y = position }
                    : transform.LocalPosition with { X = position };
                moved = true;
            }
            if (turns != 0 || _refreshesAllCells)
                UpdateItem(_children[i], i);
        }
        if (!_scroll.Exists())
            return;
        _scroll.restrictWithinPanel = !allInRange;
        if (moved && !mWidget.Exists())
            _scroll.MarkContentChanged();
    }

    /// <summary>Scrolls back to the start.</summary>
    public void RespositonScrollview()
    {
        if (!_scroll.Exists())
            return;
        StartTask(ResetChildPositions());
        _scroll.ResetPosition();
        _scroll.restrictWithinPanel = true;
    }

    public void ResetPosition() => _scroll.OrNull()?.ResetPosition();

    /// <summary>Scrolls smoothly to a row, but not past the end of the list.</summary>
    public void MoveTo(int n)
    {
        if (!_scroll.Exists() || !_panel.Exists())
            return;
        selectIndex = n;
        if (n < 0)
            return;
        selectIndex = movement is Movement.VerticalUp or Movement.HorizontalLeft ? -n : n;
        var rows = ItemData.Count;
        var region = _panel.baseClipRegion;
        var soft = _panel.clipSoftness;
        // Length of the list that is hidden while its start is in view.
        var hidden = IsVertical ? rows * cellHeight - region.W + 2 * soft.Y : rows * cellWidth - region.Z + 2 * soft.X;
        var distance = Math.Min(n * (IsVertical ? cellHeight : cellWidth), Math.Max(0, hidden)) *
            (movement is Movement.HorizontalRight or Movement.VerticalUp ? 1 : -1);
        var target = _scroll.Transform.LocalPosition;
        SpringPanel.Begin(_scroll.Host, IsVertical
            ? target with { Y = _initialScrollPosition.Y + distance }
            : target with { X = _initialScrollPosition.X + distance }, 13);
    }

    /// <summary>Scrolls back to the start at once.</summary>
    private void ScrollToStart()
    {
        if (!_scroll.Exists())
            return;
        SpringPanel.Stop(_scroll.Host);
        _scroll.currentMomentum = Vector3.Zero;
        _scroll.MoveRelative(_initialScrollPosition - _scroll.Transform.LocalPosition);
    }

    private float GetScrollCoordinate(Vector3 position) => IsVertical ? position.Y : position.X;

    /// <summary>Stretches the measuring widget over all rows. A cell is centred on its position.</summary>
    private void MeasureContent(int rows)
    {
        if (!mWidget.Exists())
            return;
        var pitch = IsVertical ? cellHeight : cellWidth;
        mWidget.pivot = movement switch
        {
            Movement.HorizontalLeft => UIPivot.Left,
            Movement.HorizontalRight => UIPivot.Right,
            Movement.VerticalUp => UIPivot.Top,
            _ => UIPivot.Bottom,
        };
        mWidget.Resize(IsVertical ? cellWidth : rows * pitch, IsVertical ? rows * pitch : cellHeight);
        var start = IsReversed ? pitch / 2f : -pitch / 2f;
        mWidget.Transform.Position = Transform.TransformPoint(IsVertical ? new Vector3(0, start, 0) : new Vector3(start, 0, 0));
        if (_scroll.Exists())
            _scroll.MarkContentChanged();
    }
}
