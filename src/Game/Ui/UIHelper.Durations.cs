using System.Text;

namespace Dawnmere.Game;

/// <summary>Texts and small services that all panels share.</summary>
public static partial class UIHelper
{
    /// <summary>A duration in words; the simple form says only how many days, or hours and minutes. "" below a second.</summary>
    public static string FormatSecs3(long secs, bool displaySimple)
    {
        if (secs < 1)
            return "";
        var (days, hours, minutes, seconds) = (secs / 86400, secs / 3600 % 24, secs / 60 % 60, secs % 60);
        var text = new StringBuilder();
        if (days > 0)
        {
            Add(displaySimple ? "{0}天后" : "{0}天", days);
            if (displaySimple)
                return text.ToString();
        }
        if (hours > 0)
            Add("{0}小时", hours);
        if (minutes > 0 || hours > 0 && seconds > 0)
        {
            Add("{0}分钟", minutes);
            if (hours > 0 && displaySimple)
                return text.ToString();
        }
        if (seconds > 0)
            Add("{0}秒", seconds);
        return text.ToString();

        void Add(string format, long number) => text.ConcatFormat(Global.GetLang(format), number);
    }
}
