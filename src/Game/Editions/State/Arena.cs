namespace ZaVidaRideva.GameEngine.Data;

/// <summary>A fight in the arena, as the report tells it.</summary>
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

/// <summary>How the player stands in the arena, and who can be challenged.</summary>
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
