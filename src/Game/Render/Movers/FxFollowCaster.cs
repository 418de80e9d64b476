namespace Dawnmere.Game;

/// <summary>On an effect of a blow that hangs on nobody: until the blow lands, or what is thrown flies, it comes along with whoever strikes on the run.
/// It came out of the air metres behind him, and struck ahead of whoever had run past his foe.</summary>
public sealed class FxFollowCaster : Behaviour
{
    /// <summary>Metres in a frame: who is farther away than that has not run there, but was put there.</summary>
    private const float Farthest = 15;

    private GSprite? _striker, _foe;
    private double _lands;

    /// <param name="foe">At whom it looks; without one it keeps its direction.</param>
    public void Begin(GSprite striker, GSprite? foe, float seconds) => (_striker, _foe, _lands) = (striker, foe, GameTime.Time + seconds);

    protected override void OnUpdate()
    {
        if (GameTime.Time >= _lands || _striker?.CurrTrans is not { } body || (body.Position - Transform.Position).Length() >= Farthest)
            return;
        Transform.Position = body.Position;
        if (_foe?.CurrTrans is { } foe) Transform.Rotation = GSprite.RotationToward(body.Position, foe.Position, Transform.Rotation);
    }

    protected override void OnDisabled() => (_striker, _foe, _lands) = (null, null, 0);
}
