namespace Dawnmere.Game;

/// <summary>Combat power, which scripts can compute. Otherwise it is 0.</summary>
public static class ZhanLiMgr_Proxy
{
    public static int GetZhanLiByGoods(GoodsData gd, RoleData? roleData) => ZhanLiMgrFacade.GetZhanLiByGoodsData?.Invoke(gd, roleData) ?? 0;
}
