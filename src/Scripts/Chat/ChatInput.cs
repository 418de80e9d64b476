using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>The message that the player writes: its recipient, links and drafts. All chat text boxes share it.</summary>
internal static class ChatInput
{
    private const int MaxLinks = 20;

    /// <summary>In seconds between two messages. Slightly longer than the server's limit, because the server drops faster
    /// messages.</summary>
    private const double SendInterval = 1.1;

    /// <summary>In seconds: how long to wait for the server's answer. After that time the connection counts as lost anyway.</summary>
    private const double AnswerTimeout = 15;

    /// <summary>In seconds. If the player opens the input this soon after an undelivered message has come back, he has not seen it and
    /// wants to write another.</summary>
    private const double NoticeDelay = 0.8;

    // In the order of ChannelChange's indices.
    private static readonly ChatTypeIndexes[] Channels = [ChatTypeIndexes.Map, ChatTypeIndexes.World, ChatTypeIndexes.Faction,
        ChatTypeIndexes.Team, ChatTypeIndexes.Private];
    private static readonly string[] ChannelCommands = ["/s", "/w", "/g", "/t", "/"];

    private static readonly char[] NameSeparators = [' ', '　', ',', ':', '，', '：'];

    private static readonly List<TextBox> TextBoxes = [];

    private static readonly PerRole<ChatInputState> States = new();

    private static ChatInputState State => States.Value;

    /// <summary>Expands the chat box, which is collapsed beside an open window.</summary>
    public static Action? ExpandChatBox { get; set; }

    /// <inheritdoc cref="ChatInputState.Recipient"/>
    public static ChatRecipient Recipient => State.Recipient;

    public static int ChannelIndex => Array.IndexOf(Channels, Recipient.Channel);

    /// <summary>The newest text box that is active, else the newest that exists.</summary>
    private static TextBox? ActiveBox =>
        TextBoxes.FindLast(static box => box.Exists() && box.IsActiveAndEnabled) ?? TextBoxes.FindLast(static box => box.Exists());

    /// <summary>The recipient if `text` were sent now. Shown while the player types.</summary>
    public static ChatRecipient RecipientOf(string text) =>
        text.StartsWith('/') && text.Contains(' ') && text != State.RejectedText
            ? ParseRecipient(WithReplyName(text.Trim())).Recipient : Recipient;

    public static void Register(TextBox box)
    {
        TextBoxes.RemoveAll(static old => !old.Exists());
        TextBoxes.Add(box);
        box.characterLimit = ChatFormat.MaxLength;
        box.TextBoxChanged += (_, _) => Send(box);
        box.TextChanged += (_, _) =>
        {
            if (!IsReply(box.Text)) State.ReplyTo = null;
            else if (State.LastPartner.Length > 0) State.ReplyTo ??= State.LastPartner;
        };
        box.Escaped += (_, _) => EndPrivateChat();
        box.BackspacedWhileEmpty += (_, _) => EndPrivateChat();

        void EndPrivateChat()
        {
            if (box.Text.Length == 0 && Recipient.Channel == ChatTypeIndexes.Private) SwitchRecipient(ChatRecipient.Nearby);
        }
    }

    /// <summary>Switches the channel. For private chat the last partner becomes the recipient. If the input contains a group message that
    /// the server has held back as possibly private, selecting its channel makes it a group message again.</summary>
    public static void SelectChannel(ChatTypeIndexes channel)
    {
        var heldBackMessage = State.Restored.Message?.GroupVersion;
        var confirmsGroup = heldBackMessage?.Recipient.Channel == channel && State.Restored.Text.Length > 0
            && ActiveBox?.Text == State.Restored.Text;
        var box = confirmsGroup ? ActiveBox : null;
        if (box != null) box.Text = "";
        if (channel != Recipient.Channel)
            SwitchRecipient(new ChatRecipient(channel, channel == ChatTypeIndexes.Private ? State.LastPartner : ""));
        if (box != null) box.Text = heldBackMessage!.Text;
    }

    public static void SelectChannelAt(int index)
    {
        SelectChannel(Channels.ElementAtOrDefault(index));
        FocusAndInsert("");
    }

    public static void StartPrivateChat(string name)
    {
        SwitchRecipient(new ChatRecipient(ChatTypeIndexes.Private, State.LastPartner = name));
        FocusAndInsert("");
    }

