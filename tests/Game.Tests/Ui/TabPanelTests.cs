using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>A panel with tabs: each content is loaded once, entered when its tab is selected, and exited when another one is.</summary>
public sealed class TabPanelTests : PanelTestBase
{
    [Fact]
    public void Selecting_a_tab_enters_its_content_and_exits_the_last()
    {
        Pack("UI/uiresources/prefabs/ui.awb",
            [("Assets/UIResources/Prefabs/UI/BaseTabItem.prefab", "<Object name='Tab'><BaseTabItem/></Object>")]);
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("OtherPanel"), Template("TabbedPanel")]);
        Register(First, template: "TabbedPanel");
        for (var round = 0; round < 2; round++)
        {
            TestPanel.Calls.Clear();
            Manager.OpenUI(First);
            Step(3);
            var panel = (TabbedPanel)Manager.AllPanels.Single();
            Assert.Equal((-1, 2), (panel.currentIndex, panel.tabs.Count));
            foreach (var tab in new[] { 0, 0, 1, 0 })
                panel.OnClickTap(null, new DPSelectedItemEventArgs { Index = tab });
            Assert.Equal("enter a|exit|enter b|exit|enter a", string.Join('|', TestPanel.Calls));
            Assert.Equal((1, 1), (panel.PanelContents[0].ChildCount, panel.PanelContents[1].ChildCount));
            Assert.True(panel.ExecuteTabPanel<TestPanel>(static _ => TestPanel.Calls.Add("current")));
            Assert.False(panel.ExecuteTabPanel<OtherPanel>(static _ => TestPanel.Calls.Add("other")));
            Manager.CloseUIById(First);
            Step(3);
            Assert.Equal(["current", "exit"], TestPanel.Calls[^2..]);
        }
    }

    [Fact]
    public void Tab_selected_during_initialization_is_loaded_once()
    {
        Pack("UI/uiresources/prefabs/ui.awb",
            [("Assets/UIResources/Prefabs/UI/BaseTabItem.prefab", "<Object name='Tab'><BaseTabItem/></Object>")]);
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("OtherPanel"), Template("EarlySelectionPanel")]);
        Register(First, UIData.UI_MASK_CACHE, template: "EarlySelectionPanel");
        for (var round = 0; round < 2; round++)
        {
            Manager.OpenUI(First);
            Step(3);
            var panel = (EarlySelectionPanel)Manager.AllPanels.Single();
            panel.SelectItem(0, []);
            Assert.Equal(1, panel.PanelContents[0].ChildCount);
            Manager.CloseUIById(First);
            Step(3);
        }
        Manager.DestroyAll();
        Step(2);
    }
}

public class EarlySelectionPanel : TabbedPanel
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
