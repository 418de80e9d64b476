using System.Numerics;

namespace ZaVidaRideva.GameEngine.Interface;

/// <summary>Base class of all objects on the map that are not sprites.</summary>
public abstract class PlacedObject : IObject
{
    private int _y;

    public string Name { get; set; } = "";
    public bool InitStatus { get; protected set; }
    public object? Tag { get; set; }
    public virtual SceneObject? The3DGameObject => null;

    public virtual Transform? Parent
    {
        get => The3DGameObject.OrNull()?.Transform.Parent;
        set
        {
            if (The3DGameObject.OrNull() is { } model && value.OrNull() is { } parent)
                EngineUtils.AddChild(parent.Host, model, takeOldTransform: true);
        }
    }

    public Point OrigCoordinate { get; set; }

    public Point Coordinate
    {
        get => new(cx, cy);
        set => (cx, cy) = (value.X, value.Y);
    }

    public int cx { get; set; }

    public int cy
    {
        get => _y;
        set
        {
            _y = value;
            OnMoved();
        }
    }

    public int CenterX { get; set; }
    public int CenterY { get; set; }
    public virtual bool CurrentObjectState => true;
    public GSpriteTypes SpriteType { get; set; }
    public MonsterTypes MonsterType { get; set; }
    public FakeRoleTypes FakeRoleType { get; set; }
    public GActions Action { get; set; }
    public int Direction { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public double MoveSpeed { get; set; }

    public abstract void Start();

    public virtual bool ShowObject() => true;

    public virtual bool HideObject() => true;

    public abstract void Destroy();

    public IObject? FindName(string name) => null;

    public virtual void Add(IObject obj)
    {
    }

    public virtual void OnFrameRender()
    {
    }

    /// <summary>Called when the position has changed.</summary>
    protected virtual void OnMoved()
    {
    }
}
