using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An upgrade star for mounts.</summary>
[ProtoContract, Table("ZuoQi/ZuoQi", "ZuoQiStar", SortedColumns = "Level StarLevel")]
public sealed class ZuoQiVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int Level;
    [ProtoMember(4)] public int StarLevel;
    [ProtoMember(5)] public int StarExp;
    [ProtoMember(6)] public int StarNeedJinBi;
    [ProtoMember(7), ForeignKey("Goods", IsFirstOfEntry = true)] public string StarNeedGoods = "";
    [ProtoMember(8)] public int StarNeedYuanBao;
    [ProtoMember(9)] public int StarGoodsExp;
    [ProtoMember(10)] public string Property = "";
    [ProtoMember(11)] public string HotExtended = "";
}

public sealed class ListZuoQiVO : ProtBufList<ZuoQiVO>;

/// <summary>Upgrade stars for mounts.</summary>
public sealed class ConfigZuoQi : ListTable<ConfigZuoQi, ZuoQiVO>
{
    public List<ZuoQiVO>? ListZuoQiVOCfg => Rows;

    public Dictionary<int, ZuoQiVO> DictZuoQiVOCfgID => RowsById;

    /// <summary>Upgrade stars by a text such as "3_5": star 5 of level 3.</summary>
    public Dictionary<string, ZuoQiVO> DictZuoQiVOCfg => Table.IndexBy(static row => $"{row.Level}_{row.StarLevel}");

    public ZuoQiVO? GetZuoQiVODataById(int id) => RowsById.GetValueOrDefault(id);

    public ZuoQiVO? GetZuoQiVODataById(int Level, int StarLevel) => DictZuoQiVOCfg.GetValueOrDefault($"{Level}_{StarLevel}");

    /// <summary>Returns the highest star.</summary>
    public ZuoQiVO? GetMaxVo()
    {
        if (Rows is [.., var last])
            return last;
        OBDebug.LogError("坐骑配置表为空!");
        return null;
    }

    /// <summary>Returns the same star of the next level. At the last level, returns the highest star.</summary>
    public ZuoQiVO? GetNextLevelMaxVO(int Level, int StarLevel)
    {
        var highest = GetMaxVo();
        if (highest?.Level == Level)
            return highest;
        var next = GetZuoQiVODataById(Level + 1, StarLevel);
        if (next == null)
            OBDebug.LogError($"坐骑阶数已达最大或者坐骑配置表有误! id {Level + 1}_{StarLevel}");
        return next;
    }
}
