namespace Dawnmere.Game;

/// <summary>Limits, costs and rewards of quests that players post for each other.</summary>
[Table("WoXuan/WoXuanTask", "WoXuanTask", Key = "")]
public sealed class WoXuanTaskVO : XmlRow
{
    [Column] public int TaskID;
    [Column("RandomNum")] public int RondomNum; // number of quests in a round
    [Column] public int LingQuNum;
    [Column] public int FaBuLimit;
    [Column] public int Time1;
    [Column] public int Time2; // time limit of an accepted quest, in seconds
    [Column(IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Award, IsList = true, AllowsFirstAlone = true)]
    public List<GoodsData> Award1 = [];
    [Column(IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Award, IsList = true, AllowsFirstAlone = true)]
    public List<GoodsData> Award2 = [];
    [Column(IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Award, IsList = true, AllowsFirstAlone = true)]
    public List<GoodsData> Award3 = [];
    [Column(IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Award, IsList = true, AllowsFirstAlone = true)]
    public List<GoodsData> Award4 = [];
    [Column] public int[] FabuCost = [];
    [Column] public string TaskText1 = "";
    [Column] public string TaskText2 = "";
    [Column] public string TaskText3 = "";
    [Column] public string TaskText4 = "";
    [Column] public string HotExtended = "";

    /// <summary>Adds the rewards of a cell, which are separated by "|". Entries that cannot be parsed are skipped.</summary>
    public static void ReadGoodsData(XElement element, string column, ref List<GoodsData> goods) =>
        goods.AddRange(element.GetAttributeStr(column).Split('|').Select(Global.GetDummyGoodsData).OfType<GoodsData>());

    protected override void Complete(XElement element)
    {
        ReadGoodsData(element, "Award1", ref Award1);
        ReadGoodsData(element, "Award2", ref Award2);
        ReadGoodsData(element, "Award3", ref Award3);
        ReadGoodsData(element, "Award4", ref Award4);
    }
}

/// <summary>Base class for the rewards of the best players in a period.</summary>
public abstract class WoXuanRank : XmlRow
{
    [Column] public int ID;
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column(IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple(TupleAttribute.Award, IsList = true, AllowsFirstAlone = true)]
    public List<GoodsData> Goods = [];
    [Column] public string HotExtended = "";

    protected override void Complete(XElement element) => WoXuanTaskVO.ReadGoodsData(element, "Goods", ref Goods);
}

/// <summary>Rewards for the best players of a day.</summary>
[Table("WoXuan/WoXuanRank_Today", "WoXuanRank_Today", Key = "")]
public sealed class WoXuanRank_Today : WoXuanRank;

/// <summary>Rewards for the best players of a week.</summary>
[Table("WoXuan/WoXuanRank_Week", "WoXuanRank_Week", Key = "")]
public sealed class WoXuanRank_Week : WoXuanRank;

/// <summary>Quests that players post for each other.</summary>
public static class ConfigWoXuanTask
{
    /// <summary>Latest valid start of a quest, in ms since the year 1: about the year 9000.</summary>
    private const long MaxStartTime = 9000L * 365 * 24 * 3600 * 1000;

    private static readonly Table<WoXuanTaskVO> Settings = new();
    private static readonly Table<WoXuanRank_Today> DailyRanks = new();
    private static readonly Table<WoXuanRank_Week> WeeklyRanks = new();

    public static WoXuanTaskVO? GetWoXuanTaskVO() => Settings.Rows.FirstOrDefault();

    public static int GetWoXuanTaskRingNum() => GetWoXuanTaskVO()?.RondomNum ?? 0;

    public static List<WoXuanRank_Today> GetWoXuanRank_TodayList() => DailyRanks.Rows;

    public static List<WoXuanRank_Week> GetWoXuanRank_WeekList() => WeeklyRanks.Rows;

    /// <summary>Returns the end time of the player's current posted quest. Returns false if he has none.</summary>
    public static bool IsHaveAndGetWoXuanEndTime(out DateTime endTime)
    {
        endTime = default;
        if (Global.Data.roleData?.GetDailyTaskData((int)TaskClasses.WoXuanTask) is not { } task || GetWoXuanTaskVO() is not { } settings)
            return false;
        if (task.RecTime is < 0 or > MaxStartTime)
            return false;
        endTime = new DateTime(task.RecTime * TimeSpan.TicksPerMillisecond).AddSeconds(settings.Time2);
        return true;
    }
}
