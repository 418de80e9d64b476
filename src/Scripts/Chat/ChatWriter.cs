using System.Text;

namespace Dawnmere.Scripts.Chat;

/// <summary>What the player writes next: to whom, and what the words in brackets point at. All text boxes of the chat share it.</summary>
internal static class ChatWriter
{
    private const int LongestLine = 200;

    /// <summary>The realm drops what comes faster.</summary>
    private const double BetweenLines = 1.2;

    // As the switch of channels counts them.
    private static readonly ChatTypeIndexes[] Channels = [ChatTypeIndexes.Map, ChatTypeIndexes.World, ChatTypeIndexes.Faction, ChatTypeIndexes.Team, ChatTypeIndexes.Private];
    private static readonly string[] Signs = ["/s", "/w", "/g", "/t", "/"];

    /// <summary>What stands behind a name in a line, and in no name.</summary>
    private static readonly char[] AfterNames = [',', ':', '，', '：'];

    private static readonly List<TextBox> Boxes = [];

    /// <summary>What stands in the line, and what it is sent as.</summary>
    private static readonly Dictionary<string, string> Links = [];

    /// <summary>What was begun for one person, by his name, while the player speaks to others; without a name he had chosen nobody yet.</summary>
    private static readonly Dictionary<string, string> Begun = [];

    /// <summary>Everybody whom he has seen or heard, also who has left since: what begins with such a name is for that one alone.</summary>
    private static readonly HashSet<string> Met = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>With whom the player has talked in private last.</summary>
    private static string _partner = "";

    /// <summary>Whom the line answers that is being written: whoever speaks meanwhile does not get it.</summary>
    private static string? _answered;

    /// <summary>What was said in private and has not come back yet.</summary>
    private static (string Name, string Words) _onItsWay = ("", "");
    private static double _saidAt;

    /// <summary>Brings the line into sight: beside an open window it is put away.</summary>
    public static Action? Unfold { get; set; }

    /// <summary>Who hears the next line that does not say so itself. Only the player changes it.</summary>
    public static Listener Listener { get; private set; } = Listener.Near;

    public static int ChannelNumber => Array.IndexOf(Channels, Listener.Channel);

    /// <summary>The box that was opened last and is there.</summary>
    private static TextBox? Box => Boxes.FindLast(static box => box.Exists() && box.IsActiveAndEnabled) ?? Boxes.FindLast(static box => box.Exists());

    /// <summary>Who would hear a line. It shows that while it is written.</summary>
    public static Listener ListenerOf(string line) => line.StartsWith('/') && line.Contains(' ') ? Read(Named(line.Trim())).Listener : Listener;

    public static void Meet(string? name)
    {
        if (!string.IsNullOrEmpty(name)) Met.Add(name);
    }

    public static void Use(TextBox box)
    {
        Boxes.RemoveAll(static old => !old.Exists());
        Boxes.Add(box);
        box.characterLimit = LongestLine;
        box.TextBoxChanged += (_, _) => Send(box);
        box.TextChanged += (_, _) => _answered = !IsAnswer(box.Text) ? null : _answered ?? (_partner.Length > 0 ? _partner : null);
        box.Escaped += (_, _) =>
        {
            if (box.Text.Length == 0 && Listener.Channel == ChatTypeIndexes.Private) Turn(Listener.Near);
        };
    }

    /// <summary>In private the last partner is answered.</summary>
    public static void SpeakTo(ChatTypeIndexes channel)
    {
        if (channel != Listener.Channel) Turn(new Listener(channel, channel == ChatTypeIndexes.Private ? _partner : ""));
    }

    public static void Choose(int number)
    {
        SpeakTo(Channels.ElementAtOrDefault(number));
        Write("");
    }

    public static void TalkTo(string name)
    {
        Turn(new Listener(ChatTypeIndexes.Private, _partner = name));
        Write("");
    }

    /// <summary>What the player has said last has come back: somebody has heard it.</summary>
    public static void Arrive() => _onItsWay = ("", "");

    /// <summary>Something was said in private, by the player or to him. He answers by himself while he has chosen nobody and written nothing.</summary>
    public static void Hear(string partner)
    {
        _partner = partner;
        if (Listener is { Channel: ChatTypeIndexes.Private, Name: "" } && !Boxes.Exists(static box => box.Exists() && box.Text.Length > 0)) Turn(Listener with { Name = partner });
    }

    /// <summary>There is nobody of that name: the words come back, unless others stand there already.</summary>
    public static void TakeBack()
    {
        var (name, words) = _onItsWay;
        _onItsWay = ("", "");
        // Only a line that says itself for whom it is may stand before any listener.
        if (words.StartsWith('/') && Box is { Text: "" } box)
        {
            box.Text = words;
            return;
        }
        if (words.Length > 0) Begun.TryAdd(name, words);
        GoOn();
    }

    /// <summary>Shows goods: their name goes into the line, they go along.</summary>
    public static void Show(GoodsData goods) => Add($"[{Global.GetGoodsNameByGoodsData(goods, false)}]", FunctionWordManager.GetTextGoodsLink(goods));

