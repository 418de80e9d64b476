namespace Dawnmere.Game;

/// <summary>The tabs of each function panel.</summary>
public sealed class ConfigGongNengTab : ListTable<ConfigGongNengTab, GongNengTabVO>
{
    private readonly Dictionary<int, List<GongNengTabVO>> _byPanel = [];

    public List<GongNengTabVO>? ListGongNengTabVOCfg => Rows;

    public Dictionary<int, List<GongNengTabVO>> DictGongNengTabVOCfg
    {
        get
        {
            if (_byPanel.Count == 0)
                foreach (var row in Rows ?? [])
                    _byPanel.ListOf(row.gongid).Add(row);
            return _byPanel;
        }
    }

    public List<GongNengTabVO>? GetGongNengTabVODataById(int id)
    {
        if (DictGongNengTabVOCfg.TryGetValue(id, out var tabs))
            return tabs;
        OBDebug.LogError("GetGongNengTabVODataById() 有误! id " + id);
        return null;
    }
}
