using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>What the pointer shows in the world.</summary>
public sealed class PointerTests(GamePackage package) : HomeScreen(package)
{
    private const int Skeleton = 108;

    private static GScene Scene => Global.Data.GameScene!;

    [Fact]
    public void Who_aims_at_the_body_of_a_foe_means_him_and_not_the_ground_behind()
    {
        LogIn("bert");
        Order($"summon {Skeleton} 1");
        Until(static () => Foe() is { } there && BodyOf(there) != null);
        Step(30);
        var foe = Foe()!;
        var head = Global.MainCamera!.WorldToScreen(foe.The3DGameObject!.Transform.Position + Vector3.UnitY * 1.4f).AsVector2();
        Assert.Equal(foe.Coordinate, Scene.AimAt(head));
        Assert.True(Global.GetTwoPointDistance(foe.Coordinate, GScene.GroundAt(head)!.Value) > 50);
        var beside = head + new Vector2(200, 0);
        Assert.Equal(GScene.GroundAt(beside), Scene.AimAt(beside));

        static GSprite? Foe() => ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite.ExtensionID == Skeleton);
    }
}
