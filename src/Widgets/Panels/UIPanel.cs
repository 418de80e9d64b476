namespace Dawnmere.Widgets;

public enum UIClipping { None, SoftEdges, TextureMask }

/// <summary>Draws the widgets below it, down to the next panel. Panels draw in the order of their depths.</summary>
public sealed partial class UIPanel : UIRect
{
    /// <summary>All live panels by ascending depth; equal ones in the order they came, parents before children.</summary>
    public static readonly List<UIPanel> list = [];

    private readonly Vector3[] _corners = new Vector3[4];

    /// <summary>Objects whose renderers are kept at <see cref="startingRenderQueue"/>.</summary>
    [NotSerialized] public List<SceneObject> reQueueObj = [];

    /// <summary>Called whenever the clip region moved over the content, by dragging and springs alike. One listener.</summary>
    [NotSerialized] public Action<UIPanel>? onClipMove;

    /// <summary>Kept for callers; panels have no perspective of their own.</summary>
    public int perspectivity;

    /// <summary>Raised once a frame, after the draw calls were updated and got their render queues.</summary>
    public event Action? onDrawcallUpdated;

    [field: Serialized]
    public int depth
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _orderChanged = true;
        }
    }

    [field: Serialized]
    public override float alpha
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (field == value)
                return;
            field = value;
            AlphaVersion++;
        }
    } = 1;

    [field: Serialized] public UIClipping clipping { get; set; }

    /// <summary>Centre and size of the clip region in the panel's space, before <see cref="clipOffset"/>.</summary>
    [field: Serialized] public Vector4 baseClipRegion { get; set; } = new(0, 0, 300, 200);

    /// <summary>How far the clip region was moved over the content.</summary>
    [field: Serialized]
    public Vector2 clipOffset
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!this.IsInTemplate())
                onClipMove?.Invoke(this);
        }
    }

    /// <summary>Width of the faded edge in units.</summary>
    [field: Serialized] public Vector2 clipSoftness { get; set; } = new(4, 4);

    /// <summary>What it shows ends at the circle that fits into its region.</summary>
    public bool isRound;

    public bool hasClipping => clipping != UIClipping.None;

    /// <summary>Centre and size of what is visible, in the panel's space.</summary>
    public Vector4 finalClipRegion
    {
        get
        {
            if (hasClipping)
                return baseClipRegion with { X = baseClipRegion.X + clipOffset.X, Y = baseClipRegion.Y + clipOffset.Y };
            var size = UIRoot.SizeFor(this);
            return new Vector4(0, 0, size.X, size.Y);
        }
    }

    public Vector2 viewSize => new(finalClipRegion.Z, finalClipRegion.W);

    /// <summary>Bottom left, top left, top right and bottom right of what is visible, in the world.</summary>
    public override Vector3[] worldCorners
    {
        get
        {
            var region = finalClipRegion;
            var x = region.Z / 2;
            var y = region.W / 2;
            _corners[0] = Transform.TransformPoint(new Vector3(region.X - x, region.Y - y, 0));
            _corners[1] = Transform.TransformPoint(new Vector3(region.X - x, region.Y + y, 0));
            _corners[2] = Transform.TransformPoint(new Vector3(region.X + x, region.Y + y, 0));
            _corners[3] = Transform.TransformPoint(new Vector3(region.X + x, region.Y - y, 0));
            return _corners;
        }
    }

    /// <summary>The nearest panel above, or null.</summary>
    public UIPanel? parentPanel => NearestPanel;

    /// <summary>The queue of its first draw call. The numbers just below, between and after its calls are free for effects.</summary>
    public int startingRenderQueue { get; private set; } = 3000;

    public IReadOnlyList<UIDrawCall> drawCalls => _drawCalls;

    public IReadOnlyList<UIWidget> widgets => _widgets;

    /// <summary>Stretches what is drawn at the edge of a clipping panel, from 0 on.</summary>
    [field: Serialized]
    public float stretchScale
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkForRegroup();
        }
    }

    /// <summary>The one pass over all panels, whichever is asked.</summary>
    public void MManualLateUpdate() => UpdateAll();

    /// <summary>Brings this panel up to date now, without waiting for the pass.</summary>
    public void Refresh()
    {
        FindChanges();
        AssignToPanels();
        UpdateDrawCalls(startingRenderQueue);
    }

    /// <summary>Whether a point of the world is inside the clip regions of this panel and all above it.</summary>
    public bool IsVisible(Vector3 world)
    {
        for (var at = this; at != null; at = at.parentPanel)
        {
            if (!at.hasClipping)
                continue;
            var local = at.Transform.InverseTransformPoint(world);
            var region = at.finalClipRegion;
            if (MathF.Abs(local.X - region.X) > region.Z / 2 || MathF.Abs(local.Y - region.Y) > region.W / 2)
                return false;
        }
        return true;
    }
}
