using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Rows of tabs, with pages and without.</summary>
public sealed class TabTests : ControlStage
{
    private GButton Button(SceneObject parent, float x)
    {
        var thing = Place(x);
        thing.Transform.SetParent(parent.Transform, keepWorld: false);
        return thing.AddComponent(new GButton { Label = Label(thing), normalSprite = "off", pressedSprite = "on" });
    }

    [Fact]
    public void A_tab_leads_to_its_page()
    {
        var said = new List<string>();
        var thing = new SceneObject("tabs", Top);
        thing.SetActive(false);
        var tabs = new GTabControl { startedPageIdx = 1, OnTabBtnClick = (_, e) => said.Add($"{e.Index}/{e.Level}") };
        for (var i = 0; i < 2; i++)
        {
            tabs.TabBtns.Add(Button(thing, i * 120));
            tabs.TabPages.Add(new SceneObject("page", thing).AddComponent<UIPanel>());
        }
        thing.AddComponent(tabs);
        thing.SetActive(true);
        string Shown() => string.Concat(tabs.TabBtns.Zip(tabs.TabPages,
            static (button, page) => (button.Pressed, page.Host.ActiveSelf) switch
        {
            (true, true) => 'X',
            (false, false) => '-',
            _ => '?',
        }));
        Assert.Equal(("-X", 0), (Shown(), said.Count));
        Step();
        Click(0, 0);
        Assert.Equal("X-", Shown());
        tabs.SelectionChanged = (_, _) => tabs.AddTabPage(5);
        tabs.SelectIndex = 0;
        tabs.AddTabPage(1);
        Assert.Equal(("X----", "TabBtn_4", "TabPage_4"), (Shown(), tabs.TabBtns[4].Host.Name, tabs.TabPages[4].Host.Name));
        tabs.TabBtns[3].Press();
        tabs.SetActivePage(2, 7);
        tabs.SetActivePage(5, 7);
        Assert.Equal(("--X--", "0/0 3/0 2/7"), (Shown(), string.Join(' ', said)));
        tabs.AddPageContent(new SceneObject("content"), 1, 30);
        Assert.Equal((1, 30), (tabs.TabPages[1].Transform.ChildCount, tabs.TabPages[1].depth));
        tabs.ClearPages();
        Assert.Equal((2, 2, 0), (tabs.TabBtns.Count, tabs.TabPages.Count, tabs.TabPages[1].Transform.ChildCount));
        tabs.BeforeTabBtnClick = (_, e) => said.Add("asked " + e.Index);
        Click(120, 0);
        Assert.Equal(("asked 1", "--"), (said[^1], Shown()));
    }

    [Fact]
    public void Marks_lead_to_full_pages_and_never_beyond_the_list()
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
    public void A_strip_asks_before_it_changes()
    {
        var strip = new SceneObject("strip", Top);
        for (var i = 0; i < 3; i++)
            Button(strip, i * 120).TagIndex = 2 - i;
        var tabs = strip.AddComponent<UITab>();
        var said = new List<int>();
        tabs.TabClick += (_, index) => said.Add(index);
        Step();
        tabs.TabIndex = 2;
        Click(120, 0);
        tabs.PreChangeTabCallback = static (_, e) => e.ID != 0;
        Click(240, 0);
        Assert.Equal((1, true, false), (tabs.TabIndex, tabs[1]!.Pressed, tabs[0]!.Pressed));
        tabs.TabIndex = 9;
        Assert.Equal((1, "2 1 9"), (tabs.TabIndex, string.Join(' ', said)));
        Assert.DoesNotContain(tabs.tabBtns, static button => button.Pressed);
    }
}
