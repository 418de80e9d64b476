using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A list of any length in a scroll view: there are only as many cells as fit into view and one row more. What leaves
/// one end comes back at the other with the data of its new place.</summary>
public partial class XWrapContent : BaseComponent
{
    /// <summary>Which way its rows follow each other.</summary>
    public enum Movement { HorizontalLeft, HorizontalRight, VerticalUp, VerticalDown }

    /// <summary>From one cell to the next.</summary>
    public int cellHeight = 100, cellWidth = 100;

    /// <summary>The cell that is copied.</summary>
    public XBaseCell? itemTemp;

    /// <summary>Cells in a row.</summary>
    public int maxLineCount = 1;
    public Movement movement;

    /// <summary>Gets the size of the whole list, so that the scroll view knows where it ends and a bar can show it.</summary>
    public UIWidget? mWidget;

    /// <summary>The lowest and the highest place that a row may take.</summary>
    public int minIndex, maxIndex;
    public string? ItemPath;

    /// <summary>The last row that was asked for, as a place along the list.</summary>
    [NotSerialized] public int selectIndex;

    /// <summary>A cell was clicked.</summary>
    [NotSerialized] public WrapContentItemEventHandler? wrapContentItemEventHandler;

    /// <summary>Another item was chosen.</summary>
    [NotSerialized] public Action<object?>? OnSelectItemHandler;

    /// <summary>The list shows its new data.</summary>
    [NotSerialized] public Action? OnRefresItemOverHandler;

    /// <summary>Fills a cell, before the cell itself is told.</summary>
    [NotSerialized] public OnRefreshData? RefreshData;

    private readonly List<XBaseCell> _children = [];
    private int _itemCount;
    private int _selectedIndex = -1;

    /// <summary>The rows of the data.</summary>
    [NotSerialized] public readonly Dictionary<int, ItemEnum> ItemData = [];

    public Dictionary<int, ItemEnum> ItemDataDic => ItemData;

    public List<XBaseCell> MChildren => _children;

    public int Count => _children.Count;

    private int CellsPerRow => Math.Max(1, maxLineCount);

    private bool IsVertical => movement >= Movement.VerticalUp;

    /// <summary>Whether its rows run against the axis: down, or to the left.</summary>
    private bool IsReversed => movement is Movement.VerticalUp or Movement.HorizontalRight;

    /// <summary>Shows new data from the start, with new cells.</summary>
    public void InitItemData(IEnumerable rable, bool Frame = false)
    {
        var filling = IEInitItemData(rable);
        // A hidden list is filled too, but no frame comes for it.
        if (Host.ActiveInHierarchy)
            StartTask(filling);
        else
            while (filling.MoveNext())
            {
            }
    }

    /// <summary>Fills the list at once, and tells so one frame later.</summary>
    public IEnumerator IEInitItemData(IEnumerable rable)
    {
        InitParameter();
        CacheScrollView();
        _canRecycle = false;
        ScrollToStart();
        LoadItems();
        CacheItemData(rable);
        if (mWidget.Exists() && _scroll.Exists())
        {
            _scroll.ResetPosition();
            _initialScrollPosition = _scroll.Transform.LocalPosition;
        }
        if (CanStartWithAnimation() && Host.ActiveInHierarchy)
            SetTweenAnimation().MoveNext();
        else
            PlaceCells();
        _refreshesAllCells = false;
        yield return null;
        OnRefresItemOverHandler?.Invoke();
    }

    /// <summary>Shows changed data where the player is in the list.</summary>
    public void RefreshItemData(IEnumerable rable, bool Frame = false)
    {
        if (_children.Count == 0)
        {
            InitItemData(rable, Frame);
            return;
        }
        FinishOpeningAnimation();
        var before = _itemCount;
        CacheItemData(rable);
        // The row that it glides to may be gone.
        if (_itemCount < before && _scroll.Exists())
            SpringPanel.Stop(_scroll.Host);
        var shown = 0;
        for (var i = 0; i < _children.Count; i++)
            if (_children[i].Exists())
            {
                UpdateItem(_children[i], i);
                shown += _children[i].CellIndex < _itemCount ? 1 : 0;
            }
        // A list that became shorter than the view, or ends before it, is shown from its start.
        if (!_canRecycle || shown == 0)
            PlaceCells();
        if (shown == 0)
            ResetPosition();
        else
            _scroll.OrNull()?.RestrictWithinBounds(instant: true);
        _refreshesAllCells = false;
        OnRefresItemOverHandler?.Invoke();
    }

