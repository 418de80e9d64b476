using System.Numerics;

namespace ZaVidaRideva.GameEngine.Interface;

/// <summary>Anything on the map: sprites, effects, gates, loot.</summary>
public interface IObject
{
    /// <summary>Unique on the map.</summary>
    string Name { get; set; }

    /// <summary>For sprites: whether the body was requested. Nothing reads it for other objects.</summary>
    bool InitStatus { get; }

    /// <summary>The object to which this one is attached.</summary>
    object? Tag { get; set; }

    /// <summary>The root of the model. Null after the destruction, and for most objects before the start.</summary>
    SceneObject? The3DGameObject { get; }

    Transform? Parent { get; set; }

    /// <summary>First position on the map, in cm.</summary>
    Point OrigCoordinate { get; set; }

    /// <summary>Position on the map, in cm.</summary>
    Point Coordinate { get; set; }

    /// <summary>Sets only x. The model moves when <see cref="cy"/> is set.</summary>
    int cx { get; set; }

    int cy { get; set; }

    int CenterX { get; set; }
    int CenterY { get; set; }

    /// <summary>For sprites: whether the root is active. The body may be hidden all the same.</summary>
    bool CurrentObjectState { get; }

    GSpriteTypes SpriteType { get; set; }
    MonsterTypes MonsterType { get; set; }
    FakeRoleTypes FakeRoleType { get; set; }
    GActions Action { get; set; }

    /// <summary>0 to 7, clockwise from north.</summary>
    int Direction { get; set; }

    Quaternion Rotation { get; set; }
    double MoveSpeed { get; set; }

    /// <summary>Begins to load the model, which may appear later.</summary>
    void Start();

    /// <summary>Returns false if there is nothing to show yet.</summary>
    bool ShowObject();

    bool HideObject();

    /// <summary>Releases everything that the object shows. A second call does nothing.</summary>
    void Destroy();

    /// <summary>Returns an attached object, or null.</summary>
    IObject? FindName(string name);

    void Add(IObject obj);

    /// <summary>Called in each frame while the object is registered in <see cref="RenderManager"/>.</summary>
    void OnFrameRender();
}
