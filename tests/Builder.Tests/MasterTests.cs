using Dawnmere.Engine;
using Dawnmere.Scripts.Masters;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Those who look after the realm, in their own panel.</summary>
public sealed class MasterTests
{
    public MasterTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void The_realm_tells_them_where_a_role_has_its_values_from()
    {
        using var life = new PlayedLife(0, PlayedLife.Account);
        PlayZone.GlobalPlayZone!.OpenTestCodePartWindow();
        life.Watch(static () => UIManager.Instance.TryGetUI<TestCodePart>(out _) && TestGUIData.Props_Titles.Count > 0, "the realm's answer");
        UIManager.Instance.TryGetUI<TestCodePart>(out var panel);
        for (panel!.m_IntPage = 0; panel.m_IntPage < panel.m_ListBtns.Count; panel.m_IntPage++)
        {
            panel.NowPosition();
            Assert.Equal(panel.m_IntPage, panel.m_ListBtns.FindIndex(static tab => tab.target!.spriteName == "tab_on"));
        }
        panel.AddLab3();
        var columns = panel.m_listShuXing.ConvertAll(static column => column.Text.Split(Environment.NewLine));
        Assert.Equal(("Level", "196"), (columns[1][0], columns[1][Array.IndexOf(columns[0], "Max. life")]));
        Assert.Empty(life.Complaints);
    }

    [Fact]
    public void They_give_orders_in_a_window_and_see_what_becomes_of_them()
    {
        using var life = new PlayedLife(0, PlayedLife.Account);
        var role = Global.Data.roleData!;
        Press(life, Key.F2);
        Assert.True(UIManager.Instance.TryGetUI<OrderPart>(out var window));
        life.Watch(() => Rows(window!.Known).Contains(("addmoney", "Hero · Gold Coins")), "the list of orders");
        window!.Known.Host.GetComponentsInChildren<OrderRow>().First(static row => row.Words.text == "addmoney").Button.Press();
        Assert.Equal($"-addmoney {role.RoleName} ", window.Line.Text);

        var coins = role.Money1;
        window.Line.Insert("70");
        window.Line.Submit();
        life.Watch(() => Rows(window.Given).SequenceEqual([($"-addmoney {role.RoleName} 70", "Done")]), "the answer");
        Assert.Equal(coins + 70, role.Money1);
        window.Given.Host.GetComponentInChildren<OrderRow>()!.Button.Press();
        life.Watch(() => role.Money1 == coins + 140, "as much again");
        window.Line.Text = "additem nobody 1001 1";
        window.Line.Submit();
        life.Watch(() => Rows(window.Given)[0] == ("-additem nobody 1001 1", "Wrong: Hero"), "the refusal");

        Press(life, Key.F2);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.GMCommand));

        // Another key brings them to the end of their way at once.
        Global.Data.AutoRoadItemsList = [new RoadItem { MapID = role.MapCode, ToPos = new Point(2650, 3350) }];
        Press(life, Key.F4);
        life.Watch(static () => Global.Data.GameScene!.Leader!.Coordinate is { X: 2650, Y: 3350 }, "the end of the way");
        Assert.Empty(life.Complaints);
    }

    [Fact]
    public void Nobody_else_sees_that_window()
    {
        using var life = new PlayedLife(0);
        Press(life, Key.F2);
        UIManager.Instance.OpenUI(UIDefine.GMCommand);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.GMCommand));
        Assert.Empty(life.Complaints);
    }

    private static List<(string, string)> Rows(Component list) => list.Host.GetComponentsInChildren<OrderRow>().Select(static row => (row.Words.text, row.Note.text)).ToList();

    private static void Press(PlayedLife life, Key key)
    {
        Input.FeedKey(key, true);
        life.Step();
        Input.FeedKey(key, false);
        // Keys of masters rest for a moment.
        for (var i = 0; i < 6; i++) life.Step();
    }
}
