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

    private static readonly List<TextBox> Boxes = [];

    /// <summary>What stands in the line, and what it is sent as.</summary>
    private static readonly Dictionary<string, string> Links = [];

    /// <summary>With whom the player has talked in private last.</summary>
    private static string _partner = "";

    /// <summary>What was said in private and has not come back yet.</summary>
    private static string _onItsWay = "";
    private static double _saidAt;

    /// <summary>Brings the line into sight: beside an open window it is put away.</summary>
    public static Action? Unfold { get; set; }

    /// <summary>Who hears the next line. Each line shows it, and only the player changes it.</summary>
    public static Listener Listener { get; private set; } = Listener.Near;

    public static int ChannelNumber => Array.IndexOf(Channels, Listener.Channel);

    /// <summary>The box that was opened last and is there.</summary>
    private static TextBox? Box => Boxes.FindLast(static box => box.Exists() && box.IsActiveAndEnabled) ?? Boxes.FindLast(static box => box.Exists());

    public static void Use(TextBox box)
    {
        Boxes.RemoveAll(static old => !old.Exists());
        Boxes.Add(box);
        box.characterLimit = LongestLine;
        box.TextBoxChanged += (_, _) => Send(box);
        box.Escaped += (_, _) =>
        {
            if (box.Text.Length == 0 && Listener.Channel == ChatTypeIndexes.Private) Listener = Listener.Near;
        };
    }

    /// <summary>In private the last partner is answered.</summary>
    public static void SpeakTo(ChatTypeIndexes channel)
    {
        if (channel != Listener.Channel) Listener = new Listener(channel, channel == ChatTypeIndexes.Private ? _partner : "");
    }

    public static void Choose(int number)
    {
        SpeakTo(Channels.ElementAtOrDefault(number));
        Write("");
    }

    public static void TalkTo(string name)
    {
        Listener = new Listener(ChatTypeIndexes.Private, _partner = name);
        Write("");
    }

    /// <summary>Something was said in private, by the player or to him. He answers by himself while he has chosen nobody and written nothing.</summary>
    public static void Hear(string partner, bool isOwn)
    {
        _partner = partner;
        if (isOwn) _onItsWay = "";
        if (Listener is { Channel: ChatTypeIndexes.Private, Name: "" } && Box is not { Text.Length: > 0 }) Listener = Listener with { Name = partner };
    }

    /// <summary>There is nobody of that name: the words come back, unless others stand there already.</summary>
    public static void TakeBack()
    {
        if (_onItsWay.Length > 0 && Box is { Text: "" } box) box.Text = _onItsWay;
        _onItsWay = "";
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
        (Listener, _partner, _onItsWay) = (Listener.Near, "", "");
        Links.Clear();
    }

    private static void Add(string word, string link)
    {
        Links[word] = link;
        Write(word + " ");
    }

    /// <summary>A line that nobody would hear stays where it is.</summary>
    private static void Send(TextBox box)
    {
        var written = box.Text.Trim();
        var text = Greetings.DoByWord(written) ? "" : TakeSign(written);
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
        (_saidAt, _onItsWay) = (GameTime.RealTime, name.Length > 0 ? written : "");
        WordsFilterMgr.ExecWordsFilter(text, (_, clean) =>
        {
            var line = new StringBuilder(clean.msg);
            foreach (var (word, link) in Links) line.Replace(word, link);
            GameInstance.Game.SpriteSendChat((int)channel, Global.Data.roleData!.RoleName, name, line.ToString(), "", 0, 0);
        });
    }

    /// <summary>"/w hello" speaks to the world, "/Mira hello" to her, "/ hello" to the last partner.</summary>
    private static string TakeSign(string text)
    {
        if (!text.StartsWith('/'))
            return text;
        var (sign, words) = text.Split(' ', 2) is [var first, var rest] ? (first, rest.Trim()) : (text, "");
        if (Array.FindIndex(Signs, one => one.Equals(sign, StringComparison.OrdinalIgnoreCase)) is >= 0 and var place) SpeakTo(Channels[place]);
        else Listener = new Listener(ChatTypeIndexes.Private, sign[1..]);
        return words;
    }
}
