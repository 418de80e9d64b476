using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Panels come, cover each other and go, and nothing of them is left.</summary>
public sealed class PanelTests : PanelStage
{
    private const int Full = UIData.UI_MASK_FULLSCREEN, Cache = UIData.UI_MASK_CACHE, Single = UIData.UI_MASK_SINGLE,
        Blur = UIData.UI_MASK_BlurBak, Plain = UIData.UI_MASK_HIDE_BACKGROUND;

    [Fact]
    public void A_panel_gets_its_arguments_and_hears_both_buses_until_it_closes()
    {
        Add(First);
        Manager.OpenUI(First, "a", 5);
        Tell();
        Manager.CloseUIById(First);
        Tell();
        Assert.Equal(["enter a,5", "command", "event", "exit"], TestPanel.Said);

        static void Tell()
        {
            NotificationCenter.Instance.Execute(7, new SVSocketConnectEventArgs());
            UIEventCenter.Instance.Execute(EventType.GoodsHint);
        }
    }

    [Theory]
    [InlineData(0, "enter 1,enter 2", 2)]
    [InlineData(Single, "enter 1", 1)]
    [InlineData(Cache | Single, "enter 1", 1)]
    public void A_second_opening_gives_another_panel_or_the_same(int mask, string said, int count)
    {
        Add(First, mask);
        Manager.OpenUI(First, 1);
        Manager.OpenUI(First, 2);
        Assert.Equal((said, count), (string.Join(',', TestPanel.Said), Manager.AllPanels.Count));
    }

    [Fact]
    public void A_kept_panel_comes_back_on_top_with_new_arguments()
    {
        Add(First, Cache);
        Add(Second);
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
        Assert.Equal(["enter 1", "enter ", "exit", "enter 2"], TestPanel.Said);
    }

    /// <summary>One of them is always open, so that no window begins at the bottom again.</summary>
    [Fact]
    public void However_often_two_windows_take_turns_they_stay_below_the_tips()
    {
        Add(First);
        Add(Second);
        Manager.OpenUI(First);
        for (var turn = 0; turn < 50; turn++)
        {
            var (next, last) = turn % 2 == 0 ? (Second, First) : (First, Second);
            Manager.OpenUI(next);
            Assert.True(Manager.IsDepthTop(next));
            Assert.InRange(Manager.GetIPanelByUIDefine(next)!.GetDepth(), Manager.GetIPanelByUIDefine(last)!.GetDepth() + 1, 1399);
            Manager.CloseUIById(last);
        }
    }

