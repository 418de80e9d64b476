namespace Dawnmere.Game;

/// <summary>Prices of items in auctions.</summary>
public static class AuctionHouseGoodsConfig
{
    private static readonly Table<Data> Prices = new();

    public static Dictionary<int, Data> GetDatas() => Prices.ByKey;

    [Table("Auction/AuctionGoods", "AuctionGoods", Key = "GoodsID")]
    public sealed class Data : XmlRow
    {
        [Column("GoodsID"), ForeignKey("Goods")] public int ID;
        [Column("Rise")] public int Increment; // increase of each bid
        [Column("OriginalCost")] public int Min; // starting price
        [Column("FixedCost")] public int Max; // price that ends the auction at once
    }
}
