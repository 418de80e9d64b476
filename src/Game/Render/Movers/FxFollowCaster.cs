namespace Dawnmere.Game;

/// <summary>Keeps a free-standing attack effect at a running attacker until the hit lands or the projectile starts. Without it the effect
/// would stay behind him.</summary>
public sealed class FxFollowCaster : Behaviour
{
    /// <summary>In metres: if the attacker is farther away, he was teleported and the effect stays where it is.</summary>
    private const float MaxDistance = 15;

    private GSprite? _attacker;
    private GSprite? _enemy;
    private double _hitTime;

    /// <param name="enemy">The enemy that the effect faces. Without one it keeps its direction.</param>
    /// <param name="seconds">Time until the hit lands.</param>
    public void Begin(GSprite attacker, GSprite? enemy, float seconds) =>
        (_attacker, _enemy, _hitTime) = (attacker, enemy, GameTime.Time + seconds);

    protected override void OnUpdate()
    {
        if (GameTime.Time >= _hitTime || _attacker?.CurrTrans is not { } body
            || (body.Position - Transform.Position).Length() >= MaxDistance)
            return;
        Transform.Position = body.Position;
        if (_enemy?.CurrTrans is { } enemyTransform)
            Transform.Rotation = GSprite.RotationToward(body.Position, enemyTransform.Position, Transform.Rotation);
    }

    protected override void OnDisabled() => (_attacker, _enemy, _hitTime) = (null, null, 0);
}
