namespace Dawnmere.Base;

/// <summary>Reads the number that a text begins with and ignores what follows it.</summary>
public static class LibExt
{
    /// <summary>The default stands for no text only: a text without a number reads as 0.</summary>
    public static int SafeToInt32(string? text, int def) => string.IsNullOrEmpty(text) ? def : (int)Scan(text);

    /// <summary>The default stands for no text only: a text without a number reads as 0.</summary>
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
