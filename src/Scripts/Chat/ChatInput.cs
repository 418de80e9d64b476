using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>What the player writes next: to whom, and what the words in brackets point at. All text boxes of the chat share it.</summary>
internal static class ChatInput
{
    private const int MaxLinks = 20;

    /// <summary>Seconds from one line, once it has been heard, to the next: the realm drops what comes faster. And how long a line may be on its way: no connection
    /// lives so long without a word, so no answer comes later.</summary>
    private const double SendInterval = 1.1, AnswerTimeout = 15;

    /// <summary>Who opens the line within so many seconds after words have come back to it has not seen them: he wants to write others.</summary>
    private const double UnnoticedTime = 0.8;

    // As the switch of channels counts them.
    private static readonly ChatTypeIndexes[] Channels = [ChatTypeIndexes.Map, ChatTypeIndexes.World, ChatTypeIndexes.Faction, ChatTypeIndexes.Team, ChatTypeIndexes.Private];
    private static readonly string[] ChannelCommands = ["/s", "/w", "/g", "/t", "/"];

    private static readonly char[] NameSeparators = [' ', '　', ',', ':', '，', '：'];

    private static readonly List<TextBox> TextBoxes = [];

    private static readonly PerRole<ChatInputState> States = new();

    private static ChatInputState State => States.Value;

    /// <summary>Brings the line into sight: beside an open window it is put away.</summary>
    public static Action? ExpandChatBox { get; set; }

    /// <inheritdoc cref="ChatInputState.Recipient"/>
    public static ChatRecipient Recipient => State.Recipient;

    public static int ChannelIndex => Array.IndexOf(Channels, Recipient.Channel);

    /// <summary>The box that was opened last and is there.</summary>
    private static TextBox? ActiveBox => TextBoxes.FindLast(static box => box.Exists() && box.IsActiveAndEnabled) ?? TextBoxes.FindLast(static box => box.Exists());

    /// <summary>Who would hear a line. It shows that while it is written.</summary>
    public static ChatRecipient RecipientOf(string line) => line.StartsWith('/') && line.Contains(' ') ? ParseRecipient(WithReplyName(line.Trim())).Listener : Recipient;

    public static void Register(TextBox box)
    {
        TextBoxes.RemoveAll(static old => !old.Exists());
        TextBoxes.Add(box);
        box.characterLimit = ChatFormat.LongestLine;
        box.TextBoxChanged += (_, _) => Send(box);
        box.TextChanged += (_, _) => State.ReplyTo = !IsReply(box.Text) ? null : State.ReplyTo ?? (State.LastPartner.Length > 0 ? State.LastPartner : null);
        box.Escaped += (_, _) =>
        {
            if (box.Text.Length == 0 && Recipient.Channel == ChatTypeIndexes.Private) SwitchRecipient(ChatRecipient.Nearby);
        };
    }

    /// <summary>In private the last partner is answered. Whoever was asked whether he means all, and chooses them, does.</summary>
    public static void SelectChannel(ChatTypeIndexes channel)
    {
        var asked = State.Restored is { Saying.GroupVersion: { } all, Text.Length: > 0 } && channel == all.Recipient.Channel && ActiveBox is { } box && box.Text == State.Restored.Text ? box : null;
        if (asked != null) asked.Text = "";
        if (channel != Recipient.Channel) SwitchRecipient(new ChatRecipient(channel, channel == ChatTypeIndexes.Private ? State.LastPartner : ""));
        if (asked != null) asked.Text = State.Restored.Saying!.GroupVersion!.Text;
    }

    public static void SelectChannelAt(int number)
    {
        SelectChannel(Channels.ElementAtOrDefault(number));
        FocusAndInsert("");
    }

    public static void StartPrivateChat(string name)
    {
        SwitchRecipient(new ChatRecipient(ChatTypeIndexes.Private, State.LastPartner = name));
        FocusAndInsert("");
    }

    /// <summary>Somebody has heard what the player has said last.</summary>
    public static void OnDelivered() => (State.InFlight, State.SentAt) = (null, GameTime.RealTime);

    /// <summary>Nobody has heard it.</summary>
    public static void OnUndelivered()
    {
        if (State.InFlight != null) State.Undelivered.Enqueue(State.InFlight);
        (State.InFlight, State.SentAt) = (null, 0);
    }

