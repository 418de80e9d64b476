namespace Dawnmere.Game;

/// <summary>A reusable cell of a recycling list. It shows different items while the player scrolls.</summary>
public class XBaseCell : BaseComponent, IPointerTarget
{
    public Action<XBaseCell>? OnSelectItemHandler;

    /// <summary>Index of the item that the cell shows.</summary>
    public int CellIndex { get; set; }

    /// <summary>Shows an item, or nothing if the data is null because the list has ended.</summary>
    public virtual void OnRefreshItemData(object? data)
    {
    }

    /// <summary>Shows whether the cell's item is selected.</summary>
    public virtual void OnSelectedItem(bool selected)
    {
    }

    public void Click() => OnSelectItemHandler?.Invoke(this);

    bool IPointerTarget.TakesClick => OnSelectItemHandler != null;

    // Needs a collider.
    void IPointerTarget.OnClick() => Click();
}
