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
            new JsonText(text).TryRead(out value);
        return value;
    }

    /// <summary>Null when the value, or one inside it, is of a kind that JSON does not know.</summary>
    public static string? jsonEncode(object? value)
    {
        var json = new StringBuilder(2000);
        return JsonText.Write(json, value) ? json.ToString() : null;
    }
}

/// <summary>The same, and it remembers whether its last text was one. Main thread only.</summary>
public static class KyJsonTool
{
    private static int lastErrorIndex = -1;
    private static string lastDecode = "";

    /// <summary>Null when there is no text or it makes no sense.</summary>
    /// <exception cref="FormatException">A number in it is none.</exception>
    public static object? jsonDecode(string? text)
    {
        lastDecode = text ?? "";
        if (text == null)
            return null;
        lastErrorIndex = new JsonText(text).TryRead(out var value) ? -1 : 0;
        return value;
    }

    public static string? jsonEncode(object? value) => OBJson.jsonEncode(value);

    public static bool lastDecodeSuccessful() => lastErrorIndex == -1;

    public static int getLastErrorIndex() => lastErrorIndex;

    /// <summary>The beginning of the text that was none; "" after a good one.</summary>
    public static string getLastErrorSnippet() => lastErrorIndex == -1 ? "" : lastDecode[..Math.Min(16, lastDecode.Length)];
}
