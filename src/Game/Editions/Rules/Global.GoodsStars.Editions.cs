namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int GetQualityByGoodsData(GoodsData goods) => GetGoodsStarNumByGoodsData(goods);
}
