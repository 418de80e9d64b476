using System.Globalization;

namespace Dawnmere.Game;

/// <summary>A phone notification for the time when the game is closed: a row of "TuiSong.xml".</summary>
public sealed class PushItem
{
    internal const int Daily = 1, Weekly = 3, CallBack = 4, ExpRate = 5, Stamina = 6, ExpFull = 7, Boss = 8, ExpTotal = 9;

    private const int DefaultLeadMinutes = 5, DefaultMaxMinutes = 720;

    public int id = 1, type = 1;

    /// <summary>Hour and minute. For alerts: the delay in seconds and the maximum minutes of collecting experience.</summary>
    public List<int> time = [];

    /// <summary>Hours in which an alert can arrive, such as "8:00_22:00".</summary>
    public string timeInterval = "";

    /// <summary>Number of days until the reminder.</summary>
    public int callbackDay = 3;

    public string title = "", content = "";

    /// <summary>Number of days or weeks after which a reminder ends, or maximum number of alerts per day.</summary>
    public int overCount = -1;

    public int weekday = 1;

    /// <summary>Key of the stored state, or null if this is not an alert.</summary>
    internal string? AlertKey => type switch
    {
        ExpRate or ExpFull or ExpTotal => "exp" + id.ToString(CultureInfo.InvariantCulture),
        Stamina => "jingli",
        _ => null,
    };

    /// <exception cref="FormatException">The time cannot be parsed.</exception>
    internal static PushItem Read(XElement row)
    {
        var item = new PushItem
        {
            id = Global.GetXElementAttributeInt(row, "ID"),
            type = Global.GetXElementAttributeInt(row, "Type"),
            overCount = Global.GetXElementAttributeInt(row, "Num"),
            title = Global.GetXElementAttributeStr(row, "Title"),
            content = Global.GetXElementAttributeStr(row, "Description"),
        };
        var parts = Global.GetXElementAttributeStr(row, "Time").Split(',');
        switch (item.type)
        {
            case Daily:
                item.time = ParseTime(parts[0]);
                break;
            case Weekly:
                (item.weekday, item.time) = (Number(parts[0]), ParseTime(Part(parts, 1)));
                break;
            case CallBack:
                (item.callbackDay, item.time) = (Number(parts[0]), ParseTime(Part(parts, 1)));
                break;
            case Stamina or Boss:
                (item.time, item.timeInterval) = ([LibExt.SafeToInt32(parts[0], DefaultLeadMinutes) * 60], Part(parts, 1));
                break;
            case ExpRate or ExpFull or ExpTotal:
                (item.time, item.timeInterval) = ([LibExt.SafeToInt32(parts[0], DefaultLeadMinutes) * 60, parts.Length > 2
                    ? LibExt.SafeToInt32(parts[2], DefaultMaxMinutes)
                    : DefaultMaxMinutes], Part(parts, 1));
                break;
        }
        return item;
    }

    private static string Part(string[] parts, int index) =>
        index < parts.Length ? parts[index] : throw new FormatException("a part of the time is missing");

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    private static List<int> ParseTime(string text) =>
        text.Split(':') is [var hour, var minute] ? [Number(hour), Number(minute)] : throw new FormatException($"\"{text}\" is not a time");
}
