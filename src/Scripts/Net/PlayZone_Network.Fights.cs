namespace Hotfix.Net;

// The automatic fight, what falls in fights, and skills that move somebody.
public static partial class PlayZone_Network
{
    private const int Nobody = 0, Begun = 1;

    private static void HearOfFights()
    {
        On<SCAutoFight>(TCPGameServerCmds.CMD_SPR_AUTOFIGHT, static fight =>
        {
            Global.Data.AutoFightData!.Fighting = fight.FightType == Begun;
            Scene.AddAutoFightDeco();
        });
        On<SCFindMonster>(TCPGameServerCmds.CMD_SPR_FINDMONSTER, static found => Scene.ServerFindMonster(found.RoleID, found.X, found.Y, found.Num, found.MonsterID, found.tag));
        On<NewGoodsPackData>(TCPGameServerCmds.CMD_SPR_NEWGOODSPACK, static pack => Scene.ServerNewGoodsPack(pack.ownerRoleID, "", pack.autoID, 0, pack.toX, pack.toY, pack.goodsID, 1,
            pack.productTicks, pack.teamID, pack.teamRoleIDs, 0, pack.ExcellenceList, 0, 0, pack.GoodsPackType, pack.groupid, pack.WhetherJianDing));
        On(TCPGameServerCmds.CMD_SPR_DELGOODSPACK, static e =>
        {
            if (e.SVFields is not { Length: >= 2 } fields)
                return;
            var (pack, taker) = (ConvertExt.SafeConvertToInt32(fields[0]), ConvertExt.SafeConvertToInt32(fields[1]));
            if (taker == Role.RoleID) (ObjectsManager.FindSprite($"GoodsPack{pack}") as GGoodsPack)?.PickUpGoodsPackByAnimation();
            Scene.ServerDelGoodsPack(pack, taker);
        });
        On(TCPGameServerCmds.CMD_SPR_BUMP, static e =>
        {
            if (e.SVFields is not { Length: >= 8 } fields)
                return;
            var numbers = Array.ConvertAll(fields[..6], ConvertExt.SafeConvertToInt32);
            Scene.CMD_SPR_BUMPRespond(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers[5], ConvertExt.SafeConvertToFloat(fields[6], 0), ConvertExt.SafeConvertToFloat(fields[7], 0));
        });
    }
}
