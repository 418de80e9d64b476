namespace Dawnmere.Widgets;

/// <summary>Moves an object, in the space of its parent.</summary>
public sealed class TweenPosition : UITween
{
    public Vector3 from, to;

    public Vector3 value { get => Transform.LocalPosition; set => Transform.LocalPosition = value; }

    public static TweenPosition Begin(SceneObject thing, float duration, Vector3 position)
    {
        var tween = Begin<TweenPosition>(thing, duration);
        (tween.from, tween.to) = (tween.value, position);
        return tween;
    }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    protected override void OnTween(float factor, bool isFinished) => value = from + (to - from) * factor;
}

/// <summary>Turns an object, in degrees about x, y and z.</summary>
public sealed class TweenRotation : UITween
{
    public Vector3 from, to;

    public Vector3 value { get => Transform.LocalEulerAngles; set => Transform.LocalEulerAngles = value; }

    public static TweenRotation Begin(SceneObject thing, float duration, Vector3 euler)
    {
        var tween = Begin<TweenRotation>(thing, duration);
        (tween.from, tween.to) = (tween.value, euler);
        return tween;
    }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    protected override void OnTween(float factor, bool isFinished) => value = from + (to - from) * factor;
}

public sealed class TweenScale : UITween
{
    public Vector3 from = Vector3.One, to = Vector3.One;

    public Vector3 value { get => Transform.LocalScale; set => Transform.LocalScale = value; }

    public static TweenScale Begin(SceneObject thing, float duration, Vector3 scale)
    {
        var tween = Begin<TweenScale>(thing, duration);
        (tween.from, tween.to) = (tween.value, scale);
        return tween;
    }

    public override void SetStartToCurrentValue() => from = value;

    public override void SetEndToCurrentValue() => to = value;

    protected override void OnTween(float factor, bool isFinished) => value = from + (to - from) * factor;
}

/// <summary>Brings an object from the place, turn and size of one to those of another.</summary>
public sealed class TweenTransform : UITween
{
    /// <summary>Where it begins; where the object stood, unless set.</summary>
    public Transform? from;
    public Transform? to;

    private Vector3? _position;
    private Quaternion _rotation;
    private Vector3 _scale;

    protected override void OnTween(float factor, bool isFinished)
    {
        if (!to.Exists())
            return;
        if (_position == null || factor == 0)
            (_position, _rotation, _scale) = (Transform.Position, Transform.Rotation, Transform.LocalScale);
        var (position, rotation, scale) = from.Exists()
            ? (from.Position, from.Rotation, from.LocalScale)
            : (_position.Value, _rotation, _scale);
        Transform.Position = position + (to.Position - position) * factor;
        Transform.Rotation = Quaternion.Slerp(rotation, to.Rotation, factor);
        Transform.LocalScale = scale + (to.LocalScale - scale) * factor;
    }
}
