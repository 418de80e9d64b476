/*
 * Checks when effects start, end and stop counting, by stepping the game loop in tenths of a
 * second and reading the enabled flags of components and renderers. Several tests concern state
 * that effects share: the count of limited effects, the capture renderer of a camera and the
 * outline manager. They switch users of that state off in different ways and check that it
 * follows. The constructor clears the world before each case, and Dispose ends the host.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Effects with a duration, delayed parts, flying effects, distortion, outlines and blurred screenshots.</summary>
public sealed class EffectTests : IDisposable
{
    /// <summary>
    /// Starts at 0 for every case, because xUnit creates a new instance for each.
    /// </summary>
    private int _ends;

    public EffectTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    private static void Step(int tenths)
    {
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Theory]
    [InlineData(25, 1, false)] // plays to its end
    [InlineData(15, 0, true)]  // still playing
    public void Effect_reports_its_end_once_and_frees_its_slot(int tenths, int ends, bool isPlaying)
    {
        // The effect is counted by hand here, as no loader created it; its end must lower the
        // count to 0.
        FxResLoader.PlayerMagicCount = 1;
        var effect = new SceneObject("fire").AddComponent(new FxPlayController { duration = 2, isLimitedEffect = true });
        effect.onEnd = (_, _) => _ends++;
        Step(tenths);
        Assert.Equal((ends, isPlaying), (_ends, effect.Enabled));
        // This ends the effect early in the second case. In the first it has already ended, so
        // onEnd must not run again.
        effect.Enabled = false;
        Step(20);
        Assert.Equal((1, 0), (_ends, FxResLoader.PlayerMagicCount));
        // The effect no longer counts, but another loader may use the instance now.
        effect.Enabled = true;
        effect.Enabled = false;
        Assert.Equal(0, FxResLoader.PlayerMagicCount);
    }

    [Fact]
    public void Reused_effect_has_its_original_duration()
    {
        var effect = new SceneObject("fire").AddComponent(new FxPlayController { duration = 2 });
        // If these 9 seconds remained, the effect would still be playing after the 2.5 seconds
        // below.
        effect.SetDuration(9);
        effect.SetDuration(0);
        effect.Enabled = false;
        effect.Enabled = true;
        Step(25);
        Assert.Equal((2f, false), (effect.duration, effect.Enabled));
    }

    [Fact]
    public void Delayed_part_uses_its_own_time_scale()
    {
        var root = new SceneObject("effect");
        var smoke = new SceneObject("smoke", root).AddComponent(new MeshRenderer());
        root.AddComponent(new FxDelayActiveObj { delayTime = 1, timeScale = 0.5f, delayDisactiveTime = 3 });
        Assert.False(smoke.Enabled);
        // At half speed the delay of 1 second takes 2, so the part is hidden at 1.8 and visible at
        // 2.3.
        Step(18);
        Assert.False(smoke.Enabled);
        Step(5);
        Assert.True(smoke.Enabled);
        // The time scale does not stretch delayDisactiveTime: 3 seconds would become 6, but the
        // part is gone at 3.3.
        Step(10);
        Assert.False(smoke.Enabled);
    }

    [Theory]
    [InlineData(5, 4, false)]   // still hidden: it waits half a second
    [InlineData(5, 24, true)]   // flying
    [InlineData(5, 27, null)]   // arrived after ten meters
    [InlineData(0, 7, null)]    // without a speed it arrives at once
    public void Flying_effect_waits_arrives_and_is_released(float speed, int tenths, bool? isSeen)
    {
        var effect = new SceneObject("arrow");
        var shaft = new SceneObject("shaft", effect).AddComponent<MeshRenderer>();
        var flight = shaft.Host.AddComponent(new FlyDecorationFollow
        {
            speed = speed,
            delayTime = 0.5f,
            obj = effect,
            targetPos = new Vector3(0, 1, 10)
        });
        ManagedObject.Prepare(effect);
        flight.OnManualEnable();
        Step(tenths);
        // null stands for a released effect. Ten meters at speed 5 take 2 seconds after the wait
        // of 0.5, so it still flies at 2.4 and is gone at 2.7.
        Assert.Equal(isSeen, effect.Exists() ? shaft.Enabled : null);
    }

    [Fact]
    public void Screen_is_captured_while_any_distortion_is_active()
    {
        var camera = new SceneObject("camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        var distortions = Enumerable.Range(0, 2)
            .Select(_ => new SceneObject("distortion").AddComponent(new FxGrabPass { cam = camera })).ToArray();
        // Single also checks that both distortions share one renderer, as it throws if there are
        // two.
        var grab = camera.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Single();
        Assert.True(grab.Enabled);
        Step(1);
        Assert.True(grab.IsVisible);
        distortions[0].Enabled = false;
        Assert.True(grab.Enabled);
        // Deactivating the object must count like disabling the component.
        distortions[1].Host.SetActive(false);
        Assert.False(grab.Enabled);
        distortions[1].Host.SetActive(true);
        Assert.True(grab.Enabled);
    }

    [Fact]
    public void Distortion_of_a_destroyed_camera_does_not_count_for_the_next()
    {
        Global.MainCamera = new SceneObject("camera").AddComponent<Camera>();
        var old = new SceneObject("old").AddComponent<FxGrabPass>();
        EngineObject.DestroyNow(Global.MainCamera.Host);
        Global.MainCamera = new SceneObject("camera").AddComponent<Camera>();
        // This distortion belonged to the destroyed camera. If it lowered the new camera's count,
        // the sum would be -1 + 2 - 1 = 0 and the renderer would be off.
        old.Enabled = false;
        var distortions = Enumerable.Range(0, 2).Select(static _ => new SceneObject("distortion").AddComponent<FxGrabPass>()).ToArray();
        distortions[0].Enabled = false;
        Assert.True(Global.MainCamera.Host.GetComponentInChildren<MeshRenderer>(includeInactive: true)!.Enabled);
    }

    [Fact]
    public void Outlines_are_drawn_only_while_an_object_with_one_is_visible()
    {
        _ = new SceneObject("camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        var mesh = new Mesh { Bounds = new Bounds(-Vector3.One, Vector3.One) };
        var outlined = new[] { new Color(1, 0, 0), new Color(0, 1, 0) }.Select(color =>
        {
            var host = new SceneObject("thing");
            host.Transform.Position = new Vector3(0, 0, 9);
            host.AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterial = new Material("Unlit/Texture") });
            host.AddComponent(new FxOutlineRenderer { color = color });
            return host;
        }).ToArray();
        Step(2);
        var outlines = BlurOutlineManager.Instance!;
        Assert.True(outlines.Enabled);
        // One object leaves by destruction, the other by moving behind the camera at the origin;
        // neither may keep the outlines on.
        EngineObject.Destroy(outlined[0]);
        outlined[1].Transform.Position = new Vector3(0, 0, -9);
        Step(3);
        Assert.False(outlines.Enabled);
        outlined[1].Transform.Position = new Vector3(0, 0, 9);
        Step(2);
        Assert.True(outlines.Enabled);
    }

    [Fact]
    public void Screenshots_are_captured_one_per_frame_and_released_ones_skipped()
    {
        var camera = new SceneObject("camera").AddComponent(new Camera { IsInterface = true });
        var grabber = camera.Host.AddComponent<FxGrabBlurBackground>();
        var filled = new List<int>();
        var textures = Enumerable.Range(0, 3).Select(static _ => new RenderTexture(64, 64, 0)).ToArray();
        for (var i = 0; i < 3; i++)
        {
            // A for loop has one variable for all its rounds, so each callback needs a copy;
            // otherwise all would add 3.
            var index = i;
            grabber.Grab(textures[i], () => filled.Add(index));
        }
        EngineObject.Destroy(textures[0]);
        // The destroyed texture 0 must not use up a frame: the first step already fills texture 1.
        Step(1);
        Assert.Equal([1], filled);
        Step(1);
        Assert.Equal([1, 2], filled);
        // With no request left, the grabber has switched itself off.
        Assert.False(grabber.Enabled);
    }
}
