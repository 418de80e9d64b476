using System.Numerics;

namespace Dawnmere.Builder.Tests;

/// <summary>Base of tests with monsters and other sprites near the hero.</summary>
public abstract class EncounterTestBase(GamePackage package) : TownTestBase(package)
{
    protected const int Wolf = 104, Left = 0, Right = 1;

    protected static GSprite? Click(int button, GSprite at)
    {
        Input.FeedPointer(PixelOf(at.CurrTrans!));
        Step(2);
        Input.FeedButton(button, true);
        Step();
        Input.FeedButton(button, false);
        Step();
        return Global.Data.GameScene!.SelectedSprite;
    }

    protected static Vector2 PixelOf(Transform thing) =>
        Global.MainCamera!.WorldToScreen(thing.Position + Vector3.UnitY * 0.3f) is var at ? new Vector2(at.X, at.Y) : default;

    /// <summary>A vector away from the camera, `far` metres long, in centimetres.</summary>
    protected static Vector3 Away(float far) => Vector3.Normalize(Global.MainCamera!.Transform.Forward with { Y = 0 }) * far * 100;

    protected static GSprite Put(int id, int kind, float far)
    {
        var scene = Global.Data.GameScene!;
        var away = Away(far);
        var record = Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = kind, LifeV = 10, MaxLifeV = 10 };
        var sprite = scene.LoadMonster(record, scene.Leader!.cx + away.X, scene.Leader.cy + away.Z, 0)!;
        sprite.LoadMonsterRoot();
        return sprite;
    }

    protected static int? Beside => Global.Data.GameScene!.Targets.InteractionTarget?.ExtensionID;

    protected static float Distance => Vector3.Distance(Global.MainCamera!.Transform.Position, Eye!.GetLeaderPos());

    protected static PlayerCamera? Eye => SceneObject.Find("scene")?.GetComponent<PlayerCamera>();
}
