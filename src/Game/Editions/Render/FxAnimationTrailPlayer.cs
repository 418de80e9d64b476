namespace Dawnmere.Game;

/// <summary>Switches a trail on and off at two pictures of a movement, so that only the swing itself leaves one.</summary>
public sealed class FxAnimationTrailPlayer : Behaviour
{
    public AnimationClip? _animation;

    /// <summary>Pictures of the movement, at its own rate.</summary>
    public int _start, _end;

    public FxWeaponTrail? _trail;

    private ClipPlayer? _player;
    private ClipState? _state;

    protected override void OnStarted()
    {
        _player = GetComponent<ClipPlayer>();
        _state = _animation == null ? null : _player?[_animation.Name];
        if (_trail.Exists())
            _trail.Emit = false;
    }

    protected override void OnUpdate()
    {
        if (_state == null || !_trail.Exists())
            return;
        var at = _state.NormalizedTime % 1 * _state.Length * AnimationClip.SampleRate;
        // While the body rests or does something else it stands at its first picture.
        _trail.Emit = _player is { IsPlaying: true } && _player.Current == _state && (_start <= _end ? _start <= at && at < _end : _start <= at || at < _end);
    }
}
