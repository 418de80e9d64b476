using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets a weapon leave its trail while its blade turns quickly: carrying it about leaves nothing.</summary>
public sealed class FxSwing : Behaviour
{
    // How fast the tip must go round the grip, in metres a second.
    private const float Swift = 7;

    public FxWeaponTrail? trail;

    private Vector3 _blade;

    protected override void OnUpdate()
    {
        if (!trail.Exists() || !trail._tip.Exists() || GameTime.Delta <= 0)
            return;
        var blade = trail._tip.Position - Transform.Position;
        trail.Emit = (blade - _blade).Length() > Swift * GameTime.Delta;
        _blade = blade;
    }
}
