using System.Text;

namespace Dawnmere.Game;

// Durations in seconds, as clocks show them or in words. Below their least duration they answer the caller's own text.
public static partial class UIHelper
{
    private const long Minute = 60;
    private const long Hour = 3600;
    private const long Day = 86400;

    /// <summary>A clock whose hours go on beyond a day.</summary>
    public static string FormatSecs2(long secs, string def) =>
        secs < 0 ? def : Fill("{0:00}:{1}:{2}", secs / Hour, Two(Minutes(secs)), Two(Seconds(secs)));

    public static string FormatSecsMS(long secs, string def) => secs < 0 ? def : Fill("{0}:{1}", Two(Minutes(secs)), Two(Seconds(secs)));

    /// <summary>A clock that shows hours only from the first one on.</summary>
    public static string FormatSecs3(long secs) => secs < Hour ? FormatSecsMS(secs, "00:00") : FormatSecs2(secs, "");

    /// <summary>In words; the simple form says only after how many days, or hours and minutes. "" below a second.</summary>
    public static string FormatSecs3(long secs, bool displaySimple) => InWords(secs, displaySimple, displaySimple ? "{0}天后" : "{0}天");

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
