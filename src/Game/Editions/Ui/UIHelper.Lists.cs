namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Parses items with all their values, separated by "|". Invalid entries are null.</summary>
    public static List<GoodsData?>? ParseGoodsDataList(string? goodsListStr) =>
        string.IsNullOrEmpty(goodsListStr) ? null : [.. goodsListStr.Split('|').Select(Global.GetDummyGoodsData)];

    /// <summary>Parses "goods,count|goods,count".</summary>
    public static List<GoodsData> ParseGoodsDataList2(string? str) =>
    [
        .. (str ?? "").Split('|').Select(static goods => goods.Split(',')).Where(static goods => goods.Length > 1).Select(static goods =>
            Global.GetDummyGoodsDataOb(Global.SafeConvertToInt32(goods[0]), 0, 0, 0, 0, 0, Global.SafeConvertToInt32(goods[1]), 0, 0, 0)),
    ];

    /// <summary>Parses "goods,count" into two numbers. Returns null unless both are above 0.</summary>
    public static int[]? ParserGoodsString2(string? goodsStr)
    {
        var numbers = (goodsStr ?? "").Split(',').Select(static part => LibExt.SafeToInt32(part, 0)).ToArray();
        return numbers is [> 0, > 0] ? numbers : null;
    }

    /// <summary>Parses times such as "8:30" or "20:00:15" into seconds since midnight.</summary>
    public static List<int> ParserTimeArrayString2(string str, char spl) =>
        [.. str.Split(spl).Select(static time => SecondsAt(time, withSeconds: true)).OfType<int>()];

    /// <summary>Parses "1,10:00-12:00|...". Returns the start times, or the end times if <paramref name="startTime"/> is 1, in seconds
    /// since Monday 0:00. Entries without a weekday count as the day before Monday, so their times are negative.</summary>
    public static List<int> ParserTimeArrayListSpecail(string str, int startTime)
    {
        var times = new List<int>();
        foreach (var range in str.Split('|'))
        {
            var ends = range.Split('-');
            if (startTime < 0 || startTime >= ends.Length)
                continue;
            var comma = ends[0].IndexOf(',');
            var day = 0;
            if (comma >= 0 && (!int.TryParse(ends[0].AsSpan(0, comma), out day) || day is < 0 or > 7))
                continue;
            // Sunday can be written as 0.
            day = comma >= 0 && day == 0 ? 7 : day;
            if (SecondsAt(ends[startTime][(ends[startTime].IndexOf(',') + 1)..], withSeconds: false) is { } time)
                times.Add(time + (day - 1) * (int)SecondsPerDay);
        }
        return times;
    }

    private static int? SecondsAt(string text, bool withSeconds)
    {
        var parts = text.Split(':');
        if (parts.Length != 2 && !(withSeconds && parts.Length == 3))
            return null;
        var seconds = 0;
        for (var i = 0; i < parts.Length; i++)
        {
            if (!int.TryParse(parts[i], out var number))
                return null;
            seconds += number * (int)(i == 0 ? SecondsPerHour : i == 1 ? SecondsPerMinute : 1);
        }
        return seconds;
    }
}
