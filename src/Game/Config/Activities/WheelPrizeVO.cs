namespace Dawnmere.Game;

/// <summary>Something that the wheel of luck may stop at.</summary>
[Table("ChouJiang", "Prize", Ascends = "ID")]
public sealed class WheelPrizeVO : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Goods"), Required] public int GoodsID;
    [Column, Range(1), Required] public int Count;
    [Column, Range(0), Required] public int Chance; // the server draws by it
}

/// <summary>The prizes in the order of the ring.</summary>
public static class ConfigWheel
{
    private static readonly Table<WheelPrizeVO> Table = new();

    public static IReadOnlyList<WheelPrizeVO> Prizes => Table.Rows;

    /// <summary>In coins.</summary>
    public static int PriceOfTurn => (int)ConfigSystemParam.GetSystemParamIntByName("ChouJiangMoney");
}
