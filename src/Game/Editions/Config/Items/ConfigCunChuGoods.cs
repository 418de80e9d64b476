/*
 * Describes rewards kept in storage, each either an item or money. GetAwardName chooses between
 * the two by the Item cell: "" takes the name of the currency in MoneyType, and other text is
 * converted to a goods ID whose title is shown. Both it and GetMaxNum use the row lookup and
 * replace a missing row with a neutral value.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A reward that is stored until the player collects it.</summary>
[ProtoContract, Table("CunChuGoods", "CunChuGoods", Key = "GoodsID")]
public sealed class CunChuGoodsVO : XmlRow
{
    [ProtoMember(1)] public int GoodsID;
    [ProtoMember(2)] public int Event;
    [ProtoMember(3)] public int MoneyType;
    /// <summary>
    /// Kept as text because "" is what marks a money reward; GetAwardName relies on it.
    /// </summary>
    [ProtoMember(4), ForeignKey("Goods")] public string Item = ""; // stored item; "" if money is stored
    [ProtoMember(5)] public int Num; // maximum number stored
    [ProtoMember(6)] public string Multiple = "";
    [ProtoMember(7)] public string NeedMoney = "";
    [ProtoMember(8)] public string IsFree = "";
    [ProtoMember(9)] public string NeedVIP = "";
    [ProtoMember(10)] public string Name = "";
    [ProtoMember(11)] public string Des = "";
    [ProtoMember(12)] public string HotExtended = "";
}

public sealed class ListCunChuGoodsVO : ProtBufList<CunChuGoodsVO>;

/// <summary>Stored rewards.</summary>
public sealed class ConfigCunChuGoods : ListTable<ConfigCunChuGoods, CunChuGoodsVO>
{
    public List<CunChuGoodsVO>? ListCunChuGoodsVOCfg => Rows;

    public Dictionary<int, CunChuGoodsVO> DictCunChuGoodsVOCfg => RowsById;

    public CunChuGoodsVO? GetCunChuGoodsVODataById(int id) => Find(id);

    /// <summary>Returns the name for players, or "" for an unknown ID.</summary>
    public string GetAwardName(int id) => GetCunChuGoodsVODataById(id) switch
    {
        null => "",
        { Item: "" } row => Global.GetMoneyNameByType(row.MoneyType),
        var row => Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(Global.SafeConvertToInt32(row.Item))?.Title),
    };

    /// <summary>
    /// An unknown ID gives 0, which callers can't tell from a row whose maximum is 0.
    /// </summary>
    public int GetMaxNum(int id) => GetCunChuGoodsVODataById(id)?.Num ?? 0;
}
