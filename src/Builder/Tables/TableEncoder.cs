using System.Globalization;
using System.Numerics;
using Dawnmere.Game;
using Vrel.Xml;

namespace Dawnmere.Builder;

/// <summary>Turns the rows of a readable table into the form that the client reads.</summary>
internal static class TableEncoder
{
    /// <summary>Each row told against the one before it.</summary>
    public static byte[] Delta(XElement table, TableSchema declared) => VOBinOperator.Write(table.ElementsList(declared.Table.Row).Select(element =>
    {
        var row = (DeltaRow)Activator.CreateInstance(declared.Row)!;
        row.CopyFrom(element);
        return row;
    }));

    /// <summary>Each row with a mask of what it says. What the game would not understand is left out: <see cref="TableCheck"/> tells of it.</summary>
    public static byte[] Masked(XElement table, TableSchema declared)
    {
        var target = new MemoryStream();
        dynamic form = declared.Row.GetField(nameof(TaskVO.Reader))!.GetValue(null)!;
        foreach (var element in table.ElementsList(declared.Table.Row))
        {
            dynamic row = Activator.CreateInstance(declared.Row)!;
            foreach (var column in RowColumns.Of(declared.Row).All)
                if (element.ParseStr(column.Name, out var cell) && Read(cell, column.Field.FieldType) is { } value)
                    column.Field.SetValue(row, value);
            form.Write(row, target);
        }
        return target.ToArray();
    }

    /// <summary>All rows as one record.</summary>
    public static byte[] List(XElement table, TableSchema declared)
    {
        dynamic list = Activator.CreateInstance(typeof(ProtBufList<>).MakeGenericType(declared.Row))!;
        return list.ToBytes(table, declared.Table.Row);
    }

    private static object? Read(string text, Type type)
    {
        if (type == typeof(string))
            return text;
        if (type == typeof(int))
            return int.TryParse(text, CultureInfo.InvariantCulture, out var whole) ? whole : null;
        if (type == typeof(float))
            return float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
        if (type == typeof(int[]))
            return Array.ConvertAll(text.Split(','), static part => (int)CellParser.ParseDouble(part));
        if (type == typeof(string[]))
            return text.Split('|');
        return text.Split(',') is [var x, var y, var z] ? new Vector3((float)CellParser.ParseDouble(x), (float)CellParser.ParseDouble(y), (float)CellParser.ParseDouble(z)) : null;
    }
}
