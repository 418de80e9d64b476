namespace Server.Data;

public partial class JingMaiData
{
    /// <summary>Returns the meridian with an essence item; -1 if there is none.</summary>
    public static int IsEquiped(JingMaiData? data, GoodsData goods)
    {
        foreach (var (tab, meridian) in data?.jingMaiDic ?? [])
            if (meridian.JingYuanData?.Id == goods.Id)
                return tab;
        return -1;
    }

    /// <summary>Finds the first meridian with an essence item of a kind.</summary>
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

    /// <summary>Finds the essence item in a meridian.</summary>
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
    /// <summary>Returns the item in a battle scheme. If there is none, logs an error and adds an empty one.</summary>
    public GoodsData GetUseGoodsDataByFAID(int scheme)
    {
        if (ChuZhanFAData.TryGetValue(scheme, out var goods)) return goods;
        OBDebug.LogError($"The meridian has no item for this battle scheme!chuzhanFAID : {scheme}");
        return ChuZhanFAData[scheme] = new GoodsData();
    }
}
