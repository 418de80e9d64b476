namespace Dawnmere.Game;

/// <summary>Items to collect and exchange after a server merge.</summary>
public sealed partial class ConfigHeFuShouJi : ListTable<ConfigHeFuShouJi, HeFuShouJiVO>
{
    public List<int> m_hefushoujiIDList = [];

    public List<HeFuShouJiVO>? ListHeFuShouJiVOCfg => Rows;

    public Dictionary<int, HeFuShouJiVO> DictHeFuShouJiVOCfg => RowsById;

    public HeFuShouJiVO? GetHeFuShouJiVODataById(int id) => Find(id);

    public List<int> HefushoujiIdList()
    {
        if (m_hefushoujiIDList.Count == 0)
            m_hefushoujiIDList.AddRange(RowsById.Keys);
        return m_hefushoujiIDList;
    }
}
