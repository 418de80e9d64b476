namespace Dawnmere.Game;

/// <summary>Announcements by number.</summary>
public sealed class ConfigBroadcastInfos : ListTable<ConfigBroadcastInfos, BroadcastInfosVO>
{
    public List<BroadcastInfosVO>? ListBroadcastInfosVOCfg => Rows;

    public Dictionary<int, BroadcastInfosVO> DictBroadcastInfosVOCfg => RowsById;

    public BroadcastInfosVO? GetBroadcastInfosVODataById(int id) => Find(id);
}
