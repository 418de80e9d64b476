namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Attacks. A skill can change the speed of the animation before the hit.</summary>
public sealed class MonsterAttackState(GSprite sprite) : SpriteStateBase(sprite)
{
    private string _attackName = "";
    private double _preAttackEndTime, _attackEndTime;
    private float _windUpSpeed;

    /// <summary>Whether the part of the animation before the hit is playing.</summary>
    private bool _isWindingUp;

    public override SpriteAnimState State => SpriteAnimState.Attack;

    public override void EnterState()
    {
        StartAttack();
        if (mSprite.CurrentMagic < 0) mSprite.PlayMonsterAttackSound();
        mSprite.DoMagicDecoration(-1);
        // The next attack is a basic one, unless the server sends a skill.
        mSprite.CurrentMagic = -1;
    }

    public override void Update()
    {
        // The parameter has started the clip. The next attack sets it again.
        if (Body.IsPlaying(_attackName)) Body.SetBool(_attackName, false);
        if (_isWindingUp)
        {
            if (GameTime.Time < _preAttackEndTime)
            {
                Body.Speed = _windUpSpeed;
                return;
            }
            _isWindingUp = false;
            Body.Speed = 1;
            _attackEndTime = GameTime.Time + (Body.IsPlaying(_attackName)
                ? mSprite.GetClipLength(_attackName) * (1 - Body.NormalizedTime) : 0) - EndTolerance;
        }
        else if (GameTime.Time > _attackEndTime)
            mSprite.Action = GActions.Stand;
    }

    public override void ExitState()
    {
        Body.SetBool(_attackName, false);
        Body.Speed = 1;
        _attackName = "";
        _isWindingUp = false;
    }

    private void StartAttack()
    {
        var now = GameTime.Time;
        var skill = mSprite.CurrentMagic > 0 ? ConfigMagicInfos.GetMaigcInfoVOByCode(mSprite.CurrentMagic) : null;
        _attackName = skill is { SkillAction.Length: > 0 } ? skill.SkillAction
            : mSprite.HasClip("Attack02") && Random.Shared.Next(2) == 0 ? "Attack02" : "Attack01";
        if (!mSprite.HasClip(_attackName))
        {
            _attackEndTime = now;
            return;
        }
        Body.SetBool("Stand", false);
        Body.SetBool("Walk", false);
        Body.SetBool(_attackName, true);
        Body.Play(_attackName);
        var length = mSprite.GetClipLength(_attackName);
        _isWindingUp = skill is { PreTime: > 0, PreLength: > 0 };
        Body.Speed = _windUpSpeed = _isWindingUp ? Math.Min(skill!.PreTime, length) / skill.PreLength : 1;
        _preAttackEndTime = now + (skill?.PreLength ?? 0) - EndTolerance;
        _attackEndTime = now + length - EndTolerance;
    }
}
