namespace Dawnmere.Game;

/// <summary>Items that an event adds to the auction house.</summary>
public static class AuctionHouseAwardConfig
{
    private static readonly Table<Data> Awards = new();

    /// <summary>The items by event and monster.</summary>
    public static Dictionary<int, Dictionary<int, Data>> GetDatas() => Awards.GetDerived(static rows => rows.GroupBy(static row => row.Type)
        .ToDictionary(static type => type.Key, static type => type.DistinctBy(static row => row.MonsterID)
            .ToDictionary(static row => row.MonsterID)));

    /// <summary>Returns the first row of an event.</summary>
    public static Data? GetData(int type) => Awards.Rows.Find(row => row.Type == type);

    public static Data? GetData(int type, int monsterID) => GetDatas().GetValueOrDefault(type)?.GetValueOrDefault(monsterID);

    public static bool GetAuctionIsOpen(int type, int monsterID) => GetData(type, monsterID)?.IsOpen == 1;

    [Table("Auction/AuctionHouse", "AuctionHouse", Key = "Event MonstersID")]
    public sealed class Data : XmlRow
    {
        [Column("Event")] public int Type;
        [Column("Preview", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true)] public List<string[]> GoodsAwards = [];
        [Column("MonstersID"), ForeignKey("Monsters")] public int MonsterID;
        [Column("Describe")] public string Desc = "";
        [Column] public string Icon = "";
        [Column] public string Name = "";
        [Column] public int AuctionType;
        [Column] public int IsOpen;
        [Column] public int ShowType;

        protected override void Complete(XElement element)
        {
            GoodsAwards = [.. element.GetAttributeStr("Preview").Split('|').Select(static entry => entry.Split(','))];
            Desc = Desc.Replace("/n", "\r\n");
        }
    }
}
