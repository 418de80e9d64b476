using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

// Which items of a character are visible, and where they are attached to the body.
public static partial class Global
{
    private const string RightHandBone = "youshou", LeftHandBone = "zuoshou", ShieldBone = "dun", BackBone = "wing", PetBone = "jingling";
    private const string BattleLookParameter = "BiWuWaiGuan";

    /// <summary>Cache: rows of wing levels by occupation and id.</summary>
    public static readonly Dictionary<int, Dictionary<int, XElement>> WingDict = [];

    // Worn items

    /// <summary>Finds the visible weapon and the shield, each with its places on the body in combat and in safe zones. The weapon of an
    /// outfit comes before the real one.</summary>
    public static void ParseWeaponGoodsDataInfo(List<GoodsData>? goodsList, List<GoodsData> weapons, List<string> emptyNames,
        List<string> safeEmptyNames, int occupation)
    {
        foreach (var weapon in new[] { FindWeapon(goodsList),
            goodsList?.FindLast(static goods => goods is { Using: > 0 }
                && GetCategoriyByGoodsID(goods.GoodsID) == (int)ItemCategories.WuQi_Dun) })
        {
            if (weapon == null || ConfigGoods.GetGoodsXmlNodeByID(weapon.GoodsID) is not { } row
                || FindHoldingPoints(row, weapon.BagIndex, occupation) is not var (combat, safe))
                continue;
            weapons.Add(weapon);
            emptyNames.Add(combat);
            safeEmptyNames.Add(safe);
        }
    }

    /// <summary>Finds the first guardian pet in use.</summary>
    public static void ParseShouHuChongGoodsDataInfo(List<GoodsData>? goodsList, out GoodsData? pet, out string emptyName)
    {
        pet = goodsList?.Find(static goods => goods is { Using: > 0 }
            && (ItemCategories)GetCategoriyByGoodsID(goods.GoodsID) is ItemCategories.ShouHuChong or ItemCategories.ChongWu);
        emptyName = pet == null ? "" : PetBone;
    }

    public static void ParseShouHuChongGoodsDataInfo(GoodsData goods, out GoodsData? pet, out string emptyName) =>
        ParseShouHuChongGoodsDataInfo([goods], out pet, out emptyName);

    /// <summary>Finds the visible wings: an item, or the look of their level. A cloak has a place on the body but no item.</summary>
    public static void ParseWingsGoodsDataInfo(WingData? wing, out GoodsData? goods, out string emptyName, int occupation)
    {
        goods = null;
        emptyName = "";
        if (wing == null)
            return;
        if (wing.Using > 0)
        {
            var id = wing.GoodsId >= 1 ? wing.GoodsId : GetWingXmlNodeByID(wing.WingID, occupation)?.GetAttributeInt("GLGoods", -1) ?? -1;
            if ((ItemCategories)GetCategoriyByGoodsID(id) is not (ItemCategories.ShiZhuang_ChiBang or ItemCategories.ChiBang))
                return;
            goods = new GoodsData { Id = wing.DbID, GoodsID = id, Using = wing.Using };
        }
        emptyName = BackBone;
    }

    public static void ParseWingsGoodsDataInfo(out string emptyName) => emptyName = BackBone;

    public static XElement? GetWingXmlNodeByID(int id, int occupation)
    {
        if (id <= 0)
            return null;
        if (!WingDict.TryGetValue(occupation, out var levels)) WingDict[occupation] = levels = [];
        if (levels.TryGetValue(id, out var known))
            return known;
        var level = GetXElement(GetGameResXml(StrExt.Format("Config/Wing/Wing_{0}.xml", occupation)), "Level", "ID",
            id.ToString(CultureInfo.InvariantCulture));
        return level == null ? null : levels[id] = level;
    }

    // Outfits

