namespace KyAudio;

/// <summary>What gives way when all sources are busy.</summary>
public enum MultiSoundPlayerMode
{
    Override,    // the oldest sound
    Exclusive,   // the new one
    NoDuplicate, // the oldest other sound; the same one is not heard once more
}

/// <summary>Short sounds over each other.</summary>
public sealed class MultiSoundAudioPlayer(AudioPlayerVO row, SceneObject host) : AudioPlayerBase(row, host)
{
    public MultiSoundPlayerMode PlayMode { get; set; }

    public AudioMixerGroupEnum PlayerMixerType => Row.MixerType;

    public override void PlayClip(AudioClip clip, AudioMixerGroupEnum mixerType, float volume, float delay)
    {
        if (clip.Exists() && Choose(clip) is { } state)
            Start(state, clip, mixerType, volume, delay);
    }

    /// <param name="volume">At least so loud.</param>
    public bool IsPlayingClip(string name, float volume = 0)
    {
        foreach (var state in PlayStateList)
            if (state.originVolume >= volume && state.source.Clip is { } clip && clip.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }

    /// <summary>Frees the sources whose sound is over, and tells whether any still plays.</summary>
    internal bool Step()
    {
        var plays = false;
        foreach (var state in PlayStateList)
            if (state.source.IsPlaying)
                plays = true;
            else if (state.source.Clip != null)
                state.Free();
        return plays;
    }

    private AudioPlayState? Choose(AudioClip clip)
    {
        AudioPlayState? oldest = null;
        foreach (var state in PlayStateList)
        {
            if (state.source.Clip == null)
                return state;
            var mayEnd = PlayMode == MultiSoundPlayerMode.Override || PlayMode == MultiSoundPlayerMode.NoDuplicate && state.source.Clip != clip;
            if (mayEnd && (oldest == null || state.startTime < oldest.startTime))
                oldest = state;
        }
        return oldest;
    }
}
