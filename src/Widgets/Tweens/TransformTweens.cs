namespace Dawnmere.Widgets;

/// <summary>Moves an object, relative to its parent.</summary>
public sealed class TweenPosition : ValueTween<Vector3>
{
    public override Vector3 value { get => Transform.LocalPosition; set => Transform.LocalPosition = value; }

    public static TweenPosition Begin(SceneObject sceneObject, float duration, Vector3 position) =>
        Begin<TweenPosition>(sceneObject, duration, position);

    protected override Vector3 Mix(float factor) => from + (to - from) * factor;
}

/// <summary>Rotates an object, in degrees about x, y and z.</summary>
public sealed class TweenRotation : ValueTween<Vector3>
{
    public override Vector3 value { get => Transform.LocalEulerAngles; set => Transform.LocalEulerAngles = value; }

    public static TweenRotation Begin(SceneObject sceneObject, float duration, Vector3 euler) =>
        Begin<TweenRotation>(sceneObject, duration, euler);

    protected override Vector3 Mix(float factor) => from + (to - from) * factor;
}

public sealed class TweenScale : ValueTween<Vector3>
{
    private static int _runningCount;

    public TweenScale() => from = to = Vector3.One;

    public override Vector3 value { get => Transform.LocalScale; set => Transform.LocalScale = value; }

    public static TweenScale Begin(SceneObject sceneObject, float duration, Vector3 scale) =>
        Begin<TweenScale>(sceneObject, duration, scale);

    /// <summary>Returns the factor by which running scale tweens, on this object and above it, still have to enlarge it up to their larger
    /// end. Text is drawn for that size.</summary>
    /// <param name="top">Tweens on this object and above it are ignored.</param>
    internal static float GrowthOf(Transform target, Transform? top = null)
    {
        var growth = 1f;
        for (var current = target; _runningCount > 0 && current != null && current != top; current = current.Parent)
            if (current.GetComponent<TweenScale>() is { IsActiveAndEnabled: true } tween && tween.value.X > 0)
                growth *= Math.Max(tween.from.X, tween.to.X) / tween.value.X;
        return growth;
    }

    protected override void OnEnabled() => _runningCount++;

    protected override void OnDisabled() => _runningCount--;

    protected override Vector3 Mix(float factor) => from + (to - from) * factor;
}

/// <summary>Moves, rotates and scales an object from one transform to another.</summary>
public sealed class TweenTransform : UITween
{
    /// <summary>The start. Null uses the object's own transform at the beginning.</summary>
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
