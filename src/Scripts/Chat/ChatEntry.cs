namespace Dawnmere.Scripts.Chat;

/// <summary>Something that was said. Whatever came from outside is checked when somebody looks at it for the first time: of a flood of lines most
/// are never seen.</summary>
internal sealed class ChatEntry(ChatTypeIndexes channel, Func<(string Markup, List<GoodsData> Goods)> write)
{
    private const string NameColour = "95D5EC";
    private const int MaxNameLength = 24;

    private static readonly Dictionary<ChatTypeIndexes, (string Name, string Colour)> Channels = new()
    {
        [ChatTypeIndexes.System] = ("系统", "FFCD6B"),
        [ChatTypeIndexes.Map] = ("附近", "F6ECD4"),
        [ChatTypeIndexes.World] = ("世界", "FF9A5C"),
        [ChatTypeIndexes.Faction] = ("血盟", "6ECAEC"),
        [ChatTypeIndexes.Team] = ("队伍", "7FDB78"),
        [ChatTypeIndexes.Private] = ("私聊", "E195EC"),
    };

    private (string Markup, List<GoodsData> Goods) _rendered;
    private string? _renderedLanguage;

    public ChatTypeIndexes Channel => channel;

    /// <summary>Who has said it and when, by the server's clock; nobody for the game itself. Nobody says two things at once.</summary>
    public (int Writer, long Moment) Origin { get; private init; }

    /// <summary>Whoever has said it; of the player's own private words, whom they were for.</summary>
    public string? Partner { get; private init; }

    /// <summary>Text with tags.</summary>
    public string Markup => Rendered.Markup;

    /// <summary>What its links mean.</summary>
    public List<GoodsData> Goods => Rendered.Goods;

    /// <summary>In the language that the player has chosen last.</summary>
    private (string Markup, List<GoodsData> Goods) Rendered
    {
        get
        {
            if (_renderedLanguage != Global.Language) (_renderedLanguage, _rendered) = (Global.Language, write());
            return _rendered;
        }
    }

    /// <summary>Lets it be written anew: what it told has changed.</summary>
    public void Invalidate() => _renderedLanguage = null;

    /// <summary>What a player says. Only the server knows who it is.</summary>
    public static ChatEntry Create(SpritChatData said)
    {
        var channel = Channels.ContainsKey((ChatTypeIndexes)said.index) ? (ChatTypeIndexes)said.index : ChatTypeIndexes.Map;
        var partner = said.roleID == Global.Data.roleData?.RoleID && channel == ChatTypeIndexes.Private ? said.toRoleName : said.roleName;
        return new ChatEntry(channel, () => Render(said, channel, partner)) { Origin = (said.roleID, said.ChatTicks), Partner = partner };
    }

    /// <summary>What the game says.</summary>
    /// <param name="markup">Is asked again when the player chooses another language.</param>
    public static ChatEntry Create(ChatTypeIndexes channel, Func<string> markup, List<GoodsData>? goods = null)
    {
        if (!Channels.ContainsKey(channel)) channel = ChatTypeIndexes.System;
        return new ChatEntry(channel, () => ($"{ChannelTag(channel)} <font color=#{Channels[channel].Colour}>{ChatMarkup.FromGame(markup(), goods)}</font>", goods ?? []));
    }

    private static (string, List<GoodsData>) Render(SpritChatData said, ChatTypeIndexes channel, string? partner)
    {
        var item = new ChatTextItem { DataString = said.DataString };
        var isMine = said.roleID == Global.Data.roleData?.RoleID;
        var isPrivate = channel == ChatTypeIndexes.Private;
        var name = TextSanitizer.Clean(partner);
        name = TextSanitizer.ForMarkup(name.Length > MaxNameLength ? name[..MaxNameLength] : name);
        var speaker = isMine && !isPrivate ? $"<font color=#{NameColour}>{name}</font>" : $"<a href='Role_{name}' id='Role'><font color=#{NameColour}>{name}</font></a>";
        return ($"{ChannelTag(channel)} {(isMine && isPrivate ? "→ " : "")}{speaker}: {ChatMarkup.FromPlayer(said.textMsg, item.ShowGoods)}", item.ShowGoods ?? []);
    }

    private static string ChannelTag(ChatTypeIndexes channel) => $"<font color=#{Channels[channel].Colour}>[{Global.GetLang(Channels[channel].Name)}]</font>";
}
