namespace Dawnmere.Game;

/// <summary>Gates that can open and close during play, by map.</summary>
public sealed class ConfigDynamicTeleports : ListTable<ConfigDynamicTeleports, DynamicTeleportsVO>
{
    public List<DynamicTeleportsVO>? ListDynamicTeleportsVOCfg => Rows;

    public Dictionary<int, List<DynamicTeleportsVO>> DictDynamicTeleportsVOCfg => Table.GroupBy(static row => row.MapID);

    public DynamicTeleportsVO? GetDynamicTeleport(int mapID, int teleportID) =>
        DictDynamicTeleportsVOCfg.GetValueOrDefault(mapID)?.Find(row => row.Key == teleportID);

    public bool CanUseThisTeleprot(int mapID, int teleportID) => GetDynamicTeleport(mapID, teleportID)?.TeleportActive ?? true;
}
