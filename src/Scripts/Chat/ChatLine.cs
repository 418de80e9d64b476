namespace Dawnmere.Scripts.Chat;

/// <summary>Something that was said. Whatever came from outside is checked when somebody looks at it for the first time: of a flood of lines most
/// are never seen.</summary>
internal sealed class ChatLine(ChatTypeIndexes channel, Func<(string Markup, List<GoodsData> Goods)> write)
{
    private const string Person = "95D5EC";
    private const int LongestName = 24;

    private static readonly Dictionary<ChatTypeIndexes, (string Name, string Colour)> Channels = new()
    {
        [ChatTypeIndexes.System] = ("系统", "FFCD6B"),
        [ChatTypeIndexes.Map] = ("附近", "F6ECD4"),
        [ChatTypeIndexes.World] = ("世界", "FF9A5C"),
        [ChatTypeIndexes.Faction] = ("血盟", "6ECAEC"),
        [ChatTypeIndexes.Team] = ("队伍", "7FDB78"),
        [ChatTypeIndexes.Private] = ("私聊", "E195EC"),
    };

    private (string Markup, List<GoodsData> Goods) _written;
    private string? _language;

    public ChatTypeIndexes Channel => channel;

    /// <summary>Who has said it and when, by the server's clock; nobody for the game itself. Nobody says two things at once.</summary>
    public (int Writer, long Moment) Origin { get; private init; }

    /// <summary>Whoever has said it; of the player's own private words, whom they were for.</summary>
    public string? Partner { get; private init; }

    /// <summary>Text with tags.</summary>
    public string Markup => Written.Markup;

    /// <summary>What its links mean.</summary>
    public List<GoodsData> Goods => Written.Goods;

    /// <summary>In the language that the player has chosen last.</summary>
    private (string Markup, List<GoodsData> Goods) Written
    {
        get
        {
            if (_language != Global.Language) (_language, _written) = (Global.Language, write());
            return _written;
        }
    }

    /// <summary>Lets it be written anew: what it told has changed.</summary>
    public void Forget() => _language = null;

    /// <summary>What a player says. Only the server knows who it is.</summary>
    public static ChatLine Of(SpritChatData said)
    {
        var channel = Channels.ContainsKey((ChatTypeIndexes)said.index) ? (ChatTypeIndexes)said.index : ChatTypeIndexes.Map;
        var partner = said.roleID == Global.Data.roleData?.RoleID && channel == ChatTypeIndexes.Private ? said.toRoleName : said.roleName;
        return new ChatLine(channel, () => Write(said, channel, partner)) { Origin = (said.roleID, said.ChatTicks), Partner = partner };
    }

    /// <summary>What the game says.</summary>
    /// <param name="markup">Is asked again when the player chooses another language.</param>
    public static ChatLine Of(ChatTypeIndexes channel, Func<string> markup, List<GoodsData>? goods = null)
    {
        if (!Channels.ContainsKey(channel)) channel = ChatTypeIndexes.System;
        return new ChatLine(channel, () => ($"{Tag(channel)} <font color=#{Channels[channel].Colour}>{ChatMarkup.FromGame(markup(), goods)}</font>", goods ?? []));
    }

    private static (string, List<GoodsData>) Write(SpritChatData said, ChatTypeIndexes channel, string? partner)
    {
        var item = new ChatTextItem { DataString = said.DataString };
        var isMine = said.roleID == Global.Data.roleData?.RoleID;
        var isPrivate = channel == ChatTypeIndexes.Private;
        var name = TextSanitizer.Clean(partner);
        name = TextSanitizer.ForMarkup(name.Length > LongestName ? name[..LongestName] : name);
        var speaker = isMine && !isPrivate ? $"<font color=#{Person}>{name}</font>" : $"<a href='Role_{name}' id='Role'><font color=#{Person}>{name}</font></a>";
        return ($"{Tag(channel)} {(isMine && isPrivate ? "→ " : "")}{speaker}: {ChatMarkup.FromPlayer(said.textMsg, item.ShowGoods)}", item.ShowGoods ?? []);
    }

    private static string Tag(ChatTypeIndexes channel) => $"<font color=#{Channels[channel].Colour}>[{Global.GetLang(Channels[channel].Name)}]</font>";
}
