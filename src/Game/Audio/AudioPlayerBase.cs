namespace KyAudio;

/// <summary>Base class of audio players. A player has several sources with a common volume.</summary>
public abstract class AudioPlayerBase
{
    private const int MaxSources = 64;

    private float _volume;

    protected AudioPlayerBase(AudioPlayerVO row, SceneObject host)
    {
        Row = row;
        _volume = row.PlayerVolume;
        VolumeRange = row.VolRange;
        PitchRange = row.PitchRange;
        for (var i = 0; i < Math.Min(row.SourceCount, MaxSources); i++)
            AddSource(host.AddComponent(new AudioSource()));
    }

    public string Name => Row.Name;

    public AudioPlayerType PlayerType => Row.PlayerType;

    /// <summary>Volume of the player when it is not reduced.</summary>
    public float OwnVolume => Row.PlayerVolume;

    public float Volume
    {
        get => _volume;
        set
        {
            if (_volume == value)
                return;
            _volume = value;
            foreach (var state in PlayStateList)
                state.source.Volume = state.originVolume * value;
        }
    }

    /// <summary>Each sound gets a random volume and pitch from these ranges.</summary>
    public (float Least, float Most) VolumeRange { get; set; }

    public (float Least, float Most) PitchRange { get; set; }

    public int PoolSize => PlayStateList.Count;

    /// <summary>The sources, each with its latest sound.</summary>
    public List<AudioPlayState> PlayStateList { get; } = [];

    protected AudioPlayerVO Row { get; }

    /// <param name="volume">Factor on the player's volume.</param>
    /// <param name="delay">In seconds.</param>
    public abstract void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume, float delay);

    /// <summary>Adds a source, so that one more sound can be played at the same time.</summary>
    public void AddSource(AudioSource source) => PlayStateList.Add(new AudioPlayState(source));

    /// <summary>Removes the source that was added last.</summary>
    public void RemoveSource()
    {
        if (PlayStateList.Count == 0)
            return;
        EngineObject.Destroy(PlayStateList[^1].source);
        PlayStateList.RemoveAt(PlayStateList.Count - 1);
    }

    public virtual void Stop()
    {
        foreach (var state in PlayStateList)
            state.Clear();
    }

    /// <summary>Plays a clip with random volume and pitch.</summary>
    protected void Start(AudioPlayState state, AudioClip clip, AudioMixerGroupEnum mixerType, float volume = 1, float delay = 0)
    {
        state.source.Stop();
        (state.startTime, state.delay, state.originVolume, state.mixerType) = (GameTime.Time, Math.Max(0, delay),
            GetRandom(VolumeRange) * volume, mixerType);
        (state.source.Clip, state.source.Volume, state.source.Pitch) = (clip, state.originVolume * Volume, GetRandom(PitchRange));
        KyAudioManager.Instance.SetAudioMixerGroup(state.source, mixerType);
        state.source.Play(state.delay);
    }

    private static float GetRandom((float Least, float Most) range) => float.Lerp(range.Least, range.Most, Random.Shared.NextSingle());
}

/// <summary>An audio source with its latest sound.</summary>
public sealed class AudioPlayState(AudioSource source)
{
    public readonly AudioSource source = source;

    /// <summary>Game time at which the sound was requested. 0 if the source is free.</summary>
    public double startTime;

    public float delay, originVolume = 1;
    public AudioMixerGroupEnum mixerType;

    public void Clear()
    {
        source.Stop();
        source.Clip = null;
        startTime = 0;
        delay = 0;
    }
}
