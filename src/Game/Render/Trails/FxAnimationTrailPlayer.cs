namespace Dawnmere.Game;

/// <summary>Switches a trail on and off at two pictures of a movement, so that only the swing itself leaves one.</summary>
public sealed class FxAnimationTrailPlayer : Behaviour
{
    public AnimationClip? _animation;

    /// <summary>Pictures of the movement, at its own rate.</summary>
    public int _start, _end;

    public FxWeaponTrail? _trail;

    private ClipState? _state;
    private float _before = -1;

    protected override void OnStarted()
    {
        _state = _animation == null ? null : GetComponent<ClipPlayer>()?[_animation.Name];
        if (_trail.Exists())
            _trail.Emit = false;
    }

    protected override void OnUpdate()
    {
        if (_state == null || !_trail.Exists())
            return;
        var at = _state.NormalizedTime % 1 * _state.Length * AnimationClip.Rate;
        // The movement has begun anew.
        if (at < _before)
            _before = -1;
        if (_before < _start && _start <= at)
            _trail.Emit = true;
        else if (_before < _end && _end <= at)
            _trail.Emit = false;
        _before = at;
    }
}
