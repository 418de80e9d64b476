using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Scrolls the entries of a grid continuously. Entries that leave one end return at the other.</summary>
public sealed class AutoRoll : Behaviour
{
    public UIGrid? mGrid;

    /// <summary>In units per frame.</summary>
    public float mRollSpeed = 0.5f;

    [NotSerialized] public UIPanel? mPanel;
    [NotSerialized] public UIScrollView? mScrollView;
    [NotSerialized] public Vector2 mClipSize;
    [NotSerialized] public float mCellFloat, mMinOffset, mMaxOffset;
    [NotSerialized] public List<Transform> mItemList = [];
    [NotSerialized] public bool mStop;

    private bool IsHorizontal => mScrollView.Exists()
        ? mScrollView.movement == UIScrollMovement.Horizontal
        : mGrid.Exists() && mGrid.arrangement == UIArrangement.Horizontal;

    /// <summary>Whether entries move backwards: rows that grow from the left scroll to the left, all others to the right; columns scroll
    /// up.</summary>
    private bool RollsBack => IsHorizontal && mGrid.Exists() && mGrid.pivot.Offset().X == 0;

    public void InitGameObj(List<Transform> itemList)
    {
        if (itemList.Count == 0 || !mGrid.Exists())
            return;
        mItemList = itemList;
        var first = itemList[0].LocalPosition;
        var last = itemList[^1].LocalPosition;
        mCellFloat = mGrid.arrangement == UIArrangement.Horizontal ? mGrid.cellWidth : mGrid.cellHeight;
        var (from, to) = mGrid.arrangement == UIArrangement.Horizontal ? (first.X, last.X) : (first.Y, last.Y);
        // The row has room for one more cell at the end towards which entries move.
        var room = MathF.Abs(mCellFloat);
        mMinOffset = Math.Min(from, to) - (RollsBack ? room : 0);
        mMaxOffset = Math.Max(from, to) + (RollsBack ? 0 : room);
        mStop = false;
    }

    public void SetAnimState(bool stop) => mStop = stop;

    protected override void OnCreated()
    {
        mPanel = GetComponent<UIPanel>();
        if (mPanel != null)
            mClipSize = mPanel.viewSize;
        mScrollView = GetComponent<UIScrollView>();
    }

    protected override void OnUpdate()
    {
        if (mStop)
            return;
        foreach (var item in mItemList)
        {
            if (!item.Exists())
                continue;
            var at = item.LocalPosition;
            item.LocalPosition = IsHorizontal
                ? new Vector3(Wrap(at.X + (RollsBack ? -mRollSpeed : mRollSpeed)), at.Y, 0)
                : new Vector3(at.X, Wrap(at.Y + mRollSpeed), 0);
        }
    }

    private float Wrap(float at) => at < mMinOffset ? mMaxOffset : at > mMaxOffset ? mMinOffset : at;
}
