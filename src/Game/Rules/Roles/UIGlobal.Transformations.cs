namespace Dawnmere.Game;

// Transformed characters: by an artifact, by an item, or as the giant of the crystal siege.
public static partial class UIGlobal
{
    private const int GiantForm = 1, ArtifactForm = 2;

    public static int TaiTanID;

    /// <summary>Returns the skills of the transformed leader.</summary>
    public static string[]? GetBianShenSkillID() =>
        ConfigShenQi.GetShenQiVOByID(FindArtifact(Global.Data.roleData) ?? 0, ViceOccUtils.GetRoleOcc())?.BianShenSkill;

    /// <summary>Returns the model of a transformed character; 0 if none.</summary>
    public static int GetTransformationBodyID(int type, int roleID, GSpriteTypes spriteType) => (type, spriteType) switch
    {
        (ArtifactForm, GSpriteTypes.Other) => GetOtherBianShenBodyID(roleID),
        (ArtifactForm, GSpriteTypes.Leader) => GetBianShenBodyID(),
        (GiantForm, _) => GetGiantBodyID(),
        _ => 0,
    };

    private static int GetGiantBodyID()
    {
        if (TaiTanID == 0)
            TaiTanID = Global.GetGameResXml(Global.GAME_CONFIG_SIEGEWAR_SHUIJING_FILE)?.ElementEx("Item")
                ?.GetAttributeInt("JurenID", 0) ?? 0;
        return TaiTanID;
    }

    public static int GetBianShenBodyID() => FindArtifact(Global.Data.roleData) is { } artifact ? GetBianShenXml(artifact) : 0;

    public static int GetOtherBianShenBodyID(int roleID) =>
        FindArtifact(Global.FindRoleDataByID(roleID)) is { } artifact ? GetBianShenXml(artifact) : 0;

    public static int GetBianShenXml(int id) => ConfigShenQi.GetBianShenVOByID(id)?.BianShenModel ?? 0;

    /// <summary>Returns the equipment of a transformed character. If no artifact has transformed him, this is his equipment for the
    /// occupation.</summary>
    public static List<GoodsData> GetBianShenEquipGoodsDataList(
        int type, int occupation, int equipIndex, int forgeLevel, int roleID, GSpriteTypes spriteType)
    {
        var isLeader = spriteType == GSpriteTypes.Leader;
        var role = isLeader ? Global.Data.roleData : Global.FindRoleDataByID(roleID);
        if (type == ArtifactForm)
            return ConfigShenQi.GetShenQiVOByID(FindArtifact(role) ?? 0, occupation) is { } artifact
                ? CreateWornItems((artifact.GLGoods, equipIndex))
                : [];
        if (role == null)
            return [];
        return (ViceOccUtils.OccIsOriginal(occupation, role)
            ? role.GoodsDataList
            : isLeader ? ViceOccUtils.GetRoleViceOccGoods(occupation) : ViceOccUtils.GetOtherRoleViceOccGoods(occupation, role)) ?? [];
    }

    // Transformation by an item

    public static WingData GetGoodsBianShenWing(int id) => ConfigBianShenGoodsVO.GetBianShenGoodsVOByID(id) is { } row
        ? new WingData { Using = 1, WingID = row.Wings }
        : new WingData();

    public static List<GoodsData> GetGoodsBianShenEquipDataList(int id) => ConfigBianShenGoodsVO.GetBianShenGoodsVOByID(id) is { } row
        ? CreateWornItems((GetItemForCurrentOccupation(row.weapon), row.WeaponQiangHua),
            (GetItemForCurrentOccupation(row.Cloth), row.ClothQiangHua))
        : [];

    public static Dictionary<int, RoleEquipData> GetGoodsBianShenRoleEquip(int id) =>
        ConfigBianShenGoodsVO.GetBianShenGoodsVOByID(id) is not { } row
        ? []
        : new Dictionary<int, RoleEquipData>
        {
            [ClothSlot] = new() { nCategory = ClothSlot, byForge_lv = (byte)row.ClothQiangHua },
            [WeaponSlot] = new() { nCategory = WeaponSlot, byForge_lv = (byte)row.WeaponQiangHua },
        };

    private static int? FindArtifact(RoleData? role) =>
        role != null && role.RoleCommonUseIntPamams.TryGetValue((int)RoleCommonUseIntParamsIndexs.ZhongShenWeapon, out var artifact)
            ? artifact : null;

    private static List<GoodsData> CreateWornItems(params ReadOnlySpan<(int GoodsID, int ForgeLevel)> equipment)
    {
        var worn = new List<GoodsData>();
        foreach (var (goodsID, forgeLevel) in equipment)
            if (Global.GetFakeEquipGoodsData(goodsID, forgeLevel, 0) is { } goods)
                worn.Add(goods);
        return worn;
    }

    /// <summary>Returns the item for the leader's current occupation; 0 if none.</summary>
    private static int GetItemForCurrentOccupation(string goods) =>
        Global.SafeConvertToInt32(goods.Split('|').ElementAtOrDefault(ViceOccUtils.GetRoleOcc()));
}
