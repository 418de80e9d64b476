namespace Dawnmere.Game;

/// <summary>A prize on the wheel of fortune.</summary>
[Table("ChouJiang", "Prize", SortedColumns = "ID")]
public sealed class WheelPrizeVO : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Goods"), Required] public int GoodsID;
    [Column, Range(1), Required] public int Count;
    [Column, Range(0), Required] public int Chance; // weight for the server's draw
}

/// <summary>The prizes, in their order on the wheel.</summary>
public static class ConfigWheel
{
    private static readonly Table<WheelPrizeVO> Table = new();

    public static IReadOnlyList<WheelPrizeVO> Prizes => Table.Rows;

    /// <summary>Price of one spin, in coins.</summary>
    public static int PricePerSpin => (int)ConfigSystemParam.GetSystemParamIntByName("ChouJiangMoney");
}