    /// <summary>Returns what a character wears, together with its outfit.</summary>
    public static List<GoodsData> GetLastFasionList(List<GoodsData>? roleGoods, GSpriteTypes type, RoleData? role)
    {
        var worn = (roleGoods ?? []).FindAll(static goods => goods is { Using: > 0 }
            && ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID) != null);
        foreach (var category in new[] { ItemCategories.ShiZhuang_Cloth, ItemCategories.ShiZhuang_Weapon })
            if (!worn.Exists(goods => GetCategoriyByGoodsID(goods.GoodsID) == (int)category)
                && FashionOf(category, type, role) is > 0 and var id
                && GetDummyGoodsData(id, 0) is { } fashion)
            {
                fashion.Using = 1;
                worn.Add(fashion);
            }
        return worn;
    }

    /// <summary>Returns the item of the leader's outfit in a category, or -1.</summary>
    public static int GetFashionGoodID(ItemCategories category) =>
        ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(category)?.GoodsID ?? -1;

    /// <summary>Returns the item of a character's outfit in a category, or 0. Other players may hide theirs.</summary>
    public static int GetOhterFashionGoodID(ItemCategories category, List<int>? fashions, bool isLeader, int sex, int occupation)
    {
        foreach (var id in fashions ?? [])
            if (ConfigShiZhuang.GetFshionVOByID(id) is { } fashion && (isLeader || fashion.See == 0)
                && fashion.GetGoodsId(sex, occupation) is var goods && GetCategoriyByGoodsID(goods) == (int)category)
                return goods;
        return 0;
    }

    /// <summary>Returns the wings of a character's outfit, or null.</summary>
    internal static WingData? GetFashionWings(RoleData role, int sex, int occupation)
    {
        const ItemCategories wings = ItemCategories.ShiZhuang_ChiBang;
        var worn = role.FashionDataList is { } own ? ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(wings, own, sex, occupation)
            : ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(wings, role.OtherFashionList ?? [], sex, occupation);
        return worn != null && (worn.See == 0 || role == Data.roleData)
            ? new WingData { Using = 1, GoodsId = worn.GetGoodsId(sex, occupation) } : null;
    }

    /// <summary>Returns the wings that are worn like other equipment, or null.</summary>
    internal static WingData? GetWornWings(List<GoodsData>? goods) =>
        goods?.Find(static item => item.Using > 0 && GetCategoriyByGoodsID(item.GoodsID) == (int)ItemCategories.ChiBang) is { } wings
            ? new WingData { DbID = wings.Id, Using = 1, GoodsId = wings.GoodsID } : null;

    // Looks that replace the worn items

    /// <summary>Returns the plain equipment that other players wear if the player has switched off their effects.</summary>
    public static List<GoodsData> GetHideOutLineWeapon(int occupation, int sex) => CreateWorn(
    [
        SafeConvertToInt32(ParameterFor("TongYiYiFuMoXing", occupation).Split(',').ElementAtOrDefault(sex) ?? ""),
        .. new[] { "TongYiXieZiMoXing", "TongYiHuShuoMoXing", "TongYiWuQiMoXing" }
            .Select(slot => SafeConvertToInt32(ParameterFor(slot, occupation))),
    ]);

    public static List<GoodsData> GetBattleEquipGoodsDataList(int side, int occupation, int sex) =>
        CreateWorn([BattleLook(occupation, sex)?.ElementAtOrDefault(0) ?? 0]);

    public static List<GoodsData> GetBattleWeaponGoodsDataList(int side, int occupation, int sex) =>
        CreateWorn([BattleLook(occupation, sex)?.ElementAtOrDefault(1) ?? 0]);

    public static List<GoodsData>? GetPKKingEquipGoodsDataList(int occupation, int sex) =>
        BattleLook(occupation, sex) is { } look ? CreateWorn(look) : null;

    // The best equipment, for previews of the game

    public static List<GoodsData> GetTopLevelEquipGoodsDataList(int occupation, int equipIndex, int forgeLevel) =>
        occupation is < 0 or > 2 ? []
            : CreateWorn(Enumerable.Range(0, 5).Select(piece => 1000000 + occupation * 10000 + equipIndex + piece * 100), forgeLevel);

    public static List<GoodsData> GetTopLevelWeaponGoodsData(int occupation, int equipIndex, int forgeLevel)
    {
        (int Goods, int Bag)[] weapons = (occupation, FakeEquipsIndex) switch
        {
            (0, 0) => [(1005000 + equipIndex, 0), (1005000 + equipIndex, 1)],
            (0, 1) => [(1005099, 0), (1005099, 1)],
            (1, 0) => [(1015000 + equipIndex, 0), (1015302, 1)],
            (1, 1) => [(1015099, 0), (1015302, 1)],
            (1, _) => [(1015302, 1)],
            (2, 0) => [(1025400 + equipIndex, 0)],
            (2, 1) => [(1025599, 0)],
            _ => [],
        };
        return [.. weapons.Select(weapon => GetFakeEquipGoodsData(weapon.Goods, forgeLevel, weapon.Bag)).OfType<GoodsData>()];
    }

    public static GoodsData? GetTopLevelShouHuGoodsData(int occupation) =>
        occupation is < 0 or > 2 ? null : GetFakeEquipGoodsData(occupation == 0 ? 1030903 : 1030904, 11, 0);

    public static GoodsData? GetTopLevelWingsHuGoodsData(int occupation) =>
        occupation is < 0 or > 2 ? null : GetFakeEquipGoodsData(1000809 + occupation * 10000, 13, 0);

    // Monsters, NPCs and names

    /// <summary>Sets the weapons in the hands of a monster or NPC, as its table says.</summary>
    public static void GetHandWeaponIDs(int id, GSpriteTypes type, MonsterNPCLoaderData data)
    {
        var (right, left) = type switch
        {
            GSpriteTypes.NPC => (ConfigNPCs.GetNPCVOByID(id)?.YouShou, ConfigNPCs.GetNPCVOByID(id)?.ZuoShou),
            GSpriteTypes.Monster => (ConfigMonsters.GetMonsterXmlNodeByID(id)?.YouShou, ConfigMonsters.GetMonsterXmlNodeByID(id)?.ZuoShou),
            _ => (null, null),
        };
        if (right?.Split(',') is [var weapon, var shader])
        {
            data.rightWeaponID = SafeConvertToInt32(weapon);
            data.rightShaderID = SafeConvertToInt32(shader);
        }
        if (left?.Split(',') is [var second, var look])
        {
            data.leftWeaponID = SafeConvertToInt32(second);
            data.leftShaderID = SafeConvertToInt32(look);
        }
    }

    public static void ReplaceMaterials4Monster(SceneObject? model, int id)
    {
        if (ConfigMonsters.GetMonsterXmlNodeByID(id) is { ShaderID: > 0 } row)
            EngineUtils.ReplaceMaterials(model, row.ShaderID, isWeaponLoader: false);
    }

    public static void ReplaceMaterials4NPC(SceneObject? model, int id) => EngineUtils.ReplaceMaterials4NPC(model, id);

    public static string GetSkeletonNameByOccupation(int occupation, int sex) => (occupation, sex) switch
    {
        (0, 0) => "ZM_Skeleton",
        (0, 1) => "ZW_Skeleton",
        (1, 0) => "FM_Skeleton",
        (1, 1) => "FW_Skeleton",
        (2, 0) => "YM_Skeleton",
        (2, 1) => "YW_Skeleton",
        (3, _) => "LM_Skeleton",
        _ => "",
    };

    /// <summary>Returns where a weapon is attached to the body, in combat and in safe zones; null if it is not visible.</summary>
    internal static (string Combat, string Safe)? FindHoldingPoints(GoodVO row, int bagIndex, int occupation) =>
        (row.HandType, (ItemCategories)row.Categoriy) switch
        {
            _ when row.ActionType <= 0 => null,
            (0, ItemCategories.WuQi_Dun) => (ShieldBone, "BW_dunpai"),
            (0, ItemCategories.WuQi_Gong) => (LeftHandBone, "BW_gong"),
            (0, _) => (LeftHandBone, "BW_02"),
            (1, _) when row.ActionType == 5 || row.ActionType == 2 && occupation == OccType.Magician => (RightHandBone, "BW_changwu"),
            (1, ItemCategories.WuQi_Nu) => (RightHandBone, "BW_nu"),
            (1, _) => (RightHandBone, "BW_01"),
            (2, _) => bagIndex > 0 ? (LeftHandBone, "BW_02") : (RightHandBone, "BW_01"),
            _ => null,
        };

    private static GoodsData? FindWeapon(List<GoodsData>? goodsList)
    {
        GoodsData? found = null;
        foreach (var goods in goodsList ?? [])
        {
            if (goods is not { Using: > 0 })
                continue;
            var category = GetCategoriyByGoodsID(goods.GoodsID);
            if ((ItemCategories)category is ItemCategories.ShiZhuang_Weapon or ItemCategories.ShiZhuang_BianShen_Weapon)
                return goods;
            if (category != (int)ItemCategories.WuQi_Dun
                && IsCategoryBetween(category, ItemCategories.EquipWeaponMin, ItemCategories.EquipWeaponMax))
                found = goods;
        }
        return found;
    }

    private static int FashionOf(ItemCategories category, GSpriteTypes type, RoleData? role) => type switch
    {
        GSpriteTypes.Leader => GetFashionGoodID(category),
        GSpriteTypes.Other when role is { OtherFashionList: { Count: > 0 } worn } =>
            GetOhterFashionGoodID(category, worn, isLeader: false, role.RoleSex, role.Occupation),
        GSpriteTypes.Other when role is { FashionDataList: { } own } =>
            ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(category, own, role.RoleSex, role.Occupation) is { See: 0 } fashion
                ? fashion.GetGoodsId(role.RoleSex, role.Occupation) : 0,
        _ => 0,
    };

    /// <summary>Returns the items for battles: first the body, then the weapon.</summary>
    private static IEnumerable<int>? BattleLook(int occupation, int sex) =>
        ParameterFor(BattleLookParameter, occupation).Split(':') is { Length: 2 } looks
            ? looks[sex == 1 ? 1 : 0].Split(',').Select(SafeConvertToInt32) : null;

    /// <summary>Returns the part of a parameter that belongs to an occupation.</summary>
    private static string ParameterFor(string parameter, int occupation) =>
        ConfigSystemParam.GetSystemParamByName(parameter)?.Split('|').ElementAtOrDefault(occupation) ?? "";

    private static List<GoodsData> CreateWorn(IEnumerable<int> goods, int forgeLevel = 0) =>
        [.. goods.Where(static id => id > 0).Select(id => GetFakeEquipGoodsData(id, forgeLevel, 0)).OfType<GoodsData>()];
}
