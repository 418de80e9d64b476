/*
 * Puts single effect components on bare objects, steps the game loop and compares the state of
 * renderers, materials and objects with values worked out from the elapsed time. Each test case
 * starts in an empty world, which the constructor clears, and Dispose ends the host. Step counts
 * in tenths of a second; tests that need finer timing call GameLoop.Step themselves. The trail
 * tests also move or turn an object before each frame, because the trail depends on that motion.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Parts of effects: their common end, arrows, texture and material animation, weapon trails, and dissolving.</summary>
public sealed class EffectPartTests : IDisposable
{
    public EffectPartTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    private static void Step(int tenths)
    {
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]  // the listener decides
    public void Effect_ends_with_its_first_part(bool hasListener)
    {
        var root = new SceneObject("arrow");
        var ends = 0;
        // With a listener the root is left to it, and this one only counts; without one the root
        // is destroyed at the end.
        root.AddComponent(new EffectRoot { EffectRootNotify = hasListener ? (_, _) => ends++ : null });
        new SceneObject("head", root).AddComponent(new EffectManager { TimeTotal = 1 });
        // The part lasts 1 second: after 0.9 the root must still exist, and after 1.3 the end must
        // have come.
        Step(9);
        Assert.True(root.Exists());
        Step(4);
        Assert.Equal((hasListener, hasListener ? 1 : 0), (root.Exists(), ends));
    }

    [Fact]
    public void Fan_shoots_arrows_in_different_directions_for_its_owner()
    {
        // The fan refers to its owner by name, so this object's name must equal OwnerName below.
        var owner = new SceneObject("Role_7");
        owner.Transform.LocalPosition = new Vector3(3, 0, 4);
        owner.Transform.LocalEulerAngles = new Vector3(0, 90, 0);
        var arrow = new SceneObject("arrow");
        arrow.AddComponent<EffectManager>();
        var fan = new SceneObject("fan");
        fan.AddComponent(new EffectManager { OwnerName = "Role_7", TriggerType = 2 });
        fan.AddComponent(new WCJManager { JianTouPrefab = arrow });
        Step(10);
        // The arrow template has no EffectRoot, so this finds only the arrows that were shot,
        // although the template is active.
        var arrows = SceneObject.FindAll<EffectRoot>();
        // Five arrows, 15 degrees apart, are centered on the owner's yaw of 90.
        Assert.Equal([60, 75, 90, 105, 120], arrows.Select(static it => MathF.Round(it.Transform.LocalEulerAngles.Y)).Order());
        Assert.All(arrows, it => Assert.Equal((owner.Transform.LocalPosition, "Role_7", 2),
            (it.Transform.LocalPosition, it.GetComponent<EffectManager>()!.OwnerName, it.GetComponent<EffectManager>()!.TriggerType)));
    }

    [Theory]
    [InlineData(1, 0, 0.5f)]      // the first tile stands at the top left
    [InlineData(3, 0.5f, 0.5f)]
    [InlineData(5, 0, 0)]
    [InlineData(9, 0, 0.5f)]      // the first tile again
    public void Texture_animation_shows_its_tiles_in_order(int twentieths, float x, float y)
    {
        var host = new SceneObject("animation");
        var material = new Material("Artist/Tint Particle") { MainTexture = new Texture2D(64, 32) };
        var renderer = host.AddComponent(new MeshRenderer { SharedMaterial = material });
        host.AddComponent(new FxFrameAnimation { rowCount = 2, colCount = 2, fps = 10 });
        // The scale follows the proportions of the picture, 32 / 64 = 0.5, and is set before the
        // first frame.
        Assert.Equal(0.5f, host.Transform.LocalScale.Z);
        // At 10 fps a tile lasts 0.1 seconds, and odd counts of 0.05 end in the middle of one.
        // Counting from 0, 5 steps give 0.25 seconds and tile 2, and 9 steps give 0.45 seconds and
        // tile 4, which wraps to 0.
        for (var i = 0; i < twentieths; i++)
            GameLoop.Step(0.05);
        Assert.Equal(new Vector4(0.5f, 0.5f, x, y), renderer.Properties!.GetVector("_MainTex_ST"));
    }

    /// <summary>Regression: the picture of a simple animation froze when its object was hidden and shown again.</summary>
    [Theory]
    [InlineData(false, 0.75f)]
    [InlineData(true, 0.5f)]
    public void Texture_animation_continues_or_restarts_after_it_was_hidden(bool restarts, float x)
    {
        var host = new SceneObject("animation");
        var material = new Material("Artist/Tint Particle") { MainTexture = new Texture2D(64, 32) };
        var renderer = host.AddComponent(new MeshRenderer { SharedMaterial = material });
        var animation = restarts ? new FxFrameAnimation() : new FrameAnimation();
        animation.colCount = 4;
        animation.fps = 10;
        host.AddComponent(animation);
        // Continuing gives 0.13 + 0.23 = 0.36 seconds, tile 3 of 4 and offset 0.75; restarting
        // gives 0.23 seconds, tile 2 and offset 0.5. If the hidden 0.2 seconds counted, 0.56 would
        // wrap to tile 1.
        GameLoop.Step(0.13);
        host.SetActive(false);
        Step(2);
        host.SetActive(true);
        GameLoop.Step(0.23);
        Assert.Equal(x, renderer.Properties!.GetVector("_MainTex_ST").Z);
    }

    [Fact]
    public void Curves_animate_a_material_and_hide_its_renderer()
    {
        var renderer = new SceneObject("glow").AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/Tint Particle") });
        var clip = new MaterialAnimationClip
        {
            renderer = renderer,
            enableCurve = new Curve(new CurveKey(0, 1), new CurveKey(1, 1), new CurveKey(1.2f, 0)),
            curves = [new PropertyCurve { propertyName = "_Alpha", curves = [Curve.Linear] }],
        };
        new SceneObject("effect").AddComponent(new FxMaterialAnimation
        {
            state = new MaterialAnimationState
            {
                clips = [clip],
                length = 2
            }
        });
        Step(5);
        // The tolerance covers one step of 0.1 seconds.
        Assert.Equal(0.5f, renderer.Properties!.GetFloat("_Alpha"), 0.11f);
        // The enable curve reaches 0 at 1.2 seconds, and the renderer must still be off after the
        // state's length of 2 seconds.
        Step(20);
        Assert.False(renderer.Enabled);
    }

    [Fact]
    public void Weapon_has_a_trail_only_while_it_swings()
    {
        var character = new SceneObject("bearer");
        var sword = new SceneObject("sword", character);
        var low = new SceneObject("low", sword);
        var high = new SceneObject("high", sword);
        high.Transform.LocalPosition = Vector3.UnitY;
        var swing = sword.AddComponent(new FxTrailTrigger());
        swing.trail = high.AddComponent(new FxWeaponTrail { _base = low.Transform, _tip = high.Transform, _lifeTime = 0.15f, _alpha = 1 });
        // 2 degrees in 0.02 seconds are 100 degrees per second; 40 degrees are 2000.
        Assert.False(Rotate(sword, 2)); // slow movement
        Assert.True(Rotate(sword, 40));
        Assert.False(Rotate(sword, 0));
        // Turning the bearer moves the sword through the world but not relative to its parent, so
        // it is no swing.
        Assert.False(Rotate(character, 40));
        Assert.True(Rotate(sword, 40, frames: 2)); // a swing at a low frame rate

        // Twelve frames last 0.24 seconds, longer than the trail's 0.15, so the trail of an
        // earlier call has vanished by the end. A missing renderer also counts as no trail.
        bool Rotate(SceneObject target, float degrees, int frames = 12)
        {
            for (var i = 0; i < frames; i++)
            {
                target.Transform.Rotate(new Vector3(degrees, 0, 0));
                GameLoop.Step(0.02);
            }
            return sword.GetComponentInChildren<MeshRenderer>() is { Enabled: true };
        }
    }

    [Fact]
    public void Trail_grows_for_the_time_that_a_script_sets()
    {
        var blade = new SceneObject("blade");
        var tip = new SceneObject("tip", blade);
        tip.Transform.LocalPosition = Vector3.UnitY;
        var trail = blade.AddComponent(new FxWeaponTrail { _base = blade.Transform, _tip = tip.Transform, _lifeTime = 0.2f });
        trail._emitTime = 0.4f;
        // Tuples are evaluated from left to right, so the second value is read about 0.9 seconds
        // after the start. Growth for 0.4 seconds plus a lifetime of 0.2 is over by then.
        Assert.Equal((true, false), (IsVisibleAfter(0.4), IsVisibleAfter(0.5)));
        trail._emitTime = 0.4f;
        trail.Emit = false;
        Assert.False(IsVisibleAfter(0.5));
        // _emitTime is not set again, so its 0.4 seconds must outlast the time with Emit off.
        trail.Emit = true;
        Assert.Equal((true, false), (IsVisibleAfter(0.4), IsVisibleAfter(0.5)));

        bool IsVisibleAfter(double seconds)
        {
            for (var time = 0.0; time < seconds; time += 0.05)
            {
                blade.Transform.Position += Vector3.UnitX;
                GameLoop.Step(0.05);
            }
            return blade.GetComponentInChildren<MeshRenderer>() is { Enabled: true };
        }
    }

    [Fact]
    public void Trail_is_emitted_only_during_its_clip()
    {
        var body = new SceneObject("body");
        var trail = body.AddComponent(new FxWeaponTrail { _base = body.Transform, _tip = body.Transform });
        var walk = new AnimationClip("Walk", 1, true, []);
        var swing = new AnimationClip("Swing", 1, false, []);
        var player = body.AddComponent(new ClipPlayer { Clips = [walk, swing], PlayOnAwake = false });
        body.AddComponent(new FxAnimationTrailPlayer { _animation = swing, _start = 0, _end = 15, _trail = trail });
        var emitted = new List<bool>();
        // null is the state before any clip was played.
        foreach (var clip in new[] { null, "Walk", "Swing" })
        {
            if (clip != null) player.Play(clip);
            for (var i = 0; i < 3; i++) GameLoop.Step(0.05);
            emitted.Add(trail._emit);
        }
        // Swing has played for 0.15 seconds when the trail is on and for 0.65 after this loop, so
        // the end of the emission must lie between them.
        for (var i = 0; i < 10; i++) GameLoop.Step(0.05);
        Assert.Equal([false, false, true, false], [.. emitted, trail._emit]);
    }

    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(-1, 0.5f)]
    public void Body_dissolves_and_the_component_disables_itself(float seconds, float halfwayValue)
    {
        var body = new SceneObject("body").AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/PlayerCharacter") });
        var dissolving = body.Host.AddComponent(new DissolvedManager { time = seconds });
        Step(5);
        // A positive time runs the value from 0 to 1 and a negative one from 1 to 0, so both are
        // near 0.5 halfway. The tolerance is about one step.
        Assert.Equal(halfwayValue, body.SharedMaterial!.GetFloat("_DisRange"), 0.11f);
        Step(10);
        Assert.Equal((seconds > 0 ? 1f : 0, false), (body.SharedMaterial.GetFloat("_DisRange"), dissolving.Enabled));
    }
}
