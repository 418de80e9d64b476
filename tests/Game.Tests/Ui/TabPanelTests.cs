using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>A panel with tabs: each content is loaded once, entered whenever its tab is chosen, and left with it.</summary>
public sealed class TabPanelTests : PanelStage
{
    [Fact]
    public void Tabs_enter_and_leave_their_contents()
    {
        Pack("UI/uiresources/prefabs/ui.awb",
            [("Assets/UIResources/Prefabs/UI/BaseTabItem.prefab", "<Object name='Tab'><BaseTabItem/></Object>")]);
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("OtherPanel"), Template("TabbedPanel")]);
        Add(First, template: "TabbedPanel");
        for (var round = 0; round < 2; round++)
        {
            TestPanel.Said.Clear();
            Manager.OpenUI(First);
            Step(3);
            var panel = (TabbedPanel)Manager.AllPanels.Single();
            Assert.Equal((-1, 2), (panel.currentIndex, panel.tabs.Count));
            foreach (var tab in new[] { 0, 0, 1, 0 })
                panel.OnClickTap(null, new DPSelectedItemEventArgs { Index = tab });
            Assert.Equal("enter a|exit|enter b|exit|enter a", string.Join('|', TestPanel.Said));
            Assert.Equal((1, 1), (panel.PanelContents[0].ChildCount, panel.PanelContents[1].ChildCount));
            Assert.True(panel.ExecuteTabPanel<TestPanel>(static _ => TestPanel.Said.Add("here")));
            Assert.False(panel.ExecuteTabPanel<OtherPanel>(static _ => TestPanel.Said.Add("there")));
            Manager.CloseUIById(First);
            Step(3);
            Assert.Equal(["here", "exit"], TestPanel.Said[^2..]);
        }
    }

    [Fact]
    public void A_page_that_was_chosen_while_its_kept_panel_was_built_is_there_once()
    {
        Pack("UI/uiresources/prefabs/ui.awb",
            [("Assets/UIResources/Prefabs/UI/BaseTabItem.prefab", "<Object name='Tab'><BaseTabItem/></Object>")]);
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("OtherPanel"), Template("EarlyTabs")]);
        Add(First, UIData.UI_MASK_CACHE, template: "EarlyTabs");
        for (var round = 0; round < 2; round++)
        {
            Manager.OpenUI(First);
            Step(3);
            var panel = (EarlyTabs)Manager.AllPanels.Single();
            panel.SelectItem(0, []);
            Assert.Equal(1, panel.PanelContents[0].ChildCount);
            Manager.CloseUIById(First);
            Step(3);
        }
        Manager.DestroyAll();
        Step(2);
    }
}

public class EarlyTabs : TabbedPanel
{
    protected override void InitializeComponent()
    {
        base.OnEnter([]);
        SelectItem(0, []);
    }

    public override void OnEnter(object?[] args)
    {
    }
}

public class TabbedPanel : DefaultTabPanel<BaseTabItem, ContentData>
{
    public override void OnEnter(object?[] args) => InitTabData(new ItemData(typeof(BaseTabItem)),
        [new ContentData("Test", typeof(TestPanel), ["a"]), new ContentData("Test", typeof(OtherPanel), ["b"])], Transform, Transform);
}
