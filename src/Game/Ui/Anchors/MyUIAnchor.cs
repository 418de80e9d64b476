using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Pins an element to an edge or corner of the window. Its parent must be at the centre of the window.</summary>
public sealed class MyUIAnchor : Behaviour
{
    public enum Anchor
    {
        Upper, Lower, MiddleLeft, MiddleCenter, MiddleRight, TopLeftCorner, TopRightCorner, LowerLeftCorner,
        LowerRightCorner
    }

    /// <summary>Width of the notch at the left, top, right and bottom edge, in interface units.</summary>
    public static Vector4 NotchOffset;

    public Anchor anchor;

    /// <summary>Distance from the anchor point, in interface units.</summary>
    public Vector2 offset;
    public bool IgnoreNotch;

    /// <summary>The notch insets that were applied last.</summary>
    public Vector4 FinalNotchOffest;

    /// <summary>The anchor camera of the interface. Null until <see cref="UpdateTransform"/> finds it.</summary>
    [NotSerialized] public MyAnchorCamera? MyAnchorCamera;

    private (int, int, float, Vector2) _lastInputs;

    public void ForceUpdateTransform() => UpdateTransform(beForceUpdate: true);

    /// <summary>Moves the element to its anchor point. Without force, only after the window size, the scale or the offset has
    /// changed.</summary>
    public void UpdateTransform(bool beForceUpdate)
    {
        MyAnchorCamera = MyAnchorCamera.OrNull() ?? Global.UICamera.OrNull()?.GetComponent<MyAnchorCamera>();
        if (MyAnchorCamera == null)
            return;
        var now = (Screen.WindowWidth, Screen.WindowHeight, MyAnchorCamera.resolutionScale, offset);
        if (!beForceUpdate && (MyAnchorCamera.scale == 0 || now == _lastInputs))
            return;
        _lastInputs = now;
        if (!IgnoreNotch)
            FinalNotchOffest = NotchOffset;
        var half = new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2 / MyAnchorCamera.resolutionScale;
        var left = FinalNotchOffest.X - half.X;
        var top = FinalNotchOffest.Y + half.Y;
        var right = half.X - FinalNotchOffest.Z;
        var bottom = FinalNotchOffest.W - half.Y;
        var position = anchor switch
        {
            Anchor.Upper => new Vector2(0, top),
            Anchor.Lower => new Vector2(0, bottom),
            Anchor.MiddleLeft => new Vector2(left, 0),
            Anchor.MiddleRight => new Vector2(right, 0),
            Anchor.TopLeftCorner => new Vector2(left, top),
            Anchor.TopRightCorner => new Vector2(right, top),
            Anchor.LowerLeftCorner => new Vector2(left, bottom),
            Anchor.LowerRightCorner => new Vector2(right, bottom),
            _ => Vector2.Zero,
        };
        Transform.LocalPosition = new Vector3(position + offset, 0);
    }

    protected override void OnEnabled() => ForceUpdateTransform();

    protected override void OnStarted()
    {
        ForceUpdateTransform();
        NotchScreenSolution.Instance.SetOrientationListener(ForceUpdateTransform);
    }

    // Late, because the camera computes its new scale in the same frame.
    protected override void OnLateUpdate() => UpdateTransform(beForceUpdate: false);

    protected override void OnDestroyed() => NotchScreenSolution.Instance.RemoveOrientationListener(ForceUpdateTransform);
}
