namespace Dawnmere.Engine;

/// <summary>Plays the clips of a controller on a skeleton. A flag named like a clip switches to it, and <see cref="Play"/> plays one
/// directly. Unknown names are ignored.</summary>
public sealed class Animator : Behaviour
{
    private const float SwitchFadeTime = 0.15f;

    private AnimatorController? _preparedController;
    private Skeleton? _skeleton;
    private long[] _flagOrder = [];
    private long _flagCounter, _seenFlagCounter;
    private int _state = -1, _previousState = -1;
    private double _time, _previousTime;
    private float _fadeProgress, _fadeLength;
    private bool _enteredAtEnd;

    /// <summary>Part of the skeleton with an animation of its own, or null.</summary>
    private AnimationLayer? _layer;

    /// <summary>The skeleton still has a pose from the previous controller or character.</summary>
    private bool _isPoseStale;

    [Serialized] private AnimatorController? _controller;

    public float Speed = 1;

    /// <summary>Setting another controller starts with its first clip.</summary>
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            if (_controller == value)
                return;
            _controller = value;
            _preparedController = null;
        }
    }

    public IEnumerable<string> Parameters => _controller?.Clips.Select(static clip => clip.Name) ?? [];

    public IReadOnlyList<AnimationClip> Clips => _controller?.Clips ?? [];

    public AnimationClip? CurrentClip => EnsureReady() && _state >= 0 ? _controller!.Clips[_state] : null;

    /// <summary>Playback position as a fraction of the length. It goes on above 1, also for clips that do not loop.</summary>
    public float NormalizedTime => CurrentClip is { Length: > 0 } clip ? (float)(_time / clip.Length) : 0;

    public bool IsPlaying(string state) => CurrentClip?.Name == state;

    public bool GetBool(string name) => EnsureReady() && _controller!.IndexOf(name) is >= 0 and var index && _flagOrder[index] > 0;

    public void SetBool(string name, bool value)
    {
        if (!EnsureReady() || _controller!.IndexOf(name) is not (>= 0 and var index) || value == _flagOrder[index] > 0)
            return;
        _flagOrder[index] = value ? ++_flagCounter : 0;
    }

    /// <summary>Resets the animator: first clip, no flags, normal speed.</summary>
    public void Restart() => (_preparedController, Speed) = (null, 1);

    /// <summary>Switches to a clip without a cross-fade.</summary>
    public void Play(string state, float normalizedTime = 0)
    {
        if (EnsureReady() && _controller!.IndexOf(state) is >= 0 and var index)
            EnterState(index, normalizedTime, fade: 0, commanded: true);
    }

    /// <summary>Cross-fades to a clip. If it is the current clip, it starts again.</summary>
    public void CrossFade(string state, float seconds)
    {
        if (EnsureReady() && _controller!.IndexOf(state) is >= 0 and var index)
            EnterState(index, 0, seconds, commanded: true);
    }

    /// <summary>From this bone up, continues the current clip whatever the rest of the body plays next. Has no effect on a looping
    /// clip.</summary>
    public void ContinueOnLayer(string bone)
    {
        if (CurrentClip is { Loop: false } clip) (_layer ??= new AnimationLayer(bone)).Play(clip, _time);
    }

    /// <summary>Ends the separate animation of <see cref="ContinueOnLayer"/>.</summary>
    public void EndLayer() => _layer?.Play(null);

    /// <summary>Turns the part that <see cref="ContinueOnLayer"/> animates, in radians.</summary>
    public void TurnLayer(float radians)
    {
        if (_layer != null) _layer.TargetTurn = radians;
    }

    /// <summary>Advances the animation and poses the skeleton, even if no camera sees it. 0 seconds applies the latest commands at
    /// once.</summary>
    public void Evaluate(float seconds) => Evaluate(seconds, posesUnseen: true);

    /// <summary>Called once a frame. Skeletons that no camera sees keep their pose.</summary>
    internal void Update() => Evaluate(GameTime.Delta, posesUnseen: false);

    private void Evaluate(float seconds, bool posesUnseen)
    {
        if (!EnsureReady())
            return;
        ChooseState();
        var skeleton = FindSkeleton();
        // The layer ignores Speed: running may be faster or slower, an attack keeps its timing.
        if (skeleton != null) _layer?.Update(seconds, skeleton.Pose);
        seconds *= Speed;
        var clip = _controller!.Clips[_state];
        var from = _time;
        _time += seconds;
        _previousTime += seconds;
        _fadeProgress += MathF.Abs(seconds);
        LeaveEndedClip();
        // After a restart the pose is always updated: a reused body must not appear in the pose of its previous owner, such as lying dead.
        if (skeleton != null && (posesUnseen || _isPoseStale || !skeleton.IsOutOfSight))
            Pose(skeleton);
        clip.RaiseEvents(Host, from, from + seconds, clip.Loop);
    }

    private void ChooseState()
    {
        var raised = _flagCounter == _seenFlagCounter ? -1 : FindLatestFlag(after: _seenFlagCounter);
        _seenFlagCounter = _flagCounter;
        if (raised < 0)
            return;
        if (raised != _state || !_controller!.Clips[raised].Loop)
            EnterState(raised, 0, SwitchFadeTime, commanded: false);
    }

    /// <summary>At the end of a clip that does not loop, switches to the latest other flag that is still set. Without one, the last frame
    /// stays.</summary>
    private void LeaveEndedClip()
    {
        var clip = _controller!.Clips[_state];
        if (clip.Loop || _enteredAtEnd || _time < clip.Length)
            return;
        if (FindLatestFlag(after: 0, except: _state) is >= 0 and var next)
            EnterState(next, 0, SwitchFadeTime, commanded: false);
    }

    /// <summary>Returns the index of the flag set last, or -1.</summary>
    private int FindLatestFlag(long after, int except = -1)
    {
        var last = -1;
        for (var i = 0; i < _flagOrder.Length; i++)
            if (i != except && _flagOrder[i] > after)
                (last, after) = (i, _flagOrder[i]);
        return last;
    }

    private void EnterState(int state, float normalizedTime, float fade, bool commanded)
    {
        var clip = _controller!.Clips[state];
        var time = (double)normalizedTime * clip.Length;
        var faded = 0f;
        // Going back to a looping clip during its cross-fade resumes it, so that feet continue their step.
        if (fade > 0 && clip.Loop && state == _previousState && _fadeProgress < _fadeLength)
            (time, faded, fade) = (_previousTime, _fadeLength - _fadeProgress, _fadeLength);
        if (fade > 0 && _state >= 0)
            (_previousState, _previousTime) = (_state, _time);
        else
            _previousState = -1;
        _state = state;
        _time = time;
        _fadeProgress = faded;
        _fadeLength = fade;
        _enteredAtEnd = normalizedTime >= 1;
        // A direct command overrides the flags set before it, but not those set later.
        if (commanded) _seenFlagCounter = _flagCounter;
    }

    private void Pose(Skeleton skeleton)
    {
        var rig = skeleton.Rig!;
        skeleton.ResetPose();
        var clip = _controller!.Clips[_state];
        if (_previousState >= 0 && _fadeProgress < _fadeLength)
        {
            var before = _controller.Clips[_previousState];
            before.Sample(WrapTime(before, _previousTime), rig, skeleton.Pose);
            clip.Sample(WrapTime(clip, _time), rig, skeleton.Pose, _fadeProgress / _fadeLength);
        }
        else
        {
            _previousState = -1;
            clip.Sample(WrapTime(clip, _time), rig, skeleton.Pose);
        }
        _layer?.ApplyTo(rig, skeleton.Pose);
        skeleton.Apply();
        _isPoseStale = false;
    }

    internal static double WrapTime(AnimationClip clip, double time)
    {
        if (!clip.Loop || clip.Length <= 0)
            return time;
        time %= clip.Length;
        return time < 0 ? time + clip.Length : time;
    }

    private bool EnsureReady()
    {
        // A model that could not be read has no clips.
        if (_controller is not { Clips.Count: > 0 })
            return false;
        if (_preparedController == _controller)
            return true;
        _preparedController = _controller;
        _isPoseStale = true;
        _flagOrder = new long[_controller.Clips.Count];
        _seenFlagCounter = _flagCounter;
        _previousState = -1;
        _layer = null;
        EnterState(0, 0, 0, commanded: false);
        return true;
    }

    private Skeleton? FindSkeleton()
    {
        if (!_skeleton.Exists())
            _skeleton = Host.GetComponentInChildren<Skeleton>(includeInactive: true);
        return _skeleton is { Rig: not null } ? _skeleton : null;
    }

    protected internal override void OnEnabled() => AnimationUpdater.Add(this);

    protected internal override void OnDisabled() => AnimationUpdater.Remove(this);
}
