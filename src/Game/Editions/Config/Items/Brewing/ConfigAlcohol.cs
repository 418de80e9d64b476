/*
 * Looks up wines by ID, by type, or by type and purity. The ID lookup goes through the ListTable
 * base, while the other two scan the rows in table order.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A wine of one purity.</summary>
[ProtoContract, Table("NiangJiu/Alcohol", "Alcohol")]
public sealed class AlcoholVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public int Purity;
    [ProtoMember(4)] public string PurityName = "";
    [ProtoMember(5), ForeignKey("Goods", IsFirstOfEntry = true)] public string NeedsGoods = "";
    [ProtoMember(6)] public string NeedsMoney = "";
    [ProtoMember(7), ForeignKey("Goods")] public int GetGoods;
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListAlcoholVO : ProtBufList<AlcoholVO>;

/// <summary>Wines.</summary>
public sealed class ConfigAlcohol : ListTable<ConfigAlcohol, AlcoholVO>
{
    public List<AlcoholVO>? ListAlcoholVOCfg => Rows;

    public Dictionary<int, AlcoholVO> DictAlcoholVOCfg => RowsById;

    public AlcoholVO? GetAlcoholVODataById(int id) => Find(id);

    /// <summary>
    /// Builds a new list, so changing it leaves the table's list alone. It is empty, not null, if
    /// no wine has the type.
    /// </summary>
    public List<AlcoholVO> GetSameTypeAlcoholList(int type) => Rows?.FindAll(wine => wine.Type == type) ?? [];

    /// <summary>
    /// Returns the first row that matches both numbers. A missing combination is logged as an error
    /// and gives null.
    /// </summary>
    public AlcoholVO? GetAlcoholVO(int type, int chundu)
    {
        var wine = Rows?.Find(wine => wine.Type == type && wine.Purity == chundu);
        if (wine == null)
            OBDebug.LogError($"配置表没有配置类型{type} 纯度{chundu}");
        return wine;
    }
}
