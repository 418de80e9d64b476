namespace Dawnmere.Game;

/// <summary>Item categories that a pet can pick up.</summary>
public sealed class ConfigCWShiQu : ListTable<ConfigCWShiQu, CWShiQuVO>
{
    public List<CWShiQuVO>? ListCWShiQuVOCfg => Rows;

    public Dictionary<int, CWShiQuVO> DictCWShiQuVOCfg => RowsById;

    public CWShiQuVO? GetCWShiQuVODataById(int PickUp) => Find(PickUp, "PickUp");

    /// <summary>The unlocked categories, except equipment.</summary>
    public List<CWShiQuVO> GetShowItemList() => [.. (Rows ?? []).Where(static row => row.IsShown && row.PickUp != 1)];
}
