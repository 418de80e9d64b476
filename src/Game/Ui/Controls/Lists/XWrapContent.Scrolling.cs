using System.Numerics;

namespace Dawnmere.Game;

// How it follows its scroll view, and leads it to a row.
public partial class XWrapContent
{
    private UIPanel? _panel;
    private UIScrollView? _scroll;
    private Vector3 _initialScrollPosition;

    /// <summary>Finds the scroll view around the list and follows it; false when there is none, or one that moves both ways.</summary>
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

    /// <summary>Brings the cells that have left the view to its other end, as far as there is data.</summary>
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
            var place = _children[i].Transform;
            var at = GetScrollCoordinate(place.LocalPosition);
            // A bar or a fast spring may lead over many views at once.
            var turns = MathF.Abs(middle - at) > span / 2 ? MathF.Round((middle - at) / span) : 0;
            while (turns != 0 && (int)MathF.Round((at + turns * span) / pitch) is var slot && (slot < minIndex || slot > maxIndex))
            {
                turns -= MathF.Sign(turns);
                allInRange = false;
            }
            if (turns != 0)
            {
                at += turns * span;
                place.LocalPosition = IsVertical ? place.LocalPosition with { Y = at } : place.LocalPosition with { X = at };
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

    /// <summary>Back to the start, cells and view.</summary>
    public void RespositonScrollview()
    {
        if (!_scroll.Exists())
            return;
        StartTask(ResetChildPositions());
        _scroll.ResetPosition();
        _scroll.restrictWithinPanel = true;
    }

    public void ResetPosition() => _scroll.OrNull()?.ResetPosition();

    /// <summary>Glides to a row, but not beyond the end of the list.</summary>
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
        // How much of the list lies behind the far edge while its start is in view.
        var hidden = IsVertical ? rows * cellHeight - region.W + 2 * soft.Y : rows * cellWidth - region.Z + 2 * soft.X;
        var way = Math.Min(n * (IsVertical ? cellHeight : cellWidth), Math.Max(0, hidden)) *
            (movement is Movement.HorizontalRight or Movement.VerticalUp ? 1 : -1);
        var target = _scroll.Transform.LocalPosition;
        SpringPanel.Begin(_scroll.Host, IsVertical
            ? target with { Y = _initialScrollPosition.Y + way }
            : target with { X = _initialScrollPosition.X + way }, 13);
    }

    /// <summary>The view back to where the list begins.</summary>
    private void ScrollToStart()
    {
        if (!_scroll.Exists())
            return;
        SpringPanel.Stop(_scroll.Host);
        _scroll.currentMomentum = Vector3.Zero;
        _scroll.MoveRelative(_initialScrollPosition - _scroll.Transform.LocalPosition);
    }

    private float GetScrollCoordinate(Vector3 place) => IsVertical ? place.Y : place.X;

    /// <summary>Lays the measuring widget over all rows; cells stand in the middle of theirs.</summary>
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
