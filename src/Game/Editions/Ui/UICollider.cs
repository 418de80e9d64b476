using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Fits a box collider to the widgets below its object, so that they receive pointer events. Higher widgets get a nearer
/// box.</summary>
public class UICollider : Behaviour
{
    /// <summary>Which point of the widgets is at the object's position.</summary>
    public enum OriginalPointPos { TopLeft, Center }

    /// <summary>Direction in which the widgets are arranged, if they start at the top left.</summary>
    public enum Direction { Horizontal, Vertical, Auto }

    private const float Step = 0.25f;

    /// <summary>Set to true to fit the collider again at the end of the frame.</summary>
    public bool updataNow;
    public OriginalPointPos originalPointPos;

    public Direction direction = Direction.Vertical;

    /// <summary>Space before the first widget, along the direction.</summary>
    public Vector2 padding;
    public BoxCollider? box;

    public Vector3 BoxSize => box.OrNull()?.Size ?? Vector3.Zero;

    public void UpdataCollider()
    {
        box = box.OrNull() ?? Host.GetOrAddComponent<BoxCollider>();
        var bounds = UITools.WidgetBounds(Transform, Transform);
        var near = -UITools.NextDepth(Host) * Step;
        if (bounds.IsEmpty)
            bounds = default;
        box.IsTrigger = true;
        box.Size = bounds.Size with { Z = 0 };
        var x = bounds.Size.X / 2;
        var y = -bounds.Size.Y / 2;
        box.Center = (originalPointPos, direction) switch
        {
            (OriginalPointPos.Center, _) or (_, Direction.Auto) => bounds.Center with { Z = near },
            (_, Direction.Horizontal) => new Vector3(padding.X + x, y, near),
            _ => new Vector3(x, y - padding.Y, near),
        };
    }

    protected override void OnLateUpdate()
    {
        if (!updataNow)
            return;
        updataNow = false;
        UpdataCollider();
    }
}
