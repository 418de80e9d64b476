namespace Dawnmere.Game;

// Movements that a panel plays when it opens, as its template lists them.

[TemplateRecord]
public sealed class CloseTweenPosition
{
    public TweenPosition? tween;
    public float duration = -1, delay = -1;
}

[TemplateRecord]
public sealed class CloseTweenAlpha
{
    public TweenAlpha? tween;
    public float duration = -1, delay = -1;
}

[TemplateRecord]
public sealed class CloseTweenScale
{
    public TweenScale? tween;
    public float duration = -1, delay = -1;
}

[TemplateRecord]
public sealed class CloseTweenRotation
{
    public TweenRotation? tween;
    public float duration = -1, delay = -1;
}
