using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Opening, covering and closing of panels, and the release of their resources.</summary>
public sealed class PanelTests : PanelTestBase
{
    private const int Full = UIData.UI_MASK_FULLSCREEN, Cache = UIData.UI_MASK_CACHE, Single = UIData.UI_MASK_SINGLE,
        Blur = UIData.UI_MASK_BlurBak, Plain = UIData.UI_MASK_HIDE_BACKGROUND;

    [Fact]
    public void Panel_gets_its_arguments_and_events_until_it_closes()
    {
        Register(First);
        Manager.OpenUI(First, "a", 5);
        SendEvents();
        Manager.CloseUIById(First);
        SendEvents();
        Assert.Equal(["enter a,5", "command", "event", "exit"], TestPanel.Calls);

        static void SendEvents()
        {
            NotificationCenter.Instance.Execute(7, new SVSocketConnectEventArgs());
            UIEventCenter.Instance.Execute(EventType.GoodsHint);
        }
    }

    [Theory]
    [InlineData(0, "enter 1,enter 2", 2)]
    [InlineData(Single, "enter 1", 1)]
    [InlineData(Cache | Single, "enter 1", 1)]
    public void Panel_opened_twice_is_reused_if_single(int mask, string calls, int count)
    {
        Register(First, mask);
        Manager.OpenUI(First, 1);
        Manager.OpenUI(First, 2);
        Assert.Equal((calls, count), (string.Join(',', TestPanel.Calls), Manager.AllPanels.Count));
    }

    [Fact]
    public void Cached_panel_reopens_on_top_with_new_arguments()
    {
        Register(First, Cache);
        Register(Second);
        Manager.OpenUI(First, 1);
        Manager.OpenUI(Second);
        var panel = Manager.AllPanels[0];
        var other = Manager.AllPanels[1];
        Assert.Equal((501, 601), (panel.GetDepth(), other.GetDepth()));
        Manager.CloseUIById(First);
        Manager.OpenUI(First, 2);
        Assert.Same(panel, Manager.GetIPanelByUIDefine(First));
        Assert.True(panel.GetDepth() > other.GetDepth());
        Assert.True(Manager.IsDepthTop(First));
        Assert.Equal(["enter 1", "enter ", "exit", "enter 2"], TestPanel.Calls);
    }

    /// <summary>One panel is always open, so the depths are not reset.</summary>
    [Fact]
    public void Depths_of_alternating_panels_stay_below_the_tips()
    {
        Register(First);
        Register(Second);
        Manager.OpenUI(First);
        for (var round = 0; round < 50; round++)
        {
            var (next, last) = round % 2 == 0 ? (Second, First) : (First, Second);
            Manager.OpenUI(next);
            Assert.True(Manager.IsDepthTop(next));
            Assert.InRange(Manager.GetIPanelByUIDefine(next)!.GetDepth(), Manager.GetIPanelByUIDefine(last)!.GetDepth() + 1, 1399);
            Manager.CloseUIById(last);
        }
    }

    /// <summary>Each new panel is closer to the camera than the last one, so after many panels one could get in front of the upper
    /// layer.</summary>
    [Fact]
    public void Upper_layer_gets_clicks_and_keys_after_many_panels()
    {
        Register(First);
        Register(Second);
        Register(Third).layer = UILayer.Top;
        Manager.OpenUI(First);
        Manager.OpenUI(Third);
        for (var round = 0; round < 7; round++)
        {
            Manager.OpenUI(round % 2 == 0 ? Second : First);
            Manager.CloseUIById(round % 2 == 0 ? First : Second);
        }
        Step(90);
        var top = Manager.GetIPanelByUIDefine(Third)!;
        Assert.True(UIPointer.ObjectAt(new(Screen.WindowWidth / 2f,
            Screen.WindowHeight / 2f))!.Transform.IsBelow(top.GetWindowPanel()!.Transform));
        Keys(Key.Escape);
        Step(3);
        Assert.DoesNotContain(top, Manager.AllPanels);
        Assert.Single(Manager.AllPanels);
    }

