using System.Text;

namespace Dawnmere.Game;

// Durations in seconds, as clocks show them or in words. Below their least duration they answer the caller's own text.
public static partial class UIHelper
{
    private const long SecondsPerMinute = 60;
    private const long SecondsPerHour = 3600;
    private const long SecondsPerDay = 86400;

    /// <summary>A clock whose hours go on beyond a day.</summary>
    public static string FormatSecs2(long secs, string def) =>
        secs < 0 ? def : FillText("{0:00}:{1}:{2}", secs / SecondsPerHour, TwoDigits(GetMinutePart(secs)), TwoDigits(GetSecondPart(secs)));

    public static string FormatSecsMS(long secs, string def) => secs < 0 ? def : FillText("{0}:{1}", TwoDigits(GetMinutePart(secs)), TwoDigits(GetSecondPart(secs)));

    /// <summary>A clock that shows hours only from the first one on.</summary>
    public static string FormatSecs3(long secs) => secs < SecondsPerHour ? FormatSecsMS(secs, "00:00") : FormatSecs2(secs, "");

    /// <summary>In words; the simple form says only after how many days, or hours and minutes. "" below a second.</summary>
    public static string FormatSecs3(long secs, bool displaySimple) => FormatInWords(secs, displaySimple, displaySimple ? "{0}天后" : "{0}天");

    private static string FormatInWords(long secs, bool displaySimple, string dayWord)
    {
        if (secs < 1)
            return "";
        var hours = secs % SecondsPerDay / SecondsPerHour;
        var text = secs >= SecondsPerDay ? FillText(dayWord, secs / SecondsPerDay) : "";
        if (secs >= SecondsPerDay && displaySimple)
            return text;
        if (hours > 0)
            text += FillText("{0}小时", hours);
        if (GetMinutePart(secs) > 0 || hours > 0 && GetSecondPart(secs) > 0)
        {
            text += FillText("{0}分钟", GetMinutePart(secs));
            if (hours > 0 && displaySimple)
                return text;
        }
        return GetSecondPart(secs) > 0 ? text + FillText("{0}秒", GetSecondPart(secs)) : text;
    }

    private static long GetMinutePart(long secs) => secs % SecondsPerHour / SecondsPerMinute;

    private static long GetSecondPart(long secs) => secs % SecondsPerMinute;

    private static string TwoDigits(long number) => Global.FormatStr("00", number.ToString());
}
