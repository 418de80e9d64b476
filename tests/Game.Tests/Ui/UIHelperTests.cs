/*
 * Calls the static UIHelper methods directly and compares exact texts, numbers and scene objects.
 * Several of them read global state: number suffixes come from the language rows loaded in the
 * constructor, level checks use the role of the current game session, and delayed calls wait in
 * the dispatcher timers. Dispose therefore replaces the game and clears timers and world after
 * each test. The attribute test also changes static name arrays and puts them back itself.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Formatting, level limits and layout helpers that panels share.</summary>
public sealed class UIHelperTests : IDisposable
{
    /// <summary>
    /// These two rows supply the suffixes "W" for ten thousands and "Y" for hundred millions that
    /// the shortened numbers below end in.
    /// </summary>
    public UIHelperTests() => LangVO.ParseXMLToVO(
        "<Texts><Lang ID=\"2300010\" Content=\"W\"/><Lang ID=\"2300045\" Content=\"Y\"/></Texts>", "Lang", "test");

    /// <summary>
    /// A new game drops the role set by the level test, and cleared timers keep a pending call from
    /// firing in a later test.
    /// </summary>
    public void Dispose()
    {
        GameInstance.Game = new TCPGame();
        DispatcherTimerDriver.ClearAll();
        World.Clear(survivorsToo: true);
    }

    /// <summary>
    /// A maximum of -1 means no upper limit, and a minimum of 0 means no lower one. With both
    /// limits a rebirth of 0 is still printed and only -1 leaves it out, while with a single limit
    /// both are left out.
    /// </summary>
    [Theory]
    [InlineData(50, 80, 1, 2, "[神1]50级 - [神2]80级")]
    [InlineData(50, 80, -1, -1, "50级 - 80级")]
    [InlineData(50, 80, 0, 0, "[神0]50级 - [神0]80级")]
    [InlineData(-1, -1, -1, -1, "不限")]
    [InlineData(0, 60, 0, -1, "最高60级")]
    [InlineData(0, 60, 0, 2, "最高2转60级")]
    [InlineData(40, -1, 2, -1, "最低2转40级")]
    [InlineData(40, -1, 0, -1, "最低40级")]
    public void Level_range_is_formatted(int min, int max, int minRebirth, int maxRebirth, string text) =>
        Assert.Equal(text, UIHelper.FormatLevelLimit(min, max, minRebirth, maxRebirth));

    /// <summary>
    /// Here a minimum of 0 and a maximum of -1 stand for no limit on that side.
    /// </summary>
    [Theory]
    [InlineData(0, -1, "不限")]
    [InlineData(0, 3, "最高[3转]")]
    [InlineData(2, -1, "最低[2转]")]
    [InlineData(2, 5, "[2转] - [5转]")]
    public void Rebirth_range_is_formatted(int min, int max, string text) => Assert.Equal(text, UIHelper.FormatLevelLimit2(min, max));

    [Fact]
    public void Player_level_is_compared_with_a_range()
    {
        // The role is not assigned yet, so the yes-or-no check fails and the range checks answer
        // -1, the same as for a level that is too low.
        Assert.False(UIHelper.AvalidLevel(0, 0, false));
        Assert.Equal((-1, -1), (UIHelper.AvalidLevel(0, 9, -1, -1), UIHelper.AvalidLevel2(0, 9, 0, 9)));

        var role = GameInstance.Game.CurrentSession.roleData = new RoleData { ChangeLifeCount = 2, Level = 10 };
        // The role has rebirth 2 and level 10. For level 60 at rebirth 1 the higher rebirth is
        // enough, unless the last argument demands the level as well. Rebirth 3 is not reached at
        // all.
        Assert.Equal((true, false, false),
            (UIHelper.AvalidLevel(60, 1, false), UIHelper.AvalidLevel(60, 1, true), UIHelper.AvalidLevel(1, 3, false)));
        // Results are -1 below, 0 inside and 1 above the range. When rebirth limits are given they
        // alone decide: rebirth 2 fits 2 to 5 even with a minimum level of 99.
        Assert.Equal((-1, 0, 1), (UIHelper.AvalidLevel(0, 0, 3, 5), UIHelper.AvalidLevel(99, 0, 2, 5), UIHelper.AvalidLevel(0, 0, 0, 1)));
        // This variant compares rebirth and level together. At rebirth 2, level 10 is below a
        // minimum of 11, exactly meets a maximum of 10, and exceeds a maximum of 9.
        Assert.Equal((-1, 0, 1), (UIHelper.AvalidLevel2(11, 0, 2, 5), UIHelper.AvalidLevel2(50, 10, 1, 2),
            UIHelper.AvalidLevel2(0, 9, 0, 2)));

        role.Level = 1200;
        // With -1 for both rebirth limits the levels are compared instead, and a maximum equal to
        // the level still counts as inside.
        Assert.Equal((1, 1, 0), (UIHelper.AvalidLevel(1, -1, -1, -1), UIHelper.AvalidLevel(1, 0, -1, -1),
            UIHelper.AvalidLevel(1, 1200, -1, -1)));
    }

    /// <summary>
    /// Exact multiples have no decimal, others have one. The unit is chosen before rounding, so
    /// 99999999 becomes 10000.0W and not 1Y.
    /// </summary>
    [Theory]
    [InlineData(9999, "9999")]
    [InlineData(10000, "1W")]
    [InlineData(10500, "1.0W")]
    [InlineData(15500, "1.6W")]
    [InlineData(20000, "2W")]
    [InlineData(99999999, "10000.0W")]
    [InlineData(100000000, "1Y")]
    [InlineData(123456789, "1.2Y")]
    public void Large_numbers_are_shortened(int number, string text) => Assert.Equal(text, UIHelper.GetStringDecimal(number));

    /// <summary>
    /// The second argument is the number from which shortening starts: 500 stays below 1000. A
    /// threshold of 0 does not turn the 7 into a fraction.
    /// </summary>
    [Fact]
    public void Numbers_are_shortened_from_a_threshold_on() => Assert.Equal(("12.5W", "500", "7"),
        (UIHelper.GetStringDecimalWan(125000, 10000), UIHelper.GetStringDecimalWan(500, 1000), UIHelper.GetStringDecimalWan(7, 0)));

    /// <summary>Expected texts: in words, clock with and without leading zero, hh:mm:ss, hh:mm, mm:ss, shortest clock.</summary>
    [Theory]
    [InlineData(-1, "-", "-", "-", "-", "-", "-", "00:00")]
    [InlineData(0, "00秒", "00:00", "0秒", "00:00:00", "00:00", "00:00", "00:00")]
    [InlineData(59, "59秒", "00:59", "59秒", "00:00:59", "00:00", "00:59", "00:59")]
    [InlineData(60, "01分00秒", "01:00", "1:00", "00:01:00", "00:01", "01:00", "01:00")]
    [InlineData(3725, "01时02分05秒", "01:02:05", "1:02:05", "01:02:05", "01:02", "02:05", "01:02:05")]
    [InlineData(90000, "25时00分00秒", "01天", "1天", "25:00:00", "25:00", "00:00", "25:00:00")]
    public void Duration_is_formatted_as_a_clock(long secs, string words, string padded, string plain, string longClock, string hm,
        string ms, string shortest) =>
        Assert.Equal([words, padded, plain, longClock, hm, ms, shortest],
        [
            UIHelper.FormatSecs(secs, "-"), UIHelper.FormatSecs1(secs, "-", true), UIHelper.FormatSecs1(secs, "-", false),
            UIHelper.FormatSecs2(secs, "-"), UIHelper.FormatSecsHM(secs, "-"), UIHelper.FormatSecsMS(secs, "-"), UIHelper.FormatSecs3(secs),
        ]);

    /// <summary>
    /// The full form leaves out hours and minutes after a day when both are zero, while the short
    /// form prints them. The simple form drops seconds from an hour on, and from a day on it gives
    /// only the days with a suffix, which FormatSecsShortTime omits. For example, 90061 is 86400 +
    /// 3600 + 60 + 1.
    /// </summary>
    [Theory]
    [InlineData(0, "", "", "-")]
    [InlineData(125, "2分钟5秒", "2分钟5秒", "2分钟5秒")]
    [InlineData(3600, "1小时", "1小时", "1小时")]
    [InlineData(3605, "1小时0分钟5秒", "1小时0分钟", "1小时0分钟5秒")]
    [InlineData(86400, "1天", "1天后", "1天0小时")]
    [InlineData(86430, "1天30秒", "1天后", "1天0小时0分钟30秒")]
    [InlineData(90061, "1天1小时1分钟1秒", "1天后", "1天1小时1分钟1秒")]
    public void Duration_is_formatted_in_words(long secs, string full, string simple, string shortForm) =>
        Assert.Equal((full, simple, shortForm, simple.Replace("后", "")),
        (UIHelper.FormatSecs3(secs, false), UIHelper.FormatSecs3(secs, true), UIHelper.FormatSecsShort(secs, "-"),
            UIHelper.FormatSecsShortTime(secs, true)));

    /// <summary>
    /// Only type 7 is read as weekday and time; another type returns the text unchanged, and null
    /// gives an empty text. Days 7 and 0 both mean Sunday, -1 prints no weekday, and an entry
    /// without a comma is skipped. With a row value of 1 a line break follows each entry, the last
    /// included.
    /// </summary>
    [Theory]
    [InlineData(7, "1,10:00|3,20:00", 0, "周一 10:00 |周三 20:00 ")]
    [InlineData(7, "1,10:00|3,20:00", 1, "周一 10:00 |\r\n周三 20:00 |\r\n")]
    [InlineData(7, "7,9:00|broken|0,8:00", 2, "周日 9:00 |\r\n周日 8:00 ")]
    [InlineData(7, "-1,10:00", 0, " 10:00 ")]
    [InlineData(3, "1,10:00", 0, "1,10:00")]
    [InlineData(7, null, 0, "")]
    public void Spawn_times_are_formatted(int type, string? times, int row, string text) =>
        Assert.Equal(text, UIHelper.FormatBirthTimes(type, times, row));

    /// <summary>
    /// Only exactly two parts give a pair. With one or three parts the first number fills both
    /// places, an unreadable one counts as 0, and an empty text gives -1 twice.
    /// </summary>
    [Theory]
    [InlineData("", -1, -1)]
    [InlineData("3|4", 3, 4)]
    [InlineData("3|4|5", 3, 3)]
    [InlineData("5", 5, 5)]
    [InlineData("x", 0, 0)]
    public void Number_pair_is_parsed(string text, int x, int y) => Assert.Equal((x, y), UIHelper.StringParseToVector2Int(text, '|'));

    [Fact]
    public void Equipment_attributes_are_listed()
    {
        // The arrays are static, so the names set for this test are taken back in the finally
        // block even when an assertion fails.
        var names = ExtPropIndexes.ExtPropIndexChineseNames;
        var percents = ExtPropIndexes.ExtPropIndexPercents;
        (names[1], names[3], names[7], names[9], names[13], names[14], percents[14]) = ("speed", "defense", "attack", "magic", "life",
            "life%", 1);
        try
        {
            var fields = new double[20];
            // With all fields at zero no line is written at all.
            Assert.Equal("", UIHelper.GetBaseAttributeStr(null, fields, 0, 0));
            (fields[1], fields[4], fields[7], fields[8], fields[9], fields[13], fields[14]) = (5, 9.9, 10, 20, 3, 100, 0.29);
            // Attack uses fields 7 and 8 as a range, and defense 3 and 4, where 9.9 is cut to 9.
            // The share 0.29 must show as 29%, although 0.29 * 100 is slightly below 29 in
            // floating point and plain truncation would give 28. Lines follow a fixed order, not
            // the field index.
            Assert.Equal("[93adb3]attack:[-] [ecf7f9]10 - 20[-]\n[93adb3]speed:[-][ecf7f9] 5%[-]\n[93adb3]defense:[-] [ecf7f9]0 - 9[-]\n" +
                "[93adb3]life: [-][ecf7f9]100[-]\n[93adb3]life%:[-] [ecf7f9]29%[-]", UIHelper.GetBaseAttributeStr(null, fields, 0, 0));
            // The last argument selects the attack line that comes first. With 1 it is the magic
            // range, printed even though its upper end is 0.
            Assert.StartsWith("[93adb3]magic:[-] [ecf7f9]3 - 0[-]", UIHelper.GetBaseAttributeStr(null, fields, 0, 1));
            // For the value 5 no attack line is written, so the list begins with speed.
            Assert.StartsWith("[93adb3]speed", UIHelper.GetBaseAttributeStr(null, fields, 0, 5));

            var sum = new Dictionary<int, int>();
            // Values of the same attribute add up, 10 + 5 = 15, while an unknown name and an entry
            // without a value are skipped.
            UIHelper.AddPorpsStringToDict("MaxLifeV,10|unknown,3|maxlifev|MaxLifeV,5", sum);
            Assert.Equal("[E5BB6F]life: [-][F5E3BB]15[-]\n", UIHelper.GetFormatPropsStrFromPropsDict(sum));
        }
        finally
        {
            (names[1], names[3], names[7], names[9], names[13], names[14], percents[14]) = ("", "", "", "", "", "", 0);
        }
    }

    [Fact]
    public void Grid_creates_reuses_and_removes_entries()
    {
        var grid = new SceneObject("Grid") { Layer = 6 };
        var template = new SceneObject("Entry");
        template.AddComponent<UIWidget>();
        UIHelper.GridAddChilds(3, grid, template);
        // New entries take over the layer of the grid, not that of the template.
        Assert.Equal((3, 6), (grid.Transform.ChildCount, grid.Transform.GetChild(2).Host.Layer));
        var second = grid.Transform.GetChild(1).Host;
        UIHelper.GridAddChilds(2, grid, template);
        // Surplus entries are removed from the front, so the former second entry is now the first.
        Assert.Equal((2, second), (grid.Transform.ChildCount, grid.Transform.GetChild(0).Host));

        UIHelper.GridHideChilds(grid);
        // An existing entry is reused and shown again instead of being created anew.
        Assert.Equal((second.GetComponent<UIWidget>(), true), (UIHelper.GridAddOrGet<UIWidget>(grid, template, 0), second.ActiveSelf));
        // Index 2 is one past the last entry, so a new one is created there.
        Assert.NotNull(UIHelper.GridAddOrGet<UIWidget>(grid, template, 2));
        Assert.Equal(3, grid.Transform.ChildCount);
        // The second argument is the number of entries to keep, counted from the front, so the
        // oldest entry survives.
        UIHelper.GridRemoveChilds(grid, 1);
        Assert.Equal((1, true), (grid.Transform.ChildCount, second.Exists()));

        // A server response may arrive after the panel was closed.
        EngineObject.Destroy(grid);
        UIHelper.GridAddChilds(3, grid, template);
        // The destroyed grid still has its one entry, which shows that the call added nothing and
        // did not throw.
        Assert.Equal(1, grid.Transform.ChildCount);
    }

    [Fact]
    public void Relative_bounds_include_only_marked_widgets()
    {
        var root = new SceneObject("Root");
        var widget = new SceneObject("Widget", root).AddComponent(new UIWidget());
        widget.Resize(40, 20);
        widget.Transform.LocalPosition = new Vector3(10, 0, 0);
        // A widget counts only once it is marked; without any marked widget the bounds are the
        // default value.
        Assert.Equal(default, UIHelper.CalculateRelativeWidgetBounds(root.Transform, root.Transform, false));
        widget.IsRealtiveBound = true;
        Assert.Equal(new Bounds(new Vector3(30, 0, 0), new Vector3(30, 10, 0)),
            UIHelper.CalculateRelativeWidgetBounds(root.Transform, root.Transform, false));
        // The collider gets the size of the widget, 40 by 20, and its center at x = 10, with a
        // small offset of 0.001 in depth.
        UIHelper.ResetColiderBound(root, root.AddComponent<BoxCollider>());
        Assert.Equal((new Vector3(10, 0, 0.001f), new Vector3(40, 20, 0)),
            (root.GetComponent<BoxCollider>()!.Center, root.GetComponent<BoxCollider>()!.Size));
    }

    [Fact]
    public void Delayed_calls_run_once()
    {
        var calls = new List<string>();
        // Even a delay of 0 runs only with the next timer pass, never inside the call, which is
        // why the list is still empty below.
        UIHelper.DelayInvoke(0, (_, _) => calls.Add("now"));
        UIHelper.DelayInvoke(0.25f, (_, _) => calls.Add("later"));
        // While this call is pending, a further DelayInvokeOnlyOnce is ignored, hence "dropped"
        // never runs. Its own callback may start a new one, because it no longer counts as pending
        // by then.
        UIHelper.DelayInvokeOnlyOnce(0.1f, (_, _) => UIHelper.DelayInvokeOnlyOnce(0.1f, (_, _) => calls.Add("chained")));
        UIHelper.DelayInvokeOnlyOnce(0, (_, _) => calls.Add("dropped"));
        Assert.Empty(calls);
        // Time moves on first, then due timers fire. In steps of 0.11, "now" runs in the first
        // pass, "chained" in the second at 0.22 and "later" in the third at 0.33; the last two
        // passes would reveal a repeated call.
        for (var i = 0; i < 5; i++)
        {
            GameLoop.Step(0.11);
            DispatcherTimerDriver.ExecuteTimers();
        }
        Assert.Equal(["now", "chained", "later"], calls);
        Assert.False(UIHelper.Running);
    }
}
