namespace Dawnmere.Game;

/// <summary>Conditions for red notification dots, by their position in the table.</summary>
public sealed class ConfigTiShiXiaoXi : ListTable<ConfigTiShiXiaoXi, TiShiXiaoXiVO>
{
    public List<TiShiXiaoXiVO>? ListTiShiXiaoXiVOCfg => Rows;

    public Dictionary<int, TiShiXiaoXiVO> DictTiShiXiaoXiVOCfg => RowsById;

    public TiShiXiaoXiVO? GetTiShiXiaoXiVODataById(int id) => RowsById.GetValueOrDefault(id);

    public TiShiXiaoXiVO? GetData(int id, int type, int fun) =>
        RowsById.Values.FirstOrDefault(row => row.ID == id && row.Type == type && row.Fun == fun);
}
