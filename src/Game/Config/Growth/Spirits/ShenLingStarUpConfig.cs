namespace Dawnmere.Game;

/// <summary>A star of a level of the spirit.</summary>
[Table("ShenLing/ShenLingShengXing", "ShenLingShengXing", Key = "Level Star", Ascends = "Level Star")]
public sealed class ShenLingStarUpVO : XmlRow
{
    [Column("Level")] public int level;
    [Column("Star")] public int star;
    [Column("Attributes")] public string attrsList = "";
    public Dictionary<int, int> dicProperty = []; // the same: attribute and value
    [Column("MaxExp")] public int expMax;
    [Column("NeedGoods", ByRow = true), Names("Goods", Entries = true)] public int goodsID;
    public int goodsAmount;
    [Column("GoodsExp")] public int goodsExp;
    [Column] public string HotExtended = "";

    protected override void Complete(XElement element) =>
        (dicProperty, (goodsID, goodsAmount)) = (Cells.Pairs(attrsList), ShenLingLuckUpVO.Price(element));
}

/// <summary>The stars of the spirit: eleven rows a level, from star 0 to star 10.</summary>
public static class ShenLingStarUpConfig
{
    private const int StarsOfLevel = 11;

    private static readonly Table<ShenLingStarUpVO> Stars = new();

    /// <summary>The first row for a level or star below the first, and none above the last.</summary>
    public static ShenLingStarUpVO? GetShenLingStarUpVO(int level, int star) =>
        level < 1 || star < 0 ? Stars.Rows.FirstOrDefault()
        : star >= StarsOfLevel ? null
        : Stars.Rows.ElementAtOrDefault((level - 1) * StarsOfLevel + star);
}
