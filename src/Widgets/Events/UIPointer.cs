namespace Dawnmere.Widgets;

/// <summary>Finds the object under the pointer and dispatches hover, press, click, drag and drop. Runs once a frame, before the
/// game.</summary>
public static class UIPointer
{
    /// <summary>Pixels that the pointer must move before a press becomes a drag.</summary>
    private const float DragThreshold = 6;

    /// <summary>Pixels that the pointer may move between press and release of a click, if nothing was dragged by that.</summary>
    public const float MaxSlip = 40;

    /// <summary>Maximum time between the clicks of a double click, in seconds.</summary>
    public const double DoubleClickTime = InputGrace.DoubleClickTime;

    private static readonly RayHit[] Hits = new RayHit[64];
    private static readonly List<IPointerTarget> Targets = [];

    /// <summary>The object clicked last, and the one that last disappeared from under the pointer without any input. Clicks still count for
    /// them for a short time.</summary>
    private static readonly InputGrace LastClick = new(DoubleClickTime), LastVanished = new(DoubleClickTime);

    private static SceneObject? _hovered, _pressed, _selected;
    private static UIScrollView? _scrolledList;
    private static Vector2 _pressedAt, _position;
    private static bool _isDragging, _hadInput;

    /// <summary>Whether the current press has moved something, such as a list or the map. Stays true if it was moved back.</summary>
    private static bool _hasMovedContent;

    /// <summary>The object under the pointer, or null.</summary>
    public static SceneObject? hoveredObject => _hovered.OrNull();

    /// <summary>What gets the clicks in this frame: an object, the open popup, or an <see cref="InputGrace"/>. Null is the game world
    /// behind the interface.</summary>
    public static object? owner { get; private set; }

    public static bool isOverScene => owner == null;

    /// <summary>Whether clicking the object under the pointer has an effect.</summary>
    public static bool takesClick
    {
        get
        {
            if (hoveredObject is { } sceneObject)
                foreach (var component in sceneObject.Components)
                    if (component is IPointerTarget { TakesClick: true } and Behaviour { IsActiveAndEnabled: true }) return true;
            return false;
        }
    }

    /// <summary>The open popup, which has to close itself when the player clicks beside it. Until then the game world gets no
    /// clicks.</summary>
    public static SceneObject? popup { get; set; }

    public static SceneObject? pressedObject => _pressed.OrNull();

    /// <summary>The object with the keyboard focus, or null. A press sets it.</summary>
    public static SceneObject? selectedObject
    {
        get => _selected.OrNull();
        set
        {
            if (_selected == value)
                return;
            var old = _selected.OrNull();
            _selected = value;
            Notify(old, static (target, on) => target.OnSelect(on), false);
            Notify(value, static (target, on) => target.OnSelect(on), true);
        }
    }

    /// <summary>The camera of the interface, or null while there is none.</summary>
    public static Camera? currentCamera { get; private set; }

    /// <summary>Position of the pointer at the last update, in pixels from the bottom left.</summary>
    public static Vector2 lastTouchPosition => _position;

    public static bool isDragging => _isDragging;

    /// <summary>Whether the click being handled is the second one of a double click on the same object. Requests to a server need not be
    /// sent twice then.</summary>
    public static bool isDoubleClick { get; private set; }

    /// <summary>Whether a hover, press, click, drag or focus event is being handled.</summary>
    public static bool isDispatching => Targets.Count > 0;

    /// <summary>Returns the topmost visible object with a collider at a pixel, or else the <see cref="ClickBlocker"/> there. Null if there
    /// is neither.</summary>
    public static SceneObject? ObjectAt(Vector2 pixel)
    {
        if (currentCamera is not { } camera || !camera.Exists())
            return null;
        var count = Physics.RaycastAll(camera.ScreenRay(pixel), float.MaxValue, camera.CullingMask, Hits);
        SceneObject? best = null;
        var top = (UIPanel?)null;
        var rank = default((int, int));
        for (var i = 0; i < count; i++)
        {
            var sceneObject = Hits[i].Object;
            var panel = sceneObject.GetComponentInParent<UIPanel>();
            if (panel != null && !panel.IsVisible(Hits[i].Point))
                continue;
            var level = 0;
            for (var current = sceneObject.Transform.Parent; current != null; current = current.Parent)
                level++;
            var own = (DepthOf(sceneObject), level);
            var order = best == null ? 1 : UIPanel.Compare(panel, top);
            if (order == 0) order = own.CompareTo(rank);
            if (order > 0) (best, top, rank) = (sceneObject, panel, own);
        }
        return best ?? ClickBlocker.At(camera.ScreenRay(pixel).Origin);
    }

    /// <summary>Returns the depth of an object's widget. Without one, that of its highest child, unless it contains other clickable objects
    /// and so is only their background.</summary>
    private static int DepthOf(SceneObject sceneObject)
    {
        var highest = int.MinValue;
        if (sceneObject.GetComponent<UIWidget>() is { } own)
            return own.depth;
        return TryFindHighestWidget(sceneObject.Transform, ref highest) ? highest : int.MinValue;
    }

    private static bool TryFindHighestWidget(Transform target, ref int highest)
    {
        for (var i = 0; i < target.ChildCount; i++)
        {
            var part = target.GetChild(i);
            if (part.GetComponent<UIWidget>() is { } widget) highest = Math.Max(highest, widget.depth);
            if (part.GetComponent<Collider>() != null || part.GetComponent<UIPanel>() != null || !TryFindHighestWidget(part, ref highest))
                return false;
        }
        return true;
    }

