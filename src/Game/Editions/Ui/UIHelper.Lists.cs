namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Reads goods with all their numbers, with "|" between them; null stands for one that is none.</summary>
    public static List<GoodsData?>? ParseGoodsDataList(string? goodsListStr) =>
        string.IsNullOrEmpty(goodsListStr) ? null : [.. goodsListStr.Split('|').Select(Global.GetDummyGoodsData)];

    /// <summary>Reads "goods,count|goods,count".</summary>
    public static List<GoodsData> ParseGoodsDataList2(string? str) =>
    [
        .. (str ?? "").Split('|').Select(static goods => goods.Split(',')).Where(static goods => goods.Length > 1).Select(static goods =>
            Global.GetDummyGoodsDataOb(Global.SafeConvertToInt32(goods[0]), 0, 0, 0, 0, 0, Global.SafeConvertToInt32(goods[1]), 0, 0, 0)),
    ];

    /// <summary>Reads "goods,count" into two numbers; null when one of them is missing.</summary>
    public static int[]? ParserGoodsString2(string? goodsStr)
    {
        var numbers = (goodsStr ?? "").Split(',').Select(static part => LibExt.SafeToInt32(part, 0)).ToArray();
        return numbers is [> 0, > 0] ? numbers : null;
    }

    /// <summary>Reads times of the day, "8:30" or "20:00:15", into seconds.</summary>
    public static List<int> ParserTimeArrayString2(string str, char spl) =>
        [.. str.Split(spl).Select(static time => SecondsAt(time, withSeconds: true)).OfType<int>()];

    /// <summary>Reads "1,10:00-12:00|...": the starts of the times, or with 1 their ends, in seconds since the week began on Monday.
    /// Those without a day lie a day before that.</summary>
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
            // Sunday may be written as 0.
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
