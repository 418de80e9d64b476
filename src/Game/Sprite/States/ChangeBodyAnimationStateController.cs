namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Plays what a role that is turned into a giant does. What is asked for before the body is there waits for it.</summary>
public sealed class ChangeBodyAnimationStateController
{
    private readonly Dictionary<ChangeBodySpriteAnimState, ChangeBodySpriteStateBase> mStates;
    private readonly GSprite mSprite;
    private ChangeBodySpriteStateBase? mCurrentState;
    private ChangeBodySpriteAnimState mTargetState = ChangeBodySpriteAnimState.None;

    public ChangeBodyAnimationStateController(GSprite sprite)
    {
        mSprite = sprite;
        ChangeBodySpriteStateBase[] states = [new CBBirthState(sprite), new CBStandState(sprite), new CBWalkState(sprite), new CBRunState(sprite),
            new CBAttackState(sprite), new CBInjuredState(sprite), new CBDeathState(sprite)];
        mStates = states.ToDictionary(static state => state.State);
    }

    /// <summary>From the next frame on; death is the last thing it does.</summary>
    public void SetState(ChangeBodySpriteAnimState state)
    {
        if (mCurrentState?.State != ChangeBodySpriteAnimState.Death && mTargetState != ChangeBodySpriteAnimState.Death) mTargetState = state;
    }

    public void Update()
    {
        if (!mSprite.AnimComponent.Exists())
        {
            mCurrentState = null;
            return;
        }
        mCurrentState?.Update();
        if (mTargetState == ChangeBodySpriteAnimState.None || mTargetState == mCurrentState?.State)
            return;
        mCurrentState?.ExitState();
        if (!mStates.TryGetValue(mTargetState, out mCurrentState))
        {
            OBDebug.LogError($"Monster Animation State '{mTargetState}' is not defined");
            mCurrentState = mStates[ChangeBodySpriteAnimState.Stand];
        }
        mTargetState = ChangeBodySpriteAnimState.None;
        mCurrentState.EnterState();
    }

    public void OnDestory() => mCurrentState = null;
}
