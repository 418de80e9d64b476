using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Cells that hold more than one value and come again in many tables.</summary>
public static class CellParser
{
    private const string Days = "1234567";

    private static readonly HashSet<string> Told = [];

    /// <summary>Reads "a,b|c,d". An entry without exactly two parts is passed over, and of a repeated key the first counts.</summary>
    public static Dictionary<int, T> Pairs<T>(string cell, Func<string, T> read)
    {
        var pairs = new Dictionary<int, T>();
        foreach (var entry in cell.Split('|'))
            if (entry.Split(',') is [var key, var value])
                pairs.TryAdd(ConvertExt.SafeConvertToInt32(key), read(value));
        return pairs;
    }

    public static Dictionary<int, int> Pairs(string cell) => Pairs(cell, ConvertExt.SafeConvertToInt32);

    /// <summary>Reads the first two numbers of "a,b", such as rebirths and level; zeros where there are not two.</summary>
    public static (int First, int Second) Pair(string cell) =>
        cell.Split(',') is [var first, var second, ..] ? (ConvertExt.SafeConvertToInt32(first), ConvertExt.SafeConvertToInt32(second)) : default;

    /// <summary>A number as tables write it, whatever the player's country; 0 for anything else.</summary>
    public static double Fraction(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>Reads "20:00" or "20:00:00" as time since midnight; "24:00" is the next one. Null for anything else.</summary>
    public static TimeSpan? Clock(string text)
    {
        var parts = text.Trim().Split(':');
        Span<int> numbers = [0, 0, 0];
        if (parts.Length is not (2 or 3))
            return null;
        for (var i = 0; i < parts.Length; i++)
            if (!int.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        var time = new TimeSpan(numbers[0], numbers[1], numbers[2]);
        return numbers[1] < 60 && numbers[2] < 60 && time <= TimeSpan.FromDays(1) ? time : null;
    }

    /// <summary>The time of day as a moment of the server's today.</summary>
    public static DateTime? Today(string text, string place) => On(Global.GetCorrectDateTime(), text, place);

    /// <summary>The time of day as a moment of a day. An unreadable one is told in the log, once for each cell.</summary>
    /// <param name="place">Table and row, for the log.</param>
    public static DateTime? On(DateTime day, string text, string place)
    {
        if (Clock(text) is { } time)
            return day.Date + time;
        if (Told.Add(place + text))
            OBDebug.LogError($"{place}: \"{text}\" is no time of day");
        return null;
    }

    /// <summary>Reads "from-to": times of the server's today, or moments with their dates. The year 1 stands for what is neither.</summary>
    public static (DateTime From, DateTime To) Window(string cell, string place)
    {
        return cell.Split('-') is [var from, var to, ..] ? (Moment(from), Moment(to)) : default;

        DateTime Moment(string text) => Clock(text) == null && DateTime.TryParse(text, CultureInfo.InvariantCulture, out var moment) ? moment : Today(text, place) ?? default;
    }

    /// <summary>The first of some moments in order that is still to come.</summary>
    /// <param name="past">The answer when none is.</param>
    public static DateTime Next(List<DateTime> moments, DateTime past)
    {
        var now = Global.GetCorrectDateTime();
        return moments.Find(moment => moment > now) is { Ticks: > 0 } next ? next : past;
    }

    /// <summary>Whether "1,3,5" holds a day; 1 is Monday and 7 Sunday.</summary>
    public static bool HoldsDay(string days, DayOfWeek day) =>
        days.Split(',', StringSplitOptions.TrimEntries).Contains((day == DayOfWeek.Sunday ? 7 : (int)day).ToString(CultureInfo.InvariantCulture));

    /// <summary>The names of the days in "1,3,5" for the player.</summary>
    public static string DayNames(string days) => string.Join("、 ", days.Split(',', StringSplitOptions.TrimEntries)
        .Where(static day => day.Length == 1 && Days.Contains(day)).Select(static day => Super.GetWeekChineseNum_Proxy(day[0] - '0')));

    /// <summary>How many steps an amount of experience fills, one after the other; one that is filled exactly counts. With it the sums
    /// that reach the last filled step and the one after it, which are the same at the end.</summary>
    public static (int Filled, long Reached, long Next) Steps(IEnumerable<long> steps, long experience)
    {
        var filled = 0;
        var sum = 0L;
        foreach (var step in steps)
        {
            if (sum + step > experience)
                return (filled, sum, sum + step);
            sum += step;
            filled++;
        }
        return (filled, sum, sum);
    }
}
