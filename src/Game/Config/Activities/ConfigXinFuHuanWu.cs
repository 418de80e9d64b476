namespace Dawnmere.Game;

/// <summary>Outfits that can be rented on a new server.</summary>
public sealed class ConfigXinFuHuanWu : ListTable<ConfigXinFuHuanWu, XinFuHuanWuVO>
{
    public List<XinFuHuanWuVO>? ListXinFuHuanWuVOCfg => Rows;

    public Dictionary<int, XinFuHuanWuVO> DictXinFuHuanWuVOCfg => RowsById;

    public XinFuHuanWuVO? GetXinFuHuanWuVODataById(int id) => RowsById.GetValueOrDefault(id);
}
