namespace Dawnmere.Scripts.Chat;

/// <summary>One message in the chat log. Its text is checked and formatted when it is first shown, because most messages of a flood never
/// are.</summary>
internal sealed class ChatEntry(ChatTypeIndexes channel, Func<(string Markup, List<GoodsData> Goods)> format)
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

    /// <summary>Sender's role ID and the server time of the message. Together they identify it. Both are 0 for messages of the
    /// game.</summary>
    public (int Sender, long Time) Origin { get; private init; }

    /// <summary>Name of the sender; for the player's own private messages, of the recipient. Null for messages of the game.</summary>
    public string? Partner { get; private init; }

    /// <summary>The text with its markup tags.</summary>
    public string Markup => Rendered.Markup;

    /// <summary>The items that the text links to.</summary>
    public List<GoodsData> Goods => Rendered.Goods;

    /// <summary>The formatted text. It is formatted again after a change of language.</summary>
    private (string Markup, List<GoodsData> Goods) Rendered
    {
        get
        {
            if (_renderedLanguage != Global.Language)
            {
                _rendered = format();
                _renderedLanguage = Global.Language;
            }
            return _rendered;
        }
    }

    /// <summary>Formats the text again when it is next needed, because its content has changed.</summary>
    public void Invalidate() => _renderedLanguage = null;

    /// <summary>A message of a player.</summary>
    /// <param name="message">Its sender's name is set by the server, so it cannot be faked.</param>
    public static ChatEntry Create(SpritChatData message)
    {
        var channel = Channels.ContainsKey((ChatTypeIndexes)message.index) ? (ChatTypeIndexes)message.index : ChatTypeIndexes.Map;
        var partner = message.roleID == Global.Data.roleData?.RoleID && channel == ChatTypeIndexes.Private
            ? message.toRoleName : message.roleName;
        return new ChatEntry(channel, () => Render(message, channel, partner))
        {
            Origin = (message.roleID, message.ChatTicks),
            Partner = partner,
        };
    }

    /// <summary>A message of the game.</summary>
    /// <param name="markup">Returns the text. Called again after a change of language.</param>
    public static ChatEntry Create(ChatTypeIndexes channel, Func<string> markup, List<GoodsData>? goods = null)
    {
        if (!Channels.ContainsKey(channel)) channel = ChatTypeIndexes.System;
        return new ChatEntry(channel, () =>
        {
            var text = $"<font color=#{Channels[channel].Colour}>{ChatMarkup.FromGame(markup(), goods)}</font>";
            return ($"{ChannelTag(channel)} {text}", goods ?? []);
        });
    }

    private static (string, List<GoodsData>) Render(SpritChatData message, ChatTypeIndexes channel, string? partner)
    {
        var item = new ChatTextItem { DataString = message.DataString };
        var isOwn = message.roleID == Global.Data.roleData?.RoleID;
        var isPrivate = channel == ChatTypeIndexes.Private;
        var name = TextSanitizer.Clean(partner);
        name = TextSanitizer.ForMarkup(name.Length > MaxNameLength ? name[..MaxNameLength] : name);
        var speaker = isOwn && !isPrivate
            ? $"<font color=#{NameColour}>{name}</font>" : $"<a href='Role_{name}' id='Role'><font color=#{NameColour}>{name}</font></a>";
        var direction = isOwn && isPrivate ? "→ " : "";
        var text = ChatMarkup.FromPlayer(message.textMsg, item.ShowGoods);
        return ($"{ChannelTag(channel)} {direction}{speaker}: {text}", item.ShowGoods ?? []);
    }

    private static string ChannelTag(ChatTypeIndexes channel) =>
        $"<font color=#{Channels[channel].Colour}>[{Global.GetLang(Channels[channel].Name)}]</font>";
}
