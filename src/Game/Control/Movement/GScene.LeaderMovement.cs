namespace ZaVidaRideva.GameEngine.Scene;

// The leader steps from cell to cell: onto gates, out of safe places, back to life.
public partial class GScene
{
    private const int FirstGate = 10, LastGate = 99, TaskGate = 1;

    /// <summary>The gate that has taken the leader last; none once he has stepped off it.</summary>
    public int LastTeleportKey { get; private set; } = -1;

    /// <summary>The gate that does not let him through: he was told so, and is not told again with each step.</summary>
    private int _closedGate = -1;

    /// <summary>When the leader has moved last.</summary>
    public int LastEventTicks { get; private set; }

    public bool IsDead => Leader is not { VLife: > 0 };

    public GSprite? GetLeader() => Leader;

    /// <summary>Asks for a new life where the map gives it. Who lives only closes the question.</summary>
    public void RelifeOnOriginalPoint()
    {
        if (IsDead) GameInstance.Game.SpriteRealive(-1, -1, Leader?.Direction ?? 0);
        else PlayZone.CloseFuhuo_Proxy();
    }

    /// <summary>Asks for a new life on the spot.</summary>
    public void RelifeOnLeaderPoint()
    {
        if (Leader is { } leader) GameInstance.Game.SpriteRealive(leader.cx, leader.cy, leader.Direction);
    }

    public void ProcessLeaderDead(object? sender, EventArgs e)
    {
        AutoFight.Pause();
        AttackController.Cancel();
        Targets.ClearExceptBoss();
        // He may get up elsewhere: no gate has to be answered there.
        if (!CancelAutoFindRoad(false)) Global.Data.AutoTravel.End();
        ForgetPoison(Global.Data.RoleID);
        HideClickMarker();
        if (sender is not GSprite leader)
            return;
        leader.DestroyShouHuChong();
        SpriteDeadNotify?.Invoke(this, ToNotifyArgs(leader));
    }

    /// <summary>The leader has done something: the next part of his skill follows, or others hear that he stands.</summary>
    public void ProcessLeaderChangeAction(object? sender, SpriteChangeActionEventArgs e)
    {
        if (Leader is not { } leader)
            return;
        var done = (GActions)e.Action;
        if (done == GActions.Magic && ConfigMagicInfos.GetMaigcInfoVOByCode(leader.CurrentMagic) is { NextMagicID: > 0 and var next })
            ExternalQueueSkillID = next;
        if (leader.Action != GActions.Stand || AttackController.QueuedCast != null || AttackController.ApproachCast != null)
            return;
        if (done == GActions.Magic) Report(leader, GActions.PreAttack);
        else if (done is >= GActions.Wenhao and <= GActions.Chongfeng) Report(leader, GActions.Stand);
    }

