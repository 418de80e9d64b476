using System.Numerics;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>How flags, commands and the ends of clips choose what plays.</summary>
public sealed class AnimatorTests : IDisposable
{
    private readonly Animator _animator;

    public AnimatorTests()
    {
        World.Clear(survivorsToo: true);
        var rig = new SkeletonRig("test", ["root", "arm"], [-1, 0],
            [new BonePose(Vector3.Zero, Quaternion.Identity, 1), new BonePose(Vector3.UnitY, Quaternion.Identity, 1)], [1], [Matrix4x4.Identity]);
        var thing = new SceneObject("model");
        thing.AddComponent<Skeleton>().Rig = rig;
        _animator = thing.AddComponent<Animator>();
        _animator.Controller = new AnimatorController("test",
            [Clip("Stand", 2, true), Clip("Run", 1, true), Clip("Hit", 0.5f, false), Clip("Die", 1, false), Clip("Sleep", 1, false)]);
    }

    public void Dispose() => World.Clear(survivorsToo: true);

    private static AnimationClip Clip(string name, float length, bool loop) => new(name, length, loop,
        [new AnimationClip.Track("arm", null, [.. Enumerable.Range(0, (int)(length * 30) + 1).Select(i => new Vector3(i / 30f, 0, 0))], null)]);

