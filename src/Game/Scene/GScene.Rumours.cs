namespace ZaVidaRideva.GameEngine.Scene;

// The server tells where monsters are that the leader cannot see.
public partial class GScene
{
    public void ServerFindMonster(int roleID, int toX, int toY, int totalMonsterNum, int monsterID, int tag)
    {
        if (!EnableChangMap || Leader is not { VLife: > 0 } leader || roleID != leader.RoleID)
            return;
        var place = new Point(toX, toY);
        (Global.Data.TargetMonsterID, CurrentFintMonsterSlot, CurrentMapMonsterNum) = (monsterID, place == leader.Coordinate ? CurrentFintMonsterSlot + 1 : 1, totalMonsterNum);
        if (place == leader.Coordinate || Global.OnObstruction(place, Global.CurrentMapData) && !FindLinearNoObsMaxPoint(leader, place, out _))
            return;
        // The fight goes on as soon as somebody comes in sight.
        if (Global.IsAutoFighting()) LinearMove(leader, place, GActions.Run, noMouseHint: true);
        else AutoFindRoad(MapCode, place, 0, (ExtActionTypes)tag, Global.GetMonsterAreaByID(MapCode, monsterID), 0);
    }
}