    /// <summary>Shows where the hero stands.</summary>
    public static void ShowPlace()
    {
        if (Global.Data.GameScene is { Leader: { } leader } scene)
            Add($"[{Global.GetLang(ConfigSettings.GetMapNameByCode(scene.MapCode))} {leader.cx / 100},{leader.cy / 100}]", ChatMarkup.PlaceLink(scene.MapCode, leader.cx, leader.cy));
    }

    /// <summary>Gives the line the keys, and puts words into it.</summary>
    public static void Write(string words)
    {
        if (Box is not { } box)
            return;
        if (!box.Host.ActiveInHierarchy) Unfold?.Invoke();
        box.isSelected = true;
        if (words.Length == 0)
            return;
        box.caret = box.Text.Length;
        box.Insert(words);
    }

    public static void Clear()
    {
        (Listener, _partner, _onItsWay) = (Listener.Near, "", ("", ""));
        Links.Clear();
        Begun.Clear();
        Met.Clear();
    }

    /// <summary>What was begun for one person waits until the player speaks to him again; nobody else hears it. What he wrote before he chose anybody goes to whom he chooses then.</summary>
    /// <param name="sent">Its words are for the new listener already.</param>
    private static void Turn(Listener next, TextBox? sent = null)
    {
        if (next != Listener && Listener is { Channel: ChatTypeIndexes.Private, Name: var name } && (name.Length > 0 || next.Channel != ChatTypeIndexes.Private))
            foreach (var box in Boxes)
                if (box != sent && box.Exists() && box.Text.Length > 0) (Begun[name], box.Text) = (Named(box.Text), "");
        Listener = next;
        if (sent == null) GoOn();
    }

    /// <summary>Puts back into the line what was begun for its listener, unless other words stand there.</summary>
    private static void GoOn()
    {
        if (Listener.Channel == ChatTypeIndexes.Private && Box is { Text: "" } box && (Begun.Remove(Listener.Name, out var words) || Begun.Remove("", out words))) box.Text = words;
    }

    private static void Add(string word, string link)
    {
        Links[word] = link;
        Write(word + " ");
    }

    /// <summary>A line that nobody would hear stays where it is.</summary>
    private static void Send(TextBox box)
    {
        var written = Named(box.Text.Trim());
        var (listener, text) = Greetings.DoByWord(written) ? (Listener, "") : Read(written);
        Turn(listener, box);
        var hindrance = text.Length == 0 ? null : Listener.Hindrance ?? (GameTime.RealTime < _saidAt + BetweenLines ? "说慢一点。" : null);
        if (hindrance != null)
        {
            Super.HintMainText(Global.GetLang(hindrance));
            return;
        }
        (box.Text, box.isSelected) = ("", false);
        if (text.Length == 0)
            return;
        var (channel, name) = Listener;
        if (channel == ChatTypeIndexes.World && text != written) name = NameIn(text);
        (_saidAt, _onItsWay) = (GameTime.RealTime, (name, name.Length > 0 ? written : ""));
        WordsFilterMgr.ExecWordsFilter(text, (_, clean) =>
        {
            var line = new StringBuilder(clean.msg);
            foreach (var (word, link) in Links) line.Replace(word, link);
            GameInstance.Game.SpriteSendChat((int)channel, Global.Data.roleData!.RoleName, name, line.ToString(), "", 0, 0);
        });
    }

    private static bool IsAnswer(string text) => text.StartsWith("/ ", StringComparison.Ordinal);

    /// <summary>The line as it may wait, or come back: it says whom it answers.</summary>
    private static string Named(string text) => _answered != null && IsAnswer(text) ? $"/{_answered}{text[1..]}" : text;

    /// <summary>"/w hello" speaks to the world, "/Mira hello" and "/w Mira hello" to her, "/ hello" to the last partner.</summary>
    private static (Listener Listener, string Words) Read(string text)
    {
        if (!text.StartsWith('/'))
            return (Listener, text);
        var (sign, words) = Part(text);
        if (Array.FindIndex(Signs, one => one.Equals(sign, StringComparison.OrdinalIgnoreCase)) is not (>= 0 and var place))
            return (new Listener(ChatTypeIndexes.Private, sign[1..]), words);
        var channel = Channels[place];
        if (channel == ChatTypeIndexes.World && Met.TryGetValue(NameIn(words), out var name))
            return (new Listener(ChatTypeIndexes.Private, name), Part(words).Others);
        return (new Listener(channel, channel == ChatTypeIndexes.Private ? _partner : ""), words);
    }

    /// <summary>Behind the sign of the world: whom the words would be for if somebody is called so. The realm knows also those whom he has not met.</summary>
    private static string NameIn(string words) => Part(words).First.TrimEnd(AfterNames);

    private static (string First, string Others) Part(string text) => text.Split(' ', 2) is [var first, var rest] ? (first, rest.Trim()) : (text, "");
}
