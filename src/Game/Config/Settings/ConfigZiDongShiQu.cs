namespace Dawnmere.Game;

/// <summary>Item categories for automatic pick-up.</summary>
public sealed class ConfigZiDongShiQu : ListTable<ConfigZiDongShiQu, ZiDongShiQuVO>
{
    public List<ZiDongShiQuVO>? ListZiDongShiQuVOCfg => Rows;

    public Dictionary<int, ZiDongShiQuVO> DictZiDongShiQuVOCfg => RowsById;

    public ZiDongShiQuVO? GetZiDongShiQuVODataById(int PickUp) => Find(PickUp, "PickUp");

    /// <summary>The categories that are unlocked for the player.</summary>
    public List<ZiDongShiQuVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown)];
}
