namespace Dawnmere.Game;

/// <summary>What it takes for an event to drop into the auction house.</summary>
public static class AuctionHouseDungeonsConfig
{
    private static readonly Table<Data> Drops = new();

    public static Dictionary<int, List<Data>> GetDatas() => Drops.GroupBy(static row => row.Type);

    /// <summary>The row with the smallest parameter; of equal ones the last.</summary>
    public static Data? GetMinData(int type) => GetDatas().GetValueOrDefault(type)?.AsEnumerable().Reverse().MinBy(static row => row.Parameter1);

    [Table("Auction/AuctionDrop", "AuctionDrop", Key = "")]
    public sealed class Data : XmlRow
    {
        [Column("Event")] public int Type;
        [Column] public int Parameter1;
    }
}
