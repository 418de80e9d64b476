using System.Globalization;
using System.Text;

namespace Dawnmere.Base;

/// <summary>Appends numbers to a StringBuilder without allocating.</summary>
public static class StringBuilderExtensions
{
    private const int DefaultDecimals = 5;

    public static StringBuilder ConcatFormat<A>(this StringBuilder builder, string format, A a) =>
        builder.ConcatFormat(format, a, 0, 0, 0);

    public static StringBuilder ConcatFormat<A, B>(this StringBuilder builder, string format, A a, B b) =>
        builder.ConcatFormat(format, a, b, 0, 0);

    public static StringBuilder ConcatFormat<A, B, C>(this StringBuilder builder, string format, A a, B b, C c) =>
        builder.ConcatFormat(format, a, b, c, 0);

    /// <summary>Replaces "{0}" to "{3}" by the values. "{0:000}" pads with zeros, "{0:X4}" writes a whole number in hexadecimal, "{0:.00}"
    /// sets the decimals of a float (default: five). "{{" writes one brace.</summary>
    public static StringBuilder ConcatFormat<A, B, C, D>(this StringBuilder builder, string format, A a, B b, C c, D d)
    {
        var rest = format.AsSpan();
        for (int open; (open = rest.IndexOf('{')) >= 0;)
        {
            builder.Append(rest[..open]);
            rest = rest[(open + 1)..];
            if (rest.StartsWith("{"))
            {
                builder.Append('{');
                rest = rest[1..];
                continue;
            }
            var close = rest.IndexOf('}');
            if (close < 0)
                throw new FormatException($"a brace is not closed in \"{format}\"");
            var style = Style.Read(rest[..close]);
            switch (close == 0 ? '\0' : rest[0])
            {
                case '0': Append(builder, a, style); break;
                case '1': Append(builder, b, style); break;
                case '2': Append(builder, c, style); break;
                case '3': Append(builder, d, style); break;
            }
            rest = rest[(close + 1)..];
        }
        return builder.Append(rest);
    }

    public static StringBuilder Concat(this StringBuilder builder, ulong value, int pad = 0, char padChar = '0', uint radix = 10)
    {
        Span<char> digits = stackalloc char[64];
        var start = digits.Length;
        do
        {
            digits[--start] = "0123456789ABCDEF"[(int)(value % radix)];
            value /= radix;
        }
        while (value != 0);
        return builder.Append(padChar, Math.Max(0, pad - (digits.Length - start))).Append(digits[start..]);
    }

    public static StringBuilder Concat(this StringBuilder builder, uint value, int pad = 0, char padChar = '0', uint radix = 10) =>
        builder.Concat((ulong)value, pad, padChar, radix);

    /// <summary>Padding goes between the sign and the digits.</summary>
    public static StringBuilder Concat(this StringBuilder builder, long value, int pad = 0, char padChar = '0', uint radix = 10) =>
        value < 0
            ? builder.Append('-').Concat((ulong)-value, pad, padChar, radix)
            : builder.Concat((ulong)value, pad, padChar, radix);

    public static StringBuilder Concat(this StringBuilder builder, int value, int pad = 0, char padChar = '0', uint radix = 10) =>
        builder.Concat((long)value, pad, padChar, radix);

    /// <summary>Rounds halves away from zero.</summary>
    public static StringBuilder Concat(this StringBuilder builder, float value, int decimals = DefaultDecimals, int pad = 0,
        char padChar = '0')
    {
        const float wholeOnly = 1 << 24;
        if (decimals == 0)
            return builder.Concat((long)(value < 0 ? value - 0.5 : value + 0.5), pad, padChar);
        if (value < 0)
            builder.Append('-');
        // Scaled as a double, because a float has too few digits.
        var size = Math.Abs((double)value);
        var scale = (ulong)Math.Pow(10, decimals);
        // From 2^24 on a float has no fraction, and scaling would only lose digits.
        var (whole, fraction) = size < wholeOnly ? Math.DivRem((ulong)(size * scale + 0.5), scale) : ((ulong)size, 0);
        return builder.Concat(whole, pad, padChar).Append('.').Concat(fraction, decimals);
    }

    public static StringBuilder Empty(this StringBuilder builder) => builder.Clear();

    /// <summary>Same as Clear.</summary>
    public static void GarbageFreeClear(this StringBuilder builder) => builder.Clear();

    /// <summary>Returns the text, padded with blanks to the builder's capacity.</summary>
    public static string GarbageFreeString(this StringBuilder builder) => builder.ToString().PadRight(builder.Capacity);

    private static void Append<T>(StringBuilder builder, T value, Style style)
    {
        // The JIT compiler removes the branches of other types, and the boxing with them.
        if (typeof(T) == typeof(int))
            builder.Concat((int)(object)value!, style.Pad, radix: style.Radix);
        else if (typeof(T) == typeof(long))
            builder.Concat((long)(object)value!, style.Pad, radix: style.Radix);
        else if (typeof(T) == typeof(uint))
            builder.Concat((uint)(object)value!, style.Pad, radix: style.Radix);
        else if (typeof(T) == typeof(ulong))
            builder.Concat((ulong)(object)value!, style.Pad, radix: style.Radix);
        else if (typeof(T) == typeof(float))
            builder.Concat((float)(object)value!, style.Decimals, style.Pad);
        else if (typeof(T) == typeof(double))
            builder.Append(CultureInfo.InvariantCulture, $"{(double)(object)value!:G15}");
        else if (typeof(T) == typeof(char))
            builder.Append((char)(object)value!);
        else
            builder.Append(value?.ToString());
    }

    private readonly record struct Style(uint Radix, int Pad, int Decimals)
    {
        public static Style Read(ReadOnlySpan<char> placeholder)
        {
            if (placeholder.Length < 2 || placeholder[1] != ':')
                return new Style(10, 0, DefaultDecimals);
            var rules = placeholder[2..];
            var pad = CountZeros(rules);
            rules = rules[pad..];
            if (rules.StartsWith("X"))
                return new Style(16, rules.Length > 1 && char.IsAsciiDigit(rules[1]) ? rules[1] - '0' : pad, DefaultDecimals);
            return new Style(10, pad, rules.StartsWith(".") ? CountZeros(rules[1..]) : DefaultDecimals);
        }

        private static int CountZeros(ReadOnlySpan<char> text) =>
            text.IndexOfAnyExcept('0') is >= 0 and var other ? other : text.Length;
    }
}