    /// <summary>Whether a gate lets the leader through; tells the player why not.</summary>
    public bool CanMapConversionByTeleportCode(int teleportCode)
    {
        if (FindGate(teleportCode) is not { } gate)
            return false;
        if (MapConversion == null)
            return true;
        if (gate.TeleportType == TaskGate || !gate.IsShow)
            return gate.IsShow;
        Global.GetMapMinLevelAndZhuanSheng(gate.To, out var level, out var rebirths);
        var role = Global.Data.roleData;
        if (Global.CompareRoleLevel(role?.ChangeLifeCount ?? 0, role?.Level ?? 0, rebirths, level))
            return true;
        if (_closedGate != teleportCode) GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox, rebirths < 1
            ? string.Format(Global.GetLang("等级未达到{0}级无法传送"), level)
            : string.Format(Global.GetLang("等级未达到{0}转{1}级无法传送"), rebirths, level));
        _closedGate = teleportCode;
        if (Global.Data.AutoTravel.Walked?.TeleportKey == teleportCode) CancelAutoFindRoad(true);
        return false;
    }

    public void MapConversionByTeleportCode(int teleportCode) =>
        MapConversion?.Invoke(this, new MapConversionByTeleportCodeEventArgs { Teleport = FindGate(teleportCode) });

    /// <summary>The leader has come to another place of the map. A gate there takes him, if he means it.</summary>
    public void UpdateLeaderEvent(GSprite leader)
    {
        if (!EnableChangMap)
            return;
        LastEventTicks = Global.GetMyTimer();
        leader.MoveOnGrid();
        JugeSafeRegion();
        ActiveTreatment(leader);
        var key = GateKeyAt(CellOf(leader.Coordinate));
        if (key < 0) (LastTeleportKey, _closedGate) = (key, key);
        else if (OnlyPasses(leader, key)) LastTeleportKey = key;
        else if (key != LastTeleportKey && !Global.Data.WaitingForMapChange && Global.CanBeTransport(MapCode, key) && CanMapConversionByTeleportCode(key))
            GoThrough(leader, key);
    }

    /// <summary>A click into the ring of a gate means the gate, also from inside, where one may have been put.</summary>
    internal void GoTo(GSprite leader, Point place)
    {
        var gate = GateAt(place);
        if (gate != null && GateAtLeader == gate)
        {
            GoThroughHere();
            return;
        }
        var to = gate?.Coordinate ?? ThisSide(leader, place);
        if (!leader.IsRooted)
        {
            LinearMove(leader, to, GActions.Run);
            return;
        }
        GoWhenFree(to, ArrivalAction.None);
        ShowMouseLeftButtonUpEffect(to);
    }

    /// <summary>In whose ring the leader stands, though it has not taken him.</summary>
    public GTeleport? GateAtLeader => !Global.Data.WaitingForMapChange && Leader is { VLife: > 0 } leader ? GateAt(leader.Coordinate) : null;

    /// <summary>The player means that gate.</summary>
    public void GoThroughHere()
    {
        if (GateAtLeader is not { } gate)
            return;
        GiveWay();
        Targets.DeselectInteractable();
        Global.Data.AutoTravel.End();
        _closedGate = -1;
        if (CanMapConversionByTeleportCode(gate.Key)) GoThrough(Leader!, gate.Key);
    }

    /// <summary>He steps into the ring of a gate for other reasons. Whoever means it has only to say so.</summary>
    private bool OnlyPasses(GSprite leader, int key)
    {
        if (IsOnTheWayTo(leader, key))
            return false;
        // A visit to a dungeon counts, and so does leaving one.
        if (DungeonAt(MapCode) != null || DungeonAt(FindGate(key)?.To ?? 0) != null)
            return true;
        var isBusy = Telegraphs.HasAny || AttackController.ApproachCast != null || Global.IsAutoFighting() || Global.Data.AutoTravel.ArrivalAction.Follows;
        var byHand = leader.FindRoadType == AutoFindRoadType.HandMove;
        var isLedByWall = _isLed && byHand;
        var isHeldSinceOtherLand = MovementControl.CarriedOn != null && (byHand || MovementControl.ByPointer);
        return isBusy || isLedByWall || isHeldSinceOtherLand;
    }

    /// <summary>By a route, or by a click into its ring. A step by the stick may end in its middle, too.</summary>
    private bool IsOnTheWayTo(GSprite leader, int key) => AttackController.ApproachCast == null && Global.Data.AutoTravel.Opens(MapCode, key)
        || leader.FindRoadType != AutoFindRoadType.HandMove && leader.Destination == FindGate(key)?.Coordinate;

    private void GoThrough(GSprite leader, int key)
    {
        var gate = FindGate(key)!;
        var isMaze = ConfigShiMuMiZhen.IsInShiMuMiZhenFuBen();
        var isForTask = !isMaze && gate.TeleportType == TaskGate;
        if (isForTask && !(gate.CanTeleport && IsTaskDone(gate.To)))
            return;
        LastTeleportKey = key;
        StopMoving(leader);
        if (isForTask) GameInstance.Game.SpriteEnterTaskFuBen(gate.To);
        else if (!isMaze) MapConversionByTeleportCode(key);
        else
        {
            // Only the server knows where a gate of the maze leads today.
            GameInstance.Game.RequestEnterShiMuMiZhen();
            GameInstance.Game.RequestShiMuMiZhenActivityInfo();
        }

        static bool IsTaskDone(int id) => Global.GetTaskDataByID(id) is { } task && ConfigTasks.GetTaskXmlNodeByID(id) is { } row
            && Super.JugeTaskComplete(row, task.DoingTaskVal1, task.DoingTaskVal2);
    }

    /// <summary>-1 where no gate stands.</summary>
    internal static int GateKeyAt(Point cell) => Global.CurrentMapData?.TerrainWithTeleports is { } terrain && IsInside(cell.X, cell.Y, terrain) &&
        terrain[cell.X, cell.Y] is >= FirstGate and <= LastGate and var key ? key : -1;

    private GTeleport? GateAt(Point place)
    {
        if (CurrentMapData is { } map)
            foreach (var gate in map.CurretMapTeleport.Values)
                if (gate.Holds(place)) return gate;
        return null;
    }

    private static GTeleport? FindGate(int key)
    {
        var gate = Global.CurrentMapData?.CurretMapTeleport.GetValueOrDefault(key);
        if (gate == null) OBDebug.LogError("Global.CurrentMapData.CurretMapTeleport have not id is  " + key);
        return gate;
    }
}
