namespace Dawnmere.Scripts.Chat;

/// <summary>What the hero can say without words: a click on the page of faces does it, and so does "/bow" in the line.</summary>
internal static class Emotes
{
    private const int FontSize = 16;

    /// <summary>What the figures have movements for: each with its name in the program and its word in the line. A player may write its shown
    /// name, too.</summary>
    private static readonly (string Deed, string Word, string Name)[] All =
        [("xingli", "bow", "行礼"), ("guolai", "wave", "招手"), ("guzhang", "clap", "鼓掌"), ("huanhu", "cheer", "欢呼"), ("zuoxia", "sit", "坐下")];

    /// <summary>A link for each.</summary>
    public static string Links => $"<font size={FontSize} color=#{TextColour.Plain} spacing-y=6>"
        + $"{string.Join("    ", All.Select(static one => $"<a href='Greet_{one.Deed}' id='Greet'>{Global.GetLang(one.Name)}</a>"))}</font>";

    /// <summary>As they are written.</summary>
    public static string CommandList => string.Join(' ', All.Select(static one => "/" + one.Word));

    public static void Play(string deed) => Global.Data.GameScene?.DoInteractionAction(deed);

    /// <summary>False when it is no such word.</summary>
    public static bool TryPlayCommand(string line)
    {
        var deed = Array.Find(All, one => line.Equals("/" + one.Word, StringComparison.OrdinalIgnoreCase)
            || line.Equals("/" + Global.GetLang(one.Name), StringComparison.OrdinalIgnoreCase)).Deed;
        if (deed != null) Play(deed);
        return deed != null;
    }
}
