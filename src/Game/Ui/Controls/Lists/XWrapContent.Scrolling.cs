using System.Numerics;

namespace Dawnmere.Game;

// How it follows its scroll view, and leads it to a row.
public partial class XWrapContent
{
    private UIPanel? mPanel;
    private UIScrollView? mScroll;
    private Vector3 mInitPosOfScollView;

    /// <summary>Finds the scroll view around the list and follows it; false when there is none, or one that moves both ways.</summary>
    public bool CacheScrollView()
    {
        mPanel = GetComponentInParent<UIPanel>();
        mScroll = mPanel?.GetComponent<UIScrollView>();
        if (mScroll == null)
            return false;
        mPanel!.onClipMove = OnMove;
        return mScroll.movement != UIScrollMovement.Unrestricted;
    }

    public void OnMove(UIPanel panel)
    {
        if (canMove)
            WrapContent();
    }

    /// <summary>Brings the cells that have left the view to its other end, as far as there is data.</summary>
    public void WrapContent()
    {
        if (!mPanel.Exists() || mChildren.Count == 0)
            return;
        var pitch = IsVertical ? cellHeight : cellWidth;
        float span = pitch * (mChildren.Count / PerLine);
        var middle = Along(Transform.InverseTransformPoint(mPanel.worldCenter));
        var (allInRange, moved) = (true, false);
        for (var i = 0; i < mChildren.Count; i++)
        {
            if (!mChildren[i].Exists())
                continue;
            var place = mChildren[i].Transform;
            var at = Along(place.LocalPosition);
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
            if (turns != 0 || mFirstTime)
                UpdateItem(mChildren[i], i);
        }
        if (!mScroll.Exists())
            return;
        mScroll.restrictWithinPanel = !allInRange;
        if (moved && !mWidget.Exists())
            mScroll.MarkContentChanged();
    }

    /// <summary>Back to the start, cells and view.</summary>
    public void RespositonScrollview()
    {
        if (!mScroll.Exists())
            return;
        StartTask(ResetChildPositions());
        mScroll.ResetPosition();
        mScroll.restrictWithinPanel = true;
    }

    public void ResetPosition() => mScroll.OrNull()?.ResetPosition();

    /// <summary>Glides to a row, but not beyond the end of the list.</summary>
    public void MoveTo(int n)
    {
        if (!mScroll.Exists() || !mPanel.Exists())
            return;
        selectIndex = n;
        if (n < 0)
            return;
        selectIndex = movement is Movement.VerticalUp or Movement.HorizontalLeft ? -n : n;
        var (rows, region, soft) = (ItemData.Count, mPanel.baseClipRegion, mPanel.clipSoftness);
        // How much of the list lies behind the far edge while its start is in view.
        var hidden = IsVertical ? rows * cellHeight - region.W + 2 * soft.Y : rows * cellWidth - region.Z + 2 * soft.X;
        var way = Math.Min(n * (IsVertical ? cellHeight : cellWidth), Math.Max(0, hidden)) *
            (movement is Movement.HorizontalRight or Movement.VerticalUp ? 1 : -1);
        var target = mScroll.Transform.LocalPosition;
        SpringPanel.Begin(mScroll.Host, IsVertical
            ? target with { Y = mInitPosOfScollView.Y + way }
            : target with { X = mInitPosOfScollView.X + way }, 13);
    }

    /// <summary>The view back to where the list begins.</summary>
    private void ToStart()
    {
        if (!mScroll.Exists())
            return;
        SpringPanel.Stop(mScroll.Host);
        mScroll.currentMomentum = Vector3.Zero;
        mScroll.MoveRelative(mInitPosOfScollView - mScroll.Transform.LocalPosition);
    }

    private float Along(Vector3 place) => IsVertical ? place.Y : place.X;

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
        var start = RunsBack ? pitch / 2f : -pitch / 2f;
        mWidget.Transform.Position = Transform.TransformPoint(IsVertical ? new Vector3(0, start, 0) : new Vector3(start, 0, 0));
        if (mScroll.Exists())
            mScroll.MarkContentChanged();
    }
}
