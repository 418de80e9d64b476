using System.Globalization;
using System.Numerics;
using ZaVidaRideva.Drawing;

namespace ZaVidaRideva.GameEngine.Common;

/// <summary>Converts table cells and message fields. What cannot be parsed becomes a default, usually 0.</summary>
public static class ConvertExt
{
    private const NumberStyles RealStyle = NumberStyles.Float | NumberStyles.AllowThousands;

    public static int SafeConvertToInt32(string text) => ToInt32(text.Trim());

    public static long SafeConvertToInt64(string text) => SafeToInt64(text.Trim());

    public static long SafeToInt64(string? text) => long.TryParse(text, out var value) ? value : 0;

    public static byte ToByte(string? text) => byte.TryParse(text, out var value) ? value : (byte)0;

    public static double SafeConvertToDouble(string text) => ToDouble(text.Trim());

    public static float SafeConvertToFloat(string text, float def) =>
        float.TryParse(text.Trim(), RealStyle, CultureInfo.CurrentCulture, out var value) ? value : def;

    /// <summary>Converts a date and time to milliseconds since the year 1.</summary>
    public static long SafeConvertToTicks(string? text) =>
        DateTime.TryParse(text, out var time) ? time.Ticks / TimeSpan.TicksPerMillisecond : 0;

    /// <summary>Converts each part to a number, 0 if it is none. Returns null for a blank text.</summary>
    public static int[]? String2IntArray(string? text, char separator) => Split(text, separator, ToInt32);

    /// <summary>Converts each part to a number, 0 if it is none. Returns null for a blank text.</summary>
    public static double[]? String2DoubleArray(string? text, char separator) => Split(text, separator, ToDouble);

    /// <summary>Converts the parts that are not blank. Returns null for a blank text.</summary>
    public static List<int>? String2IntList(string text, char separator)
    {
        if (text.Trim().Length == 0)
            return null;
        var numbers = new List<int>();
        foreach (var part in text.AsSpan().Split(separator))
        {
            if (!text.AsSpan(part).IsWhiteSpace())
                numbers.Add(ToInt32(text.AsSpan(part).Trim()));
        }
        return numbers;
    }

    public static int[] StringArray2IntArray(string[] texts) => Array.ConvertAll(texts, SafeConvertToInt32);

    public static double[] StringArray2DoubleArray(string[] texts) => Array.ConvertAll(texts, SafeConvertToDouble);

    /// <summary>Parses points written as "x:y,x:y". A part without exactly two coordinates becomes (0, 0). Returns null for a blank
    /// text.</summary>
    public static Point[]? StrToPointArray(string text) => Split(text.Trim(), ',', part => ToPoint(part, ':'));

    /// <summary>Parses points written as "x_y,x_y". A part without exactly two coordinates becomes (0, 0). Returns null for a blank
    /// text.</summary>
    public static Point[]? StrToPointArray2(string text) => Split(text.Trim(), ',', part => ToPoint(part, '_'));

    public static string IntArray2String(int[]? numbers, char separator) => Array2String(numbers, separator);

    public static string StringArray2String(string[]? texts, char separator) => Array2String(texts, separator);

    public static string Array2String<T>(T[]? values, char separator) => values == null ? "" : string.Join(separator, values);

    public static Vector3 MeterToCentimeter(Vector3 vector) => vector * 100;

    public static Vector3 CentimeterMeter(Vector3 vector) => vector / 100;

    private static int ToInt32(ReadOnlySpan<char> text) => int.TryParse(text, out var value) ? value : 0;

    private static double ToDouble(ReadOnlySpan<char> text) =>
        double.TryParse(text, RealStyle, CultureInfo.CurrentCulture, out var value) ? value : 0;

    private static Point ToPoint(ReadOnlySpan<char> text, char separator)
    {
        var middle = text.IndexOf(separator);
        if (middle < 0 || text[(middle + 1)..].Contains(separator))
            return Point.Empty;
        var x = text[..middle].Trim();
        var y = text[(middle + 1)..].Trim();
        return x.IsEmpty || y.IsEmpty ? Point.Empty : new Point(ToInt32(x), ToInt32(y));
    }

    private static T[]? Split<T>(string? text, char separator, Func<ReadOnlySpan<char>, T> convert)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        var values = new T[text.AsSpan().Count(separator) + 1];
        var i = 0;
        foreach (var part in text.AsSpan().Split(separator))
            values[i++] = convert(text.AsSpan(part).Trim());
        return values;
    }
}
