using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Turns something about its upright axis while the player drags: on the object's own collider, or anywhere when it has none.</summary>
public class SpinWithFinger : Behaviour, IPointerTarget
{
    /// <summary>The own object unless set.</summary>
    public Transform? target;
    public float speed = 2;

    /// <summary>Degrees between which it may be turned; -1 for no bounds.</summary>
    public float MaxVal = -1, MinVal = -1;

    /// <summary>A finger anywhere on the screen turns faster than one on the object.</summary>
    private const int FreeDragFactor = 3;

    bool IPointerTarget.TakesDrag => true;

    protected override void OnUpdate()
    {
        if (Input.Touches is [{ Phase: TouchPhase.Moved } finger] && GetComponent<BoxCollider>() == null)
            OnDrag(finger.Movement * FreeDragFactor);
    }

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
