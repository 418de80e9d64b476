namespace Dawnmere.Game;

/// <summary>Couple battle: grades, schedule, and notifications for its panel.</summary>
public sealed partial class CoupleBattleLogic
{
    private const int DaysPerWeek = 7;

    // Top and bottom colour of the grade labels, from the first grade to the fifth.
    private static readonly (string Top, string Bottom)[] GradeColours =
        [("b3d1c1", "699f99"), ("e8ebf0", "95a5ba"), ("fffa78", "ffae2f"), ("ffffff", "9ceafe"), ("09fff6", "2eaeff")];

    private readonly Table<CoupleBattleVo> _rules = new();
    private readonly Table<CoupleRankVo> _ranks = new();
    private readonly Table<CoupleRankAwardsVo> _awards = new();
    private readonly Table<CoupleSkillVo> _skills = new();

    // The open panel sets these handlers.
    public Action<RoleData4Selector>? NotifySpouse3DModelHandler;
    public Action<int>? NotifyCoupleBattleScoreHandler;
    public Action<int, int>? NotifyCoupleBattleMonstersHandler;
    public Action<Dictionary<int, long>>? NotifyBufferInfoHandler;
    public Action<int, int, long>? NotifyCoupleBattleStateHandler;
    public Action? NotifyLingQuSuccessHandler;
    public Action<string, int, int>? NotifySkillInfoTextHandler;

    public static CoupleBattleLogic Instance { get; } = new();

    /// <summary>Occupation of the spouse that was shown last.</summary>
    public int Occ { get; set; } = 1;

    public CoupleBattleVo CoupBattleVO => _rules.Rows.FirstOrDefault() ?? new CoupleBattleVo();

    public List<CoupleRankVo> CoupleRankList => _ranks.Rows;

    public List<CoupleRankAwardsVo> CoupleRankAwardsList => _awards.Rows;

    public int MaxGrading => CoupleRankList.Count;

    /// <summary>When the next weekly rewards can be fetched.</summary>
    public DateTime StartAwardTime
    {
        get
        {
            var start = GetNextWeekday(CoupBattleVO.StartAwardTime);
            OBDebug.Log("award start day ：" + start);
            return start;
        }
    }

    public DateTime ActivityWeekEndTime => GetNextWeekday(CoupBattleVO.ActivityEndTime);

    /// <summary>End of today's battles; the current time on a day without battles.</summary>
    public DateTime ActiveEndTime =>
        Global.GetCorrectDateTime() is var now && FindBattleHours(now) is [_, var end, ..] ? GetTimeOnDay(now, end) : now;

    public CoupleRankVo? GetCoupleRankVOByLv(int lv) => CoupleRankList.FindLast(rank => rank.ID == lv);

    public CoupleSkillVo? GetCoupleSkillVOByID(int id) => _skills.Find(id);

    public List<CoupleSkillVo> GetCoupleSkillListByType(int type) => _skills.Rows.FindAll(skill => skill.SkillType == type);

    /// <summary>Returns when the battles begin on the day that is `addDay` days from now. If there are none on that day, returns their next
    /// beginning.</summary>
    public DateTime ActiveBeginTime(int addDay)
    {
        var day = Global.GetCorrectDateTime().AddDays(addDay);
        for (var i = 0; i <= DaysPerWeek; i++)
            if (FindBattleHours(day.AddDays(i)) is [var begin, ..])
                return GetTimeOnDay(day.AddDays(i), begin);
        return day;
    }

    /// <summary>Gives a label the colours of a grade.</summary>
    public void SetLabelStyle(UILabel label, int lv)
    {
        var (top, bottom) = GradeColours[Math.Clamp(lv, 1, GradeColours.Length) - 1];
        label.applyGradient = true;
        label.gradientTop = Colors.GetWithColor(top);
        label.gradientBottom = Colors.GetWithColor(bottom);
    }

    public void NotifySpouse3DModel(RoleData4Selector roleData)
    {
        Occ = roleData.Occupation;
        NotifySpouse3DModelHandler?.Invoke(roleData);
    }

    private static int GetIsoDayOfWeek(DateTime time) => time.DayOfWeek == DayOfWeek.Sunday ? DaysPerWeek : (int)time.DayOfWeek;

    private static DateTime GetTimeOnDay(DateTime day, string time) => CellParser.TimeOn(day, time, "CoupleBattle") ?? day;

    private string[]? FindBattleHours(DateTime day) => CoupBattleVO.ActiveTimesDic.GetValueOrDefault(GetIsoDayOfWeek(day));

    /// <summary>Returns the next occurrence of a weekday and time, never today. Without both values it returns the current time.</summary>
    private static DateTime GetNextWeekday(string[]? moment)
    {
        var now = Global.GetCorrectDateTime();
        if (moment is not [var day, var time])
            return now;
        var days = ConvertExt.SafeConvertToInt32(day) - GetIsoDayOfWeek(now);
        return GetTimeOnDay(now, time).AddDays(days > 0 ? days : days + DaysPerWeek);
    }
}
