namespace ZaVidaRideva.GameEngine.Scene;

// The leader walks to places of any map by himself.
public partial class GScene
{
    /// <summary>From how far a route counts as walked.</summary>
    private const double Arrived = 150;

    /// <summary>The player keeps a stall, and stands where it is.</summary>
    public static bool OnLeaderPreMove() => Global.g_StallStateType != StallStateType.StallNull;

    public bool IsLeaderAutoFindRoad(GSprite sprite) => sprite == Leader && Global.HasRoute;

    /// <summary>Begins a route to a place of any map. False when there is none, or the leader may not set out.</summary>
    public bool AutoFindRoad(int mapCode, Point pos, ArrivalAction errand) => SetOut(mapCode, pos, 0, errand, place => Global.FindAutoRoadItems(mapCode, place));

    // Scripts tell whom it is for before they say what he is to do, and how far from the goal they want it to end.
    public bool AutoFindRoad(int mapCode, int x, int y, int offset, ExtActionTypes action, int taskID) =>
        AutoFindRoad(mapCode, new Point(x, y), offset, action, taskID);

    public bool AutoFindRoad(int mapCode, Point pos, int offset, ExtActionTypes action, int taskID) =>
        SetOut(mapCode, pos, offset, Named(action, taskID), place => Global.FindAutoRoadItems(mapCode, place));

    /// <summary>The same for a place whose area is known.</summary>
    public bool AutoFindRoad(int mapCode, Point pos, int offset, ExtActionTypes action, int area, int taskID) =>
        SetOut(mapCode, pos, offset, Named(action, taskID), place => FindAutoRoadItems(mapCode, area, MapCode, FindPosArea(MapCode, Leader!.Coordinate), place));

    private static ArrivalAction Named(ExtActionTypes action, int quest) => action switch
    {
        ExtActionTypes.EXTACTION_NONE => ArrivalAction.None,
        ExtActionTypes.EXTACTION_NPCDLG => ArrivalAction.TalkTo(Global.Data.TargetNpcID, quest),
        _ => Global.Data.AutoTravel.ArrivalAction with { Action = action, Quest = quest },
    };

    /// <summary>Whether the leader's talk to an NPC on this map has to wait, because a window asks the player something first.</summary>
    internal bool IsNpcDialogDelayed => Global.Data.AutoTravel is { ArrivalAction.Action: ExtActionTypes.EXTACTION_NPCDLG, Goal: { } goal }
        && goal.MapID == MapCode && UIManager.Instance.HasOpenQuestion;

