namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Animates a pet. It stands and walks, and plays when it has stood for a while.</summary>
public sealed class PetAnimationStateController(GSprite sprite)
{
    private readonly Dictionary<SpriteAnimState, SpriteStateBase> _states = new()
    {
        [SpriteAnimState.Stand] = new PetStandState(sprite),
        [SpriteAnimState.Walk] = new PetWalkState(sprite),
        [SpriteAnimState.Relax] = new PetRelaxationState(sprite),
    };

    private SpriteStateBase? _currentState;

    /// <summary>The current state. If it is reset, the same state can start again.</summary>
    public SpriteAnimState LastAnimState { get; set; } = SpriteAnimState.None;

    public void SetState(SpriteAnimState state)
    {
        if (!sprite.AnimatorComponent.Exists() || _currentState != null && state == LastAnimState
            || !_states.TryGetValue(state, out var next))
            return;
        _currentState?.ExitState();
        _currentState = next;
        LastAnimState = state;
        next.EnterState();
    }

    public void ExitState() => _currentState?.ExitState();

    /// <summary>Returns the length of a clip in seconds, or 0 if the body does not have it.</summary>
    public static float GetClipLength(Animator? body, string clipName) => body.OrNull()?.Controller?.Find(clipName)?.Length ?? 0;

    public void Update()
    {
        if (sprite.AnimatorComponent.Exists()) _currentState?.Update();
        else _currentState = null;
    }
}

/// <summary>A state that one parameter of the animator switches on.</summary>
public abstract class PetState(GSprite sprite, SpriteAnimState state, string playName) : SpriteStateBase(sprite)
{
    protected double mEndTime;

    public override SpriteAnimState State => state;

    public override void EnterState()
    {
        Body.SetBool(playName, true);
        mEndTime = GameTime.Time + PetAnimationStateController.GetClipLength(Body, playName);
    }

    public override void ExitState() => Body.SetBool(playName, false);
}

public sealed class PetStandState(GSprite sprite) : PetState(sprite, SpriteAnimState.Stand, "Stand")
{
    private const int ChanceBase = 10000;

    private static CWInFoVO? Settings => ConfigCWInFo.Instance.GetCWInFoVODataById(1);

    public override void EnterState()
    {
        base.EnterState();
        mEndTime += Math.Max(0, Settings?.XiuXianTime ?? 0);
    }

    public override void Update()
    {
        if (GameTime.Time <= mEndTime)
            return;
        mEndTime = GameTime.Time + PetAnimationStateController.GetClipLength(Body, "Stand") + Math.Max(0, Settings?.XiuXianTime ?? 0);
        if (Settings is { } habits && Random.Shared.Next(ChanceBase) > habits.XiuXianGaiLv)
            mSprite.PetAimStateController?.SetState(SpriteAnimState.Relax);
    }
}

public sealed class PetWalkState(GSprite sprite) : PetState(sprite, SpriteAnimState.Walk, "Walk");

public sealed class PetRelaxationState(GSprite sprite) : PetState(sprite, SpriteAnimState.Relax, "Play")
{
    public override void Update()
    {
        if (GameTime.Time > mEndTime) mSprite.PetAimStateController?.SetState(SpriteAnimState.Stand);
    }
}
