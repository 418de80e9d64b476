using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Rows of tabs with and without pages.</summary>
public sealed class TabTests : ControlTestBase
{
    private GButton AddButton(SceneObject parent, float x)
    {
        var host = AddClickable(x);
        host.Transform.SetParent(parent.Transform, keepWorld: false);
        return host.AddComponent(new GButton { Label = Label(host), normalSprite = "off", pressedSprite = "on" });
    }

    [Fact]
    public void Tab_shows_its_page()
    {
        var clicks = new List<string>();
        var host = new SceneObject("tabs", Top);
        host.SetActive(false);
        var tabs = new GTabControl { startedPageIdx = 1, OnTabBtnClick = (_, e) => clicks.Add($"{e.Index}/{e.Level}") };
        for (var i = 0; i < 2; i++)
        {
            tabs.TabBtns.Add(AddButton(host, i * 120));
            tabs.TabPages.Add(new SceneObject("page", host).AddComponent<UIPanel>());
        }
        host.AddComponent(tabs);
        host.SetActive(true);
        string PageStates() => string.Concat(tabs.TabBtns.Zip(tabs.TabPages,
            static (button, page) => (button.Pressed, page.Host.ActiveSelf) switch
        {
            (true, true) => 'X',
            (false, false) => '-',
            _ => '?',
        }));
        Assert.Equal(("-X", 0), (PageStates(), clicks.Count));
        Step();
        Click(0, 0);
        Assert.Equal("X-", PageStates());
        tabs.SelectionChanged = (_, _) => tabs.AddTabPage(5);
        tabs.SelectIndex = 0;
        tabs.AddTabPage(1);
        Assert.Equal(("X----", "TabBtn_4", "TabPage_4"), (PageStates(), tabs.TabBtns[4].Host.Name, tabs.TabPages[4].Host.Name));
        tabs.TabBtns[3].Press();
        tabs.SetActivePage(2, 7);
        tabs.SetActivePage(5, 7);
        Assert.Equal(("--X--", "0/0 3/0 2/7"), (PageStates(), string.Join(' ', clicks)));
        tabs.AddPageContent(new SceneObject("content"), 1, 30);
        Assert.Equal((1, 30), (tabs.TabPages[1].Transform.ChildCount, tabs.TabPages[1].depth));
        tabs.ClearPages();
        Assert.Equal((2, 2, 0), (tabs.TabBtns.Count, tabs.TabPages.Count, tabs.TabPages[1].Transform.ChildCount));
        tabs.BeforeTabBtnClick = (_, e) => clicks.Add("before " + e.Index);
        Click(120, 0);
        Assert.Equal(("before 1", "--"), (clicks[^1], PageStates()));
    }

    [Fact]
    public void Page_marks_scroll_to_full_pages_within_the_list()
    {
        var marks = new SceneObject("marks", Top).AddComponent(new GScrollBarPageList { ItemCount = 10 });
        Assert.Equal([0, 1 / 7f, 4 / 7f, 1], Enumerable.Range(0, marks.PageCount).Select(page =>
        {
            marks.GotoPage(page);
            return marks.scrollValue;
        }));
        marks.ItemCount = 0;
        Assert.Equal((1, 0), (marks.PageCount, marks.Page));
    }

    [Fact]
    public void Tab_change_can_be_rejected()
    {
        var tabRow = new SceneObject("strip", Top);
        for (var i = 0; i < 3; i++)
            AddButton(tabRow, i * 120).TagIndex = 2 - i;
        var tabs = tabRow.AddComponent<UITab>();
        var clicks = new List<int>();
        tabs.TabClick += (_, index) => clicks.Add(index);
        Step();
        tabs.TabIndex = 2;
        Click(120, 0);
        tabs.PreChangeTabCallback = static (_, e) => e.ID != 0;
        Click(240, 0);
        Assert.Equal((1, true, false), (tabs.TabIndex, tabs[1]!.Pressed, tabs[0]!.Pressed));
        tabs.TabIndex = 9;
        Assert.Equal((1, "2 1 9"), (tabs.TabIndex, string.Join(' ', clicks)));
        Assert.DoesNotContain(tabs.tabBtns, static button => button.Pressed);
    }
}