    [Fact]
    public void Fullscreen_panel_hides_lower_panels_and_the_scene()
    {
        Register(First);
        Register(Second, Full);
        Register(Third, Full | Plain);
        Manager.OpenUI(First);
        Manager.OpenUI(Second);
        Assert.Equal(("BackPack(hidden) VipPart", false), (OpenPanels, Global.MainCamera!.Enabled));
        Manager.CloseUIById(Second);
        Assert.Equal(("BackPack", true), (OpenPanels, Global.MainCamera.Enabled));
        Manager.OpenUI(Third);
        Assert.Equal(("BackPack(hidden) FriendsPart", true), (OpenPanels, Global.MainCamera.Enabled));
    }

    /// <summary>A cutscene or a window hides the scene, whatever panels open and close meanwhile.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(Full)]
    [InlineData(Blur)]
    public void Suppressed_scene_stays_hidden_while_panels_open_and_close(int mask)
    {
        Register(First, mask);
        Register(Second);
        Manager.Suppression.Suppress(this, SuppressedParts.Scene);
        Manager.OpenUI(First);
        Manager.OpenUI(Second);
        Step();
        Manager.CloseUIById(First);
        Assert.False(Global.MainCamera!.Enabled);
        Manager.OpenUI(First);
        Step();
        Manager.Suppression.Release(this);
        Assert.Equal(mask == 0, Global.MainCamera.Enabled);
        // Closing another panel does not show or hide the scene.
        Manager.CloseUIById(Second);
        Assert.Equal(mask == 0, Global.MainCamera.Enabled);
        Manager.CloseUIById(First);
        Assert.True(Global.MainCamera.Enabled);
    }

    /// <summary>First is small, Second and Third fill the screen. "+1" opens First and "-1" closes it. "(" hides all panels but Third, ")"
    /// shows them again. "f" starts a cutscene, "e" ends it. "!" destroys all panels.</summary>
    [Theory]
    [InlineData("+1 +2 +3 -2", "BackPack(hidden) FriendsPart", false)]
    [InlineData("+1 +2 +3 -2 -3", "BackPack", true)]
    [InlineData("+2 +1 +3 -3", "VipPart BackPack", false)]
    [InlineData("+1 +3 ( -3 )", "BackPack", true)]
    [InlineData("+1 ( +2 ) -2", "BackPack", true)]
    [InlineData("+1 f ( e", "BackPack(hidden)", true)]
    [InlineData("+1 f ( )", "BackPack(hidden)", false)]
    [InlineData("+1 f ( ) e", "BackPack", true)]
    [InlineData("+1 f +2 e", "BackPack(hidden) VipPart", false)]
    [InlineData("+1 ( f !", "", true)]
    [InlineData("+1 f ( ! +1", "BackPack", true)]
    public void Only_uncovered_panels_are_visible(string steps, string open, bool isSceneDrawn)
    {
        Register(First);
        Register(Second, Full);
        Register(Third, Full);
        foreach (var step in steps.Split(' '))
        {
            if (step is ['+', var opened]) Manager.OpenUI(Panel(opened));
            else if (step is ['-', var closed]) Manager.CloseUIById(Panel(closed));
            else if (step is "(" or ")") Manager.HideOther(Third, step == ")");
            else if (step == "!") Manager.DestroyAll();
            else Manager.Suppression.Set(this, SuppressedParts.View | SuppressedParts.Cutscene, step == "f");
            Step();
        }
        Assert.Equal((open, isSceneDrawn), (OpenPanels, Global.MainCamera!.Enabled));

        static UIDefine Panel(char number) => number switch { '1' => First, '2' => Second, _ => Third };
    }

    /// <summary>Windows of scripts must also be above the home screen.</summary>
    [Fact]
    public void Home_screen_is_below_all_windows()
    {
        Register(UIDefine.eHomeUI, Full | Plain);
        Register(First);
        Manager.OpenUI(First);
        Manager.OpenUI(UIDefine.eHomeUI);
        var window = new SceneObject("window", Root.Host).AddComponent<UIPanel>();
        WindowManage.AddWindows(window.Host.AddComponent<GChildWindow>(), isModel: true);
        var home = Manager.GetIPanelByUIDefine(UIDefine.eHomeUI)!;
        Assert.True(home.GetDepth() < window.depth);
        Assert.False(Manager.IsDepthTop(home));
        Assert.Equal(501, Manager.GetIPanelByUIDefine(First)!.GetDepth());
    }

