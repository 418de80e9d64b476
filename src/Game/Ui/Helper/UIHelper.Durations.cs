namespace Dawnmere.Game;

// Formats durations in seconds as a clock. A negative duration gives the default text.
public static partial class UIHelper
{
    private const long SecondsPerMinute = 60;
    private const long SecondsPerHour = 3600;

    /// <summary>Formats a duration as hours:minutes:seconds. Hours may exceed 24.</summary>
    public static string FormatSecs2(long secs, string def) =>
        secs < 0 ? def : FillText("{0:00}:{1}:{2}", secs / SecondsPerHour, TwoDigits(GetMinutePart(secs)), TwoDigits(GetSecondPart(secs)));

    public static string FormatSecsMS(long secs, string def) =>
        secs < 0 ? def : FillText("{0}:{1}", TwoDigits(GetMinutePart(secs)), TwoDigits(GetSecondPart(secs)));

    /// <summary>Formats a duration as minutes:seconds, from one hour on with hours.</summary>
    public static string FormatSecs3(long secs) => secs < SecondsPerHour ? FormatSecsMS(secs, "00:00") : FormatSecs2(secs, "");

    private static long GetMinutePart(long secs) => secs % SecondsPerHour / SecondsPerMinute;

    private static long GetSecondPart(long secs) => secs % SecondsPerMinute;

    private static string TwoDigits(long number) => Global.FormatStr("00", number.ToString());
}
