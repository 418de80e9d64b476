using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Rotates its object continuously.</summary>
public sealed class FxRotation : ManualUpdateBehaviour
{
    /// <summary>Whether to rotate around the world axes instead of its own.</summary>
    public bool IsWorldSpace;

    /// <summary>In degrees per second.</summary>
    public Vector3 RotationValue = new(0, 360, 0);

    public override void ManualUpdate()
    {
        var turn = RotationValue * GameTime.Delta;
        if (IsWorldSpace)
            Transform.Rotation = Angles.FromEuler(turn) * Transform.Rotation;
        else
            Transform.Rotate(turn);
    }
}
