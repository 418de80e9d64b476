using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>What the player writes next: to whom, and what the words in brackets point at. All text boxes of the chat share it.</summary>
internal static class ChatInput
{
    private const int MostLinks = 20;

    /// <summary>Seconds from one line, once it has been heard, to the next: the realm drops what comes faster. And how long a line may be on its way: no connection
    /// lives so long without a word, so no answer comes later.</summary>
    private const double BetweenLines = 1.1, LongestWay = 15;

    /// <summary>Who opens the line within so many seconds after words have come back to it has not seen them: he wants to write others.</summary>
    private const double Surprise = 0.8;

    // As the switch of channels counts them.
    private static readonly ChatTypeIndexes[] Channels = [ChatTypeIndexes.Map, ChatTypeIndexes.World, ChatTypeIndexes.Faction, ChatTypeIndexes.Team, ChatTypeIndexes.Private];
    private static readonly string[] Signs = ["/s", "/w", "/g", "/t", "/"];

    private static readonly char[] BehindNames = [' ', '　', ',', ':', '，', '：'];

    private static readonly List<TextBox> Boxes = [];

    private static readonly PerRole<ChatInputState> Own = new();

    private static ChatInputState Now => Own.Value;

    /// <summary>Brings the line into sight: beside an open window it is put away.</summary>
    public static Action? Unfold { get; set; }

    /// <inheritdoc cref="ChatInputState.Listener"/>
    public static ChatRecipient Listener => Now.Listener;

    public static int ChannelNumber => Array.IndexOf(Channels, Listener.Channel);

    /// <summary>The box that was opened last and is there.</summary>
    private static TextBox? Box => Boxes.FindLast(static box => box.Exists() && box.IsActiveAndEnabled) ?? Boxes.FindLast(static box => box.Exists());

    /// <summary>Who would hear a line. It shows that while it is written.</summary>
    public static ChatRecipient ListenerOf(string line) => line.StartsWith('/') && line.Contains(' ') ? Read(Named(line.Trim())).Listener : Listener;

    public static void Use(TextBox box)
    {
        Boxes.RemoveAll(static old => !old.Exists());
        Boxes.Add(box);
        box.characterLimit = ChatFormat.MaxLength;
        box.TextBoxChanged += (_, _) => Send(box);
        box.TextChanged += (_, _) => Now.Answered = !IsAnswer(box.Text) ? null : Now.Answered ?? (Now.Partner.Length > 0 ? Now.Partner : null);
        box.Escaped += (_, _) =>
        {
            if (box.Text.Length == 0 && Listener.Channel == ChatTypeIndexes.Private) Turn(ChatRecipient.Near);
        };
    }

    /// <summary>In private the last partner is answered. Whoever was asked whether he means all, and chooses them, does.</summary>
    public static void SpeakTo(ChatTypeIndexes channel)
    {
        var asked = Now.Back is { Saying.ForAll: { } all, Text.Length: > 0 } && channel == all.Listener.Channel && Box is { } box && box.Text == Now.Back.Text ? box : null;
        if (asked != null) asked.Text = "";
        if (channel != Listener.Channel) Turn(new ChatRecipient(channel, channel == ChatTypeIndexes.Private ? Now.Partner : ""));
        if (asked != null) asked.Text = Now.Back.Saying!.ForAll!.Words;
    }

    public static void Choose(int number)
    {
        SpeakTo(Channels.ElementAtOrDefault(number));
        Write("");
    }

    public static void TalkTo(string name)
    {
        Turn(new ChatRecipient(ChatTypeIndexes.Private, Now.Partner = name));
        Write("");
    }

    /// <summary>Somebody has heard what the player has said last.</summary>
    public static void Arrive() => (Now.OnItsWay, Now.SpokenAt) = (null, GameTime.RealTime);

    /// <summary>Nobody has heard it.</summary>
    public static void TakeBack()
    {
        if (Now.OnItsWay != null) Now.Returned.Enqueue(Now.OnItsWay);
        (Now.OnItsWay, Now.SpokenAt) = (null, 0);
    }

