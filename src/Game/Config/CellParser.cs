using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Parses table cells that hold more than one value.</summary>
public static class CellParser
{
    private const string Days = "1234567";

    private static readonly HashSet<string> LoggedCells = [];

    /// <summary>Parses "a,b|c,d". Skips entries without exactly two parts. Of a repeated key the first entry counts.</summary>
    public static Dictionary<int, T> ParsePairs<T>(string cell, Func<string, T> read)
    {
        var pairs = new Dictionary<int, T>();
        foreach (var entry in cell.Split('|'))
            if (entry.Split(',') is [var key, var value])
                pairs.TryAdd(ConvertExt.SafeConvertToInt32(key), read(value));
        return pairs;
    }

    public static Dictionary<int, int> ParsePairs(string cell) => ParsePairs(cell, ConvertExt.SafeConvertToInt32);

    /// <summary>Parses the first two numbers of "a,b", such as rebirths and level. Returns zeros if there are fewer.</summary>
    public static (int First, int Second) ParsePair(string cell) =>
        cell.Split(',') is [var first, var second, ..]
            ? (ConvertExt.SafeConvertToInt32(first), ConvertExt.SafeConvertToInt32(second))
            : default;

    /// <summary>Parses a number with a decimal point, whatever the system's language. Returns 0 for anything else.</summary>
    public static double ParseDouble(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>Parses "20:00" or "20:00:00" as the time since midnight, up to "24:00". Returns null for anything else.</summary>
    public static TimeSpan? ParseTimeOfDay(string text)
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

    /// <summary>Returns the time of day on the server's current date, or null if the text is not a time.</summary>
    public static DateTime? TimeToday(string text, string source) => TimeOn(Global.GetCorrectDateTime(), text, source);

    /// <summary>Returns the time of day on a date, or null if the text is not a time. The same bad text of a source is logged only
    /// once.</summary>
    /// <param name="source">Table, perhaps with the column, for the log.</param>
    public static DateTime? TimeOn(DateTime day, string text, string source)
    {
        if (ParseTimeOfDay(text) is { } time)
            return day.Date + time;
        if (LoggedCells.Add(source + text))
            OBDebug.LogError($"{source}: \"{text}\" is not a time of day");
        return null;
    }

    /// <summary>Parses "from-to". Both are times of the server's current date, or dates with a time. A part that is neither becomes the
    /// year 1.</summary>
    public static (DateTime From, DateTime To) ParsePeriod(string cell, string source)
    {
        return cell.Split('-') is [var from, var to, ..] ? (ParseTime(from), ParseTime(to)) : default;

        DateTime ParseTime(string text) =>
            ParseTimeOfDay(text) == null && DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time)
                ? time
                : TimeToday(text, source) ?? default;
    }

    /// <summary>Returns the first future time of an ascending list.</summary>
    /// <param name="past">Returned if all times are past.</param>
    public static DateTime NextOrDefault(List<DateTime> moments, DateTime past)
    {
        var now = Global.GetCorrectDateTime();
        return moments.Find(moment => moment > now) is { Ticks: > 0 } next ? next : past;
    }

    /// <summary>Whether a list such as "1,3,5" contains the weekday; 1 is Monday, 7 is Sunday.</summary>
    public static bool ContainsDay(string days, DayOfWeek day)
    {
        var number = day == DayOfWeek.Sunday ? 7 : (int)day;
        return days.Split(',', StringSplitOptions.TrimEntries).Contains(number.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Returns the weekday names of a list such as "1,3,5" in the player's language.</summary>
    public static string DayNames(string days) => string.Join("、 ", days.Split(',', StringSplitOptions.TrimEntries)
        .Where(static day => day.Length == 1 && Days.Contains(day)).Select(static day => Super.GetWeekChineseNum_Proxy(day[0] - '0')));

    /// <summary>Returns how many consecutive steps the experience fills, the total experience at the last filled step, and the total at the
    /// next one. After the last step both totals are equal.</summary>
    public static (int Filled, long Reached, long Next) CountFilledSteps(IEnumerable<long> steps, long experience)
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
