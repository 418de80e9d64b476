using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Says what the pointer rests on: above it, or below where the screen ends. Whoever has clicked it knows, and wants to see what comes of it.</summary>
public sealed class Tooltip : Behaviour
{
    private const double HoverDelay = 0.3;
    private const int Gap = 6, Margin = 20;

    public SceneObject Panel = null!;
    public UISprite Background = null!;
    public UILabel Label = null!;

    private double _hoverStart, _nextUpdate;
    private Vector2 _startPosition;
    private TooltipText? _clicked;

    protected override void OnUpdate()
    {
        // What is below the pointer may have made room for a window just now.
        var told = UIPointer.hoveredObject is { ActiveInHierarchy: true } thing ? thing.GetComponentInParent<TooltipText>() : null;
        if (UIPointer.pressedObject != null || Input.IsButtonDown(0)) _clicked = told;
        else if (told != _clicked) _clicked = null;
        if (told == _clicked) told = null;
        if (told == null) (_hoverStart, _startPosition) = (GameTime.RealTime, UIPointer.lastTouchPosition);
        // Who clicked "Begin" has not asked what has come to lie there.
        var isShown = told != null && GameTime.RealTime - _hoverStart >= HoverDelay && UIPointer.lastTouchPosition != _startPosition;
        if (isShown && UpdateThrottle.IsDue(ref _nextUpdate))
        {
            Label.text = told!.CurrentText;
            Background.Resize((int)Label.printedSize.X + Margin + Margin / 2, Label.height + Margin);
        }
        Panel.SetActive(isShown && Label.text.Length > 0);
        if (isShown) PlacePanel(told!.GetComponentInChildren<UIWidget>()!);
    }

    private void PlacePanel(UIWidget thing)
    {
        var low = PlaceOf(thing.worldCorners[0]);
        var high = PlaceOf(thing.worldCorners[2]);
        var room = UIManager.Instance.mUISize / 2;
        var x = Math.Clamp((low.X + high.X - Background.width) / 2, Gap - room.X, room.X - Gap - Background.width);
        Panel.Transform.LocalPosition = new Vector3(x, high.Y + Gap + Background.height <= room.Y ? high.Y + Gap + Background.height : low.Y - Gap, 0);

        Vector3 PlaceOf(Vector3 corner) => Transform.InverseTransformPoint(corner);
    }
}
