using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Detects a swipe on the basic attack button: up to the right, down to the left, or none.</summary>
public class NormalSkillSelectSprites : Behaviour, IPointerTarget
{
    private const int None = 1, Up = 2, Down = 3;
    private const float FlashTime = 1.6f;

    public SkillOnPressOrDragHandler? selectSpritesPressHandler;

    /// <summary>Minimum length of a swipe, horizontally and vertically.</summary>
    public float radius = 20;

    /// <summary>Sprites that flash to show the detected direction.</summary>
    public UISprite? TweenUp, TweenDown;

    private Vector2 _lastTouchPosition;

    void IPointerTarget.OnPress(bool pressed) => OnPressEvent(pressed);

    public void OnPressEvent(bool pressed)
    {
        if (selectSpritesPressHandler == null || UIPointer.currentCamera is not { } camera)
            return;
        var at = Transform.InverseTransformPoint(camera.ScreenRay(UIPointer.lastTouchPosition).Origin);
        if (pressed)
        {
            _lastTouchPosition = new Vector2(at.X, at.Y);
            return;
        }
        var x = at.X - _lastTouchPosition.X;
        var y = at.Y - _lastTouchPosition.Y;
        var result = x >= radius && y >= radius ? Up : x <= -radius && y <= -radius ? Down : None;
        if ((result == Up ? TweenUp : result == Down ? TweenDown : null).OrNull() is { } arrow)
        {
            arrow.alpha = 1;
            TweenColor.Begin(arrow.Host, FlashTime, arrow.color with { A = 0 });
        }
        selectSpritesPressHandler(result);
    }
}
