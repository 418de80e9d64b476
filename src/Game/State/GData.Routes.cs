namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Auto-travel, and what the leader does on arrival.</remarks>
public partial class GData
{
    /// <summary>Portals of every map.</summary>
    public readonly Dictionary<int, MapTeleports> MapTeleportsDict = [];

    public AutoTravel AutoTravel { get; internal set; } = new();

    // The scripts use these parts of the route.
    public List<RoadItem>? AutoRoadItemsList
    {
        get => AutoTravel.Legs;
        set => AutoTravel.Begin(AutoTravel.ArrivalAction, value is { Count: > 0 } ? value : null);
    }

    public int CurrentAutoRoadIndex { get => AutoTravel.NextLegIndex; set => AutoTravel.NextLegIndex = value; }

    public bool ChuanSongGo { get => AutoTravel.IsTeleporting; set => AutoTravel.IsTeleporting = value; }

    public ExtActionTypes AutoRoadExtActionType
    {
        get => Global.HasRoute ? AutoTravel.ArrivalAction.Action : ExtActionTypes.EXTACTION_NONE;
        set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { Action = value };
    }

    public int TargetNpcID
    {
        get => AutoTravel.ArrivalAction.TargetID;
        set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { TargetID = value };
    }

    /// <summary>Shares its value with <see cref="TargetNpcID"/>. Scripts that send the leader to an NPC reset it afterwards, which must not
    /// clear the NPC.</summary>
    public int TargetMonsterID
    {
        get => TargetNpcID;
        set
        {
            if (value > 0) TargetNpcID = value;
        }
    }

    public int WaitingNpcDialogTaskID
    {
        get => AutoTravel.ArrivalAction.Quest;
        set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { Quest = value };
    }

    public string AutoRoadTargetUICmd
    {
        get => AutoTravel.ArrivalAction.Command;
        set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { Command = value };
    }

    /// <summary>At which distance from the destination the scripts want the route to end. <see cref="AutoRoadCancelNum"/> is a counter of
    /// theirs.</summary>
    public int AutoRoadOffset, AutoRoadCancelNum;

    /// <summary>Task with the dungeon at the end of the route; -1 if none. Only kept for the scripts.</summary>
    public int AutoRoadEnterFuBenByTaskID = -1;

    public bool WaitAutoFight;
    public bool DisableAutoRoad;

    /// <summary>Whether the new-player guide waits for the player. Then the character does nothing automatically.</summary>
    public bool WaitingForSystemHelp;

    /// <summary>0 while the leader walks, because the joystick is pushed only a little or turned sharply; else 1.</summary>
    public int MoveMode = 1;

    public long CangBaoTuDBID;
    public RoadItem? CangBaoTuPoint;
    public CangBaoTuState CBTState;

    public int YeWaiKuangID = -1;
    public int YeWaiCaiKuangMapCode = -1;
    public YeWaiCaiKuangState YWCKState;

    /// <summary>Stops the search with a treasure map.</summary>
    public void RefreshBaoTuData()
    {
        CBTState = CangBaoTuState.None;
        CangBaoTuPoint = null;
        CangBaoTuDBID = 0;
    }

    /// <summary>Stops the work at a mine.</summary>
    public void RefreshYWCKData()
    {
        YeWaiKuangID = -1;
        YeWaiCaiKuangMapCode = -1;
        YWCKState = YeWaiCaiKuangState.None;
    }
}
