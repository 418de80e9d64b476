using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.GameMaster;

/// <summary>Console for game masters: lists the server's GM commands, sends them and shows the results. The server checks the
/// permission.</summary>
public sealed class GmConsolePart : DockedWindow
{
    private const string NameParameter = "NAME";

    /// <summary>Names of command parameters: as the server sends them, and as they are displayed.</summary>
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
        Input.characterLimit = ChatFormat.MaxLength;
        Input.placeholder = Global.GetLang("写下命令，或点击上面的一条");
        Input.TextBoxChanged += (_, _) => Send();
        SendBtn.OnClick = _ => Input.Submit();
        DebugSettingsBtn.OnClick = static _ =>
            UIManager.Instance.OpenUIByAction<AndroidMobileSettingPart>((int)UIDefine.AndroidMobileSetting,
                static panel => panel?.InitDebugHandler());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_shownVersion == GmCommandLog.Version)
            return;
        _shownVersion = GmCommandLog.Version;
        Redraw();
    }

    private static string ParameterNameOf(string parameter) =>
        ParameterNames.TryGetValue(parameter, out var name) ? Global.GetLang(name) : parameter;

    internal static (string Text, TextColour Colour) DescribeResult(string? error) => error switch
    {
        null => ("…", TextColour.Muted),
        "" => (Global.GetLang("完成"), TextColour.Good),
        GmProtocol.Unknown => (Global.GetLang("没有这条命令"), TextColour.Bad),
        GmProtocol.BagFull => (Global.GetLang("背包满了"), TextColour.Bad),
        _ => (string.Format(Global.GetLang("不行：{0}"), ParameterNameOf(error)), TextColour.Bad),
    };

    private void Redraw()
    {
        var known = KnownCommands.Show<GmCommandRow>(Dawnmere.Game.GmTools.Commands.Count);
        for (var i = 0; i < known.Count; i++)
        {
            var parts = Dawnmere.Game.GmTools.Commands[i].Split(' ');
            known[i].Show(parts[0], string.Join(" · ", parts[1..].Select(ParameterNameOf)), TextColour.Muted, () => FillInput(parts));
        }
        var sent = SentCommands.Show<GmCommandRow>(GmCommandLog.Sent.Count);
        for (var i = 0; i < sent.Count; i++)
        {
            var command = GmCommandLog.Sent[i];
            var (answer, colour) = DescribeResult(command.Error);
            sent[i].Show(command.Text, answer, colour, () => GmCommandLog.Send(command.Text));
        }
        NoCommandsLabel.Host.SetActive(known.Count == 0);
        NoHistoryLabel.Host.SetActive(sent.Count == 0);
    }

    /// <summary>Fills the input with the command and its first parameters, as far as they are known: the game master's own name, map and
    /// position.</summary>
    private void FillInput(string[] parts)
    {
        var role = Global.Data.roleData!;
        var position = Global.Data.GameScene?.Leader?.Coordinate ?? default;
        var knownValues = new Dictionary<string, string>
        {
            [NameParameter] = role.RoleName,
            ["MAP"] = $"{role.MapCode}",
            ["X"] = $"{position.X}",
            ["Y"] = $"{position.Y}",
        };
        var values = parts.Skip(1).TakeWhile(knownValues.ContainsKey).Select(parameter => knownValues[parameter] + " ");
        Input.Text = $"-{parts[0]} {string.Concat(values)}";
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
