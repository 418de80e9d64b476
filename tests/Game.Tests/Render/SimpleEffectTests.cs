/*
 * Runs the small effect components one at a time on a host object, usually with a second object as
 * their target. Step advances the game loop in tenths of a second, and the tests compare state
 * before and after the moment at which a component should act. Both objects start at the origin
 * and are active, which the expected positions and visibility rely on.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Delays, throws, spawners, the speed of particles, and rotation.</summary>
public sealed class SimpleEffectTests : IDisposable
{
    private readonly SceneObject _host = new("thing"), _target = new("other");

    public void Dispose() => GameHost.End();

    private static void Step(int tenths)
    {
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Fact]
    public void Delay_components_show_hide_and_destroy_on_time()
    {
        _host.AddComponent(new DelayActiveObj { delayTime = 0.5f, toBeActiveGameObj = _target });
        var hidden = new SceneObject("hidden");
        hidden.AddComponent(new DelayHide { delayTime = 0.5f });
        var hiddenOnce = new SceneObject("once");
        hiddenOnce.AddComponent(new DelayHideOnce { delayTime = 0.5f });
        var destroyed = new SceneObject("ended");
        destroyed.AddComponent(new DelayDestroy { delayTime = 0.5f });
        // At 0.3 s none of the delays of 0.5 s has run out. The target was active when created, so
        // the component must have hidden it itself in the meantime.
        Step(3);
        Assert.Equal((false, true, true, true), (_target.ActiveSelf, hidden.ActiveSelf, hiddenOnce.ActiveSelf, destroyed.Exists()));
        Step(5);
        Assert.Equal((true, false, false, false), (_target.ActiveSelf, hidden.ActiveSelf, hiddenOnce.ActiveSelf, destroyed.Exists()));
        Assert.Null(_host.GetComponent<DelayActiveObj>());
        // Showing the objects again tells the two hiders apart: DelayHide counts anew on each
        // activation, while DelayHideOnce has used up its single turn.
        hidden.SetActive(true);
        hiddenOnce.SetActive(true);
        Step(8);
        Assert.Equal((false, true), (hidden.ActiveSelf, hiddenOnce.ActiveSelf));
    }

    [Fact]
    public void Thrown_effect_peaks_halfway_and_follows_its_target()
    {
        _target.Transform.Position = new Vector3(10, 0, 0);
        var flight = _host.AddComponent(new FxMoveTowardsTarget { target = _target.Transform, duration = 1, maxHeight = 2 });
        Step(5);
        // Half of the 1 s flight covers half of the 10 units and reaches the full height of 2.
        Assert.True(Vector3.Distance(new Vector3(5, 2, 0), _host.Transform.Position) < 0.01f, $"{_host.Transform.Position}");
        // The target moves in mid-flight, so an end point stored at the start would miss it. On
        // arrival the position is exact and the component switches itself off.
        _target.Transform.Position = new Vector3(10, 0, 6);
        Step(7);
        Assert.Equal((_target.Transform.Position, false), (_host.Transform.Position, flight.Enabled));
    }

    [Fact]
    public void Spawner_creates_a_limited_number()
    {
        _host.AddComponent(new Spawner { ObjectSpawn = _target, PositionOffset = Vector3.UnitY });
        Step(6);
        // The template carries no DelayDestroy, so the three found belong to spawned copies. The
        // empty list 3 s later shows that those are gone and no new ones have followed.
        Assert.Equal(3, SceneObject.FindAll<DelayDestroy>().Count);
        Step(30);
        Assert.Empty(SceneObject.FindAll<DelayDestroy>());
    }

    [Fact]
    public void Particles_are_fast_enough_to_reach_the_target()
    {
        _target.Transform.Position = new Vector3(0, 0, 10);
        var particles = _host.AddComponent(new ParticleSystem { GravityModifier = 1 });
        _host.AddComponent(new CalculateSpeed { target = _target }).Fire();
        // The throw rises at 30 degrees, as the up axis shows. The range formula gives speed² = g
        // · distance / sin(60°), about 9.81 · 10 / 0.866 = 113.3, whose root is 10.64.
        Assert.Equal(10.64f, particles.StartSpeed.X, 0.01f);
        Assert.True(Vector3.Distance(_host.Transform.Up, new Vector3(0, 0.5f, 0.866f)) < 0.01f, $"{_host.Transform.Up}");
    }

    [Theory]
    [InlineData(false, 0, 0, 1)]    // the local up axis points along the world's z
    [InlineData(true, 0, 1, 0)]
    public void Rotation_uses_local_or_world_axes(bool isWorld, float x, float y, float z)
    {
        _host.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
        var before = _host.Transform.Rotation;
        _host.AddComponent(new FxRotation { IsWorldSpace = isWorld, RotationValue = new Vector3(0, 300, 0) });
        Step(1);
        // Multiplying by the inverse of the earlier rotation leaves just the turn made in this
        // step, expressed in world axes.
        var rotation = _host.Transform.Rotation * Quaternion.Inverse(before);
        // The vector part of a quaternion points along the axis, and normalizing drops the angle.
        // A quaternion and its negative mean the same turn, so the sign of W picks one direction.
        Assert.True(Vector3.Distance(new Vector3(x, y, z),
            Vector3.Normalize(new Vector3(rotation.X, rotation.Y, rotation.Z) * MathF.Sign(rotation.W))) < 0.01f, $"{rotation}");
    }
}
