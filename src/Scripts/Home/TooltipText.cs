namespace Dawnmere.Scripts.Home;

/// <summary>What there is to say about an object while the pointer rests on it.</summary>
public sealed class TooltipText : Behaviour
{
    public string Text = "";

    /// <summary>For what changes.</summary>
    internal Func<string>? GetText { get; set; }

    internal string CurrentText => GetText?.Invoke() ?? Global.GetLang(Text);

    /// <summary>A name, the key that does the same, and what comes of it.</summary>
    internal static string Format(string name, string key, string about) =>
        $"[{TextColour.Title}]{name}[-]" + (key.Length > 0 ? $"   [{TextColour.Muted}]{key}[-]" : "") + (about.Length > 0 ? $"\n{about}" : "");
}