    internal static void Update(Camera? camera)
    {
        currentCamera = camera;
        var at = Input.PointerPosition;
        var delta = at - _position;
        _position = at;
        // An object closed by a key or a click was closed on purpose, so it needs no grace time.
        if (!_hadInput && _hovered != null && _hovered.OrNull()?.ActiveInHierarchy != true)
            LastVanished.Start(_hovered);
        _hadInput = Input.IsAnythingDown || Input.IsButtonUp(0);
        Hover(ObjectAt(at));
        owner = Input.IsButtonDown(0) && IsSecondClick(at) ? LastClick : _hovered;
        if (owner == null && (Input.IsButtonDown(0) || Input.IsButtonDown(1)))
            owner = popup.OrNull()?.ActiveInHierarchy == true ? popup : LastVanished.IsActive ? LastVanished : null;
        if (Input.IsButtonDown(0) && owner != LastClick)
            Press(at);
        if (_pressed != null && delta != Vector2.Zero)
            Move(at, delta);
        if (Input.IsButtonUp(0))
            Release(at);
        if (Input.Wheel != 0)
            ListAt(at)?.Scroll(Input.Wheel);
    }

    /// <summary>Returns the list under the pointer. Between and below its rows the pointer is only over the window, so search that for a
    /// list.</summary>
    private static UIScrollView? ListAt(Vector2 pixel)
    {
        if (hoveredObject is not { } under || currentCamera is not { } camera)
            return null;
        if (under.GetComponentInParent<UIScrollView>() is { } own)
            return own;
        var position = camera.ScreenRay(pixel).Origin;
        return under.GetComponentsInChildren<UIScrollView>().Find(view => view.panel?.IsVisible(position) == true);
    }

    /// <summary>Whether this press is the second one of a double click, but something else is under the pointer now. It must not affect
    /// what the first click has opened or uncovered.</summary>
    private static bool IsSecondClick(Vector2 at) =>
        LastClick.IsActive && _hovered != LastClick.Target && Vector2.Distance(at, _pressedAt) < MaxSlip
            && ObjectAt(_pressedAt) != LastClick.Target;

    private static void Hover(SceneObject? sceneObject)
    {
        if (sceneObject == _hovered)
            return;
        var old = _hovered.OrNull();
        _hovered = sceneObject;
        Notify(old, static (target, on) => target.OnHover(on), false);
        Notify(sceneObject, static (target, on) => target.OnHover(on), true);
    }

    private static void Press(Vector2 at)
    {
        if (UITextInput.selection != null)
            UITextInput.ReadKeys(beforeClick: true);
        _pressed = _hovered;
        _pressedAt = at;
        _isDragging = false;
        _hasMovedContent = false;
        // The game world gets the press immediately, and no release.
        if (_hovered == null) LastClick.Start(null);
        if (_hovered?.GetComponent<KeepsTextFocus>() == null) selectedObject = _hovered;
        _scrolledList = ListAt(at);
        _scrolledList?.Press(true);
        Notify(_pressed, static (target, on) => target.OnPress(on), true);
    }

    private static void Move(Vector2 at, Vector2 delta)
    {
        if (!_isDragging)
        {
            if (Vector2.Distance(at, _pressedAt) < DragThreshold)
                return;
            _isDragging = true;
            delta = at - _pressedAt;
            Notify(_pressed, static (target, _) => target.OnDragStart(), 0);
        }
        // Release the list, so that it can be scrolled by the wheel while something in it is dragged.
        if (Notify(_pressed, static (target, way) => target.OnDrag(way), delta))
        {
            _hasMovedContent = true;
            ReleaseList();
        }
        else if (_scrolledList.OrNull() is { } list)
        {
            list.Drag(delta);
            // Small movements count as a click and not as scrolling.
            _hasMovedContent |= list.isDragging && list.VisibleScroll(at - _pressedAt).Length() >= DragThreshold;
        }
    }

    private static void ReleaseList()
    {
        _scrolledList.OrNull()?.Press(false);
        _scrolledList = null;
    }

    private static void Release(Vector2 at)
    {
        var pressed = _pressed.OrNull();
        var dragged = _isDragging;
        _pressed = null;
        _isDragging = false;
        ReleaseList();
        Notify(pressed, static (target, on) => target.OnPress(on), false);
        if (dragged)
        {
            Notify(pressed, static (target, _) => target.OnDragEnd(), 0);
            if (pressed != null && hoveredObject is { } under && under != pressed)
                Notify(under, static (target, sceneObject) => target.OnDrop(sceneObject), pressed);
        }
        if (pressed != null && pressed == hoveredObject && !_hasMovedContent && Vector2.Distance(at, _pressedAt) < MaxSlip)
        {
            isDoubleClick = LastClick.IsActive && LastClick.Target == pressed;
            LastClick.Start(pressed);
            _pressedAt = at;
            Notify(pressed, static (target, _) => target.OnClick(), 0);
            isDoubleClick = false;
        }
    }

    /// <summary>Calls a method on all pointer targets of an object. Returns whether one of them handles drags.</summary>
    private static bool Notify<T>(SceneObject? sceneObject, Action<IPointerTarget, T> what, T value)
    {
        if (!sceneObject.Exists())
            return false;
        var first = Targets.Count;
        var taken = false;
        foreach (var component in sceneObject.Components)
            if (component is IPointerTarget target && component is Behaviour { IsActiveAndEnabled: true })
                Targets.Add(target);
        var last = Targets.Count;
        for (var i = first; i < last; i++)
        {
            taken |= Targets[i].TakesDrag;
            try
            {
                what(Targets[i], value);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, sceneObject.Name);
            }
        }
        Targets.RemoveRange(first, last - first);
        return taken;
    }
}
