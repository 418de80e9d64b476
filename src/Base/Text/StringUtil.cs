using Dawnmere.Base;

namespace Server.Tools;

/// <summary>Formats and trims texts from tables and translations, which may contain mistakes.</summary>
public static class StringUtil
{
    private const string Blanks = "\t\n\f\r ";

    /// <summary>Replaces "{0}", "{1}" and so on. A malformed format is logged and returned unchanged.</summary>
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
