using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The camera that follows the leader: zoom, close-ups, cutscenes and shakes.</summary>
public sealed class CameraTests : IDisposable
{
    private readonly Camera _camera;
    private readonly SceneObject _leader;
    private readonly PlayerCamera _playerCamera;

    public CameraTests()
    {
        World.Clear(survivorsToo: true);
        Global.MainCamera = _camera = new SceneObject("camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        _leader = new SceneObject("Leader") { Tag = "Leader" };
        _playerCamera = new SceneObject("scene").AddComponent(new PlayerCamera { haveBloom = true });
        _playerCamera.InitPlayerCamera();
        _playerCamera.canZoom = true;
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

    private float Distance => Vector3.Distance(_camera.Transform.Position, _playerCamera.GetLeaderPos());

    [Theory]
    [InlineData(true, 0, 20.2f)]
    [InlineData(true, 1, 17.4f)]
    [InlineData(true, 9, 16)]
    [InlineData(true, -9, 30)]
    [InlineData(false, 1, 20.2f)]
    public void Mouse_wheel_zooms_within_limits(bool canZoom, float notches, float distance)
    {
        _playerCamera.canZoom = canZoom;
        Assert.Equal(20.2f, Distance, 0.01f);
        Input.FeedWheel(notches);
        Step(30);
        Assert.Equal(distance, Distance, 0.01f);
        _leader.Transform.Position = new Vector3(7, 0, 3);
        Step(1);
        Assert.Equal(distance, Distance, 0.01f);
    }

    /// <summary>Regression: seen from a high place, the ground ended below the upper edge of the screen.</summary>
    [Theory]
    [InlineData(9)]
    [InlineData(-9)]
    public void Ground_below_a_hill_reaches_the_upper_screen_edge(float notches)
    {
        const int height = 5;
        Input.FeedWheel(notches);
        Step(30);
        var ray = _camera.ScreenRay(new Vector2(Screen.WindowWidth / 2, Screen.WindowHeight));
        var ground = ray.Origin + ray.Direction * ((-height - ray.Origin.Y) / ray.Direction.Y);
        Assert.InRange(_camera.WorldToScreen(ground).Z, 20, _camera.Far);
    }

    /// <summary>The skill bar is at the bottom, the chat in the corner beside it, the minimap and the quests on the right.</summary>
    [Theory]
    [InlineData(1280, 720, 0)]
    [InlineData(960, 720, 0)]
    [InlineData(1680, 720, 0)]
    [InlineData(1280, 720, -3)] // the opponent stands lower
    public void Player_and_opponent_are_not_covered_by_the_HUD(int width, int height, float ground)
    {
        Screen.SetWindowSize(width, height);
        var player = _playerCamera.GetLeaderPos();
        var rotation = _camera.Transform.Rotation;
        for (var direction = 0f; direction < MathF.Tau; direction += 0.3f)
            foreach (var distance in new[] { 2, 5, 9 })
            {
                var opponent = player + new Vector3(MathF.Sin(direction) * distance, ground, MathF.Cos(direction) * distance);
                var offset = Vector3.Transform(_playerCamera.ComputeOffset((opponent, 1.5f)), rotation);
                _camera.Transform.Position = player - _camera.Transform.Forward * 20.2f + offset;
                foreach (var position in new[] { player, opponent })
                {
                    var pixel = _camera.WorldToScreen(position);
                    Assert.True(pixel.X > 20 && pixel.X < width - 240 && pixel.Y < height - 20
                        && pixel.Y > (pixel.X < 330 ? 140 : 95), $"{pixel} at {distance} m in direction {direction}");
                }
            }
        Assert.Equal(Vector3.Zero, _playerCamera.ComputeOffset((player + Vector3.UnitX * 2, 1.5f)));
        Screen.SetWindowSize(1280, 720);
    }

    /// <summary>With the button held, the player runs to the pointer. Too close to the skill bar there would be no ground left to
    /// click.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(9)]
    [InlineData(13)]
    public void Player_running_towards_the_camera_has_ground_to_click(float distance)
    {
        var player = _playerCamera.GetLeaderPos();
        var rotation = _camera.Transform.Rotation;
        var opponent = player + new Vector3(distance, 0, distance) / MathF.Sqrt(2);
        var offset = _playerCamera.ComputeOffset((opponent, 2.5f), PlayerCamera.HeroRadiusWithClickArea);
        _camera.Transform.Position = player - _camera.Transform.Forward * 20.2f + Vector3.Transform(offset, rotation);
        Assert.InRange(_camera.WorldToScreen(player).Y, 250, 400);
    }

    /// <summary>Positions in interface units, from the centre of 1280 x 720.</summary>
    [Theory]
    [InlineData(100, 50, 100, 50)]
    [InlineData(-900, 0, -566, 0)]
    [InlineData(0, 700, 0, 236)]       // below the opponent's frame
    [InlineData(-500, -400, -500, -200)] // above the chat
    [InlineData(560, 0, 560, -110)]    // below the quests
    [InlineData(400, 236, 340, 236)]   // beside the small map
    [InlineData(-560, 300, -560, 184)] // below the player's frame and buffs
    public void Marker_of_an_opponent_off_screen_stays_at_the_edge(float x, float y, float seenX, float seenY) =>
        Assert.Equal(new Vector2(seenX, seenY), PlayerCamera.AvoidHud(new(x, y), new(100, 40)));

    /// <summary>The warning is 100 x 40 units, the danger area a circle in the centre.</summary>
    [Theory]
    [InlineData(0, 0, 60, 0, 60)]
    [InlineData(0, 0, 20, 0, 20)]
    [InlineData(200, 0, 60, 200, 0)]        // beside it already
    [InlineData(0, 200, 230, 0, 236)]
    [InlineData(0, 200, 290, 0, 236)]       // no space above: partly on the screen
    public void Warning_is_placed_beside_its_danger_area(float x, float y, float radius, float seenX, float seenY)
    {
        var position = LabelPlacement.FindFreePlace(new(x, y), new(100, 40), [(Vector2.Zero, new(radius), 1)]);
        Assert.InRange(Vector2.Distance(position, new(seenX, seenY)), 0, 30);
    }

    [Fact]
    public void Headline_does_not_move_for_normal_opponents()
    {
        Step(1);
        _playerCamera.Enabled = false;
        var label = new SceneObject("label").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline });
        // The opponent moves from below the label to above the screen.
        for (var i = 0; i < 160; i++)
        {
            var offset = _camera.Transform.Forward * 20 + _camera.Transform.Up * (i * 0.05f - 3);
            _camera.OpponentSphere = (_camera.Transform.Position + offset, 2);
            Step(1);
            Assert.Equal(Vector2.Zero, label.UpdateOffset(new(0, 100), new(400, 80)));
        }
    }

