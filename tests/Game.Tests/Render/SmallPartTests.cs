/*
 * Drives delays, a homing throw, a spawner, particle speed and spinning through simulated time and
 * reads the outcome from the two scene objects. A component is attached first, then Step runs the
 * game loop, and the assertions look at visibility, position or rotation. Ending the host after
 * each test matters because some tests search the whole scene by component type.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The small parts that effects are made of.</summary>
public sealed class SmallPartTests : IDisposable
{
    private readonly SceneObject _thing = new("thing"), _other = new("other");

    public void Dispose() => GameHost.End();

    private static void Step(int tenths)
    {
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Fact]
    public void Things_come_and_go_in_their_time()
    {
        // The delayed object begins visible. The check at 0.3 s expects it hidden, so attaching
        // this component hides it first and shows it at 0.5 s.
        _thing.AddComponent(new DelayActiveObj { delayTime = 0.5f, toBeActiveGameObj = _other });
        var hidden = new SceneObject("hidden");
        hidden.AddComponent(new DelayHide { delayTime = 0.5f });
        var once = new SceneObject("once");
        once.AddComponent(new DelayHideOnce { delayTime = 0.5f });
        var ended = new SceneObject("ended");
        ended.AddComponent(new DelayDestroy { delayTime = 0.5f });
        Step(3);
        Assert.Equal((false, true, true, true), (_other.ActiveSelf, hidden.ActiveSelf, once.ActiveSelf, ended.Exists()));
        Step(5);
        Assert.Equal((true, false, false, false), (_other.ActiveSelf, hidden.ActiveSelf, once.ActiveSelf, ended.Exists()));
        // Having done its work, the component removes itself from its host, while the host object
        // remains.
        Assert.Null(_thing.GetComponent<DelayActiveObj>());
        hidden.SetActive(true);
        once.SetActive(true);
        // 0.8 s is longer than the delay, so a restarted DelayHide has time to hide its object
        // again, and a DelayHideOnce that wrongly restarted would show up too.
        Step(8);
        Assert.Equal((false, true), (hidden.ActiveSelf, once.ActiveSelf));
    }

    [Fact]
    public void A_throw_has_its_top_half_way_and_finds_who_has_gone_on()
    {
        _other.Transform.Position = new Vector3(10, 0, 0);
        var flight = _thing.AddComponent(new FxMoveTowardsTarget { target = _other.Transform, duration = 1, maxHeight = 2 });
        Step(5);
        // The flight starts at the origin. After 0.5 of 1 s it is at x = 5, and the arc stands at
        // its maxHeight of 2.
        Assert.True(Vector3.Distance(new Vector3(5, 2, 0), _thing.Transform.Position) < 0.01f, $"{_thing.Transform.Position}");
        _other.Transform.Position = new Vector3(10, 0, 6);
        // 1.2 s have passed in total by the end, enough to land on the target's new place, after
        // which the component is disabled.
        Step(7);
        Assert.Equal((_other.Transform.Position, false), (_thing.Transform.Position, flight.Enabled));
    }

    [Fact]
    public void A_spawner_makes_so_many_and_no_more()
    {
        _thing.AddComponent(new Spawner { ObjectSpawn = _other, PositionOffset = Vector3.UnitY });
        // By 0.6 s all three copies exist. They are counted through the DelayDestroy that each
        // copy has and that the template lacks.
        Step(6);
        Assert.Equal(3, SceneObject.FindAll<DelayDestroy>().Count);
        Step(30);
        Assert.Empty(SceneObject.FindAll<DelayDestroy>());
    }

    [Fact]
    public void Particles_are_thrown_as_far_as_the_target_is()
    {
        _other.Transform.Position = new Vector3(0, 0, 10);
        var particles = _thing.AddComponent(new ParticleSystem { GravityModifier = 1 });
        // Fire both tilts the object and sets the speed. Tilted to 30 degrees, a throw lands at v²
        // · sin(60°) / g, and with v = 10.64 that is roughly the 10 units to the target.
        _thing.AddComponent(new CalculateSpeed { target = _other }).Fire();
        Assert.Equal(10.64f, particles.StartSpeed.X, 0.01f);
        Assert.True(Vector3.Distance(_thing.Transform.Up, new Vector3(0, 0.5f, 0.866f)) < 0.01f, $"{_thing.Transform.Up}");
    }

    [Theory]
    [InlineData(false, 0, 0, 1)]    // its own upper side lies on the world's z
    [InlineData(true, 0, 1, 0)]
    public void Things_spin_about_their_own_axes_or_the_worlds(bool isWorld, float x, float y, float z)
    {
        // The tilt by 90 degrees separates local up from world up. Without it both cases would
        // give the same axis.
        _thing.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
        var before = _thing.Transform.Rotation;
        _thing.AddComponent(new FxRotation { IsWorldSpace = isWorld, RotationValue = new Vector3(0, 300, 0) });
        Step(1);
        // The later rotation times the inverse of the earlier one is the turn itself, seen from
        // the world.
        var turn = _thing.Transform.Rotation * Quaternion.Inverse(before);
        // Just the axis is compared, not the angle. The sign of W keeps the axis from coming out
        // reversed when the quaternion is stored in its negative form.
        Assert.True(Vector3.Distance(new Vector3(x, y, z),
            Vector3.Normalize(new Vector3(turn.X, turn.Y, turn.Z) * MathF.Sign(turn.W))) < 0.01f, $"{turn}");
    }
}
