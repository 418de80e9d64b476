namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Comes into the world. Who sees it late sees only the rest.</summary>
public sealed class MonsterBirthState(GSprite sprite) : SpriteStateBase(sprite)
{
    private double animEndTime;

    public override SpriteAnimState State => SpriteAnimState.Birth;

    public override void EnterState()
    {
        Body.SetBool("Die", false);
        animEndTime = GameTime.Time;
        var length = mSprite.GetClipLength("Born");
        if (mSprite.BornSince(length) is not { } elapsed)
        {
            Body.Play("Stand");
            return;
        }
        if (elapsed >= length)
            return;
        Body.Play("Born", elapsed / length);
        animEndTime += length - elapsed - Early;
    }

    public override void Update()
    {
        if (GameTime.Time > animEndTime) mSprite.Action = GActions.Stand;
    }
}