    /// <summary>Takes over new data; cells show it as they move.</summary>
    public void RefreshRableData(IEnumerable rable)
    {
        if (_children.Count == 0)
        {
            InitItemData(rable);
            return;
        }
        CacheItemData(rable);
        foreach (var (i, cell) in _children.Index())
            if (!cell.Exists()) continue;
            else if (i >= _itemCount) EngineUtils.SetActive(cell.Host, false);
            else if (!cell.Host.ActiveSelf) UpdateItem(cell, i);
    }

    /// <summary>Takes over new data and shows it in the cells that are seen.</summary>
    public void OnRefrshCurrentData(IEnumerable rable)
    {
        CacheItemData(rable);
        foreach (var cell in _children)
            if (cell.Exists() && cell.Host.ActiveInHierarchy)
                cell.OnRefreshItemData(GetItemData(cell.CellIndex));
    }

    /// <summary>Sorts the data into rows.</summary>
    public void CacheItemData(IEnumerable rable)
    {
        ItemData.Clear();
        _itemCount = 0;
        List<object?> row = [];
        foreach (var item in rable)
        {
            if (_itemCount % CellsPerRow == 0)
                ItemData[_itemCount / CellsPerRow] = new ItemEnum(row = new List<object?>(CellsPerRow));
            row.Add(item);
            _itemCount++;
        }
        var rows = ItemData.Count;
        _canRecycle = _itemCount >= _children.Count;
        // While cells move they say where the list ends.
        if (!_canRecycle && _scroll.Exists())
            _scroll.restrictWithinPanel = true;
        if (IsReversed)
            minIndex = 1 - rows;
        else
            maxIndex = rows - 1;
        MeasureContent(rows);
    }

    public object? GetItemData(int id)
    {
        if (id < 0 || !ItemData.TryGetValue(id / CellsPerRow, out var row))
            return null;
        var found = true;
        for (var i = id % CellsPerRow; i >= 0 && found; i--)
            found = row.MoveNext();
        var item = found ? row.Current : null;
        row.Reset();
        return item;
    }

    /// <summary>The cell that an item has while it is in view.</summary>
    public XBaseCell? GetCellItemByIndex(int id) =>
        _children.Count == 0 ? null : _children[id < _children.Count ? id : id % _children.Count];

    /// <summary>Chooses an item; -1 for none.</summary>
    public int SelectItemIndex
    {
        set
        {
            if (value == _selectedIndex)
                return;
            OnSelectItemHandler?.Invoke(GetItemData(value));
            if (_children.Count == 0)
                return;
            _selectedIndex = value;
            foreach (var cell in _children)
                if (cell.Exists())
                    cell.OnSelectedItem(value >= 0 && cell.CellIndex == value);
        }
    }

    public void OnSelectItem(XBaseCell item) => SelectItemIndex = item.CellIndex;

    /// <summary>Forgets what was chosen.</summary>
    public void InitParameter()
    {
        _selectedIndex = -1;
        _refreshesAllCells = false;
    }

    public void ResetFirstTime() => _refreshesAllCells = true;

    /// <summary>A cell has something to tell.</summary>
    public virtual void OnClickItemHandler(object? sender, DPSelectedItemEventArgs args) =>
        wrapContentItemEventHandler?.Invoke(sender, args);

    public virtual void OnRefreshData(SceneObject go, object? o) => RefreshData?.Invoke(go, o);

    protected override void InitializeComponent()
    {
        if (GetComponentInParent<UIPanel>() is { } panel)
            _initialScrollPosition = panel.Transform.LocalPosition;
    }
}
