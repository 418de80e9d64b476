/*
 * Builds the pool of cells from the template, places them and fills them from the item data.
 * LoadItems creates the pool, PlaceCells lays it out from the start, and UpdateItem works out a
 * cell's item from its position, so a cell must be moved before it is updated. The scrolling code
 * works on the same _children and calls UpdateItem after moving a cell.
 */
using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

// Creates, places and fills the cells.
public partial class XWrapContent
{
    private bool _refreshesAllCells = true;
    /// <summary>
    /// False while the list is being filled or its opening animation runs, and while there are
    /// fewer items than cells; OnMove then leaves the cells where they are.
    /// </summary>
    private bool _canRecycle = true;

    public void LoadItems()
    {
        if (!itemTemp.Exists())
            return;
        ClearChild(true);
        var count = GetInitChildrenCount();
        _refreshesAllCells = true;
        for (var i = 0; i < count; i++)
        {
            var cell = SceneObject.Instantiate(itemTemp.Host).GetComponent<XBaseCell>()!;
            cell.Host.Name = i.ToString();
            cell.wrapcontentItemEventHandler = OnClickItemHandler;
            cell.OnSelectItemHandler = OnSelectItem;
            AddChild(cell);
            // The template may be hidden.
            cell.Host.SetActive(true);
            cell.OnSelectedItem(false);
        }
    }

    public void ClearChild(bool bClear)
    {
        foreach (var cell in _children)
            if (cell.Exists())
                UITools.Destroy(cell.Host);
        _children.Clear();
    }

    public void AddChild(XBaseCell child)
    {
        _children.Add(child);
        if (child.Exists())
            EngineUtils.AddChild(Host, child.Host, takeOldTransform: false);
    }

    /// <summary>Returns the number of cells: enough to fill the view, and one more row.</summary>
    public int GetInitChildrenCount()
    {
        CacheScrollView();
        var region = _panel.OrNull()?.baseClipRegion ?? default;
        var lines = IsVertical ? region.W / cellHeight : region.Z / cellWidth;
        // A view 450 high with cells of 100 gives 4.5 lines, so 5 + 1 rows; with two cells per row
        // that is 12 cells. Without a panel the region is zero and one row remains.
        return ((int)MathF.Ceiling(lines) + 1) * CellsPerRow;
    }

    /// <summary>Moves all cells back to the start of the list.</summary>
    public IEnumerator ResetChildPositions()
    {
        PlaceCells();
        yield return null;
    }

    /// <summary>Returns the row at a position.</summary>
    public int GetRealIndex(Vector3 pos) => Math.Abs((int)MathF.Round(IsVertical ? pos.Y / cellHeight : pos.X / cellWidth));

    public int GetItemRealIndex(int realId, int wrapIndex) => wrapIndex + realId * CellsPerRow;

    /// <summary>Shows the item that belongs to the cell's current position. Hides the cell if there is none.</summary>
    public void UpdateItem(XBaseCell item, int index)
    {
        // With two cells per row and a height of 100, cell 5 at Y -700 is in row 7, column 1, and
        // shows item 1 + 7 * 2 = 15.
        item.CellIndex = GetItemRealIndex(GetRealIndex(item.Transform.LocalPosition), index % CellsPerRow);
        var isUsed = item.CellIndex < _itemCount;
        if (isUsed)
            EngineUtils.SetActive(item.Host, true);
        // A cell past the end is also filled, with null, before it is hidden.
        Show(item);
        if (!isUsed)
            EngineUtils.SetActive(item.Host, false);
    }

    private void Show(XBaseCell item)
    {
        var data = GetItemData(item.CellIndex);
        OnRefreshData(item.Host, data);
        item.OnRefreshItemData(data);
        item.OnSelectedItem(_selectedIndex == item.CellIndex);
    }

    private void PlaceCells()
    {
        for (var i = 0; i < _children.Count; i++)
            if (_children[i].Exists())
            {
                _children[i].Transform.LocalPosition = GetCellPosition(i);
                UpdateItem(_children[i], i);
            }
    }

    private Vector3 GetCellPosition(int i)
    {
        var row = IsReversed ? -(i / CellsPerRow) : i / CellsPerRow;
        var column = i % CellsPerRow;
        return IsVertical ? new Vector3(column * cellWidth, row * cellHeight, 0) : new Vector3(row * cellWidth, -column * cellHeight, 0);
    }
}
