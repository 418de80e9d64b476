namespace Dawnmere.Base;

/// <summary>The same, and it remembers whether its last text was one. Main thread only.</summary>
public static class KyJsonTool
{
    private static int _lastErrorIndex = -1;
    private static string _lastDecode = "";

    /// <summary>Null when there is no text or it makes no sense.</summary>
    /// <exception cref="FormatException">A number in it is none.</exception>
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

    /// <summary>The beginning of the text that was none; "" after a good one.</summary>
    public static string getLastErrorSnippet() => _lastErrorIndex == -1 ? "" : _lastDecode[..Math.Min(16, _lastDecode.Length)];
}
