/*
 * Serves rebirth rows through two configs that share one row type but index it differently:
 * ZhuanShengConfig by occupation and number, ConfigZhuanSheng by occupation alone. In both, the
 * lookup logs an error and returns null when the key is missing, so callers must handle null.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Requirements and rewards of a rebirth.</summary>
[ProtoContract, Table("ZhuanSheng", "ZhuanSheng", Key = "ZhiYe ZSLevel")]
public sealed class ZhuanShengVO : XmlRow
{
    [ProtoMember(1)] public int ZhiYe; // occupation
    [ProtoMember(2)] public int ZSLevel; // number of the rebirth
    [ProtoMember(3)] public string Props = "";
    [ProtoMember(4)] public string TaskID = "";
    [ProtoMember(5)] public string UpDes = "";
    [ProtoMember(6)] public int TaskUnlockLevel;
    [ProtoMember(7)] public int NeedXiuWei;
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListZhuanShengVO : ProtBufList<ZhuanShengVO>;

/// <summary>Rebirths by occupation and number.</summary>
public sealed class ZhuanShengConfig : ListTable<ZhuanShengConfig, ZhuanShengVO>
{
    /// <summary>
    /// If there are no rows to return, each call creates a new empty list, so anything added to
    /// that list is lost.
    /// </summary>
    public List<ZhuanShengVO> ListZhuanShengVOCfg => Rows ?? [];

    /// <summary>Rebirths by a text such as "2_5": the fifth rebirth of occupation 2.</summary>
    public Dictionary<string, ZhuanShengVO> DictZhuanShengVOCfg => Table.IndexBy(static row => $"{row.ZhiYe}_{row.ZSLevel}");

    public ZhuanShengVO? GetZhuanShengVOData(int occupation, int ZSLevel)
    {
        // Must have the same format as the dictionary's keys. The underscore keeps pairs apart: 1
        // and 12 give "1_12", 11 and 2 give "11_2".
        var key = $"{occupation}_{ZSLevel}";
        if (DictZhuanShengVOCfg.TryGetValue(key, out var row))
            return row;
        OBDebug.LogError("GetZhuanShengVODataById() 有误! Occupation_ZSLevel" + key);
        return null;
    }
}

/// <summary>The first rebirth of each occupation.</summary>
public sealed class ConfigZhuanSheng : ListTable<ConfigZhuanSheng, ZhuanShengVO>
{
    public List<ZhuanShengVO> ListZhuanShengVOCfg => Rows ?? [];

    public Dictionary<int, ZhuanShengVO> DictZhuanShengVOCfg => Table.IndexBy(static row => row.ZhiYe);

    /// <summary>
    /// The id is an occupation, not the number of a rebirth.
    /// </summary>
    public ZhuanShengVO? GetZhuanShengVODataById(int id)
    {
        if (DictZhuanShengVOCfg.TryGetValue(id, out var row))
            return row;
        OBDebug.LogError("GetZhuanShengVODataById() 有误! id " + id);
        return null;
    }
}
