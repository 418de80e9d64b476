namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>What a role that is turned into a giant is doing.</summary>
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

/// <summary>One thing that the body of a giant does. Such bodies play their clips by name.</summary>
public class ChangeBodySpriteStateBase(GSprite sprite, ChangeBodySpriteAnimState state = ChangeBodySpriteAnimState.None, string clip = "", ClipWrapMode wrap = ClipWrapMode.Loop)
{
    /// <summary>Seconds in which one movement flows into the next, and before its last picture at which it counts as done.</summary>
    protected const float Blend = 0.1f, Early = 0.1f;

    protected readonly GSprite mSprite = sprite;

    public ChangeBodySpriteAnimState State { get; } = state;

    protected ClipPlayer Body => mSprite.AnimComponent!;

    public virtual void EnterState() => Show(clip, Blend, wrap);

    public virtual void Update()
    {
    }

    public virtual void ExitState()
    {
    }

    /// <summary>Plays a movement from its start; null when the body does not know it.</summary>
    protected ClipState? Show(string name, float blend, ClipWrapMode how, float speed = 1)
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

public sealed class CBDeathState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Death, "Die", ClipWrapMode.Once);

/// <summary>Walks, with longer steps when it may run.</summary>
public sealed class CBWalkState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Walk)
{
    private const float Hurried = 1.2f;

    public override void EnterState() => Show("Walk", Blend, ClipWrapMode.Loop, mSprite.CanRun ? Hurried : 1);
}

public sealed class CBInjuredState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Injured)
{
    private static readonly string[] _hitAnims = ["Hit01", "Hit02"];

    private double _animEndTime;

    public override void EnterState() =>
        _animEndTime = GameTime.Time + (Show(_hitAnims[Random.Shared.Next(_hitAnims.Length)], 0, ClipWrapMode.Once)?.Length ?? 0) - Early;

    public override void Update()
    {
        if (GameTime.Time >= _animEndTime) mSprite.Action = GActions.Stand;
    }
}

/// <summary>Comes into the world. Who sees it late sees only the rest.</summary>
public sealed class CBBirthState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Birth)
{
    private double _animEndTime;

    public override void EnterState()
    {
        _animEndTime = GameTime.Time;
        var length = Body["Born"]?.Length ?? 0;
        if (mSprite.BornSince(length) is not { } elapsed || elapsed >= length)
            return;
        Show("Born", 0, ClipWrapMode.Once)!.Time = elapsed;
        _animEndTime += length - elapsed - Early;
    }

    public override void Update()
    {
        if (GameTime.Time > _animEndTime) mSprite.Action = GActions.Stand;
    }
}

/// <summary>Strikes. A skill may stretch or hurry the part of the movement before the blow.</summary>
public sealed class CBAttackState(GSprite sprite) : ChangeBodySpriteStateBase(sprite, ChangeBodySpriteAnimState.Attack)
{
    private ClipState? _blow;
    private double _preAttackEndTime, _attackEndTime;

    /// <summary>It still winds up.</summary>
    private bool _windsUp;

    public override void EnterState()
    {
        PlayAttackAction();
        mSprite.DoMagicDecoration(-1);
    }

    public override void Update()
    {
        if (_windsUp && _blow != null)
        {
            if (GameTime.Time < _preAttackEndTime)
                return;
            _windsUp = false;
            _blow.Speed = 1;
            _attackEndTime = GameTime.Time + _blow.Length - _blow.Time - Early;
        }
        else if (GameTime.Time > _attackEndTime)
            mSprite.Action = GActions.Stand;
    }

    private void PlayAttackAction()
    {
        var now = GameTime.Time;
        var skill = mSprite.CurrentMagic > 0 ? ConfigMagicInfos.GetMaigcInfoVOByCode(mSprite.CurrentMagic) : null;
        var name = skill is { SkillAction.Length: > 0 } ? skill.SkillAction : Body["Attack02"] != null && Random.Shared.Next(2) == 0 ? "Attack02" : "Attack01";
        _windsUp = skill is { PreTime: > 0, PreLength: > 0 };
        _blow = Show(name, Blend, ClipWrapMode.Once, _windsUp ? Math.Min(skill!.PreTime, Body[name]?.Length ?? 0) / skill.PreLength : 1);
        (_preAttackEndTime, _attackEndTime) = (now + (skill?.PreLength ?? 0) - Early, now + (_blow?.Length ?? 0) - Early);
    }
}
