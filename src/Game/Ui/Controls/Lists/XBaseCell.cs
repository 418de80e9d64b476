namespace Dawnmere.Game;

/// <summary>A cell of a recycling list: it is told again and again what to show.</summary>
public class XBaseCell : BaseComponent, IPointerTarget
{
    public Action<XBaseCell>? OnSelectItemHandler;

    /// <summary>Which item of the list it shows now.</summary>
    public int CellIndex { get; set; }

    /// <summary>Shows an item; null for a place behind the last one.</summary>
    public virtual void OnRefreshItemData(object? data)
    {
    }

    /// <summary>Shows whether it holds the chosen item.</summary>
    public virtual void OnSelectedItem(bool selected)
    {
    }

    public void Click() => OnSelectItemHandler?.Invoke(this);

    bool IPointerTarget.TakesClick => OnSelectItemHandler != null;

    /// <summary>A cell with a collider is chosen by a click.</summary>
    void IPointerTarget.OnClick() => Click();
}
