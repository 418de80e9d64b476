namespace Dawnmere.Game;

/// <summary>The text that programs of the desktop share.</summary>
public static class ClipboardHelper
{
    public static string clipBoard { get => Clipboard.Text; set => Clipboard.Text = value; }
}
