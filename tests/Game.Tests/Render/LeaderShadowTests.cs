/*
 * Tests SetShadowMap, which gives the leader a detailed shadow through a projector, or a round
 * spot when that shadow is off. The constructor clears the world and adds a tagged sun and the
 * component; GameLoop.Step then lets the component react. The sun's layer mask is the shared state
 * to watch: it must lose the leader's layer while the detailed shadow is shown and regain it
 * afterwards.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The detailed shadow of the leader, and what replaces it.</summary>
public sealed class LeaderShadowTests : IDisposable
{
    private static readonly int LeaderLayer = Layers.Mask("Leader");

    private readonly Light _sun;
    private readonly SetShadowMap _shadow;

    public LeaderShadowTests()
    {
        World.Clear(survivorsToo: true);
        _sun = new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>();
        _sun.Transform.LocalEulerAngles = new Vector3(40, 90, 0);
        _shadow = new SceneObject("scene").AddComponent<SetShadowMap>();
    }

    /// <summary>
    /// Looked up anew on each use, and null while no projector exists.
    /// </summary>
    private static SceneObject? Caster => SceneObject.FindAll<Projector>().FirstOrDefault()?.Host;

    public void Dispose()
    {
        // The setting is static, and the theory's last case leaves it changed for whichever test
        // comes next.
        QdQualityManager.ShadowEnabled = true;
        GameHost.End();
    }

    [Theory]
    [InlineData(true, true, false, true, false)]
    [InlineData(false, true, false, false, true)]   // disabled by the quality setting
    [InlineData(true, false, false, false, true)]   // disabled by the map
    [InlineData(true, true, true, false, true)]     // hidden in the light of a lamp
    [InlineData(false, true, true, false, true)]
    public void Leader_without_detailed_shadow_has_a_round_spot(bool enabled, bool allowed, bool isHidden, bool isDetailed, bool hasSpot)
    {
        _shadow.castShadow = allowed;
        GameLoop.Step(0.1);
        // Hiding and the quality setting change only after a first step, so the component must
        // react while it is already running.
        _shadow.SetHideShadow(isHidden);
        QdQualityManager.ShadowEnabled = enabled;
        GameLoop.Step(0.1);
        // The third value is true when the sun itself casts the leader's shadow, which must be
        // exactly when the detailed one is missing.
        Assert.Equal((isDetailed, hasSpot, !isDetailed),
            (Caster is { ActiveInHierarchy: true }, SetShadowMap.UsesRoundSpot, (_sun.ShadowLayers & LeaderLayer) != 0));
    }

    [Fact]
    public void Shadow_follows_the_leader_and_the_direction_of_the_sun()
    {
        new SceneObject("Leader") { Tag = "Leader" }.Transform.Position = new Vector3(30, 5, 8);
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
        var caster = Caster!.Transform;
        Assert.True(Vector3.Distance(_sun.Transform.Forward, caster.Forward) < 0.001f);
        // The caster aims at a point 1.8 above the leader's position (5 + 1.8 = 6.8) from 3 units
        // back along its own direction.
        Assert.True(Vector3.Distance(new Vector3(30, 6.8f, 8), caster.Position + caster.Forward * 3) < 0.001f);
    }

    [Fact]
    public void Sun_casts_the_shadow_after_the_component_was_destroyed()
    {
        GameLoop.Step(0.1);
        Assert.Equal(0, _sun.ShadowLayers & LeaderLayer);
        EngineObject.Destroy(_shadow);
        GameLoop.Step(0.1);
        Assert.NotEqual(0, _sun.ShadowLayers & LeaderLayer);
    }
}
