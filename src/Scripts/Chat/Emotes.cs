namespace Dawnmere.Scripts.Chat;

/// <summary>Gestures of the hero, such as bowing. They are played by a link in the chat window or a command such as "/bow".</summary>
internal static class Emotes
{
    private const int FontSize = 16;

    /// <summary>Animation, English command and displayed name. The player may also type the displayed name, in his language.</summary>
    private static readonly (string Animation, string Command, string Name)[] All =
        [("xingli", "bow", "行礼"), ("guolai", "wave", "招手"), ("guzhang", "clap", "鼓掌"), ("huanhu", "cheer", "欢呼"), ("zuoxia", "sit", "坐下")];

    /// <summary>One link for each emote, as markup.</summary>
    public static string Links
    {
        get
        {
            var links = All.Select(static emote => $"<a href='Greet_{emote.Animation}' id='Greet'>{Global.GetLang(emote.Name)}</a>");
            return $"<font size={FontSize} color=#{TextColour.Plain} spacing-y=6>{string.Join("    ", links)}</font>";
        }
    }

    /// <summary>The commands, separated by spaces.</summary>
    public static string CommandList => string.Join(' ', All.Select(static emote => "/" + emote.Command));

    public static void Play(string animation) => Global.Data.GameScene?.DoInteractionAction(animation);

    /// <summary>Returns false if the text is not an emote command.</summary>
    public static bool TryPlayCommand(string text)
    {
        var animation = Array.Find(All, emote => text.Equals("/" + emote.Command, StringComparison.OrdinalIgnoreCase)
            || text.Equals("/" + Global.GetLang(emote.Name), StringComparison.OrdinalIgnoreCase)).Animation;
        if (animation != null) Play(animation);
        return animation != null;
    }
}
