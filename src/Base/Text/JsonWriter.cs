using System.Collections;
using System.Globalization;
using System.Text;

namespace Dawnmere.Base;

/// <summary>Writes JSON as the platform's services expect it: every character outside printable ASCII is escaped.</summary>
internal static class JsonWriter
{
    /// <summary>Returns false if the value, or one inside it, has a type that JSON does not have.</summary>
    public static bool Write(StringBuilder json, object? value)
    {
        switch (value)
        {
            case null:
                json.Append("null");
                return true;
            case string or char:
                WriteString(json, value.ToString()!);
                return true;
            case bool flag:
                json.Append(flag ? "true" : "false");
                return true;
            case IDictionary table:
                return WriteObject(json, table);
            case IList list:
                return WriteArray(json, list);
        }
        if (!value.GetType().IsPrimitive || value is not IConvertible)
            return false;
        var number = Convert.ToDouble(value, CultureInfo.InvariantCulture);
        json.Append(double.IsFinite(number) ? number.ToString("G15", CultureInfo.InvariantCulture) : "null");
        return true;
    }

    private static bool WriteObject(StringBuilder json, IDictionary table)
    {
        json.Append('{');
        var separator = "";
        foreach (DictionaryEntry entry in table)
        {
            json.Append(separator);
            WriteString(json, entry.Key.ToString()!);
            json.Append(':');
            if (!Write(json, entry.Value))
                return false;
            separator = ", ";
        }
        json.Append('}');
        return true;
    }

    private static bool WriteArray(StringBuilder json, IList list)
    {
        json.Append('[');
        for (var i = 0; i < list.Count; i++)
        {
            if (i > 0)
                json.Append(", ");
            if (!Write(json, list[i]))
                return false;
        }
        json.Append(']');
        return true;
    }

    private static void WriteString(StringBuilder json, string text)
    {
        json.Append('"');
        foreach (var c in text)
        {
            switch (c)
            {
                case '\b': json.Append("\\b"); break;
                case '\t': json.Append("\\t"); break;
                case '\n': json.Append("\\n"); break;
                case '\f': json.Append("\\f"); break;
                case '\r': json.Append("\\r"); break;
                case '"' or '\\': json.Append('\\').Append(c); break;
                case >= ' ' and <= '~': json.Append(c); break;
                default: json.Append($"\\u{(int)c:x4}"); break;
            }
        }
        json.Append('"');
    }
}
