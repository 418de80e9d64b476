namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Where the role walks by itself, and what it does when it gets there.</remarks>
public partial class GData
{
    /// <summary>The gates of every map.</summary>
    public readonly Dictionary<int, MapTeleports> MapTeleportsDict = [];

    /// <summary>There is none while the player walks.</summary>
    public Route? Route { get; set; }

    /// <summary>What the leader does where his way ends.</summary>
    public Errand Errand { get; set; } = Errand.None;

    // Scripts know both piece by piece.
    public List<RoadItem>? AutoRoadItemsList { get => Route?.Legs; set => Route = value is { Count: > 0 } ? new Route(value) : null; }

    public int CurrentAutoRoadIndex { get => Route?.Next ?? 0; set => Route?.Next = value; }

    public int AutoRoadOffset { get => Route?.Offset ?? 0; set => Route?.Offset = value; }

    public ExtActionTypes AutoRoadExtActionType { get => Route == null ? ExtActionTypes.EXTACTION_NONE : Errand.Action; set => Errand = Errand with { Action = value }; }

    public int TargetNpcID { get => Errand.Whom; set => Errand = Errand with { Whom = value }; }

    public int TargetMonsterID { get => Errand.Whom; set => Errand = Errand with { Whom = value }; }

    public int WaitingNpcDialogTaskID { get => Errand.Quest; set => Errand = Errand with { Quest = value }; }

    public string AutoRoadTargetUICmd { get => Errand.Command; set => Errand = Errand with { Command = value }; }

    public int AutoRoadCancelNum { get => Route?.CancelNum ?? 0; set => Route?.CancelNum = value; }

    public bool ChuanSongGo { get => Route is { Leaps: true }; set => Route?.Leaps = value; }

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
