using System.Text;

namespace Dawnmere.Game;

// Durations in seconds, as clocks show them or in words. Below their least duration they answer the caller's own text.
public static partial class UIHelper
{
    private const long Minute = 60, Hour = 3600, Day = 86400;

    public static string FormatSecs(long secs, string def) =>
        secs < 0 ? def
        : secs >= Hour ? Fill("{0:00}时{1}分{2}秒", secs / Hour, Two(Minutes(secs)), Two(Seconds(secs)))
        : secs >= Minute ? Fill("{0:00}分{1}秒", Minutes(secs), Two(Seconds(secs)))
        : Fill("{0:00}秒", secs);

    /// <summary>Whole days, or a clock.</summary>
    public static string FormatSecs1(long secs, string def, bool isAddZero) =>
        secs < 0 ? def
        : secs >= Day ? Fill(isAddZero ? "{0:00}天" : "{0}天", secs / Day)
        : secs >= Hour ? Fill(isAddZero ? "{0:00}:{1}:{2}" : "{0}:{1}:{2}", secs / Hour, Two(Minutes(secs)), Two(Seconds(secs)))
        : secs >= Minute ? Fill(isAddZero ? "{0:00}:{1}" : "{0}:{1}", Minutes(secs), Two(Seconds(secs)))
        : isAddZero ? "00:" + Two(secs) : secs + Global.GetLang("秒");

    /// <summary>A clock whose hours go on beyond a day.</summary>
    public static string FormatSecs2(long secs, string def) =>
        secs < 0 ? def : Fill("{0:00}:{1}:{2}", secs / Hour, Two(Minutes(secs)), Two(Seconds(secs)));

    public static string FormatSecsHM(long secs, string def) => secs < 0 ? def : Fill("{0:00}:{1}", secs / Hour, Two(Minutes(secs)));

    public static string FormatSecsMS(long secs, string def) => secs < 0 ? def : Fill("{0}:{1}", Two(Minutes(secs)), Two(Seconds(secs)));

    /// <summary>A clock that shows hours only from the first one on.</summary>
    public static string FormatSecs3(long secs) => secs < Hour ? FormatSecsMS(secs, "00:00") : FormatSecs2(secs, "");

    /// <summary>In words; the simple form says only after how many days, or hours and minutes. "" below a second.</summary>
    public static string FormatSecs3(long secs, bool displaySimple) => InWords(secs, displaySimple, displaySimple ? "{0}天后" : "{0}天");

    /// <summary>The same with a plain number of days.</summary>
    public static string FormatSecsShortTime(long secs, bool displaySimple) => InWords(secs, displaySimple, "{0}天");

    /// <summary>In words, with every unit below the first one that is not empty at the end.</summary>
    public static string FormatSecsShort(long secs, string def)
    {
        if (secs < 1)
            return def;
        var text = new StringBuilder();
        if (secs >= Day)
            text.Append(secs / Day).Append(Global.GetLang("天"));
        if (secs >= Hour)
            text.Append(secs % Day / Hour).Append(Global.GetLang("小时"));
        if (Minutes(secs) > 0 || secs >= Hour && Seconds(secs) > 0)
            text.Append(Minutes(secs)).Append(Global.GetLang("分钟"));
        if (Seconds(secs) > 0)
            text.Append(Seconds(secs)).Append(Global.GetLang("秒"));
        return text.ToString();
    }

    private static string InWords(long secs, bool displaySimple, string dayWord)
    {
        if (secs < 1)
            return "";
        var hours = secs % Day / Hour;
        var text = secs >= Day ? Fill(dayWord, secs / Day) : "";
        if (secs >= Day && displaySimple)
            return text;
        if (hours > 0)
            text += Fill("{0}小时", hours);
        if (Minutes(secs) > 0 || hours > 0 && Seconds(secs) > 0)
        {
            text += Fill("{0}分钟", Minutes(secs));
            if (hours > 0 && displaySimple)
                return text;
        }
        return Seconds(secs) > 0 ? text + Fill("{0}秒", Seconds(secs)) : text;
    }

    private static long Minutes(long secs) => secs % Hour / Minute;

    private static long Seconds(long secs) => secs % Minute;

    private static string Two(long number) => Global.FormatStr("00", number.ToString());
}
