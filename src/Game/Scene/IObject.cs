using System.Numerics;

namespace ZaVidaRideva.GameEngine.Interface;

/// <summary>Anything that stands on the map: beings, effects, gates, goods on the ground.</summary>
public interface IObject
{
    /// <summary>Only one thing on the map has it.</summary>
    string Name { get; set; }

    /// <summary>Whether it was started.</summary>
    bool InitStatus { get; }

    /// <summary>Whom it hangs on.</summary>
    object? Tag { get; set; }

    /// <summary>Null before the start and after the end.</summary>
    SceneObject? The3DGameObject { get; }

    Transform? Parent { get; set; }

    /// <summary>Where it stood first.</summary>
    Point OrigCoordinate { get; set; }

    /// <summary>Where it stands, in centimetres.</summary>
    Point Coordinate { get; set; }

    /// <summary>Only remembers x: the model moves with <see cref="cy"/>.</summary>
    int cx { get; set; }

    int cy { get; set; }

    int CenterX { get; set; }
    int CenterY { get; set; }

    /// <summary>Whether it is shown now.</summary>
    bool CurrentObjectState { get; }

    GSpriteTypes SpriteType { get; set; }
    MonsterTypes MonsterType { get; set; }
    FakeRoleTypes FakeRoleType { get; set; }
    GActions Action { get; set; }

    /// <summary>0 to 7.</summary>
    int Direction { get; set; }

    Quaternion Rotation { get; set; }
    double MoveSpeed { get; set; }

    /// <summary>Builds what it shows, which may come later.</summary>
    void Start();

    /// <summary>False when there is nothing to show yet.</summary>
    bool ShowObject();

    bool HideObject();

    /// <summary>Gives back what it shows. A second call does nothing.</summary>
    void Destroy();

    /// <summary>A thing that hangs on it.</summary>
    IObject? FindName(string name);

    void Add(IObject obj);

    /// <summary>Called in every frame between start and end.</summary>
    void OnFrameRender();
}
