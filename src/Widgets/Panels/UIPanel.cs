namespace Dawnmere.Widgets;

public enum UIClipping { None, SoftEdges, TextureMask }

/// <summary>Draws its widgets, except those below a nested panel. Panels are drawn in the order of their depth.</summary>
public sealed partial class UIPanel : UIRect
{
    /// <summary>All enabled panels in drawing order. Panels of equal depth are in the order in which they were enabled, but parents come
    /// before children.</summary>
    public static readonly List<UIPanel> list = [];

    private readonly Vector3[] _corners = new Vector3[4];

    /// <summary>Objects whose renderers are drawn at <see cref="startingRenderQueue"/>.</summary>
    [NotSerialized] public List<SceneObject> reQueueObj = [];

    /// <summary>Called whenever <see cref="clipOffset"/> changes, whatever has changed it. Has a single listener.</summary>
    [NotSerialized] public Action<UIPanel>? onClipMove;

    /// <summary>Unused. Kept because other code sets it.</summary>
    public int perspectivity;

    /// <summary>Raised after the draw calls and their render queues were updated.</summary>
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

    /// <summary>Centre and size of the clip region in the space of the panel, without <see cref="clipOffset"/>.</summary>
    [field: Serialized] public Vector4 baseClipRegion { get; set; } = new(0, 0, 300, 200);

    /// <summary>How far the clip region has moved over the content.</summary>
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

    /// <summary>Clips to the largest circle or ellipse inside the region.</summary>
    public bool isRound;

    public bool hasClipping => clipping != UIClipping.None;

    /// <summary>Centre and size of the visible region, in the space of the panel.</summary>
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

    /// <summary>Corners of the visible region in world space: bottom left, top left, top right, bottom right.</summary>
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

    /// <summary>The nearest parent panel, or null.</summary>
    public UIPanel? parentPanel => NearestPanel;

    /// <summary>Render queue of the first draw call. Free queues before, between and after the draw calls can be used by effects.</summary>
    public int startingRenderQueue { get; private set; } = 3000;

    public IReadOnlyList<UIDrawCall> drawCalls => _drawCalls;

    public IReadOnlyList<UIWidget> widgets => _widgets;

    /// <summary>Set as "_StretchScale" in the materials of a clipping panel. The game's own shaders do not read it.</summary>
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

    /// <summary>Updates all panels, whichever one it is called on.</summary>
    public void MManualLateUpdate() => UpdateAll();

    /// <summary>Updates this panel immediately, without waiting for the next frame.</summary>
    public void Refresh()
    {
        FindChanges();
        AssignToPanels();
        UpdateDrawCalls(startingRenderQueue);
    }

    /// <summary>Whether a point in world space is inside the clip regions of this panel and all its parent panels.</summary>
    public bool IsVisible(Vector3 world)
    {
        for (var current = this; current != null; current = current.parentPanel)
        {
            if (!current.hasClipping)
                continue;
            var local = current.Transform.InverseTransformPoint(world);
            var region = current.finalClipRegion;
            if (MathF.Abs(local.X - region.X) > region.Z / 2 || MathF.Abs(local.Y - region.Y) > region.W / 2)
                return false;
        }
        return true;
    }
}
