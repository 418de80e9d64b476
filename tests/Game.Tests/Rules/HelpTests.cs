/*
 * Drives SystemHelpMgr through its static dictionaries and ActiveHelpID, together with a few
 * fields of Global.Data. Hints are listed by mode and looked up by ID, and an event with a
 * parameter activates one of them. The active hint and the waiting flag then decide whether travel
 * and fighting may run by themselves. Since this state is shared, Dispose resets it after each
 * case.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>When the new-player guide shows a hint, and what has to wait for it.</summary>
public sealed class HelpTests : RuleStage
{
    public override void Dispose()
    {
        SystemHelpMgr.SystemHelpDict.Clear();
        SystemHelpMgr.SystemHelpModeDict.Clear();
        SystemHelpMgr.ActiveHelpID = 0;
        base.Dispose();
    }

    /// <summary>
    /// Conditions are compared as whole parts, so 10 does not match "101|102". FirstGoods ignores
    /// the parameter and looks for its condition in the list of new items. ToVIP stays off here
    /// even though condition and parameter are equal.
    /// </summary>
    [Theory]
    [InlineData(SystemHelpModes.ToMap, "1", 1, true)]
    [InlineData(SystemHelpModes.ToMap, "2", 1, false)]
    [InlineData(SystemHelpModes.CompTask, "101|102", 102, true)]
    [InlineData(SystemHelpModes.CompTask, "101|102", 10, false)]
    [InlineData(SystemHelpModes.FirstGoods, "55", 0, true)]
    [InlineData(SystemHelpModes.FirstGoods, "56", 0, false)]
    [InlineData(SystemHelpModes.ToVIP, "1", 1, false)]
    public void Guide_hint_is_activated_by_its_event(SystemHelpModes mode, string condition, int param, bool isActivated)
    {
        Global.Data.FirstNewGoodsIDList = [55];
        Assert.False(SystemHelpMgr.ShowSystemHelp(mode, param));
        // ID 3 has no entry in SystemHelpDict and must be passed over. Hints 4 and 5 have the same
        // condition, but only the first match is activated.
        SystemHelpMgr.SystemHelpModeDict[mode] = [3, 4, 5];
        foreach (var id in new[] { 4, 5 })
            SystemHelpMgr.SystemHelpDict[id] = new SystemHelpKeysData { ID = id, TimeParameters = condition };
        Assert.Equal(isActivated, SystemHelpMgr.ShowSystemHelp(mode, param));
        Assert.Equal((isActivated, false), (SystemHelpMgr.SystemHelpDict[4].Active, SystemHelpMgr.SystemHelpDict[5].Active));
        // A successful FirstGoods hint uses up the new item, so 55 leaves the list; in the other
        // cases it stays.
        Assert.Equal(mode == SystemHelpModes.FirstGoods && isActivated ? 0 : 1, Global.Data.FirstNewGoodsIDList.Count);
    }

    /// <summary>
    /// Hint 5 stops travel only, hint 1001 stops nothing, and the waiting flag stops both even
    /// without an active hint.
    /// </summary>
    [Theory]
    [InlineData(5, false, false, true)]
    [InlineData(1001, false, true, true)]
    [InlineData(0, true, false, false)]
    public void Story_hint_blocks_auto_travel_and_a_waiting_guide_also_auto_fight(int help, bool isWaiting, bool canTravel, bool canFight)
    {
        SystemHelpMgr.ActiveHelpID = help;
        Global.Data.WaitingForSystemHelp = isWaiting;
        Assert.Equal((canTravel, canFight), (SystemHelpMgr.CanAutoRoad(), SystemHelpMgr.CanAutoFight()));
        SystemHelpMgr.Reset();
        // Zero and negative values both count as no active hint.
        Assert.True(SystemHelpMgr.ActiveHelpID <= 0);
    }

    [Fact]
    public void Target_cell_handler_is_called_once()
    {
        var calls = 0;
        SystemHelpMgr.SetTargetGridEventHandler(10, 10, 1, 0, (_, _) => calls++);
        // The path starts two cells away and ends on the target itself. One call in total is
        // expected, so a guide step does not run again while the player moves nearby.
        foreach (var (x, y) in new[] { (12, 10), (11, 11), (11, 10), (10, 10) }) SystemHelpMgr.OnGridChanged(x, y);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Guide_reports_a_click_once()
    {
        var part = new ObjectItem { Value = 2000 };
        SystemHelpMgr.UpdateItem(part, HelpStateEvents.Clicked);
        // Validating a click also consumes it: the first call returns true and the second false. A
        // later state can still be reported for the same object.
        Assert.Equal((true, false), (SystemHelpMgr.ValidateItemValue(part, (int)HelpStateEvents.Clicked),
            SystemHelpMgr.ValidateItemValue(part, (int)HelpStateEvents.Clicked)));
        SystemHelpMgr.UpdateItem(part, HelpStateEvents.Enable);
        Assert.True(SystemHelpMgr.ValidateItemValue(part, (int)HelpStateEvents.Enable));
    }
}