    /// <summary>Sends the leader on along his route; called several times a second.</summary>
    /// <returns>Whether he has set out on the next leg.</returns>
    public bool ProcessAutoFindRoad()
    {
        var data = Global.Data;
        var journey = Global.Data.AutoTravel;
        var errand = Global.Data.AutoTravel.ArrivalAction;
        var isBetweenMaps = !EnableChangMap || !PlayZone.MapTransition.IsOver || data.WaitingForMapChange;
        if (isBetweenMaps || data.WaitingForSystemHelp || !data.PlayGame || !Global.HasRoute)
            return false;
        if (Leader is not { VLife: > 0 } leader)
        {
            CancelAutoFindRoad(false);
            return false;
        }
        // What the player has begun on the way comes first.
        if (!CanGo(leader) || journey.Pause != TravelPause.None || AttackController.IsActive || IsNpcDialogDelayed)
            return false;
        // A walk that has just ended stays registered until the next frame.
        var isWalking = (journey.Walked != null || journey.IsWalk) && StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false };
        if (journey.IsWalk && errand == ArrivalAction.None)
            return !isWalking && WalkOn(leader, journey);
        if (SeesHisWork(journey)) journey.GoBack();
        else if (HasArrived(leader, journey, isWalking) || isWalking)
            return false;
        if (journey.SetOut(MapCode) is not { } leg)
        {
            if (!errand.Follows) CancelAutoFindRoad(true);
            return false;
        }
        if (leg.ToPos == new Point(-1, -1) || IsTakenByGate(leader, leg))
            return false;
        var isLast = leg == journey.Goal;
        if (LinearMoveByRunTo(isLast ? EndOf(leg, errand, leader) : leg.ToPos, 0, errand.Action))
            return true;
        if (!errand.Follows) CancelAutoFindRoad(true);
        // Before the last leg there is nobody to fight or to speak to yet.
        if (isLast) errand.Do(this);
        return false;
    }

    /// <summary>The lamp or plant that the leader walks to has come into sight on the last leg: he walks that leg anew, to a free place beside it.</summary>
    private static bool SeesHisWork(AutoTravel journey) => journey.ArrivalAction.IsGathering && journey.Walked == journey.Goal
        && ObjectsManager.FindSprite(FirstNpc + journey.ArrivalAction.TargetID) is { } work && CellOf(work.Coordinate) == CellOf(journey.Goal!.ToPos);

    /// <summary>The leg leads to a gate in which the leader stands already.</summary>
    private bool IsTakenByGate(GSprite leader, RoadItem leg)
    {
        if (leg.TeleportKey < FirstGate || GateKeyAt(CellOf(leader.Coordinate)) != leg.TeleportKey)
            return false;
        if (CanMapConversionByTeleportCode(leg.TeleportKey)) GoThrough(leader, leg.TeleportKey);
        return true;
    }

    /// <summary>Where the route ends: beside somebody, before what the leader works on, or on a free cell. Only on its own map is known which cells are free.</summary>
    private Point EndOf(RoadItem leg, ArrivalAction errand, GSprite leader)
    {
        // The leg keeps its place beside somebody: who is stopped looks for another one.
        if (errand.IsWithSprite)
            return Beside(leg.ToPos);
        return leg.ToPos = errand.IsGathering && IsOccupied(CellOf(leg.ToPos), leader) && StepFrom(CellOf(leg.ToPos), 1) is { } before ? before : FreeNear(leg.ToPos);
    }

    /// <summary>Ends the route; false when there was none.</summary>
    /// <param name="sendStandCmd">The player does something else: treasures and mines are forgotten too.</param>
    public bool CancelAutoFindRoad(bool sendStandCmd)
    {
        var data = Global.Data;
        if (!Global.HasRoute)
            return false;
        data.AutoTravel.End();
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

    private bool SetOut(int mapCode, Point pos, int offset, ArrivalAction errand, Func<Point, List<RoadItem>> plan)
    {
        if (!ConfigSettings.VerfyEnterMap(mapCode, true) || !GetReady())
            return false;
        if (mapCode == MapCode) pos = FreeNear(pos);
        if (!Begin(plan(pos), mapCode, pos, offset, errand))
            return false;
        if (mapCode != MapCode && Global.CanAutoUseHorse()) Global.QuickUseHorse();
        PlayZone.ShowCaiJiHanderBtn_Proxy(false, null, CaijiTypes.None);
        UIEventCenter.Instance.Execute(EventType.ButtonNPCTalk, false);
        return true;
    }

    /// <summary>The corner of a place's own cell, or of a free one beside it. Beyond the land its edge is meant.</summary>
    private static Point FreeNear(Point place)
    {
        if (Global.CurrentMapData is not { fixedObstruction: { } ground } map)
            return place;
        var cell = CellOf(new Point(Math.Clamp(place.X, 0, map.MapWidth - 1), Math.Clamp(place.Y, 0, map.MapHeight - 1)));
        MakeFree(ref cell, ground, map);
        return new Point(cell.X * map.GridSizeX, cell.Y * map.GridSizeY);
    }

    /// <summary>Whatever he was about ends, also when no way leads there. False when he may not set out. Whom something holds sets out when he is free.</summary>
    private bool GetReady()
    {
        if (OnLeaderPreMove())
            return false;
        MovementControl.SendOff();
        Targets.DeselectInteractable();
        return Leader is { VLife: > 0 };
    }

    private bool Begin(List<RoadItem> legs, int mapCode, Point pos, int offset, ArrivalAction errand)
    {
        if (legs.Count == 0)
            return false;
        Global.Data.AutoTravel.Begin(errand, legs);
        Global.Data.AutoRoadOffset = offset;
        Global.Data.AutoRoadCancelNum = 0;
        AttackingSprite = null;
        ContinueAutoFindRoadDeco(mapCode, pos, errand.Action, errand.Quest);
        UpdateAutoFindWayOnPartMap();
        return true;
    }

    /// <summary>Does at the end of the route what it was for. Who is to work there goes all the way, and does not kneel on bare ground.</summary>
    private bool HasArrived(GSprite leader, AutoTravel journey, bool isWalking)
    {
        var goal = journey.Goal!;
        var errand = journey.ArrivalAction;
        if (goal.MapID != MapCode || errand.Follows || errand.IsGathering && isWalking)
            return false;
        if (errand.IsTriedOnTheWay ? !errand.Do(this) : !Global.InCircle(leader.Coordinate, goal.ToPos, Arrived) || errand.StaysBefore && GateAtLeader == null)
            return false;
        CancelAutoFindRoad(false);
        if (!errand.IsTriedOnTheWay) errand.Do(this);
        return true;
    }
}
