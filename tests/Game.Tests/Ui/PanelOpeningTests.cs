using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public sealed class PanelOpeningTests : ControlStage
{
    private SceneObject Bar(SceneObject parent, string name, Vector3 from)
    {
        var moving = new SceneObject("bar", new SceneObject(name, parent));
        moving.AddComponent<UISprite>();
        moving.AddComponent(new TweenPosition { from = from, duration = 0.1f }).Enabled = false;
        moving.AddComponent(new TweenAlpha { from = 0, duration = 0.1f }).Enabled = false;
        return moving;
    }

    [Fact]
    public void The_bars_fly_in_whenever_the_panel_is_shown()
    {
        var panel = new SceneObject("panel", Top);
        var top = Bar(panel, "TopPanel", new Vector3(0, 30, 0));
        var left = Bar(new SceneObject("body", panel), "LeftPanel", new Vector3(-115, 0, 0));
        var opening = panel.AddComponent<AutomaticResetTweenToBeginning>();
        for (var showing = 0; showing < 2; showing++)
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
    public void The_end_is_told_after_the_longest_movement()
    {
        var panel = new SceneObject("panel", Top);
        var fade = new SceneObject("a", panel);
        var grow = new SceneObject("b", panel);
        fade.AddComponent<UISprite>();
        var ended = 0;
        panel.AddComponent(new AutomaticResetTweenToBeginning
        {
            closeTweenAlpha = [new CloseTweenAlpha { tween = Waiting(fade, new TweenAlpha { duration = 0.3f, delay = 0.2f }) },
                new CloseTweenAlpha()],
            closeTweenScale = [new CloseTweenScale { tween = Waiting(grow, new TweenScale { from = Vector3.Zero, duration = 0.4f }) }],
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

        static T Waiting<T>(SceneObject thing, T tween) where T : UITween
        {
            thing.AddComponent(tween).Enabled = false;
            return tween;
        }
    }

    [Fact]
    public void Movements_are_listed_and_played_together()
    {
        var panel = new SceneObject("panel", Top);
        Bar(panel, "TopPanel", new Vector3(0, 30, 0));
        var opening = panel.AddComponent<AutomaticResetTweenToBeginning>();
        opening.Init();
        var first = opening.myTweenPosition!.Single();
        opening.AddTweenPostion([Bar(panel, "x", Vector3.One).GetComponent<TweenPosition>()!]);
        Assert.Equal((2, first), (opening.myTweenPosition!.Length, opening.myTweenPosition[1]));
        Step(30);
        opening.SetAllTweenResetToEnd();
        Assert.Equal(Vector3.Zero, first.value);
        opening.SetAllTweenPlayForward();
        Assert.Equal((new Vector3(0, 30, 0), true), (first.value, first.Enabled));
    }
}
