using System.Text;

namespace Dawnmere.Base;

/// <summary>
/// JSON as values: an object is a <c>Dictionary&lt;string, object?&gt;</c>, an array a <c>List&lt;object?&gt;</c>,
/// a number a double.
/// </summary>
public static class OBJson
{
    /// <summary>Null when there is no text or it makes no sense.</summary>
    /// <exception cref="FormatException">A number in it is none.</exception>
    public static object? jsonDecode(string? text)
    {
        object? value = null;
        if (text != null)
            new JsonReader(text).TryRead(out value);
        return value;
    }

    /// <summary>Null when the value, or one inside it, is of a kind that JSON does not know.</summary>
    public static string? jsonEncode(object? value)
    {
        var json = new StringBuilder(2000);
        return JsonWriter.Write(json, value) ? json.ToString() : null;
    }
}
