namespace Dawnmere.Widgets;

public enum UIScrollMovement { Horizontal, Vertical, Unrestricted }

/// <summary>Lets the player move the content of a clipping panel by dragging it, by the wheel and by scroll bars.</summary>
public sealed class UIScrollView : Behaviour
{
    public UIScrollMovement movement = UIScrollMovement.Vertical;

    /// <summary>How far the content glides on after it was let go.</summary>
    public float momentumAmount = 35;

    /// <summary>The content's ends spring back to the edges of the clip region.</summary>
    public bool restrictWithinPanel = true;

    /// <summary>Units a notch of the wheel moves the content.</summary>
    public float scrollWheelStep = 60;

    /// <summary>Which end of the content stands at its edge after a reset, and where content shorter than the view lies.</summary>
    public UIPivot contentPivot = UIPivot.TopLeft;
    public UIScrollBar? horizontalScrollBar, verticalScrollBar;

    public Action? onDragStarted, onDragFinished, onStoppedMoving;

    private UIPanel? _panel;
    private Vector3 _momentum;
    private Bounds _bounds;
    private int _measuredInFrame = -1;
    private bool _isPressed, _isDragged, _isMoving, _isUpdatingBars;

    public UIPanel? panel => _panel.OrNull() ?? (_panel = GetComponent<UIPanel>());

    /// <summary>The speed at which the content glides, in units a frame of a sixtieth second.</summary>
    public Vector3 currentMomentum { get => _momentum; set => _momentum = value; }

    /// <summary>The box around the content, in the panel's own space.</summary>
    public Bounds bounds
    {
        get
        {
            _measuredInFrame = GameTime.Frame;
            return _bounds = UITools.WidgetBounds(Transform, Transform);
        }
    }

    public bool isDragging => _isPressed && _isDragged;

    public bool canMoveHorizontally => movement != UIScrollMovement.Vertical;

    public bool canMoveVertically => movement != UIScrollMovement.Horizontal;

    /// <summary>The same, measured once a frame: scrolling moves the content with its panel, so it stays right meanwhile.</summary>
    private Bounds CachedBounds => _measuredInFrame == GameTime.Frame ? _bounds : bounds;

    /// <summary>Moves the content and the clip region against each other.</summary>
    public void MoveRelative(Vector3 way)
    {
        if (panel is not { } moved || way == Vector3.Zero)
            return;
        Transform.LocalPosition += way;
        moved.clipOffset -= new Vector2(way.X, way.Y);
        ShowOnScrollbars(CachedBounds);
    }

    /// <summary>Puts the content back to its start.</summary>
    public void ResetPosition()
    {
        if (panel is not { } moved)
            return;
        SpringPanel.Stop(Host);
        _momentum = Vector3.Zero;
        // A view that is not shown yet has its start too.
        var content = Host.ActiveInHierarchy ? bounds : UITools.WidgetBounds(Transform, Transform, includeInactive: true);
        if (content.IsEmpty)
            return;
        var region = moved.finalClipRegion;
        var pivot = contentPivot.Offset();
        var soft = moved.clipping == UIClipping.SoftEdges ? moved.clipSoftness : Vector2.Zero;
        var width = region.Z / 2 - soft.X;
        var height = region.W / 2 - soft.Y;
        var way = new Vector3(
            canMoveHorizontally ? region.X - width + 2 * width * pivot.X - (content.Min.X + content.Size.X * pivot.X) : 0,
            canMoveVertically ? region.Y - height + 2 * height * pivot.Y - (content.Min.Y + content.Size.Y * pivot.Y) : 0, 0);
        MoveRelative(RoundToUnits(way));
        UpdateScrollbars();
    }