    [Theory]
    // commands, seconds, what plays then, its time in seconds
    [InlineData("", 0.5f, "Stand", 0.5f)]
    [InlineData("+Run", 0.5f, "Run", 0.5f)]
    [InlineData("+Stand", 0.5f, "Stand", 0.5f)]              // raising the flag of what loops already changes nothing
    [InlineData("+Stand +Hit", 0.4f, "Hit", 0.4f)]           // the last flag set wins
    [InlineData("+Run +Hit -Hit", 0.4f, "Run", 0.4f)]        // of those that are still set
    [InlineData("+Stand +Hit", 0.6f, "Stand", 0f)]           // a clip that ends gives way to another raised flag
    [InlineData("+Die", 3f, "Die", 3f)]                      // without one it holds its last frame
    [InlineData("+Stand !Sleep@1", 2f, "Sleep", 3f)]         // entered at its end it holds, whatever is raised
    [InlineData("+Run !Hit@0.5", 0.1f, "Hit", 0.35f)]        // a command beats flags in its own evaluation
    [InlineData("+Nonsense !Nonsense@0", 0.5f, "Stand", 0.5f)]
    public void Choosing(string commands, float seconds, string state, float time)
    {
        foreach (var command in commands.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            if (command[0] == '+')
                _animator.SetBool(command[1..], true);
            else if (command[0] == '-')
                _animator.SetBool(command[1..], false);
            else
                _animator.Play(command[1..].Split('@')[0], float.Parse(command.Split('@')[1], System.Globalization.CultureInfo.InvariantCulture));
        _animator.Evaluate(seconds);
        Assert.Equal(state, _animator.CurrentClip!.Name);
        Assert.Equal(time, _animator.NormalizedTime * _animator.CurrentClip.Length, 0.01f);
    }

    private sealed class Listener : Behaviour
    {
        public int Heard;

        private void OnStep() => Heard++;
    }

    /// <summary>How often an event is told within so many seconds, in steps of a tenth.</summary>
    [Theory]
    [InlineData("Run", 0.5f, 3.2f, 3)]          // once a round
    [InlineData("Run", 0f, 3.2f, 4)]
    [InlineData("Die", 0.95f, 3.2f, 1)]
    [InlineData("Die", 1f, 3.2f, 1)]            // its end
    [InlineData("Die", 1f, 0.9f, 0)]
    public void A_clip_tells_its_player_of_events(string clip, float time, float seconds, int heard)
    {
        var listener = _animator.Host.AddComponent<Listener>();
        for (var i = 0; i < 2; i++)
            _animator.Controller!.Find(clip)!.AddEvent(time, "OnStep");
        _animator.Play(clip);
        for (var i = 0; i < Math.Round(seconds * 10); i++)
            _animator.Evaluate(0.1f);
        Assert.Equal(heard, listener.Heard);
    }

    [Fact]
    public void A_copy_stands_on_bones_of_its_own()
    {
        var copy = SceneObject.Instantiate(_animator.Host).GetComponent<Skeleton>()!;
        Assert.Single(copy.Palette);
        Assert.NotSame(_animator.GetComponent<Skeleton>()!.Palette, copy.Palette);
    }

    [Fact]
    public void A_controller_without_clips_leaves_the_model_at_rest()
    {
        _animator.Controller = new AnimatorController("empty", []);
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
        Assert.Null(_animator.CurrentClip);
    }

    [Fact]
    public void Whoever_stands_on_a_turning_table_keeps_his_own_pose()
    {
        var table = new SceneObject("table");
        _animator.Transform.SetParent(table.Transform);
        table.AddComponent(new ClipPlayer { Clips = [new AnimationClip("Turn", 1, loop: true, [])] });
        for (var i = 0; i < 3; i++) GameLoop.Step(0.25);
        Assert.True(table.GetComponent<ClipPlayer>()!.IsPlaying);
        Assert.InRange(_animator.GetComponent<Skeleton>()!.Palette[0].M41, 0.4f, 0.8f);
    }

    [Fact]
    public void Whoever_gets_the_body_of_a_fallen_one_stands_from_his_first_picture_on()
    {
        var skeleton = _animator.GetComponent<Skeleton>()!;
        _animator.Host.AddComponent(new SkinnedMeshRenderer { Skeleton = skeleton });
        skeleton.Enabled = false;
        skeleton.Enabled = true;
        _animator.Play("Die");
        _animator.Evaluate(1);
        // Nobody has seen it for a while.
        for (var i = 0; i < 5; i++) GameLoop.Step(0.1);
        _animator.Restart();
        GameLoop.Step(0.1);
        Assert.Equal(0.1f, skeleton.Palette[0].M41, 0.01f);
    }

    [Fact]
    public void A_second_hit_starts_the_clip_again_and_a_kept_flag_does_not_interrupt()
    {
        _animator.SetBool("Stand", true);
        _animator.Evaluate(0.1f);
        _animator.SetBool("Hit", true);
        _animator.Evaluate(0.3f);
        Assert.True(_animator.IsPlaying("Hit"));
        _animator.SetBool("Hit", false);
        _animator.SetBool("Hit", true);
        _animator.Evaluate(0.1f);
        Assert.Equal(0.1f, _animator.NormalizedTime * 0.5f, 0.01f);
    }

    [Fact]
    public void Feet_go_on_with_their_step_after_what_has_hardly_begun()
    {
        _animator.SetBool("Run", true);
        _animator.Evaluate(0.5f);
        _animator.CrossFade("Hit", 0.15f);
        _animator.Evaluate(0.02f);
        _animator.SetBool("Run", false);
        _animator.SetBool("Run", true);
        _animator.Evaluate(0.02f);
        Assert.True(_animator.IsPlaying("Run"));
        Assert.Equal(0.54f, _animator.NormalizedTime, 0.01f);
        Assert.Equal(0.54f, _animator.GetComponent<Skeleton>()!.Palette[0].M41, 0.05f);
    }

    /// <summary>Arms that go on by themselves look where their clip looks. A waist gives way by some sixty degrees: whoever whirls takes his legs along.</summary>
    [Theory]
    [InlineData(30, 0, 2)]
    [InlineData(-90, 0, 33)]
    [InlineData(0, 0.8f, 5)]
    [InlineData(180, 0, 180)]
    public void Legs_turn_only_as_far_as_a_waist_does_not(float whirl, float aside, float legs)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, whirl * MathF.PI / 180);
        var bones = _animator.GetComponent<Skeleton>()!;
        _animator.Controller = new AnimatorController("whirl",
            [new AnimationClip("Run", 1, true, []), new AnimationClip("Whirl", 1, false, [new AnimationClip.Track("root", [turn], null, null)])]);
        _animator.Play("Whirl");
        _animator.ContinueOnLayer("arm");
        _animator.TurnLayer(aside);
        _animator.SetBool("Run", true);
        for (var i = 0; i < 30; i++) _animator.Evaluate(0.02f);
        Assert.True(_animator.IsPlaying("Run"));
        Assert.Equal(legs, Angles.Between(bones.Pose[0].Rotation, Quaternion.Identity), 1f);
        Assert.Equal(0, Angles.Between(bones.Pose[0].Rotation * bones.Pose[1].Rotation, Quaternion.CreateFromAxisAngle(Vector3.UnitY, aside) * turn), 0.5f);
    }

    [Fact]
    public void Fading_mixes_both_poses_and_hang_points_follow_the_bone()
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
        Assert.Equal((1.1f + 0.1f) / 2, hand.Transform.LocalPosition.X, 0.02f);
        Assert.Equal(hand.Transform.LocalPosition.X, skeleton.Palette[0].M41, 0.001f);
    }
}
