using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class PetFollowTests : MapStage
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
    public void A_companion_is_as_near_however_fast_the_machine_is(int frames)
    {
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        pet.AddComponent<PetFollow>().target = owner;
        for (var i = 0; i < frames * 4; i++)
        {
            owner.Position += new Vector3(0, 0, 6f / frames);
            GameLoop.Step(1.0 / frames);
        }
        Assert.InRange(Vector3.Distance(owner.Position, pet.Transform.Position), 1.5f, 2.1f);
    }

    /// <summary>After a scroll it shot across the land, over water and through houses.</summary>
    [Fact]
    public void A_companion_is_put_elsewhere_with_its_owner()
    {
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        pet.AddComponent(new PetFollow { target = owner, offsetZ = 0.9f, stopRange = 0.3f });
        for (var i = 0; i < 40; i++) GameLoop.Step(0.05);
        owner.Position += new Vector3(60, 0, 20);
        GameLoop.Step(0.05);
        Assert.InRange(Vector3.Distance(owner.Position, pet.Transform.Position), 0, 1.3f);
    }

    /// <summary>On a slope the line between the two is in the air or below the grass. It arrives there all the same.</summary>
    [Fact]
    public void A_companion_that_walks_does_so_on_the_ground()
    {
        const float floor = 10;
        var land = new SceneObject("land") { Layer = Layers.ByName("Terrain") };
        land.AddComponent(new BoxCollider { Center = new Vector3(0, floor - 0.5f, 0), Size = new Vector3(40, 1, 40) });
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        (owner.Position, pet.Transform.Position) = (new Vector3(0, floor + 2, 0), new Vector3(0, floor, -3));
        var step = 0;
        pet.AddComponent(new PetFollow { target = owner, stopRange = 1, ActionRange = 1, PetItemEvent = (_, told) => step = told.StepType });
        for (var i = 0; i < 20; i++)
        {
            GameLoop.Step(0.05);
            Assert.Equal(floor, pet.Transform.Position.Y, 0.01f);
        }
        Assert.Equal(2, step);
    }

    /// <summary>Beside him it is seen from everywhere. In a fight he turns from one foe to the next, and it would run round him.</summary>
    [Fact]
    public void A_companion_comes_to_its_owners_side_and_stays_while_he_turns()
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

    /// <summary>Whoever came along a wall, or through a lane, had it in there.</summary>
    [Theory]
    [InlineData(0.9f, "......#", 4.6f, 5.3f)]
    [InlineData(-0.9f, "#####..", 6.4f, 5.3f)]
    [InlineData(0.9f, "#####.#", 5.5f, 4.4f)]
    [InlineData(-0.9f, "#####.#", 5.5f, 4.4f)]
    public void A_companion_rests_in_no_wall(float right, string row, float x, float z)
    {
        Draw(5, 5, [.. Enumerable.Repeat(row, 8)]);
        var owner = new SceneObject("owner").Transform;
        var pet = new SceneObject("pet");
        (owner.Position, pet.Transform.Position) = (new Vector3(5.5f, 0, 5.5f), new Vector3(5.5f, 0, 3.5f));
        pet.AddComponent(new PetFollow { target = owner, offsetX = -0.2f, offsetZ = right, stopRange = 0.3f, TurnsWithOwner = false });
        for (var i = 0; i < 40; i++) GameLoop.Step(0.05);
        Assert.InRange(Vector3.Distance(new Vector3(x, 0, z), pet.Transform.Position), 0, 0.31f);
    }
}
