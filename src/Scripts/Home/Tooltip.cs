using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Says what the pointer rests on: above it, or below where the screen ends. Whoever has clicked it knows, and wants to see what comes of it.</summary>
public sealed class Tooltip : Behaviour
{
    private const double Patience = 0.3;
    private const int Gap = 6, Margin = 20;

    public SceneObject Card = null!;
    public UISprite Ground = null!;
    public UILabel Words = null!;

    private double _outside, _nextLook;
    private Vector2 _camePast;
    private TooltipText? _clicked;

    protected override void OnUpdate()
    {
        // What is below the pointer may have made room for a window just now.
        var told = UIPointer.hoveredObject is { ActiveInHierarchy: true } thing ? thing.GetComponentInParent<TooltipText>() : null;
        if (UIPointer.pressedObject != null || Input.IsButtonDown(0)) _clicked = told;
        else if (told != _clicked) _clicked = null;
        if (told == _clicked) told = null;
        if (told == null) (_outside, _camePast) = (GameTime.RealTime, UIPointer.lastTouchPosition);
        // Who clicked "Begin" has not asked what has come to lie there.
        var isShown = told != null && GameTime.RealTime - _outside >= Patience && UIPointer.lastTouchPosition != _camePast;
        if (isShown && UpdateThrottle.IsDue(ref _nextLook))
        {
            Words.text = told!.Text;
            Ground.Resize((int)Words.printedSize.X + Margin + Margin / 2, Words.height + Margin);
        }
        Card.SetActive(isShown && Words.text.Length > 0);
        if (isShown) Place(told!.GetComponentInChildren<UIWidget>()!);
    }

    private void Place(UIWidget thing)
    {
        var low = PlaceOf(thing.worldCorners[0]);
        var high = PlaceOf(thing.worldCorners[2]);
        var room = UIManager.Instance.mUISize / 2;
        var x = Math.Clamp((low.X + high.X - Ground.width) / 2, Gap - room.X, room.X - Gap - Ground.width);
        Card.Transform.LocalPosition = new Vector3(x, high.Y + Gap + Ground.height <= room.Y ? high.Y + Gap + Ground.height : low.Y - Gap, 0);

        Vector3 PlaceOf(Vector3 corner) => Transform.InverseTransformPoint(corner);
    }
}
