namespace Dawnmere.Base;

/// <summary>Like <see cref="OBJson"/>, and remembers whether the text decoded last began with a JSON value. Main thread only.</summary>
public static class KyJsonTool
{
    private static int _lastErrorIndex = -1;
    private static string _lastDecode = "";

    /// <summary>Returns null if the text is null or not valid JSON.</summary>
    /// <exception cref="FormatException">The text has a malformed number.</exception>
    public static object? jsonDecode(string? text)
    {
        _lastDecode = text ?? "";
        if (text == null)
            return null;
        _lastErrorIndex = new JsonReader(text).TryRead(out var value) ? -1 : 0;
        return value;
    }

    public static string? jsonEncode(object? value) => OBJson.jsonEncode(value);

    public static bool lastDecodeSuccessful() => _lastErrorIndex == -1;

    public static int getLastErrorIndex() => _lastErrorIndex;

    /// <summary>The first 16 characters of the last text if it did not begin with a JSON value, else "".</summary>
    public static string getLastErrorSnippet() => _lastErrorIndex == -1 ? "" : _lastDecode[..Math.Min(16, _lastDecode.Length)];
}
