namespace ZaVidaRideva.GameEngine.Logic;

// The leader's items: where they are, and how many. They are spread over many lists; a missing list is empty.
public static partial class Global
{
    /// <summary>Number of items of one kind, by their stars.</summary>
    public class GoodsCount
    {
        public int[] Count = new int[ConfigSystemParam.EquipStarMax + 1];
    }

    private const int WarehouseSite = 1, SoldSite = 2;

    /// <summary>What the leader wears or has in his bag, without the items of the same list that are in the warehouse or were just
    /// sold.</summary>
    private static IEnumerable<GoodsData> CarriedItems =>
        (Data.roleData?.GoodsDataList ?? []).Where(static goods => goods?.Site is not (WarehouseSite or SoldSite));

    public static List<GoodsData> GetGoodsDataAll() => Data.roleData is not { } role
        ? []
        :
        [
            .. CarriedItems,
            .. role.ViceOccData?.ViceGoods ?? [],
            .. role._MS_CZStoneInfo?.GoodsDataList ?? [],
            .. role.MingWenBagGoodsList ?? [],
            .. role.RoleGodEquips.Values.SelectMany(static goods => goods),
        ];

    public static List<GoodsData> GetTotalGoodsByID(int goodsID, bool countUsing, int star) => GetGoodsDataAll().FindAll(goods =>
        goods?.GoodsID == goodsID && IsCounted(goods, countUsing) && (star < 1 || Super.GetEquipStar(goods) == star));

    public static int GetTotalGoodsCountByID(int goodsID, bool countUsing, int star) =>
        SumCount(GetTotalGoodsByID(goodsID, countUsing, star), goodsID);

    public static int GetTotalGoodsGuardClipCountByID(int goodsID) => SumCount(Data.roleData?.GuardFragmentDataList, goodsID);

    public static int GetTotalByHorse(int goodsID) => SumCount(Data.roleData?.HorseDataList, goodsID);

    public static int GetTotalGoodsCount(int goodsID) =>
        GetTotalGoodsCountByID(goodsID, true, 0) + GetTotalGoodsGuardClipCountByID(goodsID) + GetTotalByHorse(goodsID);

    public static int GetTotalGoodsCount(int goodsID, int star, Dictionary<int, GoodsCount>? counts) =>
        counts != null && counts.TryGetValue(goodsID, out var count) ? count.Count[GetCountIndex(count, star)] : 0;

    public static Dictionary<int, GoodsCount> GetTotalGoodsCountDict(bool countUsing, bool byStar) =>
        GetTotalGoodsCountDict(GetGoodsDataAll(), countUsing, byStar);

    /// <summary>Counts all kinds of items at once.</summary>
    public static Dictionary<int, GoodsCount> GetTotalGoodsCountDict(List<GoodsData>? goodsList, bool countUsing, bool byStar)
    {
        var counts = new Dictionary<int, GoodsCount>();
        foreach (var goods in goodsList ?? [])
        {
            if (!IsCounted(goods, countUsing))
                continue;
            if (!counts.TryGetValue(goods.GoodsID, out var count))
                counts[goods.GoodsID] = count = new GoodsCount();
            count.Count[byStar ? GetCountIndex(count, Super.GetEquipStar(goods)) : 0] += goods.GCount;
        }
        return counts;
    }

    /// <summary>Returns the equipment that the leader and his pet wear, by item id. The next call changes the same dictionary.</summary>
    public static Dictionary<long, GoodsData>? GetUsingGoodsDataList()
    {
        if (Data.roleData?.GoodsDataList is not { } bag)
            return null;
        var wornItems = Super.GData.RoleUsingGoodsDataList;
        wornItems.Clear();
        foreach (var goods in bag.Concat(Data.equipPet ?? []))
            if (goods is { Using: > 0 })
                wornItems[goods.Id] = goods;
        return wornItems;
    }

    /// <summary>Computes the combat power of all equipment when the character enters the world.</summary>
    public static void InitGoodsDataListZhanLi()
    {
        if (Data.roleData is not { } role)
            return;
        if (ConfigSystemParam.GetSystemParamByName(ConfigSystemParam.ZBDuiBiCategoriy) != null)
            ComputeCombatPower((role.GoodsDataList ?? []).Where(static goods =>
                ConfigSystemParam.IsConfigByPZTypeCategoriys(ConfigSystemParam.ZBDuiBiCategoriy, GetCategoriyByGoodsID(goods.GoodsID))));
        ComputeCombatPower(role.BaoKuDic?.Values.SelectMany(static goods => goods));
        ComputeCombatPower(role.HeroEquipList);
        ComputeCombatPower(role.RoleGodEquips.Values.SelectMany(static goods => goods));
        ComputeCombatPower(role.XinFaZhuangBeiList);

        static void ComputeCombatPower(IEnumerable<GoodsData>? equipment)
        {
            foreach (var goods in equipment ?? [])
                goods.ZhangLiZhi = ZhanLiMgr_Proxy.GetZhanLiByGoods(goods, null);
        }
    }

    private static bool IsCounted(GoodsData goods, bool countUsing) => (countUsing || goods.Using < 1) && !IsGoodsTimeOver(goods);

    private static int SumCount(List<GoodsData>? list, int goodsID)
    {
        var sum = 0;
        foreach (var goods in list ?? [])
            if (goods?.GoodsID == goodsID)
                sum += goods.GCount;
        return sum;
    }

    /// <summary>Higher star counts than the game knows count as the highest.</summary>
    private static int GetCountIndex(GoodsCount count, int star) => Math.Clamp(star, 0, count.Count.Length - 1);
}
