using System.Text;

namespace Dawnmere.Game;

// Formats durations in seconds, as a clock or in words. The clock formats return the default text for a negative duration.
public static partial class UIHelper
{
    private const long SecondsPerDay = 86400;

    public static string FormatSecs(long secs, string def) =>
        secs < 0 ? def
        : secs >= SecondsPerHour ? FillText("{0:00}时{1}分{2}秒", secs / SecondsPerHour, TwoDigits(GetMinutePart(secs)),
        TwoDigits(GetSecondPart(secs)))
        : secs >= SecondsPerMinute ? FillText("{0:00}分{1}秒", GetMinutePart(secs), TwoDigits(GetSecondPart(secs)))
        : FillText("{0:00}秒", secs);

    /// <summary>Formats a duration in whole days or as a clock time. Without leading zeros, less than a minute is shown as "30秒".</summary>
    public static string FormatSecs1(long secs, string def, bool isAddZero) =>
        secs < 0 ? def
        : secs >= SecondsPerDay ? FillText(isAddZero ? "{0:00}天" : "{0}天", secs / SecondsPerDay)
        : secs >= SecondsPerHour ? FillText(isAddZero ? "{0:00}:{1}:{2}" : "{0}:{1}:{2}", secs / SecondsPerHour,
        TwoDigits(GetMinutePart(secs)), TwoDigits(GetSecondPart(secs)))
        : secs >= SecondsPerMinute ? FillText(isAddZero ? "{0:00}:{1}" : "{0}:{1}", GetMinutePart(secs), TwoDigits(GetSecondPart(secs)))
        : isAddZero ? "00:" + TwoDigits(secs) : secs + Global.GetLang("秒");

    public static string FormatSecsHM(long secs, string def) =>
        secs < 0 ? def : FillText("{0:00}:{1}", secs / SecondsPerHour, TwoDigits(GetMinutePart(secs)));

    /// <summary>Formats a duration in words. The simple form has fewer parts: days, hours and minutes, or minutes and seconds.</summary>
    public static string FormatSecsShortTime(long secs, bool displaySimple) => FormatInWords(secs, displaySimple, "{0}天");

    /// <summary>Formats a duration in words, from days to seconds.</summary>
    public static string FormatSecsShort(long secs, string def)
    {
        if (secs < 1)
            return def;
        var text = new StringBuilder();
        if (secs >= SecondsPerDay)
            text.Append(secs / SecondsPerDay).Append(Global.GetLang("天"));
        if (secs >= SecondsPerHour)
            text.Append(secs % SecondsPerDay / SecondsPerHour).Append(Global.GetLang("小时"));
        if (GetMinutePart(secs) > 0 || secs >= SecondsPerHour && GetSecondPart(secs) > 0)
            text.Append(GetMinutePart(secs)).Append(Global.GetLang("分钟"));
        if (GetSecondPart(secs) > 0)
            text.Append(GetSecondPart(secs)).Append(Global.GetLang("秒"));
        return text.ToString();
    }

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
}
