/*
 * Groups the tab rows by gongid, so that one lookup returns all tabs with that number.
 */
namespace Dawnmere.Game;

/// <summary>Tabs of the function windows.</summary>
public sealed class ConfigGongNengTab : ListTable<ConfigGongNengTab, GongNengTabVO>
{
    public List<GongNengTabVO>? ListGongNengTabVOCfg => Rows;

    public Dictionary<int, List<GongNengTabVO>> DictGongNengTabVOCfg => Table.GroupBy(static row => row.gongid);

    public List<GongNengTabVO>? GetGongNengTabVODataById(int id)
    {
        if (DictGongNengTabVOCfg.TryGetValue(id, out var tabs))
            return tabs;
        // An unknown id is logged and gives null, not an empty list, so callers must check.
        OBDebug.LogError("GetGongNengTabVODataById() 有误! id " + id);
        return null;
    }
}