    /// <summary>Called when the server has delivered the last message.</summary>
    public static void OnDelivered()
    {
        State.InFlight = null;
        State.SentAt = GameTime.RealTime;
    }

    /// <summary>Called when the last message was not delivered. It comes back into the input.</summary>
    public static void OnUndelivered()
    {
        if (State.InFlight != null) State.Undelivered.Enqueue(State.InFlight);
        State.InFlight = null;
        State.SentAt = 0;
    }

    /// <summary>Called when the server has found no player for the last message. If the name is unknown here too, it may have been meant as
    /// a command, as in "/trade Bert". Then this says that there is neither, and leaves the private chat if the input is empty.</summary>
    /// <returns>False if the player knows the name.</returns>
    public static bool TryRejectUnknownName()
    {
        if (State.InFlight is not { Recipient: { Channel: ChatTypeIndexes.Private, Name: var name } } message || HasMet(name))
            return false;
        State.RejectedText = WithCommand(message);
        // The player may already write his next message. It was meant to be private, so it must not become public.
        if (Recipient == message.Recipient && ActiveBox is not { Text.Length: > 0 }) SwitchRecipient(ChatRecipient.Nearby);
        Super.HintMainText(Explain(TextSanitizer.ForLabel(name)));
        ChatLog.AddSystemMessage(() => Explain(TextSanitizer.ForMarkup(name)));
        return true;

        static string Explain(string name) => string.Format(Global.GetLang("没有叫{0}的玩家在线，也没有 /{0} 这个命令。"), name);
    }

    /// <summary>Called when the server has held back a group message, because it begins with a player's name and may be private. The text
    /// comes back into the input as a private message to that player, unless the sender has chosen another recipient meanwhile.</summary>
    /// <param name="name">The player named at the beginning of the message.</param>
    /// <param name="textAfterName">The text after the name.</param>
    public static void AskWhetherPrivate(string name, string textAfterName)
    {
        if (State.InFlight is not { } sentMessage)
            return;
        var privateRecipient = new ChatRecipient(ChatTypeIndexes.Private, name);
        if (Recipient == sentMessage.Recipient) SwitchRecipient(privateRecipient);
        var isForPlayer = Recipient == privateRecipient;
        // Keep a message that consists only of the name: for a player called "Hi" it may also be a greeting.
        var text = textAfterName.Length > 0 ? textAfterName : sentMessage.Text;
        State.InFlight = new PendingMessage(privateRecipient, text, GroupVersion: sentMessage);
        OnUndelivered();
        // The hint may be overlooked in a fight, so the chat says it too.
        Super.HintMainText(Explain(TextSanitizer.ForLabel(name)));
        ChatLog.AddSystemMessage(() => Explain(TextSanitizer.ForMarkup(name)));

        string Explain(string name)
        {
            var text = isForPlayer ? "这句话还没发出。按回车，只说给{0}听；想对大家说，先选“{1}”。" : "这句话以{0}的名字开头，还没发出：它会回到输入框里。";
            return string.Format(Global.GetLang(text), name, sentMessage.Recipient.Label);
        }
    }

    /// <summary>Called once per frame: detects timeouts, moves unfinished text to the active box and brings back undelivered
    /// messages.</summary>
    public static void Update()
    {
        if (State.InFlight != null && (GameInstance.Game.ConnectionMonitor.IsLost || GameTime.RealTime > State.SentAt + AnswerTimeout))
            OnUndelivered();
        if (ActiveBox is not { } box)
            return;
        if (box != State.LastInput.Box)
        {
            var unfinishedText = State.LastInput.Box.Exists() ? State.LastInput.Box.Text : State.LastInput.Text;
            if (State.LastInput.Box.Exists()) State.LastInput.Box.Text = "";
            if (unfinishedText.Length > 0) box.Text = unfinishedText;
        }
        if (box is { Text: "", isSelected: false } && State.Undelivered.TryDequeue(out var message))
        {
            if (message.GroupVersion is { } groupVersion && message.Recipient != Recipient) message = groupVersion;
            box.Text = message.Recipient == Recipient && !message.MayBeginWithName ? message.Text : WithCommand(message);
            // Enter sends the text again, typing replaces it.
            box.SelectToReplace();
            State.Restored = (message, box.Text, GameTime.RealTime);
        }
        State.LastInput = (box, box.Text);
    }

