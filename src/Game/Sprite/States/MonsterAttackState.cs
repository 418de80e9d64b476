namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Strikes. A skill may stretch or hurry the part of the movement before the blow.</summary>
public sealed class MonsterAttackState(GSprite sprite) : SpriteStateBase(sprite)
{
    private string mAttackName = "";
    private double mPreAttackEndTime, mAttackEndTime;
    private float _windUpSpeed;

    /// <summary>It still winds up.</summary>
    private bool _windsUp;

    public override SpriteAnimState State => SpriteAnimState.Attack;

    public override void EnterState()
    {
        Strike();
        if (mSprite.CurrentMagic < 0) mSprite.PlayMonsterAttackSound();
        mSprite.DoMagicDecoration(-1);
        // The next blow is a plain one, unless the server says otherwise.
        mSprite.CurrentMagic = -1;
    }

    public override void Update()
    {
        // The switch has done its work; the next blow sets it again.
        if (Body.IsPlaying(mAttackName)) Body.SetBool(mAttackName, false);
        if (_windsUp)
        {
            if (GameTime.Time < mPreAttackEndTime)
            {
                Body.Speed = _windUpSpeed;
                return;
            }
            _windsUp = false;
            Body.Speed = 1;
            mAttackEndTime = GameTime.Time + (Body.IsPlaying(mAttackName) ? mSprite.GetClipLength(mAttackName) * (1 - Body.NormalizedTime) : 0) - Early;
        }
        else if (GameTime.Time > mAttackEndTime)
            mSprite.Action = GActions.Stand;
    }

    public override void ExitState()
    {
        Body.SetBool(mAttackName, false);
        Body.Speed = 1;
        (mAttackName, _windsUp) = ("", false);
    }

    private void Strike()
    {
        var (now, skill) = (GameTime.Time, mSprite.CurrentMagic > 0 ? ConfigMagicInfos.GetMaigcInfoVOByCode(mSprite.CurrentMagic) : null);
        mAttackName = skill is { SkillAction.Length: > 0 } ? skill.SkillAction : mSprite.HasClip("Attack02") && Random.Shared.Next(2) == 0 ? "Attack02" : "Attack01";
        if (!mSprite.HasClip(mAttackName))
        {
            mAttackEndTime = now;
            return;
        }
        Body.SetBool("Stand", false);
        Body.SetBool("Walk", false);
        Body.SetBool(mAttackName, true);
        Body.Play(mAttackName);
        var length = mSprite.GetClipLength(mAttackName);
        _windsUp = skill is { PreTime: > 0, PreLength: > 0 };
        Body.Speed = _windUpSpeed = _windsUp ? Math.Min(skill!.PreTime, length) / skill.PreLength : 1;
        (mPreAttackEndTime, mAttackEndTime) = (now + (skill?.PreLength ?? 0) - Early, now + length - Early);
    }
}
