namespace Dawnmere.Game;

/// <summary>An opening tween of a panel, as listed in its template.</summary>
[SerializableRecord]
public abstract class CloseTween<T> where T : UITween
{
    public T? tween;
    public float duration = -1, delay = -1;
}

public sealed class CloseTweenPosition : CloseTween<TweenPosition>;

public sealed class CloseTweenAlpha : CloseTween<TweenAlpha>;

public sealed class CloseTweenScale : CloseTween<TweenScale>;

public sealed class CloseTweenRotation : CloseTween<TweenRotation>;
