/*
 * Fades, tints and resizes widgets with tweens that hold their own from and to. Begin restarts the
 * object's tween, or adds one, then takes the present value as from and the argument as to. On
 * later updates UITween turns the elapsed time into a curve factor and calls OnTween, which blends
 * the two ends and writes value. Without a widget, reading value gives a default and writing it
 * does nothing.
 */
namespace Dawnmere.Widgets;

/// <summary>Is told each alpha that a tween has just applied.</summary>
public delegate void UpdateAlphaHandler(float value);

/// <summary>Fades a widget or a whole panel.</summary>
public sealed class TweenAlpha : UITween
{
    public float from = 1, to = 1;

    /// <summary>Called after every change.</summary>
    public UpdateAlphaHandler? UpdateHandle;

    private UIRect? _rect;

    public float value
    {
        get => Rect?.alpha ?? 1;
        set
        {
            if (Rect is { } rect)
                rect.alpha = value;
        }
    }

    private UIRect? Rect => _rect.OrNull() ?? (_rect = GetComponent<UIRect>() ?? GetComponentInChildren<UIRect>());

    public static TweenAlpha Begin(SceneObject thing, float duration, float alpha)
    {
        // The generic Begin rewinds without sampling, so value is still the present alpha here: a
        // fade interrupted at 0.4 goes on from 0.4.
        var tween = Begin<TweenAlpha>(thing, duration);
        (tween.from, tween.to) = (tween.value, alpha);
        if (duration <= 0)
        {
            // Applies the end alpha within this call instead of at the next update. This passes
            // through OnTween, so a handler already set on a reused tween is invoked too.
            tween.Sample(1, true);
            tween.Enabled = false;
        }
        return tween;
    }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    protected override void OnTween(float factor, bool isFinished)
    {
        value = from + (to - from) * factor;
        UpdateHandle?.Invoke(value);
    }
}

public sealed class TweenColor : UITween
{
    public Color from = Color.White, to = Color.White;

    private UIWidget? _widget;

    public Color value
    {
        get => Widget?.color ?? Color.White;
        set
        {
            if (Widget is { } widget)
                widget.color = value;
        }
    }

    private UIWidget? Widget => _widget.OrNull() ?? (_widget = GetComponent<UIWidget>());

    public static TweenColor Begin(SceneObject thing, float duration, Color color)
    {
        var tween = Begin<TweenColor>(thing, duration);
        (tween.from, tween.to) = (tween.value, color);
        if (duration <= 0)
        {
            tween.Sample(1, true);
            // The generic Begin has enabled the tween, so it is switched off again once the end
            // colour is applied.
            tween.Enabled = false;
        }
        return tween;
    }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    protected override void OnTween(float factor, bool isFinished) => value = Color.Lerp(from, to, factor);
}

/// <summary>Changes a widget's width and height.</summary>
public sealed class TweenSize : UITween
{
    public Vector2 from = new(100), to = new(100);

    public Vector2 value
    {
        get => GetComponent<UIWidget>()?.localSize ?? Vector2.Zero;
        set => GetComponent<UIWidget>()?.Resize((int)MathF.Round(value.X), (int)MathF.Round(value.Y));
    }

    public static TweenSize Begin(SceneObject thing, float duration, Vector2 size)
    {
        // A duration of zero has no branch here: the first update then adds a full 1 to the
        // progress and applies the end size.
        var tween = Begin<TweenSize>(thing, duration);
        (tween.from, tween.to) = (tween.value, size);
        return tween;
    }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    /// <summary>
    /// A curve that overshoots carries the size past its end: from 100 to 200 at 1.1 gives 210.
    /// </summary>
    protected override void OnTween(float factor, bool isFinished) => value = from + (to - from) * factor;
}
