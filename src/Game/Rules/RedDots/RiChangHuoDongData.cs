namespace Dawnmere.Game;

/// <summary>A daily activity, and the results of the checks for its red dot.</summary>
public class RiChangHuoDongData
{
    public string? Level;
    public string CopyType = "";
    public string? ItemName;
    public int CopyID;
    public int TabID;
    public int MapCode;
    public int DisplayID;
    public int MinLevel;
    public int MaxLevel;
    public int MinZhuanSheng;
    public int MaxZhuanSheng;
    public int MaxEnterNum;
    public string? EnterGoods;
    public int GoodsNumber;
    public int NeedYuanBao;
    public string? BeginTimes;
    public int BeginTime;
    public int PrepareTime;
    public int DuringTime;
    public int EnterNeedZuanShi;
    public int NeedZuanShiPerMin;
    public string? GoodsIDs;
    public int EnterNum;
    public int ZhanLi;
    public int FinishNum;
    public bool LevelAllow;
    public bool NumberAllow;
    public bool ZhanLiAllow;
    public bool isUnlocked;
    public bool isCanEnter = true;
    public string RewardExplains = "";
    public string AwardGoodsList = "";
    public string? RewardGoods;
    public string? ImageStrings;
    public GoodsData[]? FirstGoodsAward;
    public int GoldAward;
    public GoodsData[]? GoodsAward;

    public int MyTopTime { get; set; }
    public string? TopName { get; set; }
    public int TopTime { get; set; }
    public int MinSaoDangTime { get; set; }
    public bool SaoDangAllow { get; set; }
    public int FuBenType { get; set; }
}
