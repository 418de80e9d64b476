namespace ZaVidaRideva.GameEngine.Scene;

// Auto-travel: the leader walks to places on any map by himself.
public partial class GScene
{
    /// <summary>In cm: a leader this close to the end of his route has arrived.</summary>
    private const double ArrivalRange = 150;

    /// <summary>Whether the leader must stay where he is, because the player keeps a stall.</summary>
    public static bool OnLeaderPreMove() => Global.g_StallStateType != StallStateType.StallNull;

    public bool IsLeaderAutoFindRoad(GSprite sprite) => sprite == Leader && Global.HasRoute;

    /// <summary>Starts a route to a place on any map. Returns false if there is none, or if the leader cannot start.</summary>
    public bool AutoFindRoad(int mapCode, Point pos, ArrivalAction arrivalAction) =>
        StartRoute(mapCode, pos, 0, arrivalAction, place => Global.FindAutoRoadItems(mapCode, place));

    // Overloads for scripts, which set the target of the arrival action before the call.
    public bool AutoFindRoad(int mapCode, int x, int y, int offset, ExtActionTypes action, int taskID) =>
        AutoFindRoad(mapCode, new Point(x, y), offset, action, taskID);

    public bool AutoFindRoad(int mapCode, Point pos, int offset, ExtActionTypes action, int taskID) =>
        StartRoute(mapCode, pos, offset, ToArrivalAction(action, taskID), place => Global.FindAutoRoadItems(mapCode, place));

    private static ArrivalAction ToArrivalAction(ExtActionTypes action, int quest) => action switch
    {
        ExtActionTypes.EXTACTION_NONE => ArrivalAction.None,
        ExtActionTypes.EXTACTION_NPCDLG => ArrivalAction.TalkTo(Global.Data.TargetNpcID, quest),
        _ => Global.Data.AutoTravel.ArrivalAction with { Action = action, Quest = quest },
    };

    /// <summary>Whether a talk to an NPC on this map has to wait, because a window asks the player something first.</summary>
    internal bool IsNpcDialogDelayed => Global.Data.AutoTravel is { ArrivalAction.Action: ExtActionTypes.EXTACTION_NPCDLG, Goal: { } goal }
        && goal.MapID == MapCode && UIManager.Instance.HasOpenQuestion;

