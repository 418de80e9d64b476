using Dawnmere.Base;

namespace Server.Tools;

/// <summary>Fills and trims texts that come from tables and translations, which may hold mistakes.</summary>
public static class StringUtil
{
    private const string Blanks = "\t\n\f\r ";

    /// <summary>Fills "{0}", "{1}" and so on. A format with a mistake is logged and comes back as it is.</summary>
    public static string substitute(string format, params object?[] args)
    {
        try
        {
            return string.Format(format, args);
        }
        catch (Exception error)
        {
            DebugTextLog.LogException(error);
            return format;
        }
    }

    public static string trim(string? text) => text.AsSpan().Trim(Blanks).ToString();

    public static bool isWhitespace(char character) => Blanks.Contains(character);

    public static bool isEqualIgnoreCase(string a, string b) => a.ToLower() == b.ToLower();

    public static bool IsNullOrEmpty(string? text) => string.IsNullOrEmpty(text);
}
