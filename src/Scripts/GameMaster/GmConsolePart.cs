using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.GameMaster;

/// <summary>Gives orders to the realm. Only for those who look after it; whether they may it decides itself.</summary>
public sealed class GmConsolePart : DockedWindow
{
    private const string Hero = "NAME";

    /// <summary>What an order needs, as the realm calls it and as players do.</summary>
    private static readonly Dictionary<string, string> Needs = new()
    {
        [Hero] = "角色名",
        ["PLAYER"] = "角色名",
        ["HOURS"] = "小时数",
        ["MAP"] = "地图编号",
        ["MONSTER"] = "怪物编号",
        ["GOODS"] = "物品编号",
        ["COUNT"] = "数量",
        ["COINS"] = "金币",
        ["DIAMONDS"] = "钻石",
        ["EXPERIENCE"] = "经验",
        ["LEVEL"] = "新等级",
        ["QUEST"] = "任务编号",
        ["WORDS"] = "内容",
    };

    public Repeater Known = null!, Given = null!;
    public UILabel Nothing = null!, Nobody = null!;
    public TextBox Line = null!;
    public GButton SendBtn = null!, ChecksBtn = null!;

    private int _news = -1;

    public override void OnEnter(object?[] args)
    {
        if (!Dawnmere.Game.GmTools.IsGameMaster)
        {
            Close();
            return;
        }
        base.OnEnter(args);
        PlayZone.SendGmCommand(GmProtocol.ListRequest);
        Line.isSelected = true;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Line.characterLimit = ChatFormat.MaxLength;
        Line.placeholder = Global.GetLang("写下命令，或点击上面的一条");
        Line.TextBoxChanged += (_, _) => Send();
        SendBtn.OnClick = _ => Line.Submit();
        ChecksBtn.OnClick = static _ => UIManager.Instance.OpenUIByAction<AndroidMobileSettingPart>((int)UIDefine.AndroidMobileSetting, static panel => panel?.InitDebugHandler());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_news == GmCommandLog.News)
            return;
        _news = GmCommandLog.News;
        Redraw();
    }

    private static string TellNeed(string need) => Needs.TryGetValue(need, out var name) ? Global.GetLang(name) : need;

    internal static (string Words, TextColour Tone) TellAnswer(string? hindrance) => hindrance switch
    {
        null => ("…", TextColour.Muted),
        "" => (Global.GetLang("完成"), TextColour.Good),
        GmProtocol.Unknown => (Global.GetLang("没有这条命令"), TextColour.Bad),
        _ => (string.Format(Global.GetLang("不行：{0}"), TellNeed(hindrance)), TextColour.Bad),
    };

    private void Redraw()
    {
        var known = Known.Show<GmCommandRow>(Dawnmere.Game.GmTools.Commands.Count);
        for (var i = 0; i < known.Count; i++)
        {
            var words = Dawnmere.Game.GmTools.Commands[i].Split(' ');
            known[i].Show(words[0], string.Join(" · ", words[1..].Select(TellNeed)), TextColour.Muted, () => Write(words));
        }
        var given = Given.Show<GmCommandRow>(GmCommandLog.Orders.Count);
        for (var i = 0; i < given.Count; i++)
        {
            var order = GmCommandLog.Orders[i];
            var (answer, tone) = TellAnswer(order.Hindrance);
            given[i].Show(order.Line, answer, tone, () => GmCommandLog.Give(order.Line));
        }
        Nobody.Host.SetActive(known.Count == 0);
        Nothing.Host.SetActive(given.Count == 0);
    }

    /// <summary>Begins the line with what is known: the master himself and where he stands.</summary>
    private void Write(string[] words)
    {
        var role = Global.Data.roleData!;
        var place = Global.Data.GameScene?.Leader?.Coordinate ?? default;
        var own = new Dictionary<string, string> { [Hero] = role.RoleName, ["MAP"] = $"{role.MapCode}", ["X"] = $"{place.X}", ["Y"] = $"{place.Y}" };
        Line.Text = $"-{words[0]} {string.Concat(words.Skip(1).TakeWhile(own.ContainsKey).Select(need => own[need] + " "))}";
        Line.isSelected = true;
        Line.caret = Line.Text.Length;
    }

    private void Send()
    {
        var line = Line.Text.Trim();
        Line.Text = "";
        if (line.Length > 0) GmCommandLog.Give(line);
    }
}
