namespace Dawnmere.Game;

/// <summary>A monthly tournament in rounds, for scripts.</summary>
public sealed class JinJiHuoDongVo : XmlRow
{
    private const int Monthly = 611027;

    [Column] public int ID;
    [Column] public int Mapid;
    [Column] public int aplaytime;
    [Column] public string InitialTime = ""; // "15,20:00": day of the month and time
    [Column] public string TimePoints = ""; // rounds separated by |: "1,20:00-20:30" is one day after the first day
    [Column] public int FightingSecs;
    [Column] public int WaitingEnterSecs;
    [Column] public string Describe1 = "";
    [Column] public string Describe2 = "";
    [Column] public string Describe3 = "";
    [Column] public string Describe4 = "";
    [Column] public string Describe5 = "";
    [Column] public int AwardYuLan;
    [Column] public string AwardYuLanOne = "";
    [Column] public string AwardYuLanTwo = "";

    public string StartTimeText = "";

    /// <summary>First day of this month's tournament. In a shorter month it is the last day.</summary>
    private DateTime FirstDay
    {
        get
        {
            var month = Global.GetCorrectDateTime().Date;
            var day = ConvertExt.SafeConvertToInt32(InitialTime.Split(',')[0]);
            return month.AddDays(Math.Clamp(day, 1, DateTime.DaysInMonth(month.Year, month.Month)) - month.Day);
        }
    }

    public DateTime GetInitTime() => At(FirstDay, InitialTime.Split(',')[^1]);

    public DateTime GetCurrenRountStartTime(int Round) => Window(Round).Start;

    public DateTime GetCurrentRountEndTime(int Round) => Window(Round).End;

    /// <summary>Returns the hours of a round as written in the table.</summary>
    public string GetCurrentRountStartTimeText(int Round) => RoundOf(Round)[^1];

    protected override void Complete(XElement element)
    {
        if (InitialTime.Split(',') is [var day, var time])
            StartTimeText = LangVO.GetContent(Monthly, day, time);
    }

    private string[] RoundOf(int round) => (TimePoints.Split('|').ElementAtOrDefault(Math.Max(round, 1) - 1) ?? "").Split(',');

    /// <summary>Returns start and end of a round. If the end is earlier in the day than the start, it is on the next day.</summary>
    private (DateTime Start, DateTime End) Window(int round)
    {
        if (RoundOf(round) is not [var days, var hours] || hours.Split('-') is not [var from, var to])
            return (Global.NoDate, Global.NoDate);
        var day = FirstDay.AddDays(ConvertExt.SafeConvertToInt32(days));
        var start = At(day, from);
        var end = At(day, to);
        return (start, end < start ? end.AddDays(1) : end);
    }

    private DateTime At(DateTime day, string time) => CellParser.TimeOn(day, time, $"JinJiHuoDong {ID}") ?? Global.NoDate;
}
