namespace KyAudio;

/// <summary>The leader's steps, left and right in turn and as the ground below him sounds, or those of his mount.</summary>
public sealed class FootStepAudioPlayer(AudioPlayerVO row, SceneObject host) : AudioPlayerBase(row, host)
{
    private readonly List<AudioClip> _leftStepClips = [];
    private readonly List<AudioClip> _rightStepClips = [];
    private double _nextPlayTime;
    private bool _isPlaying;
    private bool _isLeft;

    /// <summary>How each mount sounds.</summary>
    public readonly Dictionary<int, AudioClip> ZuoQiClipDic = [];

    /// <summary>The leader's mount; 0 on foot.</summary>
    public int goodID;

    /// <summary>Seconds from step to step on foot.</summary>
    public float Interval { get; set; } = 0.33f;

    /// <summary>Without a mount the number is 0.</summary>
    public void PlayClip(int mount) => (goodID, _isPlaying) = (mount, true);

    /// <summary>The steps have their own clips.</summary>
    public override void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume, float delay) => _isPlaying = true;

    public override void Stop() => _isPlaying = false;

    public void AddLeftClip(AudioClip clip) => _leftStepClips.Add(clip);

    public void AddRightClip(AudioClip clip) => _rightStepClips.Add(clip);

    public void AddZuoQiClip(int mount, AudioClip clip) => ZuoQiClipDic[mount] = clip;

    internal void Update()
    {
        if (!_isPlaying || GameTime.Time < _nextPlayTime || PlayStateList is not [var left, var right, ..])
            return;
        // From two sources in turn: a mount's step still sounds when the next one begins.
        var (clips, state) = _isLeft ? (_leftStepClips, left) : (_rightStepClips, right);
        _isLeft = !_isLeft;
        _nextPlayTime = GameTime.Time + (goodID != 0 ? Row.ZuoQi_FootSoundTime : Interval);
        if ((goodID != 0 ? ZuoQiClipDic.GetValueOrDefault(goodID) : ChooseClip(clips)) is { } step)
            Start(state, step, Row.MixerType);
    }

    /// <summary>Any of those of the ground; where it has none, any at all.</summary>
    private static AudioClip? ChooseClip(List<AudioClip> clips)
    {
        var ground = Global.Data.GameScene?.Leader is { } leader ? WalkSurface.StepSoundAt(leader.cx * 0.01f, leader.cy * 0.01f) : "";
        var chosen = (AudioClip?)null;
        var count = 0;
        foreach (var clip in clips)
            if (clip.Name.StartsWith(ground, StringComparison.Ordinal) && Random.Shared.Next(++count) == 0)
                chosen = clip;
        return chosen ?? (clips.Count > 0 ? clips[Random.Shared.Next(clips.Count)] : null);
    }
}
