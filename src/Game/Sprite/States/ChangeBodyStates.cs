namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Animation states of a character that is transformed into a giant.</summary>
public enum ChangeBodySpriteAnimState
{
    Birth = 0,
    Stand = 1,
    Walk = 2,
    Run = 3,
    Attack = 4,
    Injured = 5,
    Death = 6,
    None = 7,
}

/// <summary>One animation state of a giant. Its clips are played by name.</summary>
public class ChangeBodySpriteStateBase(GSprite sprite, ChangeBodySpriteAnimState state = ChangeBodySpriteAnimState.None, string clip = "",
    ClipWrapMode wrap = ClipWrapMode.Loop)
{
    /// <summary>In seconds: blend from one clip to the next, and how long before its last frame a clip counts as finished.</summary>
    protected const float BlendTime = 0.1f, EndTolerance = 0.1f;

    protected readonly GSprite mSprite = sprite;

    public ChangeBodySpriteAnimState State { get; } = state;

    protected ClipPlayer Body => mSprite.AnimComponent!;

    public virtual void EnterState() => PlayClip(clip, BlendTime, wrap);

    public virtual void Update()
    {
    }

    public virtual void ExitState()
    {
    }

    /// <summary>Plays a clip from its start. Returns null if the body does not have it.</summary>
    protected ClipState? PlayClip(string name, float blend, ClipWrapMode how, float speed = 1)
    {
        if (Body[name] is not { } shown)
            return null;
        shown.Speed = speed;
        shown.Wrap = how;
        Body.CrossFade(name, blend);
        return shown;
    }
}

public sealed class CBStandState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Stand, "Stand");

public sealed class CBRunState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Run, "Run");

public sealed class CBDeathState(GSprite sprite)
    : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Death, "Die", ClipWrapMode.Once);

/// <summary>Walks, with faster steps if the character can run.</summary>
public sealed class CBWalkState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Walk)
{
    private const float RunningSpeed = 1.2f;

    public override void EnterState() => PlayClip("Walk", BlendTime, ClipWrapMode.Loop, mSprite.CanRun ? RunningSpeed : 1);
}

public sealed class CBInjuredState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Injured)
{
    private static readonly string[] _hitAnims = ["Hit01", "Hit02"];

    private double _animEndTime;

    public override void EnterState() =>
        _animEndTime = GameTime.Time + (PlayClip(_hitAnims[Random.Shared.Next(_hitAnims.Length)], 0, ClipWrapMode.Once)?.Length
            ?? 0) - EndTolerance;

    public override void Update()
    {
        if (GameTime.Time >= _animEndTime) mSprite.Action = GActions.Stand;
    }
}

/// <summary>Appears on the map. Players who come later see only the rest of the animation.</summary>
public sealed class CBBirthState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Birth)
{
    private double _animEndTime;

    public override void EnterState()
    {
        _animEndTime = GameTime.Time;
        var length = Body["Born"]?.Length ?? 0;
        if (mSprite.BeginBirth(length) is not { } elapsed || elapsed >= length)
            return;
        PlayClip("Born", 0, ClipWrapMode.Once)!.Time = elapsed;
        _animEndTime += length - elapsed - EndTolerance;
    }

    public override void Update()
    {
        if (GameTime.Time > _animEndTime) mSprite.Action = GActions.Stand;
    }
}

/// <summary>Attacks. A skill can change the speed of the animation before the hit.</summary>
public sealed class CBAttackState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Attack)
{
    private ClipState? _attackClip;
    private double _preAttackEndTime, _attackEndTime;

    /// <summary>Whether the part of the animation before the hit is playing.</summary>
    private bool _isWindingUp;

    public override void EnterState()
    {
        PlayAttackAction();
        mSprite.DoMagicDecoration(-1);
    }

    public override void Update()
    {
        if (_isWindingUp && _attackClip != null)
        {
            if (GameTime.Time < _preAttackEndTime)
                return;
            _isWindingUp = false;
            _attackClip.Speed = 1;
            _attackEndTime = GameTime.Time + _attackClip.Length - _attackClip.Time - EndTolerance;
        }
        else if (GameTime.Time > _attackEndTime)
            mSprite.Action = GActions.Stand;
    }

    private void PlayAttackAction()
    {
        var now = GameTime.Time;
        var skill = mSprite.CurrentMagic > 0 ? ConfigMagicInfos.GetMaigcInfoVOByCode(mSprite.CurrentMagic) : null;
        var name = skill is { SkillAction.Length: > 0 } ? skill.SkillAction
            : Body["Attack02"] != null && Random.Shared.Next(2) == 0 ? "Attack02" : "Attack01";
        _isWindingUp = skill is { PreTime: > 0, PreLength: > 0 };
        _attackClip = PlayClip(name, BlendTime, ClipWrapMode.Once, _isWindingUp
            ? Math.Min(skill!.PreTime, Body[name]?.Length ?? 0) / skill.PreLength : 1);
        _preAttackEndTime = now + (skill?.PreLength ?? 0) - EndTolerance;
        _attackEndTime = now + (_attackClip?.Length ?? 0) - EndTolerance;
    }
}
