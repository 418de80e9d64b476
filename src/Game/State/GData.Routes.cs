namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Where the role walks by itself, and what it does when it gets there.</remarks>
public partial class GData
{
    /// <summary>The gates of every map.</summary>
    public readonly Dictionary<int, MapTeleports> MapTeleportsDict = [];

    public AutoTravel AutoTravel { get; internal set; } = new();

    // Scripts know it piece by piece.
    public List<RoadItem>? AutoRoadItemsList { get => AutoTravel.Legs; set => AutoTravel.Begin(AutoTravel.ArrivalAction, value is { Count: > 0 } ? value : null); }

    public int CurrentAutoRoadIndex { get => AutoTravel.NextLegIndex; set => AutoTravel.NextLegIndex = value; }

    public bool ChuanSongGo { get => AutoTravel.IsTeleporting; set => AutoTravel.IsTeleporting = value; }

    public ExtActionTypes AutoRoadExtActionType
    {
        get => Global.HasRoute ? AutoTravel.ArrivalAction.Action : ExtActionTypes.EXTACTION_NONE;
        set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { Action = value };
    }

    public int TargetNpcID { get => AutoTravel.ArrivalAction.TargetID; set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { TargetID = value }; }

    public int TargetMonsterID { get => TargetNpcID; set => TargetNpcID = value; }

    public int WaitingNpcDialogTaskID { get => AutoTravel.ArrivalAction.Quest; set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { Quest = value }; }

    public string AutoRoadTargetUICmd { get => AutoTravel.ArrivalAction.Command; set => AutoTravel.ArrivalAction = AutoTravel.ArrivalAction with { Command = value }; }

    /// <summary>How far from the goal the scripts want the route to end, and what they count on it.</summary>
    public int AutoRoadOffset, AutoRoadCancelNum;

    /// <summary>The task whose dungeon is entered at the end of the route.</summary>
    public int AutoRoadEnterFuBenByTaskID = -1;

    public bool WaitAutoFight;
    public bool DisableAutoRoad;

    /// <summary>A step of the help waits for the player, so the role does nothing by itself.</summary>
    public bool WaitingForSystemHelp;

    /// <summary>0 while the stick is pushed just far enough to walk, else 1.</summary>
    public int MoveMode = 1;

    public long CangBaoTuDBID;
    public RoadItem? CangBaoTuPoint;
    public CangBaoTuState CBTState;

    public int YeWaiKuangID = -1;
    public int YeWaiCaiKuangMapCode = -1;
    public YeWaiCaiKuangState YWCKState;

    /// <summary>Forgets the treasure map that was being followed.</summary>
    public void RefreshBaoTuData()
    {
        CBTState = CangBaoTuState.None;
        CangBaoTuPoint = null;
        CangBaoTuDBID = 0;
    }

    /// <summary>Forgets the mine that was being worked.</summary>
    public void RefreshYWCKData()
    {
        YeWaiKuangID = -1;
        YeWaiCaiKuangMapCode = -1;
        YWCKState = YeWaiCaiKuangState.None;
    }
}
