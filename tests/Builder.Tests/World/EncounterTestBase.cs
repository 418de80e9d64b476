using System.Numerics;

namespace Dawnmere.Builder.Tests;

/// <summary>Base of tests with monsters and other sprites near the hero.</summary>
public abstract class EncounterTestBase(GamePackage package) : TownTestBase(package)
{
    protected const int Wolf = 104, Left = 0, Right = 1;

    protected static GSprite? Click(int button, GSprite target)
    {
        Input.FeedPointer(ToPixel(target.CurrTrans!));
        Step(2);
        Input.FeedButton(button, true);
        Step();
        Input.FeedButton(button, false);
        Step();
        return Global.Data.GameScene!.SelectedSprite;
    }

    protected static Vector2 ToPixel(Transform transform) =>
        Global.MainCamera!.WorldToScreen(transform.Position + Vector3.UnitY * 0.3f) is var pixel ? new Vector2(pixel.X, pixel.Y) : default;

    /// <summary>Returns an offset away from the camera, in cm.</summary>
    /// <param name="distance">In metres.</param>
    protected static Vector3 AwayFromCamera(float distance) =>
        Vector3.Normalize(Global.MainCamera!.Transform.Forward with { Y = 0 }) * distance * 100;

    protected static GSprite PlaceMonster(int id, int monsterID, float distance)
    {
        var scene = Global.Data.GameScene!;
        var offset = AwayFromCamera(distance);
        var data = Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = monsterID, LifeV = 10, MaxLifeV = 10 };
        var sprite = scene.LoadMonster(data, scene.Leader!.cx + offset.X, scene.Leader.cy + offset.Z, 0)!;
        sprite.LoadMonsterRoot();
        return sprite;
    }

    protected static int? InteractionTargetID => Global.Data.GameScene!.Targets.InteractionTarget?.ExtensionID;

    protected static float CameraDistance => Vector3.Distance(Global.MainCamera!.Transform.Position, LeaderCamera!.GetLeaderPos());

    protected static PlayerCamera? LeaderCamera => SceneObject.Find("scene")?.GetComponent<PlayerCamera>();
}
