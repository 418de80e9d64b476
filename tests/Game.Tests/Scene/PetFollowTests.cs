using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class PetFollowTests : IDisposable
{
    public PetFollowTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    [Theory]
    [InlineData(15)]
    [InlineData(120)]
    public void A_companion_is_as_near_however_fast_the_machine_is(int frames)
    {
        var (owner, pet) = (new SceneObject("owner").Transform, new SceneObject("pet"));
        pet.AddComponent<PetFollow>().target = owner;
        for (var i = 0; i < frames * 4; i++)
        {
            owner.Position += new Vector3(0, 0, 6f / frames);
            GameLoop.Step(1.0 / frames);
        }
        Assert.InRange(Vector3.Distance(owner.Position, pet.Transform.Position), 1.5f, 2.1f);
    }
}
