/*
 * Loads the star chart's levels by ID and splits two compound cells into pairs of fields. Complete
 * parses NeedGoods and MoneyCost itself, since each holds several numbers separated by commas.
 */
namespace Dawnmere.Game;

/// <summary>A level of the star chart.</summary>
[Table("StarCore/XingPanLev", "Level")]
public sealed class XingPanLevVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string ResName = "";
    [Column] public int LuckyOne;
    [Column] public int LuckyTwo;
    [Column("NeedGoods", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true)] public int NeedGoodsId = -1;
    public int NeedGoodsNum;
    [Column] public string AttributeAward_0 = "";
    [Column] public string AttributeAward_1 = "";
    [Column] public string AttributeAward_2 = "";
    [Column] public string AttributeAward_3 = "";
    [Column("AddSkiLev")] public int AddSkillLev;
    [Column] public double StarAttitudeRate;
    [Column("MoneyCost", IsReadByRow = true)] public int MoneyCost;
    public int CostType;

    protected override void Complete(XElement element)
    {
        // A cell "2001,5" sets NeedGoodsId to 2001 and NeedGoodsNum to 5, and further numbers are
        // ignored. With fewer than two numbers, neither field is assigned here.
        if (element.GetAttributeIntArray("NeedGoods", ',') is [var goods, var count, ..])
            (NeedGoodsId, NeedGoodsNum) = (goods, count);
        // The currency type comes first, so MoneyCost takes the second number: "1,300" gives type
        // 1 and amount 300.
        if (element.GetAttributeIntArray("MoneyCost", ',') is [var moneyType, var amount, ..])
            (CostType, MoneyCost) = (moneyType, amount);
    }
}

/// <summary>Levels of the star chart.</summary>
public static class ConfigXingPanLev
{
    private static readonly Table<XingPanLevVO> Levels = new();

    public static XingPanLevVO? GetXingPanVOByLvl(int lvl) => Levels.Find(lvl);
}
