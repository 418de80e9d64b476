using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Pins an element to an edge or corner of the window, whatever its size. Its parent stands in the window's middle.</summary>
public sealed class MyUIAnchor : Behaviour
{
    public enum Anchor { Upper, Lower, MiddleLeft, MiddleCenter, MiddleRight, TopLeftCorner, TopRightCorner, LowerLeftCorner,
        LowerRightCorner }

    /// <summary>What a notch takes from the left, top, right and bottom edge, in units.</summary>
    public static Vector4 NotchOffset;

    public Anchor anchor;

    /// <summary>Moves the element from its edge.</summary>
    public Vector2 offset;
    public bool IgnoreNotch;

    /// <summary>The insets that were used.</summary>
    public Vector4 FinalNotchOffest;

    /// <summary>The interface's camera, found as soon as there is one.</summary>
    [NotSerialized] public MyAnchorCamera? MyAnchorCamera;

    private (int, int, float, Vector2) _lastInputs;

    public void ForceUpdateTransform() => UpdateTransform(beForceUpdate: true);

    /// <summary>Puts the element in its place; unless forced, only when something has changed.</summary>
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
        var place = anchor switch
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
        Transform.LocalPosition = new Vector3(place + offset, 0);
    }

    protected override void OnEnabled() => ForceUpdateTransform();

    protected override void OnStarted()
    {
        ForceUpdateTransform();
        NotchScreenSolution.Instance.SetOrientationListener(ForceUpdateTransform);
    }

    /// <summary>After the camera has found its new scale.</summary>
    protected override void OnLateUpdate() => UpdateTransform(beForceUpdate: false);

    protected override void OnDestroyed() => NotchScreenSolution.Instance.RemoveOrientationListener(ForceUpdateTransform);
}
