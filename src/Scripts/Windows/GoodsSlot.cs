namespace Dawnmere.Scripts.Windows;

/// <summary>A place for a thing: its picture on a plate in the colour of its quality.</summary>
public sealed class GoodsSlot : Behaviour
{
    private const int BestPlate = 5;

    public GButton Button = null!;
    public UISprite Plate = null!, Icon = null!;
    public UILabel Count = null!;

    internal GoodsData? Item { get; private set; }

    internal bool IsHovered => UIPointer.hoveredObject == Button.Host;

    internal void Show(GoodsData? item)
    {
        Item = item;
        var row = item == null ? null : ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID);
        Plate.Host.SetActive(row != null);
        Icon.Host.SetActive(row != null);
        Count.text = item is { GCount: > 1 } ? $"{item.GCount}" : "";
        if (row != null) (Plate.spriteName, Icon.spriteName) = ($"quality_{Math.Clamp(row.GoodsQuality + 1, 1, BestPlate)}", row.IconCode);
    }
}