    /// <summary>Continues the leader's route. Called several times per second.</summary>
    /// <returns>Whether the leader has started the next leg.</returns>
    public bool ProcessAutoFindRoad()
    {
        var data = Global.Data;
        var travel = Global.Data.AutoTravel;
        var arrivalAction = Global.Data.AutoTravel.ArrivalAction;
        var isBetweenMaps = !EnableChangMap || !PlayZone.MapTransition.IsOver || data.WaitingForMapChange;
        if (isBetweenMaps || data.WaitingForSystemHelp || !data.PlayGame || !Global.HasRoute)
            return false;
        if (Leader is not { VLife: > 0 } leader)
        {
            CancelAutoFindRoad(false);
            return false;
        }
        // Attacks and dialogs that have begun on the way come first.
        if (!CanStartMoving(leader) || travel.Pause != TravelPause.None || AttackController.IsActive || IsNpcDialogDelayed)
            return false;
        // Check IsOver, because a walk that has just ended stays registered until the next frame.
        var isWalking = (travel.CurrentLeg != null || travel.IsShortWalk) && StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false };
        if (travel.IsShortWalk && arrivalAction == ArrivalAction.None)
            return !isWalking && ResumeWalk(leader, travel);
        if (HasGatherTargetAppeared(travel)) travel.RestartLeg();
        else if (TryFinishRoute(leader, travel, isWalking))
            return false;
        else if (isWalking)
        {
            // Players with the same quest would all stop in the same place.
            if (arrivalAction.Action != ExtActionTypes.EXTACTION_NPCDLG || travel.CurrentLeg != travel.Goal || !IsPathEndTaken(leader))
                return false;
            travel.RestartLeg();
        }
        if (travel.StartNextLeg(MapCode) is not { } leg)
        {
            if (!arrivalAction.IsFollowing) CancelAutoFindRoad(true);
            return false;
        }
        if (leg.ToPos == new Point(-1, -1) || TryEnterGateOfLeg(leader, leg))
            return false;
        var isLast = leg == travel.Goal;
        if (LinearMoveByRunTo(isLast ? FindRouteEnd(leg, arrivalAction, leader) : leg.ToPos, 0, arrivalAction.Action))
            return true;
        if (!arrivalAction.IsFollowing) CancelAutoFindRoad(true);
        // Without a path to the last place, the leader at least tries the arrival action where he stands.
        if (isLast) arrivalAction.TryRun(this);
        return false;
    }

    /// <summary>Whether the lamp or plant at the end of the route has come into sight. The last leg then starts again, so that it ends on a
    /// free place next to it.</summary>
    private static bool HasGatherTargetAppeared(AutoTravel travel) => travel.ArrivalAction.IsGathering && travel.CurrentLeg == travel.Goal
        && ObjectsManager.FindSprite(FirstNpcID + travel.ArrivalAction.TargetID) is { } target
        && CellOf(target.Coordinate) == CellOf(travel.Goal!.ToPos);

    /// <summary>Enters the gate of a leg if the leader already stands in it. Returns false if he does not.</summary>
    private bool TryEnterGateOfLeg(GSprite leader, RoadItem leg)
    {
        if (leg.TeleportKey < FirstGateKey || GateKeyAt(CellOf(leader.Coordinate)) != leg.TeleportKey)
            return false;
        if (CanMapConversionByTeleportCode(leg.TeleportKey)) EnterGate(leader, leg.TeleportKey);
        return true;
    }

    /// <summary>Returns where the route ends: next to a player or NPC, in front of a plant or lamp, or on a free cell. Called only on the
    /// last map, because free cells are known only for the current one.</summary>
    private Point FindRouteEnd(RoadItem leg, ArrivalAction arrivalAction, GSprite leader)
    {
        // The leg keeps the position of the sprite, so that an interrupted leader looks for another place next to it.
        if (arrivalAction.StopsBesideSprite)
            return FindPlaceBeside(leg.ToPos);
        return leg.ToPos = arrivalAction.IsGathering && IsOccupied(CellOf(leg.ToPos), leader)
            && FindPlaceAtDistance(CellOf(leg.ToPos), 1) is { } before ? before : NearestFreePlace(leg.ToPos);
    }

    /// <summary>Ends the route. Returns false if there is none.</summary>
    /// <param name="sendStandCmd">Whether treasure hunts and mining end as well.</param>
    public bool CancelAutoFindRoad(bool sendStandCmd)
    {
        var data = Global.Data;
        if (!Global.HasRoute)
            return false;
        data.AutoTravel.End();
        data.AutoRoadOffset = 0;
        data.AutoRoadCancelNum = 0;
        AutoFindRoadDecoNotify?.Invoke(this, new StateNotifyEventArgs { state = 1 });
        if (data.CangBaoTuDBID > 0) AutoXunBaoNotify?.Invoke(this, new StateNotifyEventArgs { state = 1 });
        if (sendStandCmd)
        {
            data.RefreshBaoTuData();
            data.RefreshYWCKData();
        }
        if (Leader is { } leader)
        {
            leader.FindRoadType = AutoFindRoadType.None;
            StopMoving(leader);
        }
        UpdateAutoFindWayOnPartMap();
        return true;
    }

    private bool StartRoute(int mapCode, Point pos, int offset, ArrivalAction arrivalAction, Func<Point, List<RoadItem>> plan)
    {
        if (!ConfigSettings.VerfyEnterMap(mapCode, true) || !TryPrepareRoute())
            return false;
        if (mapCode == MapCode) pos = NearestFreePlace(pos);
        if (!BeginRoute(plan(pos), mapCode, pos, offset, arrivalAction))
            return false;
        PlayZone.ShowCaiJiHanderBtn_Proxy(false, null, CaijiTypes.None);
        UIEventCenter.Instance.Execute(EventType.ButtonNPCTalk, false);
        return true;
    }

    /// <summary>Returns the corner of the nearest free cell. Places outside the map count as places at its edge.</summary>
    private static Point NearestFreePlace(Point place)
    {
        if (Global.CurrentMapData is not { fixedObstruction: { } ground } map)
            return place;
        var cell = CellOf(new Point(Math.Clamp(place.X, 0, map.MapWidth - 1), Math.Clamp(place.Y, 0, map.MapHeight - 1)));
        TryMoveToFreeCell(ref cell, ground, map);
        return new Point(cell.X * map.GridSizeX, cell.Y * map.GridSizeY);
    }

    /// <summary>Ends everything that the leader does, even if no route is found afterwards. Returns false if he is dead or keeps a stall.
    /// The route of a rooted leader begins as soon as he can move.</summary>
    private bool TryPrepareRoute()
    {
        if (OnLeaderPreMove())
            return false;
        MovementControl.StopSteering();
        Targets.DeselectInteractable();
        return Leader is { VLife: > 0 };
    }

    private bool BeginRoute(List<RoadItem> legs, int mapCode, Point pos, int offset, ArrivalAction arrivalAction)
    {
        if (legs.Count == 0)
            return false;
        Global.Data.AutoTravel.Begin(arrivalAction, legs);
        Global.Data.AutoRoadOffset = offset;
        Global.Data.AutoRoadCancelNum = 0;
        AttackingSprite = null;
        ContinueAutoFindRoadDeco(mapCode, pos, arrivalAction.Action, arrivalAction.Quest);
        UpdateAutoFindWayOnPartMap();
        return true;
    }

    /// <summary>Ends the route and runs its arrival action if the leader has arrived. Before gathering he walks to the very end, otherwise
    /// he would kneel on bare ground.</summary>
    private bool TryFinishRoute(GSprite leader, AutoTravel travel, bool isWalking)
    {
        var goal = travel.Goal!;
        var arrivalAction = travel.ArrivalAction;
        if (goal.MapID != MapCode || arrivalAction.IsFollowing || arrivalAction.IsGathering && isWalking)
            return false;
        if (arrivalAction.StartsInRange
            ? !arrivalAction.TryRun(this)
            : !Global.InCircle(leader.Coordinate, goal.ToPos, ArrivalRange) || arrivalAction.StopsAtGate && GateAtLeader == null)
            return false;
        CancelAutoFindRoad(false);
        if (!arrivalAction.StartsInRange) arrivalAction.TryRun(this);
        return true;
    }
}