    [Fact]
    public void Escape_does_not_close_hidden_panels()
    {
        Register(First);
        Register(Second, Plain).layer = UILayer.Top;
        Manager.OpenUI(First);
        Manager.OpenUI(Second);
        Step(30);
        Manager.HideOther(Second, false);
        Keys(Key.Escape);
        Step(3);
        Assert.Equal("BackPack(hidden) VipPart", OpenPanels);
        Manager.HideOther(Second, true);
        Keys(Key.Escape);
        Step(3);
        Assert.Equal("VipPart", OpenPanels);
    }

    /// <summary>A panel may open behind the loading screen of a map.</summary>
    [Fact]
    public void Panel_opened_behind_a_fullscreen_panel_gets_no_keys()
    {
        Register(First);
        Register(Second, Full).layer = UILayer.Top;
        Manager.OpenUI(Second);
        Manager.OpenUI(First);
        Step(30);
        Keys(Key.Escape);
        Step(3);
        Assert.Equal("VipPart BackPack", OpenPanels);
    }

    [Fact]
    public void Only_a_click_outside_a_panel_closes_it()
    {
        Register(First);
        Manager.OpenUI(First);
        Step(30);
        Click(10, 10);
        Assert.Equal("BackPack", OpenPanels);
        Click(300, 200);
        Assert.Equal("", OpenPanels);
    }

    [Fact]
    public void Blurred_screenshot_replaces_the_scene_while_the_panel_is_open()
    {
        Register(First, Blur);
        Manager.OpenUI(First);
        Assert.Equal(("", true), (OpenPanels, Manager.UIIsOpen(First)));
        Step();
        Assert.Equal(("BackPack", 1, false), (OpenPanels, Manager.mGrabRefCount, Global.MainCamera!.Enabled));
        Manager.CloseUIById(First);
        Assert.Equal((0, true), (Manager.mGrabRefCount, Global.MainCamera.Enabled));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(Cache)]
    [InlineData(Full)]
    [InlineData(Blur)]
    public void Panel_opened_and_closed_repeatedly_leaks_nothing(int mask)
    {
        Register(First, mask);
        OpenAndClose(3);
        var before = Count();
        OpenAndClose(100);
        Assert.Equal(before, Count());

        static void OpenAndClose(int times)
        {
            for (var i = 0; i < times; i++)
            {
                Manager.OpenUI(First, "parts");
                Step(2);
                ((BasePanel)Manager.AllPanels[0]).Close();
                Step();
            }
            Step(2);
        }

        static (int, int, int, int) Count() => (SceneObject.FindAll<Component>(includeInactive: true).Count, Manager.mGrabRefCount,
            GameLoader.Instance.LoadedCount, GameLoader.Instance.Assets.OpenBundles.Count);
    }

    [Fact]
    public void Blurred_background_can_be_replaced()
    {
        Register(First);
        Manager.OpenUI(First);
        var panel = (BasePanel)Manager.AllPanels[0];
        for (var i = 0; i < 2; i++)
        {
            panel.SetBlurBak(Manager.GetBlurUIBackground(null), panel.GetWindowPanel()!.Host);
            Assert.True(panel.IsBlurBak());
        }
    }

    [Fact]
    public void Panel_can_be_registered_again_while_open()
    {
        Register(First);
        Manager.OpenUI(First);
        Register(First);
        Assert.True(Manager.UIIsOpen(First));
        Register(First).layer = UILayer.Top;
        Manager.CloseUIById(First);
        Assert.Equal(("", false), (OpenPanels, Manager.UIIsOpen(First)));

        // A panel that is still opening can be closed too.
        Register(First, Blur);
        Manager.OpenUI(First);
        Register(First, Blur);
        Manager.CloseUIById(First);
        Step(3);
        Assert.Equal(("", 0), (OpenPanels, Manager.mGrabRefCount));
    }

    [Fact]
    public void Execute_finds_a_panel_by_class_and_opens_it_if_closed()
    {
        Manager.Setting.Add((int)First, new UIData("Test", typeof(OtherPanel), typeof(DefaultLogic), 0));
        Assert.False(Manager.TryGetUI<OtherPanel>(out _));
        OtherPanel? called = null;
        Assert.False(Manager.Execute<OtherPanel>(panel => called = panel));
        Assert.True(Manager.Execute<OtherPanel>(panel => called = panel, openIfClosed: true));
        Assert.True(Manager.TryGetUI<OtherPanel>(out var open));
        Assert.Same(open, called);
        Assert.Throws<InvalidOperationException>(() => Manager.Execute<TestPanel>(null));
    }
}
