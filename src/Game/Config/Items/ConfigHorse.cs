namespace Dawnmere.Game;

/// <summary>The mounts that roles can ride. The first row of a mount counts.</summary>
public static class ConfigHorse
{
    private static readonly Table<ZQInfoVO> Mounts = new();
    private static readonly Table<RideWayVO> Ways = new();

    public static Dictionary<int, ZQInfoVO> ZQInfoDataDic => Mounts.ByKey;

    public static Dictionary<int, RideWayVO> RideWayDataDic => Ways.ByKey;

    public static ZQInfoVO? GetData(int goodsID) => Mounts.Find(goodsID);

    public static RideWayVO? GetRideWayVObyGoodsID(int goodsID) => Ways.Find(goodsID);
}
