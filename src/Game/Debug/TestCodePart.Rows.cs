using System.Globalization;
using System.Numerics;

namespace Dawnmere.Game;

// Rows of the panel: "name|key|value|value" is a button with a box for each value. A name with "@" at its end adds boxes to the row before.
public sealed partial class TestCodePart
{
    private const int RowWidth = 300, RowHeight = 30, NarrowButton = 90, LongName = 5;
    private const string ClockKey = "307";

    private readonly List<TextData> _textData = [];
    private readonly List<string> _list1_1 = [], _list1_2 = [], _list1_3 = [], _list2_1 = [], _list2_2 = [], _list2_3 = [];
    private readonly List<GButton> _btnlist1_1 = [], _btnlist1_2 = [], _btnlist1_3 = [], _btnlist2_1 = [], _btnlist2_2 = [],
        _btnlist2_3 = [];

    /// <summary>When the panel was opened.</summary>
    [NotSerialized] public readonly DateTime NowTimes = Global.GetCorrectDateTime();

    private readonly string _screenSizeText = $"{TestGUIData.ScreenWidth}x{TestGUIData.ScreenHeight}";
    private string _strTime = "";
    private readonly List<(GButton Button, int Key)> _buttons = [];
    private List<string>? _knownCommands;

    public void Init()
    {
        _strTime = GetClockText();
        Fill(_list1_1, "查服务器版本号|1", "清空背包-守护背包|2", "在线热更新配置|3", "新装备提示|4", "增加临时战力|5", "刷新排行榜|6", "设置神器阶星|7|5|1", "战力变化测试|8",
            "增加婚姻恩爱值|9|10000", "婚姻爱心值|10|10000", "增加神力值|11|10000", "信息提示弹窗测试|12", "加技能熟练ID|13|100|50", "显示内存|14", "更改数据库平台名|15|1",
            "世界等级|16|1");
        Fill(_list1_2, "副本奖励窗口测试|201", "风暴之塔层数|202|60", "打开任务窗口|203", "本职业套装ID|204|1004", ("VIP + 1|205|", Role.VIPLevel),
            ("角色RoleID|206|", $"{Role.RoleID}/{Role.HangHuiID}"), ("角色名字|207|", Role.RoleName), "进入副本|208|80002", "伤害飘数字|209", "新任务指示|210",
            "同屏克隆主角|211", "倒计时效果测试|212", "刷宝石碎片|216|99", "显示隐藏-FPSCounter|213",
            ("请求消息|214|", $"{TestGUIData.CMD_Info1}|{TestGUIData.CMD_Info2}"), "Clear消息|215");
        Fill(_list1_3, "OtherLanguage-CN|300", "断线重连|301", "直接通关婚姻副本|302", "计算视野格子|303", "节日活动|306|2017|10|01", "补偿使者|304|2017|10|01",
            ("屏幕大小", $"{_screenSizeText}|305"), ("", $"{_strTime}|{ClockKey}"),
            ("|701|", $"{NowTimes.Year}|{NowTimes.Month}|{NowTimes.Day}"),
            ("调时间|702|", $"{NowTimes.Hour}|{NowTimes.Minute}|{NowTimes.Second}"), "守护支援|315|3081", ("输入指令：|777|", TestGUIData.SetOrderStr),
            ("传送时间：", $"{FormatNumber(TestGUIData.TransmitLength)}|311"), ("解密Map：", $"{TestGUIData.DecryptName}|312"),
            ("解密开始：", $"{FormatNumber(TestGUIData.DecryptBeginTime)}|313"), "临时开启ping显示测试|314");
        Fill(_list2_1, "激活剧情|401|14", "激活引导|402|2", "功能开启窗口|403|900227", "设置VIP等级|404|12", "刷怪|405|101|1", "设置角色等级|406|1|400",
            "添加经验20亿|407|2000000000", "升级到等级|408|100", ("已完成主线任务ID|409|", Role.CompletedMainTaskID), "设置主线任务|410|1002", "跟随角色|411|200011",
            "点击NPC|412|201", "设置翅膀等级|413|5|10", "设置开服时间|414|2017|10|01", "设置合服时间|415|2017|11|01", ("海外IOS提审切换|416|", Context.IsAPPVerify));
        Fill(_list2_2, "成就|501|100000", "添加|502", ("刷物品|503|", $"{TestGUIData.GoodsID}|1"), "刷物品@|503|0|0|0|0|0", "增加绑定金币|504|10000000",
            "增加元宝|506|1000000", "增加绑钻|507|1000000", "血盟4种材料行会贡献资金|505", "记录玩家伤害|508", "关闭记录玩家伤害|509", "当前所在地图Code|510", "搜索物品|511|女神",
            "商品列表|512|1|1|3|31|0", "神圣祈福|513", "巅峰之王|514", "显示角色属性|516");
        Fill(_list2_3, "设置光幕|601|1|0", ("帮会名字ID|602|", $"{Role.BHName}|{Role.HangHuiID}"), "更新玩家的属性|603|3111|5000", "购买月卡|604", "代充警告|605",
            "场景特效|606|25", "查看副本参数|609",
            ("隐身和瞬移|610|", $"{Role.MapCode}|{Global.Data.GameScene?.Leader?.Coordinate.X}|{Global.Data.GameScene?.Leader?.Coordinate.Y}"),
            "设置PK值|611|10|100", "设置副本次数|612|35001|-100", "增加帮会战的积分|613|1000", "设置指定帮会为城主|614|20001", "清空帮主技能CD|615", "进入泰坦神殿场景|616",
            "获得盟战资格|617");
    }

