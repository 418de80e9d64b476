using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Effects that play for their time and are silenced before, late parts of them, and the picture that hot air distorts.</summary>
public sealed class EffectTests : IDisposable
{
    private int _ends;

    public EffectTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    private static void Step(int tenths)
    {
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Theory]
    [InlineData(25, 1, false)] // to its end
    [InlineData(15, 0, true)]  // still playing
    public void An_effect_tells_its_end_once_and_gives_its_place_free(int tenths, int ends, bool isOn)
    {
        FxResLoader.PlayerMagicCount = 1;
        var effect = new SceneObject("fire").AddComponent(new FxPlayController { duration = 2, isLimitedEffect = true });
        effect.onEnd = (_, _) => _ends++;
        Step(tenths);
        Assert.Equal((ends, isOn), (_ends, effect.Enabled));
        effect.Enabled = false;
        Step(20);
        Assert.Equal((1, 0), (_ends, FxResLoader.PlayerMagicCount));
        // Its place was free already: another loader may have the instance now.
        effect.Enabled = true;
        effect.Enabled = false;
        Assert.Equal(0, FxResLoader.PlayerMagicCount);
    }

    [Fact]
    public void An_effect_has_its_own_time_again_when_it_serves_somebody_else()
    {
        var effect = new SceneObject("fire").AddComponent(new FxPlayController { duration = 2 });
        effect.SetDuration(9);
        effect.SetDuration(0);
        effect.Enabled = false;
        effect.Enabled = true;
        Step(25);
        Assert.Equal((2f, false), (effect.duration, effect.Enabled));
    }

    [Fact]
    public void A_late_part_waits_on_its_own_clock_and_ends_before_the_rest()
    {
        var root = new SceneObject("effect");
        var smoke = new SceneObject("smoke", root).AddComponent(new MeshRenderer());
        root.AddComponent(new FxDelayActiveObj { delayTime = 1, timeScale = 0.5f, delayDisactiveTime = 3 });
        Assert.False(smoke.Enabled);
        Step(18);
        Assert.False(smoke.Enabled);
        Step(5);
        Assert.True(smoke.Enabled);
        Step(10);
        Assert.False(smoke.Enabled);
    }

    [Theory]
    [InlineData(5, 4, false)]   // still hidden: it waits half a second
    [InlineData(5, 24, true)]   // on its way
    [InlineData(5, 27, null)]   // ten metres later
    [InlineData(0, 7, null)]    // what has no speed is there at once, not never
    public void What_flies_waits_arrives_and_is_given_back(float speed, int tenths, bool? isSeen)
    {
        var effect = new SceneObject("arrow");
        var shaft = new SceneObject("shaft", effect).AddComponent<MeshRenderer>();
        var flight = shaft.Host.AddComponent(new FlyDecorationFollow { speed = speed, delayTime = 0.5f, obj = effect,
            targetPos = new Vector3(0, 1, 10) });
        ManagedObject.Prepare(effect);
        flight.OnManualEnable();
        Step(tenths);
        Assert.Equal(isSeen, effect.Exists() ? shaft.Enabled : null);
    }

    [Fact]
    public void The_camera_keeps_its_picture_while_any_hot_air_is_seen()
    {
        var eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        var airs = Enumerable.Range(0, 2).Select(_ => new SceneObject("air").AddComponent(new FxGrabPass { cam = eye })).ToArray();
        var grab = eye.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Single();
        Assert.True(grab.Enabled);
        Step(1);
        Assert.True(grab.IsVisible);
        airs[0].Enabled = false;
        Assert.True(grab.Enabled);
        airs[1].Host.SetActive(false);
        Assert.False(grab.Enabled);
        airs[1].Host.SetActive(true);
        Assert.True(grab.Enabled);
    }

    [Fact]
    public void Hot_air_that_outlives_its_camera_does_not_count_for_the_next_one()
    {
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        var old = new SceneObject("old").AddComponent<FxGrabPass>();
        EngineObject.DestroyNow(Global.MainCamera.Host);
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        old.Enabled = false;
        var airs = Enumerable.Range(0, 2).Select(static _ => new SceneObject("air").AddComponent<FxGrabPass>()).ToArray();
        airs[0].Enabled = false;
        Assert.True(Global.MainCamera.Host.GetComponentInChildren<MeshRenderer>(includeInactive: true)!.Enabled);
    }

    [Fact]
    public void Only_what_is_seen_has_an_outline_and_without_any_the_camera_saves_the_work()
    {
        _ = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        var mesh = new Mesh { Bounds = new Bounds(-Vector3.One, Vector3.One) };
        var things = new[] { new Color(1, 0, 0), new Color(0, 1, 0) }.Select(color =>
        {
            var thing = new SceneObject("thing");
            thing.Transform.Position = new Vector3(0, 0, 9);
            thing.AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterial = new Material("Unlit/Texture") });
            thing.AddComponent(new FxOutlineRenderer { color = color });
            return thing;
        }).ToArray();
        Step(2);
        var outlines = BlurOutlineManager.Instance!;
        Assert.True(outlines.Enabled);
        EngineObject.Destroy(things[0]);
        things[1].Transform.Position = new Vector3(0, 0, -9);
        Step(3);
        Assert.False(outlines.Enabled);
        things[1].Transform.Position = new Vector3(0, 0, 9);
        Step(2);
        Assert.True(outlines.Enabled);
    }

    [Fact]
    public void Blurred_pictures_are_filled_one_a_frame_and_a_released_one_is_passed_over()
    {
        var eye = new SceneObject("eye").AddComponent(new Camera { IsInterface = true });
        var grabber = eye.Host.AddComponent<FxGrabBlurBackground>();
        var filled = new List<int>();
        var pictures = Enumerable.Range(0, 3).Select(static _ => new RenderTexture(64, 64, 0)).ToArray();
        for (var i = 0; i < 3; i++)
        {
            var at = i;
            grabber.Grab(pictures[i], () => filled.Add(at));
        }
        EngineObject.Destroy(pictures[0]);
        Step(1);
        Assert.Equal([1], filled);
        Step(1);
        Assert.Equal([1, 2], filled);
        Assert.False(grabber.Enabled);
    }
}
