using System.Text;

namespace Dawnmere.Game;

public static partial class UIHelper
{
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
