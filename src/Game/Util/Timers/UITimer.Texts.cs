namespace Dawnmere.Game;

/// <summary>Formats for a number of seconds. From one day on, most of them show only the days.</summary>
public partial class UITimer
{
    /// <summary>In seconds.</summary>
    public const int Day = 86400, Hour = 3600, Minu = 60;

    public static string GetTimeBySec(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天后", t.Days),
        { Hours: > 0 } t => FormatText("{0:00}:{1:00}:{2:00}", t.Hours, t.Minutes, t.Seconds),
        { Minutes: > 0 } t => FormatText("{0:00}:{1:00}", t.Minutes, t.Seconds),
        var t => FormatText("{0:0}", t.Seconds),
    };

    /// <summary>Writes every unit that is not zero, and always the seconds.</summary>
    public static string GetTimeStrDHMSBySec(long seconds)
    {
        var t = SplitSeconds(seconds);
        return Part(t.Days, "天") + Part(t.Hours, "小时") + Part(t.Minutes, "分") + t.Seconds + Global.GetLang("秒");

        static string Part(long number, string unit) => number > 0 ? number + Global.GetLang(unit) : "";
    }

    public static string GetTimeStrAutoChange(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天后", t.Days),
        { Hours: > 0 } t => FormatText("{0:00}小时{1:00}分钟{2:00}秒", t.Hours, t.Minutes, t.Seconds),
        var t => FormatText("{0:00}分钟{1:00}秒", t.Minutes, t.Seconds),
    };

    public static string GetTimeStrAutoChange1BySec(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天后", t.Days),
        { Hours: > 0 } t => FormatText("{0:00}:{1:00}:{2:00}", t.Hours, t.Minutes, t.Seconds),
        var t => FormatText("{0:00}:{1:00}", t.Minutes, t.Seconds),
    };

    public static string GetTimeStrAutoChange2BySec(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天后", t.Days),
        var t => FormatText("{0:00}:{1:00}:{2:00}", t.Hours, t.Minutes, t.Seconds),
    };

    public static string GetTimeStrAutoChange3(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天{1}小时", t.Days, t.Hours),
        { Hours: > 0 } t => FormatText("{0:00}小时{1:00}分钟", t.Hours, t.Minutes),
        { Minutes: > 0 } t => FormatText("{0:00}分钟{1:00}秒", t.Minutes, t.Seconds),
        { Seconds: > 0 } t => FormatText("{0:00}秒", t.Seconds),
        _ => "",
    };

    public static string GetTimeStrAutoChange4(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天{1}小时", t.Days, t.Hours),
        { Hours: > 0 } t => FormatText("{0}小时{1}分钟", t.Hours, t.Minutes),
        var t => FormatText("{0}分钟{1}秒", t.Minutes, t.Seconds),
    };

    public static string GetTimeStrAutoChange5(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天后", t.Days),
        var t => FormatText("{0:00}:{1:00}", t.Hours * 60 + t.Minutes, t.Seconds),
    };

    public static string GetTimeStrAutoChange6(long seconds) => SplitSeconds(seconds) switch
    {
        { Days: > 0 } t => FormatText("{0}天后", t.Days),
        { Hours: > 0 } or { Minutes: > 0 } => FormatText("{0}分钟", seconds / 60),
        { Seconds: > 0 } t => FormatText("{0}秒", t.Seconds),
        _ => "",
    };

    private static (long Days, long Hours, long Minutes, long Seconds) SplitSeconds(long seconds) =>
        (seconds / Day, seconds / Hour % 24, seconds / Minu % 60, seconds % 60);

    private static string FormatText(string format, long a, long b = 0, long c = 0) => StrExt.Format(Global.GetLang(format), a, b, c);
}
