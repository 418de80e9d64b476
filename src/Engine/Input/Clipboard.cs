namespace Dawnmere.Engine;

/// <summary>The system's clipboard for plain text. Without a window, a clipboard within the program.</summary>
public static class Clipboard
{
    private static string _text = "";

    /// <summary>Access to the system's clipboard, set while a window is open.</summary>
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
