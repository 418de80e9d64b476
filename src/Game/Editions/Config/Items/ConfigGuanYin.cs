using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An official seal.</summary>
[ProtoContract, Table("GuanZhi/GuanYin", "GuanYin")]
public sealed class GuanYinVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3), ForeignKey("Goods")] public int GoodsId;
    [ProtoMember(4)] public int OpenCondition; // 1: needs no activation
    [ProtoMember(5), ForeignKey("Goods", IsFirstOfEntry = true)] public string Parameter = ""; // price of the activation as "goods,count"
    [ProtoMember(6)] public string EquipNeedMoney = ""; // price for wearing it as "currency,amount"
    [ProtoMember(7)] public int EquipNeedPosition; // minimum official rank for wearing it
    [ProtoMember(8)] public int NotOpenShow;
    [ProtoMember(9)] public string HotExtended = "";
}

public sealed class ListGuanYinVO : ProtBufList<GuanYinVO>;

/// <summary>Official seals.</summary>
public sealed class ConfigGuanYin : ListTable<ConfigGuanYin, GuanYinVO>
{
    public List<GuanYinVO>? ListGuanYinVOCfg => Rows;

    public Dictionary<int, GuanYinVO> DictGuanYinVOCfg => RowsById;

    public GuanYinVO? GetGuanYinVODataById(int id) => Find(id);
}

/// <summary>Official seals, and whether the player can activate or wear a new one.</summary>
public sealed class GuanYinConfig : ListTable<GuanYinConfig, GuanYinVO>
{
    private const int NeedsNoActivation = 1;

    public List<GuanYinVO>? ListGuanYinVOCfg => Rows;

    public Dictionary<int, GuanYinVO> DictGuanYinVOCfg => RowsById;

    public GuanYinVO? GetGuanYinVODataById(int id) => Find(id);

    /// <summary>Whether the player can activate or wear any seal now.</summary>
    public bool CanActivateOrWear(List<int>? listActivated)
    {
        var rank = (Global.Data.roleData?.GuanZhiId ?? 0) / 100;
        return Rows?.Exists(seal => seal.OpenCondition == NeedsNoActivation || listActivated?.Contains(seal.ID) == true
            ? rank >= seal.EquipNeedPosition && CanPay(seal.EquipNeedMoney)
            : Pair(seal.Parameter) is var (goods, count) && Global.GetTotalGoodsCountByID(goods, true, 0) >= count) ?? false;
    }

    /// <summary>Whether the player can pay the price. A seal without a price is free.</summary>
    private static bool CanPay(string price) =>
        Pair(price) is not var (moneyType, amount) || Global.IsEnoughByMoneyType((MoneyTypes)moneyType, amount);

    private static (int First, int Second)? Pair(string cell) =>
        cell.Split(',') is [var first, var second] ? (ConvertExt.SafeConvertToInt32(first), ConvertExt.SafeConvertToInt32(second)) : null;
}
