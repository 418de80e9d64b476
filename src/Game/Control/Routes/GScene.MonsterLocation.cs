namespace ZaVidaRideva.GameEngine.Scene;

// Handles the server's answer to the request for the next monster.
public partial class GScene
{
    public void ServerFindMonster(int roleID, int toX, int toY, int totalMonsterNum, int monsterID, int tag) => RunIfMapLoaded(() =>
    {
        if (Leader is not { VLife: > 0 } leader || roleID != leader.RoleID)
            return;
        // Ignore the answer if the player has ended the fight that sent the request.
        if (!Global.IsAutoFighting() && !GlobalConst.RequestMonsterPos)
            return;
        var place = new Point(toX, toY);
        var action = (ExtActionTypes)tag;
        var arrivalAction = new ArrivalAction(action, monsterID);
        Global.Data.AutoTravel.ArrivalAction = arrivalAction;
        if (!Global.IsAutoFighting())
        {
            GlobalConst.RequestMonsterPos = false;
            AutoFindRoad(MapCode, place, arrivalAction);
            return;
        }
        // Shown only once, because the auto-fight keeps waiting for new monsters.
        if (monsterID == 0 && totalMonsterNum == 0 && CurrentFintMonsterSlot == 1) Super.HintMainText(Global.GetLang("范围内没有怪物"));
        CurrentFintMonsterSlot = place == leader.Coordinate ? CurrentFintMonsterSlot + 1 : 1;
        CurrentMapMonsterNum = totalMonsterNum;
        // If no kind of monster was requested, or none of this kind is left, the auto-fight attacks all others.
        if (monsterID == 0 || totalMonsterNum == 0) AutoFightTargetMonsterID = AnyMonster;
        var near = place;
        if (Global.OnObstruction(place, CurrentMapData))
        {
            if (!FindLinearNoObsMaxPoint(leader, place, out var last))
                return;
            near = CenterOf(last);
        }
        // The leader is there already. The auto-fight continues as soon as a monster comes into sight.
        if (CellOf(near) == CellOf(leader.Coordinate)) Global.Data.AutoTravel.ArrivalAction.TryRun(this);
        else if (LeaderIsCanGo(near)) Telegraphs.MoveTo(near, action);
        else AutoFindRoad(MapCode, place, arrivalAction);
    });
}