    /// <summary>Creates the rows of a list from top to bottom.</summary>
    public void SetAdd2(SceneObject list, List<string> listStr, List<GButton> listBtn)
    {
        var before = "";
        foreach (var (i, text) in listStr.Index())
        {
            var fields = text.Split('|');
            var row = EngineUtils.Clone(list, gameObject)!;
            row.Name = fields[0];
            row.Transform.LocalPosition = new Vector3(0, -RowHeight * i, 0);
            row.SetActive(true);
            var width = 0;
            var parts = fields.Length - 2;
            if (fields[0] != before + "@")
            {
                parts = fields.Length - 1;
                width = fields.Length >= 7 || fields.Length >= 5 && fields[0].Length >= LongName ? NarrowButton : RowWidth / parts;
                listBtn.Add(AddButton(row, fields, width));
            }
            for (var k = 0; k < fields.Length - 2; k++)
                AddBox(row, fields, k, width / 2 * 2 - RowWidth / 2 + RowWidth * k / parts, RowWidth / parts);
            before = fields[0];
        }
    }

    public void AddText(int key, TextBox text) => _textData.Add(new TextData(key, text));

    /// <summary>Returns the current values in the boxes of a row.</summary>
    public List<string> GetText(int key) => [.. _textData.Where(box => box.key == key).Select(static box => box.text.Text)];

    /// <summary>Disables rows that the server does not support, as soon as it has sent its list of commands.</summary>
    private void UpdateKnownRows()
    {
        if (_knownCommands == GmTools.Commands)
            return;
        _knownCommands = GmTools.Commands;
        foreach (var (button, key) in _buttons)
            button.isEnabled = IsRowAvailable(key);
    }

    private GButton AddButton(SceneObject row, string[] fields, int width)
    {
        var button = EngineUtils.Clone(row, m_Gbutton.Host)!.GetComponent<GButton>()!;
        button.Transform.LocalPosition = new Vector3(width / 2 - RowWidth / 2, 0, 0);
        SetSize(button.Host, width, Vector3.Zero);
        button.Text = fields[0];
        button.Label!.width = width - 8;
        button.OnClick = _ => AddOnClick(fields);
        button.Host.SetActive(true);
        _buttons.Add((button, int.Parse(fields[1], CultureInfo.InvariantCulture)));
        return button;
    }

    private void AddBox(SceneObject row, string[] fields, int k, int x, int width)
    {
        var box = EngineUtils.Clone(row, m_TextBox.Host)!.GetComponent<TextBox>()!;
        box.Transform.LocalPosition = new Vector3(x, 0, 0);
        SetSize(box.Host, width, new Vector3(width / 2, 0, 0));
        box.label!.width = width - 8;
        box.Text = fields[2 + k];
        box.Host.SetActive(true);
        AddText(int.Parse(fields[1], CultureInfo.InvariantCulture), box);
    }

    private static void SetSize(SceneObject part, int width, Vector3 centre)
    {
        if (part.Transform.Find("Background")?.Host.GetComponent<UISprite>() is { } ground)
        {
            ground.width = width;
            ground.height = RowHeight;
        }
        if (part.GetComponent<BoxCollider>() is { } collider)
        {
            collider.Size = new Vector3(width, RowHeight, 0);
            collider.Center = centre;
        }
    }

    private static void Fill(List<string> rows, params RowText[] texts)
    {
        rows.Clear();
        rows.AddRange(texts.Select(static text => SwitchGetLang(text.Fixed) + text.Values));
    }

    private static string GetClockText()
    {
        var now = Global.GetCorrectDateTime();
        return $"{now.Year}-{now.Month}-{now.Day} {now.Hour}:{now.Minute}:{now.Second}";
    }

    private static string FormatNumber(float value) => value.ToString(CultureInfo.InvariantCulture);

    /// <summary>A box and the key of its row.</summary>
    public readonly record struct TextData(int key, TextBox text);

    /// <summary>Text of a row. The first part is translated, the values are not.</summary>
    private readonly record struct RowText(string Fixed, string Values)
    {
        public static implicit operator RowText(string text) => new(text, "");

        public static implicit operator RowText((string Fixed, object? Values) text) =>
            new(text.Fixed, Convert.ToString(text.Values, CultureInfo.InvariantCulture) ?? "");
    }
}