    /// <summary>Called for each private message that appears in the chat, sent or received. The partner becomes the recipient if the player
    /// has selected private chat without a name and written nothing.</summary>
    public static void OnPrivateMessage(string partner)
    {
        State.LastPartner = partner;
        // Take over the correct spelling: the player may have typed "/bert".
        if (Recipient.Channel == ChatTypeIndexes.Private && Recipient.Name.Equals(partner, StringComparison.OrdinalIgnoreCase))
            State.Recipient = Recipient with { Name = partner };
        if (Recipient is { Channel: ChatTypeIndexes.Private, Name: "" } && ActiveBox is not { Text.Length: > 0 })
            SwitchRecipient(Recipient with { Name = partner });
    }

    /// <summary>Links an item in the message. Items that are not in the player's possession, such as goods of a shop, are only
    /// named.</summary>
    public static void InsertGoodsLink(GoodsData goods)
    {
        var label = $"[{Global.GetGoodsNameByGoodsData(goods, false)}]";
        if (goods.Id > 0)
        {
            InsertLink(label, FunctionWordManager.GetTextGoodsLink(goods));
            return;
        }
        // An older link with the same name must not apply to this item.
        State.Links.RemoveAll(link => link.Label == label);
        FocusAndInsert(label + " ");
    }

    /// <summary>Links the hero's position in the message.</summary>
    public static void InsertPositionLink()
    {
        if (Global.Data.GameScene is { Leader: { } leader } scene)
            InsertLink($"[{Global.GetLang(ConfigSettings.GetMapNameByCode(scene.MapCode))} {leader.cx / 100},{leader.cy / 100}]",
                ChatFormat.Link(scene.MapCode, leader.cx, leader.cy));
    }

    /// <summary>Focuses the input and inserts `text` at its end.</summary>
    public static void FocusAndInsert(string text)
    {
        if (ActiveBox is not { } box)
            return;
        if (!box.Host.ActiveInHierarchy) ExpandChatBox?.Invoke();
        if (!box.isSelected && box.Text.Length > 0 && box.Text == State.Restored.Text
            && GameTime.RealTime < State.Restored.Since + NoticeDelay)
        {
            State.Undelivered.Enqueue(State.Restored.Message!);
            box.Text = "";
        }
        box.isSelected = true;
        if (text.Length == 0)
            return;
        box.caret = box.Text.Length;
        box.Insert(text);
    }

    /// <summary>Changes the recipient. An unfinished private message is kept as a draft for its recipient, so that no other player gets
    /// it.</summary>
    /// <param name="sent">The text box whose message is being sent; its text is for the new recipient.</param>
    private static void SwitchRecipient(ChatRecipient next, TextBox? sent = null)
    {
        var name = Recipient.Name;
        var leavesPrivateChat = next != Recipient && Recipient.Channel == ChatTypeIndexes.Private
            && (name.Length > 0 || next.Channel != ChatTypeIndexes.Private);
        if (leavesPrivateChat && ActiveBox is { Text.Length: > 0 } box && box != sent && !box.Text.StartsWith('/'))
        {
            if (State.Restored is { Message.GroupVersion: not null } restored && restored.Text == box.Text)
                State.Undelivered.Enqueue(restored.Message);
            // Keep an older draft for the same player and append to it.
            else State.Drafts[name] = State.Drafts.TryGetValue(name, out var olderDraft) ? $"{olderDraft} {box.Text}" : box.Text;
            box.Text = "";
        }
        State.Recipient = next;
        if (sent == null) RestoreDraft();
    }

    /// <summary>Restores the draft for the current recipient if the input is empty.</summary>
    private static void RestoreDraft()
    {
        if (Recipient.Channel == ChatTypeIndexes.Private && ActiveBox is { Text: "" } box
            && (State.Drafts.Remove(Recipient.Name, out var draft) || State.Drafts.Remove("", out draft)))
            box.Text = draft;
    }

    private static void InsertLink(string label, string link)
    {
        State.Links.Add((label, link));
        if (State.Links.Count > MaxLinks) State.Links.RemoveAt(0);
        FocusAndInsert(label + " ");
    }

