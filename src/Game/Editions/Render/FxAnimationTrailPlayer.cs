namespace Dawnmere.Game;

/// <summary>Enables a weapon trail between two frames of an animation clip, so that only the swing itself leaves a trail.</summary>
public sealed class FxAnimationTrailPlayer : Behaviour
{
    public AnimationClip? _animation;

    /// <summary>Frame numbers at the clip's own frame rate.</summary>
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
        // In other clips and while resting, the clip stays at its first frame.
        _trail.Emit = _player is { IsPlaying: true } && _player.Current == _state
            && (_start <= _end ? _start <= at && at < _end : _start <= at || at < _end);
    }
}
