using System.Globalization;
using System.Numerics;
using Dawnmere.Game;
using Vrel.Xml;

namespace Dawnmere.Builder;

/// <summary>Encodes the rows of an XML table for the client.</summary>
internal static class TableEncoder
{
    /// <summary>Each row only contains its differences from the row before it.</summary>
    public static byte[] EncodeDelta(XElement table, TableSchema schema) => VOBinOperator.Write(table.ElementsList(schema.Table.Row)
        .Select(element =>
        {
            var row = (DeltaRow)Activator.CreateInstance(schema.RowType)!;
            row.CopyFrom(element);
            return row;
        }));

    /// <summary>Each row begins with a bit mask of the columns that it contains. Cells that cannot be parsed are left out.
    /// <see cref="TableCheck"/> reports them.</summary>
    public static byte[] EncodeMasked(XElement table, TableSchema schema)
    {
        var target = new MemoryStream();
        dynamic format = schema.RowType.GetField(nameof(TaskVO.Reader))!.GetValue(null)!;
        foreach (var element in table.ElementsList(schema.Table.Row))
        {
            dynamic row = Activator.CreateInstance(schema.RowType)!;
            foreach (var column in RowColumns.Of(schema.RowType).All)
                if (element.ParseStr(column.Name, out var cell) && ParseCell(cell, column.Field.FieldType) is { } value)
                    column.Field.SetValue(row, value);
            format.Write(row, target);
        }
        return target.ToArray();
    }

    /// <summary>All rows are one protobuf message.</summary>
    public static byte[] EncodeList(XElement table, TableSchema schema)
    {
        dynamic list = Activator.CreateInstance(typeof(ProtBufList<>).MakeGenericType(schema.RowType))!;
        return list.ToBytes(table, schema.Table.Row);
    }

    /// <summary>Returns null if the cell cannot be parsed.</summary>
    private static object? ParseCell(string text, Type type)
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
        var numbers = Array.ConvertAll(text.Split(','), static part => (float)CellParser.ParseDouble(part));
        return numbers is [var x, var y, var z] ? new Vector3(x, y, z) : null;
    }
}