    [Fact]
    public void Taller_hint_moves_below_the_frame_of_the_opponent()
    {
        Step(1);
        _playerCamera.Enabled = false;
        var label = new SceneObject("label").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Hint });
        Assert.Equal(Vector2.Zero, label.UpdateOffset(new(0, 200), new(400, 50)));
        Assert.Equal(new Vector2(0, -24), label.UpdateOffset(new(0, 200), new(400, 100)));
    }

    /// <summary>Each step lasts 0.4 seconds. "look" starts a close-up, "other" one of another place, "back" ends it.</summary>
    [Theory]
    [InlineData("look - -", "close")]
    [InlineData("look&back", "normal")]           // cancelled at once
    [InlineData("look - - back", "normal")]
    [InlineData("look - - other -", "close")]       // a finished movement is not replaced
    [InlineData("look other - - -", "other")]         // the target may change during the movement
    [InlineData("look - - back look - - -", "close")]
    public void Close_up_moves_to_its_target_and_back_to_the_leader(string steps, string view)
    {
        Atmosphere.FogEnd = 120;
        foreach (var step in steps.Split(' '))
        {
            if (step.StartsWith("look", StringComparison.Ordinal) || step == "other")
                _playerCamera.FocusOnTarget(new Vector3(step == "other" ? 90 : 50, 2, 0), Quaternion.Identity, 40, 60);
            if (step.EndsWith("back", StringComparison.Ordinal))
                _playerCamera.ReleaseFocus();
            Step(8);
        }
        _leader.Transform.Position = new Vector3(3, 0, 0);
        Step(2);
        if (view == "normal")
            Assert.Equal((20.2, 25, _playerCamera.intensity),
                (Math.Round(Distance, 1), _camera.FieldOfView, _camera.GetComponent<FxBloom>()!.intensity));
        else
            Assert.Equal((view == "close" ? 50 : 90, 40), (_camera.Transform.Position.X, _camera.FieldOfView));
    }

    [Theory]
    [InlineData(6, true)]
    [InlineData(0, false)]      // without a target everything is sharp
    public void Close_up_blurs_everything_but_its_target(float distance, bool isBlurred)
    {
        QdQualityManager.CameraBloomEnabled = true;
        var target = new SceneObject("face").Transform;
        target.Position = new Vector3(1, 0, distance);
        _playerCamera.FocusOnTarget(Vector3.Zero, Quaternion.Identity, 40, 60, distance > 0 ? target : null);
        Step(30);
        var effect = _camera.GetComponent<FxDepthOfField>()!;
        Assert.Equal((isBlurred, distance), (effect.Enabled, effect.focusDist));
        Assert.InRange(_camera.Clearance, 0, Math.Max(0, distance - 1));
    }

    /// <summary>Checks several rotations of the camera.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(45)]
    [InlineData(180)]
    [InlineData(225)]
    public void Close_up_target_stays_on_the_screen(float angle)
    {
        var target = new SceneObject("face").Transform;
        target.Position = new Vector3(2, 0, 1);
        var rotation = Angles.FromEuler(5, angle, 0);
        var viewpoint = target.Position + Vector3.UnitY - Vector3.Transform(new Vector3(0.4f, 0, 3), rotation);
        _playerCamera.FocusOnTarget(viewpoint, rotation, 40, 60, target);
        for (var i = 0; i < 30; i++)
        {
            Step(1);
            Assert.InRange(Angles.Between(_camera.Transform.Forward, target.Position + Vector3.UnitY - _camera.Transform.Position), 0, 12);
            // The target is drawn, and nothing in front of it.
            Assert.True(_camera.IsBeyondClearance(Layers.Sprites, target.Position + Vector3.UnitY)
                && (_camera.Clearance > 0 || _camera is { Subject: not null, OpponentSphere.Radius: > 0 }));
        }
    }

    [Fact]
    public void Shake_is_added_to_the_view_and_ends()
    {
        var shake = CameraShake.Instance!;
        shake.ShakeForSeconds(1, 0.01f, 0.02f, 0.02f);
        shake.ShakeForSeconds(0.1f, 0.01f, 0.01f, 0.01f);
        Step(10);
        Assert.InRange(MathF.Abs(Distance - 20.2f) + Vector3.Distance(_camera.Transform.Position,
            _playerCamera.GetLeaderPos() - _camera.Transform.Forward * 20.2f), 0.0001f, 0.6f);
        Step(15);
        Assert.False(shake.Enabled);
        Assert.Equal(20.2f, Distance, 0.001f);
    }

    /// <summary>A higher frame rate shows the same shake, neither stronger nor longer. Players can switch it off.</summary>
    [Theory]
    [InlineData(30, false, 0.057f)]
    [InlineData(60, false, 0.057f)]
    [InlineData(144, false, 0.057f)]
    [InlineData(60, true, 0)]
    public void Shake_is_the_same_at_each_frame_rate(int rate, bool isOff, float maximum)
    {
        CameraShake.DisableCameraShake = isOff;
        var position = _camera.Transform.Position;
        var farthest = 0f;
        var last = 0;
        CameraShake.Instance!.ShakeForSeconds(0.15f, 0.01f, 0.002f, 0.002f);
        for (var frame = 1; frame < rate; frame++)
        {
            GameLoop.Step(1.0 / rate);
            var shift = Vector3.Distance(position, _camera.Transform.Position);
            if (shift > 0.0001f) (farthest, last) = (Math.Max(farthest, shift), frame);
        }
        CameraShake.DisableCameraShake = false;
        Assert.InRange(farthest, maximum / 10, maximum);
        Assert.InRange(last, 0, 0.15 * rate + 1);
    }

    [Theory]
    [InlineData(1920, 1080, 7, 6, 1.907f)]
    [InlineData(1920, 1080, 12, 9, 1.907f)]     // more than 10 is 10
    [InlineData(4, 4, 1, 1, 1)]
    public void Wider_bloom_downsamples_the_screen_more_often(int width, int height, float diffusion, int steps, float reach)
    {
        var result = PostEffectManager.StepsFor(width, height, diffusion);
        Assert.Equal(steps, result.Steps);
        Assert.Equal(reach, result.Reach, 0.001f);
    }

    [Fact]
    public void Effect_can_enable_bloom_for_a_time()
    {
        Assert.False(PostEffectManager.Instance!.Enabled);
        PostEffectManager.Instance.InvokeBloom(7, 0.9f, 1.8f, 0.4f, 0.5f);
        Step(5);
        Assert.True(PostEffectManager.Instance.Enabled);
        Step(10);
        Assert.False(PostEffectManager.Instance.Enabled);
    }

    [Fact]
    public void Push_rotates_around_the_target_before_it_reports_its_end()
    {
        var cutscene = new SceneObject("cameras");
        var cameras = cutscene.AddComponent(new CamerasSwitch
        { SelfCamera = new SceneObject("self").AddComponent<Camera>(), TargetCamera = new SceneObject("target").AddComponent<Camera>() });
        Step(1);
        Assert.Equal((true, false), (_camera.Enabled, cameras.TargetCamera!.Enabled));
        var ends = 0;
        cameras.SetTargetTransform(_leader.Transform, new Vector3(1, 2, 1), 0, 0.5f, 4, 0);
        cameras.SwitchCamera(CamerasSwitch.CamerasMode.PushMode, (int)CamerasSwitch.CamerasType.TargetCamera,
            CamerasSwitch.TweenOfAfterPushMode.Rotate, 1, 0.5f, orienttopath: false, addSpritesLayer: false, (_, _) => ends++);
        Step(30);
        Assert.Equal((0, false, true), (ends, _camera.Enabled, cameras.TargetCamera.Enabled));
        Step(35);
        Assert.Equal(1, ends);
        Assert.Equal(new Vector3(0, 2, 4), cameras.TargetCamera.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.7f);
    }

    /// <summary>However a cutscene ends, the player sees the map again and can click on it.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Main_camera_is_restored_after_a_cutscene(bool isAnimated, bool isDestroyed)
    {
        var cutscene = new SceneObject("cutscene");
        if (isAnimated)
        {
            new SceneObject("Camera", new SceneObject("Camera001", cutscene)).AddComponent(new Camera { Enabled = false });
            cutscene.AddComponent(new TweenCamera { time = 1 });
            Step(2);
            Assert.Equal("Camera001", _camera.Transform.Parent?.Host.Name);
        }
        else
        {
            var cameras = cutscene.AddComponent(new CamerasSwitch { TargetCamera = new SceneObject("target").AddComponent<Camera>() });
            Step(1);
            cameras.SwitchCamera(CamerasSwitch.CamerasMode.NpcMode, (int)CamerasSwitch.CamerasType.TargetCamera,
                CamerasSwitch.TweenOfAfterPushMode.None, 0, 0, orienttopath: false, addSpritesLayer: false, notify: null);
            // Meanwhile another part of the interface hides the scene and shows it again.
            UIManager.Instance.SetScenceCamera(false);
            UIManager.Instance.SetScenceCamera(true);
            Assert.Equal((false, false), (_camera.Enabled, Global.IsMainCamera));
        }
        if (isDestroyed)
            EngineObject.Destroy(cutscene);
        else
            cutscene.SetActive(false);
        Step(2);
        Assert.Equal((true, true), (_camera.Exists() && _camera.IsActiveAndEnabled, Global.IsMainCamera));
    }

    [Fact]
    public void Camera_moves_from_its_current_position()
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
        // The next map has another leader object.
        EngineObject.DestroyNow(_leader);
        leader = new SceneObject("Leader").AddComponent(new CameraController { CamHeight = 9 });
        UIEventCenter.Instance.Execute(EventType.MapChangedSucceed);
        Assert.Equal(12, leader.CamHeight);
    }
}
