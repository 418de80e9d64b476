using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Spins its object.</summary>
public sealed class FxRotation : ManualUpdateBehaviour
{
    /// <summary>About the world's axes, not its own.</summary>
    public bool IsWorldSpace;

    /// <summary>Degrees a second.</summary>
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
