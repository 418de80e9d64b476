using System.Numerics;

namespace Dawnmere.Game;

public delegate void PetItemEventHandler(object sender, PetEventArgs args);

/// <summary>Keeps a guardian pet next to its owner, and reports whether it is moving.</summary>
public sealed class PetFollow : Behaviour
{
    /// <summary>The pet closes 5 % of the gap in 1/60 s. It follows equally fast at every frame rate.</summary>
    private const float FollowSpeed = 3.08f;

    /// <summary>In m: an owner who has moved this far in one frame was teleported. The pet keeps its place next to him.</summary>
    private const float TeleportDistance = 15;

    private const int Moving = 1, Arrived = 2;

    private readonly PetEventArgs _petEventArgs = new();

    [NotSerialized] public Transform? target;

    /// <summary>The pet's place next to its owner, in m: ahead, up, and to the right.</summary>
    [NotSerialized] public float offsetX, offsetY, offsetZ;

    /// <summary>In m: the pet does not move within the first distance, and is shown walking beyond the second one.</summary>
    [NotSerialized] public float stopRange, ActionRange = 0.4f;

    /// <summary>Whether the pet's place turns with the owner. Otherwise the pet stays where it is while he only looks around, as in a
    /// fight.</summary>
    [NotSerialized] public bool TurnsWithOwner = true;

    [NotSerialized] public PetItemEventHandler? PetItemEvent;

    public Vector3 targetPosition { get; private set; }

    private Vector3? _lastOwnerPosition;

    private bool StaysOnGround => offsetY == 0;

    /// <summary>Puts a walking pet on the ground.</summary>
    internal void PutOnGround()
    {
        if (StaysOnGround)
            Transform.Position = EngineUtils.GetGroundPosition2(Transform.Position.X, Transform.Position.Z, Transform.Position.Y);
    }

    protected override void OnUpdate()
    {
        if (!target.Exists())
            return;
        var moved = target.LocalPosition - (_lastOwnerPosition ?? target.LocalPosition);
        _lastOwnerPosition = target.LocalPosition;
        if (moved.Length() >= TeleportDistance)
        {
            Transform.LocalPosition += moved;
            PutOnGround();
        }
        targetPosition = FindPlace(target, TurnsWithOwner ? target.LocalRotation : Transform.LocalRotation);
        var distance = Vector3.Distance(Transform.LocalPosition, StaysOnGround
            ? targetPosition with { Y = Transform.LocalPosition.Y } : targetPosition);
        if (distance > stopRange)
        {
            var fraction = 1 - MathF.Exp(-FollowSpeed * GameTime.Delta);
            Transform.LocalRotation = Quaternion.Slerp(Transform.LocalRotation, target.LocalRotation, fraction);
            Transform.LocalPosition = Vector3.Lerp(Transform.LocalPosition, targetPosition, fraction);
            PutOnGround();
        }
        _petEventArgs.StepType = distance > ActionRange ? Moving : Arrived;
        PetItemEvent?.Invoke(this, _petEventArgs);
    }

    /// <summary>Returns the pet's place. If it is blocked, the pet goes to the other side of its owner, or behind or in front of
    /// him.</summary>
    private Vector3 FindPlace(Transform owner, Quaternion turn)
    {
        if (StaysOnGround)
            foreach (var (right, ahead) in (ReadOnlySpan<(float, float)>)[(offsetZ, offsetX), (-offsetZ, offsetX),
                (0, offsetX - MathF.Abs(offsetZ)), (0, MathF.Abs(offsetZ) - offsetX)])
                if (At(right, ahead) is var place
                    && !Global.OnObstruction(new Point((int)(place.X * 100), (int)(place.Z * 100)), Global.CurrentMapData))
                    return place;
        return At(offsetZ, offsetX);

        Vector3 At(float right, float ahead) => owner.LocalPosition + Vector3.Transform(new Vector3(right, offsetY, ahead), turn);
    }
}
