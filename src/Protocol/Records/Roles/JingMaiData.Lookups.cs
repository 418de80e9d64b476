namespace Server.Data;

public partial class JingMaiData
{
    /// <summary>The meridian that carries an essence item, -1 when none does.</summary>
    public static int IsEquiped(JingMaiData? data, GoodsData goods)
    {
        foreach (var (tab, meridian) in data?.jingMaiDic ?? [])
            if (meridian.JingYuanData?.Id == goods.Id)
                return tab;
        return -1;
    }

    /// <summary>Finds the first meridian that carries an essence of the given kind.</summary>
    public static bool IsEquipedByGood(JingMaiData? data, int goodsId, out GoodsData? goods, out int position)
    {
        foreach (var (tab, meridian) in data?.jingMaiDic ?? [])
        {
            if (meridian.JingYuanData is not { } essence || essence.GoodsID != goodsId) continue;
            goods = essence;
            position = tab;
            return true;
        }
        goods = null;
        position = -1;
        return false;
    }

    /// <summary>The essence that a meridian carries.</summary>
    public static bool IsEquiped(JingMaiData? data, int position, out GoodsData? goods)
    {
        goods = data?.jingMaiDic?.GetValueOrDefault(position)?.JingYuanData;
        if (goods is { GoodsID: not 0 }) return true;
        goods = null;
        return false;
    }
}

public partial class JingMaiTabData
{
    /// <summary>The item a battle scheme uses; an empty one takes its place when the scheme has none.</summary>
    public GoodsData GetUseGoodsDataByFAID(int scheme)
    {
        if (ChuZhanFAData.TryGetValue(scheme, out var goods)) return goods;
        OBDebug.LogError($"The meridian has no item for this battle scheme!chuzhanFAID : {scheme}");
        return ChuZhanFAData[scheme] = new GoodsData();
    }
}
