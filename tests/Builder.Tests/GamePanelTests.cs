using System.Numerics;
using System.Runtime.CompilerServices;
using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Widgets;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The game's own panels, with everything that they show.</summary>
public sealed class GamePanelTests : IDisposable
{
    private const int Openings = 100;

    /// <summary>These show what the game does, or are empty until the roles are there: they take no clicks.</summary>
    private static readonly UIDefine[] OnlyToLookAt = [UIDefine.eUpdateGame, UIDefine.eCheckingUpdateGame, UIDefine.eLoadingGame, UIDefine.eRoleSelector];

    public GamePanelTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        Global.MainCamera = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        Step();
    }

    /// <summary>Every registered panel that has its template and is not kept when it is closed.</summary>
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
    public void Nothing_is_left_of_a_panel_that_was_opened_a_hundred_times(UIDefine panel)
    {
        var backdrops = new HashSet<Texture>();
        OpenAndClose(panel, backdrops);
        var objects = Objects();
        var opened = Enumerable.Range(0, Openings).Select(_ => OpenAndClose(panel, backdrops)).ToList();
        Assert.Equal(objects, Objects());
        Assert.InRange(backdrops.Count, 0, 1);
        GameLoader.Instance.Assets.CloseUnused();
        Assert.Empty(GameLoader.Instance.Assets.OpenBundles);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // The last one may still stand in a list that is used again.
        Assert.InRange(opened.Count(static was => was.IsAlive), 0, 1);
    }

    [Theory]
    [MemberData(nameof(Panels))]
    public void Nothing_lies_between_the_pointer_and_a_control(UIDefine panel)
    {
        if (OnlyToLookAt.Contains(panel))
            return;
        UIManager.Instance.OpenUI(panel);
        Step(60);
        CheckControls(UIManager.Instance.AllPanels[0].GetObj());
    }

    [Fact]
    public void An_open_panel_speaks_the_other_language_as_soon_as_it_is_chosen()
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
    public void A_hint_makes_way_for_a_window_in_the_middle(UIDefine panel, int place)
    {
        Super.HintMainText("hint");
        Step(2);
        var hint = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Transform.GetChild(0);
        Assert.Equal(0, hint.LocalPosition.Y);
        UIManager.Instance.OpenUI(panel);
        Step(90);
        Assert.Equal(place, hint.LocalPosition.Y, 0.5f);
    }

    /// <summary>Whoever tried both potions by turns read four lines: that life and magic are full, and both once more.</summary>
    [Fact]
    public void A_hint_that_stands_there_is_not_written_twice()
    {
        foreach (var hint in new[] { "life", "magic", "life", "magic" })
        {
            Super.HintMainText(hint);
            Step(35);
        }
        Assert.Equal(["life", "magic"], UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentsInChildren<UILabel>().Select(static line => line.text).Order());
    }

    [Theory]
    [InlineData("Done")]
    [InlineData("The way to the lighthouse opens when all its lamps are lit")]
    public void No_name_is_read_behind_the_words_of_a_hint(string words)
    {
        Super.HintMainText(words);
        Step(30);
        var label = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentInChildren<UILabel>()!;
        var end = label.Transform.TransformPoint(new Vector3(label.printedSize.X / 2, 0, 0));
        Assert.InRange(end.X, label.Transform.Position.X, label.GetComponentInParent<NameplateObstacle>()!.GetComponent<UIWidget>()!.worldCorners[2].X);
    }

    [Fact]
    public void Whoever_logs_out_leaves_no_hints_over_the_login()
    {
        for (var i = 0; i < 6; i++) Super.HintMainText($"hint {i}");
        Step(40);
        Super.BackToLogin();
        Step(40);
        Assert.Empty(UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentsInChildren<UILabel>());
    }

    [Fact]
    public void Whoever_has_waited_for_long_may_go_on_without()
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
            var at = Global.UICamera!.WorldToScreen(control.Transform.Position);
            Assert.Same(control, UIPointer.ObjectAt(new Vector2(at.X, at.Y)));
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

    private static int Objects() => UIRoot.list[0].Host.GetComponentsInChildren<Transform>(includeInactive: true).Count;

    private static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }
}
