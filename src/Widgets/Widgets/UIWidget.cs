namespace Dawnmere.Widgets;

/// <summary>A rectangle drawn by its panel. Subclasses create their vertices in <see cref="OnFill"/>.</summary>
public class UIWidget : UIRect
{
    /// <summary>Whether it counts for bounds that only include marked widgets.</summary>
    public bool IsRealtiveBound;

    /// <summary>Called after the widget has appended its vertices, with the index of the first one.</summary>
    [NotSerialized] public Action<UIWidget, int, List<Vector3>, List<Vector2>, List<uint>>? onPostFill;

    private readonly Vector3[] _worldCorners = new Vector3[4];

    // State managed by the panel.
    internal UIPanel? Owner;
    internal UIDrawCall? DrawCall;
    internal int FirstVertex, VertexCount, CreationNumber, MaterialKey, CallIndex = -1, SeenVersion = -1, SeenAlpha = -1;
    internal float UsedAlpha;
    internal Matrix4x4 ToPanel = Matrix4x4.Identity;
    internal bool IsChanged = true, AwaitsPanel;

    /// <summary>Tint. Its alpha is also the alpha of the widget.</summary>
    [field: Serialized]
    public Color color
    {
        get;
        set
        {
            if (field == value)
                return;
            if (field.A != value.A && Host?.Transform.ChildCount > 0)
                AlphaVersion++;
            field = value;
            MarkChanged();
        }
    } = Color.White;

    public override float alpha { get => color.A; set => color = color.WithAlpha(value); }

    [field: Serialized]
    public UIPivot pivot
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    } = UIPivot.Center;

    /// <summary>Drawing order within the panel. May be negative.</summary>
    [field: Serialized]
    public int depth
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Owner?.MarkForSort(this);
        }
    }

    [Serialized] private int _width = 100, _height = 100;

    /// <summary>In units. At least <see cref="minWidth"/>.</summary>
    public virtual int width { get => Math.Max(_width, minWidth); set => Resize(value, _height); }

    public virtual int height { get => Math.Max(_height, minHeight); set => Resize(_width, value); }

    public virtual int minWidth => 0;

    public virtual int minHeight => 0;

    public Vector2 localSize => new(width, height);

    public Vector2 pivotOffset => pivot.Offset();

    /// <summary>The part of the rectangle that is filled: left, bottom, right and top, from 0 to 1.</summary>
    [field: Serialized]
    public Vector4 drawRegion
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    } = new(0, 0, 1, 1);

    /// <summary>The drawn rectangle relative to the object: left, bottom, right, top.</summary>
    public virtual Vector4 drawingDimensions
    {
        get
        {
            var size = localSize;
            var offset = pivotOffset;
            var x = -offset.X * size.X;
            var y = -offset.Y * size.Y;
            return new Vector4(x + size.X * drawRegion.X, y + size.Y * drawRegion.Y,
                x + size.X * drawRegion.Z, y + size.Y * drawRegion.W);
        }
    }

    public override Vector3[] worldCorners
    {
        get
        {
            var size = localSize;
            var offset = pivotOffset;
            var left = -offset.X * size.X;
            var bottom = -offset.Y * size.Y;
            _worldCorners[0] = Transform.TransformPoint(new Vector3(left, bottom, 0));
            _worldCorners[1] = Transform.TransformPoint(new Vector3(left, bottom + size.Y, 0));
            _worldCorners[2] = Transform.TransformPoint(new Vector3(left + size.X, bottom + size.Y, 0));
            _worldCorners[3] = Transform.TransformPoint(new Vector3(left + size.X, bottom, 0));
            return _worldCorners;
        }
    }

    /// <summary>The colour of the vertices: the tint with the final alpha, as four bytes.</summary>
    public virtual uint drawingColor => color.WithAlpha(finalAlpha).ToRgba32();

    /// <summary>Borders that are not stretched: left, bottom, right, top.</summary>
    public virtual Vector4 border => Vector4.Zero;

    /// <summary>Neighbouring widgets with the same material, texture and shader share a draw call. A widget without material and texture is
    /// not drawn.</summary>
    public virtual Material? material { get; set; }

    public virtual Shader? shader { get => material?.Shader; set => _ = value; }

    public virtual Texture? mainTexture { get => material?.MainTexture; set => _ = value; }

    /// <summary>The panel that draws the widget, or null.</summary>
    public UIPanel? panel => NearestPanel;

    /// <summary>The draw call that contains the widget, or null if there is none.</summary>
    public UIDrawCall? drawCall => DrawCall;

    /// <summary>Hides the widget without deactivating it.</summary>
    [field: Serialized]
    public bool offScreen
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    }

    /// <summary>The transform, cached because it is read in each frame.</summary>
    internal Transform CachedTransform { get => field ??= Transform; } = null!;

    internal bool IsDrawable => (mainTexture ?? (object?)material) != null;

    /// <summary>Widgets of the same depth are drawn in this order: text comes after images.</summary>
    internal virtual int DrawRank => 0;

    /// <summary>Appends the vertices in local space, four for each quad: bottom left, top left, top right, bottom right.</summary>
    public virtual void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
    }

    /// <summary>Call it when the appearance has changed. The vertices are created again in the next pass.</summary>
    public virtual void MarkChanged() => IsChanged = true;

    /// <summary>Call it when the material or texture has changed.</summary>
    public void MarkMaterialChanged()
    {
        MarkChanged();
        Owner?.MarkForRegroup();
    }

    /// <summary>Resizes the widget to its content.</summary>
    public virtual void MakePixelPerfect()
    {
    }

    /// <summary>Updates the vertices immediately, without waiting for the next pass.</summary>
    public void Refresh() => Owner?.RefreshWidget(this);

    public void Resize(int newWidth, int newHeight)
    {
        (newWidth, newHeight) = (Math.Max(newWidth, minWidth), Math.Max(newHeight, minHeight));
        if (_width == newWidth && _height == newHeight)
            return;
        _width = newWidth;
        _height = newHeight;
        OnResized();
        MarkChanged();
    }

    protected virtual void OnResized()
    {
    }

    /// <summary>Sets the size without any notification. For widgets that compute their own size.</summary>
    private protected void StoreSize(int newWidth, int newHeight) => (_width, _height) = (newWidth, newHeight);

    protected override void OnEnabled()
    {
        if (ManualUpdateTypes.Contains(GetType()))
            base.OnEnabled();
        AlphaVersion++;
        IsChanged = true;
        UIPanel.AwaitPanel(this);
    }

    protected override void OnDisabled()
    {
        if (ManualUpdateTypes.Contains(GetType()))
            base.OnDisabled();
        Owner?.Remove(this);
    }
}
