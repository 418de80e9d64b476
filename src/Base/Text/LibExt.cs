namespace Dawnmere.Base;

/// <summary>Parses the number at the beginning of a text and ignores the rest.</summary>
public static class LibExt
{
    /// <summary>Returns `def` only for an empty text. A text that does not begin with a number gives 0.</summary>
    public static int SafeToInt32(string? text, int def) => string.IsNullOrEmpty(text) ? def : (int)Scan(text);

    /// <summary>Returns `def` only for an empty text. A text that does not begin with a number gives 0.</summary>
    public static long SafeToInt64(string? text, long def) => string.IsNullOrEmpty(text) ? def : Scan(text);

    public static bool IsNullOrEmpty<T>(ICollection<T>? list) => list is null or { Count: 0 };

    private static long Scan(string text)
    {
        long value = 0, sign = 1;
        foreach (var c in text)
        {
            if (char.IsAsciiDigit(c))
                value = value * 10 + (c - '0');
            else if (c == '-' && value == 0)
                sign = -1;
            else
                break;
        }
        return sign * value;
    }
}
