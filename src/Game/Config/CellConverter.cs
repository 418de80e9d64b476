using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Dawnmere.Game;

/// <summary>Converts cells to the types of their fields.</summary>
internal static class CellConverter
{
    /// <summary>Returns the value for missing cells: the field's initial value. For numbers it is <paramref name="otherwise"/>, unless that
    /// is -1 and the initial value is not 0.</summary>
    public static object? DefaultOf(object? initial, int otherwise) => initial switch
    {
        int and not 0 or long and not 0 or float and not 0 or double and not 0 when otherwise == -1 => initial,
        int => otherwise,
        long => (long)otherwise,
        float => (float)otherwise,
        double => (double)otherwise,
        _ => initial,
    };

    /// <param name="cell">The cell's text, or null if the source lacks it.</param>
    public static object? Read(string? cell, RowColumns.Column column)
    {
        var type = column.Field.FieldType;
        if (type == typeof(int))
            return Number<int>(cell, column);
        if (type == typeof(string))
            return cell == null ? column.DefaultValue : UnescapeLineBreaks(cell);
        if (type == typeof(float))
            return Number<float>(cell, column);
        if (type == typeof(double))
            return Number<double>(cell, column);
        if (type == typeof(long))
            return Number<long>(cell, column);
        cell ??= "";
        if (type == typeof(string[]))
            return cell.Length > 0 ? UnescapeLineBreaks(cell).Split('|') : Array.Empty<string>();
        if (type == typeof(int[]))
            return Numbers(cell);
        if (type == typeof(HashSet<int>))
            return Numbers(cell).ToHashSet();
        if (type == typeof(Dictionary<int, int>))
            return CellParser.ParsePairs(cell, ConvertExt.SafeConvertToInt32);
        return type == typeof(Dictionary<int, double>)
            ? CellParser.ParsePairs(cell, CellParser.ParseDouble)
            : throw UnsupportedType(column);
    }

    /// <summary>Returns the method that reads a column of this type from a delta-encoded record.</summary>
    public static MethodInfo SlotReader(RowColumns.Column column)
    {
        var type = column.Field.FieldType;
        Delegate reader = type == typeof(int) ? Number : type == typeof(string) ? Text : type == typeof(float)
            ? Float
            : throw UnsupportedType(column);
        return reader.Method;
    }

    private static object Number<T>(string? cell, RowColumns.Column column) where T : INumber<T> =>
        T.TryParse(cell, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : column.DefaultValue!;

    private static int[] Numbers(string cell) => ConvertExt.String2IntArray(cell, ',') ?? [];

    /// <summary>Replaces each written "\n" by a line break.</summary>
    private static string UnescapeLineBreaks(string cell) => cell.Replace("\\n", "\n");

    private static int Number(TrdGoodVOPairs slots, int index) => slots.Numbers[index];

    private static string Text(TrdGoodVOPairs slots, int index) => slots.Texts[index];

    private static float Float(TrdGoodVOPairs slots, int index) =>
        float.TryParse(slots.Texts[index], NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    private static NotSupportedException UnsupportedType(RowColumns.Column column) =>
        new($"a column cannot be {column.Field.FieldType}: {column.Field.DeclaringType}.{column.Field.Name}");
}
