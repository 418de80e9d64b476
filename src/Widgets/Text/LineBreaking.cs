namespace Dawnmere.Widgets;

/// <summary>Decides where a line may be broken: after blanks and hyphens, and between Chinese characters except next to certain
/// punctuation.</summary>
internal static class LineBreaking
{
    private const string NeverFirst = "!%),.:;?]}°·’”…‰、。〃々〉》」』】〕〗！％），．：；？］｝～";
    private const string NeverLast = "$([{£¥‘“〈《「『【〔〖（［｛￥＄";

    public static bool CanBreak(int before, int after)
    {
        if (IsBlank(after))
            return false;
        if (IsBlank(before))
            return true;
        if (before is '-' or '–' && after < 0x10000 && char.IsLetter((char)after))
            return true;
        return (IsWide(before) || IsWide(after)) && !Contains(NeverFirst, after) && !Contains(NeverLast, before);
    }

    public static bool IsBlank(int character) => character is ' ' or '\t' or '\u3000';

    public static bool IsWide(int character) => character is >= 0x2e80 and <= 0xd7ff or >= 0xf900 and <= 0xfaff or >= 0xfe30 and <= 0xfe4f
        or >= 0xff00 and <= 0xffef or >= 0x1f300 and <= 0x1faff or >= 0x20000 and <= 0x3ffff;

    /// <summary>Whether Chinese fonts draw this punctuation mark as wide as a character, while other languages need it narrow.</summary>
    public static bool IsShared(int character) => character is 0xb7 or >= 0x2010 and <= 0x2027 or >= 0x2030 and <= 0x205e;

    private static bool Contains(string marks, int character) => character < 0x10000 && marks.Contains((char)character);
}
