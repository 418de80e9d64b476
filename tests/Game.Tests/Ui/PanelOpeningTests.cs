using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public sealed class PanelOpeningTests : ControlTestBase
{
    private SceneObject AddBar(SceneObject parent, string name, Vector3 from)
    {
        var bar = new SceneObject("bar", new SceneObject(name, parent));
        bar.AddComponent<UISprite>();
        bar.AddComponent(new TweenPosition { from = from, duration = 0.1f }).Enabled = false;
        bar.AddComponent(new TweenAlpha { from = 0, duration = 0.1f }).Enabled = false;
        return bar;
    }

    [Fact]
    public void Bars_move_in_each_time_the_panel_is_shown()
    {
        var panel = new SceneObject("panel", Top);
        var top = AddBar(panel, "TopPanel", new Vector3(0, 30, 0));
        var left = AddBar(new SceneObject("body", panel), "LeftPanel", new Vector3(-115, 0, 0));
        var opening = panel.AddComponent<AutomaticResetTweenToBeginning>();
        for (var round = 0; round < 2; round++)
        {
            Assert.Equal((new Vector3(0, 30, 0), new Vector3(-115, 0, 0)), (top.Transform.LocalPosition, left.Transform.LocalPosition));
            Assert.Equal(0, top.GetComponent<UISprite>()!.alpha);
            Step(20);
            Assert.Equal((Vector3.Zero, Vector3.Zero), (top.Transform.LocalPosition, left.Transform.LocalPosition));
            Assert.Equal(1, top.GetComponent<UISprite>()!.alpha);
            panel.SetActive(false);
            panel.SetActive(true);
        }
        Assert.Equal(0, opening.PlayCloseTween());
    }

    [Fact]
    public void End_is_reported_after_the_longest_tween()
    {
        var panel = new SceneObject("panel", Top);
        var fade = new SceneObject("a", panel);
        var grow = new SceneObject("b", panel);
        fade.AddComponent<UISprite>();
        var ended = 0;
        panel.AddComponent(new AutomaticResetTweenToBeginning
        {
            closeTweenAlpha = [new CloseTweenAlpha { tween = AddDisabled(fade, new TweenAlpha { duration = 0.3f, delay = 0.2f }) },
                new CloseTweenAlpha()],
            closeTweenScale = [new CloseTweenScale { tween = AddDisabled(grow, new TweenScale { from = Vector3.Zero, duration = 0.4f }) }],
            OnPlayEnd = { (Action)(() => ended++) },
        });
        Step(30);
        Assert.Equal(0, ended);
        Step(8);
        Assert.Equal((1, Vector3.One), (ended, grow.Transform.LocalScale));
        panel.SetActive(false);
        panel.SetActive(true);
        Assert.Equal(Vector3.Zero, grow.Transform.LocalScale);
        Step(40);
        Assert.Equal((2, Vector3.One), (ended, grow.Transform.LocalScale));

        static T AddDisabled<T>(SceneObject host, T tween) where T : UITween
        {
            host.AddComponent(tween).Enabled = false;
            return tween;
        }
    }

    [Fact]
    public void Added_tweens_are_played_with_the_others()
    {
        var panel = new SceneObject("panel", Top);
        AddBar(panel, "TopPanel", new Vector3(0, 30, 0));
        var opening = panel.AddComponent<AutomaticResetTweenToBeginning>();
        opening.Init();
        var first = opening.myTweenPosition!.Single();
        opening.AddTweenPostion([AddBar(panel, "x", Vector3.One).GetComponent<TweenPosition>()!]);
        Assert.Equal((2, first), (opening.myTweenPosition!.Length, opening.myTweenPosition[1]));
        Step(30);
        opening.SetAllTweenResetToEnd();
        Assert.Equal(Vector3.Zero, first.value);
        opening.SetAllTweenPlayForward();
        Assert.Equal((new Vector3(0, 30, 0), true), (first.value, first.Enabled));
    }
}
