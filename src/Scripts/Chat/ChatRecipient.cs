using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>Where a message goes.</summary>
/// <param name="Name">The private chat partner; empty if none is selected, and for other channels.</param>
internal sealed record ChatRecipient(ChatTypeIndexes Channel, string Name = "")
{
    private const int MaxNameLength = 12;

    public static ChatRecipient Nearby { get; } = new(ChatTypeIndexes.Map);

    /// <summary>Shown before the input; empty for nearby players.</summary>
    public string Label => Channel switch
    {
        ChatTypeIndexes.Private => Name.Length > 0
            ? string.Format(Global.GetLang("对{0}说"), TextSanitizer.ForShortLabel(Name, MaxNameLength)) : Global.GetLang("私聊"),
        ChatTypeIndexes.Team => Global.GetLang("队伍"),
        ChatTypeIndexes.World => Global.GetLang("世界"),
        ChatTypeIndexes.Faction => Global.GetLang("战盟"),
        _ => "",
    };

    /// <summary>Why a message would reach no one, or null if it can be sent.</summary>
    public string? BlockReason => Channel switch
    {
        ChatTypeIndexes.Private when Name.Length == 0 => "点击一个名字，或写“/名字 你好”，就可以和他私聊。",
        ChatTypeIndexes.Team when TeamState.Team == null => "你还没有队伍。",
        ChatTypeIndexes.Team when TeamState.IsAlone => "你的队伍里没有别人。",
        ChatTypeIndexes.Faction when Global.Data.roleData is not { BHName.Length: > 0 } => "你还没有行会",
        _ => null,
    };
}
