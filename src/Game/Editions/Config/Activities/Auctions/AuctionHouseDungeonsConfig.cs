namespace Dawnmere.Game;

/// <summary>Conditions under which an event adds items to the auction house.</summary>
public static class AuctionHouseDungeonsConfig
{
    private static readonly Table<Data> Drops = new();

    public static Dictionary<int, List<Data>> GetDatas() => Drops.GroupBy(static row => row.Type);

    /// <summary>Returns the row with the smallest parameter. Of equal ones the last counts.</summary>
    public static Data? GetMinData(int type) =>
        GetDatas().GetValueOrDefault(type)?.AsEnumerable().Reverse().MinBy(static row => row.Parameter1);

    [Table("Auction/AuctionDrop", "AuctionDrop", Key = "")]
    public sealed class Data : XmlRow
    {
        [Column("Event")] public int Type;
        [Column] public int Parameter1;
    }
}
