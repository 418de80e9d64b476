using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets a weapon leave its trail while its blade turns quickly: carrying it about leaves nothing.</summary>
public sealed class FxTrailTrigger : Behaviour
{
    // How fast the tip must go round the grip, in metres a second.
    private const float MinTipSpeed = 7;

    public FxWeaponTrail? trail;

    private Vector3 _lastBlade;

    /// <summary>After the body has moved it in this frame: a blow may be over in two.</summary>
    protected override void OnLateUpdate()
    {
        if (!trail.Exists() || !trail._tip.Exists() || GameTime.Delta <= 0)
            return;
        // Seen from its bearer: one who only turns about does not strike.
        var blade = Vector3.Transform(trail._tip.Position - Transform.Position, Quaternion.Conjugate(Transform.Root.Rotation));
        trail.Emit = (blade - _lastBlade).Length() > MinTipSpeed * GameTime.Delta && !IsNotAttacking;
        _lastBlade = blade;
    }

    /// <summary>Somebody on the map does something else with it than strike: he sets out, or stops.</summary>
    private bool IsNotAttacking =>
        Transform.Root.Host.GetComponent<OwnerTypeManager>()?.OwnerObject is GSprite { Action: not (GActions.Attack or GActions.Magic) };
}
