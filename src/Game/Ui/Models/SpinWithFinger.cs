using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Rotates an object about its vertical axis while the player drags. Without a collider the player can drag anywhere on the
/// screen.</summary>
public class SpinWithFinger : Behaviour, IPointerTarget
{
    /// <summary>The object to rotate. This object by default.</summary>
    public Transform? target;
    public float speed = 2;

    /// <summary>Allowed range of the angle in degrees. If the maximum is -1, there is no limit.</summary>
    public float MaxVal = -1, MinVal = -1;

    /// <summary>Speed factor for drags anywhere on the screen.</summary>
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
