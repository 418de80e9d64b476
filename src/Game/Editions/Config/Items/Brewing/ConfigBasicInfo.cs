/*
 * Computes drinking capacity and drunkenness from comma-separated cells of the first row. Amount
 * and Drunkenness fetch their numbers through Part, which tolerates a missing row or part. Results
 * for the own character depend on Global.Data.roleData, so they change as it does.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Drinking limits.</summary>
[ProtoContract, Table("NiangJiu/BasicInfo", "BasicInfo", Key = "AlcoholNum")]
public sealed class BasicInfoVO : XmlRow
{
    // Two parts of the capacity, and the limit for a character.
    [ProtoMember(1), Tuple("amount,amount,limit")] public string AlcoholNum = "";
    [ProtoMember(2), Tuple("~most,~half")] public string AlcoholCoe = ""; // drunkenness: maximum, and alcohol value for half of it
    [ProtoMember(3)] public string AlcoholFashion = "";
    [ProtoMember(4)] public string AutoClear = "";
    [ProtoMember(5)] public int ClearGoods;
    [ProtoMember(6)] public string YuanBaoClear = "";
    [ProtoMember(7)] public int ClearCap;
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListBasicInfoVO : ProtBufList<BasicInfoVO>;

/// <summary>Drinking limits, in the first row.</summary>
public sealed class ConfigBasicInfo : ListTable<ConfigBasicInfo, BasicInfoVO, string>
{
    /// <summary>
    /// Two separate hints, so that taking one does not take the other.
    /// </summary>
    private static readonly DailyHint CapacityHint = new(), LimitHint = new();

    public List<BasicInfoVO>? ListBasicInfoVOCfg => Rows;

    public Dictionary<string, BasicInfoVO> DictBasicInfoVOCfg => RowsById;

    public BasicInfoVO? GetBasicInfoVODataById(string id) => Find(id);

    public int MaxZuiJiuZhi => Drunkenness(Global.Data.roleData);

    public int OtherRoleMaxZuiJiuZhi(RoleData role) => Drunkenness(role);

    /// <summary>
    /// Alcohol added today raises the capacity: a cell of "100,50,300" with 20 added gives 170.
    /// Without role or brewing data, nothing is added.
    /// </summary>
    public int MaxJiuLiang => Amount(0) + Amount(1) + (Global.Data.roleData?.BrewInfo?.TodayAddAlcVal ?? 0);

    public int RoleJiuLiangLimit => Amount(2);

    public bool CanTipJiuLiangShangXian() => CapacityHint.TryTake();

    public bool CanTipMoreThanRoleJiuLiang() => LimitHint.TryTake();

    private int Amount(int index) => ConvertExt.SafeConvertToInt32(Part(Rows?.FirstOrDefault()?.AlcoholNum, index));

    private int Drunkenness(RoleData? role)
    {
        var coefficients = Rows?.FirstOrDefault()?.AlcoholCoe;
        var max = (float)CellParser.ParseDouble(Part(coefficients, 0));
        var half = (float)CellParser.ParseDouble(Part(coefficients, 1));
        float alcohol = role?.BrewInfo?.AlcoholValue ?? 0;
        // Rises ever more slowly towards the maximum: with 100 and 50 in the cell, an alcohol
        // value of 50 gives 50, and 150 gives 75. The zero check avoids dividing by zero when both
        // the value and the coefficient are 0.
        return half + alcohol == 0 ? 0 : (int)MathF.Floor(max * alcohol / (half + alcohol));
    }

    /// <summary>
    /// Gives "" instead of null or an exception when the cell or the part is missing.
    /// </summary>
    private static string Part(string? cell, int index) => cell?.Split(',').ElementAtOrDefault(index) ?? "";
}
