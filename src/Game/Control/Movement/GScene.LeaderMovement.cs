namespace ZaVidaRideva.GameEngine.Scene;

// The leader's movement from cell to cell, with gates, death and revival.
public partial class GScene
{
    private const int FirstGateKey = 10, LastGateKey = 99, TaskGateType = 1;

    /// <summary>Key of the gate at the leader's position that does not take him, because he has just used it or only passes by; -1 if there
    /// is none.</summary>
    public int LastTeleportKey { get; private set; } = -1;

    /// <summary>Key of the gate that has refused the leader, so that the player is told only once; -1 if there is none.</summary>
    private int _closedGate = -1;

    /// <summary>Time of the leader's last movement, in ms of <see cref="Global.GetMyTimer"/>.</summary>
    public int LastEventTicks { get; private set; }

    public bool IsDead => Leader is not { VLife: > 0 };

    public GSprite? GetLeader() => Leader;

    /// <summary>Revives the leader at the respawn point of the map. If he is alive, only closes the dialog.</summary>
    public void RelifeOnOriginalPoint()
    {
        if (IsDead) GameInstance.Game.SpriteRealive(-1, -1, Leader?.Direction ?? 0);
        else PlayZone.CloseFuhuo_Proxy();
    }

    /// <summary>Revives the leader where he died.</summary>
    public void RelifeOnLeaderPoint()
    {
        if (Leader is { } leader) GameInstance.Game.SpriteRealive(leader.cx, leader.cy, leader.Direction);
    }

    public void ProcessLeaderDead(object? sender, EventArgs e)
    {
        AutoFight.Pause();
        AttackController.Cancel();
        Targets.ClearExceptBoss();
        // The leader may revive elsewhere, so an open question about a gate is closed.
        if (!CancelAutoFindRoad(false)) Global.Data.AutoTravel.End();
        ClearPoison(Global.Data.RoleID);
        HideClickMarker();
        if (sender is not GSprite leader)
            return;
        leader.DestroyShouHuChong();
        SpriteDeadNotify?.Invoke(this, ToNotifyArgs(leader));
    }

    /// <summary>Called when an action of the leader has ended. Queues the next skill of a chain, or tells the server that he stands or is
    /// on guard.</summary>
    public void ProcessLeaderChangeAction(object? sender, SpriteChangeActionEventArgs e)
    {
        if (Leader is not { } leader)
            return;
        var action = (GActions)e.Action;
        if (action == GActions.Magic && ConfigMagicInfos.GetMaigcInfoVOByCode(leader.CurrentMagic) is { NextMagicID: > 0 and var next })
            ExternalQueueSkillID = next;
        if (leader.Action != GActions.Stand || AttackController.QueuedCast != null || AttackController.ApproachCast != null)
            return;
        if (action == GActions.Magic) SendAction(leader, GActions.PreAttack);
        else if (action is >= GActions.Wenhao and <= GActions.Chongfeng) SendAction(leader, GActions.Stand);
    }

