using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What the player can share with his friends.</summary>
public sealed class ShareTests : RuleStage
{
    public ShareTests()
    {
        AddDocument("FengXiang", """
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
    [InlineData("", true, 0, 5)]            // during a store review only the exact question counts
    public void First_matching_share_row_is_used(string closed, bool isReview, int any, int exact)
    {
        SetSystemParameters(("ShareClose", closed));
        Context.IsAPPVerify = isReview;
        Global.VersionCode = 1;
        var rules = new ShareReach();
        Assert.Equal((any, exact, 0), (rules.IsShareJudge(2, 7), rules.IsShareJudge(2, 3, 7), rules.IsShareJudge(2, 8)));
    }

    [Theory]
    [InlineData(4, "He has [5DB966]a boar[-],at last")]
    [InlineData(5, "Done,")]
    [InlineData(6, ",")]
    public void Share_text_comes_from_its_row(int id, string text) => Assert.Equal(text, new ShareReach().GetShareDesc(id));
}
