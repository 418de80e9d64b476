using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows the trail of a weapon only while its blade swings quickly, not while it is carried.</summary>
public sealed class FxTrailTrigger : Behaviour
{
    // In m/s: minimum speed of the tip relative to the grip.
    private const float MinTipSpeed = 7;

    public FxWeaponTrail? trail;

    private Vector3 _lastBlade;

    // Late, after the animation has moved the weapon. A swing may last only two frames.
    protected override void OnLateUpdate()
    {
        if (!trail.Exists() || !trail._tip.Exists() || GameTime.Delta <= 0)
            return;
        // Ignore the rotation of the character, who may simply turn around.
        var bladeDirection = Vector3.Transform(trail._tip.Position - Transform.Position, Quaternion.Conjugate(Transform.Root.Rotation));
        trail.Emit = (bladeDirection - _lastBlade).Length() > MinTipSpeed * GameTime.Delta && !IsNotAttacking;
        _lastBlade = bladeDirection;
    }

    /// <summary>Whether the character is doing something else than attacking.</summary>
    private bool IsNotAttacking =>
        Transform.Root.Host.GetComponent<OwnerTypeManager>()?.OwnerObject is GSprite { Action: not (GActions.Attack or GActions.Magic) };
}
