using System.Text;

namespace Dawnmere.Base;

/// <summary>Reads and writes JSON. An object is a <c>Dictionary&lt;string, object?&gt;</c>, an array a <c>List&lt;object?&gt;</c>, a number
/// a double.</summary>
public static class OBJson
{
    /// <summary>Returns null if the text is null or not valid JSON.</summary>
    /// <exception cref="FormatException">The text has a malformed number.</exception>
    public static object? jsonDecode(string? text)
    {
        object? value = null;
        if (text != null)
            new JsonReader(text).TryRead(out value);
        return value;
    }

    /// <summary>Returns null if the value, or one inside it, has a type that JSON does not have.</summary>
    public static string? jsonEncode(object? value)
    {
        var json = new StringBuilder(2000);
        return JsonWriter.Write(json, value) ? json.ToString() : null;
    }
}
