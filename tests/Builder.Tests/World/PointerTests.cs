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
        Until(static () => FindEnemy() is { } found && BodyOf(found) != null);
        Step(30);
        var enemy = FindEnemy()!;
        var head = Global.MainCamera!.WorldToScreen(enemy.The3DGameObject!.Transform.Position + Vector3.UnitY * 1.4f).AsVector2();
        Assert.Equal(enemy.Coordinate, Scene.FindAimPosition(head));
        Assert.True(Global.GetTwoPointDistance(enemy.Coordinate, GScene.GroundAt(head)!.Value) > 50);
        var emptyPixel = head + new Vector2(200, 0);
        Assert.Equal(GScene.GroundAt(emptyPixel), Scene.FindAimPosition(emptyPixel));

        static GSprite? FindEnemy() => ObjectsManager.SpriteList.Values.FirstOrDefault(static sprite => sprite.ExtensionID == Skeleton);
    }

    [Fact]
    public void NPC_at_the_edge_of_a_distant_view_is_loaded()
    {
        const int smith = 203, distance = 1700;
        LogIn("bert");
        Input.FeedPointer(new(640, 400));
        Input.FeedWheel(-9);
        Step();
        var place = Global.GetNPCPointByID(Scene.MapCode, smith);
        SendGmCommand($"moveto {Scene.MapCode} {place.X - distance} {place.Y}");
        Until(() => Math.Abs(Scene.Leader!.cx - place.X + distance) < 100);
        Step(60);
        var pixel = Global.MainCamera!.WorldToScreen(new(place.X / 100f, Scene.Leader!.The3DGameObject!.Transform.Position.Y,
            place.Y / 100f));
        Assert.True(pixel.X > 0 && pixel.X < Screen.Width && pixel.Y > 0 && pixel.Y < Screen.Height, $"the NPC is at {pixel}");
        Assert.NotNull(ObjectsManager.FindSprite(GScene.FirstNpcID + smith));
    }
}