    /// <summary>Whether a gate lets the leader through. If his level is too low, tells the player once.</summary>
    public bool CanMapConversionByTeleportCode(int teleportCode)
    {
        if (FindGate(teleportCode) is not { } gate)
            return false;
        if (MapConversion == null)
            return true;
        if (gate.TeleportType == TaskGateType || !gate.IsShow)
            return gate.IsShow;
        Global.GetMapMinLevelAndZhuanSheng(gate.To, out var level, out var rebirths);
        var role = Global.Data.roleData;
        if (Global.CompareRoleLevel(role?.ChangeLifeCount ?? 0, role?.Level ?? 0, rebirths, level))
            return true;
        if (_closedGate != teleportCode) GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox, rebirths < 1
            ? string.Format(Global.GetLang("等级未达到{0}级无法传送"), level)
            : string.Format(Global.GetLang("等级未达到{0}转{1}级无法传送"), rebirths, level));
        _closedGate = teleportCode;
        if (Global.Data.AutoTravel.CurrentLeg?.TeleportKey == teleportCode) CancelAutoFindRoad(true);
        return false;
    }

    public void MapConversionByTeleportCode(int teleportCode) =>
        MapConversion?.Invoke(this, new MapConversionByTeleportCodeEventArgs { Teleport = FindGate(teleportCode) });

    /// <summary>Called when the leader has moved. Enters a gate at his new position, unless he only passes by.</summary>
    public void UpdateLeaderEvent(GSprite leader)
    {
        if (!EnableChangMap)
            return;
        LastEventTicks = Global.GetMyTimer();
        leader.MoveOnGrid();
        JugeSafeRegion();
        ActiveTreatment(leader);
        var key = GateKeyAt(CellOf(leader.Coordinate));
        if (key < 0)
        {
            LastTeleportKey = key;
            _closedGate = key;
        }
        else if (IsOnlyPassingGate(leader, key)) LastTeleportKey = key;
        else if (key != LastTeleportKey && !Global.Data.WaitingForMapChange && Global.CanBeTransport(MapCode, key)
            && CanMapConversionByTeleportCode(key))
            EnterGate(leader, key);
    }

    /// <summary>Walks to a clicked place. A click into the ring of a gate means the gate, even if the leader already stands
    /// there.</summary>
    internal void GoTo(GSprite leader, Point place)
    {
        var gate = GateAt(place);
        if (gate != null && GateAtLeader == gate)
        {
            EnterGateAtLeader();
            return;
        }
        var to = gate?.Coordinate ?? FindReachablePlace(leader, place);
        if (!leader.IsRooted)
        {
            LinearMove(leader, to, GActions.Run);
            return;
        }
        WalkWhenFree(to, ArrivalAction.None);
        ShowMouseLeftButtonUpEffect(to);
    }

    /// <summary>The gate in whose ring the leader stands; null if there is none, or during a map change.</summary>
    public GTeleport? GateAtLeader =>
        !Global.Data.WaitingForMapChange && Leader is { VLife: > 0 } leader ? GateAt(leader.Coordinate) : null;

    /// <summary>Enters the gate in whose ring the leader stands, because the player asks for it.</summary>
    public void EnterGateAtLeader()
    {
        if (GateAtLeader is not { } gate)
            return;
        StopAutomaticActions();
        Targets.DeselectInteractable();
        Global.Data.AutoTravel.End();
        _closedGate = -1;
        if (CanMapConversionByTeleportCode(gate.Key)) EnterGate(Leader!, gate.Key);
    }

    /// <summary>Whether the leader steps into the ring of a gate for another reason than to enter it. The player can still enter it with a
    /// click.</summary>
    private bool IsOnlyPassingGate(GSprite leader, int key)
    {
        if (IsHeadingForGate(leader, key))
            return false;
        // Dungeon visits are limited, so the leader must not enter or leave a dungeon by accident.
        if (DungeonAt(MapCode) != null || DungeonAt(FindGate(key)?.To ?? 0) != null)
            return true;
        var isBusy = Telegraphs.HasAny || AttackController.ApproachCast != null || Global.IsAutoFighting()
            || Global.Data.AutoTravel.ArrivalAction.IsFollowing;
        var isManual = leader.FindRoadType == AutoFindRoadType.HandMove;
        var isLedByWall = _isSlidingAlongWall && isManual;
        var isHeldSinceMapChange = MovementControl.PointerAtMapChange != null && (isManual || MovementControl.FollowsPointer);
        return isBusy || isLedByWall || isHeldSinceMapChange;
    }

    /// <summary>Whether a route or a click leads the leader to this gate. A step by the joystick does not count, although it may end in the
    /// centre of the gate.</summary>
    private bool IsHeadingForGate(GSprite leader, int key) =>
        AttackController.ApproachCast == null && Global.Data.AutoTravel.UsesGate(MapCode, key)
        || leader.FindRoadType != AutoFindRoadType.HandMove && leader.Destination == FindGate(key)?.Coordinate;

    private void EnterGate(GSprite leader, int key)
    {
        var gate = FindGate(key)!;
        var isMaze = ConfigShiMuMiZhen.IsInShiMuMiZhenFuBen();
        var isForTask = !isMaze && gate.TeleportType == TaskGateType;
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

    /// <summary>Returns the key of the gate on a cell, or -1.</summary>
    internal static int GateKeyAt(Point cell) =>
        Global.CurrentMapData?.TerrainWithTeleports is { } terrain && IsInside(cell.X, cell.Y, terrain) &&
        terrain[cell.X, cell.Y] is >= FirstGateKey and <= LastGateKey and var key ? key : -1;

    private GTeleport? GateAt(Point place)
    {
        if (CurrentMapData is { } map)
            foreach (var gate in map.CurretMapTeleport.Values)
                if (gate.Contains(place)) return gate;
        return null;
    }

    private static GTeleport? FindGate(int key)
    {
        var gate = Global.CurrentMapData?.CurretMapTeleport.GetValueOrDefault(key);
        if (gate == null) OBDebug.LogError("Global.CurrentMapData.CurretMapTeleport have not id is  " + key);
        return gate;
    }
}
