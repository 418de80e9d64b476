namespace Dawnmere.Scripts.Home;

/// <summary>Gives an element a tooltip, with a fixed or a changing text.</summary>
public sealed class TooltipText : Behaviour
{
    public string Text = "";

    /// <summary>Used instead of <see cref="Text"/> if the text can change.</summary>
    internal Func<string>? GetText { get; set; }

    internal string CurrentText => GetText?.Invoke() ?? Global.GetLang(Text);

    /// <summary>Formats a tooltip: title, key and description. Key and description may be empty.</summary>
    internal static string Format(string name, string key, string description)
    {
        var text = $"[{TextColour.Title}]{name}[-]";
        if (key.Length > 0) text += $"   [{TextColour.Muted}]{key}[-]";
        if (description.Length > 0) text += $"\n{description}";
        return text;
    }
}
