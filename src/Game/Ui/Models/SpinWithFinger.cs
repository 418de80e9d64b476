using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Turns something about its upright axis while the player drags.</summary>
public class SpinWithFinger : Behaviour, IPointerTarget
{
    /// <summary>The own object unless set.</summary>
    public Transform? target;
    public float speed = 2;

    /// <summary>Degrees between which it may be turned; -1 for no bounds.</summary>
    public float MaxVal = -1, MinVal = -1;

    bool IPointerTarget.TakesDrag => true;

    public void OnDrag(Vector2 delta)
    {
        var turned = target.OrNull() ?? Transform;
        var before = turned.LocalRotation;
        turned.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -delta.X * speed * MathF.PI / 360) * before;
        var angle = turned.LocalEulerAngles.Y;
        if (MaxVal != -1 && (angle < MinVal || angle > MaxVal))
            turned.LocalRotation = before;
    }
}
