namespace Server.Data;

public partial class ShowGoodsInfo
{
    /// <summary>Creates an item of the same kind, for panels that show items.</summary>
    public GoodsData ToGoodsData(int defaultUse) => new() { GoodsID = GoodsID, Using = defaultUse };

    public static List<GoodsData> ToGoodsDataList(List<ShowGoodsInfo>? shown, int defaultUse) =>
        (shown ?? []).ConvertAll(goods => goods.ToGoodsData(defaultUse));
}
