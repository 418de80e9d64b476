namespace Dawnmere.Game;

/// <summary>Mounts. Of several rows for one mount the first counts.</summary>
public static class ConfigHorse
{
    private static readonly Table<ZQInfoVO> Mounts = new();
    private static readonly Table<RideWayVO> RidingStyles = new();

    public static Dictionary<int, ZQInfoVO> ZQInfoDataDic => Mounts.ByKey;

    public static Dictionary<int, RideWayVO> RideWayDataDic => RidingStyles.ByKey;

    public static ZQInfoVO? GetData(int goodsID) => Mounts.Find(goodsID);

    public static Dictionary<int, ZQInfoVO> GetDatas() => Mounts.ByKey;

    public static ZQInfoVO? GetDataByType(int type) => Mounts.Rows.Find(row => row.Type == type);

    /// <summary>Whether this is the first mount with the highest grade of its type.</summary>
    public static bool IsTopRank(int goodsID) => GetData(goodsID) is { } row &&
        Mounts.Rows.Where(other => other.Type == row.Type)
            .MaxBy(static other => ConfigGoods.GetGoodsXmlNodeByID(other.GoodsID)?.SuitID)?.GoodsID == goodsID;

    /// <summary>Loads the mounts now.</summary>
    public static void PreCacheZQInfoNodes() => Mounts.Load();

    public static RideWayVO? GetRideWayVObyGoodsID(int goodsID) => RidingStyles.Find(goodsID);
}
