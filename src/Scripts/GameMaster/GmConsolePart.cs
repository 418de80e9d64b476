using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.GameMaster;

/// <summary>Gives orders to the realm. Only for those who look after it; whether they may it decides itself.</summary>
public sealed class GmConsolePart : DockedWindow
{
    private const string NameParameter = "NAME";

    /// <summary>What an order needs, as the realm calls it and as players do.</summary>
    private static readonly Dictionary<string, string> ParameterNames = new()
    {
        [NameParameter] = "角色名",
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

    public Repeater KnownCommands = null!, SentCommands = null!;
    public UILabel NoHistoryLabel = null!, NoCommandsLabel = null!;
    public TextBox Input = null!;
    public GButton SendBtn = null!, DebugSettingsBtn = null!;

    private int _shownVersion = -1;

    public override void OnEnter(object?[] args)
    {
        if (!Dawnmere.Game.GmTools.IsGameMaster)
        {
            Close();
            return;
        }
        base.OnEnter(args);
        PlayZone.SendGmCommand(GmProtocol.ListRequest);
        Input.isSelected = true;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Input.characterLimit = ChatFormat.LongestLine;
        Input.placeholder = Global.GetLang("写下命令，或点击上面的一条");
        Input.TextBoxChanged += (_, _) => Send();
        SendBtn.OnClick = _ => Input.Submit();
        DebugSettingsBtn.OnClick = static _ => UIManager.Instance.OpenUIByAction<AndroidMobileSettingPart>((int)UIDefine.AndroidMobileSetting, static panel => panel?.InitDebugHandler());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_shownVersion == GmCommandLog.Version)
            return;
        _shownVersion = GmCommandLog.Version;
        Redraw();
    }

    private static string ParameterNameOf(string need) => ParameterNames.TryGetValue(need, out var name) ? Global.GetLang(name) : need;

    internal static (string Words, TextColour Tone) DescribeResult(string? hindrance) => hindrance switch
    {
        null => ("…", TextColour.Muted),
        "" => (Global.GetLang("完成"), TextColour.Good),
        GmProtocol.Unknown => (Global.GetLang("没有这条命令"), TextColour.Bad),
        _ => (string.Format(Global.GetLang("不行：{0}"), ParameterNameOf(hindrance)), TextColour.Bad),
    };

    private void Redraw()
    {
        var known = KnownCommands.Show<GmCommandRow>(Dawnmere.Game.GmTools.Commands.Count);
        for (var i = 0; i < known.Count; i++)
        {
            var words = Dawnmere.Game.GmTools.Commands[i].Split(' ');
            known[i].Show(words[0], string.Join(" · ", words[1..].Select(ParameterNameOf)), TextColour.Muted, () => FillInput(words));
        }
        var given = SentCommands.Show<GmCommandRow>(GmCommandLog.Sent.Count);
        for (var i = 0; i < given.Count; i++)
        {
            var order = GmCommandLog.Sent[i];
            var (answer, tone) = DescribeResult(order.Error);
            given[i].Show(order.Text, answer, tone, () => GmCommandLog.Send(order.Text));
        }
        NoCommandsLabel.Host.SetActive(known.Count == 0);
        NoHistoryLabel.Host.SetActive(given.Count == 0);
    }

    /// <summary>Begins the line with what is known: the master himself and where he stands.</summary>
    private void FillInput(string[] words)
    {
        var role = Global.Data.roleData!;
        var place = Global.Data.GameScene?.Leader?.Coordinate ?? default;
        var own = new Dictionary<string, string> { [NameParameter] = role.RoleName, ["MAP"] = $"{role.MapCode}", ["X"] = $"{place.X}", ["Y"] = $"{place.Y}" };
        Input.Text = $"-{words[0]} {string.Concat(words.Skip(1).TakeWhile(own.ContainsKey).Select(need => own[need] + " "))}";
        Input.isSelected = true;
        Input.caret = Input.Text.Length;
    }

    private void Send()
    {
        var line = Input.Text.Trim();
        Input.Text = "";
        if (line.Length > 0) GmCommandLog.Send(line);
    }
}
