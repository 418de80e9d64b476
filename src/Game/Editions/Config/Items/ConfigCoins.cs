/*
 * Maps each currency type to its name and to the item that stands for it, with all access going
 * through the ListTable base.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A currency and the item that represents it.</summary>
[ProtoContract, Table("Coins", "Item", Key = "Type")]
public sealed class CoinsVO : XmlRow
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3), ForeignKey("Goods")] public int GoodsID;
    [ProtoMember(4)] public string HotExtended = "";
}

public sealed class ListCoinsVO : ProtBufList<CoinsVO>;

/// <summary>All currencies.</summary>
public sealed class ConfigCoins : ListTable<ConfigCoins, CoinsVO>
{
    public List<CoinsVO>? ListCoinsVOCfg => Rows;

    public Dictionary<int, CoinsVO> DictCoinsVOCfg => RowsById;

    /// <summary>
    /// The id is a currency type, which is the table's key, not the ID of the item.
    /// </summary>
    public CoinsVO? GetCoinsVODataById(int id) => Find(id);
}
