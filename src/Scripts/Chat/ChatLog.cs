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

    public static void Add(ChatEntry entry)
    {
        Entries.Value.Enqueue(entry);
        if (Entries.Value.Count > MaxEntries) Entries.Value.Dequeue();
        TotalCount.Value++;
        UnreadChannels.Value.Add(entry.Channel);
    }

    /// <summary>Whether the log contains a message of this player, or a private message to him.</summary>
    public static bool HasTalkedWith(string name) =>
        Entries.Value.Any(entry => name.Equals(entry.Partner, StringComparison.OrdinalIgnoreCase));

    public static bool HasUnread(ChatTypeIndexes channel) => UnreadChannels.Value.Contains(channel);

    /// <param name="channels">All channels if empty.</param>
    public static void MarkRead(ChatTypeIndexes[] channels)
    {
        if (channels.Length == 0) UnreadChannels.Value.Clear();
        else UnreadChannels.Value.ExceptWith(channels);
    }

    /// <summary>Handles a chat message from the server. It may also report that a message of the player was not delivered.</summary>
    public static void OnMessage(SpritChatData message)
    {
        if (message.status == ChatStatus.NotDelivered) ChatInput.OnUndelivered();
        else if (message.status == ChatStatus.MayBePrivate) ChatInput.AskWhetherPrivate(message.toRoleName ?? "", message.textMsg ?? "");
        if (message.status is ChatStatus.NotDelivered or ChatStatus.MayBePrivate)
            return;
        if (message.roleID == Global.Data.roleData?.RoleID) ChatInput.OnDelivered();
        // The history that is requested when entering the world may repeat a message that has already arrived.
        if (message.ChatTicks > 0 && Entries.Value.Any(entry => entry.Origin == (message.roleID, message.ChatTicks)))
            return;
        if (message.index != (int)ChatTypeIndexes.Private || TryAcceptPrivate(message)) Add(ChatEntry.Create(message));
    }

    /// <summary>Adds a message of the game.</summary>
    public static ChatEntry AddSystemMessage(Func<string> text)
    {
        var entry = ChatEntry.Create(ChatTypeIndexes.System, text);
        Add(entry);
        return entry;
    }

    /// <summary>Raised when the text of a message has changed.</summary>
    public static event Action<ChatEntry>? Changed;

    public static void Refresh(ChatEntry entry)
    {
        entry.Invalidate();
        Changed?.Invoke(entry);
    }

    /// <summary>Returns the next message for a view, or null at the end.</summary>
    /// <param name="readCount">How many messages the view has read. Increased by one, or by more if the log has dropped messages that the
    /// view had not read.</param>
    public static ChatEntry? ReadNext(ref int readCount)
    {
        readCount = Math.Max(readCount, Count - Entries.Value.Count);
        return readCount < Count ? Entries.Value.ElementAt(readCount++ - (Count - Entries.Value.Count)) : null;
    }

    /// <summary>Returns whether a private message may be shown, and remembers its partner. If the player refuses private chat, only players
    /// to whom he writes get through, and others are told so.</summary>
    private static bool TryAcceptPrivate(SpritChatData message)
    {
        var isOwn = message.roleID == Global.Data.roleData?.RoleID;
        var name = message.roleName ?? "";
        if (message.status == ChatStatus.PrivateChatRefused)
        {
            if (isOwn)
                return false;
            // The player looks at the chat while he writes, so say it there too.
            Super.HintMainText(Explain(TextSanitizer.ForLabel(name)));
            AddSystemMessage(() => Explain(TextSanitizer.ForMarkup(name)));
            return false;
        }
        if (Global.Data.SysSetting is not { RefusePrivateChat: true }) AllowedPartners.Value.Clear();
        else if (isOwn) AllowedPartners.Value.Add(message.toRoleName ?? "");
        else if (!AllowedPartners.Value.Contains(name))
        {
            var refusal = new SpritChatData
            {
                index = message.index,
                toRoleName = name,
                status = ChatStatus.PrivateChatRefused,
                textMsg = "…"
            };
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_CHAT, refusal, inWorld: true);
            return false;
        }
        ChatInput.OnPrivateMessage(isOwn ? message.toRoleName ?? "" : name);
        LiaoTianUtils.Instance.AddRoleInfo(isOwn
            ? new LiaoTianRoleInfo { RoleID = message.ToRoleID, Name = message.toRoleName ?? "" }
            : new LiaoTianRoleInfo { RoleID = message.roleID, Name = name, Occ = message.Occupation, Sex = message.Sex });
        return true;

        static string Explain(string name) => string.Format(Global.GetLang("{0}现在不想私聊。"), name);
    }
}