    /// <summary>Brings the ends of the content back to the edges, at once or by a spring; false when they are where they belong.</summary>
    public bool RestrictWithinBounds(bool instant)
    {
        if (panel is not { } moved)
            return false;
        var way = Overshoot(moved);
        if (way.LengthSquared() < 0.01f)
            return false;
        var place = RoundToUnits(Transform.LocalPosition + way);
        if (instant)
            MoveRelative(place - Transform.LocalPosition);
        else
            SpringPanel.Begin(Host, place, 13).onFinished = () => onStoppedMoving?.Invoke();
        _momentum = Vector3.Zero;
        return true;
    }

    /// <summary>Says that something in the content has moved by itself: it is measured anew.</summary>
    public void MarkContentChanged() => _measuredInFrame = -1;

    /// <summary>The content is longer or shorter now: nobody looks at what lies behind its end.</summary>
    public void OnContentResized()
    {
        UpdateScrollbars();
        if (!restrictWithinPanel || isDragging)
            return;
        // A spring would go on to where the end was.
        SpringPanel.Stop(Host);
        RestrictWithinBounds(instant: true);
    }

    /// <summary>Shows the content's place and the visible part of it on the bars. Where nothing scrolls there is none.</summary>
    public void UpdateScrollbars() => ShowOnScrollbars(bounds);

    private void ShowOnScrollbars(Bounds content)
    {
        if (_isUpdatingBars || horizontalScrollBar == null && verticalScrollBar == null || panel is not { } moved)
            return;
        _isUpdatingBars = true;
        var region = moved.finalClipRegion;
        Show(horizontalScrollBar, region.X - region.Z / 2 - content.Min.X, region.Z, content.Size.X);
        Show(verticalScrollBar, content.Max.Y - (region.Y + region.W / 2), region.W, content.Size.Y);
        _isUpdatingBars = false;

        static void Show(UIScrollBar? bar, float before, float view, float whole)
        {
            if (!bar.Exists())
                return;
            bar.barSize = whole > view ? view / whole : 1;
            bar.value = whole > view ? Math.Clamp(before / (whole - view), 0, 1) : 0;
            bar.Host.SetActive(whole > view);
        }
    }

    internal void Press(bool pressed)
    {
        if (!Enabled)
            return;
        if (pressed)
        {
            _isPressed = true;
            _isDragged = false;
            _momentum = Vector3.Zero;
            SpringPanel.Stop(Host);
            return;
        }
        var dragged = isDragging;
        _isPressed = false;
        if (!dragged)
            return;
        onDragFinished?.Invoke();
        // Whoever was told may have sent the content to a place: it stops there.
        if (GetComponent<SpringPanel>() is { Enabled: true } spring)
        {
            _momentum = Vector3.Zero;
            _isMoving = false;
            spring.onFinished += () => onStoppedMoving?.Invoke();
        }
        else if (_momentum.LengthSquared() < 0.01f)
            StopMoving();
    }

    internal void Drag(Vector2 pixels)
    {
        if (!_isPressed || panel is not { } moved)
            return;
        if (!_isDragged)
        {
            _isDragged = _isMoving = true;
            onDragStarted?.Invoke();
        }
        var way = RestrictToMovement(new Vector3(pixels / moved.PixelScale, 0));
        // Past its end the content follows only half the way.
        if (restrictWithinPanel && Vector3.Dot(Overshoot(moved), way) < 0)
            way /= 2;
        MoveRelative(way);
        _momentum = Vector3.Lerp(_momentum, way * (momentumAmount / 35), 0.5f);
    }

    internal void Scroll(float notches)
    {
        if (!Enabled || panel is not { } moved)
            return;
        SpringPanel.Stop(Host);
        _isMoving = true;
        var way = canMoveVertically ? new Vector3(0, -notches, 0) : new Vector3(notches, 0, 0);
        // The wheel gives the content a push that carries it one step in all.
        _momentum += way * scrollWheelStep * (1 - GlideFactor);
        if (restrictWithinPanel && Vector3.Dot(Overshoot(moved), way) < 0)
            StopMoving();
    }

    protected override void OnStarted()
    {
        ListenToBar(horizontalScrollBar, true);
        ListenToBar(verticalScrollBar, false);
        UpdateScrollbars();
    }

