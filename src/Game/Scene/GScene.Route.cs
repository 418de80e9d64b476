namespace ZaVidaRideva.GameEngine.Scene;

// The leader walks to places of any map by himself: leg by leg, gate by gate. The route is kept with the game's data, so that it
// goes on behind a gate.
public partial class GScene
{
    /// <summary>From how far a route counts as walked.</summary>
    private const double Arrived = 150;

    /// <summary>The player keeps a stall, and stands where it is.</summary>
    public static bool OnLeaderPreMove() => Global.g_StallStateType != StallStateType.StallNull;

    public bool IsLeaderAutoFindRoad(GSprite sprite) => sprite == Leader && Global.HasRoute;

    /// <summary>Begins a route to a place of any map. False when there is none, or the leader may not set out.</summary>
    /// <param name="offset">How far from the goal the scripts want it to end.</param>
    /// <param name="taskID">The task that the talk at its end is about.</param>
    public bool AutoFindRoad(int mapCode, int x, int y, int offset, ExtActionTypes action, int taskID) =>
        AutoFindRoad(mapCode, new Point(x, y), offset, action, taskID);

    public bool AutoFindRoad(int mapCode, Point pos, int offset, ExtActionTypes action, int taskID) =>
        SetOut(mapCode, pos, offset, action, taskID, place => Global.FindAutoRoadItems(mapCode, place));

    /// <summary>The same for a place whose area is known.</summary>
    public bool AutoFindRoad(int mapCode, Point pos, int offset, ExtActionTypes action, int area, int taskID) =>
        SetOut(mapCode, pos, offset, action, taskID, place => FindAutoRoadItems(mapCode, area, MapCode, FindPosArea(MapCode, Leader!.Coordinate), place));

    /// <summary>A step of the route, several times a second. True when it has set out on the next leg.</summary>
    public bool ProcessAutoFindRoad()
    {
        var data = Global.Data;
        if (!EnableChangMap || data.WaitingForMapChange || data.WaitingForSystemHelp || !data.PlayGame || !Global.HasRoute)
            return false;
        if (Leader is not { VLife: > 0 } leader)
        {
            (data.AutoRoadItemsList, data.CurrentAutoRoadIndex, data.AutoRoadCancelNum) = (null, 0, 0);
            return false;
        }
        if (leader.Action == GActions.Magic)
            return false;
        SkillAttackWaitingID = 0;
        if (HasArrived(leader))
            return false;
        if (StoryBoard.ContainStoryBoard(leader.RoleID))
            return false;
        var road = data.AutoRoadItemsList!;
        if (data.ChuanSongGo && road.FindIndex(leg => leg.MapID == MapCode) is >= 0 and var index) data.CurrentAutoRoadIndex = index;
        var follows = data.AutoRoadExtActionType == ExtActionTypes.EXACTION_FOLLOW;
        if (road.ElementAtOrDefault(data.CurrentAutoRoadIndex) is not { } next || next.MapID != MapCode)
        {
            if (!follows) CancelAutoFindRoad(true);
            return false;
        }
        data.CurrentAutoRoadIndex++;
        if (next.ToPos == new Point(-1, -1))
            return false;
        var action = ConfigNPCs.GetNPCVOByID(data.TargetNpcID) is { IsGatherNPC: true } ? ExtActionTypes.EXTACTION_CAIJI : data.AutoRoadExtActionType;
        if (LinearMoveByRunTo(next.ToPos, 0, action))
            return true;
        if (!follows) CancelAutoFindRoad(true);
        if (action != ExtActionTypes.EXTACTION_NONE)
        {
            leader.ExtAction = ExtActionTypes.EXTACTION_NONE;
            ProcessExtAction(action);
        }
        return false;
    }

