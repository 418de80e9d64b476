namespace ZaVidaRideva.GameEngine.Scene;

// Routes that begin with a teleport: a scroll takes the leader to the map, and he walks the rest.
public partial class GScene
{
    /// <summary>Whether a scroll can take the leader to the map on which his route ends.</summary>
    public bool CanTeleportAhead =>
        Global.Data.AutoTravel is { IsTeleporting: false, Goal.MapID: var goal } && goal != MapCode
            && Global.GetTotalGoodsCount(ConfigGoods.TRANSFER_GOODID) > 0
        && ConfigGoodsUseLimit.Allows(ConfigGoods.TRANSFER_GOODID, goal, ConfigSettings.GetMapTypeByCode(goal));

    /// <summary>Uses a scroll to get to the destination map, where the route resumes. If the route leads to a monster, the leader arrives
    /// near it.</summary>
    public void TeleportAhead()
    {
        if (!CanTeleportAhead)
            return;
        var goal = Global.Data.AutoTravel.Goal!.MapID;
        if (Global.Data.AutoTravel.ArrivalAction is { Action: ExtActionTypes.EXTACTION_KILLMONSTER, TargetID: var kind })
            GameInstance.Game.SpriteTransportToMonster(goal, kind);
        else GameInstance.Game.SpriteGotToMap(goal);
    }

    /// <summary>Attacks a monster of this kind nearby instead of walking on. Returns false if none is nearby.</summary>
    public bool IsTargetMonsterNearbyToCancelFindRoad(int monsterID)
    {
        AutoFight.StopRunning(0, false);
        if (Leader == null || LeftButtonClickOnSprite == null
            || Targets.FindOfKind(monsterID, ConfigSystemParam.GetSystemParamIntByName("FindRoadArea")) is not { } enemy)
            return false;
        Targets.SetTarget(enemy);
        StartAutoFight(monsterID, false);
        return true;
    }

    private static void ShowRouteHint(int mapCode, Point pos, ExtActionTypes ext, params object?[] more)
    {
        UIManager.Close(UIDefine.eAutoFindRoadHint);
        UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint, [mapCode, pos.X, pos.Y, ext, .. more]);
    }
}
