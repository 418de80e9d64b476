using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Shows a tooltip for the element under the pointer, above it or, at the top of the screen, below it. No tooltip for an element
/// that was just clicked, until the pointer leaves it.</summary>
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
        // The element may have been hidden by a new window in this frame.
        var tooltip = UIPointer.hoveredObject is { ActiveInHierarchy: true } element ? element.GetComponentInParent<TooltipText>() : null;
        if (UIPointer.pressedObject != null || Input.IsButtonDown(0)) _clicked = tooltip;
        else if (tooltip != _clicked) _clicked = null;
        if (tooltip == _clicked) tooltip = null;
        if (tooltip == null)
        {
            _hoverStart = GameTime.RealTime;
            _startPosition = UIPointer.lastTouchPosition;
        }
        // If a new panel opens under a resting pointer, wait until the pointer moves.
        var isShown = tooltip != null && GameTime.RealTime - _hoverStart >= HoverDelay && UIPointer.lastTouchPosition != _startPosition;
        if (isShown && UpdateThrottle.IsDue(ref _nextUpdate))
        {
            Label.text = tooltip!.CurrentText;
            Background.Resize((int)Label.printedSize.X + Margin + Margin / 2, Label.height + Margin);
        }
        Panel.SetActive(isShown && Label.text.Length > 0);
        if (isShown) PlacePanel(tooltip!.GetComponentInChildren<UIWidget>()!);
    }

    private void PlacePanel(UIWidget element)
    {
        var min = ToLocal(element.worldCorners[0]);
        var max = ToLocal(element.worldCorners[2]);
        var halfScreen = UIManager.Instance.mUISize / 2;
        var x = Math.Clamp((min.X + max.X - Background.width) / 2, Gap - halfScreen.X, halfScreen.X - Gap - Background.width);
        var topAbove = max.Y + Gap + Background.height;
        Panel.Transform.LocalPosition = new Vector3(x, topAbove <= halfScreen.Y ? topAbove : min.Y - Gap, 0);

        Vector3 ToLocal(Vector3 corner) => Transform.InverseTransformPoint(corner);
    }
}
