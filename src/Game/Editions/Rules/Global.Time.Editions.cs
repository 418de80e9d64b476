namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int GetCurrDayBy20111111() => (int)(GetCorrectDateTime() - ItemTimeEpoch).TotalDays;

    public static DateTime GetRealDate(int day) => ItemTimeEpoch.AddDays(day);

    /// <summary>Returns the next midnight plus a number of seconds.</summary>
    public static DateTime GetCurrDay24Point(double offset) => GetCorrectDateTime().Date.AddDays(1).AddSeconds(offset);

    public static DateTime GetAddDaysDataTime(DateTime time, int addDays, bool roundDay) => (roundDay ? time.Date : time).AddDays(addDays);

    /// <summary>Number of weeks between the weeks of two dates; 0 in the same week.</summary>
    public static int GetWeekNumADateToBDate(DateTime fromDate, DateTime toDate) =>
        (int)(GetWeekStartTime(toDate.Date) - GetWeekStartTime(fromDate.Date)).TotalDays / 7;

    public static int GetWeekNumForADate(DateTime date) => GetWeekNumADateToBDate(GetServerStartTime(), date);

    public static int GetNowWeekNums() => GetWeekNumForADate(GetCorrectDateTime());

    /// <summary>Formats days, hours and minutes. Days have no leading zero.</summary>
    public static string GetTimeStrBySecExG(double sec)
    {
        var parts = SplitDuration(sec, "天", "小时", "分");
        if (parts.Count == 0)
            return (int)(sec % 60) > 0 ? GetLang("1分钟") : "";
        return string.Concat(parts.Select((part, index) => part.Value.ToString(index == 0 && parts.Count == 3 ? "0" : "00") + part.Unit));
    }

    /// <summary>Formats a duration in its largest unit only.</summary>
    public static string GetTimeStrBySecExF(double sec) =>
        SplitDuration(sec, "天", "小时", "分") is [var first, ..] ? first.Value.ToString("00") + first.Unit : GetLang("1分");

    /// <summary>Formats how long ago something happened.</summary>
    public static string GetTimeBHStrBySecExF(double sec)
    {
        var parts = SplitDuration(sec, "天前", "小时前", "分钟前");
        if (parts.Count == 0)
            return GetLang("1分钟前");
        var (value, unit) = parts[0];
        if (parts.Count < 3)
            return value + unit;
        return value switch
        {
            < 30 => value + unit,
            < 180 => value / 30 + GetLang("月前"),
            < 365 => GetLang("半年前"),
            _ => value / 365 + GetLang("年前"),
        };
    }
}
