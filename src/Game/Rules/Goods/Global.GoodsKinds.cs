namespace ZaVidaRideva.GameEngine.Logic;

// Categories and slots of items. An item without a table row has no category.
public static partial class Global
{
    public static int GetGoodsCatetoriy(int goodsID) => GetCategoriyByGoodsID(goodsID);

    public static int GetCategoriyByGoodsID(int goodsID) => ConfigGoods.GetGoodsXmlNodeByID(goodsID)?.Categoriy ?? -1;

    public static bool IsEquip(int goodsID) =>
        IsCategoryBetween(GetCategoriyByGoodsID(goodsID), ItemCategories.TouKui, ItemCategories.EquipMax);

    /// <summary>Whether the item belongs to the normal equipment, from the helmet to the belt.</summary>
    /// <param name="isHaveShenJieZhanYin">Whether seals count as well.</param>
    public static bool IsItemCategoriesForNormalEquip(int goodsID, bool isHaveShenJieZhanYin) =>
        IsItemCategoriesForNormalEquip(ConfigGoods.GetGoodsXmlNodeByID(goodsID), isHaveShenJieZhanYin);

    public static bool IsItemCategoriesForNormalEquip(GoodVO? row, bool isHaveShenJieZhanYin) =>
        IsCategoryBetween(row, ItemCategories.TouKui, isHaveShenJieZhanYin ? ItemCategories.EquipMax : ItemCategories.YaoDai);

    public static bool IsItemCategoriesForHorseEquip(int goodsID, bool isCategoriy = false) => IsCategoryBetween(
        isCategoriy ? goodsID : GetCategoriyByGoodsID(goodsID), ItemCategories.HorseEquip_XiangQuan, ItemCategories.HorseEquip_LiuSu);

    public static bool IsItemCategoriesForHorseEquip(GoodVO? row) =>
        IsCategoryBetween(row, ItemCategories.HorseEquip_XiangQuan, ItemCategories.HorseEquip_LiuSu);

    public static bool IsItemCategoriesForHorse(int goodsID) => IsItemCategoriesForHorse(ConfigGoods.GetGoodsXmlNodeByID(goodsID));

    public static bool IsItemCategoriesForHorse(GoodVO? row) => IsCategoryBetween(row, ItemCategories.Horse_Land, ItemCategories.Horse_Fly);

    public static bool IsItemCategoriesForShengWangEquip(int goodsID) =>
        IsItemCategoriesForShengWangEquip(ConfigGoods.GetGoodsXmlNodeByID(goodsID));

    public static bool IsItemCategoriesForShengWangEquip(GoodVO? row) =>
        IsCategoryBetween(row, ItemCategories.ShengWangYaoDai, ItemCategories.ShengWangDouPeng);

    public static bool IsItemCategoriesForJingYuan(GoodVO? row, GoodsData? goods = null) =>
        (row ?? ConfigGoods.GetGoodsXmlNodeByID(goods?.GoodsID ?? 0))?.Categoriy == (int)ItemCategories.JingYuan;

    public static bool IsItemCategoriesForJingYuan(int goodsID) => GetCategoriyByGoodsID(goodsID) == (int)ItemCategories.JingYuan;

    public static WeaponStates GetWeaponStates(int categoriy) => (ItemCategories)categoriy switch
    {
        ItemCategories.WuQi_Jian => WeaponStates.J,
        ItemCategories.WuQi_Zhang or ItemCategories.WuQi_Gun => WeaponStates.Zh,
        ItemCategories.WuQi_Shan => WeaponStates.Sh,
        _ => WeaponStates.D,
    };

    /// <summary>Returns how a character holds his weapon. The first weapon in the list decides, also if it is a fashion.</summary>
    public static WeaponStates CalcWeaponState(List<GoodsData>? weapons)
    {
        foreach (var goods in weapons ?? [])
        {
            var category = GetCategoriyByGoodsID(goods.GoodsID);
            if (IsCategoryBetween(category, ItemCategories.EquipWeaponMin, ItemCategories.EquipWeaponMax))
                return GetWeaponStates(category);
            if (category != (int)ItemCategories.ShiZhuang_Weapon ||
                ConfigShiZhuang.GetShiZhuangVOByGoodsIDForLeader(goods.GoodsID) is not { Categoriy.Length: > 0 } fashion)
                continue;
            var categories = fashion.Categoriy.Split(',');
            var place = fashion.GoodsIDList.IndexOf(goods.GoodsID);
            return GetWeaponStates(SafeConvertToInt32(categories[(uint)place < (uint)categories.Length ? place : 0]));
        }
        return WeaponStates.D;
    }

    /// <summary>Returns the place in the equipment grid; -1 if none. If two places fit, the item itself remembers which one.</summary>
    public static int GetEquipPositionMySelf(GoodsData goods) =>
        GetEquipPositionMySelf(goods, ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID));

    public static int GetEquipPositionMySelf(GoodsData goods, GoodVO? row)
    {
        if (row == null)
            return -1;
        var slots = ConfigEquipSlotInfo.Instance.DictEquipSlotInfoVOCfg.Values
            .Where(slot => slot.Type == goods.UsingType && ConfigEquipSlotInfo.Accepts(slot, row.Categoriy)).ToList();
        return slots switch
        {
            [var only] => only.EquipGridIndex,
            [var first, var second] => (goods.BagIndex == 0 ? first : second).EquipGridIndex,
            _ => -1,
        };
    }

    private static bool IsCategoryBetween(GoodVO? row, ItemCategories first, ItemCategories last) =>
        row != null && IsCategoryBetween(row.Categoriy, first, last);

    private static bool IsCategoryBetween(int category, ItemCategories first, ItemCategories last) =>
        (int)first <= category && category <= (int)last;
}
