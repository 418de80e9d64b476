using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The list of words that nobody may use, as the client masks and refuses them.</summary>
public sealed class BannedWordTests(GamePackage package)
{
    [Theory]
    [InlineData("what a moron!", "what a ***!")]
    [InlineData("Moron", "***")]
    [InlineData("m-o r*on...", "***...")]
    [InlineData("- more on -", "- more on -")]
    [InlineData("傻 瓜蛋", "***蛋")]
    [InlineData("put your armor on", "put your armor on")]
    [InlineData("he’s hit, a bit chilly", "he’s hit, a bit chilly")]
    [InlineData("those who re-enter", "those who re-enter")]
    [InlineData("a 'mo ron' - no", "a '***' - no")]
    public void They_are_masked_however_they_are_written(string said, string shown)
    {
        Assert.Empty(package.Report.Errors);
        Global.InitFilterFields();
        Assert.Equal(shown, Global.ProcessFWord(said));
        Assert.Equal(said.Contains("moron", StringComparison.OrdinalIgnoreCase), Global.IncludeReplaceFilterFileds(said));
    }

    [Fact]
    public void Players_can_ask_for_every_villager()
    {
        Assert.Empty(package.Report.Errors);
        Global.InitFilterFields();
        Assert.DoesNotContain(ConfigNPCs.NPCVODict.Values, static villager => Global.IsFilterFiled($"{villager.SName} {villager.Function}"));
    }
}
