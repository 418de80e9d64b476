namespace Dawnmere.Widgets;

/// <summary>What the pointer is on and what it does there. Read once a frame, before the frame's other steps.</summary>
public static class UIPointer
{
    /// <summary>Pixels that the pointer may tremble during a click.</summary>
    private const float DragThreshold = 6;

    /// <summary>Pixels that a hand in haste slips on a button. Where nothing can be moved it has clicked all the same.</summary>
    public const float MaxSlip = 40;

    /// <summary>Seconds between the clicks of a double click. What must not be done twice takes no second one so soon.</summary>
    public const double DoubleClickTime = InputGrace.DoubleClickTime;

    private static readonly RayHit[] Hits = new RayHit[64];
    private static readonly List<IPointerTarget> Targets = [];

    /// <summary>The last click, and what went by itself under the pointer: that still has the click that was on its way.</summary>
    private static readonly InputGrace LastClick = new(DoubleClickTime), LastVanished = new(DoubleClickTime);

    private static SceneObject? _hovered, _pressed, _selected;
    private static UIScrollView? _scrolledList;
    private static Vector2 _pressedAt, _position;
    private static bool _isDragging, _hadInput;

    /// <summary>The press under way has moved something: a list, goods, the map. What has come back to its place has been moved, too.</summary>
    private static bool _hasMovedContent;

    /// <summary>The object under the pointer, or null.</summary>
    public static SceneObject? hoveredObject => _hovered.OrNull();

    /// <summary>Who has the pointer in this frame, whatever has closed since: an object, or the <see cref="InputGrace"/> of one. Null is what lies behind
    /// the interface.</summary>
    public static object? owner { get; private set; }

    public static bool isOverScene => owner == null;

    /// <summary>Whether a click does something to the object under the pointer.</summary>
    public static bool takesClick
    {
        get
        {
            if (hoveredObject is { } thing)
                foreach (var component in thing.Components)
                    if (component is IPointerTarget { TakesClick: true } and Behaviour { IsActiveAndEnabled: true }) return true;
            return false;
        }
    }

    /// <summary>What the next click closes, wherever it goes, as long as it is seen.</summary>
    public static SceneObject? popup { get; set; }

    public static SceneObject? pressedObject => _pressed.OrNull();

    /// <summary>What was pressed last and takes the keys, or null.</summary>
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

    /// <summary>The camera through which the pointer works, or null while there is no interface.</summary>
    public static Camera? currentCamera { get; private set; }

    /// <summary>Where the pointer was pressed or moved last, in pixels from the bottom left.</summary>
    public static Vector2 lastTouchPosition => _position;

    public static bool isDragging => _isDragging;

    /// <summary>The click that somebody hears right now is the second one of a double click on him. What was asked of a server needs no second time.</summary>
    public static bool isDoubleClick { get; private set; }

    /// <summary>Whether somebody hears right now what the pointer does to him: what he does then the player has done.</summary>
    public static bool isDispatching => Targets.Count > 0;

    /// <summary>The object with an enabled collider that is seen on top at a pixel, if its panel shows it there; else what covers the scene
    /// there.</summary>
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
            var thing = Hits[i].Object;
            var panel = thing.GetComponentInParent<UIPanel>();
            if (panel != null && !panel.IsVisible(Hits[i].Point))
                continue;
            var level = 0;
            for (var at = thing.Transform.Parent; at != null; at = at.Parent)
                level++;
            var own = (DepthOf(thing), level);
            var order = best == null ? 1 : UIPanel.Compare(panel, top);
            if (order == 0) order = own.CompareTo(rank);
            if (order > 0) (best, top, rank) = (thing, panel, own);
        }
        return best ?? ClickBlocker.At(camera.ScreenRay(pixel).Origin);
    }

    /// <summary>Without a widget of its own an object is as high as the highest that it holds; the ground of others that are clicked
    /// lies below them.</summary>
    private static int DepthOf(SceneObject thing)
    {
        var highest = int.MinValue;
        return thing.GetComponent<UIWidget>() is { } own ? own.depth : TryFindHighestWidget(thing.Transform, ref highest) ? highest : int.MinValue;
    }

    private static bool TryFindHighestWidget(Transform thing, ref int highest)
    {
        for (var i = 0; i < thing.ChildCount; i++)
        {
            var part = thing.GetChild(i);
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
        // What a key or a click has closed, the player has done with.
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

    /// <summary>The list under the pointer. Between two rows and below the last one there is only the window that holds it.</summary>
    private static UIScrollView? ListAt(Vector2 pixel)
    {
        if (hoveredObject is not { } under || currentCamera is not { } camera)
            return null;
        if (under.GetComponentInParent<UIScrollView>() is { } own)
            return own;
        var place = camera.ScreenRay(pixel).Origin;
        return under.GetComponentsInChildren<UIScrollView>().Find(view => view.panel?.IsVisible(place) == true);
    }

    /// <summary>The second of two quick clicks means what the first one has hit, and nothing that it has opened or laid bare there. The
    /// button went down at any time since the last frame, and what opens may take a long one.</summary>
    private static bool IsSecondClick(Vector2 at) =>
        LastClick.IsActive && _hovered != LastClick.Target && Vector2.Distance(at, _pressedAt) < MaxSlip && ObjectAt(_pressedAt) != LastClick.Target;

    private static void Hover(SceneObject? thing)
    {
        if (thing == _hovered)
            return;
        var old = _hovered.OrNull();
        _hovered = thing;
        Notify(old, static (target, on) => target.OnHover(on), false);
        Notify(thing, static (target, on) => target.OnHover(on), true);
    }

    private static void Press(Vector2 at)
    {
        if (UITextInput.selection != null)
            UITextInput.ReadKeys(beforeClick: true);
        _pressed = _hovered;
        _pressedAt = at;
        _isDragging = false;
        _hasMovedContent = false;
        // What lies behind the interface hears the press and waits for no release.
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
        // A list below something that is dragged is free for the wheel.
        if (Notify(_pressed, static (target, way) => target.OnDrag(way), delta))
        {
            _hasMovedContent = true;
            ReleaseList();
        }
        else if (_scrolledList.OrNull() is { } list)
        {
            list.Drag(delta);
            // Who slips across it does not want to move it.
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
                Notify(under, static (target, thing) => target.OnDrop(thing), pressed);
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

    /// <summary>Tells every interested component of the object; true when one of them keeps drags for itself.</summary>
    private static bool Notify<T>(SceneObject? thing, Action<IPointerTarget, T> what, T value)
    {
        if (!thing.Exists())
            return false;
        var first = Targets.Count;
        var taken = false;
        foreach (var component in thing.Components)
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
                EngineLog.Exception(error, thing.Name);
            }
        }
        Targets.RemoveRange(first, last - first);
        return taken;
    }
}
