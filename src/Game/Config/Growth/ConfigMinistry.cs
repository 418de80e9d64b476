using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A title that players earn by training.</summary>
[ProtoContract, Table("LiLian/Ministry", "Ministry", SortedColumns = "NeedZhanLi")]
public sealed class MinistryVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string StarName = "";
    [ProtoMember(3)] public int NeedZhanLi; // combat power
    [ProtoMember(4), ForeignKey("Goods", IsFirstOfEntry = true)] public string Phagocytosis = ""; // cost as "goods,count"
    [ProtoMember(5)] public string Property = "";
    [ProtoMember(6)] public string ZiYuan1 = "";
    [ProtoMember(7)] public string ZiYuan2 = ""; // badge above the character's head
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListMinistryVO : ProtBufList<MinistryVO>;

/// <summary>Titles earned by training.</summary>
public sealed class ConfigMinistry : ListTable<ConfigMinistry, MinistryVO>
{
    public List<MinistryVO>? ListMinistryVOCfg => Rows;

    public Dictionary<int, MinistryVO> DictMinistryVOCfg => RowsById;

    public MinistryVO? GetMinistryVODataById(int id) => Find(id);

    /// <summary>Returns the item and the number that the title costs, or 0 for both if it costs nothing.</summary>
    public void GetXiaoHaoGoods(int id, out int goodsID, out int count) =>
        (goodsID, count) = RowsById.GetValueOrDefault(id)?.Phagocytosis.Split(',') is [var goods, var number]
            ? (ConvertExt.SafeConvertToInt32(goods), ConvertExt.SafeConvertToInt32(number))
            : (0, 0);
}
