namespace ZaVidaRideva.GameEngine.Scene;

// The server tells where monsters are that the leader cannot see.
public partial class GScene
{
    public void ServerFindMonster(int roleID, int toX, int toY, int totalMonsterNum, int monsterID, int tag) => RunIfMapLoaded(() =>
    {
        if (Leader is not { VLife: > 0 } leader || roleID != leader.RoleID)
            return;
        // The player may have ended the fight that has asked.
        if (!Global.IsAutoFighting() && !GlobalConst.RequestMonsterPos)
            return;
        var place = new Point(toX, toY);
        var action = (ExtActionTypes)tag;
        var area = Global.GetMonsterAreaByID(MapCode, monsterID);
        Global.Data.AutoTravel.ArrivalAction = new ArrivalAction(action, monsterID);
        if (!Global.IsAutoFighting())
        {
            GlobalConst.RequestMonsterPos = false;
            AutoFindRoad(MapCode, place, 0, action, area, 0);
            return;
        }
        // Once: he goes on waiting, and others may come.
        if (monsterID == 0 && totalMonsterNum == 0 && CurrentFintMonsterSlot == 1) Super.HintMainText(Global.GetLang("范围内没有怪物"));
        CurrentFintMonsterSlot = place == leader.Coordinate ? CurrentFintMonsterSlot + 1 : 1;
        CurrentMapMonsterNum = totalMonsterNum;
        // Where the fight is for nobody, or none of them is left, all others are fought.
        if (monsterID == 0 || totalMonsterNum == 0) AutoFightTargetMonsterID = AnyMonster;
        var near = place;
        if (Global.OnObstruction(place, CurrentMapData))
        {
            if (!FindLinearNoObsMaxPoint(leader, place, out var last))
                return;
            near = CenterOf(last);
        }
        // The fight goes on as soon as somebody comes in sight.
        if (CellOf(near) == CellOf(leader.Coordinate)) Global.Data.AutoTravel.ArrivalAction.Do(this);
        else if (LeaderIsCanGo(near)) Telegraphs.MoveTo(near, action);
        else AutoFindRoad(MapCode, place, 0, action, area, 0);
    });
}
