using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The player's view of the leader: near and far, close looks, and shakes on top of it.</summary>
public sealed class CameraTests : IDisposable
{
    private readonly Camera _eye;
    private readonly SceneObject _leader;
    private readonly PlayerCamera _follow;

    public CameraTests()
    {
        World.Clear(survivorsToo: true);
        Global.MainCamera = _eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        _leader = new SceneObject("Leader") { Tag = "Leader" };
        _follow = new SceneObject("scene").AddComponent(new PlayerCamera { haveBloom = true });
        _follow.InitPlayerCamera();
        _follow.canZoom = true;
    }

    public void Dispose() => GameHost.End();

    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(0.05);
            Input.BeginFrame();
        }
    }

    private float Distance => Vector3.Distance(_eye.Transform.Position, _follow.GetLeaderPos());

    [Theory]
    [InlineData(true, 0, 20.2f)]
    [InlineData(true, 1, 17.4f)]
    [InlineData(true, 9, 16)]
    [InlineData(true, -9, 30)]
    [InlineData(false, 1, 20.2f)]
    public void The_wheel_brings_the_camera_nearer_within_bounds(bool canZoom, float notches, float distance)
    {
        _follow.canZoom = canZoom;
        Assert.Equal(20.2f, Distance, 0.01f);
        Input.FeedWheel(notches);
        Step(30);
        Assert.Equal(distance, Distance, 0.01f);
        _leader.Transform.Position = new Vector3(7, 0, 3);
        Step(1);
        Assert.Equal(distance, Distance, 0.01f);
    }

    /// <summary>On the island in the dry lake the ground ended below the upper edge of the picture.</summary>
    [Theory]
    [InlineData(9)]
    [InlineData(-9)]
    public void From_a_hill_the_ground_below_is_seen_up_to_the_edge_of_the_picture(float notches)
    {
        const int height = 5;
        Input.FeedWheel(notches);
        Step(30);
        var ray = _eye.ScreenRay(new Vector2(Screen.WindowWidth / 2, Screen.WindowHeight));
        var ground = ray.Origin + ray.Direction * ((-height - ray.Origin.Y) / ray.Direction.Y);
        Assert.InRange(_eye.WorldToScreen(ground).Z, 20, _eye.Far);
    }

    /// <summary>The skills lie along the lower edge, the chat in the corner beside them, and the small map with the quests at the right.</summary>
    [Theory]
    [InlineData(1280, 720, 0)]
    [InlineData(960, 720, 0)]
    [InlineData(1680, 720, 0)]
    [InlineData(1280, 720, -3)] // from a quay
    public void Hero_and_foe_stand_clear_of_the_bars_from_wherever_one_shoots(int width, int height, float ground)
    {
        Screen.SetWindowSize(width, height);
        var hero = _follow.GetLeaderPos();
        var turn = _eye.Transform.Rotation;
        for (var way = 0f; way < MathF.Tau; way += 0.3f)
            foreach (var far in new[] { 2, 5, 9 })
            {
                var foe = hero + new Vector3(MathF.Sin(way) * far, ground, MathF.Cos(way) * far);
                _eye.Transform.Position = hero - _eye.Transform.Forward * 20.2f + Vector3.Transform(_follow.ComputeOffset((foe, 1.5f)),
                    turn);
                foreach (var place in new[] { hero, foe })
                {
                    var at = _eye.WorldToScreen(place);
                    Assert.True(at.X > 20 && at.X < width - 240 && at.Y < height - 20
                        && at.Y > (at.X < 330 ? 140 : 95), $"{at} {far} m away, at {way}");
                }
            }
        Assert.Equal(Vector3.Zero, _follow.ComputeOffset((hero + Vector3.UnitX * 2, 1.5f)));
        Screen.SetWindowSize(1280, 720);
    }

    /// <summary>With the button held he runs to where the pointer lies: close above the skills he came to a stop there, with his great foe behind him.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(9)]
    [InlineData(13)]
    public void Whoever_runs_towards_the_player_has_ground_before_him_to_click(float far)
    {
        var hero = _follow.GetLeaderPos();
        var turn = _eye.Transform.Rotation;
        var foe = hero + new Vector3(far, 0, far) / MathF.Sqrt(2);
        _eye.Transform.Position = hero - _eye.Transform.Forward * 20.2f + Vector3.Transform(_follow.ComputeOffset((foe, 2.5f),
            PlayerCamera.HeroRadiusWithClickArea), turn);
        Assert.InRange(_eye.WorldToScreen(hero).Y, 250, 400);
    }

    /// <summary>From the middle of 1280 x 720 units. A sign hangs above its place.</summary>
    [Theory]
    [InlineData(100, 50, 100, 50)]
    [InlineData(-900, 0, -566, 0)]
    [InlineData(0, 700, 0, 236)]       // below the frame of the foe
    [InlineData(-500, -400, -500, -200)] // above the chat
    [InlineData(560, 0, 560, -110)]    // below the quests
    [InlineData(400, 236, 340, 236)]   // beside the small map
    [InlineData(-560, 300, -560, 184)] // below the hero's plate and what works on him
    public void The_sign_of_a_foe_beyond_the_picture_stays_at_its_edge(float x, float y, float seenX, float seenY) =>
        Assert.Equal(new Vector2(seenX, seenY), PlayerCamera.AvoidHud(new(x, y), new(100, 40)));

    /// <summary>The sign is 100 wide and 40 high, and what glows a circle in the middle.</summary>
    [Theory]
    [InlineData(0, 0, 60, 0, 60)]
    [InlineData(0, 0, 20, 0, 20)]
    [InlineData(200, 0, 60, 200, 0)]        // beside it already
    [InlineData(0, 200, 230, 0, 236)]
    [InlineData(0, 200, 290, 0, 236)]       // no room above it: a part is seen
    public void The_sign_of_a_foe_stands_beside_what_it_warns_of(float x, float y, float radius, float seenX, float seenY)
    {
        var place = LabelPlacement.FindFreePlace(new(x, y), new(100, 40), [(Vector2.Zero, new(radius), 1)]);
        Assert.InRange(Vector2.Distance(place, new(seenX, seenY)), 0, 30);
    }

    [Fact]
    public void Words_over_the_scene_stay_where_they_are_for_common_foes()
    {
        Step(1);
        _follow.Enabled = false;
        var words = new SceneObject("words").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline });
        // He comes from below them and goes out of the picture above.
        for (var i = 0; i < 160; i++)
        {
            _eye.OpponentSphere = (_eye.Transform.Position + _eye.Transform.Forward * 20 + _eye.Transform.Up * (i * 0.05f - 3), 2);
            Step(1);
            Assert.Equal(Vector2.Zero, words.UpdateOffset(new(0, 100), new(400, 80)));
        }
    }

    [Fact]
    public void Another_line_leaves_the_frame_of_the_foe_free()
    {
        Step(1);
        _follow.Enabled = false;
        var words = new SceneObject("words").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Hint });
        Assert.Equal(Vector2.Zero, words.UpdateOffset(new(0, 200), new(400, 50)));
        Assert.Equal(new Vector2(0, -24), words.UpdateOffset(new(0, 200), new(400, 100)));
    }

    /// <summary>Each word is 0.4 s: "look" and "back" ask for a close look and its end.</summary>
    [Theory]
    [InlineData("look - -", "close")]
    [InlineData("look&back", "afar")]           // taken back at once
    [InlineData("look - - back", "afar")]
    [InlineData("look - - other -", "close")]       // who is looked at stays
    [InlineData("look other - - -", "other")]         // on the way there the goal may change
    [InlineData("look - - back look - - -", "close")]
    public void A_close_look_goes_there_and_back_to_the_leader(string words, string view)
    {
        Atmosphere.FogEnd = 120;
        foreach (var word in words.Split(' '))
        {
            if (word.StartsWith("look", StringComparison.Ordinal) || word == "other")
                _follow.FocusOnTarget(new Vector3(word == "other" ? 90 : 50, 2, 0), Quaternion.Identity, 40, 60);
            if (word.EndsWith("back", StringComparison.Ordinal))
                _follow.ReleaseFocus();
            Step(8);
        }
        _leader.Transform.Position = new Vector3(3, 0, 0);
        Step(2);
        if (view == "afar")
            Assert.Equal((20.2, 25, _follow.intensity),
                (Math.Round(Distance, 1), _eye.FieldOfView, _eye.GetComponent<FxBloom>()!.intensity));
        else
            Assert.Equal((view == "close" ? 50 : 90, 40), (_eye.Transform.Position.X, _eye.FieldOfView));
    }

    [Theory]
    [InlineData(6, true)]
    [InlineData(0, false)]      // a view of the land is sharp
    public void A_close_look_is_sharp_where_somebody_stands(float distance, bool isSoftElsewhere)
    {
        QdQualityManager.CameraBloomEnabled = true;
        var face = new SceneObject("face").Transform;
        face.Position = new Vector3(1, 0, distance);
        _follow.FocusOnTarget(Vector3.Zero, Quaternion.Identity, 40, 60, distance > 0 ? face : null);
        Step(30);
        var effect = _eye.GetComponent<FxDepthOfField>()!;
        Assert.Equal((isSoftElsewhere, distance), (effect.Enabled, effect.focusDist));
        Assert.InRange(_eye.Clearance, 0, Math.Max(0, distance - 1));
    }

    /// <summary>Whichever way he faces: the picture turns about him.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(45)]
    [InlineData(180)]
    [InlineData(225)]
    public void Whom_a_close_look_is_for_stays_in_the_picture(float turn)
    {
        var face = new SceneObject("face").Transform;
        face.Position = new Vector3(2, 0, 1);
        var rotation = Angles.FromEuler(5, turn, 0);
        _follow.FocusOnTarget(face.Position + Vector3.UnitY - Vector3.Transform(new Vector3(0.4f, 0, 3), rotation), rotation, 40, 60, face);
        for (var i = 0; i < 30; i++)
        {
            Step(1);
            Assert.InRange(Angles.Between(_eye.Transform.Forward, face.Position + Vector3.UnitY - _eye.Transform.Position), 0, 12);
            // He is drawn, and nothing before him.
            Assert.True(_eye.IsBeyondClearance(Layers.Sprites, face.Position + Vector3.UnitY)
                && (_eye.Clearance > 0 || _eye is { Subject: not null, OpponentSphere.Radius: > 0 }));
        }
    }

    [Fact]
    public void A_shake_lies_on_top_of_the_view_and_ends_where_the_view_is()
    {
        var shake = CameraShake.Instance!;
        shake.ShakeForSeconds(1, 0.01f, 0.02f, 0.02f);
        shake.ShakeForSeconds(0.1f, 0.01f, 0.01f, 0.01f);
        Step(10);
        Assert.InRange(MathF.Abs(Distance - 20.2f) + Vector3.Distance(_eye.Transform.Position,
            _follow.GetLeaderPos() - _eye.Transform.Forward * 20.2f), 0.0001f, 0.6f);
        Step(15);
        Assert.False(shake.Enabled);
        Assert.Equal(20.2f, Distance, 0.001f);
    }

    /// <summary>Quick frames show more of it, none shows it farther or longer; and whoever wants none sees none.</summary>
    [Theory]
    [InlineData(30, false, 0.057f)]
    [InlineData(60, false, 0.057f)]
    [InlineData(144, false, 0.057f)]
    [InlineData(60, true, 0)]
    public void The_shake_of_a_blow_is_the_same_at_each_rate(int rate, bool isOff, float most)
    {
        CameraShake.DisableCameraShake = isOff;
        var place = _eye.Transform.Position;
        var farthest = 0f;
        var last = 0;
        CameraShake.Instance!.ShakeForSeconds(0.15f, 0.01f, 0.002f, 0.002f);
        for (var frame = 1; frame < rate; frame++)
        {
            GameLoop.Step(1.0 / rate);
            var way = Vector3.Distance(place, _eye.Transform.Position);
            if (way > 0.0001f) (farthest, last) = (Math.Max(farthest, way), frame);
        }
        CameraShake.DisableCameraShake = false;
        Assert.InRange(farthest, most / 10, most);
        Assert.InRange(last, 0, 0.15 * rate + 1);
    }

    [Theory]
    [InlineData(1920, 1080, 7, 6, 1.907f)]
    [InlineData(1920, 1080, 12, 9, 1.907f)]     // more than 10 is 10
    [InlineData(4, 4, 1, 1, 1)]
    public void A_wider_shine_halves_the_picture_more_often(int width, int height, float diffusion, int steps, float reach)
    {
        var found = PostEffectManager.StepsFor(width, height, diffusion);
        Assert.Equal(steps, found.Steps);
        Assert.Equal(reach, found.Reach, 0.001f);
    }

    [Fact]
    public void An_effect_may_ask_for_a_shine_while_it_lasts()
    {
        Assert.False(PostEffectManager.Instance!.Enabled);
        PostEffectManager.Instance.InvokeBloom(7, 0.9f, 1.8f, 0.4f, 0.5f);
        Step(5);
        Assert.True(PostEffectManager.Instance.Enabled);
        Step(10);
        Assert.False(PostEffectManager.Instance.Enabled);
    }

    [Fact]
    public void A_push_turns_round_the_target_before_it_tells_its_end()
    {
        var stage = new SceneObject("cameras");
        var cameras = stage.AddComponent(new CamerasSwitch
        { SelfCamera = new SceneObject("self").AddComponent<Camera>(), TargetCamera = new SceneObject("target").AddComponent<Camera>() });
        Step(1);
        Assert.Equal((true, false), (_eye.Enabled, cameras.TargetCamera!.Enabled));
        var ends = 0;
        cameras.SetTargetTransform(_leader.Transform, new Vector3(1, 2, 1), 0, 0.5f, 4, 0);
        cameras.SwitchCamera(CamerasSwitch.CamerasMode.PushMode, (int)CamerasSwitch.CamerasType.TargetCamera,
            CamerasSwitch.TweenOfAfterPushMode.Rotate, 1, 0.5f, orienttopath: false, addSpritesLayer: false, (_, _) => ends++);
        Step(30);
        Assert.Equal((0, false, true), (ends, _eye.Enabled, cameras.TargetCamera.Enabled));
        Step(35);
        Assert.Equal(1, ends);
        Assert.Equal(new Vector3(0, 2, 4), cameras.TargetCamera.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.7f);
    }

    /// <summary>Whatever becomes of a staged scene, the player sees the land again and can click on it.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void The_view_outlives_a_stage(bool rides, bool ends)
    {
        var stage = new SceneObject("stage");
        if (rides)
        {
            new SceneObject("Camera", new SceneObject("Camera001", stage)).AddComponent(new Camera { Enabled = false });
            stage.AddComponent(new TweenCamera { time = 1 });
            Step(2);
            Assert.Equal("Camera001", _eye.Transform.Parent?.Host.Name);
        }
        else
        {
            var cameras = stage.AddComponent(new CamerasSwitch { TargetCamera = new SceneObject("target").AddComponent<Camera>() });
            Step(1);
            cameras.SwitchCamera(CamerasSwitch.CamerasMode.NpcMode, (int)CamerasSwitch.CamerasType.TargetCamera,
                CamerasSwitch.TweenOfAfterPushMode.None, 0, 0, orienttopath: false, addSpritesLayer: false, notify: null);
            // Somebody else covers the scene meanwhile.
            UIManager.Instance.SetScenceCamera(false);
            UIManager.Instance.SetScenceCamera(true);
            Assert.Equal((false, false), (_eye.Enabled, Global.IsMainCamera));
        }
        if (ends)
            EngineObject.Destroy(stage);
        else
            stage.SetActive(false);
        Step(2);
        Assert.Equal((true, true), (_eye.Exists() && _eye.IsActiveAndEnabled, Global.IsMainCamera));
    }

    [Fact]
    public void A_camera_is_moved_from_where_it_is()
    {
        var leader = _leader.AddComponent(new CameraController { Cam = new SceneObject("simple") });
        var move = new SceneObject("move").AddComponent(new MoveCamera { cc = leader, to = new Vector3(6, 4, 4) });
        Step(1);
        move.Play(isReverse: false);
        Assert.InRange(leader.CamHeight, 11, 12);
        Step(25);
        Assert.Equal((6, 4, false), (leader.CamHeight, leader.CamHeightPushback, move.NormalState));
        move.Play(isReverse: true);
        Step(25);
        Assert.Equal((12, 8, true), (leader.CamHeight, leader.CamHeightPushback, move.NormalState));
    }
}