    /// <summary>Each new one also comes nearer to the eye.</summary>
    [Fact]
    public void However_many_windows_have_come_before_the_upper_layer_has_click_and_key()
    {
        Add(First);
        Add(Second);
        Add(Third).layer = UILayer.Top;
        Manager.OpenUI(First);
        Manager.OpenUI(Third);
        for (var turn = 0; turn < 7; turn++)
        {
            Manager.OpenUI(turn % 2 == 0 ? Second : First);
            Manager.CloseUIById(turn % 2 == 0 ? First : Second);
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
    public void A_panel_that_fills_the_screen_hides_those_below_and_the_scene_until_it_closes()
    {
        Add(First);
        Add(Second, Full);
        Add(Third, Full | Plain);
        Manager.OpenUI(First);
        Manager.OpenUI(Second);
        Assert.Equal(("BackPack(hidden) VipPart", false), (Open, Global.MainCamera!.Enabled));
        Manager.CloseUIById(Second);
        Assert.Equal(("BackPack", true), (Open, Global.MainCamera.Enabled));
        Manager.OpenUI(Third);
        Assert.Equal(("BackPack(hidden) FriendsPart", true), (Open, Global.MainCamera.Enabled));
    }

    /// <summary>A cut-scene or a window holds the scene, whatever panels come and go meanwhile.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(Full)]
    [InlineData(Blur)]
    public void Who_holds_the_scene_keeps_it(int mask)
    {
        Add(First, mask);
        Add(Second);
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
        // Another one that closes changes nothing.
        Manager.CloseUIById(Second);
        Assert.Equal(mask == 0, Global.MainCamera.Enabled);
        Manager.CloseUIById(First);
        Assert.True(Global.MainCamera.Enabled);
    }

    /// <summary>First is small, Second and Third fill the screen. "+1" opens one, "-1" closes it, "(" hides all but Third and ")" shows them again, "f" is
    /// a film and "e" its end.</summary>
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
    public void Whatever_comes_and_goes_the_player_sees_what_nobody_covers(string deeds, string open, bool isSceneDrawn)
    {
        Add(First);
        Add(Second, Full);
        Add(Third, Full);
        foreach (var deed in deeds.Split(' '))
        {
            if (deed is ['+', var opened]) Manager.OpenUI(Panel(opened));
            else if (deed is ['-', var closed]) Manager.CloseUIById(Panel(closed));
            else if (deed is "(" or ")") Manager.HideOther(Third, deed == ")");
            else if (deed == "!") Manager.DestroyAll();
            else Manager.Suppression.Set(this, SuppressedParts.View | SuppressedParts.Cutscene, deed == "f");
            Step();
        }
        Assert.Equal((open, isSceneDrawn), (Open, Global.MainCamera!.Enabled));

        static UIDefine Panel(char number) => number switch { '1' => First, '2' => Second, _ => Third };
    }

    /// <summary>Windows of scripts have places of their own, above it.</summary>
    [Fact]
    public void The_home_screen_lies_below_every_window()
    {
        Add(UIDefine.eHomeUI, Full | Plain);
        Add(First);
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
    public void Escape_passes_panels_that_nobody_sees()
    {
        Add(First);
        Add(Second, Plain).layer = UILayer.Top;
        Manager.OpenUI(First);
        Manager.OpenUI(Second);
        Step(30);
        Manager.HideOther(Second, false);
        Keys(Key.Escape);
        Step(3);
        Assert.Equal("BackPack(hidden) VipPart", Open);
        Manager.HideOther(Second, true);
        Keys(Key.Escape);
        Step(3);
        Assert.Equal("VipPart", Open);
    }

    /// <summary>As behind the picture of a land that is loaded.</summary>
    [Fact]
    public void No_key_reaches_what_comes_up_behind_a_panel_that_fills_the_screen()
    {
        Add(First);
        Add(Second, Full).layer = UILayer.Top;
        Manager.OpenUI(Second);
        Manager.OpenUI(First);
        Step(30);
        Keys(Key.Escape);
        Step(3);
        Assert.Equal("VipPart BackPack", Open);
    }

    [Fact]
    public void A_click_beside_a_panel_closes_it_and_one_on_it_does_not()
    {
        Add(First);
        Manager.OpenUI(First);
        Step(30);
        Click(10, 10);
        Assert.Equal("BackPack", Open);
        Click(300, 200);
        Assert.Equal("", Open);
    }

    [Fact]
    public void A_blurred_picture_stands_in_for_the_scene_while_the_panel_is_open()
    {
        Add(First, Blur);
        Manager.OpenUI(First);
        Assert.Equal(("", true), (Open, Manager.UIIsOpen(First)));
        Step();
        Assert.Equal(("BackPack", 1, false), (Open, Manager.mGrabRefCount, Global.MainCamera!.Enabled));
        Manager.CloseUIById(First);
        Assert.Equal((0, true), (Manager.mGrabRefCount, Global.MainCamera.Enabled));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(Cache)]
    [InlineData(Full)]
    [InlineData(Blur)]
    public void Opened_and_closed_a_hundred_times_a_panel_leaves_nothing(int mask)
    {
        Add(First, mask);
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
    public void A_panel_may_get_another_blurred_picture()
    {
        Add(First);
        Manager.OpenUI(First);
        var panel = (BasePanel)Manager.AllPanels[0];
        for (var i = 0; i < 2; i++)
        {
            panel.SetBlurBak(Manager.GetBlurUIBackground(null), panel.GetWindowPanel()!.Host);
            Assert.True(panel.IsBlurBak());
        }
    }

    [Fact]
    public void Scripts_replace_registrations_while_the_panels_are_open()
    {
        Add(First);
        Manager.OpenUI(First);
        Add(First);
        Assert.True(Manager.UIIsOpen(First));
        Add(First).layer = UILayer.Top;
        Manager.CloseUIById(First);
        Assert.Equal(("", false), (Open, Manager.UIIsOpen(First)));

        // One that is still on its way is called back too.
        Add(First, Blur);
        Manager.OpenUI(First);
        Add(First, Blur);
        Manager.CloseUIById(First);
        Step(3);
        Assert.Equal(("", 0), (Open, Manager.mGrabRefCount));
    }

    [Fact]
    public void Panels_are_called_by_their_class_and_opened_when_they_are_closed()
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
