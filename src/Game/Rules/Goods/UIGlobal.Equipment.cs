namespace Dawnmere.Game;

// Equipment slots. Upgrades belong to the slot and stay when the player changes the item.
public static partial class UIGlobal
{
    private const int ClothSlot = 5, WeaponSlot = 0;

    public static Dictionary<int, RoleEquipData> RoleEquipPartDataDic(RoleDataMini role) => (role.RoleEquipPartDataDic ?? []).ToDictionary(
        static part => part.Key, static part => new RoleEquipData { nCategory = part.Key, byForge_lv = part.Value });

    public static RoleEquipData? GetRoleEquipDataByEquipType(GoodsData goods) =>
        GetRoleEquipDataByEquipType(goods, Global.Data.roleData?.roleEquipPartDataDic);

    public static RoleEquipData? GetRoleEquipDataByEquipType(GoodsData goods, Dictionary<int, RoleEquipData>? parts)
    {
        var row = ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID);
        return Global.IsItemCategoriesForNormalEquip(row, false) || Global.IsItemCategoriesForHorseEquip(row)
            || Global.IsItemCategoriesForShengWangEquip(row)
            ? parts?.GetValueOrDefault(GetSlot((ItemCategories)row!.Categoriy, goods.BagIndex != 0))
            : null;
    }

    /// <summary>Returns the model code of the first worn item in the list; -1 if none. The category only decides whether there is a code at
    /// all.</summary>
    public static int FindEquipCode(List<GoodsData>? goodsList, int category)
    {
        if (goodsList == null || category is not (>= 0 and <= 4 or >= 7 and <= 21))
            return -1;
        foreach (var goods in goodsList)
            if (goods.Using > 0 && ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID) is { } row)
                return row.EquipCode;
        return -1;
    }

    /// <summary>Adds the default weapon of the occupation if the character has no weapon or only a shield. Also adds the names of the model
    /// nodes that hold it, outside and inside of safe zones.</summary>
    public static void ProcessNoWeapon(List<GoodsData>? weapons, List<string> emptyNames, List<string> safeEmptyNames, int occupation)
    {
        if (weapons == null || weapons.Exists(static worn => Global.GetCategoriyByGoodsID(worn.GoodsID) != (int)ItemCategories.WuQi_Dun) ||
            ConfigSystemParam.GetSystemParamIntArrayByName("MoRenWuQi") is not { } plain || (uint)occupation >= (uint)plain.Length)
            return;
        var goods = new GoodsData { GoodsID = plain[occupation], Using = 1 };
        weapons.Add(goods);
        if (ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID) is not { } row
            || Global.FindHoldingPoints(row, goods.BagIndex, occupation) is not var (outside, safe))
            return;
        safeEmptyNames.Add(safe);
        emptyNames.Add(outside);
    }

    private static int GetSlot(ItemCategories category, bool isSecond) => category switch
    {
        ItemCategories.TouKui => 6,
        ItemCategories.KaiJia => ClothSlot,
        ItemCategories.Bracelet => isSecond ? 7 : 2,
        ItemCategories.XueZi => 9,
        ItemCategories.XiangLian => 1,
        ItemCategories.JieZhi => isSecond ? 8 : 3,
        ItemCategories.YaoDai => 4,
        >= ItemCategories.ShengWangYaoDai and <= ItemCategories.ShengWangDouPeng => category - ItemCategories.ShengWangYaoDai + 20,
        >= ItemCategories.HorseEquip_XiangQuan and <= ItemCategories.HorseEquip_ShouTi =>
            category - ItemCategories.HorseEquip_XiangQuan + 110,
        _ => WeaponSlot,
    };
}
