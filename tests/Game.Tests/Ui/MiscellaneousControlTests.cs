/*
 * Exercises several independent controls through simulated pointer events, direct component calls
 * and frame steps. Tests that expect callbacks append a word to _events and compare the whole
 * sequence, so a missing, repeated or misplaced callback fails. The tests of models, labels and
 * the flying item look at object lifetimes instead, and step frames after a removal before they
 * check what still exists. New objects mostly go under Top, the root supplied by the base class.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Skill aiming, models in panels, voice settings, the label pool, and items that fly into the bag.</summary>
public sealed class MiscellaneousControlTests : ControlTestBase
{
    private readonly List<string> _events = [];

    /// <summary>
    /// The aim is the offset divided by the radius of 44 and limited to length 1: 30 gives 0.68,
    /// shown as 0.7, and 150 gives 1. The offset (150, 150) is 212 away yet still casts as (0.7,
    /// 0.7), while (170, 0) cancels, so the limit of 160 is not applied to the straight-line
    /// distance.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "show, hide, cast 0 0")]
    [InlineData(30, 0, "show, aim, hide, cast 0.7 0")]
    [InlineData(0, 150, "show, aim, hide, cast 0 1")]
    [InlineData(170, 0, "show, aim, hide")]
    [InlineData(150, 150, "show, aim, hide, cast 0.7 0.7")]
    [InlineData(30, 0, "show, aim, hide, cast 0.7 0", true)]
    public void Skill_is_aimed_by_dragging_its_button_and_canceled_far_away(int x, int y, string expected, bool isOnCooldown = false)
    {
        var button = AddClickable();
        var thumb = new SceneObject("thumb", Top);
        thumb.AddComponent(new UISprite());
        var stick = button.AddComponent(new SkillJoystick { target = thumb.Transform, radius = 44, cancleRandius = 160, skillId = 1 });
        stick.joystickShowEffectHandler = isShown => _events.Add(isShown ? "show" : "hide");
        stick.joystickDragHandler = aim =>
        {
            // Calls with a zero aim are left out, so "aim" in the expected text stands for a real
            // offset.
            if (aim != Vector2.Zero) _events.Add("aim");
        };
        stick.joystickMouseUpHandler = aim => _events.Add($"cast {MathF.Round(aim.X, 1)} {MathF.Round(aim.Y, 1)}");
        stick.isSkillCDing = isOnCooldown;
        Point(0, 0);
        Press(true);
        // The cooldown covers only the press. Aiming must still start then, because the skill is
        // ready by the time of the release.
        stick.isSkillCDing = false;
        // The first row sends no pointer move at all, so it covers a plain tap, which casts with a
        // zero aim.
        if (x + y > 0) Point(x, y);
        Press(false);
        Assert.Equal(expected, string.Join(", ", _events));
        Assert.Equal(Vector3.Zero, thumb.Transform.LocalPosition);
    }

    [Fact]
    public void Button_without_a_skill_is_clicked_despite_a_small_movement()
    {
        var button = AddClickable();
        // Without a skillId the joystick must not take over the drag, and moving by 12 still
        // counts as a click.
        button.AddComponent(new SkillJoystick());
        UIEventListener.Get(button).onClick = _ => _events.Add("click");
        Point(0, 0);
        Press(true);
        Point(12, 0);
        Press(false);
        Assert.Equal(["click"], _events);
    }

    /// <summary>A hidden button receives no release event, so aiming must end without it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Aiming_ends_when_its_button_is_hidden_or_it_is_canceled(bool isHidden)
    {
        var button = AddClickable();
        var stick = button.AddComponent(new SkillJoystick { target = new SceneObject("thumb", Top).Transform, skillId = 1 });
        stick.joystickShowEffectHandler = isShown => _events.Add(isShown ? "show" : "hide");
        stick.joystickMouseUpHandler = _ => _events.Add("cast");
        Point(0, 0);
        Press(true);
        if (isHidden) button.SetActive(false);
        else Assert.True(stick.Cancel());
        // The release comes after aiming has ended, and must add neither a cast nor a second
        // "hide".
        Press(false);
        Assert.Equal(["show", "hide"], _events);
    }

    [Fact]
    public void Mounted_model_keeps_its_companion_until_replaced()
    {
        var display = new SceneObject("display", Top)
            .AddComponent<Modal3DShow>();
        var rider = new SceneObject("rider");
        var companion = new SceneObject("companion");
        var mount = new SceneObject("mount");
        display.Add(rider, keepTransform: false);
        display.AddChild(companion);
        // The rider is already a child of the mount when the display swaps targets, so destroying
        // the old target during the swap would lose it.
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
    public void Voice_quality_can_be_selected_without_a_microphone()
    {
        Global.UICamera = UIPointer.currentCamera;
        var speaker = new SceneObject("speaker", Top).AddComponent<Speaker>();
        var speakerOut = new SceneObject("out", Top).AddComponent<KyAudio.VoiceSpeakerOut>();
        Top.AddComponent(new MainScript { Speaker = speaker, SpeakerOut = speakerOut });
        Step();
        // The frequency is read only after all three clicks, so it reflects the last choice.
        foreach (var y in new[] { 340, 314, 288 }) Click(-600, y);
        Step();
        Assert.Equal((16000, null), (speaker.audioFrequency, speakerOut.GetComponent<AudioSource>()));
        Global.UICamera = null;
    }

    [Fact]
    public void Destroyed_text_returns_its_labels_to_the_pool()
    {
        var host = new SceneObject("text", Top).AddComponent(new RichTextHost { html = "one <font color=#FF0000>two</font>" });
        host.RefreshImmediately();
        // Collected before the destruction, because the host can no longer be searched afterwards.
        var labels = host.Host.GetComponentsInChildren<UILabel>();
        SceneObject.Destroy(host.Host);
        Step();
        Assert.All(labels, static label => Assert.True(label.Exists()));
        // Proves that the pool hands out one of these very labels. It also fails if no labels were
        // found, a case that Assert.All would let pass.
        Assert.Contains(RichTextPool.Instance.GetPoolableLabel(), labels);
    }

    [Fact]
    public void Pooled_labels_do_not_keep_closed_windows_alive()
    {
        // The windows are created in a separate method so that no local variable here keeps them
        // reachable.
        var windows = OpenAndClose(5);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The second collection frees objects that were kept until their finalizers had run.
        GC.Collect();
        // One window may still be referenced by a reused list.
        Assert.InRange(windows.Count(static reference => reference.IsAlive), 0, 1);
    }

    /// <summary>
    /// If this were inlined, its strong references could live on in the caller's frame and keep the
    /// windows from being collected.
    /// </summary>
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
        // Only weak references leave the method; the list of windows itself becomes unreachable on
        // return.
        return windows.ConvertAll(static window => new WeakReference(window));
    }

    [Fact]
    public void Picked_item_flies_into_the_bag_and_is_destroyed()
    {
        var icon = new SceneObject("icon", Top);
        icon.Transform.LocalPosition = new Vector3(-300, 40, 0);
        icon.AddComponent(new FlyToBag { time = 0.5f }).StartMove(_ => _events.Add("arrived"));
        Step(15);
        // The range excludes the start at -300, so the icon must be under way by now. The next 40
        // frames exceed the rest of its half-second flight.
        Assert.InRange(icon.Transform.LocalPosition.X, -240, -20);
        Step(40);
        Assert.Equal(["arrived"], _events);
        Assert.False(icon.Exists());
    }
}
