/*
 * Sets up small scenes under Top, lets frames pass with Step and compares positions, transparency,
 * fill and pictures with exact values. What is asserted directly after a call, with no Step
 * between, has to happen inside that call. Frames are counted as 60 to the second, and waits are
 * longer than the time under test so that an end is surely passed. The last test only parses
 * strings and needs no scene.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Covers that run out, boxes around widgets, movements that are waited for, and animations that let go of their pictures.</summary>
public sealed class ValueTests : ControlStage
{
    /// <summary>
    /// Ten seconds with four gone leave "6.0". A growing cover shows 4 / 10 and ends full, a
    /// shrinking one shows 6 / 10 and ends empty.
    /// </summary>
    [Theory]
    [InlineData(false, "6.0", 0.6f, 0)]
    [InlineData(true, "6.0", 0.4f, 1)]
    public void A_cover_runs_out_and_says_so_once(bool grows, string text, float fill, float end)
    {
        var thing = new SceneObject("cover", Top);
        var image = thing.AddComponent<UISprite>();
        var label = Label(thing);
        var done = new SceneObject("done", thing);
        var ended = 0;
        var mask = thing.AddComponent(new CDTimeMask { Image = image, CDLbl = label, DoneObj = done, Duration = 10, PassTime = 4,
            IsAdd = grows });
        // Counts the calls, as a flag could not tell one call from several.
        mask.OnTimeCountDownEnd = _ => ended++;
        mask.StartTime();
        // StartTime must already show text and fill and hide the done object, since no frame has
        // passed.
        Assert.Equal((text, fill, false), (label.text, MathF.Round(image.fillAmount, 3), done.ActiveSelf));
        // Six seconds remain, so the extra second gives a repeated end the chance to show up.
        Step(60 * 7);
        Assert.Equal(("", end, true, 1), (label.text, image.fillAmount, done.ActiveSelf, ended));
    }

    [Fact]
    public void A_box_fits_its_widgets()
    {
        var thing = new SceneObject("box", Top);
        new SceneObject("widget", thing).AddComponent(new UIWidget { depth = 3 }).Resize(100, 40);
        // With updataNow set, the fit happens in the following frame, and box exists only from
        // then on.
        var fitted = thing.AddComponent(new UICollider { originalPointPos = UICollider.OriginalPointPos.Center, updataNow = true });
        Step();
        // One string compares rounded center and size together, and the invariant culture keeps
        // the minus sign and digits the same on any machine.
        Assert.Equal("0 -1 100 40",
            FormattableString.Invariant($"{fitted.box!.Center.X:0} {fitted.box.Center.Z:0.##} {fitted.BoxSize.X:0} {fitted.BoxSize.Y:0}"));
    }

    [Fact]
    public void Closing_waits_for_the_longest_movement()
    {
        var thing = new SceneObject("box", Top);
        // A resting place other than zero shows that the slides are relative to it and return to
        // it.
        thing.Transform.LocalPosition = new Vector3(10, 20, 0);
        thing.AddComponent<UIWidget>();
        var box = thing.AddComponent(new AnimationTween
        {
            ParentObject = thing,
            OpenTweenPosition = { AnimaEnu = AnimationEnu.TopToBottom, duration = 0.5f },
            OpenTweenAlpha = { AnimaEnu = AnimationAlphaEnu.zeroToOne, duration = 0.5f },
            CloseTweenPosition = { AnimaEnu = AnimationEnu.RightToLeft, duration = 0.3f, delay = 0.1f },
            CloseTweenAlpha = { AnimaEnu = AnimationAlphaEnu.zeroToOne, duration = 0.5f, delay = -1 },
        });
        var all = thing.AddComponent(new AnimationTweenManager { AnimationTween = [box] });
        all.OpenPlayAnimation();
        // The opening puts the object at its start at once: 100 above its place and invisible.
        Assert.Equal((new Vector3(10, 120, 0), 0), (thing.Transform.LocalPosition, thing.GetComponent<UIWidget>()!.alpha));
        Step(40);
        Assert.Equal((new Vector3(10, 20, 0), 1), (thing.Transform.LocalPosition, thing.GetComponent<UIWidget>()!.alpha));
        // The longest sum of duration and delay counts: 0.3 + 0.1 for the slide against 0.5 - 1
        // for the fade.
        Assert.Equal(0.4f, all.ClosePlayAnimation(), 3);
        Step(40);
        // After about 0.67 seconds the slide is over, 100 to the left of the resting place, and
        // the object is invisible.
        Assert.Equal((new Vector3(-90, 20, 0), 0), (thing.Transform.LocalPosition, thing.GetComponent<UIWidget>()!.alpha));
        // Undoes the shift of the closing slide without waiting for a frame.
        all.CloseResetCloseTween();
        Assert.Equal(new Vector3(10, 20, 0), thing.Transform.LocalPosition);
        box.CloseTweenPosition.duration = 0;
        box.CloseTweenPosition.delay = -0.2f;
        // A negative delay can push the sum below zero, here to -0.2; the caller then gets 0 and
        // need not wait.
        Assert.Equal(0, all.ClosePlayAnimation());
    }

    [Fact]
    public void A_template_s_own_slide_keeps_its_ends_but_from_above()
    {
        var thing = new SceneObject("box", Top);
        // Added before the AnimationTween and disabled, so it supplies only its ends and does not
        // move the object by itself.
        thing.AddComponent(new TweenPosition { from = new Vector3(7, 0, 0), to = new Vector3(9, 0, 0), Enabled = false });
        var box = thing.AddComponent(new AnimationTween { ParentObject = thing,
            OpenTweenPosition = { AnimaEnu = AnimationEnu.TopToBottom, duration = 0.1f } });
        // Sliding in from above ignores the template's start and begins 100 over the object's
        // place, while sliding in from the left begins at 7. The second pass also shows that the
        // first did not overwrite that 7.
        foreach (var (way, from) in new[] { (AnimationEnu.TopToBottom, new Vector3(0, 100, 0)),
            (AnimationEnu.LeftToRight, new Vector3(7, 0, 0)) })
        {
            box.OpenTweenPosition.AnimaEnu = way;
            box.OpenPlayForward();
            Assert.Equal(from, thing.Transform.LocalPosition);
        }
    }

    [Fact]
    public void An_animation_gives_its_atlas_back_while_it_is_hidden()
    {
        var thing = new SceneObject("face", Top);
        // Hidden first, so that nothing starts before sprite, frame names and animation are in
        // place.
        thing.SetActive(false);
        var atlas = new UIAtlas("faces", Texture2D.White,
            [new UISpriteData { name = "a_2" }, new UISpriteData { name = "a_1" }, new UISpriteData { name = "b" }]);
        var sprite = thing.AddComponent(new UISprite { atlas = atlas });
        thing.AddComponent(new UISpriteAnimationEx { namePrefix = "a_", snap = false });
        var animation = thing.AddComponent(new CAnimation { AnimationType = CAnimation.CAnimationTypes.SpriteAnimation,
            AutoUnload = true });
        thing.SetActive(true);
        Step(2);
        animation.Reset();
        // Reset shows the first frame, chosen by sorted name among those with the prefix: a_1
        // comes before a_2, and b is no frame.
        Assert.Equal("a_1", sprite.spriteName);
        thing.SetActive(false);
        // 15 seconds are too short for a release and the 20 further ones are enough, so a brief
        // hiding does not cost a reload.
        Step(60 * 15);
        Assert.Same(atlas, sprite.atlas);
        Step(60 * 20);
        Assert.Null(sprite.atlas);
        thing.SetActive(true);
        // The animation has to remember which atlas it gave up, as the sprite no longer refers to
        // it.
        Assert.Same(atlas, sprite.atlas);
    }

    [Fact]
    public void Goods_and_times_are_read_as_tables_write_them()
    {
        // A third part adds seconds: 20 * 3600 + 15 = 72015.
        Assert.Equal([30600, 72015], UIHelper.ParserTimeArrayString2("8:30|20:00:15", '|'));
        Assert.Equal([1800], UIHelper.ParserTimeArrayString2("0:30", '|'));
        // Weekly times count from the start of day 1, so day 7 at 20:00 is 6 * 86400 + 72000.
        // Without a day the result lies one day earlier and is negative here.
        Assert.Equal([36000, 6 * 86400 + 72000, 36000 - 86400],
            UIHelper.ParserTimeArrayListSpecail("1,10:00-12:00|7,20:00-21:00|10:00-12:00", 0));
        // Asking for the end gives 12:00 as 43200 and 21:00 as 75600. Day 0 is treated as day 7,
        // and "oh" yields no value.
        Assert.Equal([43200, 6 * 86400 + 75600], UIHelper.ParserTimeArrayListSpecail("1,10:00-12:00|0,20:00-21:00|oh", 1));
        Assert.Equal([12, 5], UIHelper.ParserGoodsString2("12,5")!);
        // A zero count, a missing or extra part, letters and an empty text are all answered with
        // null and not with an exception.
        Assert.All(["12,0", "12", "a,b", "12,5,1", ""], static text => Assert.Null(UIHelper.ParserGoodsString2(text)));
        // In a list, a broken entry does not spoil the others: "5" is left out, and "8,x" stays
        // with a count of 0.
        Assert.Equal(["7:3", "8:0"], UIHelper.ParseGoodsDataList2("7,3|5|8,x").Select(static goods => $"{goods.GoodsID}:{goods.GCount}"));
    }
}
