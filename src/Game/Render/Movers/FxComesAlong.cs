namespace Dawnmere.Game;

/// <summary>On a blow's effect that stands on the ground: until the blow lands it comes along with whoever strikes on the run, and looks at his foe.
/// It came out of the air metres behind him, and struck ahead of whoever had run past his foe.</summary>
public sealed class FxComesAlong : Behaviour
{
    /// <summary>Metres in a frame: who is farther away than that has not run there, but was put there.</summary>
    public const float Farthest = 15;

    private GSprite? _striker, _foe;
    private double _lands;

    public void Begin(GSprite striker, float seconds) => (_striker, _foe, _lands) = (striker, striker.AttackingSprite, GameTime.Time + seconds);

    protected override void OnUpdate()
    {
        if (GameTime.Time >= _lands || _striker?.CurrTrans is not { } body || (body.Position - Transform.Position).Length() >= Farthest)
            return;
        Transform.Position = body.Position;
        if (_foe?.CurrTrans is { } foe) Transform.Rotation = GSprite.Toward(body.Position, foe.Position, Transform.Rotation);
    }

    protected override void OnDisabled() => (_striker, _foe, _lands) = (null, null, 0);
}
