namespace Dawnmere.Game;

/// <summary>The clipboard of the operating system.</summary>
public static class ClipboardHelper
{
    public static string clipBoard { get => Clipboard.Text; set => Clipboard.Text = value; }
}
