namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Plays what a monster does on its body. What is asked for before the body is there waits for it.</summary>
public sealed class AnimationStateController
{
    private readonly Dictionary<SpriteAnimState, SpriteStateBase> mStates;
    private readonly GSprite mSprite;
    private SpriteStateBase? mCurrentState;
    private SpriteAnimState mTargetState = SpriteAnimState.None;
    private Animator? _prepared;

    public AnimationStateController(GSprite sprite)
    {
        mSprite = sprite;
        SpriteStateBase[] states =
        [
            new MonsterStandState(sprite), new MonsterWalkState(sprite), new MonsterAttackState(sprite), new MonsterInjuredState(sprite), new MonsterDeathState(sprite),
            new MonsterBirthState(sprite), new MonsterSleepState(sprite), new MonsterWakeUpState(sprite), new MonsterSitDownState(sprite), new MonsterStandUpState(sprite),
        ];
        mStates = states.ToDictionary(static state => state.State);
    }

    public SpriteAnimState Current => mCurrentState?.State ?? SpriteAnimState.None;

    /// <summary>From the next frame on; death is the last thing it does.</summary>
    public void SetState(SpriteAnimState state)
    {
        if (Current == SpriteAnimState.Death || mTargetState == SpriteAnimState.Death)
            return;
        // Some skills are seen, but the body does nothing for them.
        if (state == SpriteAnimState.Attack && mSprite.CurrentMagic > 0 && ConfigMagicInfos.GetMaigcInfoVOByCode(mSprite.CurrentMagic) is { SkillAction.Length: 0 })
            mSprite.DoMagicDecoration(-1);
        else
            mTargetState = state;
    }

    public void Update()
    {
        if (!mSprite.AnimatorComponent.Exists())
        {
            mCurrentState = null;
            return;
        }
        if (_prepared != mSprite.AnimatorComponent) InitController(_prepared = mSprite.AnimatorComponent);
        var asked = mTargetState;
        mCurrentState?.Update();
        // What is over makes way for the blow that was asked for meanwhile, else one is hurt by somebody who only stands there.
        var isNext = asked == SpriteAnimState.Attack && mTargetState == SpriteAnimState.Stand;
        if (isNext) mSprite.Action = GActions.Attack;
        if (mTargetState == SpriteAnimState.None)
            return;
        if (mTargetState == SpriteAnimState.Injured)
        {
            if (Current is SpriteAnimState.Death or SpriteAnimState.Attack)
            {
                mTargetState = SpriteAnimState.None;
                return;
            }
        }
        else if (mTargetState == Current && !isNext)
            return;
        mCurrentState?.ExitState();
        if (!mStates.TryGetValue(mTargetState, out mCurrentState))
        {
            OBDebug.LogError($"Monster Animation State '{mTargetState}' is not defined");
            mCurrentState = mStates[SpriteAnimState.Stand];
        }
        // Entering may ask for the next state already.
        mTargetState = SpriteAnimState.None;
        mSprite.AnimatorComponent.Speed = 1;
        mCurrentState.EnterState();
    }

    public void ExitState() => mCurrentState?.ExitState();

    private void InitController(Animator body)
    {
        body.SetBool("Die", false);
        if (mSprite.TagType == GSprite.Sleeping) body.Play("Sleep", 1);
        else body.Play("Stand");
    }
}
