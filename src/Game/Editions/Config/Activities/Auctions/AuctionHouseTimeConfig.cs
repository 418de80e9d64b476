namespace Dawnmere.Game;

/// <summary>Start times and durations of auctions.</summary>
public static class AuctionHouseTimeConfig
{
    private static readonly Table<Data> Hours = new();

    public static Dictionary<int, Data> GetDatas() => Hours.ByKey;

    [Table("Auction/AuctionTime", "AuctionTime", Key = "AuctionType")]
    public sealed class Data : XmlRow
    {
        [Column("AuctionType")] public int Type;
        [Column("FromDate"), TimeFormat(TimeFormat.TimeOfDay)] public string StartTime = ""; // times of day separated by |
        [Column("HowLong")] public int Duration;

        /// <summary>The times, split into hours and minutes.</summary>
        public List<string[]> ListHour = [];

        protected internal override void Complete() => ListHour = [.. StartTime.Split('|').Select(static time => time.Split(':'))];
    }
}
