using System.Globalization;
using System.Numerics;
using System.Reflection;
using Dawnmere.Game;
using Vrel.Xml;

namespace Dawnmere.Builder;

/// <summary>Turns the rows of a readable table into the form that the client reads.</summary>
internal static class TableForms
{
    /// <summary>Each row told against the one before it.</summary>
    public static byte[] Delta<T>(XElement table, string row) where T : DeltaRow, new() =>
        VOBinOperator.Write(table.ElementsList(row).Select(XmlRow.From<T>));

    /// <summary>Each row with a mask of what it says. An attribute that is no field is a mistake.</summary>
    public static byte[] Masked<T>(XElement table, string row, MaskedForm<T> form) where T : new()
    {
        var target = new MemoryStream();
        foreach (var element in table.ElementsList(row))
        {
            var filled = new T();
            foreach (var attribute in element.Attributes())
            {
                var field = typeof(T).GetField(attribute.Name, BindingFlags.Instance | BindingFlags.Public) ??
                    throw new FormatException($"{row} {element.GetAttributeStr("ID")} has no \"{attribute.Name}\"");
                try
                {
                    field.SetValue(filled, Read(attribute.Value, field.FieldType));
                }
                catch (Exception error) when (error is FormatException or OverflowException)
                {
                    throw new FormatException($"{row} {element.GetAttributeStr("ID")}: {attribute.Name} cannot be \"{attribute.Value}\"");
                }
            }
            form.Write(filled, target);
        }
        return target.ToArray();
    }

    /// <summary>All rows as one record.</summary>
    public static byte[] List(XElement table, Type row)
    {
        dynamic list = Activator.CreateInstance(typeof(ProtBufList<>).MakeGenericType(row))!;
        return list.ToBytes(table);
    }

    private static object Read(string text, Type type)
    {
        if (type == typeof(string))
            return text;
        if (type == typeof(int))
            return int.Parse(text, CultureInfo.InvariantCulture);
        if (type == typeof(float))
            return float.Parse(text, CultureInfo.InvariantCulture);
        if (type == typeof(int[]))
            return Array.ConvertAll(text.Split(','), static part => int.Parse(part, CultureInfo.InvariantCulture));
        if (type == typeof(string[]))
            return text.Split('|');
        var parts = Array.ConvertAll(text.Split(','), static part => float.Parse(part, CultureInfo.InvariantCulture));
        return parts.Length == 3 ? new Vector3(parts[0], parts[1], parts[2]) : throw new FormatException($"\"{text}\" takes three numbers");
    }
}