    /// <summary>Ends the route; false when there was none.</summary>
    /// <param name="sendStandCmd">The player does something else: treasures and mines are forgotten too.</param>
    public bool CancelAutoFindRoad(bool sendStandCmd)
    {
        var data = Global.Data;
        if (!Global.HasRoute)
            return false;
        AutoFindRoadDecoNotify?.Invoke(this, new StateNotifyEventArgs { state = 1 });
        if (data.CangBaoTuDBID > 0) AutoXunBaoNotify?.Invoke(this, new StateNotifyEventArgs { state = 1 });
        (data.AutoRoadItemsList, data.CurrentAutoRoadIndex, data.ChuanSongGo, data.AutoRoadOffset) = (null, 0, false, 0);
        (data.AutoRoadExtActionType, data.AutoRoadCancelNum, data.WaitingNpcDialogTaskID) = (ExtActionTypes.EXTACTION_NONE, 0, 0);
        if (sendStandCmd)
        {
            data.RefreshBaoTuData();
            data.RefreshYWCKData();
        }
        if (Leader is { } leader)
        {
            (leader.FindRoadType, leader.ExtAction) = (AutoFindRoadType.None, ExtActionTypes.EXTACTION_NONE);
            StopHere(leader);
        }
        UpdateAutoFindWayOnPartMap();
        return true;
    }

    private bool SetOut(int mapCode, Point pos, int offset, ExtActionTypes action, int taskID, Func<Point, List<RoadItem>> plan)
    {
        if (!ConfigSettings.VerfyEnterMap(mapCode, true) || OnLeaderPreMove() || Global.IsDongJieSprite(Leader))
            return false;
        if (Global.IsAutoFighting()) CancelAutoFight(0, false);
        CancelAutoFindRoad(true);
        if (Leader is not { VLife: > 0 } leader)
            return false;
        if (mapCode == MapCode && Global.CurrentMapData is { fixedObstruction: { } ground } map)
        {
            var cell = CellOf(pos);
            MakeFree(ref cell, ground, map);
            pos = new Point(cell.X * map.GridSizeX, cell.Y * map.GridSizeY);
        }
        var data = Global.Data;
        (data.AutoRoadItemsList, data.AutoRoadCancelNum, data.CurrentAutoRoadIndex, data.ChuanSongGo) = (plan(pos), 0, 0, false);
        if (!Global.HasRoute)
            return false;
        (LeaderAutoAttack, leader.LockObject) = (AutoAttack.None, null);
        (data.AutoRoadOffset, data.AutoRoadExtActionType, data.WaitingNpcDialogTaskID) = (offset, action, taskID);
        ContinueAutoFindRoadDeco(mapCode, pos, action, taskID);
        UpdateAutoFindWayOnPartMap();
        if (mapCode != MapCode && Global.CanAutoUseHorse()) Global.QuickUseHorse();
        PlayZone.ShowCaiJiHanderBtn_Proxy(false, null, CaijiTypes.None);
        UIEventCenter.Instance.Execute(EventType.ButtonNPCTalk, false);
        return true;
    }

    /// <summary>Does at the end of the route what it was for.</summary>
    private bool HasArrived(GSprite leader)
    {
        var (goal, action) = (Global.Data.AutoRoadItemsList![^1], Global.Data.AutoRoadExtActionType);
        if (goal.MapID != MapCode || action == ExtActionTypes.EXACTION_FOLLOW)
            return false;
        // Some things are done as soon as they can be, wherever the leader is by then.
        var isTried = action is ExtActionTypes.EXTACTION_NPCDLG or ExtActionTypes.EXACTION_TARGETUI or ExtActionTypes.EXACTION_MapAutoFight;
        if (isTried ? !ProcessExtAction(action) : !Global.InCircle(leader.Coordinate, goal.ToPos, Arrived))
            return false;
        var then = leader.ExtAction != ExtActionTypes.EXTACTION_NONE ? leader.ExtAction : action;
        CancelAutoFindRoad(false);
        if (!isTried) ProcessExtAction(then);
        return true;
    }
}
