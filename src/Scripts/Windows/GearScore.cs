namespace Dawnmere.Scripts.Windows;

/// <summary>Compares gear: finds upgrades for the hero and items that he can sell.</summary>
internal static class GearScore
{
    /// <summary>Returns the gear in the bag that the hero no longer needs and can sell: he has the level for it, and it is no upgrade.
    /// Companions and wings are never returned.</summary>
    public static List<GoodsData> FindOldGear() => [.. GoodsInfo.SlotsOf(GoodsInfo.InBag).OfType<GoodsData>().Where(static item =>
        ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { SaleStatus: GoodsInfo.Sellable } row
            && row.ToLevel <= Global.Data.roleData!.Level
        && GoodsInfo.EquipSlotOf(row) is not (null or GoodsInfo.Companion or GoodsInfo.Wings) && !IsUpgrade(row, item))];

    /// <summary>Whether the hero can equip the item now and would be stronger with it. An item that lowers his attack is never an
    /// upgrade.</summary>
    /// <param name="item">The item itself, to include its affixes.</param>
    public static bool IsUpgrade(GoodVO row, GoodsData? item = null) => GoodsInfo.EquipSlotOf(row) is { } slot
        && Global.Data.roleData!.Level >= row.ToLevel && Global.CanUseGoodsByOcc(row, hint: false)
        && GainOf(slot, row, item, WeightOf) > 0 && GainOf(slot, row, item, AttackWeightOf) >= 0;

    /// <summary>Change in power if the item replaces the one in this slot.</summary>
    private static double GainOf(int slot, GoodVO row, GoodsData? item, Func<int, int> weightOf)
    {
        var worn = GoodsInfo.FindWorn(slot);
        var other = ConfigGoods.GetGoodsXmlNodeByID(worn?.GoodsID ?? 0);
        var gain = PowerOf(row, item, weightOf) - (other == null ? 0 : PowerOf(other, worn, weightOf));
        // A slightly better item may break a gear set, which depends on the quality of its pieces.
        return gain + SetBonusChange(slot, row, other).Sum(change => change.Value * weightOf(change.Key));
    }

    /// <summary>Power of an item: the weighted sum of its stats.</summary>
    private static double PowerOf(GoodVO row, GoodsData? item, Func<int, int> weightOf) =>
        ExtPropIndexes.GetPropValues(row.EquipProps, Global.Data.roleData!.Occupation).Sum(value => value.Max * weightOf(value.ID))
        + (item?.ExcellenceList ?? []).Sum(affix => affix.AttrValue * weightOf(affix.AttrID));

    /// <summary>Change of the set bonuses if `piece` replaces `worn`, by stat.</summary>
    public static Dictionary<int, double> SetBonusChange(int slot, GoodVO piece, GoodVO? worn)
    {
        var changes = new Dictionary<int, double>();
        if (piece.GoodsQuality == worn?.GoodsQuality)
            return changes;
        foreach (var (quality, set) in ConfigTaoZhuang.TaoZhuangVODic)
        {
            var others = (Global.Data.roleData!.GoodsDataList ?? []).Count(item => item.Using > 0 && IsInOtherSlot(item, slot, quality));
            var countAfter = others + (piece.GoodsQuality == quality ? 1 : 0);
            var countBefore = others + (worn?.GoodsQuality == quality ? 1 : 0);
            foreach (var (pieces, bonuses) in set.TaoZhuangProps)
                if (countAfter >= pieces != countBefore >= pieces)
                    foreach (var bonus in bonuses)
                        changes[(int)bonus[0]] = changes.GetValueOrDefault((int)bonus[0]) + (countAfter >= pieces ? bonus[1] : -bonus[1]);
        }
        return changes;
    }

    /// <summary>Whether the item has this quality and belongs to another equipment slot.</summary>
    private static bool IsInOtherSlot(GoodsData item, int slot, int quality) =>
        ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && row.GoodsQuality == quality
        && GoodsInfo.EquipSlotOf(row) is { } otherSlot && otherSlot != slot;

    private static int WeightOf(int attribute) => attribute is ExtPropIndexes.MaxLifeV or ExtPropIndexes.MaxMagicV ? 1 : 16;

    private static int AttackWeightOf(int attribute) =>
        attribute is ExtPropIndexes.MinAttack or ExtPropIndexes.MinMAttack or ExtPropIndexes.MinDAttack or ExtPropIndexes.AddAttack ? 1 : 0;

    /// <summary>Returns the best item of this kind in the bag if it is an upgrade. For a mount it must be better than the last one that was
    /// ridden; a pet counts if none is out. Else null.</summary>
    public static GoodsData? FindUpgrade(GoodVO row) => row.Categoriy switch
    {
        GoodsInfo.Mount => IsBetterMount(row) ? GoodsInfo.FindInBag(row.ID) : null,
        GoodsInfo.Pet => Global.Data.roleData!.Level >= row.ToLevel && Global.Data.GameScene?.Leader is { Pet: null }
            ? GoodsInfo.FindInBag(row.ID) : null,
        _ => FindBestUpgrade(other => other.ID == row.ID),
    };

    /// <summary>Returns the best upgrade for an equipment slot in the bag, or null.</summary>
    public static GoodsData? FindUpgrade(int slot) => FindBestUpgrade(row => GoodsInfo.EquipSlotOf(row) == slot);

    private static GoodsData? FindBestUpgrade(Func<GoodVO, bool> isCandidate) => GoodsInfo.SlotsOf(GoodsInfo.InBag)
        .Where(item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { } row && isCandidate(row) && IsUpgrade(row, item))
        .MaxBy(static item => PowerOf(ConfigGoods.GetGoodsXmlNodeByID(item!.GoodsID)!, item, WeightOf));

    private static bool IsBetterMount(GoodVO row) => Global.Data.roleData is { } role && role.Level >= row.ToLevel
        && !(ConfigGoods.GetGoodsXmlNodeByID(role.LastHorseID) is { } last && last.GoodsQuality >= row.GoodsQuality);
}
