using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An item that summons monsters.</summary>
[ProtoContract, Table("ZhaoGuai", "ZhaoGuai")]
public sealed class ZhaoGuaiVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), ForeignKey("FuBen")] public int MapID; // dungeon in which the item works
    [ProtoMember(3), ForeignKey("Monsters")] public string MonsterID = "";
    [ProtoMember(4)] public string Prop = "";
    [ProtoMember(5)] public int Dis;
    [ProtoMember(6)] public int IsReport;
    [ProtoMember(7), ForeignKey("Goods")] public int GoodsID;
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListZhaoGuaiVO : ProtBufList<ZhaoGuaiVO>;

/// <summary>Items that summon monsters, and the maps where they work.</summary>
public sealed class ConfigZhaoGuai : ListTable<ConfigZhaoGuai, ZhaoGuaiVO>
{
    public List<ZhaoGuaiVO>? ListZhaoGuaiVOCfg => Rows;

    public Dictionary<int, ZhaoGuaiVO> DictZhaoGuaiVOCfg => RowsById;

    public ZhaoGuaiVO? GetZhaoGuaiVODataById(int id) => Find(id);

    public ZhaoGuaiVO? GetByGoodsID(int goodsID) => Rows?.Find(row => row.GoodsID == goodsID);

    public string GetMapName(int goodID) => GetByGoodsID(goodID) is { } row ? ConfigFuBen.GetFuBenNameByID(row.MapID) : "";
}
