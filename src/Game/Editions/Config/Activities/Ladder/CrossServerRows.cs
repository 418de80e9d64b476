namespace Dawnmere.Game;

// Rows for bosses and teams across servers, for scripts.

/// <summary>A row that scripts fill from an XML element.</summary>
public interface GameVo
{
    void Init(XElement? element);
}

/// <summary>A boss that several servers fight. Values that cannot be parsed keep their defaults.</summary>
public sealed class KuaFuBossVo : XmlRow, GameVo
{
    [Column] public int ID;
    [Column] public string Bm_Miaoshu = "";
    [Column] public string Ks_Miaoshu = "";
    [Column] public string Sm_Miaoshu = "";
    [Column] public string Dl_Yulan = "";
    [Column] public string Yl_Zhanshi = "";
    [Column] public string aplaytime = ""; // "from-to"
    [Column] public string TimePoints = ""; // "from-to"
    [Column("Sm_Tishi")] public string Sm_TiShi = "";
    [Column] public string Sm_title = "";
    [Column] public string Cc_Open = "";
    [Column] public string Notice = "";
    [Column] public string BOSS_Name = "";
    [Column("BOSS_Title")] public string BOSS_Tittle = "";
    [Column] public string LimitNeedLevel = ""; // "rebirths,level"

    public DateTime baomingStartTime, baomingEndTime; // period for signing up
    public DateTime startTime, endTime;
    public int limitZhuanSheng, limitlevel;

    protected override void Complete(XElement element)
    {
        (baomingStartTime, baomingEndTime) = CellParser.ParsePeriod(aplaytime, $"KuaFuBoss {ID}");
        (startTime, endTime) = CellParser.ParsePeriod(TimePoints, $"KuaFuBoss {ID}");
        (limitZhuanSheng, limitlevel) = CellParser.ParsePair(LimitNeedLevel);
    }
}

/// <summary>Loot of the cross-server boss for a range of levels.</summary>
public sealed class KuaFuBossAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string GoodsID = "";
    [Column] public string LimitNeedLevel = ""; // "rebirths,level"
    [Column] public string MaxNeedLevel = "";
    public int minLevel, maxLevel;

    /// <summary>Combines rebirths and level in one number.</summary>
    public static int jisuanLevel(int level, int zhuansheng) => level + zhuansheng * Global.changelifemultiplier;

    protected override void Complete(XElement element)
    {
        (minLevel, maxLevel) = (Number(LimitNeedLevel), Number(MaxNeedLevel));

        static int Number(string cell) => CellParser.ParsePair(cell) is var (rebirths, level) ? jisuanLevel(level, rebirths) : 0;
    }
}

/// <summary>Reward for a share of the damage to the cross-server boss.</summary>
public sealed class KuaFuBossBattleAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MapCode;
    [Column] public int MinPercent;
    [Column] public int MaxPercent;
    [Column] public string GoodsID = "";
}

/// <summary>A cross-server activity in the activity list.</summary>
public sealed class KuaFuHuoDongVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Hd_kuafuid;
    [Column("FightSecs")] public string StartTime = "";
    [Column("tingSecs")] public string EndTime = "";
    [Column("tupian", IsReadByRow = true)] public string[] tupians = new string[3]; // images
    [Column] public int IsOpen;

    protected override void Complete(XElement element) => tupians = element.GetAttributeStr("tupian").Split(',');
}

/// <summary>Requirements for founding a team.</summary>
public sealed class KFZhanDuiVo : XmlRow
{
    private const int WeightOfRebirths = 100;

    [Column] public int JinZuan;
    [Column] public string MaxNeedLevel = ""; // "rebirths,level"
    [Column] public int Clear_time;
    [Column] public string ZhanDuiLieBiao = "";
    [Column] public string Point = "";
    [Column] public string ZhanDuiClear = "";
    public int MaxNeedLevelNum;

    protected override void Complete(XElement element) =>
        MaxNeedLevelNum = CellParser.ParsePair(MaxNeedLevel) is var (rebirths, level) ? rebirths * WeightOfRebirths + level : 0;
}

/// <summary>Rules of the team tournament.</summary>
public sealed class ZDjingjiVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Mapid;
    [Column] public int aplaytime;
    [Column] public string TimePoints = "";
    [Column] public int FightingSecs;
    [Column] public int WaitingEnterSecs;
    [Column] public string ApplyTime = "";
    [Column] public string DayAwardTime = "";
    [Column] public string NoticeOne = "";
    [Column] public string Quests = "";
    [Column] public string Describe1 = "";
    [Column] public string Describe2 = "";
    [Column] public string Describe3 = "";
    [Column] public string Describe4 = "";
    [Column] public int YaoQingTime;
    [Column] public int YaoQingRen;
    [Column] public string RankXianZhi = ""; // "rebirths,level"
    [Column] public int PiPei_RenShu;
    [Column] public int JJ_CiShu;
    [Column] public int ChengHaoYuLan;

    public int OpenShenGe, OpenLevel;

    protected override void Complete(XElement element) => (OpenShenGe, OpenLevel) = CellParser.ParsePair(RankXianZhi);
}

/// <summary>Reward for a team rank.</summary>
public sealed class ZhanDuiRankAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public int TypeID;
    [Column] public string Headline = "";
    [Column] public string GoodsOne = "";
    [Column] public string GoodsTwo = "";
}

/// <summary>Rules for betting on teams.</summary>
public sealed class YaZhuPiPeiVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public int YaZhuMax;
    [Column] public int YaZhu_Odds;
    [Column] public int HuanSuan;
    [Column] public int Yz_Stoptime;
}

/// <summary>Maximum difference in combat power between opponents, by waiting time.</summary>
public sealed class ZyPiPeiVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Mintime;
    [Column] public int Maxtime;
    [Column] public int Zhanli; // combat power
}
