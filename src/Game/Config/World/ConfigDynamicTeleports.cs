namespace Dawnmere.Game;

/// <summary>Gates that are switched during play, by map.</summary>
public sealed class ConfigDynamicTeleports : ListTable<ConfigDynamicTeleports, DynamicTeleportsVO>
{
    private readonly Dictionary<int, List<DynamicTeleportsVO>> m_dictDynamicTeleportsVOCfg = [];

    public List<DynamicTeleportsVO>? ListDynamicTeleportsVOCfg => Rows;

    public Dictionary<int, List<DynamicTeleportsVO>> DictDynamicTeleportsVOCfg
    {
        get
        {
            if (m_dictDynamicTeleportsVOCfg.Count == 0)
                foreach (var row in Rows ?? [])
                {
                    row.TeleportActive = row.NotShow == 0;
                    m_dictDynamicTeleportsVOCfg.ListOf(row.MapID).Add(row);
                }
            return m_dictDynamicTeleportsVOCfg;
        }
    }

    public DynamicTeleportsVO? GetDynamicTeleport(int mapID, int teleportID) =>
        DictDynamicTeleportsVOCfg.GetValueOrDefault(mapID)?.Find(row => row.Key == teleportID);

    public bool CanUseThisTeleprot(int mapID, int teleportID) => GetDynamicTeleport(mapID, teleportID)?.TeleportActive ?? true;
}
