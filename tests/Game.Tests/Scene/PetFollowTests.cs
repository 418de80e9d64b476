using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class PetFollowTests : MapTestBase
{
    public PetFollowTests() => World.Clear(survivorsToo: true);

    public override void Dispose()
    {
        base.Dispose();
        GameHost.End();
    }

    [Theory]
    [InlineData(15)]
    [InlineData(120)]
    public void Companion_keeps_its_distance_at_any_frame_rate(int framesPerSecond)
    {
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        pet.AddComponent<PetFollow>().target = owner;
        for (var i = 0; i < framesPerSecond * 4; i++)
        {
            owner.Position += new Vector3(0, 0, 6f / framesPerSecond);
            GameLoop.Step(1.0 / framesPerSecond);
        }
        Assert.InRange(Vector3.Distance(owner.Position, pet.Transform.Position), 1.5f, 2.1f);
    }

    /// <summary>Regression: after a teleport the companion flew across the map, over water and through houses.</summary>
    [Fact]
    public void Companion_of_a_teleported_owner_is_teleported_too()
    {
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        pet.AddComponent(new PetFollow { target = owner, offsetZ = 0.9f, stopRange = 0.3f });
        for (var i = 0; i < 40; i++) GameLoop.Step(0.05);
        owner.Position += new Vector3(60, 0, 20);
        GameLoop.Step(0.05);
        Assert.InRange(Vector3.Distance(owner.Position, pet.Transform.Position), 0, 1.3f);
    }

    /// <summary>On a slope the straight line to the owner lies above or below the ground.</summary>
    [Fact]
    public void Walking_companion_stays_on_the_ground()
    {
        const float floor = 10;
        var land = new SceneObject("land") { Layer = Layers.ByName("Terrain") };
        land.AddComponent(new BoxCollider { Center = new Vector3(0, floor - 0.5f, 0), Size = new Vector3(40, 1, 40) });
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        (owner.Position, pet.Transform.Position) = (new Vector3(0, floor + 2, 0), new Vector3(0, floor, -3));
        var step = 0;
        pet.AddComponent(new PetFollow
        {
            target = owner,
            stopRange = 1,
            ActionRange = 1,
            PetItemEvent = (_, told) => step = told.StepType
        });
        for (var i = 0; i < 20; i++)
        {
            GameLoop.Step(0.05);
            Assert.Equal(floor, pet.Transform.Position.Y, 0.01f);
        }
        Assert.Equal(2, step);
    }

    /// <summary>The companion stands beside its owner. It must not run around him while he turns from one enemy to the next.</summary>
    [Fact]
    public void Companion_beside_a_turning_owner_stays_in_place()
    {
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        pet.AddComponent(new PetFollow { target = owner, offsetZ = 0.9f, stopRange = 0.3f, TurnsWithOwner = false });
        for (var i = 0; i < 200; i++)
        {
            if (i < 100) owner.Position += new Vector3(0, 0, 0.1f);
            GameLoop.Step(0.05);
        }
        var side = pet.Transform.Position;
        Assert.Equal(0.9f, side.X - owner.Position.X, 0.2f);
        owner.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        for (var i = 0; i < 20; i++) GameLoop.Step(0.05);
        Assert.Equal(side, pet.Transform.Position);
    }

    /// <summary>Regression: next to a wall the companion stood inside it.</summary>
    [Theory]
    [InlineData(0.9f, "......#", 4.6f, 5.3f)]
    [InlineData(-0.9f, "#####..", 6.4f, 5.3f)]
    [InlineData(0.9f, "#####.#", 5.5f, 4.4f)]
    [InlineData(-0.9f, "#####.#", 5.5f, 4.4f)]
    public void Companion_beside_a_wall_stands_on_a_free_place(float right, string row, float x, float z)
    {
        LoadMap(5, 5, [.. Enumerable.Repeat(row, 8)]);
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        (owner.Position, pet.Transform.Position) = (new Vector3(5.5f, 0, 5.5f), new Vector3(5.5f, 0, 3.5f));
        pet.AddComponent(new PetFollow { target = owner, offsetX = -0.2f, offsetZ = right, stopRange = 0.3f, TurnsWithOwner = false });
        for (var i = 0; i < 40; i++) GameLoop.Step(0.05);
        Assert.InRange(Vector3.Distance(new Vector3(x, 0, z), pet.Transform.Position), 0, 0.31f);
    }
}
