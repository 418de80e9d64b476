/*
 * Lets a bot play the hero to check the window with all stats. The test opens the character
 * window, presses its button for the stats, points at each row to see the explanation, raises the
 * level and closes the character window again. Windows are fetched only after a wait has seen
 * them, since the results of TryGetUI are used without a null check. The rows are collected once
 * and read again after the new level, so the window has to update them in place.
 */
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Scripts.Windows;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The window with all stats of the hero, opened from the character window.</summary>
public sealed class StatsWindowTests
{
    /// <summary>
    /// xUnit creates the class anew for each test, so errors in the package's report fail a test
    /// before its bot starts.
    /// </summary>
    public StatsWindowTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void Stats_window_lists_all_stats_with_an_explanation()
    {
        using var bot = new StoryBot(0, StoryBot.Account);
        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<HeroPart>(out _), "the character window");
        UIManager.Instance.TryGetUI<HeroPart>(out var hero);
        hero!.AllStatsBtn.Press();
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<StatsPart>(out _), "the stats");
        UIManager.Instance.TryGetUI<StatsPart>(out var window);
        var rows = window!.GetObj().GetComponentsInChildren<StatRow>().ToList();
        Assert.Contains(rows, static row => row.Item.Lbl_Name!.text == "Max. life"
            && row.Item.Lbl_Value!.text == $"{Global.Data.roleData!.MaxLifeV:N0}");
        foreach (var row in rows)
        {
            // The window is still in its opening animation.
            bot.PlayUntil(() => PointAt(row) == row.Item.Lbl_Name!.text, row.Item.Lbl_Name!.text);
            Assert.NotEmpty(window.Description.text);
        }
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eCharactor));

        // Both windows are updated after a new level, without any other event.
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 9");
        bot.PlayUntil(static () => Global.Data.roleData!.Level == 9, "a higher level");
        Assert.Equal(($"{Global.Data.roleData.MaxLifeV:N0}", $"{Global.Data.roleData.MaxMagicV:N0}"), (hero.Life.text, hero.Magic.text));
        Assert.Contains(rows, row => row.Item.Lbl_Value!.text == hero.Life.text);
        // Only the character window is closed here. The stats window has to close with it.
        UIManager.Close(UIDefine.eCharactor);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eShowDetailAttribPart));
        Assert.Empty(bot.Problems);

        // Computes the pixel anew at each check, so the pointer follows a row that is still
        // moving.
        string PointAt(StatRow row)
        {
            var pixel = Global.UICamera!.WorldToScreen(row.Transform.Position);
            Input.FeedPointer(new Vector2(pixel.X, pixel.Y));
            return window.StatName.text;
        }
    }
}
