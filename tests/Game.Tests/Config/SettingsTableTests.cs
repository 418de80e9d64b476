/*
 * Checks the tables behind the settings window, the pickup filters, the notice board, links, game
 * functions and translated messages. Tables in binary form are added through the base class and
 * read through their Instance, while the others parse XML text directly. The base class also
 * provides the leader whose level and rebirths the filters compare. Expected values include the
 * defaults for missing rows and invalid text.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Tables of the settings window, the notice board, game functions and messages.</summary>
public sealed class SettingsTableTests : RuleStage
{
    [Fact]
    public void Auto_fight_settings_contain_the_items_of_the_table()
    {
        AddBinaryTable(new ListSheZhiGoodsVO(),
            "<SheZhi ID='1' HongYaoGoods='101,7|102,8' LanYaoGoods='201,9' YaoPinGoods='101,102' CWYaoPinGoods='5' " +
            "GoodsShaiXuan='3,1,Gold|4,2,Cards' ZhiShengDanGouXuan='1,5,6|2,7|1,8' ShiQuLevel='10,x,30'/>");
        var goods = ConfigSheZhiGoods.Instance;
        Assert.Equal([101, 102], goods.GetYaoShuiGoodID((int)SettingType.YaoShui)!);
        Assert.Equal([5], goods.GetYaoShuiGoodID((int)SettingType.CWYaoShui)!);
        // Repeated calls must return the same object and not build a new array each time.
        Assert.Same(goods.GetYaoShuiGoodID(0), goods.GetYaoShuiGoodID(0));
        // The second number is a switch in which 1 is on and 2 is off.
        Assert.Equal([(3, true, "Gold"), (4, false, "Cards")], goods.GetWuPinShiQuData((int)SettingType.WuPin)!
            .Select(static entry => (entry.sqType, entry.isSelect, entry.name)));
        // The default potion is the first item in the list of its kind. Kinds without a list give
        // -1.
        Assert.Equal((101, 201, -1, -1), (goods.GetMoRenYaoID(1), goods.GetMoRenYaoID(2), goods.GetMoRenYaoID(3), goods.GetMoRenYaoID(6)));
        // The second number of a pair is the mall ID, so item 102 in "101,7|102,8" leads to 8.
        Assert.Equal((8, -1, -1), (goods.GetMallIDByType(1, 102), goods.GetMallIDByType(1, 103), goods.GetMallIDByType(0, 101)));
        var row = goods.GetSheZhiGoodsVODataById(1)!;
        // Key 1 occurs twice, and the later group replaces the earlier one instead of extending
        // it.
        Assert.Equal([8], row.ZSDGouXuanDic[1]);
        Assert.Equal([10, 0, 30], row.SQLvArr);
    }

    [Fact]
    public void Setting_is_on_by_default_unless_its_row_turns_it_off()
    {
        // The ID is the state plus 10, so the rows are 10, 11, 12 and 9.
        AddBinaryTable(new ListSheZhiOpenVO(),
            string.Concat(new[] { 0, 1, 2, -1 }.Select(static state => $"<SheZhi ID='{state + 10}' MoRenZhuangTai='{state}'/>")));
        // States 2 and -1 turn the setting off. ID 99 has no row and is therefore on.
        Assert.Equal([true, true, false, false, true], new[] { 10, 11, 12, 9, 99 }.Select(ConfigSheZhiOpen.Instance.GetMoRenByID));
    }

    /// <summary>The server was opened two and a half days ago, and the player has one rebirth.</summary>
    [Fact]
    public void Pickup_filters_have_a_minimum_level_and_day_and_are_grouped()
    {
        Leader.ZhuanSheng = 1;
        Leader.Level = 80;
        Leader.KaiFuStartDay = "2026-03-02";
        AddBinaryTable(new ListCWShiQuVO(),
            "<Type PickUp='1'/><Type PickUp='2' Level='1,80' KaiFuDay='3'/><Type PickUp='3' Level='2,1'/><Type PickUp='4' KaiFuDay='4'/>");
        // The leader meets row 2 exactly, with one rebirth, level 80 and the third day. Row 3
        // needs a second rebirth and row 4 a fourth day, and row 1, which gives neither, is not
        // listed.
        Assert.Equal([2], ConfigCWShiQu.Instance.GetShowItemList().Select(static row => row.PickUp));
        // The first character of each short text is the type and the third is the parameter. The
        // last row requires more rebirths than the leader has.
        AddBinaryTable(new ListZiDongShiQuShaiXuanVO(),
            string.Concat(new[] { "1 0", "3 5", "2 1", "4 0", "1 1", "3 6", "2 2" }.Select(static option =>
            $"<ShaiXuan PickUp='1' Type='{option[0]}' CanShu='{option[2]}' LevelGouXuan='5,x'/>")) + "<ShaiXuan PickUp='1' Type='2' " +
            "CanShu='3' Level='9,9' LevelGouXuan='5'/>");
        var filters = ConfigZiDongShiQuShaiXuan.Instance;
        // The rows of type 1 form one group. Each row of type 3 starts a group of its own and is
        // followed by all available rows of type 2. Type 4 and the row with level "9,9" do not
        // appear.
        Assert.Equal(["1:0 1:1", "3:5 2:1 2:2", "3:6 2:1 2:2"], filters.GetOccEquipShowList(1)
            .Select(static group => string.Join(' ', group.Select(static row => $"{row.Type}:{row.CanShu}"))));
        // The search by ID does not filter, so all eight rows are counted.
        Assert.Equal((8, 0, null), (filters.GetZiDongShiQuShaiXuanVODataById(1)!.Count, filters.GetShowItemList(2).Count,
            filters.GetZiDongShiQuShaiXuanVODataById(2)));
        var options = filters.ListZiDongShiQuShaiXuanVOCfg!;
        Assert.Equal([5, 0], options[0].LvGouXuan!);
        // LevelGouXuan needs two numbers. A single one gives null.
        Assert.Null(options[^1].LvGouXuan);
    }

    [Theory]
    [InlineData("0 0 1 0 0 1 0", "1|2|345|67")]
    [InlineData("-1 0 -1", "12|3")]
    [InlineData("-1 1 -1", "123")]
    [InlineData("", "")]
    public void Notice_lines_are_grouped_below_their_title(string titles, string expected)
    {
        var board = new ConfigGongGaoTab();
        var lines = titles.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static (title, i) => $"<content TypeID='5' Title='{title}' Text='{i + 1}'/><content TypeID='6' Title='1'/>");
        board.ParseGonggaoVO1XML(XElement.Parse($"<A><content TypeID='7'/>{string.Concat(lines)}</A>"));
        Assert.Equal(expected, string.Join('|', board.GetGonggaoVOListByTabID(5)!
            .Select(static group => string.Concat(group.Select(static line => line.Text)))));
    }

    [Theory]
    [InlineData("2026-3-4 12:0:0", "2026-3-4 12:0:0", true)]
    [InlineData("2026-3-4 12:0:1", "2027-1-1 0:0:0", false)]
    [InlineData("2026-1-1 0:0:0", "2026-3-5", false)]
    [InlineData("soon", "2026-13-1 0:0:0", false)]
    [InlineData("soon", "2026-12-1 0:0:0", true)]
    public void Notice_is_shown_between_its_two_dates(string from, string to, bool isShown)
    {
        var board = new ConfigGongGaoTab();
        // Null means that nothing has been loaded yet. After loading, a board without current
        // notices is an empty list.
        Assert.Null(board.GetGongGaoTabVOLst());
        board.ParseGongGaoTabVO1XML(XElement.Parse($"<A><GongGao ID='1' FromDate='{from}' ToDate='{to}'/></A>"));
        // Both ends are included, as the first case with equal dates shows. An unreadable start
        // does not hide the notice, but an end that is unreadable or lacks the time does.
        Assert.Equal(isShown, board.GetGongGaoTabVOLst()!.Count == 1);
    }

    [Theory]
    [InlineData("12|MAP:1 POSX:500 POSY:600 CMDID:-1 PARAM:", true)]
    [InlineData("12|MAP:2 POSX:500 POSY:600 CMDID:-1 PARAM:", false)]
    [InlineData("0|MAP:1 POSX:500 POSY:600 CMDID:-1 PARAM:", false)]
    [InlineData("0|MAP:1 POSX:500 POSY:600 CMDID:123 PARAM:1|2", true)]
    [InlineData("12|MAP:1 POSX:500 POSY:600 CMDID:-1", false)]
    [InlineData("MAP:1 POSX:500 POSY:600 CMDID:-1 PARAM:", false)]
    public void Command_of_a_link_is_executed_at_its_target_position(string command, bool isSuccess)
    {
        // Until PlayGame is set, even a valid command is refused.
        Assert.False(ConfigFunctionWord.ExecCmd(command));
        GameInstance.Game.CurrentSession.PlayGame = true;
        // With CMDID -1, the number before the bar decides: 12 succeeds and 0 fails. With CMDID
        // 123, the 0 is accepted. A missing PARAM or a missing first number makes the command
        // invalid.
        Assert.Equal(isSuccess, ConfigFunctionWord.ExecCmd(command));
    }

    [Fact]
    public void Functions_are_sorted_by_their_order()
    {
        ConfigSystemOpen.ParseXMLToVO("<A><System ID='5' Order='3' TriggerCondition='1' TimeParameters='1,10'/>" +
            "<System ID='5' Order='1' TriggerCondition='1' TimeParameters='0,90'/>" +
            "<System ID='6' Order='6' TriggerCondition='7' TimeParameters='4'/></A>", "SystemOpen", "GameRes");
        var first = ConfigSystemOpen.GetSystemOpenVOByID(5)!;
        // The list keeps the order of the file, so it starts with Order 3, while the search by ID
        // returns the row with Order 1. The row with Order 6 has a different trigger and is not
        // found by its order.
        Assert.Equal((1, 3, 1, null, null),
            (first.Order, ConfigSystemOpen.GetSystemOpenVOList()[0].Order, ConfigSystemOpen.GetSystemOpenByOrder(3)!.Count,
            ConfigSystemOpen.GetSystemOpenByOrder(6), ConfigSystemOpen.GetSystemOpenVOByID(7)));
        // A row is also a comparer, so any row can be passed to sort the list by its time
        // parameters. A missing second number is 0.
        Assert.Equal([(0, 90), (1, 10), (4, 0)], ConfigSystemOpen.GetSystemOpenVOList().Order(first)
            .Select(static row => (row.TimeParameters, row.TimeParameters2)));
    }

    [Fact]
    public void Results_and_server_errors_have_translated_texts()
    {
        LangVO.ParseXMLToVO("<A><Lang ID='7' Content='early'/><Lang ID='7' Content='a/nb'/><Lang ID='9' Content='{0} of {1}'/></A>",
            "Lang", "GameRes");
        // With too few arguments, the text is returned unformatted instead of throwing.
        Assert.Equal(("3 of 5", "{0} of {1}"), (LangVO.GetContent(9, 3, 5), LangVO.GetContent(9, 3)));
        ResultVO.ParseXMLToVO("<A><Result Win='1' Type='1' LangID='7'/><Result Win='1' Type='-1' LangID='8'/></A>", "Result", "GameRes");
        // The later text for ID 7 replaces the earlier one, and "/n" becomes a line break. The row
        // with type -1 covers other types of the same result, so (1, 99) exists, but its text 8 is
        // not defined and is empty.
        Assert.Equal(("a\r\nb", "", "", true, false),
            (ResultVO.GetResultLang(1, 1), ResultVO.GetResultLang(1, 5), ResultVO.GetResultLang(2, 1), ResultVO.IsContainsKey(1, 99),
                ResultVO.IsContainsKey(2, 1)));
        ServerErrorCodeVO.ParseXMLToVO("<A><Result cmdid='1' result='2' Desc='no'/></A>", "ServerErrorCode", "GameRes");
        Assert.Equal(("no", " Not Found GetResultLang |2|1"),
            (ServerErrorCodeVO.GetResultLang(1, 2), ServerErrorCodeVO.GetResultLang(2, 1)));
        // The texts are translated into the player's language.
        Global.LangDict = new() { ["a/nb"] = "c/nd", ["no"] = "never" };
        // The dictionary is searched with the raw text, and "/n" is replaced afterwards. Keys must
        // therefore contain "/n" and not a line break.
        Assert.Equal(("c\r\nd", "c\r\nd", "never"),
            (LangVO.GetContent(7), ResultVO.GetResultLang(1, 1), ServerErrorCodeVO.GetResultLang(1, 2)));
        // The dictionary is static and would otherwise translate texts in later tests.
        Global.LangDict = null;
    }
}