    /// <summary>He has spoken to the world or his team, but his words begin with a name: they come back as words for that one alone. So is what he writes
    /// next, until he chooses the others.
    /// Who has turned to somebody else meanwhile gets them back as he has written them, and is asked when he sends them again.</summary>
    public static void Ask(string name, string words)
    {
        if (Now.OnItsWay is not { } said)
            return;
        var one = new ChatRecipient(ChatTypeIndexes.Private, name);
        if (Listener == said.Listener) Turn(one);
        var isAsked = Listener == one;
        // "hi" is a word for Hi, too.
        Now.OnItsWay = new PendingMessage(one, words.Length > 0 ? words : said.Words, ForAll: said);
        TakeBack();
        // Whoever looked at the fight reads it in the chat, above his words.
        Super.HintMainText(Explain(TextSanitizer.ForLabel(name)));
        ChatLog.Tell(() => Explain(TextSanitizer.ForMarkup(name)));

        string Explain(string name) => string.Format(Global.GetLang(isAsked ? "这句话还没发出。按回车，只说给{0}听；想对大家说，先选“{1}”。" : "这句话以{0}的名字开头，还没发出：它会回到输入框里。"), name, said.Listener.Words);
    }

    /// <summary>Once a frame.</summary>
    public static void Step()
    {
        if (Now.OnItsWay != null && (GameInstance.Game.ConnectionMonitor.IsLost || GameTime.RealTime > Now.SpokenAt + LongestWay)) TakeBack();
        if (Box is not { } box)
            return;
        if (box != Now.Line.Box)
        {
            var begun = Now.Line.Box.Exists() ? Now.Line.Box.Text : Now.Line.Text;
            if (Now.Line.Box.Exists()) Now.Line.Box.Text = "";
            if (begun.Length > 0) box.Text = begun;
        }
        if (box is { Text: "", isSelected: false } && Now.Returned.TryDequeue(out var saying))
        {
            if (saying.ForAll is { } written && saying.Listener != Listener) saying = written;
            box.Text = saying.Listener == Listener && !saying.IsOpen ? saying.Words : Signed(saying);
            // Enter says them again, and other words take their place.
            box.SelectToReplace();
            Now.Back = (saying, box.Text, GameTime.RealTime);
        }
        Now.Line = (box, box.Text);
    }

    /// <summary>Something was said in private, by the player or to him. He answers by himself while he has chosen nobody and written nothing.</summary>
    public static void Hear(string partner)
    {
        Now.Partner = partner;
        // He may have written "/bert".
        if (Listener.Channel == ChatTypeIndexes.Private && Listener.Name.Equals(partner, StringComparison.OrdinalIgnoreCase)) Now.Listener = Listener with { Name = partner };
        if (Listener is { Channel: ChatTypeIndexes.Private, Name: "" } && Box is not { Text.Length: > 0 }) Turn(Listener with { Name = partner });
    }

    /// <summary>Shows goods: their name goes into the line, they go along. Of what is not the hero's, such as a ware, only the name does.</summary>
    public static void Show(GoodsData goods)
    {
        var word = $"[{Global.GetGoodsNameByGoodsData(goods, false)}]";
        if (goods.Id > 0)
        {
            Add(word, FunctionWordManager.GetTextGoodsLink(goods));
            return;
        }
        // Nor does what he has shown of his own by that name.
        Now.Links.RemoveAll(link => link.Word == word);
        Write(word + " ");
    }

    /// <summary>Shows where the hero stands.</summary>
    public static void ShowPlace()
    {
        if (Global.Data.GameScene is { Leader: { } leader } scene)
            Add($"[{Global.GetLang(ConfigSettings.GetMapNameByCode(scene.MapCode))} {leader.cx / 100},{leader.cy / 100}]", ChatFormat.Link(scene.MapCode, leader.cx, leader.cy));
    }

