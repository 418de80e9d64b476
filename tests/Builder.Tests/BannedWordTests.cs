/*
 * Checks the word filter of Global against the built game package: which spellings it masks, which
 * harmless texts it leaves alone, and that no NPC's name or function trips it. Each test loads the
 * filter with InitFilterFields before it asks.
 */
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The list of banned words, which the client masks in texts and refuses in names.</summary>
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
    public void Banned_word_is_masked_in_any_spelling(string text, string masked)
    {
        Assert.Empty(package.Report.Errors);
        Global.InitFilterFields();
        Assert.Equal(masked, Global.ProcessFWord(text));
        // This check is expected to find only the plain spelling: "m-o r*on..." is masked above,
        // but must give false here.
        Assert.Equal(text.Contains("moron", StringComparison.OrdinalIgnoreCase), Global.IncludeReplaceFilterFileds(text));
    }

    [Fact]
    public void Names_of_npcs_contain_no_banned_word()
    {
        Assert.Empty(package.Report.Errors);
        Global.InitFilterFields();
        Assert.DoesNotContain(ConfigNPCs.NPCVODict.Values, static npc => Global.IsFilterFiled($"{npc.SName} {npc.Function}"));
    }
}
