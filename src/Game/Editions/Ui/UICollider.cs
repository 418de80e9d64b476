using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Fits a box to the widgets below its object, so that the pointer meets them. What lies higher gets a nearer box.</summary>
public class UICollider : Behaviour
{
    /// <summary>What of the widgets stands at the object's own place.</summary>
    public enum OriginalPointPos { TopLeft, Center }

    /// <summary>Which way widgets that begin at the top left follow each other; Auto for any.</summary>
    public enum Direction { Horizontal, Vertical, Auto }

    private const float Step = 0.25f;

    /// <summary>Asks for one more fitting, at the end of the frame.</summary>
    public bool updataNow;
    public OriginalPointPos originalPointPos;

    public Direction direction = Direction.Vertical;

    /// <summary>Before the first of them, along their direction.</summary>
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
