using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class TextRuleTests : RuleStage
{
    public override void Dispose()
    {
        Global.Language = "";
        Global.CustomServiceQQ = "";
        base.Dispose();
    }

    [Fact]
    public void Text_functions_return_the_expected_texts()
    {
        Assert.Equal(("0012", "12345"), (Global.FormatStr("0000", 12), Global.FormatStr("0000", "12345")));
        Assert.Equal("[ff0000]A[-][00ff00]B[-]", Global.GetColorStringForText("ff0000", "A", "00ff00", "B", "0000ff"));
        Assert.Equal("[ff0000]A[-]", Global.GetColorStringForText((object)new[] { "ff0000", "A" }));
        Assert.Equal((-1, 12, 0), (Global.StringMarchNumber("xy"), Global.StringMarchNumber("x1y2"),
            Global.StringMarchNumber("99999999999")));
        Assert.Equal(("Leader", "Role_8", "Role_2130706437"), (Global.FormatRoleID(7), Global.FormatRoleID(8), Global.GetNPCName(5)));
        Assert.Equal(("", "a--b", ""),
            (Global.StringReplaceAll("ab", "", "x"), Global.StringReplaceAll("a+b", "+", "--"), Global.StringReplaceAll("ab", "a", null)));
        Assert.Equal(("5 of {1}", "{0} of 6"), (Global.substitute("{0} of {{1}}", 5), Global.substitute("{{0}} of {0}", 6)));
        Assert.Equal("{0} of {1}", Global.substitute("{0} of {1}", 5));
        Assert.Equal("<a>", Global.GetUTF8StringFromBytes([0xEF, 0xBB, 0xBF, 0x3C, 0x61, 0x3E]));
        Assert.Equal(("Prefabs/Atlas/Icons_atlas", "Prefabs/Atlas/Icons_atlas", "Prefabs/Atlas/Icons"),
            (Global.GetPrefabString("Icons", true), Global.GetPrefabString("Icons_atlas", true), Global.GetPrefabString("Icons", false)));
    }

    [Theory]
    [InlineData("5", "xxxxxxxx")]
    [InlineData("12345", "12345")]
    public void Refused_login_names_the_support_contact(string contact, string shown)
    {
        Global.CustomServiceQQ = contact;
        var reasons = Global.GetJinDeng();
        Assert.Equal([-5, -4, -3, -2, -1], reasons.Keys.Order());
        Assert.All(reasons.Values, reason => Assert.Contains($"QQ:{shown}[-]", reason));
    }

    [Fact]
    public void Levels_and_rebirths_are_combined()
    {
        Assert.Equal(("1级", "2转", "50级", "0转50级"),
            (Global.FormatLevel(-1, -1), Global.FormatLevel(2, -1), Global.FormatLevel(-1, 50), Global.FormatLevel(0, 50)));
        SetSystemParameters(("BattleMapCode", "5,6"));
        Assert.Equal(("80级", "1转80级"), (Global.FormatRoleLevel(0, 80), Global.FormatRoleLevel(1, 80)));
        Leader.MapCode = 6;
        Assert.Equal(("", "魔族"), (Global.FormatRoleLevel(1, 80), Global.FormatZhenYingName(new RoleData { BattleWhichSide = 1 })));

        Leader.ChangeLifeCount = 1;
        Leader.ZhuanSheng = 1;
        Leader.Level = 30;
        Assert.Equal((131157, 65566), (Global.GetUnionLevel(2, 85), Global.GetUnionLevel(-1, 85)));
        Assert.Equal((true, false, false),
            (Global.CompareRoleLevel(1, 30, -1), Global.CompareRoleLevel(0, 31, -1), Global.CompareRoleLevel(2, 10, -1)));
        Global.roleLvParam = true; // rebirths count as levels
        Assert.Equal((true, false), (Global.CompareRoleLevel(0, 31, -1), Global.CompareRoleLevel(2, 10, -1)));
        Global.roleLvParam = false;
    }

    [Fact]
    public void Texts_are_translated_to_the_players_language()
    {
        AddDocument("Language", """
            <Language>
              <Text ChineseText="攻击" OtherLangText="Attack" /><Text ChineseText="第一\n第二" OtherLangText="first\nsecond" />
              <Text ChineseText="空" OtherLangText="" /><Text ChineseText="" OtherLangText="nothing" />
              <Text ChineseText="消耗元宝：" OtherLangText="Diamonds: " BetterChinese="消耗钻石：" />
            </Language>
            """);
        AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, Bundle.Open(BundleWriter.Write([("none.txt", [])]), "res")!);
        Global.Language = "en";
        foreach (var (source, text) in new[] { ("攻击", "Attack"), ("第一\\n第二", "first\nsecond"), ("第一\n第二", "first\nsecond"), ("空", "空"),
            ("防\\n御", "防\n御"), ("", "") })
            Assert.Equal((source, text), (source, Global.GetLang(source)));
        Assert.Equal("[ff0000]Attack[-]", Global.GetLang("攻击", "ff0000"));
        Assert.Equal("", KyAudioManager.Language);
        Global.Language = "zh";
        Assert.Equal(("攻击", "消耗钻石："), (Global.GetLang("攻击"), Global.GetLang("消耗元宝：")));
    }

    [Theory]
    [InlineData("0", false, false, true)]
    [InlineData("1", true, true, false)]
    [InlineData("2", false, true, false)]
    public void Closed_beta_closes_shops(string parameter, bool answer, bool invited, bool isVipOpen)
    {
        SetSystemParameters(("IsCBT", "1"));
        Global.IsCBT();
        SetSystemParameters(("IsCBT", parameter));
        Assert.Equal((answer, invited, isVipOpen), (Global.IsCBT(), Global.g_bIsYaoQingCeShi, Global.g_IsVipOpen));
        Global.g_bIsYaoQingCeShi = false;
        Global.g_IsVipOpen = true;
    }
}
