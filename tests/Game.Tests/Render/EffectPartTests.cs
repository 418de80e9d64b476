using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Parts of effects: how they end together, whom they touch, and how they change their looks.</summary>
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
    [InlineData(true)]  // somebody else decides
    public void With_one_part_the_whole_effect_ends(bool isHeard)
    {
        var root = new SceneObject("arrow");
        var ends = 0;
        root.AddComponent(new EffectRoot { EffectRootNotify = isHeard ? (_, _) => ends++ : null });
        new SceneObject("head", root).AddComponent(new EffectManager { TimeTotal = 1 });
        Step(9);
        Assert.True(root.Exists());
        Step(4);
        Assert.Equal((isHeard, isHeard ? 1 : 0), (root.Exists(), ends));
    }

    [Fact]
    public void A_fan_sends_each_arrow_another_way_and_each_belongs_to_its_owner()
    {
        var owner = new SceneObject("Role_7");
        owner.Transform.LocalPosition = new Vector3(3, 0, 4);
        owner.Transform.LocalEulerAngles = new Vector3(0, 90, 0);
        var arrow = new SceneObject("arrow");
        arrow.AddComponent<EffectManager>();
        var fan = new SceneObject("fan");
        fan.AddComponent(new EffectManager { OwnerName = "Role_7", TriggerType = 2 });
        fan.AddComponent(new WCJManager { JianTouPrefab = arrow });
        Step(10);
        var shot = SceneObject.FindAll<EffectRoot>();
        Assert.Equal([60, 75, 90, 105, 120], shot.Select(static it => MathF.Round(it.Transform.LocalEulerAngles.Y)).Order());
        Assert.All(shot, it => Assert.Equal((owner.Transform.LocalPosition, "Role_7", 2),
            (it.Transform.LocalPosition, it.GetComponent<EffectManager>()!.OwnerName, it.GetComponent<EffectManager>()!.TriggerType)));
    }

    [Theory]
    [InlineData(1, 0, 0.5f)]      // the first tile stands at the top left
    [InlineData(3, 0.5f, 0.5f)]
    [InlineData(5, 0, 0)]
    [InlineData(9, 0, 0.5f)]      // again
    public void A_picture_plays_like_a_film(int twentieths, float x, float y)
    {
        var film = new SceneObject("film");
        var renderer = film.AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/Tint Particle") { MainTexture = new Texture2D(64, 32) } });
        film.AddComponent(new FxFrameAnimation { rowCount = 2, colCount = 2, fps = 10 });
        Assert.Equal(0.5f, film.Transform.LocalScale.Z);
        for (var i = 0; i < twentieths; i++)
            GameLoop.Step(0.05);
        Assert.Equal(new Vector4(0.5f, 0.5f, x, y), renderer.Properties!.GetVector("_MainTex_ST"));
    }

    [Fact]
    public void Curves_change_a_look_and_hide_it()
    {
        var renderer = new SceneObject("glow").AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/Tint Particle") });
        var clip = new MaterialAnimationClip
        {
            renderer = renderer,
            enableCurve = new Curve(new CurveKey(0, 1), new CurveKey(1, 1), new CurveKey(1.2f, 0)),
            curves = [new PropertyCurve { propertyName = "_Alpha", curves = [Curve.Linear] }],
        };
        new SceneObject("effect").AddComponent(new FxMaterialAnimation { state = new MaterialAnimationState { clips = [clip],
            length = 2 } });
        Step(5);
        Assert.Equal(0.5f, renderer.Properties!.GetFloat("_Alpha"), 0.11f);
        Step(20);
        Assert.False(renderer.Enabled);
    }

    [Fact]
    public void A_weapon_leaves_a_trail_only_while_it_swings()
    {
        var bearer = new SceneObject("bearer");
        var sword = new SceneObject("sword", bearer);
        var low = new SceneObject("low", sword);
        var high = new SceneObject("high", sword);
        high.Transform.LocalPosition = Vector3.UnitY;
        var swing = sword.AddComponent(new FxTrailTrigger());
        swing.trail = high.AddComponent(new FxWeaponTrail { _base = low.Transform, _tip = high.Transform, _lifeTime = 0.15f, _alpha = 1 });
        Assert.False(Turn(sword, 2)); // carried about
        Assert.True(Turn(sword, 40));
        Assert.False(Turn(sword, 0));
        Assert.False(Turn(bearer, 40));
        Assert.True(Turn(sword, 40, frames: 2)); // a blow on a slow machine

        bool Turn(SceneObject what, float degrees, int frames = 12)
        {
            for (var i = 0; i < frames; i++)
            {
                what.Transform.Rotate(new Vector3(degrees, 0, 0));
                GameLoop.Step(0.02);
            }
            return sword.GetComponentInChildren<MeshRenderer>() is { Enabled: true };
        }
    }

    [Fact]
    public void A_swing_alone_leaves_a_trail_even_if_it_does_so_from_its_first_picture()
    {
        var body = new SceneObject("body");
        var trail = body.AddComponent(new FxWeaponTrail { _base = body.Transform, _tip = body.Transform });
        var walk = new AnimationClip("Walk", 1, true, []);
        var swing = new AnimationClip("Swing", 1, false, []);
        var player = body.AddComponent(new ClipPlayer { Clips = [walk, swing], PlayOnAwake = false });
        body.AddComponent(new FxAnimationTrailPlayer { _animation = swing, _start = 0, _end = 15, _trail = trail });
        var seen = new List<bool>();
        foreach (var clip in new[] { null, "Walk", "Swing" })
        {
            if (clip != null) player.Play(clip);
            for (var i = 0; i < 3; i++) GameLoop.Step(0.05);
            seen.Add(trail._emit);
        }
        for (var i = 0; i < 10; i++) GameLoop.Step(0.05);
        Assert.Equal([false, false, true, false], [.. seen, trail._emit]);
    }

    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(-1, 0.5f)]
    public void A_body_dissolves_and_rests(float seconds, float half)
    {
        var body = new SceneObject("body").AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/PlayerCharacter") });
        var dissolving = body.Host.AddComponent(new DissolvedManager { time = seconds });
        Step(5);
        Assert.Equal(half, body.SharedMaterial!.GetFloat("_DisRange"), 0.11f);
        Step(10);
        Assert.Equal((seconds > 0 ? 1f : 0, false), (body.SharedMaterial.GetFloat("_DisRange"), dissolving.Enabled));
    }
}
