using System.Globalization;

namespace ZaVidaRideva.GameEngine.Logic;

// The server's clock, its weeks, and durations as text. Weeks begin on Monday.
public static partial class Global
{
    private static readonly DateTime ItemTimeEpoch = new(2011, 11, 11);
    private static readonly DateTime UnixStart = new(1970, 1, 1, 8, 0, 0);

    public static readonly long UnixStartTicks = UnixStart.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>Server time in ms since the year 1, for rules and countdowns. It can jump back after a restart of the server.</summary>
    public static long GetCorrectLocalTime() => TimeManager.GetCorrectLocalTime();

    /// <summary>Time in ms that never goes back, for durations that are measured on this machine.</summary>
    public static long GetFangZhiJiaSuTime() => MyDateTime.Now().Ticks / TimeSpan.TicksPerMillisecond;

    public static DateTime GetCorrectDateTime() => TimeManager.GetCorrectDateTime();

    public static long GetTimeStamp() => TimeManager.GetTimeStamp();

    public static int UnixSecondesNow() => SysTicksToUnixSeconds(GetCorrectLocalTime());

    public static int SysTicksToUnixSeconds(long ms) => (int)((ms - UnixStartTicks) / 1000);

    /// <summary>Time of the device in ms. Only the difference of two values has a meaning.</summary>
    public static int GetMyTimer() => unchecked((int)MyDateTime.TickCount());

    /// <summary>Today as a number like 20261231.</summary>
    public static int GetOffsetDayNow2()
    {
        var now = GetCorrectDateTime();
        return now.Year * 10000 + now.Month * 100 + now.Day;
    }

    public static DateTime GetCurrWeekStart() => GetWeekStartTime(GetCorrectDateTime()).Date;

    /// <summary>Returns the Monday of the week at the same time of day.</summary>
    public static DateTime GetWeekStartTime(DateTime day) => day.AddDays(-(((int)day.DayOfWeek + 6) % 7));

    /// <summary>Returns the next of these weekdays, today included.</summary>
    /// <param name="weeks">1 for Monday to 7 for Sunday, ascending.</param>
    /// <param name="index">Receives the position in the list.</param>
    public static DateTime GetNextDate(string[] weeks, ref int index)
    {
        var date = FindNextDate(weeks, GetCorrectDateTime().Date, out var found);
        index = Math.Max(0, found);
        return date;
    }

    public static DateTime GetNextDate(string OpenWeek, DateTime time) => FindNextDate(OpenWeek.Split(','), time.Date, out _);

    /// <summary>Returns the next of these weekdays, today included.</summary>
    /// <param name="isToday">Becomes true if that is today.</param>
    public static DateTime GetNextDate(string[] weeks, ref bool isToday)
    {
        var today = GetCorrectDateTime().Date;
        var date = FindNextDate(weeks, today, out _);
        isToday |= date == today;
        return date;
    }

    public static DateTime GetNextDate(string OpenWeek, ref bool isToday) => GetNextDate(OpenWeek.Split(','), ref isToday);

    /// <summary>Converts hours, minutes and seconds to times of today.</summary>
    public static List<DateTime> GetTimeListByString(List<int[]?>? times)
    {
        var today = GetCorrectDateTime().Date;
        return
        [
            .. (times ?? []).OfType<int[]>().Select(time => today.AddSeconds(
                time.ElementAtOrDefault(0) * 3600 + time.ElementAtOrDefault(1) * 60 + time.ElementAtOrDefault(2))),
        ];
    }

    /// <summary>Writes days, hours, minutes and seconds: "01小时02分05秒".</summary>
    public static string GetTimeStrBySecEx(double sec) =>
        string.Concat(SplitDuration(sec, "天", "小时", "分", "秒").Select(static part => part.Value.ToString("00") + part.Unit));

    internal static DateTime ParseServerDate(string date, string time) =>
        DateTime.TryParse(date.Split(' ')[0] + " " + time, CultureInfo.InvariantCulture, DateTimeStyles.NoCurrentDateDefault,
            out var value) && value.Year > 1
            ? value
            : DateTime.MinValue;

    private static DateTime FindNextDate(string[] weeks, DateTime from, out int index)
    {
        var monday = GetCurrWeekStart();
        index = Array.FindIndex(weeks, day => from <= monday.AddDays(Day(day) - 1));
        return index >= 0 ? monday.AddDays(Day(weeks[index]) - 1) : monday.AddDays(Day(weeks[0]) + 6);

        static int Day(string day) => int.Parse(day, CultureInfo.InvariantCulture);
    }

    /// <summary>Splits a duration into units, from the first that is not zero.</summary>
    private static List<(int Value, string Unit)> SplitDuration(double sec, params string[] units)
    {
        var seconds = sec > 0 ? (long)sec : 0;
        int[] values = [(int)(seconds / 86400), (int)(seconds / 3600 % 24), (int)(seconds / 60 % 60), (int)(seconds % 60)];
        return [.. units.Select((unit, place) => (values[place], GetLang(unit))).SkipWhile(static part => part.Item1 == 0)];
    }
}
