namespace Dawnmere.Widgets;

/// <summary>A tween between two values of a type.</summary>
public abstract class ValueTween<T> : UITween where T : struct
{
    public T from, to;

    /// <summary>The animated property.</summary>
    public abstract T value { get; set; }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    protected abstract T Mix(float factor);

    protected override void OnTween(float factor, bool isFinished) => value = Mix(factor);

    /// <summary>Starts a tween from the current value. With a duration of 0 the end value is applied immediately.</summary>
    private protected static TTween Begin<TTween>(SceneObject sceneObject, float duration, T to) where TTween : ValueTween<T>, new()
    {
        var tween = Begin<TTween>(sceneObject, duration);
        tween.from = tween.value;
        tween.to = to;
        if (duration <= 0)
            tween.value = to;
        return tween;
    }
}
