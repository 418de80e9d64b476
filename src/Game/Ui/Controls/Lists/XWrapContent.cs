using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A recycling list for any number of items in a scroll view. It has only enough cells to fill the view and one more row. A cell
/// that leaves the view at one end comes back at the other end with new data.</summary>
public partial class XWrapContent : BaseComponent
{
    /// <summary>The direction in which the cells move while the player scrolls to the end of the list.</summary>
    public enum Movement { HorizontalLeft, HorizontalRight, VerticalUp, VerticalDown }

    /// <summary>Distance from one cell to the next.</summary>
    public int cellHeight = 100, cellWidth = 100;

    /// <summary>Template of the cells.</summary>
    public XBaseCell? itemTemp;

    /// <summary>Cells per row.</summary>
    public int maxLineCount = 1;
    public Movement movement;

    /// <summary>A widget that is stretched to the size of the whole list, so that the scroll view knows where the list ends.</summary>
    public UIWidget? mWidget;

    /// <summary>Lowest and highest row position. They are negative if the rows run backwards.</summary>
    public int minIndex, maxIndex;
    public string? ItemPath;

    /// <summary>The row of the last <see cref="MoveTo"/>, negative in some directions.</summary>
    [NotSerialized] public int selectIndex;

    /// <summary>Forwards events of the cells.</summary>
    [NotSerialized] public WrapContentItemEventHandler? wrapContentItemEventHandler;

    /// <summary>Raised when another item is selected, with its data.</summary>
    [NotSerialized] public Action<object?>? OnSelectItemHandler;

    /// <summary>Raised when the list shows its new data.</summary>
    [NotSerialized] public Action? OnRefresItemOverHandler;

    /// <summary>Fills a cell, before <see cref="XBaseCell.OnRefreshItemData"/> is called.</summary>
    [NotSerialized] public OnRefreshData? RefreshData;

    private readonly List<XBaseCell> _children = [];
    private int _itemCount;
    private int _selectedIndex = -1;

    /// <summary>The items, by row.</summary>
    [NotSerialized] public readonly Dictionary<int, ItemEnum> ItemData = [];

    public Dictionary<int, ItemEnum> ItemDataDic => ItemData;

    public List<XBaseCell> MChildren => _children;

    public int Count => _children.Count;

    private int CellsPerRow => Math.Max(1, maxLineCount);

    private bool IsVertical => movement >= Movement.VerticalUp;

    /// <summary>Whether row positions are negative: the rows run down or to the left.</summary>
    private bool IsReversed => movement is Movement.VerticalUp or Movement.HorizontalRight;

    /// <summary>Shows new data from the start, with new cells.</summary>
    public void InitItemData(IEnumerable rable, bool Frame = false)
    {
        var filling = IEInitItemData(rable);
        // Coroutines do not run on a hidden object.
        if (Host.ActiveInHierarchy)
            StartTask(filling);
        else
            while (filling.MoveNext())
            {
            }
    }

    /// <summary>Fills the list at once, and raises <see cref="OnRefresItemOverHandler"/> one frame later.</summary>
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

    /// <summary>Shows changed data and keeps the scroll position.</summary>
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
        // The list may be scrolling to a row that no longer exists.
        if (_itemCount < before && _scroll.Exists())
            SpringPanel.Stop(_scroll.Host);
        var shown = 0;
        for (var i = 0; i < _children.Count; i++)
            if (_children[i].Exists())
            {
                UpdateItem(_children[i], i);
                shown += _children[i].CellIndex < _itemCount ? 1 : 0;
            }
        // If the list is now shorter than the view, or ends before it, scroll back to the start.
        if (!_canRecycle || shown == 0)
            PlaceCells();
        if (shown == 0)
            ResetPosition();
        else
            _scroll.OrNull()?.RestrictWithinBounds(instant: true);
        _refreshesAllCells = false;
        OnRefresItemOverHandler?.Invoke();
    }

    /// <summary>Replaces the data without refreshing visible cells. They show it when they are recycled.</summary>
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

    /// <summary>Replaces the data and refreshes the visible cells.</summary>
    public void OnRefrshCurrentData(IEnumerable rable)
    {
        CacheItemData(rable);
        foreach (var cell in _children)
            if (cell.Exists() && cell.Host.ActiveInHierarchy)
                cell.OnRefreshItemData(GetItemData(cell.CellIndex));
    }

    /// <summary>Splits the data into rows and updates the length of the list.</summary>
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
        // With recycled cells WrapContent decides this.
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

    /// <summary>Returns the cell that shows this item while it is in view. If the item is out of view, the cell shows another
    /// one.</summary>
    public XBaseCell? GetCellItemByIndex(int id) =>
        _children.Count == 0 ? null : _children[id < _children.Count ? id : id % _children.Count];

    /// <summary>Selects an item. -1 selects none.</summary>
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

    /// <summary>Clears the selection.</summary>
    public void InitParameter()
    {
        _selectedIndex = -1;
        _refreshesAllCells = false;
    }

    public void ResetFirstTime() => _refreshesAllCells = true;

    /// <summary>Forwards an event of a cell.</summary>
    public virtual void OnClickItemHandler(object? sender, DPSelectedItemEventArgs args) =>
        wrapContentItemEventHandler?.Invoke(sender, args);

    public virtual void OnRefreshData(SceneObject go, object? o) => RefreshData?.Invoke(go, o);

    protected override void InitializeComponent()
    {
        if (GetComponentInParent<UIPanel>() is { } panel)
            _initialScrollPosition = panel.Transform.LocalPosition;
    }
}
