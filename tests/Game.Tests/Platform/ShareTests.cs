using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What friends may be told, where the shop lets one tell it.</summary>
public sealed class ShareTests : RuleStage
{
    public ShareTests()
    {
        Document("FengXiang", """
            <A>
              <FenXiang ID="4" MB_leixing="1" MuBiao="7" CF_leixing="2" MiaoShu_1="He has {0}" MiaoShu_2="at last" BiaoHong="a boar" />
              <FenXiang ID="5" MB_leixing="3" MuBiao="7" CF_leixing="2" MiaoShu_1="Done" />
            </A>
            """);
        PlatSDKMgr.PlatName = "shop7";
    }

    public override void Dispose()
    {
        PlatSDKMgr.PlatName = "";
        Context.IsAPPVerify = false;
        Global.VersionCode = 0;
        base.Dispose();
    }

    [Theory]
    [InlineData("", false, 4, 5)]
    [InlineData("a,,b", false, 4, 5)]
    [InlineData("a,shop77", false, 0, 0)]
    [InlineData("", true, 0, 5)]            // while the game is looked over only the exact question counts
    public void The_first_row_that_suits_answers(string closed, bool isReview, int any, int exact)
    {
        Parameters(("ShareClose", closed));
        Context.IsAPPVerify = isReview;
        Global.VersionCode = 1;
        var rules = new ShareReach();
        Assert.Equal((any, exact, 0), (rules.IsShareJudge(2, 7), rules.IsShareJudge(2, 3, 7), rules.IsShareJudge(2, 8)));
    }

    [Theory]
    [InlineData(4, "He has [5DB966]a boar[-],at last")]
    [InlineData(5, "Done,")]
    [InlineData(6, ",")]
    public void It_is_told_in_the_words_of_its_row(int id, string text) => Assert.Equal(text, new ShareReach().GetShareDesc(id));
}