    /// <summary>Sends the text. If it cannot be sent now, it stays in the box and a hint says why.</summary>
    private static void Send(TextBox box)
    {
        var written = WithReplyName(box.Text.Trim());
        var (recipient, text) = Emotes.TryPlayCommand(written) ? (Recipient, "") : ParseRecipient(written);
        // An unknown command such as "/duel" looks like a private message to an unknown player: show the commands instead.
        var isOnlyAName = written.StartsWith('/') && text.Length == 0 && recipient != Recipient;
        if (isOnlyAName && recipient.Name.Length > 0 && !HasMet(recipient.Name))
        {
            box.Text = "";
            box.isSelected = false;
            if (written != "/help") Super.HintMainText(string.Format(Global.GetLang("没有 {0} 这个命令。"), TextSanitizer.ForLabel(written)));
            ChatLog.AddSystemMessage(static () => string.Format(Global.GetLang("/s 附近，/w 世界，/t 队伍，/名字 只对他说，/r 回答。{0} 不用说话。"),
                Emotes.CommandList));
            return;
        }
        SwitchRecipient(recipient, box);
        if (text.Length > 0 && FindBlockReason() is { } blockReason)
        {
            Super.HintMainText(Global.GetLang(blockReason));
            return;
        }
        box.Text = "";
        box.isSelected = false;
        State.Restored = default;
        if (text.Length == 0)
            return;
        var (channel, name) = Recipient;
        // "/w Bert hello" may be a private message to Bert. The server knows all names and decides, so send it the text in the place of a
        // name.
        var mayBePrivate = IsGroupChannel(channel) && text != written;
        if (mayBePrivate) name = text;
        State.InFlight = new PendingMessage(Recipient, text, mayBePrivate);
        State.SentAt = GameTime.RealTime;
        WordsFilterMgr.ExecWordsFilter(text, (_, filtered) =>
        {
            // The word filter may have made the text longer than the server accepts.
            var message = filtered.msg.Length > ChatFormat.MaxLength ? filtered.msg[..ChatFormat.MaxLength] : filtered.msg;
            message = InsertLinks(message);
            GameInstance.Game.SpriteSendChat((int)channel, Global.Data.roleData!.RoleName, name, message, "", 0, 0);
            var isUnheard = channel == ChatTypeIndexes.Map && Global.Data.OtherRoles.Count == 0;
            var isGmCommand = message.StartsWith('-');
            if (isUnheard && !isGmCommand) Super.HintMainText(Global.GetLang("附近没有人听见。写“/w 你好”，所有人都听得见。"));
        });
    }

    /// <summary>Returns why no message can be sent now, or null.</summary>
    private static string? FindBlockReason()
    {
        if (Recipient.BlockReason is { } reason)
            return reason;
        if (State.InFlight != null)
            return "上一句话还在路上。";
        return GameTime.RealTime < State.SentAt + SendInterval ? "说慢一点。" : null;
    }

    /// <summary>Replaces the names of linked items and places by their links.</summary>
    private static string InsertLinks(string message)
    {
        // Two items may have the same name. The last one in the text is the one that was linked last.
        for (var i = State.Links.Count - 1; i >= 0; i--)
        {
            var (label, link) = State.Links[i];
            var position = message.LastIndexOf(label, StringComparison.Ordinal);
            if (position >= 0) message = message.Remove(position, label.Length).Insert(position, link);
        }
        return message;
    }

    private static bool IsGroupChannel(ChatTypeIndexes channel) => channel is ChatTypeIndexes.World or ChatTypeIndexes.Team;

    private static bool IsReply(string text) => CommandOf(text) is "/" or "/r" or "/R";

    private static string CommandOf(string text) => text.Split(' ', 2)[0];

    /// <summary>Replaces "/r" by "/" and the name of the player who gets the answer.</summary>
    private static string WithReplyName(string text) => IsReply(text) ? $"/{State.ReplyTo}{text[CommandOf(text).Length..]}" : text;

    /// <summary>Returns the team mate or last private partner whose name `text` begins with, or null.</summary>
    private static string? FindAddressee(string text) =>
        (TeamState.Team?.TeamRoles ?? []).Where(static member => member.RoleID != TeamState.OwnID)
            .Select(static member => member.RoleName ?? "").Append(State.LastPartner)
        .FirstOrDefault(name => name.Length > 0 && text.StartsWith(name, StringComparison.OrdinalIgnoreCase)
            && (text.Length == name.Length || NameSeparators.Contains(text[name.Length])));