    /// <summary>He has spoken to the world or his team, but his words begin with a name: they come back as words for that one alone. So is what he writes
    /// next, until he chooses the others.
    /// Who has turned to somebody else meanwhile gets them back as he has written them, and is asked when he sends them again.</summary>
    public static void AskWhetherPrivate(string name, string words)
    {
        if (State.InFlight is not { } said)
            return;
        var one = new ChatRecipient(ChatTypeIndexes.Private, name);
        if (Recipient == said.Recipient) SwitchRecipient(one);
        var isAsked = Recipient == one;
        // "hi" is a word for Hi, too.
        State.InFlight = new PendingMessage(one, words.Length > 0 ? words : said.Text, GroupVersion: said);
        OnUndelivered();
        // Whoever looked at the fight reads it in the chat, above his words.
        Super.HintMainText(Explain(TextSanitizer.ForLabel(name)));
        ChatLog.AddSystemMessage(() => Explain(TextSanitizer.ForMarkup(name)));

        string Explain(string name) => string.Format(Global.GetLang(isAsked ? "这句话还没发出。按回车，只说给{0}听；想对大家说，先选“{1}”。" : "这句话以{0}的名字开头，还没发出：它会回到输入框里。"), name, said.Recipient.Label);
    }

    /// <summary>Once a frame.</summary>
    public static void Update()
    {
        if (State.InFlight != null && (GameInstance.Game.ConnectionMonitor.IsLost || GameTime.RealTime > State.SentAt + AnswerTimeout)) OnUndelivered();
        if (ActiveBox is not { } box)
            return;
        if (box != State.LastInput.Box)
        {
            var begun = State.LastInput.Box.Exists() ? State.LastInput.Box.Text : State.LastInput.Text;
            if (State.LastInput.Box.Exists()) State.LastInput.Box.Text = "";
            if (begun.Length > 0) box.Text = begun;
        }
        if (box is { Text: "", isSelected: false } && State.Undelivered.TryDequeue(out var saying))
        {
            if (saying.GroupVersion is { } written && saying.Recipient != Recipient) saying = written;
            box.Text = saying.Recipient == Recipient && !saying.MayBeginWithName ? saying.Text : WithCommand(saying);
            // Enter says them again, and other words take their place.
            box.SelectToReplace();
            State.Restored = (saying, box.Text, GameTime.RealTime);
        }
        State.LastInput = (box, box.Text);
    }

    /// <summary>Something was said in private, by the player or to him. He answers by himself while he has chosen nobody and written nothing.</summary>
    public static void OnPrivateMessage(string partner)
    {
        State.LastPartner = partner;
        // He may have written "/bert".
        if (Recipient.Channel == ChatTypeIndexes.Private && Recipient.Name.Equals(partner, StringComparison.OrdinalIgnoreCase)) State.Recipient = Recipient with { Name = partner };
        if (Recipient is { Channel: ChatTypeIndexes.Private, Name: "" } && ActiveBox is not { Text.Length: > 0 }) SwitchRecipient(Recipient with { Name = partner });
    }

    /// <summary>Shows goods: their name goes into the line, they go along. Of what is not the hero's, such as a ware, only the name does.</summary>
    public static void InsertGoodsLink(GoodsData goods)
    {
        var word = $"[{Global.GetGoodsNameByGoodsData(goods, false)}]";
        if (goods.Id > 0)
        {
            InsertLink(word, FunctionWordManager.GetTextGoodsLink(goods));
            return;
        }
        // Nor does what he has shown of his own by that name.
        State.Links.RemoveAll(link => link.Word == word);
        FocusAndInsert(word + " ");
    }

    /// <summary>Shows where the hero stands.</summary>
    public static void InsertPositionLink()
    {
        if (Global.Data.GameScene is { Leader: { } leader } scene)
            InsertLink($"[{Global.GetLang(ConfigSettings.GetMapNameByCode(scene.MapCode))} {leader.cx / 100},{leader.cy / 100}]", ChatFormat.Link(scene.MapCode, leader.cx, leader.cy));
    }

    /// <summary>Gives the line the keys, and puts words into it.</summary>
    public static void FocusAndInsert(string words)
    {
        if (ActiveBox is not { } box)
            return;
        if (!box.Host.ActiveInHierarchy) ExpandChatBox?.Invoke();
        if (!box.isSelected && box.Text.Length > 0 && box.Text == State.Restored.Text && GameTime.RealTime < State.Restored.Since + UnnoticedTime)
        {
            State.Undelivered.Enqueue(State.Restored.Saying!);
            box.Text = "";
        }
        box.isSelected = true;
        if (words.Length == 0)
            return;
        box.caret = box.Text.Length;
        box.Insert(words);
    }

