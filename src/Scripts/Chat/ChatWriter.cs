using System.Text;

namespace Dawnmere.Scripts.Chat;

/// <summary>What the player writes next: to whom, and what the words in brackets point at. All text boxes of the chat share it.</summary>
internal static class ChatWriter
{
    private const int LongestLine = 200;

    /// <summary>Seconds from one line, once it has been heard, to the next: the realm drops what comes faster. And how long a line may be on its way.</summary>
    private const double BetweenLines = 1.1, LongestWay = 10;

    /// <summary>Who opens the line within so many seconds after words have come back to it has not seen them: he wants to write others.</summary>
    private const double Surprise = 0.8;

    // As the switch of channels counts them.
    private static readonly ChatTypeIndexes[] Channels = [ChatTypeIndexes.Map, ChatTypeIndexes.World, ChatTypeIndexes.Faction, ChatTypeIndexes.Team, ChatTypeIndexes.Private];
    private static readonly string[] Signs = ["/s", "/w", "/g", "/t", "/"];

    private static readonly List<TextBox> Boxes = [];

    /// <summary>Where the player writes, and what: when the large chat opens or closes, his words go on in the other box.</summary>
    private static (TextBox? Box, string Text) _line = (null, "");

    /// <summary>What stands in the line, and what it is sent as.</summary>
    private static readonly Dictionary<string, string> Links = [];

    /// <summary>What was begun for one person, by his name, while the player speaks to others; without a name he had chosen nobody yet.</summary>
    private static readonly Dictionary<string, string> Begun = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>What nobody has heard. It waits until the player has nothing else to write.</summary>
    private static readonly Queue<Saying> Returned = [];

    /// <summary>With whom the player has talked in private last.</summary>
    private static string _partner = "";

    /// <summary>Whom the line answers that is being written: whoever speaks meanwhile does not get it.</summary>
    private static string? _answered;

    /// <summary>What nobody has heard yet. No other line follows it: it may be for one person, and the next words too.</summary>
    private static Saying? _onItsWay;

    /// <summary>When it was said, or the last one heard.</summary>
    private static double _spokenAt;

    /// <summary>What has come back into the line last.</summary>
    private static (Saying? Saying, string Text, double Since) _back = (null, "", 0);

    /// <summary>Brings the line into sight: beside an open window it is put away.</summary>
    public static Action? Unfold { get; set; }

    /// <summary>Who hears the next line that does not say so itself. Only the player changes it.</summary>
    public static Listener Listener { get; private set; } = Listener.Near;

    public static int ChannelNumber => Array.IndexOf(Channels, Listener.Channel);

    /// <summary>The box that was opened last and is there.</summary>
    private static TextBox? Box => Boxes.FindLast(static box => box.Exists() && box.IsActiveAndEnabled) ?? Boxes.FindLast(static box => box.Exists());

    /// <summary>Who would hear a line. It shows that while it is written.</summary>
    public static Listener ListenerOf(string line) => line.StartsWith('/') && line.Contains(' ') ? Read(Named(line.Trim())).Listener : Listener;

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

