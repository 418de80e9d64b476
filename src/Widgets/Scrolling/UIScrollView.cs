namespace Dawnmere.Widgets;

public enum UIScrollMovement { Horizontal, Vertical, Unrestricted }

/// <summary>Scrolls the content of a clipping panel by dragging, by the wheel and by scroll bars.</summary>
public sealed class UIScrollView : Behaviour
{
    public UIScrollMovement movement = UIScrollMovement.Vertical;

    /// <summary>How far the content continues to move after it was released. Twice the default value is twice as far.</summary>
    public float momentumAmount = 35;

    /// <summary>Whether the ends of the content spring back to the edges of the clip region.</summary>
    public bool restrictWithinPanel = true;

    /// <summary>Distance that the content moves for a notch of the wheel, in units.</summary>
    public float scrollWheelStep = 60;

    /// <summary>Which end of the content is visible after a reset, and where content shorter than the view is placed.</summary>
    public UIPivot contentPivot = UIPivot.TopLeft;
    public UIScrollBar? horizontalScrollBar, verticalScrollBar;

    public Action? onDragStarted, onDragFinished, onStoppedMoving;

    private UIPanel? _panel;
    private Vector3 _momentum;
    private Bounds _bounds;
    private int _measuredInFrame = -1;
    private bool _isPressed, _isDragged, _isMoving, _isUpdatingBars;

    public UIPanel? panel => _panel.OrNull() ?? (_panel = GetComponent<UIPanel>());

    /// <summary>Speed at which the content continues to move by itself, in units per 1/60 s.</summary>
    public Vector3 currentMomentum { get => _momentum; set => _momentum = value; }

    /// <summary>Bounding box of the content, in the space of the panel.</summary>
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

    /// <summary>The bounds, measured once a frame. Scrolling does not change them, because it moves the content together with the
    /// panel.</summary>
    private Bounds CachedBounds => _measuredInFrame == GameTime.Frame ? _bounds : bounds;

    /// <summary>Scrolls the content by a distance.</summary>
    public void MoveRelative(Vector3 movement)
    {
        if (panel is not { } moved || movement == Vector3.Zero)
            return;
        Transform.LocalPosition += movement;
        moved.clipOffset -= new Vector2(movement.X, movement.Y);
        ShowOnScrollbars(CachedBounds);
    }

    /// <summary>Scrolls back to the start.</summary>
    public void ResetPosition()
    {
        if (panel is not { } moved)
            return;
        SpringPanel.Stop(Host);
        _momentum = Vector3.Zero;
        // Inactive widgets also count if the view itself is not shown yet.
        var content = Host.ActiveInHierarchy ? bounds : UITools.WidgetBounds(Transform, Transform, includeInactive: true);
        if (content.IsEmpty)
            return;
        var region = moved.finalClipRegion;
        var pivot = contentPivot.Offset();
        var soft = moved.clipping == UIClipping.SoftEdges ? moved.clipSoftness : Vector2.Zero;
        var width = region.Z / 2 - soft.X;
        var height = region.W / 2 - soft.Y;
        var movement = new Vector3(
            canMoveHorizontally ? region.X - width + 2 * width * pivot.X - (content.Min.X + content.Size.X * pivot.X) : 0,
            canMoveVertically ? region.Y - height + 2 * height * pivot.Y - (content.Min.Y + content.Size.Y * pivot.Y) : 0, 0);
        MoveRelative(RoundToUnits(movement));
        UpdateScrollbars();
    }

    /// <summary>Moves the ends of the content back to the edges, immediately or by a spring. Returns false if they are there
    /// already.</summary>
    public bool RestrictWithinBounds(bool instant)
    {
        if (panel is not { } moved)
            return false;
        var movement = Overshoot(moved);
        if (movement.LengthSquared() < 0.01f)
            return false;
        var position = RoundToUnits(Transform.LocalPosition + movement);
        if (instant)
            MoveRelative(position - Transform.LocalPosition);
        else
            SpringPanel.Begin(Host, position, 13).onFinished = () => onStoppedMoving?.Invoke();
        _momentum = Vector3.Zero;
        return true;
    }

    /// <summary>Call it after something in the content has moved, so that it is measured again.</summary>
    public void MarkContentChanged() => _measuredInFrame = -1;

    /// <summary>Call it after the length of the content has changed. It scrolls back if the view shows empty space beyond an end of the
    /// content.</summary>
    public void OnContentResized()
    {
        UpdateScrollbars();
        if (!restrictWithinPanel || isDragging)
            return;
        // A running spring would move to the old end.
        SpringPanel.Stop(Host);
        RestrictWithinBounds(instant: true);
    }

    /// <summary>Updates length and position of the scroll bars. They are hidden if the whole content is visible.</summary>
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
        // A handler may have started a spring to some position. Stop there.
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
        var movement = RestrictToMovement(new Vector3(pixels / moved.PixelScale, 0));
        // Beyond its end, the content only follows half of the movement.
        if (restrictWithinPanel && Vector3.Dot(Overshoot(moved), movement) < 0)
            movement /= 2;
        MoveRelative(movement);
        _momentum = Vector3.Lerp(_momentum, movement * (momentumAmount / 35), 0.5f);
    }

    internal void Scroll(float notches)
    {
        if (!Enabled || panel is not { } moved)
            return;
        SpringPanel.Stop(Host);
        _isMoving = true;
        var movement = canMoveVertically ? new Vector3(0, -notches, 0) : new Vector3(notches, 0, 0);
        // The impulse is chosen so that the content moves by one step in total.
        _momentum += movement * scrollWheelStep * (1 - GlideFactor);
        if (restrictWithinPanel && Vector3.Dot(Overshoot(moved), movement) < 0)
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
            // If the pointer rests before the release, the content does not continue to move.
            _momentum *= MathF.Pow(0.8f, GameTime.RealDelta * 60);
            return;
        }
        // In steps of 1/60 s, because the content would go far beyond its end in a long frame.
        for (var frames = GameTime.RealDelta * 60; frames > 0 && _isMoving && _momentum != Vector3.Zero; frames--)
            GlideStep(MathF.Min(1, frames));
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

    /// <summary>Factor by which the speed drops in 1/60 s.</summary>
    private const float GlideFactor = 0.92f;

    private void StopMoving()
    {
        _momentum = Vector3.Zero;
        _isMoving = false;
        if (restrictWithinPanel && RestrictWithinBounds(instant: false))
            return;
        onStoppedMoving?.Invoke();
    }

    /// <summary>Returns the part of a movement that can scroll the content: nothing in a direction in which all of it is visible.</summary>
    internal Vector3 VisibleScroll(Vector2 movement)
    {
        var size = CachedBounds.Size;
        var seen = panel?.finalClipRegion ?? default;
        return RestrictToMovement(new Vector3(size.X > seen.Z ? movement.X : 0, size.Y > seen.W ? movement.Y : 0, 0));
    }

    private Vector3 RestrictToMovement(Vector3 movement) =>
        new(canMoveHorizontally ? movement.X : 0, canMoveVertically ? movement.Y : 0, 0);

    private static Vector3 RoundToUnits(Vector3 position) => new(MathF.Round(position.X), MathF.Round(position.Y), position.Z);

    /// <summary>Returns the movement that would bring the content back to the edges.</summary>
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
