namespace ZaVidaRideva.GameEngine.Data;

/// <summary>An arena fight in the fight report.</summary>
public class JingJiChallengeInfoData
{
    public int pkId;
    public int roleId;
    public int zhanbaoType;
    public string? challengeName;
    public int value;
    public int oldvalue;
    public string? createTime;
}

/// <summary>The player's arena rank and possible opponents.</summary>
public class JingJiDetailData
{
    public int state;
    public int freeChallengeNum;
    public int useFreeChallengeNum;
    public int vipChallengeNum;
    public int useChallengeNum;
    public int winCount;
    public int ranking = -1;
    public long lastRewardTime;
    public long nextChallengeTime;
    public List<PlayerJingJiMiniData>? beChallengerData;
    public int yesterdayrank;
    public int lastweekrank;
    public int maxwincount;
    public int AwardRank;
    public int AwardRankTime;
    public int FreshTimes;
    public bool CanFresh;
}
