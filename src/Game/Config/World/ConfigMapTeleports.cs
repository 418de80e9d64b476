/*
 * Exposes the map gate rows as a list, a dictionary and an ID lookup, all served by the generic
 * table base.
 */
namespace Dawnmere.Game;

/// <summary>Gates between maps.</summary>
public sealed class ConfigMapTeleports : ListTable<ConfigMapTeleports, MapTeleportsVO>
{
    public List<MapTeleportsVO>? ListMapTeleportsVOCfg => Rows;

    public Dictionary<int, MapTeleportsVO> DictMapTeleportsVOCfg => RowsById;

    public MapTeleportsVO? GetMapTeleportsVODataById(int id) => Find(id);
}
