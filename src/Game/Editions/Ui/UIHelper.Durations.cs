using System.Text;

namespace Dawnmere.Game;

public static partial class UIHelper
{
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

    public static string FormatSecsHM(long secs, string def) => secs < 0 ? def : Fill("{0:00}:{1}", secs / Hour, Two(Minutes(secs)));

    /// <summary>In words; the simple form says only a number of days, or hours and minutes.</summary>
    public static string FormatSecsShortTime(long secs, bool displaySimple) => InWords(secs, displaySimple, "{0}天");

    /// <summary>A span in words, with every unit below the first one that is not empty at the end.</summary>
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
}