    protected override void OnLateUpdate()
    {
        if (_isPressed)
        {
            // A pointer that rests before it lets go gives no push.
            _momentum *= MathF.Pow(0.8f, GameTime.RealDelta * 60);
            return;
        }
        // In short steps: a long frame would carry the content far past its end before anything holds it.
        for (var frames = GameTime.RealDelta * 60; frames > 0 && _isMoving && _momentum != Vector3.Zero; frames--) GlideStep(MathF.Min(1, frames));
    }

    private void GlideStep(float frames)
    {
        MoveRelative(_momentum * ((1 - MathF.Pow(GlideFactor, frames)) / (1 - GlideFactor)));
        _momentum *= MathF.Pow(GlideFactor, frames);
        if (restrictWithinPanel && panel is { } moved && Overshoot(moved).LengthSquared() > 0.01f)
            _momentum *= MathF.Pow(0.6f, frames);
        if (_momentum.LengthSquared() < 0.02f)
            StopMoving();
    }

    /// <summary>What is left of the speed after a sixtieth second.</summary>
    private const float GlideFactor = 0.92f;

    private void StopMoving()
    {
        _momentum = Vector3.Zero;
        _isMoving = false;
        if (restrictWithinPanel && RestrictWithinBounds(instant: false))
            return;
        onStoppedMoving?.Invoke();
    }

    /// <summary>What of a way brings others into sight. Where all is seen the content only gives way for a moment.</summary>
    internal Vector3 VisibleScroll(Vector2 way)
    {
        var size = CachedBounds.Size;
        var seen = panel?.finalClipRegion ?? default;
        return RestrictToMovement(new Vector3(size.X > seen.Z ? way.X : 0, size.Y > seen.W ? way.Y : 0, 0));
    }

    private Vector3 RestrictToMovement(Vector3 way) => new(canMoveHorizontally ? way.X : 0, canMoveVertically ? way.Y : 0, 0);

    private static Vector3 RoundToUnits(Vector3 place) => new(MathF.Round(place.X), MathF.Round(place.Y), place.Z);

    /// <summary>The way that would bring the content back between the edges.</summary>
    private Vector3 Overshoot(UIPanel moved)
    {
        var content = CachedBounds;
        var region = moved.finalClipRegion;
        var pivot = contentPivot.Offset();
        if (content.IsEmpty)
            return Vector3.Zero;
        var soft = moved.clipping == UIClipping.SoftEdges ? moved.clipSoftness : Vector2.Zero;
        return RestrictToMovement(new Vector3(
            Back(content.Min.X, content.Max.X, region.X, region.Z / 2 - soft.X, pivot.X),
            Back(content.Min.Y, content.Max.Y, region.Y, region.W / 2 - soft.Y, pivot.Y), 0));

        static float Back(float low, float high, float middle, float half, float pivot)
        {
            if (high - low <= half * 2)
                return middle - half + 2 * half * pivot - (low + (high - low) * pivot);
            return low > middle - half ? middle - half - low : high < middle + half ? middle + half - high : 0;
        }
    }

    private void ListenToBar(UIScrollBar? bar, bool horizontal)
    {
        if (!bar.Exists())
            return;
        bar.onChange.Add(new TemplateCall(() =>
        {
            if (_isUpdatingBars || panel is not { } moved)
                return;
            SpringPanel.Stop(Host);
            _momentum = Vector3.Zero;
            var content = bounds;
            var region = moved.finalClipRegion;
            if (horizontal && content.Size.X > region.Z)
                MoveRelative(new Vector3(region.X - region.Z / 2 - content.Min.X - bar.value * (content.Size.X - region.Z), 0, 0));
            else if (!horizontal && content.Size.Y > region.W)
                MoveRelative(new Vector3(0, region.Y + region.W / 2 - content.Max.Y + bar.value * (content.Size.Y - region.W), 0));
        }));
    }
}