    /// <summary>What was begun for one person waits until the player speaks to him again; nobody else hears it. What he wrote before he chose anybody goes to whom he chooses then.
    /// A line that says itself for whom it is stays, and one of which he was asked comes back as he has written it.</summary>
    /// <param name="sent">Its words are for the new listener already.</param>
    private static void SwitchRecipient(ChatRecipient next, TextBox? sent = null)
    {
        var name = Recipient.Name;
        var turnsAway = next != Recipient && Recipient.Channel == ChatTypeIndexes.Private && (name.Length > 0 || next.Channel != ChatTypeIndexes.Private);
        if (turnsAway && ActiveBox is { Text.Length: > 0 } box && box != sent && !box.Text.StartsWith('/'))
        {
            if (State.Restored is { Saying.GroupVersion: not null } back && back.Text == box.Text) State.Undelivered.Enqueue(back.Saying);
            // Other words stood in the line when he came back to that person: those from before wait still.
            else State.Drafts[name] = State.Drafts.TryGetValue(name, out var before) ? $"{before} {box.Text}" : box.Text;
            box.Text = "";
        }
        State.Recipient = next;
        if (sent == null) RestoreDraft();
    }

    /// <summary>Puts back into the line what was begun for its listener, unless other words stand there.</summary>
    private static void RestoreDraft()
    {
        if (Recipient.Channel == ChatTypeIndexes.Private && ActiveBox is { Text: "" } box && (State.Drafts.Remove(Recipient.Name, out var words) || State.Drafts.Remove("", out words)))
            box.Text = words;
    }

    private static void InsertLink(string word, string link)
    {
        State.Links.Add((word, link));
        if (State.Links.Count > MaxLinks) State.Links.RemoveAt(0);
        FocusAndInsert(word + " ");
    }

    /// <summary>A line that nobody would hear stays where it is.</summary>
    private static void Send(TextBox box)
    {
        var written = WithReplyName(box.Text.Trim());
        var (listener, text) = Emotes.TryPlayCommand(written) ? (Recipient, "") : ParseRecipient(written);
        // "/help", or "/dance": that is nobody.
        var isOnlyAName = written.StartsWith('/') && text.Length == 0 && listener != Recipient;
        if (isOnlyAName && listener.Name.Length > 0 && !HasMet(listener.Name))
        {
            box.Text = "";
            box.isSelected = false;
            ChatLog.AddSystemMessage(static () => string.Format(Global.GetLang("/s 附近，/w 世界，/t 队伍，/名字 只对他说，/r 回答。{0} 不用说话。"), Emotes.CommandList));
            return;
        }
        SwitchRecipient(listener, box);
        var hindrance = text.Length == 0 ? null : Recipient.BlockReason ?? (State.InFlight != null ? "上一句话还在路上。" : GameTime.RealTime < State.SentAt + SendInterval ? "说慢一点。" : null);
        if (hindrance != null)
        {
            Super.HintMainText(Global.GetLang(hindrance));
            return;
        }
        (box.Text, box.isSelected, State.Restored) = ("", false, default);
        if (text.Length == 0)
            return;
        var (channel, name) = Recipient;
        // "/w Bert hello" may be for Bert alone. The realm knows who is called so.
        var isOpen = IsGroupChannel(channel) && text != written;
        if (isOpen) name = text;
        (State.InFlight, State.SentAt) = (new PendingMessage(Recipient, text, isOpen), GameTime.RealTime);
        WordsFilterMgr.ExecWordsFilter(text, (_, clean) =>
        {
            // What hides a word may be longer than it was, and the realm hears no longer line.
            var line = clean.msg.Length > ChatFormat.LongestLine ? clean.msg[..ChatFormat.LongestLine] : clean.msg;
            // Two things may have one name: the last word is the one that was shown last.
            for (var i = State.Links.Count - 1; i >= 0; i--)
                if (line.LastIndexOf(State.Links[i].Word, StringComparison.Ordinal) is >= 0 and var at)
                    line = line.Remove(at, State.Links[i].Word.Length).Insert(at, State.Links[i].Link);
            GameInstance.Game.SpriteSendChat((int)channel, Global.Data.roleData!.RoleName, name, line, "", 0, 0);
            if (channel == ChatTypeIndexes.Map && Global.Data.OtherRoles.Count == 0 && !line.StartsWith('-')) Super.HintMainText(Global.GetLang("附近没有人听见。写“/w 你好”，所有人都听得见。"));
        });
    }

    private static bool IsGroupChannel(ChatTypeIndexes channel) => channel is ChatTypeIndexes.World or ChatTypeIndexes.Team;

    private static bool IsReply(string text) => CommandOf(text) is "/" or "/r" or "/R";

