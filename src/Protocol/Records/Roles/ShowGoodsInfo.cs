namespace Server.Data;

public partial class ShowGoodsInfo
{
    /// <summary>An item of the same kind, to be shown like one of the player's own.</summary>
    public GoodsData ToGoodsData(int defaultUse) => new() { GoodsID = GoodsID, Using = defaultUse };

    public static List<GoodsData> ToGoodsDataList(List<ShowGoodsInfo>? shown, int defaultUse) =>
        (shown ?? []).ConvertAll(goods => goods.ToGoodsData(defaultUse));
}
