namespace Dawnmere.Game;

/// <summary>Categories of goods for automatic pick-up.</summary>
public sealed class ConfigZiDongShiQu : ListTable<ConfigZiDongShiQu, ZiDongShiQuVO>
{
    public List<ZiDongShiQuVO>? ListZiDongShiQuVOCfg => Rows;

    public Dictionary<int, ZiDongShiQuVO> DictZiDongShiQuVOCfg => RowsById;

    public ZiDongShiQuVO? GetZiDongShiQuVODataById(int PickUp) => Find(PickUp, "PickUp");

    /// <summary>Those that the leader may see now.</summary>
    public List<ZiDongShiQuVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown)];
}
