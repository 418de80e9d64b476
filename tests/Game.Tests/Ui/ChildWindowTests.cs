/*
 * Registers windows with the static WindowManage and checks the depth and Z that it gives them,
 * what closing does, and the sound flag and modal background that depend on windows. The list of
 * windows is shared by the whole process, so a test that compares exact depths has to empty it
 * first.
 */
using System.Numerics;
using Xunit;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Depths, closing and backgrounds of child windows.</summary>
public sealed class ChildWindowTests : ControlTestBase
{
    /// <summary>
    /// The panel is added before AddWindows, as the window manager gives it a depth and
    /// DepthsAndOffsets reads it without a null check.
    /// </summary>
    private GChildWindow CreateWindow(bool isModal = false)
    {
        var window = new SceneObject("window", Top);
        window.AddComponent<UIPanel>();
        var childWindow = window.AddComponent<GChildWindow>();
        WindowManage.AddWindows(childWindow, isModal);
        return childWindow;
    }

    /// <summary>
    /// Gives "depth/Z" for each registered window in list order, for example "20/0 50/-1100".
    /// </summary>
    private static string DepthsAndOffsets => string.Join(' ', WindowManage.windowList.Select(static entry =>
        $"{entry.WindowObj.GetComponent<UIPanel>()!.depth}/{entry.WindowObj.Transform.LocalPosition.Z}"));

    [Fact]
    public void New_window_is_in_front_of_the_others()
    {
        WindowManage.ClearAll();
        GChildWindow[] windows = [CreateWindow(isModal: true), CreateWindow(), CreateWindow(isModal: true), CreateWindow()];
        // Depth grows by 30 per window. Z moves by -1100 only after a modal window: the second and
        // third share -1100, and the fourth, which follows the modal third, gets -2200.
        Assert.Equal("20/0 50/-1100 80/-1100 110/-2200", DepthsAndOffsets);
        windows[0].NotifyClose(3);
        Assert.Equal((3, true, "50/-1100 80/-1100 110/-2200"), (windows[0].MessageBoxReturn, windows[0].Visibility, DepthsAndOffsets));
        WindowManage.Sort();
        // Sort numbers the depths from 20 again but leaves Z as it was.
        Assert.Equal("20/-1100 50/-1100 80/-2200", DepthsAndOffsets);
        // The handler's result decides about hiding: false leaves the window visible, true hides
        // it.
        windows[1].ChildWindowClose = static (_, _) => false;
        windows[1].NotifyClose(1);
        windows[2].ChildWindowClose = static (_, _) => true;
        windows[2].NotifyClose(1);
        Assert.Equal((true, false), (windows[1].Visibility, windows[2].Visibility));
        EngineObject.DestroyNow(windows[3].Host);
        Assert.False(WindowManage.IsHaveWindow());
    }

    [Fact]
    public void World_stays_quiet_until_the_last_window_that_requires_it_closes()
    {
        GChildWindow[] windows = [CreateWindow(), CreateWindow()];
        foreach (var window in windows) window.ControllSceneCamera = true;
        // Pairs each window with the flag expected after its destruction: still quiet after the
        // first, no longer after the second.
        foreach (var (window, isQuiet) in windows.Zip([true, false]))
        {
            EngineObject.DestroyNow(window.Host);
            Assert.Equal(isQuiet, KyAudioManager.Instance.AudioMixer.UIWindowOpen);
        }
    }

    [Fact]
    public void Modal_background_regains_its_opacity_when_the_modal_type_changes_back()
    {
        var background = new SceneObject("ground", Top).AddComponent(new UISprite { alpha = 0.8f });
        var window = new SceneObject("window", Top)
            .AddComponent(new GChildWindow { ModalBak = background.Host, ModalBakSprite = background });
        window.ModalType = ChildWindowModalType.TransluceNew;
        Assert.Equal(0.1f, background.alpha);
        window.ModalType = ChildWindowModalType.Translucent;
        // 0.8 is the opacity the sprite was created with, before the other type lowered it to 0.1.
        Assert.Equal(0.8f, background.alpha);
    }
}
