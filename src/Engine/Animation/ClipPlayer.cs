namespace Dawnmere.Engine;

/// <summary>What a <see cref="ClipPlayer"/> does at the end of a clip.</summary>
public enum ClipWrapMode { Once, Loop }

/// <summary>A clip of a <see cref="ClipPlayer"/> with its own speed and playback position.</summary>
public sealed class ClipState(AnimationClip clip)
{
    public AnimationClip Clip { get; } = clip;

    public string Name => Clip.Name;

    public float Length => Clip.Length;

    public float Speed { get; set; } = 1;

    public double Time { get; set; }

    public float NormalizedTime { get => Length > 0 ? (float)(Time / Length) : 0; set => Time = value * Length; }

    public ClipWrapMode Wrap { get; set; } = clip.Loop ? ClipWrapMode.Loop : ClipWrapMode.Once;

    private Action<float>?[]? _writers;

    /// <summary>Playback position in seconds. For looping clips it starts again at 0 in each round, while `Time` goes on.</summary>
    internal double ClipTime => Wrap == ClipWrapMode.Once || Length <= 0 ? Time : (Time % Length + Length) % Length;

    /// <summary>Applies the clip's value tracks to the player's object and its children.</summary>
    internal void WriteValues(SceneObject player)
    {
        _writers ??= BindValues(player);
        for (var i = 0; i < _writers.Length; i++)
            _writers[i]?.Invoke(Clip.Values[i].Curve.Evaluate((float)ClipTime));
    }

    /// <summary>A method of its own, because the lambda would otherwise allocate each frame.</summary>
    private Action<float>?[] BindValues(SceneObject player) => [.. Clip.Values.Select(track => track.Bind(player))];
}

/// <summary>Plays clips by name, without the flags of an <see cref="Animator"/>.</summary>
public sealed class ClipPlayer : Behaviour
{
    public List<AnimationClip> Clips = [];
    public AnimationClip? Default;
    public bool PlayOnAwake = true;

    private readonly List<ClipState> _states = [];
    private Skeleton? _skeleton;
    private ClipState? _current, _previous, _queued;
    private float _fadeProgress, _fadeLength, _queuedFade;

    public IReadOnlyList<ClipState> States
    {
        get
        {
            foreach (var clip in Clips)
                if (!HasState(clip)) _states.Add(new ClipState(clip));
            return _states;
        }
    }

    public ClipState? Current => _current;

    public bool IsPlaying => _current is { } state && (state.Wrap == ClipWrapMode.Loop || state.Time < state.Length);

    public ClipState? this[string name]
    {
        get
        {
            _ = States;
            foreach (var state in _states)
                if (state.Name == name) return state;
            return null;
        }
    }

    /// <summary>Plays a clip from its start: the named one, or without a name the default or first one. Returns false if there is
    /// none.</summary>
    public bool Play(string? name = null) => CrossFade(name ?? Default?.Name ?? States.FirstOrDefault()?.Name ?? "", 0);

    public bool CrossFade(string name, float seconds)
    {
        if (this[name] is not { } state)
            return false;
        _previous = seconds > 0 ? _current : null;
        _fadeProgress = 0;
        _fadeLength = seconds;
        _current = state;
        _queued = null;
        state.Time = state.Speed < 0 ? state.Length : 0;
        return true;
    }

    /// <summary>Cross-fades to a clip when the current one has ended.</summary>
    public void CrossFadeQueued(string name, float seconds = 0.5f)
    {
        if (!IsPlaying)
            CrossFade(name, seconds);
        else
            (_queued, _queuedFade) = (this[name], seconds);
    }

    public void Stop() => (_current, _previous, _queued) = (null, null, null);

    private bool HasState(AnimationClip clip)
    {
        foreach (var state in _states)
            if (state.Clip == clip) return true;
        return false;
    }

    internal void Evaluate(float seconds)
    {
        if (_current is not { } playing)
            return;
        var from = playing.Time;
        Advance(playing, seconds);
        playing.Clip.RaiseEvents(Host, from, from + seconds * playing.Speed, playing.Wrap == ClipWrapMode.Loop);
    }

    private void Advance(ClipState state, float seconds)
    {
        state.Time += seconds * state.Speed;
        _fadeProgress += seconds;
        if (_queued is { } next && !IsPlaying)
        {
            CrossFade(next.Name, _queuedFade);
            state = next;
        }
        state.WriteValues(Host);
        // Characters standing on an animated object must keep their own pose, so a clip without bone tracks touches no skeleton.
        if (state.Clip.Tracks.Length == 0)
            return;
        if (!_skeleton.Exists())
            _skeleton = Host.GetComponentInChildren<Skeleton>(includeInactive: true);
        if (_skeleton is not { Rig: { } rig, IsOutOfSight: false } skeleton)
            return;
        skeleton.ResetPose();
        if (_previous is { } before && _fadeProgress < _fadeLength)
        {
            before.Clip.Sample(before.ClipTime, rig, skeleton.Pose);
            state.Clip.Sample(state.ClipTime, rig, skeleton.Pose, _fadeProgress / _fadeLength);
        }
        else
            state.Clip.Sample(state.ClipTime, rig, skeleton.Pose);
        skeleton.Apply();
    }

    protected internal override void OnEnabled()
    {
        AnimationUpdater.Add(this);
        if (PlayOnAwake && _current == null)
            Play();
    }

    protected internal override void OnDisabled() => AnimationUpdater.Remove(this);
}
