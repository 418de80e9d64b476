namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Tasks, dungeons, bosses and activities.</remarks>
public partial class GData
{
    public List<int> LastedNewTaskIDList = [];
    public List<int> LastedCompTaskIDList = [];
    public List<TaskData>? ZhiXianTaskDataList;
    public int CurrentClickZhiXianTaskID;
    public int CurrentTaskType = -1;

    /// <summary>Scroll position of the task list; -1 if there is none.</summary>
    public float RecordCurrentTaskScrollBar = -1;

    public FuBenInfoData? ExpFuBenInfo;
    public Dictionary<int, List<CopyScoreDataInfo>> CopyScoreDataInfoList = [];

    /// <summary>What each dungeon requires. <see cref="fuBenNeedLevelDict"/> contains the required levels.</summary>
    public Dictionary<int, int[]>? fuBenNeedDict;
    public Dictionary<int, int[]>? fuBenNeedLevelDict;

    public Dictionary<int, BossData> BossInfoDict = [];
    public HashSet<int>? ShiJieBossSet;
    public HashSet<int>? HuangJinBossSet;
    public DateTime BossInfoLastRefreshTime;
    public int AlivedBossCount;
    public int AlivedHuangJinBossCount;

    /// <summary>Attribute bonus of an event.</summary>
    public YiBoYunTianData? YiBoYunTianData;

    // Data of the scripts
    public bool FamilyBoss, EmailTiShi = true, alreadyRequestedNotice;
    public int shouCiChongState = -1;
    public MessBoxIsHintTypes CurrentMessBoxIsHintTypes = MessBoxIsHintTypes.None;

    public ActivitiesData? ActivitData;
    public ActivityStateData? ActStateData;
    public Protocol_GMDState dataGMD = new();
    public Protocol_HYDState dataHYD = new();
    public HuodongData? MyHuoDongData;
    public ChengJiuData? ChengJiuData;
    public bool isVipOpen = true;

    /// <summary>Group purchases.</summary>
    public QuanFuTuanGouPufData? QFTuanGouData;
    public QuanFuTuanGouPufData? KFTuanGouData;
    public QuanFuTuanGouPufData? BFTuanGoutData;
    public Protocol_ChongZhiHaoLi_GetConfig? ClientCZHaoLiData;

    public RecallData? recallData;
    public RecallSignData? recallSignData;
    public RecallRechargeData? recallRechargeData;
    public RecallGiftData? recallGiftData;
    public RegressData? regressData;
    public RegressSignData? regressSignData;
    public RegressRechargeData? regressRechargeData;
}
