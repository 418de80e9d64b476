using System.Globalization;
using System.Reflection;

namespace Dawnmere.Game;

/// <summary>Reads single columns, each as the type of its field.</summary>
internal static class RowValues
{
    public static object Read(XElement row, RowColumns.Column column)
    {
        var (type, name, missing) = (column.Field.FieldType, column.Name, column.Missing);
        if (type == typeof(int))
            return row.GetAttributeInt(name, missing);
        if (type == typeof(string))
            return row.GetAttributeStr(name);
        if (type == typeof(float))
            return row.GetAttributeFloat(name, missing);
        if (type == typeof(double))
            return (double)row.GetAttributeFloat(name, missing);
        if (type == typeof(long))
            return row.GetAttributeLong(name, missing);
        if (type == typeof(string[]))
            return row.GetAttributeStr(name) is { Length: > 0 } text ? text.Split('|') : Array.Empty<string>();
        var numbers = row.GetAttributeIntArray(name, ',') ?? [];
        return type == typeof(int[]) ? numbers : type == typeof(HashSet<int>) ? numbers.ToHashSet() : throw Unfit(column);
    }

    /// <summary>What reads the column from its slot.</summary>
    public static MethodInfo SlotReader(RowColumns.Column column)
    {
        var type = column.Field.FieldType;
        Delegate reader = type == typeof(int) ? Number : type == typeof(string) ? Text : type == typeof(float) ? Fraction : throw Unfit(column);
        return reader.Method;
    }

    private static int Number(TrdGoodVOPairs slots, int index) => slots.Numbers[index];

    private static string Text(TrdGoodVOPairs slots, int index) => slots.Texts[index];

    private static float Fraction(TrdGoodVOPairs slots, int index) =>
        float.TryParse(slots.Texts[index], NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : 0;

    private static NotSupportedException Unfit(RowColumns.Column column) =>
        new($"a column cannot be {column.Field.FieldType}: {column.Field.DeclaringType}.{column.Field.Name}");
}
