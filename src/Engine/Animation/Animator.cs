namespace Dawnmere.Engine;

/// <summary>Plays a controller's clips on the skeleton of its object. Game code switches states by flags named like
/// the clips, or plays them outright; names it does not know are passed over.</summary>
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

    /// <summary>What goes on by itself; null as long as nothing has.</summary>
    private AnimationLayer? _layer;

    /// <summary>The skeleton still stands as the clips before left it.</summary>
    private bool _isPoseStale;

    [Serialized] private AnimatorController? _controller;

    public float Speed = 1;

    /// <summary>Setting another one starts it at its first clip.</summary>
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

    /// <summary>How far the clip has come; looping ones go on above 1.</summary>
    public float NormalizedTime => CurrentClip is { Length: > 0 } clip ? (float)(_time / clip.Length) : 0;

    public bool IsPlaying(string state) => CurrentClip?.Name == state;

    public bool GetBool(string name) => EnsureReady() && _controller!.IndexOf(name) is >= 0 and var index && _flagOrder[index] > 0;

    public void SetBool(string name, bool value)
    {
        if (!EnsureReady() || _controller!.IndexOf(name) is not (>= 0 and var index) || value == _flagOrder[index] > 0)
            return;
        _flagOrder[index] = value ? ++_flagCounter : 0;
    }

    /// <summary>Begins anew, as it was made: at its first clip, with no flag set, at its own pace.</summary>
    public void Restart() => (_preparedController, Speed) = (null, 1);

    /// <summary>Switches without a fade.</summary>
    public void Play(string state, float normalizedTime = 0)
    {
        if (EnsureReady() && _controller!.IndexOf(state) is >= 0 and var index)
            EnterState(index, normalizedTime, fade: 0, commanded: true);
    }

    /// <summary>Fades over; to the state that is playing it means from the start again.</summary>
    public void CrossFade(string state, float seconds)
    {
        if (EnsureReady() && _controller!.IndexOf(state) is >= 0 and var index)
            EnterState(index, 0, seconds, commanded: true);
    }

    /// <summary>Whatever all of it does next, from this bone up it goes on with what is done once and has begun.</summary>
    public void ContinueOnLayer(string bone)
    {
        if (CurrentClip is { Loop: false } clip) (_layer ??= new AnimationLayer(bone)).Play(clip, _time);
    }

    /// <summary>All of it does the same again.</summary>
    public void EndLayer() => _layer?.Play(null);

    /// <summary>How far aside the part looks that goes on by itself, in radians.</summary>
    public void TurnLayer(float radians)
    {
        if (_layer != null) _layer.TargetTurn = radians;
    }

    /// <summary>Moves on by so many seconds and poses the skeleton, seen or not; 0 makes the commands given so far count now.</summary>
    public void Evaluate(float seconds) => Evaluate(seconds, posesUnseen: true);

    /// <summary>Once a frame. Whom nobody sees keeps his pose.</summary>
    internal void Update() => Evaluate(GameTime.Delta, posesUnseen: false);

    private void Evaluate(float seconds, bool posesUnseen)
    {
        if (!EnsureReady())
            return;
        ChooseState();
        var skeleton = FindSkeleton();
        // Legs may be quicker or slower, a blow takes its time.
        if (skeleton != null) _layer?.Update(seconds, skeleton.Pose);
        seconds *= Speed;
        var clip = _controller!.Clips[_state];
        var from = _time;
        _time += seconds;
        _previousTime += seconds;
        _fadeProgress += MathF.Abs(seconds);
        LeaveEndedClip();
        // Who begins anew may be seen in this frame: he must not lie there like who had the body before him.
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

    /// <summary>What follows a clip that has run to its end: another state that is switched on, else it holds.</summary>
    private void LeaveEndedClip()
    {
        var clip = _controller!.Clips[_state];
        if (clip.Loop || _enteredAtEnd || _time < clip.Length)
            return;
        if (FindLatestFlag(after: 0, except: _state) is >= 0 and var next)
            EnterState(next, 0, SwitchFadeTime, commanded: false);
    }

    /// <summary>Of the flags that are set, the one set last.</summary>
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
        // It has hardly left off with this: feet go on with the step that they were in.
        if (fade > 0 && clip.Loop && state == _previousState && _fadeProgress < _fadeLength) (time, faded, fade) = (_previousTime, _fadeLength - _fadeProgress, _fadeLength);
        if (fade > 0 && _state >= 0)
            (_previousState, _previousTime) = (_state, _time);
        else
            _previousState = -1;
        _state = state;
        _time = time;
        _fadeProgress = faded;
        _fadeLength = fade;
        _enteredAtEnd = normalizedTime >= 1;
        // What was switched on before gives way to a command, what is switched on after it does not.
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
        // One whose model could not be read has no clips.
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

    protected internal override void OnEnabled() => Animators.Add(this);

    protected internal override void OnDisabled() => Animators.Remove(this);
}
