namespace Server.Data;

/// <remarks>Places in a scheme are counted from 1.</remarks>
public partial class MS_CZStoneInfo
{
    public GoodsData? GetGoodsData(long id) => GoodsDataList?.Find(goods => goods.Id == id);

    /// <summary>The place of a stone in a scheme, -1 when it is not in it.</summary>
    public static int IsEquiped(MS_CZStoneInfo? data, int scheme, GoodsData goods)
    {
        var index = StonesInScheme(data, scheme).IndexOf(goods.Id);
        return index < 0 ? -1 : index + 1;
    }

    /// <summary>Finds the first stone of the given kind in a scheme.</summary>
    public static bool IsEquipedByGood(
        MS_CZStoneInfo? data, int scheme, int goodsId, out GoodsData? goods, out int position)
    {
        var stones = StonesInScheme(data, scheme);
        for (var i = 0; i < stones.Count; i++)
        {
            goods = data!.GetGoodsData(stones[i]);
            if (goods?.GoodsID != goodsId) continue;
            position = i + 1;
            return true;
        }
        goods = null;
        position = -1;
        return false;
    }

    /// <summary>Whether a place in a scheme is taken, and by which stone as far as it is known.</summary>
    public static bool IsEquiped(MS_CZStoneInfo? data, int position, int scheme, out GoodsData? goods)
    {
        var id = StonesInScheme(data, scheme).ElementAtOrDefault(position - 1);
        goods = id > 0 ? data!.GetGoodsData(id) : null;
        return id > 0;
    }

    private static List<long> StonesInScheme(MS_CZStoneInfo? data, int scheme) =>
        data?.GoodsUsingList?.GetValueOrDefault(scheme) ?? [];
}
