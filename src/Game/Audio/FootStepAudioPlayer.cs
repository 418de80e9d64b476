namespace KyAudio;

/// <summary>Plays the footsteps of the player's character, alternating left and right and depending on the ground, or the steps of his
/// mount.</summary>
public sealed class FootStepAudioPlayer(AudioPlayerVO row, SceneObject host) : AudioPlayerBase(row, host)
{
    private readonly List<AudioClip> _leftStepClips = [];
    private readonly List<AudioClip> _rightStepClips = [];
    private double _nextPlayTime;
    private bool _isPlaying;
    private bool _isLeft;

    /// <summary>Step sounds by mount.</summary>
    public readonly Dictionary<int, AudioClip> ZuoQiClipDic = [];

    /// <summary>The mount, or 0 on foot.</summary>
    public int goodID;

    /// <summary>Seconds between two steps on foot. 0 turns all steps off.</summary>
    public float Interval { get; set; } = 0.33f;

    /// <summary>Starts the steps.</summary>
    /// <param name="mount">0 for steps on foot.</param>
    public void PlayClip(int mount) => (goodID, _isPlaying) = (mount, true);

    /// <summary>Starts the steps. All parameters are ignored, because steps have their own clips.</summary>
    public override void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume, float delay) => _isPlaying = true;

    public override void Stop() => _isPlaying = false;

    public void AddLeftClip(AudioClip clip) => _leftStepClips.Add(clip);

    public void AddRightClip(AudioClip clip) => _rightStepClips.Add(clip);

    public void AddZuoQiClip(int mount, AudioClip clip) => ZuoQiClipDic[mount] = clip;

    internal void Update()
    {
        if (!_isPlaying || Interval <= 0)
            return;
        if (GameTime.Time < _nextPlayTime || PlayStateList is not [var left, var right, ..])
            return;
        // Alternate between two sources, because the step of a mount may still be audible when the next one starts.
        var (clips, state) = _isLeft ? (_leftStepClips, left) : (_rightStepClips, right);
        _isLeft = !_isLeft;
        _nextPlayTime = GameTime.Time + (goodID != 0 ? Row.ZuoQi_FootSoundTime : Interval);
        if ((goodID != 0 ? ZuoQiClipDic.GetValueOrDefault(goodID) : ChooseClip(clips)) is { } step)
            Start(state, step, Row.MixerType);
    }

    /// <summary>Returns a random clip for the current ground. If there is none, returns any clip.</summary>
    private static AudioClip? ChooseClip(List<AudioClip> clips)
    {
        var surface = Global.Data.GameScene?.Leader is { } leader ? WalkSurface.StepSoundAt(leader.cx * 0.01f, leader.cy * 0.01f) : "";
        var chosen = (AudioClip?)null;
        var count = 0;
        foreach (var clip in clips)
            if (clip.Name.StartsWith(surface, StringComparison.Ordinal) && Random.Shared.Next(++count) == 0)
                chosen = clip;
        return chosen ?? (clips.Count > 0 ? clips[Random.Shared.Next(clips.Count)] : null);
    }
}
