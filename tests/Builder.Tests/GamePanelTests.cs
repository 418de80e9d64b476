using System.Numerics;
using System.Runtime.CompilerServices;
using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Widgets;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The panels that belong to the program itself, each opened alone.</summary>
public sealed class GamePanelTests : IDisposable
{
    private const int OpenCount = 100;

    /// <summary>Panels that only show progress, or are empty until the characters are loaded.</summary>
    private static readonly UIDefine[] PanelsWithoutControls = [UIDefine.eUpdateGame, UIDefine.eCheckingUpdateGame, UIDefine.eLoadingGame,
        UIDefine.eRoleSelector];

    public GamePanelTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        Global.MainCamera = new SceneObject("camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        Step();
    }

    /// <summary>All registered panels that have a template and are destroyed when they close.</summary>
    public static TheoryData<UIDefine> Panels
    {
        get
        {
            var setting = new UIDataSetting();
            setting.AddGamePanels();
            return [.. setting.UIDatas.Where(static row => !row.Value.Has(UIData.UI_MASK_CACHE)
                    && File.Exists(Path.Combine(GamePackage.Content, "ui", row.Value.path["UIResources/Prefabs/UI/".Length..])))
                .Select(static row => (UIDefine)row.Key)];
        }
    }

    public void Dispose() => GameHost.End();

    [Theory]
    [MemberData(nameof(Panels))]
    public void Panel_opened_a_hundred_times_leaves_nothing_in_memory(UIDefine panel)
    {
        var backdrops = new HashSet<Texture>();
        OpenAndClose(panel, backdrops);
        var objects = CountObjects();
        var opened = Enumerable.Range(0, OpenCount).Select(_ => OpenAndClose(panel, backdrops)).ToList();
        Assert.Equal(objects, CountObjects());
        Assert.InRange(backdrops.Count, 0, 1);
        GameLoader.Instance.Assets.CloseUnused();
        Assert.Empty(GameLoader.Instance.Assets.OpenBundles);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // A pooled list may still refer to the last panel.
        Assert.InRange(opened.Count(static reference => reference.IsAlive), 0, 1);
    }

    [Theory]
    [MemberData(nameof(Panels))]
    public void Controls_of_a_panel_are_not_covered(UIDefine panel)
    {
        if (PanelsWithoutControls.Contains(panel))
            return;
        UIManager.Instance.OpenUI(panel);
        Step(60);
        CheckControls(UIManager.Instance.AllPanels[0].GetObj());
    }

    [Fact]
    public void Open_panel_follows_a_change_of_language()
    {
        UIManager.Instance.OpenUI(UIDefine.UserLogin);
        Step(2);
        Global.Language = "zh";
        Step(2);
        var texts = UIManager.Instance.AllPanels[0].GetObj().GetComponentsInChildren<UILabel>().Select(static label => label.text).ToList();
        Assert.Contains("记住账号", texts);
        Assert.DoesNotContain(texts, static text => text.Any(char.IsAsciiLetter));
    }

    [Theory]
    [InlineData(UIDefine.UserLogin, 0)]
    [InlineData(UIDefine.eSystemSettingPart, 151)]
    public void Hint_moves_away_from_a_window_in_the_middle(UIDefine panel, int expectedY)
    {
        Super.HintMainText("hint");
        Step(2);
        var hint = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Transform.GetChild(0);
        Assert.Equal(0, hint.LocalPosition.Y);
        UIManager.Instance.OpenUI(panel);
        Step(90);
        Assert.Equal(expectedY, hint.LocalPosition.Y, 0.5f);
    }

    /// <summary>Regression: trying both potions twice in turn showed four lines instead of two.</summary>
    [Fact]
    public void Visible_hint_is_not_repeated()
    {
        foreach (var hint in new[] { "life", "magic", "life", "magic" })
        {
            Super.HintMainText(hint);
            Step(35);
        }
        Assert.Equal(["life", "magic"], UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentsInChildren<UILabel>()
            .Select(static line => line.text).Order());
    }

    [Theory]
    [InlineData("Done")]
    [InlineData("The way to the lighthouse opens when all its lamps are lit")]
    public void Nameplates_are_hidden_behind_the_whole_text_of_a_hint(string text)
    {
        Super.HintMainText(text);
        Step(30);
        var label = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentInChildren<UILabel>()!;
        var end = label.Transform.TransformPoint(new Vector3(label.printedSize.X / 2, 0, 0));
        Assert.InRange(end.X, label.Transform.Position.X,
            label.GetComponentInParent<NameplateObstacle>()!.GetComponent<UIWidget>()!.worldCorners[2].X);
    }

    [Fact]
    public void Logout_removes_all_hints()
    {
        for (var i = 0; i < 6; i++) Super.HintMainText($"hint {i}");
        Step(40);
        Super.BackToLogin();
        Step(40);
        Assert.Empty(UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentsInChildren<UILabel>());
    }

    [Fact]
    public void Waiting_screen_can_be_skipped_after_15_seconds()
    {
        Super.ShowNetWaiting();
        var skip = MainGame._current!.btnSkip!;
        Step(14 * 60);
        Assert.False(skip.IsActiveAndEnabled);
        Step(2 * 60);
        skip.Press();
        Assert.False(Super.IsWaiting);
        Super.ShowNetWaiting();
        Step(2 * 60);
        Assert.False(MainGame._current.btnSkip!.IsActiveAndEnabled);
    }

    private static void CheckControls(SceneObject panel)
    {
        var controls = panel.GetComponentsInChildren<GButton>().Select(static button => button.Host)
            .Concat(panel.GetComponentsInChildren<UIToggle>().Select(static box => box.Host))
            .Where(static control => control.GetComponentInParent<UIPanel>()!.IsVisible(control.Transform.Position)).ToList();
        Assert.NotEmpty(controls);
        Assert.All(controls, static control =>
        {
            var pixel = Global.UICamera!.WorldToScreen(control.Transform.Position);
            Assert.Same(control, UIPointer.ObjectAt(new Vector2(pixel.X, pixel.Y)));
        });
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference OpenAndClose(UIDefine id, HashSet<Texture> backdrops)
    {
        UIManager.Instance.OpenUI(id);
        for (var i = 0; i < 10 && UIManager.Instance.GetIPanelByUIDefine(id) == null; i++)
            Step();
        var panel = UIManager.Instance.GetIPanelByUIDefine(id);
        Assert.NotNull(panel);
        if (((BasePanel)panel).BlurBak is { mainTexture: { } backdrop })
            backdrops.Add(backdrop);
        Step();
        UIManager.Close(id);
        Step(3);
        Assert.Empty(UIManager.Instance.AllPanels);
        return new WeakReference(panel);
    }

    private static int CountObjects() => UIRoot.list[0].Host.GetComponentsInChildren<Transform>(includeInactive: true).Count;

    private static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }
}
