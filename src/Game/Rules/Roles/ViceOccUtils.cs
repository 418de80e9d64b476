namespace Dawnmere.Game;

/// <summary>The original occupation of a character, those he has learnt, and the one he plays now. Each learnt occupation has its own
/// equipment. Without learnt occupations everything returns the original one.</summary>
public static class ViceOccUtils
{
    private const int UnlearntOccupation = -1;

    public static int GetRoleOcc() => Leader is { } role ? GetOtherRoleOcc(role) : 0;

    public static int GetRoleOriginalOcc() => Leader is { } role ? GetOtherRoleOriginalOcc(role) : 0;

    public static int GetRoleViceOccFirst() => Leader is { } role ? GetOtherRoleViceOccFirst(role) : 0;

    public static int GetRoleViceOccSecond() => Leader is { } role ? GetOtherRoleViceOccSecond(role) : 0;

    public static int GetOtherRoleOcc(RoleData role) => role.ViceOccData?.CurrentOcc ?? role.Occupation;

    public static int GetOtherRoleOcc(RoleDataMini role) => role.viceOccData?.CurrentOcc ?? role.Occupation;

    public static int GetRoleCurrentOcc_RoleSelector(RoleData4Selector role) => role.viceOcc?.CurrentOcc ?? role.Occupation;

    public static int GetOtherRoleOriginalOcc(RoleData role) => role.ViceOccData?.OriginalOcc ?? role.Occupation;

    public static int GetRoleOriginalOcc_RoleSelector(RoleData4Selector role) => role.viceOcc?.OriginalOcc ?? role.Occupation;

    public static int GetOtherRoleViceOccFirst(RoleData role) => role.ViceOccData?.ViceOcc1 ?? role.Occupation;

    public static int GetOtherRoleViceOccSecond(RoleData role) => role.ViceOccData?.ViceOcc2 ?? role.Occupation;

    public static bool OccIsOriginal(int occ) => occ == GetRoleOriginalOcc();

    public static bool OccIsOriginal(int occ, RoleData roleData) => occ == GetOtherRoleOriginalOcc(roleData);

    public static bool CurrtOccIsOriginalOcc() => GetRoleOcc() == GetRoleOriginalOcc();

    public static bool OtherRoleCurrentIsOriginalOcc(RoleData roleData) => GetOtherRoleOcc(roleData) == GetOtherRoleOriginalOcc(roleData);

    public static bool OtherRoleHaveThisOcc(int occ, RoleData? roleData) => roleData != null &&
        (occ == GetOtherRoleViceOccSecond(roleData) || occ == GetOtherRoleViceOccFirst(roleData)
            || occ == GetOtherRoleOriginalOcc(roleData));

    /// <summary>Whether the equipment is for another occupation than the leader's original one.</summary>
    public static bool ThisGoodsIsViceOccEquip(GoodVO? goodVO) =>
        goodVO != null && goodVO.ToOccupation != -1 && !OccIsOriginal(goodVO.ToOccupation);

    public static List<GoodsData>? GetRoleVieceGoodsList() => Leader?.ViceOccData?.ViceGoods;

    /// <summary>Selects the equipment of one learnt occupation.</summary>
    public static List<GoodsData>? GetRoleViceOccGoodsList(int occ, List<GoodsData>? list) => list?.FindAll(goods => goods.BagIndex == occ);

    public static List<GoodsData>? GetRoleViceOccGoods(int occ) => GetRoleViceOccGoodsList(occ, GetRoleVieceGoodsList());

    public static List<GoodsData>? GetOtherRoleViceOccGoods(int occ, RoleData? roleData)
    {
        if (OtherRoleHaveThisOcc(occ, roleData))
            return GetRoleViceOccGoodsList(occ, roleData!.ViceOccData?.ViceGoods);
        OBDebug.Log("未激活该职业：" + Global.GetOccupationStr(occ));
        return null;
    }

    /// <summary>Returns the equipment for the leader's current occupation.</summary>
    public static List<GoodsData>? GetRoleCurrentGoodsList() =>
        CurrtOccIsOriginalOcc() ? Leader?.GoodsDataList : GetRoleViceOccGoods(GetRoleOcc());

    public static List<GoodsData>? GetOtherRoleCurrentGoodsList(RoleData roleData) => OtherRoleCurrentIsOriginalOcc(roleData)
        ? roleData.GoodsDataList
        : GetOtherRoleViceOccGoods(GetOtherRoleOcc(roleData), roleData);

    /// <summary>Returns the icon of an occupation; -1 stands for the one that the leader can still learn.</summary>
    public static string GetOccIconSpriteName(int occ)
    {
        if (occ == UnlearntOccupation && Leader?.ViceOccData is { } learnt)
            occ = OccType.OccTypes.Sum() - learnt.OriginalOcc - learnt.ViceOcc1;
        return occ switch
        {
            OccType.Magician => "fzy_fashi",
            OccType.Bow => "fzy_daoshi",
            _ => "fzy_zhanshi",
        };
    }

    private static RoleData? Leader => Global.Data.roleData;
}
