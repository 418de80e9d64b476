using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The leader has one shadow: his own, the one that the sun throws of everybody, or a round spot.</summary>
public sealed class LeaderShadowTests : IDisposable
{
    private static readonly int Leaders = Layers.Mask("Leader");

    private readonly Light _sun;
    private readonly SetShadowMap _shadow;

    public LeaderShadowTests()
    {
        World.Clear(survivorsToo: true);
        _sun = new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>();
        _sun.Transform.LocalEulerAngles = new Vector3(40, 90, 0);
        _shadow = new SceneObject("scene").AddComponent<SetShadowMap>();
    }

    private static SceneObject? Caster => SceneObject.FindAll<Projector>().FirstOrDefault()?.Host;

    public void Dispose()
    {
        QdQualityManager.ShadowEnabled = true;
        GameHost.End();
    }

    [Theory]
    [InlineData(true, true, false, true, false)]
    [InlineData(false, true, false, false, true)]   // the machine is weak
    [InlineData(true, false, false, false, true)]   // the land does not allow it
    [InlineData(true, true, true, false, true)]     // below a lamp
    [InlineData(false, true, true, false, true)]
    public void One_shadow_and_no_more(bool enabled, bool allowed, bool lamp, bool isReal, bool hasSpot)
    {
        _shadow.castShadow = allowed;
        GameLoop.Step(0.1);
        _shadow.SetHideShadow(lamp);
        QdQualityManager.ShadowEnabled = enabled;
        GameLoop.Step(0.1);
        Assert.Equal((isReal, hasSpot, !isReal),
            (Caster is { ActiveInHierarchy: true }, SetShadowMap.UsesRoundSpot, (_sun.ShadowLayers & Leaders) != 0));
    }

    [Fact]
    public void It_goes_with_the_leader_and_falls_as_the_sun_does()
    {
        new SceneObject("Leader") { Tag = "Leader" }.Transform.Position = new Vector3(30, 5, 8);
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
        var caster = Caster!.Transform;
        Assert.True(Vector3.Distance(_sun.Transform.Forward, caster.Forward) < 0.001f);
        Assert.True(Vector3.Distance(new Vector3(30, 6.8f, 8), caster.Position + caster.Forward * 3) < 0.001f);
    }

    [Fact]
    public void The_sun_takes_over_when_it_is_gone()
    {
        GameLoop.Step(0.1);
        Assert.Equal(0, _sun.ShadowLayers & Leaders);
        EngineObject.Destroy(_shadow);
        GameLoop.Step(0.1);
        Assert.NotEqual(0, _sun.ShadowLayers & Leaders);
    }
}
