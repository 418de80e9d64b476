using System.Text;

namespace Dawnmere.Game;

// Formats durations in seconds, as a clock or in words. The clock formats return the default text for a negative duration.
public static partial class UIHelper
{
    private const long SecondsPerMinute = 60;
    private const long SecondsPerHour = 3600;
    private const long SecondsPerDay = 86400;

    /// <summary>Formats a duration as hours:minutes:seconds. Hours may exceed 24.</summary>
    public static string FormatSecs2(long secs, string def) =>
        secs < 0 ? def : FillText("{0:00}:{1}:{2}", secs / SecondsPerHour, TwoDigits(GetMinutePart(secs)), TwoDigits(GetSecondPart(secs)));

    public static string FormatSecsMS(long secs, string def) =>
        secs < 0 ? def : FillText("{0}:{1}", TwoDigits(GetMinutePart(secs)), TwoDigits(GetSecondPart(secs)));

    /// <summary>Formats a duration as minutes:seconds, from one hour on with hours.</summary>
    public static string FormatSecs3(long secs) => secs < SecondsPerHour ? FormatSecsMS(secs, "00:00") : FormatSecs2(secs, "");

    /// <summary>Formats a duration in words. The simple form has fewer parts: "after n days", hours and minutes, or minutes and seconds.
    /// Returns "" below one second.</summary>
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
