/*
 * Puts timed components on a stage and checks their state at the start, after a number of frames
 * and at the end. Durations are given in seconds while Step counts frames, written here as 60 to
 * the second, so the step counts are chosen to pass an end with some margin. Values checked
 * without a Step in between must be set by the call itself. The last test needs no stage and
 * covers string parsers.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Cooldown masks, fitted colliders, opening and closing animations, sprite animations, and parsers of items and times.</summary>
public sealed class TimedControlTests : ControlTestBase
{
    /// <summary>
    /// With 4 of 10 seconds passed, 6.0 remain. The image shows the remaining part, 0.6, or the
    /// passed part, 0.4, when it is filling, and so ends at 0 or 1.
    /// </summary>
    [Theory]
    [InlineData(false, "6.0", 0.6f, 0)]
    [InlineData(true, "6.0", 0.4f, 1)]
    public void Cooldown_mask_reports_its_end_once(bool isFilling, string text, float fill, float end)
    {
        var host = new SceneObject("cover", Top);
        var image = host.AddComponent<UISprite>();
        var label = Label(host);
        var done = new SceneObject("done", host);
        var ended = 0;
        var mask = host.AddComponent(new CDTimeMask
        {
            Image = image,
            CDLbl = label,
            DoneObj = done,
            Duration = 10,
            PassTime = 4,
            IsAdd = isFilling
        });
        mask.OnTimeCountDownEnd = _ => ended++;
        mask.StartTime();
        Assert.Equal((text, fill, false), (label.text, MathF.Round(image.fillAmount, 3), done.ActiveSelf));
        // Seven seconds run one second past the end, which would expose a callback that is raised
        // again in later frames.
        Step(60 * 7);
        Assert.Equal(("", end, true, 1), (label.text, image.fillAmount, done.ActiveSelf, ended));
    }

    [Fact]
    public void Collider_fits_its_widgets()
    {
        var host = new SceneObject("box", Top);
        new SceneObject("widget", host).AddComponent(new UIWidget { depth = 3 }).Resize(100, 40);
        // The collider is fitted during the next frame, so box is read only after Step.
        var fitted = host.AddComponent(new UICollider { originalPointPos = UICollider.OriginalPointPos.Center, updataNow = true });
        Step();
        // Invariant formatting keeps the result independent of the machine's culture. The numbers
        // are center X, center Z, width and height.
        Assert.Equal("0 -1 100 40",
            FormattableString.Invariant($"{fitted.box!.Center.X:0} {fitted.box.Center.Z:0.##} {fitted.BoxSize.X:0} {fitted.BoxSize.Y:0}"));
    }

    [Fact]
    public void Closing_returns_the_duration_of_the_longest_tween()
    {
        var host = new SceneObject("box", Top);
        host.Transform.LocalPosition = new Vector3(10, 20, 0);
        host.AddComponent<UIWidget>();
        var box = host.AddComponent(new AnimationTween
        {
            ParentObject = host,
            OpenTweenPosition = { AnimaEnu = AnimationEnu.TopToBottom, duration = 0.5f },
            OpenTweenAlpha = { AnimaEnu = AnimationAlphaEnu.zeroToOne, duration = 0.5f },
            CloseTweenPosition = { AnimaEnu = AnimationEnu.RightToLeft, duration = 0.3f, delay = 0.1f },
            CloseTweenAlpha = { AnimaEnu = AnimationAlphaEnu.zeroToOne, duration = 0.5f, delay = -1 },
        });
        var all = host.AddComponent(new AnimationTweenManager { AnimationTween = [box] });
        all.OpenPlayAnimation();
        // Opening from the top starts 100 above the resting place, 20 + 100 = 120, and fully
        // transparent.
        Assert.Equal((new Vector3(10, 120, 0), 0), (host.Transform.LocalPosition, host.GetComponent<UIWidget>()!.alpha));
        // 40 frames are about 0.67 seconds, longer than the 0.5 seconds of either opening tween.
        Step(40);
        Assert.Equal((new Vector3(10, 20, 0), 1), (host.Transform.LocalPosition, host.GetComponent<UIWidget>()!.alpha));
        // The position tween takes 0.3 + 0.1 = 0.4 seconds. The alpha tween counts as 0.5 - 1 =
        // -0.5, so it does not decide the result.
        Assert.Equal(0.4f, all.ClosePlayAnimation(), 3);
        Step(40);
        // Closing to the left ends 100 further left, 10 - 100 = -90. The alpha ends at 0 although
        // its setting is zeroToOne.
        Assert.Equal((new Vector3(-90, 20, 0), 0), (host.Transform.LocalPosition, host.GetComponent<UIWidget>()!.alpha));
        // Brings the host back to its resting place at once, so that it can be opened again from
        // there.
        all.CloseResetCloseTween();
        Assert.Equal(new Vector3(10, 20, 0), host.Transform.LocalPosition);
        box.CloseTweenPosition.duration = 0;
        box.CloseTweenPosition.delay = -0.2f;
        // Both sums are now negative, -0.2 and -0.5, and the returned duration must not drop below
        // 0.
        Assert.Equal(0, all.ClosePlayAnimation());
    }

    [Fact]
    public void Tween_of_the_template_keeps_its_start_except_from_above()
    {
        var host = new SceneObject("box", Top);
        // This tween stands for one that the template already carries, with its own start at 7.
        host.AddComponent(new TweenPosition { from = new Vector3(7, 0, 0), to = new Vector3(9, 0, 0), Enabled = false });
        var box = host.AddComponent(new AnimationTween
        {
            ParentObject = host,
            OpenTweenPosition = { AnimaEnu = AnimationEnu.TopToBottom, duration = 0.1f }
        });
        // From above, the start is computed as 100 over the host; from the left, the template's 7
        // is used. The order matters, as 7 must still be known after the first pass.
        foreach (var (direction, from) in new[] { (AnimationEnu.TopToBottom, new Vector3(0, 100, 0)),
            (AnimationEnu.LeftToRight, new Vector3(7, 0, 0)) })
        {
            box.OpenTweenPosition.AnimaEnu = direction;
            box.OpenPlayForward();
            Assert.Equal(from, host.Transform.LocalPosition);
        }
    }

    [Fact]
    public void Hidden_animation_releases_its_atlas()
    {
        var host = new SceneObject("face", Top);
        // The host stays hidden while its components are added, so they become active together
        // with the atlas and prefix already set.
        host.SetActive(false);
        var atlas = new UIAtlas("faces", Texture2D.White,
            [new UISpriteData { name = "a_2" }, new UISpriteData { name = "a_1" }, new UISpriteData { name = "b" }]);
        var sprite = host.AddComponent(new UISprite { atlas = atlas });
        host.AddComponent(new UISpriteAnimationEx { namePrefix = "a_", snap = false });
        var animation = host.AddComponent(new CAnimation
        {
            AnimationType = CAnimation.CAnimationTypes.SpriteAnimation,
            AutoUnload = true
        });
        host.SetActive(true);
        Step(2);
        animation.Reset();
        // The frames are those with the prefix "a_" in order of name, so the first is a_1 although
        // a_2 comes first in the atlas.
        Assert.Equal("a_1", sprite.spriteName);
        host.SetActive(false);
        // The atlas is still held after 15 hidden seconds and is gone after 35, so the limit lies
        // between them.
        Step(60 * 15);
        Assert.Same(atlas, sprite.atlas);
        Step(60 * 20);
        Assert.Null(sprite.atlas);
        host.SetActive(true);
        // The same atlas must be back as soon as the host is shown, before any frame is stepped.
        Assert.Same(atlas, sprite.atlas);
    }

    [Fact]
    public void Item_lists_and_times_are_parsed()
    {
        // Times become seconds of the day: 8 * 3600 + 30 * 60 = 30600. Two parts mean hours and
        // minutes, so "0:30" is 1800.
        Assert.Equal([30600, 72015], UIHelper.ParserTimeArrayString2("8:30|20:00:15", '|'));
        Assert.Equal([1800], UIHelper.ParserTimeArrayString2("0:30", '|'));
        // The last argument picks the start (0) or the end (1) of the span. Day 1 adds nothing,
        // day 7 adds six days, and a span without a day is put one day back.
        Assert.Equal([36000, 6 * 86400 + 72000, 36000 - 86400],
            UIHelper.ParserTimeArrayListSpecail("1,10:00-12:00|7,20:00-21:00|10:00-12:00", 0));
        // Day 0 counts like day 7, the last day of the week, and an entry that is no time span is
        // skipped.
        Assert.Equal([43200, 6 * 86400 + 75600], UIHelper.ParserTimeArrayListSpecail("1,10:00-12:00|0,20:00-21:00|oh", 1));
        Assert.Equal([12, 5], UIHelper.ParserGoodsString2("12,5")!);
        // Exactly two numbers with a count above zero are required; otherwise the result is null.
        Assert.All(["12,0", "12", "a,b", "12,5,1", ""], static text => Assert.Null(UIHelper.ParserGoodsString2(text)));
        // This parser is more lenient: an entry without a count is dropped, while an unreadable
        // count becomes 0.
        Assert.Equal(["7:3", "8:0"], UIHelper.ParseGoodsDataList2("7,3|5|8,x").Select(static goods => $"{goods.GoodsID}:{goods.GCount}"));
    }
}