    /// <summary>Gives the line the keys, and puts words into it.</summary>
    public static void Write(string words)
    {
        if (Box is not { } box)
            return;
        if (!box.Host.ActiveInHierarchy) Unfold?.Invoke();
        if (!box.isSelected && box.Text.Length > 0 && box.Text == Now.Back.Text && GameTime.RealTime < Now.Back.Since + Surprise)
        {
            Now.Returned.Enqueue(Now.Back.Saying!);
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
    private static void Turn(ChatRecipient next, TextBox? sent = null)
    {
        var name = Listener.Name;
        var turnsAway = next != Listener && Listener.Channel == ChatTypeIndexes.Private && (name.Length > 0 || next.Channel != ChatTypeIndexes.Private);
        if (turnsAway && Box is { Text.Length: > 0 } box && box != sent && !box.Text.StartsWith('/'))
        {
            if (Now.Back is { Saying.ForAll: not null } back && back.Text == box.Text) Now.Returned.Enqueue(back.Saying);
            // Other words stood in the line when he came back to that person: those from before wait still.
            else Now.Begun[name] = Now.Begun.TryGetValue(name, out var before) ? $"{before} {box.Text}" : box.Text;
            box.Text = "";
        }
        Now.Listener = next;
        if (sent == null) GoOn();
    }

    /// <summary>Puts back into the line what was begun for its listener, unless other words stand there.</summary>
    private static void GoOn()
    {
        if (Listener.Channel == ChatTypeIndexes.Private && Box is { Text: "" } box && (Now.Begun.Remove(Listener.Name, out var words) || Now.Begun.Remove("", out words)))
            box.Text = words;
    }

    private static void Add(string word, string link)
    {
        Now.Links.Add((word, link));
        if (Now.Links.Count > MostLinks) Now.Links.RemoveAt(0);
        Write(word + " ");
    }

    /// <summary>A line that nobody would hear stays where it is.</summary>
    private static void Send(TextBox box)
    {
        var written = Named(box.Text.Trim());
        var (listener, text) = Emotes.DoByWord(written) ? (Listener, "") : Read(written);
        // "/help", or "/dance": that is nobody.
        var isOnlyAName = written.StartsWith('/') && text.Length == 0 && listener != Listener;
        if (isOnlyAName && listener.Name.Length > 0 && !Knows(listener.Name))
        {
            box.Text = "";
            box.isSelected = false;
            ChatLog.Tell(static () => string.Format(Global.GetLang("/s 附近，/w 世界，/t 队伍，/名字 只对他说，/r 回答。{0} 不用说话。"), Emotes.Words));
            return;
        }
        Turn(listener, box);
        var hindrance = text.Length == 0 ? null : Listener.Hindrance ?? (Now.OnItsWay != null ? "上一句话还在路上。" : GameTime.RealTime < Now.SpokenAt + BetweenLines ? "说慢一点。" : null);
        if (hindrance != null)
        {
            Super.HintMainText(Global.GetLang(hindrance));
            return;
        }
        (box.Text, box.isSelected, Now.Back) = ("", false, default);
        if (text.Length == 0)
            return;
        var (channel, name) = Listener;
        // "/w Bert hello" may be for Bert alone. The realm knows who is called so.
        var isOpen = IsForMany(channel) && text != written;
        if (isOpen) name = text;
        (Now.OnItsWay, Now.SpokenAt) = (new PendingMessage(Listener, text, isOpen), GameTime.RealTime);
        WordsFilterMgr.ExecWordsFilter(text, (_, clean) =>
        {
            // What hides a word may be longer than it was, and the realm hears no longer line.
            var line = clean.msg.Length > ChatFormat.MaxLength ? clean.msg[..ChatFormat.MaxLength] : clean.msg;
            // Two things may have one name: the last word is the one that was shown last.
            for (var i = Now.Links.Count - 1; i >= 0; i--)
                if (line.LastIndexOf(Now.Links[i].Word, StringComparison.Ordinal) is >= 0 and var at)
                    line = line.Remove(at, Now.Links[i].Word.Length).Insert(at, Now.Links[i].Link);
            GameInstance.Game.SpriteSendChat((int)channel, Global.Data.roleData!.RoleName, name, line, "", 0, 0);
            if (channel == ChatTypeIndexes.Map && Global.Data.OtherRoles.Count == 0 && !line.StartsWith('-')) Super.HintMainText(Global.GetLang("附近没有人听见。写“/w 你好”，所有人都听得见。"));
        });
    }

    private static bool IsForMany(ChatTypeIndexes channel) => channel is ChatTypeIndexes.World or ChatTypeIndexes.Team;

    private static bool IsAnswer(string text) => SignOf(text) is "/" or "/r" or "/R";

    private static string SignOf(string text) => text.Split(' ', 2)[0];

    /// <summary>An answer with the name of whoever it is for.</summary>
    private static string Named(string text) => IsAnswer(text) ? $"/{Now.Answered}{text[SignOf(text).Length..]}" : text;

    /// <summary>Who goes with the player, or has talked with him last, is meant when words begin with his name.</summary>
    private static string? FriendBefore(string words) =>
        (TeamState.Team?.TeamRoles ?? []).Where(static member => member.RoleID != TeamState.Self).Select(static member => member.RoleName ?? "").Append(Now.Partner)
        .FirstOrDefault(name => name.Length > 0 && words.StartsWith(name, StringComparison.OrdinalIgnoreCase)
            && (words.Length == name.Length || BehindNames.Contains(words[name.Length])));

    /// <summary>Whether the player can have met somebody of this name.</summary>
    private static bool Knows(string name) =>
        FriendBefore(name) != null || ChatLog.HasHeard(name) || Global.Data.OtherRoles.Values.Any(role => name.Equals(role.RoleName, StringComparison.OrdinalIgnoreCase));

    /// <summary>The line as it may stand before any listener.</summary>
    private static string Signed(PendingMessage saying) =>
        $"{(saying.Listener.Channel == ChatTypeIndexes.Private ? "/" + saying.Listener.Name : Signs[Array.IndexOf(Channels, saying.Listener.Channel)])} {saying.Words}";

    /// <summary>"/w hello" speaks to the world, "/Mira hello" to her, and so does "/w Mira hello" if she is a friend; "/ hello" and "/r hello" to the last partner.</summary>
    private static (ChatRecipient Listener, string Words) Read(string text)
    {
        if (!text.StartsWith('/'))
            return (Listener, text);
        var (sign, words) = text.Split(' ', 2) is [var first, var rest] ? (first, rest.Trim()) : (text, "");
        if (Array.FindIndex(Signs, one => one.Equals(sign, StringComparison.OrdinalIgnoreCase)) is not (>= 0 and var place))
            return (new ChatRecipient(ChatTypeIndexes.Private, sign[1..]), words);
        if (IsForMany(Channels[place]) && FriendBefore(words) is { } friend)
            return (new ChatRecipient(ChatTypeIndexes.Private, friend), words[friend.Length..].TrimStart(BehindNames));
        return (new ChatRecipient(Channels[place], Channels[place] == ChatTypeIndexes.Private ? Now.Partner : ""), words);
    }

    /// <summary>Words with those who are to hear them.</summary>
    /// <param name="IsOpen">They stood behind the sign of many and may begin with a name: until the player has said whom he means they keep the sign.</param>
    /// <param name="ForAll">The same as they were written for many, when they begin with a name.</param>
    private sealed record PendingMessage(ChatRecipient Listener, string Words, bool IsOpen = false, PendingMessage? ForAll = null);

    /// <summary>What the hero has begun to say, has said last, and to whom.</summary>
    private sealed class ChatInputState
    {
        /// <summary>Where the player writes, and what: when the large chat opens or closes, his words go on in the other box.</summary>
        public (TextBox? Box, string Text) Line = (null, "");

        /// <summary>What stands in the line, and what it is sent as.</summary>
        public readonly List<(string Word, string Link)> Links = [];

        /// <summary>What was begun for one person, by his name, while the player speaks to others; without a name he had chosen nobody yet.</summary>
        public readonly Dictionary<string, string> Begun = new(StringComparer.OrdinalIgnoreCase);

        /// <summary>What nobody has heard. It waits until the player has nothing else to write.</summary>
        public readonly Queue<PendingMessage> Returned = [];

        /// <summary>With whom the player has talked in private last.</summary>
        public string Partner = "";

        /// <summary>Whom the line answers that is being written: whoever speaks meanwhile does not get it.</summary>
        public string? Answered;

        /// <summary>What nobody has heard yet. No other line follows it: it may be for one person, and the next words too.</summary>
        public PendingMessage? OnItsWay;

        /// <summary>When it was said, or the last one heard.</summary>
        public double SpokenAt;

        /// <summary>What has come back into the line last.</summary>
        public (PendingMessage? Saying, string Text, double Since) Back = (null, "", 0);

        /// <summary>Who hears the next line that does not say so itself. Only the player changes it.</summary>
        public ChatRecipient Listener = ChatRecipient.Near;
    }
}