    private static string CommandOf(string text) => text.Split(' ', 2)[0];

    /// <summary>An answer with the name of whoever it is for.</summary>
    private static string WithReplyName(string text) => IsReply(text) ? $"/{State.ReplyTo}{text[CommandOf(text).Length..]}" : text;

    /// <summary>Who goes with the player, or has talked with him last, is meant when words begin with his name.</summary>
    private static string? FindLeadingFriend(string words) =>
        (TeamState.Team?.TeamRoles ?? []).Where(static member => member.RoleID != TeamState.OwnID).Select(static member => member.RoleName ?? "").Append(State.LastPartner)
        .FirstOrDefault(name => name.Length > 0 && words.StartsWith(name, StringComparison.OrdinalIgnoreCase)
            && (words.Length == name.Length || NameSeparators.Contains(words[name.Length])));

    /// <summary>Whether the player can have met somebody of this name.</summary>
    private static bool HasMet(string name) =>
        FindLeadingFriend(name) != null || ChatLog.HasTalkedWith(name) || Global.Data.OtherRoles.Values.Any(role => name.Equals(role.RoleName, StringComparison.OrdinalIgnoreCase));

    /// <summary>The line as it may stand before any listener.</summary>
    private static string WithCommand(PendingMessage saying) =>
        $"{(saying.Recipient.Channel == ChatTypeIndexes.Private ? "/" + saying.Recipient.Name : ChannelCommands[Array.IndexOf(Channels, saying.Recipient.Channel)])} {saying.Text}";

    /// <summary>"/w hello" speaks to the world, "/Mira hello" to her, and so does "/w Mira hello" if she is a friend; "/ hello" and "/r hello" to the last partner.</summary>
    private static (ChatRecipient Listener, string Words) ParseRecipient(string text)
    {
        if (!text.StartsWith('/'))
            return (Recipient, text);
        var (sign, words) = text.Split(' ', 2) is [var first, var rest] ? (first, rest.Trim()) : (text, "");
        if (Array.FindIndex(ChannelCommands, one => one.Equals(sign, StringComparison.OrdinalIgnoreCase)) is not (>= 0 and var place))
            return (new ChatRecipient(ChatTypeIndexes.Private, sign[1..]), words);
        if (IsGroupChannel(Channels[place]) && FindLeadingFriend(words) is { } friend)
            return (new ChatRecipient(ChatTypeIndexes.Private, friend), words[friend.Length..].TrimStart(NameSeparators));
        return (new ChatRecipient(Channels[place], Channels[place] == ChatTypeIndexes.Private ? State.LastPartner : ""), words);
    }

    /// <summary>Words with those who are to hear them.</summary>
    /// <param name="MayBeginWithName">They stood behind the sign of many and may begin with a name: until the player has said whom he means they keep the sign.</param>
    /// <param name="GroupVersion">The same as they were written for many, when they begin with a name.</param>
    private sealed record PendingMessage(ChatRecipient Recipient, string Text, bool MayBeginWithName = false, PendingMessage? GroupVersion = null);

    /// <summary>What the hero has begun to say, has said last, and to whom.</summary>
    private sealed class ChatInputState
    {
        /// <summary>Where the player writes, and what: when the large chat opens or closes, his words go on in the other box.</summary>
        public (TextBox? Box, string Text) LastInput = (null, "");

        /// <summary>What stands in the line, and what it is sent as.</summary>
        public readonly List<(string Word, string Link)> Links = [];

        /// <summary>What was begun for one person, by his name, while the player speaks to others; without a name he had chosen nobody yet.</summary>
        public readonly Dictionary<string, string> Drafts = new(StringComparer.OrdinalIgnoreCase);

        /// <summary>What nobody has heard. It waits until the player has nothing else to write.</summary>
        public readonly Queue<PendingMessage> Undelivered = [];

        /// <summary>With whom the player has talked in private last.</summary>
        public string LastPartner = "";

        /// <summary>Whom the line answers that is being written: whoever speaks meanwhile does not get it.</summary>
        public string? ReplyTo;

        /// <summary>What nobody has heard yet. No other line follows it: it may be for one person, and the next words too.</summary>
        public PendingMessage? InFlight;

        /// <summary>When it was said, or the last one heard.</summary>
        public double SentAt;

        /// <summary>What has come back into the line last.</summary>
        public (PendingMessage? Saying, string Text, double Since) Restored = (null, "", 0);

        /// <summary>Who hears the next line that does not say so itself. Only the player changes it.</summary>
        public ChatRecipient Recipient = ChatRecipient.Nearby;
    }
}
