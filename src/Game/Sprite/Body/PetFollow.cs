using System.Numerics;

namespace Dawnmere.Game;

public delegate void PetItemEventHandler(object sender, PetEventArgs args);

/// <summary>Keeps a companion beside its owner: it closes a part of the gap in every moment, and tells whether it is on the way.</summary>
public sealed class PetFollow : Behaviour
{
    /// <summary>It closes a twentieth of the gap in a sixtieth of a second, and is as near on a slow machine as on a fast one.</summary>
    private const float FollowSpeed = 3.08f;

    /// <summary>Metres from one frame to the next: so far nobody goes. He was put there, and it comes along as it was beside him.</summary>
    private const float TeleportDistance = 15;

    private const int Moving = 1, Arrived = 2;

    private readonly PetEventArgs _petEventArgs = new();

    [NotSerialized] public Transform? target;

    /// <summary>Its place beside the owner: so far ahead, up, and to the right.</summary>
    [NotSerialized] public float offsetX, offsetY, offsetZ;

    /// <summary>Nearer than this it rests; farther than the other it is seen to walk.</summary>
    [NotSerialized] public float stopRange, ActionRange = 0.4f;

    /// <summary>Its place turns with the owner. Else it keeps its side while he only looks about, as in a fight.</summary>
    [NotSerialized] public bool TurnsWithOwner = true;

    [NotSerialized] public PetItemEventHandler? PetItemEvent;

    public Vector3 targetPosition { get; private set; }

    private Vector3? _lastOwnerPosition;

    private bool IsWalking => offsetY == 0;

    /// <summary>Whoever does not hover is on the ground, not on the line to its owner.</summary>
    internal void PutOnGround()
    {
        if (IsWalking) Transform.Position = EngineUtils.GetGroundPosition2(Transform.Position.X, Transform.Position.Z, Transform.Position.Y);
    }

    protected override void OnUpdate()
    {
        if (!target.Exists())
            return;
        var leap = target.LocalPosition - (_lastOwnerPosition ?? target.LocalPosition);
        _lastOwnerPosition = target.LocalPosition;
        if (leap.Length() >= TeleportDistance)
        {
            Transform.LocalPosition += leap;
            PutOnGround();
        }
        targetPosition = FindPlace(target, TurnsWithOwner ? target.LocalRotation : Transform.LocalRotation);
        var distance = Vector3.Distance(Transform.LocalPosition, IsWalking ? targetPosition with { Y = Transform.LocalPosition.Y } : targetPosition);
        if (distance > stopRange)
        {
            var share = 1 - MathF.Exp(-FollowSpeed * GameTime.Delta);
            Transform.LocalRotation = Quaternion.Slerp(Transform.LocalRotation, target.LocalRotation, share);
            Transform.LocalPosition = Vector3.Lerp(Transform.LocalPosition, targetPosition, share);
            PutOnGround();
        }
        _petEventArgs.StepType = distance > ActionRange ? Moving : Arrived;
        PetItemEvent?.Invoke(this, _petEventArgs);
    }

    /// <summary>Nobody rests in a wall: where one is, it goes to its owner's other side, and in a lane behind or before him.</summary>
    private Vector3 FindPlace(Transform owner, Quaternion turn)
    {
        if (IsWalking)
            foreach (var (right, ahead) in (ReadOnlySpan<(float, float)>)[(offsetZ, offsetX), (-offsetZ, offsetX),
                (0, offsetX - MathF.Abs(offsetZ)), (0, MathF.Abs(offsetZ) - offsetX)])
                if (At(right, ahead) is var place && !Global.OnObstruction(new Point((int)(place.X * 100), (int)(place.Z * 100)), Global.CurrentMapData)) return place;
        return At(offsetZ, offsetX);

        Vector3 At(float right, float ahead) => owner.LocalPosition + Vector3.Transform(new Vector3(right, offsetY, ahead), turn);
    }
}
