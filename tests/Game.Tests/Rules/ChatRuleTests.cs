using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Pictures in chat lines, what the game says by itself, and whom one has talked with.</summary>
public sealed class ChatRuleTests : RuleStage
{
    private readonly ChatSymbolConfig _symbols = new();

    public ChatRuleTests() => _symbols.ParseChatSymbolList("Id,Name\r\n1,［a］,face,0\n2,［b］,sleep_,1,4\n2,［c］,again,0\n3,［d］,late,0");

    [Theory]
    [InlineData("x［a］y［b］［a］", "x<img src='face'>y<img src='sleep_' fps=4 id='anim'><img src='face'>", "xy", "x   y      ")]
    [InlineData("［d］［", "［d］［", "［", "［d］［")]
    [InlineData("［［a］", "［［a］", "", "［［a］")]
    [InlineData("］a［", "］a［", "］a［", "］a［")]
    public void Pictures_stand_for_their_names(string line, string markup, string plain, string measured)
    {
        Assert.Equal(2, _symbols.ChatSymbolDict.Count);
        Assert.Equal((markup, plain, measured), (_symbols.FormatToHtml(line), _symbols.FormatString(line), _symbols.FormatSourceForSize(line, 30, 12)));
        Assert.NotEmpty(_symbols.FormatSourceForSize("［a］", 30, 0));
    }

    [Theory]
    [InlineData("{ff0000}word", "<font color=#ff0000>word</font>")]
    [InlineData("{ff00}word", "{ff00}word")]
    [InlineData("a{ff0000}", "a{ff0000}")]
    public void A_line_may_begin_with_its_colour(string line, string markup) => Assert.Equal(markup, _symbols.FormatColorToHtml(line));

    [Theory]
    [InlineData(1, "a,b")]
    [InlineData(9, "c")]
    [InlineData(99, "")]
    public void Players_read_what_suits_their_level(int level, string lines)
    {
        Document("AutoSystemChat", "<Config><X MinZhuanSheng='0' MaxZhuanSheng='0' MinLevel='1' MaxLevel='5' Content='a|b'/><Y MinZhuanSheng='0' MaxZhuanSheng='0' MinLevel='6' MaxLevel='9' Content='c'/><Z Content='d'/></Config>");
        Leader.Level = level;
        AutoSystemChatMgr.LoadAutoSystemChatItems();
        Assert.Equal(lines.Split(','), Super.AutoSystemChatItemsArray);
        Super.AutoSystemChatItemsArray = null;
    }

    [Fact]
    public void The_last_ten_partners_are_remembered()
    {
        var partners = LiaoTianUtils.Instance;
        partners.ClearDataList();
        for (var id = 1; id <= 11; id++) partners.AddRoleInfo(new LiaoTianRoleInfo { RoleID = id });
        partners.AddRoleInfo(new LiaoTianRoleInfo { RoleID = 5, Name = "Finn" });
        Assert.Equal([2, 3, 4, 5, 6, 7, 8, 9, 10, 11], partners.LiaoTianRoleInfoList.Select(static partner => partner.RoleID));
        Assert.Equal(("Finn", 11), (partners.LiaoTianRoleInfoList[3].Name, partners.GetLastRoleInfo()!.RoleID));
        partners.ClearDataList();
    }
}
