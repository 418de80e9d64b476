namespace Dawnmere.Scripts.Windows;

/// <summary>Which gear would make the hero stronger, and what he can spare.</summary>
internal static class GearScore
{
    /// <summary>Gear in the bag that would not make the hero stronger, though he is old enough for it. Companions and wings are dear to him for other reasons.</summary>
    public static List<GoodsData> FindOldGear() => [.. GoodsInfo.SlotsOf(GoodsInfo.InBag).OfType<GoodsData>().Where(static item =>
        ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { SaleStatus: GoodsInfo.Sellable } row && row.ToLevel <= Global.Data.roleData!.Level
        && GoodsInfo.EquipSlotOf(row) is not (null or GoodsInfo.Companion or GoodsInfo.Wings) && !IsUpgrade(row, item))];

    /// <summary>Whether the hero may wear it now, and would be stronger for it. Nothing makes up for a weaker attack.</summary>
    /// <param name="item">This very piece of it, whose stars count too.</param>
    public static bool IsUpgrade(GoodVO row, GoodsData? item = null) => GoodsInfo.EquipSlotOf(row) is { } place
        && Global.Data.roleData!.Level >= row.ToLevel && Global.CanUseGoodsByOcc(row, hint: false)
        && GainOf(place, row, item, WeightOf) > 0 && GainOf(place, row, item, AttackWeightOf) >= 0;

    /// <summary>What he gains who wears it in the place of what he has there.</summary>
    private static double GainOf(int place, GoodVO row, GoodsData? item, Func<int, int> weightOf)
    {
        var worn = GoodsInfo.FindWorn(place);
        var other = ConfigGoods.GetGoodsXmlNodeByID(worn?.GoodsID ?? 0);
        var gain = PowerOf(row, item, weightOf) - (other == null ? 0 : PowerOf(other, worn, weightOf));
        // One that is a little better may cost a set, which counts the quality alone.
        return gain + SetBonusChange(place, row, other).Sum(change => change.Value * weightOf(change.Key));
    }

    /// <summary>What gear adds to the hero's power: life counts for less than what strikes and protects.</summary>
    private static double PowerOf(GoodVO row, GoodsData? item, Func<int, int> weightOf) =>
        ExtPropIndexes.GetPropValues(row.EquipProps, Global.Data.roleData!.Occupation).Sum(value => value.Max * weightOf(value.ID))
        + (item?.ExcellenceList ?? []).Sum(star => star.AttrValue * weightOf(star.AttrID));

    /// <summary>What the sets give more or less, when he wears this piece at its place and not the one that he has there.</summary>
    public static Dictionary<int, double> SetBonusChange(int place, GoodVO piece, GoodVO? worn)
    {
        var changes = new Dictionary<int, double>();
        if (piece.GoodsQuality == worn?.GoodsQuality)
            return changes;
        foreach (var (quality, set) in ConfigTaoZhuang.TaoZhuangVODic)
        {
            var others = (Global.Data.roleData!.GoodsDataList ?? []).Count(item => item.Using > 0
                && ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is { } row && row.GoodsQuality == quality && GoodsInfo.EquipSlotOf(row) is { } at && at != place);
            var now = others + (piece.GoodsQuality == quality ? 1 : 0);
            var before = others + (worn?.GoodsQuality == quality ? 1 : 0);
            foreach (var (pieces, gains) in set.TaoZhuangProps)
                if (now >= pieces != before >= pieces)
                    foreach (var gain in gains) changes[(int)gain[0]] = changes.GetValueOrDefault((int)gain[0]) + (now >= pieces ? gain[1] : -gain[1]);
        }
        return changes;
    }

    private static int WeightOf(int attribute) => attribute is ExtPropIndexes.MaxLifeV or ExtPropIndexes.MaxMagicV ? 1 : 16;

    private static int AttackWeightOf(int attribute) =>
        attribute is ExtPropIndexes.MinAttack or ExtPropIndexes.MinMAttack or ExtPropIndexes.MinDAttack or ExtPropIndexes.AddAttack ? 1 : 0;

    /// <summary>The piece of a kind in the bag that would make the hero strongest, a finer mount than he has ridden last, or a pet while none follows him;
    /// null when none is better than what he has.</summary>
    public static GoodsData? FindUpgrade(GoodVO row) => row.Categoriy switch
    {
        GoodsInfo.Mount => IsBetterMount(row) ? GoodsInfo.FindInBag(row.ID) : null,
        GoodsInfo.Pet => Global.Data.roleData!.Level >= row.ToLevel && Global.Data.GameScene?.Leader is { Pet: null } ? GoodsInfo.FindInBag(row.ID) : null,
        _ => FindBestUpgrade(other => other.ID == row.ID),
    };

    /// <summary>What lies in the bag and would make the hero strongest at a place of his body; null when nothing beats what he wears there.</summary>
    public static GoodsData? FindUpgrade(int place) => FindBestUpgrade(row => GoodsInfo.EquipSlotOf(row) == place);

    private static GoodsData? FindBestUpgrade(Func<GoodVO, bool> isMeant) => GoodsInfo.SlotsOf(GoodsInfo.InBag)
        .Where(item => ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { } row && isMeant(row) && IsUpgrade(row, item))
        .MaxBy(static item => PowerOf(ConfigGoods.GetGoodsXmlNodeByID(item!.GoodsID)!, item, WeightOf));

    private static bool IsBetterMount(GoodVO row) => Global.Data.roleData is { } role && role.Level >= row.ToLevel
        && !(ConfigGoods.GetGoodsXmlNodeByID(role.LastHorseID) is { } last && last.GoodsQuality >= row.GoodsQuality);
}
