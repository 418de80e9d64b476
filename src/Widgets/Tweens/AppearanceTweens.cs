/*
 * Fades, tints and resizes widgets over time. Each class gives its ValueTween base a value
 * property that reads and writes the widget, and Mix, which blends from and to by a factor.
 * Without a widget to act on, reading value yields a fixed default and writing it does nothing.
 */
namespace Dawnmere.Widgets;

/// <summary>Receives each alpha that a tween has applied.</summary>
public delegate void UpdateAlphaHandler(float value);

/// <summary>Fades a widget or a whole panel.</summary>
public sealed class TweenAlpha : ValueTween<float>
{
    public UpdateAlphaHandler? UpdateHandle;

    private UIRect? _rect;

    public TweenAlpha() => from = to = 1;

    public override float value
    {
        get => Rect?.alpha ?? 1;
        set
        {
            if (Rect is { } rect)
                rect.alpha = value;
        }
    }

    /// <summary>
    /// Prefers a rect on the object itself and searches the children only if it has none. A miss
    /// leaves null in the field, so the next access searches again.
    /// </summary>
    private UIRect? Rect => _rect.OrNull() ?? (_rect = GetComponent<UIRect>() ?? GetComponentInChildren<UIRect>());

    public static TweenAlpha Begin(SceneObject sceneObject, float duration, float alpha) => Begin<TweenAlpha>(sceneObject, duration, alpha);

    /// <summary>
    /// The factor is not clamped here: from 0 to 1 at 1.2 gives 1.2.
    /// </summary>
    protected override float Mix(float factor) => from + (to - from) * factor;

    protected override void OnTween(float factor, bool isFinished)
    {
        base.OnTween(factor, isFinished);
        // Comes after the base call and reads value back from the rect, so the handler gets 1 if
        // there is no rect.
        UpdateHandle?.Invoke(value);
    }
}

public sealed class TweenColor : ValueTween<Color>
{
    private UIWidget? _widget;

    public TweenColor() => from = to = Color.White;

    public override Color value
    {
        get => Widget?.color ?? Color.White;
        set
        {
            if (Widget is { } widget)
                widget.color = value;
        }
    }

    private UIWidget? Widget => _widget.OrNull() ?? (_widget = GetComponent<UIWidget>());

    public static TweenColor Begin(SceneObject sceneObject, float duration, Color color) => Begin<TweenColor>(sceneObject, duration, color);

    protected override Color Mix(float factor) => Color.Lerp(from, to, factor);
}

/// <summary>Changes the width and height of a widget.</summary>
public sealed class TweenSize : ValueTween<Vector2>
{
    public TweenSize() => from = to = new Vector2(100);

    public override Vector2 value
    {
        get => GetComponent<UIWidget>()?.localSize ?? Vector2.Zero;
        // Halves round to the even number: 100.5 becomes 100, and 101.5 becomes 102.
        set => GetComponent<UIWidget>()?.Resize((int)MathF.Round(value.X), (int)MathF.Round(value.Y));
    }

    public static TweenSize Begin(SceneObject sceneObject, float duration, Vector2 size) => Begin<TweenSize>(sceneObject, duration, size);

    protected override Vector2 Mix(float factor) => from + (to - from) * factor;
}
