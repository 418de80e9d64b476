namespace Dawnmere.Game;

// Coloured texts, such as "3/5" that turns another colour when there is too little of something.
public static partial class ColorCode
{
    public static string EncodingText(string text, string color) => SHColor.GetString(color, text);

    public static string EncodingText(int count, string color) => StrExt.Format("[{0}]{1}[{2}]", color, count, close);

    public static string EncodingNeiTextLv(int min, int max, string color) =>
        StringUtil.substitute(Global.GetLang("[{0}]{1}级-{2}级[{3}]"), color, min, max, close);

    public static string EncodingNeiTextShenLv(int minChangeLife, int minLevel, int maxChangeLife, int maxLevel, string color) =>
        StringUtil.substitute(Global.GetLang("[{0}][神{1}]{2}级-[神{3}]{4}级[{5}]"), color, minChangeLife, minLevel, maxChangeLife, maxLevel,
            close);

    public static string EncodingTextLv(int changeLife, string text, string color) =>
        StringUtil.substitute(Global.GetLang("[{0}][神{1}]{2}[{3}]"), color, changeLife, text, close);

    public static string EncodingTextLvStr(string changeLife, string text, string color) =>
        StringUtil.substitute(Global.GetLang("[{0}][神{1}]{2}级[{3}]"), color, changeLife, text, close);

    /// <summary>Returns "count/need". The count is coloured if it is less than needed.</summary>
    public static string EncodingText2(long count, long need, string color) => count < need
        ? StrExt.Format("[{0}]{1}[{2}]/{3}", color, count, close, need)
        : StrExt.Format("{0}/{1}", count, need);

    /// <summary>Returns only the needed number, coloured if the count is lower.</summary>
    public static string EncodingText1(long count, long need, string color) => count < need
        ? StrExt.Format("[{0}]{1}[{2}]", color, need, close)
        : StrExt.Format("{0}", need);

    /// <summary>Returns "count/need" in the first colour, or in the second one if there is too little.</summary>
    public static string EncodingText2A(long count, long need, string color, string shortageColor) =>
        StrExt.Format("[{0}]{1}/{2}[{3}]", count < need ? shortageColor : color, count, need, close);

    public static string Format(string format, params object?[] values) => "";
}
