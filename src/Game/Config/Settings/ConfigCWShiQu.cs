namespace Dawnmere.Game;

/// <summary>Categories of goods for the pet's pick-up.</summary>
public sealed class ConfigCWShiQu : ListTable<ConfigCWShiQu, CWShiQuVO>
{
    public List<CWShiQuVO>? ListCWShiQuVOCfg => Rows;

    public Dictionary<int, CWShiQuVO> DictCWShiQuVOCfg => RowsById;

    public CWShiQuVO? GetCWShiQuVODataById(int PickUp) => Find(PickUp, "PickUp");

    /// <summary>Those that the leader may see now, without equipment.</summary>
    public List<CWShiQuVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown && row.PickUp != 1)];
}
