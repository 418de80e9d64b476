namespace Dawnmere.Scripts.Chat;

/// <summary>The last lines of all channels. Whoever shows them remembers up to which one he has read.</summary>
internal static class ChatLog
{
    private const int MaxEntries = 200;

    private static readonly PerRole<Queue<ChatEntry>> Entries = new();

    /// <summary>To whom the player has spoken since he refuses private chat.</summary>
    private static readonly PerRole<HashSet<string>> AllowedPartners = new();

    /// <summary>Where somebody has spoken since the player looked there.</summary>
    private static readonly PerRole<HashSet<ChatTypeIndexes>> UnreadChannels = new();

    private static readonly PerRole<int> TotalCount = new();

    /// <summary>How many lines there have been.</summary>
    public static int Count => TotalCount.Value;

    public static void Add(ChatEntry line)
    {
        Entries.Value.Enqueue(line);
        if (Entries.Value.Count > MaxEntries) Entries.Value.Dequeue();
        TotalCount.Value++;
        UnreadChannels.Value.Add(line.Channel);
    }

    /// <summary>Whether somebody of this name has spoken, or was spoken to.</summary>
    public static bool HasTalkedWith(string name) => Entries.Value.Any(line => name.Equals(line.Partner, StringComparison.OrdinalIgnoreCase));

    public static bool HasUnread(ChatTypeIndexes channel) => UnreadChannels.Value.Contains(channel);

    /// <param name="channels">All without any.</param>
    public static void MarkRead(ChatTypeIndexes[] channels)
    {
        if (channels.Length == 0) UnreadChannels.Value.Clear();
        else UnreadChannels.Value.ExceptWith(channels);
    }

    /// <summary>Somebody has spoken, or nobody has heard the player.</summary>
    public static void OnMessage(SpritChatData said)
    {
        if (said.status == ChatStatus.Unheard) ChatInput.OnUndelivered();
        else if (said.status == ChatStatus.Named) ChatInput.AskWhetherPrivate(said.toRoleName ?? "", said.textMsg ?? "");
        if (said.status is ChatStatus.Unheard or ChatStatus.Named)
            return;
        if (said.roleID == Global.Data.roleData?.RoleID) ChatInput.OnDelivered();
        // What was on its way when the line broke is said again, and so are the last lines to whoever enters once more.
        if (said.ChatTicks > 0 && Entries.Value.Any(line => line.Origin == (said.roleID, said.ChatTicks)))
            return;
        if (said.index != (int)ChatTypeIndexes.Private || TryAcceptPrivate(said)) Add(ChatEntry.Create(said));
    }

    /// <summary>The game itself has something to say.</summary>
    public static ChatEntry AddSystemMessage(Func<string> text)
    {
        var line = ChatEntry.Create(ChatTypeIndexes.System, text);
        Add(line);
        return line;
    }

    /// <summary>A line says something else now.</summary>
    public static event Action<ChatEntry>? Changed;

    public static void Refresh(ChatEntry line)
    {
        line.Invalidate();
        Changed?.Invoke(line);
    }

    /// <summary>The next line after the first so many, or null at the end.</summary>
    /// <param name="read">Is moved behind that line; what is gone meanwhile is passed over.</param>
    public static ChatEntry? ReadNext(ref int read)
    {
        read = Math.Max(read, Count - Entries.Value.Count);
        return read < Count ? Entries.Value.ElementAt(read++ - (Count - Entries.Value.Count)) : null;
    }

    /// <summary>Remembers with whom the player talks in private. If he refuses it, only those are heard to whom he himself speaks, and the others are told.</summary>
    private static bool TryAcceptPrivate(SpritChatData said)
    {
        var isOwn = said.roleID == Global.Data.roleData?.RoleID;
        var name = said.roleName ?? "";
        if (said.status == ChatStatus.Refused)
        {
            if (isOwn)
                return false;
            // Whoever looks at his words reads it below them.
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
