/*
 * Holds the requirements for each mount level, keyed and sorted by Level, so lookups take a level
 * and not the row's ID. GetNextLvZuoQiShengJieVo gets the highest level from GetMaxVo and looks up
 * one level more unless the mount is already there. If the highest level is 10, both 9 and 10 lead
 * to row 10.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Requirements for upgrading a mount to a level.</summary>
[ProtoContract, Table("ZuoQi/ZuoQiShengJie", "ZuoQiLevel", Key = "Level", SortedColumns = "Level")]
public sealed class ZuoQiShengJieVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int MaxLuck;
    [ProtoMember(4)] public int GaiLvLuck;
    [ProtoMember(5)] public int GaiLv;
    [ProtoMember(6), ForeignKey("Goods", IsFirstOfEntry = true)] public string NeedGoods = "";
    [ProtoMember(7)] public int NeedYuanbao;
    [ProtoMember(8)] public int AddLuck;
    [ProtoMember(9)] public int Tiem;
    [ProtoMember(10)] public string HotExtended = "";
}

public sealed class ListZuoQiShengJieVO : ProtBufList<ZuoQiShengJieVO>;

/// <summary>Upgrade levels of mounts.</summary>
public sealed class ConfigZuoQiShengJie : ListTable<ConfigZuoQiShengJie, ZuoQiShengJieVO>
{
    public List<ZuoQiShengJieVO>? ListZuoQiShengJieVOCfg => Rows;

    public Dictionary<int, ZuoQiShengJieVO> DictZuoQiShengJieVOCfg => RowsById;

    public ZuoQiShengJieVO? GetZuoQiShengJieVODataByLV(int lv) => Find(lv, "lv", "GetZuoQiShengJieVODataById");

    public ZuoQiShengJieVO? GetMaxVo()
    {
        // Takes the last row, which is right only while the table is sorted by Level. Null or
        // empty Rows give null.
        if (Rows is [.., var last])
            return last;
        OBDebug.LogError("ZuoQiShengJie.xml配置表为空!");
        return null;
    }

    /// <summary>Returns the next level, or the highest one if the mount has reached it.</summary>
    public ZuoQiShengJieVO? GetNextLvZuoQiShengJieVo(int currLv) => Find(GetMaxVo()?.Level == currLv ? currLv : currLv + 1, "lv");
}
