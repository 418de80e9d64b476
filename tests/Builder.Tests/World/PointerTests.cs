using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Aiming with the pointer, and what the camera shows.</summary>
public sealed class PointerTests(GamePackage package) : TownTestBase(package)
{
    private const int Skeleton = 108;

    private static GScene Scene => Global.Data.GameScene!;

    [Fact]
    public void Aim_at_the_body_of_an_enemy_hits_him_and_not_the_ground_behind()
    {
        LogIn("bert");
        SendGmCommand($"summon {Skeleton} 1");
        Until(static () => Foe() is { } there && BodyOf(there) != null);
        Step(30);
        var foe = Foe()!;
        var head = Global.MainCamera!.WorldToScreen(foe.The3DGameObject!.Transform.Position + Vector3.UnitY * 1.4f).AsVector2();
        Assert.Equal(foe.Coordinate, Scene.FindAimPosition(head));
        Assert.True(Global.GetTwoPointDistance(foe.Coordinate, GScene.GroundAt(head)!.Value) > 50);
        var beside = head + new Vector2(200, 0);
        Assert.Equal(GScene.GroundAt(beside), Scene.FindAimPosition(beside));

        static GSprite? Foe() => ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite.ExtensionID == Skeleton);
    }

    [Fact]
    public void NPC_at_the_edge_of_a_distant_view_is_loaded()
    {
        const int smith = 203, aside = 1700;
        LogIn("bert");
        Input.FeedPointer(new(640, 400));
        Input.FeedWheel(-9);
        Step();
        var place = Global.GetNPCPointByID(Scene.MapCode, smith);
        SendGmCommand($"moveto {Scene.MapCode} {place.X - aside} {place.Y}");
        Until(() => Math.Abs(Scene.Leader!.cx - place.X + aside) < 100);
        Step(60);
        var seen = Global.MainCamera!.WorldToScreen(new(place.X / 100f, Scene.Leader!.The3DGameObject!.Transform.Position.Y,
            place.Y / 100f));
        Assert.True(seen.X > 0 && seen.X < Screen.Width && seen.Y > 0 && seen.Y < Screen.Height, $"he stands at {seen}");
        Assert.NotNull(ObjectsManager.FindSprite(GScene.FirstNpcID + smith));
    }
}
