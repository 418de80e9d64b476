namespace Dawnmere.Game;

/// <summary>A star within a level of the spirit.</summary>
[Table("ShenLing/ShenLingShengXing", "ShenLingShengXing", Key = "Level Star", SortedColumns = "Level Star", ConsecutiveColumn = "Star")]
public sealed class ShenLingStarUpVO : XmlRow
{
    [Column("Level")] public int level;
    [Column("Star")] public int star;
    [Column("Attributes")] public string attrsList = "";
    public Dictionary<int, int> dicProperty = []; // attribute and value
    [Column("MaxExp")] public int expMax;
    [Column("NeedGoods", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true)] public int goodsID;
    public int goodsAmount;
    [Column("GoodsExp")] public int goodsExp;
    [Column] public string HotExtended = "";

    protected override void Complete(XElement element) =>
        (dicProperty, (goodsID, goodsAmount)) = (CellParser.ParsePairs(attrsList), ShenLingLuckUpVO.Price(element));
}

/// <summary>Stars of the spirit: 0 to 10 in each level.</summary>
public static class ShenLingStarUpConfig
{
    private static readonly Table<ShenLingStarUpVO> Stars = new();

    /// <summary>The stars of each level.</summary>
    public static List<List<ShenLingStarUpVO>> listShenLingStarUp =>
        Stars.GetDerived<List<List<ShenLingStarUpVO>>>(static rows => [.. rows.GroupBy(static row => row.level)
            .Select(static level => level.ToList())]);

    /// <summary>Returns the row for a level and star. Numbers that are too low give the first row, numbers that are too high give
    /// null.</summary>
    public static ShenLingStarUpVO? GetShenLingStarUpVO(int level, int star) =>
        level < 1 || star < 0 ? Stars.Rows.FirstOrDefault()
            : Stars.IndexBy(static row => (row.level, row.star)).GetValueOrDefault((level, star));
}
