/*
 * Tests what happens to chat text between a sender and the screen, together with loading tips and
 * the lists that chat keeps. One class covers symbols, colours, tips and partners. The other sends
 * player lines through ChatMarkup, where markup is escaped, links are resolved against the items
 * attached to the line, and banned words are masked. Lines from the game keep their own tags. Both
 * work on shared tables and lists, so entries added to these are removed again where they would
 * affect other tests.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Chat symbols, tips of the game, and partners of private chats.</summary>
public sealed class ChatRuleTests : RuleStage
{
    private readonly ChatSymbolConfig _symbols = new();

    /// <summary>
    /// The header row is skipped. The third row repeats id 2, and reading stops there, so the
    /// symbol after it stays unknown although its own id is new.
    /// </summary>
    public ChatRuleTests() => _symbols.ParseChatSymbolList("Id,Name\r\n1,［a］,face,0\n2,［b］,sleep_,1,4\n2,［c］,again,0\n3,［d］,late,0");

    [Theory]
    [InlineData("x［a］y［b］［a］", "x<img src='face'>y<img src='sleep_' fps=4 id='anim'><img src='face'>", "xy", "x   y      ")]
    [InlineData("［d］［", "［d］［", "［", "［d］［")]
    [InlineData("［［a］", "［［a］", "", "［［a］")]
    [InlineData("］a［", "］a［", "］a［", "］a［")]
    public void Chat_symbols_are_replaced_by_images(string line, string markup, string plain, string measured)
    {
        Assert.Equal(2, _symbols.ChatSymbolDict.Count);
        // The plain form drops whatever stands between an opening and a closing bracket, known or
        // not. For measuring, a known symbol becomes spaces: 30 / 12 is 2.5, rounded up to three.
        Assert.Equal((markup, plain, measured),
            (_symbols.FormatToHtml(line), _symbols.FormatString(line), _symbols.FormatSourceForSize(line, 30, 12)));
        // A character width of zero must not break the division.
        Assert.NotEmpty(_symbols.FormatSourceForSize("［a］", 30, 0));
    }

    [Theory]
    [InlineData("{ff0000}word", "<font color=#ff0000>word</font>")]
    [InlineData("{ff00}word", "{ff00}word")]
    [InlineData("a{ff0000}", "a{ff0000}")]
    public void Colour_at_the_beginning_of_a_line_becomes_a_tag(string line, string markup) =>
        Assert.Equal(markup, _symbols.FormatColorToHtml(line));

    [Theory]
    [InlineData(1, "a,b")]
    [InlineData(9, "c")]
    [InlineData(99, "")]
    public void Loading_tips_match_the_leaders_level(int level, string lines)
    {
        AddDocument("AutoSystemChat",
            "<Config><X MinZhuanSheng='0' MaxZhuanSheng='0' MinLevel='1' MaxLevel='5' Content='a|b'/>"
            + "<Y MinZhuanSheng='0' MaxZhuanSheng='0' MinLevel='6' MaxLevel='9' Content='c'/><Z Content='d'/></Config>");
        Leader.Level = level;
        AutoSystemChatMgr.LoadAutoSystemChatItems();
        // For level 99 no row matches. Splitting an empty string yields one empty string, so the
        // array is expected to hold that single entry instead of none.
        Assert.Equal(lines.Split(','), Super.AutoSystemChatItemsArray);
        Super.AutoSystemChatItemsArray = null;
    }

    [Fact]
    public void Private_chat_keeps_the_last_ten_partners()
    {
        var partners = LiaoTianUtils.Instance;
        partners.ClearDataList();
        // Eleven partners are one too many, so the oldest, id 1, is dropped.
        for (var id = 1; id <= 11; id++) partners.AddRoleInfo(new LiaoTianRoleInfo { RoleID = id });
        // A partner who is already listed is updated in place: id 5 keeps its position and 11
        // remains the last.
        partners.AddRoleInfo(new LiaoTianRoleInfo { RoleID = 5, Name = "Finn" });
        Assert.Equal([2, 3, 4, 5, 6, 7, 8, 9, 10, 11], partners.LiaoTianRoleInfoList.Select(static partner => partner.RoleID));
        Assert.Equal(("Finn", 11), (partners.LiaoTianRoleInfoList[3].Name, partners.GetLastRoleInfo()!.RoleID));
        partners.ClearDataList();
    }
}

/// <summary>A player's text is displayed, but has no effect as markup.</summary>
public sealed class ChatLineTests : RuleStage
{
    /// <summary>
    /// The first part holds the kind of item and the id of one piece, here 2001 and 77. The name
    /// between the brackets is the sender's own wording and differs from the item's title.
    /// </summary>
    private const string Sword = "｛2001_77_-1000｝{FF0000}【Excalibur】{-}｛-｝";

    /// <summary>
    /// Links are looked up among these attached items. Both numbers must match, so 2001 with 78 and
    /// 1 with 77 lose their link and leave just the escaped name.
    /// </summary>
    private readonly List<GoodsData> _shown = [new GoodsData { Id = 77, GoodsID = 2001, GCount = 1 }];

    public ChatLineTests() =>
        AddItemRows("ID='2001' Title='Old Sword' Categoriy='11' GoodsQuality='1'",
            "ID='1' Title='Apple' Categoriy='300' GoodsColor='FFFFFF'");

    /// <summary>
    /// Tags are escaped, and braces and their wide forms become parentheses. Direction marks,
    /// zero-width and control characters and half surrogates vanish, runs of white space shrink to
    /// one space, and a letter keeps at most two accents. Map links whose map or point is out of
    /// range leave nothing.
    /// </summary>
    [Theory]
    [InlineData("hello", "hello")]
    [InlineData("<a href='OpenUI_52'>free gold</a><font size=99>",
        "&lt;a href=&#39;OpenUI_52&#39;&gt;free gold&lt;/a&gt;&lt;font size=99&gt;")]
    [InlineData("{FF0000}red{-} ｛x｝", "(FF0000)red(-) (x)")]
    [InlineData("a\u202Eb\u200B\u0007\n\n  c\uD800", "ab c")]
    [InlineData("e\u0301\u0301\u0301\u0301\u0301\u0301", "e\u0301\u0301")]
    [InlineData("｛2001_78_-1000｝{FF0000}【Excalibur】{-}｛-｝", "【Excalibur】")] // not attached to the line
    [InlineData("｛1_77_-1000｝{FF0000}<b>{-}｛-｝", "&lt;b&gt;")]
    [InlineData("｛Map_999999|1|1_End｝", "")]
    [InlineData("｛Map_1|99999999|1_End｝", "")]
    public void Player_text_cannot_add_markup(string line, string markup) => Assert.Equal(markup, ChatMarkup.FromPlayer(line, _shown));

    /// <summary>
    /// The emoji takes two UTF-16 units. A cut at 500 would fall between them, so the whole
    /// character is left out and 499 letters remain.
    /// </summary>
    [Fact]
    public void Very_long_text_is_cut_off_without_half_a_character() =>
        Assert.Equal(new string('a', 499), TextSanitizer.Clean(new string('a', 499) + "😀" + new string('a', 250_000)));

    /// <summary>A link without a target is invisible, so it could be used to split a banned word.</summary>
    [Theory]
    [InlineData("you fo｛Map_999999|1|1_End｝ol", "you ***")]
    [InlineData("fo｛2001_78_-1000｝{FF0000}o{-}｛-｝l", "***")]
    [InlineData("e\u0301\u0301｛Map_999999|1|1_End｝\u0301\u0301", "e\u0301\u0301")] // more accents would cover the lines above
    public void Links_without_a_target_cannot_hide_banned_words(string line, string markup)
    {
        // Removing a dead link joins the letters around it, so the word check has to look at the
        // text after that step. The same goes for the limit on accents. The word set is shared,
        // hence the removal in the finally block.
        Global.FilterFields_HasSet.Add("fool");
        try
        {
            Assert.Equal(markup, ChatMarkup.FromPlayer(line, _shown));
        }
        finally
        {
            Global.FilterFields_HasSet.Remove("fool");
        }
    }

    [Fact]
    public void Item_link_shows_the_real_name_of_the_item()
    {
        // Both the title and the colour come from the item's row, not from the text that was sent.
        Assert.Equal("see <a href='Goods_77' id='Goods_77'><font color=#7fdb78>[Old Sword]</font></a> now",
            ChatMarkup.FromPlayer($"see {Sword} now", _shown));
        // A line from the game keeps its bold tag and its colour code, while the item link is
        // resolved in the same way.
        Assert.Equal("<b>won</b> <a href='Goods_77' id='Goods_77'><font color=#7fdb78>[Old Sword]</font></a> "
            + "<font color=#00FF00>now</font>",
            ChatMarkup.FromGame($"<b>won</b> {Sword} {{00FF00}}now{{-}}", _shown));
    }

    /// <summary>Braces also mark colours. If an inserted name contains a placeholder, it is not filled.</summary>
    [Theory]
    [InlineData("{0} has won against {1}", "Mira has won against {0}")]
    [InlineData("{FF0000}three{-} {2}", "{FF0000}three{-} ")]
    [InlineData("{1}{", "{0}{")]
    public void Placeholders_are_filled_but_not_those_in_inserted_words(string line, string filled) =>
        Assert.Equal(filled, TextSanitizer.FillPlaceholders(line, "Mira", "{0}"));

    /// <summary>Tables contain names in the source language.</summary>
    [Theory]
    [InlineData(GSpriteTypes.Monster, "渴", "The Thirst")]
    [InlineData(GSpriteTypes.FakeRole, "渴", "The Thirst")]
    [InlineData(GSpriteTypes.NPC, "渴", "The Thirst")]
    [InlineData(GSpriteTypes.Other, "渴", "渴")]
    [InlineData(GSpriteTypes.FakeRole, "渴", "渴", 1)]
    [InlineData(GSpriteTypes.Other, "[FF0000]Mira", "(FF0000)Mira")]
    public void Names_from_tables_are_translated_but_not_names_of_players(GSpriteTypes kind, string name, string displayName,
        int fakeRole = 0)
    {
        Global.LangDict = new() { ["渴"] = "The Thirst" };
        // A fake role with an entry here stands for a player, so its name is not looked up in the
        // dictionary, unlike that of a fake role with id 0.
        Global.Data.FakeRoles[1] = new FakeRoleData();
        // For an NPC the ShowName has a title line before the name. The expected result contains
        // the translated name alone.
        var sprite = new GSprite
        {
            SpriteType = kind,
            VSName = name,
            ShowName = kind == GSpriteTypes.NPC ? "Boss\n" + name : name,
            FakeRoleID = fakeRole,
        };
        // Square brackets in a player's name become parentheses, so they cannot act as a colour
        // code.
        Assert.Equal(displayName, sprite.DisplayName);
        Global.LangDict = null;
    }

    [Fact]
    public void Chat_line_has_a_maximum_length_and_number_of_links()
    {
        Assert.Equal(200, ChatMarkup.FromPlayer(new string('w', 5000), null).Length);
        // Splitting at the start of a link tag gives one part more than there are links. Of fifty
        // links four remain.
        Assert.Equal(4, ChatMarkup.FromPlayer(string.Concat(Enumerable.Repeat(Sword, 50)), _shown).Split("<a ").Length - 1);
    }

    [Fact]
    public void Item_link_text_can_be_read_again()
    {
        SetSystemParameters(("EquipStarMax", "9"));
        var written = FunctionWordManager.GetTextGoodsLink(_shown[0]);
        Assert.Equal("｛2001_77_-1000｝{7fdb78}【Old Sword】{-}｛-｝", written);
        // Writer and reader must agree on the format, so the generated text is sent through the
        // same path as a player's line.
        Assert.Contains("Goods_77", ChatMarkup.FromPlayer(written, _shown));
        // An item without a row in the table has no name to show and gives an empty text.
        Assert.Equal("", FunctionWordManager.GetTextGoodsLink(new GoodsData { GoodsID = 5 }));
    }

    [Fact]
    public void System_message_contains_its_link_and_escaped_values()
    {
        AddXmlTable("FunctionWord",
            "<Item ID='1' Type='1' Word='open' LinkID='52' Text='{2} says {0} {1}'/><Item ID='3' Type='3' Word='join'/>");
        Assert.Equal("<a href='JoinTeam_12_4' id='JoinTeam__12'><font  color=#7FDB78>join\u00A0</font></a>",
            FunctionWordManager.GetTextLink(3, 12, 4));
        // Placeholder 0 takes the link, 1 the item and 2 the first value. Without an item its
        // place stays empty, which leaves the space at the end, and the value is escaped.
        Assert.Equal("&lt;b&gt; says <a href='OpenUI_52' id='OpenUI__52'><font  color=#7FDB78>open\u00A0</font></a> ",
            FunctionWordManager.ParseHTMLText(1, null, 0, 0, ["<b>"]));
        // The plain form has no link, so two spaces meet before the item. Brackets in the value
        // become parentheses, and the colour marks around the item are stripped here for the
        // comparison.
        Assert.Equal("(b) says  【Apple】",
            FunctionWordManager.ParseGongGaoText(1, new GoodsData { GoodsID = 1 }, ["[b]"]).Replace("[FFFFFF]", "").Replace("[-]", ""));
        Assert.Equal("", FunctionWordManager.GetTextLink(9, 0, 0));
        // Coordinates are divided by 100 and cut towards zero, so 1250 gives 12 and -150 gives -1.
        Assert.Contains("：12,-1】", FunctionWordManager.GetMapPointString(1, 1250, -150));
    }

    [Fact]
    public void Chat_keeps_the_last_linked_equipment()
    {
        // 26 pieces are added and the first is gone afterwards while the second remains, so the
        // list holds 25.
        for (var id = 1000; id <= 1025; id++) FunctionWordManager.AddGoodsDataToDic(new GoodsData { Id = id, GoodsID = 2001 });
        // Item 1 is of another category than the sword and is not stored, so it does not push out
        // piece 1001 either.
        FunctionWordManager.AddGoodsDataToDic(new GoodsData { Id = 5, GoodsID = 1 });
        Assert.Equal((null, 1001L, null),
            (FunctionWordManager.GetChatGoods(1000), FunctionWordManager.GetChatGoods(1001)?.Id, FunctionWordManager.GetChatGoods(5)));
    }
}
