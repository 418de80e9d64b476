using System.Numerics;
using Xunit;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Windows within a screen: each lies before the last, and says how it was closed.</summary>
public sealed class ChildWindowTests : ControlStage
{
    private GChildWindow Window(bool isModal = false)
    {
        var window = new SceneObject("window", Top);
        window.AddComponent<UIPanel>();
        var made = window.AddComponent<GChildWindow>();
        WindowManage.AddWindows(made, isModal);
        return made;
    }

    private static string Places => string.Join(' ', WindowManage.windowList.Select(static entry =>
        $"{entry.WindowObj.GetComponent<UIPanel>()!.depth}/{entry.WindowObj.Transform.LocalPosition.Z}"));

    [Fact]
    public void Windows_lie_before_each_other()
    {
        WindowManage.ClearAll();
        GChildWindow[] windows = [Window(isModal: true), Window(), Window(isModal: true), Window()];
        Assert.Equal("20/0 50/-1100 80/-1100 110/-2200", Places);
        windows[0].NotifyClose(3);
        Assert.Equal((3, true, "50/-1100 80/-1100 110/-2200"), (windows[0].MessageBoxReturn, windows[0].Visibility, Places));
        WindowManage.Sort();
        Assert.Equal("20/-1100 50/-1100 80/-2200", Places);
        windows[1].ChildWindowClose = static (_, _) => false;
        windows[1].NotifyClose(1);
        windows[2].ChildWindowClose = static (_, _) => true;
        windows[2].NotifyClose(1);
        Assert.Equal((true, false), (windows[1].Visibility, windows[2].Visibility));
        EngineObject.DestroyNow(windows[3].Host);
        Assert.False(WindowManage.IsHaveWindow());
    }

    [Fact]
    public void The_world_is_quiet_until_the_last_window_has_closed_that_wants_it_so()
    {
        GChildWindow[] windows = [Window(), Window()];
        foreach (var window in windows) window.ControllSceneCamera = true;
        foreach (var (window, isQuiet) in windows.Zip([true, false]))
        {
            EngineObject.DestroyNow(window.Host);
            Assert.Equal(isQuiet, KyAudioManager.Instance.AudioMixer.UIWindowOpen);
        }
    }

    [Fact]
    public void A_ground_that_was_nearly_clear_darkens_again()
    {
        var ground = new SceneObject("ground", Top).AddComponent(new UISprite { alpha = 0.8f });
        var window = new SceneObject("window", Top).AddComponent(new GChildWindow { ModalBak = ground.Host, ModalBakSprite = ground });
        window.ModalType = ChildWindowModalType.TransluceNew;
        Assert.Equal(0.1f, ground.alpha);
        window.ModalType = ChildWindowModalType.Translucent;
        Assert.Equal(0.8f, ground.alpha);
    }
}
