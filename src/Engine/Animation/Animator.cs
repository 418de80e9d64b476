namespace Dawnmere.Engine;

/// <summary>Plays a controller's clips on the skeleton of its object. Game code switches states by flags named like
/// the clips, or plays them outright; names it does not know are passed over.</summary>
public sealed class Animator : Behaviour
{
    private const float SwitchFade = 0.15f;

    private AnimatorController? _ready;
    private Skeleton? _skeleton;
    private long[] _raisedAt = [];
    private long _count, _seen;
    private int _state = -1, _previous = -1;
    private double _time, _previousTime;
    private float _fade, _fadeLength;
    private bool _enteredAtEnd;

    /// <summary>What goes on by itself; null as long as nothing has.</summary>
    private AnimationLayer? _part;

    /// <summary>The skeleton still stands as the clips before left it.</summary>
    private bool _isStale;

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
            _ready = null;
        }
    }

    public IEnumerable<string> Parameters => _controller?.Clips.Select(static clip => clip.Name) ?? [];

    public IReadOnlyList<AnimationClip> Clips => _controller?.Clips ?? [];

    public AnimationClip? CurrentClip => EnsureReady() && _state >= 0 ? _controller!.Clips[_state] : null;

    /// <summary>How far the clip has come; looping ones go on above 1.</summary>
    public float NormalizedTime => CurrentClip is { Length: > 0 } clip ? (float)(_time / clip.Length) : 0;

    public bool IsPlaying(string state) => CurrentClip?.Name == state;

    public bool GetBool(string name) => EnsureReady() && _controller!.IndexOf(name) is >= 0 and var index && _raisedAt[index] > 0;

    public void SetBool(string name, bool value)
    {
        if (!EnsureReady() || _controller!.IndexOf(name) is not (>= 0 and var index) || value == _raisedAt[index] > 0)
            return;
        _raisedAt[index] = value ? ++_count : 0;
    }

    /// <summary>Begins anew, as it was made: at its first clip, with no flag set, at its own pace.</summary>
    public void Restart() => (_ready, Speed) = (null, 1);

    /// <summary>Switches without a fade.</summary>
    public void Play(string state, float normalizedTime = 0)
    {
        if (EnsureReady() && _controller!.IndexOf(state) is >= 0 and var index)
            Enter(index, normalizedTime, fade: 0, commanded: true);
    }

    /// <summary>Fades over; to the state that is playing it means from the start again.</summary>
    public void CrossFade(string state, float seconds)
    {
        if (EnsureReady() && _controller!.IndexOf(state) is >= 0 and var index)
            Enter(index, 0, seconds, commanded: true);
    }

    /// <summary>Whatever all of it does next, from this bone up it goes on with what is done once and has begun.</summary>
    public void Keep(string bone)
    {
        if (CurrentClip is { Loop: false } clip) (_part ??= new AnimationLayer(bone)).Play(clip, _time);
    }

    /// <summary>All of it does the same again.</summary>
    public void LetGo() => _part?.Play(null);

    /// <summary>How far aside the part looks that goes on by itself, in radians.</summary>
    public void TurnKept(float radians)
    {
        if (_part != null) _part.Turn = radians;
    }

    /// <summary>Moves on by so many seconds and poses the skeleton, seen or not; 0 makes the commands given so far count now.</summary>
    public void Evaluate(float seconds) => Evaluate(seconds, posesUnseen: true);

    /// <summary>Once a frame. Whom nobody sees keeps his pose.</summary>
    internal void Step() => Evaluate(GameTime.Delta, posesUnseen: false);

    private void Evaluate(float seconds, bool posesUnseen)
    {
        if (!EnsureReady())
            return;
        ChooseState();
        var skeleton = FindSkeleton();
        // Legs may be quicker or slower, a blow takes its time.
        if (skeleton != null) _part?.Step(seconds, skeleton.Pose);
        seconds *= Speed;
        var clip = _controller!.Clips[_state];
        var from = _time;
        _time += seconds;
        _previousTime += seconds;
        _fade += MathF.Abs(seconds);
        Settle();
        // Who begins anew may be seen in this frame: he must not lie there like who had the body before him.
        if (skeleton != null && (posesUnseen || _isStale || !skeleton.IsOutOfSight))
            Pose(skeleton);
        clip.RaiseEvents(Host, from, from + seconds, clip.Loop);
    }

    private void ChooseState()
    {
        var raised = _count == _seen ? -1 : LastRaised(after: _seen);
        _seen = _count;
        if (raised < 0)
            return;
        if (raised != _state || !_controller!.Clips[raised].Loop)
            Enter(raised, 0, SwitchFade, commanded: false);
    }

    /// <summary>What follows a clip that has run to its end: another state that is switched on, else it holds.</summary>
    private void Settle()
    {
        var clip = _controller!.Clips[_state];
        if (clip.Loop || _enteredAtEnd || _time < clip.Length)
            return;
        if (LastRaised(after: 0, except: _state) is >= 0 and var next)
            Enter(next, 0, SwitchFade, commanded: false);
    }

    /// <summary>Of the flags that are set, the one set last.</summary>
    private int LastRaised(long after, int except = -1)
    {
        var last = -1;
        for (var i = 0; i < _raisedAt.Length; i++)
            if (i != except && _raisedAt[i] > after)
                (last, after) = (i, _raisedAt[i]);
        return last;
    }

    private void Enter(int state, float normalizedTime, float fade, bool commanded)
    {
        var clip = _controller!.Clips[state];
        var time = (double)normalizedTime * clip.Length;
        var faded = 0f;
        // It has hardly left off with this: feet go on with the step that they were in.
        if (fade > 0 && clip.Loop && state == _previous && _fade < _fadeLength) (time, faded, fade) = (_previousTime, _fadeLength - _fade, _fadeLength);
        if (fade > 0 && _state >= 0)
            (_previous, _previousTime) = (_state, _time);
        else
            _previous = -1;
        _state = state;
        _time = time;
        _fade = faded;
        _fadeLength = fade;
        _enteredAtEnd = normalizedTime >= 1;
        // What was switched on before gives way to a command, what is switched on after it does not.
        if (commanded) _seen = _count;
    }

    private void Pose(Skeleton skeleton)
    {
        var rig = skeleton.Rig!;
        skeleton.ResetPose();
        var clip = _controller!.Clips[_state];
        if (_previous >= 0 && _fade < _fadeLength)
        {
            var before = _controller.Clips[_previous];
            before.Sample(Wrap(before, _previousTime), rig, skeleton.Pose);
            clip.Sample(Wrap(clip, _time), rig, skeleton.Pose, _fade / _fadeLength);
        }
        else
        {
            _previous = -1;
            clip.Sample(Wrap(clip, _time), rig, skeleton.Pose);
        }
        _part?.Pose(rig, skeleton.Pose);
        skeleton.Apply();
        _isStale = false;
    }

    internal static double Wrap(AnimationClip clip, double time)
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
        if (_ready == _controller)
            return true;
        _ready = _controller;
        _isStale = true;
        _raisedAt = new long[_controller.Clips.Count];
        _seen = _count;
        _previous = -1;
        _part = null;
        Enter(0, 0, 0, commanded: false);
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
