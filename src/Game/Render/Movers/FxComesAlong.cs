namespace Dawnmere.Game;

/// <summary>On a blow's effect that stands on the ground: until the blow lands it comes along with whoever strikes on the run. It came out of the air metres behind him.</summary>
public sealed class FxComesAlong : Behaviour
{
    /// <summary>Metres in a frame: who is farther away than that has not run there, but was put there.</summary>
    public const float Farthest = 15;

    private GSprite? _striker;
    private double _lands;

    public void Begin(GSprite striker, float seconds) => (_striker, _lands) = (striker, GameTime.Time + seconds);

    protected override void OnUpdate()
    {
        if (GameTime.Time < _lands && _striker?.CurrTrans is { } body && (body.Position - Transform.Position).Length() < Farthest)
            Transform.Position = body.Position;
    }

    protected override void OnDisabled() => (_striker, _lands) = (null, 0);
}
