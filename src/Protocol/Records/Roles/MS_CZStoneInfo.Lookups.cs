namespace Server.Data;

/// <remarks>Positions in a scheme begin with 1.</remarks>
public partial class MS_CZStoneInfo
{
    public GoodsData? GetGoodsData(long id) => GoodsDataList?.Find(goods => goods.Id == id);

    /// <summary>Returns the position of a stone in a scheme; -1 if it is not there.</summary>
    public static int IsEquiped(MS_CZStoneInfo? data, int scheme, GoodsData goods)
    {
        var index = StonesInScheme(data, scheme).IndexOf(goods.Id);
        return index < 0 ? -1 : index + 1;
    }

    /// <summary>Finds the first stone of a kind in a scheme.</summary>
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

    /// <summary>Whether a position in a scheme is occupied. The stone is null if its data is missing.</summary>
    public static bool IsEquiped(MS_CZStoneInfo? data, int position, int scheme, out GoodsData? goods)
    {
        var id = StonesInScheme(data, scheme).ElementAtOrDefault(position - 1);
        goods = id > 0 ? data!.GetGoodsData(id) : null;
        return id > 0;
    }

    private static List<long> StonesInScheme(MS_CZStoneInfo? data, int scheme) =>
        data?.GoodsUsingList?.GetValueOrDefault(scheme) ?? [];
}
