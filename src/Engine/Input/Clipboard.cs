namespace Dawnmere.Engine;

/// <summary>Plain text shared with other programs; without a window it is the program's own.</summary>
public static class Clipboard
{
    private static string _text = "";

    /// <summary>The window sets these two when it opens.</summary>
    internal static (Func<string> Read, Action<string> Write)? System { get; set; }

    public static string Text
    {
        get => System?.Read() ?? _text;
        set
        {
            _text = value;
            System?.Write(value);
        }
    }
}
