namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Appears on the map. Players who come later see only the rest of the animation.</summary>
public sealed class MonsterBirthState(GSprite sprite) : SpriteStateBase(sprite)
{
    private double _animEndTime;

    public override SpriteAnimState State => SpriteAnimState.Birth;

    public override void EnterState()
    {
        Body.SetBool("Die", false);
        _animEndTime = GameTime.Time;
        var length = mSprite.GetClipLength("Born");
        if (mSprite.BeginBirth(length) is not { } elapsed)
        {
            Body.Play("Stand");
            return;
        }
        if (elapsed >= length)
            return;
        Body.Play("Born", elapsed / length);
        _animEndTime += length - elapsed - EndTolerance;
    }

    public override void Update()
    {
        if (GameTime.Time > _animEndTime) mSprite.Action = GActions.Stand;
    }
}
