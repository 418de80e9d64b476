namespace Dawnmere.Widgets;

public enum UIArrangement { Horizontal, Vertical }

/// <summary>Arranges the child objects in cells of equal size.</summary>
public sealed class UIGrid : Behaviour
{
    /// <summary>Whether to fill row by row or column by column.</summary>
    public UIArrangement arrangement;

    /// <summary>Cells in a row or column. 0 puts all cells in one line.</summary>
    public int maxPerLine;
    public float cellWidth = 200, cellHeight = 200;

    /// <summary>Point of the grid that is at the object's position.</summary>
    public UIPivot pivot = UIPivot.TopLeft;

    /// <summary>Whether inactive children are skipped.</summary>
    public bool hideInactive = true;

    /// <summary>Whether to sort the children by name.</summary>
    public bool sorted;

    /// <summary>Set it to arrange the children in the next update.</summary>
    [NotSerialized] public bool repositionNow;
    public Action? onReposition;

    private readonly List<Transform> _cells = [];

    public void Reposition()
    {
        _cells.Clear();
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i) is var child && child.Exists() && (!hideInactive || child.Host.ActiveSelf))
                _cells.Add(child);
        if (sorted)
            _cells.Sort(static (a, b) => string.CompareOrdinal(a.Name, b.Name));
        var perLine = maxPerLine > 0 ? maxPerLine : Math.Max(1, _cells.Count);
        var along = Math.Min(perLine, _cells.Count) - 1;
        var lines = (_cells.Count + perLine - 1) / perLine - 1;
        var (columns, rows) = arrangement == UIArrangement.Horizontal ? (along, lines) : (lines, along);
        // Cells extend to the right and down from the top left one. The pivot then moves all of them.
        var offset = pivot.Offset();
        var left = -offset.X * Math.Max(0, columns) * cellWidth;
        var top = (1 - offset.Y) * Math.Max(0, rows) * cellHeight;
        for (var i = 0; i < _cells.Count; i++)
        {
            var (column, row) = arrangement == UIArrangement.Horizontal ? (i % perLine, i / perLine) : (i / perLine, i % perLine);
            _cells[i].LocalPosition = new Vector3(left + column * cellWidth, top - row * cellHeight, _cells[i].LocalPosition.Z);
        }
        GetComponentInParent<UIScrollView>()?.UpdateScrollbars();
        onReposition?.Invoke();
    }

    protected override void OnStarted() => Reposition();

    protected override void OnUpdate()
    {
        if (!repositionNow)
            return;
        repositionNow = false;
        Reposition();
    }
}
