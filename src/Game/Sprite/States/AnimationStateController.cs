namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Animates a monster. A state that is requested before the body is loaded waits for it.</summary>
public sealed class AnimationStateController
{
    private readonly Dictionary<SpriteAnimState, SpriteStateBase> _states;
    private readonly GSprite _sprite;
    private SpriteStateBase? _currentState;
    private SpriteAnimState _targetState = SpriteAnimState.None;
    private Animator? _preparedAnimator;

    public AnimationStateController(GSprite sprite)
    {
        _sprite = sprite;
        SpriteStateBase[] states =
        [
            new MonsterStandState(sprite), new MonsterWalkState(sprite), new MonsterAttackState(sprite), new MonsterInjuredState(sprite),
            new MonsterDeathState(sprite),
            new MonsterBirthState(sprite), new MonsterSleepState(sprite), new MonsterWakeUpState(sprite), new MonsterSitDownState(sprite),
            new MonsterStandUpState(sprite),
        ];
        _states = states.ToDictionary(static state => state.State);
    }

    public SpriteAnimState Current => _currentState?.State ?? SpriteAnimState.None;

    /// <summary>Requests a state for the next update. No other state can follow death.</summary>
    public void SetState(SpriteAnimState state)
    {
        if (Current == SpriteAnimState.Death || _targetState == SpriteAnimState.Death)
            return;
        // Some skills have an effect but no animation.
        if (state == SpriteAnimState.Attack && _sprite.CurrentMagic > 0
            && ConfigMagicInfos.GetMaigcInfoVOByCode(_sprite.CurrentMagic) is { SkillAction.Length: 0 })
            _sprite.DoMagicDecoration(-1);
        else
            _targetState = state;
    }

    public void Update()
    {
        if (!_sprite.AnimatorComponent.Exists())
        {
            _currentState = null;
            return;
        }
        if (_preparedAnimator != _sprite.AnimatorComponent) InitController(_preparedAnimator = _sprite.AnimatorComponent);
        var state = _targetState;
        _currentState?.Update();
        // An attack that was requested meanwhile starts at once. Otherwise players would be hit by a monster that only stands there.
        var isNext = state == SpriteAnimState.Attack && _targetState == SpriteAnimState.Stand;
        if (isNext) _sprite.Action = GActions.Attack;
        if (_targetState == SpriteAnimState.None)
            return;
        if (_targetState == SpriteAnimState.Injured)
        {
            if (Current is SpriteAnimState.Death or SpriteAnimState.Attack)
            {
                _targetState = SpriteAnimState.None;
                return;
            }
        }
        else if (_targetState == Current && !isNext)
            return;
        _currentState?.ExitState();
        if (!_states.TryGetValue(_targetState, out _currentState))
        {
            OBDebug.LogError($"Monster Animation State '{_targetState}' is not defined");
            _currentState = _states[SpriteAnimState.Stand];
        }
        // Reset the target state first, because the new state may already request the next one.
        _targetState = SpriteAnimState.None;
        _sprite.AnimatorComponent.Speed = 1;
        _currentState.EnterState();
    }

    public void ExitState() => _currentState?.ExitState();

    private void InitController(Animator body)
    {
        body.SetBool("Die", false);
        if (_sprite.TagType == GSprite.SleepingTag) body.Play("Sleep", 1);
        else body.Play("Stand");
    }
}