    /// <summary>Whether the player may know a character of this name: from his team, the chat or nearby.</summary>
    private static bool HasMet(string name) =>
        FindAddressee(name) != null || ChatLog.HasTalkedWith(name)
            || Global.Data.OtherRoles.Values.Any(role => name.Equals(role.RoleName, StringComparison.OrdinalIgnoreCase));

    /// <summary>The text with a command for its recipient, so that it can be sent from any channel.</summary>
    private static string WithCommand(PendingMessage message)
    {
        var (channel, name) = message.Recipient;
        var command = channel == ChatTypeIndexes.Private ? "/" + name : ChannelCommands[Array.IndexOf(Channels, channel)];
        return $"{command} {message.Text}";
    }

    /// <summary>Reads the command at the beginning: "/w hello" goes to the world, "/Mira hello" to Mira, "/w Mira hello" too if she is a
    /// team mate or the last partner, and "/ hello" to the last partner.</summary>
    private static (ChatRecipient Recipient, string Text) ParseRecipient(string text)
    {
        if (!text.StartsWith('/'))
            return (Recipient, text);
        var (command, content) = text.Split(' ', 2) is [var first, var rest] ? (first, rest.Trim()) : (text, "");
        if (Array.FindIndex(ChannelCommands,
            candidate => candidate.Equals(command, StringComparison.OrdinalIgnoreCase)) is not (>= 0 and var index))
            return (new ChatRecipient(ChatTypeIndexes.Private, command[1..]), content);
        if (IsGroupChannel(Channels[index]) && FindAddressee(content) is { } playerName)
            return (new ChatRecipient(ChatTypeIndexes.Private, playerName), content[playerName.Length..].TrimStart(NameSeparators));
        return (new ChatRecipient(Channels[index], Channels[index] == ChatTypeIndexes.Private ? State.LastPartner : ""), content);
    }

    /// <summary>A message that is being sent or has come back.</summary>
    /// <param name="MayBeginWithName">Whether the text followed a group command such as "/w" and may begin with a player's name. If such a
    /// message comes back into the input, it keeps the command.</param>
    /// <param name="GroupVersion">The original message, if this is its private version; see <see cref="AskWhetherPrivate"/>.</param>
    private sealed record PendingMessage(ChatRecipient Recipient, string Text, bool MayBeginWithName = false,
        PendingMessage? GroupVersion = null);

    /// <summary>The chat input of one character.</summary>
    private sealed class ChatInputState
    {
        /// <summary>Active text box and its text in the last frame. When another box becomes active, the text moves there.</summary>
        public (TextBox? Box, string Text) LastInput = (null, "");

        /// <summary>Links that the player has inserted lately: the text in brackets that he sees, and the link that is sent for
        /// it.</summary>
        public readonly List<(string Label, string Link)> Links = [];

        /// <summary>Unfinished private messages by recipient. The key is empty if none was selected yet.</summary>
        public readonly Dictionary<string, string> Drafts = new(StringComparer.OrdinalIgnoreCase);

        /// <summary>Messages that come back into the input when it is empty and has no focus.</summary>
        public readonly Queue<PendingMessage> Undelivered = [];

        /// <summary>Name of the last private chat partner.</summary>
        public string LastPartner = "";

        /// <summary>Recipient of the answer that the player writes with "/r". Set when he begins to write, so that another private message
        /// does not change it.</summary>
        public string? ReplyTo;

        /// <summary>The message that waits for the server's answer. The next one can only be sent after it.</summary>
        public PendingMessage? InFlight;

        /// <summary>The last text for an unknown player. It comes back into the input, but names no recipient.</summary>
        public string? RejectedText;

        /// <summary>When the last message was sent or delivered; see <see cref="GameTime.RealTime"/>.</summary>
        public double SentAt;

        /// <summary>The last message that came back into the input, its text there and when it came back.</summary>
        public (PendingMessage? Message, string Text, double Since) Restored = (null, "", 0);

        /// <summary>Recipient of messages without a command.</summary>
        public ChatRecipient Recipient = ChatRecipient.Nearby;
    }
}
