namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Animates a character that is transformed into a giant. A state that is requested before the body is loaded waits for
/// it.</summary>
public sealed class ChangeBodyAnimationStateController
{
    private readonly Dictionary<ChangeBodySpriteAnimState, ChangeBodySpriteStateBase> _states;
    private readonly GSprite _sprite;
    private ChangeBodySpriteStateBase? _currentState;
    private ChangeBodySpriteAnimState _targetState = ChangeBodySpriteAnimState.None;

    public ChangeBodyAnimationStateController(GSprite sprite)
    {
        _sprite = sprite;
        ChangeBodySpriteStateBase[] states = [new CBBirthState(sprite), new CBStandState(sprite), new CBWalkState(sprite),
            new CBRunState(sprite),
            new CBAttackState(sprite), new CBInjuredState(sprite), new CBDeathState(sprite)];
        _states = states.ToDictionary(static state => state.State);
    }

    /// <summary>Requests a state for the next update. No other state can follow death.</summary>
    public void SetState(ChangeBodySpriteAnimState state)
    {
        if (_currentState?.State != ChangeBodySpriteAnimState.Death && _targetState != ChangeBodySpriteAnimState.Death)
            _targetState = state;
    }

    public void Update()
    {
        if (!_sprite.AnimComponent.Exists())
        {
            _currentState = null;
            return;
        }
        _currentState?.Update();
        if (_targetState == ChangeBodySpriteAnimState.None || _targetState == _currentState?.State)
            return;
        _currentState?.ExitState();
        if (!_states.TryGetValue(_targetState, out _currentState))
        {
            OBDebug.LogError($"Monster Animation State '{_targetState}' is not defined");
            _currentState = _states[ChangeBodySpriteAnimState.Stand];
        }
        _targetState = ChangeBodySpriteAnimState.None;
        _currentState.EnterState();
    }

    public void OnDestory() => _currentState = null;
}
