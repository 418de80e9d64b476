using System.Numerics;
using System.Runtime.CompilerServices;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Small parts of the screen that move by themselves or reckon with what the player types.</summary>
public sealed class SmallPartTests : ControlStage
{
    private readonly List<string> _heard = [];

    [Theory]
    [InlineData(0, 0, "show, hide, cast 0 0")]
    [InlineData(30, 0, "show, aim, hide, cast 0.7 0")]
    [InlineData(0, 150, "show, aim, hide, cast 0 1")]
    [InlineData(170, 0, "show, aim, hide")]
    [InlineData(150, 150, "show, aim, hide, cast 0.7 0.7")]
    [InlineData(30, 0, "show, aim, hide, cast 0.7 0", true)]
    public void A_skill_is_aimed_by_its_button_and_cancelled_far_away(int x, int y, string expected, bool restsWhenPressed = false)
    {
        var button = Place();
        var thumb = new SceneObject("thumb", Top);
        thumb.AddComponent(new UISprite());
        var stick = button.AddComponent(new SkillJoystick { target = thumb.Transform, radius = 44, cancleRandius = 160, skillId = 1 });
        stick.joystickShowEffectHandler = isShown => _heard.Add(isShown ? "show" : "hide");
        stick.joystickDragHandler = aim =>
        {
            if (aim != Vector2.Zero) _heard.Add("aim");
        };
        stick.joystickMouseUpHandler = aim => _heard.Add($"cast {MathF.Round(aim.X, 1)} {MathF.Round(aim.Y, 1)}");
        stick.isSkillCDing = restsWhenPressed;
        Point(0, 0);
        Press(true);
        stick.isSkillCDing = false;
        if (x + y > 0) Point(x, y);
        Press(false);
        Assert.Equal(expected, string.Join(", ", _heard));
        Assert.Equal(Vector3.Zero, thumb.Transform.LocalPosition);
    }

    [Fact]
    public void Without_a_skill_to_aim_it_is_clicked_by_a_hand_that_slips()
    {
        var button = Place();
        button.AddComponent(new SkillJoystick());
        UIEventListener.Get(button).onClick = _ => _heard.Add("click");
        Point(0, 0);
        Press(true);
        Point(12, 0);
        Press(false);
        Assert.Equal(["click"], _heard);
    }

    /// <summary>A hidden button hears no release.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_aim_ends_with_its_button_or_when_the_player_thinks_better_of_it(bool isHidden)
    {
        var button = Place();
        var stick = button.AddComponent(new SkillJoystick { target = new SceneObject("thumb", Top).Transform, skillId = 1 });
        stick.joystickShowEffectHandler = isShown => _heard.Add(isShown ? "show" : "hide");
        stick.joystickMouseUpHandler = _ => _heard.Add("cast");
        Point(0, 0);
        Press(true);
        if (isHidden) button.SetActive(false);
        else Assert.True(stick.Cancel());
        Press(false);
        Assert.Equal(["show", "hide"], _heard);
    }

    [Fact]
    public void A_model_that_is_seated_on_a_mount_keeps_its_companion_until_the_next_is_shown()
    {
        var display = new SceneObject("display", Top)
            .AddComponent<Modal3DShow>();
        var rider = new SceneObject("rider");
        var companion = new SceneObject("companion");
        var mount = new SceneObject("mount");
        display.Add(rider, keepTransform: false);
        display.AddChild(companion);
        rider.Transform.SetParent(mount.Transform, keepWorld: false);
        display.ReplaceByCarrier(mount);
        Step();
        Assert.True(rider.Exists() && companion.Exists());
        Assert.Equal(mount, display.Target);
        display.Add(new SceneObject("next"), keepTransform: false);
        Step();
        Assert.False(rider.Exists() || companion.Exists() || mount.Exists());
    }

    [Fact]
    public void A_tester_without_a_microphone_hears_nothing_and_can_still_choose_its_quality()
    {
        Global.UICamera = UIPointer.currentCamera;
        var speaker = new SceneObject("speaker", Top).AddComponent<Speaker>();
        var speakerOut = new SceneObject("out", Top).AddComponent<KyAudio.VoiceSpeakerOut>();
        Top.AddComponent(new MainScript { Speaker = speaker, SpeakerOut = speakerOut });
        Step();
        foreach (var line in new[] { 340, 314, 288 }) Click(-600, line);
        Step();
        Assert.Equal((16000, null), (speaker.audioFrequency, speakerOut.GetComponent<AudioSource>()));
        Global.UICamera = null;
    }

    [Fact]
    public void A_text_that_is_destroyed_gives_its_labels_back()
    {
        var host = new SceneObject("text", Top).AddComponent(new RichTextHost { html = "one <font color=#FF0000>two</font>" });
        host.RefreshImmediately();
        var last = host.Host.GetComponentsInChildren<UILabel>();
        SceneObject.Destroy(host.Host);
        Step();
        Assert.All(last, static label => Assert.True(label.Exists()));
        Assert.Contains(RichTextPool.Instance.GetPoolableLabel(), last);
    }

    [Fact]
    public void Labels_that_wait_for_the_next_text_keep_no_window_that_is_closed()
    {
        var windows = OpenAndClose(5);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        // The last one may still stand in a list that is used again.
        Assert.InRange(windows.Count(static was => was.IsAlive), 0, 1);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private List<WeakReference> OpenAndClose(int count)
    {
        var windows = Enumerable.Range(0, count).Select(_ => new SceneObject("window", Top)).ToList();
        foreach (var window in windows)
        {
            window.AddComponent<UIPanel>();
            new SceneObject("text", window).AddComponent(new RichTextHost { html = "words" }).RefreshImmediately();
        }
        Step();
        windows.ForEach(SceneObject.Destroy);
        Step(3);
        return windows.ConvertAll(static window => new WeakReference(window));
    }

    [Fact]
    public void Picked_goods_reach_the_bag_and_are_gone()
    {
        var icon = new SceneObject("icon", Top);
        icon.Transform.LocalPosition = new Vector3(-300, 40, 0);
        icon.AddComponent(new FlyToBag { time = 0.5f }).StartMove(_ => _heard.Add("there"));
        Step(15);
        Assert.InRange(icon.Transform.LocalPosition.X, -240, -20);
        Step(40);
        Assert.Equal(["there"], _heard);
        Assert.False(icon.Exists());
    }
}
