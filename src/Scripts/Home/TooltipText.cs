namespace Dawnmere.Scripts.Home;

/// <summary>The tooltip text of an element.</summary>
public sealed class TooltipText : Behaviour
{
    public string Text = "";

    /// <summary>Replaces <see cref="Text"/> if the text changes.</summary>
    internal Func<string>? GetText { get; set; }

    internal string CurrentText => GetText?.Invoke() ?? Global.GetLang(Text);

    /// <summary>Formats a tooltip: title, key and description. Key and description may be empty.</summary>
    internal static string Format(string name, string key, string about) =>
        $"[{TextColour.Title}]{name}[-]" + (key.Length > 0 ? $"   [{TextColour.Muted}]{key}[-]" : "") + (about.Length > 0 ? $"\n{about}" : "");
}
