namespace Dawnmere.Game;

/// <summary>The mounts that roles can ride. The first row of a mount counts.</summary>
public static class ConfigHorse
{
    public static readonly Dictionary<int, ZQInfoVO> ZQInfoDic = [];
    public static readonly Dictionary<int, RideWayVO> RideWayDic = [];

    public static void PreCacheHorseNodes()
    {
        XmlTable.Load("Config/ZQInfo.xml", Consts.GAME_RES_NAME, static (text, xmlName, resName) =>
            XmlTable.Fill<ZQInfoVO>(text, "Info", xmlName, resName, static row => ZQInfoDic.TryAdd(row.ID, row)));
        XmlTable.Load("Config/ZuoQiQiCheng.xml", Consts.GAME_RES_NAME, static (text, xmlName, resName) =>
            XmlTable.Fill<RideWayVO>(text, "RideWay", xmlName, resName, static row => RideWayDic.TryAdd(row.GoodsID, row)));
    }

    public static ZQInfoVO? GetData(int goodsID) => Loaded(ZQInfoDic).GetValueOrDefault(goodsID);

    public static RideWayVO? GetRideWayVObyGoodsID(int goodsID) => Loaded(RideWayDic).GetValueOrDefault(goodsID);

    private static Dictionary<int, T> Loaded<T>(Dictionary<int, T> rows)
    {
        if (rows.Count == 0)
            PreCacheHorseNodes();
        return rows;
    }
}
