namespace Dawnmere.Scripts.Chat;

/// <summary>The last lines of all channels. Whoever shows them remembers up to which one he has read.</summary>
internal static class ChatLog
{
    private const int Kept = 200;

    private static readonly PerRole<Queue<ChatLine>> Lines = new();

    /// <summary>To whom the player has spoken since he refuses private chat.</summary>
    private static readonly PerRole<HashSet<string>> Heard = new();

    /// <summary>Where somebody has spoken since the player looked there.</summary>
    private static readonly PerRole<HashSet<ChatTypeIndexes>> News = new();

    private static readonly PerRole<int> Added = new();

    /// <summary>How many lines there have been.</summary>
    public static int Count => Added.Value;

    public static void Add(ChatLine line)
    {
        Lines.Value.Enqueue(line);
        if (Lines.Value.Count > Kept) Lines.Value.Dequeue();
        Added.Value++;
        News.Value.Add(line.Channel);
    }

    /// <summary>Whether somebody of this name has spoken, or was spoken to.</summary>
    public static bool HasHeard(string name) => Lines.Value.Any(line => name.Equals(line.Partner, StringComparison.OrdinalIgnoreCase));

    public static bool HasNews(ChatTypeIndexes channel) => News.Value.Contains(channel);

    /// <param name="channels">All without any.</param>
    public static void Look(ChatTypeIndexes[] channels)
    {
        if (channels.Length == 0) News.Value.Clear();
        else News.Value.ExceptWith(channels);
    }

    /// <summary>Somebody has spoken, or nobody has heard the player.</summary>
    public static void Hear(SpritChatData said)
    {
        if (said.status == ChatStatus.NotDelivered) ChatInput.TakeBack();
        else if (said.status == ChatStatus.MayBePrivate) ChatInput.Ask(said.toRoleName ?? "", said.textMsg ?? "");
        if (said.status is ChatStatus.NotDelivered or ChatStatus.MayBePrivate)
            return;
        if (said.roleID == Global.Data.roleData?.RoleID) ChatInput.Arrive();
        // What was on its way when the line broke is said again, and so are the last lines to whoever enters once more.
        if (said.ChatTicks > 0 && Lines.Value.Any(line => line.Origin == (said.roleID, said.ChatTicks)))
            return;
        if (said.index != (int)ChatTypeIndexes.Private || Pass(said)) Add(ChatLine.Of(said));
    }

    /// <summary>The game itself has something to say.</summary>
    public static ChatLine Tell(Func<string> text)
    {
        var line = ChatLine.Of(ChatTypeIndexes.System, text);
        Add(line);
        return line;
    }

    /// <summary>A line says something else now.</summary>
    public static event Action<ChatLine>? Changed;

    public static void Change(ChatLine line)
    {
        line.Forget();
        Changed?.Invoke(line);
    }

    /// <summary>The next line after the first so many, or null at the end.</summary>
    /// <param name="read">Is moved behind that line; what is gone meanwhile is passed over.</param>
    public static ChatLine? Next(ref int read)
    {
        read = Math.Max(read, Count - Lines.Value.Count);
        return read < Count ? Lines.Value.ElementAt(read++ - (Count - Lines.Value.Count)) : null;
    }

    /// <summary>Remembers with whom the player talks in private. If he refuses it, only those are heard to whom he himself speaks, and the others are told.</summary>
    private static bool Pass(SpritChatData said)
    {
        var isOwn = said.roleID == Global.Data.roleData?.RoleID;
        var name = said.roleName ?? "";
        if (said.status == ChatStatus.PrivateChatRefused)
        {
            if (isOwn)
                return false;
            // Whoever looks at his words reads it below them.
            Super.HintMainText(Explain(TextSanitizer.ForLabel(name)));
            Tell(() => Explain(TextSanitizer.ForMarkup(name)));
            return false;
        }
        if (Global.Data.SysSetting is not { RefusePrivateChat: true }) Heard.Value.Clear();
        else if (isOwn) Heard.Value.Add(said.toRoleName ?? "");
        else if (!Heard.Value.Contains(name))
        {
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_CHAT,
                new SpritChatData { index = said.index, toRoleName = name, status = ChatStatus.PrivateChatRefused, textMsg = "…" }, inWorld: true);
            return false;
        }
        ChatInput.Hear(isOwn ? said.toRoleName ?? "" : name);
        LiaoTianUtils.Instance.AddRoleInfo(isOwn
            ? new LiaoTianRoleInfo { RoleID = said.ToRoleID, Name = said.toRoleName ?? "" }
            : new LiaoTianRoleInfo { RoleID = said.roleID, Name = name, Occ = said.Occupation, Sex = said.Sex });
        return true;

        static string Explain(string name) => string.Format(Global.GetLang("{0}现在不想私聊。"), name);
    }
}
