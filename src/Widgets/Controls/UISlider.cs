namespace Dawnmere.Widgets;

public enum UISlideDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

/// <summary>A bar filled up to a value from 0 to 1. With a collider, the player can drag it.</summary>
public class UISlider : Behaviour, IPointerTarget
{
    /// <summary>The whole bar, which also defines the range of the pointer.</summary>
    public UIWidget? backgroundWidget;

    /// <summary>The filled part. A sprite of type Filled is cut off, any other widget is drawn smaller.</summary>
    public UIWidget? foregroundWidget;

    /// <summary>Moves with the end of the filled part.</summary>
    public Transform? thumb;
    public UISlideDirection direction;

    /// <summary>Number of positions at which it snaps, or 0 for a continuous slider.</summary>
    public int numberOfSteps;

    public List<TemplateCall> onChange = [];

    private bool _isStale = true;
    private Vector2 _fullSize;

    /// <summary>May be outside of 0 to 1, but is drawn within.</summary>
    [field: Serialized]
    public float value
    {
        get;
        set
        {
            if (numberOfSteps > 1)
                value = MathF.Round(value * (numberOfSteps - 1)) / (numberOfSteps - 1);
            if (field == value)
                return;
            field = value;
            if (this.IsInTemplate())
                return;
            ForceUpdate();
            onChange.Run();
        }
    }

    public bool TakesDrag => true;

    protected bool isVertical => direction >= UISlideDirection.BottomToTop;

    protected bool isInverted => direction is UISlideDirection.RightToLeft or UISlideDirection.TopToBottom;

    /// <summary>Width and height of the whole bar, as measured at the last update.</summary>
    protected Vector2 fullSize => _fullSize;

    public virtual void OnPress(bool pressed)
    {
        if (pressed)
            FollowPointer();
    }

    public virtual void OnDrag(Vector2 delta) => FollowPointer();

    /// <summary>Redraws the bar immediately.</summary>
    public virtual void ForceUpdate()
    {
        _isStale = false;
        Measure();
        var part = value > 0 ? Math.Min(value, 1) : 0; // NaN, from 0 / 0, counts as 0
        Fill(isInverted ? 1 - part : 0, isInverted ? 1 : part);
        if (thumb.Exists())
            PlaceThumb(isInverted ? 1 - part : part);
    }

    /// <summary>Shows the foreground between two positions on the bar, each from 0 to 1.</summary>
    protected void Fill(float from, float to)
    {
        if (!foregroundWidget.Exists())
            return;
        if (foregroundWidget is UISprite { type: UISpriteType.Filled } sprite)
        {
            sprite.fillDirection = isVertical ? UIFillDirection.Vertical : UIFillDirection.Horizontal;
            sprite.invertFill = isInverted;
            sprite.fillAmount = to - from;
            return;
        }
        foregroundWidget.offScreen = to <= from;
        foregroundWidget.drawRegion = isVertical ? new Vector4(0, from, 1, to) : new Vector4(from, 0, to, 1);
    }

    protected void Measure()
    {
        if (backgroundWidget.OrNull() is { } ground)
            _fullSize = ground.localSize;
        else if (foregroundWidget.OrNull() is { } front)
            _fullSize = front.localSize;
    }

    /// <summary>Position of the pointer along the bar, from 0 to 1.</summary>
    protected float PointerPosition()
    {
        if ((backgroundWidget.OrNull() ?? foregroundWidget.OrNull()) is not { } bar || UIPointer.currentCamera is not { } camera)
            return value;
        var local = bar.Transform.InverseTransformPoint(camera.ScreenRay(UIPointer.lastTouchPosition).Origin);
        var offset = bar.pivotOffset;
        var place = isVertical ? local.Y / Math.Max(1, bar.height) + offset.Y : local.X / Math.Max(1, bar.width) + offset.X;
        return Math.Clamp(isInverted ? 1 - place : place, 0, 1);
    }

    protected virtual void FollowPointer() => value = PointerPosition();

    protected override void OnEnabled()
    {
        // Drawn now in case it is visible in this frame, and again in the next update, when the widgets have their final size.
        ForceUpdate();
        _isStale = true;
    }

    protected override void OnUpdate()
    {
        if (_isStale)
            ForceUpdate();
    }

    private void PlaceThumb(float part)
    {
        if ((backgroundWidget.OrNull() ?? foregroundWidget.OrNull()) is not { } bar)
            return;
        var offset = bar.pivotOffset;
        var size = bar.localSize;
        var local = isVertical
            ? new Vector3((0.5f - offset.X) * size.X, (part - offset.Y) * size.Y, 0)
            : new Vector3((part - offset.X) * size.X, (0.5f - offset.Y) * size.Y, 0);
        var at = thumb!.Parent!.InverseTransformPoint(bar.Transform.TransformPoint(local));
        thumb.LocalPosition = new Vector3(at.X, at.Y, thumb.LocalPosition.Z);
    }
}
