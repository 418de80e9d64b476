namespace Dawnmere.Game;

/// <summary>On an effect of a blow that hangs on nobody: until the blow lands, or what is thrown flies, it comes along with whoever strikes on the run.
/// It came out of the air metres behind him, and struck ahead of whoever had run past his foe.</summary>
public sealed class FxFollowCaster : Behaviour
{
    /// <summary>Metres in a frame: who is farther away than that has not run there, but was put there.</summary>
    private const float MaxDistance = 15;

    private GSprite? _attacker;
    private GSprite? _enemy;
    private double _hitTime;

    /// <param name="foe">At whom it looks; without one it keeps its direction.</param>
    public void Begin(GSprite striker, GSprite? foe, float seconds) => (_attacker, _enemy, _hitTime) = (striker, foe, GameTime.Time + seconds);

    protected override void OnUpdate()
    {
        if (GameTime.Time >= _hitTime || _attacker?.CurrTrans is not { } body || (body.Position - Transform.Position).Length() >= MaxDistance)
            return;
        Transform.Position = body.Position;
        if (_enemy?.CurrTrans is { } foe) Transform.Rotation = GSprite.RotationToward(body.Position, foe.Position, Transform.Rotation);
    }

    protected override void OnDisabled() => (_attacker, _enemy, _hitTime) = (null, null, 0);
}
