using System.Text;

namespace Dawnmere.Scripts.Chat;

/// <summary>What the player writes next: to whom, and what the words in brackets point at. All text boxes of the chat share it.</summary>
internal static class ChatWriter
{
    private const int LongestLine = 200;

    // As the switch of channels counts them.
    private static readonly ChatTypeIndexes[] Channels = [ChatTypeIndexes.Map, ChatTypeIndexes.World, ChatTypeIndexes.Faction, ChatTypeIndexes.Team, ChatTypeIndexes.Private];
    private static readonly string[] Signs = ["/s ", "/w ", "/g ", "/t "];

    private static readonly List<TextBox> Boxes = [];

    /// <summary>What stands in the line, and what it is sent as.</summary>
    private static readonly Dictionary<string, string> Links = [];

    /// <summary>Seconds after which Enter begins with everybody again.</summary>
    private const double Patience = 60;

    private static string _toPartner = "";
    private static double _usedAt;

    /// <summary>Brings the line into sight: beside an open window it is put away.</summary>
    public static Action? Unfold { get; set; }

    /// <summary>With whom the player talks in private.</summary>
    public static string Partner
    {
        get;
        private set => (field, _toPartner) = (value, string.Format(Global.GetLang("对{0}说"), value));
    } = "";

    public static ChatTypeIndexes Channel { get; set => (field, _usedAt) = (value, GameTime.RealTime); } = ChatTypeIndexes.Map;

    /// <summary>To whom the chosen page of the chat speaks.</summary>
    public static ChatTypeIndexes Usual { get; set; } = ChatTypeIndexes.Map;

    /// <summary>Who hears what is written now; empty for everybody near.</summary>
    public static string Target => Channel switch
    {
        ChatTypeIndexes.Private => Partner.Length > 0 ? _toPartner : "",
        ChatTypeIndexes.Team => Global.GetLang("队伍"),
        ChatTypeIndexes.World => Global.GetLang("世界"),
        ChatTypeIndexes.Faction => Global.GetLang("战盟"),
        _ => "",
    };

    /// <summary>What an empty line says.</summary>
    public static string Hint => Channel == ChatTypeIndexes.Private && Partner.Length > 0 ? _toPartner : Global.GetLang("按回车说话");

    public static int ChannelNumber => Array.IndexOf(Channels, Channel);

    /// <summary>The box that was opened last and is there.</summary>
    private static TextBox? Box => Boxes.FindLast(static box => box.Exists() && box.IsActiveAndEnabled) ?? Boxes.FindLast(static box => box.Exists());

    public static void Use(TextBox box)
    {
        Boxes.RemoveAll(static old => !old.Exists());
        Boxes.Add(box);
        box.characterLimit = LongestLine;
        box.TextBoxChanged += (_, _) => Send(box);
    }

    public static void Choose(int number)
    {
        Channel = Channels.ElementAtOrDefault(number);
        Write("");
    }

    public static void TalkTo(string name)
    {
        (Partner, Channel) = (name, ChatTypeIndexes.Private);
        Write("");
    }

    /// <summary>Shows goods: their name goes into the line, they go along.</summary>
    public static void Show(GoodsData goods) => Add($"[{Global.GetGoodsNameByGoodsData(goods, false)}]", FunctionWordManager.GetTextGoodsLink(goods));

    /// <summary>Shows where the hero stands.</summary>
    public static void ShowPlace()
    {
        if (Global.Data.GameScene is { Leader: { } leader } scene)
            Add($"[{Global.GetLang(ConfigSettings.GetMapNameByCode(scene.MapCode))} {leader.cx / 100},{leader.cy / 100}]", ChatMarkup.PlaceLink(scene.MapCode, leader.cx, leader.cy));
    }

    /// <summary>Enter: whoever has not written for a while speaks to everybody again.</summary>
    public static void Begin()
    {
        if (GameTime.RealTime - _usedAt > Patience) Channel = Usual;
        Write("");
    }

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

    public static void Clear() => (Partner, Channel, Usual) = ("", ChatTypeIndexes.Map, ChatTypeIndexes.Map);

    private static void Add(string word, string link)
    {
        Links[word] = link;
        Write(word + " ");
    }

    private static void Send(TextBox box)
    {
        var text = box.Text.Trim();
        (box.Text, box.isSelected, _usedAt) = ("", false, GameTime.RealTime);
        if (Greetings.DoByWord(text))
            return;
        text = TakeSign(text);
        if (text.Length == 0)
            return;
        if (Channel == ChatTypeIndexes.Private && Partner.Length == 0)
        {
            Super.HintMainText(Global.GetLang("点击一个名字，就可以和他私聊。"));
            return;
        }
        WordsFilterMgr.ExecWordsFilter(text, static (_, clean) =>
        {
            var line = new StringBuilder(clean.msg);
            foreach (var (word, link) in Links) line.Replace(word, link);
            Links.Clear();
            GameInstance.Game.SpriteSendChat((int)Channel, Global.Data.roleData!.RoleName, Channel == ChatTypeIndexes.Private ? Partner : "", line.ToString(), "", 0, 0);
        });
    }

    /// <summary>"/w hello" speaks to the world, "/Mira hello" to her.</summary>
    private static string TakeSign(string text)
    {
        if (!text.StartsWith('/'))
            return text;
        var place = Array.FindIndex(Signs, sign => text.StartsWith(sign, StringComparison.OrdinalIgnoreCase));
        var blank = text.IndexOf(' ');
        if (place >= 0) Channel = Channels[place];
        else if (blank > 1) (Partner, Channel) = (text[1..blank], ChatTypeIndexes.Private);
        return blank > 0 ? text[(blank + 1)..].Trim() : text;
    }
}
