namespace Dawnmere.Scripts.Chat;

/// <summary>Gestures of the hero, such as bowing. They are played by a link in the chat window or a command such as "/bow".</summary>
internal static class Emotes
{
    private const int FontSize = 16;

    /// <summary>Animation, English command and displayed name. The player may also type the displayed name, in his language.</summary>
    private static readonly (string Deed, string Word, string Name)[] All =
        [("xingli", "bow", "行礼"), ("guolai", "wave", "招手"), ("guzhang", "clap", "鼓掌"), ("huanhu", "cheer", "欢呼"), ("zuoxia", "sit", "坐下")];

    /// <summary>One link for each emote, as markup.</summary>
    public static string Links => $"<font size={FontSize} color=#{TextColour.Plain} spacing-y=6>"
        + $"{string.Join("    ", All.Select(static one => $"<a href='Greet_{one.Deed}' id='Greet'>{Global.GetLang(one.Name)}</a>"))}</font>";

    /// <summary>The commands, separated by spaces.</summary>
    public static string CommandList => string.Join(' ', All.Select(static one => "/" + one.Word));

    public static void Play(string deed) => Global.Data.GameScene?.DoInteractionAction(deed);

    /// <summary>Returns false if the text is not an emote command.</summary>
    public static bool TryPlayCommand(string line)
    {
        var deed = Array.Find(All, one => line.Equals("/" + one.Word, StringComparison.OrdinalIgnoreCase)
            || line.Equals("/" + Global.GetLang(one.Name), StringComparison.OrdinalIgnoreCase)).Deed;
        if (deed != null) Play(deed);
        return deed != null;
    }
}
