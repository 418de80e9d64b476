namespace ZaVidaRideva.GameEngine.Logic;

// Who can use an item, and how much room the bag has.
public static partial class Global
{
    private const int WrongSexTextId = 619261, WrongOccupationTextId = 619262;

    /// <summary>Whether a character of this sex can use an item.</summary>
    /// <param name="toSex">Sex that the item is for; below 0 for both.</param>
    /// <param name="sex">-1 for the leader's.</param>
    public static bool CanUseGoodsBySex(int toSex, bool hint, int sex = -1)
    {
        if (toSex < 0 || toSex == (sex == -1 ? Data.roleData?.RoleSex ?? -1 : sex))
            return true;
        if (hint)
            Super.HintMainText(LangVO.GetContent(WrongSexTextId));
        return false;
    }

    public static bool CanUseGoodsBySex(GoodVO row, bool hint, int sex = -1) => CanUseGoodsBySex(row.ToSex, hint, sex);

    /// <summary>Whether the occupations of the leader allow him to wear the item.</summary>
    public static bool CanUseEquip(GoodVO row, bool showError) => CanLeaderUse(row.ToOccupation, showError);

    public static bool CanUseGoodsByOcc(GoodVO row, bool hint, int occupation = -1)
    {
        if (CanUseEquip(row, false))
            return true;
        if (hint)
            Super.HintMainText(LangVO.GetContent(WrongOccupationTextId));
        return false;
    }

    public static bool CanUseGoodsByOcc(int toOccupation, bool hint, int occupation = -1) => CanLeaderUse(toOccupation, false);

    /// <summary>Returns the two occupations other than the leader's original one.</summary>
    public static int[] GetRoleViceOccArray() => ViceOccUtils.GetRoleOriginalOcc() switch
    {
        OccType.Warrior => [OccType.Magician, OccType.Bow],
        OccType.Magician => [OccType.Warrior, OccType.Bow],
        _ => [OccType.Warrior, OccType.Magician],
    };

    public static int GetTotalMaxBagGridCount() => Data.roleData?.BagNum ?? 0;

    public static bool IsBagFull() =>
        Data.roleData is { GoodsDataList: not null } role && CarriedItems.Count(static goods => goods.Using < 1) >= role.BagNum;

    /// <summary>Whether the bag has a stack of this item with room for one more.</summary>
    public static bool CanStackInBag(int goodsID) =>
        ConfigGoods.GetGoodsXmlNodeByID(goodsID) is { } row
            && CarriedItems.Any(goods => goods.GoodsID == goodsID && goods.Using < 1 && goods.GCount < row.GridNum);

    public static int GetBaoGuoSpaceCount() =>
        GetTotalMaxBagGridCount() - CarriedItems.Count(static goods => goods is { Using: < 1, GCount: > 0 });

    private static bool CanLeaderUse(int occupation, bool showError)
    {
        if (occupation < 0 || occupation == ViceOccUtils.GetRoleOriginalOcc())
            return true;
        var others = GetRoleViceOccArray();
        return GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ViceOccFirstEquipSuit, showError) && occupation == others[0] ||
            GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ViceOccSecondEquipSuit, showError) && occupation == others[1];
    }
}
