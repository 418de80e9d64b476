namespace Dawnmere.Base;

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
        lastErrorIndex = new JsonReader(text).TryRead(out var value) ? -1 : 0;
        return value;
    }

    public static string? jsonEncode(object? value) => OBJson.jsonEncode(value);

    public static bool lastDecodeSuccessful() => lastErrorIndex == -1;

    public static int getLastErrorIndex() => lastErrorIndex;

    /// <summary>The beginning of the text that was none; "" after a good one.</summary>
    public static string getLastErrorSnippet() => lastErrorIndex == -1 ? "" : lastDecode[..Math.Min(16, lastDecode.Length)];
}
