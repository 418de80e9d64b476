using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

// The cells: how many there are, where they stand and what they show.
public partial class XWrapContent
{
    private bool _refreshesAllCells = true;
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
            // The one that is copied may be hidden.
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

    /// <summary>Enough for the view and one row more.</summary>
    public int GetInitChildrenCount()
    {
        CacheScrollView();
        var region = _panel.OrNull()?.baseClipRegion ?? default;
        var lines = IsVertical ? region.W / cellHeight : region.Z / cellWidth;
        return ((int)MathF.Ceiling(lines) + 1) * CellsPerRow;
    }

    /// <summary>Brings every cell back to the start of the list.</summary>
    public IEnumerator ResetChildPositions()
    {
        PlaceCells();
        yield return null;
    }

    /// <summary>The row that stands at a place.</summary>
    public int GetRealIndex(Vector3 pos) => Math.Abs((int)MathF.Round(IsVertical ? pos.Y / cellHeight : pos.X / cellWidth));

    public int GetItemRealIndex(int realId, int wrapIndex) => wrapIndex + realId * CellsPerRow;

    /// <summary>Lets a cell show what belongs to the place where it stands.</summary>
    public void UpdateItem(XBaseCell item, int index)
    {
        item.CellIndex = GetItemRealIndex(GetRealIndex(item.Transform.LocalPosition), index % CellsPerRow);
        var isUsed = item.CellIndex < _itemCount;
        if (isUsed)
            EngineUtils.SetActive(item.Host, true);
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
