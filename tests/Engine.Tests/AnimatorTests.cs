/*
 * Drives an Animator on a rig of two bones and checks which clip it chooses and which pose
 * results. The constructor builds a new model with five clips for each test. Their arm track moves
 * by one unit per second along x, so the arm's x position can be read as the time in the clip.
 * Tests set flags or play clips, advance the time with Evaluate or GameLoop.Step, and then read
 * the clip, its time or the skeleton's palette. The World is static, so it is cleared before and
 * after each test.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests how flags, commands and the ends of clips select the current clip, and how poses are blended.</summary>
public sealed class AnimatorTests : IDisposable
{
    private readonly Animator _animator;

    public AnimatorTests()
    {
        World.Clear(survivorsToo: true);
        // The palette has one entry, for bone 1, the arm. That is why the tests read the arm's x
        // position from Palette[0].M41.
        var rig = new SkeletonRig("test", ["root", "arm"], [-1, 0],
            [new BonePose(Vector3.Zero, Quaternion.Identity, 1), new BonePose(Vector3.UnitY, Quaternion.Identity, 1)], [1],
                [Matrix4x4.Identity]);
        var sceneObject = new SceneObject("model");
        sceneObject.AddComponent<Skeleton>().Rig = rig;
        _animator = sceneObject.AddComponent<Animator>();
        _animator.Controller = new AnimatorController("test",
            [Clip("Stand", 2, true), Clip("Run", 1, true), Clip("Hit", 0.5f, false), Clip("Die", 1, false), Clip("Sleep", 1, false)]);
    }

    public void Dispose() => World.Clear(survivorsToo: true);

    /// <summary>
    /// Makes 30 keys per second plus one for the end: 0.5 s gives 16 keys, with x from 0 to 0.5.
    /// </summary>
    private static AnimationClip Clip(string name, float length, bool loop) => new(name, length, loop,
        [new AnimationClip.Track("arm", null, [.. Enumerable.Range(0, (int)(length * 30) + 1).Select(i => new Vector3(i / 30f, 0, 0))],
            null)]);

    [Theory]
    // commands (+ sets a flag, - clears it, ! plays a clip), seconds, expected clip, expected time in seconds
    [InlineData("", 0.5f, "Stand", 0.5f)]
    [InlineData("+Run", 0.5f, "Run", 0.5f)]
    [InlineData("+Stand", 0.5f, "Stand", 0.5f)]              // the flag of the current looping clip has no effect
    [InlineData("+Stand +Hit", 0.4f, "Hit", 0.4f)]           // the flag set last wins
    [InlineData("+Run +Hit -Hit", 0.4f, "Run", 0.4f)]        // a cleared flag does not count
    [InlineData("+Stand +Hit", 0.6f, "Stand", 0f)]           // at its end, the clip is followed by that of another flag
    [InlineData("+Die", 3f, "Die", 3f)]                      // without another flag, the last frame stays
    [InlineData("+Stand !Sleep@1", 2f, "Sleep", 3f)]         // a clip started at its end stays, whatever flags are set
    [InlineData("+Run !Hit@0.5", 0.1f, "Hit", 0.35f)]        // a command overrides flags set before it
    [InlineData("+Nonsense !Nonsense@0", 0.5f, "Stand", 0.5f)]
    public void Flags_and_commands_choose_the_clip(string commands, float seconds, string state, float time)
    {
        foreach (var command in commands.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (command[0] == '+')
                _animator.SetBool(command[1..], true);
            else if (command[0] == '-')
                _animator.SetBool(command[1..], false);
            else
                _animator.Play(command[1..].Split('@')[0],
                    float.Parse(command.Split('@')[1], System.Globalization.CultureInfo.InvariantCulture));
        // All the time passes in one step. If a clip ends within it, the rest is not carried over:
        // "+Stand +Hit" after 0.6 s expects Stand at 0, not at 0.1.
        _animator.Evaluate(seconds);
        Assert.Equal(state, _animator.CurrentClip!.Name);
        // NormalizedTime counts clip lengths and goes on beyond 1, so a clip that stays on its
        // last frame still shows the time passed.
        Assert.Equal(time, _animator.NormalizedTime * _animator.CurrentClip.Length, 0.01f);
    }

    private sealed class Listener : Behaviour
    {
        public int Heard;

        /// <summary>
        /// Called by its name through the clip event, although it is private.
        /// </summary>
        private void OnStep() => Heard++;
    }

    /// <summary>How often an event is raised within a time in seconds, in steps of 0.1 s.</summary>
    [Theory]
    [InlineData("Run", 0.5f, 3.2f, 3)]          // once in each loop
    [InlineData("Run", 0f, 3.2f, 4)]
    [InlineData("Die", 0.95f, 3.2f, 1)]
    [InlineData("Die", 1f, 3.2f, 1)]            // an event at the end of the clip
    [InlineData("Die", 1f, 0.9f, 0)]
    public void Clip_event_calls_its_method_whenever_the_clip_passes_it(string clip, float time, float seconds, int heard)
    {
        var listener = _animator.Host.AddComponent<Listener>();
        // The same event is added twice, but the expected counts are those of a single one, so a
        // duplicate must not call the method again.
        for (var i = 0; i < 2; i++)
            _animator.Controller!.Find(clip)!.AddEvent(time, "OnStep");
        _animator.Play(clip);
        // 3.2 s makes 32 steps. Rounding keeps a float error from adding one.
        for (var i = 0; i < Math.Round(seconds * 10); i++)
            _animator.Evaluate(0.1f);
        Assert.Equal(heard, listener.Heard);
    }

    [Fact]
    public void Copied_model_has_its_own_bones()
    {
        var copy = SceneObject.Instantiate(_animator.Host).GetComponent<Skeleton>()!;
        Assert.Single(copy.Palette);
        Assert.NotSame(_animator.GetComponent<Skeleton>()!.Palette, copy.Palette);
    }

    [Fact]
    public void Controller_without_clips_plays_nothing()
    {
        _animator.Controller = new AnimatorController("empty", []);
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
        Assert.Null(_animator.CurrentClip);
    }

    [Fact]
    public void Character_on_an_animated_object_keeps_its_own_pose()
    {
        var table = new SceneObject("table");
        _animator.Transform.SetParent(table.Transform);
        table.AddComponent(new ClipPlayer { Clips = [new AnimationClip("Turn", 1, loop: true, [])] });
        for (var i = 0; i < 3; i++) GameLoop.Step(0.25);
        Assert.True(table.GetComponent<ClipPlayer>()!.IsPlaying);
        // Three steps of 0.25 s bring the arm to 0.75 at most; the lower bound leaves room for a
        // late start. Without its own animation it would stay at 0.
        Assert.InRange(_animator.GetComponent<Skeleton>()!.Palette[0].M41, 0.4f, 0.8f);
    }

    [Fact]
    public void Restarted_animator_updates_the_pose_of_a_model_that_was_out_of_sight()
    {
        var skeleton = _animator.GetComponent<Skeleton>()!;
        _animator.Host.AddComponent(new SkinnedMeshRenderer { Skeleton = skeleton });
        // Comes after the renderer is added, so the skeleton is enabled anew while a renderer
        // already refers to it.
        skeleton.Enabled = false;
        skeleton.Enabled = true;
        _animator.Play("Die");
        _animator.Evaluate(1);
        // No camera has seen the body for several frames.
        for (var i = 0; i < 5; i++) GameLoop.Step(0.1);
        _animator.Restart();
        GameLoop.Step(0.1);
        // The arm stood at 1, the end of "Die". A pose that was not updated would still show that
        // instead of 0.1.
        Assert.Equal(0.1f, skeleton.Palette[0].M41, 0.01f);
    }

    [Fact]
    public void Flag_raised_again_restarts_its_clip()
    {
        _animator.SetBool("Stand", true);
        _animator.Evaluate(0.1f);
        _animator.SetBool("Hit", true);
        _animator.Evaluate(0.3f);
        Assert.True(_animator.IsPlaying("Hit"));
        // The flag falls and rises without an Evaluate in between, and this must still count as a
        // new start: the clip is then at 0.1 s, not at 0.4 s. The factor 0.5 below is the length
        // of "Hit".
        _animator.SetBool("Hit", false);
        _animator.SetBool("Hit", true);
        _animator.Evaluate(0.1f);
        Assert.Equal(0.1f, _animator.NormalizedTime * 0.5f, 0.01f);
    }

    [Fact]
    public void Return_during_a_cross_fade_resumes_the_previous_clip()
    {
        _animator.SetBool("Run", true);
        _animator.Evaluate(0.5f);
        _animator.CrossFade("Hit", 0.15f);
        _animator.Evaluate(0.02f);
        _animator.SetBool("Run", false);
        _animator.SetBool("Run", true);
        _animator.Evaluate(0.02f);
        Assert.True(_animator.IsPlaying("Run"));
        // Run goes on from where it was: 0.5 + 0.02 + 0.02 = 0.54. A restart would give 0.02. The
        // pose has a wider tolerance because it may still contain a share of "Hit".
        Assert.Equal(0.54f, _animator.NormalizedTime, 0.01f);
        Assert.Equal(0.54f, _animator.GetComponent<Skeleton>()!.Palette[0].M41, 0.05f);
    }

    /// <summary>A waist can turn by about 60 degrees. If the clip turns farther, the hips and legs turn, too.</summary>
    [Theory]
    [InlineData(30, 0, 2)]
    [InlineData(-90, 0, 33)]
    [InlineData(0, 0.8f, 5)]
    [InlineData(180, 0, 180)]
    public void Layer_turns_the_hips_only_beyond_the_range_of_the_waist(float whirl, float aside, float legs)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, whirl * MathF.PI / 180);
        var bones = _animator.GetComponent<Skeleton>()!;
        _animator.Controller = new AnimatorController("whirl",
            [new AnimationClip("Run", 1, true, []),
                new AnimationClip("Whirl", 1, false, [new AnimationClip.Track("root", [turn], null, null)])]);
        _animator.Play("Whirl");
        // The whirl goes on from the arm upwards, while the flag set below chooses Run for the
        // rest of the body. Here whirl is in degrees and aside in radians.
        _animator.ContinueOnLayer("arm");
        _animator.TurnLayer(aside);
        _animator.SetBool("Run", true);
        // 0.6 s in total, so the whirl of 1 s has not ended when the pose is checked.
        for (var i = 0; i < 30; i++) _animator.Evaluate(0.02f);
        Assert.True(_animator.IsPlaying("Run"));
        Assert.Equal(legs, Angles.Between(bones.Pose[0].Rotation, Quaternion.Identity), 1f);
        // However the turn is divided, hips and arm together must reach all of it. At -90 degrees
        // the hips take 33 and the arm the other 57.
        Assert.Equal(0, Angles.Between(bones.Pose[0].Rotation * bones.Pose[1].Rotation,
            Quaternion.CreateFromAxisAngle(Vector3.UnitY, aside) * turn), 0.5f);
    }

    [Fact]
    public void Cross_fade_blends_the_poses_and_attachment_points_follow()
    {
        var skeleton = _animator.GetComponent<Skeleton>()!;
        var hand = new SceneObject("hand", _animator.Host);
        hand.AddComponent(new BoneAnchor { Owner = skeleton, Bone = 1 });
        skeleton.Enabled = false;
        skeleton.Enabled = true;
        _animator.Evaluate(1);
        Assert.Equal(1, hand.Transform.LocalPosition.X, 0.01f);
        _animator.CrossFade("Run", 0.2f);
        _animator.Evaluate(0.1f);
        // The fade is half done after 0.1 of 0.2 s: Stand is at 1.1 and Run at 0.1, so the mean is
        // 0.6.
        Assert.Equal((1.1f + 0.1f) / 2, hand.Transform.LocalPosition.X, 0.02f);
        Assert.Equal(hand.Transform.LocalPosition.X, skeleton.Palette[0].M41, 0.001f);
    }
}
