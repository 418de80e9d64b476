namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Creates an item as a reward would contain it. Scripts use this name.</summary>
    public static GoodsData GetDummyGoodsDataEx(int goodsID, int forgeLevel, int appendPropLev, int excellenceInfo, int lucky, int binding,
        int gcount, int zhuanSheng, int startTime, int endTime) =>
        GetDummyGoodsDataOb(goodsID, forgeLevel, appendPropLev, excellenceInfo, lucky, binding, gcount, zhuanSheng, startTime, endTime);
}
