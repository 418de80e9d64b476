namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Where the role walks by itself, and what it does when it gets there.</remarks>
public partial class GData
{
    /// <summary>The gates of every map.</summary>
    public readonly Dictionary<int, MapTeleports> MapTeleportsDict = [];

    /// <summary>The legs of the route; there is none while the player walks.</summary>
    public List<RoadItem>? AutoRoadItemsList { get; set; }

    public int CurrentAutoRoadIndex;

    /// <summary>How far from the goal the route may end.</summary>
    public int AutoRoadOffset;

    /// <summary>The route goes on behind a gate.</summary>
    public bool ChuanSongGo { get; set; }

    public ExtActionTypes AutoRoadExtActionType;
    public int AutoRoadCancelNum;

    /// <summary>The task whose dungeon is entered at the end of the route.</summary>
    public int AutoRoadEnterFuBenByTaskID = -1;

    /// <summary>What a panel wants done at the end of the route.</summary>
    public string AutoRoadTargetUICmd = "";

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
