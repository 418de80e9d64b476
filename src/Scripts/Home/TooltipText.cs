namespace Dawnmere.Scripts.Home;

/// <summary>What there is to say about an object while the pointer rests on it.</summary>
public sealed class TooltipText : Behaviour
{
    public string Words = "";

    /// <summary>For what changes.</summary>
    internal Func<string>? Say { get; set; }

    internal string Text => Say?.Invoke() ?? Global.GetLang(Words);

    /// <summary>A name, the key that does the same, and what comes of it.</summary>
    internal static string Of(string name, string key, string about) =>
        $"[{TextColour.Title}]{name}[-]" + (key.Length > 0 ? $"   [{TextColour.Muted}]{key}[-]" : "") + (about.Length > 0 ? $"\n{about}" : "");
}
