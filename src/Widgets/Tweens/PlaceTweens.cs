namespace Dawnmere.Widgets;

/// <summary>Moves an object, in the space of its parent.</summary>
public sealed class TweenPosition : ValueTween<Vector3>
{
    public override Vector3 value { get => Transform.LocalPosition; set => Transform.LocalPosition = value; }

    public static TweenPosition Begin(SceneObject thing, float duration, Vector3 position) => Begin<TweenPosition>(thing, duration, position);

    protected override Vector3 Mix(float factor) => from + (to - from) * factor;
}

/// <summary>Turns an object, in degrees about x, y and z.</summary>
public sealed class TweenRotation : ValueTween<Vector3>
{
    public override Vector3 value { get => Transform.LocalEulerAngles; set => Transform.LocalEulerAngles = value; }

    public static TweenRotation Begin(SceneObject thing, float duration, Vector3 euler) => Begin<TweenRotation>(thing, duration, euler);

    protected override Vector3 Mix(float factor) => from + (to - from) * factor;
}

public sealed class TweenScale : ValueTween<Vector3>
{
    private static int _runningCount;

    public TweenScale() => from = to = Vector3.One;

    public override Vector3 value { get => Transform.LocalScale; set => Transform.LocalScale = value; }

    public static TweenScale Begin(SceneObject thing, float duration, Vector3 scale) => Begin<TweenScale>(thing, duration, scale);

    /// <summary>How many times larger than now an object is at the large end of what moves it: letters are made for that size.</summary>
    /// <param name="top">What moves this and all above it does not count.</param>
    internal static float GrowthOf(Transform thing, Transform? top = null)
    {
        var growth = 1f;
        for (var at = thing; _runningCount > 0 && at != null && at != top; at = at.Parent)
            if (at.GetComponent<TweenScale>() is { IsActiveAndEnabled: true } tween && tween.value.X > 0)
                growth *= Math.Max(tween.from.X, tween.to.X) / tween.value.X;
        return growth;
    }

    protected override void OnEnabled() => _runningCount++;

    protected override void OnDisabled() => _runningCount--;

    protected override Vector3 Mix(float factor) => from + (to - from) * factor;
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