    /// <summary>In private the last partner is answered. Whoever was asked whether he means all, and chooses the world, does.</summary>
    public static void SpeakTo(ChatTypeIndexes channel)
    {
        var asked = channel == ChatTypeIndexes.World && _back is { Saying.ForAll.Length: > 0, Text.Length: > 0 } && Box is { } box && box.Text == _back.Text ? box : null;
        if (asked != null) asked.Text = "";
        if (channel != Listener.Channel) Turn(new Listener(channel, channel == ChatTypeIndexes.Private ? _partner : ""));
        if (asked != null) asked.Text = _back.Saying!.ForAll;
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

    /// <summary>Somebody has heard what the player has said last.</summary>
    public static void Arrive() => (_onItsWay, _spokenAt) = (null, GameTime.RealTime);

    /// <summary>Nobody has heard it.</summary>
    public static void TakeBack()
    {
        if (_onItsWay != null) Returned.Enqueue(_onItsWay);
        (_onItsWay, _spokenAt) = (null, 0);
    }

    /// <summary>He has spoken to the world, but his words begin with a name: they come back as words for that one alone. So is what he writes next, until he chooses the world.</summary>
    public static void Ask(string name, string words)
    {
        if (_onItsWay is not { } said)
            return;
        var one = new Listener(ChatTypeIndexes.Private, name);
        if (Listener == said.Listener) Turn(one);
        // "hi" is a word for Hi, too.
        _onItsWay = new Saying(one, words.Length > 0 ? words : said.Words, said.Words);
        TakeBack();
        // Whoever looked at the fight reads it in the chat, above his words.
        Super.HintMainText(Explain(PlainText.ForLabel(name)));
        ChatLog.Tell(() => Explain(PlainText.ForMarkup(name)));

        static string Explain(string name) => string.Format(Global.GetLang("这句话还没发出。按回车，只说给{0}听；想对大家说，先选“世界”。"), name);
    }

    /// <summary>Once a frame.</summary>
    public static void Step()
    {
        if (_onItsWay != null && GameTime.RealTime > _spokenAt + LongestWay) TakeBack();
        if (Box is not { } box)
            return;
        if (box != _line.Box)
        {
            var begun = _line.Box.Exists() ? _line.Box.Text : _line.Text;
            if (_line.Box.Exists()) _line.Box.Text = "";
            if (begun.Length > 0) box.Text = begun;
        }
        if (box is { Text: "", isSelected: false } && Returned.TryDequeue(out var saying))
        {
            box.Text = saying.Listener == Listener ? saying.Words : Signed(saying);
            _back = (saying, box.Text, GameTime.RealTime);
        }
        _line = (box, box.Text);
    }

    /// <summary>Something was said in private, by the player or to him. He answers by himself while he has chosen nobody and written nothing.</summary>
    public static void Hear(string partner)
    {
        _partner = partner;
        // He may have written "/bert".
        if (Listener.Channel == ChatTypeIndexes.Private && Listener.Name.Equals(partner, StringComparison.OrdinalIgnoreCase)) Listener = Listener with { Name = partner };
        if (Listener is { Channel: ChatTypeIndexes.Private, Name: "" } && Box is not { Text.Length: > 0 }) Turn(Listener with { Name = partner });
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
        if (!box.isSelected && box.Text.Length > 0 && box.Text == _back.Text && GameTime.RealTime < _back.Since + Surprise)
        {
            Returned.Enqueue(_back.Saying!);
            box.Text = "";
        }
        box.isSelected = true;
        if (words.Length == 0)
            return;
        box.caret = box.Text.Length;
        box.Insert(words);
    }

    public static void Clear()
    {
        (Listener, _partner, _onItsWay, _back, _line) = (Listener.Near, "", null, (null, "", 0), (null, ""));
        Links.Clear();
        Begun.Clear();
        Returned.Clear();
    }

    /// <summary>What was begun for one person waits until the player speaks to him again; nobody else hears it. What he wrote before he chose anybody goes to whom he chooses then.
    /// A line that says itself for whom it is stays.</summary>
    /// <param name="sent">Its words are for the new listener already.</param>
    private static void Turn(Listener next, TextBox? sent = null)
    {
        if (next != Listener && Listener is { Channel: ChatTypeIndexes.Private, Name: var name } && (name.Length > 0 || next.Channel != ChatTypeIndexes.Private)
            && Box is { Text.Length: > 0 } box && box != sent && !box.Text.StartsWith('/')) (Begun[name], box.Text) = (box.Text, "");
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
        var hindrance = text.Length == 0 ? null : Listener.Hindrance ?? (_onItsWay != null ? "上一句话还在路上。" : GameTime.RealTime < _spokenAt + BetweenLines ? "说慢一点。" : null);
        if (hindrance != null)
        {
            Super.HintMainText(Global.GetLang(hindrance));
            return;
        }
        (box.Text, box.isSelected) = ("", false);
        if (text.Length == 0)
            return;
        var (channel, name) = Listener;
        // "/w Bert hello" may be for Bert alone. The realm knows who is called so.
        if (channel == ChatTypeIndexes.World && text != written) name = text;
        (_onItsWay, _spokenAt) = (new Saying(Listener, text), GameTime.RealTime);
        WordsFilterMgr.ExecWordsFilter(text, (_, clean) =>
        {
            var line = new StringBuilder(clean.msg);
            foreach (var (word, link) in Links) line.Replace(word, link);
            GameInstance.Game.SpriteSendChat((int)channel, Global.Data.roleData!.RoleName, name, line.ToString(), "", 0, 0);
        });
    }

    private static bool IsAnswer(string text) => text.StartsWith("/ ", StringComparison.Ordinal);

    /// <summary>An answer with the name of whoever it is for.</summary>
    private static string Named(string text) => _answered != null && IsAnswer(text) ? $"/{_answered}{text[1..]}" : text;

    /// <summary>The line as it may stand before any listener.</summary>
    private static string Signed(Saying saying) =>
        $"{(saying.Listener.Channel == ChatTypeIndexes.Private ? "/" + saying.Listener.Name : Signs[Array.IndexOf(Channels, saying.Listener.Channel)])} {saying.Words}";

    /// <summary>"/w hello" speaks to the world, "/Mira hello" to her, "/ hello" to the last partner.</summary>
    private static (Listener Listener, string Words) Read(string text)
    {
        if (!text.StartsWith('/'))
            return (Listener, text);
        var (sign, words) = text.Split(' ', 2) is [var first, var rest] ? (first, rest.Trim()) : (text, "");
        if (Array.FindIndex(Signs, one => one.Equals(sign, StringComparison.OrdinalIgnoreCase)) is not (>= 0 and var place))
            return (new Listener(ChatTypeIndexes.Private, sign[1..]), words);
        return (new Listener(Channels[place], Channels[place] == ChatTypeIndexes.Private ? _partner : ""), words);
    }

    /// <summary>Words with those who are to hear them.</summary>
    /// <param name="ForAll">The same as they were written for the world, when they begin with a name.</param>
    private sealed record Saying(Listener Listener, string Words, string ForAll = "");
}
