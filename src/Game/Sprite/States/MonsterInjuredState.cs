namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Reacts to a hit, at most once in the time that the parameter PlayAniCD sets.</summary>
public sealed class MonsterInjuredState(GSprite sprite) : SpriteStateBase(sprite)
{
    private static readonly string[] HitAnimNames = ["Hit01", "Hit02"];

    private double _animEndTime, _nextHitTime = double.MinValue;

    public override SpriteAnimState State => SpriteAnimState.Injured;

    public override void EnterState()
    {
        var now = GameTime.Time;
        if (now <= _nextHitTime)
            return;
        _nextHitTime = now + Math.Max(0, ConfigSystemParam.GetSystemParamDoubleByName("PlayAniCD"));
        if (Array.Find(HitAnimNames, mSprite.HasClip) is not { } clip)
        {
            _animEndTime = now;
            return;
        }
        _animEndTime = now + mSprite.GetClipLength(clip) - EndTolerance;
        Body.SetBool(clip, true);
        mSprite.PlayMonsterInjuredSound();
    }

    public override void Update()
    {
        if (GameTime.Time >= _animEndTime) mSprite.Action = GActions.Stand;
    }

    public override void ExitState()
    {
        foreach (var clip in HitAnimNames) Body.SetBool(clip, false);
    }
}
