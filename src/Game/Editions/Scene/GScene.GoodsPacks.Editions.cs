namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Adds loot that has dropped. Scripts pass each value separately.</summary>
    public void ServerNewGoodsPack(int owerRoleID, string owerRoleName, int autoID, int goodsPackID, int toX, int toY, int goodsID,
        int goodsNum, long productTicks, int teamID,
        string teamRoleIDs, int lucky, List<ExAttrData>? excellenceInfo, int appendPropLev, int forge_Level, int goodspacktype,
            int groupid, int WhetherJianDing)
    {
        ServerNewGoodsPack(new GoodsPackData_Protocal
        {
            ownerRoleID = owerRoleID,
            autoID = autoID,
            toX = toX,
            toY = toY,
            goodsID = goodsID,
            productTicks = productTicks,
            teamID = teamID,
            teamRoleIDs = teamRoleIDs,
            ExcellenceList = excellenceInfo,
            GoodsPackType = goodspacktype,
            groupid = groupid,
            WhetherJianDing = WhetherJianDing,
        }, forge_Level);
        if (Goods.Find(autoID) is { } pack) pack.GoodsPackID = goodsPackID;
    }
}
