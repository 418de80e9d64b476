namespace Dawnmere.Scripts.Chat;

/// <summary>The latest messages of all channels. Each view remembers how far it has read.</summary>
internal static class ChatLog
{
    private const int MaxEntries = 200;

    private static readonly PerRole<Queue<ChatEntry>> Entries = new();

    /// <summary>The players to whom the player has written while he refuses private chat. Their answers are shown.</summary>
    private static readonly PerRole<HashSet<string>> AllowedPartners = new();

    /// <summary>Channels with messages that the player has not seen.</summary>
    private static readonly PerRole<HashSet<ChatTypeIndexes>> UnreadChannels = new();

    private static readonly PerRole<int> TotalCount = new();

    /// <summary>Number of messages so far, including those that were dropped.</summary>
    public static int Count => TotalCount.Value;

    public static void Add(ChatEntry line)
    {
        Entries.Value.Enqueue(line);
        if (Entries.Value.Count > MaxEntries) Entries.Value.Dequeue();
        TotalCount.Value++;
        UnreadChannels.Value.Add(line.Channel);
    }

    /// <summary>Whether a player of this name has written, or was written to in private.</summary>
    public static bool HasTalkedWith(string name) => Entries.Value.Any(line => name.Equals(line.Partner, StringComparison.OrdinalIgnoreCase));

    public static bool HasUnread(ChatTypeIndexes channel) => UnreadChannels.Value.Contains(channel);

    /// <param name="channels">All channels if empty.</param>
    public static void MarkRead(ChatTypeIndexes[] channels)
    {
        if (channels.Length == 0) UnreadChannels.Value.Clear();
        else UnreadChannels.Value.ExceptWith(channels);
    }

    /// <summary>Handles a chat message from the server, which may also report that one of the player's was not delivered.</summary>
    public static void OnMessage(SpritChatData said)
    {
        if (said.status == ChatStatus.Unheard) ChatInput.OnUndelivered();
        else if (said.status == ChatStatus.Named) ChatInput.AskWhetherPrivate(said.toRoleName ?? "", said.textMsg ?? "");
        if (said.status is ChatStatus.Unheard or ChatStatus.Named)
            return;
        if (said.roleID == Global.Data.roleData?.RoleID) ChatInput.OnDelivered();
        // After a reconnect the server sends recent messages again.
        if (said.ChatTicks > 0 && Entries.Value.Any(line => line.Origin == (said.roleID, said.ChatTicks)))
            return;
        if (said.index != (int)ChatTypeIndexes.Private || TryAcceptPrivate(said)) Add(ChatEntry.Create(said));
    }

    /// <summary>Adds a message of the game.</summary>
    public static ChatEntry AddSystemMessage(Func<string> text)
    {
        var line = ChatEntry.Create(ChatTypeIndexes.System, text);
        Add(line);
        return line;
    }

    /// <summary>The text of a message has changed.</summary>
    public static event Action<ChatEntry>? Changed;

    public static void Refresh(ChatEntry line)
    {
        line.Invalidate();
        Changed?.Invoke(line);
    }

    /// <summary>Returns the next message for a view, or null at the end.</summary>
    /// <param name="read">How many messages the view has read. Moves on by one, and past messages that were dropped.</param>
    public static ChatEntry? ReadNext(ref int read)
    {
        read = Math.Max(read, Count - Entries.Value.Count);
        return read < Count ? Entries.Value.ElementAt(read++ - (Count - Entries.Value.Count)) : null;
    }

    /// <summary>Returns whether a private message may be shown, and remembers its partner. If the player refuses private chat, only players
    /// to whom he writes get through, and others are told so.</summary>
    private static bool TryAcceptPrivate(SpritChatData said)
    {
        var isOwn = said.roleID == Global.Data.roleData?.RoleID;
        var name = said.roleName ?? "";
        if (said.status == ChatStatus.Refused)
        {
            if (isOwn)
                return false;
            // The player looks at the chat while he writes, so say it there too.
            Super.HintMainText(Explain(TextSanitizer.ForLabel(name)));
            AddSystemMessage(() => Explain(TextSanitizer.ForMarkup(name)));
            return false;
        }
        if (Global.Data.SysSetting is not { RefusePrivateChat: true }) AllowedPartners.Value.Clear();
        else if (isOwn) AllowedPartners.Value.Add(said.toRoleName ?? "");
        else if (!AllowedPartners.Value.Contains(name))
        {
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_CHAT,
                new SpritChatData { index = said.index, toRoleName = name, status = ChatStatus.Refused, textMsg = "…" }, inWorld: true);
            return false;
        }
        ChatInput.OnPrivateMessage(isOwn ? said.toRoleName ?? "" : name);
        LiaoTianUtils.Instance.AddRoleInfo(isOwn
            ? new LiaoTianRoleInfo { RoleID = said.ToRoleID, Name = said.toRoleName ?? "" }
            : new LiaoTianRoleInfo { RoleID = said.roleID, Name = name, Occ = said.Occupation, Sex = said.Sex });
        return true;

        static string Explain(string name) => string.Format(Global.GetLang("{0}现在不想私聊。"), name);
    }
}
